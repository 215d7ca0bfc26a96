// Save files: kept, spoilt, old, and carried elsewhere.
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <nlohmann/json.hpp>
#include <random>

#include "lasting_data.h"

#include "engine/storage/disk.h"
#include "engine/storage/keeping.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/saved_record.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"

namespace {

// Each save file, and one number in it.
struct SaveFile {
    const char* name;
    // The name of the setting that holds the key, looked up with BuildSettings::Text, and not the
    // key itself.
    const char* secret;
    // Picks the cipher: EncryptXor if true, EncryptDES if false.
    bool masked;
    // Sets the number and saves at once, so a Restart right afterwards must find it on disk.
    void (*write)(RGSaveManager&, int);
    // Goes through the game's own loading. After a Restart nothing is left in memory, so the
    // number comes from the file or from a new record.
    int (*read)(RGSaveManager&);
    const char* older;  // what a version wrote that knew less
    int older_value;
};
// The order counts: KilledWhileSavingItGoesOnWithTheOldOrTheNew writes from first to last and
// compares the two ends.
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
         // Settings are loaded by an explicit call, here as in Restart, where the three records
         // above are reset and then read on first use.
         SettingData::data().shakeLevel = n;
         SettingData::Save();
     },
     [](RGSaveManager&) { return SettingData::Load(), SettingData::data().shakeLevel; }, R"({"shakeLevel":6})", 6},
    {"game.data", "game_data_key", true, [](RGSaveManager& keeper, int n) { keeper.SetCurrentSkin(0, n); },
     [](RGSaveManager& keeper) {
         // This record belongs to the keeper, and Restart doesn't touch it. An empty one has to be
         // put in first, or the number still in memory would pass for a loaded one.
         keeper.game_data = std::make_shared<UlvoGameData>();
         keeper.LoadGameData();
         // A hero without an entry counts as 0; asking with contains first keeps the lookup from
         // adding one.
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
        // What a record gives without any file. The unreadable files further down must lead to the
        // same number.
        const int fresh = file.read(*keeper);  // absent

        file.write(*keeper, 5);
        Restart();
        EXPECT_EQ(file.read(*keeper), 5);
        const std::string good = *Files::Read(path);

        // The older text carries 6, not the 5 just saved, so a leftover of the earlier save would
        // be noticed.
        Files::Write(path, encipher(file.older, secret));
        Restart();
        EXPECT_EQ(file.read(*keeper), file.older_value);

        // Of those that can't be read, the second copy or a new record takes the place, and the old file stays beside it.
        std::vector<std::string> broken = {"", encipher(file.older, "another key")};
        // Cuts the file at up to about a hundred lengths, whatever its size: 1000 bytes give steps
        // of 11, so 1, 12, 23 and so on.
        for (std::size_t length = 1; length < good.size(); length += 1 + good.size() / 100) broken.push_back(good.substr(0, length));
        // The loop may step over the cut that lacks just the last byte, so it is added by hand.
        broken.push_back(good.substr(0, good.size() - 1));
        for (const std::string& bytes : broken) {
            // Emptying the folder removes the second copy, which would otherwise rescue the
            // record, and the files set aside in the last round, which would spoil the count
            // below.
            for (const auto& entry : std::filesystem::directory_iterator(folder)) std::filesystem::remove(entry.path());
            Files::Write(path, bytes);
            Restart();
            EXPECT_EQ(file.read(*keeper), fresh) << bytes.size();
            // Reads the flag and clears it in one go, so that each round has to raise it anew.
            EXPECT_TRUE(std::exchange(SavedFile::tells_of_loss, false)) << "no good copy has taken its place";
            file.write(*keeper, 4);
            Restart();
            EXPECT_EQ(file.read(*keeper), 4) << bytes.size();
            // Exactly one: the unreadable file was set aside, and saving the 4 has neither removed
            // it nor added another.
            EXPECT_EQ(SetAside(file.name), 1) << bytes.size();
        }
    }
}

