/*
 * Plays the weapons that heroes begin with on a small training ground and checks what a player
 * would notice: that each attack happens, hurts, costs what it should and leaves nothing behind.
 * Most tests build a TrainingGround with a hero, add foes at measured distances, press buttons for
 * a given time and then compare the damage dealt or the objects in the world. The first two go
 * through the starting weapons in the Knight's hand, the others try what is special to one hero.
 * Time passes just when a test lets it, so the seconds held and waited are part of what is tested.
 */
#include <gtest/gtest.h>

#include "game/characters/heroes/knight.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "training_ground.h"

using enum emHero;

// The game must be open before its templates can be listed. The prefix test also lets in variants
// of weapon_000, not just that one name.
static std::vector<std::string> FirstWeapons() {
    OpenGame();
    std::vector<std::string> names = Content::Templates();
    std::erase_if(names, [](const std::string& name) { return !name.starts_with("weapon_init_") && !name.starts_with("weapon_000"); });
    return names;
}

// Attacks as a player would, and answers how many the weapon made.
static int Attacks(TrainingGround& ground, double held, int times) {
    const Ref<RGWeapon> weapon = ground.hero->hand->front_weapon;
    int attacks = 0;
    // The listener writes to a local variable, so it has to be removed before this function
    // returns.
    const int listener = weapon->afterAttack.Add([&] { ++attacks; });
    for (int i = 0; i < times; ++i) {
        // An attack may carry the hero along, so each one starts from the same place and the
        // distance to the foe holds.
        ground.hero->SetPosition({});
        ground.PressAttack(held);
        ground.Run(.9);
    }
    weapon->afterAttack.Remove(listener);
    return attacks;
}

TEST(FirstWeapons, EachAnswersATapAndAHoldAlsoWithoutEnergyAndBesideAWall) {
    const std::vector<std::string> names = FirstWeapons();
    // A lower bound, so new weapons can be added while a list that came out empty or too short
    // fails.
    EXPECT_GE(names.size(), 31u + 3);
    for (const std::string& name : names) {
        SCOPED_TRACE(name);
        const int errors = ErrorsLogged();
        TrainingGround ground({.hero = Knight, .weapon = name});
        const Ref<RGWeapon> weapon = ground.hero->hand->front_weapon;
        // Near enough for a blade, or at a shooting distance for the rest.
        ground.AddFoe({weapon->is_melee ? 2.1f : 6, 0});
        EXPECT_GE(Attacks(ground, .06, 1), 1);
        EXPECT_GE(Attacks(ground, 1.2, 2), 2);
        EXPECT_GT(ground.Dealt(), 0);

        // The wall runs along the whole line between hero and foe, just above it, so a swing or
        // shot must not be stopped by it.
        AddWall({0, 1.8f}, {20, 1});
        ground.MadeOf().SetEnergy(0);
        const int dealt = ground.Dealt();
        EXPECT_GE(Attacks(ground, 1.2, 1), 1) << "nobody is left without a weapon";
        EXPECT_GT(ground.Dealt(), dealt);
        // An attack may change his speed while it lasts, but afterwards nothing of that may
        // remain.
        EXPECT_NEAR(ground.MadeOf().speed_rate, 0, .001);
        EXPECT_EQ(ground.Count("ReloadClip"), 0);
        EXPECT_EQ(ErrorsLogged(), errors);
    }
}

TEST(FirstWeapons, TheKnightCopiesOneAndSpeedsUpAPair) {
    for (const std::string& name : FirstWeapons()) {
        SCOPED_TRACE(name);
        const int errors = ErrorsLogged();
        TrainingGround ground({.hero = Knight, .weapon = name});
        ground.AddFoe({3, 0});
        const Ref<RGWeapon> weapon = ground.hero->hand->front_weapon;
        // These three come as pairs and fill both hands. The skill gives them no copy in hand2 but
        // doubles their speed.
        const bool pair = name.find("ranger") != name.npos || name.find("werewolf") != name.npos || name.find("viking") != name.npos;
        ground.PressSkill();
        EXPECT_EQ(bool(ground.hero->Get<C01Controller>()->hand2->front_weapon), !pair);
        EXPECT_FLOAT_EQ(weapon->_speedFactor, pair ? 2.f : 1.f);
        ground.PressAttack(5.2);  // the skill ends while the button is held
        ground.Run(1);
        // The doubling ends with the skill even though the button was down at that moment.
        EXPECT_FLOAT_EQ(weapon->_speedFactor, 1);
        EXPECT_NEAR(ground.MadeOf().speed_rate, 0, .001);
        EXPECT_EQ(ground.Count("ReloadClip"), 0);
        EXPECT_EQ(ErrorsLogged(), errors);
    }
}

