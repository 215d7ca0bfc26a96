// Files of the packer, and how it knows what changed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

std::string ReadFile(const std::string& path);                                           // raises an error if it can't
void WriteFile(const std::string& path, const std::string& bytes);                       // leaves one alone that holds just this
std::vector<std::string> FilesIn(const std::string& folder, const std::string& ending);  // in all its folders, sorted; "guns/shotguns.yaml"
std::string Fingerprint(std::string_view bytes);                                         // sixteen letters

// Of the compiled code that draws, and of that which makes sounds: what it made needs no second making. The build writes them.
extern const char drawings_fingerprint[], synthesiser_fingerprint[];
