// Plain bullets that differ in how they look.
#include "game/bullets/simple_bullets.h"

static void Paint(const Ref<Object>& part, Colour colour) {
    if (const Ref<SpriteRenderer> picture = PartOf<SpriteRenderer>(part)) picture->colour = colour;
}

// No two are alike in size, colour and life.
class BulletBubble : public Bullet04 {
public:
    float minScale = 1.4f, maxScale = 2;
    float originDestroyTime = 0;

    // The inner picture gets the same colour at about 6% opacity. destroy_time is saved before it
    // is shifted by up to a second either way, and WhenDisabled puts it back, so the shifts do not
    // pile up when the bubble is enabled again.
    void WhenEnabled() override {
        object()->SetLocalScale(Random::Range(minScale, maxScale));
        const Colour colour{Random::Value(), Random::Value(), Random::Value()};
        Paint(object()->Child(0), colour);
        Paint(object()->Child(0)->Child(0), colour.Alpha(15 / 255.f));
        originDestroyTime = destroy_time;
        destroy_time += Random::Range(-1.f, 1.f);
    }
    void WhenDisabled() override { destroy_time = originDestroyTime; }
};

// Each in another colour of the rainbow.
class BulletColor : public SpinningBullet {
public:
    void WhenStarted() override {
        // Must stay within 0 to 5, as it picks one of the six entries below.
        const int kind = Random::Range(0, 6);
        const float some = Random::Range(.1f, 1.f), little = .1f;
        // One channel is full, one stays at .1 and one varies, so each entry covers a sixth of the
        // colour circle: {1, some, little} runs from red to yellow.
        const Colour colours[] = {{some, little, 1}, {some, 1, little}, {little, some, 1},
                                  {1, some, little}, {little, 1, some}, {1, little, some}};
        Paint(b(), colours[kind]);
        SetUpTrail(object());
        if (!awake) return;
        rigid2d->SetVelocity(object()->Right() * speed);
        Destroy(object(), destroy_time);
    }
};

// Shows its damage.
class BulletCaculator : public SpinningBullet {
public:
    std::vector<Sprite> number_sps;  // from 0

    void UpdateInfo(BulletInfo bullet, DamageInfo hit) override {
        RGBullet::UpdateInfo(std::move(bullet), hit);
        // With ten sprites, a damage of 12 shows the last and -1 the first. An empty list is left
        // out, since its upper bound of -1 would lie below 0.
        if (!number_sps.empty()) b()->Get<SpriteRenderer>()->sprite = number_sps[std::clamp(hit.damage, 0, int(number_sps.size()) - 1)];
    }
};

CLASS(BulletBubble, Bullet04) { FIELDS(minScale, maxScale); }
CLASS(BulletColor, RGBullet) { ONLY_ONCE; }
CLASS(BulletCaculator, RGBullet) { FIELDS(number_sps); }
