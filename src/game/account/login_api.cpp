/*
 * Keeps the clients for the login server and the gateway, and carries a login from the first to
 * the second. AccountLogin prepares the credentials and PostLogin sends them; on success TakeLogin
 * stores the account id, the token and the gateway's address, which UseGateWay then presents to
 * that gateway. If the account belongs to another login server, Redirect looks up its address and
 * goes back to PostLogin. The relays for other calls build on the same stored state, so those
 * through the gateway need one to be known. Static switches decide which login server is used.
 */
#include "game/account/login_api.h"

#include <charconv>

#include "game/account/server_addresses.h"
#include "game/cloud/cloud_save_util.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"
#include "game/sdk/promotion.h"
#include "protocol/rsa_util.h"

namespace {

using Region = NetRegion::emServerRegion;

std::string SouthAddress() { return BuildSettings::Text("login_host_south"); }
std::string NorthAddress() { return BuildSettings::Text("login_host_north"); }
std::string MiddleEastAddress() { return BuildSettings::Text("login_host_middle_east"); }
std::string LocalLoginHost() { return BuildSettings::Text("login_host_local"); }

// Every region but ChinaNorth and MiddleEast gets the southern host, None included, so a player
// whose region isn't known still has a server to go to.
std::string LoginHostOf(Region region) {
    return region == Region::ChinaNorth ? NorthAddress() : region == Region::MiddleEast ? MiddleEastAddress() : SouthAddress();
}

// None if the host is no region's.
Region address2Region(const std::string& host) {
    // An empty host is turned away because it would match a region whose setting is empty. If two
    // regions share a host, the first in this list wins.
    for (const Region region : {Region::ChinaSouth, Region::ChinaNorth, Region::MiddleEast})
        if (!host.empty() && LoginHostOf(region) == host) return region;
    return Region::None;
}

std::string Enciphered(const std::string& text) { return RSAUtil::RSAEncrypt(text, BuildSettings::Text("login_public_key")); }

}  // namespace

void LoginApi::Debug(const std::string& line) {
    if (LogUtil::Detailed()) Log(line);
}

// The texts move into the closure, so the writer doesn't depend on anything of the caller's.
LoginApi::ParseParam LoginApi::Texts(std::vector<std::string> texts) {
    return [texts = std::move(texts)](NetPack& request) {
        for (const std::string& text : texts) request.WriteString(text);
    };
}

LoginApi::ParseParam LoginApi::Result(std::string label, Callback callback) {
    return [=](NetPack& reply) {
        const Err code = GetErrCode(reply);
        Debug(label + NameOf(code));
        CallInvoke(callback, code);
    };
}

// Banned and offline packets are told by their type, and nothing is read from them. From others
// this takes the leading 16 bits, so call it once for each reply, before reading any other field.
Err LoginApi::GetErrCode(NetPack& reply) {
    if (reply.Type() == NetPack::TYPE_BANNED) return Err::Banned;
    if (reply.Type() == NetPack::TYPE_OFFLINE) return Err::Offline;
    return Err(reply.ReadUInt16());
}

void LoginApi::WhenCreated() {
    IsConnectLocalNet = PromotionConst::isDebugBuild;
    // This fills m_loginSvr even if the address is empty, which is why the methods below use it
    // without asking. m_gatewaySvr may stay empty, so they check that one.
    UseLoginServer(LoginAddress(), LoginPort());
    // The gateway of an earlier login was stored as HOST_PORT by TakeLogin. Taking it up again
    // makes the gateway reachable before anyone logs in, but m_token is still 0 until then.
    if (const auto gateway = HostAndPort(LastGatewaySvrIP_Port(), '_'); gateway && HasServer())
        CreateGatewayServer(gateway->host, gateway->port);
}

// The joined text is empty only if all four addresses are, so one configured host is enough.
bool LoginApi::HasServer() { return !(LocalLoginHost() + SouthAddress() + NorthAddress() + MiddleEastAddress()).empty(); }

// The spare server goes before the local one, and the local one before the region's. GetNetState
// asks the switches in the same order, and the two must stay in step.
std::string LoginApi::LoginAddress() {
    if (!HasServer()) return "";
    if (IsUseSpareLoginIP) return spareLoginIP;
    return IsConnectLocalNet ? LocalLoginHost() : LoginHostOf(NetRegion::GetRegion());
}

std::uint16_t LoginApi::LoginPort() { return std::uint16_t(BuildSettings::Number("login_port", 7030)); }
std::string LoginApi::LoginIP_Port() const { return m_loginSvr ? m_loginSvr->IP + "_" + std::to_string(m_loginSvr->Port) : ""; }

