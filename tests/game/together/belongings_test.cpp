// What a player brings from home, tames, finds and is blessed with stays his own among friends, and all see the same of it.
#include "game/companions/pet_controller.h"
#include "game/companions/wild_controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/garden/plant_pot.h"
#include "game/objects/box.h"
#include "game/objects/focus.h"
#include "in_a_level.h"

namespace {

// Gives players pets, blessings, weapons and feats, and checks that each stays with its owner
// while the devices agree on what all can see. What is shared is read through Agreed as one text
// or number, and what is a player's own is asked of host and guest apart. Several tests go on to
// the next level, since belongings must be carried over and not just shown. The helpers look at
// the state of the device they run in, so they have to be called through Ask, AskAll or Agreed.
class Belongings : public InALevel {
protected:
    // A failed ASSERT leaves only this method, so callers wrap it in ASSERT_NO_FATAL_FAILURE to
    // stop as well. The talent is chosen while the loading screen stands.
    void GoOn() {
        LeaveLevel();
        ASSERT_TRUE(company.AllReach("Loading"));
        ChooseTalent();
        company.Run(2);
    }
};

bool StandsAtHome() { return Scene::Name() == "HeroRoom" && Focus::OwnHero() && Focus::OwnHero()->awake; }

void HarvestAMandrake() {
    const Ref<ItemPlantPot> pot = ItemPlantPot::GetPotById(0);
    // The plant is put into the pot directly and then triggered by the hero, as if he had grown it
    // and picked it.
    pot->SetInfo(std::make_shared<PlantInfo>(PlantInfo{"plant_mandrake", 2, false, false}));
    pot->plant->ItemTrigger(Focus::OwnHero());
}

// Each sees a pet of his own.
std::vector<Ref<RGPetController>> CompanionsHere() {
    std::vector<Ref<RGPetController>> all = FindAllOfType<RGPetController>();
    // The pets named "pet" differ from device to device, and would keep the devices from agreeing.
    std::erase_if(all, [](const auto& each) { return each->Name() == "pet"; });
    return all;
}
std::string Companions() {
    // Sorted, because devices may find their companions in different orders, and with repeats
    // kept, so that a companion present twice shows up.
    std::multiset<std::string> lines;
    for (const Ref<RGPetController>& each : CompanionsHere())
        lines.insert(
            Format("{0} of {1}, {2}; ", {each->Name(), each->master_tf ? each->master_tf->name : "nobody", each->anim->controller.Name()}));
    std::string text;
    for (const std::string& line : lines) text += line;
    return text;
}

void AllBite(const std::string& foe) {
    // Target and attack are set by hand, so no companion has to find the foe by itself first.
    for (const Ref<RGPetController>& each : CompanionsHere()) each->target_obj = FindObject(foe), each->AtkProcess();
}

TEST_F(Belongings, CompanionsComeAlongEachWithHisOwnHeroAndBite) {
    // The host's script is held back until the guest has stood at home and made ready, or the
    // evening would start without his plant.
    company.Host(3, "--until 17").Script(false);
    company.Join("--until 17"), company.Join("--until 17");
    ASSERT_TRUE(company.Until([&] { return guest().Ask([] { return StandsAtHome(); }); }));
    guest().Ask([] {
        HarvestAMandrake();
        PlayerSaveData::furniture_book_level = 5;
    });
    host().Script(true);
    ASSERT_TRUE(company.Until([&] { return host().Ask([] { return StandsAtHome(); }); }));
    host().Ask([] { HarvestAMandrake(); });
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    company.TakeOver();
    company.Run(2);
    // The third player has harvested nothing, so only p1 and p2 have a mandrake.
    const std::string mandrakes = "mandrake_pet of p1, pet; mandrake_pet of p2, pet; ";
    EXPECT_EQ(Agreed([] { return Companions(); }), mandrakes);
    const auto critical = [] { return HeroOf(2)->role_attribute->critical; };
    // The book was raised in the guest's save alone, so the same hero has 5 more on his own device
    // than on the host's.
    EXPECT_EQ(guest().Ask(critical), host().Ask(critical) + 5) << "each device knows its own furniture";

    Put("wild_pet", "den");
    const std::string animal = Agreed([] { return FindOfType<RGWildController>()->anim->controller.Name(); }),
                      food = Agreed([] { return FindOfType<RGWildController>()->food_infos.at(0)->name; });
    Put(food, food);
    // The food has to be in hand before the animal is pressed, hence the run between the two.
    company[2].Ask([](std::string path) { Use(path); }, "/" + food);
    company.Run(.5);
    company[2].Ask([] { Use(FindOfType<RGWildController>()->object()); });
    company.Run(.5);
    for (int level = 2; level <= 3; ++level) {
        ASSERT_NO_FATAL_FAILURE(GoOn());
        // The lines are sorted, so the tamed animal comes after both mandrakes.
        EXPECT_EQ(Agreed([] { return Companions(); }), mandrakes + "wild_pet_battle of p3, " + animal + "; ");
    }

    Put("enemy_snail", "foe");
    const auto health = [] { return FindObject("/foe")->Get<RoleAttribute>()->hp; };
    company.AskAll([] { FindObject("/foe")->Get<RGEController>()->awake = true; });
    const int before = Agreed(health);
    company.AskAll([] { AllBite("/foe"); });
    company.Run(.5);
    // All three devices make all three companions bite, but the foe loses what one bite from each
    // takes, 9 together, and not three times that.
    EXPECT_EQ(Agreed(health), before - 9) << "each bites once";

    company[2].Quit();
    ASSERT_NO_FATAL_FAILURE(GoOn());
    // The third has left, and his animal doesn't come along without him.
    EXPECT_EQ(Agreed([] { return Companions(); }), mandrakes);
}

std::string Blessings() {
    std::string text;
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers) {
        int signs = 0;
        // The signs that hang on the hero are counted apart from the record, so a blessing that is
        // noted but not shown, or shown twice, is seen.
        for (int i = 0; i < player->controller->object()->ChildCount(); ++i)
            signs += player->controller->object()->Child(i)->name == "buff_statue";
        text += std::to_string(player->battleData->statueIndex);
        for (const int more : player->battleData->additionStatues) text += "," + std::to_string(more);
        text += " shows " + std::to_string(signs) + "; ";
    }
    return text;
}

