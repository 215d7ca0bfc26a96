// Registration, and whatever changes an account's password or address. Those changes go by letter: a file in DIR/outbox with a link,
// and nothing counts before the link is opened.
#pragma once

#include "server/accounts.h"

namespace server {

class Registry {
public:
    static constexpr std::int64_t link_life = hour, letter_interval = minute;

    Registry(Context& context, Accounts& accounts) : context(context), database(context.database), accounts(accounts) {}

    Err Register(NetPack& request);
    Err RegisterChannelAccount(NetPack& request);
    Err IsRegistered(NetPack& request);
    Err IsConfirmed(NetPack& request);
    Err AskNewAddress(NetPack& request);
    Err AskConfirmation(const std::string& typed);
    Err AskNewPassword(const std::string& typed, const std::string& cipher);
    bool OpenLink(const std::string& link);  // false if it is unknown, used or too old

private:
    enum class Purpose { registration, confirmation, new_password, new_address };  // stored by number
    struct Letter {
        Purpose purpose;
        std::string address;
        std::int64_t account = 0;
        std::string password_hash = {};
    };

    bool Send(const Letter& letter);  // false if one like it has only just gone out
    bool Awaited(const std::string& address);
    bool Fulfil(const Letter& letter);

    Context& context;
    Database& database;
    Accounts& accounts;
};

}  // namespace server
