// Save files: kept, spoilt, old, and carried elsewhere.
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "lasting_data.h"

#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/foundation/io/crypt_util.h"

namespace {

// Each save file, and one number in it.
struct SaveFile {
    const char* name;
    const char* secret;
    bool masked;
    void (*write)(RGSaveManager&, int);
    int (*read)(RGSaveManager&);
    const char* older;  // what a version wrote that knew less
    int older_value;
};
const SaveFile save_files[] = {
    {"item_data.data", "save_item_password", false,
     [](RGSaveManager&, int n) {
         ItemData::data().bossrush_time = n;
         ItemData::Save();
     },
     [](RGSaveManager&) { return ItemData::data().bossrush_time; }, R"({"bossrush_time":6,"gone":1})", 6},
    {"statistic.data", "save_statistic_password", false,
     [](RGSaveManager&, int n) {
         StatisticData::data().maxDefenceWave = n;
         StatisticData::Save();
     },
     [](RGSaveManager&) { return StatisticData::data().maxDefenceWave; }, R"({"maxDefenceWave":6})", 6},
    {"task.data", "save_item_password", false,
     [](RGSaveManager&, int n) {
         TaskDatas::data().changeCount = n;
         TaskDatas::Save();
     },
     [](RGSaveManager&) { return TaskDatas::data().changeCount; }, R"({"changeCount":6})", 6},
    {"setting.data", "save_item_password", false,
     [](RGSaveManager&, int n) {
         SettingData::data().shakeLevel = n;
         SettingData::Save();
     },
     [](RGSaveManager&) { return SettingData::Load(), SettingData::data().shakeLevel; }, R"({"shakeLevel":6})", 6},
    {"game.data", "game_data_key", true, [](RGSaveManager& keeper, int n) { keeper.SetCurrentSkin(0, n); },
     [](RGSaveManager& keeper) {
         keeper.game_data = std::make_shared<UlvoGameData>();
         keeper.LoadGameData();
         return keeper.game_data->currentSkinDatas.contains(emHero::Knight) ? keeper.game_data->currentSkinDatas[emHero::Knight] : 0;
     },
     R"({"currentSkinDatas":{"Knight":6}})", 6},
};

TEST_F(LastingData, NoSaveFileIsEverLost) {
    for (const SaveFile& file : save_files) {
        SCOPED_TRACE(file.name);
        const std::string path = At(file.name), secret = BuildSettings::Text(file.secret);
        const auto encipher = [&](const std::string& text, const std::string& key) {
            return file.masked ? CryptUtil::EncryptXor(text, key) : CryptUtil::EncryptDES(text, key);
        };
        std::filesystem::remove(path);
        Restart();
        const int fresh = file.read(*keeper);  // absent

        file.write(*keeper, 5);
        Restart();
        EXPECT_EQ(file.read(*keeper), 5);
        const std::string good = *Files::Read(path);

        Files::Write(path, encipher(file.older, secret));
        Restart();
        EXPECT_EQ(file.read(*keeper), file.older_value);

        // Of those that can't be read, the second copy or a new record takes the place, and the old file stays beside it.
        std::vector<std::string> broken = {"", encipher(file.older, "another key")};
        for (std::size_t length = 1; length < good.size(); length += 1 + good.size() / 100) broken.push_back(good.substr(0, length));
        broken.push_back(good.substr(0, good.size() - 1));
        for (const std::string& bytes : broken) {
            for (const auto& entry : std::filesystem::directory_iterator(folder)) std::filesystem::remove(entry.path());
            Files::Write(path, bytes);
            Restart();
            EXPECT_EQ(file.read(*keeper), fresh) << bytes.size();
            file.write(*keeper, 4);
            Restart();
            EXPECT_EQ(file.read(*keeper), 4) << bytes.size();
            EXPECT_EQ(SetAside(file.name), 1) << bytes.size();
        }
    }
}

TEST_F(LastingData, KilledWhileSavingItGoesOnWithTheOldOrTheNew) {
    for (const SaveFile& file : save_files) file.write(*keeper, 1);
    std::vector<int> known(std::size(save_files), 1);
    for (int round = 0; round < 100; ++round) {
        const pid_t child = fork();
        if (child == 0) {
            for (int n = known[0];; ++n)
                for (const SaveFile& file : save_files) file.write(*keeper, n + 1);
        }
        usleep(500 + std::rand() % 6000);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        Restart();
        for (std::size_t i = 0; i < known.size(); ++i) {
            const int now = save_files[i].read(*keeper);
            ASSERT_GE(now, known[i]) << save_files[i].name << " in round " << round;
            known[i] = now;
        }
        ASSERT_LE(known[0] - known.back(), 1);
        for (int& value : known) value = known[0];
        for (const SaveFile& file : save_files) file.write(*keeper, known[0]);
    }
}

TEST_F(LastingData, TheSecondCopyOfTheInventoryHelps) {
    ItemData::data().AddMaterial("material_wood", 7);
    Restart();
    EXPECT_EQ(ItemData::data().GetMaterialCount("material_wood"), 7);  // and copies it
    const std::string copy = *Files::Read(At("item_data_backups.bytes"));
    Files::Write(At("item_data.data"), "broken");
    Restart();
    EXPECT_EQ(ItemData::data().GetMaterialCount("material_wood"), 7);
    EXPECT_EQ(*Files::Read(At("item_data.data")), "broken");
    ItemData::data().AddMaterial("material_wood", 1);
    EXPECT_EQ(*Files::Read(At("item_data_backups.bytes")), copy);
    Restart();
    EXPECT_EQ(ItemData::data().GetMaterialCount("material_wood"), 8);

    // Both broken: a new one begins, and both stay, also when the next start makes another copy.
    Files::Write(At("item_data.data"), "broken");
    Files::Write(At("item_data_backups.bytes"), "broken, too");
    for (int start = 0; start < 2; ++start) {
        Restart();
        EXPECT_EQ(ItemData::data().GetMaterialCount("material_wood"), 0);
    }
    int kept = 0;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) kept += Files::Read(entry.path().string()) == "broken, too";
    EXPECT_EQ(kept, 1);
}

