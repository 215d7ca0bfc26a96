// Room on the disk for what a test writes. Whoever takes it removes it.
#pragma once

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

// A new and empty folder, another one each time.
inline std::string NewFolder(const std::string& name, const std::filesystem::path& within = std::filesystem::temp_directory_path()) {
    std::string path = within / (name + "-XXXXXX");
    if (!mkdtemp(path.data())) throw std::runtime_error(path + " can't be made");
    return path;
}

// A path that belongs to this process, the same each time. Nothing is made there.
inline std::string OwnPath(const std::string& name) {
    return std::filesystem::temp_directory_path() / (name + "-" + std::to_string(getpid()));
}
