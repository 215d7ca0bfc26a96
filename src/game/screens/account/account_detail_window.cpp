/*
 * Shows how the server knows the player, and handles changing and confirming the address, freeing
 * the device and logging out. ShowWindow picks one of three layouts and fills its rows. The panels
 * for mail lie elsewhere on the page, so they are reached through Page() and not from this window.
 * A request starts the page's waiting first and then goes to LoginApi with a callback that does
 * nothing once this window is gone; the answer ends the waiting before it shows its result.
 */
#include "game/screens/account/account_detail_window.h"

#include "game/account/credentials.h"
#include "game/account/error_texts.h"
#include "game/account/login_api.h"
#include "game/cloud/cloud_save_util.h"
#include "game/cloud/progress_owner.h"
#include "game/data/saves/player_save_data.h"
#include "game/screens/account/cloud_save_window.h"
#include "game/windows/dialog.h"
#include "game/windows/ui_util.h"

CLASS(UIWindowAccountDetail, AccountPanel) {
    METHODS(OnClickClose, OnClickExplain, OnClickRebind, OnClickRebindConfirm, OnClickShowConfirm, OnClickConfirmEmail, OnClickUnbind,
            OnClickLogOut);
    PATHS("content/text_panel/account/input", "content/text_panel/email/input", "content/text_panel/uuid/input",
          "content/text_panel/device_id/input", "content/text_panel/local_id/input", "content_channel/text_panel/uuid/input",
          "content_channel/text_panel/device_id/input", "content_channel/text_panel/local_id/input", "content_channel/btn_unbind",
          "content_device_only/text_panel/device_id/input", "content_device_only/text_panel/local_id/input");
}

namespace {

constexpr const char *own_layout = "content", *channel_layout = "content_channel", *device_layout = "content_device_only";
constexpr const char *change_panel = "content_email_change", *confirm_panel = "content_email_confirm";

// Whose progress lies on this device, with the store's name as players know it.
std::string LocalSaveId() {
    const std::string id = ProgressOwner::Id(), mark = "_id";
    try {
        std::string channel, form;
        if (!CloudSaveUtil::TryGetDefineCloudSaveChannelId(id, channel, form)) return id;
        const std::size_t at = form.find(mark);
        // The mark gives way to what follows the channel in the id: with id "abc42", channel "abc"
        // and form "Shop_id" the player reads "Shop42". An id shorter than its channel makes
        // substr throw, and the empty text that comes back then hides the row.
        return at == form.npos ? form : form.replace(at, mark.size(), id.substr(channel.size()));
    } catch (const std::exception& error) { return LogError(std::string("The save's id can't be shown: ") + error.what()), ""; }
}

}  // namespace

Ref<Object> UIWindowAccountDetail::MailPanel(const char* name) const { return Page()->Find("window_email_verify")->Find(name); }
Ref<InputField> UIWindowAccountDetail::MailField(const char* panel, const std::string& row) const {
    return MailPanel(panel)->Find("text_panel/" + row + "/input")->Get<InputField>();
}

void UIWindowAccountDetail::ShowRow(const std::string& layout, const std::string& row, const std::string& text) {
    const Ref<InputField> field = Field(layout + "/text_panel/" + row + "/input");
    field->Set(text);
    field->object()->Parent()->SetActive(!text.empty());
}

void UIWindowAccountDetail::ShowWindow() {
    const std::string uid = CloudSaveUtil::uid();
    // Without a uid the player is known by the device alone, whichever kind of account the game
    // uses.
    const char* layout = uid.empty() ? device_layout : ChannelConfig::UseTolvaAccount() ? own_layout : channel_layout;
    // This compares pointers and not letters, which works because layout is one of these same
    // three constants.
    for (const char* each : {own_layout, channel_layout, device_layout}) Find(each)->SetActive(each == layout);
    ShowRow(layout, "local_id", LocalSaveId());
    ShowRow(layout, "device_id", CloudSaveUtil::mac());
    if (layout == own_layout) {
        ShowRow(layout, "account", CloudSaveUtil::email);
        ShowRow(layout, "email", CloudSaveUtil::email);
        // The empty text hides this row, which the layout has but doesn't use here.
        ShowRow(layout, "uuid", "");
    } else if (layout == channel_layout) {
        ShowRow(layout, "uuid", CloudSaveUtil::pf_id() + "+" + uid);
        Find("content_channel/btn_unbind")->SetActive(false);
    }
    // The window appears only after its rows are filled, so texts from an earlier visit don't
    // show.
    object()->SetActive(true);
}

// The two mail panels are cleared by name because they aren't children of this window. The
// local_id row keeps its text, since it tells whose progress lies on the device and not who is
// logged in.
void UIWindowAccountDetail::OnLogout() {
    for (const Ref<Object>& window : {object(), MailPanel(change_panel), MailPanel(confirm_panel)})
        for (const Ref<InputField>& field : window->GetAllInChildren<InputField>(true))
            if (field->object()->Parent()->name != "local_id") field->Set("");
}

// Closes one layer at a click: the panel for a new address if it is open, and the window itself
// only at the next click.
void UIWindowAccountDetail::OnClickClose() {
    (MailPanel(change_panel)->ActiveSelf() ? MailPanel(change_panel) : object())->SetActive(false);
}

// One at a time: each covers the row above its own.
void UIWindowAccountDetail::OnClickExplain(const std::string& row) {
    const Ref<Object> asked = Find(row + "/explain"), rows = Find(row)->Parent();
    // Read before the loop hides every explanation. Read after it, this would always be true, and
    // a second click on the same row could not close its text.
    const bool show = !asked->ActiveSelf();
    for (int i = 0; i < rows->ChildCount(); ++i) rows->Child(i)->Find("explain")->SetActive(false);
    asked->SetActive(show);
}

