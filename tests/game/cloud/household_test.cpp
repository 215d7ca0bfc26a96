// Three devices, two players and one server: whatever they do, nothing goes that its owner hasn't read about. SEED and DEEDS in the
// environment draw another household.
#include <bit>
#include <nlohmann/json.hpp>
#include <random>

#include "device.h"
#include "game/cloud/save_counts.h"
#include "game/data/saves/data_util.h"
#include "game/foundation/io/json_util.h"
#include "played.h"

namespace {

// The first is also the default address of OnDevices. The test picks a player by index, 0 or 1.
const std::string players[] = {"ada@example.org", "bob@example.org"};

// What a save holds, as far as this household plays. Heroes are bits, and a map is known by its number.
Data Worth(const CloudSaveGameData& save) {
    unsigned heroes = 0;
    // Owned heroes 1 and 3 give 2 + 8 = 10. A hero that is listed but not owned shifts a zero and
    // adds nothing.
    for (const auto& [hero, owned] : save.gameData->heroUnlock) heroes |= unsigned(owned) << int(hero);
    const auto& maps = save.maps->maps;
    // Looks at the first object of the first map, and 0 stands for no map. Play draws ids from 1
    // to 1000, so a real map can't be taken for none.
    const int map = maps.empty() || maps[0].objectDatas.empty() ? 0 : maps[0].objectDatas[0].id;
    const auto& materials = save.itemData->materials;
    return {{"gems", save.gameData->gems},
            {"wins", RunsWon(*save.statisticData)},
            {"iron", materials.contains("material_iron") ? materials.at("material_iron") : 0},
            {"heroes", heroes},
            {"map", map}};
}

// What a question has to name.
std::vector<std::string> Losses(const Data& before, const Data& after) {
    // Going from 500 gems to 300 gives "gems (200)", word for word what the question must contain.
    // Gains and equal counts are left out.
    std::vector<std::string> losses;
    const auto lose = [&](const char* what, int count) {
        if (count > 0) losses.push_back(what + (" (" + std::to_string(count) + ")"));
    };
    const auto less = [&](const char* what) { return before[what].get<int>() - after[what].get<int>(); };
    lose("gems", less("gems"));
    lose("runs won", less("wins"));
    lose("materials", less("iron"));
    // A hero gained doesn't make up for one lost: from heroes 1 and 2 to heroes 0 and 1, the bits
    // 110 & ~011 leave 100, which is one loss.
    lose("heroes", std::popcount(before["heroes"].get<unsigned>() & ~after["heroes"].get<unsigned>()));
    // Another map in place of the old one counts as one loss, since the old one is gone. Where
    // there was none, nothing is lost.
    lose("maps", before["map"] != 0 && before["map"] != after["map"]);
    return losses;
}

class Household : public OnDevices {
protected:
    // The test's own account of a device, kept in the parent and compared with what the device
    // tells.
    struct Place {
        std::unique_ptr<LivingDevice> device;
        Data own;            // what lies there
        std::string owner;   // whose it is; empty: nobody's yet
        std::string player;  // who has logged in
    };

    // What a device tells after each errand.
    static std::string Tell(const std::string& question = {}) {
        const CloudSaveAgent& agent = *Page()->agent;
        return Data{{"own", Worth(*CloudSaveGameData::CreateFromPlayerPref())},
                    {"cloud", agent.loadedGameData ? Worth(*agent.loadedGameData) : Data()},
                    {"known", agent.hasFetchData},
                    {"uploads", Part("btn_save_root")->ActiveSelf()},
                    {"downloads", Part("btn_load_root")->ActiveSelf()},
                    {"question", question},
                    {"message", Message()}}
            .dump();
    }
    // The seed arrives as text, and the same seed throws the same dice. Gems are spent only if
    // there are enough, and iron only from 10 up, so neither falls below zero.
    static std::string Play(const std::string& drawn) {
        std::mt19937 dice(std::stoul(drawn));
        if (PlayerSaveData::first_in_room == 0) PlayAWhile();
        const int gems = int(dice() % 3000);
        if (dice() % 2)
            RGSaveManager::Inst()->AddGem(gems);
        else if (RGSaveManager::Inst()->GetGem() >= gems)
            RGSaveManager::Inst()->ConsumeGem(gems);
        if (dice() % 3 == 0) StatisticData::data().AddEventCount("pass", 1, true);
        if (dice() % 2) ItemData::data().AddMaterial("material_iron", 5);
        if (dice() % 3 == 0 && ItemData::data().GetMaterialCount("material_iron") > 9) ItemData::data().ConsumeMaterial("material_iron", 9);
        if (dice() % 4 == 0) DataUtil::SetHeroUnlock(int(dice() % 15), true);
        if (dice() % 4 == 0) {
            SandboxMaps::data().GetMapData(0).objectDatas = {{.id = int(dice() % 1000) + 1, .datas = {}}};
            SandboxMaps::Save(false);
        }
        return Tell();
    }
    static std::string Open(const std::string& player) {
        OpenPage();
        // A device may still be logged in from an earlier visit. If that was the other player, it
        // logs out and opens the page again, and the account window then leads to the login below.
        if (!Seen(Part("window_account")) && CloudSaveUtil::email != player) LogOut(), OpenPage();
        if (Seen(Part("window_account"))) LogIn(player);
        EXPECT_TRUE(Eventually([] { return Page()->agent->hasFetchData; })) << player << ": " << Message();
        return Tell();
    }
    static std::string Close(const std::string&) { return Press("escape"), Tell(); }

