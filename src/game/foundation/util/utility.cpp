/*
 * Gives the clock's time as one number of milliseconds and takes MD5 hashes of a text or of a
 * file's whole contents, read into memory first.
 */
#include "game/foundation/util/utility.h"

#include "game/foundation/io/crypt_util.h"
#include "game/foundation/util/date_time.h"

std::int64_t Utility::GetTimeNow() {
    const DateTime now = DateTime::Now();
    return now.Seconds() * 1000 + now.millisecond;
}

std::string Utility::GetMD5HashFromFile(const std::string& fileName) {
    const std::optional<std::string> bytes = Files::Read(fileName);
    return bytes ? CryptUtil::GetMD5(*bytes) : "";
}
std::string Utility::GetMD5HashFromString(const std::string& text) { return CryptUtil::GetMD5(text); }
