// Mail addresses and passwords as the player types them: which ones will do, what the device remembers, and how fast one may try.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

// The term that says what is wrong with it, or none. A new one must be short enough to be enciphered; a remembered one already is.
const char* PasswordFault(const std::string& password, bool isNew);

struct RememberedLogin {
    static std::string Account();
    static std::string Password();  // as it was last sent; empty if it can't be deciphered
    static void SetAccount(const std::string& account);
    static void Set(const std::string& account, const std::string& password);
    static void Forget() { Set("", ""); }

    static std::vector<std::string> UsedAccounts();  // the newest first
    static void AddUsedAccount(const std::string& account);
};

// Counts an attempt to log in or to register. False if it follows the ones before it too closely. `now`: in steps of 100 ns since 1970.
bool MayAttempt(std::int64_t now);
bool MayAttempt();
