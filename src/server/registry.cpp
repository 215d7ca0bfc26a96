#include "server/registry.h"

#include "server/secrets.h"

namespace server {

namespace {

struct Wording {
    const char *subject, *english, *chinese;
};

// By it, the reader tells the letter that he has asked for from a stranger's.
std::string DateLine(std::time_t moment) {
    std::tm utc{};
    char line[64];
    std::strftime(line, sizeof line, "Date: %a, %d %b %Y %H:%M:%S UTC\n", gmtime_r(&moment, &utc));
    return line;
}

// By purpose.
constexpr Wording wordings[] = {
    {"Your new account / 您的新账号",
     "Open this link to finish your registration. If you haven't just registered, do NOT open it: somebody else has chosen the password.",
     "打开以下链接即可完成注册。如果您刚才没有注册，请勿打开：密码是他人设定的。"},
    {"Confirm your address / 验证您的邮箱", "Open this link to confirm that this address is yours.", "打开以下链接，确认此邮箱属于您。"},
    {"A new password / 重置密码",
     "Somebody has chosen a new password for your account. If that wasn't you, at the time above, do NOT open this link: it would hand your account to them.",
     "有人为您的账号设定了新密码。如果不是您本人在上述时间的操作，请勿打开以下链接，否则账号将落入他人之手。"},
    {"A new address / 更改邮箱", "Open this link to move your account to this address. If you didn't ask for that, do NOT open it.",
     "打开以下链接，账号将改用此邮箱。如果不是您本人的操作，请勿打开。"},
};

}  // namespace

bool Registry::Send(const Letter& letter) {
    const std::int64_t now = context.Now(), purpose = std::int64_t(letter.purpose);
    if (database.First("SELECT 1 FROM letters WHERE address = ? AND purpose = ? AND sent > ?",
                       {letter.address, purpose, now - letter_interval}))
        return false;

    const std::string link = RandomHex(32);
    database.Run("DELETE FROM letters WHERE sent <= ?", {now - link_life});
    database.Run("INSERT INTO letters VALUES (?, ?, ?, ?, ?, ?)",
                 {Digest(link), purpose, letter.address, letter.account, letter.password_hash, now});
    const Wording& words = wordings[purpose];
    const fs::path file = context.settings.folder / "outbox" / (std::to_string(now) + "-" + RandomHex(4) + ".txt");
    WriteFile(file, "To: " + letter.address + "\n" + DateLine(now) + "Subject: Duskward: " + words.subject + "\n\n" + words.english + "\n" +
                        words.chinese + "\n\n" + context.settings.address.Url() + "/confirm?key=" + link +
                        "\n\nThe link works once, for an hour.\n链接一小时内有效，仅可使用一次。\n");
    std::printf("a letter waits in %s\n", file.c_str());
    return true;
}

bool Registry::Awaited(const std::string& address) {
    return database.First("SELECT 1 FROM letters WHERE address = ? AND sent > ?", {address, context.Now() - link_life}).has_value();
}

Err Registry::Register(NetPack& request) {
    const auto [typed, password] = ReadTexts<2>(request);
    const std::string address = Accounts::MailAddress(typed);
    if (address.empty()) return Err::Account_format_err;
    if (accounts.Named(address)) return Err::Account_repeat;
    const std::string hash = accounts.HashOfNewPassword(password);
    if (context.settings.confirm_mail)
        return Send({.purpose = Purpose::registration, .address = address, .password_hash = hash}) ? Err::Email_try_send_please_check
                                                                                                   : Err::Data_repeat;
    accounts.Create(address, hash, false);
    return Err::Success;
}

Err Registry::RegisterChannelAccount(NetPack& request) {
    const auto [cipher, password] = ReadTexts<2>(request);
    const std::string name = accounts.ChannelName(cipher);
    if (!password.empty()) return Err::Is_forbidden;
    if (accounts.Named(name)) return Err::Account_repeat;
    accounts.Create(name, "", false);
    return Err::Success;
}

Err Registry::IsRegistered(NetPack& request) {
    const auto [name, kind] = ReadTexts<2>(request);
    const std::optional<Account> account = accounts.Named(kind == "email" ? Accounts::MailAddress(name) : name);
    return account && kind == (account->OfChannel() ? "name" : "email") ? Err::Success : Err::Not_found;
}

Err Registry::IsConfirmed(NetPack& request) {
    const std::string address = Accounts::MailAddress(ReadTexts<2>(request)[0]);
    if (const std::optional<Account> account = accounts.Named(address)) return account->confirmed ? Err::Success : Err::Invalid;
    return Awaited(address) ? Err::Invalid : Err::Not_found;
}

Err Registry::AskNewAddress(NetPack& request) {
    const auto [name, password, kind, typed] = ReadTexts<4>(request);
    if (password.empty() || kind != "email") return Err::Is_forbidden;
    const Account account = accounts.CheckPassword(name, password);
    const std::string address = Accounts::MailAddress(typed);
    if (account.renamed) return Err::Is_forbidden;
    if (address.empty()) return Err::Account_format_err;
    if (accounts.Named(address)) return Err::BindInfo_already_in_use;
    return Send({.purpose = Purpose::new_address, .address = address, .account = account.id}) ? Err::Success : Err::Operate_too_often;
}

Err Registry::AskConfirmation(const std::string& typed) {
    const std::string address = Accounts::MailAddress(typed);
    if (address.empty()) return Err::Invalid;
    const std::optional<Account> account = accounts.Named(address);
    if (!account) return Awaited(address) ? Err::Operate_too_often : Err::Not_found;
    return Send({.purpose = Purpose::confirmation, .address = address, .account = account->id}) ? Err::Success : Err::Operate_too_often;
}

Err Registry::AskNewPassword(const std::string& typed, const std::string& cipher) {
    const std::optional<Account> account = accounts.Named(Accounts::MailAddress(typed));
    if (!account) return Err::Not_found;
    return Send({Purpose::new_password, account->name, account->id, accounts.HashOfNewPassword(cipher)}) ? Err::Success
                                                                                                         : Err::Operate_too_often;
}

bool Registry::OpenLink(const std::string& link) {
    const std::optional<Row> row =
        database.First("DELETE FROM letters WHERE link = ? RETURNING purpose, address, account, password_hash, sent", {Digest(link)});
    return row && context.Now() - row->Number(4) < link_life &&
           Fulfil({Purpose(row->Number(0)), row->Text(1), row->Number(2), row->Text(3)});
}

bool Registry::Fulfil(const Letter& letter) {
    switch (letter.purpose) {
        case Purpose::registration:
            if (accounts.Named(letter.address)) return false;
            accounts.Create(letter.address, letter.password_hash, true);
            return true;
        case Purpose::confirmation: database.Run("UPDATE accounts SET confirmed = 1 WHERE id = ?", {letter.account}); return true;
        case Purpose::new_password:
            database.Run("UPDATE accounts SET password_hash = ?, confirmed = 1, wrong_passwords = 0, locked_until = 0 WHERE id = ?",
                         {letter.password_hash, letter.account});
            break;
        case Purpose::new_address:
            if (accounts.Named(letter.address)) return false;
            database.Run("UPDATE accounts SET name = ?, confirmed = 1, renamed = 1 WHERE id = ?", {letter.address, letter.account});
            break;
    }
    // Whoever knew the old password, or reads the old address's mail, keeps nothing.
    accounts.EndSessions(letter.account);
    database.Run("DELETE FROM letters WHERE account = ?", {letter.account});
    return true;
}

}  // namespace server
