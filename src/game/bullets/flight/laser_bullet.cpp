#include "game/bullets/bullet.h"
#include "game/bullets/bullet_trigger.h"
#include "game/effects/beams/wall_ray.h"
#include "game/foundation/util/sight.h"

// A spark of light: it works out its way from wall to wall when it is fired, runs along it, and ends at the last wall.
class LaserBullet : public RGBullet {
public:
    int reflectCount = 4;       // walls on its way
    std::vector<Vec2> targets;  // where it starts, and where it meets each

    void WhenDisabled() override { targets.clear(); }
    void EveryStep() override;
    void OnTaken() override {
        RGBullet::OnTaken();
        rigid2d->SetVelocity({});
        DetectTrace();
    }
    void DetectTrace();

private:
    std::size_t next = 1;  // of the targets
    Vec2 place;            // on its way
};

void LaserBullet::DetectTrace() {
    place = Position();
    targets = {place};
    next = 1;
    Vec2 direction = object()->Right();
    constexpr float far = 50;  // units
    for (int met = 0; met < std::max(reflectCount, 1); ++met) {
        const Hit wall = CastBeam(targets.back(), direction, far, stops_shots, met > 0);
        if (!wall) {
            targets.push_back(targets.back() + direction * far);
            break;
        }
        targets.push_back(wall.point);
        direction = ReflectBeam(wall, direction, stops_shots);
    }
}

void LaserBullet::EveryStep() {
    if (targets.empty() || !awake) return;
    if (next >= targets.size()) {
        targets.clear();
        return GetInChildren<RGBulletTrigger>()->DestroyBullet({});
    }
    for (float stride = speed * Time::Delta(); stride > 0 && next < targets.size();) {
        const Vec2 way = targets[next] - place;
        const float length = way.Length();
        if (length > 0) object()->SetAngle(way.Angle());
        place = stride < length ? place + way * (stride / length) : targets[next++];
        stride -= length;
    }
    rigid2d->MoveTo(place);
}

CLASS(LaserBullet, RGBullet) { FIELDS(reflectCount); }
