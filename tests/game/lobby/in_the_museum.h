// A hero at home, and the museum below it.
#pragma once

#include "at_home.h"
#include "game/lobby/museum/aisles.h"

class InTheMuseum : public AtHome {
protected:
    static constexpr Vec2 arrival{-6, -52};

    static Ref<Object> Below(const std::string& path) { return FindOfType<CellerMuseum>()->Find(path); }
    void GoDown() {
        StandBefore("cellar/door");
        Use();
        Application::Run(.5);
    }
    // Steps until every aisle creator that is found reports createDone. It gives up after 5000
    // frames, so a stuck one can't hang the test; with no creators at all, all_of is true at once.
    static void WaitForTheAisles() {
        const auto done = [] {
            return std::ranges::all_of(FindAllOfType<CellerAisleCreator>(), [](auto aisle) { return aisle->createDone; });
        };
        for (int frame = 0; frame < 5000 && !done(); ++frame) Application::Step();
        Application::Run(.6);
    }
    // The hero stands lower than the thing by that many units of y.
    void UseAt(const Ref<Object>& thing, float below) {
        StandAt(thing->Position() - Vec2{0, below});
        Use();
    }
};
