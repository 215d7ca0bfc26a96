// What each class decides, and what it fires.
#include <numeric>

#include "arena.h"
#include "game/bullets/bullet.h"
#include "game/enemies/enemy_laser.h"
#include "game/foundation/random/rg_random.h"

namespace {

// One class's way through a cycle with a hero in sight and without one, told apart from the code that it tests.
struct Mind {
    // Must be the name of a template, since the tests hand it straight to AddEnemy.
    const char* kind;
    const char* draws_with_hero;  // in order: m the way, a the attack, t a time, l a further choice of attack
    char path;                    // c circles, s sidesteps twice in ten, - goes straight
    int attacks_up_to;            // the highest draw that attacks
    const char* attack_leaves;    // the call that is pending after a decision to attack
    const char* draws_attacking;  // further ones; * if the next cycle begins at once
    const char* draws_waiting;    // further ones when it doesn't attack
    const char* draws_alone;      // after its two for the way
};

// Read a row so: enemy_snuffer draws its way, then its luck, and attacks on 0 to 6 with
// ShootReflection pending; on 7 to 9 EndCycle is pending instead. A limit of -1 never attacks, as
// no draw is that low. enemy_shroud draws no luck, which then stays 0, so its limit of 9 makes it
// attack whenever it sees a hero. The two rows with a limit of 4 are treated specially by the
// test: they stand still to attack, and do so without a target too.
constexpr Mind minds[] = {
    {"enemy_snuffer", "ma", 'c', 6, "ShootReflection", "", "", "t"},
    {"enemy_bogling", "m", 's', -1, "", "", "t", ""},
    {"enemy_tallow", "tma", 'c', 6, "ShootReflection", "", "", "t"},
    {"enemy_snail", "m", 's', -1, "", "", "t", ""},
    {"enemy_gauntlet", "ma", 'c', 7, "TurnCanShoot", "l", "t", "t"},
    {"enemy_mimic", "ma", 's', 6, "ShootReflection", "", "", ""},
    {"e_boar02", "ma", 's', 5, "EndAtk", "", "", ""},
    {"e_spider01", "a", '-', 5, "TurnCanShoot", "*", "", ""},
    {"e_worm01", "a", '-', 4, "TurnCanShoot", "", "", "a"},
    {"enemy_urn", "a", '-', 4, "TurnCanShoot", "", "", "a"},
    {"enemy_match", "", '-', -1, "", "", "", ""},
    {"enemy_spyglass", "a", '-', 5, "OnAtk", "", "", ""},
    {"e_spider03", "ma", 'c', 7, "TurnCanShoot", "*", "t", "t"},
    {"enemy_puffball", "a", '-', 5, "TurnCanShoot", "*", "", ""},
    {"enemy_chandelier", "tma", 'c', 6, "ShootReflection", "", "", "t"},
    {"enemy_angler", "ma", 'c', 6, "ShootReflection", "", "", "t"},
    {"enemy_battery", "ma", 'c', 6, "ShootReflection", "", "", "t"},
    {"enemy_shroud", "m", 'c', 9, "Attack", "", "", "t"},
    {"enemy_kite", "ma", 's', 7, "Dash", "", "", ""},
};

// Replays the stream of an enemy with the same seed, so that a test knows the draws behind a
// decision. The starting values stand in for draws that a class doesn't make: a mood of 9 never
// sidesteps, and a luck of 0 attacks unless the limit is -1.
struct Foresight {
    RGRandom stream;
    int mood = 9, luck = 0;

