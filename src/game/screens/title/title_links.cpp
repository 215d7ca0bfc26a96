// The title's buttons that lead out of the game. Their addresses are settings; a button without one isn't shown.
#include "game/foundation/content/build_settings.h"
#include "game/screens/title/title.h"
#include "game/sdk/bridge/bridge.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/native.h"

static bool Overseas() { return ChannelConfig::IsBazaar() || ChannelConfig::IsHuaWeiOutseas(); }
static void Visit(const char* setting) { AppExtendAndroid::RedirectUrl(BuildSettings::Text(setting)); }

// Sets each button either way, shown or hidden, so it doesn't matter how the scene left them.
void UITitle::BrightLineInit() {
    const auto offer = [&](const char* button, bool here, const char* setting) {
        Find(button)->SetActive(here && !BuildSettings::Text(setting).empty());
    };
    offer("button_facebook", Overseas(), "social_page_1");
    offer("button_twitter", Overseas(), "social_page_2");
    offer("button_taptap", ChannelConfig::IsGamePop(), "store_page");
    // The two store buttons share one address, and their conditions exclude each other, so at most
    // one of them shows.
    offer("button_store", ChannelConfig::Brightline() && !ChannelConfig::IsGamePop(), "store_page");
}

void UITitle::BtnFaceBookClick() { Visit("social_page_1"); }
void UITitle::BtnTwitterClick() { Visit("social_page_2"); }
void UITitle::BtnBrightLineClick() { Visit("store_page"); }
void UITitle::BtnTapTapClick() {
    if (ChannelConfig::IsGamePop()) BtnBrightLineClick();
}

// Overseas nobody signs in here, and that button's place is the one for restoring purchases.
void UITitle::SetOverseasRestoreBtn() {
    if (!Overseas()) return;
    const Ref<Object> restore = Find("button_restore"), sign_in = Find("window_setting/buttons/Google_Sign_in");
    restore->SetActive(false);
    // The list of handlers is replaced, not added to, so a press restores purchases and no longer
    // signs in.
    sign_in->Get<Button>()->on = {Handler::Of("UITitle.BtnRestoreClick")};
    // The picture is taken from the restore button, which is hidden by now but still there to be
    // read.
    sign_in->Find("Image")->Get<Image>()->sprite = restore->Find("Image")->Get<Image>()->sprite;
    sign_in->SetActive(true);
}

void UITitle::BtnGooglePlayClick() { Bridge::Call("showHistoryOrders"); }
// Answers whether the list is or was on the screen. When hiding, the bridge is asked before the
// call that hides it, as afterwards the answer would be lost: an open list gives true, a shut one
// false. When showing, it isn't asked at all.
bool UITitle::ShowHistoryOrderList(bool isShow) {
    const bool was_showing = !isShow && Bridge::Call("isListShowing") == "true";
    Bridge::Call(isShow ? "showHistoryOrders" : "hideHistoryOrders");
    return isShow || was_showing;
}
