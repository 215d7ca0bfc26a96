// What a side room gives stays with the hero, and is the same on every device; the packer refuses what would give nothing.
#include <cstdio>
#include <filesystem>
#include <sstream>

#include "../companions/camp.h"
#include "../modes/complaints.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/dungeon/transfer_gate.h"
#include "game/multiplayer/game_info.h"
#include "game/objects/cage.h"
#include "game/objects/drinks.h"
#include "game/objects/shops/containers.h"
#include "game/objects/shops/health_stand.h"
#include "game/objects/shops/stands.h"
#include "game/run/game_process.h"

namespace {

// The fixture behind the three tests. Use plays one thing through and clears it away, Gains writes
// down what the hero has kept, and Goods writes down what stands in rooms. The last two return
// plain strings, so a whole state is compared at once.
class Detours : public Camp {
protected:
    // The short run after moving gives the hero time to touch the thing, without which the presses
    // would find nothing in reach. The longer one lets the effect finish before the thing is
    // destroyed, so that the next one stands alone.
    void Use(const Ref<Object>& thing, int presses) {
        Run(.2);
        hero->SetPosition(thing->Position() - Vec2{0, .7f});
        Run(.1);
        while (presses-- > 0) hero->TriggerItem();
        Run(1.3);
        Destroy(thing);
    }
    // The order of the parts is fixed, as the first test searches for pieces that span two of
    // them. A hero might read "health 5, drinks 2, x of statue 7, talent 12, armour 4".
    std::string Gains() const {
        std::string gains = "health " + std::to_string(hero->role_attribute->max_hp) + ", drinks " + std::to_string(run().drinks.size());
        for (int i = 0; i < hero->object()->ChildCount(); ++i)
            if (const Ref<Object> child = hero->object()->Child(i); child->name == "buff_statue")
                gains += ", " + child->GetInChildren<SpriteRenderer>(true)->sprite.Name();
        gains += " of statue " + std::to_string(run().statueIndex);
        for (const auto talent : run().buffsAddtion) gains += run().HasBuff(talent) ? ", talent " + std::to_string(int(talent)) : "";
        return gains + ", armour " + std::to_string(hero->role_attribute->max_armor);
    }

