/*
 * Puts messages, loading and gain windows on a canvas of its own, as children of this object.
 * Since they are children, later calls find them by name, to close them or to see that one is
 * already there. The real-name and play-limit windows also wait for the privacy policy and ask
 * ChannelConfig whether the channel needs them.
 */
#include "game/screens/common/canvas_root.h"

#include "game/foundation/startup/resources_util.h"
#include "game/screens/common/temp_message.h"
#include "game/screens/common/ui_util.h"
#include "game/sdk/channel_manager.h"
#include "game/workshop/gain_windows.h"

CLASS(UICanvasRoot, Behaviour) {}

void UICanvasRoot::WhenCreated() { object()->GetOrAdd<Canvas>()->order = 90; }

void UICanvasRoot::ShowMessage(const std::string& msg, float duration, bool needLocalize) {
    UiUtil::ShowTempMessage(object(), msg, duration, needLocalize);
}
void UICanvasRoot::HideMessage() {
    // The message may have ended by itself, so finding none is normal.
    if (const Ref<Object> message = Find("temp_message")) message->Get<UITempMessage>()->EndMessage();
}
void UICanvasRoot::ShowLoadingWindow(float duration) { UiUtil::ShowLoadingWindow(object(), duration); }
void UICanvasRoot::HideLoadingWindow() { UiUtil::HideLoadingWindow(object()); }

void UICanvasRoot::ShowGainWindow(Sprite sprite, const std::string& name) {
    // The window is cloned only if its template loads; otherwise the call does nothing.
    if (const Template prefab = ResourcesUtil::Load("window_show_object"))
        Clone(prefab, object())->Get<UIWinodwShowObject>()->SetUpWindow(sprite, name);
}
void UICanvasRoot::ShowUIWinowObjectWithFlag(Sprite object_img, Sprite flag_img, float flag_angle, const std::string& object_name) {
    if (const Template prefab = ResourcesUtil::Load("window_show_object"))
        Clone(prefab, object())->Get<UIWinodwShowObject>()->SetUpWindowWithFlag(object_img, flag_img, flag_angle, object_name);
}

// True only where the policy has to be shown and hasn't been agreed to yet. Where it needn't be
// shown, nothing is held back.
static bool PolicyIsPending() { return PrivacyPolicyUtil::NeedShowPrivacyPolicy() && !PrivacyPolicyUtil::HasAgreePrivacyPolicy(); }

void UICanvasRoot::ShowPrivacyPolicy() {
    if (!Has("window_show_privacy_policy")) UNBUILT("the privacy window");
}
void UICanvasRoot::ShowRealnameWindow(bool) {
    if (PolicyIsPending()) return Log("ShowRealnameWindow forbid by privatepolicy");
    Log("ShowRealnameWindow");
    if (ChannelConfig::NeedCheckRealName() && !Has("window_realname")) UNBUILT("the real-name window");
}
void UICanvasRoot::HideRealnameWindow() {
    Log("HideRealnameWindow");
    Destroy(Find("window_realname"));
}
void UICanvasRoot::ShowGuideRealnameWindow(UIWindowGuideRealName::ShowType) {
    // The guide also gives way to an open privacy window, so the two don't lie over each other.
    if (!Has("window_guide_real_name") && !Has("window_show_privacy_policy")) UNBUILT("the real-name guide");
}
bool UICanvasRoot::ShowAntiAdditionWindow(const std::string&) {
    if (PolicyIsPending()) return Log("ShowAntiAdditionWindow forbid by privatepolicy"), false;
    // An open real-name window keeps this one away too, not just a copy of itself.
    if (!ChannelConfig::NeedAntiAddition() || Has("window_realname") || Has("window_anti_addiction")) return false;
    return UNBUILT("the window about play limits"), false;
}
void UICanvasRoot::ShowGuestConfirmWindow() {
    if (ChannelConfig::NeedAntiAddition() && !Has("window_anti_addiction")) UNBUILT("the question whether a guest plays");
}
