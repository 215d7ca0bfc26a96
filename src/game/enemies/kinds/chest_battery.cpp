/*
 * Runs a turret with two guns that work independently: the enemy cycle fires the head through
 * ShootReflection, while a routine started by Activate fires the second gun in bursts. Both depend
 * on `awake`. Until Activate raises it, hits don't count, and when Dead lowers it the burst loop
 * runs out. Death also plays on the chest above it and is reported to the maker that counts the
 * guards.
 */
#include "game/enemies/kinds/chest_battery.h"

#include "game/data/saves/player_save_data.h"
#include "game/dungeon/battery_chest.h"
#include "game/enemies/enemy_maker.h"
#include "game/enemies/enemy_weapon.h"
#include "game/foundation/content/resources_util.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"

void EnemyAIChestBattery::WhenCreated() {
    RGEController::WhenCreated();
    hand_tf = Find("img/head");
    hand = hand_tf->Get<RGEHand>();
    smg = hand_tf->Find("smg")->Get<RGEWeapon>();
    smg->Get<Animator>()->speed = .666f;
}

// Each area passed adds 15 to its health, so after four areas it has 60 more. The current health
// is filled up to the new maximum.
void EnemyAIChestBattery::WhenStarted() {
    const int areas_passed = RGGameProcess::Inst()->AreasPassed();
    role_attribute->max_hp += areas_passed * 15;
    role_attribute->hp = role_attribute->max_hp;
    RGEController::WhenStarted();
    // Its place counts from its chest, not from its room: it would be taken for a stray, and sent far outside.
    StopRoutine("CheckPositionValid");
}

void EnemyAIChestBattery::Activate(int) {
    awake = true;
    shadow_lock->object()->SetActive(true);
    Scout();
    StartRoutine(ShottingSMG());
}

// The more guards there are, and the newer the player is, the slower each of them fires.
Routine EnemyAIChestBattery::ShottingSMG() {
    // Worked through with four guards and a difficulty index of 1: the pause is 2 seconds and the
    // pace .8 - .2 - .1 = .5, so shoot_cd is divided by .75 and grows by a third. The guards are
    // counted once, at the start, so later deaths don't speed up the others.
    const float guards = float(GetTheMaker()->this_count);
    const float burst = 1, pause = 1 + .25f * guards;
    const float pace = .8f - .05f * guards - .05f * float(std::max(3 - PlayerSaveData::index_difficalty(), 0));
    smg->anim->speed = pace;
    shoot_cd /= pace + .25f;
    co_await Seconds{.5f};
    while (awake && !dead) {
        // When it can't act it skips the burst but still waits out the pause, so the loop never
        // spins without waiting.
        if (CanAct()) {
            smg->SetAttack(true);
            co_await Seconds{burst};
            smg->SetAttack(false);
        }
        co_await Seconds{pause};
    }
}

void EnemyAIChestBattery::ShootReflection() {
    if (CanAct()) {
        hand->SetAttackTrigger();
        StartCooldown();
    }
    EndCycle();
}

void EnemyAIChestBattery::FixedRotation() {
    TurnAndAim(AimAt());
    // The second gun isn't turned by its own hand, so it is told the facing after TurnAndAim has
    // settled it.
    smg->facing = facing;
}

void EnemyAIChestBattery::GetHurt(int damage, Ref<Object> source_object) {
    if (!awake || dead || !HitCountsHere(source_object)) return;
    GetHurtEvent(source_object);
    const int lost = AfterDefence(damage);
    role_attribute->hp -= lost;
    Flash();
    // The damage is shown under the name of the chest, two levels up. The parent is tested first
    // because it may have none, and then its own name serves.
    const Ref<Object> chest = object()->Parent() ? object()->Parent()->Parent() : Ref<Object>();
    ShowDamage(lost, chest ? chest->name : Name());
    DieIfSpent(source_object);
    EndFlashSoon();
    SendHurt(lost);
}

void EnemyAIChestBattery::Dead(Ref<Object> source_object, bool sync) {
    // If the host has to be asked, this returns with `dead` still false, so that a later call can
    // go through. Once `dead` is set, further calls do nothing.
    if (dead || AsksHostToDie(source_object, sync)) return;
    dead = true;
    SetHittable(false);
    awake = false;
    GetInParents<ItemChestBattery>()->Get<Animator>()->SetTrigger("dead");
    hand_tf->SetLocalRotation({});
    ReSetAtk();
    CancelCalls();
    OnDeadBeforeMakerTrigger();
    if (intensive) Destroy(Find("intensive"));
    // A temporary enemy, or one without an id, is neither counted as a kill nor reported to the
    // maker as a dead guard.
    if (!temp_enemy && !enemy_id.empty()) {
        CountKill();
        GetTheMaker()->GuardDead();
    }
    if (destory_on_dead || Share(enemyTagRunTime, emEnemyTagRunTime::ChangeShape)) Destroy(object(), 4);
    BuffDestroy();
    body_render->material = ResourcesUtil::Load<Material>("character_sample");
    CreditKiller(source_object);
    OnDeadEvent();
    GetReward();
    PlaySound(clip_dead);
    ChildDead();
    if (GameUtil::IsMultiGame() && !temp_enemy) RGGameInfo::Inst()->SendDeadMessage(RGGetPath::GetNetId(object()), 0);
}

// Death can come in the middle of a burst, while the routine is waiting with the trigger held, so
// it is released here.
void EnemyAIChestBattery::ChildDead() { smg->SetAttack(false); }

CLASS(EnemyAIChestBattery, RGEController) {
    FIELDS(need_tap);
    PATHS("img/body", "img/head/smg", "shadow_lock");
}
