// Masks banned words in what players write for others, also when they are written with signs between their letters.
#pragma once

#include <map>
#include <string>
#include <vector>

struct IllegalWordDetection {
    static void Init(const std::vector<std::string>& badwords);  // once; later lists are ignored
    static std::string Filter(const std::string& text, const std::string& mask);
    static std::map<int, int> DetectIllegalWords(const std::u16string& text);  // where each begins, and how long it is, signs included
    static std::u16string OriginalToLower(std::u16string text);                // plain letters
};
struct IllegalWordUtil {
    static constexpr bool NeedDetectIllegalWord() { return true; }
};
