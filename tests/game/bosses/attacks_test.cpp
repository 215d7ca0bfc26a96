// Which attack a draw gives, and what each attack fires. No room: as in the defence mode, these bosses have no maker.
#include <nlohmann/json.hpp>
#include "../enemies/arena.h"

#include "game/bosses/boss_ai.h"
#include "game/bullets/bullet.h"
#include "game/bullets/bullet_trigger.h"
#include "game/enemies/enemy_laser.h"
#include "game/enemies/enemy_maker.h"
#include "game/weapon_catalogue/charged/reload_clip.h"

namespace {

// A boss is added in one of two ways: AddStill for tests that send each attack event themselves,
// AddFighting for those that need its animator and decisions at work. Both run SetUp again, so a
// test looping over cases does not count the shots of one case in the next.
class Attacks : public Arena {
protected:
    // Awake, but it decides nothing and no clip plays.
    Ref<BossAI> AddStill(const std::string& kind, bool angry = false) {
        SetUp();
        // The boss gets a parent of its own, because some attacks depend on how many children that
        // parent has, and what they raise is looked for there.
        const Ref<BossAI> boss = Clone(ResourcesUtil::Load("boss_" + kind), Object::Make("creator"))->Get<BossAI>();
        // A fixed seed keeps whatever the boss draws for itself the same from run to run.
        boss->SetRGRandomSeed(3);
        boss->scout_rate = 1000;
        boss->role_attribute->speed = 0;
        boss->anim->SetEnabled(false);
        // The first frames let the boss finish starting up. What it scheduled meanwhile is then
        // cancelled, and only after that are the flags set. Anger is set as a bare flag, without
        // BossAngry, so nothing that BossAngry sets off gets mixed into the case.
        Run(.04);
        boss->CancelCalls();
        boss->awake = true;
        boss->angry = angry;
        return boss;
    }
    // Here the animator stays on and a hero stands to the right as a target. The parent is added
    // afterwards, since AddEnemy does not take one from this test.
    Ref<BossAI> AddFighting(const std::string& kind) {
        SetUp();
        AddHero({7, 0});
        const Ref<BossAI> boss = AddEnemy("boss_" + kind, {})->Get<BossAI>();
        boss->object()->SetParent(Object::Make("creator"));
        Run(.04);
        return boss;
    }
    // Sends an event by name, as a clip would. "InAtk04(2)" becomes InAtk04 with the number 2,
    // while a name without a bracket is sent without an argument. The closing bracket may stay,
    // because stoi stops at the first character that is not a digit.
    static void Call(const Ref<BossAI>& boss, const std::string& event) {
        const std::size_t open = event.find('(');
        open == event.npos ? boss->object()->Send(event)
                           : boss->object()->Send(event.substr(0, open), Data(std::stoi(event.substr(open + 1))));
    }
    // Tries seeds from 1 upwards until one gives the wanted draws. There is no upper limit, so a
    // condition that no seed can meet would hang the test.
    static void SeedFor(RGRandom& stream, const std::function<bool(RGRandom&)>& wanted) {
        for (int seed = 1;; ++seed) {
            RGRandom probe;
            probe.SetRandomSeed(seed);
            if (!wanted(probe)) continue;
            // The probe has already used up its draws, so the caller's stream starts afresh from
            // the same seed and will repeat them from the first.
            stream = RGRandom();
            return stream.SetRandomSeed(seed);
        }
    }
    // "1:17 2:35": attack 1 up to the draw 17, then 2 up to 35.
    static std::string Bands(const std::function<int(int)>& choose) {
        std::string bands;
        // A band is closed where the next draw gives another attack. The test for 99 comes first,
        // so choose is not asked about 100 and the last band is still written. Since choose is
        // called several times for the same draw, it must give the same answer each time.
        for (int draw = 0; draw < 100; ++draw)
            if (draw == 99 || choose(draw) != choose(draw + 1))
                bands += (bands.empty() ? "" : " ") + std::to_string(choose(draw)) + ":" + std::to_string(draw);
        return bands;
    }
};

// Walks through the draws 0 to 99 for each boss and state and compares the whole division, so a
// limit that is off by one shows up.
TEST_F(Attacks, EachDrawGivesItsBand) {
    struct Case {
        const char* boss;
        bool angry;
        int siblings;        // children of its parent, at least
        const char* before;  // an event that changes its state
        int started;         // an attack that does
        const char* bands;
    };
    // Rows for the same boss differ in one condition and show what it changes. With 11 children
    // beside it the pruner gives the draws 60 to 79 to attack 4; with 12 the same draws go to
    // attack 1. The sexton, once it has started attack 2, gives that attack's draws 10 to 29 to
    // attack 3.
    const Case cases[] = {
        {"lampeater", false, 0, "", 0, "1:17 2:35 3:54 4:99"},
        {"juggler", false, 0, "", 0, "4:23 2:59 3:79 5:99"},
        {"beacon", false, 0, "", 0, "1:24 2:49 3:74 4:99"},
        {"pruner", false, 11, "", 0, "1:19 2:39 3:59 4:79 5:99"},
        {"pruner", false, 12, "", 0, "1:19 2:39 3:59 1:79 5:99"},
        {"sexton", false, 0, "", 0, "1:9 2:29 3:49 4:69 5:99"},
        {"sexton", true, 0, "", 0, "1:19 2:49 3:64 4:84 5:99"},
        {"sexton", false, 0, "", 2, "1:9 3:49 4:69 5:99"},
        {"nebula", false, 4, "", 0, "1:29 2:49 3:69 4:99"},
        {"nebula", false, 5, "", 0, "1:29 2:49 3:69 1:99"},
        {"eclipse", false, 0, "", 0, "1:29 2:69 3:99"},
        {"eclipse", false, 0, "", 3, "1:69 3:99"},
        {"wisteria", false, 0, "", 0, "1:9 2:39 1:69 4:99"},
        {"wisteria", true, 0, "CreateBullet2", 0, "1:39 3:69 4:99"},
        {"hearth", false, 0, "InAtk03", 0, "1:19 2:49 3:74 4:99"},
        {"koi", false, 0, "", 0, "1:19 2:39 3:59 4:79 5:99"},
        {"hermit", false, 0, "", 0, "1:19 2:39 3:59 4:79 5:99"},
        {"fuse", false, 0, "", 0, "3:29 4:49 5:99"},
        {"fuse", false, 0, "", 5, "1:59 2:99"},
        {"flue", false, 0, "", 0, "1:29 2:49 3:79 4:99"},
        {"porter", false, 11, "", 0, "1:19 2:39 3:59 4:79 5:99"},
        {"porter", false, 12, "", 0, "1:19 2:39 3:59 2:79 5:99"},
        {"candelabrum", false, 0, "", 0, "4:32 5:65 6:99"},
        {"candelabrum", true, 0, "", 0, "1:32 2:65 3:99"},
        {"widow", false, 0, "", 0, "1:24 2:49 4:74 5:99"},
        {"rider", true, 0, "", 0, "1:32 2:65 3:99"},
        {"horse", false, 0, "", 0, "2:29 1:64 3:99"},
        {"foreman", false, 0, "", 0, "1:24 2:49 3:69 4:99"},
        {"sorbet", false, 0, "", 0, "1:32 2:65 3:99"},
        {"astronomer", false, 0, "", 0, "1:32 2:65 3:99"},
        {"belfry", false, 0, "", 0, "1:32 2:65 3:99"},
        {"belfry", false, 0, "InAtk02", 0, "1:49 3:99"},
        {"tinker", false, 0, "", 0, "1:24 2:49 3:74 4:99"},
        {"tinker", false, 0, "InAtk04", 0, "1:32 2:65 3:99"},
        {"seller", false, 0, "", 0, "1:19 2:39 3:59 4:79 5:99"},
    };
    for (const Case& c : cases) {
        // The boss counts as one of its parent's children, so a row with 12 needs at most 11
        // minions.
        const Ref<BossAI> boss = AddStill(c.boss, c.angry);
        while (boss->object()->Parent()->ChildCount() < c.siblings) Object::Make("minion", boss->object()->Parent());
        // An empty name sends nothing, and attack 0 starts nothing. The short run afterwards lets
        // the new state settle before the draws are tried.
        if (*c.before) Call(boss, c.before);
        if (c.started) boss->StartAttack(c.started);
        Run(.04);
        EXPECT_EQ(Bands([&](int draw) { return boss->ChooseAttack(draw); }), c.bands) << c.boss;
    }
}

// ChooseAttack is handed the first draw and takes a second one from the boss's own stream. The
// edge lies between 39 and 40: at 39 the choice is between attacks 5 and 6, at 40 between 1, 2 and
// 3.
TEST_F(Attacks, TheRidersSecondDrawChoosesBetweenHimAndHisHorse) {
    const Ref<BossAI> rider = AddStill("rider");
    for (const auto& [second, bands] : {std::pair{39, "5:65 6:99"}, {40, "1:32 2:65 3:99"}}) {
        const auto choose = [&, second = second](int draw) {
            // Reseeded before each choice, because ChooseAttack uses up a draw and Bands asks many
            // times. The wanted number has to be the first that the stream gives.
            SeedFor(rider->rg_random, [=](RGRandom& stream) { return stream.Range(0, 100) == second; });
            return rider->ChooseAttack(draw);
        };
        EXPECT_EQ(Bands(choose), bands);
    }
}

TEST_F(Attacks, TheForemanRaisesNoMoreWhileBothKindsStand) {
    const Ref<BossAI> foreman = AddStill("foreman");
    // Which kind is raised varies from call to call, so the event is repeated often enough for
    // both to be standing. Attack 3 then drops out and the other three share its draws.
    for (int i = 0; i < 20; ++i) Call(foreman, "InAtk03");
    EXPECT_EQ(Bands([&](int draw) { return foreman->ChooseAttack(draw); }), "1:29 2:65 4:99");
    // Marks the raised stones dead but leaves the foreman himself alive, as he is found among the
    // children too. With the stones gone, 50 is again the first draw that gives attack 3.
    for (const Ref<RGEController>& stone : foreman->object()->Parent()->GetAllInChildren<RGEController>()) stone->dead = !stone->isBoss();
    EXPECT_EQ(foreman->ChooseAttack(50), 3);
}

// The target lies 30 degrees above the side that the boss faces.
TEST_F(Attacks, EachVolleyHasItsShots) {
    struct Case {
        const char *boss, *event;
        bool angry;
        // 1 for right, -1 for left. Mirroring turns the aim of 30 degrees into 150, which is why
        // rows with -1 are written around 150.
        int facing;
        int count;
        std::vector<float> angles;  // some of them
        float slowest, fastest;
        int damage;  // the highest
    };
    // The angles follow from the aim and the spacing. Three koi shots 90 degrees apart around 30
    // give -60, 30 and 120. A ring of five from the porter has steps of 72, hence 30 and 102. The
    // candelabrum's ring of seven has steps of 51, not 51.43, so its last shot lies at 30 + 6 * 51
    // = 336.
    const Case cases[] = {
        {"lampeater", "InAtk01", false, 1, 13, {-30, 30, 90}, 8, 16, 5},
        {"lampeater", "InAtk02", false, 1, 18, {180, 160, 0}, 12, 12, 4},
        {"lampeater", "InAtk03", true, 1, 24, {60, 20}, 6, 12, 4},
        {"lampeater", "InAtk04", false, -1, 9, {70, 150, 230}, 10, 10, 4},
        {"juggler", "InAtk01", false, -1, 2, {150}, 16, 16, 5},
        {"juggler", "InAtk02", false, 1, 26, {-30, 30, 90}, 6, 18.67f, 5},
        {"juggler", "InAtk04(2)", true, 1, 9, {-50, 110}, 16, 16, 4},
        {"juggler", "InAtk05", true, 1, 30, {15, 60}, 6, 14, 4},
        {"beacon", "InAtk03", true, 1, 24, {180, 165}, 12, 12, 3},
        {"beacon", "InAtk04", false, -1, 3, {150, 90, 30}, 8, 8, 3},
        {"pruner", "InAtk01(1)", false, -1, 9, {70, 230}, 10, 10, 3},
        {"pruner", "InAtk02", false, 1, 1, {30}, 24, 24, 5},
        {"pruner", "InAtk05", false, 1, 24, {180, 15}, 12, 12, 4},
        {"sexton", "InAtk03H2", false, -1, 1, {150}, 12, 12, 3},
        {"eclipse", "Atk3CreateBullet", true, 1, 8, {}, 12, 12, 3},
        {"wisteria", "CreateBullet1", false, 1, 18, {}, 12, 12, 2},
        {"wisteria", "CreateBullet2", true, 1, 4, {0, 90}, 6, 6, 3},
        {"wisteria", "CreateBullet3", true, 1, 4, {45, 315}, 8, 8, 4},
        {"hearth", "InAtk02", false, -1, 1, {150}, 10, 10, 3},
        {"hearth", "InAtk04", false, 1, 6, {180, 60}, 8, 8, 3},
        {"hearth", "Atk04Combo", false, 1, 6, {210, 90}, 8, 8, 3},
        {"koi", "InAtk01", false, 1, 3, {-60, 30, 120}, 8, 8, 3},
        {"koi", "InAtk01", true, -1, 15, {150, 180}, 6, 8, 3},
        {"koi", "InAtk02", false, -1, 1, {150}, 10, 10, 3},
        {"koi", "InAtk03", false, 1, 18, {180, 20}, 12, 12, 3},
        {"koi", "InAtk04", true, 1, 12, {30}, 6, 6, 2},
        {"crucible", "InAtk01", true, 1, 18, {180}, 10, 10, 4},
        {"crucible", "InAtk02", true, 1, 18, {180}, 10, 10, 3},
        {"crucible", "InAtk05", true, 1, 3, {30, 150, 270}, 8, 8, 3},
        {"hermit", "InAtk01", false, 1, 19, {30, 180}, 10, 10, 3},
        {"hermit", "InAtk02(1)", false, 1, 12, {30, 60}, 10, 10, 3},
        {"fuse", "InAtk01", true, 1, 3, {5, 30, 55}, 14, 14, 5},
        {"fuse", "InAtk03", true, 1, 13, {45, 30}, 0, 10, 3},
        {"fuse", "InAtkOut", false, 1, 12, {180}, 10, 10, 3},
        {"flue", "InAtk01", true, -1, 5, {90, 210}, 12, 12, 4},
        {"damper", "InAtk03", false, 1, 10, {180, 36}, 6, 6, 3},
        {"porter", "InAtk01", false, 1, 5, {30, 102}, 16, 16, 0},
        {"porter", "InAtk03", true, -1, 6, {130, 150, 170}, 16, 16, 4},
        {"candelabrum", "InAtk01", true, 1, 17, {30, 22.5f}, 10, 12, 3},
        {"candelabrum", "InAtk04(7)", false, 1, 7, {30, 81, 336}, 12, 12, 0},
        {"candelabrum", "InAtk05", false, -1, 1, {150}, 8, 8, 5},
        {"widow", "InAtk01", false, -1, 19, {150}, 10, 10, 4},
        {"widow", "InAtk04", true, 1, 2, {-30}, 11, 11, 5},
        {"rider", "InAtk02(0)", false, 1, 13, {-60, 120}, 12, 12, 3},
        {"rider", "InAtk02(1)", false, 1, 7, {-60, 120}, 0, 0, 3},
        {"rider", "InAtk03(0)", false, -1, 16, {310, 10}, 9, 9, 4},
        {"rider", "InAttack05", false, 1, 3, {5, 55}, 9, 9, 2},
        {"foreman", "InAtk04", true, -1, 3, {135, 165}, 10, 10, 4},
        {"sorbet", "InAtk01", true, 1, 18, {}, 15, 15, 2},
        {"sorbet", "IntAtk03", false, 1, 20, {0, 90, 14.04f}, 7.21f, 10, 3},
        {"astronomer", "InAtk01", true, 1, 16, {}, 8, 8, 3},
        {"astronomer", "InAtk02", false, -1, 2, {150}, 7, 7, 4},
        {"belfry", "InAtk02_1", true, 1, 1, {30}, 9, 9, 3},
        {"tinker", "InAtk03", true, -1, 1, {150}, 14, 14, 4},
        {"seller", "InAtk01", true, 1, 4, {30, 120}, 16, 16, 3},
        {"seller", "InAtk03", false, -1, 6, {150, 210}, 8, 8, 4},
        {"seller", "InAtk04", false, 1, 4, {-3, 19, 41, 63}, 9, 9, 2},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.boss) + " " + c.event);
        const Ref<BossAI> boss = AddStill(c.boss, c.angry);
        // The target must be placed and the boss turned before the event is sent, because the
        // volley is aimed at that moment.
        boss->target_point = Direction(Mirrored(30, c.facing)) * 8;
        boss->FixedRotation();
        Call(boss, c.event);
        // No frame is run between the event and the count, so these are the shots as fired, with
        // their first angles and speeds. Shots that a later call would add are not included.
        std::vector<Ref<RGBullet>> shots = FindAllOfType<RGBullet>();
        // Has to stop the test rather than just note the failure, since the slowest and fastest of
        // an empty list are undefined.
        ASSERT_EQ(int(shots.size()), c.count);
        // Compared by the difference around the circle, so -30 also matches a shot whose angle
        // reads 330.
        for (const float angle : c.angles)
            EXPECT_TRUE(std::ranges::any_of(shots, [=](auto shot) { return std::abs(DeltaAngle(shot->object()->Angle(), angle)) < .1f; }))
                << angle;
        // Where a row gives the same speed twice, the two checks together show that the whole
        // volley flies at that speed.
        const auto [slowest, fastest] = std::ranges::minmax(shots, {}, [](auto shot) { return shot->speed; });
        EXPECT_NEAR(slowest->speed, c.slowest, .01f);
        EXPECT_NEAR(fastest->speed, c.fastest, .01f);
        // The damage sits on the trigger that belongs to b(), not on the bullet itself.
        const auto damage = [](const Ref<RGBullet>& shot) { return shot->b()->Get<RGBulletTrigger>()->damage; };
        EXPECT_EQ(damage(std::ranges::max(shots, {}, damage)), c.damage);
    }
}

