// What LoginApi asks of the SDK server: who plays, and for how long today. No name, identity number or hash ever goes into a log.
#include <limits>

#include "game/account/login_api.h"
#include "game/foundation/util/date_time.h"
#include "game/foundation/util/log_util.h"

namespace {

// As a refusal leaves it.
struct Person {
    // The one field without a default: ReadPerson fills it at once from the reply. The others keep
    // the values below when it stops early.
    Err code;
    // The lowest 64-bit number means no birthday, since 0 is a real one, 1 January 1970.
    std::int64_t birthday = std::numeric_limits<std::int64_t>::min();
    int changes = 0;
    std::uint32_t hash = 0;
    std::string name = {};
};

// Reads by position: code, birthday, a one-byte count of changes, the hash if the call returns
// one, then the name. with_hash must fit the call, or the name would be read from the wrong place.
Person ReadPerson(NetPack& reply, const std::string& call, bool with_hash) {
    Person person{LoginApi::GetErrCode(reply)};
    if (LogUtil::Detailed()) Log(call + " result:" + NameOf(person.code));
    // Nothing is read after the code of a refusal.
    if (person.code != Err::Success) return person;
    person.birthday = reply.ReadInt64();
    person.changes = reply.ReadByte();
    if (with_hash) person.hash = reply.ReadUInt32();
    person.name = reply.ReadString();
    return person;
}

}  // namespace

// Without an SDK server nothing is sent and the callback never runs, so a caller can't count on an
// answer.
void LoginApi::CallSdk(RpcEnum rid, const ParseParam& func, ParseParam callback) {
    if (m_sdkSvr) m_sdkSvr->CallRpc(rid, func, std::move(callback));
}

void LoginApi::SetRealNameInfo(const std::string& personId, const std::string& name, const std::string& accountId, RealName callback) {
    LogUtil::Log("SetRealNameInfo " + accountId);
    // The handler copies the account and the callback, as the arguments may be gone when the reply
    // comes.
    CallSdk(RpcEnum::Rpc_center_nric_set, Texts({personId, name, accountId}), [=](NetPack& reply) {
        const Person person = ReadPerson(reply, "SetRealNameInfo", true);
        if (person.code == Err::Success)
            Debug(Format("SetRealNameInfo Success: {0}, Change Count: {1}", {accountId, std::to_string(person.changes)}));
        CallInvoke(callback, person.code, person.birthday, person.changes, person.hash, person.name);
    });
}

void LoginApi::SetRealNameInfoByHash(std::uint32_t personHash, const std::string& accountIdOrMac, CopiedName callback) {
    LogUtil::Log("SetRealNameInfoByHash " + accountIdOrMac);
    // This one refers to the arguments, so it has to run before the method returns.
    const auto ask = [&](NetPack& request) {
        request.WriteUInt32(personHash);
        request.WriteString(accountIdOrMac);
    };
    // The caller already has the hash and the reply leaves it out: hence false, and a callback
    // with one argument fewer.
    CallSdk(RpcEnum::Rpc_nric_copy_to, ask, [=](NetPack& reply) {
        const Person person = ReadPerson(reply, "SetRealNameInfoByHash", false);
        if (person.code == Err::Success)
            Debug(Format("SetRealNameInfoByHash Success: {0}, Change Count: {1}", {accountIdOrMac, std::to_string(person.changes)}));
        CallInvoke(callback, person.code, person.birthday, person.changes, person.name);
    });
}

void LoginApi::GetRealNameInfo(const std::string& accountId, RealName callback) {
    CallSdk(RpcEnum::Rpc_center_nric_birthday, Texts({accountId}), [callback](NetPack& reply) {
        const Person person = ReadPerson(reply, "GetRealNameInfo", true);
        // Refusals are passed on too, with the birthday at its lowest value.
        CallInvoke(callback, person.code, person.birthday, person.changes, person.hash, person.name);
        if (person.code != Err::Success) return;
        // Whole days since 1970: 1483200000 / 86400 gives 17166, which is 31 December 2016. The
        // remainder by 50000 keeps odd values small enough for int and within about 137 years of
        // 1970.
        Debug("获取实名信息成功:" + DateTime{1970, 1, 1}.AddDays(int(person.birthday / 86400 % 50000)).ToText("%A, %d %B %Y"));
        Debug(Format("GetRealNameInfo Success: {0}, Change Count: {1}", {std::to_string(person.birthday), std::to_string(person.changes)}));
    });
}

void LoginApi::SetPlayedTime(const std::string& accountId, int date, int playedTime) {
    const auto report = [&](NetPack& request) {
        request.WriteString(accountId);
        request.WriteInt32(date);
        request.WriteInt32(playedTime);
    };
    // No callback, so the caller doesn't learn whether the time was kept.
    CallSdk(RpcEnum::Rpc_nric_online_time_set, report, {});
}

void LoginApi::GetPlayedTime(const std::string& accountId, std::function<void(int, int)> callback) {
    CallSdk(RpcEnum::Rpc_nric_online_time_get, Texts({accountId}), [callback](NetPack& reply) {
        const Err code = GetErrCode(reply);
        Debug("GetPlayedTime result:" + NameOf(code));
        // Unlike the real-name calls, a refusal calls nobody back: the callback has no parameter
        // for a code.
        if (code != Err::Success) return;
        const int date = reply.ReadInt32();
        const int playedTime = reply.ReadInt32();
        CallInvoke(callback, date, playedTime);
    });
}
