// Birthdays and play times, for builds that limit minors. The server reads the birthday from the identity number and verifies nobody.
// It keeps the birthday, the name's first letter and a keyed hash, never the number.
#pragma once

#include "server/context.h"

namespace server {

class RealNames {
public:
    using Asker = std::optional<Account>;  // none without a login

    explicit RealNames(Context& context) : context(context), database(context.database) {}

    NetPack Set(NetPack& request, const Asker& asker);
    NetPack Get(NetPack& request, const Asker& asker);
    NetPack Copy(NetPack& request, const Account& asker);
    NetPack SetPlayTime(NetPack& request, const Asker& asker);
    NetPack GetPlayTime(NetPack& request, const Asker& asker);

private:
    struct Person {
        std::int64_t birthday, hash;
        std::string masked_name;
    };

    void Store(const std::string& owner, const Person& person);
    NetPack Tell(const std::string& owner, bool with_hash);

    Context& context;
    Database& database;
};

}  // namespace server