// --- Another address ---

void UIWindowAccountDetail::OnClickRebind() {
    MailField(change_panel, "email_old")->Set(CloudSaveUtil::email);
    MailPanel(change_panel)->SetActive(true);
}

// Nothing is sent before the player has agreed in the dialog. The lambda holds its own copy of the
// address, so the one that was agreed to is the one that is sent, even if the field changes
// meanwhile.
void UIWindowAccountDetail::OnClickRebindConfirm() {
    const Ref<InputField> typed = MailField(change_panel, "email_new");
    const std::string old = MailField(change_panel, "email_old")->text, address = typed->text;
    if (!CloudSaveUtil::HasLogin() || old.empty()) return;
    if (!Repeated(typed, MailField(change_panel, "confirm_email_new"), "DifferentEmail")) return;
    // An address equal to the old one ends here without a word, while a malformed one is reported
    // by the check.
    if (!CheckAccountValid(address, true) || address == old) return;
    UiUtil::ShowDialogWindow(Page()->object(), Say("I_mul_tip6"), Format(Say("account/change_once"), {address}),
                             [this, address] { Rebind(address); });
}

void UIWindowAccountDetail::Rebind(const std::string& address) {
    const auto answered = [this, address](Err result) {
        const Ref<UIWindowCloudSave> page = Page();
        page->EndWait();
        if (result == Err::Success) {
            // The page gets the new address only after the server has taken it, and then goes
            // straight on to confirming it.
            page->confirmEmail = address;
            return page->OnClick_GoConfirmEmail();
        }
        // Else the old address, when it is confirmed, would count as a change.
        LoginApi::Inst()->SetState(LoginApi::State::Logined);
        // A refusal because of an earlier change gets a dialog of its own; any other failure is a
        // passing message with its reason.
        if (result == Err::Is_forbidden)
            UiUtil::ShowDialogWindow(page->object(), Say("I_mul_tip6"), Say("account/changed_before"));
        else
            ShowMessage(FailureText("account/change_failed", result));
    };
    CloudSaveUtil::needVerityEmail = address;
    Page()->Await(Page()->object(), "account/change_failed", 10);
    // The panel can go at once, since the address travels on in the argument and is no longer read
    // from the field.
    MailPanel(change_panel)->SetActive(false);
    LoginApi::Inst()->AccountBindInfo(address, true, WhileAlive(this, answered));
}

// --- Confirming the address ---

void UIWindowAccountDetail::OnClickShowConfirm() {
    Page()->OnClickHideWindowSetEmail();
    // OnClickConfirmEmail reads the address back from this field.
    MailField(confirm_panel, "email_need_confirm")->Set(CloudSaveUtil::email);
    MailPanel(confirm_panel)->SetActive(true);
}

void UIWindowAccountDetail::OnClickConfirmEmail() {
    const std::string address = MailField(confirm_panel, "email_need_confirm")->text;
    if (!CheckAccountValid(address, true)) return;
    const auto answered = [this, address](Err result) {
        const Ref<UIWindowCloudSave> page = Page();
        const Ref<Object> panels = page->Find("window_email_verify");
        page->EndWait();
        // Invalid is the answer that leads on: the address isn't confirmed yet, so the
        // confirmation starts with it.
        if (result == Err::Invalid) {
            CloudSaveUtil::needVerityEmail = address;
            page->CallVerifyEmail();
        } else if (result == Err::Not_found)
            UiUtil::ShowDialogWindow(panels, Say("I_Warn"), Say("account/address_unknown"), {}, {}, 2);
        else if (result == Err::Success) {
            // Success means that it was confirmed already. No mail is needed, only the mark is set
            // and the button is taken away.
            CloudSaveUtil::isValidEmail = true;
            page->ShowConfirmMailButton(false);
            UiUtil::ShowDialogWindow(panels, Say("I_Warn"), Say("account/confirmed_before"));
        }
    };
    Page()->Await(Page()->object(), "account/verify_failed", 10);
    LoginApi::Inst()->CheckIsValidBindInfo(address, WhileAlive(this, answered));
}

// --- Leaving ---

void UIWindowAccountDetail::OnClickUnbind() {
    const auto unbind = [this] {
        Page()->Await(Page()->object(), "accout/unbind_device_fail");
        LoginApi::Inst()->UnbindMac2(WhileAlive(this, &UIWindowAccountDetail::OnUnbound));
    };
    // Nothing happens before the player agrees, and the dialog suggests the answer no.
    UIWindowDialog::ShowDialog(object(), Say("I_Warn"), Say("accout/unbind_device"), unbind)->SuggestNo();
}

void UIWindowAccountDetail::OnUnbound(Err result, int wait) {
    Page()->EndWait();
    if (result == Err::Operate_too_often)
        return ShowMessage(Format(Say("account/unbind_too_often"), {std::to_string(std::max(wait / 86400, 1))}), 5);
    if (result != Err::Success) return ShowMessage(Say("accout/unbind_device_fail") + " " + CloudSaveLocalization::GetMessage(result));
    // A device that was freed has no account any more, so its login is dropped too. After a
    // failure the player stays logged in.
    LogOut();
    ShowMessage(Say("accout/unbind_device_success"), 5);
}

void UIWindowAccountDetail::OnClickLogOut() {
    UiUtil::ShowDialogWindow(object(), Say("I_Warn"), Say("account/really_log_out"), [this] { LogOut(); });
}

// Both ways of leaving end here. The page is told last, so that its windows clear themselves when
// the login is already forgotten.
void UIWindowAccountDetail::LogOut() {
    CloudSaveUtil::Reset();
    RememberedLogin::Forget();
    Page()->OnLogout();
}