LoginApi::NetState LoginApi::GetNetState() {
    return IsUseSpareLoginIP ? NetState::SpareNet : IsConnectLocalNet ? NetState::LocalNet : NetState::OutNet;
}

void LoginApi::UseLoginServer(const std::string& host, std::uint16_t port) {
    m_loginSvr.emplace(host, port);
    onNetChange(GetNetState());
}

// Anything but LocalNet leads to the region's server. Both switches are set before the address is
// asked for, since LoginAddress would go on returning the spare host while its switch is on.
void LoginApi::ChangeNetState(NetState netState) {
    IsConnectLocalNet = netState == NetState::LocalNet;
    IsUseSpareLoginIP = false;
    Debug((IsConnectLocalNet ? "改为内网环境" : "改为外网环境") + LoginAddress());
    UseLoginServer(LoginAddress(), LoginPort());
}

void LoginApi::CallNewIp(std::function<void(bool)> callback) {
    // The Ref lets the answer notice that this object is gone; the search then counts as failed,
    // and the static switches stay untouched.
    const auto found = [self = Ref<LoginApi>(this), callback](bool success, const std::string& host, std::uint16_t port) {
        if (!success || !self) {
            Debug("未找到可用新登陆服：");
            return CallInvoke(callback, false);
        }
        // The switch and the host are set before UseLoginServer, because it announces GetNetState
        // to the listeners, who are to hear SpareNet.
        IsUseSpareLoginIP = true;
        spareLoginIP = host;
        Debug("启用备用ip：" + host + " " + std::to_string(port));
        self->UseLoginServer(host, port);
        AssetBundleLoader::Inst()->RequestGatewayServerAddress(true);
        CallInvoke(callback, true);
    };
    IPManager::instance().CallBestLoginIP(this, found, LoginIP_Port());
}

void LoginApi::FetchServerAddress(std::function<void(std::string)> onFetchAddress, ServerType serverType) {
    m_loginSvr->CallRpc(RpcEnum::Rpc_get_meta, Texts({NameOf(serverType)}), [onFetchAddress](NetPack& reply) {
        // The leading number isn't used, but it has to be read to reach the host behind it.
        reply.ReadInt32();
        const std::string host = reply.ReadString();
        const std::uint16_t port = reply.ReadUInt16();
        // CutShort is asked after the last read, so it covers the port too. With an empty host or
        // an incomplete reply the callback isn't called at all.
        if (!host.empty() && !reply.CutShort()) CallInvoke(onFetchAddress, Format("http://{0}:{1}", {host, std::to_string(port)}));
    });
}

void LoginApi::SetState(State value) {
    Debug("将云存档状态置为:" + NameOf(value));
    state = value;
}

// Changes the account in place only if there is no password and UseTolvaAccount is false.
// Otherwise it leaves the text alone and returns false.
bool LoginApi::TryRSAEncryptAccount(std::string& account, const std::string& password) {
    if (!password.empty() || ChannelConfig::UseTolvaAccount()) return false;
    account = Enciphered(account);
    return true;
}

bool LoginApi::TryRSAEncryptPassword(std::string& password) {
    // Length is counted in UTF-16 units, not bytes: six common Chinese characters take 18 bytes in
    // UTF-8 but count as 6 and pass. With 5 or 32 units the password stays as it was and the
    // result is false.
    const std::size_t letters = ToUtf16(password).size();
    if (letters < 6 || letters > 31) return false;
    password = Enciphered(password);
    return true;
}

// Both texts are taken by value because they are enciphered in place; the caller's own strings
// don't change.
void LoginApi::AccountLogin(std::string account, std::string password, Callback callback, Failed exp) {
    Debug("AccountLogin");
    TryRSAEncryptAccount(account, password);
    TryRSAEncryptPassword(password);
    PostLogin(account, password, std::move(callback), std::move(exp));
}

void LoginApi::PostLogin(const std::string& account, const std::string& password, Callback callback, Failed exp) {
    IsLogining = true;
    const auto answered = [=, self = Ref<LoginApi>(this)](NetPack& reply) {
        const Err code = GetErrCode(reply);
        // Comes before the check of self because the mark is static and would otherwise stay set
        // once the object is gone. After a ConnectError it stays set on purpose of this
        // comparison, and Busy keeps reporting it until the next answer or ClearBusyMarks.
        IsLogining = code == Err::ConnectError;
        Debug("AccountLogin:" + NameOf(code));
        if (!self) return;
        if (code == Err::Success) {
            // The order matters: UseGateWay sends the id and token that TakeLogin has just stored,
            // to the gateway it has just created. The callback isn't called here but with the
            // gateway's code.
            self->TakeLogin(reply, account, password);
            self->UseGateWay(callback, exp);
        } else if (code == Err::LoginSvr_not_match)
            self->Redirect(account, password, callback, exp);
        else {
            self->IsLogin = false;
            CallInvoke(callback, code);
            Debug(Format("AccountLogin ErrCode: {0} \n", {NameOf(code)}));
        }
    };
    m_loginSvr->CallRpc(RpcEnum::Rpc_check_identity, Texts({CloudSaveUtil::version(), game_name, account, password}), answered, exp);
}

