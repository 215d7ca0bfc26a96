/*
 * Leads to the log console in two ways: by a tapped gesture and a code, or by the remote log
 * switch, which needs neither. Both go through Unlock, which clones the pad, and both end in
 * UnlockSuccess, which clones the console and closes the pad. The static inst tells the trigger
 * whether a pad is open.
 */
#include "game/debug/debug_tools.h"

#include "game/data/saves/player_save_data.h"
#include "game/debug/log_console.h"
#include "game/foundation/util/log_util.h"

void PasswordTrigger::WhenStarted() {
    KeepAcrossScenes(object());
    FollowRemoteSwitch();
}

void PasswordTrigger::EveryFrame() {
    FollowRemoteSwitch();
    const std::vector<Touch>& touches = Input::Touches();
    if (!touches.empty() && touches.front().phase == Touch::began) Count(touches.front().position);
}

void PasswordTrigger::FollowRemoteSwitch() {
    // The flag is set only once the log is switched on, and then keeps the console from being
    // opened again every frame.
    if (LogUtil::IsShowLog() && !std::exchange(remoteLogUnlocked, true)) OpenConsole();
}

bool PasswordTrigger::InExpectedZone(Vec2 tap) const {
    if (phase2 || float(Screen::Height()) - tap.y > rect_width) return false;
    // Below five counted taps the corner is expected, after that the middle. Once phase2 is set no
    // zone fits, so the next tap resets a finished gesture.
    if (click_times < phase1_click_need_time) return !phase1 && tap.x <= rect_width;
    return phase1 && std::abs(tap.x - float(Screen::Width() / 2)) <= rect_width;
}

void PasswordTrigger::Count(Vec2 tap) {
    if (!InExpectedZone(tap)) return Faile();
    const double pause = Time::Real() - std::exchange(last_click_time, Time::Real());
    // A tap more than a second after the last one counts as 0, so six quick taps give 5 and set
    // phase1. Five more give 10 and set phase2.
    click_times = pause > 1 ? 0 : click_times + 1;
    phase1 |= click_times >= phase1_click_need_time;
    phase2 |= click_times >= phase1_click_need_time + phase2_click_need_time;
    if (phase2) Unlock();
}

void PasswordTrigger::Faile() {
    click_times = 0;
    phase1 = phase2 = false;
}

void PasswordTrigger::Unlock() {
    if (!DebugPasswordUnlocker::inst && !LogConsole::Instance()) KeepAcrossScenes(Clone(unlocker));
}

void PasswordTrigger::OpenConsole() {
    Unlock();
    if (DebugPasswordUnlocker::inst) DebugPasswordUnlocker::inst->UnlockSuccess();
}

void DebugPasswordUnlocker::InputNumber(int digit) {
    input_pwd += std::to_string(digit);
    Log("input nums: " + std::to_string(input_pwd.size()));  // the digits themselves would stand in the console that they open
    CheckPwd();
}

void DebugPasswordUnlocker::ClearInput() {
    Log("clear input!");
    input_pwd.clear();
}

void DebugPasswordUnlocker::CheckPwd() {
    if (input_pwd == alawy_show_pwd) PlayerSaveData::unlock_debug_tool = true;
    if (input_pwd == target_pwd || input_pwd == alawy_show_pwd) UnlockSuccess();
}

void DebugPasswordUnlocker::UnlockSuccess() {
    Log("UnlockSuccess!!");
    if (unlock_callback) unlock_callback();
    Clone(consolelog_obj);
    // Comes last, since it destroys the pad's own object.
    CloseUnlocker();
}

void DebugPasswordUnlocker::CloseUnlocker() {
    // Cleared by hand, so that Unlock can open a new pad without waiting for the destruction.
    inst = nullptr;
    Destroy(object());
}

CLASS(PasswordTrigger, Behaviour) {
    FIELDS(unlocker);
    METHODS(Unlock);
}
CLASS(DebugPasswordUnlocker, Behaviour) {
    FIELDS(target_pwd, alawy_show_pwd, consolelog_obj);
    METHODS(InputNumber, ClearInput, CloseUnlocker);
}