TEST_F(LastingData, KilledWhileSavingItGoesOnWithTheOldOrTheNew) {
    // Every file needs a good first state, or the first kill would have nothing to fall back on.
    for (const SaveFile& file : save_files) file.write(*keeper, 1);
    std::vector<int> known(std::size(save_files), 1);
    for (int round = 0; round < 100; ++round) {
        const pid_t child = fork();
        // The child saves ever higher numbers to all files in table order until it is killed. It
        // works on its own copy of the memory, so the parent learns of its progress only from the
        // files.
        if (child == 0) {
            for (int n = known[0];; ++n)
                for (const SaveFile& file : save_files) file.write(*keeper, n + 1);
        }
        // Between .5 and 6.5 milliseconds, so that the kill falls on different points of a save.
        usleep(500 + std::rand() % 6000);
        kill(child, SIGKILL);
        // The child must be gone before its files are read; a last write could still change them
        // otherwise.
        waitpid(child, nullptr, 0);
        Restart();
        for (std::size_t i = 0; i < known.size(); ++i) {
            const int now = save_files[i].read(*keeper);
            // A file may hold the number from before the kill or a newer one, but never fall
            // behind what was already seen.
            ASSERT_GE(now, known[i]) << save_files[i].name << " in round " << round;
            known[i] = now;
        }
        // Killed after the first file got 42, the child leaves the last one at 41. A bigger gap
        // would mean that a finished save was lost.
        ASSERT_LE(known[0] - known.back(), 1);
        // Brings all files back to one number, since the next child counts on from the first
        // file's.
        for (int& value : known) value = known[0];
        for (const SaveFile& file : save_files) file.write(*keeper, known[0]);
    }
}

TEST_F(LastingData, TheInventorysBackupIsAskedLast) {
    ItemData::data().AddMaterial("material_wood", 7);
    Restart();
    // This first read after a restart is also what makes the backup file.
    EXPECT_EQ(ItemData::data().GetMaterialCount("material_wood"), 7);  // and copies it
    const std::string copy = *Files::Read(At("item_data_backups.bytes"));
    ItemData::data().AddMaterial("material_wood", 2);
    // Disk::Write spoils the main file alone. Its second copy holds 7 + 2 = 9, while the backup
    // still says 7, so the result tells which one was asked.
    Disk::Write(At("item_data.data"), "broken");
    Restart();
    EXPECT_EQ(ItemData::data().GetMaterialCount("material_wood"), 9);  // as of the last save, like everything else
    Files::Write(At("item_data.data"), "broken");                      // and its second copy
    Restart();
    EXPECT_EQ(ItemData::data().GetMaterialCount("material_wood"), 7);
    // Loading from the backup leaves the broken file as it is until something is saved.
    EXPECT_EQ(*Files::Read(At("item_data.data")), "broken");
    ItemData::data().AddMaterial("material_wood", 1);
    // Saving 7 + 1 = 8 goes to the main file; the backup keeps the bytes of the last good start.
    EXPECT_EQ(*Files::Read(At("item_data_backups.bytes")), copy);
    Restart();
    EXPECT_EQ(ItemData::data().GetMaterialCount("material_wood"), 8);

    // All broken: a new one begins, and they stay, also when the next start makes another backup.
    Files::Write(At("item_data.data"), "broken");  // and its second copy
    Files::Write(At("item_data_backups.bytes"), "broken, too");
    // The second start finds the new record's files, and must not lose the broken backup while
    // making another.
    for (int start = 0; start < 2; ++start) {
        Restart();
        EXPECT_EQ(ItemData::data().GetMaterialCount("material_wood"), 0);
    }
    int kept = 0;
    // Looks for the bytes under whatever name they were kept.
    for (const auto& entry : std::filesystem::directory_iterator(folder)) kept += Files::Read(entry.path().string()) == "broken, too";
    EXPECT_EQ(kept, 1);
}