TEST(FirstWeapons, TheRangerThrowsFromAfarAndSlashesNearByOrWithoutEnergy) {
    const struct {
        float foe;
        int energy;
        bool throws;
    } cases[] = {{6, 100, true}, {1.5f, 100, false}, {6, 0, false}};
    // At 6 units with energy one blade is thrown for 1 energy. At 1.5 units, or with no energy,
    // there are two slashes instead, and they cost nothing.
    for (const auto& c : cases) {
        TrainingGround ground({Ranger});
        ground.AddFoe({c.foe, 0});
        ground.MadeOf().SetEnergy(c.energy);
        ground.PressAttack(.1);
        EXPECT_EQ(ground.Count("RGBullet"), c.throws ? 1 : 0);
        EXPECT_EQ(ground.Count("RGSword"), c.throws ? 0 : 2);
        EXPECT_EQ(c.energy - ground.MadeOf().energy(), c.throws ? 1 : 0);
    }
}

TEST(FirstWeapons, TheRangerGetsUpWithBothBlades) {
    TrainingGround ground({Ranger});
    ground.Kill();
    ground.Run(1);
    ground.hero->Reborn();
    ground.Run(1);
    for (const char* blade : {"h1/blade", "h2/blade"})
        EXPECT_TRUE(ground.hero->hand->front_weapon->Find(blade)->Get<SpriteRenderer>()->Enabled()) << blade;
}

TEST(FirstWeapons, AFullChargeBuysTheAssassinARunOfSlashes) {
    TrainingGround plain({Assassin});
    EXPECT_EQ(Attacks(plain, .5, 1), 1);
    // Half a second gives one attack, a full second three, and the talent adds a fourth.
    EXPECT_EQ(Attacks(plain, 1, 1), 3);
    TrainingGround talented({Assassin}, {emBuff::MasterContinuous});
    EXPECT_EQ(Attacks(talented, 1, 1), 4);
}

TEST(FirstWeapons, ThePaladinsChargedBlowReachesFarther) {
    for (const double held : {.3, 1.}) {
        TrainingGround ground({Paladin});
        ground.AddFoe({4.5f, 0});
        Attacks(ground, held, 1);
        // At 4.5 units the foe is out of reach after .3 seconds of charge and within reach after
        // 1.
        EXPECT_EQ(ground.Dealt() > 0, held > .8);
    }
}

TEST(FirstWeapons, ThePriestStrikesTheThreeNearestInSight) {
    TrainingGround ground({Priest});
    AddWall({0, 2.5f}, {3, 1});
    for (const Vec2 at : {Vec2{3, 0}, Vec2{0, 4}, Vec2{-6, 0}, Vec2{8, 0}, Vec2{-10, 0}}) ground.AddFoe(at);
    Attacks(ground, .06, 1);
    std::string struck;
    for (const Ref<RGEController>& foe : ground.foes) struck += foe->role_attribute->hp < ground.foe_health ? 'x' : '-';
    // Foes are listed in the order they were added. The second, at 4 units, is hidden by the wall,
    // so the three nearest in sight are those at 3, 6 and 8, and the one at 10 is left over.
    EXPECT_EQ(struck, "x-xx-");
}

TEST(FirstWeapons, TheRobotsDronesFightFromItsBack) {
    TrainingGround ground({Robot});
    ground.AddFoe({6, 0});
    ground.hero->PickUpItem(Clone(ResourcesUtil::Load("weapon_009")), false);
    ground.Run(4);
    // Nobody pressed the attack button, so all damage comes from the drones while he holds another
    // gun.
    EXPECT_GT(ground.Dealt(), 0);
    ground.Kill();
    ground.Run(1);
    const int dealt = ground.Dealt();
    // Keeps him dead for the next three seconds, in which no damage may be dealt.
    ground.hero->CancelCalls("Resurrection");
    ground.Run(3);
    EXPECT_EQ(ground.Dealt(), dealt);
    ground.hero->Reborn();
    ground.Run(4);
    EXPECT_GT(ground.Dealt(), dealt);
}

TEST(FirstWeapons, TheDuellistsHandsComeBackAlsoAfterAStun) {
    TrainingGround ground({.hero = Knight, .trained = 7, .skin = 8});
    EXPECT_EQ(ground.hero->GetHoldingWeaponName(), "weapon_000xx");
    const Ref<Object> second = ground.hero->Find("img/h2");
    // Where the hand rests before the skill moves it.
    const Vec2 rests = second->LocalPosition();
    ground.PressSkill();
    EXPECT_NE(second->LocalPosition(), rests);
    ground.hero->Dizzy(.5f);
    // Far longer than the stun, so that the skill has run out as well and the hand must be back.
    ground.Run(6);
    EXPECT_EQ(second->LocalPosition(), rests);
}