// Counts what an attack makes over three seconds, for attacks that spread their work over many
// frames or make things other than plain shots.
TEST_F(Attacks, SeriesHaveTheirLength) {
    const std::tuple<const char*, const char*, bool, const char*, int> cases[] = {
        {"crucible", "InAtk04", false, "boss_wax_spike", 30},
        {"crucible", "InAtk04", true, "boss_wax_spike", 48},
        {"hermit", "InAtk04", true, "boss_wax_spike", 30},
        {"pruner", "InAtk04", false, "target", 4},
        {"nebula", "InAtk04", true, "target", 6},
        {"widow", "SpawnGhost", false, "ghost_temp", 3},
        {"widow", "SpawnGhost", true, "ghost_temp", 4},
        {"hearth", "InAtk01", true, "boss_falling_log", 5},
        {"candelabrum", "InAtk06", false, "boss_flagging_ember", 60},
        {"sorbet", "InAtk01", false, "boss_curving_scoop", 72},
        {"astronomer", "InAtk01", false, "boss_curving_star", 70},
        {"tinker", "InAtk04", false, "boss_falling_scrap", 3},
        {"belfry", "InAtk02", true, "safe_circle", 11},
    };
    for (const auto& [kind, event, angry, made, count] : cases) {
        const Ref<BossAI> boss = AddStill(kind, angry);
        Call(boss, event);
        // Ids are collected instead of counting what is there at the end: a thing that lives for
        // many frames counts once, and one that has already vanished still counts.
        std::set<std::uint64_t> seen;
        // Looks before the first frame is run, so things made by the event itself are seen too.
        // Both parents are searched because attacks place things under either, and only the start
        // of the name is compared because clones carry a suffix.
        for (int frame = 0; frame < 150; ++frame, Run(.02))
            for (const Ref<Object>& parent : {scene->temp_objects_parent, boss->object()->Parent()})
                for (int i = 0; i < parent->ChildCount(); ++i)
                    if (parent->Child(i)->name.starts_with(made)) seen.insert(parent->Child(i)->Id());
        EXPECT_EQ(int(seen.size()), count) << kind << " " << event;
    }
}

