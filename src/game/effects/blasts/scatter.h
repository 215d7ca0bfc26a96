// What doesn't fly can't be split into a fan: its copies land around it, one after the other.
#pragma once

#include <functional>

#include "game/game.h"

class DamageCarrier;

// Moves it somewhere within that many units. The place is drawn from its weapon's stream, so that all players see it alike.
void Scatter(const Ref<DamageCarrier>& carrier, float radius);

// Hides the object now and shows it after that time. Then `then` runs, if the object is still there.
void AppearLater(const Ref<Object>& object, float seconds, std::function<void()> then = {});
// The same, after which its parts begin as if it had just been taken from the pool.
void BeginLater(const Ref<Object>& object, float seconds);
