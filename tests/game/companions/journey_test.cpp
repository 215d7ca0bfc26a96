// Companions from level to level, and the mistakes that the packer refuses.
#include "camp.h"
#include "engine/content/checks.h"
#include "game/companions/mercenary_controller.h"
#include "game/companions/mount_controller.h"
#include "game/companions/mounts/multi_hand.h"
#include "game/companions/pet_hand.h"
#include "game/companions/wild_controller.h"
#include "game/hud/mech_cockpit.h"
#include "game/run/game_process.h"
#include "game/weapons/hand.h"
#include "player/player.h"
#include "player/weapon_sense.h"

namespace {

class Journey : public Camp {
protected:
    // Puts the whole party into one line, so that a single comparison covers all of it and a
    // failure shows what is missing. For example: "on foot, npc_3 with weapon_023, pet_1_skin_0,
    // weapon_000".
    std::string Party() const {
        const Ref<NpcMercenaryController> hired = FindOfType<NpcMercenaryController>();
        const Ref<Object> tamed = FindObject("/wild_pet_battle");
        std::string party = hero->mount ? hero->mount->Name() + " with " + std::to_string(hero->mount->attribute->hp) : "on foot";
        // A mercenary who is asleep or still bound to another hero object is left out, and so
        // fails the comparison.
        if (hired && hired->awake && hired->master_tf == hero->object())
            party += ", " + hired->Name() + " with " + hired->hand->GetWeaponKey();
        // Tamed pets share one object name, so the look is what tells them apart.
        if (tamed) party += ", " + tamed->Get<Animator>()->controller.Name();
        return party + ", " + hero->GetHoldingWeaponName();
    }
};

}  // namespace

TEST_F(Journey, MercenaryTamedPetAndMountComeThroughThePortalAndThroughQuitting) {
    const Ref<NpcMercenaryController> bell = Put<NpcMercenaryController>("npc_2", {-2, 0});
    const Ref<RGWildController> wild = Put<RGWildController>("wild_pet", {4, 0});
    const Ref<RGMountController> spider = Put<RGMountController>("mspider", {0, 3});
    Run(.1);
    // The master is set before the hiring, as in Call for the other companions.
    bell->SetMaster(hero->object());
    bell->GetMercenary();
    bell->PickWeapon(Put<RGWeapon>("weapon_026", {}));
    // Fed with the first food on its own list, it is tamed.
    wild->StartEatfood(Put(wild->food_infos.at(0)->name, {}));
    spider->Mount(hero);
    // Hurt on purpose: a mount that was merely made anew would arrive with full health instead of
    // 8.
    spider->GetHurt(10, {});
    Press(switch_weapon);  // its token is in front
    // Written down now, because the wild pet it asks for its look stays behind in this level.
    const std::string party = "mspider with 8, npc_2 with weapon_026, " + wild->anim->controller.Name() + ", weapon_000";

    EnterThePortal();
    Arrive();
    EXPECT_EQ(Party(), party);
    // The token of the mount counts as a weapon beside weapon_000; it goes when he dismounts
    // below.
    EXPECT_EQ(hero->hand->GetAllWeapons().size(), 2u);
    QuitAndGoOn();
    Arrive();
    EXPECT_EQ(Party(), party);
    Press(skill);
    EXPECT_FALSE(hero->mount);
    EXPECT_EQ(hero->hand->GetAllWeapons().size(), 1u);
}

TEST_F(Journey, AMealBegunAtThePortalOrAtTheLastStoneArrivesWhole) {
    const auto begin_a_meal = [&] {
        Press(special);
        Run(.3);
        // Proof that the meal is under way: the weapon no longer hangs from the hand. Otherwise
        // the checks below would say nothing about meals.
        ASSERT_NE(hero->hand->front_weapon->object()->Parent(), hero->hand->object());
    };
    hero->PickUpItem(Put("weapon_140", {}), false);
    Put<RGMountController>("mspider", {0, 3})->Mount(hero);
    begin_a_meal();
    // Entered straight away, while the weapon is still out of the hand.
    EnterThePortal();
    Arrive();
    EXPECT_EQ(hero->GetHoldingWeaponName(), "weapon_140");
    EXPECT_TRUE(hero->mount);
    // The same again for the other way out, where the weapon is looked up in the data of the run
    // instead of in his hand.
    begin_a_meal();
    Put("magic_stone_green", {0, 1})->Get<ItemInterface>()->ItemTrigger(hero);
    EXPECT_EQ(run().weapons.at(0).weaponName, "weapon_140") << "the statement shows what he carried";
}

