// The one client of the account servers: the login server, the gateway, which keeps the saves, and the SDK server, which keeps real names.
// Every callback may be empty, and comes on the main thread. A call without an `exp` tells nobody if no answer comes.
#pragma once

#include "game/account/http_client.h"
#include "game/foundation/util/singleton.h"
#include "protocol/err.h"

class LoginApi : public Singleton<LoginApi> {
public:
    enum class State { UnLogin, Registe, Logined, ChangeEmail };
    enum class NetState { LocalNet, OutNet, SpareNet, UnKnown };
    enum class ServerType { sdk, file, login, game, save, gateway };
    enum class BindType { email, name, phone };
    using Callback = std::function<void(Err)>;
    using ParseParam = HttpClient::ParseParam;
    using Failed = HttpClient::Failed;

    bool IsLogin = false;
    std::uint32_t m_accountId = 0;  // of the last login
    // A call is on its way, or failed for want of a connection. While the second is set, RegAccount does nothing.
    inline static bool IsLogining = false, isRegistering = false, isRegisteChecking = false;
    static bool Busy() { return IsLogining || isRegistering || isRegisteChecking; }
    static void ClearBusyMarks() { IsLogining = isRegistering = isRegisteChecking = false; }  // nobody waits for those calls any more
    inline static bool IsUseSpareLoginIP = false, IsConnectLocalNet = false;
    inline static std::string spareLoginIP;

    Event<void(bool isValidEmail)> onInvalidAction;
    Event<void(std::function<void()>)> onInvalidDelayLoginAction;
    Event<void()> onAlreadySendNeedVarifyEmail;
    Event<void(Err)> onUnKnownErr;
    Event<void(NetState)> onNetChange;

    void WhenCreated() override;

    // Where the servers are (login_api.cpp).
    static bool HasServer();  // false: this build names none, and nothing is ever sent
    static std::string LoginAddress();
    static std::uint16_t LoginPort();
    static std::string LastGatewaySvrIP_Port() { return Preferences::GetText("LastGatewaySvrIP_Port"); }
    static void SetLastGatewaySvrIP_Port(const std::string& address) { Preferences::SetText("LastGatewaySvrIP_Port", address); }
    std::string LoginIP_Port() const;  // HOST_PORT
    std::string GateWayIP() const { return m_gatewaySvr ? m_gatewaySvr->IP : ""; }
    std::uint16_t GateWayPort() const { return m_gatewaySvr ? m_gatewaySvr->Port : 0; }
    bool CanUseGameServer() const { return m_gatewaySvr.has_value(); }
    bool IsSaveServerNull() const { return !m_gatewaySvr; }
    void CreateGatewayServer(const std::string& host, std::uint16_t port) { m_gatewaySvr.emplace(host, port); }
    void CreateSdkServer(const std::string& host, std::uint16_t port) { m_sdkSvr.emplace(host, port); }
    void FetchServerAddress(std::function<void(std::string)> onFetchAddress, ServerType serverType);  // "http://HOST:PORT"
    void CallNewIp(std::function<void(bool)> callback);                                               // goes over to a spare login server
    static NetState GetNetState();
    void ChangeNetState(NetState netState);

    // The login. Its callback gets the gateway's code, or the login server's refusal.
    void AccountLogin(std::string account, std::string password, Callback callback, Failed exp = {});
    void SetChangeServerMaxCount(int count) { changeServerMaxCount = count; }
    void UseGateWay(Callback callback, Failed exp = {});
    void CallGateWayCheckIdentity(std::uint32_t accountId, std::uint32_t token, ParseParam callback, Failed exp = {});
    State GetState() const { return state; }
    void SetState(State value);
    static bool TryRSAEncryptAccount(std::string& account, const std::string& password);  // a channel's, which has no password
    static bool TryRSAEncryptPassword(std::string& password);                             // one of 6 to 31 letters

    // Any call: through the gateway, through the login server to the account centre, and to the gateway itself.
    void CallRpc(RpcEnum rid, const ParseParam& func, ParseParam callback, Failed exp = {}, std::function<void()> dropped = {});
    void CallCenterRpc(RpcEnum rid, const ParseParam& func, ParseParam callback, Failed exp = {});
    void CallPureGateWay(RpcEnum rid, const ParseParam& func, ParseParam callback, Failed exp = {});
    static ParseParam Texts(std::vector<std::string> texts);  // writes them in their order
    static Err GetErrCode(NetPack& reply);

