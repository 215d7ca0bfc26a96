/*
 * Gives the account windows their shared checks, messages and lookups. The title and the page are
 * searched for among the parents at each call, so a panel has to lie beneath them. A check returns
 * true when all is well and otherwise can tell the player itself, so its caller need only return.
 */
#include "game/screens/account/account_panel.h"

#include "game/account/credentials.h"
#include "game/account/error_texts.h"
#include "game/foundation/content/build_settings.h"
#include "game/screens/account/cloud_save_window.h"
#include "game/screens/title/title.h"
#include "game/sdk/native.h"
#include "protocol/mail_address.h"

CLASS(AccountPanel, Behaviour) { METHODS(OnClickDetailInfo); }
CLASS(PasswordEye, Behaviour) {
    FIELDS(fields);
    METHODS(OnClickShowOrHidePassWord);
    PATHS("icon");
}

std::string FailureText(const std::string& term, const std::string& reason) {
    return Format(ScriptLocalization::Get("account/because"), {ScriptLocalization::Get(term), reason});
}
std::string FailureText(const std::string& term, Err reason) { return FailureText(term, CloudSaveLocalization::GetMessage(reason)); }

Ref<UITitle> AccountPanel::Title() const { return GetInParents<UITitle>(true); }
Ref<UIWindowCloudSave> AccountPanel::Page() const { return GetInParents<UIWindowCloudSave>(true); }

void AccountPanel::ShowMessage(const std::string& text, float seconds) const {
    // Without a title above it the text is dropped.
    if (const Ref<UITitle> title = Title()) title->ShowTempMessage(text, seconds, false);
}

void AccountPanel::OpenPage(const std::string& path) { AppExtendAndroid::RedirectUrl(BuildSettings::Text("web_site") + path); }

void AccountPanel::ShowOnly(const Ref<Object>& parent, int child) {
    // A number that no child has, such as -1, hides them all.
    for (int i = 0; i < parent->ChildCount(); ++i) parent->Child(i)->SetActive(i == child);
}

bool AccountPanel::CheckMail(const std::string& address, bool showMsg) const {
    if (IsMailAddress(address)) return true;
    if (showMsg) ShowMessage(Say("accout/email_invalid"));
    return false;
}

bool AccountPanel::CheckPassword(const std::string& password, bool isNew, bool showMsg) const {
    // Null means that nothing is wrong; otherwise this is the term that tells the player what is.
    const char* fault = PasswordFault(password, isNew);
    if (fault && showMsg) ShowMessage(Say(fault));
    return !fault;
}

bool AccountPanel::Repeated(const Ref<InputField>& first, const Ref<InputField>& again, const char* marker) {
    if (first->text == again->text) return true;
    const Ref<Object> mark = again->object()->Parent()->Find(marker);
    // Stops the timer of an earlier mistake, which would hide the mark too soon: with mistakes at
    // 0 and 1.5 seconds it would vanish at 2 instead of 3.5.
    KillTweens(mark);
    mark->SetActive(true);
    TweenTimer(2).SetUnscaled().SetTarget(mark).OnComplete([mark] { mark->SetActive(false); });
    return false;
}

void PasswordEye::ShowOrHidePassWord(const Ref<InputField>& field, bool plain) {
    field->kind = plain ? InputField::any : InputField::password;
    // Sets the same text again, so that letters already typed are shown in the new way.
    field->Set(field->text);
}

void PasswordEye::OnClickShowOrHidePassWord() {
    // The first field decides for all, so they can't end up showing different things. There must
    // be at least one, or at() throws.
    const bool plain = fields.at(0)->kind == InputField::password;
    for (const Ref<InputField>& field : fields) ShowOrHidePassWord(field, plain);
    Find("icon")->Get<Image>()->sprite = Sprite::Named(plain ? "icon_eye.1" : "icon_eye");
}