// One accident after the other, each to a game that has just spent 400 gems on a hero.
TEST_F(LastingData, AThousandAccidentsLeaveEverythingOfOneMoment) {
    // Brings preferences and save files to one common moment: gems and the hero's unlocking in the
    // one, the number in the others.
    const auto play = [&](int gems, bool mage, int number) {
        PlayerSaveData::gems = PlayerSaveData::last_gems = gems;
        PlayerSaveData::SetBool("c2_unlock", mage);
        Preferences::Save();
        for (const SaveFile& file : save_files) file.write(*keeper, number);
        Restart();
    };
    // Three moments in a row, so that a copy one save behind would give itself away with 500 gems
    // or an 8.
    play(900, false, 7);
    play(500, false, 8);
    play(100, true, 9);
    // Beside the folder and not inside it, because each accident begins by deleting the folder and
    // copying this one back.
    const std::filesystem::path pristine = folder + "-pristine";
    std::filesystem::remove_all(pristine);
    std::filesystem::copy(folder, pristine);
    std::vector<std::string> names = {"preferences.json"};
    for (const SaveFile& file : save_files) names.push_back(file.name);

    // The same seed gives the same thousand accidents on each run, so a failure can be repeated.
    std::mt19937 dice(5);
    // Counts for each file how often the second copy had to step in.
    std::map<std::string, int> from_copy;
    for (int accident = 0; accident < 1000; ++accident) {
        std::filesystem::remove_all(folder);
        std::filesystem::copy(pristine, folder);
        const std::string &name = names[dice() % names.size()], &other = names[dice() % names.size()];
        std::string bytes = *Files::Read(At(name));
        // The damage starts inside the file and is clipped to its end: at byte 150 of 200 it
        // covers at most 50 bytes.
        const std::size_t at = dice() % bytes.size(), length = std::min<std::size_t>(bytes.size() - at, 16 + dice() % 500);
        const char* const kinds[] = {"cut", "holes", "noise", "swapped", "gone"};
        const int kind = int(dice() % 5);
        SCOPED_TRACE(name + " " + kinds[kind] + " at " + std::to_string(at) + (kind == 3 ? " with " + other : ""));
        if (kind == 0) bytes.resize(at);
        if (kind == 1) bytes.replace(at, length, length, '\0');
        if (kind == 2)
            for (std::size_t i = at; i < at + length; ++i) bytes[i] = char(dice());
        if (kind == 3) {
            // The two files trade contents, each readable by itself but under the wrong name. If
            // both draws named the same file, the trade changes nothing.
            std::filesystem::rename(At(other), At("aside"));
            Disk::Write(At(other), bytes);
            bytes = *Files::Read(At("aside"));
        }
        // Only the main file is hit; the second copy has to survive for the checks below to hold.
        kind == 4 ? std::filesystem::remove(At(name)) : Disk::Write(At(name), bytes);

        // Restart doesn't reload the preferences, so they need a call of their own.
        Preferences::Reload();
        Restart();
        ASSERT_EQ(PlayerSaveData::gems, 100);
        ASSERT_TRUE(PlayerSaveData::GetBool("c2_unlock"));
        from_copy["preferences.json"] += WherePreferencesCameFrom() == PreferencesSource::second_copy;
        for (const SaveFile& file : save_files) {
            // One flag serves all files, so it is cleared before each read to tell which file was
            // damaged.
            SavedFile::tells_of_damage = false;
            const int value = file.read(*keeper);
            ASSERT_EQ(value, 9) << file.name;
            from_copy[file.name] += SavedFile::tells_of_damage;
        }
    }
    std::filesystem::remove_all(pristine);
    // With six names each file is drawn about 167 times. More than 50 rescues apiece show that the
    // accidents did real harm and the copies were really used.
    for (const std::string& name : names) EXPECT_GT(from_copy[name], 50) << name;
}

