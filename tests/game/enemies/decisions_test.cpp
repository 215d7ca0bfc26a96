/*
 * Checks how an enemy decides, and how it is pushed, stunned, hurt and killed. The table in
 * Decisions replays the enemy's random stream in a second generator with the same seed, works out
 * the direction and the next pending call, and compares both with what Scout has set up. This
 * holds only while the two draw the same kinds of numbers in the same order, so a draw added,
 * dropped or moved in the enemy's code has to be matched here. The remaining tests mostly let the
 * world run and read positions, hit points and flags.
 */
#include "arena.h"
#include "game/enemies/basic_enemies.h"
#include "game/enemies/enemy_weapon.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/random/rg_random.h"

namespace {

// Draws what the enemy will draw.
struct Foreseen {
    RGRandom stream;
    explicit Foreseen(int seed) { stream.SetRandomSeed(seed); }
    int Mood() { return stream.Range(0, 10); }
};

struct Scene {
    const char* kind;
    Vec2 hero;           // from the enemy; none at zero
    bool wall, follows;  // between them; it has somewhere to go
};

// What it does follows from its seed and what it sees, and from nothing else.
TEST_F(Arena, Decisions) {
    const Scene scenes[] = {
        {"enemy_snuffer", {3, 0}, false, false},  {"enemy_snuffer", {9, 0}, false, false}, {"enemy_snuffer", {9, 0}, true, false},
        {"enemy_snuffer", {}, false, false},      {"enemy_snuffer", {}, false, true},      {"enemy_snuffer", {3, 0}, false, true},
        {"enemy_snuffer", {0, 25}, false, false}, {"enemy_bogling", {9, 0}, false, false}, {"enemy_tallow", {3, 0}, false, false},
    };
    int at = 0;
    for (const Scene& s : scenes)
        for (int seed = 0; seed < 40; ++seed) {
            SCOPED_TRACE(std::string(s.kind) + " in scene " + std::to_string(at) + " with seed " + std::to_string(seed));
            // Created asleep, so that it doesn't scout on its own during the short run and use up
            // draws. It is woken just before Scout is called by hand.
            const Ref<RGEController> enemy = AddEnemy(s.kind, {}, seed, false);
            const bool there = !(s.hero == Vec2());
            const Ref<Dummy> hero = there ? AddHero(s.hero) : Ref<Dummy>();
            const Ref<Object> wall = Object::Make("wall"), goal = Object::Make("goal");
            if (s.wall) {
                wall->layer = layer_wall;
                wall->SetPosition(s.hero * .5f);
                wall->Add<BoxCollider>()->SetSize({1, 4});
            }
            goal->SetPosition({0, 9});
            Run(.02);
            if (s.follows) enemy->SetDefaultTarget(goal);
            enemy->awake = true;
            enemy->Scout();

            Foreseen draws(seed);
            Vec2 way;
            const char* next = "EndCycle";
            // A first draw below ai_level makes it idle: the direction stays zero and the cycle
            // simply ends. Nothing further is drawn then.
            if (draws.Mood() >= enemy->ai_level) {
                // Sight needs a hero, no wall between and less than 20 units, so the one at 0, 25
                // exists but goes unseen.
                const bool sees = there && !s.wall && s.hero.Length() < 20;
                const Vec2 to = s.hero.Normalized();
                // With nobody in sight it heads for its goal, which lies straight up at 0, 9.
                if (!sees && s.follows)
                    way = {0, 1};
                else if (!sees) {
                    // The x is drawn before the y; swapping them would give another direction from
                    // the same stream.
                    const float x = draws.stream.Range(-1.f, 1.f), y = draws.stream.Range(-1.f, 1.f);
                    way = Vec2{x, y}.Normalized();
                } else if (enemy->Get<EnemyAI02>()) {
                    const int mood = draws.Mood();
                    // One draw in ten turns right of the hero, one turns left, and the rest go
                    // straight at it. For a hero at 9, 0 these are 0, -1 and 0, 1 and 1, 0.
                    way = mood == 0 ? Vec2{to.y, -to.x} : mood == 1 ? Vec2{-to.y, to.x} : to;
                } else {
                    const bool holds = bool(enemy->Get<EnemyAI03>());
                    // The value isn't needed, but the enemy draws it here, and leaving it out
                    // would shift each draw that follows.
                    if (holds) draws.stream.Range(enemy->scout_rate * .5f, enemy->scout_rate);
                    const int mood = draws.Mood();
                    // The distance it likes to keep. With a hero at 9, a mood of 5 gives 10 and it
                    // backs off, while a mood of 4 gives 9, which isn't more, so it comes on. A
                    // follower that doesn't hold gets no extra 5 and comes closer.
                    const float near = float(mood + (s.follows && !holds ? 0 : 5));
                    way = mood > 7 ? Vec2{to.y, -to.x} : mood > 5 ? Vec2{-to.y, to.x} : s.hero.Length() < near ? -to : to;
                    // Drawn after the direction: 0 to 6 lead to a shot, 7 to 9 to the end of the
                    // cycle.
                    if (draws.Mood() <= 6) next = "ShootReflection";
                }
            }
            EXPECT_NEAR(Distance(enemy->move_direction(), way), 0, 1e-4f);
            EXPECT_TRUE(enemy->IsCallPending(next));
            // Exactly one of the two may be pending, or the enemy would run two cycles at once or
            // stop for good.
            EXPECT_NE(enemy->IsCallPending("EndCycle"), enemy->IsCallPending("ShootReflection"));
            // Removed at once rather than at the end of a step, so the next seed's enemy can't see
            // this hero or be blocked by this wall.
            for (const Ref<Object>& one : {enemy->object(), wall, goal, hero ? hero->object() : Ref<Object>()})
                if (one) DestroyNow(one);
            at = int(&s - scenes);
        }
}

TEST_F(Arena, TheNearestOneInSightIsItsTarget) {
    const Ref<RGEController> enemy = AddEnemy("enemy_snuffer", {}, 3, false);
    const Ref<Dummy> far = AddHero({12, 0}), near = AddHero({0, 8});
    EXPECT_EQ(enemy->FindNearestTarget(20, MaskOf(layer_body_p)), near->object());
    // Now 21.5 away and past the range of 20, so the one at 12 is the nearest left.
    near->SetPosition({0, 21.5f});
    EXPECT_EQ(enemy->FindNearestTarget(20, MaskOf(layer_body_p)), far->object());
}

// A whole life: it sees, walks, announces, shoots, is hit and falls.
TEST_F(Arena, ShootsAndFalls) {
    const Ref<RGEController> enemy = AddEnemy("enemy_snuffer", {}, 4);
    const Ref<Dummy> hero = AddHero({6, 0});
    Run(12);
    ASSERT_FALSE(hero->hurts.empty());
    EXPECT_EQ(hero->hurts[0], 2);
    EXPECT_GT(enemy->Position().Length(), .5f);

    int told = 0;
    enemy->onEnemyDead.Add([&](Ref<RGEController>) { ++told; });
    const int hp = enemy->role_attribute->hp;
    enemy->GetHurt(hp - 1, hero->object());
    EXPECT_FALSE(enemy->dead);
    enemy->GetHurt(1, {});
    // The hit before this one has taken the last point. This one strikes a dead enemy and must not
    // announce the death again.
    enemy->GetHurt(1, {});
    EXPECT_TRUE(enemy->dead);
    EXPECT_EQ(told, 1);
    const std::size_t before = hero->hurts.size();
    const Vec2 fallen = enemy->Position();
    Run(8);
    EXPECT_LE(hero->hurts.size(), before + 1);  // of a shot that was on its way
    EXPECT_FALSE(enemy->awake);
    EXPECT_LT(Distance(enemy->Position(), fallen), 1);
    EXPECT_TRUE(enemy->anim->IsState("dead"));
}

TEST_F(Arena, PushesAndStuns) {
    const Ref<RGEController> enemy = AddEnemy("enemy_snail", {}, 4);
    Run(.1);
    // A negative push along one way is a push along the opposite way. Here 40 comes out as a speed
    // of 30.
    enemy->GetForce({1, 0}, -40);
    EXPECT_EQ(enemy->inertial_vel, 30);
    EXPECT_EQ(enemy->force_direction, Vec2(-1, 0));
    Run(.3);
    EXPECT_LT(enemy->Position().x, -1);
    enemy->Dizzy(3, true);
    EXPECT_EQ(enemy->inertial_vel, 0);
    // A stunned enemy has lost its inertia and takes up no new push.
    enemy->GetForce({1, 0}, 20);
    EXPECT_EQ(enemy->inertial_vel, 0);
    const Vec2 here = enemy->Position();
    Run(1);
    EXPECT_LT(Distance(enemy->Position(), here), .05f);
    // Two seconds of the first stun are left, but this one replaces it and ends after one.
    enemy->Dizzy(1, false);  // the new end counts
    Run(1.1);
    EXPECT_FALSE(enemy->dizzy);
}

TEST_F(Arena, HitsAreFilteredRefusedAndPaid) {
    const Ref<RGEController> enemy = AddEnemy("enemy_snail", {}, 4);
    Run(.04);
    const int hp = enemy->role_attribute->hp;
    // A negative amount must not heal, nor do harm.
    enemy->SyncGetHurt(-5);
    EXPECT_EQ(enemy->role_attribute->hp, hp);
    BattleData::data().factors.push_back(emBattleFactor::EnemyDefence);
    enemy->GetHurt(1, {});
    // With one point off each, the hits of 1 and 5 take 0 and 4.
    enemy->GetHurt(5, {});
    EXPECT_EQ(enemy->role_attribute->hp, hp - 4);
    enemy->onEnemyDamageProcess.Add([](int damage, bool local) { return local ? damage * 2 : 0; });
    // One point comes off first and the handler doubles the rest: 4 becomes 3, then 6, and the
    // total loss goes from 4 to 10. Doubling first would have cost 7.
    enemy->GetHurt(4, {});
    EXPECT_EQ(enemy->role_attribute->hp, hp - 10);
}

// The charger gives back the speed that its strike lent it, whatever happened meanwhile.
TEST_F(Arena, ChargerStrikesAndSlowsDown) {
    const Ref<RGEController> enemy = AddEnemy("enemy_bogling", {}, 4);
    const Ref<Dummy> hero = AddHero({2, 0});
    Run(.2);
    EXPECT_EQ(enemy->role_attribute->speed_rate, .5f);
    // The stun breaks into the strike while the speed is lent. The rate must be back at zero
    // before the stun ends, and the broken strike must hurt nobody; later the charger has to be
    // able to strike again.
    enemy->Dizzy(2, false);
    Run(1.5);
    EXPECT_EQ(enemy->role_attribute->speed_rate, 0);
    EXPECT_TRUE(hero->hurts.empty());
    Run(10);
    EXPECT_FALSE(hero->hurts.empty());
}

}  // namespace
