#pragma once

#include "game/screens/account/account_panel.h"

// Who the player is to the server: by mail address, by the store's account, or as a mere device. Here the address is confirmed or
// changed, the device is freed from its account, and the player logs out.
class UIWindowAccountDetail : public AccountPanel {
public:
    void ShowWindow();
    void OnLogout();
    void OnClickClose();
    void OnClickExplain(const std::string& row);  // "content/text_panel/email"

    void OnClickRebind();
    void OnClickRebindConfirm();
    void OnClickShowConfirm();
    void OnClickConfirmEmail();
    void OnClickUnbind();
    void OnClickLogOut();
    bool CheckAccountValid(const std::string& text, bool showMsg) const { return !text.empty() && CheckMail(text, showMsg); }

private:
    void ShowRow(const std::string& layout, const std::string& row, const std::string& text);  // an empty one is hidden
    void Rebind(const std::string& address);
    void OnUnbound(Err result, int wait);
    void LogOut();
    Ref<Object> MailPanel(const char* name) const;
    Ref<InputField> MailField(const char* panel, const std::string& row) const;
};
