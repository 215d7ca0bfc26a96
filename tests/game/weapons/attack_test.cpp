/*
 * Plays timed presses and releases against a held weapon and checks the attack cycle: how many
 * bullets leave, what energy is paid and whether the attack goes on. Shots does the timing,
 * stepping the world frame by frame and counting bullets through a listener. Other tests call the
 * weapon directly to check blocked keys, automatic fire, the bullet and damage data made for a
 * shot, and how changes and factors alter its numbers. Loops over cases that hold a new weapon
 * clear the world first, so that nothing from the previous case is left to act.
 */
#include "game/data/saves/player_save_data.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "range.h"

namespace {

DESCRIBE_RANGE

class AttackTest : public Range {
protected:
    // Presses and releases at their moments, in seconds, and counts what comes out.
    struct Press {
        double at;
        bool down;
        // Passed to SetAttack as its second argument.
        bool manual = true;
    };
    // Presses must be sorted by time. One that lies beyond the length is never sent, which lets a
    // case stop while the key is still down.
    static int Shots(const Ref<RGWeapon>& weapon, const std::vector<Press>& presses, double length) {
        int shots = 0;
        const int listener = weapon->onBulletCreate.Add([&shots](Ref<Object>) { ++shots; });
        std::size_t next = 0;
        // Frames last .02 seconds, so there are 50 to a second. The added half rounds to the
        // nearest frame, since a product such as .58 * 50 may come out just below 29 and would
        // lose a frame when cut.
        for (int frame = 0; frame < int(length * 50 + .5); ++frame) {
            // The small allowance lets a press at .06 fall into frame 3 even if 3 * .02 is not
            // exactly .06. Several presses may be due in one frame, and all are sent before it
            // runs.
            while (next < presses.size() && presses[next].at <= frame * .02 + 1e-6) {
                weapon->SetAttack(presses[next].down, presses[next].manual);
                ++next;
            }
            World::Frame(.02);
        }
        // The counter is a local captured by reference, so the listener may not outlive this call.
        weapon->onBulletCreate.Remove(listener);
        return shots;
    }
};

// Presses, energy and the weapon's pace: how many bullets leave, what is paid, what goes on.
TEST_F(AttackTest, OneTableForTheAttackCycle) {
    struct Case {
        const char* what;
        const char* weapon;
        int energy, consume;
        std::vector<Press> presses;
        double length;
        int shots, energy_left;
        bool attacks;
    };
    // Energy left is the start less the price of each paid attack: held for a second, seven shots
    // at 1 leave 93. With 3 energy at a price of 2, one shot leaves 1, too little for another, and
    // the attack ends although the key is down. The first bow case stops at .58, before its
    // release at .6, so the arrow exists but is not yet paid for.
    const Case cases[] = {
        {"a tap", "weapon_004", 100, 1, {{0, true}, {.04, false}}, 1, 1, 99, false},
        {"tapping fast fires no faster",
         "weapon_009",
         100,
         1,
         {{0, true}, {.02, false}, {.04, true}, {.06, false}, {.08, true}, {.1, false}},
         .12,
         1,
         99,
         false},
        {"held", "weapon_009", 100, 1, {{0, true}}, 1, 7, 93, true},
        {"five bullets, paid once", "weapon_020", 100, 3, {{0, true}, {.04, false}}, .5, 5, 97, false},
        {"energy runs out", "weapon_009", 3, 2, {{0, true}}, 1, 1, 1, false},
        {"no energy", "weapon_009", 1, 2, {{0, true}}, 1, 0, 1, false},
        {"what costs nothing needs none", "weapon_009", 0, 0, {{0, true}}, .1, 1, 0, true},
        {"a burst is paid once", "weapon_017", 100, 1, {{0, true}, {.04, false}}, .4, 3, 99, false},
        {"a bow nocks at once, and pays later", "weapon_023", 100, 1, {{0, true}, {.6, false}}, .58, 1, 100, true},
        {"a bow was let go", "weapon_023", 100, 1, {{0, true}, {.5, false}}, .8, 1, 99, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        World::Clear();
        const Ref<RGWeapon> weapon = Hold(c.weapon);
        ASSERT_TRUE(weapon);
        weapon->consume = c.consume;
        Energy(weapon) = c.energy;
        EXPECT_EQ(Shots(weapon, c.presses, c.length), c.shots);
        EXPECT_EQ(Energy(weapon), c.energy_left);
        EXPECT_EQ(weapon->atk_b(), c.attacks);
        // The holder's speed rate follows the attack: it is atk_move_speed while the attack goes
        // on and returns to 0 when it ends.
        EXPECT_FLOAT_EQ(weapon->controller->attribute()->speed_rate, c.attacks ? weapon->atk_move_speed : 0);
    }
}

TEST_F(AttackTest, AShotAnswersWithinAFrame) {
    const Ref<RGWeapon> weapon = Hold("weapon_000");
    Run(.1);
    // A length of .02 is exactly one frame, so the bullet has to leave in the frame of the press.
    EXPECT_EQ(Shots(weapon, {{0, true}}, .02), 1);
}

// A key that was let go while the weapon was blocked is no longer held: it must not fire by itself later.
TEST_F(AttackTest, ABlockedWeaponForgetsAKeyThatWasLetGo) {
    const Ref<RGWeapon> weapon = Hold("weapon_009");
    weapon->SetAttack(true, true);
    weapon->activate = false;
    weapon->SetAttack(false, true);
    EXPECT_FALSE(weapon->attackPressed);
    EXPECT_FALSE(weapon->atk_b());
    weapon->TurnActivate();
    EXPECT_FALSE(weapon->atk_b());
    // With no presses at all, any bullet in this second would come from the old key.
    EXPECT_EQ(Shots(weapon, {}, 1), 0);

    // Unless something else keeps it going.
    weapon->SetAutoAttack(1, 5, "drone");
    weapon->SetAttack(true, true);
    weapon->activate = false;
    weapon->SetAttack(false, true);
    EXPECT_FALSE(weapon->attackPressed);
    EXPECT_TRUE(weapon->atk_b());
}

TEST_F(AttackTest, ItFiresByItselfForAWhile) {
    const Ref<RGWeapon> weapon = Hold("weapon_009");
    Run(.04);
    // The speed factor, the seconds it lasts and a name for who asked. Both the firing and the
    // factor end when the time is up.
    weapon->SetAutoAttack(2, 1, "skill");
    EXPECT_TRUE(weapon->atk_b());
    EXPECT_FLOAT_EQ(weapon->_speedFactor, 2);
    weapon->SetAttack(true, true);
    weapon->SetAttack(false, true);
    EXPECT_TRUE(weapon->atk_b()) << "letting go ends only what was pressed";
    Run(1.1);
    EXPECT_FALSE(weapon->atk_b());
    EXPECT_FLOAT_EQ(weapon->_speedFactor, 1);

    weapon->SetAutoAttack(1, 60, "skill");
    // A dead holder ends it at once, though nearly all of the 60 seconds remain.
    weapon->controller->dead = true;
    Run(.06);
    EXPECT_FALSE(weapon->atk_b());
}

TEST_F(AttackTest, WhatAShotIs) {
    struct Case {
        const char* weapon;
        int facing;
        float aim, angle;
    };
    // Facing left turns a gun's aim of 30 into 180 - 30 = 150. The melee weapon_026 gets -30
    // instead.
    for (const Case& c :
         {Case{"weapon_000", 1, 30, 30}, Case{"weapon_000", -1, 30, 150}, Case{"weapon_026", -1, 30, -30}, Case{"weapon_029", 1, 30, 30}}) {
        World::Clear();
        const Ref<RGWeapon> weapon = Hold(c.weapon, {3, 4});
        weapon->deviation = 0;
        weapon->controller->SetFacing(c.facing);
        weapon->controller->fixed_angle = c.aim;
        weapon->controller->attribute()->critical = 7;
        const BulletInfo info = weapon->GetBulletInfo(9);
        EXPECT_FLOAT_EQ(info.directionAngle, c.angle) << c.weapon;
        EXPECT_EQ(info.reflectCount, -1);
        EXPECT_EQ(info.camp, 1);
        // The holder's critical chance is added to the weapon's own.
        EXPECT_EQ(weapon->GetDamageInfo(0).critic, weapon->critical() + 7);
        // Nobody holds it any more: what it still fires belongs to his side.
        weapon->object()->SetParent({});
        // The weapon was detached first so that it outlives its holder and can still be asked for
        // its camp.
        DestroyNow(weapon->controller->object());
        EXPECT_EQ(weapon->GetBulletInfo(0).camp, 1);
    }
}

// Two draws for each shot, so that all players see the same ones.
TEST_F(AttackTest, EachShotDrawsTwice) {
    const Ref<RGWeapon> weapon = Hold("weapon_000");
    RGRandom twin;
    weapon->rg_random.SetRandomSeed(99);
    twin.SetRandomSeed(99);
    weapon->controller->attribute()->deviation = 1;
    weapon->deviation = 10;
    // Thrown away: the angle comes from the second draw, so the twin has to skip one to stay
    // level. The holder's deviation of 1 widens the weapon's 10 to 20 either way.
    twin.Range(-20.f, 20.f);
    EXPECT_EQ(weapon->GetBulletInfo(0).directionAngle, twin.Range(-20.f, 20.f));
}

TEST_F(AttackTest, ChangesOfBullets) {
    const Ref<RGWeapon> weapon = Hold("weapon_000");
    struct Case {
        int damage;
        float factor;
        int after;
    };
    // Halving 3 gives 1.5, which becomes 2. Halving 1 still leaves 1, so a weapon that hurts keeps
    // hurting, while one without damage stays at 0 even when tripled.
    for (const Case& c : {Case{0, 3, 0}, Case{1, .5f, 1}, Case{3, .5f, 2}}) {
        weapon->bulletsInfo[0].damage = c.damage;
        weapon->ChangeAtk(c.factor, emChangeValueType::Multiply);
        EXPECT_EQ(weapon->atk(), c.after);
    }
    weapon->bulletsInfo[0].critic = 5;
    weapon->ChangeCritical(.5f, emChangeValueType::Multiply);
    // Here 2.5 becomes 2.
    EXPECT_EQ(weapon->critical(), 2);
    weapon->ChangeThrough(4, emDamageType::Laser);
    // The damage type limits whom the change reaches: one for lasers leaves this weapon as it was.
    EXPECT_EQ(weapon->throughCount(), 0);

    weapon->bulletsInfo[0].damage = 7;
    weapon->additionLevel = 3;
    EXPECT_EQ(weapon->GetDamageInfo(0).damage, 7);
    BattleData::data().gameMode = emGameMode::Defence;
    // The same damage and level as above; only the mode differs, so additionLevel counts in
    // Defence and not otherwise.
    EXPECT_EQ(weapon->GetDamageInfo(0).damage, 9);
}

TEST_F(AttackTest, FactorsOfTheRun) {
    BattleData::data().factors = {emBattleFactor::FastShooter, emBattleFactor::SlowShooter, emBattleFactor::DoubleCritic};
    const Ref<RGWeapon> weapon = Hold("weapon_004");
    // Read before any frame has run, because the factors take effect in the first frames and not
    // while the weapon is being put into the hand.
    const int damage = weapon->atk(), critic = weapon->critical();
    Run(.04);
    // The fast and the slow factor cancel each other out, in damage as well as in speed.
    EXPECT_FLOAT_EQ(weapon->_speedFactor, 1);
    EXPECT_EQ(weapon->atk(), damage);
    EXPECT_EQ(weapon->critical(), critic * 2);
}

TEST_F(AttackTest, Names) {
    // Upgraded weapons carry one or two x at the end of their name, and both forms lead back to
    // the plain one.
    EXPECT_EQ(RGWeapon::WeaponNameNormalized("weapon_000xx"), "weapon_000");
    EXPECT_EQ(RGWeapon::WeaponNameNormalized("weapon_000x"), "weapon_000");
    EXPECT_EQ(RGWeapon::WeaponNameNormalized("weapon_000"), "weapon_000");
    EXPECT_TRUE(RGWeapon::IsMelle("weapon_026"));
    EXPECT_FALSE(RGWeapon::IsMelle("weapon_000"));
}

}  // namespace
