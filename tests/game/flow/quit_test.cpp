/*
 * Plays a run up to a chosen screen, ends the process there, and checks in later processes on the
 * same folder what was kept and what was paid. Small steps are chained into ways, and a table
 * pairs each way with what the next start must find and what the account must hold in the end.
 * Each life runs in a fork made by Start, so only the files and the returned text outlive it.
 * Steps throw when their screen doesn't come, and that message then takes the place of the
 * expected text. The other tests use the same steps for repeated tries, giving up at the title,
 * the first lesson and talents.
 */
#include "lives.h"

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/dungeon/transfer_gate.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/buff_bar.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/objects/magic_stone.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/screens/run/pause_window.h"
#include "game/screens/run/revive_windows.h"
#include "game/screens/title/title.h"
#include "game/windows/dialog.h"

namespace {

// --- What a player does. Each waits until the next screen is there. ---

void WalkThroughPortal() {
    // The key is held until the scene changes and released before anything else is awaited, so
    // that it isn't still down in the level. Soon's answer is ignored here: if the walk failed,
    // ComeTo throws.
    Focus::OwnHero()->SetPosition({0, 0});
    Input::PressKey("w", true);
    Soon([] { return Scene::Name() != "HeroRoom"; }, 25);
    Input::PressKey("w", false);
    ComeTo("Loading");
}
// Writes straight into the live run: 100 coins, 20 kills, 3 iron. They are kept only once the
// level is left: killed right after this, the run goes on at level 1 with 0 coins, but after
// LeaveLevel at level 2 with 100.
void Earn() {
    const Ref<RGGameProcess> run = RGGameProcess::Inst();
    run->coin_value += 100, run->kill_count += 20;
    run->finds.got_pickable.push_back({emItemType::Material, "material_iron", 3});
}
// Puts a gate where the hero stands and triggers it by hand, so no level has to be played through
// to its end.
void LeaveLevel() {
    const Ref<Object> gate = Clone(ResourcesUtil::Load("transfer_gate"), Focus::OwnHero()->Position());
    gate->Get<RGTransferGate>()->ItemTrigger(Focus::OwnHero());
    ComeTo("Loading");
}
// Works only where a talent is offered, and throws otherwise. The sums in the table are fixed, so
// the choice must not change them: with ExpertGem at index 2 it takes slot 1, with anything else
// there slot 2.
void TakeTalent() {
    const Ref<UIBuffBar> talents = FindOfType<UIBuffBar>();
    if (!Soon([&] { return talents->can_click; }, 25)) throw std::runtime_error("no talent was offered");
    Application::Run(1.1);
    const int slot = talents->buff_index[2] == int(emBuff::ExpertGem) ? 1 : 2;  // that one would add to the gems
    for (int k = 0; k < 2; ++k) talents->buff_grid->Child(slot)->Get<Button>()->Click(), Application::Run(.5);  // looks, and takes
}
// Waits just a tenth of a second, so that a life can end between the death and the window that
// offers to revive. SeeReviveWindow is the step that waits for that window.
void Fall() {
    Focus::OwnHero()->Dead({});
    Application::Run(.1);
}
void SeeReviveWindow() {
    if (!Soon([] { return bool(FindOfType<UIWindowReborn>()); }, 25)) throw std::runtime_error("nothing brings the hero back");
    Application::Run(1.1);
}
// Ends a resumed run. Whether a talent comes first depends on where the run was quit: before the
// choice it is offered again, after it not, so this asks instead of expecting one.
void FallInNextLevel() {
    ComeTo("Loading");
    if (UIBuffBar::NeedAddBuff()) TakeTalent();
    EnterLevel(), Fall();
}
void GiveUp() { PressAndWait("escape"); }
// Waits before the key, not just after it, since it often follows a screen that has only just
// come.
void Tap() { Application::Run(.5), PressAndWait("return"); }
void GoOn() { PressAndWait("e"); }
// The index is set to 16 before the stone is triggered, and the run is then saved as one at level
// 16. With the same 100 coins and 3 iron it pays 810 gems, where a fall in level 2 pays 110.
void LightStone() {
    RGGameProcess::Inst()->this_index = 16;
    Clone(ResourcesUtil::Load("magic_stone_green"), Focus::OwnHero()->Position())->Get<ObjectMagicStone>()->ItemTrigger(Focus::OwnHero());
    Application::Run(1);
}

// --- The road, screen by screen, and what must be there after quitting at each ---

using Way = std::vector<void (*)()>;
// The left way is taken by value, so the shared ways below stay as they are when a longer one is
// built from them.
Way operator+(Way a, const Way& b) { return a.insert(a.end(), b.begin(), b.end()), a; }

// Each way is the one before it and a few steps more, so a change to an early one changes all that
// are built on it. They are filled in order at program start and must stay above the table, which
// copies them.
const Way in_hero_room = {BeginRun}, chosen = in_hero_room + Way{ChooseHero}, to_first = chosen + Way{WalkThroughPortal},
          first = to_first + Way{EnterLevel, Earn}, to_second = first + Way{LeaveLevel}, learnt = to_second + Way{TakeTalent},
          second = learnt + Way{EnterLevel}, fallen = second + Way{Fall}, asked = fallen + Way{SeeReviveWindow},
          statement = asked + Way{GiveUp, [] { ComeTo("Statements"); }};

// One row of the table. Values left out at the end of a row take the defaults, one run and none
// won; rows that quit before a run begins must therefore write their 0 runs.
struct Moment {
    const char* name;
    Way way;
    // The order matters: the test uses this value as an index into its list of offers.
    enum { nothing, goes_on, is_over } then;  // what the next start finds
    int level, coins;                         // where it goes on, and with how much
    int gems, iron;                           // what the player owns in the end, however often they quit
    int runs = 1, won = 0;
    // Found by GoogleTest through the argument's type, so a failure shows the row's name and not
    // its bytes.
    friend void PrintTo(const Moment& moment, std::ostream* out) { *out << moment.name; }
};

// Neighbouring rows differ by one step, which shows where something is saved. After the fall the
// next start finds the run over; once the statement has been shown it finds nothing, yet the 110
// gems are there. With a reborn_card the same fall goes on at level 2.
const Moment moments[] = {
    {"title", {}, Moment::nothing, 0, 0, 0, 0, 0},
    {"hero_room", in_hero_room, Moment::nothing, 0, 0, 0, 0, 0},
    {"hero_chosen", chosen, Moment::nothing, 0, 0, 0, 0, 0},
    {"on_the_way_down", to_first, Moment::goes_on, 1, 0, 0, 0},
    {"first_level", first, Moment::goes_on, 1, 0, 0, 0},
    {"talent_offered", to_second, Moment::goes_on, 2, 100, 110, 3},
    {"talent_taken", learnt, Moment::goes_on, 2, 100, 110, 3},
    {"second_level", second, Moment::goes_on, 2, 100, 110, 3},
    {"paused", second + Way{[] { PressAndWait("escape"); }}, Moment::goes_on, 2, 100, 110, 3},
    {"left_for_the_title", second + Way{[] { PressAndWait("escape"), PressAndWait("q"), ComeTo("Title"); }}, Moment::goes_on, 2, 100, 110,
     3},
    {"left_and_gone_on", second + Way{[] { PressAndWait("escape"), PressAndWait("q"), ComeTo("Title"), GoOn(), EnterLevel(); }},
     Moment::goes_on, 2, 100, 110, 3},
    {"fallen", fallen, Moment::is_over, 0, 0, 110, 3},
    {"asked_to_get_up", asked, Moment::is_over, 0, 0, 110, 3},
    {"got_up", second + Way{[] { PlayerSaveData::reborn_card = 1; }, Fall, SeeReviveWindow, [] { PressAndWait("e"); }}, Moment::goes_on, 2,
     100, 110, 3},
    {"gave_up", asked + Way{[] { FindOfType<UIWindowReborn>()->CloseBtnClick(), Application::Step(); }}, Moment::is_over, 0, 0, 110, 3},
    {"statement", statement, Moment::nothing, 0, 0, 110, 3},
    {"statement_counts", statement + Way{Tap}, Moment::nothing, 0, 0, 110, 3},
    {"back_home", statement + Way{Tap, Tap, [] { ComeTo("HeroRoom"); }}, Moment::nothing, 0, 0, 110, 3},
    {"stone_lit", second + Way{LightStone}, Moment::goes_on, 16, 100, 810, 3, 1, 1},
    {"won", second + Way{LightStone, [] { ComeTo("Statements"); }}, Moment::nothing, 0, 0, 810, 3, 1, 1},
};

// Lives is already a testing::Test, so only the parameter interface is added; TestWithParam would
// bring in a second Test base.
class Quitting : public Lives, public testing::WithParamInterface<Moment> {};

// Told as text, because a string is all that comes back from a life through the pipe.
std::string Owns() {
    const StatisticData& counted = StatisticData::data();
    return std::to_string(RGSaveManager::Inst()->GetGem()) + " gems, " +
           std::to_string(ItemData::data().GetMaterialCount("material_iron")) + " iron, " +
           std::to_string(counted.GetEventCount("game_total")) + " runs, " + std::to_string(counted.GetEventCount("pass")) + " won";
}
// Where the title leads by itself, or offers to go on.
std::string Offers() {
    // A title that isn't awake is on its way to the statement by itself, so that is awaited before
    // the scene is judged.
    if (Scene::Name() == "Title" && !FindOfType<UITitle>()->awake) ComeTo("Statements");
    return Scene::Name() == "Statements" ? "is over" : PlayerSaveData::has_save_date ? "goes on" : "nothing";
}

// Four lives on one folder. The first quits at the moment, the second tells what it finds and
// brings a resumed run to its end, and the third and fourth must both own the same. Paying again
// at a further start would show in the fourth.
TEST_P(Quitting, LosesNothingAndPaysOnce) {
    const Moment& moment = GetParam();
    ASSERT_EQ(Start([&] {
                  for (void (*step)() : moment.way) step();
                  return std::string("done");
              }),
              "done");

    const char* offers[] = {"nothing", "goes on", "is over"};
    const std::string expected = std::to_string(moment.gems) + " gems, " + std::to_string(moment.iron) + " iron, " +
                                 std::to_string(moment.runs) + " runs, " + std::to_string(moment.won) + " won";
    const std::string where = moment.then == Moment::goes_on
                                  ? ", at level " + std::to_string(moment.level) + " with " + std::to_string(moment.coins)
                                  : std::string();
    EXPECT_EQ(Start([&] {
                  std::string told = Offers();
                  if (told == "goes on") {
                      GoOn();
                      const Ref<RGGameProcess> run = RGGameProcess::Inst();
                      told += ", at level " + std::to_string(run->this_index) + " with " + std::to_string(run->coin_value);
                      // A run at 16 has its stone lit and is won without more play, so it must not
                      // be made to fall.
                      if (run->this_index < 16) FallInNextLevel();
                  }
                  return told;
              }),
              offers[moment.then] + where);
    // Whatever went on has now come to its end: its statement comes, once.
    for (int again = 0; again < 2; ++again)
        EXPECT_EQ(Start([&] {
                      // Taps the statement away if there is one. In the second round there must be
                      // none left to pay, and the sums stay as they were.
                      if (Offers() == "is over") Tap();
                      return Owns() + ", " + (PlayerSaveData::has_save_date ? "goes on" : "nothing");
                  }),
                  expected + ", nothing")
            << "start " << again + 3;
}

// What each try finds is the player's only if it leads on, or ends the run.
TEST_F(Lives, ARunGoesOnAsOftenAsItsHeroIsAlive) {
    // The iron is already the player's once the first level is left, while gems and the counted
    // run come only when the run is over.
    ASSERT_EQ(Start([] {
                  for (void (*step)() : second) step();
                  return Owns();
              }),
              "0 gems, 3 iron, 0 runs, 0 won");
    // Each try resumes the same saved level, earns 100 coins and 3 iron more, and ends in its own
    // way.
    const auto try_again = [](void (*end)()) {
        return [end] {
            GoOn(), EnterLevel(), Earn(), end();
            return Owns();
        };
    };
    const auto leave = [] { PressAndWait("escape"), PressAndWait("q"), ComeTo("Title"); };
    // The plus turns each lambda into a plain function pointer; without it the list would hold
    // different types and not compile. Two tries are cut off and one leaves for the title, and
    // none of their 9 iron is kept.
    for (void (*end)() : {+[] {}, +leave, +[] {}}) EXPECT_EQ(Start(try_again(end)), "0 gems, 3 iron, 0 runs, 0 won");
    Start(try_again(Fall));
    // The deadly try counts: 3 iron from the first level and 3 from this try make 6, with nothing
    // from the three before it. The offer is read before the tap, which leaves the statement.
    EXPECT_EQ(Start([] {
                  const std::string told = Offers();
                  Tap();
                  return told + ", " + Owns();
              }),
              "is over, 170 gems, 6 iron, 1 runs, 0 won");
}

// The level is still there for a moment, with all that smoulders in it.
TEST_F(Lives, WhoeverHasTakenThePortalCantFallBehindIt) {
    EXPECT_EQ(Start([] {
                  for (void (*step)() : first) step();
                  const Ref<RGController> hero = Focus::OwnHero();
                  Clone(ResourcesUtil::Load("transfer_gate"), hero->Position())->Get<RGTransferGate>()->ItemTrigger(hero);
                  // Struck after the gate is taken but before Loading is awaited, so the blow
                  // lands while the old level still stands. The run must reach the next level all
                  // the same.
                  hero->GetHurt(1000, {});
                  ComeTo("Loading"), TakeTalent(), EnterLevel();
                  return std::string(PlayerSaveData::has_save_date ? "goes on" : "is over");
              }),
              "goes on");
}

TEST_F(Lives, ARunThatIsGivenUpAtTheTitleIsPaid) {
    // The folder is emptied at each call, since SetUp does it only once for a test and the three
    // runs must not add up. If the first life fails, the second one's text shows it.
    const auto give_up = [this](const Way& way, const char* button) {
        std::filesystem::remove_all(folder);
        Start([&] {
            for (void (*step)() : way) step();
            return std::string("is closed");
        });
        return Start([&] {
            FindOfType<UITitle>()->Find(button)->Get<Button>()->Click(), Application::Run(.5);
            FindOfType<UIWindowDialog>()->OnClickConfirm(), ComeTo("Statements"), Application::Run(.5);
            for (int tap = 0; tap < 20 && Scene::Name() == "Statements"; ++tap) Tap();  // a won one shows its certificate before
            Application::Run(3);
            return Scene::Name() + ", " + Owns();
        });
    };
    EXPECT_EQ(give_up(second, "button_bar/btn_new_game"), "HeroRoom, 110 gems, 3 iron, 1 runs, 0 won");
    EXPECT_EQ(give_up(second, "button_bar/btn_multiplayer"), "Title, 110 gems, 3 iron, 1 runs, 0 won");
    EXPECT_EQ(give_up(second + Way{LightStone}, "button_bar/btn_new_game"), "HeroRoom, 810 gems, 3 iron, 1 runs, 1 won");
}

TEST_F(Lives, TheFirstLessonIsOfferedUntilItIsOver) {
    // The number of pages isn't fixed here: it taps until the plot has gone, twenty times at most,
    // and ComeTo then tells whether the lesson came.
    const auto learn = [] {
        PressAndWait("return"), ComeTo("Scene_Plot");
        for (int page = 0; page < 20 && Scene::Name() == "Scene_Plot"; ++page) Tap(), Application::Run(1);
        ComeTo("Scene_Tutorial");
        return std::string("learns");
    };
    EXPECT_EQ(Start(learn), "learns");
    EXPECT_EQ(Start([&] {
                  learn();
                  World::Quit(), Application::Stop();  // he closes its window
                  return std::string("has quit");
              }),
              "has quit");
    // Being killed in the lesson or closing the window leaves it open, so the plot comes again at
    // the next start. Leaving by the pause ends it, and after that the same key leads to the hero
    // room.
    EXPECT_EQ(Start([&] {
                  learn();
                  PressAndWait("escape"), PressAndWait("q"), PressAndWait("e"), ComeTo("Title");
                  return std::string("has left");
              }),
              "has left");
    EXPECT_EQ(Start([] {
                  PressAndWait("return"), ComeTo("HeroRoom");
                  return std::string("is home");
              }),
              "is home");
}

// With one more place, as after the Scholar's bitters, talents come sooner: but not twice before one level.
TEST_F(Lives, ATalentThatWasTakenIsNotOfferedAgain) {
    // The extra place is added before the level is left, so that it counts for the talent offered
    // on the way to the second.
    const Way way = first + Way{[] { ++BattleData::data().buffCount; }, LeaveLevel, TakeTalent};
    const auto talents = [] { return std::to_string(BattleData::data().buffs.size()); };
    ASSERT_EQ(Start([&] {
                  for (void (*step)() : way) step();
                  return talents();
              }),
              "1");
    // No talent is taken before EnterLevel, so an offer repeated on resuming would keep the level
    // from coming. The talent from the first life is still there, and the next gate adds the
    // second.
    EXPECT_EQ(Start([&] {
                  GoOn(), EnterLevel();
                  const std::string before = talents();
                  LeaveLevel(), TakeTalent();
                  return before + ", then " + talents();
              }),
              "1, then 2");
}

// GoogleTest builds the test names from these, so they must be unique and hold only letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(At, Quitting, testing::ValuesIn(moments), [](const auto& each) { return std::string(each.param.name); });

}  // namespace
