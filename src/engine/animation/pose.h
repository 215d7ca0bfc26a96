// One thing on one child that clips change, and how it was before they did.
#pragma once

#include "engine/animation/controller.h"
#include "engine/core/object.h"
#include "engine/graphics/assets.h"

namespace engine {

class Posed {
public:
    bool changed = false;  // by the clip that plays

    void Find(const Ref<Object>& animated, const ClipTarget& target, const std::string& controller);
    void Keep();     // remembers how it is
    void Restore();  // as it was kept
    void Set(const float (&value)[4]);
    void Set(const Sprite& sprite);

private:
    struct Value {
        float numbers[4] = {0, 0, 0, 1};
        Sprite sprite;
    };
    bool Get(Value& value) const;

    ClipTarget::Kind kind = ClipTarget::position;
    Ref<Object> object;
    Ref<Component> component;  // whose field or flag it is
    void* field = nullptr;     // a Sprite or a Colour
    Value before;
};

}  // namespace engine
