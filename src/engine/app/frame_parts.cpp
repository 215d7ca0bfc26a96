/*
 * Lists the engine's work in a frame, each part with its World stage, a name and a function taking
 * a float. Callers get the list itself, not a copy, so their changes stay.
 */
#include "engine/core/frame_parts.h"

#include "engine/graphics/painter.h"
#include "engine/interface/fingers.h"
#include "engine/interface/layout.h"

namespace engine {

// Lets functions without parameters stand beside StepPhysics, which takes the float.
static std::function<void(float)> Plain(void (*part)()) {
    return [part](float) { part(); };
}

std::deque<FramePart>& FrameParts() {
    // Made with new and never deleted, so the list still exists while other static objects are
    // destroyed at exit.
    static std::deque<FramePart>& parts = *new std::deque<FramePart>{
        {World::input, "what was done aside", Plain(TakeBackWork)},
        {World::input, "input", Plain(GatherInput)},
        {World::input, "the interface", Plain(Fingers::Step)},
        {World::input, "the network", Plain(ReceiveMessages)},
        {World::physics, "physics", StepPhysics},
        {World::animation, "animators", Plain(PlayAnimators)},
        {World::layout, "the layout", Plain(Layout::Refresh)},
        {World::layout, "the network", Plain(DeliverOwnMessages)},
        {World::draw, "drawing", Plain(Painter::Step)},
        {World::frame_end, "the layout", Plain(Layout::Outdate)},
        {World::frame_end, "physics", Plain(TellOfExits)},
        {World::frame_end, "sound", Plain(KeepSoundGoing)},
        {World::frame_end, "the network", Plain(SendMessages)},
    };
    return parts;
}

}  // namespace engine
