/*
 * Registers accounts, and changes their passwords and addresses by links sent in letters. The Ask
 * methods, and Register if mail must be confirmed, call Send, which stores the link's digest with
 * a purpose and an address and writes the letter into the outbox. Opening the link leads to
 * PageOf, which only looks; Fulfil then does what the purpose says, uses the link up and marks the
 * account as confirmed. All of them share the table sent_letters, whose rows count only while they
 * are younger than link_life.
 */
#include "server/registry.h"

#include "server/secrets.h"

namespace server {

namespace {

// The table of these is indexed by a purpose's number, so its order must follow that of Purpose,
// and a new purpose needs a row. The numbers are also stored in sent_letters, and must mean the
// same after a restart.
struct Wording {
    const char *page, *subject, *english, *chinese;
};

// By it, the reader tells the letter that he has asked for from a stranger's.
std::string DateLine(std::time_t moment) {
    // gmtime_r fills this local value, where gmtime would use one that all threads share. The
    // moment 0 gives "Date: Thu, 01 Jan 1970 00:00:00 UTC".
    std::tm utc{};
    char line[64];
    std::strftime(line, sizeof line, "Date: %a, %d %b %Y %H:%M:%S UTC\n", gmtime_r(&moment, &utc));
    return line;
}

// By purpose.
constexpr Wording wordings[] = {
    {"choose_password", "Your new account / 您的新账号",
     "Somebody registers an account with this address: you, if the time above is right. Open this link, and type your password there.",
     "有人正在用此邮箱注册账号。如果上述时间是您本人的操作，请打开以下链接并输入密码。"},
    {"confirm_address", "Confirm your address / 验证您的邮箱", "Open this link to confirm that this address is yours.",
     "打开以下链接，确认此邮箱属于您。"},
    {"choose_password", "A new password / 重置密码",
     "Somebody asks for a new password for your account: you, if the time above is right. Open this link, and choose it there.",
     "有人申请为您的账号重置密码。如果上述时间是您本人的操作，请打开以下链接并设置新密码。"},
    {"move_account", "A new address / 更改邮箱",
     "Somebody wants to move an account to this address: you, if the time above is right. Open this link, and log in there.",
     "有人想将账号改用此邮箱。如果上述时间是您本人的操作，请打开以下链接并登录。"},
};

}  // namespace

bool Registry::Send(const Letter& letter) {
    const std::int64_t now = context.Now(), purpose = std::int64_t(letter.purpose);
    // One letter per address and purpose within letter_interval. A letter for another purpose
    // isn't held back by it.
    if (database.First("SELECT 1 FROM sent_letters WHERE address = ? AND purpose = ? AND sent > ?",
                       {letter.address, purpose, now - letter_interval}))
        return false;

    // Only the letter holds the link itself. The table gets its digest, so the link can't be read
    // back from the database or sent a second time.
    const std::string link = RandomHex(32);
    // Expired rows are cleared only here, so each query for a link must check its age as well.
    database.Run("DELETE FROM sent_letters WHERE sent <= ?", {now - link_life});
    database.Run("INSERT INTO sent_letters VALUES (?, ?, ?, ?)", {Digest(link), purpose, letter.address, now});
    const Wording& words = wordings[purpose];
    // The time sorts the letters, and the random part keeps two of the same second from sharing a
    // file.
    const fs::path file = context.settings.folder / "outbox" / (std::to_string(now) + "-" + RandomHex(4) + ".txt");
    WriteFile(file, "To: " + letter.address + "\n" + DateLine(now) + "Subject: Duskward: " + words.subject + "\n\n" + words.english + "\n" +
                        words.chinese + "\n\n" + context.settings.address.Url() + "/confirm?key=" + link +
                        "\n\nThe link works once, for an hour. If it wasn't you, do nothing: nobody else can use it.\n"
                        "链接一小时内有效，仅可使用一次。如果不是您本人的操作，请忽略此邮件：他人无法使用该链接。\n");
    std::printf("a letter waits in %s\n", file.c_str());
    return true;
}

// Any purpose counts here, not just a registration.
bool Registry::Awaited(const std::string& address) {
    return database.First("SELECT 1 FROM sent_letters WHERE address = ? AND sent > ?", {address, context.Now() - link_life}).has_value();
}

Err Registry::Register(NetPack& request) {
    // If mail must be confirmed, this password is read but not used: the account gets the one
    // typed on the letter's page.
    const auto [typed, password] = ReadTexts<2>(request);
    const std::string address = Accounts::MailAddress(typed);
    if (address.empty()) return Err::Account_format_err;
    if (accounts.Named(address)) return Err::Account_repeat;
    if (context.settings.confirm_mail) {
        Send({Purpose::registration, address});  // unless one is on its way, which will do as well
        return Err::Email_try_send_please_check;
    }
    // The name is looked up again after the hashing, during which another request may have taken
    // it. Names are UNIQUE in the table, so a second insert would end in a database error and not
    // in a code for the player.
    const std::string hash = accounts.HashOfNewPassword(password, Asker::newcomer);
    if (accounts.Named(address)) return Err::Account_repeat;  // somebody was faster
    accounts.Create(address, hash, false);
    return Err::Success;
}

Err Registry::RegisterChannelAccount(NetPack& request) {
    const auto [cipher, password] = ReadTexts<2>(request);
    const std::string name = accounts.ChannelName(cipher);
    // These accounts have no password, so a request that brings one is refused and not silently
    // stripped of it.
    if (!password.empty()) return Err::Is_forbidden;
    if (accounts.Named(name)) return Err::Account_repeat;
    accounts.Create(name, "", false);
    return Err::Success;
}

Err Registry::IsRegistered(NetPack& request) {
    const auto [name, kind] = ReadTexts<2>(request);
    const std::optional<Account> account = accounts.Named(kind == "email" ? Accounts::MailAddress(name) : name);
    // The kind must fit the account that was found. A mail account asked for with the kind "name"
    // gives Not_found, although it exists.
    return account && kind == (account->OfChannel() ? "name" : "email") ? Err::Success : Err::Not_found;
}

// Invalid stands for "not yet": the account is there but unconfirmed, or a letter to the address
// is still valid. Not_found means that neither is so. The request's second text is read, but plays
// no part.
Err Registry::IsConfirmed(NetPack& request) {
    const std::string address = Accounts::MailAddress(ReadTexts<2>(request)[0]);
    if (const std::optional<Account> account = accounts.Named(address)) return account->confirmed ? Err::Success : Err::Invalid;
    return Awaited(address) ? Err::Invalid : Err::Not_found;
}

Err Registry::AskNewAddress(NetPack& request) {
    const auto [name, password, kind, typed] = ReadTexts<4>(request);
    if (password.empty() || kind != "email") return Err::Is_forbidden;
    // The password comes before the other checks, so whether an address is in use is told only to
    // somebody who can log in.
    const Account account = accounts.CheckPassword(name, password);
    const std::string address = Accounts::MailAddress(typed);
    if (account.renamed) return Err::Is_forbidden;
    if (address.empty()) return Err::Account_format_err;
    if (accounts.Named(address)) return Err::BindInfo_already_in_use;
    // Nothing about the account changes yet. The letter goes to the new address, and Fulfil makes
    // the move once somebody there opens it.
    return Send({Purpose::new_address, address}) ? Err::Success : Err::Operate_too_often;
}

Err Registry::AskConfirmation(const std::string& typed) {
    const std::string address = Accounts::MailAddress(typed);
    if (address.empty()) return Err::Invalid;
    const std::optional<Account> account = accounts.Named(address);
    // Without an account, a letter that is still valid is the one to open, so the player is told
    // to wait and gets no second one.
    if (!account) return Awaited(address) ? Err::Operate_too_often : Err::Not_found;
    return Send({Purpose::confirmation, address}) ? Err::Success : Err::Operate_too_often;
}

Err Registry::AskNewPassword(const std::string& typed) {
    const std::optional<Account> account = accounts.Named(Accounts::MailAddress(typed));
    if (!account) return Err::Not_found;
    // The letter goes to the name stored with the account, not to the text that was typed.
    return Send({Purpose::new_password, account->name}) ? Err::Success : Err::Operate_too_often;
}

// Finds a valid letter without using it up. The page can therefore be opened repeatedly, and a
// refused password typed anew.
std::optional<Registry::Letter> Registry::Sent(const std::string& link) {
    const std::optional<Row> row =
        database.First("SELECT purpose, address FROM sent_letters WHERE link = ? AND sent > ?", {Digest(link), context.Now() - link_life});
    return row ? std::optional(Letter{Purpose(row->Number(0)), row->Text(1)}) : std::nullopt;
}

std::string Registry::PageOf(const std::string& link) {
    const std::optional<Letter> letter = Sent(link);
    // A link that is unknown, used or expired has no page, and gives an empty name.
    return letter ? wordings[std::size_t(letter->purpose)].page : "";
}

void Registry::UseUp(const std::string& link) {
    // The DELETE returns a row only if it removed one. Of two requests with the same link, one
    // gets through and the other ends here, even if Sent showed the letter to both.
    if (!database.First("DELETE FROM sent_letters WHERE link = ? RETURNING 1", {Digest(link)})) throw Refusal{Err::Invalid};
}

Err Registry::Fulfil(const std::string& link, const std::string& old_address, const std::string& password) {
    const std::optional<Letter> letter = Sent(link);
    if (!letter) return Err::Invalid;
    switch (letter->purpose) {
        case Purpose::registration:
        case Purpose::new_password: {
            const Asker asker = letter->purpose == Purpose::new_password ? Asker::owner : Asker::newcomer;
            // Hashing comes before UseUp, so a password that is refused here doesn't cost the
            // player the link. UseUp then checks again that the link is still there, as it may
            // have been used in the meantime.
            const std::string hash = accounts.HashOfNewPassword(password, asker);
            UseUp(link);
            // Looked up only now, since the account may have come or gone after the letter was
            // sent. A registration whose address has an account by now sets that account's
            // password and makes no second one.
            if (const std::optional<Account> account = accounts.Named(letter->address))
                accounts.SetPassword(account->id, hash);
            else if (letter->purpose == Purpose::registration)
                accounts.Create(letter->address, hash, true);
            else
                return Err::Invalid;  // it has moved to another address
            break;
        }
        case Purpose::confirmation: UseUp(link); break;
        case Purpose::new_address: {
            // The letter knows only the new address. Which account moves is decided by the old
            // address and password typed on the page.
            const Account account = accounts.CheckPassword(old_address, password);
            if (account.renamed) return Err::Is_forbidden;
            // Asked again, because the address may have been taken since the letter was sent. Both
            // refusals come before UseUp and leave the link valid.
            if (accounts.Named(letter->address)) return Err::BindInfo_already_in_use;
            UseUp(link);
            database.Run("UPDATE accounts SET name = ?, renamed = 1 WHERE id = ?", {letter->address, account.id});
            accounts.EndSessions(account.id);  // whoever reads the old address's mail keeps nothing
            break;
        }
    }
    // An account that has just moved already bears the letter's address as its name, so this finds
    // it too. Whatever the purpose, opening the link has shown that the address is the player's.
    database.Run("UPDATE accounts SET confirmed = 1 WHERE name = ?", {letter->address});
    database.Run("DELETE FROM sent_letters WHERE address = ?", {letter->address});  // older links end, too
    return Err::Success;
}

}  // namespace server
