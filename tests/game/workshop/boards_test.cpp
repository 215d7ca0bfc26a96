/*
 * Drives the small windows of the workshop much as a player would, by triggering objects in the
 * room, tapping controls and pressing keys, and then reads the saved data or the shown words to
 * see what came of it. Most tests first write the data and then open the window, since its
 * contents are expected to follow from that data. Waits between the steps give a window time to
 * open or close before the next tap. The last test needs no room at all and checks the picture
 * cutting on raw pixels.
 */
#include "engine/graphics/texture.h"
#include "game/data/saves/data_util.h"
#include "game/data/tables/item_info.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/lobby/machines/tickets.h"
#include "game/lobby/machines/token_machine.h"
#include "game/screens/home/hero_buttons.h"
#include "game/windows/dialog.h"
#include "game/workshop/chest_window.h"
#include "game/workshop/share_windows.h"
#include "game/workshop/statistics_window.h"
#include "game/workshop/task_window.h"
#include "workshop.h"

class AtTheBoards : public InTheWorkshop {
protected:
    // Goes through the object in the room and not straight to the window, so the board must be
    // active before this is called. The wait lets the window open before it is looked up.
    static Ref<UITask> Board() {
        FindObject("/room/objects/task/board")->Get<ItemInterface>()->ItemTrigger(Hero());
        Application::Run(.6);
        return FindOfType<UITask>();
    }
};

TEST_F(AtTheBoards, AChallengeIsAcceptedAndAWantedPaperNeverCancelsIt) {
    Enter();
    FindObject("/room")->Find("objects/task")->SetActive(true);  // as in a house that has grown
    Application::Step();
    TaskDatas& day = TaskDatas::data();
    // Two filled places and three empty ones: the empty ones must get no paper, hence the count of
    // 2 below.
    day.tasks = {day.GetRandomTask(emTask::Challenge, false), day.GetRandomTask(emTask::Enemy, false), {}, {}, {}};
    // Deliberately past the goal, 12 of 10, so that the paper has to cap what it shows at
    // "(10/10)".
    day.tasks[1]->count = 12, day.tasks[1]->total = 10;
    Ref<UITask> board = Board();
    EXPECT_EQ(board->object()->GetAllInChildren<PaperTask>().size(), 2u);
    Tap(board->Find("content/task_panel/challenge"));
    Tap(board->Find("content/full_image/btn_accept"));
    EXPECT_TRUE(day.currentTask && !board->awake);
    EXPECT_EQ(BattleData::data().factors.size(), day.tasks[0]->battleFactors.size());

    // Accepting has closed the first board, so a new one is opened to see the same challenge as an
    // accepted one.
    board = Board();
    // Both kinds of task are shown on this one paper. The challenge turns its cancel button on,
    // and the wanted task opened next has to turn it off again.
    const Ref<Object> paper = board->Find("content/full_image");
    Tap(board->Find("content/task_panel/challenge"));
    EXPECT_TRUE(paper->Find("btn_cancel")->Active());
    Press("escape");
    Tap(board->Find("content/task_panel/wanted_1"));
    EXPECT_FALSE(paper->Find("btn_cancel")->Active());
    EXPECT_TRUE(Words(paper->Find("content/enemy/text")).ends_with("(10/10)"));
    Tap(paper->Find("btn_delete"));
    Tap(FindOfType<UIWindowDialog>()->Find("btn_confirm"));
    // Drops the data in memory, so the check below reads what was saved: the deleted wanted task
    // stays away and the accepted challenge is still current.
    TaskDatas::ResetData();
    EXPECT_TRUE(!TaskDatas::data().tasks[1] && TaskDatas::data().currentTask);
}

TEST_F(AtTheBoards, TheRecordsAddUpWinsKillsAndWeapons) {
    Enter();
    StatisticData& records = StatisticData::data();
    // The row for passes adds both kinds, 2 + 3 = 5.
    records.event2Count[RGGameConst::PASS_BOSSRUSH_NORMAL] = 2, records.event2Count[RGGameConst::PASS_BOSSRUSH_DZT] = 3;
    // Kept as seconds in a string: 3725 is 1 hour (3600), 2 minutes (120) and 5 seconds, shown as
    // 01:02:05.
    records.passInfo[RGGameConst::PASS_BOSSRUSH_FAST_TIME] = "3725";
    // Enemies are summed by kills, 40 + 2 = 42, while weapons are counted by kind: 1 and 9 finds
    // still make only 2.
    records.object2ObtainTime = {{"enemy_snail", 40}, {"enemy_heron", 2}, {"weapon_001", 1}, {"weapon_025", 9}};
    const Ref<Object> rows = Show<UIWindowStatistics>("window_statistics", 1)->Find("bg/battleRoot/plane/verticle_layout");
    EXPECT_EQ(Words(rows->Find("pair_bossrush_pass/value")), "5");
    EXPECT_EQ(Words(rows->Find("pair_bossrush_fast/value")), "01:02:05");
    EXPECT_EQ(Words(rows->Find("pair_enemy_total/value")), "42");
    EXPECT_TRUE(Words(Show<UIWindowStatistics>("window_statistics", 0)->Find("bg/weaponRoot/plane/text")).starts_with("2/"));
}

