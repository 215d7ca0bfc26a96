/*
 * Opens messages, loading signs, gain windows and account windows as children of one canvas. Since
 * they all hang below this object, Find by a window's name tells whether it is already open, and
 * no separate flags are kept. The account windows also ask the channel's settings and the state of
 * the privacy policy before they open, so a call to show one may do nothing.
 */
#include "game/windows/canvas_root.h"

#include "game/account/limits/limit_windows.h"
#include "game/account/limits/privacy.h"
#include "game/account/limits/real_name_windows.h"
#include "game/foundation/content/resources_util.h"
#include "game/sdk/channel_manager.h"
#include "game/windows/temp_message.h"
#include "game/windows/ui_util.h"
#include "game/workshop/gain_windows.h"

CLASS(UICanvasRoot, Behaviour) {}

void UICanvasRoot::WhenCreated() { object()->GetOrAdd<Canvas>()->order = 90; }

void UICanvasRoot::ShowMessage(const std::string& msg, float duration, bool needLocalize) {
    UiUtil::ShowTempMessage(object(), msg, duration, needLocalize);
}
void UICanvasRoot::HideMessage() {
    // The message may have ended by itself already; then there is nothing to do.
    if (const Ref<Object> message = Find("temp_message")) message->Get<UITempMessage>()->EndMessage();
}
void UICanvasRoot::ShowLoadingWindow(float duration) { UiUtil::ShowLoadingWindow(object(), duration); }
void UICanvasRoot::HideLoadingWindow() { UiUtil::HideLoadingWindow(object()); }

void UICanvasRoot::ShowGainWindow(Sprite sprite, const std::string& name) {
    if (const Template prefab = ResourcesUtil::Load("window_show_object"))
        Clone(prefab, object())->Get<UIWinodwShowObject>()->SetUpWindow(sprite, name);
}
void UICanvasRoot::ShowUIWinowObjectWithFlag(Sprite object_img, Sprite flag_img, float flag_angle, const std::string& object_name) {
    if (const Template prefab = ResourcesUtil::Load("window_show_object"))
        Clone(prefab, object())->Get<UIWinodwShowObject>()->SetUpWindowWithFlag(object_img, flag_img, flag_angle, object_name);
}

// Pending means that the policy has to be shown here and hasn't been agreed to. Where it needn't
// be shown, it holds nothing back.
static bool PolicyIsPending() { return PrivacyPolicyUtil::NeedShowPrivacyPolicy() && !PrivacyPolicyUtil::HasAgreePrivacyPolicy(); }

void UICanvasRoot::ShowPrivacyPolicy() {
    if (!Has(UIWindowShowPrivacyPolicy::m_name)) UIWindowShowPrivacyPolicy::ShowWindow(object());
}
// The order of the checks matters: a pending policy stops everything, then a channel that needs no
// check or a window already open. Only after that is it decided who asks.
void UICanvasRoot::ShowRealnameWindow(bool isChange) {
    if (PolicyIsPending()) return Log("ShowRealnameWindow forbid by privatepolicy");
    Log("ShowRealnameWindow");
    if (!ChannelConfig::NeedCheckRealName() || Has(UIWindowRealName::window_name)) return;
    // Here the channel's own check takes the place of our window, and isChange is not passed on.
    if (RealNameUtil::config()->checkRealnamAfterlogin) return RealNameUtil::ShowChannelCheckRealName();
    UIWindowRealName::ShowWindow(object(), isChange);
}
void UICanvasRoot::HideRealnameWindow() {
    Log("HideRealnameWindow");
    Destroy(Find(UIWindowRealName::window_name));
}
void UICanvasRoot::ShowGuideRealnameWindow(RealNameGuide showType) {
    if (!Has(UIWindowGuideRealName::m_name) && !Has(UIWindowShowPrivacyPolicy::m_name))
        UIWindowGuideRealName::ShowWindow(object(), showType);
}
// False tells the caller that no warning was put up: the policy is pending, the channel doesn't
// need it, or a real-name or anti-addiction window is already open.
bool UICanvasRoot::ShowAntiAdditionWindow(const std::string& warnText) {
    if (PolicyIsPending()) return Log("ShowAntiAdditionWindow forbid by privatepolicy"), false;
    if (!ChannelConfig::NeedAntiAddition() || Has(UIWindowRealName::window_name) || Has(UIWindowAntiAddiction::window_name)) return false;
    UIWindowAntiAddiction::ShowWindow(object(), warnText);
    return true;
}
void UICanvasRoot::ShowGuestConfirmWindow() {
    if (ChannelConfig::NeedAntiAddition() && !Has(UIWindowAntiAddiction::window_name)) UIWindowGuestConfirm::ShowWindow(object());
}
