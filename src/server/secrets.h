// Random values, and the hashes that are kept in place of secrets.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace server {

std::string RandomHex(int bytes);
std::uint32_t RandomToken();
std::string Digest(const std::string& secret);  // of a cookie or a link, which is too random to be guessed from it
std::uint32_t KeyedHash(const std::string& text, const std::string& key);  // never 0

// Slow on purpose, and they may wait for a processor: call them where nobody is held up (Database::Aside).
enum class Asker { newcomer, owner };  // of an account: owners go first, and are never sent away
std::optional<std::string> HashPassword(const std::string& password, bool weakly, Asker asker);  // none if too many wait already
bool PasswordMatches(const std::string& password, const std::string& hash);

}  // namespace server
