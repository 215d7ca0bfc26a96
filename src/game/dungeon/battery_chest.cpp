#include "game/dungeon/battery_chest.h"

#include "game/characters/controller.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/data/tables/weapon_info.h"
#include "game/dungeon/map_manager.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_maker.h"
#include "game/enemies/kinds/chest_battery.h"
#include "game/foundation/run/game_scene_manager.h"
#include "game/foundation/run/music_manager.h"
#include "game/foundation/startup/resources_util.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/weapons/weapon.h"

static Ref<RGController> OwnHero() {
    const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance();
    return scene ? scene->controller : Ref<RGController>();
}

void ItemChestBattery::WhenCreated() { item = Find("img/item"); }

std::vector<Ref<ItemChestBattery>> ItemChestBattery::Row() const { return object()->Parent()->GetAllInChildren<ItemChestBattery>(); }

// The longer the row, the harder the fight, and the better what it shows.
std::string ItemChestBattery::DrawTreasure() {
    const int row = object()->Parent()->ChildCount();
    if (isPickable) {
        const Template found = PickableDistribution::GetRandomObject(rg_random, std::max(6 - row, 0), row + 3, 2 * row - 2);
        return found ? found->name : "";
    }
    if (!item_distribution.empty()) return RandomUtil::GetRandomObject(item_distribution, rg_random);
    const Ref<MapManager> map = MapManager::Instance();
    const bool rare = rg_random.Range(0, 100) < 5 && level == 2 && row >= 4;
    return WeaponDropInfo::GetWeaponWithDropLevel(rare ? 6 : std::min(level + (map ? map->chestLevel() : 0), 5), rg_random);
}

void ItemChestBattery::OnSetRGRandomSeed(int) {
    const std::string name = DrawTreasure();
    const Template kind = ResourcesUtil::Load(name);
    if (!kind) return;
    treasure = Clone(kind, item);
    treasure->name = name;
    treasure->SetLocalPosition({});
    treasure->SetLocalScale(1);
    if (const Ref<BoxCollider> reach = treasure->Get<BoxCollider>()) reach->SetEnabled(false);
    if (const Ref<RGWeapon> weapon = treasure->Get<RGWeapon>()) weapon->AdjustAnchor();
}

static Ref<ItemInterface> AsItem(const Ref<Object>& treasure) { return treasure ? treasure->Get<ItemInterface>() : Ref<ItemInterface>(); }

std::string ItemChestBattery::GetTreasureName() { return AsItem(treasure) ? AsItem(treasure)->GetItemName() : ""; }
int ItemChestBattery::GetTreasureLevel() { return AsItem(treasure) ? AsItem(treasure)->GetItemLevel() : 0; }

void ItemChestBattery::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero) return;
    if (hero->IsLocalPlayer()) triggerState = 0;
    Focus::Take(hero, object(), GetStringWithColor(GetTreasureName(), GetTreasureLevel()), label_height);
}

bool ItemChestBattery::CanUse() {
    if (!can_use) return false;
    for (const Ref<ItemChestBattery>& chest : Row()) chest->can_use = false;
    return true;
}

void ItemChestBattery::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    if (const Ref<ItemInterface> taken = AsItem(treasure)) taken->ItemTrigger(controller);
    const std::vector<Ref<ItemChestBattery>> row = Row();
    for (const Ref<ItemChestBattery>& chest : row)
        if (chest.Get() != this) chest->OpenBattery();

    // The doors are about to shut: nobody is left outside.
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers)
        if (player && player->controller && player->controller != controller) player->controller->SetPosition(controller->Position());
    if (const Ref<RGController> own = OwnHero(); own && own != controller) own->SetPosition(controller->Position());

    GetInParents<EnemyMaker>()->this_count = int(row.size()) - 1;
    GetInParents<RGRoomX>()->StartRoom();
    CloseChest();
}

void ItemChestBattery::Withdraw() {
    if (const Ref<RGController> own = OwnHero()) Focus::Leave(own, object());
    Get<Collider>()->SetEnabled(false);
}

void ItemChestBattery::OpenBattery() {
    RGMusicManager::Inst()->PlayEffect(activate_clip);
    Get<Animator>()->SetTrigger("open");
    if (treasure) {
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
