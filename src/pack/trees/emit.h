// Makes the packed form of a tree, and checks every name in it against the game's classes.
#pragma once

#include <nlohmann/json.hpp>
#include <set>

#include "engine/core/class.h"
#include "engine/core/data.h"
#include "pack/trees/piece.h"

// A field that names an object, to be looked at once the object is made.
struct ReferenceCheck {
    std::string in, path;  // a template, and the child in it that has the component
    int component;
    std::string field;
    engine::Data written;
    Where where;
};

struct Emitted {
    engine::Data tree;
    std::set<std::string> templates;  // that it names: their bundles are needed
    std::vector<ReferenceCheck> references;
};

Emitted Emit(Library& library, const Piece& piece, const std::string& name, Mistakes& mistakes);

// What to say about a method that the class hasn't.
std::string NoMethod(const engine::ClassInfo& info, const std::string& wrong);

// A name that was written but is gone once it was read: nothing is called so.
std::string Lost(const engine::Data& written, const engine::Data& read);

// What the engine has to complain about meanwhile.
class Ear {
public:
    Ear();
    ~Ear();
    std::string heard;

private:
    int number;
};