// Expects a reply whose code has been read already. The fields follow as account id, host, port,
// token and the mail flag; reading them in another order would shift all that come after.
void LoginApi::TakeLogin(NetPack& reply, const std::string& account, const std::string& password) {
    IsLogin = true;
    m_accountId = CloudSaveUtil::tolva_uid = reply.ReadUInt32();
    CloudSaveUtil::SetUid(std::to_string(m_accountId));
    PlayerSaveData::last_account_id = std::to_string(m_accountId);

    const std::string host = reply.ReadString();
    const std::uint16_t port = reply.ReadUInt16();
    m_token = reply.ReadUInt32();
    CreateGatewayServer(host, port);
    SetLastGatewaySvrIP_Port(host + "_" + std::to_string(port));

    // These are the texts as they were sent, so whatever AccountLogin enciphered is kept in that
    // form.
    CloudSaveUtil::email = CloudSaveUtil::needVerityEmail = account;
    CloudSaveUtil::password = password;
    CloudSaveUtil::isValidEmail = reply.ReadBool();
    SetState(State::Logined);
    // Raised last, so that listeners find the id, the gateway and the state already in place.
    if (ChannelConfig::UseTolvaAccount() && CloudSaveUtil::isValidEmail) onInvalidAction(true);
}

// The account lives on another login server, and the account centre knows on which.
void LoginApi::Redirect(const std::string& account, const std::string& password, Callback callback, Failed exp) {
    if (changeServerMaxCount < 1) return;
    // Counted down before the call, so two servers that name each other can't pass a login back
    // and forth forever. Starting from 3, three redirections are possible until
    // SetChangeServerMaxCount sets a new number.
    --changeServerMaxCount;
    const auto answered = [=, self = Ref<LoginApi>(this)](NetPack& reply) {
        if (!self) return;
        if (const Err code = GetErrCode(reply); code != Err::Success) {
            self->IsLogin = false;
            // The caller gets the login server's refusal again, while the account centre's own
            // code goes only to the log.
            CallInvoke(callback, Err::LoginSvr_not_match);
            return Debug(Format("Get Login Adress ErrCode: {0} \n", {NameOf(code)}));
        }
        const std::string host = reply.ReadString();
        const std::uint16_t port = reply.ReadUInt16();
        Debug(Format("Change Address:{0}:{1}", {host, std::to_string(port)}));
        // A host that belongs to no region is still used for this login, but the stored region
        // stays as it was.
        if (const Region region = address2Region(host); region != Region::None) NetRegion::Store(region);
        // Replaces the client directly instead of through UseLoginServer, so onNetChange isn't
        // raised for a redirection.
        self->m_loginSvr.emplace(host, port);
        // Both are prepared already: a channel account that was enciphered again wouldn't fit the key.
        self->PostLogin(account, password, callback, exp);
    };
    CallCenterRpc(RpcEnum::Rpc_center_player_login_addr, Texts({account, GetBindType(), game_name}), answered);
}

void LoginApi::UseGateWay(Callback callback, Failed exp) {
    Debug("start UseGateWay ");
    CallGateWayCheckIdentity(m_accountId, m_token, Result("UseGateWay ", std::move(callback)), std::move(exp));
}

void LoginApi::CallGateWayCheckIdentity(std::uint32_t accountId, std::uint32_t token, ParseParam callback, Failed exp) {
    LogUtil::LogFormat("CallGateWayLogin start accountId:{0}", {std::to_string(accountId)});
    if (!m_gatewaySvr) return CallInvoke(exp, "no gateway is known");
    // The closure refers to the parameters of this method, so it is valid only until the method
    // returns and mustn't be kept for a later send.
    const auto identity = [&](NetPack& request) {
        request.WriteUInt32(accountId);
        request.WriteUInt32(token);
    };
    m_gatewaySvr->CallRpc(RpcEnum::Rpc_check_identity, identity, std::move(callback), std::move(exp));
}

