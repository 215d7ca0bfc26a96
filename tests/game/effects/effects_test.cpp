/*
 * Checks buffs, blasts, lightning and sword strikes against one motionless foe and a hero who
 * stands far off. SetUp gives the foe exactly 1000 health, and Lost counts down from that number,
 * so damage can be read as a plain figure. Most durations are pinned by looking shortly before and
 * shortly after the expected end. Talents are written straight into the run's data, before the
 * effect that should feel them. Strikes are built by hand and told of a hit directly, without any
 * flight or collision.
 */
#include <algorithm>

#include "../enemies/arena.h"
#include "game/bosses/boss_controller.h"
#include "game/data/saves/statistic_data.h"
#include "game/effects/beams/thunder.h"
#include "game/effects/blasts/explode.h"
#include "game/effects/buffs/elemental_buffs.h"
#include "game/effects/strikes/sword.h"
#include "game/foundation/lists/talents_and_factors.h"

CLASS(Dummy, RGController) {}

namespace {

class Effects : public Arena {
protected:
    // Blasts calls this again for each of its cases, so it must rebuild everything a case has
    // changed. The new BattleData drops the talents of the case before.
    void SetUp() override {
        Arena::SetUp();
        Run(.02);
        BattleData::SetData(std::make_shared<BattleData>());
        foe = AddEnemy("enemy_snail", {});
        foe->exEnemy = nullptr;
        Run(.02);
        // Lost relies on this 1000; change both together.
        foe->role_attribute->hp = foe->role_attribute->max_hp = 1000;
        foe->role_attribute->speed = 0;
        hero = AddHero({0, 30});
    }
    int Lost() const { return 1000 - foe->role_attribute->hp; }
    // One flag picks the target and also tells AttachBuff which side it is on. No source is given.
    Ref<Object> Give(const char* buff, bool to_enemy = true) {
        return AttachBuff(ResourcesUtil::Load(buff), to_enemy ? foe->object() : hero->object(), to_enemy, {});
    }

    Ref<RGEController> foe;
    Ref<Dummy> hero;
};

// One at once, then each half second, as long as it lasts.
TEST_F(Effects, FireAndPoisonGoOn) {
    struct Case {
        const char* buff;
        float immune;
        std::vector<emBuff> learnt;
        int lost;
        float lasts;
    };
    // Ticks come at 0, .5, 1 and so on. Fire burns 3 a tick: 8 ticks in 4 seconds make 24, and 4
    // ticks in 2 seconds make 12. ShieldFire raises a tick to 5, so 8 * 5 = 40. Poison takes 2, or
    // 3 with ShieldGas, in 10 ticks.
    const Case cases[] = {
        {"buff_fire", 1, {}, 24, 4},
        {"buff_fire", .5f, {}, 12, 2},
        {"buff_fire", 1, {emBuff::ShieldFire}, 40, 4},
        {"buff_posion", 1, {}, 20, 5},
        {"buff_posion", 1, {emBuff::ShieldGas}, 30, 5},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.buff);
        // Works as a factor on the duration: 1 keeps it whole, .5 halves it.
        foe->buff_immune = c.immune;
        BattleData::data().buffs = c.learnt;
        foe->role_attribute->hp = 1000;
        const Ref<Object> given = Give(c.buff);
        ASSERT_TRUE(given);
        EXPECT_FALSE(Give(c.buff));  // not twice
        Run(c.lasts - .1);
        EXPECT_TRUE(given);
        EXPECT_EQ(Lost(), c.lost);
        Run(.2);
        EXPECT_FALSE(given);
        const int all = Lost();
        Run(1);
        EXPECT_EQ(Lost(), all);
        // The rate has to return to 0, give or take float rounding.
        EXPECT_NEAR(foe->role_attribute->speed_rate, 0, 1e-5f);
    }
}

TEST_F(Effects, IceHoldsAndBreaks) {
    BattleData::data().buffs = {emBuff::ShieldIce};
    const Ref<Object> ice = Give("buff_ice");
    // With ShieldIce learnt the foe is held for 4.5 seconds, so it is still dizzy here and free .2
    // later.
    Run(4.4);
    EXPECT_TRUE(foe->dizzy);
    EXPECT_EQ(ice->Parent(), foe->object());
    Run(.2);
    EXPECT_FALSE(foe->dizzy);
    // On thawing the ice leaves the foe and lives on by itself for a while before it is destroyed.
    EXPECT_NE(ice->Parent(), foe->object());
    Run(4);
    EXPECT_FALSE(ice);
    Give("buff_ice", false);
    EXPECT_EQ(hero->dizzy_for, 0);  // who has learnt it isn't frozen
    BattleData::data().buffs.clear();
    Run(.1);
    Give("buff_ice", false);
    EXPECT_FLOAT_EQ(hero->dizzy_for, 1.5f);
    // Without the talent and at half duration the hold lasts 1.5 seconds.
    foe->buff_immune = .5f;
    Give("buff_ice");
    Run(1.4);
    EXPECT_TRUE(foe->dizzy);
    Run(.2);
    EXPECT_FALSE(foe->dizzy) << "bosses thaw sooner";
}

