/*
 * Walks the hero up to the things in his hall, presses them, and checks what becomes of gems,
 * materials, saves and windows. A test typically sets his means in the static data, calls
 * ComeHome, or ComeHomeTomorrow where a new day matters, and then stands before a thing and uses
 * it; coming home once more shows what has been kept. A first press often only asks, so the number
 * given to Use is part of what is tested. So are the seconds given to Application::Run, as rewards
 * come with a delay.
 */
#include "../pretend_players.h"
#include "at_home.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/data_util.h"
#include "game/foundation/content/channels.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/lobby/forge.h"
#include "game/lobby/machines/globe.h"
#include "game/lobby/machines/tickets.h"
#include "game/lobby/machines/token_machine.h"
#include "game/lobby/paid_ahead.h"
#include "game/lobby/unopened.h"
#include "game/sdk/channel_manager.h"
#include "game/start_game.h"
#include "game/windows/question.h"
#include "game/with_store.h"
#include "game/workshop/shop_window.h"

namespace {

class Machines : public AtHome {
protected:
    // Says yes if a question comes up and goes on without it if none does, so the same call also
    // serves for a visit that pays nothing. The waits let the reward arrive and the windows close
    // before anybody counts.
    void Watch() {
        Use();
        if (const Ref<UISwitch> question = FindOfType<UISwitch>(); question && question->awake) Tap(question->Find("btn_yes"));
        Application::Run(4.5);
        CloseWindows();
        Application::Run(.6);
    }
};

// The slot machine goes on from wherever the hero's last blow has left the process's generator.
TEST(Luck, IsNewAfterEachStart) {
    std::set<Random::State> left;
    for (int start = 0; start < 2; ++start) {
        StartGame("HeroRoom", "", -1);
        Application::Run(.5);
        RGRandom().Range(0, 100);
        // A set keeps equal states once, so two entries at the end mean that the two starts
        // differed.
        left.insert(Random::GetState());
        Application::Stop();
    }
    EXPECT_EQ(left.size(), 2u);
}

TEST_F(Machines, TheTelevisionPaysFiveTimesADay) {
    const WithStore there;
    ComeHome();
    SetGems(0);
    // 500 for the first time and 200 for each of the next four, which makes 1300; the sixth visit
    // adds nothing.
    for (const int total : {500, 700, 900, 1100, 1300, 1300}) {
        StandBefore("static/television");
        Watch();
        EXPECT_EQ(Gems(), total);
    }
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(Machines, TheRestRoomsTelevisionPaysCoinsOnce) {
    const WithStore there;
    ComeHome();
    Clone(ResourcesUtil::Load("television_gold"), {0, 1.5f});
    for (int twice = 0; twice < 2; ++twice) {
        StandAt({0, .9f});
        Watch();
        // 20 after the first visit and still 20 after the second.
        EXPECT_EQ(RGGameProcess::Inst()->coin_value, 20);
    }
    EXPECT_FALSE(PaidAhead::Any()) << "they are for the run in which he watches";
}

TEST_F(Machines, TheRestRoomsTelevisionCountsFiveMinutesFromTheLastArrival) {
    ComeHome();
    BattleData::data().coinValue = 40;  // as a run has by then
    Clone(ResourcesUtil::Load("television_gold"), {0, 1.5f});
    const auto square_eyes = [] { return StatisticData::data().GetAchievementRecordById(36).unlock; };
    // Standing there anew starts the count again. Were the two visits added up, 480 seconds would
    // have been enough in the second round; as it is, the 61 seconds below bring the last visit
    // alone to 301.
    for (int visit = 0; visit < 2; ++visit) {
        StandAt({0, .9f});
        Application::Run(240);
        EXPECT_FALSE(square_eyes());
    }
    Application::Run(61);
    EXPECT_TRUE(square_eyes());
}

TEST_F(Machines, TheMaterialChestTakesATicketBackAtTheSecondPress) {
    ComeHome();
    const std::string name = "token_weapon_none_2";
    ItemData::data().tokenTickets = {{name, 1}};
    // The ticket is in his hand but still in the table, and CountLeft leaves out those that are
    // about: 1 in the table gives 0 left.
    hero->PickUpItem(ItemTokenTicket::CreateWeapon(name)->object(), false);
    StandBefore("static/research/material_chest");
    Use();
    EXPECT_EQ(GunTokenTicket::CountLeft(name), 0);
    Use();
    // Back in the chest, with no window opened and no ticket left in his hand.
    EXPECT_EQ(GunTokenTicket::CountLeft(name), 1);
    EXPECT_FALSE(OpenWindow());
    EXPECT_FALSE(hero->hand->GetWeaponKey().starts_with("weapon_token"));
}

// What a killed game leaves is what its file holds.
TEST_F(Machines, ATicketIsKeptUntilItsRewardIsAndNeitherCountsTwice) {
    const std::string name = "token_seed_none_1";
    ItemData::data() = ItemData();
    ItemData::data().tokenTickets = {{name, 1}};
    ItemData::Save();
    // Reads the file as a new start would: it holds on to the living data, resets it so that the
    // next access loads it afresh, counts, and puts the living data back. The game goes on as if
    // nobody had looked. Returns the tickets of that name and the sum of all seeds.
    const auto kept = [&] {
        const std::shared_ptr<ItemData> now = ItemData::Shared();
        ItemData::ResetData();
        int seeds = 0;
        for (const auto& [seed, count] : ItemData::data().seeds) seeds += count;
        const std::pair all(ItemData::data().tokenTickets[name], seeds);
        ItemData::SetData(now);
        return all;
    };
    ComeHome();
    hero->PickUpItem(ItemTokenTicket::CreateWeapon(name)->object(), false);
    const Ref<ItemTokenMachine> machine = FindOfType<ItemTokenMachine>();
    const auto before = kept();
    EXPECT_EQ(before.first, 1) << "in his hand";
    machine->CheckTicket(hero);
    Application::Run(1);
    // A second after the ticket went in, the file still has it and no new seed, although the game
    // no longer offers it. Killed here, he would get his ticket back.
    EXPECT_EQ(kept(), before) << "in the machine";
    EXPECT_FALSE(GunTokenTicket::AnyLeft());
    Application::Run(1.5);
    // Ticket and reward change places in the file together: by now the one is gone and the other
    // is there.
    const auto after = kept();
    EXPECT_EQ(after.first, 0);
    EXPECT_GT(after.second, before.second);
    // The seeds were counted when they came out, so picking them up must not change the file
    // again.
    machine->itemContainer->Child(0)->Get<ItemInterface>()->ItemTrigger(hero);
    Application::Run(.1);
    EXPECT_EQ(machine->itemContainer->ChildCount(), 0);
    EXPECT_EQ(kept(), after);
}

TEST_F(Machines, InCompanyTheHostessRefusesAndTheChestShowsItsRings) {
    PlayerSaveData::furniture_chest = 1;
    ComeHome();
    PretendPlayers(2);
    StandBefore("npc_hostess");
    Use(2);
    EXPECT_FALSE(BattleData::data().isBadass());
    StatisticData::data().AddObtainTimes("ring_1", 3, false);
    StandBefore("static/chest");
    Use();
    EXPECT_EQ(Thing("static/chest/box05/item")->ChildCount(), 0);
    EXPECT_TRUE(Thing("static/chest/ring_root")->Active());
    // The ring he lacked has been given to him once, and the one he had 3 times is left as it was.
    EXPECT_EQ(StatisticData::data().GetObtainTime("ring_0"), 1);
    EXPECT_EQ(StatisticData::data().GetObtainTime("ring_1"), 3);
    PretendPlayers(0);
}

TEST_F(Machines, OnlyWhoeverCouldNotPayIsToldThatHeHasTooFewGems) {
    ComeHome();
    SetGems(99);
    // The flag is also the number of extra presses: two for the egg machine, which has to be asked
    // to sell, and one for the fridge. An egg costs 100, so 99 gems are just too few.
    for (const auto& [thing, lacking] : {std::pair{"static/machines/roomdecorateslot_egg_machine", true}, {"static/fridge", false}}) {
        StandBefore(thing);
        Use(1 + lacking);
        const Ref<UIWinodwShop> shop = FindOfType<UIWinodwShop>();
        ASSERT_TRUE(shop) << thing;
        EXPECT_EQ(Seen(shop->Find("lacking")), lacking);
        EXPECT_EQ(Seen(shop->Find("earned")), !lacking);
        CloseWindows();
        Application::Run(.6);
    }
}

TEST_F(Machines, AnEggCostsGemsAndLandsWhereItCanBeTaken) {
    ComeHome();
    SetGems(100);
    StandBefore("static/machines/roomdecorateslot_egg_machine");
    Use();
    // The first press costs nothing; the second one pays.
    EXPECT_EQ(Gems(), 100);
    Use();
    Application::Run(1);
    EXPECT_EQ(Gems(), 0);
    const Ref<Object> egg = FindObject("/room_egg(Clone)");
    EXPECT_TRUE(egg->Get<Collider>()->Enabled());
    EXPECT_LT(egg->Position().y, 1.5f);
}

TEST_F(Machines, EggsAndParcelsThatNobodyHasOpenedLieThereAtTheNextVisit) {
    SetGems(300);
    // A new day, so that the postman is there with his parcel.
    ComeHomeTomorrow();
    for (int egg = 0; egg < 2; ++egg) {  // from its side: in front of it he would open the first one
        StandAt(Thing("static/machines/roomdecorateslot_egg_machine")->Position() + Vec2{-1.3f, -.2f});
        Use(2);
    }
    StandBefore("postman");
    Use(2);
    // Finds by the start of the name, and only what has its collider enabled: an opened one may
    // still lie there, but with the collider off.
    const auto unopened = [](const std::string& kind) {
        std::vector<Ref<Object>> lie;
        for (const Ref<RGItem>& item : FindAllOfType<RGItem>())
            if (item->Name().starts_with(kind) && item->Get<Collider>()->Enabled()) lie.push_back(item->object());
        return lie;
    };
    // Each visit opens one egg, and the first also the parcel. So the hall shows 2 eggs and a
    // parcel, then 1 egg, then nothing.
    for (const int eggs : {2, 1, 0}) {
        ComeHome();
        EXPECT_EQ(unopened("room_egg").size(), std::size_t(eggs));
        EXPECT_EQ(unopened("postmans_parcel").size(), std::size_t(eggs == 2));
        for (const char* kind : {"room_egg", "postmans_parcel"})
            if (const std::vector<Ref<Object>> lie = unopened(kind); !lie.empty()) {
                StandAt(lie[0]->Position() - Vec2{0, .4f});
                Use();
                Application::Run(1);
                EXPECT_FALSE(lie[0]->Get<Collider>()->Enabled()) << kind;
            }
    }
}

TEST_F(Machines, AFenceStaysUntilItIsPaidAndThenForGood) {
    const std::string fence = "static/research/fence_garage";
    ComeHome();
    // Taken from the fence itself, so the test holds whatever it costs: one gem less must fail and
    // the exact sum must leave 0.
    const int price = Thing(fence)->Get<RGItem>()->item_value;
    SetGems(price - 1);
    StandAt({-28, -10});
    Use(2);
    EXPECT_TRUE(OpenWindow() && Thing(fence)->Active());
    EXPECT_FALSE(hero->item_tf);
    for (const Ref<Text>& text : FindAllOfType<Text>()) EXPECT_NE(text->text, "It's open!");
    CloseWindows();
    SetGems(price);
    StandAt({-28, -10});
    Use(2);
    // Builds the hall again, which shows that the open fence was saved and not just hidden.
    ComeHome();
    EXPECT_FALSE(Thing(fence)->Active());
    EXPECT_EQ(Gems(), 0);
}

TEST_F(Machines, OnlyTheEngineerMendsWrecksAndARefusalCostsNothing) {
    const auto mend = [&](const char* wreck) { StandBefore(wreck), Use(2); };
    const auto gears = [] { return ItemData::data().GetMaterialCount(ItemData::GearName); };
    const int robot = int(emHero::Robot);
    for (const char* part : {ItemData::GearName, ItemData::BatteryName, ItemData::IronName}) ItemData::data().AddMaterial(part, 35);
    ItemData::data().AddMaterial(ItemData::CellName, 9);
    SetGems(3);
    ComeHome();
    // Refused because of who he is.
    mend("static/broken_robot");
    EXPECT_EQ(gears(), 35);

    DataUtil::SetHeroUnlock(int(emHero::Engineer), true);
    ComeHome(emHero::Engineer);
    // A reference into the list, so that the price can be raised for the first attempt and put
    // back for the second.
    int& price = RGSaveManager::Inst()->char_list[robot].unlock_gem;
    const int usual = std::exchange(price, 8000);
    mend("static/broken_robot");
    mend("static/research/broken_motorcycle");
    // With a price of 8000 against 3 gems, and one cell fewer than later on, even the engineer
    // mends neither wreck, and no gear is taken for the attempt.
    EXPECT_EQ(gears(), 35);
    EXPECT_EQ(Gems(), 3);

    price = usual;
    ItemData::data().AddMaterial(ItemData::CellName, 1);
    mend("static/broken_robot");
    mend("static/research/broken_motorcycle");
    EXPECT_TRUE(DataUtil::GetHeroUnlock(robot));
    EXPECT_TRUE(FindObject("/characters/c12/hello_world_talk"));
    // The two repairs together use up all 35 gears, and the gems are not touched.
    EXPECT_EQ(gears(), 0);
    EXPECT_EQ(Gems(), 3);
    ComeHome();
    StandBefore("static/research/m_motorcycle");
    Use();
    EXPECT_TRUE(hero->mount);
    EnterALevel();
    EXPECT_TRUE(hero->mount);
}

TEST_F(Machines, AMechThatIsOnlyShownIsNotParked) {
    ComeHome();
    ItemMechRoom::GetInstance()->CreateMech("m_mech_1");
    // KeepAll has to run first, as it is what brings mechInRoom up to date.
    const auto parked = [] { return KeptAtHome::KeepAll(), ItemData::data().mechInRoom; };
    EXPECT_EQ(parked(), "m_mech_1");
    ItemMechRoom::GetInstance()->GetInChildren<RGMountController>()->inBuild = true;
    EXPECT_EQ(parked(), "");
}

TEST_F(Machines, TheSheepGoesRoundItsTunesAndSurvivesHavingNone) {
    DataUtil::SetHeroUnlock(int(emHero::Robot), true);
    ComeHome();
    // Three steps on and then round to the first, 0.
    for (const int tune : {1, 2, 3, 0}) {
        StandBefore("elec_sheep");
        Use();
        EXPECT_EQ(PlayerSaveData::GetInt("elec_sheep_bgm_idx"), tune);
    }
    // An object made from nothing has no tunes to offer, and adding the component must not bring
    // the game down.
    Object::Make("silent")->Add("ElecSheep");
    ++errors;
}

TEST_F(Machines, TheGlobeIsOnlyForLookingAtWhereTheChannelHasNoBoard) {
    emChannel& channel = ChannelManager::Instance().Channel;
    // The list is built before the loop changes anything, so its second entry holds the channel
    // found at the start. The last round thereby puts it back for whatever runs next.
    for (const auto& [shop, usable] : {std::pair{emChannel::OPPO, true}, {channel, false}}) {
        channel = shop;
        ComeHome();
        EXPECT_EQ(Thing("static/globe")->Get<BoxCollider>()->Enabled(), usable);
    }
}

TEST_F(Machines, TheGlobeBelievesOnlyWeaponsAndSaneAmounts) {
    ComeHome();
    SetGems(10);
    const Ref<ObjectGlobe> globe = FindOfType<ObjectGlobe>();
    // Only 3.9 counts, cut to 3, and 10 becomes 13. Negative, huge and undefined amounts and less
    // than one whole gem add nothing.
    for (const double amount : {-5., .5, 1e12, 2147483647., std::nan(""), 3.9}) globe->GetCommunityReward({{"kt_reward_gems", "", amount}});
    EXPECT_EQ(Gems(), 13);
    globe->GetCommunityReward({{"kt_reward_weapon", "enemy_moth"}, {"kt_reward_weapon", "weapon_034"}});
    // The name that is no weapon is passed over without spoiling the one after it.
    ASSERT_EQ(globe->item_tf->ChildCount(), 1);
    EXPECT_EQ(globe->item_tf->Child(0)->name, "weapon_034");
}

TEST_F(Machines, ThePostmanPaysOnceADayAndLeavesAParcel) {
    SetGems(0);
    ComeHomeTomorrow();
    StandBefore("postman");
    Use(3);
    CloseWindows();
    Application::Run(2.2);
    EXPECT_EQ(Gems(), 500);
    EXPECT_TRUE(Thing("postmans_parcel(Clone)")->Get<Collider>()->Enabled());
    ComeHome();
    // He has been here today, so a second homecoming on the same day finds him gone.
    EXPECT_FALSE(Thing("postman")->Active());
    ComeHomeTomorrow();
    EXPECT_TRUE(Thing("postman")->Active());
    // Four more days with none of the parcels opened. Five visits in all, yet no more than 3
    // parcels are kept.
    for (int day = 0; day < 4; ++day) {
        StandBefore("postman"), Use(3), CloseWindows(), Application::Run(2.2);
        ComeHomeTomorrow();
    }
    EXPECT_EQ(Unopened::Count("postmans_parcel"), 3) << "who opens none must still get through his hall";
}

TEST_F(Machines, TheHostessSendsTheHeroIntoTheHardMode) {
    ComeHome();
    StandBefore("npc_hostess");
    Use();
    // One press only makes her talk; it takes more to agree.
    EXPECT_FALSE(BattleData::data().isBadass());
    Use(2);
    EnterALevel();
    // The choice has to survive the change of scene.
    EXPECT_TRUE(BattleData::data().isBadass());
}

TEST_F(Machines, TheGalleryClosesAPictureBeforeItself) {
    ComeHome();
    StandBefore("static/gallery");
    Use();
    Application::Run(.5);
    const Ref<RGUIWindow> window = OpenWindow();
    Tap(window->Find("panel1/next"));
    Tap(window->Find("panel2/Robot"));
    Tap(window->Find("full/scroll"));
    EXPECT_FALSE(window->Find("full")->Active()) << "a tap on the picture puts it back";
    for (const auto& [language, painter] : {std::pair{"Chinese", "机器人"}, {"English", "Robot"}}) {
        UiUtil::SwitchLanguage(language);
        Tap(window->Find("panel2/Robot"));
        EXPECT_EQ(window->Find("full/author")->Get<Text>()->text, painter);
        // Only the Chinese round closes the picture. The English one leaves it open for the escape
        // key below.
        if (language[0] == 'C') Tap(window->Find("full/scroll"));
    }
    Press("escape");
    // The first escape takes the picture and leaves the gallery awake; the second closes the
    // gallery, and time runs at its usual pace again.
    EXPECT_TRUE(window->awake && !window->Find("full")->Active());
    Press("escape");
    EXPECT_EQ(Time::Scale(), 1);
}

}  // namespace
