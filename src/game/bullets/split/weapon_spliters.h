// The splitter that weapons talk to; the others are only parts of templates, and stand in the .cpp.
#pragma once

#include "game/bullets/split/bullet_split.h"

// Marks a weapon whose shots are never split.
class NoneWeaponBulletSpliter : public Behaviour, public IWeaponBulletSpliter {
public:
    void StartSplit(SplitConfigGetter) override {}
    void EndSplit() override {}
};
