// The templates, terms, sounds and pictures that code asks for by name.
//
// A name is followed back from the engine's own look-ups: through both arms of a `?:`, through variables, constants and lists, and
// through every function that hands a parameter on, so `Say("shop/thanks")` counts without anybody listing `Say`.
#pragma once

#include <compare>
#include <set>
#include <string>
#include <vector>

#include "pack/code/source.h"

struct AskedName {
    enum Kind { thing, term, sound, picture };  // a thing is a template, a document or a material
    std::string file;
    int line = 0;
    Kind kind = thing;
    std::string name;
    bool only_beginning = false;  // "coin_" + number

    auto operator<=>(const AskedName&) const = default;
};

std::set<AskedName> AskedNames(const std::vector<Source>& sources);
