/*
 * Finds the one thing that a clip's track changes, writes values into it and puts the old one
 * back. Find has to come first: Get and both Set methods work on the object, component and field
 * pointer that it stores, and do nothing while what they need is missing. Keep reads through Get
 * into `before`, and Restore sends that back through the Set that fits the kind. Places, angles
 * and flags go through methods of the object or component, pictures and colours straight into the
 * component's memory.
 */
#include "engine/animation/pose.h"

#include "engine/core/log.h"

namespace engine {

namespace {

// The first component that has such a field: pictures in the world and on a canvas alike.
template <class T> void* FindField(const Object& object, const char* name, Ref<Component>& component) {
    for (Component* c : object.Components()) {
        const ClassInfo& info = c->Class();
        void* self = info.from_component(c);
        const Field* field = info.FindField(name, self);
        // Name and type must both fit: a component whose "colour" is of another type is passed
        // over and the next one tried.
        if (!field || field->type->type != typeid(T)) continue;
        component = c;
        return field->at(self);
    }
    return nullptr;
}

}  // namespace

void Posed::Find(const Ref<Object>& animated, const ClipTarget& target, const std::string& controller) {
    kind = target.kind;
    const bool needs_component =
        kind == ClipTarget::sprite || kind == ClipTarget::colour || kind == ClipTarget::alpha || kind == ClipTarget::enabled;
    // What was found is kept, so a repeated Find searches only while something is missing. The
    // path isn't compared, so one Posed has to stay with one target.
    if (object && (!needs_component || component)) return;
    object = target.path.empty() ? animated : animated->Find(target.path);
    if (object) {
        if (kind == ClipTarget::sprite)
            field = FindField<Sprite>(*object, "sprite", component);
        else if (kind == ClipTarget::colour || kind == ClipTarget::alpha)
            field = FindField<Colour>(*object, "colour", component);
        else if (kind == ClipTarget::enabled)
            component = object->Get(target.component);
    }
    if (!object || (needs_component && !component))
        LogOnce(LogKind::warning, "The clips of " + controller + " find nothing to change at \"" + target.path + "\" of " + animated->name);
}

// Fills only what the kind uses: an angle goes into numbers[0] alone, a picture into `sprite`.
// Flags become 0 or 1, which Set turns back into the same flag.
bool Posed::Get(Value& value) const {
    if (!object) return false;
    float(&v)[4] = value.numbers;
    switch (kind) {
        case ClipTarget::position: v[0] = object->LocalPosition().x, v[1] = object->LocalPosition().y; return true;
        case ClipTarget::scale: v[0] = object->LocalScale().x, v[1] = object->LocalScale().y; return true;
        case ClipTarget::angle: v[0] = object->LocalAngle(); return true;
        case ClipTarget::flip: v[0] = object->LocalRotation().flip; return true;
        case ClipTarget::active: v[0] = object->ActiveSelf(); return true;
        default: break;
    }
    if (!component) return false;
    if (kind == ClipTarget::enabled)
        v[0] = component->Enabled();
    else if (kind == ClipTarget::sprite)
        value.sprite = *static_cast<Sprite*>(field);
    else if (kind == ClipTarget::alpha)
        v[0] = static_cast<Colour*>(field)->a;
    else {
        const Colour& colour = *static_cast<Colour*>(field);
        v[0] = colour.r, v[1] = colour.g, v[2] = colour.b, v[3] = colour.a;
    }
    return true;
}

void Posed::Keep() {
    Get(before);
    changed = true;
}
void Posed::Restore() {
    if (!changed) return;
    changed = false;
    if (kind == ClipTarget::sprite)
        Set(before.sprite);
    else
        Set(before.numbers);
}

void Posed::Set(const float (&v)[4]) {
    if (!object) return;
    switch (kind) {
        case ClipTarget::position:
            if (object->LocalPosition() != Vec2{v[0], v[1]}) object->SetLocalPosition({v[0], v[1]});
            return;
        case ClipTarget::scale:
            if (object->LocalScale() != Vec2{v[0], v[1]}) object->SetLocalScale({v[0], v[1]});
            return;
        case ClipTarget::angle:
            // Normalised first, so that a key at 370 degrees is compared as an angle within one
            // turn.
            if (object->LocalAngle() != Normalize360(v[0])) object->SetLocalAngle(v[0]);
            return;
        case ClipTarget::flip: object->SetLocalFlip(v[0] > .5f); return;
        case ClipTarget::active:
            // On means above .5: a value gliding from 0 to 1 switches just past the middle.
            if (object->ActiveSelf() != (v[0] > .5f)) object->SetActive(v[0] > .5f);
            return;
        default: break;
    }
    if (!component) return;
    if (kind == ClipTarget::enabled)
        component->SetEnabled(v[0] > .5f);
    else if (kind == ClipTarget::alpha)
        static_cast<Colour*>(field)->a = v[0];
    else if (kind == ClipTarget::colour)
        *static_cast<Colour*>(field) = {v[0], v[1], v[2], v[3]};
}
// Only for a target of kind sprite, since the cast relies on Find having stored a Sprite's place.
void Posed::Set(const Sprite& sprite) {
    if (component) *static_cast<Sprite*>(field) = sprite;
}

}  // namespace engine
