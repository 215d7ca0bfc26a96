// Who answers fingers, keys and the pad: the interface first, then colliders in the world.
#pragma once

#include <functional>
#include <vector>

#include "engine/input/input.h"
#include "engine/interface/widgets.h"

namespace engine {

class Fingers {
public:
    enum Way { by_finger, by_code, by_keys };
    static void Choose(Selectable* selectable, Way way);  // none for nobody
    static Ref<Selectable> Chosen();
    static Way ChosenBy();
    static bool Holds(int finger);
    static void Step();  // once a frame, after the input

    // Where keys begin, and what they may press. Whatever opens only says which of its controls are `first`: the last of those counts.
    static void BeginIn(const Ref<Object>& opened);  // with none that says so, nothing is chosen until keys push
    // For what changes while it is open, or lies in layers: keys stay where the player has led them, or else begin anew.
    static void StayIn(const Ref<Object>& changed);
    static bool AtBeginning();           // nobody has led them on since they began by themselves
    static Ref<Selectable> ForSubmit();  // what that key taps now; none where a finger has been last
    static bool Submitted();             // it has done so in this frame
    // What lies over everything else, or none: there keys begin. The game sets it, for only the game knows what a window is.
    static inline Ref<Object> (*uppermost)() = nullptr;

private:
    struct Held;
    static std::vector<Held>& All();
    static void Begin(const Touch& touch);
    static void Move(Held& held, Vec2 at);
    static void End(Held& held, Vec2 at, bool cancelled);
    static void Press(Held& held, Ref<Selectable> selectable, Vec2 at);
    static void Keys();
};

// Nothing else lies over it, and whatever scrolls can bring it into view.
bool Reachable(const Selectable& selectable);
Ref<Selectable> Neighbour(const Selectable& from, Vec2 direction);  // the nearest that way

}  // namespace engine
