/*
 * Lets the player drag the stick and the four buttons about and keeps their places in SettingData.
 * Opening the window loads the stored places, moving a control changes only what is on the screen,
 * and saving writes all five back together. Closing compares the screen with the store and asks if
 * they differ. Since the stick's place bears on how it behaves, saving may change the control mode
 * too.
 */
#include "game/screens/title/control_layout.h"

#include "game/data/saves/player_save_data.h"
#include "game/data/saves/setting_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/input_manager.h"
#include "game/screens/title/title.h"
#include "game/windows/ui_util.h"
#include "game/windows/window.h"

// A control in that window. Keys and pads pick it up, push it about, and put it down again.
class ControlHandle : public DragButton {
public:
    // A control that was still held when the window went away starts put down, and at its normal
    // size.
    void WhenEnabled() override { Hold(false); }
    void Submit() override { Hold(!held); }
    bool Move(Vec2 direction) override {
        constexpr float step = 20;  // canvas pixels
        if (!held) return DragButton::Move(direction);
        // The step is scaled from canvas to screen: at a scale of 1.5 one press moves the control
        // by 30. While it is held the direction isn't passed on to DragButton.
        DragTo(Position() + direction * step * parentCanvas->Scale());
        return false;
    }

private:
    void Hold(bool on) {
        held = on;
        object()->SetLocalScale(on ? 1.15f : 1);
    }
    bool held = false;
};

CLASS(ControlHandle, DragButton) {}
CLASS(UIWindowKeyboard, Behaviour) {
    FIELDS(keyMap);
    METHODS(OnClick_Reset, OnClick_Default, OnClick_Save, OnClick_Close);
    METHODS(OnButtonClickAttack, OnButtonClickSkill, OnButtonClickSwitch, OnButtonClickSpecial);
    PATHS("control/joystick", "control/btn_skill", "control/btn_weapon", "control/btn_atk", "control/btn_special");
}

// Loading, saving and comparing all walk this table, so a new control needs a line here, a member
// in SettingData and a child of that name under "control".
static constexpr std::pair<const char*, Vec2 SettingData::*> controls[] = {{"joystick", &SettingData::movePosition},
                                                                           {"btn_skill", &SettingData::skillPosition},
                                                                           {"btn_weapon", &SettingData::weaponPosition},
                                                                           {"btn_atk", &SettingData::attackPosition},
                                                                           {"btn_special", &SettingData::specialPosition}};

void UIWindowKeyboard::WhenEnabled() {
    LoadPosition();
    RGUIWindow::SelectFirst(object());
}

void UIWindowKeyboard::LoadPosition() {
    for (const auto& [name, stored] : controls) Control(name)->SetAt(SettingData::data().*stored);
}
void UIWindowKeyboard::DefaultPosition() {
    // A fresh SettingData holds the shipped places. The stored ones stay as they are until the
    // player saves.
    const SettingData shipped;
    for (const auto& [name, stored] : controls) Control(name)->SetAt(shipped.*stored);
}
void UIWindowKeyboard::SavePostion() {
    // The stick that comes to the thumb has no place of its own, and the one that follows it has one only in the left third.
    const Ref<Place> stick = Control("joystick");
    // Both are copies, taken before the loop below overwrites the stored place.
    const Vec2 shipped = SettingData().movePosition, before = SettingData::data().movePosition;
    const bool moved = !(stick->at == before || stick->at == shipped);
    const bool can_follow = PlayerSaveData::control_mode == 2 && stick->ScreenArea().Centre().x < float(Screen::Width() / 3);
    // Whoever has the one that stays only for having moved it gets his own back where it was shipped.
    if (before == shipped || PlayerSaveData::control_mode != 1) PlayerSaveData::chosen_control_mode = PlayerSaveData::control_mode;
    // On a screen 1920 wide a following stick keeps mode 2 with its centre at 600, but gets mode 1
    // at 700, as the limit is 640.
    if (moved && !can_follow) PlayerSaveData::control_mode = 1;
    // If the mode was 0, the first move remembers 0 and sets 1. A later return to the shipped
    // place finds mode 1, leaves the remembered 0 alone and brings it back here.
    if (stick->at == shipped) PlayerSaveData::control_mode = PlayerSaveData::chosen_control_mode;
    for (const auto& [name, stored] : controls) SettingData::data().*stored = Control(name)->at;
    SettingData::Save();
}
bool UIWindowKeyboard::ValueChanged() const {
    for (const auto& [name, stored] : controls)
        if (!(Control(name)->at == SettingData::data().*stored)) return true;
    return false;
}

void UIWindowKeyboard::OnClick_Save() {
    SavePostion();
    // The stored places now equal those on the screen, so this closes without asking.
    OnClick_Close();
}
void UIWindowKeyboard::OnClick_Close() {
    if (!ValueChanged()) return CloseWindow();
    UiUtil::ShowDialogWindow(
        object(), ScriptLocalization::Get("I_mul_tip6"), ScriptLocalization::Get("window/keyboard_dialog"), [this] { OnClick_Save(); },
        [this] { LoadPosition(), CloseWindow(); });
}
void UIWindowKeyboard::CloseWindow() { GetInParents<UITitle>()->BtnWindowClick(UITitle::none); }

void UIWindowKeyboard::WaitFor(ChangeKeyType key) {
    // While one key is awaited, a click for another doesn't replace it.
    if (!std::exchange(isWaitKeyPress, true)) changeKeyType = key;
}
Routine UIWindowKeyboard::SetWaittingkey() {
    co_await NextFrame{};
    isWaitKeyPress = false;
}
