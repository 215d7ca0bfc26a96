// What mounts, skins, stealth and the other players ask of a hero.
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/characters/skin_data.h"
#include "game/companions/mount_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/modes/defence_mode_data.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/game_util.h"
#include "game/weapons/hand.h"

void RGController::OnMount(bool isMount) {
    if (!isMount && hand->front_weapon && hand->front_weapon->_autoAttack()) hand->front_weapon->CheckAutoAttackDelay();
}

void RGController::Land() {
    for (int i = 0; i < object()->ChildCount(); ++i)
        if (const Ref<Object> child = object()->Child(i); child->name == "buff_statue") child->SetActive(true);
    if (!hand->front_weapon) return;
    // What fires by itself, and came into his hand in a cabin, begins now.
    if (!dead && !hand->front_weapon->_autoAttack()) hand->front_weapon->OnRestoreEnergyWhenLow();
    if (!IsLocalPlayer()) return;
    IWeaponSpecial* special = hand->front_weapon->isSpecialWeapon() ? hand->front_weapon->weaponSpecial() : nullptr;
    // A weapon without a special part and one whose isSpecial says no come to the same: no button.
    if (const Ref<UICanvas> screen = UICanvas::GetInstance()) screen->ShowBtnSpecial(special && special->isSpecial(), false);
}

void RGController::SetFlyable(bool isFlyable) { Find("collider")->layer = isFlyable ? layer_fly : layer_feet_p; }
void RGController::TurnTransparent() { object()->layer = layer_default; }
void RGController::TurnNormal() { object()->layer = layer_body_p; }
void RGController::SetBodyColor(Colour color) {
    bodyRenderer->colour = color;
    // What some costumes add to the body's own picture.
    for (const char* worn : {"img/back/img", "img/medal/img"})
        if (const Ref<Object> part = Find(worn)) part->Get<SpriteRenderer>()->colour = color;
}

int RGController::GetSkinIndex() {
    const bool alone = GameUtil::IsSingleGameOrHeroRoomMultiGame();  // in that hall all fifteen stand, each in his own skin
    // Alone, the saved choice for this character counts, unless RandomCharactor is on. Otherwise
    // the player's record is asked, and skinIndex serves where there is none.
    if (alone && !GameUtil::HasFactor(emBattleFactor::RandomCharactor)) return SavedSkin(role_attribute->c_index);
    const BattleData* const run = NetPlayerController::RecordOf(this);
    return run ? run->skinIndex : skinIndex;
}
void RGController::OnSkinChanged(int index) { Log("切换皮肤, skinIdx: " + std::to_string(index)); }

int RGController::additionLevel() {
    // Outside defence mode, or while that has no data, the level reads as 0.
    const BattleData& run = BattleData::data();
    return run.IsDefenceMode() && run.defenceMode ? run.defenceMode->heroLevel : 0;
}
// Adds only what lies between the level last applied and the present one, so calling it again at
// the same level changes nothing.
void RGController::OnAdditionLevelChanged() {
    const int now = additionLevel(), before = effectedAdditionLevel;
    // Each level raises one thing in turn: health at 1, 4, 7, energy at 2, 5, 8, armour at 3, 6,
    // 9. From 0 to 4, shift 2 gives 6/3 - 2/3 = 2, so 4 health; shift 1 gives 5/3 - 1/3 = 1, so 20
    // energy; shift 0 gives 1 armour.
    const auto grown = [&](int shift) { return (now + shift) / 3 - (before + shift) / 3; };
    RoleAttributePlayer& hero = *role_attribute;
    // Written straight to the fields, because the Restore methods would show texts and refuse
    // heroes of other devices. Present value and maximum move together, so a wounded hero lacks as
    // much as before.
    hero.hp += 2 * grown(2);
    hero.max_hp += 2 * grown(2);
    hero._energy += 20 * grown(1);
    hero.max_energy += 20 * grown(1);
    hero.max_armor += grown(0);
    hero.armor += grown(0);
    effectedAdditionLevel = now;
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    if (!screen || !IsLocalPlayer()) return;
    screen->UpdateHpBar();
    screen->UpdateArmorBar();
    screen->UpdateEnergyBar();
}

std::string RGController::GetExtraData() { return "{}"; }
void RGController::SetExtraData(std::string) {}

void RGController::RoleAttackEvent(bool value) {
    if (value)
        OnRoleAttack();
    else
        OnRoleAttackStop();
}
void RGController::RoleSkillStartEvent() {
    // A press while a skill runs, or before it is ready, is dropped and not kept for later.
    if (!SkillRuns() && role_attribute->skill_ready()) OnRoleSkillStart();
}
void RGController::MountAttackEvent(bool value) {
    // Letting go of the key is of no interest here, unlike in RoleAttackEvent.
    if (value) OnMountAttack();
}
void RGController::RoleSpecialEvent(bool value) {
    if (value) OnRoleSpecial();
}