// Of a later version, each file names something that isn't known yet.
TEST_F(LastingData, ALaterVersionsNamesCostOnlyTheirEntries) {
    struct Later {
        const char *name, *secret, *json;
        // True if the known entries were loaded and the unknown ones left out.
        std::function<bool()> kept;
    };
    const Later files[] = {
        {"item_data.data", "save_item_password",
         R"({"materials":{"material_wood":7},"blueprints":{"blueprint_weapon_026":"Got","blueprint_weapon_027":"Borrowed"},)"
         R"("roomDecorateCurSkinDic":{"ItemChandelier":1,"PetFood":1}})",
         [] {
             // One of two blueprints and one of two decorations remain, and the wood keeps its
             // full count.
             const ItemData& items = ItemData::data();
             return items.GetMaterialCount("material_wood") == 7 && items.blueprints.size() == 1 &&
                    items.roomDecorateCurSkinDic.size() == 1;
         }},
        {"statistic.data", "save_statistic_password",
         R"({"event2Count":{"pass":3},"object2PassLevel":{"Knight0":"Badass","pet1":"Nightmare"},)"
         R"("_pass_history_list":[{"game_mode":"Regatta","character":1},{"game_mode":"Normal","character":2}]})",
         [] {
             // The entry with the unknown mode is dropped from the history, so the second one,
             // with character 2, moves up to place 0.
             const StatisticData& done = StatisticData::data();
             return done.GetEventCount("pass") == 3 && done.object2PassLevel.size() == 1 && done.pass_history_list().at(0).character == 2;
         }},
        {"task.data", "save_item_password",
         R"({"tasks":[null,{"type":"Escort","enemyId":"moth"},{"type":"Enemy","enemyId":"enemy_moth","total":5}],"changeCount":2})",
         [] {
             // Here the places stay: the task of unknown type becomes an empty one at 1, and the
             // good task is still found at 2.
             const TaskDatas& tasks = TaskDatas::data();
             return tasks.changeCount == 2 && !tasks.tasks.at(1) && tasks.tasks.at(2) && tasks.tasks.at(2)->total == 5;
         }},
        {"game.data", "game_data_key", R"({"currentRoomDecorate":"Carnival","currentSkinDatas":{"Knight":6,"Juggler":2}})",
         [this] {
             keeper->game_data = std::make_shared<UlvoGameData>();
             keeper->LoadGameData();
             return keeper->game_data->currentSkinDatas.size() == 1 && keeper->game_data->currentSkinDatas[emHero::Knight] == 6;
         }},
    };
    for (const SaveFile& file : save_files) file.write(*keeper, 5), file.write(*keeper, 4);  // older copies that nobody should take
    for (const Later& file : files) {
        SCOPED_TRACE(file.name);
        const std::string secret = BuildSettings::Text(file.secret);
        const std::string bytes =
            std::string(file.name) == "game.data" ? CryptUtil::EncryptXor(file.json, secret) : CryptUtil::EncryptDES(file.json, secret);
        // The second copy still holds the older, readable 4. A loader that took unknown names for
        // damage would fall back on it, and kept would fail.
        Disk::Write(At(file.name), bytes);
        Restart();
        EXPECT_TRUE(file.kept());
        // This save writes only what the game knows, so the later version's bytes must live on in
        // the file set aside, unchanged to the last byte.
        for (const SaveFile& save : save_files)
            if (std::string(save.name) == file.name) save.write(*keeper, 4);
        EXPECT_EQ(SetAside(file.name), 1) << "it is kept as it was";
        EXPECT_EQ(Files::Read(At(file.name) + ".broken"), bytes);
    }
}

