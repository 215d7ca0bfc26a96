// One saved game through many lives. In each the monkey plays until the program is killed, between two frames or at some step of writing
// a file; the next one must find all that the player owned when the last whole frame ended, no less and no more. Most kills are aimed at
// the moments when something is paid.
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <climits>
#include <csignal>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <random>

#include "../real_server.h"
#include "engine/input/devices.h"
#include "engine/storage/frame_journal.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/io/json_util.h"
#include "game/objects/focus.h"
#include "game/objects/magic_stone.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/screens/run/statement_owed.h"
#include "game/sdk/bridge/bridge.h"
#include "game/sdk/bridge/bridge_window.h"
#include "game/sdk/bridge/order_book.h"
#include "game/sdk/purchases.h"
#include "game/startup/start.h"
#include "game/windows/window.h"
#include "game/with_store.h"
#include "player/player.h"

namespace {

using Json = nlohmann::json;

int Gems() { return RGSaveManager::Inst()->GetGem() + Preferences::GetInt("owed_gems"); }
int Runs() { return StatisticData::data().GetEventCount("game_total"); }

// All that things are paid with at home.
std::int64_t Purse() {
    std::int64_t sum = Gems();
    for (const auto& [name, count] : ItemData::data().materials) sum += count;
    return sum;
}

int Orders(TestOrder::State state) { return int(std::ranges::count(OrderBook::Load().orders, state, &TestOrder::state)); }

// As the program has it in mind, not as the files do.
Json Owned() {
    const Ref<RGSaveManager> saves = RGSaveManager::Inst();
    Json owned = {{"gems", Gems()},
                  {"room", int(PlayerSaveData::room_level)},
                  {"runs", Runs()},
                  {"items", Json::parse(JsonUtil::ToJson(ItemData::data()))}};
    for (const RGCharacterInfo& hero : saves->char_list) {
        owned["heroes"][hero.char_name] = {{"owned", hero.unlock}, {"level", hero.level}};
        for (const int skin : hero.skin_list) owned["heroes"][hero.char_name]["skins"].push_back(skin == 1);
    }
    for (const RGPetInfo& pet : saves->pet_list) owned["pets"].push_back(pet.unlock);
    const Json counted = Json::parse(JsonUtil::ToJson(StatisticData::data()));
    owned["mails"] = counted.at("alreadyGetEmails");
    for (const auto& [id, feat] : StatisticData::data().achieve_record)
        if (feat.unlock) owned["feats"][std::to_string(id)] = feat.got_award ? "paid" : "done";
    return owned;
}

std::string Place() { return Scene::Name() == "Scene_Game" ? NameOf(BattleData::data().gameMode) : Scene::Name(); }

bool InRun() {
    const BattleData& run = BattleData::data();
    return Scene::Name() == "Scene_Game" && GameUtil::IsSingleGame() && (run.IsNormalMode() || run.IsBossRushMode() || run.IsDefenceMode());
}

// Whether the run of the moment has a statement to come; none where it may be either.
std::optional<bool> StatementIsOwed() {
    const BattleData& run = BattleData::data();
    if (Scene::Loading() || Time::SceneNow() < .1 || GameUtil::IsMultiGame() || run.IsSandbox()) return std::nullopt;
    if (Scene::Name() == "Statements") return false;
    if (InRun()) return true;
    return std::nullopt;
}

// What outlasts a life.
struct Testament {
    char owned[1 << 20];  // as JSON
    char place[64];
    std::optional<bool> owed;
    std::optional<int> after_statement;  // gems, had the statement that it was writing been finished
    std::optional<int> after_order;      // gems, with those of an order that the store has accepted
    char complaint[1 << 14];
    bool while_writing, on_target;
};

enum Aim { anywhere, statement, purchase, checkout };
constexpr const char* aim_names[] = {"anywhere", "at a statement", "at a purchase", "at the checkout"};

struct Fate {
    int seed;
    double seconds;  // of play, before it takes aim
    Aim aim;
    int steps;     // of writing that it lives through, once the target is there ...
    double grace;  // ... unless so many seconds are over first: then it dies between two frames
};

template <std::size_t size> void Write(char (&to)[size], const std::string& text) { to[text.copy(to, size - 1)] = 0; }
void Complain(Testament& testament, const std::string& words) { Write(testament.complaint, testament.complaint + words + "\n"); }

void CheckInheritance(Testament& testament) {
    if (!*testament.owned) return;
    const Json last = Json::parse(testament.owned);
    for (const Json& change : Json::diff(last, Owned())) {
        const Json::json_pointer path(change["path"]);
        const bool had = change["op"] != "add";
        Complain(testament, path.to_string() + " was " + (had ? last[path].dump() : "nothing") + ", and is " +
                                change.value("value", Json("nothing")).dump());
    }
    const bool owed = PlayerSaveData::has_save_date || EndedRun::Last();
    if (testament.owed.value_or(owed) != owed) Complain(testament, owed ? "a run will be paid again" : "a run is lost");
}

// Left alone, the title hands over what is owed, delivers open orders, and leads to a statement that was cut short: each of them once.
void CheckSettling(Testament& testament) {
    const int gems = Gems(), runs = Runs();
    const bool ended = EndedRun::Last().has_value(), order_is_open = Orders(TestOrder::accepted) > 0;
    Application::Run(2);
    std::optional<int> due = testament.after_order;
    if (ended) due = testament.after_statement;
    if (!due && !ended && !order_is_open) due = gems;
    if (due && Gems() != *due) Complain(testament, "the title leaves " + std::to_string(Gems()) + " gems, not " + std::to_string(*due));
    if (Runs() != runs + ended) Complain(testament, "the title counts " + std::to_string(Runs() - runs) + " runs more");
    if (Orders(TestOrder::accepted) > 0) Complain(testament, "an order stays open");
    testament.after_statement = testament.after_order = std::nullopt;
}

// Watches the monkey, helps the target to come, and kills.
class Killer {
public:
    Killer(Fate fate, Testament& testament, CodePlayer& player) : fate(fate), testament(testament), player(player) {
        // What an order gave counts before its frame ends, or the store couldn't be told.
        Bridge::OnCall().Add([&testament](const std::string& call, const Bridge::Arguments&) {
            if (call == "confirmOrder") Write(testament.owned, Owned().dump());
        });
    }

