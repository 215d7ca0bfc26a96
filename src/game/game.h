// Every file of the game begins with this.
#pragma once

#include "engine/engine.h"
#include "game/foundation/layers.h"

using namespace engine;
