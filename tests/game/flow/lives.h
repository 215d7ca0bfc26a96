// The program started again and again: only its files last from one life to the next. And what a player does in one.
#pragma once

#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "game/account/limits/privacy.h"
#include "game/characters/controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/objects/focus.h"
#include "game/screens/home/hero_choice.h"
#include "game/start_game.h"
#include "scratch.h"

// --- In a life. Each waits until the next screen is there. ---

inline void ComeTo(const std::string& scene) {
    if (!Soon([&] { return Scene::Name() == scene && !Scene::Loading(); }, 25)) throw std::runtime_error("never came to " + scene);
    Application::Run(.6);
}
inline void BeginRun() {
    PlayerSaveData::has_tutorial = 1, PlayerSaveData::first_in_room += 1;  // as one who knows the way
    PressAndWait("return"), ComeTo("HeroRoom");
}
inline void ChooseHero() {
    const Ref<UIChoseHero> choice = FindOfType<UIChoseHero>();
    choice->GetChoice(0, false);
    for (int k = 0; k < 2; ++k) Application::Run(.5), choice->BtnConfirm();  // him, and how he looks
    if (!Soon([] { return bool(Focus::OwnHero()); }, 25)) throw std::runtime_error("nobody was chosen");
    Application::Run(1);
}
inline void EnterLevel() {
    ComeTo("Scene_Game");
    if (!Soon([] { return Focus::OwnHero() && Focus::OwnHero()->awake; }, 25)) throw std::runtime_error("no hero in the level");
}

// --- In the test ---

class Lives : public testing::Test {
protected:
    std::string folder = OwnPath("lives");

    void SetUp() override { std::filesystem::remove_all(folder); }
    void TearDown() override { std::filesystem::remove_all(folder); }

    // From the title on, in a process of its own, which ends as a killed program does.
    std::string Start(const std::function<std::string()>& play) const {
        int answer[2];
        if (pipe(answer)) return "no pipe";
        const pid_t program = fork();
        if (program == 0) {
            std::string told;
            try {
                StartGame({}, folder);
                PrivacyPolicyUtil::SetHasAgreePrivacyPolicy(true);
                ComeTo("Title");
                told = play();
            } catch (const std::exception& error) { told = std::string(error.what()) + ", but was at " + Scene::Name(); }
            const bool whole = write(answer[1], told.data(), told.size()) == ssize_t(told.size());
            _exit(whole ? 0 : 1);
        }
        close(answer[1]);
        std::string told;
        char part[512];
        for (ssize_t n; (n = read(answer[0], part, sizeof part)) > 0;) told.append(part, n);
        close(answer[0]);
        int status = 0;
        waitpid(program, &status, 0);
        return status == 0 ? told : told + " (it crashed)";
    }
};
