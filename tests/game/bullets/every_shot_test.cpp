// Shots as their templates make them, fired along a row of three targets before a wall.
#include "gallery.h"

namespace {

class EveryShot : public Gallery {
protected:
    // SetUpRow fills just one of these two lists, and TakeHurts reads both, so callers get three
    // entries in order of distance whichever side the targets are on.
    std::vector<Ref<Dummy>> row;
    std::vector<Ref<Visitor>> heroes;

    void SetUpRow(bool of_heroes = false) {
        // Tests call this again for every case, and without clearing, TakeHurts would go on
        // reading the targets of earlier cases.
        row.clear();
        heroes.clear();
        for (const float x : {3.f, 7.f, 11.f}) of_heroes ? heroes.push_back(AddHero({x, 0})) : row.push_back(AddDummy({x, 0}));
        AddWall({15, 0});
    }
    // Empties each target's list while reading it, so the next flight is compared from nothing.
    // The separate wounds of the dummies stay.
    std::vector<Hurts> TakeHurts() {
        std::vector<Hurts> hurts;
        for (const Ref<Dummy>& dummy : row) hurts.push_back(std::exchange(dummy->felt.hurts, {}));
        for (const Ref<Visitor>& hero : heroes) hurts.push_back(std::exchange(hero->felt.hurts, {}));
        return hurts;
    }
    static std::vector<std::string> AllBullets() {
        std::vector<std::string> names = Content::Templates();
        std::erase_if(names, [](const std::string& name) {
            // Those that their owner holds on to don't end by themselves.
            const Ref<RGBullet> bullet = Content::FindTemplate(name)->Get<RGBullet>();
            // Longer lives are left out because the tests wait 16 seconds for a shot to end, which
            // leaves at least 4 seconds for what it sets off.
            return !bullet || !bullet->awake || bullet->manual_destroy || bullet->destroy_time > 12;
        });
        return names;
    }
};

TEST_F(EveryShot, HurtsWhomItShouldAndIsCreditedToItsShooter) {
    struct Case {
        const char* shot;
        Firing how;
        std::vector<Hurts> hurts;  // in the first two seconds
        double first;              // seconds until somebody is hurt
        const char* buff = "";     // on the nearest
    };
    // A shot normally stops at the first target, and through = 1 lets the arrow hurt a second one
    // as well. In the last row round brackets make a count: 4 + 4 + 3 gives eleven hurts of 1.
    const Case cases[] = {
        {"bullet_arrow", {}, {{4}, {}, {}}, .22},
        {"bullet_arrow", {.through = 1}, {{4}, {4}, {}}, .22},
        {"bullet_arrow_fire", {.critic = 100}, {{4, 3, 3, 3, 3}, {}, {}}, .22, "buff_fire"},
        {"bullet_arrow_blast", {.through = 5}, {{4, 4}, {}, {}}, .22},
        {"bullet_rocket", {}, {{4}, {}, {}}, .24},
        {"bullet_cluster", {.damage = 9}, {{9, 4}, {}, {}}, .24},
        {"bullet_charge", {}, {{4}, {}, {}}, .24},
        {"bullet_burrower", {}, {{4}, {}, {}}, .24},
        {"bullet_lobbed", {.speed = 12}, {{}, {4}, {}}, .58},
        {"bullet_bottle", {.speed = 12}, {{1, 1, 1}, {1, 1, 1}, {}}, .58},
        {"bullet_pod", {}, {{4, 2, 2, 2}, {}, {}}, .22},
        {"bullet_fan", {}, {{3, 3, 3, 3}, {}, {}}, .14},
        {"bullet_glancing", {}, {{4}, {4}, {4}}, .22},
        {"bullet_icicle_freezing", {.critic = 100}, {{4}, {}, {}}, .22, "buff_ice"},
        {"bullet_boomerang", {}, {{4, 4}, {}, {}}, .22},
        {"bullet_black_hole", {.through = 9, .speed = 5}, {{2, 4, 2, 2, 2, 2}, {2, 2, 2}, {}}, .36},
        {"bullet_thunder_call", {}, {{4}, {4}, {4}}, 0},
        {"bullet_sky_strike", {}, {{}, {4, 6}, {}}, .14},
        {"bullet_fire_trail", {.speed = 0}, {Hurts(4 + 4 + 3, 1), {}, {}}, .02},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.shot);
        Clear();
        SetUpRow();
        // A case that expects a buff leaves its targets as they are, since fire has to take hold
        // of them. The others are protected, so that burning doesn't mix with the hurts of the
        // shot.
        if (!*c.buff)
            for (const Ref<Dummy>& dummy : row) Fireproof(dummy);
        const double start = Time::Now();
        Fire(c.shot, c.how);
        Run(1.96);
        // Stays at 99 when nobody is hurt, which then fails the comparison with the expected
        // moment.
        double first = 99;
        for (const Ref<Dummy>& dummy : row)
            for (const Wound& wound : dummy->wounds) {
                // The earliest wound needn't be on the nearest target: bullet_lobbed passes over
                // the first and lands on the second.
                first = std::min(first, wound.time - start);
                EXPECT_TRUE(wound.source == shooter);
            }
        EXPECT_NEAR(first, c.first, .05);
        EXPECT_EQ(TakeHurts(), c.hurts);
        EXPECT_TRUE(!*c.buff || row[0]->Find(c.buff));
    }
}

