// What LoginApi asks of the save server, through the gateway, and the documents that the account centre keeps for an account.
#include <limits>

#include "game/account/login_api.h"
#include "game/cloud/cloud_save_util.h"
#include "game/foundation/io/zip_helper.h"
#include "protocol/digests.h"

using Me = CloudSaveUtil;

// The account, the platform id and the device go out as texts in this order, and Result makes the
// reply handler from the callback.
void LoginApi::CheckSaveMac(Callback callback) {
    CallRpc(RpcEnum::Rpc_save_check_mac, Texts({Me::uid(), Me::pf_id(), Me::mac()}), Result("CheckSaveMac:", std::move(callback)));
}

void LoginApi::UnbindMac2(std::function<void(Err, int)> callback) {
    CallRpc(RpcEnum::Rpc_save_unbind_mac2, Texts({Me::mac()}), [callback](NetPack& reply) {
        const Err code = GetErrCode(reply);
        // Read before the code is looked at, so the callback gets the number with a refusal as
        // well.
        const int wait = reply.ReadInt32();
        Debug("UnbindMac2:" + NameOf(code) + "," + std::to_string(wait));
        CallInvoke(callback, code, wait);
    });
}

void LoginApi::UploadSave(const std::string& data, const std::string& extra, const std::string& replaced, Callback callback) {
    Debug("UploadSave Begin");
    Debug("上传存档大小为：" + std::to_string(data.size()));
    // Five texts come first, then the size, the bytes, the version and `replaced`. The size tells
    // the reader where the save ends and the version begins, so the two have to stay together and
    // in this order.
    const auto ask = [&](NetPack& request) {
        Texts({Me::uid(), Me::pf_id(), Me::mac(), Me::sign(), extra})(request);
        request.WriteUInt32(std::uint32_t(data.size()));
        request.WriteBuf(data);
        request.WriteString(Me::version());
        request.WriteString(replaced);
    };
    CallRpc(RpcEnum::Rpc_save_upload_binary, ask, Result("UploadSave:", std::move(callback)));
}

// One of the two callbacks runs for each reply. onFail gets an empty digest if the server refused,
// and the digest of the received bytes if they couldn't be unpacked, so a caller can tell which
// save was broken.
void LoginApi::DnloadSave(std::function<void(std::string, std::string)> onSuccess, std::function<void(Err, std::string)> onFail) {
    Debug("DnloadSave Begin");
    const auto answered = [onSuccess, onFail](NetPack& reply) {
        const Err code = GetErrCode(reply);
        Debug("DnloadSave:" + NameOf(code));
        if (code != Err::Success) return CallInvoke(onFail, code, "");
        // The save is all that is left of the reply, so no size is read. The digest is of the
        // packed bytes, not of the JSON, and is taken before unpacking, because the failure below
        // needs it too.
        const std::string packed = reply.LeftBuf(), digest = protocol::Md5(packed);
        Debug("收到存档" + std::to_string(packed.size()));
        std::string json;
        // The try holds the unpacking alone. An exception from onSuccess isn't taken for a broken
        // save.
        try {
            json = ZipHelper::Decompress(packed, 0, int(packed.size()));
        } catch (const std::exception& error) {
            Debug(std::string("Depress Exp:") + error.what());
            return CallInvoke(onFail, Err::remoteCloudSaveDataBroke, digest);
        }
        CallInvoke(onSuccess, std::move(json), digest);
    };
    CallRpc(RpcEnum::Rpc_save_download_binary, Texts({Me::uid(), Me::pf_id(), Me::mac(), Me::sign(), Me::version()}), answered);
}

void LoginApi::GetSaveTimeInfo(TimeInfo callback) {
    Debug("Rpc_save_get_time_info:" + Me::uid() + " pf_id:" + Me::pf_id());
    CallRpc(RpcEnum::Rpc_save_get_time_info, Texts({Me::uid(), Me::pf_id()}), [callback](NetPack& reply) {
        const Err code = GetErrCode(reply);
        Debug("GetSaveTimeInfo result:" + NameOf(code));
        // Fills the numbers of a refusal, which carries none that are read: -2147483648 for the
        // two small ones, the lowest 64-bit number for uploadTicks. The code has to be checked
        // before they are used.
        constexpr int none = std::numeric_limits<int>::min();
        if (code != Err::Success) return CallInvoke(callback, code, std::numeric_limits<std::int64_t>::min(), none, none);
        // Each number gets a variable of its own, since C++ doesn't fix the order in which the
        // arguments of one call are worked out, and the reads must follow the reply.
        const std::int64_t uploadTicks = reply.ReadInt64();
        const int rebindTicks = reply.ReadInt32();
        const int resetTime = reply.ReadInt32();
        Debug(Format("uploadTicks: {0},rebindTicks:{1},resetTime:{2}",
                     {std::to_string(uploadTicks), std::to_string(rebindTicks), std::to_string(resetTime)}));
        CallInvoke(callback, code, uploadTicks, rebindTicks, resetTime);
    });
}

void LoginApi::CheckForbid(int gemCount, int itemCount, const std::string& data) {
    const auto report = [&](NetPack& request) {
        request.WriteInt32(gemCount);
        request.WriteInt32(itemCount);
        request.WriteString(data);
    };
    // Sent without a handler: the caller hears nothing of the outcome.
    CallRpc(RpcEnum::Rpc_game_check_forbid, report, {});
}

// The bind type travels as its name, so renaming an enumerator would change what the account
// centre is asked for. GetGameDataJson leads with the same three texts.
void LoginApi::SetGameDataJson(const std::string& bindInfo, BindType bindType, const std::string& json, Callback callback) {
    Debug("SetGameDataJson:" + bindInfo + "," + NameOf(bindType) + "," + json);
    CallCenterRpc(RpcEnum::Rpc_center_set_game_json, Texts({bindInfo, NameOf(bindType), game_name, json}),
                  Result("SetGameDataJson result:", std::move(callback)));
}

void LoginApi::GetGameDataJson(const std::string& bindInfo, BindType bindType, std::function<void(Err, std::string)> callback) {
    Debug("GetGameDataJson:" + bindInfo + "," + NameOf(bindType));
    CallCenterRpc(RpcEnum::Rpc_center_game_info2, Texts({bindInfo, NameOf(bindType), game_name}), [callback](NetPack& reply) {
        const Err code = GetErrCode(reply);
        // Read whatever the code says, so the callback gets the text along with a refusal, and
        // must look at the code first.
        const std::string json = reply.ReadString();
        Debug("GetGameDataJson result:" + json);
        CallInvoke(callback, code, json);
    });
}
