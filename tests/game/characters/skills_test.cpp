/*
 * Casts the heroes' skills in a training ground and checks what comes of it: damage, healing or
 * protection, the things made, the start of the recharge, and a hero left as he was. The general
 * tests run through one table of skills, and the later ones take up single heroes with their own
 * rules. Time passes only through Run and the press helpers, mostly in steps of .02 seconds, so a
 * frame number divided by 50 gives seconds. Tests that look for lasting traces take a description
 * of the hero before the cast and compare it after a long wait. Where errors matter, their count
 * is read before the ground is built and again at the end, so only the difference counts.
 */
#include <gtest/gtest.h>

#include "game/bullets/bullet_factory.h"
#include "game/bullets/damage_carrier.h"
#include "game/bullets/hits.h"
#include "game/characters/heroes/assassin.h"
#include "game/characters/heroes/engineer.h"
#include "game/characters/heroes/necromancer.h"
#include "game/characters/heroes/werewolf.h"
#include "game/characters/skin_data.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/effects/buffs/buff.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/joy_control.h"
#include "training_ground.h"

using enum emHero;

namespace {

// The value decides how a row is tried: a healer starts with 1 health, a shield is struck shortly
// after the press, and the two that hurt must have dealt damage by the end.
enum Good { hurts, with_attack, heals, shields };  // with_attack: it hurts only together with the attack button

// One row holds what the general tests expect of one skill, at training level 0 and at level 7.
struct Skill {
    emHero hero;
    int index;
    Good does;
    // With nullptr nothing is counted, so both numbers of such a row have to be 0.
    const char* makes;       // the class of what it makes, if anything
    int made, made_trained;  // so many at once
    float recharges_from;    // seconds after the press, give or take a fifth of one; below 0: it depends on the fight
};
// In the Mage's second row, for example, 6 boxes stand at once when he is untrained and 18 at
// level 7, and the recharge starts with the press. A new row is taken up by the four tests that
// loop over this table. The one about walls skips what is not marked as hurts.
const Skill skills[] = {
    {Knight, 0, with_attack, "RGWeapon", 2, 2, 5},
    {Knight, 1, with_attack, "RGWeapon", 1, 1, 5},
    {Ranger, 0, shields, nullptr, 0, 0, .4f},
    {Ranger, 1, hurts, "RGSwordSlash", 1, 1, .2f},
    {Mage, 0, hurts, "BulletThunder", 1, 1, .4f},
    {Mage, 1, hurts, "ExplodeIceBox", 6, 18, 0},
    {Assassin, 0, shields, "RGSword", 1, 1, 0},
    {Assassin, 1, hurts, "NpcMercenaryController", 1, 1, 0},
    {Alchemist, 0, hurts, "BulletParabola", 1, 3, 0},
    {Alchemist, 1, hurts, "BulletParabola", 1, 1, 0},
    {Engineer, 0, hurts, "RGBatteryController", 1, 1, 0},
    {Engineer, 1, with_attack, "RGMountController", 1, 1, -1},
    {Vampire, 0, heals, "BulletBat", 6, 10, -1},
    {Vampire, 1, heals, "BloodHoleTrigger", 1, 1, 0},
    {Paladin, 0, shields, nullptr, 0, 0, 4},
    {Paladin, 1, with_attack, "RGMountController", 1, 1, 7.5f},
    {Elves, 0, with_attack, "RGArrowThroughTrigger", 1, 1, .1f},
    {Elves, 1, hurts, "RGSword", 12, 22, 1.1f},
    {Werewolf, 0, with_attack, nullptr, 0, 0, -1},
    {Werewolf, 1, hurts, "C10ThornMaterial", 3, 9, 0},
    {Priest, 0, heals, "BulletGreenLight", 1, 1, 0},
    {Priest, 1, heals, nullptr, 0, 0, 0},
    {Druid, 0, hurts, "WolfController", 2, 2, 0},
    {Druid, 1, hurts, "VineController", 6, 6, 0},
    {Robot, 0, hurts, "RGChain", 3, 4, 5},
    {Robot, 1, hurts, "FunnelWeaponContainer", 4, 6, 6},
    {Viking, 0, hurts, nullptr, 0, 0, 0},
    {Viking, 1, with_attack, "C14Skill1Effect", 1, 1, 5},
    {Necromancer, 0, with_attack, "BuffNightmare", 1, 1, .4f},
    {Necromancer, 1, hurts, "NecSpiderController", 1, 1, .4f},
};

// What a skill may lend, and has to take back.
std::string Condition(RGController& hero) {
    // The state is put into one string, so a failed comparison prints both versions and shows
    // which part did not come back. Health, armour and energy are left out, since a fight may
    // change them for good.
    const RoleAttributePlayer& made_of = *hero.role_attribute;
    // Rounding to whole hundredths hides small float errors: 1.004 and 1 both give 100, while
    // 1.006 gives 101.
    const auto hundredths = [](float value) { return std::to_string(std::lround(value * 100)); };
    // The animator's state is included, so a hero stuck in the pose of a skill differs even if all
    // his numbers are right again.
    std::string all = "speed " + hundredths(made_of.speed_rate) + ", friction " + hundredths(hero.friction) + ", critical " +
                      std::to_string(made_of.critical) + ", defence " + std::to_string(made_of.defence) + ", animator " +
                      hundredths(hero.anim->speed) + (hero.rigibody->IsKinematic() ? ", rooted" : "") + (hero.mount ? ", rides" : "") +
                      (hero.bodyRenderer->material.IsOn("HIT_ON") ? ", white" : "") + ", " + hero.anim->State();
    // The weapons are listed in the order of the hand, so a changed order counts as a difference
    // too. The last number is the product of both speed factors, and a bonus left in either shows
    // up.
    for (const Ref<RGWeapon>& weapon : hero.hand->GetAllWeapons())
        all += ", " + weapon->Name() + (weapon->object()->Active() ? "" : " hidden") + (weapon->atk_b() ? " firing" : "") + " at " +
               hundredths(weapon->_speedFactor * weapon->BuffAtkSpeedFactor());
    return all;
}

// Tells whether a cool-down is running. A skill with several charges recharges as soon as one is
// missing, even though it can still be cast.
bool Recharges(TrainingGround& ground) {
    const SkillInfo& skill = ground.hero->skillInfo();
    if (skill.hasMultiCount()) return skill.count < skill.maxCount;
    // A lasting skill that is still being cast may be unready without its cool-down having begun,
    // so that time is not taken for recharging.
    const bool lasts = ground.hero->skillCasting && skill.skillType == emSkillType::Lasting;
    return !lasts && !ground.MadeOf().skill_ready();
}

// Finds out by really pressing the skill, so it changes the hero and belongs after all comparisons
// of his condition. The press has worked if half a second later the skill recharges or a new cast
// is on.
bool CanBeCast(TrainingGround& ground) {
    if (!ground.MadeOf().skill_ready()) return false;
    // A cast that was already running before the press proves nothing, so it must not count as a
    // success.
    const bool was_casting = ground.hero->skillCasting;
    ground.PressSkill();
    ground.Run(.5);
    return Recharges(ground) || (ground.hero->skillCasting && !was_casting);
}

}  // namespace