// Shots must follow the time passed and not the frames. One shot per frame would give about 30 in
// one run and 144 in another, while each run must come to 40, give or take 4.
TEST_F(Attacks, ASpiralIsAsDenseAtEveryFrameRate) {
    for (const int frames_a_second : {30, 60, 144}) {
        const Ref<BossAI> boss = AddStill("porter");
        Call(boss, "InAtk05");
        RunWorld(1, frames_a_second);
        EXPECT_NEAR(scene->temp_objects_parent->ChildCount(), 2 * 20, 4) << frames_a_second;
    }
}

TEST_F(Attacks, DeathEndsEveryBeam) {
    const std::pair<const char*, const char*> cases[] = {{"beacon", "InAtk01"}, {"sexton", "InAtk05H1"}, {"sexton", "InAtk05H2"},
                                                         {"nebula", "InAtk03"}, {"flue", "InAtk02"},     {"rider", "InAtk06"},
                                                         {"horse", "InAtk02"}};
    for (const auto& [kind, event] : cases) {
        const Ref<BossAI> boss = AddStill(kind);
        Call(boss, event);
        // Makes sure that there was a beam to end; without it the check after death would pass for
        // an event that fires nothing.
        ASSERT_TRUE(FindOfType<RGELaser>()) << kind;
        boss->GetHurt(100000, {});
        // The beam need not vanish with the blow itself; it has a little over a second to go.
        Run(1.1);
        EXPECT_FALSE(FindOfType<RGELaser>(true)) << kind;
    }
}