TEST_F(LastingData, OlderStatisticsAreReadInTheirOwnForm) {
    Files::Write(At("statistic.data"),
                 CryptUtil::EncryptXor(R"({"event2Count":{"pass":3}})", BuildSettings::Text("save_statistic_password")));
    Restart();
    EXPECT_EQ(StatisticData::data().GetEventCount("pass"), 3);
    StatisticData::Save();
    Restart();
    EXPECT_EQ(StatisticData::data().GetEventCount("pass"), 3);
    EXPECT_EQ(SetAside("statistic.data"), 0);
}

TEST_F(LastingData, ARecordFromElsewhereCoversOurProgress) {
    keeper->Init();
    EXPECT_EQ(PlayerSaveData::last_play_version, 2060);
    EXPECT_EQ(PlayerSaveData::last_day_index, -3);
    EXPECT_TRUE(StatisticData::data().IsEventRecord("ac_email") && StatisticData::data().IsEventRecord("ac_email_update"));
    const std::string one = JsonUtil::ToJson(*UlvoGameData::CreateFromPlayerPref());
    EXPECT_EQ(JsonUtil::ToJson(*UlvoGameData::CreateFromPlayerPref()), one);
    EXPECT_NE(one.find(R"("itemData":null)"), one.npos);
    EXPECT_EQ(UlvoGameData::CreateFromPlayerPref()->certificates.size(), 6u);

    DataUtil::SetHeroUnlock(2, true);
    DataUtil::SetSkinUnlock(0, 1, true);
    PlayerSaveData::furniture_safe_level = 4;
    const auto other = JsonUtil::ParseJson<UlvoGameData>(one);
    other->gems = other->lastGems = 70;
    other->heroLevel[emHero::Knight] = 5;
    other->heroUnlock.erase(emHero::Mage);
    other->skinLock.erase(emHero::Knight);
    other->roomObjectLevel.erase(emRoomObject::Safe);
    other->usedPromotions = {"lanternspromoted", "unlock_debug_tool"};
    other->heroUnlock[emHero(40)] = true;

    other->CoverPlayerPrefSafely();
    EXPECT_TRUE(DataUtil::GetHeroUnlock(2) && DataUtil::GetSkinUnlock(0, 1));
    EXPECT_EQ(DataUtil::GetHeroLevel(0), 5);
    EXPECT_EQ(keeper->GetGem(), 0);

    // What lacks a whole table changes nothing.
    auto half = *other;
    half.petUnlock.clear();
    EXPECT_ANY_THROW(half.CoverPlayerPref());
    EXPECT_EQ(keeper->GetGem(), 0);

    other->CoverPlayerPref();
    EXPECT_EQ(keeper->GetGem(), 70);
    EXPECT_FALSE(DataUtil::GetHeroUnlock(2) || DataUtil::GetSkinUnlock(0, 1));
    EXPECT_EQ(PlayerSaveData::furniture_safe_level, 4);
    EXPECT_EQ(PlayerSaveData::GetInt("lanternspromoted"), 1);
    EXPECT_FALSE(PlayerSaveData::unlock_debug_tool || PlayerSaveData::HasKey("c40_unlock"));

    UlvoGameData mine, theirs;
    mine.skinLock[emHero::Knight] = {{0, 0}, {1, 0}};
    theirs.skinLock[emHero::Knight] = {{0, 5}, {1, 1}, {2, 3}};
    mine.Merge(&theirs);
    mine.Merge(nullptr);
    EXPECT_EQ(mine.skinLock[emHero::Knight], (OrderedMap<int, int>{{0, 0}, {1, 1}, {2, 3}}));
    UlvoGameData fresh;
    fresh.heroUnlock[emHero::Knight] = true;
    fresh.heroLevel[emHero::Knight] = 0;
    for (int i = 0; i < 5; ++i) fresh.roomObjectLevel[emRoomObject(i)] = 0;
    EXPECT_EQ(fresh.GetProgressScope(), 8000);
    fresh.heroLevel[emHero::Knight] = 9;
    EXPECT_EQ(fresh.GetProgressScope(), 7500);
}

TEST_F(LastingData, OlderVersionsAreBroughtUpToDate) {
    struct Case {
        int version, room, then;
    };
    for (const auto& [version, room, then] : {Case{0, 3, 5}, {1899, 6, 7}, {2049, 8, 9}, {2060, 8, 8}}) {
        Begin();
        PlayerSaveData::last_play_version = version;
        PlayerSaveData::room_level = room;
        keeper->UpdateVersion();
        EXPECT_EQ(PlayerSaveData::room_level, then) << version;
        EXPECT_EQ(PlayerSaveData::last_play_version, 2060);
    }
    Begin();
    PlayerSaveData::last_play_version = 2000;
    PlayerSaveData::gems = PlayerSaveData::var_gems = -5;
    ItemData::data().blueprints["blueprint_weapon_245"] = emBluePrintStatus::Researched;
    ItemData::data().materials["material_ticket_bossrush(Clone)"] = 2;
    keeper->UpdateVersion();
    EXPECT_EQ(keeper->GetGem(), 0);
    EXPECT_FALSE(ItemData::data().blueprints.contains("blueprint_weapon_245"));
    EXPECT_EQ(ItemData::data().GetMaterialCount("material_ticket_bossrush"), 2);
}

}  // namespace
