// What each stage of the frame does, part by part. The engine's own parts stand in app/frame_parts.cpp, in their order; what comes by
// World::At follows them.
#pragma once

#include <deque>

#include "engine/core/scene.h"

namespace engine {

struct FramePart {
    World::Stage stage;
    const char* name;  // for the log
    std::function<void(float seconds)> run;
};
std::deque<FramePart>& FrameParts();

// Those that have no class to stand in, or whose headers don't go together.
void TakeBackWork();              // net/threads.cpp
void GatherInput();               // input/input.cpp
void ReceiveMessages();           // net/network.cpp
void DeliverOwnMessages();        // net/network.cpp
void SendMessages();              // net/network.cpp
void RememberPlaces();            // physics/on_the_way.cpp: before each physics step
void StepPhysics(float seconds);  // physics/world.cpp
void TellOfExits();               // physics/world.cpp
void PlayAnimators();             // animation/animator.cpp
void KeepSoundGoing();            // sound/sound.cpp

}  // namespace engine
