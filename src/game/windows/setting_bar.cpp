/*
 * Shows the settings as a strip of switches and changes them. A click changes a setting where it
 * is kept, in the music manager, the setting data, the HUD or the player's save, and the icons are
 * then drawn from there, so the bar holds no copy that could differ. ShowBar sets awake, and while
 * that is false the buttons do nothing. Without a HUD the modes go to PlayerSaveData and the
 * messages to the root canvas.
 */
#include "game/windows/setting_bar.h"

#include "game/data/saves/player_save_data.h"
#include "game/data/saves/setting_data.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/run/music_manager.h"
#include "game/sdk/native.h"
#include "game/windows/canvas_root.h"
#include "game/windows/colours.h"
#include "game/windows/navigation.h"
#include "game/windows/ui_util.h"
#include "game/windows/window.h"

CLASS(UISettingBar, Behaviour) {
    FIELDS(control_mode1, control_mode2, control_mode3, butttons);
    METHODS(Close, SetupNavigation, BtnBgmClick, BtnEffectClick, BtnControlClick, BtnAxisClick, BtnShakeClick, BtnLanguageClick,
            BtnShareClick, BtnArrowClick);
}

// The title has no HUD: there the modes are only kept for it.
static int ControlMode() { return UICanvas::GetInstance() ? UICanvas::GetInstance()->control_mode : int(PlayerSaveData::control_mode); }
static int AxisMode() { return UICanvas::GetInstance() ? UICanvas::GetInstance()->axis_mode : int(PlayerSaveData::axis_mode); }

void UISettingBar::WhenCreated() {
    anim = Get<Animator>();
    const auto icon = [&](const char* path) { return Find(path)->Get<Image>(); };
    icon_bgm = icon("btn_bgm/Image");
    icon_effect = icon("btn_effect/Image");
    icon_axis = icon("btn_axis/Image");
    icon_control = icon("btn_control/Image");
    icon_shake = icon("btn_shake/Image");
    text_shake = Find("btn_shake/Text")->Get<Text>();
    // This switch may be missing, and icon_arrow then stays null. The paths above are used
    // untested and must exist.
    if (const Ref<Object> arrow = Find("btn_arrow/dont_destroy")) icon_arrow = arrow->Get<Image>();
}

void UISettingBar::ShowStates() {
    const Ref<RGMusicManager> music = RGMusicManager::Inst();
    ColorManager::ShowSwitch(icon_bgm, music->open_bgm, "icon_music");
    ColorManager::ShowSwitch(icon_effect, music->open_effect, "icon_sound");
    const int mode = ControlMode(), shake = SettingData::data().shakeLevel;
    // Any mode but 0 and 1 gets the third picture.
    icon_control->sprite = mode == 0 ? control_mode1 : mode == 1 ? control_mode2 : control_mode3;
    ColorManager::ShowSwitch(icon_axis, AxisMode() == 0);
    ColorManager::ShowSwitch(icon_shake, shake > 0);
    text_shake->SetText(shake > 0 ? std::to_string(shake) : "");
    if (icon_arrow) icon_arrow->SetEnabled(!SettingData::data().arrowDismiss());
}

void UISettingBar::ShowBar(bool show) {
    // Asking for the state it already has must not move the selection back to the first button.
    if (show == awake) return;
    anim->SetBool("show", show);
    awake = show;
    if (!show) return;
    // Drawn anew at each opening, so a setting changed while the bar was hidden shows rightly.
    ShowStates();
    if (!Get<RGUIWindow>()) RGUIWindow::SelectFirst(object());  // in the title it is one, and does so as it opens
}

void UISettingBar::SetupNavigation() { StartRoutine(Navigate()); }
Routine UISettingBar::Navigate() {
    // The links come from positions, so the buttons must have found their places first.
    // CalculateNavigation then runs with its defaults: inactive buttons are left out, and only
    // those exactly in line are linked, the nearest first.
    co_await NextFrame{};
    UiNavigationLibrary::CalculateNavigation(butttons);
}

