/*
 * Keeps the accounts in the database and leads a player from a password to a session. LogIn checks
 * the name and gives a token that lives in memory only; BeginSession trades it for a cookie;
 * OfSession finds the account for that cookie on later requests. Refusals are thrown, so a method
 * that returns has passed its checks. Whatever changes a password must also end the tokens and
 * sessions, as SetPassword does.
 */
#include "server/accounts.h"

#include <algorithm>

#include "protocol/mail_address.h"
#include "protocol/password.h"
#include "protocol/rsa_util.h"

namespace server {

// The columns are taken by place, so each query that ends here must select id, name, confirmed and
// renamed in this order.
static std::optional<Account> AccountOf(const std::optional<Row>& row) {
    if (!row) return std::nullopt;
    return Account{row->Number(0), row->Text(1), row->Number(2) != 0, row->Number(3) != 0};
}

std::string Accounts::MailAddress(std::string typed) {
    if (typed.size() > 254 || !IsMailAddress(typed)) return "";
    for (char& c : typed) c = char(std::tolower(static_cast<unsigned char>(c)));
    return typed;
}

std::optional<Account> Accounts::Named(const std::string& name) {
    return AccountOf(database.First("SELECT id, name, confirmed, renamed FROM accounts WHERE name = ?", {name}));
}

std::optional<Account> Accounts::WithId(std::int64_t id) {
    return AccountOf(database.First("SELECT id, name, confirmed, renamed FROM accounts WHERE id = ?", {id}));
}

void Accounts::Create(const std::string& name, const std::string& password_hash, bool confirmed) {
    // Games know by its number whose progress they hold. Numbers go on from the clock, so that a database which begins anew, or comes back
    // from a backup, gives nobody a number that somebody else has had.
    constexpr std::int64_t highest = 4'000'000'000;  // they travel in 32 bits
    // The new number is the greater of the clock and the last number plus one: with both at 1000
    // it is 1001. With no entry in sqlite_sequence yet, max(seq) is null and counts as 0, and the
    // aggregate still yields the one row to insert.
    database.Run(
        "INSERT INTO accounts (id, name, password_hash, confirmed) "
        "SELECT max(?, coalesce(max(seq), 0) + 1), ?, ?, ? FROM sqlite_sequence WHERE name = 'accounts'",
        {std::min(context.Now(), highest), name, password_hash, std::int64_t(confirmed)});
}

void Accounts::SetPassword(std::int64_t account, const std::string& password_hash) {
    // The new password also lifts a lock and forgets the wrong tries that were made at the old
    // one.
    database.Run("UPDATE accounts SET password_hash = ?, wrong_passwords = 0, locked_until = 0 WHERE id = ?", {password_hash, account});
    EndSessions(account);
}

std::string Accounts::ChannelName(const std::string& cipher) const {
    if (!context.settings.channel_accounts) throw Refusal{Err::Is_forbidden};
    const std::string name = RSAUtil::RSADecrypt(cipher, context.keys.private_key);
    // A mail address has an '@', so this keeps a login without a password from reaching an account
    // that is named by one.
    if (name.empty() || std::ranges::any_of(name, [](unsigned char c) { return c == '@' || c < ' '; })) throw Refusal{Err::Is_forbidden};
    return name;
}

std::string Accounts::HashOfNewPassword(const std::string& cipher, Asker asker) {
    std::string hash;
    database.Aside([&] {
        const std::string password = RSAUtil::RSADecrypt(cipher, context.keys.private_key);
        // This comes before the hashing, so that a password that won't do costs no hash.
        if (FlawOf(password) != PasswordFlaw::none) throw Refusal{Err::Passwd_format_err};
        const std::optional<std::string> hashed = HashPassword(password, context.settings.weak_password_hashes, asker);
        if (!hashed) throw Refusal{Err::Login_queue_full};
        hash = *hashed;
    });
    return hash;
}

Account Accounts::CheckPassword(const std::string& address, const std::string& cipher) {
    const std::optional<Account> account = Named(MailAddress(address));
    if (!account) throw Refusal{Err::Not_found};
    const Row guard =
        database.First("SELECT password_hash, wrong_passwords, locked_until FROM accounts WHERE id = ?", {account->id}).value();
    // A try during the lock is refused before anything is counted, so it doesn't make the lock
    // longer.
    if (context.Now() < guard.Number(2)) throw Refusal{Err::Operate_too_often};

    // It counts as wrong before it is tried: many at once get no more tries than one after the other.
    const std::int64_t wrong = guard.Number(1) + 1;
    // With nine wrong tries on record the next makes ten: the count goes back to 0 and the lock
    // begins. That tenth password is still tested below, and if it is right the lock is lifted
    // again.
    const bool locks = wrong >= wrong_passwords_to_lock;
    database.Run("UPDATE accounts SET wrong_passwords = ?, locked_until = ? WHERE id = ?",
                 {locks ? 0 : wrong, locks ? context.Now() + lock_time : 0, account->id});

    // One that doesn't decrypt is empty, and is found wrong in the same time as any other.
    bool right = false;
    database.Aside([&] { right = PasswordMatches(RSAUtil::RSADecrypt(cipher, context.keys.private_key), guard.Text(0)); });
    if (!right) throw Refusal{Err::Account_mismatch_passwd};
    // The hash in the condition ties this to the password that was tested. If it was changed while
    // the test ran, no row matches and nothing is returned.
    const std::optional<Row> unchanged =
        database.First("UPDATE accounts SET wrong_passwords = 0, locked_until = 0 WHERE id = ? AND password_hash = ? RETURNING id",
                       {account->id, guard.Text(0)});
    if (!unchanged) throw Refusal{Err::Account_mismatch_passwd};  // it has got another password in the meantime
    return WithId(account->id).value();
}

NetPack Accounts::LogIn(NetPack& request, const Address& gateway) {
    const auto [version, game, name, password] = ReadTexts<4>(request);
    // An empty password means a channel account, whose enciphered name is all the proof there is.
    // Only this way can leave account empty, since CheckPassword throws instead.
    const std::optional<Account> account = password.empty() ? Named(ChannelName(name)) : CheckPassword(name, password);
    if (!account) return Reply(Err::Not_found);

    const Token token{RandomToken(), context.Now()};
    // Each login sweeps out the expired tokens of all accounts, so those that were never used
    // don't pile up.
    std::erase_if(tokens, [&](const auto& old) { return token.given - old.second.given >= token_life; });
    tokens.emplace(account->id, token);

    NetPack reply = Reply(Err::Success);
    reply.WriteUInt32(std::uint32_t(account->id));
    reply.WriteString(gateway.host);
    reply.WriteUInt16(std::uint16_t(gateway.port));
    reply.WriteUInt32(token.value);
    reply.WriteBool(account->confirmed);
    return reply;
}

std::string Accounts::BeginSession(NetPack& request) {
    const std::int64_t account = request.ReadUInt32(), now = context.Now();
    const std::uint32_t shown = request.ReadUInt32();
    const auto [first, last] = tokens.equal_range(account);
    const auto token = std::find_if(first, last, [&](const auto& one) { return one.second.value == shown; });
    // The age is tested here too, because expired tokens stay in the map until somebody logs in.
    if (token == last || now - token->second.given >= token_life) throw Refusal{Err::Token_verify_err};
    // A token is good for one session: shown a second time, it is no longer found.
    tokens.erase(token);

    const std::string cookie = RandomHex(32);
    database.Run("DELETE FROM sessions WHERE began <= ?", {now - session_life});
    // The table holds only the cookie's digest, and OfSession digests what it is shown to find the
    // row.
    database.Run("INSERT INTO sessions VALUES (?, ?, ?)", {Digest(cookie), account, now});
    return cookie;
}

std::optional<Account> Accounts::OfSession(const std::string& cookie) {
    const std::optional<Row> session =
        database.First("SELECT account FROM sessions WHERE cookie = ? AND began > ?", {Digest(cookie), context.Now() - session_life});
    const std::optional<Account> account = session ? WithId(session->Number(0)) : std::nullopt;
    // When channel accounts are switched off, their running sessions stop counting at once, though
    // the rows remain.
    return account && account->OfChannel() && !context.settings.channel_accounts ? std::nullopt : account;
}

void Accounts::EndSessions(std::int64_t account) {
    // Both must go: a token left behind could still begin a new session.
    tokens.erase(account);
    database.Run("DELETE FROM sessions WHERE account = ?", {account});
}

}  // namespace server
