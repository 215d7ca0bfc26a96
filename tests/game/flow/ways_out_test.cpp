// Each way to play, left from each of its pages: by keys, by pad, and by closing the window. Some screen comes that answers, and it is
// the right one.
#include "lives.h"

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_modes.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/lobby_exit.h"
#include "game/modes/defence/base_stone.h"
#include "game/modes/defence/defence_window.h"
#include "game/modes/mode_gate.h"
#include "game/objects/state_item.h"
#include "game/run/game_process.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/screens/run/pause_window.h"
#include "game/screens/run/revive_windows.h"
#include "game/screens/run/statement.h"
#include "game/screens/title/title.h"

namespace {

// --- The ways in ---

void GoHome() {
    // Starts from the title. The room level and the gems are set before the hero room is entered,
    // so they are there when it loads.
    PlayerSaveData::room_level = 10;
    RGSaveManager::Inst()->AddGem(1000);
    BeginRun(), ChooseHero();
}
// A thing may need more than one press, so it tries up to three and stops once the exit is taken.
// If none works nothing is thrown here; the next step of the way fails when its scene doesn't
// come.
void Use(const Ref<RGStateItem>& gate) {
    for (int press = 0; press < 3 && !LobbyExit::Taken(); ++press) gate->ItemTrigger(Focus::OwnHero());
}
// The mode is a template argument so that each gate is a plain function without parameters, which
// the table can hold as a step.
template <emGameMode mode> void Gate() {
    GoHome();
    for (const Ref<ModeGate>& gate : FindAllOfType<ModeGate>())
        if (gate->mode == mode) return Use(gate);
    throw std::runtime_error("no such gate");
}
// Finds the thing by the name of its class. Because it takes an argument, the table wraps it in a
// lambda.
void UseThing(const char* kind) {
    GoHome();
    for (const Ref<RGStateItem>& thing : FindAllOfType<RGStateItem>())
        if (thing->Class().name == kind) return Use(thing);
    throw std::runtime_error("nothing leads there");
}
// Enters without a gate: the mode is set first, then saved, and only then does the run move on, so
// that what is saved already carries the mode.
void BossRush() {
    GoHome();
    BattleData::data().gameMode = emGameMode::BossRush;
    BattleData::data().SetCostBossrushTicket(false);
    LobbyExit::SaveForMode();
    RGGameProcess::Inst()->NextScene();
}
void ReadStory() { ComeTo("Scene_Plot_Defence"), Application::Run(8); }
void Tap() { PressAndWait("return"); }
// EnterLevel can't be used here, as it waits for Scene_Game, and the lesson has a scene of its
// own.
void TakeLesson() {
    ComeTo("Scene_Tutorial");
    if (!Soon([] { return Focus::OwnHero() && Focus::OwnHero()->awake; }, 25)) throw std::runtime_error("no pupil");
}
// The page exists before its button can be used, so both are awaited; a key pressed earlier could
// be lost.
void BreakStone() {
    FindOfType<DFMagicStone>()->MagicStoneBroken();
    if (!Soon([] { return FindOfType<FadingPage>() && FindOfType<FadingPage>()->btnPlot->Usable(); }, 25))
        throw std::runtime_error("no end");
}
void Sandbox() {
    UseThing("SBEnterGate");
    ComeTo("Scene_Game"), Application::Run(1);
    // This help must be closed before the editor gets any keys. It comes in each life that runs
    // this step, because the test empties the folder before.
    PressAndWait("escape");  // the help of the first visit
    EnterLevel();
}
void TryMapOut() {
    FindOfType<UIWindowSandbox>()->OnClick_Play();
    // The editor and the trial share the name Scene_Game. Without waiting for Loading in between,
    // EnterLevel could be content with the editor it has just left.
    ComeTo("Loading"), EnterLevel();
}
// With has_reborn set the hero isn't asked to get up, and the statement comes directly.
// BeAskedToGetUp leaves it unset to reach that question.
void Fall() {
    PlayerSaveData::has_reborn = true;
    Focus::OwnHero()->Dead({});
    ComeTo("Statements"), Application::Run(.5);
}
void BeAskedToGetUp() {
    Focus::OwnHero()->Dead({});
    if (!Soon([] { return bool(FindOfType<UIWindowReborn>()); }, 25)) throw std::runtime_error("nothing brings the hero back");
    Application::Run(1.1);
}

// --- The ways out ---

enum Hand { keys, pad };

// A pad button is held for a twentieth of a second so that some frame sees it down, and then
// released, with time for the screen to react.
void Press(Hand hand, const char* key, const char* button) {
    if (hand == keys) return PressAndWait(key);
    Input::PressPad(button, true);
    Application::Run(.05);
    Input::PressPad(button, false);
    Application::Run(.3);
}
// What he would do who only wants to get out: the pause, LEAVE, and YES wherever something is asked.
void LeaveByPause(Hand hand) {
    // The scene's name is taken now, before any key. Loading counts as having left too, since a
    // map that is tried out goes back to a scene of the same name.
    const auto left = [scene = Scene::Name()] { return Scene::Name() != scene || Scene::Loading(); };
    Press(hand, "escape", "Menu");
    Press(hand, "q", "BtnL");
    // Stops as soon as the scene is left: at the title the same key would go on with the saved
    // run.
    for (int question = 0; question < 2 && !left(); ++question) Press(hand, "e", "BtnR");
}
void GoOn(Hand hand) { Press(hand, "return", "Submit"); }
void GoOnTwice(Hand hand) { GoOn(hand), GoOn(hand); }
void GiveUp(Hand hand) { Press(hand, "escape", "Cancel"); }

// Scene_Game serves many modes, so there the mode is named instead, and the editor is told apart
// from a trial: "Sandbox, editor" against "Sandbox".
std::string Where() {
    if (Scene::Name() != "Scene_Game") return Scene::Name();
    const BattleData& run = BattleData::data();
    return NameOf(run.gameMode) + (run.IsSandboxEditing() ? ", editor" : "");
}

// --- The table ---

struct Page {
    const char* name;
    // The steps from the title to this page, run in order; the lambdas in the table capture
    // nothing and so fit as plain pointers.
    std::vector<void (*)()> way;
    void (*leave)(Hand);
    const char *leads_to, *later;  // the next screen; and where the next start leads who closes the window
    friend void PrintTo(const Page& page, std::ostream* out) { *out << page.name; }
};

// The two targets often differ. An arena left by the pause comes to its statement, but with the
// window closed it goes on as Endless. Once lost and its statement shown, the next start stays at
// the title; closed at the question, it still leads to the statement.
const Page pages[] = {
    {"arena", {Gate<emGameMode::Endless>, EnterLevel}, LeaveByPause, "Statements", "Endless"},
    {"arena_lost", {Gate<emGameMode::Endless>, EnterLevel, Fall}, GoOn, "Statements", "Title"},
    {"arena_asked", {Gate<emGameMode::Endless>, EnterLevel, BeAskedToGetUp}, GiveUp, "Statements", "Statements"},
    {"race", {Gate<emGameMode::RacingCar>, EnterLevel}, LeaveByPause, "Statements", "RacingCar"},
    {"race_lost", {Gate<emGameMode::RacingCar>, EnterLevel, Fall}, GoOnTwice, "HeroRoom", "Title"},
    {"match", {Gate<emGameMode::Soccer>, EnterLevel}, LeaveByPause, "Statements", "Soccer"},
    {"boss_rush", {BossRush, EnterLevel}, LeaveByPause, "Title", "BossRush"},
    {"defence_story", {Gate<emGameMode::Defence>, ReadStory}, GoOn, "Defence", "Defence"},
    {"defence", {Gate<emGameMode::Defence>, ReadStory, Tap, EnterLevel}, LeaveByPause, "Title", "Defence"},
    {"defence_ends", {Gate<emGameMode::Defence>, ReadStory, Tap, EnterLevel, BreakStone}, GoOn, "Statements", "Statements"},
    {"sandbox", {Sandbox}, LeaveByPause, "Title", "Sandbox, editor"},
    {"sandbox_tried_out", {Sandbox, TryMapOut}, LeaveByPause, "Sandbox, editor", "Sandbox, editor"},
    {"sandbox_lost", {Sandbox, TryMapOut, Fall}, GoOn, "Sandbox, editor", "Sandbox, editor"},
    {"training", {[] { UseThing("AdvanceToturialManager"); }, TakeLesson}, LeaveByPause, "Title", "Title"},
    {"first_steps", {[] { PressAndWait("return"); }, [] { ComeTo("Scene_Plot"); }, TakeLesson}, LeaveByPause, "Title", "Title"},
};

class WaysOut : public Lives, public testing::WithParamInterface<Page> {};

// Three rounds for each page: left by keys, left by pad, and cut off on the page itself, with one
// more start to see where that leads.
TEST_P(WaysOut, LeadToAScreenThatAnswers) {
    const Page& page = GetParam();
    const auto come_there = [&] {
        for (void (*step)() : page.way) step();
    };
    for (const Hand hand : {keys, pad}) {
        SCOPED_TRACE(hand == keys ? "by keys" : "by pad");
        EXPECT_EQ(Start([&] {
                      come_there();
                      page.leave(hand);
                      // A wrong screen doesn't throw here. After 15 seconds the place that was
                      // reached is returned, so the failure names it.
                      Soon([&] { return Where() == page.leads_to && !Scene::Loading(); }, 15);
                      Application::Run(1);
                      const std::string there = Where();
                      if (there != "Title") return there;
                      // The title must also answer: if it is still awake after the key, a remark
                      // is added to the text and the comparison fails.
                      Press(hand, "return", "Submit");
                      return there + (FindOfType<UITitle>() && FindOfType<UITitle>()->awake ? ", where keys are dead" : "");
                  }),
                  page.leads_to);
        // The next round begins as a new player; otherwise it would find the run or the statement
        // that this one left behind.
        std::filesystem::remove_all(folder);
    }
    ASSERT_EQ(Start([&] { return come_there(), std::string("there"); }), "there");
    EXPECT_EQ(Start([&] {
                  // A saved run is gone on with only if the title is still there. Otherwise the
                  // second that follows gives the title time to lead on by itself, as to the
                  // statement of a run that is over.
                  if (Scene::Name() == "Title" && PlayerSaveData::has_save_date) PressAndWait("e"), EnterLevel();
                  Application::Run(1);
                  return Where();
              }),
              page.later);
}

INSTANTIATE_TEST_SUITE_P(From, WaysOut, testing::ValuesIn(pages), [](const auto& each) { return std::string(each.param.name); });

}  // namespace
