/*
 * Leads a guest to registration: a form for name and number, guides that point to it, and a
 * question for those who want to go on as guests. The form checks its input, waits for server
 * addresses if they aren't there yet, and sends once; the answer is stored, the income factor
 * renewed, the form closed and the gift given, in that order. Form and question lead to each
 * other: leaving the form unregistered opens the question, and its register button opens the form.
 * The question's countdown is shared by all its windows.
 */
#include "game/account/limits/real_name_windows.h"

#include <regex>

#include "engine/app/addresses.h"
#include "game/account/limits/information_panels.h"
#include "game/account/limits/limit_windows.h"
#include "game/account/login_api.h"
#include "game/account/server_addresses.h"
#include "game/cloud/cloud_save_util.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/item_data.h"
#include "game/data/tables/pickable_info.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/util/sprite_map.h"
#include "game/screens/account/cloud_save_window.h"
#include "game/windows/canvas_root.h"
#include "game/windows/countdown_button.h"

CLASS(UIWindowRealName, NoticeWindow) {
    METHODS(OnClick_Close, OnClick_Policy, OnClick_Confirm);
    PATHS("panel/bar_name/input", "panel/bar_id/input", "panel/desctext/viewport/content/desc", "panel/btn_guest", "panel/btn_close",
          "panel/btn_confirm", "panel/btn_policy", "panel/reward");
}
CLASS(UIWindowGuideRealName, NoticeWindow) { METHODS(OnClick_Close, OpenUrl, GoConfirm); }
CLASS(UIWindowGuestConfirm, NoticeWindow) {
    METHODS(OnClick_Register, OnClick_Close);
    PATHS("panel/btn_close/Text");
}

// Asked anew each time, so the answer changes as soon as a birthday is stored; OnClick_Close
// depends on that.
static bool PlaysAsGuest() { return !RealNameUtil::IsRegistered() && ChannelConfig::NeedAntiAddition(); }
static bool HasPolicyPage() { return IsWebAddress(RealNameUtil::config()->policyUrl); }

// --- The form ---

static constexpr float answer_time = 5;  // seconds for which the screen waits for the server

Ref<UIWindowRealName> UIWindowRealName::ShowWindow(const Ref<Object>& parent, bool isChange) {
    const Ref<UIWindowRealName> form = Make<UIWindowRealName>("window_real_name", parent, window_name);
    // Refresh writes to txDesc, so it can run only after WhenCreated has found it.
    form->Refresh(isChange);
    return form;
}

void UIWindowRealName::WhenCreated() {
    pauses = LiesOverGame();  // nobody can type and fight
    txDesc = Find("panel/desctext/viewport/content/desc")->Get<Text>();
    inputName = Find("panel/bar_name/input")->Get<InputField>();
    inputId = Find("panel/bar_id/input")->Get<InputField>();
    Find("panel/btn_policy")->SetActive(HasPolicyPage());
    // Exactly one of the two buttons shows: a guest goes on as a guest, anybody else just closes.
    // Without the guest button, the confirm button gets a new size and place.
    Find("panel/btn_guest")->SetActive(PlaysAsGuest());
    Find("panel/btn_close")->SetActive(!PlaysAsGuest());
    if (!PlaysAsGuest()) {
        const Ref<Place> confirm = Find("panel/btn_confirm")->Get<Place>();
        confirm->SetSize({550, 80});
        confirm->SetAt({310, 60});
    }
    NoticeWindow::WhenCreated();
}

void UIWindowRealName::Refresh(bool change) {
    isChange = change;
    // A missing server outranks both other texts, since then nothing can be sent.
    txDesc->SetText(ScriptLocalization::Get(!LoginApi::HasServer() ? "account/no_server"
                                            : isChange             ? "realname/ui_desc_changed"
                                                                   : "realname/ui_desc"));
    Find("panel/reward")->SetActive(!isChange);
}

void UIWindowRealName::OnClick_Close() {
    Dismiss();
    // After a successful registration this is false, because Send stores the birthday before it
    // closes the form. Somebody who only came to change a name isn't asked either.
    if (PlaysAsGuest() && !isChange) UICanvasRoot::Inst()->ShowGuestConfirmWindow();
}

void UIWindowRealName::OnClick_Policy() { OpenAddress(RealNameUtil::config()->policyUrl); }

