/*
 * Puts lobby residents before the hero, deals with them by presses or by calling them directly,
 * and compares what they say, take and give. What they do is read back from the run, the saved
 * data and the gem count, so tests set these to known values first. The fixture starts from level
 * 0 with a fresh task list whose slot 0 holds an open challenge. Clock, channel and time scale are
 * shared with other tests, so those that change them put them back at the end.
 */
#include "../objects/side_room.h"
#include "game/account/net_time.h"
#include "game/companions/developer_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/task_data.h"
#include "game/foundation/content/channels.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/lobby/hire_corner.h"
#include "game/lobby/machines/tickets.h"
#include "game/lobby/machines/token_machine.h"
#include "game/lobby/officer.h"
#include "game/lobby/post.h"
#include "game/sdk/channel_manager.h"
#include "game/weapons/weapon_item_base.h"

class Residents : public SideRoom {
protected:
    void SetUp() override {
        SideRoom::SetUp();
        // An assignment chain that puts the process and the run on level 0 together.
        RGGameProcess::Inst()->this_index = run().levelIndex = 0;
        TaskDatas::SetData(std::make_shared<TaskDatas>());
        // The same object sits in the list and in the field, so a test that changes challenge
        // changes what the officer sees.
        challenge = TaskDatas::data().tasks[0] = std::make_shared<TaskData>();
        challenge->type = emTask::Challenge;
        challenge->battleFactors = {emBattleFactor::Cruel};
        challenge->rewards["material_iron"] = 4;
    }
    static int Gems() { return RGSaveManager::Inst()->GetGem(); }
    // Spends all there is and then adds, which makes count the exact balance whatever earlier
    // tests have left.
    static void SetGems(int count) { RGSaveManager::Inst()->ConsumeGem(Gems()), RGSaveManager::Inst()->AddGem(count); }
    // Goes through the ticket's own trigger, as a pick-up in the lobby would, so the hero really
    // holds it afterwards.
    Ref<GunTokenTicket> Hold(const std::string& ticket) {
        const Ref<GunTokenTicket> carried = ItemTokenTicket::CreateWeapon(ticket);
        carried->ItemTrigger(hero);
        Run(.1);
        return carried;
    }

    std::shared_ptr<TaskData> challenge;
};

TEST_F(Residents, TheOfficerSetsAChallengeAndCallsItOff) {
    const Ref<ItemOfficer> officer = Place("officer")->Get<ItemOfficer>();
    // The first deal just opens the talk. The run must stay untouched until the task is accepted.
    Deal();
    EXPECT_TRUE(run().factors.empty());
    officer->AcceptTask();
    EXPECT_EQ(run().factors, challenge->battleFactors);
    EXPECT_EQ(run().criticRate, 3);
    EXPECT_EQ(TaskDatas::data().currentTask, challenge);
    // Dealing again while the challenge is current calls it off. Its effect on the run has to go
    // as well as its entry in the list: criticRate rises to 3 with it and must be back at 2.
    Deal();
    EXPECT_TRUE(run().factors.empty());
    EXPECT_EQ(run().criticRate, 2);
    EXPECT_EQ(officer->state, ItemOfficer::emOfficerState::None);
}

TEST_F(Residents, TheOfficerPaysEachFinishedTaskOnce) {
    const auto bounty = TaskDatas::data().tasks[2] = std::make_shared<TaskData>();
    bounty->type = emTask::Enemy;
    bounty->enemyId = "enemy_snuffer";
    bounty->rewards["material_iron"] = 3;
    bounty->isCompleted = challenge->isCompleted = true;
    // Marks the challenge as one of an earlier day, so paying it must not use up today's.
    challenge->day = 1;
    const int iron = ItemData::data().GetMaterialCount("material_iron");
    const Ref<ItemOfficer> officer = Place("officer")->Get<ItemOfficer>();
    EXPECT_TRUE(officer->trTab->Active());
    // Three rounds for two finished tasks: 4 iron and 3 iron make 7, and the third round must add
    // nothing. In the second one the bounty's foe is named.
    for (int i = 0; i < 3; ++i) {
        officer->ItemTrigger(hero);
        if (i == 1) { EXPECT_NE(Label().find("Snuffer"), std::string::npos); }
        officer->ItemTrigger(hero);
    }
    EXPECT_EQ(ItemData::data().GetMaterialCount("material_iron"), iron + 7);
    // The challenge was finished too, but just the bounty counts as a wanted foe.
    EXPECT_EQ(StatisticData::data().GetEventCount("complete_wanted"), 1);
    EXPECT_FALSE(officer->trTab->Active());
    const TaskData& todays = *TaskDatas::data().tasks[0];
    EXPECT_FALSE(todays.isCompleted || todays.isRewarded) << "an older one that is paid today leaves it to be won";
    Time::SetScale(1);
}

