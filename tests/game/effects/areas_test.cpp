// Areas, and what talents and factors change about shots, whoever's class they are.
#include "game/companions/mount_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/weapons/weapon.h"
#include "proving_ground.h"

namespace {

using enum emBuff;

class Areas : public ProvingGround {};

// What each beat does by itself, without the buffs that go on by themselves.
TEST_F(Areas, BeatOnTheirSideUntilTheyEnd) {
    // Hurts lists single hits in order. Hurts(12, 1) in round brackets is twelve hits of 1, {20}
    // is one hit of 20, and {} means unharmed.
    struct Case {
        const char* area;
        emBuff talent;
        Hurts enemy, hero;
    };
    // A ward can work both ways. With ShieldGas, gas_both hurts enemies for 2 a beat where it was
    // 1, and the hero not at all, while ShieldFire changes nothing about it. Where fire and gas
    // are mixed a ward covers just its own half: fire_gas goes from ten 2s to 3 and 2 in turn, and
    // foe_fire_gas drops from ten hits to five.
    const Case cases[] = {
        {"gas_both", None, Hurts(12, 1), Hurts(12, 1)},
        {"gas_both", ShieldGas, Hurts(12, 2), {}},
        {"gas_both", ShieldFire, Hurts(12, 1), Hurts(12, 1)},
        {"gas", None, Hurts(10, 1), {}},
        {"foe_gas", None, {}, Hurts(5, 1)},
        {"foe_gas", ShieldGas, {}, {}},
        {"fire_patch", None, Hurts(10, 1), {}},
        {"fire_patch", ShieldFire, Hurts(10, 2), {}},
        {"foe_fire_patch", None, {}, Hurts(10, 1)},
        {"foe_fire_patch", ShieldFire, {}, {}},
        {"fire_gas", None, Hurts(10, 2), {}},
        {"fire_gas", ShieldGas, {3, 2, 3, 2, 3, 2, 3, 2, 3, 2}, {}},
        {"foe_fire_gas", None, {}, Hurts(10, 1)},
        {"foe_fire_gas", ShieldFire, {}, Hurts(5, 1)},
        {"frost", None, Hurts(8, 1), {}},
        {"frost", ShieldIce, Hurts(8, 2), {}},
        {"foe_frost", None, {}, Hurts(2, 1)},
        {"foe_frost", ShieldIce, {}, {}},
        {"foe_curse_gas", ShieldGas, {}, {}},
        {"holy_light", None, Hurts(4, 1), {}},
        {"healing_circle", None, {20}, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.area) + " with " + NameOf(c.talent));
        Anew({c.talent});
        // One post stands within reach and one well outside, so an area that is too wide shows up
        // as well.
        const Ref<Post> enemy = AddPost({1, 0}), outside = AddPost({5, 0});
        const Ref<Dummy> hero = AddHero({-1, 0});
        const Ref<StuffedPet> pet = AddPet({0, 1});
        // The second time it comes from the pool, if it goes there.
        for (int time = 0; time < 2; ++time) {
            const Ref<Object> area = Place(c.area);
            Run(9);
            // Taking the list out with exchange empties it, so the second round is compared from
            // nothing.
            EXPECT_EQ(std::exchange(enemy->hurts, {}), c.enemy);
            EXPECT_EQ(std::exchange(hero->hurts, {}), c.hero);
            // An area may be destroyed or only switched off for reuse; either counts as ended.
            EXPECT_FALSE(area && area->Active());
        }
        EXPECT_TRUE(outside->hurts.empty() && pet->hurts.empty());
        // Harm must be put down to the shooter, and a post that took none must name nobody.
        EXPECT_EQ(enemy->hurt_by, c.enemy.empty() ? Ref<Object>() : shooter);
    }
}

TEST_F(Areas, SpareARiderWhomHisMountProtects) {
    // The number is a count of hits of 1. The mount keeps off the gas half of foe_fire_gas, which
    // leaves five of its ten.
    for (const auto& [area, hurts] : {std::pair{"foe_gas", 0}, {"gas_violet", 0}, {"foe_curse_gas", 0}, {"foe_fire_gas", 5}}) {
        Anew();
        const Ref<Dummy> hero = AddHero({1, 0});
        // The mount waits forty units away, as it matters here only as what the hero rides.
        hero->mount = Clone(ResourcesUtil::Load("mvaken"), {0, 40})->Get<RGMountController>();
        // Clones carry a suffix after their name, as the firework's rocket does, so the plain name
        // is put back.
        hero->mount->object()->name = "mvaken";
        Place(area);
        Run(6);
        EXPECT_EQ(hero->hurts, Hurts(hurts, 1)) << area;
    }
}