// The number holds a district, the birthday, a serial number and a check letter, which isn't checked.
bool UIWindowRealName::IsWellFormed(const std::string& name, const std::string& id) {
    // Together that makes 18 characters. Years from 1800 to 3999 pass, and days aren't matched
    // with their month, so 30 February passes too.
    static const std::regex number(R"([1-9]\d{5}(18|19|[23]\d)\d\d(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx])");
    // One ASCII letter, digit, space or underscore refuses the whole name. The bytes of Chinese
    // characters in UTF-8 are all 128 or more and pass. The unsigned parameter keeps isalnum
    // within the range it is defined for.
    const auto latin = [](unsigned char letter) { return letter == ' ' || letter == '_' || (letter < 128 && std::isalnum(letter)); };
    return !name.empty() && std::none_of(name.begin(), name.end(), latin) && std::regex_match(id, number);
}

void UIWindowRealName::OnClick_Confirm() {
    // Trimmed first, because a space left at either end would make IsWellFormed refuse the name.
    const std::string name = Trimmed(inputName->text), id = Trimmed(inputId->text);
    if (!LoginApi::HasServer()) return ShowMessage(ScriptLocalization::Get("account/no_server"));
    if (!IsWellFormed(name, id)) return ShowMessage(ScriptLocalization::Get("realname/set_fail"));
    if (!IPManager::IsNetworkReachability()) return ShowMessage(ScriptLocalization::Get("realname/open_net"));

    UICanvasRoot::Inst()->ShowLoadingWindow(answer_time);
    if (AssetBundleLoader::fetchNetSdkServerSuccess) return Send(this, name, id);
    // Addresses may be fetched again later; the registration goes once, and only while its form is open.
    AssetBundleLoader::afterFetchSdkServerAction = [form = Ref<UIWindowRealName>(this), name, id, sent = false]() mutable {
        if (form && !std::exchange(sent, true)) Send(form, name, id);
    };
    AssetBundleLoader::Inst()->RequestGatewayServerAddress(true);
    AssetBundleLoader::Inst()->RequestSdkServerAddress(true);
}

void UIWindowRealName::Send(Ref<UIWindowRealName> form, const std::string& name, const std::string& id) {
    const std::string uid = CloudSaveUtil::uid();
    // The form may be closed before the answer comes, so each use of it is tested. A success is
    // stored all the same; a failure then only takes the loading window away.
    const auto answered = [form](Err result, std::int64_t birthday, int changes, std::uint32_t hash, std::string person) {
        if (result != Err::Success) return form ? form->Refused(result) : UICanvasRoot::Inst()->HideLoadingWindow();
        UICanvasRoot::Inst()->HideLoadingWindow();
        RealNameUtil::SetBirthdayTicks(birthday);
        RealNameUtil::SetPersonName(person);
        RealNameUtil::SetPersonID(RealNameUtil::AccountId(), hash);
        RealNameUtil::SetRealNameChangeCount(changes);
        // The device keeps the first person registered on it; later accounts don't replace that
        // entry. TryGetEarlyBirthTicks compares it with the account's own.
        if (std::int64_t known = 0; !RealNameUtil::TryGetBirthdayTicks(known, RGGameConst::LOCAL)) {
            RealNameUtil::SetBirthdayTicks(birthday, RGGameConst::LOCAL);
            RealNameUtil::SetPersonName(person, RGGameConst::LOCAL);
        }
        // Needs the birthday stored above, or the factor would still be a guest's.
        RealNameUtil::CheckIncomeFactor();
        if (form) form->OnClick_Close();
        // No changes so far means a first registration; GiveRealNameAward itself makes sure that
        // the gift comes only once.
        if (changes == 0) GiveRealNameAward();
        OnRealNameChanged();
        ShowMessage(ScriptLocalization::Get("realname/set_success"), 3);
    };
    // Without a uid the server knows the player by the device's mac, the same key under which a
    // guest's time is reported.
    LoginApi::Inst()->SetRealNameInfo(id, name, uid.empty() ? CloudSaveUtil::mac() : uid, answered);
}

void UIWindowRealName::Refused(Err result) {
    // A timer still running from an earlier refusal is stopped, so that no two of them are
    // pending.
    hiding.Stop();
    hiding = StartRoutine(HideUILoading());
    const std::string failed = ScriptLocalization::Get("realname/set_fail");
    switch (result) {
        case Err::Invalid: return ShowMessage(failed + ScriptLocalization::Get("realname/full_stop"));
        case Err::Name_format_err: return ShowMessage(failed);
        case Err::Change_times_max: return ShowMessage(ScriptLocalization::Get("realname/no_more_changes"));
        // Other errors show their number behind the text, so that a player can pass it on.
        default: return ShowMessage(failed + "," + std::to_string(int(result)));
    }
}

Routine UIWindowRealName::HideUILoading() {
    // Real seconds, because the form may have paused the game.
    co_await RealSeconds{.5f};
    UICanvasRoot::Inst()->HideLoadingWindow();
}