// Each is bought for itself.
TEST(Training, EveryLevelGivesWhatItPromises) {
    using Trained = std::tuple<int, int, int, float, bool, bool, std::string>;
    // Builds a ground for one level and returns plain values, which outlast that ground.
    const auto at = [](int level) {
        const TrainingGround ground({.hero = Mage, .trained = level});
        RoleAttributePlayer& made_of = ground.MadeOf();
        return Trained(made_of.max_hp, made_of.max_armor, made_of.max_energy, made_of.skillCd(), made_of.skill_strengthen(),
                       BattleData::data().HasBuff(made_of.default_buff), ground.hero->GetHoldingWeaponName());
    };
    // Level 0 gives the base values, so the rows below state only what training adds, and a change
    // of the Mage's own numbers does not break them.
    const auto [hp, armour, energy, recharge, stronger_skill, talent, weapon] = at(0);
    // The index is the level, and each row keeps the gains of the one before. Level 4, for
    // example, has one more health and armour, 20 more energy and a cool-down shorter by 2. Level
    // 5 is the first with the stronger skill.
    const Trained promised[] = {
        {hp, armour, energy, recharge, false, false, weapon},
        {hp + 1, armour, energy, recharge, false, false, weapon},
        {hp + 1, armour + 1, energy, recharge, false, false, weapon},
        {hp + 1, armour + 1, energy + 20, recharge, false, false, weapon},
        {hp + 1, armour + 1, energy + 20, recharge - 2, false, false, weapon},
        {hp + 1, armour + 1, energy + 20, recharge - 2, true, false, weapon},
        {hp + 1, armour + 1, energy + 20, recharge - 2, true, true, weapon},
        {hp + 1, armour + 1, energy + 20, recharge - 2, true, true, weapon + "x"},
    };
    for (int level = 0; level <= 7; ++level) EXPECT_EQ(at(level), promised[level]) << "level " << level;
}

TEST(Skills, EachDoesItsWorkAndLeavesTheHeroAsBefore) {
    for (const Skill& skill : skills)
        for (const int trained : {0, 7}) {
            const Player player{skill.hero, skill.index, trained};
            SCOPED_TRACE(player.Name());
            const int errors = ErrorsLogged();
            TrainingGround ground(player);
            // These four heroes get their first foe at 1.8, within reach of a blow, and the others
            // at 5. Two more foes stand further off for all of them.
            const bool at_arm = skill.hero == Assassin || skill.hero == Viking || skill.hero == Paladin || skill.hero == Werewolf;
            for (const Vec2 at : {Vec2{at_arm ? 1.8f : 5, 0}, Vec2{6, 1.5f}, Vec2{6, -1.5f}}) ground.AddFoe(at);
            // Taken before the press, as this is what the hero must return to. The health set on
            // the next line is no part of it.
            const std::string before = Condition(*ground.hero);
            if (skill.does == heals) ground.MadeOf().hp = 1;

            // A skill of the Prepare type is held for 55 frames, which is 1.1 seconds, the same
            // figure the second Elves row gives for the start of its recharge. The others are let
            // go after 2 frames.
            const bool held = ground.hero->skillInfo().skillType == emSkillType::Prepare;
            int most = 0;
            float recharged_from = -1;
            ground.hero->BtnSkillDown();
            // 32 * 50 frames of .02 make 32 seconds. By then the effects have to be over and the
            // skill ready again, or the checks below fail.
            for (int frame = 0; frame < 32 * 50; ++frame) {
                if (frame == (held ? 55 : 2)) ground.hero->BtnSkillUp();
                // The attack button goes down at frames 5, 55, 105 and 155 and up again 40 frames
                // later. The last release is at 195, so no key is held when the condition is
                // compared.
                if (skill.does == with_attack && frame % 50 == 5 && frame < 200) ground.hero->BtnAtkClick(true);
                if (skill.does == with_attack && frame % 50 == 45 && frame < 200) ground.hero->BtnAtkClick(false);
                // Her first skill is a stance that a second press ends. It comes at 4 seconds,
                // after the last release of the attack button.
                if (frame == 200 && skill.hero == Elves && skill.index == 0) ground.hero->BtnSkillDown();
                // A fifth of a second after the press a blow of 2 must leave the armour full, so
                // the shield has to be up by then.
                if (frame == 10 && skill.does == shields) {
                    ground.hero->GetHurt(2, {});
                    EXPECT_EQ(ground.MadeOf().armor, ground.MadeOf().max_armor);
                }
                // Keeps the highest number seen at one moment in the first 3 seconds. Things made
                // one after another do not add up unless they exist together.
                if (skill.makes && frame < 150) most = std::max(most, ground.Count(skill.makes));
                // Only the first such frame is kept, and it is read before time moves on, so a
                // recharge that starts with the press gives 0. Frame 250 gives 5.0. If it does not
                // start at all, the value stays -1 and misses even an expected 0.
                if (recharged_from < 0 && Recharges(ground)) recharged_from = float(frame) * .02f;
                ground.Run(.02);
            }
            EXPECT_EQ(most, trained ? skill.made_trained : skill.made);
            if (skill.recharges_from >= 0) { EXPECT_NEAR(recharged_from, skill.recharges_from, .2); }
            if (skill.does == hurts || skill.does == with_attack) { EXPECT_GT(ground.Dealt(), 0); }
            if (skill.does == heals) { EXPECT_GT(ground.MadeOf().hp, 1); }
            // This has to come before CanBeCast, which presses the skill again and changes the
            // condition. The error count comes last and so covers that second cast as well.
            EXPECT_EQ(Condition(*ground.hero), before);
            EXPECT_TRUE(CanBeCast(ground));
            EXPECT_EQ(ErrorsLogged(), errors);
        }
}

TEST(Skills, WhatHurtsDoesSoAlsoBelowAWall) {
    for (const Skill& skill : skills) {
        // Skills that need the attack button are left out, because this test presses nothing but
        // the skill.
        if (skill.does != hurts) continue;
        const Player player{skill.hero, skill.index};
        SCOPED_TRACE(player.Name());
        TrainingGround ground(player);
        const Ref<Object> wall = Object::Make("wall");
        wall->layer = layer_edge;
        wall->tag = "Wall";
        // Half of the height of 4 reaches down from 2.79, so the lower edge lies at .79.
        wall->SetPosition({0, 2.79f});  // it begins as close above him as he can come
        wall->Add<BoxCollider>()->SetSize({40, 4});
        ground.Run(.1);
        // Had the wall pushed him down, the cast would start further from it and the test would no
        // longer try the narrow case.
        EXPECT_NEAR(ground.hero->Position().y, 0, .01);
        // The Paladin is not named here as neither of his rows is marked as hurts. The Werewolf's
        // second skill has to reach a foe at 5.
        const bool at_arm = skill.hero == Assassin || skill.hero == Viking;
        ground.AddFoe({at_arm ? 1.8f : 5, 0});
        ground.hero->BtnSkillDown();
        ground.Run(.5);
        ground.hero->BtnSkillUp();
        ground.Run(10);
        EXPECT_GT(ground.Dealt(), 0);
    }
}

