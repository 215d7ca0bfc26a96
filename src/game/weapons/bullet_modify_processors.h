// Weapons whose bullets an item can't change in the ordinary way, at the moment in which they are made.
#pragma once

#include "game/game.h"

class RGWeapon;
class WIBulletModify;

class AbstractWIBulletModifyProcessor {
public:
    virtual ~AbstractWIBulletModifyProcessor() = default;
    virtual std::string WeaponType() const = 0;  // the class of weapon that it serves
    virtual void MakeEffect(Ref<WIBulletModify> bulletModify, Ref<RGWeapon> weapon) = 0;
    virtual void RemoveEffect(Ref<WIBulletModify> bulletModify, Ref<RGWeapon> weapon) = 0;
};

struct WIBulletModifyProssessor {
    static AbstractWIBulletModifyProcessor* For(const Ref<RGWeapon>& weapon);  // none for most
};
