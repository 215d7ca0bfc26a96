// A zone that makes allied shots, strikes and blasts grow.
#pragma once

#include "game/bullets/damage_carrier.h"

class ExplodeHammer;

class RGBulletModTrigger : public DamageTrigger {
public:
    bool Largable() override { return false; }  // zones don't make each other grow
    void WhenEnabled() override { ++zones; }
    void WhenDisabled() override { --zones; }
    void TriggerEnter(Ref<Collider> other) override;
    void Modify(const Ref<DamageTrigger>& damageTrigger);
    void Modify(const Ref<ExplodeHammer>& hammer);

    static bool Any() { return zones > 0; }
    // Those that something stands in from the moment it appears, and which therefore never see it enter.
    static std::vector<Ref<RGBulletModTrigger>> At(Vec2 centre, Vec2 size);

private:
    inline static int zones = 0;
};

// What such a zone may grow beside bullets.
class ICustomBulletModifier {
public:
    virtual ~ICustomBulletModifier() = default;
    virtual void Modify(int damage, float size) = 0;
    virtual bool largable() = 0;
    virtual int camp() = 0;
};
