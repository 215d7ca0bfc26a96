/*
 * Shows a treasure in each chest of a row, gives one of them away and turns the rest into the
 * enemies of a fight. The treasure is drawn when the seed arrives, since the draw needs rg_random.
 * A use passes Triggerable and CanUse, and OnItemTriggerSuccess then hands over the treasure,
 * opens the other chests, sets the number of enemies, starts the room and closes this chest. The
 * opened ones wake their turrets later, through the clip that calls ActivateBattery.
 */
#include "game/dungeon/battery_chest.h"

#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/dungeon/map_manager.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_maker.h"
#include "game/enemies/kinds/chest_battery.h"
#include "game/objects/focus.h"
#include "game/objects/trade/ware.h"
#include "game/run/music_manager.h"

void ItemChestBattery::WhenCreated() { item = Find("img/item"); }

std::vector<Ref<ItemChestBattery>> ItemChestBattery::Row() const { return object()->Parent()->GetAllInChildren<ItemChestBattery>(); }

// The longer the row, the harder the fight, and the better what it shows.
Template ItemChestBattery::DrawTreasure() {
    const int row = object()->Parent()->ChildCount();
    // A row of 3 passes 3, 6 and 4, and a row of 7 passes 0, 10 and 12. The first number is kept
    // from falling below 0.
    if (isPickable) return PickableDistribution::GetRandomObject(rg_random, std::max(6 - row, 0), row + 3, 2 * row - 2);
    if (!item_distribution.empty()) return Ware::Draw(item_distribution, rg_random);
    // The roll stands first in the condition, so it is taken from the stream even when level or
    // row rule the rare weapon out. Moving it would change the draws that follow.
    const bool rare = rg_random.Range(0, 100) < 5 && level == 2 && row >= 4;
    // Without the rare roll the sum ends at 5: level 2 in a place of 4 gives 5, not 6.
    return Ware::DrawWeapon(rare ? 6 : std::min(level + Ware::ChestLevel(), 5), rg_random);
}

void ItemChestBattery::OnSetRGRandomSeed(int) { treasure = Ware::Display(DrawTreasure(), item); }

std::string ItemChestBattery::GetTreasureName() { return Ware::NameOf(treasure); }
int ItemChestBattery::GetTreasureLevel() { return Ware::RarityOf(treasure); }

void ItemChestBattery::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero) return;
    // The label, the focus and the panel of the treasure are handled apart: any hero takes the
    // focus, but only the local one sees the information.
    if (hero->IsLocalPlayer()) triggerState = 0;
    Focus::Take(hero, object(), GetStringWithColor(GetTreasureName(), GetTreasureLevel()), label_height);
    if (hero->IsLocalPlayer()) Ware::ShowInfo(treasure);
}
void ItemChestBattery::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::LeaveWithPanel(hero, object());
}

// What its taker refuses stays, and wakes no guard.
bool ItemChestBattery::Triggerable(Ref<RGController> controller) { return !treasure || Ware::AcceptOrRefuse(treasure, controller); }

bool ItemChestBattery::CanUse() {
    if (!can_use || MapManager::RoomInFight()) return false;
    // Asking has an effect: a yes uses up the whole row, this chest included, so no second
    // treasure can be taken from it. A no changes nothing.
    for (const Ref<ItemChestBattery>& chest : Row()) chest->can_use = false;
    return true;
}

void ItemChestBattery::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    if (controller->IsLocalPlayer()) Focus::HideLabels();
    Ware::Give(treasure, controller);
    const std::vector<Ref<ItemChestBattery>> row = Row();
    for (const Ref<ItemChestBattery>& chest : row)
        if (chest.Get() != this) chest->OpenBattery();

    // Has to be set before StartRoom. Every chest but the chosen one holds an enemy, so a row of 4
    // gives 3.
    GetInParents<EnemyMaker>()->this_count = int(row.size()) - 1;
    const Vec2 here = FeetOf(controller->object());
    GetInParents<RGRoomX>()->StartRoom(here.x, here.y);
    CloseChest();
}

void ItemChestBattery::Withdraw() {
    Focus::Release(object());
    Get<Collider>()->SetEnabled(false);
}

void ItemChestBattery::OpenBattery() {
    RGMusicManager::Inst()->PlayEffect(activate_clip);
    Get<Animator>()->SetTrigger("open");
    if (treasure) {
        // The treasure stays visible in the opened chest, but without its colliders nobody can
        // reach it.
        for (const Ref<Collider>& reach : treasure->GetAllInChildren<Collider>(true)) reach->SetEnabled(false);
        for (const Ref<SpriteRenderer>& picture : treasure->GetAllInChildren<SpriteRenderer>(true)) {
            picture->SetSortingLayer("Wall");
            picture->order = 1;
        }
    }
    Withdraw();
    Find("col")->Get<Collider>()->SetEnabled(false);
}

void ItemChestBattery::CloseChest() {
    Get<Animator>()->SetTrigger("close");
    item->SetActive(false);
    Withdraw();
}

void ItemChestBattery::ActivateBattery() {
    // The turret is still switched off when it is looked for, hence the `true`. It is switched on
    // before Activate, which gets its chest's place in the row, counted from 0.
    const Ref<EnemyAIChestBattery> turret = GetInChildren<EnemyAIChestBattery>(true);
    turret->object()->SetActive(true);
    turret->Activate(object()->SiblingIndex());
}

CLASS(ItemChestBattery, RGItem) {
    FIELDS(activate_clip, level, isPickable, item_distribution);
    METHODS(OpenBattery, CloseChest, ActivateBattery, DisactivateBattery);
    PATHS("img/item", "col");
    CLIP_EVENTS("ActivateBattery");
}
