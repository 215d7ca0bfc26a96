// Small parts that sit beside a weapon.
#include "game/sdk/channel_manager.h"
#include "game/weapon_catalogue/odd/creator.h"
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

// In one store's build, a weapon that calls a mech wears other pictures.
class TapMechDecorator : public Behaviour {
public:
    Sprite tapActive, tapInactive;

    void WhenStarted() override {
        if (!ChannelConfig::TapTap()) return;
        object()->Child(0)->Get<SpriteRenderer>()->sprite = tapActive;
        const Ref<GunCreate> weapon = Get<GunCreate>();
        weapon->activeSprite = tapActive;
        weapon->inactiveSprite = tapInactive;
    }
};

CLASS(TapMechDecorator, Behaviour) { FIELDS(tapActive, tapInactive); }
CLASS(WeaponStateListener, Behaviour) { METHODS(OnWeaponAttackStart, OnWeaponAttackFinished); }
CLASS(WaterWeaponFlag, Behaviour) {}
CLASS(ThreePartSward, Behaviour) {
    FIELDS(sward1, sward2, sward3, sward4, duration, virbot, strengthVector3);
    METHODS(Attack3);
}
