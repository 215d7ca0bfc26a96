// A circle on the floor whose ring closes. When it has, the local hero had better stand in it, or in one of the others.
#pragma once

#include "game/game.h"

class RGController;

class SafeArea : public Behaviour {
public:
    bool invers = false;                                         // it punishes those inside instead
    float delay_end_time = 4;                                    // seconds until it closes
    std::vector<Colour> life_color;                              // of the ring, evenly over that time
    std::function<void(Ref<RGController>)> SafeAreaEndCallback;  // for a hero who fails

    static std::vector<Ref<SafeArea>>& SafeAreaList();  // all that live

    void WhenStarted() override;

private:
    Routine CountDown();
    Colour ColourAt(float share) const;
    void TestHero();
};
