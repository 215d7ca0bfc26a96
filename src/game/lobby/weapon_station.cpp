/*
 * Opens the research window for the player's own hero and keeps the station's light in step with
 * the blueprints: a save sets looks_again, and the next EveryFrame calls FlushStation.
 */
#include "game/lobby/weapon_station.h"

#include "game/characters/controller.h"
#include "game/data/saves/item_data.h"
#include "game/objects/focus.h"
#include "game/workshop/open_window.h"
#include "game/workshop/station_window.h"

void ItemWeaponStation::WhenStarted() {
    RGItem::WhenStarted();
    label_height = 3;
    ItemData::OnSaved.Add(this, [this] { looks_again = true; });  // what has come may be what a research needs
}

void ItemWeaponStation::EveryFrame() {
    // Several saves between two frames cost one look. The flag starts as true, so the light is
    // also set without a save.
    if (std::exchange(looks_again, false)) FlushStation();
}
void ItemWeaponStation::FlushStation() { Find("light_effect")->SetActive(ItemData::data().HasBlueprint()); }

bool ItemWeaponStation::Triggerable(Ref<RGController> controller) { return controller == Focus::OwnHero(); }

void ItemWeaponStation::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    OpenWindow<UIWeaponStation>("window_weapon_station")->ShowWindow();
}

CLASS(ItemWeaponStation, RGItem) { PATHS("light_effect"); }
