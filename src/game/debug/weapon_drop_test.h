#pragma once

#include "game/game.h"

class RGContainer;

// The scene "WeaponDropTest": makes a seller over and over, until a wanted weapon lies in one of his cases.
class WeaponDropTest : public Behaviour {
public:
    std::vector<std::string> bundleNames;
    Template sellMan;
    int chestLevel = 1;  // 6: the best weapons there are
    float waitTime = .05f;
    int randomMaxTimes = 200;
    std::string expectWeaponName;

    void WhenStarted() override { StartRoutine(Prepare()); }
    void UpdateWeapon();
    void StartRandom();
    bool Idle() const { return canRefresh && !isRolling; }

private:
    Routine Prepare();
    Routine Roll();
    std::vector<Ref<RGContainer>> MakeSeller();

    Ref<Object> sellManGo;
    bool canRefresh = false, isRolling = false;
};