TEST_F(Effects, LightningGoesToTheNearestInSight) {
    // Distances from the foe are 3, 2, 5 and 5.4. The one at 2 is nearest but behind the wall, so
    // the two jumps go to those at 3 and 5.
    const Ref<RGEController> near = AddEnemy("enemy_snail", {3, 0}), hidden = AddEnemy("enemy_snail", {-2, 0}),
                             far = AddEnemy("enemy_snail", {0, 5}), farther = AddEnemy("enemy_snail", {0, -5.4f});
    const Ref<Object> wall = Object::Make("wall");
    wall->layer = layer_wall;
    wall->SetPosition({-1, 0});
    wall->Add<BoxCollider>()->SetSize({.2f, 3});
    Run(.02);
    // They must not walk, or the order of distances would change.
    for (const Ref<RGEController>& one : {near, hidden, far, farther}) one->role_attribute->speed = 0;
    // These keep their own maximum health, so Lost with its fixed 1000 doesn't fit them.
    const auto lost = [](const Ref<RGEController>& one) { return one->role_attribute->max_hp - one->role_attribute->hp; };
    const Ref<Object> given = Give("buff_lightning");
    Run(.1);
    EXPECT_EQ(std::vector({Lost(), lost(near), lost(far), lost(hidden), lost(farther)}), std::vector({1, 1, 1, 0, 0}));
    const auto arcs = [] {
        // A spent arc stays in the scene with its alpha at 0 until it is used again, so only
        // visible ones are counted.
        return std::ranges::count_if(FindAllOfType<Thunder>(), [](const auto& arc) { return arc->line->colour.a > 0; });
    };
    EXPECT_EQ(arcs(), 2);
    foe->GetHurt(10, {});  // it has to cool down first
    EXPECT_EQ(lost(near), 1);
    Run(.5);
    EXPECT_EQ(arcs(), 0);
    foe->GetHurt(10, {});
    EXPECT_EQ(lost(near), 2);
    Run(.02);
    EXPECT_EQ(arcs(), 2) << "from the pool";
    // From here on near must not be read any more; the checks below use far instead.
    DestroyNow(near->object());  // the arc stays where it was
    // However it went, it is not called any more.
    DestroyNow(given);
    Run(.5);
    foe->GetHurt(10, {});
    EXPECT_EQ(lost(far), 2);
    EXPECT_TRUE(foe->onEnemyHurted.Empty());
}

TEST_F(Effects, ReversedOnlyAsLongAsItLasts) {
    Give("buff_inversdir", false);
    Run(.1);
    EXPECT_TRUE(hero->move_invers);
    Run(3);
    EXPECT_FALSE(hero->move_invers);
    Give("buff_inversdir", false);
    Run(.1);
    EXPECT_TRUE(hero->move_invers);
    // The effect is cut short here, so the controls must be put right on removal and not only when
    // time runs out.
    DestroyBuffs(hero->object());  // as death does
    Run(.04);
    EXPECT_FALSE(hero->move_invers);
}

TEST_F(Effects, SpeedChanges) {
    foe->buff_immune = .5f;
    Give("buff_slow");
    EXPECT_FLOAT_EQ(foe->role_attribute->speed_rate, -.4f);
    Run(1.6);
    EXPECT_NEAR(foe->role_attribute->speed_rate, 0, 1e-5f);
    Give("buff_haste");
    // Haste lasts about 3 seconds: it is still there at 2.9 and gone at 3.1.
    Run(2.9);
    EXPECT_FLOAT_EQ(foe->role_attribute->speed_rate, .4f);
    Run(.2);
    EXPECT_NEAR(foe->role_attribute->speed_rate, 0, 1e-5f);
    Give("buff_slow", false);
    Run(1.4);
    EXPECT_FLOAT_EQ(hero->attribute()->speed_rate, -.4f);
    Run(.2);
    EXPECT_NEAR(hero->attribute()->speed_rate, 0, 1e-5f);
}

TEST_F(Effects, Blasts) {
    struct Case {
        const char* kind;
        int set, record;  // damage that its maker wrote; that of a record
        std::vector<emBuff> learnt;
        int foe, hero;  // what they lose, the first burn included
        bool burns;     // the hero, too
    };
    // The hero loses half, rounded down: 20 gives 10, 9 gives 4, 7 gives 3. ShieldFire brings his
    // 20 down to 5 and keeps him from burning, while the foe's burn rises from 3 to 5. A record
    // replaces the written damage, except for explode_dizzy, which keeps its 8 against 30.
    const Case cases[] = {
        {"explode", 20, 0, {}, 20 + 3, 10, true},
        {"explode", 20, 9, {}, 9 + 3, 4, true},
        {"explode", 20, 0, {emBuff::ShieldFire}, 20 + 5, 5, false},
        {"foe_blast", 7, 0, {}, 0, 3, true},
        {"explode_dizzy", 8, 30, {}, 8, 4, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.kind) + std::to_string(c.record));
        SetUp();
        BattleData::data().buffs = c.learnt;
        hero->SetPosition({1, 0});
        const Ref<Explode> blast = Clone(ResourcesUtil::Load(c.kind), {.5f, -.5f})->Get<Explode>();
        blast->damage = c.set;
        // Makes the burn certain, so the totals don't depend on luck.
        blast->fire_rate = 100;
        if (c.record) blast->UpdateInfo({}, DamageInfo().SetDamage(c.record));
        Run(.1);
        EXPECT_EQ(Lost(), c.foe);
        ASSERT_FALSE(hero->hurts.empty());
        // Only the first hurt is the blast's own; a burn may add more after it.
        EXPECT_EQ(hero->hurts[0], c.hero);
        EXPECT_EQ(bool(hero->Find("buff_fire")), c.burns);
        // Whoever loses health is pushed away, except by the dizzying blast.
        EXPECT_EQ(foe->inertial_vel > 0, c.foe && std::string(c.kind) != "explode_dizzy");
        Run(2);
        EXPECT_FALSE(blast);
    }
}

