// Makes the packed form of a tree, and checks every name in it against the game's classes.
#pragma once

#include <nlohmann/json.hpp>
#include <set>

#include "engine/core/data.h"
#include "pack/trees/piece.h"

struct Emitted {
    engine::Data tree;
    std::set<std::string> templates;  // that it names: their bundles are needed
};

Emitted Emit(Library& library, const Piece& piece, const std::string& name, Mistakes& mistakes);
