// The server's folder: its keys, the file that tells a game where the server is, and the files that it hands out.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace server {

namespace fs = std::filesystem;

std::optional<std::string> ReadFile(const fs::path& file);
void WriteFile(const fs::path& file, const std::string& bytes);  // whole or not at all; raises an error

// Held while a server works with a folder. Raises an error if another one does; a dead server holds nothing.
class FolderLock {
public:
    explicit FolderLock(const fs::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

private:
    int handle;
};

// Made at the first start, and kept in keys.json.
struct Keys {
    std::string public_key, private_key;  // RSA
    std::string salt;                     // of the sign; every player has it
    std::string identity_key;             // keys the hash of identity numbers

    static Keys Of(const fs::path& folder);
};

struct Address {
    std::string host;  // as in a URL: "[::1]"
    int port = 0;
    std::string Text() const { return host + ":" + std::to_string(port); }
    std::string Url() const { return "http://" + Text(); }
};

void WriteClientSettings(const fs::path& file, const Address& address, const Keys& keys);

// What lies below DIR/files. No name leads out of it, and links aren't followed.
class PublicFiles {
public:
    explicit PublicFiles(fs::path root) : root(std::move(root)) {}

    // Copies the build's files over those of the same names; those of with_limits/ are copied or taken away.
    void Install(const fs::path& packed, const Address& address, bool limits) const;
    std::optional<std::string> Read(const std::string& name) const;
    std::vector<std::string> List(const std::string& folder) const;  // "A/" gives "A/b/c.json"

private:
    std::optional<fs::path> Find(const std::string& name) const;
    fs::path root;
};

}  // namespace server