class Talents : public ProvingGround {
protected:
    // What a row of six enemies takes of one shot, in all.
    int Harm(const char* name, const Shot& shot) {
        std::vector<Ref<Post>> row;
        for (int i = 1; i <= 6; ++i) row.push_back(AddPost({1.5f * float(i), 0}));
        Fire(name, shot);
        Run(.95);
        int harm = 0;
        for (const Ref<Post>& post : row) harm += std::accumulate(post->hurts.begin(), post->hurts.end(), 0);
        return harm;
    }
};

TEST_F(Talents, ChangeAShotAsTheyPromise) {
    struct Case {
        const char* name;
        Shot shot;
        emBuff talent;
        int without, with;
    };
    // The sums show what a talent changes. For bullet_thunder_call 5 * 4 = 20 becomes 5 * 6 = 30
    // when hits grow stronger, but 6 * 4 = 24 when there is one more of them. Shots with speed 0
    // are set down beside the row and work from there.
    const Case cases[] = {
        {"bullet_thunder_call", {}, MasterLaser, 5 * 4, 5 * 6},
        {"bullet_thunder_call", {}, MasterReflection, 5 * 4, 6 * 4},
        {"bullet_arcs", {.from = {3, 1.5f}, .speed = 0}, MasterLaser, 3 * 3 * 4, 3 * 3 * 6},
        {"bullet_storm_seed", {.from = {3, 1.5f}, .speed = 0}, MasterReflection, 3 * 3 * 4, 3 * 4 * 4},
        {"bullet_omen", {}, MasterStaff, 4 + 5 * 5, 4 + 5 * 6},
        {"bullet_spores", {.from = {1.5f, 1.8f}, .speed = 0}, MasterHold, 1 + 2 + 3 + 3, 1 + 2 + 5 * 3},
        {"bullet_spores", {.from = {1.5f, 1.8f}, .speed = 0}, ShieldGas, 1 + 2 + 3 + 3, 2 + 4 + 6 + 6},
        {"hammer_blast", {}, MasterLaser, 4, 2 * 4},
        {"hammer_blast_lightning", {.from = {0, 4}, .critic = 100}, MasterElementCritic, 3 * 4, 3 * 8},
        {"explode_energy", {}, MasterLaser, 4, 2 * 4},
        {"ray_ice", {.critic = 100}, MasterElementCritic, 6 * 4, 6 * 8},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.name) + " with " + NameOf(c.talent));
        Anew();
        EXPECT_EQ(Harm(c.name, c.shot), c.without);
        // The same shot is fired into a fresh world, so the talent is the one thing that differs.
        Anew({c.talent});
        EXPECT_EQ(Harm(c.name, c.shot), c.with);
    }
}

TEST_F(Talents, EveryEnchantedWeaponHurtsAndStaffsGainByTheirTalent) {
    for (const int number : {283, 284, 285, 286, 287, 288, 289, 290, 291, 292, 293, 294, 295, 297, 298}) {
        SCOPED_TRACE(number);
        Anew({MasterStaff});
        const Ref<RGController> knight = AddKnight();
        // The weapons numbered above 293 need their target close by.
        const Ref<Post> post = AddPost({number > 293 ? 1.6f : 4.5f, .3f});
        post->enemyTagRunTime = emEnemyTagRunTime::ChangeShapeTarget;
        // The clone goes into the knight's hand, while the loaded one keeps its plain attack to
        // compare with.
        const Ref<RGWeapon> made = ResourcesUtil::Load<RGWeapon>("weapon_" + std::to_string(number)), weapon = Clone(made);
        knight->attribute()->SetEnergy(100);
        knight->SetWeapon(weapon);
        Run(.5);
        weapon->SetAttack(true, true);
        Run(3);
        EXPECT_FALSE(post->hurts.empty());
        // Up to 293 the talent must raise the attack; above that it must leave it as it was.
        EXPECT_EQ(weapon->atk() > made->atk(), number <= 293);
    }
}

}  // namespace
