/*
 * Turns a drawn attack into an animator trigger and lets clip events fire the shots, gas, beam and
 * tentacles. The beam holds `shooting` up and the aim lock down from StartAttack until EndAtk03,
 * and the tentacles call themselves again by name until their count is reached. Being invisible is
 * a separate state that runs beside the attacks.
 */
#include "game/bosses/kinds/nebula.h"

#include "game/bullets/offensive_interface.h"
#include "game/bullets/prefab_pool.h"
#include "game/data/saves/player_save_data.h"

enum { single_shot = 1, gas_line, beam, tentacles };
enum { beam_sound, tentacles_sound, shot_sound, charge_sound, gas_sound };

void BossAI05::WhenCreated() {
    BossAI::WhenCreated();
    point_1 = Find("img/h1/point_1");
}

int BossAI05::ChooseAttack(int draw) {
    // In a crowd of more than four the tentacles give their share to the single shot: a draw of 80
    // calls tentacles at a crowd of 4, but shoots at 5.
    return AttackOf(draw, {{29, single_shot}, {49, gas_line}, {69, beam}, {99, Crowd() <= 4 ? tentacles : single_shot}});
}

void BossAI05::StartAttack(int index) {
    Stand();
    anim->SetTrigger("atk0" + std::to_string(index));
    if (index == beam) {
        PlayClip(charge_sound);
        shooting = true;
        Halt();
        weapon_lock_target = false;
        return;
    }
    anim->SetBool("run", false);
    if (index == single_shot) PlayClip(shot_sound);
    if (index == tentacles) {
        PlayClip(tentacles_sound);
        // Without this reset the next attack would start at the old count and stop after one
        // tentacle.
        atk4_index = 0;
    }
}

void BossAI05::InAtk01() {
    const bool plain = DrawPercent() <= 49;
    ShotAtTarget(plain ? bullet01 : bullet02, hand_tf->Position(), {.angle = Aim(), .damage = 4, .speed = plain ? 4.f : 0.f});
    EndCycle();
    ShootAgainLater();
}

void BossAI05::InAtk02() {
    PlayClip(gas_sound);
    // The first cloud lies at the boss's own feet, the others 4 and 8 units towards the target.
    for (const float far : {0.f, 4.f, 8.f})
        PrefabPool::Inst()->Take(bullet03, Position() + AimAt().Normalized() * far)->Get<OffensiveInterface>()->SetSourceObject(object());
    EndCycle();
    ShootAgainLater();
}

void BossAI05::InAtk03() {
    PlayClip(beam_sound);
    HandLockTarget();
    Halt();
    StartBeam(bullet04, point_1, 6);
}

void BossAI05::EndAtk03() {
    EndBeams(point_1);
    shooting = false;
    // The lock comes back half a second after the beam has ended, so the hand doesn't swing round
    // at once.
    CallLater("TurnLockTarget", .5f);
    ShootAgainLater();
    EndCycle();
}

void BossAI05::InAtk04() {
    MarkFloorCell(tentacle);
    if (++atk4_index < (angry ? 6 : 4))
        CallLater("InAtk04", .2f);
    else
        EndAtk04();
}

void BossAI05::TurnInvisible() {
    // The exchange raises the flag and returns its old value, so more gas doesn't prolong a spell
    // that already runs.
    if (dead || std::exchange(invisible, true)) return;
    body_render->colour = Colour::white.Alpha(.5f);
    CallLater("BackInvisible", 2);
}

void BossAI05::BackInvisible() {
    body_render->colour = Colour::white;
    invisible = false;
}

void BossAI05::GetHurt(int damage, Ref<Object> source_object) {
    if (!invisible) BossAI::GetHurt(damage, source_object);
}

void BossAI05::Dizzy(float duration, bool isFreeze) {
    BossAI::Dizzy(duration, isFreeze);
    if (!dead) BackInvisible();
}

void BossAI05::BossAngry() {
    BossAI::BossAngry();
    if (const Ref<Object> aura = Find("intensive")) aura->SetActive(true);
}

void BossAI05::ChildDead() {
    PlayerSaveData::magic_stone_index = 3;
    Destroy(Find("intensive"));
    // Death can come in mid-beam, before EndAtk03 has ended it.
    EndBeams(point_1);
}

CLASS(BossAI05, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, bullet04, tentacle);
    METHODS(InAtk01, InAtk02, InAtk03, EndAtk03, InAtk04, TurnLockTarget, BackInvisible);
    CLIP_EVENTS("InAtk01", "InAtk02", "InAtk03", "EndAtk03", "InAtk04");
    PATHS("img/h1/point_1", "intensive");
}
