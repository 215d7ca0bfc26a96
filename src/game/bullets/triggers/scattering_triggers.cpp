// Hit triggers that scatter more than a hit: further bullets, or a trail of things.
#include "game/bullets/bullet.h"
#include "game/bullets/bullet_trigger.h"
#include "game/bullets/child_shot.h"
#include "game/bullets/hits.h"

// With each hit a fan of smaller bullets follows, from a little way back.
class RGBTDivision : public RGBulletTrigger {
public:
    Sound audio_clip;
    int count = 1;   // half of the fan
    int angle = 15;  // degrees between neighbours
    int atk = 2;
    int child_critical = 0;
    Template bullet;
    float bullet_speed = 6;
    bool destroyed = false;  // it has met a wall or a box

    void OnTaken() override {
        RGBulletTrigger::OnTaken();
        destroyed = false;
    }
    void OnHit(Ref<Collider> other, bool) override {
        Division();
        if (other->Tag() == "Wall" || other->Tag() == "Box") destroyed = true;
    }
    void Division();
};

void RGBTDivision::Division() {
    if (destroyed) return;
    Hits::Play(audio_clip);
    const Ref<RGBullet> parent = the_bullet();
    const ChildShot child = ChildShot::Of(*parent, {.kind = bullet,
                                                    .from = Position() - parent->rigid2d->Velocity().Normalized() * 1.5f,
                                                    .speed = bullet_speed,
                                                    .damage = atk,
                                                    .critical = child_critical,
                                                    .repel = repel});
    for (int i = -count; i < count; ++i) child.Fire(object()->Angle() + float(i * angle));
}

// Each hit bursts into bullets that drift into the shape of a heart, and then fly apart.
class RGBTHeart : public RGBulletTrigger {
public:
    int atk = 0;
    Template bullet;
    float bullet_speed = 0;
    int count = 10;
    Sound audioClip;

    void OnHit(Ref<Collider> other, bool isCritic) override;
};

void RGBTHeart::OnHit(Ref<Collider>, bool) {
    Hits::Play(audioClip);
    const Vec2 centre = Position();
    const ChildShot child =
        ChildShot::Of(*the_bullet(), {.kind = bullet, .from = centre, .speed = bullet_speed, .damage = atk, .repel = repel});
    for (int i = 0; i < count; ++i) {
        if (i == 3 || i == 5) continue;
        const float angle = 360 / float(count) * float(i);
        const Ref<Object> made = child.Fire(angle, false);
        if (!made) continue;
        const Vec2 place = Direction(angle) * ((1 - Sin(angle)) * 2.5f);
        KillTweens(made, true);
        made->SetPosition(centre + place * .2f);
        MoveTo(made, centre + place + Vec2{0, 1.5f}, 1.25f);
        BulletFactory::OnBulletTaken(made);
    }
}

// Drops things all along its way, and touches nothing but walls.
class RGBTDelayCreate : public RGBulletTrigger {
public:
    Template explode_obj;
    float delay = .2f;  // seconds between two
    bool throughWall = false;
    bool has_dir = false;  // they face the way it flies
    bool invers_dir = false;

    void WhenStarted() override { StartRoutine(Dropping()); }
    void TriggerEnter(Ref<Collider> other) override {
        if (other->Tag() == "Wall") RGBulletTrigger::TriggerEnter(other);
    }
    void CheckDestroyState() override {
        RGBulletTrigger::CheckDestroyState();
        if (throughWall) need_destory = emDestroyState::ForceAlive;
    }

private:
    Routine Dropping();
};

Routine RGBTDelayCreate::Dropping() {
    while (explode_obj) {
        const Ref<RGBullet> bullet = the_bullet();
        const Ref<Object> dropped = LeaveBehind(explode_obj);
        if (has_dir && bullet && bullet->rigid2d) dropped->SetLocalFlip((bullet->rigid2d->Velocity().x > 0) == invers_dir);
        co_await Seconds{delay};
    }
}

CLASS(RGBTDivision, RGBulletTrigger) { FIELDS(audio_clip, count, angle, atk, child_critical, bullet, bullet_speed); }
CLASS(RGBTHeart, RGBulletTrigger) { FIELDS(atk, bullet, bullet_speed, count, audioClip); }
CLASS(RGBTDelayCreate, RGBulletTrigger) {
    FIELDS(explode_obj, delay, throughWall, has_dir, invers_dir);
    ONLY_ONCE;
}