    void Frame() {
        if (!ordered && (player.Play() || ErrorsLogged())) _exit(1);
        // Little is earned at the title: time spent there doesn't count.
        if (Scene::Name() == "Title" && Time::Real() < fate.seconds) fate.seconds += Time::RealDelta();
        if (Time::Real() >= fate.seconds) TakeAim();
        Application::Step();
        FrameJournal::each_step = nullptr;
    }

private:
    static constexpr double patience = 900;  // seconds; a target that hasn't come by then is given up

    void TakeAim() {
        if (!deadline && Time::Real() > fate.seconds + patience) fate.aim = anywhere;
        if (fate.aim == statement && !deadline) EndRun();
        if (fate.aim == checkout) Order();
        purse = Purse(), gems = Gems();
        const bool over = HasTarget() && Time::Real() >= *deadline;
        if (std::exchange(wrote, false) || over) Write(testament.owned, Owned().dump());
        Write(testament.place, Place());
        testament.owed = StatementIsOwed();
        if (over) Kill(false);
        FrameJournal::each_step = [this] {
            wrote = true;
            if (HasTarget() && --fate.steps == 0) Kill(true);
        };
    }

    bool HasTarget() {
        const bool there[] = {true, Scene::Name() == "Statements", Purse() < purse, tapped};
        if (!deadline && there[fate.aim]) deadline = Time::Real() + fate.grace, testament.on_target = fate.aim != anywhere;
        return deadline.has_value();
    }

    // The monkey takes its time over a run, and seldom wins one.
    void EndRun() {
        const Ref<RGController> hero = Focus::OwnHero();
        if (Time::Frame() % 600 || Scene::Loading() || !hero || !hero->awake || hero->dead || Time::Scale() == 0) return;
        if (Scene::Name() == "HeroRoom" && Time::Real() > fate.seconds + 90) hero->SetPosition(FindObject("/gate/way")->Position());
        if (!InRun()) return;
        const Ref<RGGameProcess> run = RGGameProcess::Inst();
        run->coin_value += 100;
        if (fate.seed % 3 || !BattleData::data().IsNormalMode()) return hero->Dead({});
        run->this_index = 16;
        Clone(ResourcesUtil::Load("magic_stone_green"), hero->Position())->Get<ObjectMagicStone>()->ItemTrigger(hero);
    }

    // The monkey rests meanwhile, so that the gems can be reckoned.
    void Order() {
        constexpr int pack = 800;
        if (!ordered) {
            if (Scene::Name() != "HeroRoom" || Scene::Loading() || Time::SceneNow() < 1 || RGUIWindow::AnyOpen()) return;
            Rest();
            if (Scene::Name() != "HeroRoom" || RGUIWindow::AnyOpen()) return;
            ordered = true, gems_before = Gems(), orders_before = Orders(TestOrder::confirmed);
            SDKManager::Inst()->BuyCoin(std::to_string(pack), {});
            Rest();
        }
        player.hands.Frame();
        if (const Ref<BridgeWindow> window = FindOfType<BridgeWindow>(); window && !tapped)
            for (const Ref<Button>& button : window->object()->GetAllInChildren<Button>())
                if (button->first) tapped = player.hands.Tap(button);
        if (Orders(TestOrder::accepted) + Orders(TestOrder::confirmed) > orders_before) testament.after_order = gems_before + pack;
    }
    void Rest() {
        ResetInput();
        Application::Run(1);
        wrote = true;
    }

