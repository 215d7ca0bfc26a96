/*
 * Puts one weapon at a time into a foe's hand and looks at the shots that leave it. Arm builds the
 * weapon from a component name and a set of fields, and aims its owner; a test then attacks
 * through the hand or sends the attack message itself, lets time run, and has Ways turn the
 * bullets in flight into sorted whole degrees. The owner's state is checked too, since an attack
 * may change its speed, its aim and its shooting flag for a while.
 */
#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "arena.h"
#include "game/bullets/bullet.h"
#include "game/enemies/enemy_weapon.h"

namespace {

// Lets the fields name their bullets: reading them turns each name into the loaded template.
struct Templates : Resolver {
    Ref<Object> ResolveObject(const std::string& name) override { return ResourcesUtil::Load(name); }
};

class Guns : public Arena {
protected:
    // A weapon in the hand of a foe that aims 30 degrees upwards, and does nothing else.
    Ref<RGEWeapon> Arm(const char* kind, const Data& fields, int facing) {
        owner = AddEnemy("enemy_snuffer", {}, 3, false);
        // The weapon it came with has to be gone at once, because UpdateWeapon looks at the hand
        // again within this same call.
        DestroyNow(owner->hand->weapon->object());
        const Ref<Object> made = Object::Make("weapon", owner->hand_tf);
        Object::Make("gun_point", Object::Make("w", made))->SetLocalPosition({.5f, 0});
        made->Add<Animator>()->SetController(Controller::Named("foe_gun"));
        const Ref<Component> gun = made->Add(kind);
        Data all = {{"bullet", "foe_ember"}, {"deviation", 0}, {"bullet_speed", 6}, {"atk", 2}};
        // Empty braces in a case make a null value, which update would refuse with an exception.
        // The case's own fields win over the defaults above.
        if (!fields.is_null()) all.update(fields);
        Templates templates;
        gun->Class().Read(all, gun->Class().from_component(&*gun), &templates);
        owner->hand->UpdateWeapon();
        // The root of 3 over 3 is the tangent of 30 degrees, so facing 1 aims at 30 and facing -1
        // at 150.
        owner->target_point = Vec2{float(facing) * 3, std::sqrt(3.f)};
        owner->FixedRotation();
        Run(.02);
        return owner->hand->weapon;
    }
    // Where its shots fly, each by whole degrees.
    static std::vector<int> Ways() {
        std::vector<int> ways;
        // Bullets without a body, or hardly moving, are not counted as flying.
        for (const Ref<RGBullet>& shot : FindAllOfType<RGBullet>())
            if (shot && shot->rigid2d && shot->rigid2d->Velocity().Length() > 1) {
                const Vec2 to = shot->rigid2d->Velocity();
                // The angle comes as -180 to 180; adding 360 and taking the remainder makes -90
                // into 270 and leaves 30 as it is.
                ways.push_back((int(std::lround(std::atan2(to.y, to.x) * 57.29578f)) + 360) % 360);
            }
        std::ranges::sort(ways);
        return ways;
    }

    Ref<RGEController> owner;
};

TEST_F(Guns, WhereTheyShoot) {
    struct Case {
        const char* kind;
        Data fields;
        bool holds;  // its attack is held, and then let go
        std::vector<int> right, left;
    };
    // Count means different things: for EGun002 it is the shots on each side of the middle one,
    // for EGun003 those that follow the first, each turned further by the angle. To the left the
    // turn is mirrored, so 30, 40, 50 become 150, 140, 130.
    const Case cases[] = {
        {"EGun001", {}, false, {30}, {150}},
        {"EGun002", {{"count", 1}}, false, {15, 30, 45}, {135, 150, 165}},
        {"EGun002", {{"count", 0}}, false, {30}, {150}},
        {"EGun003", {{"count", 0}}, false, {30}, {150}},
        {"EGun003", {{"count", 2}, {"angle", 10}, {"time_interval", .1}}, false, {30, 40, 50}, {130, 140, 150}},
        {"EGun004", {{"count", 3}}, true, {15, 30, 45}, {135, 150, 165}},
        {"EGun005", {}, false, {30}, {150}},
        {"EGun010", {}, false, {30}, {150}},
        {"EGun012", {}, false, {30}, {150}},
    };
    for (const Case& c : cases)
        for (const int facing : {1, -1}) {
            SCOPED_TRACE(std::string(c.kind) + (facing > 0 ? " to the right" : " to the left"));
            SetUp();
            const Ref<RGEWeapon> gun = Arm(c.kind, c.fields, facing);
            if (c.holds) {
                gun->anim->SetController({});  // its clips don't fire: letting go does
                owner->hand->SetAttack(true);
                Run(.1);
                // Nothing may fly while the attack is held.
                EXPECT_EQ(Ways(), std::vector<int>());
                owner->hand->SetAttack(false);
            } else
                owner->hand->SetAttackTrigger();
            Run(.9);
            EXPECT_EQ(Ways(), facing > 0 ? c.right : c.left);
            // Whatever the attack changed on its owner must be undone by now, or the foe would
            // stay slowed or fixed in its aim.
            EXPECT_NEAR(owner->role_attribute->speed_rate, 0, 1e-5f);
            EXPECT_FALSE(owner->shooting);
            EXPECT_TRUE(owner->weapon_lock_target);
        }
}

TEST_F(Guns, ItAimsWhereItSaidEvenIfItsTargetHasLeft) {
    Arm("EGun005", {}, 1);
    owner->hand->SetAttackTrigger();
    Run(.3);
    EXPECT_TRUE(owner->shooting);
    // The target moves to straight below after the attack has begun, yet the shot must still leave
    // at 30 degrees.
    owner->target_point = {0, -5};
    owner->FixedRotation();
    Run(.5);
    EXPECT_EQ(Ways(), std::vector{30});
}

// Ring, aimed shot, cross, or a jump: a quarter of all attacks each.
TEST_F(Guns, NeverTheSameTwice) {
    for (int seed = 0; seed < 30; ++seed) {
        SCOPED_TRACE(seed);
        SetUp();
        const Ref<RGEWeapon> gun = Arm("EGun006", {{"atk2_bullets", {"foe_pearl"}}, {"atk3_bullet", "foe_note"}}, 1);
        Random::Seed(seed);
        const std::size_t expected[] = {18, 1, 4, 0};
        // The draw of 0 to 99 is cut into four quarters: 60, say, gives index 2, the cross with
        // its 4 shots.
        const std::size_t shots = expected[Random::Range(0, 100) / 25];
        // Seeded again so that the gun's own first draw repeats the one just made. It must draw
        // its choice before anything else from this generator.
        Random::Seed(seed);
        gun->object()->Send("Attack");
        Run(.02);
        EXPECT_EQ(Ways().size(), shots);
    }
}

}  // namespace
