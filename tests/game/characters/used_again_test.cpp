// What flew before and comes from the pool again, in the hands of real heroes.
#include <gtest/gtest.h>

#include "game/bullets/prefab_pool.h"
#include "game/effects/strikes/sword.h"
#include "game/effects/triggers/rebound.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "training_ground.h"

using enum emHero;

namespace {

// Everything hits critically, and the energy never ends.
void MakeKeen(const TrainingGround& ground) {
    // Emptying the pool means that whatever is reused later was made in this test, by this hero.
    PrefabPool::Inst()->Reset();
    ground.MadeOf().critical = 100;
    ground.MadeOf().max_energy = 10'000;
    ground.MadeOf().SetEnergy(10'000);
}

TEST(UsedAgain, ATalentReachesWhatWasMadeBeforeIt) {
    for (const char* weapon : {"weapon_050", "weapon_094", "weapon_297"}) {
        // Attacks twice and returns only the damage of the second round: with 300 dealt before it
        // and 800 after, the result is 500. The talent is known from the start or learnt in
        // between.
        const auto dealt = [&](bool learnt_later) {
            TrainingGround ground({.hero = Ranger, .weapon = weapon}, {learnt_later ? emBuff::None : emBuff::MasterElementCritic});
            MakeKeen(ground);
            // A blade needs the foe within reach, at 1.7; other weapons get a distance of 4.
            ground.AddFoe({ground.hero->hand->IsMelee() ? 1.7f : 4, 0});
            ground.PressAttack(1);
            // Three seconds let the first shots end, so the second round can draw on objects made
            // before the talent.
            ground.Run(3);
            if (learnt_later) BattleData::data().LearnBuff(emBuff::MasterElementCritic, true);
            const int before = ground.Dealt();
            ground.PressAttack(1);
            ground.Run(3);
            return float(ground.Dealt() - before);
        };
        const float known = dealt(false);
        // A fifth either way is allowed: a known 500 accepts 400 to 600.
        EXPECT_NEAR(dealt(true), known, known / 5) << weapon;
    }
}

TEST(UsedAgain, HeartsAndWavesBounceEachTime) {
    for (const char* weapon : {"weapon_213", "weapon_274"}) {
        TrainingGround ground({.hero = Ranger, .weapon = weapon}, {emBuff::MasterReflection});
        MakeKeen(ground);
        // Four walls close a box around the hero, so whatever flies must meet one.
        for (const float side : {-5.f, 5.f}) AddWall({side, 0}, {1, 11}), AddWall({0, side}, {11, 1});
        ground.AddFoe({3, 0});
        // Kept across all four uses, because a pooled object comes back at the same address with
        // its count started over.
        std::map<ReboundEffectTrigger*, int> counted;
        for (int use = 0; use < 4; ++use) {
            int bounces = 0;
            ground.hero->BtnAtkClick(true);
            for (int frame = 0; frame < 100; ++frame) {
                // The hero is put back in the middle each frame, so all uses start from the same
                // spot.
                ground.hero->SetPosition({});
                ground.Run(.02);
                // A rise since the last frame counts as one bounce and a fall as none, so counts
                // of 0, 1, 1, 0, 1 give two.
                for (const Ref<ReboundEffectTrigger>& core : FindAllOfType<ReboundEffectTrigger>())
                    bounces += core->rebound_count > std::exchange(counted[&*core], core->rebound_count);
            }
            ground.hero->BtnAtkClick(false);
            ground.Run(2);
            EXPECT_GT(bounces, 0) << weapon << ", use " << use;
        }
    }
}

TEST(UsedAgain, ABladeSwingsAtItsOwnPaceAfterTheAssassins) {
    TrainingGround ground({Assassin});
    MakeKeen(ground);
    ground.AddFoe({1.7f, 0});
    // Three slashes leave used strikes in the pool, at whatever pace the Assassin gave them.
    for (int slash = 0; slash < 3; ++slash) ground.PressAttack(.4), ground.Run(1);
    ground.hero->hand->RemoveWeapon(ground.hero->hand->front_weapon);
    const Ref<Object> sword = Clone(ResourcesUtil::Load("weapon_025"));
    ground.hero->PickUpItem(sword, false);
    ground.Run(2);
    ground.hero->BtnAtkClick(true);
    // The button is still held, so the strike is caught in mid-swing; a speed left over from
    // before would differ from 1.
    ground.Run(.3);
    const Ref<RGSword> strike = FindOfType<RGSword>();
    ASSERT_TRUE(strike);
    EXPECT_EQ(strike->Get<Animator>()->speed, 1);
}

TEST(UsedAgain, ClawsKeepWhatRaisesThemThroughEachSwitch) {
    TrainingGround ground({.hero = Ranger, .weapon = "weapon_151"});
    const Ref<RGWeapon> claws = ground.hero->hand->front_weapon;
    const int damage = claws->atk();
    claws->SetWeaponItems({"wi_tassel"}, false);
    BattleData::data().LearnBuff(emBuff::MasterSpeedAtk, true);
    ground.hero->PickUpItem(Clone(ResourcesUtil::Load("weapon_000")), false);
    // The second round matters: a tassel applied anew at each switch would give damage + 4 by
    // then.
    for (int there_and_back = 0; there_and_back < 2; ++there_and_back) {
        ground.hero->BtnSwitchWeaponClick();
        EXPECT_EQ(claws->atk(), damage + 2);
        EXPECT_FLOAT_EQ(claws->_speedFactor, 1.1f);
        ground.hero->BtnSwitchWeaponClick();
    }
    BattleData::data().ForgetBuff();
    // Forgetting the talent has to take its tenth away completely and leave no remainder from the
    // switches.
    EXPECT_FLOAT_EQ(claws->_speedFactor, 1);
}

TEST(UsedAgain, ClawsThatTheRunWeakensAreWeakOnTheFloorToo) {
    for (const emBattleFactor factor : {emBattleFactor::FastShooter, emBattleFactor::SlowShooter}) {
        TrainingGround ground({Ranger});
        // The factor is set after the hero is ready but before the claws are made, so they meet it
        // from their first moment.
        BattleData::data().factors = {factor};
        const Ref<Object> claws = Clone(ResourcesUtil::Load("weapon_151"));
        ground.hero->PickUpItem(claws, false);  // before it has started, as a level begins
        ground.Run(.1);
        // The damage is read after the drop, so the weakening has to sit in the weapon and not in
        // the hand that held it.
        EXPECT_EQ(ground.hero->DropWeapon()->atk(), factor == emBattleFactor::FastShooter ? 1 : 4);
    }
}

TEST(UsedAgain, WhoFallsToAWeaponFallsToItsHero) {
    for (const char* weapon : {"weapon_284", "weapon_290", "weapon_108", "weapon_259", "weapon_156", "weapon_297"}) {
        TrainingGround ground({.hero = Ranger, .weapon = weapon});
        MakeKeen(ground);
        const bool near = ground.hero->hand->IsMelee();
        // Positions shrink to four fifths for blades, so {2, 0} becomes {1.6, 0}. Health drops to
        // 30 after AddFoe has raised it, so that foes can fall at all.
        for (const Vec2 at : {Vec2{2, 0}, Vec2{3, 1.5f}, Vec2{3, -1.5f}, Vec2{4, 0}, Vec2{2, 2}, Vec2{2, -2}})
            ground.AddFoe(near ? at * .8f : at)->role_attribute->hp = 30;
        const int before = RGGameProcess::Inst()->kill_count;
        for (int press = 0; press < 6; ++press) ground.PressAttack(1), ground.Run(1);
        // A foe may already be destroyed or only marked dead; both count as fallen.
        const auto fallen = std::ranges::count_if(ground.foes, [](const Ref<RGEController>& foe) { return !foe || foe->dead; });
        EXPECT_GT(fallen, 0) << weapon;
        // The difference must match exactly, so a kill that is missed and one that is counted
        // twice both fail.
        EXPECT_EQ(RGGameProcess::Inst()->kill_count - before, fallen) << weapon;
    }
}

}  // namespace
