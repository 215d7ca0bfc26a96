/*
 * Checks how a hero takes hits, moves, aims, recharges and uses his skills, dies and gets up
 * again, in an empty world without a level. The fixture prepares the run's data and a scene
 * manager, and Knight() then makes the hero and hands him to that manager. Tests drive him through
 * the calls the buttons use and let time pass in small steps, so many checks come in pairs just
 * before and just after a moment. The last ones look at the hero templates and at the choice of
 * skins.
 */
#include <gtest/gtest.h>

#include "../bare_world.h"
#include "game/characters/hero_template.h"
#include "game/characters/heroes/knight.h"
#include "game/characters/role_attribute_player.h"
#include "game/characters/skin_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/effects/buffs/buff_shield.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/weapons/hand.h"

namespace {

// An empty floor with the Knight, the gun he begins with, and whatever a test adds.
class Heroes : public BareWorld {
protected:
    // The weapons must be in the run's data before Knight() makes the hero, and has_reborn is
    // static, so it would carry over from an earlier test.
    void SetUp() override {
        OpenEmptyWorld();
        run().hp = run().energy = -1;
        run().InitWeapons("weapon_000");
        PlayerSaveData::has_reborn = false;
        scene = AddSceneManager();
    }
    void TearDown() override { World::Clear(); }

    static BattleData& run() { return BattleData::data(); }
    // The scene manager has to know him as its hero, and one frame passes so that he has started
    // up before a test touches him. A test that wants other starting weapons changes run() before
    // calling this.
    Ref<C01Controller> Knight() {
        const Ref<Object> made = Clone(ResourcesUtil::Load("c00"), Vec2{0, 0});
        made->name = "p1";
        scene->controller = made->Get<RGController>();
        World::Frame(.02);
        return made->Get<C01Controller>();
    }
    // A box .6 wide and 3 high. The layer decides what it counts as: a wall, an obstacle or a
    // foe's body.
    static Ref<Object> Block(Vec2 at, int layer, std::string name = "block") {
        const Ref<Object> block = Object::Make(std::move(name));
        block->layer = layer;
        block->SetPosition(at);
        block->Add<BoxCollider>()->SetSize({.6f, 3});
        return block;
    }
    Ref<RGGameSceneManager> scene;
};

}  // namespace

