#include "game/bullets/areas/bursts.h"
#include "game/bullets/simple_bullets.h"
#include "game/bullets/triggers/payload_triggers.h"

// A slow bullet that drags enemies towards it again and again, and bursts when its time is over.
class BulletBlackHole : public Bullet04 {
public:
    Template explode_poly;      // one pull
    float time_interval = .2f;  // seconds between two
    Ref<RGBTEnergy> childTrigger;

    void UpdateInfo(BulletInfo bullet, DamageInfo hit) override {
        Bullet04::UpdateInfo(std::move(bullet), hit);
        childTrigger = b()->Get<RGBTEnergy>();
        StopRoutine("Pulling");
        StartRoutine(Pulling());
    }

private:
    Routine Pulling();
};

Routine BulletBlackHole::Pulling() {
    constexpr float rounding = .001f;
    for (float elapsed = 0;; elapsed += time_interval) {
        co_await Seconds{time_interval};
        // The plain countdown would park it a frame before it can burst.
        StopDestroy();
        if (elapsed + rounding >= destroy_time - time_interval) break;
        const Ref<BulletPolymerization> pull = Clone(explode_poly, Position(), {}, object())->Get<BulletPolymerization>();
        pull->damage = damage / 2;
        pull->UpdateInfo(BulletInfo().SetSourceObject(source_objcet), {});
    }
    childTrigger->DestroyBullet({});
}

CLASS(BulletBlackHole, Bullet04) { FIELDS(explode_poly, time_interval); }
