// The thread pool as a whole. Work gets there by RunAside (http.h).
#pragma once

namespace engine {

// Blocks until nothing is being done beside the game. Called before every frame, it makes a game the same on every machine.
void AwaitWorkAside();

}  // namespace engine
