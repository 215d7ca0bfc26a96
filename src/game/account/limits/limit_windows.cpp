/*
 * Warns players when a limit is reached and counts down to it. CheckTime asks RealNameUtil which
 * limit has been passed, compares it with warnIndex and opens a window through UICanvasRoot;
 * `window` stays set until a click handler clears it, and blocks further warnings meanwhile. The
 * countdown runs apart from this, in a routine of its own, and interrupts play with a single
 * notice.
 */
#include "game/account/limits/limit_windows.h"

#include <sstream>

#include "game/account/real_name.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/shown_by.h"
#include "game/multiplayer/game_info.h"
#include "game/sdk/channel_manager.h"
#include "game/windows/canvas_root.h"
#include "game/windows/dialog.h"

CLASS(UIWindowAntiAddiction, NoticeWindow) {
    METHODS(OnClick_Register, OnClick_Close);
    PATHS("panel/desc");
}
CLASS(UICountDownRealName, Behaviour) { PATHS("pn_count_down/Text"); }

namespace {

std::string Say(const char* term, const std::string& value = {}) { return Format(ScriptLocalization::Get(term), {value}); }
// A stream leaves out trailing zeros: 5400 gives "1.5" and 10800 gives "3".
std::string Hours(int seconds) { return (std::ostringstream() << float(seconds) / 3600).str(); }

}  // namespace

void UIWindowAntiAddiction::ShowWindow(const Ref<Object>& parent, const std::string& warnText) {
    const char* prefab = RealNameUtil::IsRegistered() ? "window_anti_addiction" : "window_anti_addiction_register";
    window = Make<UIWindowAntiAddiction>(prefab, parent, window_name);
    window->descText = window->Find("panel/desc")->Get<Text>();
    window->descText->SetText(warnText);
}

bool UIWindowAntiAddiction::CheckTime() {
    if (!ChannelConfig::NeedAntiAddition() || window) return false;
    const int index = RealNameUtil::Limits().Warning();
    // A guest is told again and again, a minor once of each limit, whatever they were told as a guest.
    const int told = warnIndex == PlayLimits::guest_warning ? PlayLimits::no_warning : warnIndex;
    // With warnIndex at 0, a minor's index of 0 is not due again, but 1 is.
    const bool due = index == PlayLimits::guest_warning || index > told;
    if (!due || !UICanvasRoot::Inst()->ShowAntiAdditionWindow(GetTimeWarnText(index))) return false;
    // Stored once the window has opened; if it did not, the same warning stays due for the next
    // check.
    warnIndex = index;
    ShownBy::Unasked(window->object());
    return true;
}

std::string UIWindowAntiAddiction::GetTimeWarnText(int index) {
    if (!RealNameUtil::IsRegistered()) return Say(RealNameUtil::IncomeFactor() != 0 ? "anti/guest_desc" : "anti/guest_quit");
    const bool quits = RealNameUtil::NeedForceQuit();
    if (RealNameUtil::NightLimited())
        return Say("anti/cause_not_adult", std::to_string(RealNameUtil::config()->nightLimitAge)) +
               Say(quits ? "anti/warn_night_quit" : "anti/warn_night");
    const std::vector<int> thresholds = RealNameUtil::Limits().Thresholds();
    // The index may stand for a guest or night warning, which is no place in the list, so it is
    // clamped. With a single threshold the result is 0.
    const int last = int(thresholds.size()) - 1, passed = Clamp(index == -1 ? warnIndex : index, 0, last);
    const char* term = quits ? "anti/warn_quit" : passed == last ? "anti/warn_2" : "anti/warn_1";
    return Say("anti/cause_not_adult", std::to_string(RealNameUtil::adult_age)) + Say(term, Hours(thresholds[passed]));
}

std::string UIWindowAntiAddiction::GetPurchaseWarnText() {
    if (!RealNameUtil::IsRegistered()) return Say("anti/warn_purchase");
    const int age = RealNameUtil::Age();
    // An age of 8 already gets the second text and 16 the third, the same bounds as in
    // PlayLimits::MayBuy.
    return Say(age < 8 ? "anti/warn_purchase_0" : age < 16 ? "anti/warn_purchase_1" : "anti/warn_purchase_2");
}

void UIWindowAntiAddiction::OnClick_Register() {
    UICanvasRoot::Inst()->ShowRealnameWindow(false);
    Dismiss();
    // The dismissed object lives until the frame ends, so the reference is cleared by hand to let
    // CheckTime open another.
    window = nullptr;
}

void UIWindowAntiAddiction::OnClick_Close() {
    Dismiss();
    window = nullptr;
    if (!RealNameUtil::NeedForceQuit()) return;
    Log("Quit Game");
    Application::Quit();
}

// --- The time that is left ---

void UICountDownRealName::WhenEnabled() {
    txTimer = Find("pn_count_down/Text")->Get<Text>();
    // Enabling again would otherwise leave two loops writing the same text.
    StopRoutines();
    StartRoutine(Refreshing());
}

Routine UICountDownRealName::Refreshing() {
    for (;;) {
        RefreshText();
        co_await RealSeconds{.1f};
    }
}

void UICountDownRealName::RefreshText() {
    const int left = RealNameUtil::RemainTime();
    if (left == RealNameUtil::unlimited) return txTimer->SetText("");
    if (left < 60) return txTimer->SetText(Say("anti/seconds_left", std::to_string(left)));
    // Rounds up: 61 seconds give 2 minutes, 300 give 5.
    const int minutes = (left + 59) / 60;
    txTimer->SetText(Say("anti/minutes_left", std::to_string(minutes)));
    // Without a HUD canvas the flag stays false, and the next refresh tries again.
    if (minutes <= 5 && !ShowWarnning && UICanvas::GetInstance()) Warn(minutes);
}

void UICountDownRealName::Warn(int minutes) {
    constexpr int only_confirm = 2;
    ShowWarnning = true;
    const std::string words = Say(RealNameUtil::config()->forceQuit ? "anti/quits_soon" : "anti/ends_soon", std::to_string(minutes));
    const Ref<Object> canvas = UICanvas::GetInstance()->object();
    const Ref<UIWindowDialog> notice = UIWindowDialog::ShowDialog(canvas, Say("I_mul_tip6"), words, {}, {}, only_confirm);
    ShownBy::Unasked(notice->object());
    RGGameInfo::Inst()->PauseGame(notice->object());
}
