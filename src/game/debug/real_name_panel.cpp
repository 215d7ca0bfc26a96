/*
 * Shows the counters of the play limits and lets a tester overwrite them. EveryFrame writes the
 * labels anew from RealNameUtil and NetTime, so a changed value appears without further work. The
 * Set methods read their fields through NumberIn and change nothing when the input is refused.
 * Just the first child is shown and hidden, while the object itself stays active and can notice
 * the next tap.
 */
#include <sstream>

#include "game/account/limits/play_time.h"
#include "game/account/net_time.h"
#include "game/account/real_name.h"
#include "game/cloud/cloud_save_util.h"
#include "game/data/saves/setting_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/windows/canvas_root.h"

// Lets a tester watch and set the counters of the play limits. While the server's `showDWin` is on, a tap in the upper left corner
// brings its panel, the first child.
class WindowDebugRealName : public Behaviour {
public:
    Ref<Text> tody_time, income, pmonth_count, time;
    Ref<InputField> in_tody_time, in_pmonth_count, in_h, in_m, in_s;

    void EveryFrame() override;
    void SetTodayTime();
    void SetPMonthCount();
    void SetTime();
    void ClearResetTime();
    void ClearRealNameData();
    void ShowRealName();
    void ShowDebugView();
};

CLASS(WindowDebugRealName, Behaviour) {
    FIELDS(tody_time, income, pmonth_count, time, in_tody_time, in_pmonth_count, in_h, in_m, in_s);
    METHODS(SetTodayTime, SetPMonthCount, SetTime, ClearResetTime, ClearRealNameData, ShowRealName, ShowDebugView);
}

namespace {

constexpr float corner = 100;  // screen pixels

// Looks at the first touch alone, and just in the frame in which it begins, so a finger held down
// toggles the panel once. Touches are measured from the bottom: on a screen 1080 high, y = 1000 is
// 80 from the top and counts, y = 900 is 180 and doesn't.
bool CornerIsTapped() {
    if (Input::Touches().empty()) return false;
    const Touch& touch = Input::Touches().front();
    return touch.phase == Touch::began && touch.position.x <= corner && float(Screen::Height()) - touch.position.y <= corner;
}

// None after a slip of the finger, which is told in the log.
std::optional<int> NumberIn(const Ref<InputField>& field, int least = INT_MIN, int most = INT_MAX) {
    // Spaces around the number are allowed and both bounds are inclusive: for an hour, 23 passes
    // and 24 gives none.
    const std::optional<int> number = WholeNumber(Trimmed(field->text));
    if (number && *number >= least && *number <= most) return number;
    LogWarning("\"" + field->text + "\" is no number for " + field->Name());
    return std::nullopt;
}

void Show(const Ref<Text>& label, const char* term, const std::string& value) {
    label->SetText(Format(ScriptLocalization::Get(term), {value}));
}

}  // namespace

void WindowDebugRealName::EveryFrame() {
    if (RealNameUtil::config()->showDWin && CornerIsTapped()) ShowDebugView();
    const DateTime& now = NetTime::Time();
    // Parts are not padded, so five past nine and three seconds reads 9:5:3.
    time->SetText(Format("{0}:{1}:{2}", {std::to_string(now.hour), std::to_string(now.minute), std::to_string(now.second)}));
    Show(tody_time, "limits_panel/seconds", std::to_string(RealNameUtil::ThisDayTime()));
    Show(pmonth_count, "limits_panel/spent", std::to_string(RealNameUtil::PurchaseThisMonth()));
    // A stream writes .5 as 0.5, where std::to_string would give 0.500000.
    Show(income, "limits_panel/factor", (std::ostringstream() << RealNameUtil::IncomeFactor()).str());
}

void WindowDebugRealName::SetTodayTime() {
    const std::optional<int> seconds = NumberIn(in_tody_time);
    if (!seconds) return;
    RealNameUtil::SetThisDayTime(*seconds);
    // The running counter has a copy of its own, which must follow the stored value. It is read
    // back from RealNameUtil so that both agree.
    GameTimeCounter::thisDayTime = RealNameUtil::ThisDayTime();
    Show(tody_time, "limits_panel/today", std::to_string(GameTimeCounter::thisDayTime));
    Log("SetTodayTime: " + std::to_string(GameTimeCounter::thisDayTime));
}

void WindowDebugRealName::SetPMonthCount() {
    const std::optional<int> spent = NumberIn(in_pmonth_count);
    if (!spent) return;
    RealNameUtil::SetPurchaseThisMonth(*spent);
    Log("SetPMonthCount: " + std::to_string(RealNameUtil::PurchaseThisMonth()));
}

void WindowDebugRealName::SetTime() {
    // A reference, so the assignment below changes the game's own time and not a copy.
    DateTime& now = NetTime::Time();
    // All three fields are read before any is judged, so each wrong one gets its own warning. The
    // time changes only if all are right, and the date stays as it is.
    const std::optional<int> hour = NumberIn(in_h, 0, 23), minute = NumberIn(in_m, 0, 59), second = NumberIn(in_s, 0, 59);
    if (hour && minute && second) now = DateTime{now.year, now.month, now.day, *hour, *minute, *second};
}

void WindowDebugRealName::ClearResetTime() {
    const std::string uid = CloudSaveUtil::uid();
    // Touches one account only. Without a user id the total is kept under the key LOCAL.
    SettingData::data().SetPurchaseTotal(uid.empty() ? RGGameConst::LOCAL : uid, 0);
    RealNameUtil::SetLastResetAdditionDay(0);
}

void WindowDebugRealName::ClearRealNameData() {
    // Unlike ClearResetTime this empties the entries of all accounts, and saves at once.
    SettingData& settings = SettingData::data();
    settings.account2Birthday.clear();
    settings.account2ChangeCount.clear();
    settings.account2Name.clear();
    settings.account2PurchaseTotal.clear();
    settings.account2ResetPurchaseDay.clear();
    SettingData::Save();
}

void WindowDebugRealName::ShowRealName() {
    UICanvasRoot::Inst()->ShowRealnameWindow(false);
    // This toggles, so from an open panel it closes it and leaves the view to the real name
    // window.
    ShowDebugView();
}

void WindowDebugRealName::ShowDebugView() {
    const Ref<Object> panel = object()->Child(0);
    panel->SetActive(!panel->Active());
}