void UISettingBar::Say(const std::string& message, bool localize) const {
    if (const Ref<UICanvas> screen = UICanvas::GetInstance())
        screen->ShowTempMessage(message, 2, localize);
    else
        UICanvasRoot::Inst()->ShowMessage(message, 2, localize);
}

void UISettingBar::BtnBgmClick() {
    if (!awake) return;
    ColorManager::ShowSwitch(icon_bgm, RGMusicManager::Inst()->SwitchBgmOpen(), "icon_music");
    PlayClick();
}
void UISettingBar::BtnEffectClick() {
    if (!awake) return;
    ColorManager::ShowSwitch(icon_effect, RGMusicManager::Inst()->SwitchEffectOpen(), "icon_sound");
    // After the switch, so the click is played under the new setting.
    PlayClick();
}
void UISettingBar::BtnControlClick() {
    if (!awake) return;
    // Without a HUD the mode steps 0, 1, 2 and round again: (2 + 1) % 3 is 0. The chosen mode is
    // kept equal to it.
    if (const Ref<UICanvas> screen = UICanvas::GetInstance())
        screen->SwitchControlMode();
    else
        PlayerSaveData::control_mode = PlayerSaveData::chosen_control_mode = (PlayerSaveData::control_mode + 1) % 3;
    ShowStates();
    // Read again after the switch, as with a HUD it is SwitchControlMode that decides the new
    // mode.
    const int mode = ControlMode();
    Say(mode == 0 ? "I_joy_mode1" : mode == 1 ? "I_joy_mode2" : "I_joy_mode3", true);
    PlayClick();
}
void UISettingBar::BtnAxisClick() {
    if (!awake) return;
    if (const Ref<UICanvas> screen = UICanvas::GetInstance())
        screen->SwitchAxisMode();
    else
        PlayerSaveData::axis_mode = PlayerSaveData::axis_mode == 0 ? 1 : 0;
    ShowStates();
    Say(AxisMode() == 0 ? "I_axis_mode1" : "I_axis_mode2", true);
    PlayClick();
}
void UISettingBar::BtnShakeClick() {
    if (!awake) return;
    // A reference, so the step below changes the setting itself, which Save then writes.
    int& level = SettingData::data().shakeLevel;
    // MaxLevel itself is still allowed; the step after it leads to 0, which ShowStates draws as
    // off and without a number.
    if (++level > SettingData::MaxLevel) level = 0;
    SettingData::Save();
    // Translated here and joined with the number, so the whole is no key any more and must not be
    // looked up again.
    Say(ScriptLocalization::Get("I_shake_level") + ":" + std::to_string(level), false);
    ShowStates();
}
void UISettingBar::BtnLanguageClick() {
    if (!awake) return;
    // The next one that the game has texts in.
    const std::vector<std::string>& all = LanguageUtil::AllLanguages();
    const std::size_t now = std::find(all.begin(), all.end(), LanguageUtil::CurrentLanguage()) - all.begin();
    // SwitchLanguage does the work in the condition, and the loop ends at the first language it
    // accepts. With four languages and now at 2 it tries 3, 0 and 1. A refused one is undone
    // there, so if none is accepted the present one stays.
    for (std::size_t i = 1; i < all.size() && !UiUtil::SwitchLanguage(all[(now + i) % all.size()]); ++i) {}
    PlayClick();
}

void UISettingBar::BtnShareClick() {
    if (awake) StartRoutine(Share());
}
Routine UISettingBar::Share() {
    co_await EndOfFrame{};
    // The picture is of the game, without what lies over it.
    std::vector<Ref<Canvas>> hidden = FindAllOfType<Canvas>();
    // Canvases that stand in the world belong to the picture and stay on.
    std::erase_if(hidden, [](const Ref<Canvas>& canvas) { return canvas->world; });
    // Nothing waits between hiding, taking the picture and showing again, so the player sees no
    // frame without the interface.
    for (const Ref<Canvas>& canvas : hidden) canvas->SetEnabled(false);
    const std::shared_ptr<Texture> picture = Screen::CaptureTexture();
    for (const Ref<Canvas>& canvas : hidden) canvas->SetEnabled(true);
    NativeShare::Init();
    NativeShare::ShareTexture(picture);
}
