/*
 * Judges typed passwords, keeps the login on the device and slows down repeated attempts. What it
 * remembers lies in stored values, not in variables of its own: the password enciphered, the
 * account names as plain text. MayAttempt takes its limits from EmailUrl and both tests and
 * records an attempt, so it must be called just once for each.
 */
#include "game/account/credentials.h"

#include <charconv>
#include <chrono>

#include "game/account/account_settings.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/language/text_util.h"
#include "protocol/password.h"

namespace {

constexpr StoredText default_account{"default_account"}, default_password{"default_password"}, used_accounts{"used_Accounts"};
constexpr StoredText counted_since{"LastLoginOrRegisteErrorTime"};
constexpr StoredInt attempts{"LoginOrRegisteErrCount"};

constexpr std::int64_t second = 10'000'000;

std::string Secret() { return BuildSettings::Key("remembered_password_key"); }

}  // namespace

const char* PasswordFault(const std::string& password, bool isNew) {
    switch (FlawOf(password)) {
        case PasswordFlaw::blank: return "accout/password_invalid";
        case PasswordFlaw::too_short: return "accout/pass_short";
        case PasswordFlaw::too_long: return isNew ? "account/pass_long" : nullptr;
        case PasswordFlaw::none: break;
    }
    return nullptr;
}

std::string RememberedLogin::Account() { return default_account; }
void RememberedLogin::SetAccount(const std::string& account) { default_account = account; }

std::string RememberedLogin::Password() {
    const std::string stored = default_password;
    try {
        return stored.empty() ? "" : CryptUtil::DecryptDES(stored, Secret());
    } catch (const std::exception&) { return {}; }
}

void RememberedLogin::Set(const std::string& account, const std::string& password) {
    SetAccount(account);
    // An empty password is stored empty, which Password recognises without deciphering.
    default_password = password.empty() ? "" : CryptUtil::EncryptDES(password, Secret());
    PlayerSaveData::Save();
}

std::vector<std::string> RememberedLogin::UsedAccounts() {
    std::vector<std::string> accounts = Split(std::string(used_accounts), ',');
    std::erase(accounts, "");
    return accounts;
}

void RememberedLogin::AddUsedAccount(const std::string& account) {
    // The account moves to the front and its older mention is left out. Commas join the list, so a
    // name must not hold one.
    std::string list = account;
    for (const std::string& older : UsedAccounts())
        if (older != account) list += "," + older;
    used_accounts = list;
}

bool MayAttempt(std::int64_t now) {
    const EmailUrl& settings = EmailUrl::emailUrl();
    if (!settings.isCheckFrequentClick) return true;
    const std::string stored = counted_since;
    // Stays -1 if the stored text is no number, which counts as no earlier attempt.
    std::int64_t since = -1;
    std::from_chars(stored.data(), stored.data() + stored.size(), since);
    // A start that lies in the future, as after the clock was set back, is ignored, and so is one
    // a minute old.
    const bool counting = since >= 0 && since <= now && now - since < 60 * second;
    // With a count of 3 and both times at 5 seconds, `locking` is 2. Attempts at 100, 101 and 102
    // s pass and leave `attempts` at 0, 1 and 2; the last moves counted_since to 102. One at 103
    // is refused, and at 107 counting starts again from 0.
    const int locking = settings.checkLockCount - 1;

    if (counting && attempts >= locking && (now - since) / second < settings.freezeTime) return false;
    const bool rapid = counting && attempts < locking && now - since <= settings.checkLockTimeDistance * second;
    attempts = rapid ? attempts + 1 : 0;
    if (!rapid || attempts >= locking) counted_since = std::to_string(now);
    return true;
}

bool MayAttempt() {
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, second>>;
    return MayAttempt(std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch()).count());
}
