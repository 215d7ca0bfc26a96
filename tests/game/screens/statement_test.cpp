#include "game/screens/statement.h"

#include "game/characters/controller.h"
#include "game/data/save_manager.h"
#include "game/data/statistic_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/game_process.h"
#include "game/foundation/game_scene_manager.h"
#include "game/modes/defence_mode_data.h"
#include "game/screens/statement_owed.h"
#include "game/workshop/certificate.h"
#include "game/workshop/gain_windows.h"
#include "screen.h"

class AtTheStatement : public AtTheScreen {
protected:
    void Begin(Vec2 shape = {1280, 720}) {
        if (began) TearDown();
        began = true;
        Start("Title", shape);
    }
    BattleData& Run(int level, int coins = 0, int kills = 0) {
        const Ref<RGGameProcess> process = RGGameProcess::Inst();
        process->ReSetInfo(true);
        process->this_index = level;
        process->coin_value = coins, process->kill_count = kills;
        BattleData& run = BattleData::data();
        run.isNewGame = false;
        run.levelIndex = level - 1;
        BattleData::Save();
        PlayerSaveData::has_save_date = true;
        return run;
    }
    void Open() {
        BattleData::Save();
        Scene::Load("Statements");
        Application::Run(.3);
        screen = FindOfType<UIStatement>();
        ASSERT_TRUE(screen);
    }
    void CloseWindows() {
        for (int i = 0; i < 8 && RGUIWindow::AnyOpen(); ++i) Press("escape");
        Application::Run(.7);
    }
    // The game is killed, and started again.
    void Restart() {
        const std::string kept = Application::Given().files + "-kept", files = Application::Given().files;
        Preferences::Save();
        std::filesystem::copy(files, kept, std::filesystem::copy_options::recursive);
        Application::Stop();
        std::filesystem::remove_all(files);
        std::filesystem::rename(kept, files);
        StatisticData::ResetData();
        BattleData::ResetData();
        Start("Title");
    }
    std::string Text(const char* path) const { return screen->Find(path)->Get<engine::Text>()->text; }
    static int Gems() { return RGSaveManager::Inst()->GetGem(); }
    static int Count(const char* event) { return StatisticData::data().GetEventCount(event); }

    Ref<UIStatement> screen;
    bool began = false;
};

TEST_F(AtTheStatement, Look) {
    const char* folder = std::getenv("PICTURES");
    if (!folder) GTEST_SKIP() << "PICTURES names a folder for them";
    const auto save = [&](const std::string& name) {
        Screen::Capture(std::string(folder) + "/" + name + ".png");
        Application::Run(.05);
    };
    for (const auto& [shape, name] : {std::pair{Vec2(1280, 720), "16_9"}, {Vec2(1600, 720), "20_9"}, {Vec2(960, 720), "4_3"}}) {
        Begin(shape);
        Run(8, 121, 37).gotPickables = {{emItemType::Seed, "plant_shallot_seed", 2},
                                        {emItemType::Material, "material_iron", 3},
                                        {emItemType::BluePrint, "blueprint_weapon_wasp_gun", 1}};
        PlayerSaveData::room_level = 2;
        PlayerSaveData::game_time = 3725;
        UiUtil::SwitchLanguage(shape.x == 1600 ? "Chinese" : "English");
        Open();
        save(std::string("before_") + name);
        Press("return");
        Application::Run(1);
        save(std::string("going_") + name);
        Application::Run(1);
        save(std::string("gain_") + name);
        CloseWindows();
        Application::Run(3);
        save(std::string("after_") + name);
        Run(16, 421, 337).weapons = {{"weapon_wasp_gun", {}, 0}, {"weapon_old_rifle", {}, 0}};
        Open();
        Application::Run(.6);
        save(std::string("certificate_") + name);
        CloseWindows();
        Press("return");
        for (int i = 0; i < 12; ++i) Application::Run(.5), CloseWindows();
        save(std::string("won_") + name);
    }
}
