// What every part of the server works with.
#pragma once

#include <array>
#include <ctime>

#include "protocol/err.h"
#include "protocol/net_pack.h"
#include "server/database.h"
#include "server/folder.h"

namespace server {

constexpr std::int64_t minute = 60, hour = 60 * minute, day = 24 * hour;

struct Settings {
    fs::path folder;
    Address address;                // under which players find it
    bool confirm_mail = false;      // an account is made only when its letter is answered
    bool channel_accounts = false;  // those have no password: whoever knows the name gets in

    // For tests.
    std::function<std::int64_t()> clock = [] { return std::time(nullptr); };
    bool weak_password_hashes = false;
};

struct Context {
    explicit Context(Settings given)
        : settings(std::move(given)), lock(settings.folder), keys(Keys::Of(settings.folder)), database(settings.folder / "server.db") {}
    std::int64_t Now() const { return settings.clock(); }

    const Settings settings;
    const FolderLock lock;
    const Keys keys;
    Database database;
};

struct Account {
    std::int64_t id = 0;
    std::string name;  // a mail address in lower case, or a channel's user id, which has no "@"
    bool confirmed = false, renamed = false;

    bool OfChannel() const { return name.find('@') == name.npos; }
    std::string UserId() const { return OfChannel() ? name : std::to_string(id); }  // as the game names it
};

// Raised to end a call with this code, and nothing after it. What the call has written to the database stays.
struct Refusal {
    Err code;
};

// A request that ends before its fields do is refused before anything is done with them.
inline void ExpectWhole(const NetPack& request) {
    if (request.CutShort()) throw Refusal{Err::Convert_err};
}

template <std::size_t count> std::array<std::string, count> ReadTexts(NetPack& request) {
    std::array<std::string, count> texts;
    for (std::string& text : texts) text = request.ReadString();
    ExpectWhole(request);
    return texts;
}

inline NetPack Reply(Err code) {
    NetPack reply;
    reply.WriteUInt16(std::uint16_t(code));
    return reply;
}

}  // namespace server
