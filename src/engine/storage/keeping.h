// How saved files outlast accidents: one program for each folder, and a second copy of what matters.
#pragma once

#include <string>

namespace engine {

// The folder is this program's alone, until it lets go or ends in whatever way.
struct FolderClaim {
    static bool Take(const std::string& folder);  // false if another program has it
    static void Release();
};

// The same bytes once more, in a place of their own: what a file comes back from is of the same moment as all the others.
struct SecondCopy {
    static std::string Of(const std::string& path);  // where it lies
    static void Keep(const std::string& path);       // from now on each write makes one
    static bool IsKept(const std::string& path);
};

// Whence the preferences came: also whole when there were none yet; lost when what was there can't be read.
enum class PreferencesSource { whole, second_copy, lost };
PreferencesSource WherePreferencesCameFrom();

}  // namespace engine