    void Kill(bool while_writing) {
        if (while_writing && Scene::Name() == "Statements" && Gems() > gems && !EndedRun::Last()) testament.after_statement = Gems();
        testament.while_writing = while_writing;
        raise(SIGKILL);
    }

    Fate fate;
    Testament& testament;
    CodePlayer& player;
    std::optional<double> deadline;
    std::int64_t purse = 0;  // before this frame
    int gems = 0;            // likewise
    int gems_before = 0, orders_before = 0;
    bool wrote = true, ordered = false, tapped = false;
};

// Without a fate it only looks at what the last life has left.
[[noreturn]] void Live(const std::string& folder, std::optional<Fate> fate, Testament& testament) try {
    const WithStore there;
    CodePlayer player(60, fate && fate->seed % 2, {}, PlayedMode::Make("monkey"));
    Options options;
    options.headless = true;
    options.seed = fate ? fate->seed : 1;
    options.files = folder;
    options.scene = "Title";
    PrepareGame(options);
    Application::Start(options);
    CheckInheritance(testament);
    CheckSettling(testament);
    if (!fate) raise(SIGKILL);
    testament.on_target = false;
    for (Killer killer(*fate, testament, player);;) killer.Frame();
} catch (const std::exception& error) {
    Complain(testament, error.what());
    _exit(1);
}

int Setting(const char* name, int otherwise) { return std::getenv(name) ? std::atoi(std::getenv(name)) : otherwise; }

Fate DrawFate(std::mt19937& dice, int life, int longest) {
    static constexpr struct {
        Aim aim;
        int steps;       // at most
        double seconds;  // of grace, at most
    } turns[] = {{anywhere, 30, 40}, {statement, 24, 8}, {purchase, 16, 1}, {checkout, 24, .5}, {anywhere, 1, 0}};
    const auto& turn = turns[life % std::size(turns)];
    const auto share = [&] { return dice() % 1000 / 1000.; };
    Fate fate{int(dice() % 100000), 3 + share() * longest, turn.aim, 1 + int(share() * turn.steps), share() * turn.seconds};
    if (turn.aim == statement && life % 3 == 0) fate.steps = INT_MAX, fate.grace /= 4;  // it writes so much that no grace would run out
    return fate;
}

// ./monkey kills asks for more of them.
TEST(Kills, LoseNothingEarnedAndPayNothingTwice) {
    const std::string folder = (std::filesystem::temp_directory_path() / ("kills-" + std::to_string(getpid()))).string();
    std::filesystem::remove_all(folder);
    void* const shared = mmap(nullptr, sizeof(Testament), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(shared, MAP_FAILED);
    Testament& testament = *new (shared) Testament{};

    std::optional<RealServer> server;  // its clock is the real one, so that no two tries are quite alike
    if (Setting("SERVER", 0)) server.emplace();

    std::mt19937 dice(Setting("FIRST", 1));
    std::map<std::string, int> tally;
    std::string last_kill;
    const int kills = Setting("KILLS", 5), longest = Setting("SECONDS_A_LIFE", 40);
    for (int life = 0; life <= kills; ++life) {
        const std::optional<Fate> fate = life < kills ? DrawFate(dice, life, longest) : std::optional<Fate>();
        std::fflush(stdout);
        const pid_t program = fork();
        ASSERT_GE(program, 0);
        if (program == 0) Live(folder, fate, testament);
        int status = 0;
        waitpid(program, &status, 0);
        EXPECT_STREQ(testament.complaint, "") << "after " << last_kill;
        *testament.complaint = 0;
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "life " << life << " ended by itself, with " << status;
        if (life == kills) break;
        const std::string place = testament.place, aim = aim_names[testament.on_target ? fate->aim : anywhere];
        const std::string when = aim + (testament.while_writing ? ", while writing" : ", between frames");
        last_kill = "kill " + std::to_string(life + 1) + " in " + place + ", " + when;
        ++tally["in " + place], ++tally[when];
        if (testament.after_statement) ++tally["that cut a statement's first frame short"];
        if (testament.after_order) ++tally["with an accepted order"];
    }
    for (const auto& [kind, count] : tally) std::printf("Kills %s: %d\n", kind.c_str(), count);
    munmap(shared, sizeof(Testament));
    std::filesystem::remove_all(folder);
}

}  // namespace
