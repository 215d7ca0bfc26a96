/*
 * Tries what weapons do at a press of the special button: food that is eaten or cut short, an egg
 * that turns into another weapon, and a revolver that is thrown. Begin comes first in every test,
 * because it makes the world, the hero and his attributes, and a second call replaces them all.
 * The tests then set health or energy, press, let time run and compare the attributes, the hand or
 * the shots with what they were. A press takes no time by itself, so each moment within a meal or
 * a throw is chosen by the Run that follows it.
 */
#include "../weapons/range.h"
#include "game/characters/role_attribute_player.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"

namespace {

// The Knight with a weapon in front and his pistol on the back.
class Specials : public Range {
protected:
    // May be called again within a test, as the loops below do. The run's weapons and talents are
    // written before the hero is cloned, so that he starts with them. The first weapon comes to
    // the front and the pistol to the back.
    void Begin(const std::string& weapon, std::vector<emBuff> talents = {}) {
        OpenEmptyWorld();
        BattleData& run = BattleData::data();
        run.hp = run.energy = -1;
        run.weapons = {{weapon, {}, 0}, {"weapon_000", {}, 0}};
        run.buffs = std::move(talents);
        const Ref<RGGameSceneManager> scene = AddSceneManager();
        scene->controller = hero = Clone(ResourcesUtil::Load("c00"), Vec2())->Get<RGController>();
        hero->object()->name = "p1";
        // The hero needs a few frames to start before his attributes and his hand are used.
        Run(.2);
        body = hero->role_attribute;
    }
    // Down and up within the same frame, so this is a tap and never a hold.
    void Press() {
        hero->SpecialClick(true);
        hero->SpecialClick(false);
    }
    Ref<RGController> hero;
    Ref<RoleAttributePlayer> body;
};

TEST_F(Specials, EachFoodIsEatenOnceAndDoesWhatItPromises) {
    struct Case {
        const char* food;
        // Taken from full health before the meal, so that healing has room to show.
        int lacks_health;
        bool expert;
        std::array<int, 5> gains;  // health, energy, and the greatest health, energy and armour
    };
    // The two rows of weapon_139 differ only in the hero's health: lacking 2 he is healed by 1,
    // and unhurt he gains 1 of greatest health and the health to fill it. For weapon_136 the
    // talent makes 3 of 2.
    const Case cases[] = {
        {"weapon_136", 4, false, {2, 0, 0, 0, 0}},   {"weapon_136", 4, true, {3, 0, 0, 0, 0}},  {"weapon_137", 0, false, {0, 100, 0, 0, 0}},
        {"weapon_138", 2, true, {2, 90, 0, 0, 0}},   {"weapon_139", 2, false, {1, 0, 0, 0, 0}}, {"weapon_139", 0, false, {1, 0, 1, 0, 0}},
        {"weapon_140", 0, false, {0, 30, 0, 30, 0}}, {"weapon_141", 0, false, {0, 0, 0, 0, 1}}, {"weapon_144", 2, false, {1, 40, 0, 0, 0}}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.food);
        Begin(c.food, c.expert ? std::vector{emBuff::ExpertPot} : std::vector<emBuff>());
        body->hp -= c.lacks_health;
        body->SetEnergy(50);
        const auto state = [&] { return std::array{body->hp, body->energy(), body->max_hp, body->max_energy, body->max_armor}; };
        // Holds the state before the meal at first, and the differences once the loop below has
        // run.
        auto gains = state();
        Press();
        Run(.3);
        // A second press in the middle of the meal must not double it.
        Press();
        Run(1.5);
        for (int i = 0; i < 5; ++i) gains[i] = state()[i] - gains[i];
        EXPECT_EQ(gains, c.gains);
        EXPECT_EQ(hero->hand->GetWeaponKey(), "weapon_000");
        EXPECT_EQ(hero->hand->GetAllWeapons().size(), 1u);
        // A higher energy limit must also be noted in the run itself. Only weapon_140 gives one,
        // so for the other foods this expects 0.
        EXPECT_EQ(BattleData::data().GetAdditionAttribute(emRoleAttribute::MaxEnergy), c.gains[3]);
    }
}

TEST_F(Specials, FoodThatIsPutAwayInTimeIsNotEaten) {
    Begin("weapon_140");
    const int before = body->max_energy;
    Press();
    Run(.3);
    hero->hand->SwitchWeapon();
    Run(2);
    // With the food in front again and two more seconds to spare, the meal must not go on by
    // itself where it was broken off.
    hero->hand->SwitchWeapon();
    Run(2);
    EXPECT_EQ(body->max_energy, before);
    EXPECT_EQ(hero->hand->front_weapon->object()->Parent(), hero->hand->object());
}

TEST_F(Specials, AMealThatAStunCutsShortIsBackInTheHand) {
    Begin("weapon_140");
    const Ref<RGWeapon> food = hero->hand->front_weapon;
    Press();
    Run(.3);
    // During the meal the food hangs elsewhere than in the hand. Without this check the last line
    // would hold even if no meal had begun.
    ASSERT_NE(food->object()->Parent(), hero->hand->object());
    // No frame runs after this, so the food has to be back at once.
    hero->hand->StopWeapon();
    EXPECT_EQ(food->object()->Parent(), hero->hand->object());
}

