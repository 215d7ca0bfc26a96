#pragma once

#include "game/cloud/progress_owner.h"
#include "game/game.h"
#include "protocol/err.h"

struct CloudSaveGameData;
class UITitle;
class UIWindowAccount;
class UIWindowCloudSave;

// What a web service for saves answers at SaveUrl and LoadUrl. A project may name one, but the game keeps its saves with the gateway.
struct SaveADT {
    int retcode = 0;
    std::string msg;
};
struct LoadADT {
    int retcode = 0;
    std::string msg, data;
};

// Does the cloud-save page's business with the server: logs in, asks whether this device may use the account's save, fetches that save
// each time the page opens, and moves progress either way. It stands in the title's scene.
class CloudSaveAgent : public Behaviour {
public:
    using Record = std::shared_ptr<CloudSaveGameData>;
    // What the server holds, as it last told this page. Learn alone changes it.
    bool hasFetchData = false;  // it has told
    Record loadedGameData;      // none if it holds no save, or none that can be read

    void WhenStarted() override;

    // Logging in and fetching (cloud_save_agent.cpp).
    void FetchAnew();              // the page opens: another device may have uploaded since
    void FetchGameIfNotFetched();  // takes the next step towards the server's save; each answer leads here again
    void DefaultLogin();
    void Login();
    void LoginByUid(const std::string& account);  // a store's user, who has no password
    void OnLoginByUid(Err result);
    void DefaultRegister();
    void ValidateAccount(Err result);
    void FetchGame(std::function<void()> then = {});  // it happens only if the server has told
    void onLoadGameSuccess(std::string json, const std::string& digest);
    void onLoadGameFail(Err result, const std::string& digest = {});
    void onFetchGameFail();
    void HandleOriginException();  // a login found no server: looks for a spare one
    void OnLogout();
    void LoseLogin();
    static std::string WaitingText(const std::string& term, int seconds);  // the term has forms for "_minute", "_hour" and "_day"

    // Moving progress (cloud_save_transfer.cpp). Both ask first.
    void LoadGame();
    void SaveGame();
    void onSaveGameSuccess();
    void onSaveGameFail(Err result);
    static void FixChannelPrefix(CloudSaveGameData& localData);
    static bool saveIdValid() { return ProgressOwner::IsMe(); }

    static bool UseTolvaAccount();
    static std::string GetPlatfromId();
    static std::string GetUserId();
    static std::string SaveUrl();  // these three of the project's configuration
    static std::string LoadUrl();
    static std::string Secret();
    void ShowMessage(const std::string& msg, float duration = 2.5f) const;

private:
    static constexpr int most_rounds = 3;  // of a store's user's login, and of his registration

    bool RealNameAllows();
    Routine DelayCallVerifyRealName();
    void LoginChannelUser();
    void OnChannelUserLoggedIn();
    void OnDefaultRegistered(Err result);
    void OnDeviceChecked(Err result);
    void UnbindDevice();
    void OnUnbound(Err result, int wait);
    void TellBindingWait(bool used_up);
    bool MayAskServer();  // says why not
    void Learn(bool told, const std::string& digest, const Record& record);
    bool HoldsNothing() const { return hasFetchData && held.empty(); }
    void Apply(const Record& cloud, const char* done);  // then it says so
    void AskToDownload(const std::string& news);
    bool MayUpload();  // says why not; a store may log its user out, or another one in, at any time
    void AskToUpload(const std::string& news);
    void Upload(const std::string& replaced);                                  // a digest: what the player has agreed to lose
    void Ask(const std::string& text, std::function<void()> confirmed) const;  // it suggests NO: a save may go
    void AwaitLogin(const char* failure = "account/login_error") const;
    static std::string Say(const std::string& term);

    Ref<UITitle> uiTitle;
    Ref<UIWindowCloudSave> windowSave;
    Ref<UIWindowAccount> uiWindowAccount;
    std::string held;                     // the digest of what the server holds; empty: nothing
    std::vector<std::string> unanswered;  // digests of uploads that may have arrived
    Record savingData;
    int defaultRegisteCount = 1, logins_left = most_rounds;
    bool showUnbindDialog = false, defaultLogedin = false;
    bool logged_in_anew = false;  // since the page opened
};
