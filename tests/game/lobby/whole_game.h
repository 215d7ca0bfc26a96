// The whole game, from one of its scenes on, with a folder of its own for what it keeps.
#pragma once

#include <gtest/gtest.h>

#include <filesystem>

#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/game.h"
#include "game/startup/start.h"
#include "scratch.h"

class WholeGame : public testing::Test {
protected:
    std::string folder = OwnPath("game");

    void Open(const std::string& scene) {
        std::filesystem::remove_all(folder);
        Options options;
        options.headless = true;
        options.files = folder;
        options.scene = scene;
        options.seed = 7;
        PrepareGame(options);
        BattleData::ResetData();
        ItemData::ResetData();
        Application::Start(options);
        ASSERT_TRUE(Content::HasBundle("common")) << "the content isn't packed";
    }
    void TearDown() override {
        Application::Stop();
        std::filesystem::remove_all(folder);
    }
};