// Lets the hero fall early in a cast and again later in it, so that both the start of a skill and
// its middle are broken off by death.
TEST(Skills, DeathTakesBackWhatASkillHadLent) {
    for (const Skill& skill : skills)
        for (const int trained : {0, 7})
            for (const double falls_after : {.1, .7}) {
                const Player player{skill.hero, skill.index, trained};
                SCOPED_TRACE(player.Name() + ", falls after " + std::to_string(falls_after));
                const int errors = ErrorsLogged();
                TrainingGround ground(player);
                ground.AddFoe({5, 0});
                const std::string before = Condition(*ground.hero);
                ground.hero->BtnSkillDown();
                ground.Run(falls_after);
                ground.Kill();
                // Without a real death the rest would only repeat the ordinary course, so the test
                // stops here.
                ASSERT_TRUE(ground.hero->dead);
                // The button is let go only after the fall. One second later he must still lie
                // there, which shows that the release does not lift him out of the dead pose.
                ground.hero->BtnSkillUp();
                ground.Run(1);
                EXPECT_EQ(ground.hero->anim->State(), "dead");
                ground.hero->Reborn();
                // The long wait lets cool-downs run out, because CanBeCast fails at once if the
                // skill is not ready.
                ground.Run(27);
                EXPECT_EQ(Condition(*ground.hero), before);
                EXPECT_TRUE(CanBeCast(ground));
                EXPECT_EQ(ErrorsLogged(), errors);
            }
}

TEST(Skills, TheFlashOfAHitEndsInEveryPose) {
    for (const Skill& skill : skills)
        for (const double hit_after : {0., .1, .5, 1.2}) {
            // The four moments put the blow right at the press, shortly after it, and at two later
            // points, so that different poses are struck.
            SCOPED_TRACE(Player({skill.hero, skill.index}).Name() + ", hit after " + std::to_string(hit_after));
            TrainingGround ground({skill.hero, skill.index});
            ground.hero->BtnSkillDown();
            // For the Elves this call is a release and not a press. The other heroes hold the
            // attack button while they are hit.
            ground.hero->BtnAtkClick(skill.hero != Elves);
            ground.Run(hit_after);
            // The blow takes 0 points, so the test is about the flash alone. It has .4 seconds to
            // go out.
            ground.hero->GetHurtHp(0, {});
            ground.Run(.4);
            EXPECT_FALSE(ground.hero->bodyRenderer->material.IsOn("HIT_ON")) << ground.hero->anim->State();
        }
}

TEST(Skills, EverySkinCastsBothAndAttacksWithoutAnError) {
    OpenGame();
    int skins = 0;
    for (int hero = 0; hero < hero_count; ++hero)
        for (int skin = 0; skin < 15; ++skin) {
            // Skin numbers are simply tried from 0 to 14, and one without an idle picture is
            // passed over. A new skin is tested as soon as its picture exists.
            if (!Sprite::Exists(LookOf(hero, skin) + "_idle")) continue;
            ++skins;
            for (const int skill : {0, 1}) {
                // The first skill is tried at level 7 and the second at level 0, so both levels
                // occur for each skin without doubling the runs.
                const Player player{emHero(hero), skill, skill ? 0 : 7, skin};
                SCOPED_TRACE(player.Name());
                const int errors = ErrorsLogged();
                TrainingGround ground(player);
                ground.AddFoe({1.9f, 0});
                ASSERT_EQ(ground.hero->anim->look, LookOf(hero, skin));
                ground.PressAttack(1);
                ground.Run(.6);
                // This is checked before the skill is pressed, so the damage comes from the plain
                // attack in this costume.
                EXPECT_GT(ground.Dealt(), 0);
                ground.PressSkill(.3);
                ground.PressAttack(1);
                ground.Run(1.2);
                // The hero falls soon after a skill and an attack, so the dead pose of each skin
                // is played too, and a missing picture can show up as an error.
                ground.Kill();
                ground.Run(.6);
                EXPECT_EQ(ErrorsLogged(), errors);
            }
        }
    // If the pictures were not found, the loops would skip them all and pass without testing
    // anything. This floor prevents that.
    EXPECT_GE(skins, 100);
}

TEST(Dashes, NeverEndInOrBehindAWallOrAShutDoor) {
    for (const emHero dasher : {Ranger, Werewolf}) {
        TrainingGround ground({dasher, 1});
        // A room whose right side is a shut door. Behind its left wall stands another one.
        for (const float y : {-5.5f, 5.5f}) AddWall({0, y}, {14, 1});
        // The inner faces lie at -6 and 6. The left wall ends at -7 and the door behind it begins
        // at -8, so a dash that breaks through would come to stand outside the limits checked
        // below.
        AddWall({-6.5f, 0}, {1, 12});
        AddWall({6.5f, 0}, {1, 12}, layer_door);
        AddWall({-8.5f, 0}, {1, 12}, layer_door);
        RGRandom luck;
        // The fixed seed gives the same 500 dashes in each run, so a failure can be repeated.
        luck.SetRandomSeed(11);
        float travelled = 0;
        for (int i = 0; i < 500; ++i) {
            // Values in braces are worked out from left to right, so the seed fixes both places.
            // Written as arguments of a function, their order would be up to the compiler.
            const Vec2 from{luck.Range(-5.6f, 5.6f), luck.Range(-4.9f, 4.5f)}, way = Direction(luck.Range(0.f, 360.f));
            ground.hero->RoleMove({way, 0});
            ground.hero->SetPosition(from);
            ground.Run(.08);
            // The Ranger has one charge for each dash, while the Werewolf goes through 1 to 7 in
            // turn, since his combo depends on the number.
            ground.hero->skillInfo().count = dasher == Ranger ? 1 : 1 + i % 7;
            ground.hero->BtnSkillDown();
            while (ground.hero->skillCasting) ground.Run(.02);
            const Vec2 end = ground.hero->Position();
            // The starts lie within 5.6 and the ends must lie within 5.8, short of the inner faces
            // at 6.
            ASSERT_TRUE(std::abs(end.x) < 5.8f && end.y > -5.1f && end.y < 4.7f)
                << NameOf(dasher) << " from " << from.x << '/' << from.y << " to " << end.x << '/' << end.y;
            travelled += Distance(from, end);
        }
        // A hero who did not move at all would keep every limit, so the average way has to be more
        // than 3.
        EXPECT_GT(travelled / 500, 3);
    }
}

