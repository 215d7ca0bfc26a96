#include "game/bullets/muzzle.h"
#include "game/weapon_catalogue/thrown/thrown_fan.h"
#include "game/weapons/volleys.h"

// The pieces of a broken sword, which hover around the hand and are thrown together.
class GunThrowThreeBrokeSward : public ThrownFan {
public:
    std::vector<Sprite> brokeSwards;  // the pieces' pictures, in turn

    void DropWeapon(int target_layer) override {
        ThrownFan::DropWeapon(target_layer);
        StopRoutine(throwing);
    }
    void ThrowWeapon(Ref<Object> go) override;
    float GetShootAngle(int index) const;  // throws that take turns to either side of the aim

protected:
    Sprite SubWeaponPicture(int index) override { return brokeSwards.at(index % brokeSwards.size()); }
};

void GunThrowThreeBrokeSward::ThrowWeapon(Ref<Object> go) {
    const Ref<Object> piece = BulletFactory::TakeBullet(LeaveMuzzle(GetBulletInfo(0), go->Position()), GetDamageInfo(0));
    piece->GetInChildren<SpriteRenderer>(true)->sprite = SubWeaponPicture(visible_count);
    AimAtTarget(piece);
    BulletCreateEvent(piece);
    UseUp(go);
}

float GunThrowThreeBrokeSward::GetShootAngle(int index) const {
    if (multiCount < 2) return 0;
    const int spread = std::abs(15 * std::min(multiCount / 2, 4) + deviation);
    // An even number has none in the middle.
    const int turn = multiCount % 2 == 1 ? index : index + 1;
    const int steps = (turn + 1) / 2 * (turn % 2 == 1 ? 1 : -1);
    return float(spread * steps) / float(multiCount / 2);
}

CLASS(GunThrowThreeBrokeSward, ThrownFan) { FIELDS(brokeSwards); }
