// Weapons that are split otherwise than by copying each bullet.
#include "game/bullets/split/weapon_spliters.h"

#include "game/weapons/weapon.h"

// The weapon attacks faster instead.
class SpeedUpWeaponBulletSpliter : public Behaviour, public IWeaponBulletSpliter {
public:
    float speedFactor = 1;

    void StartSplit(SplitConfigGetter) override { Get<RGWeapon>()->SetWeaponSpeed(speedFactor, 0); }
    void EndSplit() override { Get<RGWeapon>()->SetWeaponSpeed(1 / speedFactor, 0); }
};

CLASS(NoneWeaponBulletSpliter, Behaviour) {}
CLASS(SpeedUpWeaponBulletSpliter, Behaviour) { FIELDS(speedFactor); }