// A strike of the player's side that has such a trigger.
template <class T> Ref<T> Strike(int damage, int critical) {
    const Ref<Object> made = Object::Make("strike"), b = Object::Make("b", made);
    const Ref<T> trigger = b->Add<T>();
    // A critical chance of 100 always strikes critically and -1 never does, which keeps chance out
    // of these tests.
    made->Add<RGSword>()->UpdateInfo({}, DamageInfo().SetDamage(damage).SetCritic(critical).SetCamp(1));
    return trigger;
}

TEST_F(Effects, IceRisesInThreeRings) {
    const Ref<RGSwordTriggerIce> strike = Strike<RGSwordTriggerIce>(1, 100);
    strike->ice_obj = Object::Make("ice");
    const auto rings = [&] {
        std::array<int, 3> seen{};
        for (int i = 0; i < scene->temp_objects_parent->ChildCount(); ++i) {
            const Ref<Object> one = scene->temp_objects_parent->Child(i);
            // Whole division sorts by rounded distance: 0 and 1 fall in the first slot, 2 and 3 in
            // the second, 4 and 5 in the third. Anything further out makes at() throw. The name
            // leaves out the template itself.
            if (one->name == "ice(Clone)") ++seen.at(std::size_t(std::lround(Distance(one->Position(), strike->Position())) / 2));
        }
        return seen;
    };
    const Ref<Collider> other = foe->Get<BoxCollider>();
    strike->OnHit(other, false);
    EXPECT_EQ(rings(), (std::array{0, 0, 0}));
    // Only a critical hit raises ice: 4 pieces at once, then 6, then 8 as time passes.
    strike->OnHit(other, true);
    EXPECT_EQ(rings(), (std::array{4, 0, 0}));
    Run(.3);
    EXPECT_EQ(rings(), (std::array{4, 6, 0}));
    Run(1);
    EXPECT_EQ(rings(), (std::array{4, 6, 8}));
    strike->OnTaken();
    EXPECT_EQ(strike->ice_count, 0);
}

TEST_F(Effects, AStrikeLeavesItsBuffOnce) {
    const Ref<RGSwordBuffTrigger> strike = Strike<RGSwordBuffTrigger>(1, -1);
    strike->buff = ResourcesUtil::Load("buff_fire");
    const Ref<Collider> other = foe->Get<BoxCollider>();
    const auto burns = [&] { return foe->object()->GetAllInChildren<BuffFire>().size(); };
    strike->TriggerEnter(other);
    EXPECT_EQ(burns(), 0u);
    // The chance is read at the moment of the hit, so changing it on the finished strike is enough
    // to let the buff through.
    strike->critical = 100;
    strike->TriggerEnter(other);
    strike->TriggerEnter(other);
    EXPECT_EQ(burns(), 1u);
    EXPECT_EQ(Lost(), 3);  // elements strike hard only with the talent for it
}

// Only bosses, only alive, and not by a lucky hit.
TEST_F(Effects, AGauntletCountsItsBosses) {
    // A reference into the saved statistics, so each case below compares with the count before it
    // instead of expecting a total.
    int& count = StatisticData::data().one_pounch_kill_boss_count;
    count = 0;
    // Kind, critical chance, whether the strike carries the flag, and how much the count should
    // grow.
    for (const auto& [kind, critical, marked, counts] : {std::tuple{"boss_lampeater", -1, true, 1},
                                                         {"boss_lampeater", 100, true, 0},
                                                         {"boss_lampeater", -1, false, 0},
                                                         {"enemy_snail", -1, true, 0}}) {
        const Ref<RGEController> victim = AddEnemy(kind, {9, 9});
        Run(.04);
        const Ref<RGSwordTrigger> strike = Strike<RGSwordTrigger>(100000, critical);
        if (marked) strike->the_bullet()->object()->Add<OnePunchKillBossFlag>()->weapon_name = "weapon_135";
        const int before = count;
        strike->TriggerEnter(victim->Get<BoxCollider>());
        EXPECT_TRUE(victim->dead);
        // The victim is already dead by now, so this second touch must not count again.
        strike->TriggerEnter(victim->Get<BoxCollider>());
        EXPECT_EQ(count - before, counts) << kind << critical << marked;
    }
}

}  // namespace
