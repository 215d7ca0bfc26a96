// A weapon that comes as a pair already: it doubles its own attack instead of being copied into a second hand.
#pragma once

class IDoubleWeapon {
public:
    virtual ~IDoubleWeapon() = default;
    virtual void DoubleWeaponBoostStart() = 0;
    virtual void DoubleWeaponBoostEnd() = 0;
};
