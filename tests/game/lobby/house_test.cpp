/*
 * Walks a hero through the house and uses what stands there, to check that things can be reached,
 * answer, sell, pay and close again as the save data says. Tests set the save data, come home so
 * that the room is built from it, and then stand before a thing and use it. Floor finds the places
 * to stand by a search over the room's colliders, and Reach tries those near a thing. Coming home
 * on a later day is what brings new wares and tasks, so the date is part of the setup in several
 * tests.
 */
#include <set>

#include "at_home.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/task_data.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/lobby/hall_growth.h"
#include "game/lobby/officer.h"
#include "game/lobby/room_dressing.h"
#include "game/lobby/unopened.h"
#include "game/objects/item_interface.h"
#include "game/objects/talk_trigger.h"
#include "game/screens/run/statement_owed.h"
#include "game/windows/question.h"

namespace {

// Every place that a hero's feet can get to from the rug, in quarters of a unit.
std::vector<Vec2> Floor(Vec2 start) {
    // The box is as big as the hero's body and its middle lies .38 above his feet. Triggers don't
    // stop him, and of the solid colliders just those on layers 13 and 14 do.
    const auto free = [](Vec2 feet) {
        for (const Ref<Collider>& near : Physics::OverlapBoxList(feet + Vec2{0, .38f}, {.7f, .8f}))
            if (!near->trigger && (near->object()->layer == 13 || near->object()->layer == 14)) return false;
        return feet.y > -36;  // the museum has tests of its own
    };
    // The list is the result and the queue at once: the loop reads on at i while new places are
    // added at the end.
    std::vector<Vec2> reached{start};
    std::set<std::pair<float, float>> seen{{start.x, start.y}};
    // A place is noted in seen before it is tested, so a blocked one costs a single physics query
    // however many neighbours lead to it. The limit ends the search if it gets out through a gap;
    // the caller takes 60000 places or more as a failure.
    for (std::size_t i = 0; i < reached.size() && reached.size() < 60000; ++i)
        for (const Vec2 step : {Vec2{.25f, 0}, {-.25f, 0}, {0, .25f}, {0, -.25f}})
            if (const Vec2 next = reached[i] + step; seen.insert({next.x, next.y}).second && free(next)) reached.push_back(next);
    return reached;
}

// A thing that can be used, and the room level from which it has to be within reach. Below that
// level it must not be.
struct Usable {
    const char* path;
    int from_level;  // 99: behind a paid fence
};
constexpr Usable usables[] = {
    {"static/mail_box", 0},
    {"static/fridge", 0},
    {"static/television", 0},
    {"static/chest", 0},
    {"static/gallery", 0},
    {"static/broken_robot", 0},
    {"postman", 0},
    {"roomdecorateslot_fishbowl", 0},
    {"static/garden/land_root/pot_0", 2},
    {"static/garden/land_root/pot_3", 2},
    {"static/garden/land_root/pot_7", 2},
    {"static/garden/sack", 2},
    {"static/garden/fence_grotto", 2},
    {"static/machines/slot_machine", 2},
    {"static/machines/roomdecorateslot_egg_machine", 2},
    {"static/machines/roomdecorateslot_drink_seller", 2},
    {"static/machines/egg_sign", 2},
    {"static/machines/token_machine", 2},
    {"static/machines/plutus", 2},
    {"static/machines/vending_machine", 2},
    {"static/machines/gem_shop/keeper", 2},
    {"static/machines/gem_shop/weapons", 2},
    {"static/research/weapon_station", 3},
    {"static/research/material_chest", 3},
    {"static/research/forge", 3},
    {"static/research/fence_garage", 3},
    {"static/research/mech", 3},
    {"roomdecorateslot_safe", 4},
    {"roomdecorateslot_books", 5},
    {"task/officer", 6},
    {"roomdecorateslot_pet_food", 7},
    {"roomdecorateslot_plant", 8},
    {"roomdecorateslot_trash_can", 8},
    {"npc_hostess", 9},
    {"static/garden/roomdecorateslot_magic_well", 99},
    {"static/garden/roomdecorateslot_mysteriou_statue", 99},
    {"static/research/broken_motorcycle", 99},
    {"static/research/garage_chest", 99},
};

class House : public AtHome {
protected:
    // Stands where the thing answers, if there is such a place on that floor.
    bool Reach(const Ref<Object>& thing, std::vector<Vec2> floor) {
        if (!thing->Active()) return false;
        // The collider may lie beside the object's own position, so distances are taken from the
        // collider's middle. The floor came in as a copy and can be thinned out and sorted without
        // harm to the next search.
        const Vec2 middle = thing->Position() + thing->Get<BoxCollider>()->offset;
        std::erase_if(floor, [&](Vec2 place) { return Distance(place, middle) > 2.5f; });
        std::sort(floor.begin(), floor.end(), [&](Vec2 a, Vec2 b) { return Distance(a, middle) < Distance(b, middle); });
        // Neighbouring places differ by a quarter of a unit, so every fourth one, from the nearest
        // outwards, is enough and saves time.
        for (std::size_t i = 0; i < floor.size(); i += 4) {
            StandAt(floor[i]);
            // A part of the thing may be what answers, hence the comparison by the beginning of
            // the path.
            if (hero->item_tf && hero->item_tf->Path().starts_with(thing->Path())) return true;
        }
        return false;
    }
};

TEST_F(House, EachLevelOpensItsThingsAndAllOfThemAnswer) {
    // Counts the windows opened so far and so picks the way each one is closed.
    int way = 0;
    for (int day = 0; day < 3; ++day) Unopened::Add("postmans_parcel");  // as many as ever lie about
    // 99 is no level of its own: it is level 10 with both paid fences unlocked. The pass at 10
    // thus proves that the things behind them are still out of reach.
    for (const int level : {0, 2, 3, 10, 99}) {
        PlayerSaveData::room_level = std::min(level, 10);
        if (level == 99)
            for (const char* fence : {"fence_grotto", "fence_garage"}) ItemData::data().UnlockItem(fence);
        ComeHomeTomorrow();
        // Searched again at each level, since fences that open change where he can walk.
        const std::vector<Vec2> floor = Floor(rug);
        ASSERT_LT(floor.size(), 60000u) << "a wall has a hole";
        for (const auto& [path, from_level] : usables) {
            SCOPED_TRACE(path + (" at level " + std::to_string(level)));
            // Everything else has been tried at level 10 already.
            if (level == 99 && from_level < 99) continue;
            const bool reached = Reach(Thing(path), floor);
            EXPECT_EQ(reached, level >= from_level);
            if (!reached || level < 10) continue;
            // Starting with these two makes an empty label or a bare "name" fail. The insert fails
            // as well if the second language shows the same words as the first.
            std::set<std::string> labels{"", "name"};
            for (const char* language : {"Chinese", "English"}) {
                UiUtil::SwitchLanguage(language);
                // Standing there again after the switch has the label made anew in that language.
                StandAt(hero->Position());
                EXPECT_TRUE(labels.insert(Label()).second) << Label();
            }
            Use();
            Application::Run(.4);
            if (const Ref<RGUIWindow> window = OpenWindow()) {
                ExpectTextsToFit(window->object());
                // Takes turns by the rest of way / 3: 1 is the pad, 2 the keyboard, 0 the close
                // button. A window without such a button gets the key instead.
                if (++way % 3 == 0 && window->Find("close"))
                    Tap(window->Find("close"));
                else if (way % 3 == 1)
                    Pad("Cancel");
                else
                    Press("escape");
            } else if (FindOfType<UISwitch>())
                Press("escape");
            Application::Run(.6);
            EXPECT_FALSE(OpenWindow()) << OpenWindow()->object()->Path();
            // A window that stopped the time has to set it going again when it closes.
            EXPECT_EQ(Time::Scale(), 1);
            CloseWindows();
        }
    }
}

// What a fence, the hatch or a gate says is true: the hall grows just as often, and by such runs.
TEST_F(House, WhatIsClosedSaysHowItOpens) {
    for (PlayerSaveData::room_level = 0; PlayerSaveData::room_level < 10; Owed::RaiseRoom()) {
        // Taken before anything raises the level, because this entry belongs to the run that comes
        // next.
        const int level = PlayerSaveData::room_level, asked = Owed::room_asks[std::size_t(level)];
        SCOPED_TRACE(level);
        ComeHome();
        for (const auto& [path, opens] : {std::pair("cellar_lock_obstacle", 1), {"masks/fence_right", 2}, {"masks/fence_left", 3}}) {
            EXPECT_EQ(Thing(path)->Active(), level < opens) << path;
            if (level >= opens) continue;
            const std::string next = asked == 4 ? "1-5" : "2-1";
            Thing(path)->Find("talk")->Get<TalkPoint>()->ItemTrigger(hero);
            Application::Run(.2);
            const auto reads = [](const std::string& words) {
                return std::ranges::any_of(FindAllOfType<Text>(), [&](const auto& text) { return text->text.starts_with(words); });
            };
            // One run can bring more than one level. From 0 the next run already opens what needs
            // 1 or 2, but level 3 takes two, so only there the number of runs is named first.
            EXPECT_TRUE(reads(level == 0 && opens == 3 ? "It takes 2 runs.\nNext: reach 1-5." : "Reach " + next + " on a run")) << path;
        }
        int runs = 0;
        // The words are asked for first, and then the hall is really raised to 8 and the runs are
        // counted. With fewer than two runs no number is expected.
        const std::string words = HallGrowth::Until(8);
        while (PlayerSaveData::room_level < 8) Owed::RaiseRoom(), ++runs;
        EXPECT_TRUE(runs < 2 || words.starts_with("It takes " + std::to_string(runs) + " runs")) << words;
        // The outer loop counts with the same global level, so it has to be put back or the levels
        // in between would be left out.
        PlayerSaveData::room_level = level;
    }
}

TEST_F(House, WhoeverOwnsThePlayersFindsThemNowAndThenAtAGameOfMahjong) {
    for (const int hero : {3, 4, 8, 13}) DataUtil::SetHeroUnlock(hero, true);
    const auto says = [](const char* hero) {
        return FindObject("/characters")->Find(hero)->Find("talk")->Get<SequenceTalkTrigger>()->talk_list;
    };
    int evenings = 0;
    bool plays = false;
    // The game is set up by chance, so he comes home until it happens, 300 times at most. The talk
    // is compared on the evenings without a game as well, when the mahjong lines must be absent.
    for (; evenings < 300 && !plays; ++evenings) {
        Scene::Load("HeroRoom");
        Application::Run(.1);
        plays = Thing("static/table/mahjong")->Active();
        EXPECT_EQ(says("c13").front().talk_content == "c13_talk_mahjong_0", plays);
        EXPECT_EQ(says("c08").back().talk_content == "c08_talk_mahjong_2", plays);
    }
    EXPECT_TRUE(plays);
}

TEST_F(House, WhoeverStandsBeforeAWeaponOfTheRackGetsThatOne) {
    ItemData::data().forgeWeapons = {"weapon_034", "weapon_057", "weapon_062", "weapon_008"};
    ItemData::Save();
    ComeHome();
    for (const Ref<RGWeapon>& weapon : Thing("static/research/forge/right")->GetAllInChildren<RGWeapon>())
        for (const float aside : {-1.3f, 1.3f}) {
            // 1.3 to either side brings him closer to the neighbouring weapons, and still the one
            // he stands before has to be chosen.
            StandAt({weapon->Position().x + aside, 1.4f});
            EXPECT_EQ(hero->item_tf, weapon->object()) << weapon->Name();
        }
}

TEST_F(House, TheStationCallsWhileSomethingCanBeResearched) {
    ComeHome();
    // The scene isn't loaded again between the calls, so the station itself has to notice within a
    // tenth of a second that the materials have changed.
    const auto calls = [] {
        Application::Run(.1);
        return Thing("static/research/weapon_station/light_effect")->ActiveSelf();
    };
    EXPECT_FALSE(calls());
    for (const char* material : {"material_wood", "material_iron"}) ItemData::data().AddMaterial(material, 7);  // out of a letter, say
    EXPECT_TRUE(calls());
    // All the wood is gone and the iron is still there, which must not be enough.
    ItemData::data().ConsumeMaterial("material_wood", 7);
    EXPECT_FALSE(calls());
}

TEST_F(House, APlainDoorDoesNotLeaveATakenWeaponOnTheRack) {
    ComeHome();
    Destroy(Thing("static/research/forge/right")->GetInChildren<RGWeapon>()->object());
    // Destroy takes effect with the next step. Without it the door could still find the weapon on
    // the rack.
    Application::Step();
    const Ref<Object> door = Object::Make("door");
    door->Add("RoomDoor");
    door->Get<ItemInterface>()->ItemTrigger(hero);
    ItemData::ResetData();
    // The first place is empty from the start and the taken weapon leaves the second gap. A rack
    // that came back as it was would have just one.
    EXPECT_EQ(std::ranges::count(ItemData::data().forgeWeapons, std::optional<std::string>()), 2);
}

TEST_F(House, EveryHolidaySetIsAWholeHouse) {
    ComeHome();
    for (int set = 1; set <= 4; ++set) {
        // The set is chosen first, and DoDecorate then dresses the room with it. Each set has to
        // bring the furniture and a full pot, not only its trimmings.
        FindObject("/room")->Get<RoomDecorator>()->SetDecorate(set);
        FindObject("/room")->Get<RoomDecorator>()->DoDecorate();
        Application::Run(.1);
        EXPECT_TRUE(Thing("trimmings"));
        EXPECT_TRUE(Thing("static/garden/land_root/pot_1/plant_container/plant_gem_flower"));
        EXPECT_TRUE(Thing("roomdecorateslot_safe/container/room_decorate_safe"));
    }
}

TEST_F(House, TheRobotCannotBePickedBeforeItIsMended) {
    Scene::Load("HeroRoom");
    Application::Run(.2);
    const Ref<UIChoseHero> choice = FindOfType<UIChoseHero>();
    choice->GetChoice(0, false);
    Application::Run(.3);
    // The mage goes first to show that a pick does move the choice away from 0. The robot's pick
    // must then leave it on the mage.
    for (const emHero picked : {emHero::Mage, emHero::Robot}) choice->Pick(int(picked));
    EXPECT_EQ(choice->char_index, int(emHero::Mage));
}

TEST_F(House, TheOwlComesWithItsAchievementAndCostsNothing) {
    SetGems(7000);
    // The achievement is set before the scene loads, because loading is what has to hand over the
    // owl.
    StatisticData::data().GetAchievementRecordById(38).unlock = true;
    Scene::Load("HeroRoom");
    Application::Run(.2);
    EXPECT_TRUE(RGSaveManager::Inst()->pet_list.at(int(emPet::Owl)).unlock);
    EXPECT_EQ(Gems(), 7000);
}

// He may fetch it the next day, or after many evenings of other things.
TEST_F(House, WhatTheOfficerOwesIsPaidOnceAndTakesNoOtherDaysPlace) {
    const std::string ticket = RGGameConst::MAT_TICKET_BOSSRUSH;
    const DateTime today = NetTime::Time();
    StatisticData::data().SetEventCount(RGGameConst::STATIC_DATA_BOSSRUSH, 3, false);
    StatisticData::data().SetEventCount("pass", 1, true);
    // Runs on through both rounds, so no date comes twice.
    int calendar = 0;
    const auto next_day = [&] { NetTime::Time() = today.AddDays(++calendar), ComeHome(); };
    // Looked up at each call, since coming home builds another room with another officer.
    const auto officer = [] { return Thing("task/officer")->Get<ItemOfficer>(); };
    // Completes both tasks of the day: the challenge by its flag, the hunt by ten kills of the
    // enemy it names.
    const auto win = [&] {
        officer()->AcceptTask();
        TaskDatas& tasks = TaskDatas::data();
        tasks.currentTask->isCompleted = true;  // as the statement does
        tasks.completedTask = tasks.currentTask;
        for (int kill = 0; kill < 10; ++kill) tasks.OnEnemyDead(tasks.tasks[1]->enemyId);
        TaskDatas::Save();
    };
    for (const int days : {1, 3}) {
        SCOPED_TRACE(days);
        TaskDatas::SetData(std::make_shared<TaskDatas>());
        next_day();
        win();
        // A copy of the challenge's factors, by which it is recognised on later days.
        const auto won = TaskDatas::data().tasks[0]->battleFactors;
        for (int day = 0; day < days; ++day) next_day();
        const auto& board = TaskDatas::data().tasks;
        EXPECT_EQ(board[0]->battleFactors, won);
        // The challenge stays on the board until it is paid, but the hunt is a new one with no
        // kills yet. The tickets of the old hunt are owed all the same and come with the first
        // visit.
        EXPECT_EQ(board[1]->rewards.at(ticket), 2);
        EXPECT_EQ(board[1]->count, 0) << "the day has tickets of its own";

        const int tickets = ItemData::data().GetMaterialCount(ticket), gems = Gems();
        // Twelve presses are more than the talk needs, so a reward that could be fetched again
        // would show up in the sums.
        for (int press = 0; press < 12; ++press) officer()->ItemTrigger(hero), Application::Run(.1);
        EXPECT_EQ(ItemData::data().GetMaterialCount(ticket), tickets + 2);
        EXPECT_GE(Gems(), gems + 400);
        EXPECT_FALSE(board[0]->isRewarded || board[0]->battleFactors == won) << "so has it a challenge";

        // It can be won on the same evening, but not twice.
        win();
        const int paid = Gems();
        // Comes back once in between, because a reward might be forgotten as paid when the room is
        // loaded again. Two owed tickets and two of this day make 4.
        for (int visit = 0; visit < 2; ++visit, ComeHome())
            for (int press = 0; press < 12; ++press) officer()->ItemTrigger(hero), Application::Run(.1);
        EXPECT_EQ(ItemData::data().GetMaterialCount(ticket), tickets + 4);
        EXPECT_GE(Gems(), paid + 400);
        // A second payment would bring at least 800, so this limit lets through exactly one.
        EXPECT_LE(Gems(), paid + 600);
        EXPECT_TRUE(TaskDatas::data().tasks[0]->isRewarded);
    }
    NetTime::Time() = today;
}

TEST_F(House, ThePedlarHasNewWaresEachDay) {
    ComeHomeTomorrow();
    for (const auto& ware : ItemData::data().commodities) ware->count = 0;
    ItemData::data().sellerRefreshTime = 1000;
    ItemData::Save();
    // A ware can be bought while its collider is enabled; the keeper's sign is up when nothing is
    // left.
    const auto stocked = [] { return Thing("static/machines/gem_shop/weapons")->Get<BoxCollider>()->Enabled(); };
    const auto sign = [] { return Thing("static/machines/gem_shop/keeper/talk")->Active(); };
    ComeHome();
    EXPECT_TRUE(sign() && !stocked());
    ComeHomeTomorrow();
    EXPECT_TRUE(stocked() && !sign());
}

TEST_F(House, ThePedlarHandsOverWhatLiesThereOnce) {
    ComeHomeTomorrow();
    for (const char* ware : {"material_gear", "plant_shallot_seed"}) {
        // Begins with empty stores, so that the count at the end comes from this sale alone.
        ItemData::data() = ItemData();
        // The first place is left empty on purpose of the list's order: the ware has to lie at the
        // second, which is the stand for materials.
        ItemData::data().commodities = {nullptr, std::make_shared<RoomComodityData>(RoomComodityData{ware, 3})};
        ItemData::Save();
        SetGems(5000);
        ComeHome();
        StandBefore("static/machines/gem_shop/materials");
        Use();
        EXPECT_LT(Gems(), 5000);
        // Drops what is in memory, so the sum below is read from what the sale itself has saved.
        // The ware is either a material or a seed, and one handed over twice would give 6.
        ItemData::SetData(nullptr);  // the game may end now
        EXPECT_EQ(ItemData::data().GetMaterialCount(ware) + ItemData::data().GetSeedCount(ware), 3) << ware;
    }
}

// What comes next he hasn't read.
TEST_F(House, WhoStaysAfterASaleBuysNothingMore) {
    ComeHomeTomorrow();
    // Presses six times and counts the presses after which there are fewer gems. Windows are
    // closed after each, so none of them can swallow the next press.
    const auto sales = [&](double pause) {
        SetGems(5000);
        int count = 0;
        for (int press = 0; press < 6; ++press) {
            const int gems = Gems();
            Use();
            count += Gems() < gems;
            CloseWindows();
            Application::Run(pause);
        }
        return count;
    };
    for (const char* seller : {"gem_shop/materials", "roomdecorateslot_egg_machine"})
        for (int visit = 0; visit < 2; ++visit) {
            // Stepping up to the seller again is what allows another sale; waiting four seconds on
            // the spot is not.
            StandBefore(std::string("static/machines/") + seller);
            EXPECT_EQ(sales(4), 1) << seller << ", visit " << visit;
        }
    const Vec2 iron = Thing("static/machines/gem_shop/materials")->Position();
    const Vec2 between = (Thing("static/machines/gem_shop/weapons")->Position() + iron) / 2 + Vec2{.12f, -.6f};
    // Walks up from the left in small steps to a point between two stands. Once the first ware is
    // sold the other is the nearest thing, and the presses that follow without a pause must not
    // buy it.
    for (Vec2 place = between - Vec2{3, 0}; place.x < between.x; place.x += .1f) StandAt(place);
    EXPECT_EQ(sales(0), 1) << "between two wares";
}

}  // namespace