// Thrown, drawn, charged or at the mouth.
TEST_F(Journey, TheRunKnowsEveryWeaponAlsoWhileItIsInUse) {
    for (const std::string& name : Content::Templates()) {
        // Some names with this prefix may belong to templates that are no weapon.
        if (!name.starts_with("weapon_") || !ResourcesUtil::Load<RGWeapon>(name)) continue;
        for (const char* key : {attack, special}) {
            // Filled up for each try, so that what the weapons do to him doesn't end the test
            // halfway.
            hero->role_attribute->hp = 1000;
            hero->SetWeapon(Put<RGWeapon>(name, {}));
            const Ref<RGWeapon> held = hero->hand->front_weapon;
            Input::PressKey(key, true);
            Run(.4);
            // Asked while the key is still down. It is released before the check that may skip the
            // rest, or it would stay down for the next weapon.
            const std::vector<WeaponInBattle> known = hero->GetWeaponsData();
            Input::PressKey(key, false);
            if (!held || held->IsInvisibleWeapon()) continue;  // eaten by then
            // Exactly one: a weapon in use may be neither missing nor counted twice.
            EXPECT_EQ(std::ranges::count(known, held->Name(), &WeaponInBattle::weaponName), 1) << name << " by " << key;
        }
    }
}

// In a cabin nobody draws another weapon: what he takes replaces the one in his hand, and not the weakest.
TEST_F(Journey, TheScriptedPlayerSwapsNoTwoWeaponsForEver) {
    const auto put = [&](const char* name, int rarity) {
        const Ref<RGWeapon> weapon = Put<RGWeapon>(name, {});
        // Rarity is set by hand and the cost is nothing, so that the choice doesn't hang on the
        // templates' own values.
        weapon->item_level = rarity;
        weapon->consume = 0;
        return weapon;
    };
    hero->PickUpItem(put("weapon_001", 0)->object(), false);
    hero->PickUpItem(put("weapon_017", 4)->object(), false);
    Put<RGMountController>("m_mech_2", {0, 1})->Mount(hero);
    // Rarity 2 lies between the 0 and the 4 he carries. Measured against the weakest it would look
    // worth taking even with the 4 in his hand, and the 4 dropped for it would then look worth
    // taking back.
    Ref<RGWeapon> offered = put("weapon_009", 2);
    int taken = 0;
    for (; taken < 9 && WorthTaking(*hero, *offered); ++taken) {
        const Ref<RGWeapon> dropped = hero->hand->front_weapon;
        // What he drops becomes the next offer, as it would lie at his feet.
        hero->PickUpItem(std::exchange(offered, dropped)->object(), false);
    }
    // One exchange is fine, say 2 for 0, after which the 0 is refused. The limit of 9 above merely
    // ends a loop that would not.
    EXPECT_LT(taken, 2);
}

// The piggy bank fires coins.
TEST_F(Journey, TheScriptedPlayerFightsWithAWeaponThatItCanPay) {
    hero->PickUpItem(Put("weapon_201", {}), false);
    for (const int coins : {20, 0}) {
        RGGameProcess::Inst()->coin_value = coins;
        // Must be chosen with coins and must not be without them.
        EXPECT_EQ(BestNow(*hero)->Name() == "weapon_201", coins > 0);
    }
}

TEST_F(Journey, AStoredNameWithoutATemplateCostsNothingElse) {
    // The mercenary exists but his weapon doesn't, so he should come with weapon_023 instead.
    run().SetMercenary("npc_3", "weapon_long_gone", {}, 0, 0);
    // The unknown name stands first, so that stopping there would lose the pet after it.
    run().petAdditions = {"pet_long_gone", "wild_pet_battle"};
    run().petAdditionSkin = "pet_1_skin_0";
    std::string logged;
    const int listener = OnLog([&](LogKind, std::string_view line) { logged += line; });
    EnterThePortal();
    // Set after the portal, so that nothing stored on the way through replaces it, and before the
    // next level is ready.
    run().mountName = "m_long_gone";
    Arrive();
    // The listener writes to a local string and must be gone before that is.
    OffLog(listener);
    EXPECT_EQ(Party(), "on foot, npc_3 with weapon_023, pet_1_skin_0, weapon_000");
    for (const char* name : {"weapon_long_gone", "pet_long_gone", "m_long_gone"}) EXPECT_NE(logged.find(name), logged.npos) << name;
    // These errors were wanted, so TearDown counts from here.
    errors = ErrorsLogged();
}

