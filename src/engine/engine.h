// Everything the game is written against.
#pragma once

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/app/application.h"
#include "engine/content/content.h"
#include "engine/core/behaviour.h"
#include "engine/core/event.h"
#include "engine/core/log.h"
#include "engine/core/ordered_map.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/renderers.h"
#include "engine/input/input.h"
#include "engine/interface/widgets.h"
#include "engine/net/http.h"
#include "engine/physics/physics.h"
#include "engine/sound/sound.h"
#include "engine/storage/storage.h"
