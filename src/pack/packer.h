// Turns what authors wrote into what the game loads.
#pragma once

#include <string>
#include <vector>

struct PackResult {
    std::vector<std::string> mistakes;  // each with file, line and a sentence
    bool changed = false;               // false: everything was there already
};

// Whatever is right is packed even if something else is wrong, so that one author's slip doesn't stop another's work.
// code: folders of sources, whose wishes for templates, terms, sounds and pictures are checked too.
PackResult Pack(const std::string& content, const std::string& out, const std::vector<std::string>& code = {});