// With 250 gems and one swap left, a new challenge takes 100 gems and the swap, which leaves 150
// and 0.
TEST_F(Residents, AnotherChallengeCostsGemsWhileThereAreSwapsLeft) {
    const Ref<ItemOfficer> officer = Place("officer")->Get<ItemOfficer>();
    officer->AcceptTask();
    // The accepted task counts as paid, so the officer has nothing left to call off or to hand
    // out.
    challenge->isRewarded = true;
    TaskDatas::data().changeCount = 1;
    SetGems(250);
    Deal(), Deal();
    EXPECT_EQ(Gems(), 150);
    EXPECT_EQ(TaskDatas::data().changeCount, 0);
    // Both halves have to be false: the run has factors, yet no task is current.
    EXPECT_FALSE(run().factors.empty() || TaskDatas::data().currentTask);
}

TEST_F(Residents, ATicketReadsItsName) {
    // A name is kind, target and level, joined by underscores. "SEED" shows that case doesn't
    // matter and "none" becomes an empty target. The third has an unknown kind and a level that is
    // no number, and the last has one part too many. Both come out as None with level 0.
    const std::tuple<const char*, emTokenTicket, const char*, int> names[] = {{"token_weapon_none_0", emTokenTicket::Weapon, "", 0},
                                                                              {"token_SEED_weapon_2", emTokenTicket::Seed, "weapon", 2},
                                                                              {"token_what_none_2x", emTokenTicket::None, "", 0},
                                                                              {"token_weapon_weapon_012_3", emTokenTicket::None, "", 0}};
    for (const auto& [name, kind, target, level] : names) {
        const Ref<GunTokenTicket> ticket = ItemTokenTicket::CreateWeapon(name);
        EXPECT_EQ(std::tuple(ticket->tokenType, ticket->targetName, ticket->item_level), std::tuple(kind, std::string(target), level))
            << name;
        Destroy(ticket->object());
    }
    // The other way round: an empty target is written as "none", so that the name can be read
    // again.
    EXPECT_EQ(ItemTokenTicket::GetInfo(emTokenTicket::Blueprint, "", 2).name, "token_blueprint_none_2");
}

TEST_F(Residents, ATargetsPictureFitsOnItsTicket) {
    const Ref<GunTokenTicket> ticket = Hold("token_weapon_none_0");
    const Ref<SpriteRenderer> icon = ticket->Find("w/icon")->Get<SpriteRenderer>();
    // A ticket without a target has no picture to show.
    EXPECT_FALSE(icon->Enabled());
    hero->BtnAtkClick(true), Run(.5), hero->BtnAtkClick(false);  // waving it does no harm
    // Setting the field alone changes nothing on the screen, so the icon has to be asked to
    // follow.
    ticket->targetName = "weapon_019";
    ticket->ResetIcon();
    EXPECT_TRUE(icon->Enabled());
    EXPECT_LE(icon->Bounds().w, .51f);
    EXPECT_LT(Distance(icon->Bounds().Centre(), ticket->Find("w")->Position()), .01f);
}

