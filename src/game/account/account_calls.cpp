// What LoginApi asks of the account centre: registration, passwords, mail addresses.
#include "game/account/login_api.h"
#include "game/cloud/cloud_save_util.h"
#include "game/foundation/language/language_util.h"

// Depends on the same switch as GetBindType, so that the call and the kind of binding match.
RpcEnum LoginApi::GetRpcEnum() {
    return ChannelConfig::UseTolvaAccount() ? RpcEnum::Rpc_center_account_reg : RpcEnum::Rpc_center_account_reg_force;
}
std::string LoginApi::GetBindType() { return NameOf(ChannelConfig::UseTolvaAccount() ? BindType::email : BindType::name); }

// Both values are enciphered in place, in this function's own copies, so the request and what is
// kept after success hold the same text. While an earlier registration is open, a further call
// returns without calling func or exp.
void LoginApi::RegAccount(std::string account, std::string password, Callback func, Failed exp) {
    Debug(Format("RegAccount:{0}", {account}));
    SetState(State::Registe);
    TryRSAEncryptAccount(account, password);
    TryRSAEncryptPassword(password);
    if (isRegistering) return;
    isRegistering = true;
    const auto answered = [=, self = Ref<LoginApi>(this)](NetPack& reply) {
        const Err code = GetErrCode(reply);
        isRegistering = code == Err::ConnectError;
        Debug(Format("RegAccount ErrCode: {0} \n", {NameOf(code)}));
        if (code == Err::Email_try_send_please_check && self) self->onAlreadySendNeedVarifyEmail();
        if (code == Err::Success) {
            // Kept in the form in which they were sent, because AccountBindInfo sends them again
            // as they are.
            CloudSaveUtil::email = account;
            CloudSaveUtil::password = password;
        }
        CallInvoke(func, code);
    };
    CallCenterRpc(GetRpcEnum(), Texts({account, password}), answered, std::move(exp));
}

// Hands regdata back with the code, so the caller can tell which question was answered.
// isRegisteChecking is only set here; it holds back no second check.
void LoginApi::RegCheck(const std::string& regdata, BindType bindType, std::function<void(Err, std::string)> callback) {
    isRegisteChecking = true;
    Debug("RegCheck:" + regdata + "," + NameOf(bindType));
    CallCenterRpc(RpcEnum::Rpc_center_reg_if2, Texts({regdata, NameOf(bindType)}), Result("RegCheck:", [=](Err code) {
                      isRegisteChecking = code == Err::ConnectError;
                      CallInvoke(callback, code, regdata);
                  }));
}

// Has no callback: success shows in CloudSaveUtil::password, failure only in the log.
void LoginApi::ChangePassword(const std::string& account, std::string oldpassword, std::string newpassword) {
    Debug(Format("ChangePassword: Account:{0}", {account}));
    TryRSAEncryptPassword(oldpassword);
    TryRSAEncryptPassword(newpassword);
    // Must be made after the enciphering, as it copies newpassword in the form in which the server
    // gets it.
    const auto answered = [newpassword](Err code) {
        if (code == Err::Success)
            CloudSaveUtil::password = newpassword;
        else
            Debug(Format("ChangePassword ErrCode: {0} \n", {NameOf(code)}));
    };
    CallCenterRpc(RpcEnum::Rpc_center_change_password, Texts({account, oldpassword, newpassword}), Result("ChangePassword:", answered));
}

// Asks with BindType::email in any case, whatever GetBindType says.
void LoginApi::CheckIsValidBindInfo(const std::string& email, Callback isValidEmailCallback) {
    Debug("Check email valid " + email);
    CallCenterRpc(RpcEnum::Rpc_center_isvalid_bind_info, Texts({email, NameOf(BindType::email)}),
                  Result("Check email valid:", std::move(isValidEmailCallback)));
}

// Binds an address to the account held in CloudSaveUtil, which must be filled by then. Forced
// binding also changes the state, and lets Invalid raise onInvalidAction.
void LoginApi::AccountBindInfo(const std::string& email, bool forceBind, Callback callback) {
    if (forceBind) SetState(State::ChangeEmail);
    // Writes the four texts, then the flag as one byte, and the receiver has to read them in this
    // order. The references are good only until AccountBindInfo returns, so the request must be
    // written during the call; `answered` copies what it needs later.
    const auto ask = [&](NetPack& request) {
        Texts({CloudSaveUtil::email, CloudSaveUtil::password, GetBindType(), email})(request);
        request.WriteByte(forceBind);
    };
    const auto answered = [=, self = Ref<LoginApi>(this)](NetPack& reply) {
        const Err code = GetErrCode(reply);
        if (code == Err::Invalid) {
            CloudSaveUtil::needVerityEmail = email;
            if (forceBind && self) self->onInvalidAction(false);
        } else if (code != Err::Success)
            Debug(Format("AccountBindInfo ErrCode: {0} \n", {NameOf(code)}));
        CallInvoke(callback, code);
    };
    CallCenterRpc(RpcEnum::Rpc_center_bind_info, ask, answered);
}

void LoginApi::ChangePasswordForce(const std::string& account, std::string newpassword, Callback callback) {
    TryRSAEncryptPassword(newpassword);
    Debug("Change Password:" + m_loginSvr->Url("ask_reset_password"));  // never the query: it holds the password
    // UrlEncode must come after the enciphering: a + or & in the value would otherwise be read as
    // one of the query's own signs.
    const std::string path = Format("ask_reset_password?name={0}&passwd={1}&language={2}",
                                    {account, UrlEncode(newpassword), LanguageUtil::GetServerLanguageCode()});
    StartRoutine(GetResult(path, "ChangePasswordForce:", std::move(callback)));
}

void LoginApi::CallVerfyEmail(const std::string& email, Callback callback) {
    const std::string path = Format("verify_email?email={0}&language={1}", {email, LanguageUtil::GetServerLanguageCode()});
    Debug("verify_email:" + m_loginSvr->Url(path));
    StartRoutine(GetResult(path, "VerfyEmail:", std::move(callback)));
}

// A plain GET of the login server, whose answer is a result code and nothing else.
Routine LoginApi::GetResult(std::string path, std::string label, Callback callback) {
    // Without a server the routine ends and the callback is not called; the same holds below for a
    // failed or short answer.
    if (m_loginSvr->IP.empty()) co_return;
    const WebRequest ask{.url = m_loginSvr->Url(path)};
    const std::shared_ptr<WebCall> call = Send(ask);
    co_await std::shared_ptr<Wait>(call);
    // Only reading shows whether the two bytes were there, so the code is read first and used
    // after both checks.
    ByteBuffer answer(call->Answer().body);
    const Err code = Err(answer.ReadUInt16());
    if (!call->Answer().Good() || answer.CutShort()) co_return;
    Debug(label + NameOf(code));
    CallInvoke(callback, code);
}
