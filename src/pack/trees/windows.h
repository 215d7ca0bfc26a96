// Windows and what stands in them, one line each.
#pragma once

#include "pack/trees/piece.h"

// "gold_button bottom right -24,24 214x52 | ui/buy > Shop.Buy(1)": a ready-made kind, its place, the term (or a text in quotes, or a
// picture), and the method that answers it.
void ApplyWindowLine(const Library& library, const Node& line, const std::string& name, Piece& to);