TEST_F(LastingData, WithoutAnyPreferencesTheMergedProgressComesBack) {
    keeper->Init();
    keeper->AddGem(700);
    DataUtil::SetHeroUnlock(int(emHero::Mage), true);
    // The druid is never unlocked in the preferences; only this note in the inventory can bring
    // him back.
    ItemData::data().AddRestoreInfos("druid");
    keeper->SaveGameData();
    Preferences::Save();
    // Both the preferences and their copy are cut short, which leaves the merged record as the
    // only source.
    for (const char* name : {"preferences.json", "preferences.json.copy"}) Disk::Write(At(name), "{\"gems\": 9");
    // The first start restores the progress and the second reads it from the preferences saved
    // below. Restoring must not add up: still 700 gems, not 1400.
    for (int start = 0; start < 2; ++start) {
        Preferences::Reload();
        Restart();
        World::Clear();
        keeper = Object::Make("save_manager")->Add<RGSaveManager>();
        keeper->Init();
        EXPECT_EQ(keeper->GetGem(), 700);
        EXPECT_TRUE(DataUtil::GetHeroUnlock(int(emHero::Mage)) && DataUtil::GetHeroUnlock(int(emHero::Druid)));
        // The counterpart: a hero who was never unlocked must not come along.
        EXPECT_FALSE(DataUtil::GetHeroUnlock(int(emHero::Assassin)));
        Preferences::Save();
    }
}

TEST_F(LastingData, OlderStatisticsAreReadInTheirOwnForm) {
    Files::Write(At("statistic.data"),
                 CryptUtil::EncryptXor(R"({"event2Count":{"pass":3}})", BuildSettings::Text("save_statistic_password")));
    Restart();
    EXPECT_EQ(StatisticData::data().GetEventCount("pass"), 3);
    StatisticData::Save();
    Restart();
    EXPECT_EQ(StatisticData::data().GetEventCount("pass"), 3);
    // Reading the older form is no loss, so nothing may be set aside.
    EXPECT_EQ(SetAside("statistic.data"), 0);
}

TEST_F(LastingData, ARecordFromElsewhereCoversOurProgress) {
    keeper->Init();
    EXPECT_EQ(PlayerSaveData::last_play_version, 2060);
    EXPECT_EQ(PlayerSaveData::last_day_index, -3);
    EXPECT_TRUE(StatisticData::data().IsEventRecord("ac_email") && StatisticData::data().IsEventRecord("ac_email_update"));
    const std::string one = JsonUtil::ToJson(*UlvoGameData::CreateFromPlayerPref());
    // Made twice, the record reads the same: making it changes nothing in the progress it
    // describes.
    EXPECT_EQ(JsonUtil::ToJson(*UlvoGameData::CreateFromPlayerPref()), one);
    EXPECT_NE(one.find(R"("itemData":null)"), one.npos);
    EXPECT_EQ(UlvoGameData::CreateFromPlayerPref()->certificates.size(), 6u);

    // Progress made here after the other record was taken, which therefore knows nothing of it.
    DataUtil::SetHeroUnlock(2, true);
    DataUtil::SetSkinUnlock(0, 1, true);
    PlayerSaveData::furniture_safe_level = 4;
    const auto other = JsonUtil::ParseJson<UlvoGameData>(one);
    other->gems = other->lastGems = 70;
    other->heroLevel[emHero::Knight] = 5;
    // The entries are removed altogether, which is a different case from being there and locked.
    other->heroUnlock.erase(emHero::Mage);
    other->skinLock.erase(emHero::Knight);
    other->roomObjectLevel.erase(emRoomObject::Safe);
    other->usedPromotions = {"lanternspromoted", "unlock_debug_tool"};
    // A hero whom the game doesn't have. He must not leave an entry in the preferences, as
    // c40_unlock is checked for below.
    other->heroUnlock[emHero(40)] = true;

    // The careful way takes the higher hero level but neither locks what is unlocked here nor
    // brings the other's 70 gems.
    other->CoverPlayerPrefSafely();
    EXPECT_TRUE(DataUtil::GetHeroUnlock(2) && DataUtil::GetSkinUnlock(0, 1));
    EXPECT_EQ(DataUtil::GetHeroLevel(0), 5);
    EXPECT_EQ(keeper->GetGem(), 0);

    // What lacks a whole table changes nothing.
    auto half = *other;
    half.petUnlock.clear();
    // The missing table has to be noticed before the first value is written, or the gems would
    // already be 70.
    EXPECT_ANY_THROW(half.CoverPlayerPref());
    EXPECT_EQ(keeper->GetGem(), 0);

    // The full way replaces: heroes and skins missing from the record are locked again. A missing
    // room object keeps its level of 4, and the promotion for the debug tool is not taken over.
    other->CoverPlayerPref();
    EXPECT_EQ(keeper->GetGem(), 70);
    EXPECT_FALSE(DataUtil::GetHeroUnlock(2) || DataUtil::GetSkinUnlock(0, 1));
    EXPECT_EQ(PlayerSaveData::furniture_safe_level, 4);
    EXPECT_EQ(PlayerSaveData::GetInt("lanternspromoted"), 1);
    EXPECT_FALSE(PlayerSaveData::unlock_debug_tool || PlayerSaveData::HasKey("c40_unlock"));

    UlvoGameData mine, theirs;
    mine.skinLock[emHero::Knight] = {{0, 0}, {1, 0}};
    theirs.skinLock[emHero::Knight] = {{0, 5}, {1, 1}, {2, 3}};
    // Skin by skin: for skin 0 our 0 stays against a 5, for skin 1 their 1 replaces our 0, and
    // skin 2, which we lack, comes over with its 3. Merging with null changes nothing.
    mine.Merge(&theirs);
    mine.Merge(nullptr);
    EXPECT_EQ(mine.skinLock[emHero::Knight], (OrderedMap<int, int>{{0, 0}, {1, 1}, {2, 3}}));
    UlvoGameData fresh;
    fresh.heroUnlock[emHero::Knight] = true;
    fresh.heroLevel[emHero::Knight] = 0;
    for (int i = 0; i < 5; ++i) fresh.roomObjectLevel[emRoomObject(i)] = 0;
    EXPECT_EQ(fresh.GetProgressScope(), 8000);
    // A higher level lowers this number: with the hero at 9 instead of 0 it falls from 8000 to
    // 7500.
    fresh.heroLevel[emHero::Knight] = 9;
    EXPECT_EQ(fresh.GetProgressScope(), 7500);
}