void UIWindowRealName::ShowMessage(const std::string& msg, float duration) { UICanvasRoot::Inst()->ShowMessage(msg, duration); }
void UIWindowRealName::SendRealNameMessage(const std::string&, const std::string&) { UICanvasRoot::Inst()->ShowLoadingWindow(answer_time); }
void UIWindowRealName::OnReceiveRealNameMessage() { UICanvasRoot::Inst()->HideLoadingWindow(); }

void UIWindowRealName::OnRealNameChanged() {
    if (const Ref<UIWindowBroadcast> panel = FindOfType<UIWindowBroadcast>()) panel->Refresh();
}

void UIWindowRealName::GiveRealNameAward() {
    const PickableInfo gems(emItemType::Material, ItemData::GemName, 2000), tickets(emItemType::Material, ItemData::TryTicketName, 3),
        seeds(emItemType::Seed, "plant_fantastic_flower_seed", 3);
    // The exchange sets the mark and returns what it was, so a second call ends here. The Save
    // below writes the mark and the gifts together.
    if (std::exchange(ItemData::data().alreadyGetRealNameAward, true)) return;
    for (const PickableInfo& gift : {gems, tickets, seeds}) ItemData::data().AddPickable(gift);
    ItemData::Save();
    if (const Ref<UIWindowCloudSave> page = FindOfType<UIWindowCloudSave>(); page && page->Seen()) page->FlushLocal();

    const Ref<UICanvasRoot> root = UICanvasRoot::Inst();
    const auto counted = [](const PickableInfo& gift) { return gift.GetName() + " × " + std::to_string(gift.count); };
    // The gems show just their count, the other two gifts their name as well, with " × 3" behind
    // it.
    root->ShowGainWindow(SpriteMap::pickableSprite().GetSprite(gems.name), std::to_string(gems.count));
    root->ShowGainWindow(tickets.GetSprite(), counted(tickets));
    root->ShowUIWinowObjectWithFlag(seeds.GetSprite(), seeds.GetFlag(), 0, counted(seeds));
}

// --- The guides ---

std::string UIWindowGuideRealName::Show(ShowType showType) {
    switch (showType) {
        case ShowType::OHM: return "window_guide_real_name_OHM";
        case ShowType::VIVO: return "window_guide_real_name_Vivo";
        case ShowType::Other: return "window_guide_real_name_Other";
        default: return {};
    }
}

Ref<UIWindowGuideRealName> UIWindowGuideRealName::ShowWindow(const Ref<Object>& parent, ShowType showType) {
    // A type without a guide has no name here, and the caller gets an empty Ref.
    if (Show(showType).empty()) return {};
    const Ref<UIWindowGuideRealName> guide = Make<UIWindowGuideRealName>(Show(showType), parent, m_name);
    // A guide may lack this button, so it is looked up before it is used.
    if (const Ref<Object> link = guide->Find("panel/AwardChoice/PolicyBtn")) link->SetActive(HasPolicyPage());
    return guide;
}

void UIWindowGuideRealName::OpenUrl() { OpenAddress(RealNameUtil::config()->policyUrl); }
void UIWindowGuideRealName::GoConfirm() {
    RealNameUtil::ShowChannelCheckRealName();
    Dismiss();
}

// --- The guest's question ---

Ref<UIWindowGuestConfirm> UIWindowGuestConfirm::ShowWindow(const Ref<Object>& parent) {
    // It takes the warning's name: only one of the two is ever open.
    return Make<UIWindowGuestConfirm>("window_anti_guest_confirm", parent, UIWindowAntiAddiction::window_name);
}

void UIWindowGuestConfirm::WhenCreated() {
    NoticeWindow::WhenCreated();
    const Ref<CountdownButton> guest = Find("panel/btn_close")->Get<CountdownButton>();
    // countDown outlives the window: a guest who goes to the form with 4 seconds left and comes
    // back waits for 4, not for the full time. The handler is added before Begin, so that it is
    // there from the first second.
    guest->on_second.Add([](int left) { countDown = left; });
    guest->Begin(countDown);
}

void UIWindowGuestConfirm::OnClick_Register() {
    UICanvasRoot::Inst()->ShowRealnameWindow(false);
    Dismiss();
}

void UIWindowGuestConfirm::OnClick_Close() {
    // Until the countdown has ended, a press does nothing.
    if (countDown > 0) return;
    // This window has to go first, because the warning that CheckTime may open uses the same name.
    Dismiss();
    RealNameUtil::CheckIncomeFactor();
    UIWindowAntiAddiction::CheckTime();
}
