// The title's way to the cloud-save page.
#include "game/account/login_api.h"
#include "game/account/real_name.h"
#include "game/cloud/cloud_save_agent.h"
#include "game/cloud/cloud_save_util.h"
#include "game/foundation/language/text_util.h"
#include "game/screens/account/account_window.h"
#include "game/screens/account/cloud_save_window.h"
#include "game/screens/title/title.h"
#include "game/sdk/sdk_config.h"
#include "game/sdk/sdk_manager.h"

// Nothing happens while the title isn't open or where the channel lacks the CloudSave tag; without
// a server the player gets a message instead.
void UITitle::OnClick_CloudSave() {
    if (!awake || !SdkTagUtil::HasTag(emSdkTag::CloudSave)) return;
    if (!LoginApi::HasServer()) return ShowTempMessage("account/no_server", 4, true);
    if (ChannelConfig::UseTolvaAccount() || SdkManager::Instance()->hasLogin("")) return ShowCloudSaveWindow();
    // Whoever listened before, such as the clock of play time, hears of this login too, and of all later ones alone.
    if (!std::exchange(awaits_login, true))
        SdkCallback::onLogin = [earlier = SdkCallback::onLogin, title = Ref<UITitle>(this)](SdkText user) {
            // The slot is overwritten while its own listener runs. That works because
            // SdkCallback::Tell calls a copy. Putting the earlier listener back before calling it
            // also lets that one set a new listener of its own.
            SdkCallback::onLogin = earlier;
            if (earlier) earlier(user);
            // The title may be gone when the answer comes; by then the earlier listener has had
            // its call.
            if (!title) return;
            title->awaits_login = false;
            title->ShowCloudSaveWindow();
        };
    // Asked at each such click, even while a login is awaited, so a login that was broken off can
    // be tried again. The flag keeps a second click from wrapping the listener twice.
    SdkManager::Instance()->login("");
}

void UITitle::ShowCloudSave() {
    if (anim->GetInteger("show_window") != cloudsave) BtnWindowClick(cloudsave);
}

// With own accounts and no check of the real name, a click switches the page. In the other cases
// an open page is closed, and a shut one opens only if the conditions below allow it.
void UITitle::ShowCloudSaveWindow() {
    const bool own_accounts = ChannelConfig::UseTolvaAccount(), logged_in = LoginApi::Inst()->IsLogin;
    if (own_accounts && !ChannelConfig::NeedCheckRealName()) {
        BtnWindowClick(cloudsave);
        if (anim->GetInteger("show_window") != cloudsave) return;
    } else if (anim->GetInteger("show_window") == cloudsave)
        return BtnWindowClick(none);
    else if (own_accounts) {
        const bool registered = RealNameUtil::IsRegistered(), agreed = CloudSaveUtil::UserNoticeAgreed();
        Log("LoginApi.Inst.IsLogin" + BoolText(logged_in));
        Log("RealNameUtil.IsRegistered" + BoolText(registered));
        Log("CloudSaveUtil.UserNoticeAgreed" + BoolText(agreed));
        Log("UIWindowAccount.validateAccount" + BoolText(UIWindowAccount::validateAccount));
        // Somebody logged in but not registered, who has agreed to the notice while
        // validateAccount is set, doesn't get the page here.
        if ((logged_in && registered) || !agreed || !UIWindowAccount::validateAccount) ShowCloudSave();
    } else if (logged_in)
        ShowCloudSave();  // else the agent opens it, once it has logged in

    // Reached also when the page stayed shut above, but not when the click has just closed it.
    const Ref<UIWindowCloudSave> page = Find("window_cloudsave")->Get<UIWindowCloudSave>();
    page->FlushLocal();
    page->agent->FetchAnew();
}