TEST_F(EveryShot, FliesFromThePoolAsItFlewNew) {
    for (const std::string& name : AllBullets()) {
        const Template kind = Content::FindTemplate(name);
        // Without the pool both flights would use new objects, and comparing them would prove
        // nothing about reuse.
        if (!PrefabPool::UsePool(kind) || kind->Child(0)->Get("ChangeShapeEffectTrigger")) continue;  // a sheep can't be hit anew
        SCOPED_TRACE(name);
        Clear();
        SetUpRow(name.starts_with("foe_"));
        for (const Ref<Dummy>& dummy : row) Fireproof(dummy);
        std::vector<std::vector<Hurts>> flights;
        for (int flight = 0; flight < 2; ++flight) {
            Fire(name);
            // Seeding for each flight makes random choices after the shot fall the same way twice,
            // so they can't pass for a difference between new and reused.
            Random::Seed(5);
            Run(16);
            flights.push_back(TakeHurts());
        }
        EXPECT_EQ(flights[0], flights[1]);
    }
}

TEST_F(EveryShot, IsMadeAnewForEachFlightIfItActsOnlyAtItsStart) {
    EXPECT_TRUE(PrefabPool::UsePool(Content::FindTemplate("bullet_bolt")));
    // One's flight says so, the other one's trigger.
    for (const char* name : {"boss_darting", "boss_ice_runner"}) EXPECT_FALSE(PrefabPool::UsePool(Content::FindTemplate(name))) << name;
}

// The two moments fall on either side of a typical first hit, which comes at about .22 seconds for
// an arrow: at .1 it is still flying, at .3 it has struck.
TEST_F(EveryShot, EndsWithoutATraceWhenShooterAndTargetsVanishInMidFlight) {
    for (const std::string& name : AllBullets())
        for (const double moment : {.1, .3}) {
            SCOPED_TRACE(name);
            // Read before clearing, so errors logged while the previous case is taken down count
            // too.
            const int errors = ErrorsLogged();
            Clear();
            SetUpRow(name.starts_with("foe_"));
            Fire(name);
            Run(moment);
            Destroy(shooter);
            // Going by RoleAttribute finds the targets of either side, dummies as well as heroes.
            for (const Ref<RoleAttribute>& target : FindAllOfType<RoleAttribute>()) Destroy(target->object());
            Run(16);
            EXPECT_EQ(ErrorsLogged(), errors);
            for (const Ref<Renderer>& left : FindAllOfType<Renderer>()) {
                if (left->GetInParents<RGEController>()) continue;  // it has hatched
                const Ref<RGBullet> arrow = left->GetInParents<RGBullet>();
                // Two things may stay in sight besides hatched creatures: bullets marked
                // dont_destroy and scorch marks. Any other renderer fails the test and is named by
                // its path.
                EXPECT_TRUE((arrow && arrow->dont_destroy) || left->Name().starts_with("scorch")) << left->object()->Path();
            }
        }
}