    // Answers whatever is asked, and tells the last question to which it has said yes.
    static std::string AnswerAll(const std::string& how) {
        std::string agreed;
        while (const Ref<UIWindowDialog> dialog = TopDialog()) {
            EXPECT_TRUE(dialog->Find("btn_cancel")->Active()) << Question();
            if (how == "yes") agreed = Question();
            if (how == "escape")
                Press("escape");
            else
                Answer(how == "yes");
        }
        return Tell(agreed);
    }
    static std::string UploadFrom(const std::string& how) { return Touch("btn_save_root"), AnswerAll(how); }
    static std::string DownloadTo(const std::string& how) { return Touch("btn_load_root"), AnswerAll(how); }

    // Each loss must be named with its exact count. A question that names more than that still
    // passes.
    static void ExpectNamed(const Data& told, const Data& before, const Data& after) {
        const std::string question = told["question"];
        for (const std::string& loss : Losses(before, after)) EXPECT_NE(question.find(loss), question.npos) << loss << " in " << question;
    }
    // Text that is no number counts as 0, as atoi has it.
    static int Given(const char* name, int otherwise) {
        const char* text = std::getenv(name);
        return text ? std::atoi(text) : otherwise;
    }
};

// The prefix keeps it out of ordinary runs: GoogleTest runs it only when asked for disabled tests.
TEST_F(Household, DISABLED_LosesNothingThatItHasNotReadAbout) {
    // Declared before the places, so it outlives the devices that talk to it.
    RealServer server;
    std::map<std::string, Data> held;  // by player
    Place places[3];
    std::mt19937 dice(unsigned(Given("SEED", 1)));
    std::map<std::string, int> done;
    // The number comes from the place's position in the array, so a copy of a place would get a
    // wrong name.
    const auto name = [&](const Place& place) { return "device" + std::to_string(&place - places); };
    for (Place& place : places) place.device = Keep(name(place));
    // An account takes three new devices a day, and needs them all.
    for (int player = 0; player < 2; ++player)
        places[player].device->Do(
            [](const std::string& address) {
                OpenPage();
                Join(address);
                return Close("");
            },
            players[player]);

    for (int deed = 0, deeds = Given("DEEDS", 300); deed < deeds && !HasFailure(); ++deed) {
        Place& place = places[dice() % 3];
        // Seven in eight answers are "yes", and the rest are split between "no" and "escape".
        const std::string how = dice() % 8 ? "yes" : dice() % 2 ? "no" : "escape";
        SCOPED_TRACE(std::to_string(deed) + " on " + name(place) + ", " + how);
        const auto ask = [&](LivingDevice::Errand errand, const std::string& with) {
            const std::string answer = place.device->Do(errand, with);
            return answer.empty() ? throw std::runtime_error("a device has ended") : JsonUtil::ParseData(answer);
        };
        if (place.player.empty()) {
            if (dice() % 2) {
                place.own = ask(Play, std::to_string(dice()))["own"];
                continue;
            }
            // The old process must have saved and ended before a new one starts on the same
            // folder, hence the reset first.
            if (dice() % 6 == 0) place.device.reset(), place.device = Keep(name(place));
            // The comparison gives 1 for one throw in four, so the second player comes less often.
            place.player = players[dice() % 4 == 0];
            const Data told = ask(Open, place.player);
            place.own = told["own"];
            EXPECT_EQ(told["cloud"], held[place.player]) << "the page shows what the cloud holds";
            continue;
        }
        // Asks what the page shows before the deed. Another device may have uploaded since, so
        // this can differ from what the server holds.
        const Data shown = ask([](const std::string&) { return Tell(); }, "");
        // A reference into the map, so that assigning to it below changes what the test believes
        // the server holds. For a player without a save it is null.
        Data& cloud = held[place.player];
        // Progress that belongs to the other player may not go up, even when the answer is "yes".
        const bool mine = place.owner.empty() || place.owner == place.player;
        const int drawn = dice() % 8;
        if (drawn < 3 && shown["uploads"]) {
            const Data told = ask(UploadFrom, how);
            const bool uploaded = how == "yes" && mine;
            if (uploaded) {
                EXPECT_EQ(told["message"], "Your progress is in the cloud.");
                // The losses are measured against what the server really holds, not against what
                // the page showed. If the page was behind, the last question agreed to has to name
                // them.
                if (!cloud.is_null()) ExpectNamed(told, cloud, place.own);
                // Has to come before the next line, which overwrites the cloud that it compares
                // with.
                done[shown["cloud"] == cloud ? "uploads" : "uploads after a second question"]++;
                cloud = place.own, place.owner = place.player;
            }
            EXPECT_EQ(told["own"], place.own);
        } else if (drawn < 4 && shown["downloads"]) {
            const Data told = ask(DownloadTo, how);
            if (how == "yes") {
                ExpectNamed(told, place.own, told["own"]);
                // With nothing in the cloud, the download button starts a new game instead. Its
                // content isn't checked, but the question must still name what is given up, and
                // the device then belongs to nobody.
                const bool new_game = cloud.is_null();
                EXPECT_TRUE(new_game || told["own"] == cloud) << "it brings what the cloud holds: " << told["own"] << cloud;
                done[new_game ? "new games" : "downloads"]++;
                place.own = told["own"], place.owner = new_game ? "" : place.player;
            } else
                EXPECT_EQ(told["own"], place.own);
        } else if (drawn == 4 || !shown["uploads"])
            ask(Close, ""), place.player.clear();
    }
    // Shows how often each kind of deed took place, so that a run which missed one can be told
    // from a thorough one.
    for (const auto& [what, count] : done) std::printf("%s: %d\n", what.c_str(), count);
}

}  // namespace
