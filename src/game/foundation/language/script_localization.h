// What the player reads: terms, in the language of the moment.
#pragma once

#include <string>

struct ScriptLocalization {
    static std::string Get(const std::string& Term, const std::string& defaultStr = {});  // with line breaks
    static std::string GetCN(const std::string& Term);                                    // in Chinese, as the makers read it
};