TEST(Dashes, TheStreakEndsAtTheWallBeforeTheDoor) {
    TrainingGround ground({Ranger, 1});
    AddWall({3.5f, 0}, {1, 6});
    AddWall({7, 0}, {1, 6}, layer_door);
    ground.hero->BtnSkillDown();
    // The near face of the wall is at 3.5 - .5 = 3, hence 3 / 9. Measured to the door at 6.5 it
    // would be about .72. No time passes between press and check, so the streak must have its size
    // from the start.
    EXPECT_NEAR(FindObject("ranger_streak(Clone)")->Get<DamageCarrier>()->bulletInfo.size, 3 / 9., .001);
}

// The damage in skin 0 is the measure. A costume may deal more, but not less than nine tenths of
// it.
TEST(Robot, HisDronesHitAsWellInEveryCostume) {
    const auto dealt = [](int skin) {
        TrainingGround ground({.hero = emHero::Robot, .skill = 1, .skin = skin});
        ground.hero->awake = true;
        ground.AddFoe({0, 5});
        ground.PressSkill();
        ground.Run(6);
        return float(ground.Dealt());
    };
    const float plain = dealt(0);
    for (const int skin : {3, 6, 7}) EXPECT_GT(dealt(skin), .9f * plain) << skin;
}

TEST(Alchemist, TheFlaskPassesOverNobody) {
    // Distances from 1 to 8.5 in steps of a half, 16 in all, each on its own ground. The half is
    // exact in a float, so the number of steps is certain.
    for (float distance = 1; distance < 9; distance += .5f) {
        TrainingGround ground({Alchemist});
        ground.AddFoe({distance, 0});
        TrainingGround::Run(.2);
        ground.PressSkill();
        TrainingGround::Run(3);
        EXPECT_GT(ground.Dealt(), 0) << distance;
    }
}

TEST(Assassin, KillsRenewTheDashFourTimesAndItsSpeedIsLentOnce) {
    TrainingGround ground({Assassin});
    for (int kill = 1; kill <= 5; ++kill) {
        ground.PressSkill();
        // The dash lends a speed of 1. If it were lent again without being taken back, this would
        // read 2.
        EXPECT_FLOAT_EQ(ground.MadeOf().speed_rate, 1);
        ground.hero->KillSomeOne();
        EXPECT_FLOAT_EQ(ground.MadeOf().speed_rate, 0);
        // Kills 1 to 4 make the skill ready again, which is what allows the next round of this
        // loop to dash. The fifth does not.
        EXPECT_EQ(ground.MadeOf().skill_ready(), kill < 5);
    }
    // The second dash starts .3 seconds after the first, before its speed has been given back. The
    // rate must still be 1, and 0 once both are over.
    for (int dash = 0; dash < 2; ++dash) {
        ground.MadeOf().ReflashSkillCd();
        ground.PressSkill(.3);
    }
    EXPECT_FLOAT_EQ(ground.MadeOf().speed_rate, 1);
    ground.hero->KillSomeOne();
    ground.Run(2);
    EXPECT_FLOAT_EQ(ground.MadeOf().speed_rate, 0);
}

TEST(Assassin, ThePhantomHasHerWeaponAndMakesRoomForTheNext) {
    TrainingGround ground({.hero = Assassin, .skill = 1, .trained = 5, .weapon = "weapon_009"});
    for (int cast = 0; cast < 3; ++cast) {
        ground.MadeOf().ReflashSkillCd();
        ground.PressSkill(.5);
    }
    // Three casts make phantom0 to phantom2. The third has to remove the oldest, so two remain.
    EXPECT_FALSE(FindObject("phantom0"));
    EXPECT_EQ(ground.Count("NpcMercenaryController"), 2);
    const Ref<Object> last = FindObject("phantom2");
    EXPECT_EQ(last->GetInChildren<RGWeapon>()->Name(), "weapon_009");
    // The phantom has no armour of its own to count on here: its health is her full health and her
    // full armour together.
    EXPECT_EQ(last->Get<RoleAttribute>()->hp, ground.MadeOf().max_hp + ground.MadeOf().max_armor);
}

TEST(Assassin, APhantomWithTheGreatestRocketSparesHer) {
    TrainingGround ground({.hero = Assassin, .skill = 1, .weapon = "weapon_264"});
    ground.AddFoe({5, 0});
    ground.PressSkill(9);
    // The damage is checked as well, since a phantom that did not fire would spare her too.
    EXPECT_GT(ground.Dealt(), 70);
    EXPECT_EQ(ground.MadeOf().armor, ground.MadeOf().max_armor);
    EXPECT_EQ(ground.MadeOf().hp, ground.MadeOf().max_hp);
}

TEST(Skills, AReleaseInTheDashOrTheStanceReachesTheWeapon) {
    for (const emHero hero : {Assassin, Elves}) {
        TrainingGround ground({.hero = hero, .weapon = "weapon_009"});
        // The key goes down before the skill and up during it. If the skill swallowed the release,
        // the weapon would go on firing with no key held.
        ground.hero->BtnAtkClick(true);
        ground.PressSkill(.1);
        ground.hero->BtnAtkClick(false);
        EXPECT_FALSE(ground.hero->hand->front_weapon->atk_b()) << NameOf(hero);
    }
}

TEST(Elves, TheStanceGivesTheStickBackAlsoWhenTheLevelEnds) {
    TrainingGround ground({Elves});
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    // The mode is set to 1 first, because the stance sets it to 0. Starting from 0, a forgotten
    // return would not be noticed.
    screen->SwitchAxisMode(1);
    ground.PressSkill();
    EXPECT_EQ(screen->axis_mode, 0);
    ground.hero->RoleMove({{-1, 1}, 1});
    ground.Run(.3);
    EXPECT_EQ(ground.hero->Position(), Vec2()) << "the stick aims";
    EXPECT_EQ(ground.hero->facing(), -1);
    // The direction (-1, 1) has an angle of 135, but a hero who faces left is mirrored, so his own
    // angle is 180 - 135 = 45. The arrow below flies in the world and has the full 135.
    EXPECT_NEAR(ground.hero->fixed_angle, 45, .01);
    ground.PressSkill();
    EXPECT_EQ(screen->axis_mode, 1);
    ground.Run(.2);
    const Vec2 flies = FindObject("great_arrow(Clone)")->Get<Body>()->Velocity();
    EXPECT_NEAR(flies.Angle(), 135, .1);
    EXPECT_NEAR(flies.Length(), 36, .1);

    // Here the stance is still on when the world is cleared, so the mode has to be given back
    // without a second press.
    ground.PressSkill();
    World::Clear();
    EXPECT_EQ(PlayerSaveData::axis_mode, 1);
    // This setting belongs to the class and outlives the ground. Left at 1, it would reach the
    // tests that follow.
    PlayerSaveData::axis_mode = 0;
}

