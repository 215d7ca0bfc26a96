// Templates that a table's rows fill in.
#pragma once

#include <functional>

#include "pack/text/node.h"

// "weapon_<id>" with the row's id. Where the row has no such cell, the entry with the word in it is left out.
bool FillIn(const std::string& text, const Node& row, std::string& to);
bool FillIn(const Node& from, const Node& row, Node& to);
