// Weapons that need a real hero to do what they do.
#include "game/companions/mercenary_controller.h"
#include "game/companions/mount_controller.h"
#include "game/companions/pet_hand.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/weapon_catalogue/staffs/phantom_staff.h"
#include "game/weapons/life_counter.h"
#include "trial.h"

namespace {

// Both bases have a member called Run, since testing::Test keeps a private one of its own, so
// without the using-declaration the name would be ambiguous in the tests. Each test gets a fixture
// object of its own and with it a newly built Trial. TearDown clears the world before that Trial
// is destroyed.
class Oddities : public testing::Test, protected Trial {
protected:
    void TearDown() override { World::Clear(); }
    using Trial::Run;
};

TEST_F(Oddities, TheMouseOnTheBackFiresAlongAndGoesWithItsGun) {
    const Ref<RGWeapon> gun = Arm("weapon_056");
    hero->BtnSwitchWeaponClick();
    // After the switch the pistol is in front. With its attack set to 0, Dealt counts only what
    // comes from the back.
    hero->hand->front_weapon->ChangeAtk(0, emChangeValueType::Set);
    // Looked up anew at each call, because the object has to be gone by the end of the test.
    const auto mouse = [&] { return hero->Find("img/mouse_on_hand(Clone)"); };
    ASSERT_TRUE(mouse());
    Press(.5, .1);
    // The button has been up for a tenth of a second by now, and "atk" must still be set. Half a
    // second later it must not be.
    EXPECT_TRUE(mouse()->Get<Animator>()->GetBool("atk")) << "a short release doesn't count";
    Run(.5);
    EXPECT_FALSE(mouse()->Get<Animator>()->GetBool("atk"));
    EXPECT_GT(Dealt(), 0);
    EXPECT_EQ(Spent(), 0);

    // The gun is still on the back when it is destroyed, so the mouse has to go without any switch
    // of weapons.
    Destroy(gun->object());
    Run(.06);
    EXPECT_FALSE(mouse());
}

TEST_F(Oddities, WhatFightsFromTheBackHasTheLevelsOfItsGun) {
    const auto strength = [&](const char* gun, int level) {
        // The same seed before each measurement, so that two results for one gun differ by its
        // level and not by luck.
        Random::Seed(1);
        Arm(gun)->additionLevel = level;
        hero->BtnSwitchWeaponClick();
        hero->hand->front_weapon->ChangeAtk(0, emChangeValueType::Set);
        // Five seconds in all. What lands during the last one, after the release, is counted too.
        Press(4, 1);
        return Dealt();
    };
    BattleData::data().gameMode = emGameMode::Defence;
    for (const char* gun : {"weapon_056", "weapon_197", "weapon_198"}) {
        const int plain = strength(gun, 0);
        EXPECT_GT(plain, 0) << gun;
        // Ten levels must add at least half. The division is of whole numbers: for a plain 41 the
        // bound is 123 / 2 = 61.
        EXPECT_GE(strength(gun, 10), plain * 3 / 2) << gun;
    }
}

TEST_F(Oddities, BombsThatHeHasLaidHideNobodyFromTheHero) {
    for (const char* name : {"weapon_185", "weapon_222", "weapon_236"}) {
        Arm(name);
        // The button stays down for all thirty looks, so that bombs can go on being laid while the
        // target is checked.
        hero->BtnAtkClick(true);
        for (int i = 0; i < 30; ++i) {
            Run(.1);
            // The check follows a tenth of a second of play, so a failure with i = 12 means that
            // the target was lost 1.3 seconds after the press.
            EXPECT_TRUE(hero->target_obj) << name << " " << i;
        }
        hero->BtnAtkClick(false);
    }
}

TEST_F(Oddities, TheLastWordIsSpokenOnceAndLeavesTheRowThatIsSaved) {
    const Ref<RGWeapon> gauntlet = Arm("weapon_135");
    Press(2.3, .4);
    EXPECT_GE(Dealt(), 999);
    // The name is read after the blow, so this loads the row of what the gauntlet has become. The
    // next line makes sure that it is the x row and not the first one.
    const Ref<RGWeapon> saved = ResourcesUtil::Load(gauntlet->Name())->Get<RGWeapon>();
    EXPECT_EQ(gauntlet->Name(), "weapon_135x");
    EXPECT_EQ(gauntlet->texts(), saved->texts());
    EXPECT_EQ(gauntlet->ChargeTime(), saved->ChargeTime());
    EXPECT_FALSE(gauntlet->object()->Get("NoneWeaponBulletSpliter"));
}

TEST_F(Oddities, AFlaskIsDrunkOnceAndThenThrown) {
    const Ref<RGWeapon> flask = Arm("weapon_070");
    hero->role_attribute->hp = 1;
    // The first press drinks and the second throws. Health goes from 1 to 3, and a second drink
    // would take it further.
    for (int i = 0; i < 2; ++i) Press(.1, .8);
    EXPECT_EQ(hero->role_attribute->hp, 3);
    EXPECT_GT(Dealt(), 0);

    // The next level makes it anew, by its name.
    hero->hand->front_weapon = {};
    hero->hand->SetUpWeapon({{flask->Name(), {}, 0}});
    Run(.1);
    // Dealt counts from the last Arm, so the first throw is still in it and only a rise above this
    // number tells of a new one.
    const int health = hero->role_attribute->hp, dealt = Dealt();
    for (int i = 0; i < 2; ++i) Press(.1, .8);
    EXPECT_EQ(hero->role_attribute->hp, health);
    EXPECT_GT(Dealt(), dealt);
    EXPECT_EQ(hero->hand->front_weapon->texts(), flask->texts());

    const Ref<RGWeapon> copy = Clone(ResourcesUtil::Load("weapon_070"))->Get<RGWeapon>();
    // A price that differs from the flask's, so that the 0 below can only come from CopyFrom.
    copy->consume = 5;
    copy->CopyFrom(flask);
    EXPECT_EQ(copy->consume, 0);
}

TEST_F(Oddities, ACardIsPlayedPutAwayAndReadyAfterTwelveSeconds) {
    const Ref<RGWeapon> card = Arm("weapon_047");
    Press(.1, .4);
    // Health and armour are added up, so that the blow would show whichever of the two it took
    // from.
    const int unhurt = hero->role_attribute->hp + hero->role_attribute->armor;
    hero->GetHurt(2, {});
    EXPECT_EQ(hero->role_attribute->hp + hero->role_attribute->armor, unhurt);
    EXPECT_EQ(hero->GetHoldingWeaponName(), "weapon_000");
    // Playing the card has brought the pistol to the front, so this takes the card in hand again.
    hero->BtnSwitchWeaponClick();
    // The next press comes 11.5 seconds after the first and must cost nothing more. The one after
    // it comes at 12.5 seconds and must be paid for, so the two lie on either side of the twelve.
    Run(11);
    EXPECT_FALSE(hero->Find("buff_shield"));
    Press(.1, .4);
    EXPECT_EQ(Spent(), card->consume);
    Run(.5);
    Press(.1, .4);
    EXPECT_EQ(Spent(), 2 * card->consume);
}

TEST_F(Oddities, ThePhantomIsReplacedOnlyWhenTheWeaponOnTheBackIsAnother) {
    const Ref<GunPhantom> staff = Arm("weapon_118")->Get<GunPhantom>();
    // A hired mercenary is written into the run and a copy of the name is kept. Calling and losing
    // phantoms must leave that entry as it is.
    const std::string hired = BattleData::data().mercenary.mercenaryName = "somebody";
    // The weapon on the back is the same at both presses, so the second neither adds a phantom nor
    // costs anything.
    for (int i = 0; i < 2; ++i) Press(.1, 1);
    ASSERT_EQ(staff->phantoms.size(), 1u);
    const Ref<NpcMercenaryController> first = staff->phantoms[0];
    EXPECT_EQ(Spent(), staff->consume);
    EXPECT_EQ(first->hand->GetWeaponKey(), "weapon_000");
    EXPECT_EQ(first->attribute()->max_hp, hero->role_attribute->max_hp + hero->role_attribute->max_armor);

    // With the pistol gone the back is empty, which counts as another weapon: the next press
    // replaces the phantom.
    hero->hand->RemoveWeapon("weapon_000");
    Press(.1, 1);
    const Ref<NpcMercenaryController> second = staff->phantoms.at(0);
    // The old phantom may already be destroyed or only be dead, so the reference is tested before
    // it is read.
    EXPECT_TRUE(!first || first->dead);
    EXPECT_EQ(second->hand->GetWeaponKey(), "");
    hero->hand->RemoveWeapon(staff);
    Run(.1);
    EXPECT_TRUE(!second || second->dead);
    EXPECT_EQ(BattleData::data().mercenary.mercenaryName, hired);
}

TEST_F(Oddities, APhantomThatHasUsedItsWeaponUpStays) {
    for (const std::string name : {"weapon_070", "weapon_135"}) {
        const Ref<GunPhantom> staff = Arm("weapon_118")->Get<GunPhantom>();
        hero->hand->RemoveWeapon("weapon_000");
        const Ref<RGWeapon> model = Clone(ResourcesUtil::Load(name))->Get<RGWeapon>();
        // A clone's name ends in "(Clone)". Weapons are known by their names here, so it gets the
        // plain one before it goes to the hand.
        model->object()->name = name;
        hero->hand->PushWeapon(model);
        // Three seconds of rest let the phantom use its weapon up before the second press. By then
        // it holds the x row while the hero still has the first one, and that difference alone
        // must not bring a new phantom.
        for (int i = 0; i < 2; ++i) Press(.1, 3);
        EXPECT_EQ(staff->phantoms.at(0)->hand->GetWeaponKey(), name + "x");
        // Arm fills energy and coins to the brim, so Spent starts from zero in each round.
        EXPECT_EQ(Spent(), staff->consume) << name;
    }
}

TEST_F(Oddities, APhantomDoesntKeepABetterWeaponThanItsHero) {
    const Ref<GunPhantom> staff = Arm("weapon_118")->Get<GunPhantom>();
    // The order matters: the phantom already holds weapon_000x when the hero's back weapon becomes
    // the plain one, and it has to follow him down.
    for (const std::string name : {"weapon_000x", "weapon_000"}) {
        hero->hand->RemoveWeapon(hero->hand->GetBackWeapons().at(0));
        const Ref<RGWeapon> model = Clone(ResourcesUtil::Load(name))->Get<RGWeapon>();
        model->object()->name = name;
        hero->hand->PushWeapon(model);
        Press(.1, 3);
        EXPECT_EQ(staff->phantoms.at(0)->hand->GetWeaponKey(), name);
    }
}

TEST_F(Oddities, TheLastResortIsGoneWithItsOneRocket) {
    const Ref<RGWeapon> launcher = Arm("weapon_101");
    Press(.1, .1);
    // The reference turns false because the launcher is destroyed, 0.2 seconds after the press
    // began and while its rocket has yet to hit.
    EXPECT_FALSE(launcher);
    EXPECT_EQ(Dealt(), 0);
    Run(2.5);
    EXPECT_GE(Dealt(), 250);
}

TEST_F(Oddities, AMechsLastWeaponPutsItsDriverOffAndStrikesASecondLater) {
    for (const char* name : {"m_mech_4", "m_mech_5"}) {
        SCOPED_TRACE(name);
        Arm("weapon_009");
        const Ref<RGMountController> mech = Clone(ResourcesUtil::Load(name), hero->Position())->Get<RGMountController>();
        Run(.1);
        mech->Mount(hero);
        Run(.4);
        // The attack is sent straight to the weapon that carries GunMechBoom, whichever weapon the
        // mech has in use.
        for (const Ref<RGWeapon>& weapon : mech->object()->GetAllInChildren<RGWeapon>(true))
            if (weapon->object()->Get("GunMechBoom")) weapon->object()->Send("Attack");
        // Just short of the second: the driver is already off, but nothing has been struck yet.
        Run(.9);
        EXPECT_FALSE(hero->mount);
        EXPECT_EQ(Dealt(), 0);
        Run(2);
        EXPECT_GT(Dealt(), 20);
    }
}

TEST_F(Oddities, TheButtonsShowWhatAWeaponDoesAndWhenItRests) {
    const UICanvas& canvas = *UICanvas::GetInstance();
    const auto sign = [&] { return canvas.btnSpecial->Find("special")->Get<Image>()->sprite.Name(); };
    const auto rests = [&] { return canvas.weapon_icon->material.IsOn("GRAY_ON"); };
    Arm("weapon_143");  // an egg
    const std::string eaten = sign();
    Arm("weapon_147");  // a revolver that can be thrown
    const std::string thrown = sign();
    Arm("weapon_217");  // it has two ways to shoot
    // All three pairs are compared, since two signs that differ from a third may still be the same
    // as each other.
    EXPECT_TRUE(eaten != thrown && thrown != sign() && sign() != eaten) << eaten << ", " << thrown << ", " << sign();

    Arm("weapon_208");  // a gourd that needs twenty seconds
    EXPECT_FALSE(rests());
    Press(.1, 1.5);
    EXPECT_TRUE(rests());
    // The gourd goes on resting on the back, but the button now stands for the pistol and must not
    // stay grey.
    hero->BtnSwitchWeaponClick();
    Run(.1);
    EXPECT_FALSE(rests());
}

TEST_F(Oddities, TheButtonFollowsAPictureThatChanges) {
    const auto shown = [] { return UICanvas::GetInstance()->weapon_icon->sprite.Name(); };
    Arm("weapon_039");
    hero->SpecialClick(true);
    Run(.1);
    EXPECT_EQ(shown(), "weapon_night_owl_awake");

    Arm("weapon_299");
    Press(.1, .5);
    EXPECT_EQ(shown(), "weapon_sundial_dark");
    Run(3);
    EXPECT_EQ(shown(), "weapon_sundial");
}

TEST_F(Oddities, TheBargainStoneWaitsForABoss) {
    const Ref<RGWeapon> stone = Arm("weapon_074");
    // Without a boss the stone must survive its use. The assertion stops the test here if it
    // doesn't, because the rest needs it.
    Press(.1, 1);
    ASSERT_TRUE(stone);
    const Ref<RGEController> boss = Clone(ResourcesUtil::Load("boss_lampeater"), hero->Position() + Vec2{0, 4})->Get<RGEController>();
    // The boss only has to be present and awake. Disabled, it can't disturb the measurement by
    // acting on its own.
    boss->SetEnabled(false);
    boss->awake = true;
    // Arm has given the hero 100,000 energy, which would make the last check true without any
    // bargain.
    hero->role_attribute->SetEnergy(0);
    Press(.1, 1.5);
    EXPECT_FALSE(stone);
    EXPECT_FALSE(UICanvas::GetInstance()->weapon_icon->sprite);
    EXPECT_GE(hero->role_attribute->energy(), 10);
}

TEST_F(Oddities, InADefenceRunADroppedWeaponVanishesUnlessItIsTakenInTime) {
    const Ref<RGWeapon> weapon = Arm("weapon_009");
    BattleData::data().gameMode = emGameMode::Defence;
    hero->DropWeapon();
    Run(14);
    ASSERT_TRUE(FindOfType<LifeCounter>());
    hero->PickUpItem(weapon->object(), false);
    // 16 seconds after the first drop. Had the count gone on in the hand, the weapon would be lost
    // by now.
    Run(2);
    EXPECT_FALSE(FindOfType<LifeCounter>());
    hero->DropWeapon();
    // The second drop counts from the start again: the weapon is there after 14.8 seconds and gone
    // after 15.2. A count resumed at 14 would have ended it after one.
    Run(14.8);
    EXPECT_TRUE(weapon);
    Run(.4);
    EXPECT_FALSE(weapon);
}

}  // namespace
