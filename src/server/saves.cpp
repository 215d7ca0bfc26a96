#include "server/saves.h"

#include <sstream>

#include "protocol/digests.h"

namespace server {

// "2.10.1" comes after "2.9", and "2.9.0" is the same as that.
static std::vector<long> VersionNumbers(const std::string& version) {
    std::vector<long> numbers;
    std::istringstream parts(version);
    for (std::string part; std::getline(parts, part, '.');) numbers.push_back(std::strtol(part.c_str(), nullptr, 10));
    while (!numbers.empty() && numbers.back() == 0) numbers.pop_back();
    return numbers;
}

std::int64_t Saves::Wait(const Account& account, Quota quota) {
    const std::optional<Row> in_the_way = database.First(
        "SELECT taken FROM new_devices WHERE account = ? ORDER BY taken DESC LIMIT 1 OFFSET ?", {account.id, quota.devices - 1});
    return in_the_way ? std::max<std::int64_t>(0, in_the_way->Number(0) + quota.span - context.Now()) : 0;
}

bool Saves::HasHad(const Account& account, const std::string& device) {
    return database.First("SELECT 1 FROM new_devices WHERE account = ? AND device = ?", {account.id, device}).has_value();
}

void Saves::TakeDevice(const Account& account, const std::string& device) {
    if (device.empty()) throw Refusal{Err::Is_forbidden};
    if (const std::optional<Row> owner = database.First("SELECT account FROM devices WHERE device = ? AND account != 0", {device})) {
        if (owner->Number(0) != account.id) throw Refusal{Err::Record_mac_already_bind};
        return;
    }
    if (!HasHad(account, device)) {
        if (Wait(account, monthly) > 0) throw Refusal{Err::Record_bind_max};
        if (Wait(account, daily) > 0) throw Refusal{Err::Record_bind_limit};
        database.Run("INSERT INTO new_devices VALUES (?, ?, ?)", {account.id, device, context.Now()});
    }
    database.Run("INSERT INTO devices (device, account) VALUES (?1, ?2) ON CONFLICT (device) DO UPDATE SET account = ?2",
                 {device, account.id});
}

void Saves::CheckSign(const std::string& uid, const std::string& pf_id, const std::string& sign) const {
    if (sign != protocol::Sign(protocol::SignedText(uid, pf_id), context.keys.salt)) throw Refusal{Err::Sign_failed};
}

// An older game could neither read all of a newer one's save nor write it back whole.
void Saves::CheckVersion(const Account& account, const std::string& version) {
    const std::optional<Row> kept = database.First("SELECT version FROM saves WHERE account = ?", {account.id});
    if (kept && VersionNumbers(kept->Text(0)) > VersionNumbers(version)) throw Refusal{Err::Version_not_match};
}

NetPack Saves::CheckDevice(NetPack& request, const Account& account) {
    const auto [uid, pf_id, device] = ReadTexts<3>(request);
    TakeDevice(account, device);
    return Reply(database.First("SELECT 1 FROM saves WHERE account = ?", {account.id}) ? Err::Success : Err::Record_cannot_find);
}

// Whoever has the device may take it from another account: they have just logged in on it. That is done once a day at most, but brothers
// who take turns have both had it before, and come back at once.
NetPack Saves::FreeDevice(NetPack& request, const Account& account) {
    const auto [device] = ReadTexts<1>(request);
    const std::optional<Row> taken = database.First("SELECT freed, account FROM devices WHERE device = ? AND account != 0", {device});
    const bool comes_back = taken && taken->Number(1) != account.id && HasHad(account, device);
    const std::int64_t freed = taken ? taken->Number(0) : 0, now = context.Now();
    const std::int64_t wait = taken && !comes_back ? std::max<std::int64_t>(0, freed + day - now) : 0;
    if (taken && wait == 0) database.Run("UPDATE devices SET account = 0, freed = ? WHERE device = ?", {comes_back ? freed : now, device});
    NetPack reply = Reply(wait == 0 ? Err::Success : Err::Operate_too_often);
    reply.WriteInt32(std::int32_t(wait));
    return reply;
}

NetPack Saves::Upload(NetPack& request, const Account& account) {
    const auto [uid, pf_id, device, sign, summary] = ReadTexts<5>(request);
    const std::string bytes = request.ReadBuf(request.ReadUInt32());
    const auto [version] = ReadTexts<1>(request);
    // The digest of the save that the player has agreed to lose, or nothing for none. Older games don't send it, and replace whatever is
    // there.
    const std::optional<std::string> agreed = request.Left() ? std::optional(ReadTexts<1>(request)[0]) : std::nullopt;
    CheckSign(uid, pf_id, sign);
    if (bytes.empty() || bytes.size() > most_bytes) return Reply(Err::Record_upload_failed);
    TakeDevice(account, device);
    CheckVersion(account, version);
    if (agreed) {
        const std::optional<Row> kept = database.First("SELECT bytes FROM saves WHERE account = ?", {account.id});
        if (kept && kept->Text(0) == bytes) return Reply(Err::Success);  // it came before, and only the answer was lost
        if (*agreed != (kept ? protocol::Md5(kept->Text(0)) : "")) return Reply(Err::Data_repeat);
    }
    database.Run("REPLACE INTO saves VALUES (?, CAST(? AS BLOB), ?, ?, ?)", {account.id, bytes, summary, version, context.Now()});
    return Reply(Err::Success);
}

NetPack Saves::Download(NetPack& request, const Account& account) {
    const auto [uid, pf_id, device, sign, version] = ReadTexts<5>(request);
    CheckSign(uid, pf_id, sign);
    TakeDevice(account, device);
    CheckVersion(account, version);
    const std::optional<Row> save = database.First("SELECT bytes FROM saves WHERE account = ?", {account.id});
    if (!save) return Reply(Err::Record_cannot_find);
    NetPack reply = Reply(Err::Success);
    reply.WriteBuf(save->Text(0));
    return reply;
}

NetPack Saves::TimeInfo(NetPack& request, const Account& account) {
    ReadTexts<2>(request);
    const std::optional<Row> save = database.First("SELECT uploaded FROM saves WHERE account = ?", {account.id});
    const std::int64_t rebind_wait = Wait(account, daily), reset_wait = Wait(account, monthly);
    // The game asks this to tell a player how long to wait, also one who has no save yet.
    if (!save && rebind_wait == 0 && reset_wait == 0) return Reply(Err::Record_cannot_find);
    constexpr std::int64_t ticks_a_second = 10'000'000;
    NetPack reply = Reply(Err::Success);
    reply.WriteInt64(save ? save->Number(0) * ticks_a_second : 0);
    reply.WriteInt32(std::int32_t(rebind_wait));
    reply.WriteInt32(std::int32_t(reset_wait));
    return reply;
}

}  // namespace server
