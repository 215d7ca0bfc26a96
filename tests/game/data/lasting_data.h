// A new player's saved games, in a folder of their own.
#pragma once

#include <gtest/gtest.h>

#include "../open_game.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/setting_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/saves/task_data.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/file_util.h"
#include "scratch.h"

class LastingData : public testing::Test {
protected:
    void SetUp() override {
        OpenGame();
        BuildSettings::Load(SourceFile("content/settings.json"));
        // In memory, where there is such a folder: thousands of files are flushed here.
        const std::filesystem::path memory = "/dev/shm";
        folder = std::filesystem::exists(memory) ? NewFolder("lasting", memory) : NewFolder("lasting");
        Files::SetFolder(folder + "/");
        World::Clear();
        Begin();
        keeper = Object::Make("save_manager")->Add<RGSaveManager>();
    }
    void TearDown() override {
        World::Clear();
        std::filesystem::remove_all(folder);
    }
    // As if the application had just been started.
    static void Restart() {
        BattleData::ResetData();
        ItemData::ResetData();
        StatisticData::ResetData();
        TaskDatas::ResetData();
        SettingData::Load();
    }
    void Begin() {
        Preferences::RemoveAll();
        Restart();
    }
    std::string At(const std::string& name) { return FileUtil::InternalPersistentPath() + "/" + name; }
    int SetAside(const std::string& name) {  // copies of a file that nobody could read
        int count = 0;
        for (const auto& entry : std::filesystem::directory_iterator(folder)) {
            const std::string file = entry.path().filename().string();
            count += file.starts_with(name + ".broken");
        }
        return count;
    }

    std::string folder;
    Ref<RGSaveManager> keeper;
};