TEST(Elves, TheTalentChargesTheRainAsFastAsItsBar) {
    // With the talent, .52 seconds of charging yield 12 arrows, as many as the table expects of an
    // untrained one after 1.1 seconds. Without it there are 6.
    for (const auto& [talents, arrows] : {std::pair{std::vector<emBuff>(), 6}, {std::vector{emBuff::MasterHold}, 12}}) {
        TrainingGround ground({Elves, 1}, talents);
        ground.PressSkill(.52);
        int most = 0;
        for (int frame = 0; frame < 75; ++frame) ground.Run(.02), most = std::max(most, ground.Count("RGSword"));
        EXPECT_EQ(most, arrows);
    }
}

TEST(Elves, TheVineOfATrainedOneTakesOneHitForEachKill) {
    TrainingGround ground({Elves, 0, 5});
    const int armour = ground.MadeOf().armor;
    ground.PressSkill();
    // The numbers are the armour lost in total, and -1 stands for a kill. The first blow is
    // caught, the second costs 1, the kill renews the vine, and so the last blow leaves the total
    // at 1.
    for (const int lost : {0, 1, -1, 1}) {
        if (lost < 0) {
            ground.hero->KillSomeOne();
            continue;
        }
        ground.hero->GetHurt(1, {});
        EXPECT_EQ(armour - ground.MadeOf().armor, lost);
        ground.Run(.6);
    }
}

// The shorter cool-down brings the next roll while the bonus of the last may still run. The end of
// the old one must not cut the new one short, nor may both add up to 100.
TEST(Ranger, EachRollHasItsWholeBonusHoweverSoonItComes) {
    TrainingGround ground({Ranger, 0, 7}, {emBuff::SkillCd});
    ground.hero->skillInfo().cd *= .5f;  // as a factor may
    const int calm = ground.MadeOf().critical;
    int rolls = 0;
    // The counter starts at 1000, so nothing is checked before the first roll. After each one, 44
    // frames, or .88 seconds, must show exactly 50 more.
    for (int frame = 0, since = 1000; frame < 300; ++frame, ++since) {
        if (ground.hero->CanCast()) ground.hero->BtnSkillDown(), since = 0, ++rolls;
        ground.Run(.02);
        if (since < 44) { ASSERT_EQ(ground.MadeOf().critical, calm + 50) << "roll " << rolls << ", frame " << since; }
    }
    // With too few rolls the loop above would have had little or nothing to check.
    EXPECT_GE(rolls, 5);
}

TEST(Werewolf, StaysAManWhenHeGetsOnAMountMeanwhile) {
    TrainingGround ground({Werewolf});
    ground.PressSkill(.1);
    const Ref<RGMountController> mech = Clone(ResourcesUtil::Load("m_mech_0"), Vec2{0, 1})->Get<RGMountController>();
    ground.Run(.04);
    mech->Mount(ground.hero);
    ground.Run(.6);
    EXPECT_TRUE(ground.hero->mount == mech);
    EXPECT_FALSE(ground.hero->skillCasting);
    // The rate must be that of the mech alone. Anything the change had lent on top would make it
    // differ.
    EXPECT_FLOAT_EQ(ground.MadeOf().speed_rate, mech->speedRate);
    // The broken change still costs him the cool-down.
    EXPECT_FALSE(ground.MadeOf().skill_ready());
}

TEST(Werewolf, TheChangeHealsTheBadlyHurt) {
    // Health of 2 or 5 is brought up to 6 and 8 stays as it is. Only the case of 1 gets more, 10
    // points in all.
    for (const auto& [before, after] : {std::pair{1, 11}, {2, 6}, {5, 6}, {8, 8}}) {
        TrainingGround ground({Werewolf});
        ground.MadeOf().hp = before;
        ground.PressSkill();
        EXPECT_EQ(ground.MadeOf().hp, after);
    }
}

TEST(Werewolf, TheComboGrowsWithItsCharges) {
    // The claws grow at charges 1, 3 and 5 and the thorns at 2, 4 and 6. The seventh adds one more
    // thorn and no claw.
    const struct { int charges, claws, thorns; } cases[] = {{1, 1, 0}, {2, 1, 1}, {3, 2, 1}, {4, 2, 3}, {5, 4, 3}, {6, 4, 9}, {7, 4, 10}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.charges);
        TrainingGround ground({Werewolf, 1, 7}, {emBuff::MasterContinuous});
        // Seven charges need both the training and the talent given above. With fewer, the last
        // case would set a count that is out of range.
        ASSERT_EQ(ground.hero->skillInfo().maxCount, 7);
        ground.hero->skillInfo().count = c.charges;
        ground.MadeOf().this_skill_time = 0;
        ground.PressSkill(1.1);
        EXPECT_EQ(ground.Count("HpRestoreEffectTrigger"), c.claws);
        EXPECT_EQ(ground.Count("C10ThornMaterial"), c.thorns);
        EXPECT_FALSE(ground.hero->skillCasting);
        EXPECT_EQ(ground.hero->skillInfo().count, 0);
        ground.Run(3);
        // The short-lived effects have had 3 more seconds to go. None with an animator may still
        // hang directly under the store for temporary objects.
        for (const Ref<Animator>& left : FindAllOfType<Animator>())
            EXPECT_NE(left->object()->Parent(), Hits::TempObjects()) << left->Name() << " stays for ever";
    }
}

TEST(Priest, BothSkillsHealEverybodyOnceAlsoWhoWasJustHit) {
    for (const int skill : {0, 1}) {
        TrainingGround ground({Priest, skill});
        ground.AddFoe({30, 0});
        std::vector<Ref<RGBaseController>> hurt{ground.hero};
        for (const Vec2 at : {Vec2{1, 0}, Vec2{-1, 0}}) hurt.push_back(Clone(ResourcesUtil::Load("pet"), at)->Get<RGBaseController>());
        ground.Run(.1);
        // A maximum of 100 leaves room above the 10, so no healing is cut off and a second helping
        // would be seen.
        for (const Ref<RGBaseController>& one : hurt) one->attribute()->max_hp = 100, one->attribute()->hp = 10;
        hurt[2]->anim->SetBool("dead", true);  // it gets up by itself
        ground.hero->GetHurtHp(1, {});
        ground.PressSkill(.3);
        std::vector<int> healed;
        for (const Ref<RGBaseController>& one : hurt) healed.push_back(one->attribute()->hp - 10);
        // The hero has just lost 1, so a healing of 1 or 2 leaves him at 0 or 1 above the 10. The
        // living pet gains 5, where a double healing would give 10, and the dead one gains
        // nothing.
        EXPECT_EQ(healed, skill == 0 ? (std::vector{1 - 1, 5, 0}) : (std::vector{2 - 1, 5, 0}));
    }
}