TEST_F(EveryShot, ArrowsPileUpInABodyAndStayInAWall) {
    SetUpRow();
    Fire("bullet_arrow");
    Fire("bullet_arrow");
    // Both start at x = 13, behind the last target at 11, so they meet nothing before the wall at
    // 15.
    const Ref<Object> in_wall = Fire("bullet_arrow", {.from = {13, 0}}), foes = Fire("foe_arrow", {.from = {13, 0}});
    Run(6);
    EXPECT_EQ(row[0]->Find("img/tmp_arrow_root")->ChildCount(), 2);
    EXPECT_EQ(in_wall->Parent()->tag, "Wall");
    // The arrow in the wall has lost its collider and can't hit anything more, while the foe's
    // arrow doesn't stay at all.
    EXPECT_FALSE(in_wall->Child(0)->Get<Collider>());
    EXPECT_FALSE(foes->Active());
}

TEST_F(EveryShot, IceShardsTakeTheSideOfTheirArrow) {
    AddDummy({3, 0});
    const Ref<Dummy> behind = AddDummy({5.5f, 0});
    const Ref<Visitor> friendly = AddHero({4.2f, 0});
    Fire("bullet_arrow_ice", {.critic = 100});
    // Just after the hit at about .22 seconds, while the three shards are still in flight. The one
    // heading 0 then passes the friend at 4.2 and hurts the enemy at 5.5.
    Run(.26);
    EXPECT_EQ(Headings("arrow_shard"), (std::vector{-120, 0, 120}));
    Run(1);
    EXPECT_EQ(behind->felt.hurts, Hurts{3});
    EXPECT_EQ(friendly->felt.hurts, Hurts{});
}

TEST_F(EveryShot, ARocketKeepsItsDamagePastAFriendAndOnAWall) {
    AddHero({2, 0});
    AddWall({6, 0});
    // Stands 1.5 units off the line of flight, so only the blast at the wall reaches it, and the
    // full 9 shows that the friend on the way took nothing from it.
    const Ref<Dummy> beside = AddDummy({5, 1.5f});
    Fire("bullet_rocket", {.damage = 9});
    Run(.7);
    EXPECT_EQ(beside->felt.hurts, Hurts{9});
}

TEST_F(EveryShot, AFoesRocketHurtsAHeroByItsBlastAlone) {
    const Ref<Visitor> hero = AddHero({3, 0});
    Fire("foe_rocket_shell", {.damage = 8});
    Run(.4);
    // The blast deals half of the given 8. A hit by the shell itself would add a second entry.
    EXPECT_EQ(hero->felt.hurts, Hurts{4});
}

TEST_F(EveryShot, AnEffectsFactorCountsOnceForEachHit) {
    SetUpRow();
    Fire("bullet_bolt", {.through = 2})->Child(0)->Add<RGBulletEffectTrigger>()->damageFactor = 2;
    Run(1.5);
    // The factor turns 4 into 8 for every target. If it were applied again to an already raised
    // damage, the row would read 8, 16, 32.
    EXPECT_EQ(TakeHurts(), (std::vector<Hurts>{{8}, {8}, {8}}));
}

TEST_F(EveryShot, AnEnergyBallGoesOutAfterAHitAndComesBack) {
    const Ref<Dummy> dummy = AddDummy({0, 0});
    Fire("bullet_energy_ball", {.critic = 0, .speed = 0});
    // The ball stands still on the dummy and hits about every 1.5 seconds, so 3.3 seconds have
    // room for three hits: at about 0, 1.5 and 3.
    Run(3.3);
    ASSERT_EQ(dummy->felt.hurts, (Hurts{4, 4, 4}));
    EXPECT_NEAR(dummy->wounds[1].time - dummy->wounds[0].time, 1.5, .05);
}

TEST_F(EveryShot, AZoneBoostsAThornOnceInEachFlight) {
    Fire("bullet_zone", {.damage = 2, .speed = 0, .from = {3, 0}});
    Fire("bullet_zone", {.damage = 2, .speed = 0, .from = {4, 0}});
    const Ref<Dummy> beyond_its_reach = AddDummy({8, 0});
    for (int flight = 0; flight < 2; ++flight) {
        const Ref<RGBullet> thorn = Fire("bullet_thorn")->Get<RGBullet>();
        // Checked before any time passes, so on the second flight a lifetime still stretched by
        // the zones of the first would be noticed.
        EXPECT_FLOAT_EQ(thorn->destroy_time, .45f);
        Run(1.5);
    }
    // The thorn passes two zones, yet its 4 rises by 2 only once, to 6. The second 6 shows that
    // the bonus doesn't pile up from flight to flight.
    EXPECT_EQ(beyond_its_reach->felt.hurts, (Hurts{6, 6}));
}

}  // namespace
