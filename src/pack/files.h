// Files of the packer, and how it knows what changed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

std::string ReadFile(const std::string& path);                                           // raises an error if it can't
void WriteFile(const std::string& path, const std::string& bytes);                       // leaves one alone that holds just this
std::vector<std::string> FilesIn(const std::string& folder, const std::string& ending);  // in all its folders, sorted; "guns/shotguns.yaml"
std::string Fingerprint(std::string_view bytes);                                         // sixteen letters

// Of the packer's own code in such a folder beside it: what that made needs no second making. "" while it is newer than the program.
std::string CodeFingerprint(const std::string& folder);