TEST_F(Belongings, SeveralStatuesGoOnBlessingTheirHero) {
    Begin(2);
    // With this factor a new statue adds to the earlier ones, which the list after the first index
    // holds.
    company.AskAll([] { BattleData::data().factors.push_back(emBattleFactor::MultiStatue); });
    guest().Ask([] { Coins() = 1000; });
    for (const std::string statue : {"statue_3", "statue_5", "statue_7"}) {
        Put(statue, statue);
        for (int presses = 0; presses < 2; ++presses) guest().Ask([](std::string path) { Use(path); }, "/" + statue), company.Run(.5);
    }
    // The host has touched no statue and stays at 0. The guest's three come in the order in which
    // he pressed them.
    const std::string blessed = "0 shows 0; 3,5,7 shows 3; ";
    EXPECT_EQ(guest().Ask([] { return Blessings(); }), blessed);
    ASSERT_NO_FATAL_FAILURE(GoOn());
    EXPECT_EQ(Agreed([] { return Blessings(); }), blessed);
}

void StepTo(Vec2 place) { OwnHero()->SetPosition(place); }

TEST_F(Belongings, TheDarkHallIsDarkWhereTheDevicesOwnHeroIsnt) {
    Begin(2);
    const Vec2 hall{300, 0}, west = hall + Vec2{12, 20}, east = hall + Vec2{28, 20};
    company.AskAll([](Vec2 place) { Clone(ResourcesUtil::Load("room_dark_hall"), place)->name = "hall"; }, hall);
    const auto dark = [] {
        std::string sides;
        for (const char* side : {"west", "east"})
            sides += FindObject(std::string("/hall/enemy_group/") + side)->Get<SpriteRenderer>()->colour.a > .5f ? side : "";
        // A side counts as dark when its cover is more than half opaque.
        return sides;
    };
    company.AskAll([](Vec2 at) { StepTo(at); }, west);
    company.Run(.5);
    EXPECT_EQ(Agreed(dark), "east");
    // He crosses the 16 between the sides in 20 steps of .8, so that he passes through what lies
    // between as a walker would.
    for (int step = 1; step <= 20; ++step) {
        guest().Ask([](Vec2 at) { StepTo(at); }, west + (east - west) * (float(step) / 20));
        company.Run(.05);
    }
    company.Run(1);
    // The host hasn't moved, and a friend's walk through the hall mustn't change what is dark on
    // his device.
    EXPECT_EQ(host().Ask(dark), "east");
    EXPECT_EQ(guest().Ask(dark), "west");
    // Back in a single jump, without touching anything between the two sides.
    guest().Ask([](Vec2 at) { StepTo(at); }, west);  // as a friend's fight takes him along
    company.Run(.5);
    EXPECT_EQ(Agreed(dark), "east");
}