TEST_F(Attacks, TheHorsesBeamPointsAtItsTargetOnBothSides) {
    // The same slope on either side, as 180 - 30 = 150. A beam that ignored which way the horse
    // faces could be right for one of them but not for both.
    for (const float angle : {30.f, 150.f}) {
        const Ref<BossAI> horse = AddStill("horse");
        horse->target_point = Direction(angle) * 8;
        horse->FixedRotation();
        horse->StartAttack(2);
        Call(horse, "InAtk02");
        EXPECT_NEAR(FindOfType<RGELaser>()->object()->Right().Angle(), angle, .1f);
    }
}

// The wound of 7 comes first, as healing would not show at full health. In the stance a hit of 50
// gives the crucible 4 back, so it stands 3 below full; the next one would bring it 1 above, but
// health stops at full. For the hermit the healing is 5, and the second hit is capped in the same
// way.
TEST_F(Attacks, HitsHealACrabInItsStanceUntilItIsStunned) {
    for (const auto& [kind, healing] : {std::pair{"crucible", 4}, {"hermit", 5}}) {
        const Ref<BossAI> crab = AddStill(kind);
        // A reference, so each check below reads the health as it is at that moment.
        int& hp = crab->role_attribute->hp;
        const int whole = hp;
        crab->GetHurt(7, {});
        crab->StartAttack(3);
        crab->GetHurt(50, {});
        EXPECT_EQ(hp, whole - 7 + healing);
        crab->GetHurt(50, {});
        EXPECT_EQ(hp, whole);
        // The stun ends the stance at once: with no frame run in between, the next hit costs its
        // full 9.
        crab->Dizzy(1, false);
        crab->GetHurt(9, {});
        EXPECT_EQ(hp, whole - 9);
    }
}

