/*
 * Declares class information for Component, without a base, and for Behaviour beneath it.
 */
#include "engine/core/behaviour.h"

namespace engine {

CLASS(Component, void) {}
CLASS(Behaviour, Component) {}

}  // namespace engine