    void GetNetTimeByGameServer(std::function<void(bool, std::int64_t)> callback);  // seconds since 1970
    Routine GetNetTimeByLoginSvr(std::function<void(bool, std::int64_t)> callback);
    void SendLog(ServerType serverType, const std::string& data);

    // Registration, passwords and mail addresses (account_calls.cpp).
    static RpcEnum GetRpcEnum();
    static std::string GetBindType();
    void RegAccount(std::string account, std::string password, Callback func, Failed exp = {});
    void RegCheck(const std::string& regdata, BindType bindType, std::function<void(Err, std::string)> callback);
    void ChangePassword(const std::string& account, std::string oldpassword, std::string newpassword);
    void CheckIsValidBindInfo(const std::string& email, Callback isValidEmailCallback);
    void AccountBindInfo(const std::string& email, bool forceBind, Callback callback);
    void ChangePasswordForce(const std::string& account, std::string newpassword, Callback callback);
    void CallVerfyEmail(const std::string& email, Callback callback);

    // The cloud save (save_calls.cpp).
    using TimeInfo = std::function<void(Err, std::int64_t uploadTicks, int rebindTicks, int resetTime)>;
    void CheckSaveMac(Callback callback);
    void UnbindMac2(std::function<void(Err, int)> callback);
    // `data` is gzip. `replaced` is the digest of the save whose place it shall take, or empty; if the server holds another one, the
    // answer is Data_repeat, and nothing has changed.
    void UploadSave(const std::string& data, const std::string& extra, const std::string& replaced, Callback callback);
    // Each with the digest of what the server holds; none if it didn't tell.
    void DnloadSave(std::function<void(std::string json, std::string digest)> onSuccess,
                    std::function<void(Err, std::string digest)> onFail);
    void GetSaveTimeInfo(TimeInfo callback);
    void CheckForbid(int gemCount, int itemCount, const std::string& data);
    void SetGameDataJson(const std::string& bindInfo, BindType bindType, const std::string& json, Callback callback);
    void GetGameDataJson(const std::string& bindInfo, BindType bindType, std::function<void(Err, std::string)> callback);

    // Real names and play time (real_name_calls.cpp). Birthdays are seconds since 1970.
    using RealName =
        std::function<void(Err, std::int64_t birthdayTicks, int changeCount, std::uint32_t hashResult, std::string personName)>;
    using CopiedName = std::function<void(Err, std::int64_t birthdayTicks, int changeCount, std::string personName)>;
    void SetRealNameInfo(const std::string& personId, const std::string& name, const std::string& accountId, RealName callback);
    void SetRealNameInfoByHash(std::uint32_t personHash, const std::string& accountIdOrMac, CopiedName callback);
    void GetRealNameInfo(const std::string& accountId, RealName callback);
    void SetPlayedTime(const std::string& accountId, int date, int playedTime);
    void GetPlayedTime(const std::string& accountId, std::function<void(int date, int playedTime)> callback);  // only if there is one

private:
    static constexpr const char* game_name = "Duskward";

    template <class F, class... A> static void CallInvoke(const F& callback, A&&... arguments) {
        if (callback) callback(std::forward<A>(arguments)...);
    }
    static void Debug(const std::string& line);
    static ParseParam Result(std::string label, Callback callback);  // logs the code behind the label, and hands it on

    void UseLoginServer(const std::string& host, std::uint16_t port);
    void PostLogin(const std::string& account, const std::string& password, Callback callback, Failed exp);
    void TakeLogin(NetPack& reply, const std::string& account, const std::string& password);
    void Redirect(const std::string& account, const std::string& password, Callback callback, Failed exp);
    Routine GetResult(std::string path, std::string label, Callback callback);
    void CallSdk(RpcEnum rid, const ParseParam& func, ParseParam callback);

    std::optional<HttpClient> m_loginSvr, m_gatewaySvr, m_sdkSvr;
    std::uint32_t m_token = 0;
    State state = State::UnLogin;
    int changeServerMaxCount = 3;  // redirections that are left
};
