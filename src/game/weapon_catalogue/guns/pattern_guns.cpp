// Guns that fire one shot at a time, each with a twist of its own.
#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/volleys.h"

// A gun whose aim sways to and fro within its spread, so that its shots fly in a wave.
class GunWave : public RGWeapon, public WeaponInterface {
public:
    bool has_trail = false;
    bool isDule = false;    // a second wave mirrors the first
    float angleSpeed = 10;  // degrees a second
    float deltaAngle = 0;   // the same, with the way that it goes now
    float angle = 0;        // degrees off the aim

    emWeaponType default_type() override { return emWeaponType::Gun; }
    void WhenStarted() override {
        RGWeapon::WhenStarted();
        has_trail = HasTrail(*this);
        deltaAngle = angleSpeed;
    }
    void EveryFrame() override { CalculateAngle(); }
    void Attack() override;
    void CalculateAngle();
    void CreateBullet(float aim);  // as for a holder who faces right
};

void GunWave::CalculateAngle() {
    angle += deltaAngle * Time::Delta();
    if (deltaAngle < 0 && angle < float(-deviation))
        deltaAngle = angleSpeed;
    else if (deltaAngle >= 0 && angle > float(deviation))
        deltaAngle = -angleSpeed;
}

void GunWave::Attack() {
    AddAttackCount();
    CreateBullet(controller->fixed_angle + angle);
    if (isDule) CreateBullet(controller->fixed_angle - angle);
    AfterBulletCreateEvent();
    MakeConsume();
    PlayAttackSound();
    AfterAttackEvent();
}

void GunWave::CreateBullet(float aim) {
    const BulletInfo info = GetBulletInfo(0).SetAngle(controller->facing() < 0 ? 180 - aim : aim);
    const Ref<Object> shot = BulletFactory::TakeBullet(info, GetDamageInfo(0));
    if (has_trail) ClearTrail(shot);
    BulletCreateEvent(shot);
}

// One kind of shot of a GunUFO.
struct BulletInfoUFO {
    Template bullet;
    int atk = 0;
    int bullet_speed = 0;
    int critical = 0;
    bool can_through = false;
    int weight = 0;
};
RECORD(BulletInfoUFO) { FIELDS(bullet, atk, bullet_speed, critical, can_through, weight); }

// A gun from another world, which fires the kinds of shot in its own list in turn.
class GunUFO : public RGWeapon, public WeaponInterface {
public:
    std::vector<BulletInfoUFO> bullets;
    int master_laser_add = 2;  // damage that a master of lasers is told in addition
    int _index = 0;            // whose turn it is

    void WhenCreated() override;
    std::array<std::string, 4> texts() override;
    void Attack() override;
    virtual void CreateBullet(int i);
};

// They become its records, or no rule, talent or attachment would change them.
void GunUFO::WhenCreated() {
    RGWeapon::WhenCreated();
    const BulletInfoInspector first = bulletInfo();
    bulletsInfo.clear();
    for (const BulletInfoUFO& kind : bullets) {
        BulletInfoInspector& record = bulletsInfo.emplace_back(first);
        record.bulletProto = kind.bullet;
        record.speed = float(kind.bullet_speed);
        record.damage = kind.atk;
        record.critic = kind.critical;
        record.throughCount = kind.can_through ? 1000 : 0;
    }
}

std::array<std::string, 4> GunUFO::texts() {
    const int mastered = BattleData::data().HasBuff(emBuff::MasterLaser) ? master_laser_add : 0;
    return {std::to_string(damageFinal() + mastered), std::to_string(consume), "0~40", std::to_string(deviation)};
}

void GunUFO::Attack() {
    CreateBullet(_index);
    _index = (_index + 1) % int(bullets.size());
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

void GunUFO::CreateBullet(int i) { BulletFactory::CreateBullet(GetBulletInfo(i), GetDamageInfo(i)); }

CLASS(GunWave, RGWeapon) {
    FIELDS(isDule, angleSpeed);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(GunUFO, RGWeapon) {
    FIELDS(bullets, master_laser_add);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
