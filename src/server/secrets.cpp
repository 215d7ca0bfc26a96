/*
 * Randomness comes from libsodium, and there are two kinds of hash: a fast one for random secrets
 * and keyed numbers, and a slow, salted one for passwords. Each path calls StartSodium before it
 * uses the library. Hashing and checking a password both hold a HashingSlot meanwhile, and the
 * slots share static counters under one mutex, so the limit holds for the whole process.
 */
#include "server/secrets.h"

#include <sodium.h>

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <span>
#include <stdexcept>
#include <thread>
#include <vector>

namespace server {

namespace {

void StartSodium() {
    static const int started = sodium_init();
    if (started < 0) throw std::runtime_error("libsodium doesn't start");
}

std::string Hex(std::span<const unsigned char> bytes) {
    // sodium_bin2hex also writes a closing zero, so 2 bytes need room for 5 chars.
    std::vector<char> hex(bytes.size() * 2 + 1);
    return sodium_bin2hex(hex.data(), hex.size(), bytes.data(), bytes.size());
}

std::vector<unsigned char> Hash(const std::string& text, const std::string& key) {
    StartSodium();
    std::vector<unsigned char> hash(crypto_generichash_BYTES);
    // A key of length 0 makes this the plain, unkeyed hash that Digest asks for.
    if (crypto_generichash(hash.data(), hash.size(), reinterpret_cast<const unsigned char*>(text.data()), text.size(),
                           reinterpret_cast<const unsigned char*>(key.data()), key.size()) != 0)
        throw std::runtime_error("the key is too long for the hash");
    return hash;
}

// Held while a password is hashed, which takes a whole processor and 64 MB: no more of them than there are processors. Whoever has an
// account finds one free, and goes before those who only want one. Of these only so many are let in that threads are left for the others.
class HashingSlot {
public:
    explicit HashingSlot(Asker asker) : owner(asker == Asker::owner) {
        std::unique_lock mine(lock);
        if (!owner && newcomers == most_newcomers) return;
        taken = true;
        ++(owner ? owners_waiting : newcomers);
        const unsigned place = owner ? 0 : last_place++;
        // With 4 processors a newcomer starts only while at least 2 slots are free, so one is left
        // for an owner. Starting a newcomer raises next_place, and the notify_all below wakes the
        // one whose turn that makes it.
        changed.wait(mine,
                     [&] { return owner ? free_slots > 0 : free_slots > kept_for_owners && owners_waiting == 0 && place == next_place; });
        owners_waiting -= owner;
        next_place += !owner;
        --free_slots;
        changed.notify_all();
    }
    ~HashingSlot() {
        // A newcomer who was turned away has raised no counter, so none may be lowered.
        if (!taken) return;
        const std::lock_guard mine(lock);
        newcomers -= !owner;
        ++free_slots;
        changed.notify_all();
    }
    HashingSlot(const HashingSlot&) = delete;
    explicit operator bool() const { return taken; }

private:
    static constexpr int most_newcomers = 32;  // half of the server's threads
    const bool owner;
    bool taken = false;
    inline static std::mutex lock;
    inline static std::condition_variable changed;
    inline static int free_slots = std::max(1, int(std::thread::hardware_concurrency())), owners_waiting = 0, newcomers = 0;
    inline static unsigned last_place = 0, next_place = 0;  // of newcomers, in their order
    inline static const int kept_for_owners = free_slots > 1;
};

}  // namespace

std::string RandomHex(int bytes) {
    StartSodium();
    std::vector<unsigned char> random(bytes);
    randombytes_buf(random.data(), random.size());
    return Hex(random);
}

std::uint32_t RandomToken() {
    StartSodium();
    return randombytes_random();
}

std::string Digest(const std::string& secret) { return Hex(Hash(secret, "")); }

std::uint32_t KeyedHash(const std::string& text, const std::string& key) {
    const std::vector<unsigned char> hash = Hash(text, key);
    // The lowest byte comes first: 01 02 00 00 gives 513. The last is cast before its shift, which
    // could reach an int's sign bit.
    const std::uint32_t number = hash[0] | hash[1] << 8 | hash[2] << 16 | std::uint32_t(hash[3]) << 24;
    return number ? number : 1;
}

// The result holds its own random salt and cost, so equal passwords give different strings, and
// PasswordMatches needn't be told about weakly.
std::optional<std::string> HashPassword(const std::string& password, bool weakly, Asker asker) {
    StartSodium();
    const HashingSlot slot(asker);
    if (!slot) return std::nullopt;
    char hash[crypto_pwhash_STRBYTES];
    if (crypto_pwhash_str(hash, password.data(), password.size(), weakly ? crypto_pwhash_OPSLIMIT_MIN : crypto_pwhash_OPSLIMIT_INTERACTIVE,
                          weakly ? crypto_pwhash_MEMLIMIT_MIN : crypto_pwhash_MEMLIMIT_INTERACTIVE) != 0)
        throw std::runtime_error("there is no memory to hash a password");
    return hash;
}

bool PasswordMatches(const std::string& password, const std::string& hash) {
    StartSodium();
    // An owner is never turned away, so the slot needs no test.
    const HashingSlot slot(Asker::owner);
    return crypto_pwhash_str_verify(hash.c_str(), password.data(), password.size()) == 0;
}

}  // namespace server
