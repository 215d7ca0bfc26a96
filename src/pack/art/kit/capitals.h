// What the screens and the icons share.
#pragma once

#include "pack/art/kit/kit.h"

namespace art {

// screens.cpp
std::string capital(char letter);  // its rows, seven high

}  // namespace art
