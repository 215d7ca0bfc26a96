// Every file of the game begins with this.
#pragma once

#include "engine/engine.h"

using namespace engine;