void LoginApi::CallRpc(RpcEnum rid, const ParseParam& func, ParseParam callback, Failed exp, std::function<void()> dropped) {
    if (!m_gatewaySvr) return CallInvoke(exp, "no gateway is known");
    LogUtil::LogFormat("CallGateWayToSvr start {0}", {NameOf(rid)});
    // The real call travels inside a relay call: first its number, then the account id, then
    // whatever func writes. Like the closure above, this one refers to locals and mustn't outlive
    // the method.
    const auto relay = [&](NetPack& request) {
        request.WriteUInt16(std::uint16_t(rid));
        request.WriteUInt32(m_accountId);
        CallInvoke(func, request);
    };
    m_gatewaySvr->CallRpc(RpcEnum::Rpc_gateway_relay, relay, std::move(callback), std::move(exp), std::move(dropped));
}

// Unlike the relay through the gateway, this one writes no account id, so it works before a login,
// as Redirect needs.
void LoginApi::CallCenterRpc(RpcEnum rid, const ParseParam& func, ParseParam callback, Failed exp) {
    const auto relay = [&](NetPack& request) {
        request.WriteUInt16(std::uint16_t(rid));
        CallInvoke(func, request);
    };
    m_loginSvr->CallRpc(RpcEnum::Rpc_login_relay_to_center, relay, std::move(callback), std::move(exp));
}

void LoginApi::CallPureGateWay(RpcEnum rid, const ParseParam& func, ParseParam callback, Failed exp) {
    if (!m_gatewaySvr) return CallInvoke(exp, "no gateway is known");
    LogUtil::LogFormat("CallPureGateWay start {0}", {NameOf(rid)});
    m_gatewaySvr->CallRpc(rid, func, std::move(callback), std::move(exp));
}

void LoginApi::GetNetTimeByGameServer(std::function<void(bool, std::int64_t)> callback) {
    Debug("GetNetTimeByGameServer:");
    // This reply has no leading code, so the time is read at once. A time of 0 stands for failure,
    // as it does when the call gets no answer.
    const auto answered = [callback](NetPack& reply) {
        const std::int64_t seconds = reply.ReadInt64();
        Debug("GetNetTimeByGameServer result:" + std::to_string(seconds));
        CallInvoke(callback, seconds != 0, seconds);
    };
    CallPureGateWay(RpcEnum::Rpc_timestamp, {}, answered, [callback](const std::string&) { CallInvoke(callback, false, 0); });
}

// The callback is taken by value because the coroutine goes on after its caller has returned. It
// is called in every case, with false and 0 if the server has no address.
Routine LoginApi::GetNetTimeByLoginSvr(std::function<void(bool, std::int64_t)> callback) {
    std::int64_t seconds = 0;
    if (!m_loginSvr->IP.empty()) {
        const WebRequest ask{.url = m_loginSvr->Url("timestamp")};
        Debug("GetNetTimeByLoginSvr:" + ask.url);
        const std::shared_ptr<WebCall> call = Send(ask);
        co_await std::shared_ptr<Wait>(call);
        Debug("GetNetTimeByLoginSvr bytes length:" + std::to_string(call->Answer().body.size()));
        const std::string text = Trimmed(call->Answer().body);
        const auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), seconds);
        // The whole trimmed body must be a number: "1700000000" passes, while "1700000000x" stops
        // before the end and fails. from_chars would leave 1700000000 in seconds even then, hence
        // the reset below.
        const bool is_time = call->Answer().Good() && error == std::errc() && stop == text.data() + text.size() && seconds >= 0;
        if (!is_time) seconds = 0;
        Debug(is_time ? "GetNetTimeByLoginSvr result:" + text : "GetNetTimeByLoginSvr exp:the answer is no time");
    }
    CallInvoke(callback, seconds != 0, seconds);
}

void LoginApi::SendLog(ServerType serverType, const std::string& data) {
    // Logs for any other type are dropped without notice.
    if (serverType != ServerType::login) return;
    m_loginSvr->CallRpc(RpcEnum::Rpc_log, Texts({data, CloudSaveUtil::mac(), CloudSaveUtil::version(), CloudSaveUtil::pf_id()}), {});
}

using LoginState = LoginApi::State;
using NetState = LoginApi::NetState;
using ServerType = LoginApi::ServerType;
using BindType = LoginApi::BindType;

CLASS(LoginApi, Behaviour) {}
ENUM(LoginState) { VALUES(UnLogin, Registe, Logined, ChangeEmail); }
ENUM(NetState) { VALUES(LocalNet, OutNet, SpareNet, UnKnown); }
// FetchServerAddress sends these names to the login server, so renaming one changes the request.
ENUM(ServerType) { VALUES(sdk, file, login, game, save, gateway); }
ENUM(BindType) { VALUES(email, name, phone); }
