// The hits that a mount takes for its rider, and its end.
#include "game/bullets/hits.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/companions/mounts/mount_parts.h"
#include "game/effects/blasts/explode.h"
#include "game/foundation/lists/game_constants.h"
#include "game/hud/mech_cockpit.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

// Armor takes the hit first, and what it can't cover goes on to health: armor 3, health 20 and
// damage 5 leave armor at -2 for a moment, then 0, and health 18.
void RGMountController::GetHurt(int damage, Ref<Object>) {
    const bool local = RiderIsLocal();  // its death throws the rider off
    RoleAttributePlayer& own = *attribute;
    own.armor -= damage;
    if (own.armor < 0) {
        own.hp += std::exchange(own.armor, 0);
        UpdateHpBar();
        // Doubling avoids rounding a half: of 21 points, 10 left give the warning and 11 don't.
        if (2 * own.hp < own.max_hp && !isCreature && local) UIMech::Dangerous();
        if (own.hp < 1) Dead();
    }
    const Ref<NetPlayerController> player = NetControllerManager::Inst()->localController;
    if (local && player && GameUtil::IsMultiGame()) player->SetMountHp(own.hp);
}

void RGMountController::RestoreHealth(int value) { SyncHp(std::min(attribute->hp + value, attribute->max_hp)); }

// Sets the health as told: armor isn't touched, and even 0 doesn't lead to Dead from here.
void RGMountController::SyncHp(int value) {
    attribute->hp = value;
    UpdateHpBar();
}

void RGMountController::UpdateHpBar() {
    if (hasHp) hpBar->UpdateHpBar(attribute->hp, attribute->max_hp);
}
void RGMountController::UpdateHpBarTransform() {
    if (hasHp) hpBar->UpdateTransform();
}

void RGMountController::StartConsumingHp() { StartRoutine(ConsumingHp()); }

Routine RGMountController::ConsumingHp() {
    while (!dead && !canTakeoff) {
        // Both conditions may change during the wait, so leaving is tested again before the point
        // is taken. GetHurt takes it from armor first.
        co_await Seconds{1};
        // His own device drains it, and tells the others.
        if (!canTakeoff && RiderIsLocal()) GetHurt(1, {});
    }
}

// The part of dying that Dead and SyncDead share. Dead schedules the blast only after this, since
// CancelCalls would drop it. Setting `canTakeoff` and `dead` also ends ConsumingHp.
void RGMountController::Perish() {
    canTakeoff = dead = true;
    Land();
    CancelCalls();
    Get<Collider>()->SetEnabled(false);
    col->SetEnabled(false);
    if (!hasHp) return;
    anim->SetEnabled(true);
    anim->SetBool("b_dead", true);
    if (deadClip) RGMusicManager::Inst()->PlayEffect(deadClip);
}

void RGMountController::Dead() {
    // Further hits can still find health below 1; without this they would send the message and
    // schedule the blast again.
    if (dead) return;
    Perish();
    if (SpecialAttackRuns()) SpecialClick(false);
    if (hasHp) {
        anim->SetTrigger("dead");
        if (GameUtil::IsMultiGame()) RGGameInfo::Inst()->SendDeadMessage(RGGetPath::GetNetId(object()), 0);
        if (deadObject) CallLater("DeadExplode", 1);
        Find("img/body")->Get<SpriteRenderer>()->order = 0;
    } else
        Destroy(object());
    if (const std::function<void()> told = onDead) told();  // it may clear the field
    if (BattleData::data().remainsDestroy()) Destroy(object(), RGGameConst::REMAINS_TIME);
}

// Only the shared part: no message goes out from here, no blast is scheduled and `onDead` isn't
// told.
void RGMountController::SyncDead(Ref<Object>) {
    if (!dead) Perish();
}

void RGMountController::DeadExplode() {
    if (!deadObject) return;
    const Ref<Object> blast = Clone(deadObject, Position(), {}, Hits::TempObjects());
    // The blast is as strong as the mount's full health, not what was left of it.
    if (const Ref<Explode> explode = blast->Get<Explode>()) explode->damage = attribute->max_hp;
}