    // Every special room and chest room and some start rooms, each as the first of a level: all that stands in them, by name.
    std::string Goods(int seed) {
        const Ref<MapManagerLevel> map = ResourcesUtil::Load("map_A2")->Get<MapManagerLevel>();
        // The plain start room goes in six times, because each turn of the loop below has a seed
        // of its own and may fill it differently.
        std::vector<Template> rooms(6, map->room_start_list.front());
        for (const auto* list : {&map->room_special_distributions, &map->room_chest_distributions})
            for (const ObjectDistribution& entry : *list) rooms.push_back(entry.gameObject);
        // These must be named locals: the changed lists and length have to last through every load
        // below, which a temporary would not.
        const Meanwhile alone(map->map_long, 1);
        const Meanwhile no_end(map->room_end_list, {Template()});
        std::ostringstream told;
        for (const Template& room : rooms) {
            const Meanwhile first(map->room_start_list, {room});
            Random::Seed(++seed);  // of the seeds that a host hands to its peers
            run().levelIndex = RGGameProcess::Inst()->this_index = 2;
            run().branchIndex = "A";
            // Seeds, level and branch must be in place before the scene is loaded, since the level
            // is built from them. Goods(100) builds its first room from 101 and the next from 102.
            RGGameInfo::Inst()->SetMapRandomSeed(seed);
            RGGameInfo::Inst()->sample_random_seed = seed;
            Scene::Load("Scene_Game");
            Run(.6);
            Tell(MapManagerLevel::Instance()->all_room.at(0)->object(), told);
        }
        return told.str();
    }
    // Goes depth first, a parent before its children, so a changed order shows as well as a
    // changed name. The space after each name lets a search for " drink_" match only at the start
    // of one.
    static void Tell(const Ref<Object>& object, std::ostream& out) {
        out << object->name << ' ';
        for (int i = 0; i < object->ChildCount(); ++i) Tell(object->Child(i), out);
    }
};

TEST_F(Detours, StatueDrinksTalentsAndLostHealthComeThroughThePortalAndThroughQuitting) {
    RGGameProcess::Inst()->coin_value = 100;
    Use(Put("statue_7", {0, 2}), 2);
    Use(Put("drink_glow", {0, 2}), 1);
    Use(Put("drink_milk", {0, 2}), 1);
    const Ref<ItemSellPlaceAttrbute> altar = Put<ItemSellPlaceAttrbute>("altar_of_weapons", {0, 2});
    Run(.2);
    altar->item_value = 30;
    // Worked out before the purchase, which lowers max_hp: with 9 and a price of 2, the gains must
    // begin with "health 7".
    const int health = hero->role_attribute->max_hp - altar->GetItemValue();  // the cordial's talent may raise the one or halve the other
    Use(altar->object(), 1);
    const std::string gains = Gains();
    EXPECT_TRUE(gains.starts_with("health " + std::to_string(health) + ", drinks 2, ")) << gains;
    EXPECT_NE(gains.find("of statue 7, talent "), gains.npos) << gains;

    EnterThePortal();
    Arrive();
    // Shows that a level has really gone by; equal gains would otherwise prove little.
    EXPECT_EQ(RGGameProcess::Inst()->this_index, 2);
    EXPECT_EQ(Gains(), gains);
    QuitAndGoOn();
    Arrive();
    EXPECT_EQ(Gains(), gains);
}

TEST_F(Detours, TwoProcessesStockEveryRoomAlikeFromOneSeed) {
    // The test plays two parts. With TELL_GOODS set it is the child, which prints its goods on one
    // line and returns before it could start children of its own.
    if (const char* seed = std::getenv("TELL_GOODS")) return void(std::cout << "goods: " << Goods(std::atoi(seed)) << std::endl);
    // Each in a process of its own: the seeds of rooms depend on how many a process has drawn before.
    const auto goods = [](const std::string& seed) {
        const std::string self = std::filesystem::read_symlink("/proc/self/exe");
        FILE* other = popen(("TELL_GOODS=" + seed + " '" + self + "' --gtest_filter='Detours.TwoProcesses*' 2>/dev/null").c_str(), "r");
        std::string answer;
        for (char part[256]; std::fgets(part, sizeof part, other);) answer += part;
        EXPECT_EQ(pclose(other), 0);
        // The child's output also holds the test framework's own lines, so the answer is cut from
        // the marker to the end of its line.
        const std::size_t from = answer.find("goods: ");
        return answer.substr(from, answer.find('\n', from) - from);
    };
    const std::string first = goods("100");
    // Two lists without any drawn goods would be equal too, so the first must hold a weapon and a
    // drink.
    for (const char* drawn : {" weapon_0", " drink_"}) EXPECT_NE(first.find(drawn), first.npos) << drawn;
    EXPECT_TRUE(goods("100") == first);
    EXPECT_TRUE(goods("200") != first);
}

TEST_F(Detours, ThePackerNamesAListWithNothingToDrawAndAMissingText) {
    // The untouched content must be free of complaints, or a sentence found below might have been
    // there before the change.
    ASSERT_EQ(ComplaintsOf("shops") + ComplaintsOf("people"), "");
    const auto says = [](const char* check, const std::string& sentence) {
        const std::string all = ComplaintsOf(check);
        EXPECT_NE(all.find(sentence), all.npos) << all;
    };
    const Meanwhile empty(ResourcesUtil::Load<ItemSellPlace>("stand_of_potions")->ranData.objectDistribution, {});
    says("shops", "\"stand_of_potions\" has nothing to draw.");
    const Meanwhile unnamed(ResourcesUtil::Load<ItemDrink>("drink_milk")->item_name, std::string("object/sour_milk"));
    says("shops", "\"drink_milk\" lacks the text \"object/sour_milk_desc\".");
    const Ref<ItemSellPlaceAttrbute> altar = ResourcesUtil::Load<ItemSellPlaceAttrbute>("altar_of_weapons");
    const Meanwhile of_things(altar->isWeapon, false);
    const Meanwhile misspelt(altar->object_distribution, {{"helth_pot", 1}});
    says("shops", "\"altar_of_weapons\" may draw \"helth_pot\", which there isn't.");
    const Meanwhile nobody(ResourcesUtil::Load<CageItem>("cage_obj")->trainer_distributions, {});
    says("people", "\"cage_obj\" has nothing to draw in \"trainer_distributions\"");
}

}  // namespace