TEST_F(AtTheBoards, TheChestListsWhatIsHeldAndHandsOutATicket) {
    Enter();
    Own().materials = {{"material_wood", 3}, {"material_iron", 0}};
    Own().tokenTickets = {{"token_seed_none_1", 2}};
    Hold(ItemData::GemName, 10);
    const Ref<UIMaterialChest> chest = Show<UIMaterialChest>("window_chest");
    // Only the wood gets a row. Iron stands at 0, and the gems held are not listed here either.
    EXPECT_EQ(Rows(chest)->GetAllInChildren<Toggle>().size(), 1u);
    Application::Run(.3);
    Press("q");  // round to the last tab
    Tap(Rows(chest)->Find("token_seed_none_1"));
    EXPECT_TRUE(chest->isTicket);
    // Leaves the tab of tickets and comes back to it, which has to drop the choice made before.
    Press("e"), Press("q");
    EXPECT_FALSE(chest->isTicket);
    Tap(Rows(chest)->Find("token_seed_none_1"));
    Tap(chest->Find("ticket_group/confirm"));
    // A second confirmation right after the tap must not take another ticket: 2 held, 1 left.
    chest->OnClickConfirm();
    EXPECT_EQ(GunTokenTicket::CountLeft("token_seed_none_1"), 1);
    EXPECT_TRUE(Hero()->object()->GetInChildren<GunTokenTicket>());
}

TEST_F(AtTheBoards, TheTokenMachineTakesAChosenTicketOnceAndGivesItsReward) {
    Enter();
    Own().tokenTickets = {{"token_seed_none_1", 2}};
    const Ref<ItemTokenMachine> machine = FindOfType<ItemTokenMachine>(true);
    machine->object()->SetActive(true);
    Application::Run(.1);
    machine->ItemTrigger(Hero());
    Application::Run(.4);
    const Ref<UITokenTicket> window = FindOfType<UITokenTicket>();
    Tap(Rows(window)->Find("token_seed_none_1"));
    Tap(window->Find("ticket_group/confirm"));
    // Confirmed twice here as well, and again only one of the two tickets may go.
    window->OnClickConfirm();
    Application::Run(2);
    EXPECT_EQ(Own().tokenTickets["token_seed_none_1"], 1);
    // Stops the test here if there is no reward, because the next line reads the first child.
    ASSERT_EQ(machine->itemContainer->ChildCount(), 1);
    EXPECT_EQ(ItemInfo::GetPickableType(machine->itemContainer->Child(0)->name), emItemType::Seed);
    EXPECT_FALSE(FindOfType<GunTokenTicket>()) << "the ticket itself is used up";
}

TEST_F(AtTheBoards, SharingThePosterUnlocksTheRangersSkin) {
    Start("HeroRoom");
    Destroy(FindObject("/Canvas/ui_teaching"));
    // With the hero already owned, what remains to be unlocked is the skin that one step to the
    // side brings up.
    RGSaveManager::Inst()->char_list[1].unlock = true;
    Choice()->GetChoice(1, false);
    Application::Run(.3);
    Choice()->BtnConfirm();
    Choice()->OnDirection(1);
    Choice()->ui_mask_down->BtnLevelUp();
    Application::Run(.4);
    Tap(FindOfType<UIWindowShareUnlockSkin>()->Find("btn_share"));
    EXPECT_TRUE(DataUtil::GetSkinUnlock(1, 1));
    EXPECT_EQ(DismissGains(), 1);
}

TEST(SharedPicture, ACodeThatIsTooLargeIsClipped) {
    // Four bytes to a pixel: a black picture of 128 by 72 with alpha 0, and a white code of 90 by
    // 90, which is taller than the whole picture.
    const Texture::Pixels black(4 * 128 * 72, 0), white(4 * 90 * 90, 255);
    const Sprite code = Sprite::Make("code", {"code", MakeTexture(90, 90, white.data()), {0, 0, 90, 90}, {}, {}, {}, {}});
    const std::shared_ptr<Texture> strip = UIWindowShareUnlockSkin::CutOut(*MakeTexture(128, 72, black.data()), code);
    ASSERT_EQ(strip->width, 40);
    const Texture::Pixels pixels = strip->Read();
    // The strip is 40 wide and 72 high, and the code leaves 29 columns and 3 rows free. That makes
    // 11 * 69 = 759 white pixels, with three bytes of 255 in each, 2277 in all.
    EXPECT_EQ(std::count(pixels.begin(), pixels.end(), 255), 3 * (40 - 29) * (72 - 3));
}