TEST(Priest, WingsAreNoWeapon) {
    TrainingGround ground({.hero = Priest, .skin = 4});
    // The wings hang where a weapon is carried on the back. If they were not shown, the test would
    // prove nothing.
    ASSERT_TRUE(ground.hero->Find("img/back")->Child(0)->Active());
    const Ref<Object> second = Clone(ResourcesUtil::Load("weapon_009"));
    // A clone's name has an ending added to it, as in great_arrow(Clone), so the plain name is set
    // for code that goes by names.
    second->name = "weapon_009";
    ground.hero->PickUpItem(second, false);
    ground.hero->BtnSwitchWeaponClick();
    EXPECT_EQ(ground.hero->GetHoldingWeaponName(), "weapon_init_priest");
    EXPECT_EQ(ground.hero->GetWeaponsData().size(), 2u);
}

TEST(Paladin, TheShieldStopsShotsAndPaysATrainedOne) {
    TrainingGround ground({Paladin, 0, 5});
    ground.MadeOf().SetEnergy(10);
    ground.PressSkill(.3);
    const Template kind = ResourcesUtil::Load("foe_shot_fire");
    const Ref<Object> shot =
        BulletFactory::TakeBullet(BulletInfo().SetUp(kind, {}, 10, {4, .8f}, 180, 0), DamageInfo().SetUp(kind, 3, 0, 0, 0));
    ground.Run(.3);
    // A shot that was destroyed and one that was merely switched off both count as stopped.
    EXPECT_FALSE(shot && shot->Active());
    EXPECT_EQ(ground.MadeOf().energy(), 12);
    EXPECT_EQ(BattleData::data().c08_skill_def_times, 1);
}

TEST(Paladin, AWeaponThatFiresByItselfGoesOnAfterTheGiant) {
    // The part that fires without a key is fitted either before he mounts or while he rides. Both
    // times the pistol must be firing once the giant is gone, with no press of the attack button.
    for (const bool fitted_meanwhile : {false, true}) {
        TrainingGround ground({.hero = Paladin, .skill = 1, .weapon = "weapon_002"});
        const Ref<RGWeapon> pistol = ground.hero->hand->front_weapon;
        if (!fitted_meanwhile) pistol->SetWeaponItems({"wi_clockwork_hand"}, false);
        ground.PressSkill();
        EXPECT_TRUE(ground.hero->mount);
        if (fitted_meanwhile) pistol->SetWeaponItems({"wi_clockwork_hand"}, false);
        ground.Run(9);
        EXPECT_FALSE(ground.hero->mount);
        EXPECT_TRUE(pistol->atk_b()) << (fitted_meanwhile ? "fitted meanwhile" : "fitted before");
    }
}

TEST(Viking, AWeaponThatFiresByItselfGoesOnInTheSplitShotAndAfterIt) {
    for (const char* name : {"weapon_002", "weapon_057", "weapon_162"}) {
        TrainingGround ground({.hero = emHero::Viking, .skill = 1, .weapon = name});
        ground.hero->hand->front_weapon->SetWeaponItems({"wi_clockwork_hand"}, false);
        ground.AddFoe({1.7f, 0});
        ground.MadeOf().max_energy = 1000, ground.MadeOf().SetEnergy(1000);
        ground.Run(1);
        ground.PressSkill();
        // By the table the split shot lasts about 5 seconds. The first 3 lie within it, the next 9
        // span its end, and the last 3 come well after it. Each stretch must add damage of its
        // own.
        for (const double seconds : {3., 9., 3.}) {
            // He is put back to the start so that his foe stays near enough for the blow.
            ground.hero->SetPosition({});
            const int before = ground.Dealt();
            ground.Run(seconds);
            EXPECT_GT(ground.Dealt(), before) << name;
        }
    }
}

TEST(Viking, AChargedBlowIsStruckWhenTheSplitShotBegins) {
    for (const char* name : {"weapon_162", "weapon_233"}) {
        TrainingGround ground({.hero = emHero::Viking, .skill = 1, .weapon = name});
        int blows = 0;
        ground.hero->hand->front_weapon->afterAttack.Add([&] { ++blows; });
        ground.AddFoe({2.5f, 0});
        ground.hero->BtnAtkClick(true);
        // The key is held to charge the blow and is not let go. Starting the skill has to let the
        // blow out instead of losing it.
        ground.Run(2.5);
        ground.PressSkill();
        ground.Run(1);
        EXPECT_GT(blows, 0) << name;
    }
}

// There is no foe on this ground. The bats must be gone after 2 seconds and the skill ready at
// once, which is why its row in the table has no fixed time.
TEST(Vampire, BatsThatFindNobodyGiveTheCoolDownBack) {
    TrainingGround ground({Vampire});
    ground.PressSkill(2);
    EXPECT_EQ(ground.Count("BulletBat"), 0);
    EXPECT_TRUE(ground.hero->CanCast());
}

TEST(Vampire, ThreeDropsOfBloodGiveOneHealth) {
    TrainingGround ground({.hero = Vampire, .skill = 1});
    RoleAttributePlayer& made_of = ground.MadeOf();
    made_of.max_hp = 1000, made_of.hp = 1;
    const Ref<RGEController> foe = ground.AddFoe({5, 0});
    int drops = 0;
    ground.PressSkill();
    for (int step = 0, before = foe->role_attribute->hp; step < 600; ++step) {
        ground.Run(.02);
        // A step in which the foe's health changed counts as one drop. The exchange stores the new
        // value and hands back the old one for the comparison.
        drops += std::exchange(before, foe->role_attribute->hp) != foe->role_attribute->hp;
    }
    EXPECT_GT(drops, 3);
    // The division drops the remainder: 10 drops give 1 + 3 = 4 health, and the tenth waits for
    // two more.
    EXPECT_EQ(made_of.hp, 1 + drops / 3);
}

TEST(Engineer, AFourthTurretBreaksTheFirstAndARemovedOneIsForgotten) {
    TrainingGround ground({Engineer});
    const Ref<C06Controller> engineer = ground.hero->Get<C06Controller>();
    // The list has to be updated before its size is read, or turrets that are gone would still be
    // counted. The comma keeps that order.
    const auto standing = [&] { return engineer->UpdateBatteryList(), engineer->battery_list.size(); };
    for (int cast = 0; cast < 4; ++cast) {
        ground.MadeOf().ReflashSkillCd();
        ground.PressSkill(.1);
    }
    EXPECT_EQ(standing(), 3u);
    ground.Run(25);
    EXPECT_EQ(standing(), 0u);
}

