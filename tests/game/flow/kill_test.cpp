// One saved game through many lives. In each the monkey plays until the program is killed, between two frames or at some step of writing
// a file; the next one must find all that the player owned when the last whole frame ended, no less and no more.
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <random>

#include "engine/storage/frame_journal.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/run/game_process.h"
#include "game/foundation/run/game_util.h"
#include "game/screens/run/statement_owed.h"
#include "game/start.h"
#include "player/player.h"

namespace {

using Json = nlohmann::json;

// As the program has it in mind, not as the files do.
Json Owned() {
    const Ref<RGSaveManager> saves = RGSaveManager::Inst();
    Json owned = {{"gems", saves->GetGem() + Preferences::GetInt("owed_gems")},
                  {"room", int(PlayerSaveData::room_level)},
                  {"runs", StatisticData::data().GetEventCount("game_total")},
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

// Whether the run of the moment has a statement to come; none where it may be either.
std::optional<bool> StatementIsOwed() {
    const BattleData& run = BattleData::data();
    if (Scene::Loading() || Time::SceneNow() < .1 || GameUtil::IsMultiGame() || run.IsSandbox()) return std::nullopt;
    if (Scene::Name() == "Statements") return false;
    if (Scene::Name() == "Scene_Game" && (run.IsNormalMode() || run.IsBossRushMode() || run.IsDefenceMode())) return true;
    return std::nullopt;
}

// What outlasts a life.
struct Testament {
    char owned[1 << 20];  // as JSON
    char place[64];
    std::optional<bool> owed;
    char complaint[1 << 14];
    bool while_writing;
};

struct Fate {
    int seed;
    double seconds;  // of play, at least
    int steps;       // of writing that it lives through after them; 0: it dies between two frames
    bool waits = true;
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

[[noreturn]] void Live(const std::string& folder, Fate fate, Testament& testament) try {
    Options options;
    options.headless = true;
    options.seed = fate.seed;
    options.files = folder;
    options.scene = "Title";
    PrepareGame(options);
    Application::Start(options);
    CheckInheritance(testament);

    CodePlayer player(60, fate.seed % 2, {}, PlayedMode::Make("monkey"));
    bool wrote = true;
    while (!player.Play() && !ErrorsLogged()) {
        // Little is earned at the title: time spent there doesn't count.
        if (Scene::Name() == "Title" && Time::Real() < fate.seconds && fate.waits) fate.seconds += Time::RealDelta();
        if (Time::Real() >= fate.seconds) {
            testament.while_writing = fate.steps > 0 && Time::Real() < fate.seconds + 40;
            if (std::exchange(wrote, false) || !testament.while_writing) Write(testament.owned, Owned().dump());
            Write(testament.place, Place());
            testament.owed = StatementIsOwed();
            if (!testament.while_writing) raise(SIGKILL);
            FrameJournal::each_step = [&] {
                wrote = true;
                if (--fate.steps == 0) raise(SIGKILL);
            };
        }
        Application::Step();
        FrameJournal::each_step = nullptr;
    }
    _exit(1);
} catch (const std::exception& error) {
    Complain(testament, error.what());
    _exit(1);
}

int Setting(const char* name, int otherwise) { return std::getenv(name) ? std::atoi(std::getenv(name)) : otherwise; }

// ./monkey kills asks for more of them.
TEST(Kills, LoseNothingEarnedAndPayNothingTwice) {
    const std::string folder = (std::filesystem::temp_directory_path() / ("kills-" + std::to_string(getpid()))).string();
    std::filesystem::remove_all(folder);
    void* const shared = mmap(nullptr, sizeof(Testament), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(shared, MAP_FAILED);
    Testament& testament = *new (shared) Testament{};

    std::mt19937 dice(Setting("FIRST", 1));
    std::map<std::string, int> places;
    std::string last_kill;
    const int kills = Setting("KILLS", 4), longest = Setting("SECONDS_A_LIFE", 40);
    for (int life = 0; life <= kills; ++life) {
        Fate fate{int(dice() % 100000), 2 + dice() % (longest * 60) / 60., dice() % 3 ? 1 + int(dice() % 30) : 0};
        if (life == kills) fate = {1, 1, 0, false};  // it only looks at what the last one left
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
        const std::string place = testament.place;
        last_kill = "kill " + std::to_string(life + 1) + " in " + place + (testament.while_writing ? ", while writing" : "");
        ++places[place], places["(while writing)"] += testament.while_writing;
    }
    for (const auto& [place, count] : places) std::printf("Kills: %s %d\n", place.c_str(), count);
    munmap(shared, sizeof(Testament));
    std::filesystem::remove_all(folder);
}

}  // namespace