TEST_F(Belongings, WhatAFriendReadsOrOpensTakesAwayNoLabel) {
    Begin(2);
    const std::string sign = "/signboard", cage = "/cage_obj", weapon = "/weapon_005";
    Vec2 place{-4, -2};
    for (const std::string& path : {sign, cage, weapon}) {
        Put(path.substr(1), path.substr(1));
        // The step is added before each is placed, so they stand at x -1, 2 and 5 from the centre,
        // far enough apart to be stepped to one by one.
        company.AskAll([](std::string path, Vec2 off) { FindObject(path)->SetPosition(MapManager::Instance()->centerPoint + off); }, path,
                       place += Vec2{3, 0});
    }
    const auto step_to = [&](Device& who, const std::string& path) {
        who.Ask([](std::string path) { StepTo(FindObject(path)->Position()); }, path);
        company.Run(.5);
        // Whoever steps, it is the host's label that is read.
        return host().Ask([] { return UICanvas::GetInstance()->object_tap->Find("Text")->Get<Text>()->text; });
    };
    const std::string name = step_to(host(), weapon);
    EXPECT_NE(name, "");
    EXPECT_EQ(step_to(guest(), sign), name);
    EXPECT_EQ(step_to(guest(), cage), name);
    for (int presses = 0; presses < 2; ++presses) guest().Ask([](std::string cage) { Use(cage); }, cage);
    company.Run(1);
    // The guest has opened the cage and walks off from it. Neither may take the label from the
    // host, who still stands at his weapon.
    EXPECT_EQ(step_to(guest(), sign), name);
}

int Found(const std::string& weapon) {
    const OrderedMap<std::string, int>& found = RGGameProcess::Inst()->finds.object2Objtain;
    // A weapon that was never found has no entry, and counts as 0.
    return found.contains(weapon) ? found.at(weapon) : 0;
}

void Take(const std::string& weapon) {
    for (const Ref<RGWeapon>& each : FindAllOfType<RGWeapon>())
        if (each->Name() == weapon && !each->controller) return Use(each->object());
    ADD_FAILURE() << weapon << " doesn't lie there";
}

