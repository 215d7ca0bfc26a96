// The folder on a computer through which maps are handed on. Anybody may have put anything there.
#pragma once

#include <optional>
#include <string>
#include <vector>

class MapFolder {
public:
    static constexpr std::size_t most_bytes = 8 << 20;  // of one file

    explicit MapFolder(const std::string& name);  // in the files folder, where it is made if it is missing
    const std::string& Path() const { return path; }

    // Names are plain ones that end in ".dwmap"; with any other nothing succeeds.
    std::vector<std::string> List() const;
    bool Has(const std::string& name) const;
    std::optional<std::string> Read(const std::string& name) const;  // regular files only
    bool Write(const std::string& name, const std::string& text) const;
    bool Remove(const std::string& name) const;

private:
    std::string path;
};
