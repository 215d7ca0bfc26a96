#pragma once

#include "game/foundation/util/singleton.h"

// Tells the pad where to go from each control of a window, by where they lie. Call it a frame after the window has been filled.
// Without it the pad finds the nearest by itself.
class UiNavigationLibrary {
public:
    enum class PriorityType { Distance, Angle, Horizontal, Vertical };

    // maxAngle: how far a control may lie off the way, both sides together, in degrees.
    static void CalculateNavigation(const std::vector<Ref<Object>>& gameObjects, float maxAngle = 0, bool includeUnActive = false,
                                    PriorityType priority = PriorityType::Distance);
    static void CalculateNavigation(const std::vector<Ref<Selectable>>& selectables, float maxAngle = 0, bool includeUnActive = false,
                                    PriorityType priority = PriorityType::Distance);

private:
    static void Calculate(const std::vector<Ref<Selectable>>& selectables, float maxAngle, PriorityType priority);
};