TEST_F(LastingData, EveryPlainValueOfProgressThatComesFromElsewhereLastsOnThisDevice) {
    keeper->Init();
    Data sent = ToData(*UlvoGameData::CreateFromPlayerPref());
    sent["lastPlayed"] = "2026-12-27 18:05";
    // Flips each flag and gives each number a value of its own, 2, 3, 4 and so on, so that a field
    // that is dropped or stored in another's place shows in the comparison. Tables are left alone.
    for (int value = 2; auto& [name, told] : sent.items())
        if (told.is_boolean())
            told = !told.get<bool>();
        else if (told.is_number())
            told = value++;
    FromData<UlvoGameData>(sent).CoverPlayerPref();
    // Takes away what the keeper remembers, so that the values must come from what was stored.
    keeper->game_data = std::make_shared<UlvoGameData>();
    EXPECT_EQ(ToData(*UlvoGameData::CreateFromPlayerPref()), sent);
}

TEST_F(LastingData, OlderVersionsAreBroughtUpToDate) {
    struct Case {
        int version, room, then;
    };
    // Version, room level before, and room level after. The current version, 2060, leaves the
    // level alone.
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
    // The name with the suffix has to become the plain one and keep its count of 2.
    ItemData::data().materials["material_ticket_bossrush(Clone)"] = 2;
    PlayerSaveData::SetString("waiting_mechs", "m_mech_1 ");
    // The second pass finds everything up to date and must change nothing: still 2 tickets, and
    // the mech only once in the forge. Its name has lost the trailing space by then.
    for (int start = 0; start < 2; ++start) keeper->UpdateVersion();
    EXPECT_EQ(keeper->GetGem(), 0);
    EXPECT_FALSE(ItemData::data().blueprints.contains("blueprint_weapon_245"));
    EXPECT_EQ(ItemData::data().GetMaterialCount("material_ticket_bossrush"), 2);
    EXPECT_EQ(std::ranges::count(ItemData::data().forgeWeapons, std::optional<std::string>("m_mech_1")), 1);
}

}  // namespace
