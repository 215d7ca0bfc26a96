/*
 * Fills two panels with rows of text about the player. A refresh reads the current settings and
 * play state afresh, turns them into strings and hands those to ShowRow, which hides a row whose
 * text is empty; a getter can therefore remove its row by returning an empty string. The title's
 * panel is filled when it starts, the HUD's on a timer while it is open. Both share the real-name
 * row, the test for limited time and the way to the real-name window.
 */
#include "game/account/limits/information_panels.h"

#include "engine/app/addresses.h"
#include "game/account/limits/play_time.h"
#include "game/account/real_name.h"
#include "game/cloud/cloud_save_util.h"
#include "game/foundation/content/channels.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"
#include "game/screens/title/title.h"
#include "game/sdk/agents/pellmar_agent.h"
#include "game/sdk/sdk_manager.h"
#include "game/windows/canvas_root.h"

CLASS(UIWindowBroadcast, Behaviour) {
    FIELDS(ipDevice, ipUID, txRealName, imRealNameIcon, txPlayedTime, txVersion, txChannel, txService, txServicePhone, trPrivacy);
    METHODS(OnClick_Close, OnClick_RealNameChange, OnClick_Privacy_Agreement);
}
CLASS(WindowAntiAddtionInfo, NoticeWindow) {
    FIELDS(txRealName, imRealNameIcon, txPlayedTime, txIncomeFactor, txStatus);
    METHODS(OnClick_Close, OnClick_RealNameChange);
}

namespace {

// Red marks a guest or an income of 0, green an adult or full income, white what lies between.
constexpr Colour red = Colour::Hex(0xff5d6c), white = Colour::Hex(0xfffbea), green = Colour::Hex(0x5fe08a);

// A value's parent is its row, with the label.
void ShowRow(const Ref<Text>& value, const std::string& text, bool shown = true) {
    value->SetText(text);
    value->object()->Parent()->SetActive(shown && !text.empty());
}
void ShowRow(const Ref<InputField>& value, const std::string& text) {
    value->Set(text, false);
    value->object()->Parent()->SetActive(!text.empty());
}

void ShowRealNameRow(const Ref<Text>& value, const Ref<Image>& pencil) {
    ShowRow(value, UIWindowBroadcast::GetRealNameText(), ChannelConfig::NeedCheckRealName());
    value->colour = !RealNameUtil::IsRegistered() ? red : RealNameUtil::IsAdult() ? green : white;
    // The channel must allow a change, and checkRealnamAfterlogin must be off. ChangeRealName
    // repeats just the first test; the second acts through the button's state.
    const bool changeable = ChannelConfig::CanChangeRealName() && !RealNameUtil::config()->checkRealnamAfterlogin;
    value->Get<Button>()->SetInteractable(changeable);
    pencil->object()->SetActive(changeable);
}

bool TimeIsLimited() { return !RealNameUtil::IsAdult() && ChannelConfig::NeedAntiAddition(); }

void ChangeRealName() {
    if (ChannelConfig::CanChangeRealName()) UICanvasRoot::Inst()->ShowRealnameWindow(RealNameUtil::IsRegistered());
}

}  // namespace

// --- On the title ---

void UIWindowBroadcast::Refresh() {
    ShowRow(ipDevice, CloudSaveUtil::mac());
    ShowRow(ipUID, CloudSaveUtil::uid());
    ShowRealNameRow(txRealName, imRealNameIcon);
    ShowRow(txPlayedTime, GetPlayedTime(), TimeIsLimited());
    ShowRow(txVersion, CloudSaveUtil::version());
    ShowRow(txChannel, GetChannelName());
    ShowRow(txService, GetServiceInfo());
    ShowRow(txServicePhone, GetServicePhone());
    trPrivacy->SetActive(!GetPrivacyAgreementURL().empty());
}

std::string UIWindowBroadcast::GetRealNameText() {
    std::string name;
    if (!RealNameUtil::TryGetPersonName(name)) return ScriptLocalization::Get("realname/unregistered");
    const std::string state = ScriptLocalization::Get(RealNameUtil::IsAdult() ? "realname/adult" : "realname/minor");
    // Name and age appear where detailed logging is on; otherwise the state stands alone.
    if (!LogUtil::Detailed()) return state;
    std::u16string masked = ToUtf16(name);
    // Masking in UTF-16 keeps the first letter whole where UTF-8 would need several bytes for it:
    // "Anna" becomes "A***". The check for an empty name is needed because begin() + 1 would pass
    // the end.
    if (!masked.empty()) std::fill(masked.begin() + 1, masked.end(), u'*');
    return Format(ScriptLocalization::Get("realname/in_detail"), {FromUtf16(masked), std::to_string(RealNameUtil::Age()), state});
}