TEST(Engineer, TheMechLastsASecondForEachPointOfHealthAndArmour) {
    TrainingGround ground({.hero = Engineer, .skill = 1, .skin = 6});
    ground.PressSkill(9);
    ASSERT_TRUE(ground.hero->mount);
    EXPECT_TRUE(ground.hero->mount->Name().starts_with("m_mech_0_s6"));
    // A second press while he rides must not let him out. So the mech is still there after about 9
    // seconds and gone about one and a half later.
    ground.PressSkill(.1);
    EXPECT_TRUE(ground.hero->mount) << "he can't get out";
    ground.Run(1.5);
    EXPECT_FALSE(ground.hero->mount);
    EXPECT_FALSE(ground.MadeOf().skill_ready());
    EXPECT_TRUE(ground.hero->Find("img/head_effect")->Child(0)->Active()) << "the clock shows the cool-down";
}

TEST(Engineer, CallsAnotherMechAfterEachThatBlewItselfUp) {
    for (const std::string mech : {"m_mech_4", "m_mech_5"}) {
        TrainingGround ground({Engineer, 1});
        // The pieces join to {"mech_name": "m_mech_4"}, the form that SetExtraData reads.
        ground.hero->SetExtraData(R"({"mech_name": ")" + mech + "\"}");
        ground.PressSkill(.3);
        ground.hero->BtnSwitchWeaponClick();
        ground.PressAttack(.2);
        EXPECT_FALSE(ground.hero->mount) << mech;
        // Losing the mech this way must not leave the skill blocked, so after 16 seconds he can
        // call the next.
        ground.Run(16);
        EXPECT_TRUE(ground.hero->CanCast()) << mech;
    }
}

TEST(Engineer, ExtraDataNamesTheMechOfAnotherPlayer) {
    TrainingGround ground({Engineer});
    const Ref<C06Controller> engineer = ground.hero->Get<C06Controller>();
    // Text that is broken, lacks the name, or holds something other than a filled string must
    // leave the name as it was and must not throw.
    for (const char* harmless : {"", "{}", R"({"mech_name": ""})", "[1]", R"({"mech_name": 4})", "{"}) engineer->SetExtraData(harmless);
    EXPECT_EQ(engineer->mechName, "m_mech_0");
    engineer->SetExtraData(R"({"mech_name": "m_mech_2"})");
    EXPECT_EQ(engineer->mechName, "m_mech_2");
}

TEST(Necromancer, TheCursePassesOnAndThePlagueRaisesTheDead) {
    {
        // The inner block clears away this ground before the second one is built below.
        TrainingGround ground({Necromancer});
        ground.AddFoe({3, 0});
        const Ref<RGEController> hidden = ground.AddFoe({0, 4}), far = ground.AddFoe({8, 0});
        // The wall covers heights 2 to 3, between the hero and the foe at 4. The curse may pass
        // from the near foe to the far one, but not to him.
        AddWall({0, 2.5f}, {3, 1});
        for (int cast = 0; cast < 3; ++cast) {
            ground.MadeOf().ReflashSkillCd();
            ground.PressSkill(.5);
        }
        EXPECT_TRUE(far->Find("buff_nightmare"));
        EXPECT_FALSE(hidden->Find("buff_nightmare"));
        far->GetHurt(50, ground.hero->object());
        ground.Run(.5);
        EXPECT_EQ(ground.hero->Get<C15Controller>()->ghostHandCount, 1);
        ground.Run(14);
        // The hero's own count of hands must agree with those that really exist, also after 14
        // seconds in which some may have gone.
        EXPECT_EQ(ground.hero->Get<C15Controller>()->ghostHandCount, ground.Count("GhostHandController"));
    }
    TrainingGround ground({Necromancer, 1, 5});
    const Ref<RGEController> foe = ground.AddFoe({4, 0});
    ground.PressSkill(2);
    foe->GetHurt(TrainingGround::foe_health, ground.hero->object());
    ground.Run(1.5);
    EXPECT_EQ(ground.Count("NpcSummon01"), 1);
}

TEST(Viking, ShotsSplitUntilTheWeaponIsPutAway) {
    TrainingGround ground({.hero = Viking, .skill = 1, .weapon = "weapon_000"});
    ground.PressSkill();
    ground.PressAttack(.1);
    EXPECT_EQ(ground.Count("RGBullet"), 3);
    // Dropping the weapon ends the skill early, and its effect must go with it.
    ground.hero->DropWeapon();
    ground.Run(.2);
    EXPECT_FALSE(ground.hero->skillCasting);
    EXPECT_EQ(ground.Count("C14Skill1Effect"), 0);
}

TEST(Viking, ABowThatHePutsAwayInHisFrenzyTurnsNothingOnHisBack) {
    TrainingGround ground({.hero = Viking, .weapon = "weapon_106"});
    // The new weapon goes to the hand, so the switch below brings the bow back before the frenzy
    // begins.
    ground.hero->PickUpItem(Clone(ResourcesUtil::Load("weapon_009")), false);
    ground.hero->BtnSwitchWeaponClick();
    // The foe stands off to one side, so aiming at him turns the bow. If that turn went on after
    // the switch, the back would be turned with it.
    ground.AddFoe({4, 2});
    const Ref<Object> back = ground.hero->Find("img/back");
    const Vec2 along = back->Right();
    ground.PressSkill(.3);
    ground.hero->BtnSwitchWeaponClick();
    ground.Run(1);
    EXPECT_EQ(back->Right(), along);
}

