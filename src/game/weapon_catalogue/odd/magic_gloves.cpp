/*
 * Throws volleys of bullets from two hands that are aimed alike. WhenCreated collects the parts of
 * both hands by their place among the children, and the other methods rely on them. The animation
 * clips call Attack, Attack2 and Attack3, which hand a record, a glove and a count to Volley,
 * where the shooting and the paying are done. Taking the weapon up starts the glows, and stopping
 * it puts the hands straight and ends them.
 */
#include "game/bullets/muzzle.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/double_weapon.h"
#include "game/weapons/volleys.h"

// A pair of gloves: the right one throws fire, the left one gas, and then both throw something large.
// Its second and third child are the hands; each holds a picture, and that a muzzle and a glow.
class GunMagicGloves : public RGWeapon, public WeaponInterface, public IDoubleWeapon {
public:
    // These are places in the weapon's lists of bullet and damage records, so their order must be
    // that of the data; AT_LEAST below asks for the four bullets.
    enum Record { fireIndex, gasIndex, fireBigIndex, gasBigIndex };
    // With 3, a hand throws 3 small shots or 3 - 2 = 1 large one.
    int multiCount = 3;  // shots from one hand; the large ones are two fewer

    void WhenCreated() override;
    void StartUseWeapon() override;
    void StopWeapon() override;
    bool IsHold() override { return true; }
    using RGWeapon::SpriteLayerSetting;
    void SpriteLayerSetting(int target_layer, bool is_pet) override;
    void LockedProcess(float fixed_angle) override;
    void DoubleWeaponBoostStart() override { SetWeaponSpeed(2, 0); }
    void DoubleWeaponBoostEnd() override { SetWeaponSpeed(.5f, 0); }

    void Attack() override { Volley(fireIndex, right, multiCount); }
    void Attack2() { Volley(gasIndex, left, multiCount); }
    void Attack3() {
        Volley(fireBigIndex, right, multiCount - 2);
        Volley(gasBigIndex, left, multiCount - 2);
    }
    void EnablePS(bool enable);
    void PositionInit() { LockedProcess(0); }

private:
    struct Glove {
        Ref<Object> hand, muzzle;
        Ref<SpriteRenderer> picture;
        Ref<Particles> glow;
    };
    static Glove GloveAt(const Ref<Object>& hand);
    void Volley(int bulletIndex, const Glove& glove, int count);

    Glove right, left;
};

// Goes by the order of children: the picture comes first in the hand, and in it the muzzle before
// the glow. Whoever reorders them in the prefab must change this too.
GunMagicGloves::Glove GunMagicGloves::GloveAt(const Ref<Object>& hand) {
    const Ref<Object> picture = hand->Child(0);
    return {hand, picture->Child(0), picture->Get<SpriteRenderer>(), picture->Child(1)->Get<Particles>()};
}

void GunMagicGloves::WhenCreated() {
    anim = Get<Animator>();
    right = GloveAt(object()->Child(1));
    left = GloveAt(object()->Child(2));
    // Code that knows of a single muzzle gets the right hand's.
    gun_point = right.muzzle;
    EnablePS(false);
    if (weapon_type == emWeaponType::Default) weapon_type = emWeaponType::Strange;
}

void GunMagicGloves::EnablePS(bool enable) {
    if (!right.glow || !left.glow) return;
    for (const Ref<Particles>& glow : {right.glow, left.glow})
        if (enable)
            glow->Play();
        else
            glow->Stop();
}

void GunMagicGloves::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    Trigger("start");
    EnablePS(true);
}

void GunMagicGloves::StopWeapon() {
    RGWeapon::StopWeapon();
    PositionInit();
    EnablePS(false);
}

void GunMagicGloves::SpriteLayerSetting(int target_layer, bool is_pet) {
    constexpr int heros_hand = 7, behind_hero = 4;
    // The two hands need orders of their own only for a pet or in a hero's hand; other layers are
    // left to the base class.
    if (!is_pet && target_layer != heros_hand) return RGWeapon::SpriteLayerSetting(target_layer, is_pet);
    right.picture->order = target_layer;
    // The left hand lies further back: a pet's layer of 10 gives 10 and 8, a hero's 7 gives 7 and
    // 4.
    left.picture->order = is_pet ? target_layer - 2 : behind_hero;
}

void GunMagicGloves::LockedProcess(float fixed_angle) {
    right.hand->SetLocalRotation(fixed_angle);
    left.hand->SetLocalRotation(fixed_angle);
}

// Cost, sound and events come once for a volley, however many shots it has, so Attack3 pays twice,
// once for either hand.
void GunMagicGloves::Volley(int bulletIndex, const Glove& glove, int count) {
    AddAttackCount();
    for (int i = 0; i < count; ++i) {
        // At a speed of 10 the shots get between 5 and 10, which pulls a volley apart on its way.
        const float speed = rg_random.Range(bullet_speed() / 2, bullet_speed());
        Shoot(*this, LeaveMuzzle(GetBulletInfo(bulletIndex).SetSpeed(speed), glove.muzzle->Position()), GetDamageInfo(bulletIndex));
    }
    MakeConsume();
    PlayAttackSound();
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

CLASS(GunMagicGloves, RGWeapon) {
    FIELDS(multiCount);
    METHODS(Attack, Attack2, Attack3);
    PATHS("right/img/gun_point", "right/img/glow", "left/img/gun_point", "left/img/glow");
    CLIP_EVENTS("Attack", "Attack2", "Attack3");
    AT_LEAST(bulletsInfo, 4);
}