TEST_F(Specials, AMealThatALevelsEndCutsShortArrivesWhole) {
    Begin("weapon_140");
    const int before = body->max_energy;
    Press();
    Run(.3);
    // Taken in the middle of the meal, when the food is out of the hand, and yet it must be listed
    // first.
    const std::vector<WeaponInBattle> carried = hero->GetWeaponsData();
    EXPECT_EQ(carried.at(0).weaponName, "weapon_140");
    Run(2);  // until everybody is ready to go
    EXPECT_EQ(body->max_energy, before) << "or he would have it twice";
}

TEST_F(Specials, AnotherPlayersMealLeavesThisRunsBonusAlone) {
    Begin("weapon_140");
    // With another player as the local one and a different index for the hero, the game takes him
    // for somebody else's.
    NetControllerManager::Inst()->localController = Object::Make("player")->Add<NetPlayerController>();
    hero->p_index = 2;
    const int before = body->max_energy;
    ASSERT_FALSE(hero->IsLocalPlayer());
    // Called on the weapon directly, without the button.
    hero->hand->front_weapon->weaponSpecial()->WeaponSpecial(true);
    Run(1.5);
    // His own limit rises by 30, but the run on this device notes nothing, unlike for the local
    // hero above.
    EXPECT_EQ(body->max_energy, before + 30);
    EXPECT_EQ(BattleData::data().GetAdditionAttribute(emRoleAttribute::MaxEnergy), 0);
}

TEST_F(Specials, TheToadstoolGoesEitherWayAndNeverKills) {
    std::set<int> changes;
    // Twelve seeds have to bring up both outcomes. The set keeps each change once, so a 0 or a 2
    // would show as well.
    for (int seed = 1; seed <= 12; ++seed) {
        Random::Seed(seed);
        Begin("weapon_142");
        const int before = body->max_hp;
        // With a single point left, a loss that reached his health would kill him.
        body->hp = 1;
        Press();
        Run(1.5);
        changes.insert(body->max_hp - before);
        EXPECT_GE(body->hp, 1);
    }
    EXPECT_EQ(changes, (std::set{-1, 1}));
}

TEST_F(Specials, TheEggLeavesAnotherWeaponInTheHandWhichIsFound) {
    Begin("weapon_143");
    Press();
    Run(1.5);
    // The pistol and the newcomer: the egg itself is gone.
    EXPECT_EQ(hero->hand->GetAllWeapons().size(), 2u);
    EXPECT_NE(hero->hand->GetWeaponKey(), "weapon_143");
    EXPECT_NE(hero->hand->GetWeaponKey(), "weapon_000");
    EXPECT_EQ(RGGameProcess::Inst()->finds.object2Objtain[hero->hand->GetWeaponKey()], 1);
}

TEST_F(Specials, AThrownRevolverCostsDoubleFiresARingAndCoolsDown) {
    for (const auto& [talent, bullets] : {std::pair{emBuff::ExpertPot, 6u}, {emBuff::MasterShotgun, 8u}}) {
        Begin("weapon_146", {talent});
        hero->move_dir = {1, 0};
        AddWall({4.5f, 0});
        body->SetEnergy(3);
        Press();
        EXPECT_FALSE(FindObject("spinning_revolver(Clone)")) << "too little energy";
        body->SetEnergy(50);
        Press();
        // The second press comes while the revolver is in the air and costs nothing: 50 - 4 = 46,
        // and not 42.
        Press();
        EXPECT_EQ(body->energy(), 46);
        Run(.4);
        const Ref<Object> thrown = FindObject("spinning_revolver(Clone)");
        EXPECT_NEAR(thrown->Position().x, 3.2, .4) << "short of the wall";
        std::set<int> angles;
        for (int frame = 0; frame < 80; ++frame, Run(.02))
            for (const Ref<RGBullet>& shot : FindAllOfType<RGBullet>()) angles.insert(int(shot->bulletInfo.directionAngle));
        EXPECT_EQ(angles.size(), bullets);
        // The ring begins half a step below zero: -180 / 6 = -30, and -180 / 8 = -22, cut just as
        // -22.5 is above. The cast matters, because dividing by an unsigned number would make -180
        // a huge positive one.
        EXPECT_EQ(*angles.begin(), -180 / int(bullets));
        EXPECT_FALSE(thrown);
        // Two seconds after the throw the weapon still rests. At 3.2 seconds it is ready.
        EXPECT_FALSE(hero->hand->front_weapon->isSpecialWeapon());
        Run(1.2);
        EXPECT_TRUE(hero->hand->front_weapon->isSpecialWeapon());
    }
}

TEST_F(Specials, ASpinningRevolverHitsWhomItTouchesOnceAnInterval) {
    Begin("weapon_146");
    const Ref<Stake> foe = AddStake({3, .5f});
    hero->target_obj = foe->object();
    Press();
    Run(.56);  // before the ring
    // The foe is touched through many frames of these 0.56 seconds but is hurt only twice.
    EXPECT_EQ(foe->felt.hurts.size(), 2u);
}

}  // namespace
