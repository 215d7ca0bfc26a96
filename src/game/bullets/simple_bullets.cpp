/*
 * Steers several kinds of bullet and plays their pictures, all on top of the same turning step. A
 * bullet starts through WhenStarted, which runs the same OnTaken that begins a later flight, so
 * values that must start from zero are reset there. After that each kind moves itself either in
 * EveryStep or in EveryFrame, and turns through Spin, which does nothing while the bullet isn't
 * awake.
 */
#include "game/bullets/simple_bullets.h"

#include "game/bullets/bullet_trigger.h"
#include "game/foundation/util/sight.h"

void SetUpTrail(const Ref<Object>& bullet, const char* sorting_layer, int order) {
    if (const Ref<TrailRenderer> trail = bullet->Get<TrailRenderer>()) {
        trail->SetSortingLayer(sorting_layer);
        trail->order = order;
    }
}

// OnTaken is virtual, so the first flight gets the derived bullet's reset too.
void SpinningBullet::WhenStarted() {
    SetUpTrail(object());
    OnTaken();
}
// Adds to the present angle. The zero test looks at rotate_angle, not at the angle passed in,
// which callers may already have scaled by time.
void SpinningBullet::Spin(float angle) {
    if (awake && rotate_angle != 0) object()->SetAngle(object()->Angle() + angle);
}

// A bomb whose fuse burns from the moment it is thrown.
class BulletThrowExplode : public Bullet01 {
public:
    void OnTaken() override {
        Bullet01::OnTaken();
        if (const Ref<Animator> anim = Get<Animator>()) anim->SetTrigger("init");
    }
};

// Starts over after the last sprite: with 4 sprites at .125 seconds each, a time of .6 gives 4.8,
// cut to 4, and 4 % 4 shows the first again. An empty list or a zero duration would divide by
// zero, so both leave the picture as it is.
static void ShowFrame(const Ref<SpriteRenderer>& renderer, const std::vector<Sprite>& sprites, float time, float each) {
    if (renderer && !sprites.empty() && each > 0) renderer->sprite = sprites[int(time / each) % int(sprites.size())];
}

class Bullet01Ani : public SpinningBullet {
public:
    std::vector<Sprite> sprites;
    float invert_time = 1 / 8.f;  // seconds that each is shown
    Ref<SpriteRenderer> sp_renderer;
    float fly_time = 0;

    void WhenCreated() override { sp_renderer = b()->Get<SpriteRenderer>(); }
    void EveryStep() override {
        SpinningBullet::EveryStep();
        ShowFrame(sp_renderer, sprites, fly_time, invert_time);
        fly_time += Time::Delta();
    }
};

void Bullet03::WhenCreated() {
    if (const Ref<Object> trail = Find("b/particle_trail")) ps_trail = trail->Get<Particles>();
}

void Bullet03::OnTaken() {
    RGBullet::OnTaken();
    a_time = 0;
}

// Turning happens here because EveryStep is empty for this bullet; doing both would turn it twice.
void Bullet03::EveryFrame() {
    if (!awake) return;
    if (a_time < max_time) {
        a_time += Time::Delta();
        // With the defaults, .75 of 1.5 seconds gives a scale of 0 + .5 * 1 = .5. A max_time of 0
        // never gets here, so the scale is left alone.
        object()->SetLocalScale(start_size + a_time / max_time * max_size);
    }
    Spin(float(rotate_angle));
    if (ps_trail) ps_trail->start_angle = object()->Angle();
}

void Bullet04::EveryFrame() {
    if (!rigid2d) return;
    const float now = rigid2d->Velocity().Length();
    // Goes on only while slowing above min_speed or speeding up below max_speed; a speed_value of
    // exactly 1 changes nothing. The limit is tested before the change, so the last one may pass
    // it: 1.02 * .95 is .969.
    if (!(speed_value < 1 && now > min_speed) && !(speed_value > 1 && now < max_speed)) return;
    this_time += Time::Delta();
    if (this_time <= rate) return;
    rigid2d->SetVelocity(rigid2d->Velocity() * speed_value);
    this_time = 0;
}

// Flies in circles: rotate_angle is degrees a second.
class Bullet05 : public SpinningBullet {
public:
    // The velocity must follow the new heading at each step, or the bullet would turn but fly
    // straight on. At speed 10 and 180 degrees a second, a circle takes 2 seconds and is about 3.2
    // units in radius.
    void EveryStep() override {
        if (!awake) return;
        Spin(float(rotate_angle) * Time::Delta());
        if (rigid2d) rigid2d->SetVelocity(object()->Right() * speed);
    }
};

// Weaves about its way.
class Bullet06 : public SpinningBullet {
public:
    float fly_time = 0;
    float offset_y = .7f;  // units to either side
    float frequency = 2;   // waves a second
    Vec2 last_offset;

    void OnTaken() override {
        RGBullet::OnTaken();
        fly_time = 0;
        // A shift left from the last flight would be subtracted from the new starting place, and
        // the bullet would jump.
        last_offset = {};
    }
    void EveryStep() override {
        SpinningBullet::EveryStep();
        // Taking off the last sideways shift gives the place on the straight course, from which
        // the new shift is measured. At frequency 2, .125 seconds make 90 degrees, the full
        // offset_y.
        const Vec2 course = Position() - last_offset + object()->Right() * Time::Delta() * speed;
        constexpr float clearance = .25f;  // along a wall it weaves as far as that lets it
        const Vec2 next = BeforeWall(course, course + object()->Up() * offset_y * Sin(frequency * fly_time * 360), clearance);
        if (rigid2d) rigid2d->MoveTo(next);
        // Keeps the shift that BeforeWall allowed, not the one wished for, so the course stays
        // true along a wall.
        last_offset = next - course;
        fly_time += Time::Delta();
    }
};

class BulletSpriteAni : public Behaviour {
public:
    std::vector<Sprite> sprites;
    float invert_time = 1 / 12.f;
    float time = 0;
    Ref<SpriteRenderer> sp_render;

    void WhenCreated() override {
        if (const Ref<Object> b = Find("b")) sp_render = b->Get<SpriteRenderer>();
    }
    void EveryFrame() override {
        time += Time::Delta();
        ShowFrame(sp_render, sprites, time, invert_time);
    }
};

class BulletSword : public Behaviour {};      // marks what a blade sends out
class BulletHeartRoot : public Behaviour {};  // marks what bursts into a heart

// Hits and hits, until its time is over.
class BulletTriggerDontDestroy : public RGBulletTrigger {
public:
    void CheckDestroyState() override { need_destory = emDestroyState::ForceAlive; }
};

CLASS(Bullet01, RGBullet) {}
CLASS(BulletThrowExplode, Bullet01) {}
CLASS(Bullet01Ani, RGBullet) { FIELDS(sprites, invert_time); }
CLASS(Bullet03, RGBullet) { FIELDS(start_size, max_size, max_time); }
CLASS(Bullet04, RGBullet) { FIELDS(rate, speed_value, min_speed, max_speed); }
CLASS(Bullet05, RGBullet) {}
CLASS(Bullet06, RGBullet) { FIELDS(offset_y, frequency); }
CLASS(BulletSpriteAni, Behaviour) { FIELDS(sprites, invert_time); }
CLASS(BulletSword, Behaviour) {}
CLASS(BulletHeartRoot, Behaviour) {}
CLASS(BulletTriggerDontDestroy, RGBulletTrigger) {}