// A whole run takes minutes: --gtest_also_run_disabled_tests
class ScriptedRider : public Camp, public testing::WithParamInterface<const char*> {
protected:
    void RideUntil(int level) {
        Put<RGMountController>(GetParam(), {})->Mount(hero);
        CodePlayer player(level, true);
        int reached = 0;
        while (!player.Play()) {
            Application::Step();
            const Ref<RGController> rider = FindOfType<RGController>();
            // Between levels there may be no rider, or another scene; the player goes on without
            // the checks.
            if (!rider || Scene::Name() != "Scene_Game") continue;
            ASSERT_TRUE(rider->mount) << "after level " << reached;
            // Renewed in every frame of a level, so that the ride doesn't end because the mount is
            // beaten.
            rider->mount->attribute->armor = 1000;
            reached = RGGameProcess::Inst()->this_index;
        }
        // The last index seen with a rider in a level. For 2 it must be at least 2, for 17 at
        // least 16.
        EXPECT_GE(reached, std::min(level, 16));
    }
};
TEST_P(ScriptedRider, GetsThroughALevel) { RideUntil(2); }
TEST_P(ScriptedRider, DISABLED_EndsARun) { RideUntil(17); }
INSTANTIATE_TEST_SUITE_P(On, ScriptedRider, testing::Values("mspider", "m_mech_2"));

TEST_F(Journey, ThePackerRefusesWhatWouldHangOrNeverGetUp) {
    struct Heard : ContentReport {
        std::string all;
        // Collects the sentences about a template as a whole; those that come with a number are
        // dropped by the other overload.
        void Wrong(const std::string&, const std::string& sentence) override { all += sentence + "\n"; }
        void Wrong(const std::string&, int, const std::string&) override {}
    };
    const auto mistakes = [] {
        Heard heard;
        for (const ContentCheck& check : ContentChecks())
            if (check.name == "companions") check.run(heard);
        return heard.all;
    };
    // The content as it stands must give nothing, or the exact text expected below would be mixed
    // with other sentences.
    ASSERT_EQ(mistakes(), "");
    const std::vector<Ref<MultiHand>>& hands = ResourcesUtil::Load<RGMountController>("m_mech_1")->hands;
    // Each change is made to the template itself and lasts to the end of the test, so all of them
    // are in force together when the check runs again.
    const Meanwhile first(hands[0]->autoSwitch, true), second(hands[1]->autoUse, true);
    const Meanwhile unarmed(ResourcesUtil::Load<RGMountController>("mgoose")->useControllerWeapon, false);
    // A fifth of 4 is 0 in whole numbers, so the wolf would gain nothing at each step; with 5 it
    // gains 1.
    const Meanwhile frail_wolf(ResourcesUtil::Load<RoleAttribute>("summon_wolf_0")->max_hp, 4);
    const Meanwhile frail_vine(ResourcesUtil::Load<RoleAttribute>("summon_vine")->max_hp, 4);  // it doesn't recover
    // Five tints answer to the digits 0 to 4, which leaves m_mech_5 without one.
    const Meanwhile five_tints(ResourcesUtil::Load<UIMech>("ui_mech")->mechNameColorDict, std::vector<Colour>(5));
    // Compared as a whole, order included. The vine has the same 4 points as the wolf and must not
    // be named.
    EXPECT_EQ(mistakes(),
              "\"m_mech_1\" has no hand to switch to: switching would never end.\n"
              "\"m_mech_5\" has no digit in its name for which the cockpit has a tint.\n"
              "\"mgoose\" fights with its own weapons, but its first hand is empty.\n"
              "\"summon_wolf_0\" recovers by fifths of its health, and so wants at least 5, or it would never get up.\n");
}
