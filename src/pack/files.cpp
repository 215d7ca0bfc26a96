/*
 * Reads, writes, lists and fingerprints files for the packer. Writing compares first and replaces
 * a file by renaming a finished one, so that unchanged files keep their times.
 */
#include "pack/files.h"

#include <algorithm>
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

std::string ReadFile(const std::string& path) {
    std::ifstream in(path, std::ios::binary);
    std::ostringstream all;
    all << in.rdbuf();
    // Only the input is asked: an empty file sets the fail bit of `all`, yet is read rightly as no
    // bytes.
    if (!in) throw std::runtime_error(path + " can't be read.");
    return std::move(all).str();
}

void WriteFile(const std::string& path, const std::string& bytes) {
    std::error_code none;
    // The size is compared first, so that a file is read only if it may be equal. A missing one
    // sets `none` and is written.
    if (fs::file_size(path, none) == bytes.size() && !none && ReadFile(path) == bytes) return;
    fs::create_directories(fs::absolute(path).parent_path());
    const std::string fresh = path + ".new";
    std::ofstream out(fresh, std::ios::binary);
    out << bytes;
    if (!out.flush()) throw std::runtime_error(path + " can't be written.");
    out.close();
    fs::rename(fresh, path);  // a game that runs keeps the old one
}

std::vector<std::string> FilesIn(const std::string& folder, const std::string& ending) {
    std::vector<std::string> found;
    if (fs::is_directory(folder))
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file() && entry.path().string().ends_with(ending))
                found.push_back(entry.path().lexically_relative(folder).string());
    // Folders are walked in no certain order; sorting makes the results the same everywhere.
    std::sort(found.begin(), found.end());
    return found;
}

std::string Fingerprint(std::string_view bytes) {
    std::uint64_t hash = 14695981039346656037u;
    // Without the cast a char above 127 could be negative and would change the upper bits too.
    for (const char c : bytes) hash = (hash ^ std::uint8_t(c)) * 1099511628211u;
    std::string text(16, '0');
    // Filled from the right, four bits a letter, so zeros in front stay: a hash of 47 ends in
    // "002f".
    for (auto letter = text.rbegin(); letter != text.rend(); ++letter, hash >>= 4) *letter = "0123456789abcdef"[hash & 15];
    return text;
}