TEST_F(Heroes, WhatAHitCosts) {
    struct Case {
        const char* what;
        int damage, armour, defence;
        std::vector<emBattleFactor> factors;
        std::vector<emBuff> buffs;
        bool hard;
        int shields;
        int armour_left, health_lost;
    };
    // Each row gives the hit and what is left after it. Hard mode adds to the damage before
    // defence is taken off: 3 + 1 - 2 = 2, so 5 armour become 3. With hard shields a hit of 9
    // costs one armour, yet with no armour left the full 3 go to health. A blue shield drops the
    // rest that armour couldn't pay: 5 against 2 leaves health alone.
    const std::vector<Case> cases = {
        {"armour pays", 3, 5, 0, {}, {}, false, 0, 2, 0},
        {"what armour can't pay, health does", 5, 2, 0, {}, {}, false, 0, 0, 3},
        {"no armour", 2, 0, 0, {}, {}, false, 0, 0, 2},
        {"defence stops it all", 1, 5, 2, {}, {}, false, 0, 5, 0},
        {"hard mode adds one", 3, 5, 0, {}, {}, true, 0, 1, 0},
        {"hard mode against defence", 3, 5, 2, {}, {}, true, 0, 3, 0},
        {"a blue shield breaks, and nothing gets past", 5, 2, 0, {}, {emBuff::ShieldBlue}, false, 0, 0, 0},
        {"hard shields lose one a hit", 9, 5, 0, {emBattleFactor::HardShield}, {}, false, 0, 4, 0},
        {"without armour they don't help", 3, 0, 0, {emBattleFactor::HardShield}, {}, false, 0, 0, 3},
        {"a shield takes a whole hit", 5, 5, 0, {}, {}, false, 2, 5, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        // The fixture is set up once per test, so each row renews the world by hand; otherwise
        // factors, shields and lost health would pass from one row to the next.
        TearDown();
        SetUp();
        const Ref<C01Controller> hero = Knight();
        run().factors = c.factors;
        run().buffs = c.buffs;
        run().SetBadass(c.hard);
        hero->role_attribute->armor = c.armour;
        hero->role_attribute->defence = c.defence;
        for (int i = 0; i < c.shields; ++i) {
            const Ref<BuffShield> shield = Object::Make("shield")->Add<BuffShield>();
            // Naming its source is what hands the shield to the hero; it then counts among his
            // oneshot_shields.
            shield->SetSourceObject(hero->object());
        }
        const int health = hero->role_attribute->hp;
        hero->GetHurt(c.damage, {});
        EXPECT_EQ(hero->role_attribute->armor, c.armour_left);
        EXPECT_EQ(health - hero->role_attribute->hp, c.health_lost);
        // One hit uses up one shield, however large the hit is.
        EXPECT_EQ(int(hero->oneshot_shields.size()), std::max(0, c.shields - 1));

        const int armour = hero->role_attribute->armor, left = hero->role_attribute->hp;
        // For a short time after a hit he can't be hurt. This holds for hits that a shield or his
        // defence stopped, too.
        hero->GetHurt(4, {});  // too soon after the first
        EXPECT_EQ(hero->role_attribute->armor, armour);
        EXPECT_EQ(hero->role_attribute->hp, left);
        Run(.6);
        EXPECT_TRUE(hero->can_hurt);
    }
}

TEST_F(Heroes, ArmourComesBackAfterAWhile) {
    const Ref<C01Controller> hero = Knight();
    hero->GetHurt(3, {});
    ASSERT_EQ(hero->role_attribute->armor, 2);
    // Nothing comes back for about four seconds after the hit: still 2 at 3.8 seconds, 3 at 4.2.
    // From then on it is about one a second, which makes 5 at 6.3.
    Run(3.8);
    EXPECT_EQ(hero->role_attribute->armor, 2);
    Run(.4);
    EXPECT_EQ(hero->role_attribute->armor, 3);
    Run(2.1);
    EXPECT_EQ(hero->role_attribute->armor, 5);
}

TEST_F(Heroes, WalkAsFarAtEveryFrameRate) {
    float ways[2], speed = 0;
    for (int i = 0; i < 2; ++i) {
        TearDown();
        SetUp();
        const Ref<C01Controller> hero = Knight();
        const int rate = i ? 30 : 60;
        speed = hero->role_attribute->speed;
        for (int frame = 0; frame < rate; ++frame) {
            // The stick is told anew in each frame, as a player's input would be.
            hero->RoleMove({{1, 0}, 1});
            World::Frame(1. / rate);
        }
        ways[i] = hero->Position().x;
        hero->RoleMove({{0, 0}, 0});
        // A moment to come to rest, after which he must not drift at all.
        Run(.1, rate);
        const Vec2 stopped = hero->Position();
        Run(.2, rate);
        EXPECT_EQ(hero->Position(), stopped) << "a released stick stops it at once";
        EXPECT_EQ(hero->facing(), 1);
    }
    EXPECT_NEAR(ways[0], speed, .15);
    // One second at 60 frames and one at 30 must lead about equally far; the tolerance leaves room
    // for a step or two of difference.
    EXPECT_NEAR(ways[0], ways[1], .13);
}

TEST_F(Heroes, WallsFightsAndPushes) {
    const Ref<C01Controller> hero = Knight();
    Block({3, 0}, layer_wall);
    hero->RoleMove({{1, 0}, 1});
    Run(1.5);
    // The wall's middle is at 3 and half its width is .3, so its face is at 2.7; he stops .35
    // before that, at 2.35.
    EXPECT_NEAR(hero->Position().x, 3 - .3f - .35f, .05);

    // Well above the wall, so that it can't stop the next walk.
    hero->SetPosition({0, 20});
    scene->OnGameStateChange(RGGameSceneManager::fight);
    hero->RoleMove({{1, 0}, 1});
    Run(1);
    EXPECT_NEAR(hero->Position().x, hero->role_attribute->speed / 2, .15) << "half as fast in a fight";
    scene->OnGameStateChange(RGGameSceneManager::idle);

    hero->GetForce({0, 2}, 50);
    // A push of 50 is cut to 30. The direction is normalised, so its length of 2 doesn't double
    // the force.
    EXPECT_EQ(hero->inertial_vel, 30);
    hero->GetForce({1, 0}, -12);
    // A negative force turns the direction round.
    EXPECT_EQ(hero->force_direction, Vec2(-1, 0));
    hero->GetForce({0, 2}, 10);
    std::vector<float> speeds;
    // Steps first and reads the velocity afterwards, so speeds[0] is the speed after the first
    // step.
    for (int i = 0; i < 12; ++i) World::Frame(.02), speeds.push_back(hero->rigibody->Velocity().y);
    EXPECT_NEAR(speeds[0], 10, 1e-4);
    EXPECT_NEAR(speeds[1], 8, 1e-4);
    // The speeds fit a loss of a fifth per step: 10, 8 and so on down to 10 * .8^10, about 1.07.
    // The next would be .86, but the push is over by then.
    EXPECT_GT(speeds[10], 1);
    EXPECT_EQ(speeds[11], 0) << "eleven steps, then the stick counts again";

    // Clears the last push, so that the sum below starts from nothing.
    hero->GetForce({1, 0}, 0);
    hero->AddForce({0, 3}, 40, 20);
    // The third argument is the limit here: 40 is cut to 20.
    EXPECT_EQ(hero->inertial_vel, 20);
    EXPECT_EQ(hero->force_direction, Vec2(0, 1));
}

TEST_F(Heroes, AimAtTheNearestThatCanBeSeen) {
    const Ref<C01Controller> hero = Knight();
    const Ref<Object> near = Block({-4, 0}, layer_body_e), far = Block({6, 0}, layer_body_e);
    // The target isn't looked for at the moment of the call, so some time must pass after each
    // change.
    Run(.1);
    EXPECT_EQ(hero->target_obj, near);
    EXPECT_EQ(hero->facing(), -1);

    const Ref<Object> wall = Block({-2, 0}, layer_wall);
    // The nearest is no longer chosen once a wall stands between, and he turns round to the far
    // one.
    Run(.1);
    EXPECT_EQ(hero->target_obj, far) << "the near one stands behind a wall";
    EXPECT_EQ(hero->facing(), 1);
    wall->layer = layer_obstacle;
    // As an obstacle instead of a wall, the same block doesn't hide the foe from this search.
    EXPECT_EQ(hero->FindTargetThroughBox(), near);

    DestroyNow(wall);
    DestroyNow(near);
    far->name = RGGameConst::stake_name;
    far->SetPosition({9, 0});
    Run(.1);
    // At 9 units a stake is ignored and at 8 it is taken, although a foe may be farther away than
    // he can aim at a stake.
    EXPECT_FALSE(hero->has_target()) << "stakes are aimed at from near by";
    far->SetPosition({8, 0});
    Run(.1);
    EXPECT_EQ(hero->target_obj, far);

    DestroyNow(far);
    // With nothing to aim at, the stick decides where he looks.
    hero->RoleMove({{-1, 0}, 1});
    Run(.1);
    hero->RoleMove({{0, 1}, 1});
    Run(.1);
    EXPECT_EQ(hero->facing(), -1) << "straight up keeps the side";
    EXPECT_NEAR(hero->fixed_angle, 90, .01);
}

TEST_F(Heroes, SkillsRechargeByTheirKind) {
    const Ref<C01Controller> hero = Knight();
    RoleAttributePlayer& it = *hero->role_attribute;
    SkillInfo& skill = hero->skillInfo();
    // Otherwise the controller would recharge the skill in its own updates, and the sums below
    // wouldn't come out.
    hero->SetEnabled(false);  // time passes by hand
    int told = 0;
    it.OnSkillReady.Add([&] { ++told; });

    skill = {};
    skill.cd = 4;
    it.ReSetSkillReload();
    it.SkillReload(3.9f);
    EXPECT_FALSE(it.skill_ready());
    // 3.9 + .2 would be 4.1; the time stops at the cooldown of 4.
    it.SkillReload(.2f);
    EXPECT_TRUE(it.skill_ready());
    EXPECT_EQ(it.this_skill_time, 4);
    it.SkillReload(1);
    // Told once when it got ready, and not again by the second that passed afterwards.
    EXPECT_EQ(told, 1);

    skill.skillType = emSkillType::MultiCount;
    skill.maxCount = skill.count = 3;
    // Using the skill takes one of its three charges and starts the recharge from 0.
    it.ReSetSkillReload();
    EXPECT_EQ(skill.count, 2);
    EXPECT_EQ(it.this_skill_time, 0);
    it.SkillReload(3);
    it.ReSetSkillReload();
    EXPECT_EQ(skill.count, 1);
    EXPECT_EQ(it.this_skill_time, 3) << "the running recharge goes on";
    it.SkillReload(1);
    // The 3 seconds kept from before and this one make 4, which gives back a charge.
    EXPECT_EQ(skill.count, 2);
    it.SkillReload(4);
    EXPECT_EQ(skill.count, 3);
    // With all charges back the time stays at the full 4 instead of starting over.
    EXPECT_EQ(it.this_skill_time, 4);

    skill.skillType = emSkillType::Prepare;
    skill.maxTime = 1.5f;
    hero->RoleSkillStart();
    // This kind counts up while it is being prepared: 1 second, then 2, which is cut to the
    // maxTime of 1.5.
    it.SkillReload(1);
    EXPECT_EQ(skill.time, 1);
    it.SkillReload(1);
    EXPECT_EQ(skill.time, 1.5f);
}

TEST_F(Heroes, TheKnightFightsWithTwoWeaponsForAWhile) {
    const Ref<C01Controller> hero = Knight();
    ASSERT_TRUE(hero->hand->front_weapon);
    hero->BtnSkillDown();
    ASSERT_TRUE(hero->skillCasting);
    ASSERT_TRUE(hero->hand2->front_weapon);
    // Kept to see later that the object itself is destroyed, not just taken from the hand.
    const Ref<RGWeapon> copy = hero->hand2->front_weapon;
    EXPECT_EQ(copy->Name(), "weapon_000");
    EXPECT_TRUE(hero->Find("skill_effect"));

    hero->BtnAtkClick(true);
    EXPECT_TRUE(hero->hand->front_weapon->attackPressed);
    // The press reaches the second hand a little later, and so does the release below.
    EXPECT_FALSE(copy->attackPressed);
    Run(.14);
    EXPECT_TRUE(copy->attackPressed) << "the second hand follows";
    hero->BtnAtkClick(false);
    Run(.14);
    EXPECT_FALSE(copy->attackPressed);

    // About .28 seconds have passed, so this looks at 4.68 and the next check at 5.18: the skill
    // lasts some five seconds.
    Run(4.4);
    EXPECT_TRUE(hero->skillCasting);
    Run(.5);
    EXPECT_FALSE(hero->skillCasting);
    EXPECT_FALSE(copy) << "the copy is gone";
    EXPECT_TRUE(hero->hand->front_weapon);
    EXPECT_FALSE(hero->Find("skill_effect"));
    EXPECT_FALSE(hero->role_attribute->skill_ready());

    hero->BtnSkillDown();
    EXPECT_FALSE(hero->skillCasting) << "not before it has recharged";
    Run(10.1);
    hero->BtnSkillDown();
    EXPECT_TRUE(hero->skillCasting);
    hero->SwitchWeapon();
    EXPECT_FALSE(hero->skillCasting) << "a switch ends it";
}

TEST_F(Heroes, TheKnightFightsWithAllThree) {
    // Has to be set before Knight() makes him, as he takes his weapons from the run's data.
    run().weapons = {{"weapon_000", {}, 0}, {"weapon_001", {}, 0}};
    const Ref<C01Controller> hero = Knight();
    const std::vector<Ref<RGWeapon>> back = hero->hand->GetBackWeapons();
    ASSERT_EQ(back.size(), 1u);
    hero->SetSkillIndex(1);
    // A changed skill has its own cooldown; this makes it ready for the button at once.
    hero->role_attribute->ReflashSkillCd();
    hero->BtnSkillDown();
    // This skill lends the second hand the weapon from his back itself, not a copy. With a single
    // one there the third hand stays empty.
    EXPECT_EQ(hero->hand2->front_weapon, back[0]);
    EXPECT_FALSE(hero->hand3->front_weapon);
    // Asking for the weapons puts the lent one back first, so it is counted once and the second
    // hand is empty afterwards.
    EXPECT_EQ(hero->GetWeaponsData().size(), 2u) << "whoever counts his weapons finds them in their places";
    EXPECT_EQ(hero->hand->GetBackWeapons(), back);
    EXPECT_FALSE(hero->hand2->front_weapon);
}

TEST_F(Heroes, TheKnightFallsAndRisesInTheMiddleOfHisSkill) {
    const Ref<C01Controller> hero = Knight();
    hero->BtnSkillDown();
    hero->BtnAtkClick(true);
    Run(.14);
    const Ref<RGWeapon> copy = hero->hand2->front_weapon;
    ASSERT_TRUE(copy && copy->attackPressed);
    hero->BtnAtkClick(false);
    // Without armour the blow goes to his health and kills him.
    hero->role_attribute->armor = 0;
    hero->GetHurt(99, {});
    ASSERT_TRUE(hero->dead);
    EXPECT_FALSE(hero->awake);
    // He dies before the delayed release arrives, so death must let go of the button itself, or
    // the copy would go on firing.
    EXPECT_FALSE(copy->attackPressed) << "its release was still on the way";
    EXPECT_TRUE(hero->skillCasting) << "the skill itself runs on";
    // A second death changes nothing.
    hero->Dead({});
    EXPECT_EQ(hero->role_attribute->hp, 0);

    Run(.5);
    // Half a second after the fall, before the end of the run has come due.
    hero->Reborn();
    EXPECT_TRUE(hero->awake);
    EXPECT_FALSE(hero->dead);
    EXPECT_EQ(hero->role_attribute->hp, hero->role_attribute->max_hp);
    EXPECT_EQ(hero->role_attribute->armor, hero->role_attribute->max_armor);
    hero->GetHurt(3, {});
    EXPECT_EQ(hero->role_attribute->armor, hero->role_attribute->max_armor) << "nobody touches it for two seconds";
    Run(2.1);
    hero->GetHurt(3, {});
    EXPECT_LT(hero->role_attribute->armor, hero->role_attribute->max_armor);
    EXPECT_FALSE(run().isGameOver) << "the end of the run was called off";
}

TEST_F(Heroes, ADeathEndsTheRun) {
    const Ref<C01Controller> hero = Knight();
    RGGameProcess::Inst()->this_index = 3;
    PlayerSaveData::last_index = 0;
    hero->role_attribute->armor = 0;
    hero->GetHurt(99, {});
    EXPECT_TRUE(run().player_dead);
    // The end of the run waits about two seconds: nothing is written at 1.9, and at 2.1 it is.
    // Getting up in that time calls it off.
    Run(1.9);
    EXPECT_EQ(PlayerSaveData::last_index, 0);
    Run(.2);
    EXPECT_EQ(PlayerSaveData::last_index, 3) << "the run has failed, and remembers how far it came";
}

TEST_F(Heroes, StunnedHeroesWaitAndGoOn) {
    const Ref<C01Controller> hero = Knight();
    hero->Dizzy(1);
    hero->RoleMove({{1, 0}, 1});
    hero->BtnAtkClick(true);
    Run(.9);
    // Neither the stick nor the button gets through while he is stunned.
    EXPECT_EQ(hero->Position(), Vec2());
    EXPECT_FALSE(hero->hand->front_weapon->attackPressed);
    Run(.2);
    EXPECT_TRUE(hero->awake);
    hero->Dizzy(1);
    // A shorter stun on top of a longer one must not cut it short: he is still down after .9
    // seconds and up after 1.1.
    hero->Dizzy(.3f);
    Run(.9);
    EXPECT_FALSE(hero->awake) << "the longer one counts";
    Run(.2);
    EXPECT_TRUE(hero->awake);
}

TEST_F(Heroes, WhoGetsUpDoesNotFlinchAgain) {
    const Ref<C01Controller> hero = Knight();
    hero->GetHurtHp(999, {});
    Run(1);
    hero->Reborn();
    // Looked at in each of twenty frames, since a flinch left over from the blow could show for a
    // moment only.
    for (int frame = 0; frame < 20; ++frame) {
        Run(.02);
        EXPECT_NE(hero->anim->State(), "hit");
    }
}

TEST_F(Heroes, AllFifteenStandThereInEverySkin) {
    for (int i = 0; i < hero_count; ++i) {
        const std::string name = HeroTemplateName(i);
        SCOPED_TRACE(name);
        const Template hero = ResourcesUtil::Load(name);
        ASSERT_TRUE(hero);
        EXPECT_EQ(hero->Get<RoleAttributePlayer>()->c_index, i);
        EXPECT_EQ(hero->Get<RGController>()->skills.size(), 2u);
        // Each skin is put on a fresh copy, so the template stays as it is.
        for (int skin = 0; skin < 3; ++skin) EXPECT_TRUE(WearSkin(Clone(hero)->Get<Animator>(), i, skin));
    }
}

TEST(Skins, OnesWithoutAnEntryHaveTheFirst) {
    SkinDataIndexer skins;
    // With no skins at all there is nothing to fall back on, and the answer is empty.
    EXPECT_FALSE(skins.GetSkinData(0));
    const auto first = std::make_shared<SimpleSkinData>(), second = std::make_shared<SimpleSkinData>();
    skins.skinDataArr = {first, second};
    // Hero skin 0 points to the second entry. -1 means none and gives an empty answer, while 7
    // lies beyond the two entries and falls back to the first, as does skin 9, which has no row
    // here.
    skins.skinIndexerArr = {{1, 0}, {-1, 0}, {7, 0}};
    EXPECT_EQ(skins.GetSkinData(0), second);
    EXPECT_FALSE(skins.GetSkinData(1));
    EXPECT_EQ(skins.GetSkinData(2), first);
    EXPECT_EQ(skins.GetSkinData(9), first);
    EXPECT_EQ(RGController::GetInitWeaponName(emHero::Ranger, 0), "weapon_init_ranger");
}
