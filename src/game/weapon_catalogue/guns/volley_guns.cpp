// Guns whose shots leave in a fixed order or shape.
#include <numeric>

#include "game/bullets/muzzle.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/volleys.h"

// A gun with several records. It fires them in turn, by lot, or all in a quick row.
class GunMultiBullet : public RGWeapon, public WeaponInterface {
public:
    std::vector<int> random_weight;  // one for each record; else all are alike
    bool allAtOnce = false;
    bool byOrder = true;
    int _index = 0;  // whose turn it is

    void Attack() override;
    virtual void CreateBullet(int i);

private:
    Routine CreateAllBullet();
    int DrawRecord();
    int Records() const { return int(bulletsInfo.size()); }
};

void GunMultiBullet::Attack() {
    if (allAtOnce)
        StartRoutine(CreateAllBullet());
    else if (byOrder) {
        CreateBullet(_index);
        _index = (_index + 1) % Records();
    } else
        CreateBullet(DrawRecord());
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
}

int GunMultiBullet::DrawRecord() {
    if (int(random_weight.size()) != Records()) return rg_random.Range(0, Records());
    const int lot = rg_random.Range(0, std::accumulate(random_weight.begin(), random_weight.end(), 0));
    for (int i = 0, sum = 0; i < Records(); ++i) {
        sum += random_weight[i];
        if (sum >= lot) return i;
    }
    return 0;
}

Routine GunMultiBullet::CreateAllBullet() {
    for (int i = 0; i < Records() && controller; ++i) {
        CreateBullet(i);
        co_await Seconds{.15f};
    }
}

void GunMultiBullet::CreateBullet(int i) {
    Shoot(*this, GetBulletInfo(i), GetDamageInfo(i));
    PlayAttackSound();
}

// A gun whose fan is made of several kinds of shot, side by side.
class GunMultiBullet02 : public RGWeapon, public WeaponInterface {
public:
    std::vector<Template> bullets;
    int angle = 15;  // degrees between two neighbours
    int multiCount = 3;

    void Attack() override;
    virtual void CreateBullet(Template bulletPrefab, int i);
};

void GunMultiBullet02::Attack() {
    for (int i = 0; i < multiCount; ++i) CreateBullet(bullets.at(i % bullets.size()), i);
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

void GunMultiBullet02::CreateBullet(Template bulletPrefab, int i) {
    const BulletInfo shot = GetBulletInfo(0).SetBullet(bulletPrefab).RotateAngle(FanAngle(i, multiCount, float(angle)));
    Shoot(*this, shot, GetDamageInfo(0).SetBullet(bulletPrefab));
}

// A gun whose shots fly side by side on parallel lines. Its records give the lines their looks in turn; all hurt as the first does.
class GunParallel : public RGWeapon, public WeaponInterface {
public:
    int multiCount = 2;
    float space = .5f;  // units between two lines

    void Attack() override;
    void CreateBullet(int i, float devia);
};

void GunParallel::Attack() {
    AddAttackCount();
    const float stray = DrawSpread(*this);
    for (int i = 0; i < multiCount; ++i) CreateBullet(i, stray);
    AfterBulletCreateEvent();
    MakeConsume();
    PlayAttackSound();
    AfterAttackEvent();
}

void GunParallel::CreateBullet(int i, float devia) {
    const Vec2 start = gun_point->Parent()->ToWorld(gun_point->LocalPosition() + Vec2{0, FanAngle(i, multiCount, space)});
    Shoot(*this, LeaveMuzzle(GetBulletInfo(i % int(bulletsInfo.size())).SetAngle(fixedAngle() + devia), start), GetDamageInfo(0));
}

// A gun for shots that seek their way and draw a trail. It wakes when it is taken up and sleeps when it is dropped.
class GunLock : public RGWeapon, public WeaponInterface {
public:
    emWeaponType default_type() override { return emWeaponType::Strange; }
    void WhenCreated() override {
        RGWeapon::WhenCreated();
        has_trail = HasTrail(*this);
    }
    void StartUseWeapon() override {
        RGWeapon::StartUseWeapon();
        Trigger("start");
    }
    void DropWeapon(int target_layer) override {
        RGWeapon::DropWeapon(target_layer);
        Trigger("stop");
    }
    void Attack() override;

private:
    bool has_trail = false;
};

void GunLock::Attack() {
    const Ref<Object> shot = BulletFactory::TakeBullet(GetBulletInfo(0), GetDamageInfo(0));
    if (has_trail) ClearTrail(shot);
    BulletCreateEvent(shot);
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

// A nozzle that pours out a stream of flame, frost or smoke. The stream is only seen; the shots inside it hurt.
class GunParticleThrower : public RGWeapon, public WeaponInterface {
public:
    float bullet_angle = 0;     // degrees that the stream opens
    float bullet_distance = 0;  // units that it reaches
    float particle_life_factor = 1;
    Ref<Particles> particle;

    emWeaponType default_type() override { return emWeaponType::Strange; }
    void WhenCreated() override;
    void SetAtkB(bool value) override;
    void MakeConsume() override;
    void Attack() override;
    void SetParticle();
};

void GunParticleThrower::WhenCreated() {
    RGWeapon::WhenCreated();
    particle = gun_point->Child(0)->Get<Particles>();
    particle->Stop();
}

void GunParticleThrower::SetAtkB(bool value) {
    RGWeapon::SetAtkB(value);
    if (value) {
        SetParticle();
        particle->Play();
        Hum(audio_clip);
    } else {
        particle->Stop();
        StopHum();
    }
}

void GunParticleThrower::SetParticle() {
    particle->speed = bullet_speed();
    particle->life = bullet_distance / bullet_speed() * particle_life_factor;
    particle->spread = bullet_angle;
}

void GunParticleThrower::Attack() {
    Shoot(*this, GetBulletInfo(0), GetDamageInfo(0));
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
}

void GunParticleThrower::MakeConsume() {
    SpendAnyway();
    if (controller && !Affordable()) AttackStop();
}

CLASS(GunMultiBullet, RGWeapon) {
    FIELDS(random_weight, allAtOnce, byOrder);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(GunMultiBullet02, RGWeapon) {
    FIELDS(bullets, angle, multiCount);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(GunParallel, RGWeapon) {
    FIELDS(multiCount, space);
    METHODS(Attack);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
CLASS(GunLock, RGWeapon) {
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(GunParticleThrower, RGWeapon) {
    FIELDS(bullet_angle, bullet_distance, particle_life_factor);
    METHODS(Attack);
    PATHS("w/gun_point/stream");
    CLIP_EVENTS("Attack");
}
