// All that runs beside the game, as a whole. Work gets there by RunAside and Send (http.h).
#pragma once

namespace engine {

// Blocks until nothing is being done beside the game. Called before every frame, it makes a game the same on every machine.
void AwaitWorkAside();

// For a game without a screen, whose clock outruns every server: it says itself how long answers take.
struct HeldAnswers {
    static void Begin();    // from now on no answer to Send comes by itself
    static void Deliver();  // blocks until all are there; they come in the next frame, in the order of their requests
};

// What the seconds of all requests are multiplied with. A test's server runs beside it: on a busy machine it is slow, and not gone.
void SetPatience(float times);

}  // namespace engine
