#include "game/bullets/bullet.h"
#include "game/bullets/triggers/growing_zone.h"

// Beside a thorn's collider: an allied zone makes it hurt more and fly longer, once in a flight.
class ThornBoostBulletModifier : public Behaviour, public ICustomBulletModifier, public IPrefabPoolObject {
public:
    Ref<RGBullet> bullet;

    void WhenDisabled() override {
        if (own_life && bullet) bullet->destroy_time = *own_life;
        own_life.reset();
    }
    void OnTaken() override { _largable = true; }
    bool largable() override { return _largable; }
    int camp() override { return bullet->camp; }
    void Modify(int damage, float size) override {
        if (!own_life) own_life = bullet->destroy_time;
        bullet->destroy_time *= 1 + size;
        bullet->UpdateInfo(bullet->bulletInfo, DamageInfo(bullet->damageInfo).AddDamage(damage));
        bullet->StopDestroy();
        bullet->DestroySelf();
        _largable = false;
    }

private:
    bool _largable = true;
    std::optional<float> own_life;  // seconds, for its next flight
};

CLASS(ThornBoostBulletModifier, Behaviour) { FIELDS(bullet); }
