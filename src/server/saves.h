// One save for each account, and the devices that may use it. Every call here is made for an account that has proved itself: the user
// id in a request's body is only signed, never looked up.
#pragma once

#include "server/context.h"

namespace server {

class Saves {
public:
    static constexpr std::uint32_t most_bytes = 4 << 20;

    explicit Saves(Context& context) : context(context), database(context.database) {}

    NetPack CheckDevice(NetPack& request, const Account& account);
    NetPack FreeDevice(NetPack& request, const Account& account);
    NetPack Upload(NetPack& request, const Account& account);
    NetPack Download(NetPack& request, const Account& account);
    NetPack TimeInfo(NetPack& request, const Account& account);

private:
    // So many new devices in so many seconds.
    struct Quota {
        std::int64_t devices, span;
    };
    static constexpr Quota daily{3, day}, monthly{10, 30 * day};

    std::int64_t Wait(const Account& account, Quota quota);  // seconds until it may take another one
    bool HasHad(const Account& account, const std::string& device);
    // These raise a Refusal.
    void TakeDevice(const Account& account, const std::string& device);
    void CheckSign(const std::string& uid, const std::string& pf_id, const std::string& sign) const;
    void CheckVersion(const Account& account, const std::string& version);

    Context& context;
    Database& database;
};

}  // namespace server