TEST_F(Attacks, TheNebulaHidesInItsOwnGas) {
    const Ref<BossAI> nebula = AddStill("nebula");
    const int whole = nebula->role_attribute->hp;
    Call(nebula, "InAtk02");
    // Gives the gas time to form around the nebula before the first hit is tried.
    Run(1.2);
    nebula->GetHurt(9, {});
    EXPECT_EQ(nebula->role_attribute->hp, whole);
    // A stun takes the protection away immediately, so the same hit of 9 now counts in full.
    nebula->Dizzy(1, false);
    nebula->GetHurt(9, {});
    EXPECT_EQ(nebula->role_attribute->hp, whole - 9);
}

TEST_F(Attacks, HitsOnTheSorbetsCorpseDoNothing) {
    const Ref<BossAI> sorbet = AddStill("sorbet", true);
    // The blast comes with the tenth hit, whatever the damage. Looking before each hit proves that
    // none of the first nine sets it off.
    for (int hit = 0; hit < 10; ++hit) {
        EXPECT_FALSE(FindObject("boss_blast(Clone)"));
        sorbet->GetHurt(1, {});
    }
    EXPECT_TRUE(FindObject("boss_blast(Clone)"));
    sorbet->GetHurt(100000, {});
    // Long enough for the first blast to disappear as well, so one found further down could only
    // come from hits on the corpse.
    Run(5);
    EXPECT_FALSE(sorbet->GetInChildren<ReloadClip>(true));
    for (int hit = 0; hit < 10; ++hit) sorbet->GetHurt(1, {});
    EXPECT_FALSE(FindObject("boss_blast(Clone)"));
    // Nothing may be left scheduled either, or a blast could still follow after the test has
    // looked.
    EXPECT_FALSE(sorbet->IsCallPending());
}