TEST_F(Residents, TheMachineTurnsEachKindOfTicketIntoItsReward) {
    const Ref<ItemTokenMachine> machine = Place("token_machine")->Get<ItemTokenMachine>();
    // A first try with empty hands has to be refused.
    Deal();
    EXPECT_TRUE(Said("object/token_machine_fail"));
    // Each ticket with the beginning of the name its reward must have. The levels range from -1 to
    // 9, and all of them must still give something. The skin ticket comes out as itself.
    const std::pair<const char*, const char*> rewards[] = {{"token_weapon_none_5", "weapon_"}, {"token_material_none_9", "material_"},
                                                           {"token_seed_none_-1", "plant_"},   {"token_blueprint_none_1", "blueprint_"},
                                                           {"token_equipment_none_1", "wi_"},  {"token_skin_none_1", "token_skin_none_1"}};
    for (const auto& [ticket, reward] : rewards) {
        SCOPED_TRACE(ticket);
        // He leaves the machine before he takes the next ticket, so that each round begins with a
        // new approach.
        WalkTo(far_away);
        Hold(ticket);
        Approach();
        Press();
        // The ticket is gone at the press, and the weapon he had before is back in his hand.
        EXPECT_EQ(hero->GetHoldingWeaponName(), "weapon_000");
        // After 1.45 seconds there must be nothing to take yet. At 2.05 the reward lies in the
        // container and is what he would pick up.
        Run(1.45);
        EXPECT_FALSE(hero->in_item());
        Run(.6);
        const Ref<Object> offered = machine->itemContainer->Child(0);
        ASSERT_TRUE(offered);
        EXPECT_TRUE(offered->name.starts_with(reward)) << offered->name;
        EXPECT_TRUE(hero->CompareItem(offered));
        EXPECT_TRUE(machine->isWorking());
        // Stands for taking the reward. The machine counts as working until its container is
        // empty, and is free within half a second after that.
        Destroy(offered);
        Run(.5);
        EXPECT_FALSE(machine->isWorking());
        EXPECT_TRUE(ItemData::data().tokenTickets.empty());
    }
}

TEST_F(Residents, TheTrashCanCountsWhatItSwallows) {
    Place("trash_can");
    // Whichever way the weapon leaves his hand, it must not lie on the floor, and one weapon
    // counts once.
    Deal(), Deal();
    EXPECT_FALSE(hero->hand->front_weapon);
    EXPECT_TRUE(Lying<RGWeapon>().empty());
    EXPECT_EQ(StatisticData::data().GetEventCount("weapon_recycle"), 1);
}

TEST_F(Residents, TheMagicWellGivesOneSip) {
    Place("magic_well");
    Deal(), Deal();
    EXPECT_EQ(Label(), Talk::Words("object/magic_well_talk2"));
    EXPECT_EQ(run().GetAdditionAttribute(emRoleAttribute::ExtAddEnergy), 1);
}

TEST_F(Residents, TheMysteriousStatueGrowsDearerAndKeepsItsMindUntilTheRunEnds) {
    SetGems(5000);
    std::vector<int> prices, blessings;
    // With 0 bought today the price is 300 and with 2 it is 500, so 100 more each time. At that
    // rate 20 would make 2300, but the price stops at 1200.
    for (const int bought_today : {0, 2, 20}) {
        ItemData::data().TodayStatueTimes = bought_today;
        const int before = Gems();
        const Ref<Object> statue = Place("mysterious_statue");
        Deal(), Deal();
        prices.push_back(before - Gems());
        // Takes the blessing out of the run and leaves 0, so the next statue has to choose again.
        // It must arrive at the same one.
        blessings.push_back(std::exchange(run().statueIndex, 0));
        EXPECT_EQ(ItemData::data().TodayStatueTimes, bought_today + 1);
        Destroy(statue);
    }
    EXPECT_EQ(prices, (std::vector{300, 500, 1200}));
    EXPECT_NE(blessings[0], 0);
    EXPECT_EQ(blessings, std::vector(3, blessings[0]));
}

