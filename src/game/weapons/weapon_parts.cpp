// Small parts that sit beside a weapon.
#include "game/weapons/weapon_state_listener.h"

// Marks the weapons that count as water for the feat of winning with one.
class WaterWeaponFlag : public Behaviour {};

// A sword in pieces, which drift about their places.
class ThreePartSward : public Behaviour {
public:
    Ref<Object> sward1, sward2, sward3, sward4;
    int duration = 10;  // seconds of one round
    int virbot = 1;     // swings a second
    Vec2 strengthVector3;

    void WhenStarted() override {
        for (const Ref<Object>& piece : {sward1, sward2, sward3, sward4})
            if (piece) ShakePosition(piece, float(duration), strengthVector3, virbot).SetLoops(-1);
    }
    void Attack3() {}  // its clips may call it
};

CLASS(WeaponStateListener, Behaviour) { METHODS(OnWeaponAttackStart, OnWeaponAttackFinished); }
CLASS(WaterWeaponFlag, Behaviour) {}
CLASS(ThreePartSward, Behaviour) {
    FIELDS(sward1, sward2, sward3, sward4, duration, virbot, strengthVector3);
    METHODS(Attack3);
}
