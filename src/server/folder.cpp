/*
 * Reads and writes the files in the server's folder and keeps a second server out of it. WriteFile
 * replaces a file in one step, and the keys, the client's settings and the installed content all
 * go through it. Install fills the public folder from the packed build; Read and List serve from
 * it, and both let Find turn a requested name into a path first. The lock has to be taken before
 * the keys are read or made, which Context ensures by the order of its members.
 */
#include "server/folder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>

#include "protocol/rsa_util.h"
#include "server/secrets.h"

namespace server {

namespace {

// Gives sorted paths relative to the folder, with "/" between the steps. A folder that can't be
// opened gives an empty list, because the error goes into the code and the iterator starts at its
// end.
std::vector<std::string> FilesBelow(const fs::path& folder) {
    std::vector<std::string> names;
    std::error_code missing;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, missing))
        if (entry.is_regular_file() && !entry.is_symlink()) names.push_back(entry.path().lexically_relative(folder).generic_string());
    std::ranges::sort(names);
    return names;
}

// Authors write the server's usual address into its documents.
std::string WithAddress(std::string text, const Address& address) {
    const std::string usual = "http://127.0.0.1:7030", real = address.Url();
    // The search goes on behind the inserted text. If the real address is the usual one, searching
    // from the same place again would never end.
    for (std::size_t at = 0; (at = text.find(usual, at)) != text.npos; at += real.size()) text.replace(at, usual.size(), real);
    return text;
}

}  // namespace

// Nothing comes back for a folder, a missing file or one that can't be opened; an empty file gives
// an empty text. Callers can tell the two apart.
std::optional<std::string> ReadFile(const fs::path& file) {
    std::error_code missing;
    if (!fs::is_regular_file(file, missing)) return std::nullopt;
    std::ifstream stream(file, std::ios::binary);
    if (!stream) return std::nullopt;
    std::ostringstream bytes;
    bytes << stream.rdbuf();
    return std::move(bytes).str();
}

void WriteFile(const fs::path& file, const std::string& bytes) {
    // An unchanged file isn't touched. A missing one never compares equal, so it is written even
    // if it is to be empty.
    if (ReadFile(file) == bytes) return;
    fs::create_directories(file.parent_path());
    // The fresh file lies beside the old one, because a rename works only within one file system.
    // It replaces the old file at once: a reader finds either the old bytes or the new ones.
    const fs::path fresh = file.string() + ".new";
    std::FILE* stream = std::fopen(fresh.c_str(), "wb");
    // The chain stops at the first failure. fsync comes before the rename, so that a power cut
    // doesn't leave the final name on bytes that never reached the disk.
    const bool written = stream && std::fwrite(bytes.data(), 1, bytes.size(), stream) == bytes.size() && std::fflush(stream) == 0 &&
                         fsync(fileno(stream)) == 0;
    if (stream) std::fclose(stream);
    if (!written) throw std::runtime_error(file.string() + " can't be written");
    fs::rename(fresh, file);
}