std::string UIWindowBroadcast::GetPlayedTime() {
    // Seconds are dropped: 7,500 of them make 125 minutes, shown as 2 and 5.
    const int minutes = GameTimeCounter::thisDayTime / 60;
    return Format(ScriptLocalization::Get("anti/hours_minutes"), {std::to_string(minutes / 60), std::to_string(minutes % 60)});
}

std::string UIWindowBroadcast::GetChannelName() {
    const std::string name = ChannelConfig::GetChannelName();
    return name == "None" || name == "OPPO" || name == "VIVO" ? "" : name;
}

std::string UIWindowBroadcast::GetServiceInfo() {
    if (SdkManager::Instance()->Get<PellmarAgent>())
        return ChannelConfig::Is(emChannel::JinLi) ? "" : BuildSettings::Text("publisher_support");
    const std::string contact = BuildSettings::Text("support_contact");
    // Without a contact the suffix is left out too, or the row would show it alone.
    return contact.empty() ? "" : contact + ScriptLocalization::Get("information/official_account");
}

std::string UIWindowBroadcast::GetPrivacyAgreementURL() { return RealNameUtil::config()->privacyUrl; }

// The title closes the panel, so the panel has to lie beneath a UITitle.
void UIWindowBroadcast::OnClick_Close() { GetInParents<UITitle>()->BtnWindowClick(UITitle::none); }
void UIWindowBroadcast::OnClick_RealNameChange() { ChangeRealName(); }
void UIWindowBroadcast::OnClick_Privacy_Agreement() { OpenAddress(GetPrivacyAgreementURL()); }

// --- On the HUD ---

static constexpr float refresh_time = .1f;

void WindowAntiAddtionInfo::ShowWindow(const Ref<Object>& parent) {
    Make<WindowAntiAddtionInfo>("window_anti_info", parent, "window_anti_info");
}

void WindowAntiAddtionInfo::WhenCreated() {
    // The rows are filled first, because NoticeWindow::WhenCreated opens the window.
    Refresh();
    NoticeWindow::WhenCreated();
}

void WindowAntiAddtionInfo::EveryFrame() {
    NoticeWindow::EveryFrame();
    deltaTime += Time::Delta();
    if (deltaTime <= refresh_time) return;
    // Subtracting keeps the remainder: a frame that brings deltaTime to 0.13 leaves 0.03 for the
    // next round. After a long frame, one refresh per frame follows until the rest is used up.
    deltaTime -= refresh_time;
    Refresh();
}

void WindowAntiAddtionInfo::Refresh() {
    ShowRealNameRow(txRealName, imRealNameIcon);
    ShowRow(txPlayedTime, GetPlayedTime(), TimeIsLimited());
    // A factor of 0.5 reads "50 %". The cast cuts off a fraction and doesn't round.
    ShowRow(txIncomeFactor, std::to_string(int(RealNameUtil::IncomeFactor() * 100)) + " %", !RealNameUtil::config()->forceQuit);
    ShowRow(txStatus, GetStatusText());
    txPlayedTime->colour = txIncomeFactor->colour = GetColor();
}

std::string WindowAntiAddtionInfo::GetPlayedTime() {
    return RealNameUtil::NightLimited() ? ScriptLocalization::Get("anti/night_limit") : UIWindowBroadcast::GetPlayedTime();
}

std::string WindowAntiAddtionInfo::GetStatusText() {
    if (!RealNameUtil::IsRegistered()) return ScriptLocalization::Get("anti/status_guest");
    if (RealNameUtil::IsAdult()) return ScriptLocalization::Get("anti/status_adult");
    return ScriptLocalization::Get(RealNameUtil::IsVacation() ? "anti/status_rest_day" : "anti/status_working_day");
}

Colour WindowAntiAddtionInfo::GetColor() {
    // Exactly 0 and exactly 1 are picked out; 0.5 falls through to white.
    return RealNameUtil::IncomeFactor() == 0 ? red : RealNameUtil::IncomeFactor() == 1 ? green : white;
}

void WindowAntiAddtionInfo::OnClick_RealNameChange() { ChangeRealName(); }
