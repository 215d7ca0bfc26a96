#pragma once

#include <string>

// Tells the maker about errors that were caught; this build sends nothing.
struct BuglyUtil {
    static void Init() {}
    static void ReportException(const std::string& /*name*/, const std::string& /*error*/) {}
};
