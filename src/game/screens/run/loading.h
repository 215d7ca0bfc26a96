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
    void UpdateRandomSeed();
    static void DrawSeeds();  // of the next level
    void StartLoad();
    Routine LoadBundle();
    void CheckP2RandomSeed();

private:
    Routine LoadScene();
    bool seeds_drawn = false;
};
