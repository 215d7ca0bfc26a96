#pragma once

#include "game/game.h"

// Between levels: may offer a talent, draws the next level's seeds, and reads what it needs.
class UILoading : public Behaviour {
public:
    static constexpr int tipsCount = 19;

    Ref<Animator> canvas_anim;  // "show" brings the talents
    std::string target_scene_name = "HeroRoom";

    void WhenCreated() override;
    void WhenStarted() override;
    static bool AddBuff();  // a talent is due
    static void UpdateRandomSeed();
    void StartLoad();
    Routine LoadBundle();
    void CheckP2RandomSeed();

private:
    Routine LoadScene();
};