TEST_F(Belongings, AWeaponIsFoundOnceByEachWhoTakesIt) {
    Begin(2);
    const std::string pistol = "weapon_005";
    // The pistol's name is given as a plain C string because all entries of such a list must have
    // one type.
    for (const std::string weapon : {pistol.c_str(), "weapon_001", "weapon_023"}) Put(weapon, weapon);
    const auto take = [&](Device& who, const std::string& weapon) {
        who.Ask([](std::string weapon) { Take(weapon); }, weapon);
        company.Run(.5);
    };
    const auto finders = [&] {
        std::string names;
        // First the host's count of the pistol, then the guest's: "1 0 " means that the host alone
        // has found it.
        for (Device* each : {&host(), &guest()})
            names += std::to_string(each->Ask([](std::string weapon) { return Found(weapon); }, pistol)) + " ";
        return names;
    };
    take(host(), pistol);
    EXPECT_EQ(finders(), "1 0 ");
    take(host(), "weapon_001");  // and drops it
    take(guest(), pistol);
    EXPECT_EQ(finders(), "1 1 ");
    take(guest(), "weapon_023");
    take(host(), pistol);
    // The host has picked up the same pistol a second time, and it still counts once for him.
    EXPECT_EQ(finders(), "1 1 ");

    // What somebody has brought along is laid down, and taken up again.
    ASSERT_NO_FATAL_FAILURE(GoOn());
    Put("weapon_001", "weapon_001");
    take(host(), "weapon_001");
    take(host(), pistol);
    // The finds are counted anew in each level, and a pistol brought from the last one isn't a
    // find when it is taken up again.
    EXPECT_EQ(finders(), "0 0 ");
}

TEST_F(Belongings, WhatAFriendMakesOfHisWeaponsIsHisFind) {
    Begin(2);
    for (const std::string weapon : {"weapon_002", "weapon_004", "weapon_001"}) Put(weapon, weapon);
    Put("wi_gold_leaf", "wi_gold_leaf");
    const auto found = [](std::string weapon) { return Found(weapon); };
    const auto expect_found_by_its_maker = [&](const std::string& weapon, int times) {
        company.Run(1);
        EXPECT_EQ(guest().Ask(found, weapon), times) << weapon;
        // The host has seen the weapon being made, but it mustn't enter his own finds.
        EXPECT_EQ(host().Ask(found, weapon), 0) << weapon;
    };
    guest().Ask([] { Use("/weapon_002"); });
    company.Run(.5);
    // He holds weapon_002 by now, and joining it with weapon_004 makes the weapon_006 that is
    // expected below.
    guest().Ask([] { FindObject("/weapon_004")->Get<RGWeapon>()->FusionTrigger(OwnHero()); });
    expect_found_by_its_maker("weapon_006", 1);
    guest().Ask([] { Use("/weapon_001"); });
    company.Run(.5);
    guest().Ask([] { Use("/wi_gold_leaf"); });
    // Once for taking it and once for the better one that the gold leaf makes of it.
    expect_found_by_its_maker("weapon_001", 2);  // the better one has its name
}

TEST_F(Belongings, AFoeWhomAKegFellsCountsOnceForWhoeverHitIt) {
    Begin(2);
    Put("enemy_snail", "foe");
    for (const std::string keg : {"keg", "keg_too"}) Put("powder_keg", keg);
    company.AskAll([] {
        FindObject("/foe")->Get<RGEController>()->awake = true;
        // So few hit points that the first keg is enough, and the second bursts over a foe already
        // felled.
        FindObject("/foe")->Get<RoleAttribute>()->hp = 3;
    });
    guest().Ask([] {
        // Both kegs are hit in the guest's name and on his device alone.
        for (const char* keg : {"/keg", "/keg_too"}) FindObject(keg)->Get<RGBox>()->Hit(99, OwnHero()->object(), 0);
    });
    company.Run(1);
    EXPECT_TRUE(Agreed([] { return !FindObject("/foe") || FindObject("/foe")->Get<RGEController>()->dead; }));
    const auto felled = [] { return StatisticData::data().explode_kill_enemy; };
    // One foe counts as one, although two kegs went off.
    EXPECT_EQ(guest().Ask(felled), 1);
    EXPECT_EQ(host().Ask(felled), 0);
}

