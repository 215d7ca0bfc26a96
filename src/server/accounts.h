// Accounts, and who is asking: a password gives a token, the token a session cookie, and only the cookie proves anything later.
#pragma once

#include <map>

#include "server/context.h"
#include "server/secrets.h"

namespace server {

class Accounts {
public:
    static constexpr std::int64_t token_life = minute, session_life = day, lock_time = minute;
    static constexpr int wrong_passwords_to_lock = 10;

    explicit Accounts(Context& context) : context(context), database(context.database) {}

    static std::string MailAddress(std::string typed);  // in lower case; empty if it is none
    std::optional<Account> Named(const std::string& name);
    std::optional<Account> WithId(std::int64_t id);
    void Create(const std::string& name, const std::string& password_hash, bool confirmed);
    void SetPassword(std::int64_t account, const std::string& password_hash);

    // These take what the game has enciphered, and raise a Refusal. Others are answered while the two with passwords work.
    std::string ChannelName(const std::string& cipher) const;
    std::string HashOfNewPassword(const std::string& cipher, Asker asker);
    Account CheckPassword(const std::string& address, const std::string& cipher);

    NetPack LogIn(NetPack& request, const Address& gateway);
    std::string BeginSession(NetPack& request);  // the cookie, for a good token
    std::optional<Account> OfSession(const std::string& cookie);
    void EndSessions(std::int64_t account);

private:
    struct Token {
        std::uint32_t value;
        std::int64_t given;
    };

    Context& context;
    Database& database;
    std::multimap<std::int64_t, Token> tokens;  // by account
};

}  // namespace server
