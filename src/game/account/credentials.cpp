#include "game/account/credentials.h"

#include <charconv>
#include <chrono>

#include "game/account/account_settings.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/startup/build_settings.h"

namespace {

constexpr StoredText default_account{"default_account"}, default_password{"default_password"}, used_accounts{"used_Accounts"};
constexpr StoredText counted_since{"LastLoginOrRegisteErrorTime"};
constexpr StoredInt attempts{"LoginOrRegisteErrCount"};

constexpr std::int64_t second = 10'000'000;

bool IsDigit(unsigned char c) { return c >= '0' && c <= '9'; }
bool IsLatin(unsigned char c) { return (c | 32) >= 'a' && (c | 32) <= 'z'; }
bool IsOfWord(unsigned char c) { return IsDigit(c) || IsLatin(c) || c == '_' || c == '-' || c > 127; }  // letters of any script
bool Run(std::string_view text, bool (*allowed)(unsigned char), std::size_t least = 1, std::size_t most = std::string::npos) {
    return text.size() >= least && text.size() <= most && std::ranges::all_of(text, allowed);
}

std::string Secret() { return BuildSettings::Key("remembered_password_key"); }

}  // namespace

// "name@a.b.org", or with a host's number: "name@[10.0.0.1]".
bool IsMailAddress(const std::string& text) {
    const std::size_t at = text.find('@');
    if (at == text.npos || !Run(text.substr(0, at), [](unsigned char c) { return IsOfWord(c) || c == '.'; })) return false;
    std::string_view host = std::string_view(text).substr(at + 1);
    const bool numbered = host.starts_with('[');
    host.remove_prefix(numbered);
    host.remove_suffix(host.ends_with(']'));

    int labels = 0;
    for (std::size_t dot; (dot = host.find('.')) != host.npos; host.remove_prefix(dot + 1), ++labels)
        if (!(numbered ? Run(host.substr(0, dot), IsDigit, 1, 3) : Run(host.substr(0, dot), IsOfWord))) return false;
    return (numbered ? labels == 3 : labels > 0) && (Run(host, IsLatin, 2, 4) || Run(host, IsDigit, 1, 3));
}

const char* PasswordFault(const std::string& password, bool isNew) {
    const std::size_t letters = ToUtf16(password).size();
    if (password.find(' ') != password.npos) return "accout/password_invalid";
    if (letters < 6) return "accout/pass_short";
    return isNew && letters > 31 ? "account/pass_long" : nullptr;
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
    default_password = password.empty() ? "" : CryptUtil::EncryptDES(password, Secret());
    PlayerSaveData::Save();
}

std::vector<std::string> RememberedLogin::UsedAccounts() {
    std::vector<std::string> accounts = Split(std::string(used_accounts), ',');
    std::erase(accounts, "");
    return accounts;
}

void RememberedLogin::AddUsedAccount(const std::string& account) {
    std::string list = account;
    for (const std::string& older : UsedAccounts())
        if (older != account) list += "," + older;
    used_accounts = list;
}

bool MayAttempt(std::int64_t now) {
    const EmailUrl& settings = EmailUrl::emailUrl();
    if (!settings.isCheckFrequentClick) return true;
    const std::string stored = counted_since;
    std::int64_t since = -1;
    std::from_chars(stored.data(), stored.data() + stored.size(), since);
    const bool counting = since >= 0 && since <= now && now - since < 60 * second;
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
