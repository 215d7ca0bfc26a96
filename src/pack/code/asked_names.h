// The templates, terms, sounds and pictures that code asks for by name, and the methods that it calls later.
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
    enum Kind {
        thing,  // a template, a document or a material
        term,
        sound,
        picture,
        method,         // of the behaviour that has it called
        others_method,  // x->CallLater("Burst"): nobody knows here what x is
    };
    std::string file;
    int line = 0;
    Kind kind = thing;
    std::string name;
    bool only_beginning = false;  // "coin_" + number
    std::string owner;            // the class that asks

    auto operator<=>(const AskedName&) const = default;
};

std::set<AskedName> AskedNames(const std::vector<Source>& sources);
