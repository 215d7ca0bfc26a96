// The first weapons of the Mage and the Necromancer.
#include "game/bullets/flight/mage_bolt.h"
#include "game/bullets/muzzle.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/foundation/util/sight.h"
#include "game/weapon_catalogue/staffs/staff.h"
#include "game/weapons/volleys.h"

// The Mage's staff. Its bolts glide out of her hand, hang in the air beside her, and then go hunting.
class GunInitMage : public Staff {
public:
    float throw_offset = 1;                  // units from the hand at which a bolt settles
    int multiCount = 1;                      // bolts of one attack
    float max_bullet_angle_multiCount = 60;  // degrees from the first to the last, beside a wall
    float bullet_anime_time = .6f;           // seconds of the glide

    emWeaponType default_type() override { return emWeaponType::Strange; }
    void WhenStarted() override;
    void Attack() override;
};

void GunInitMage::WhenStarted() {
    RGWeapon::WhenStarted();
    if (BattleData::data().HasBuff(emBuff::MasterStaff)) bulletsInfo.at(0).size += .5f;
}

void GunInitMage::Attack() {
    const Ref<Object> hand = object()->Parent();
    // Beside a wall a bolt that settled just anywhere could settle in it.
    const bool cramped = bool(Physics::OverlapCircle(hand->Position(), throw_offset, PhysicsUtil::AllObstacleMask));
    const float step = multiCount > 1 ? max_bullet_angle_multiCount / float(multiCount - 1) : 0;
    for (int i = 0; i < multiCount; ++i) {
        const Ref<Object> bolt = BulletFactory::TakeBullet(LeaveMuzzle(GetBulletInfo(), hand->Position()), GetDamageInfo());
        ClearTrail(bolt);
        const float angle = controller->fixed_angle + (cramped ? FanAngle(i, multiCount, step) : Random::Range(-60.f, 60.f));
        const Vec2 settles = Direction(angle) * Vec2{float(controller->facing()), 1} * throw_offset;
        bolt->Get<BulletInitMage>()->InitAnime(settles, hand, bullet_anime_time);
        BulletCreateEvent(bolt);
    }
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

// The Necromancer's staff: a fan of shots like other staffs', but he holds it behind his lantern of a head.
class GunInitNecromancer : public Gun012 {
public:
    int targetLayer = 0;  // its order in a hero's hand

    void SpriteLayerSetting(int target_layer, bool is_pet) override { Gun012::SpriteLayerSetting(Order(target_layer), is_pet); }
    void SpriteLayerSetting(int target_layer, std::string layer_name) override {
        Gun012::SpriteLayerSetting(Order(target_layer), layer_name);
    }

private:
    int Order(int asked) const { return asked == 7 ? targetLayer : asked; }
};

CLASS(GunInitMage, RGWeapon) {
    FIELDS(throw_offset, multiCount, max_bullet_angle_multiCount, bullet_anime_time);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(GunInitNecromancer, Gun012) { FIELDS(targetLayer); }