TEST_F(Attacks, ALanternComesHomeOrIsRemovedWhenHomeIsGone) {
    const Ref<BossAI> seller = AddStill("seller");
    const Ref<Object> pole = seller->Find("img/lanterns"), lantern = pole->Child(0);
    // Remembered before the throw, because the lantern must come back to this very spot and not
    // merely to the pole.
    const Vec2 home = lantern->Position();
    seller->target_point = {6, 0};
    Call(seller, "InAtk05");
    Run(2);
    // Lanterns in flight are no longer children of the pole. After two seconds it is empty, and
    // after seven it must hold its three again.
    EXPECT_EQ(pole->ChildCount(), 0);
    Run(5);
    EXPECT_EQ(pole->ChildCount(), 3);
    EXPECT_LT(Distance(lantern->Position(), home), .01f);

    // Taken as a starting figure, so only errors logged from here on count.
    const int errors = ErrorsLogged();
    Call(seller, "InAtk05");
    Run(1);
    // The pole goes with the seller while the lanterns are out, which leaves them nowhere to
    // return to. They must then remove themselves, and the reference to a destroyed lantern reads
    // as false.
    Destroy(seller->object());
    Run(5);
    EXPECT_FALSE(lantern);
    EXPECT_EQ(ErrorsLogged(), errors);
}

