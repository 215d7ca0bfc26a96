// Registration, and whatever changes an account's password or address. Those changes go by letter: a file in DIR/outbox with a link. The
// link's page asks for the password, and only what is typed there counts. So every letter serves whoever reads that address's mail, and
// nobody else, whoever has asked for it.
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
    Err AskNewPassword(const std::string& typed);

    std::string PageOf(const std::string& link);  // the page's name; empty if the link is unknown, used or too old
    // What was typed there: the password, enciphered, and for a new address the one until now. A Refusal leaves the link as it was.
    Err Fulfil(const std::string& link, const std::string& old_address, const std::string& password);

private:
    enum class Purpose { registration, confirmation, new_password, new_address };  // stored by number
    struct Letter {
        Purpose purpose;
        std::string address;
    };

    bool Send(const Letter& letter);  // false if one like it has only just gone out
    std::optional<Letter> Sent(const std::string& link);
    bool Awaited(const std::string& address);
    void UseUp(const std::string& link);  // raises a Refusal if somebody was faster

    Context& context;
    Database& database;
    Accounts& accounts;
};

}  // namespace server