TEST_F(Residents, ThePostWaitsOnOneChannelForOneWeekAndIsCollectedOnce) {
    // A copy of the present time, taken before the lambda below overwrites the clock.
    const DateTime today = NetTime::Time();
    // Sets the channel and the clock for good, not just for the question. The last call therefore
    // decides in which week and on which channel the lines after it run.
    const auto waits = [](emChannel channel, DateTime now) {
        ChannelManager::Instance().Channel = channel;
        NetTime::Time() = now;
        return PostManUtil::GetValidReward() != nullptr;
    };
    // The edges of the week: a second before 17 May is too early and a second after midnight on 24
    // May is too late, while both midnights themselves count. OPPO gets nothing even in the middle
    // of it.
    EXPECT_FALSE(waits(emChannel::HuaWei, {2019, 5, 16, 23, 59, 59}));
    EXPECT_FALSE(waits(emChannel::HuaWei, {2019, 5, 24, 0, 0, 1}));
    EXPECT_FALSE(waits(emChannel::OPPO, {2019, 5, 20}));
    EXPECT_TRUE(waits(emChannel::HuaWei, {2019, 5, 24}));
    ASSERT_TRUE(waits(emChannel::HuaWei, {2019, 5, 17}));
    const int gems = Gems();
    PostManUtil::GetValidReward()->GetRewards(false);
    EXPECT_EQ(Gems(), gems + 1500);
    EXPECT_FALSE(PostManUtil::GetValidReward());
    // Called for what it sets and not for its answer: the channel and the clock go back.
    waits(emChannel::None, today);

    // A post that was never filled in. Collecting it must not mark it as collected.
    const PostInfo forgotten;
    forgotten.GetRewards(false);
    EXPECT_TRUE(forgotten.IsValid());
}

TEST_F(Residents, TheHireBoardShowsOnOneVisitInTenAndLeadsToTheMakers) {
    // Both the number of games and the seed decide. Seed 109 hides the board from a newcomer and
    // shows it after one game, and a negative seed has to work as well.
    for (const auto& [games, seed, shown] : {std::tuple{0, 109, false}, {1, 110, false}, {1, -205, true}, {1, 109, true}}) {
        PlayerSaveData::total_indexes = games;
        run().gameSeed = seed;
        const Ref<Object> board = Place("hire_board");
        EXPECT_EQ(board->Active(), shown) << seed;
        Destroy(board);
    }
    // The makers have to be there before the board is used, since it takes the hero to them. The
    // board appears because the last case of the loop is still in force.
    Put("hire_corner", {});
    Place("hire_board");
    Deal();
    EXPECT_LT(Distance(hero->Position(), FindOfType<RGDeveloperController>()->Position()), 8);
}

TEST_F(Residents, AMakerSaysHisLinesAndHasAGiftForWhoeverHealsHim) {
    const Ref<Object> maker = Place("developer_1"), panel = maker->Find("talk/panel");
    // Presses first and reads afterwards. A closed panel counts as an empty line, so the end of a
    // talk can be compared like any other line.
    const auto next_line = [&] { return Press(), panel->Active() ? panel->GetInChildren<Text>()->text : ""; };
    Approach();
    // The three lines come once. Two more presses show that he has nothing further to say before
    // he is healed.
    for (const char* line : {"hire/vosk_talk_0", "hire/vosk_talk_1", "hire/vosk_talk_2", "", ""}) EXPECT_EQ(next_line(), Talk::Words(line));
    maker->Get<RoleAttribute>()->RestoreHealth(1, false);
    EXPECT_EQ(next_line(), Talk::Words("hire/vosk_gift"));
    EXPECT_EQ(next_line(), "");
    EXPECT_TRUE(FindObject("material_skin_fragment_shop"));
    // The gift is given a single time.
    EXPECT_FALSE(maker->GetInChildren<HireTalkTrigger>()->giveGift());
    EXPECT_TRUE(maker->GetInChildren<HireTalkTrigger>()->GetTalk(0).starts_with("More violet"));

    // Locked beforehand, or a pet unlocked earlier would pass for the gift.
    DataUtil::SetPetUnlock(int(emPet::Bug), false);
    Put("developer_0", spot + Vec2{10, 0})->Get<RoleAttribute>()->RestoreHealth(1, false);
    Approach(spot + Vec2{10, 0});
    Press(2);
    EXPECT_TRUE(DataUtil::GetPetUnlock(int(emPet::Bug)));
    EXPECT_TRUE(StatisticData::data().GetAchievementRecordById(37).unlock);
    // Puts time back to its normal pace for whatever runs next.
    Time::SetScale(1);
}
