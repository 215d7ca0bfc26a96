/*
 * Turns one attack into several bullets, each with a speed drawn for it alone, and then settles
 * cost, sound and the weapon's events once for the whole attack. The guns differ in how a bullet
 * is aimed, delayed or chosen, while the drawing of speeds is shared. A separate behaviour raises
 * the price of the weapon beside it when the run has the matching talent.
 */
#include "game/weapon_catalogue/shotguns.h"

#include "game/data/saves/battle_data.h"
#include "game/foundation/run/music_manager.h"
#include "game/weapons/volleys.h"

// Speed 20 with a correction of 2 gives something from 18 to 22. The draw advances the weapon's
// own random stream.
static float DrawSpeed(RGWeapon& weapon, float correction) {
    return weapon.bullet_speed() + weapon.rg_random.Range(-correction, correction);
}

void Gun002::Attack() {
    for (int i = 0; i < multiCount; ++i) CreateBullet(i);
    AfterBulletCreateEvent();
    MakeConsume();
    RGMusicManager::GetInstance()->PlayEffect(audio_clip);
    AfterAttackEvent();
}

void Gun002::CreateBullet(int i) {
    const float r = DrawSpread(*this), speed = DrawSpeed(*this, speed_correction);
    const BulletInfo info = GetBulletInfo(0).SetSpeed(speed).SetAngle(r + fixedAngle() + FanAngle(i, multiCount, float(angle)));
    Shoot(*this, info, GetDamageInfo(0));
}

// A fan never goes around its holder.
void Gun002::OnTypicalChange() {
    RGWeapon::OnTypicalChange();
    // Whole degrees, rounded down: 50 bullets at 15 degrees would need 750, so the angle becomes
    // 7. With no bullets the product is 0 and the division is not reached.
    if (multiCount * angle > 360) angle = 360 / multiCount;
}

// Each somewhere within the gun's spread.
class Gun004 : public RGWeapon, public WeaponInterface {
public:
    int multiCount = 3;
    bool has_delay = false;
    float max_delay = .15f;  // seconds from the attack to its bullets
    float speed_correction = 0;

    emWeaponType default_type() override { return emWeaponType::ShotGun; }
    void Attack() override;
    void Attack2() { Attack(); }
    void CreateBullet();
};

void Gun004::Attack() {
    // Delayed bullets all wait the same max_delay and so come out together, while cost, sound and
    // events do not wait for them.
    for (int i = 0; i < multiCount; ++i)
        if (has_delay)
            CallLater("CreateBullet", max_delay);
        else
            CreateBullet();
    MakeConsume();
    RGMusicManager::GetInstance()->PlayEffect(audio_clip);
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void Gun004::CreateBullet() {
    // Dropped before its bullets came out.
    if (!controller) return;
    const float speed = DrawSpeed(*this, speed_correction);
    Shoot(*this, GetBulletInfo(0).SetSpeed(speed), GetDamageInfo(0));
}

// Its bullets take turns.
class Gun004Rainbow : public RGWeapon, public WeaponInterface {
public:
    std::vector<Template> bullets;
    int multiCount = 3;
    float speed_correction = 0;
    int tempCount = 0;  // whose turn it is

    emWeaponType default_type() override { return emWeaponType::ShotGun; }
    void Attack() override;
    void Attack2() { Attack(); }
    void CreateBullet();
};

void Gun004Rainbow::Attack() {
    for (int i = 0; i < multiCount; ++i) CreateBullet();
    MakeConsume();
    RGMusicManager::GetInstance()->PlayEffect(audio_clip);
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void Gun004Rainbow::CreateBullet() {
    // An empty list throws here, before the remainder below could divide by zero.
    const Template next = bullets.at(tempCount);
    const float speed = DrawSpeed(*this, speed_correction);
    BulletInfo info = GetBulletInfo(0);
    info.bulletProto = next;
    Shoot(*this, info.SetSpeed(speed), GetDamageInfo(0).SetBullet(next));
    // The turn carries over between attacks: with four templates and three bullets, the first
    // attack fires 0, 1, 2 and the next 3, 0, 1.
    tempCount = (tempCount + 1) % int(bullets.size());
}

// Whoever masters shotguns fires more, and pays more.
class Gun002Consume : public Behaviour {
public:
    int consume = 0;

    void WhenCreated() override {
        // The left side is the weapon's own cost, the right side this behaviour's surcharge.
        if (BattleData::data().HasBuff(emBuff::MasterShotgun)) Get<RGWeapon>()->consume += consume;
    }
};

CLASS(Gun002, RGWeapon) {
    FIELDS(speed_correction, multiCount, angle);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(Gun004, RGWeapon) {
    FIELDS(multiCount, has_delay, max_delay, speed_correction);
    // CallLater asks for CreateBullet by this name, so both must change together.
    METHODS(Attack, Attack2, CreateBullet);
    CLIP_EVENTS("Attack");
}
CLASS(Gun004Rainbow, RGWeapon) {
    FIELDS(bullets, multiCount, speed_correction);
    METHODS(Attack, Attack2);
    CLIP_EVENTS("Attack");
}
CLASS(Gun002Consume, Behaviour) { FIELDS(consume); }