    explicit Foresight(int seed) { stream.SetRandomSeed(seed); }
    // The results of t and l are dropped, but they have to be drawn all the same: a draw left out
    // would shift the ones after it and make Agrees fail.
    void Draw(std::string_view letters) {
        for (char letter : letters) {
            if (letter == 'm') mood = stream.Range(0, 10);
            if (letter == 'a') luck = stream.Range(0, 10);
            if (letter == 't') stream.Range(.5f, 1.f);
            if (letter == 'l') stream.Range(0, 100);
        }
    }
    // The way of an enemy without a target. The stream gives its numbers in order, so x must be
    // drawn before y; the other way round, the two would be swapped.
    Vec2 Wander() {
        const float x = stream.Range(-1.f, 1.f), y = stream.Range(-1.f, 1.f);
        return Vec2{x, y}.Normalized();
    }
    // Takes one more number from both streams. They match only if both have made the same draws so
    // far, apart from a chance of about one in 2^30. It moves both streams on, so it comes last in
    // a comparison.
    bool Agrees(RGEController& enemy) { return stream.Range(0, 1 << 30) == enemy.rg_random.Range(0, 1 << 30); }
};

class Kinds : public Arena {
protected:
    // Set up, awake, and not yet thinking.
    static Ref<RGEController> AddPaused(const std::string& kind, int seed = 3, Vec2 at = {}) {
        // The short run lets the new object have its first frame before a test calls its methods
        // by hand; awake is set after that frame.
        const Ref<RGEController> enemy = AddEnemy(kind, at, seed, false);
        Run(.02);
        enemy->awake = true;
        return enemy;
    }
    // Tests index this list by the order of firing, so it relies on the children being listed in
    // the order in which they were added.
    std::vector<Ref<RGBullet>> Shots() const { return scene->temp_objects_parent->GetAllInChildren<RGBullet>(); }
};

// Runs one decision by hand for each kind and seed, once with a target and once without, and
// compares the pending call, the direction and the number of draws with what the table foretells.
TEST_F(Kinds, EachClassDrawsItsWayAndItsAttackInItsOwnOrder) {
    const Ref<Dummy> hero = AddHero({7, 0});
    for (const Mind& mind : minds)
        for (int seed = 0; seed < 30; ++seed) {
            SCOPED_TRACE(std::string(mind.kind) + " with seed " + std::to_string(seed));
            // Both get the same seed but go through different branches, so each is checked against
            // a Foresight of its own. The second stands 50 away and is given no target.
            const Ref<RGEController> enemy = AddPaused(mind.kind, seed), alone = AddPaused(mind.kind, seed, {0, 50});
            enemy->target_obj = hero->object();
            enemy->RunReflection();

            Foresight draws(seed);
            draws.Draw(mind.draws_with_hero);
            Vec2 way{1, 0};
            // A mood of 0 steps down and 1 steps up; from 2 on it goes straight to the hero, who
            // stands to the right.
            if (mind.path == 's' && draws.mood < 2) way = {0, draws.mood == 0 ? -1.f : 1.f};
            // Moods 8 and 9 go down, 6 and 7 up, 3 to 5 away from the hero and 0 to 2 towards him.
            if (mind.path == 'c') way = draws.mood > 7 ? Vec2{0, -1} : draws.mood > 5 ? Vec2{0, 1} : draws.mood > 2 ? -way : way;
            const bool attacks = draws.luck <= mind.attacks_up_to, casts = mind.attacks_up_to == 4;
            EXPECT_TRUE(enemy->IsCallPending(attacks ? mind.attack_leaves : "EndCycle"));
            // With * the next cycle has already begun and drawn again, so neither the direction
            // nor the place in the stream can be foretold; only the pending call is checked for
            // it.
            if (!attacks || mind.draws_attacking[0] != '*') {
                EXPECT_NEAR(Distance(enemy->move_direction(), attacks && casts ? Vec2() : way), 0, 1e-4f);
                draws.Draw(attacks ? mind.draws_attacking : mind.draws_waiting);
                EXPECT_TRUE(draws.Agrees(*enemy));
            }

            alone->RunReflection();
            Foresight lonely(seed);
            way = lonely.Wander();
            // The two numbers for the way come first, then those of the table, so Wander has to
            // run before this.
            lonely.Draw(mind.draws_alone);
            const bool casts_blindly = casts && lonely.luck <= 4;
            EXPECT_NEAR(Distance(alone->move_direction(), casts_blindly ? Vec2() : way), 0, 1e-4f);
            // Exactly one of the two holds: either the cycle's end is pending, or it attacks
            // without seeing anybody.
            EXPECT_NE(alone->IsCallPending("EndCycle"), casts_blindly);
            EXPECT_TRUE(lonely.Agrees(*alone));
            // Both are removed at once, so that no foe of an earlier round is left to act in the
            // next.
            DestroyNow(enemy->object());
            DestroyNow(alone->object());
        }
}

TEST_F(Kinds, TurretsAndFrogsDecideWithoutWalking) {
    const Ref<Dummy> hero = AddHero({7, 0});
    for (int seed = 0; seed < 30; ++seed) {
        SCOPED_TRACE(seed);
        for (const char* kind : {"enemy_mould", "enemy_icicle", "enemy_sprinkler"}) {
            const Ref<RGEController> turret = AddPaused(kind, seed);
            // Unlike the test above, this sets no target: Scout has to find the hero itself, which
            // is checked below.
            turret->Scout();
            Foresight draws(seed);
            // The kind with this component draws nothing and shoots at once. The others draw their
            // luck and then a time, and may shoot on 6 to 9, so four times in ten.
            const bool whirls = bool(turret->object()->Get("EnemyAI18"));
            draws.Draw(whirls ? "" : "at");
            EXPECT_EQ(turret->target_obj, hero->object());
            EXPECT_EQ(turret->can_shoot, whirls || draws.luck > 5);
            EXPECT_EQ(turret->shooting, whirls);
            EXPECT_TRUE(turret->IsCallPending("EndCycle") && draws.Agrees(*turret));
            DestroyNow(turret->object());
        }
        // Each entry has the kind, whether it has a target, and the highest luck that jumps: 6 is
        // seven times in ten, 9 is every time, and 2, without a target, is three times in ten. The
        // first entry spells out the tuple type, which the others are converted to.
        for (const auto& [kind, sees, jumps_up_to] :
             {std::tuple{"enemy_frost_hare", true, 6}, {"enemy_frost_hare_ex", true, 9}, {"enemy_frost_hare", false, 2}}) {
            const Ref<RGEController> frog = AddPaused(kind, seed);
            if (sees) frog->target_obj = hero->object();
            frog->RunReflection();
            Foresight draws(seed);
            // With a target the way costs no draw; without one its two numbers come before the
            // luck. The order of these lines is therefore the order in the stream.
            const Vec2 way = sees ? Vec2{1, 0} : draws.Wander();
            draws.Draw("a");
            const bool jumps = draws.luck <= jumps_up_to;
            EXPECT_TRUE(frog->IsCallPending(jumps ? "ShootReflection" : "EndCycle") && draws.Agrees(*frog));
            EXPECT_NEAR(Distance(frog->move_direction(), jumps ? way : Vec2()), 0, 1e-4f);
            DestroyNow(frog->object());
        }
    }
}

TEST_F(Kinds, ATurretPutRightBelowAWallSeesAndIsSeen) {
    // The wall is given by centre and size, so it reaches from .5 to 1.5 in height, just above a
    // turret at the origin. The hero stands below and to the side, where the wall isn't between
    // them.
    AddWall({0, 1}, {3, 1});
    const Ref<Dummy> hero = AddHero({4, -3});
    for (const char* kind : {"enemy_mould", "enemy_icicle", "enemy_sprinkler"}) {
        const Ref<RGEController> turret = AddEnemy(kind, {});
        Run(5);
        EXPECT_FALSE(turret->kinematic) << "Its room wouldn't free its body";
        EXPECT_EQ(turret->target_obj, hero->object()) << kind;
        EXPECT_LT(turret->Position().Length(), .3f) << kind;
        DestroyNow(turret->object());
    }
}

// Some shots of one volley, evenly spread: {3, -18, 18, 6, 2} is three shots at -18, 0 and 18
// degrees with speed 6 and damage 2.
struct Row {
    int count;
    float first, step;  // degrees, from the aim unless the volley lies fixed in the world
    float speed;
    int damage;
    bool through = false;
};

TEST_F(Kinds, VolleysLieAroundTheAimOnBothSides) {
    struct Case {
        const char *kind, *call;
        bool aimed;
        std::vector<Row> shots;
    };
    // Rows whose count times step is 360, such as 18 by 20 or 8 by 45, go all the way round. A
    // kind with two rows fires them one after the other, in this order.
    const Case cases[] = {
        {"enemy_icicle", "OnAtk", true, {{3, -18, 18, 6, 2}}},
        {"enemy_stone_angel_ex", "OnAtk", true, {{9, -52, 13, 6, 3}}},
        {"enemy_gauntlet", "Atk3", false, {{18, -180, 20, 10, 3}}},
        {"e_spider03", "Atk1", true, {{1, 0, 0, 10, 4}}},
        {"e_spider03_ex", "Atk1", true, {{3, -20, 20, 10, 4}}},
        {"e_spider03", "Atk2", true, {{8, -180, 45, 11, 4}}},
        {"e_spider03_ex", "Atk2", true, {{8, -180, 45, 11, 5, true}}},
        {"e_spider01", "OnAtk", false, {{12, -180, 30, 6, 2}}},
        {"enemy_puffball", "OnAtk", false, {{12, -180, 30, 6, 2}}},
        {"enemy_snow_owlet", "OnAtk", true, {{3, -26, 26, 6, 2}}},
        {"enemy_snow_owlet_ex", "OnAtk", true, {{5, -40, 20, 6, 3}}},
        {"enemy_kite", "Dash", true, {{2, -90, 180, 6.5f, 2}}},
        {"enemy_kite_ex", "Dash", true, {{2, -90, 180, 3, 3}, {2, -90, 180, 8, 3}}},
    };
    for (const Case& c : cases)
        for (const float aim : {30.f, 160.f}) {
            SCOPED_TRACE(std::string(c.kind) + " " + c.call + " at " + std::to_string(aim));
            // Starts afresh, or Shots would also return the bullets of the case before.
            SetUp();
            const Ref<RGEController> enemy = AddPaused(c.kind);
            enemy->target_obj = AddHero(Direction(aim) * 9)->object();
            // The aim is set by hand, and FixedRotation must follow, so that the weapon points
            // there before the call fires it.
            enemy->target_point = enemy->target_obj->Position();
            enemy->FixedRotation();
            // Sends the firing call directly, without the decision or the wait that would lead to
            // it.
            enemy->object()->Send(c.call);
            const std::vector<Ref<RGBullet>> fired = Shots();
            // Runs on through all rows of the case. The assertion in the loop keeps the index
            // within the list, and the check after it finds shots too many.
            std::size_t at = 0;
            for (const Row& row : c.shots)
                for (int i = 0; i < row.count; ++i, ++at) {
                    ASSERT_LT(at, fired.size());
                    const Vec2 velocity = Direction((c.aimed ? aim : 0) + row.first + row.step * float(i)) * row.speed;
                    EXPECT_NEAR(Distance(fired[at]->rigid2d->Velocity(), velocity), 0, .01f) << i;
                    EXPECT_EQ(fired[at]->damage, row.damage);
                    EXPECT_EQ(fired[at]->damageInfo.throughCount > 0, row.through);
                }
            EXPECT_EQ(at, fired.size());
        }
}

TEST_F(Kinds, ABurstClosesInOnTheAimItBeganWith) {
    const Ref<RGEController> worm = AddPaused("e_worm01");
    worm->target_obj = AddHero({-30, 0})->object();
    worm->FixedRotation();
    worm->ShootReflection();
    // The hero leaves after the burst has begun; the shots must still close in on 180 degrees,
    // where he stood at first.
    worm->target_obj->SetPosition({-30, 30});
    Run(1.6);
    const std::vector<Ref<RGBullet>> fired = Shots();
    ASSERT_EQ(fired.size(), 11u);
    for (int i = 0; i < 10; ++i) {
        // The shots come in pairs on either side of the aim, 30 degrees closer each time: 0 and 1
        // fly at 30 and 330 degrees, 2 and 3 at 60 and 300, and 8 and 9 at 150 and 210.
        EXPECT_NEAR(Distance(fired[i]->rigid2d->Velocity(), Direction(180 + float((i % 2 ? 30 : -30) * (5 - i / 2))) * 6), 0, .01f) << i;
        EXPECT_EQ(fired[i]->damage, 2);
    }
    // The last shot goes along the first aim itself, twice as fast as the ten before it, and
    // passes through.
    EXPECT_NEAR(Distance(fired[10]->rigid2d->Velocity(), {-12, 0}), 0, .01f);
    EXPECT_TRUE(fired[10]->damageInfo.throughCount > 0 && fired[10]->damage == 3 && worm->weapon_lock_target);
}

TEST_F(Kinds, BothHandsFireTheWayTheirOwnerFaces) {
    for (const char* kind : {"enemy_chandelier", "enemy_drummer"}) {
        SetUp();
        const Ref<RGEController> enemy = AddPaused(kind);
        enemy->target_point = {-30, 0};
        enemy->ai_level = 10;
        enemy->FixedRotation();
        enemy->ShootReflection();
        Run(.2);
        // The kind with this component fires two shots in this time, the other six. The exact
        // count shows that neither hand is missing.
        EXPECT_EQ(Shots().size(), enemy->object()->Get("EnemyAI19") ? 2u : 6u) << kind;
        for (const Ref<RGBullet>& shot : Shots()) EXPECT_LT(shot->rigid2d->Velocity().x, -5) << kind;
    }
}

TEST_F(Kinds, BothHandsHitWhoStandsRightAboveOrBelow) {
    for (const char* kind : {"enemy_chandelier", "enemy_drummer"})
        for (const float away : {-1.6f, 1.6f}) {
            // The hero is placed so close and so steeply that a hand held to one side could shoot
            // past him.
            SetUp();
            const Ref<RGEController> enemy = AddPaused(kind);
            const Ref<Dummy> hero = AddHero({0, away});
            enemy->target_obj = hero->object();
            enemy->ai_level = 10;
            enemy->FixedRotation();
            enemy->ShootReflection();
            Run(1);
            EXPECT_FALSE(hero->hurts.empty()) << kind << " " << away;
        }
}

TEST_F(Kinds, ABeamEndsAtAWallArmsLateAndHurtsOnceForEachEntry) {
    const Ref<RGELaser> beam = Clone(ResourcesUtil::Load("foe_laser"), Vec2{0, .7f})->Get<RGELaser>();
    // The size is doubled to show that the length doesn't grow with it: the end is checked at 50
    // in the world.
    beam->object()->SetLocalScale(2);
    beam->UpdateAttribute({}, 4, .05f, 3);
    const Ref<Dummy> hero = AddHero({5, 0});
    Run(.36);
    EXPECT_NEAR(beam->end->Position().x, 50, .01f);
    EXPECT_TRUE(hero->hurts.empty()) << "It isn't armed yet";
    Run(.64);
    EXPECT_EQ(hero->hurts, std::vector{4}) << "He stood in it when it armed, and stayed";

    // The wall's centre is at 10.5 and it is 1 wide, so its near face is at 10, where the beam has
    // to end.
    AddWall({10.5f, 0}, {1, 40});
    // Each round takes him out of the beam and back in. The places at 5 and 8 cost him one hit
    // each; the one at 13 lies behind the wall and costs none, which makes three with the first.
    for (const float x : {5.f, 8.f, 13.f}) {
        hero->SetPosition({x, 5});
        Run(.1);
        hero->SetPosition({x, 0});
        Run(1);
    }
    EXPECT_NEAR(beam->end->Position().x, 10, .01f);
    EXPECT_EQ(hero->hurts, (std::vector{4, 4, 4}));
    beam->EndLaser();
    // He steps into the beam's place after its end has begun, so a fourth hit would show that it
    // still hurts while it fades.
    hero->SetPosition({5, 0});
    Run(1.1);
    EXPECT_EQ(hero->hurts.size(), 3u);
    EXPECT_FALSE(beam);
}

TEST_F(Kinds, ASpyglassTurnsAfterItsTargetButItsBeamStays) {
    const Ref<Dummy> hero = AddHero({6, 1});
    const Ref<RGEController> spyglass = AddPaused("enemy_spyglass");
    spyglass->target_obj = hero->object();
    Run(.1);
    // Drops whatever it has decided by itself in the meantime, so that the beam comes only from
    // the call sent next.
    spyglass->CancelCalls();
    spyglass->object()->Send("OnAtk");
    const Ref<RGELaser> beam = FindOfType<RGELaser>();
    const float way = beam->object()->Right().Angle();
    Run(.5);
    EXPECT_EQ(hero->hurts, std::vector{4}) << "He stood still in it";
    hero->SetPosition({-6, 1});
    // Checks the angle before each step of .02, over .8 seconds in all, while the hero stands on
    // the other side.
    for (int i = 0; i < 40; ++i, Run(.02)) ASSERT_NEAR(DeltaAngle(beam->object()->Right().Angle(), way), 0, .1f);
    EXPECT_EQ(spyglass->facing, -1);
    EXPECT_EQ(hero->hurts.size(), 1u);
}

TEST_F(Kinds, AWhirlersHandTurnsAsFastAtEveryFrameRate) {
    for (const int rate : {30, 60, 144, 180}) {
        const Ref<RGEController> sprinkler = AddPaused("enemy_sprinkler");
        const float from = sprinkler->fixed_angle;
        Run(2, rate);
        // About 87 degrees a second. At 30 frames that is 2.9 degrees a frame, at 180 about half a
        // degree; a fixed step for each frame would miss the range.
        EXPECT_NEAR(sprinkler->fixed_angle - from, 174, 10) << rate;
    }
}

TEST_F(Kinds, ATurningBeamSweepsItsLengthAndEndsByItself) {
    const Ref<RGERotationLaser> beam = Clone(ResourcesUtil::Load("foe_turning_laser"), Vec2{0, .7f})->Get<RGERotationLaser>();
    // The last value is the length: the end is later found 6 to the left of the base.
    beam->UpdateAttribute({}, 2, .05f, 3, 6);
    // Seen from the base at a height of .7, one is 4.3 away and within the beam's 6, the other 7.3
    // away and out of reach. Both stand above it, so that the turning beam passes them.
    const Ref<Dummy> near = AddHero({0, 5}), far = AddHero({0, 8});
    Run(4.5);
    EXPECT_NEAR(Distance(beam->end->Position(), {-6, .7f}), 0, .2f);
    EXPECT_EQ(near->hurts, std::vector{2});
    EXPECT_TRUE(far->hurts.empty());
    Run(4.6);
    EXPECT_FALSE(beam);
}

TEST_F(Kinds, NothingHurtsAGuardingDuellistOrAHiddenPuffball) {
    // Between the first call and the second, neither damage nor a push may have an effect; the
    // same hit after the second call must take its 3 points, or the guard would never end.
    for (const auto& [kind, begins, ends] : {std::tuple{"enemy_gauntlet", "Atk1", "EndAtk1"}, {"enemy_puffball", "BeginAtk", "EndAtk"}}) {
        const Ref<RGEController> enemy = AddPaused(kind);
        const int hp = enemy->role_attribute->hp;
        enemy->object()->Send(begins);
        enemy->GetHurt(3, {});
        enemy->GetForce({1, 0}, 20);
        EXPECT_EQ(enemy->role_attribute->hp, hp) << kind;
        EXPECT_EQ(enemy->inertial_vel, 0) << kind;
        enemy->object()->Send(ends);
        enemy->GetHurt(3, {});
        EXPECT_EQ(enemy->role_attribute->hp, hp - 3) << kind;
    }
}

TEST_F(Kinds, AStunReleasesAHeldWeaponOnlyOnce) {
    for (const char* kind : {"enemy_kettle", "enemy_chandelier"}) {
        const Ref<RGEController> enemy = AddPaused(kind);
        enemy->ai_level = 10;
        enemy->ShootReflection();
        enemy->ShootReflection();  // its cool-down may end before its attack does
        Run(.3);
        enemy->Dizzy(.2f, false);
        EXPECT_FALSE(enemy->shooting || enemy->IsCallPending("StopShooting")) << kind;
        Run(3);
        // Back to 0, because whatever the attack added must be taken away exactly once; a second
        // release would leave a remainder that stays with the enemy.
        EXPECT_NEAR(enemy->role_attribute->speed_rate, 0, 1e-5f) << kind;
    }
}

TEST_F(Kinds, AGhostThatIsHeldInAnAttackWaitsForItsNextCycle) {
    AddHero({7, 0});
    const Ref<RGEController> ghost = AddPaused("enemy_shroud");
    ghost->ai_level = 0;
    // Puts it in an attack by hand. Scout can't start another now, but must still leave EndCycle
    // pending, or nothing would wake its thinking again.
    ghost->shooting = true;
    ghost->Scout();
    EXPECT_TRUE(ghost->IsCallPending("EndCycle"));
}

TEST_F(Kinds, AGhostCanBeHitOnlyWhileItIsSeen) {
    AddHero({7, 0});
    const Ref<RGEController> ghost = AddEnemy("enemy_shroud_ex", {});
    int changes = 0;
    bool was = true;
    // Thirty seconds in steps of .02, long enough for it to vanish and return several times.
    for (int frame = 0; frame < 1500; ++frame) {
        Run(.02);
        const bool hittable = ghost->Get<BoxCollider>()->Enabled();
        if (ghost->anim->IsState("unseen")) { EXPECT_FALSE(hittable || ghost->Find("intensive")->Active()); }
        if (ghost->anim->IsState("attack")) { EXPECT_TRUE(hittable); }
        // exchange returns the last frame's value and stores this one, so each switch on or off
        // counts once; six are three times unseen and back.
        changes += std::exchange(was, hittable) != hittable;
    }
    EXPECT_GE(changes, 6);
}

TEST_F(Kinds, AWitchStunnedInHerWindUpStaysAndOneThatDashesGlancesOffWalls) {
    const Ref<RGEController> witch = AddPaused("enemy_kite");
    witch->rigibody->SetKinematic(false);
    witch->target_point = {9, 0};
    witch->GetForce({0, 1}, 1);
    witch->AttackCommand(0);
    Run(.2);
    witch->Dizzy(3, true);
    // Two of the three seconds of the stun, in which a dash that was only put off would show as
    // movement or shots.
    Run(2);
    EXPECT_LT(witch->Position().Length(), .1f);
    EXPECT_TRUE(Shots().empty());

    witch->ai_level = 10;
    // Together with the two seconds before, this outlasts the stun of three, so the next attack
    // starts from a free state.
    Run(1.1);
    AddWall({4, 0}, {1, 40});
    witch->AttackCommand(0);
    Run(1.95);
    // It set off to the right and met the wall, whose face is at 3.5; ending beyond -4 means that
    // it was thrown back and went on.
    EXPECT_LT(witch->Position().x, -4);
    EXPECT_EQ(witch->facing, -1);
}

TEST_F(Kinds, ABomberLightsItsBombsOnceOnSightOrWhenItFalls) {
    // The second stands 60 away, so that its bombs don't reach the hero and mix with the hits
    // counted below.
    const Ref<RGEController> elite = AddEnemy("enemy_cracker_ex", {}), fallen = AddEnemy("enemy_cracker", {60, 0});
    // Keeps the elite in place, so that only the hero's coming closer can bring him within its
    // sight.
    elite->role_attribute->speed = 0;
    const Ref<Dummy> hero = AddHero({0, 12});
    Run(5);
    EXPECT_FALSE(elite->HasTag(emEnemyTag::CannotCopy));
    hero->SetPosition({0, 1});
    fallen->GetHurt(1000, {});
    Run(10);
    EXPECT_TRUE(elite->HasTag(emEnemyTag::CannotCopy));
    EXPECT_EQ(std::count(hero->hurts.begin(), hero->hurts.end(), 2), 2);  // heroes take half of a blast
    EXPECT_FALSE(fallen->Find("img/bullet_boom/b"));
}

// Prints those who hurt far less on a slow device.
TEST_F(Kinds, DISABLED_EachHurtsAsMuchOnASlowDevice) {
    // Only prints, and expects nothing. GoogleTest skips a name with this prefix unless disabled
    // tests are asked for.
    int compared = 0;
    for (const std::string& name : Content::Templates()) {
        // A foe is known by its pair: either the name ends in _ex or there is a template with that
        // ending added.
        const bool a_foe = name.ends_with("_ex") || Content::HasTemplate(name + "_ex");
        if (!a_foe || !Content::FindTemplate(name)->Get<RGEController>()) continue;
        std::map<int, int> lost;  // by the frames of a second
        for (const int frames : {60, 15, 13})
            for (int seed = 1; seed <= 6; ++seed) {
                scene = OpenBareFloor();
                const Ref<Dummy> hero = AddHero({4, 0});
                AddEnemy(name, {}, seed);
                Run(30, frames);
                // Starts from the sum so far, so the damage of all six seeds adds up for each
                // frame rate.
                lost[frames] = std::accumulate(hero->hurts.begin(), hero->hurts.end(), lost[frames]);
            }
        // With so little damage a single hit more or less would decide the comparison.
        if (lost[60] <= 20) continue;
        ++compared;
        // In whole numbers: of 50 at full rate, 35 on a slow device passes and 34 is printed.
        if (std::min(lost[15], lost[13]) < lost[60] * 7 / 10)
            std::printf("%s hurts by %d, at 15 frames a second by %d, at 13 by %d\n", name.c_str(), lost[60], lost[15], lost[13]);
    }
    std::printf("%d foes were compared\n", compared);
}

}  // namespace
