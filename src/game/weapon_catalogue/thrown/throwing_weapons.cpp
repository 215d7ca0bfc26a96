/*
 * GunThrow fills in the steps that ThrownFan leaves open: how one piece becomes a bullet, and whom
 * to tell when a throw begins and ends. GunTNT runs its whole attack by itself and makes one bomb
 * at each. TossedThing works only once, when it starts: it measures how far it can go and then
 * moves there.
 */
#include "game/bullets/bomb.h"
#include "game/bullets/hits.h"
#include "game/bullets/muzzle.h"
#include "game/foundation/util/sight.h"
#include "game/weapon_catalogue/thrown/thrown_fan.h"
#include "game/weapons/volleys.h"
#include "game/weapons/weapon_state_listener.h"

// Knives, stars, cards: a fan of them, all alike.
class GunThrow : public ThrownFan {
public:
    Ref<WeaponStateListener> _weaponStateListener;

    void WhenCreated() override {
        ThrownFan::WhenCreated();
        _weaponStateListener = Get<WeaponStateListener>();
    }
    void ThrowWeapon(Ref<Object> go) override {
        // Taken with false, so that OnBulletTaken can come last, when an arc has its target and
        // the listeners have had the bullet.
        const Ref<Object> thrown = BulletFactory::TakeBullet(LeaveMuzzle(GetBulletInfo(0), go->Position()), GetDamageInfo(0), false);
        AimAtTarget(thrown);
        BulletCreateEvent(thrown);
        // Lowers the count that the loop in ThrownFan::Throwing runs on; without it the same piece
        // would be thrown again and again.
        UseUp(go);
        BulletFactory::OnBulletTaken(thrown);
    }

protected:
    // A target is enough to throw on being drawn, even when no fight is on.
    bool ThrowsWhenDrawn() override { return ThrownFan::ThrowsWhenDrawn() || controller->has_target(); }
    void WhenThrowBegins() override {
        if (_weaponStateListener) _weaponStateListener->OnWeaponAttackStart();
    }
    void WhenThrowEnds() override {
        if (_weaponStateListener) _weaponStateListener->OnWeaponAttackFinished();
    }
};

// Sets down a bomb, turned the way it is held.
class GunTNT : public RGWeapon, public WeaponInterface {
public:
    Ref<WeaponStateListener> _weaponStateListener;

    void WhenCreated() override {
        RGWeapon::WhenCreated();
        _weaponStateListener = Get<WeaponStateListener>();
    }
    void Attack() override;
};

void GunTNT::Attack() {
    if (_weaponStateListener) _weaponStateListener->OnWeaponAttackStart();
    // Mirrored for a holder who faces left: held at 30 degrees, the bomb points to 150. The spread
    // is added after that.
    const float angle = DrawSpread(*this) + (controller->facing() < 0 ? 180 - object()->Angle() : object()->Angle());
    const Vec2 from = LeaveMuzzle(gun_point->Position(), Direction(angle), controller->object());
    const Ref<Object> bomb = Clone(bullet(), from, {}, Hits::TempObjects());
    // The bomb is a plain clone of the template, so its values and damage have to be handed to it
    // here.
    bomb->Get<BulletBoom>()->UpdateInfo(GetBulletInfo(0), GetDamageInfo(0));
    bomb->SetAngle(angle);
    BulletCreateEvent(bomb);
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
    if (_weaponStateListener) _weaponStateListener->OnWeaponAttackFinished();
}

// A part of such a bomb: it skids the way it was turned, up to the first wall or enemy, and stands upright.
class TossedThing : public Behaviour {
public:
    float reach = 6;           // units
    float flight_time = .35f;  // seconds

    void WhenStarted() override {
        constexpr float clearance = .4f, width = .3f;
        // Read before the angle is set to 0 below, which would turn this direction to the right
        // for every piece.
        const Vec2 way = object()->Right();
        const Hit wall = Physics::Ray(Position(), way, reach, stops_shots);
        // Searched only as far as the wall, so an enemy behind it doesn't count. Any enemy found
        // is therefore the nearer stop and goes before the wall.
        const Hit foe = Physics::CircleCast(Position(), width, way, wall ? wall.distance : reach, PhysicsUtil::MonsterMask);
        const Hit stop = foe ? foe : wall;
        object()->SetAngle(0);
        // It halts .4 short of what it hits: an enemy at 3 lets it go 2.6, a wall at .3 leaves it
        // where it is. The time is the same for each distance, so a short way is covered more
        // slowly.
        MoveTo(object(), Position() + way * (stop ? std::max(0.f, stop.distance - clearance) : reach), flight_time);
    }
};

CLASS(GunThrow, ThrownFan) {}
CLASS(GunTNT, RGWeapon) {
    METHODS(Attack);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
CLASS(TossedThing, Behaviour) { FIELDS(reach, flight_time); }
