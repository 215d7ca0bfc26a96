// Looks at the packed content as the game will see it.
#pragma once

#include <functional>

#include "pack/trees/emit.h"

// Loads everything, makes every template, and runs the checks of all families. where: of a template, a document, or one of its rows (-1:
// none)
void CheckPacked(const std::vector<std::string>& bundles, const std::vector<ReferenceCheck>& references,
                 const std::function<Where(const std::string& asset, int row)>& where, Mistakes& mistakes);