// Three bosses are put where a maker would normally be asked for something, and the error count
// taken at the start covers them all.
TEST_F(Attacks, WithoutAMakerTheHorseWakesTheMothFallsAndTheBelfrySummonsBesideItself) {
    const int errors = ErrorsLogged();
    const Ref<BossAI> rider = AddFighting("rider");
    rider->BossAngry();
    Run(10);
    const Ref<Object> horse = rider->object()->Parent()->Find("boss_horse(Clone)");
    // Checked before the horse is used, since the next line reaches into it.
    ASSERT_TRUE(horse);
    EXPECT_TRUE(horse->Get<BossAI>()->awake);

    const Ref<BossAI> moth = AddFighting("mothmother");
    moth->GetHurt(100000, {});
    Run(.1);
    EXPECT_EQ(moth->anim->State(), "dead");

    const Ref<BossAI> belfry = AddFighting("belfry");
    Call(belfry, "InAtk01");
    // With no room to choose a place from, the target mark has to appear exactly where the belfry
    // stands.
    EXPECT_EQ(FindOfType<TargetEffect>()->Position(), belfry->Position());
    EXPECT_EQ(ErrorsLogged(), errors);
}

// The attack, the anger and the deadly blow follow each other without a frame between them, so the
// animator finds their requests waiting together. Death must win: three seconds later the toad is
// lying down and no bullet is about.
TEST_F(Attacks, ATriggerInTheFrameOfDeathRaisesNoCorpse) {
    const Ref<BossAI> toad = AddFighting("lampeater");
    toad->StartAttack(2);
    toad->BossAngry();
    toad->GetHurt(100000, {});
    Run(3);
    EXPECT_EQ(toad->anim->State(), "lies");
    EXPECT_FALSE(FindOfType<RGBullet>());
}

TEST_F(Attacks, AngerDoesNotCutTheJugglersStream) {
    const Ref<BossAI> juggler = AddFighting("juggler");
    juggler->anim->Play("atk_1");
    Run(.7);
    // Makes sure that the stream is already running when the anger comes; otherwise the rest would
    // test nothing.
    ASSERT_TRUE(juggler->IsCallPending("CreateBullet01"));
    juggler->BossAngry();
    juggler->anim->SetTrigger("atk_2");
    Run(.6);
    EXPECT_FALSE(juggler->IsCallPending("CreateBullet01"));
}

}  // namespace
