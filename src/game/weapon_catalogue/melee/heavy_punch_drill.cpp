/*
 * Keeps an effect on a moving point at each step, until the fist or the point is gone or EndDrill
 * ends it. Init has to come before the first step: with either reference empty the object destroys
 * itself.
 */
#include "game/weapon_catalogue/melee/heavy_punch_drill.h"

#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"

void HeavyPunchDrill::Init(Ref<RGWeapon> fist, Ref<Object> point) {
    heavyPunch = fist;
    followTransform = point;
    if (const Ref<SoundSource> whirr = Get<SoundSource>(); whirr && !RGMusicManager::GetInstance()->open_effect) whirr->SetEnabled(false);
}

void HeavyPunchDrill::EndDrill() {
    if (const Ref<Animator> anim = Get<Animator>()) anim->SetBool(animBoolString, false);
    // The half second lets the animator leave its drilling state; meanwhile the effect goes on
    // following.
    Destroy(object(), .5f);
}

void HeavyPunchDrill::EveryStep() {
    if (heavyPunch && followTransform)
        SetPosition(followTransform->Position());
    else
        Destroy(object());
}

CLASS(HeavyPunchDrill, Behaviour) { FIELDS(animBoolString); }
