/*
 * Puts the screen controls at the places saved in the settings when a scene starts, and holds a
 * dragged handle within the screen by half its size, which is measured once at the start and used
 * by each later drag.
 */
#include "game/hud/input_manager.h"

#include "game/data/saves/setting_data.h"

CLASS(InputManager, Behaviour) {}
CLASS(KeyboardSetup, Behaviour) {}
CLASS(DragButton, Selectable) {}

void KeyboardSetup::WhenStarted() {
    // The tutorial keeps the places its own scene gives.
    if (Scene::Name() == "Scene_Tutorial") return;
    const SettingData& settings = SettingData::data();
    const std::pair<const char*, Vec2> places[] = {{"joystick", settings.movePosition},
                                                   {"btn_atk", settings.attackPosition},
                                                   {"btn_skill", settings.skillPosition},
                                                   {"btn_weapon", settings.weaponPosition},
                                                   {"btn_special", settings.specialPosition}};
    // A control that isn't found is skipped.
    for (const auto& [name, at] : places)
        if (const Ref<Object> control = Find(name)) control->Get<Place>()->SetAt(at);
}

void DragButton::WhenStarted() {
    rectTransform = Get<Place>();
    parentCanvas = GetInParents<Canvas>();
    // Extent times scale gives pixels: 100 units at scale 2 make an offset of 100.
    offset = rectTransform->Extent() / 2 * (parentCanvas ? parentCanvas->Scale() : 1);
}
void DragButton::Drag(Vec2 to) {
    DragTo(parentCanvas ? parentCanvas->object()->ToWorld(to - parentCanvas->Size() / 2) : to);  // a canvas's world is the screen
}
void DragButton::DragTo(Vec2 pointer) {
    // Nested, so that the upper bound wins for a handle wider than the screen.
    const Vec2 most = Vec2{float(Screen::Width()), float(Screen::Height())} - offset;
    // On a width of 1280, an offset of 50 keeps x between 50 and 1230.
    object()->SetPosition({std::min(std::max(pointer.x, offset.x), most.x), std::min(std::max(pointer.y, offset.y), most.y)});
}
