/*
 * Moves coins, gems and energy to a hero and credits them on arrival. In each physics step a push
 * from GetForce comes first; once it has died down, the thing flies to its target if that is
 * within Reach, and rests otherwise. Closer than one unit, GetItem pays out and Credited stores
 * the object in the pool. Gems and energy share this path and differ in how they start, how far
 * they reach and what they pay.
 */
#include "game/objects/coin.h"

#include "game/account/real_name.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/run/music_manager.h"

static float LearntReach() { return BattleData::data().HasBuff(emBuff::ExpertForce) ? 8 : 0; }

void RGCoin::WhenCreated() {
    anim = Get<Animator>();
    rigibody2d = Get<Body>();
}
void RGCoin::WhenStarted() {
    if (anim) anim->SetInteger("type", type);
    range += LearntReach();
    // Rounds up: a factor of .5 makes 3 out of 5, where a gem's value would be cut to 2.
    if (!RealNameUtil::config()->coinPickable) value = int(std::ceil(RealNameUtil::IncomeFactor() * float(value)));
}

void RGCoin::FindTarget() {
    const Ref<RGController> own = Focus::OwnHero();
    // Here the player's own hero is the target from any distance. find_target stays false, so this
    // is asked anew in each step; gems skip it, since they need a hero who is awake.
    if (!only_awake && own && (BattleData::data().IsDefenceMode() || DataUtil::IsHeroRoom())) {
        target = own->object();
        return;
    }
    target = nullptr;
    const int count = Physics::CircleCastAll(Position(), 20, {}, 0, hit_list, MaskOf(layer_body_p));
    // Starts well beyond the cast's radius of 20, so the first hero who fits is taken and a nearer
    // one replaces him.
    float best = 100;
    for (int i = 0; i < count; ++i) {
        const Ref<RGController> hero = hit_list[i].collider->Get<RGController>();
        if (!hero || !hero->IsLocalPlayer() || (only_awake && !hero->awake)) continue;
        const float distance = Distance(hero->Position(), Position());
        if (distance >= best) continue;
        best = distance;
        target = hero->object();
        find_target = true;
    }
}

void RGCoin::EveryStep() {
    if (!find_target) FindTarget();
    // A push of 10 lasts 22 steps: after 21 of them 1.09 is left, after 22 only .98. Until then
    // the thing neither flies to a hero nor can be collected.
    if (inertial_vel > 1) {
        rigibody2d->SetVelocity(force_direction.Normalized() * inertial_vel);
        inertial_vel *= friction;
        return;
    }
    const Vec2 to = target ? target->Position() - Position() : Vec2();
    // The target is kept, so the flight goes on when the hero comes back into reach.
    if (!target || to.Length() >= Reach()) return rigibody2d->SetVelocity({});
    rigibody2d->SetVelocity(to.Normalized() * speed);
    if (to.Length() < 1) GetItem();
}

static constexpr float anywhere = 1e9f;
// Between the waves of the defence mode nobody has to collect what lies about; energy comes while they fight, too.
float RGCoin::Reach() { return BattleData::data().IsDefenceMode() && !RGGameSceneManager::FightIsOn() ? anywhere : range; }
float RGEnergy::Reach() { return BattleData::data().IsDefenceMode() ? anywhere : range; }

// A gem may have come from the pool: the next time it has to look for its hero anew.
void RGCoin::Credited(int sound) {
    RGMusicManager::Inst()->PlayEffect(sound);
    find_target = false;
    target = nullptr;
    PrefabPool::Inst()->Store(object());
}

void RGCoin::GetItem() {
    RGGameProcess::Inst()->coin_value += value;
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) {
        // Needs the target, so it must come before Credited, which clears it.
        canvas->ShowTextCoin(target->Position(), value, 2, "player");
        canvas->UpdateCoin();
    }
    Credited(int(RGMusicManager::emEffect::Coin));
}

void ItemGem::WhenCreated() {
    RGCoin::WhenCreated();
    // Scaled at creation and not at the start, so a gem that is started again from the pool isn't
    // scaled twice.
    value = int(RealNameUtil::IncomeFactor() * float(value));
}
void ItemGem::WhenStarted() {
    // Leaves out RGCoin::WhenStarted, which could apply the income factor a second time.
    if (anim) anim->SetInteger("type", type);
    range += LearntReach();
}
void ItemGem::GetItem() {
    RGSaveManager::Inst()->AddGem(value);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) {
        canvas->ShowTextEnergy(target->Position(), value, 2, "player");
        canvas->UpdateGemText();
    }
    Credited(int(RGMusicManager::emEffect::Coin));
}

void RGEnergy::WhenStarted() {
    // Energy leaves out the coin's start as well, so the income factor doesn't touch it.
    range += LearntReach();
    if (const Ref<TrailRenderer> trail = Get<TrailRenderer>()) {
        trail->SetSortingLayer("Character");
        trail->order = 1;
    }
}
void RGEnergy::GetItem() {
    const Ref<RGController> hero = target->Get<RGController>();
    if (!hero) return;
    // The run's bonus is added to each piece: a value of 10 and a bonus of 2 restore 12.
    const int gain = value + BattleData::data().GetAdditionAttribute(emRoleAttribute::ExtAddEnergy);
    hero->attribute()->RestoreEnergy(gain, false, false);
    Credited(int(RGMusicManager::emEffect::Energy));
}

CLASS(RGCoin, Behaviour) { FIELDS(value, speed, range, type); }
CLASS(ItemGem, RGCoin) {}
CLASS(RGEnergy, RGCoin) {}
