// The title's cloud-save page: the device's progress beside the server's, and the windows of the account above them.
#pragma once

#include "game/screens/account/account_panel.h"

class CloudComparePanel;
class CloudSaveAgent;
class UIWindowAccount;
class UIWindowAccountDetail;
class UIWindowRegiste;

class UIWindowCloudSave : public AccountPanel {
public:
    inline static std::string currectUID;  // the store's user for whom the page logged in; empty: none
    Ref<CloudComparePanel> cloudPanel, localPanel;
    Ref<Object> btnSave, btnLoad;
    Ref<CloudSaveAgent> agent;
    Ref<UIWindowAccount> winAccount;
    Ref<UIWindowAccountDetail> winAccountDetail;
    Ref<UIWindowRegiste> windowRegiste;
    std::string confirmEmail;  // the address whose letter is awaited

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void WhenDestroyed() override;
    void WhenFocused(bool focused) override;

    bool Seen() const;  // also while it fades
    void FlushLocal();
    void OfferUpload(bool offer);  // of a device that was never played there is nothing to upload
    enum class Download { none, save, new_game };
    void Offer(Download what);
    void SetLoadText(const std::string& text);  // what the server's panel says while it shows no save
    void SaveGame();
    void LoadGame();
    void AskForRealName();
    void OnLogout();
    void OnClickClose();
    void OnClick_AccountDetail();
    void OnClick_CloudSaveInfo(bool show) { Find("window_cloudsave_info")->SetActive(show); }
    void OnClick_CloudSaveInfoiOS() { OpenPage("/cloudsavedetail-ios/"); }

    // Waiting for the server, for one thing at a time. `over` is covered until the wait ends; after so many seconds of silence it ends by
    // itself, and the player reads the term `failure`, and that the server can't be reached, unless that term tells all.
    void Await(const Ref<Object>& over, const std::string& failure, float seconds = 15, bool says_why = true);
    void EndWait();
    void GiveUp();
    auto Unanswered() {
        return WhileAlive(this, [this](auto...) { GiveUp(); });
    }
    void FindSpareServer(const Ref<Object>& over, const std::string& failure, std::function<void()> found);

    // Confirming a mail address.
    void ShowGoConfirm(const std::string& address);
    void CallVerifyEmail();
    void OnClick_GoConfirmEmail();
    void OnClick_CancelGoConfirmEmail() { window_go_confirm->SetActive(false); }
    void OnClick_ShowConfirmEmail() { OnClickShowWindowSetEmail(); }
    void OnClickShowWindowSetEmail() { window_set_email->SetActive(true); }
    void OnClickHideWindowSetEmail() { window_set_email->SetActive(false); }
    void ShowConfirmMailButton(bool show) { Find("btn_cloudsave_confirm_email")->SetActive(show); }
    void HideSundryView();
    static std::string GetEmailMainUrl(const std::string& address);  // where its mail is read; empty if the build knows no way there

private:
    bool MayUseTheCloud();
    Routine Silence(float seconds);
    void GoToTheLetter();
    void OnVerfyEmail(Err result);
    void OnAddressChecked(Err result);

    Ref<Object> window_go_confirm, window_set_email;
    bool needVerifyEmail = false;  // the player has gone to read the letter
    Ref<Object> covered;
    std::string awaited;  // the term that says that it failed
    bool awaited_says_why = true;
};

// What a cloud save keeps and sends. Nobody logs in before agreeing to it.
class UIWindowCloudSaveInfo : public AccountPanel {
public:
    bool needReadTime = false;

    void OnShown();
    void OnClickAgree();
    void OnClickDisagree();
    void OnClickClose() { object()->SetActive(false); }
};
