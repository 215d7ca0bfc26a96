// The device itself, beneath Files: what is done here is done at once. Each answers false after saying in the log what went wrong.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

struct Disk {
    static std::optional<std::string> Read(const std::string& path);
    static bool Exists(const std::string& path);
    static std::string FolderOf(const std::string& path);
    static bool MakeFolder(const std::string& folder);
    static bool Write(const std::string& path, std::string_view bytes);  // beside the old file, and then over it
    static bool Fill(const std::string& path, std::string_view bytes);   // a new file, to the last byte
    static bool Move(const std::string& from, const std::string& to);    // of one device
    static bool Remove(const std::string& path);
    static bool Flush(const std::string& folder);

    // Tests stop every change here: false once the power is gone.
    static bool Powered();
    static inline thread_local bool quiet = false;  // it has been told already
};

}  // namespace engine