FolderLock::FolderLock(const fs::path& folder) {
    fs::create_directories(folder);
    // The lock hangs on the open folder, and the kernel drops it when the process ends, however it
    // ends. O_CLOEXEC keeps a program started from here from inheriting it.
    handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Some network drives know no locks: that is no other server.
    if (flock(handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    // The destructor won't run after the throw, so the handle is closed here.
    close(handle);
    throw std::runtime_error("another server keeps its accounts in " + folder.string());
}

FolderLock::~FolderLock() { close(handle); }

// Keys are made only if the file is missing. New ones would part the server from the settings that
// players already have, and stored hashes of identity numbers would match nothing.
Keys Keys::Of(const fs::path& folder) {
    const fs::path file = folder / "keys.json";
    if (!fs::exists(file)) {
        const RSAUtil::KeyPair pair = RSAUtil::MakeKeys();
        const nlohmann::json made = {{"public_key", pair.public_key},
                                     {"private_key", pair.private_key},
                                     {"salt", RandomHex(7).substr(0, 13)},
                                     {"identity_key", RandomHex(32)}};
        WriteFile(file, made.dump(4) + "\n");
    }
    // A parser's message would quote the keys.
    const nlohmann::json kept = nlohmann::json::parse(ReadFile(file).value_or(""), nullptr, false);
    // With exceptions turned off, text that isn't JSON parses to a discarded value, which is no
    // object either. A key that is absent raises an error below, in at().
    if (!kept.is_object()) throw std::runtime_error(file.string() + " is damaged");
    return {kept.at("public_key"), kept.at("private_key"), kept.at("salt"), kept.at("identity_key")};
}

// All of the game's hosts and sites lead to this one server. Of the keys, only the public one and
// the salt go into this file.
void WriteClientSettings(const fs::path& file, const Address& address, const Keys& keys) {
    nlohmann::json settings = {{"login_port", address.port},
                               {"file_server_port", address.port},
                               {"file_url", address.Url() + "/patch/"},
                               {"login_public_key", keys.public_key},
                               {"sign_salt", keys.salt}};
    for (const char* host : {"login_host_south", "login_host_north", "login_host_middle_east", "login_host_local", "file_server",
                             "debug_file_server", "bazaar_file_server"})
        settings[host] = address.host;
    for (const char* site : {"web_site", "privacy_site", "publisher_privacy_site", "search_site"}) settings[site] = address.Url();
    settings["policy_page"] = address.Url() + "/play-limits/";
    WriteFile(file, settings.dump(4) + "\n");
}

void PublicFiles::Install(const fs::path& packed, const Address& address, bool limits) const {
    constexpr std::string_view only_with_limits = "with_limits/";
    if (!fs::is_directory(packed)) throw std::runtime_error(packed.string() + " isn't there: the content must be packed first");
    // "with_limits/a/b.json" is installed as "a/b.json" if limits are on; otherwise "a/b.json" is
    // removed, in case an earlier start put it there. Only .json files have their address
    // replaced, so other bytes stay as they were packed. Files in the root that the build doesn't
    // name are left alone.
    for (const std::string& name : FilesBelow(packed)) {
        const bool for_limits = name.starts_with(only_with_limits);
        const fs::path copy = root / name.substr(for_limits ? only_with_limits.size() : 0);
        if (for_limits && !limits)
            fs::remove(copy);
        else if (const std::optional<std::string> bytes = ReadFile(packed / name))
            WriteFile(copy, name.ends_with(".json") ? WithAddress(*bytes, address) : *bytes);
    }
}

std::optional<fs::path> PublicFiles::Find(const std::string& name) const {
    // As unsigned, the bytes of UTF-8 letters are above the space; as signed chars they would be
    // negative and count as control characters.
    if (name.empty() || std::ranges::any_of(name, [](unsigned char c) { return c < ' ' || c == '\\'; })) return std::nullopt;
    fs::path path = root;
    std::istringstream steps(name);
    // Every step is checked before the next is added, so a link in the middle of the path is found
    // too. "/a" and "a//b" have an empty step and are refused, while "A/" passes, since getline
    // gives nothing after a final slash. A path that doesn't exist is still returned: reading it
    // then finds no file.
    for (std::string step; std::getline(steps, step, '/');) {
        if (step.empty() || step == "." || step == "..") return std::nullopt;
        path /= step;
        std::error_code missing;
        if (fs::is_symlink(path, missing)) return std::nullopt;
    }
    return path;
}

std::optional<std::string> PublicFiles::Read(const std::string& name) const {
    const std::optional<fs::path> file = Find(name);
    return file ? ReadFile(*file) : std::nullopt;
}

std::vector<std::string> PublicFiles::List(const std::string& folder) const {
    const std::optional<fs::path> found = Find(folder);
    if (!found) return {};
    std::vector<std::string> names = FilesBelow(*found);
    // Puts the asked folder back in front, so that each name can be given to Read as it is.
    for (std::string& name : names) name = (fs::path(folder) / name).generic_string();
    return names;
}

}  // namespace server
