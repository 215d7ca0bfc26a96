// Small things about texts.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

std::string LowerCase(std::string_view text);  // of plain letters
std::vector<std::string> Split(std::string_view text, char at);
std::string Trimmed(std::string_view text);
std::string WithoutPrefix(std::string_view text, std::string_view prefix);  // as it is, if it doesn't begin so
std::optional<int> WholeNumber(std::string_view text);                      // none unless all of it is one
bool PlainName(std::string_view name);                                      // letters, digits, "_" and "-": safe as a step of a path
bool SameIgnoringCase(std::string_view a, std::string_view b);
bool ReadBool(std::string_view text, bool otherwise = false);  // "True", "false": in any letter case
std::string BoolText(bool value);                              // "True" or "False"

// Some hashes, escapes and keys count in 16-bit units.
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);
