/*
 * Keeps one real-name record and one play time for each owner, and answers the game's requests
 * about them. Each request carries a key, which Owner turns into an account's or a device's owner
 * text; that text is the primary key of both tables. Set and Copy save through Store, which limits
 * changes, and then answer with Tell, which reads the record back. Refusals inside Owner,
 * ReadTexts and Store end the call by an exception, before the record is written.
 */
#include "server/real_names.h"

#include <algorithm>
#include <chrono>

#include "server/secrets.h"

namespace server {

namespace {

// The first record counts as 0 changes. One different number may follow it; a second raises
// Change_times_max.
constexpr std::int64_t most_changes = 1;

// Only the user id of the one who is logged in names an account's record. Every other key is a device's, and those are kept apart.
std::string Owner(const std::string& key, const RealNames::Asker& asker) {
    if (key.empty() || key.size() > 200) throw Refusal{Err::Is_forbidden};
    // For the account with id 7, its own user id gives "account 7". The key "account 7" itself
    // gives "device account 7", so no key can imitate an account's owner text.
    return asker && key == asker->UserId() ? "account " + std::to_string(asker->id) : "device " + key;
}

// Six digits of a place, the date, three more and a check digit or "X".
std::optional<std::int64_t> BirthdayIn(const std::string& number) {
    const auto digit = [](char c) { return c >= '0' && c <= '9'; };
    // The last character is left out of the digit test because it alone may be an "X".
    if (number.size() != 18 || !std::all_of(number.begin(), number.end() - 1, digit) || !(digit(number.back()) || number.back() == 'X'))
        return std::nullopt;
    const auto field = [&](int at, int length) { return std::stoi(number.substr(at, length)); };
    // With 1990, 03 and 07 in the three fields, the date is 7370 days after 1970 began, which
    // makes 636768000 seconds. Dates before 1970 come out negative.
    const std::chrono::year_month_day date = std::chrono::year(field(6, 4)) / field(10, 2) / field(12, 2);
    // ok() refuses days that don't exist, such as 30 February.
    if (!date.ok() || field(6, 4) < 1800) return std::nullopt;
    return std::chrono::sys_days(date).time_since_epoch().count() * day;
}

// "张**", "A**"
std::string Masked(const std::string& name) {
    // In UTF-8 every byte of a letter after its first has the form 10xxxxxx. Skipping those from
    // the second byte on finds where the next letter starts, so a letter of three bytes stays
    // whole. The name must not be empty, which Set checks beforehand.
    const auto continues_letter = [](unsigned char c) { return (c & 0xC0) == 0x80; };
    const auto second = std::find_if_not(name.begin() + 1, name.end(), continues_letter);
    return std::string(name.begin(), second) + "**";
}

}  // namespace

void RealNames::Store(const std::string& owner, const Person& person) {
    const std::optional<Row> old = database.First("SELECT changes, hash FROM real_names WHERE owner = ?", {owner});
    // Sending the same number again leaves the count as it is; a different hash adds one. A
    // refused change leaves the old record in place.
    const std::int64_t changes = old ? old->Number(0) + (old->Number(1) != person.hash) : 0;
    if (changes > most_changes) throw Refusal{Err::Change_times_max};
    database.Run("REPLACE INTO real_names VALUES (?, ?, ?, ?, ?)", {owner, person.birthday, changes, person.hash, person.masked_name});
}

// The order of the fields is what the game reads: birthday, changes, the hash if asked for, masked
// name. The count fits into a byte, since Store lets none above most_changes through.
NetPack RealNames::Tell(const std::string& owner, bool with_hash) {
    const std::optional<Row> row = database.First("SELECT birthday, changes, hash, masked_name FROM real_names WHERE owner = ?", {owner});
    if (!row) return Reply(Err::Not_found);
    NetPack reply = Reply(Err::Success);
    reply.WriteInt64(row->Number(0));
    reply.WriteByte(std::uint8_t(row->Number(1)));
    if (with_hash) reply.WriteUInt32(std::uint32_t(row->Number(2)));
    reply.WriteString(row->Text(3));
    return reply;
}

NetPack RealNames::Set(NetPack& request, const Asker& asker) {
    auto [number, name, key] = ReadTexts<3>(request);
    // BirthdayIn takes only the capital letter, and both spellings must give the same hash, or
    // Store would count a change.
    std::ranges::replace(number, 'x', 'X');
    const std::optional<std::int64_t> birthday = BirthdayIn(number);
    if (!birthday || *birthday > context.Now()) return Reply(Err::Invalid);
    if (name.empty() || name.size() > 120 || std::ranges::any_of(name, [](unsigned char c) { return c < ' '; }))
        return Reply(Err::Name_format_err);
    // A key that falls to a device is then looked up among the accounts, by id and by name. The
    // one parameter serves both: SQLite turns the text "7" into a number to compare it with the
    // integer id.
    const std::string owner = Owner(key, asker);
    // Whose login has ended, or never came to its end, still sends the account's user id. As a device's key, anybody could ask for it.
    if (owner.starts_with("device") && database.First("SELECT 1 FROM accounts WHERE id = ?1 OR name = ?1", {key}))
        return Reply(Err::Offline);
    // The number itself goes no further than the hash, and the name no further than its mask.
    Store(owner, {*birthday, KeyedHash(number, context.keys.identity_key), Masked(name)});
    return Tell(owner, true);
}

NetPack RealNames::Get(NetPack& request, const Asker& asker) { return Tell(Owner(ReadTexts<1>(request)[0], asker), true); }

// Takes over a record that was made earlier, typically on the device before the login, by the hash
// that Set or Get told the game. Store counts it like any other change. The answer leaves the hash
// out, as the asker has just sent it.
NetPack RealNames::Copy(NetPack& request, const Account& asker) {
    const std::int64_t hash = request.ReadUInt32();
    const std::string owner = Owner(ReadTexts<1>(request)[0], asker);
    // The hash alone doesn't open another account's record.
    const std::optional<Row> source =
        database.First("SELECT birthday, masked_name FROM real_names WHERE hash = ? AND (owner LIKE 'device %' OR owner = ?)",
                       {hash, Owner(asker.UserId(), asker)});
    if (!source) return Reply(Err::Not_found);
    Store(owner, {source->Number(0), hash, source->Text(1)});
    return Tell(owner, false);
}

// Each owner has one row, so a new day's time replaces the last day's. Day and seconds are stored
// as the game sends them.
NetPack RealNames::SetPlayTime(NetPack& request, const Asker& asker) {
    const std::string key = request.ReadString();
    // The two reads happen in the order in which they are written here, which has to match the
    // request's fields.
    const std::int64_t game_day = request.ReadInt32(), seconds = request.ReadInt32();
    ExpectWhole(request);
    database.Run("REPLACE INTO play_times VALUES (?, ?, ?)", {Owner(key, asker), game_day, seconds});
    return Reply(Err::Success);
}

// An owner who never saved a time gets Not_found, not a zero.
NetPack RealNames::GetPlayTime(NetPack& request, const Asker& asker) {
    const std::optional<Row> row =
        database.First("SELECT day, seconds FROM play_times WHERE owner = ?", {Owner(ReadTexts<1>(request)[0], asker)});
    if (!row) return Reply(Err::Not_found);
    NetPack reply = Reply(Err::Success);
    reply.WriteInt32(std::int32_t(row->Number(0)));
    reply.WriteInt32(std::int32_t(row->Number(1)));
    return reply;
}

}  // namespace server