TEST_F(Belongings, TenArrowsInOneFoeAreOnlyTheirArchersFeat) {
    Begin(2);
    Put("weapon_023", "bow");
    Put("enemy_snail", "foe");
    company.AskAll([] {
        const Ref<RGEController> foe = FindObject("/foe")->Get<RGEController>();
        foe->awake = true;
        // The foe is switched off and its waiting calls are cancelled, so that it neither walks
        // off nor fights back. With 9999 hit points it outlives all the arrows.
        foe->SetEnabled(false);
        foe->CancelCalls();
        foe->role_attribute->hp = 9999;
    });
    guest().Ask([] { Use("/bow"); });
    company.Run(1);
    // Two shots more than the ten that are needed, so a miss or two doesn't matter.
    for (int shots = 0; shots < 12; ++shots)
        for (const bool drawn : {true, false}) {
            const auto draw = [](bool drawn) {
                // He is put back to the same spot before each draw and each release, so that every
                // arrow flies the same short way.
                OwnHero()->SetPosition(FindObject("/foe")->Position() - Vec2{3, 0});
                OwnPlayer()->RoleAtk(drawn);
            };
            guest().Ask(draw, drawn);
            company.Run(drawn ? 1 : .3);
        }
    const auto earned = [] {
        const int feat = AchieveInfos::info().GetAchievementsByType(emAchievementType::ArrowCount)->front()->id;
        return StatisticData::data().GetAchievementRecordById(feat).unlock;
    };
    EXPECT_TRUE(guest().Ask(earned));
    EXPECT_FALSE(host().Ask(earned));
}

TEST_F(Belongings, FriendsMeetTheSameAnimalInADenAndOthersInOtherLevels) {
    Begin(2);
    std::set<std::string> met;
    for (int level = 1; level <= 20; ++level) {
        company.AskAll(
            [](int level) {
                RGGameInfo::Inst()->SetSampleRandomSeed(level);
                // An animal drawn from this dice would differ between the devices: in level 1 the
                // host has seed 2 and the guest 3.
                Random::Seed(level + NetControllerManager::Inst()->localNetId);  // each device has drawn something else
            },
            level);
        Put("wild_pet", "den");
        met.insert(Agreed([] { return FindOfType<RGWildController>()->anim->controller.Name(); }));
        // Removed at once, or the next round might find this animal instead of the new one.
        company.AskAll([] { DestroyNow(FindOfType<RGWildController>()->object()); });
    }
    // More than four kinds in twenty levels shows that the choice follows the level's seed and
    // isn't one fixed animal.
    EXPECT_GT(met.size(), 4u);
}

// Only whoever presses is asked.
TEST_F(Belongings, WhomAFriendTakesThroughThePortalTakesAlongWhatLiesThereForHim) {
    Begin(4);
    company.AskAll([] {
        const Ref<Object> hall = Object::Make("hall");
        for (const char* each : {"transfer_gate", "material_iron", "material_iron"}) Clone(ResourcesUtil::Load(each), hall)->name = each;
        // Child 2 is the second piece of iron, after the gate and the first. As it can't be picked
        // up, those taken along get 1 and not 2.
        hall->Child(2)->Get<Collider>()->SetEnabled(false);  // a ware
    });
    company[3].Ask([] { Fall(); });
    company.Run(.5);
    // The first press asks him about what still lies there, and the second goes through all the
    // same.
    for (int presses = 0; presses < 2; ++presses) guest().Ask([] { Use("/hall/transfer_gate"); });
    ASSERT_TRUE(company.AllReach("Loading"));
    const auto found = [] { return ItemData::data().GetMaterialCount("material_iron"); };
    EXPECT_EQ(guest().Ask(found), 0) << "he has left his there";
    EXPECT_EQ(host().Ask(found), 1);
    EXPECT_EQ(company[2].Ask(found), 1);
    EXPECT_EQ(company[3].Ask(found), 1) << "he lies on the floor, and could take nothing himself";
}

}  // namespace