TEST(Viking, AHeldKeyGoesOnAfterHisSkills) {
    for (const int skill : {0, 1})
        for (const char* weapon : {"weapon_057", "weapon_159", "weapon_171", "weapon_176", "weapon_207", "weapon_241"}) {
            TrainingGround ground({.hero = Viking, .skill = skill, .weapon = weapon});
            ground.AddFoe({ground.hero->hand->IsMelee() ? 1.7f : 4, 0});
            ground.MadeOf().max_energy = 10'000;
            ground.MadeOf().SetEnergy(10'000);
            ground.hero->BtnAtkClick(true);
            ground.Run(1);
            ground.PressSkill(.6);
            while (ground.hero->skillCasting) ground.Run(.02);
            ground.Run(1);
            // Read one second after the skill has ended, so what the skill dealt is not counted.
            // The key has been down since before it, and the weapon alone must deal more than 10
            // from here on.
            const int before = ground.Dealt();
            ground.Run(3);
            ground.hero->BtnAtkClick(false);
            ground.Run(1);
            EXPECT_GT(ground.Dealt(), before + 10) << weapon << " after skill " << skill;
        }
}

TEST(Skills, WhoeverMashesOverALaidDownWeaponFightsOn) {
    const std::pair<emHero, std::string> players[] = {{Knight, "weapon_034"}, {Knight, "weapon_070"}, {Elves, "weapon_034"}};
    for (const auto& [hero, weapon] : players) {  // a gun, and a flask that is drunk once
        TrainingGround ground({.hero = hero, .weapon = "weapon_009"});
        const Ref<UICanvas> canvas = UICanvas::GetInstance();
        canvas->SetUpJoyController();
        const auto press = [&](double seconds) {
            // One press is a click down and a click up, each followed by the given time.
            for (const bool down : {true, false}) canvas->joy_control->OnAtkBtnClick(down), ground.Run(seconds);
        };
        press(0);
        for (const std::string& name : {std::string("weapon_004"), weapon}) {
            const Ref<Object> next = Clone(ResourcesUtil::Load(name));
            next->name = name;
            ground.hero->PickUpItem(next, false);
        }
        ground.AddFoe({4, 0});
        // He has to stand at the weapon he laid down, or mashing would have nothing to pick up and
        // the test would be idle.
        ASSERT_TRUE(ground.hero->in_item());
        // Her great arrow has gone, and she aims by hand: nobody is her target.
        if (hero == Elves) ground.MadeOf().this_skill_time = 0, ground.hero->RoleMove({{1, 0}, 1});
        ground.PressSkill();
        for (int i = 0; i < 12; ++i) press(.08);
        // Twelve quick presses must not swap the weapon for the one on the ground or use up the
        // flask.
        EXPECT_TRUE(ground.hero->HoldingWeapon(weapon));
        EXPECT_TRUE(ground.hero->skillCasting);
        // Both sides are truth values: the gun must have dealt damage, and the flask must not.
        EXPECT_EQ(ground.Dealt() > 0, weapon == "weapon_034");
    }
}

TEST(Werewolf, AWolfClawsWhateverHeStandsAt) {
    TrainingGround ground({.hero = Werewolf});
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    canvas->SetUpJoyController();
    ground.PressSkill();
    ground.Run(1);
    ground.hero->SetItemtf(Object::Make("stand"));
    ground.hero->asked = true;  // it has told its price
    // Down, up and down again, as when mashing. Although he stands at a thing that could be used,
    // the last press has to start the claws.
    for (const bool down : {true, false, true}) canvas->joy_control->OnAtkBtnClick(down);
    EXPECT_TRUE(ground.hero->anim->GetBool("skill_atk")) << "also when he mashes, and nobody is there";
}

TEST(Assassin, AHeldKeyDrinksNoFlaskInHerDash) {
    TrainingGround ground({.hero = Assassin, .weapon = "weapon_070"});
    ground.AddFoe({1.5f, 0});
    // The key stays down through all five dashes. If one of them passed it on to the flask, the
    // flask would be drunk and gone from her hand.
    ground.hero->BtnAtkClick(true);
    for (int dash = 0; dash < 5; ++dash) {
        ground.MadeOf().ReflashSkillCd();
        ground.PressSkill(1);
        ground.hero->SetPosition({});
    }
    EXPECT_TRUE(ground.hero->HoldingWeapon("weapon_070"));
}

TEST(Elves, AHeldKeyGoesOnAfterTheArrowOfHerStance) {
    for (const bool at_thing : {false, true}) {
        TrainingGround ground({.hero = Elves, .weapon = "weapon_009"});
        ground.AddFoe({4, 0});
        ground.PressSkill();
        // Whoever aims by hand has no target.
        if (at_thing) ground.hero->RoleMove({{1, 0}, 1}), ground.hero->SetItemtf(Object::Make("stand"));
        ground.hero->BtnAtkClick(true);
        ground.Run(1);
        // The first second is left out of the count, so the growth after it comes from the weapon
        // firing on while she still aims.
        const int before = ground.Dealt();
        ground.Run(1);
        EXPECT_TRUE(ground.hero->aiming());
        EXPECT_GT(ground.Dealt(), before) << at_thing;
    }
}

TEST(Viking, SplitArrowsPierceAsFarAsADrawnOne) {
    TrainingGround ground({.hero = Viking, .skill = 1, .weapon = "weapon_105"});
    // The three stand in one line, so the last is hurt only if arrows go through those before him.
    for (const float away : {3.f, 4.5f, 6.f}) ground.AddFoe({away, 0});
    ground.PressSkill();
    ground.PressAttack(3);
    ground.Run(1);
    for (const Ref<RGEController>& foe : ground.foes) EXPECT_LT(foe->role_attribute->hp, ground.foe_health);
}

TEST(Knight, ABlessingThatEndsWhileHeFightsWithAllEndsForAllHisWeapons) {
    TrainingGround ground({.hero = Knight, .skill = 1});
    const Ref<RGWeapon> second = Clone(ResourcesUtil::Load("weapon_002"))->Get<RGWeapon>();
    ground.hero->PickUpItem(second->object(), false);
    // The second weapon goes to the back, so the blessing must reach one that is not in the hand.
    ground.hero->BtnSwitchWeaponClick();
    ground.Run(.1);
    const float usual = second->anim->speed;
    AttachBuff(ResourcesUtil::Load("buff_pennant"), ground.hero->object(), false, {});
    ground.Run(4);
    EXPECT_GT(second->anim->speed, usual);
    ground.PressSkill();
    // The skill and the blessing both end within these 7 seconds. The weapon must come back to its
    // usual speed and keep nothing of either.
    ground.Run(7);
    EXPECT_FLOAT_EQ(second->anim->speed, usual);
}

TEST(Knight, TheEverwickSavesHimAlsoWhileHeFightsWithAll) {
    TrainingGround ground({.hero = Knight, .skill = 1, .weapon = "weapon_244"}, {emBuff::MasterWeapon});
    for (const char* name : {"weapon_025", "weapon_009"}) {
        const Ref<Object> more = Clone(ResourcesUtil::Load(name));
        more->name = name;
        ground.hero->PickUpItem(more, false);
    }
    for (int i = 0; i < 2; ++i) ground.hero->BtnSwitchWeaponClick();  // it hangs behind the rifle
    // Lists the names in the order of the hand, so it shows when the skill rearranges the weapons
    // and whether its end restores the row.
    const auto row = [&] {
        std::string names;
        for (const Ref<RGWeapon>& weapon : ground.hero->hand->GetAllWeapons()) names += weapon->Name() + ' ';
        return names;
    };
    const std::string before = row();
    ground.PressSkill(.2);
    EXPECT_NE(row(), before);
    // Ends the skill by hand and at once, so the row is checked without waiting for its time to
    // run out.
    ground.hero->RoleSkillEnd();
    EXPECT_EQ(row(), before);
    ground.MadeOf().ReflashSkillCd();
    ground.PressSkill(.2);
    // This time he falls with the weapons still rearranged. The one that saves him has to be found
    // there too, and 3 seconds later he must be alive.
    ground.Kill();
    ground.Run(3);
    EXPECT_FALSE(ground.hero->dead);
}
