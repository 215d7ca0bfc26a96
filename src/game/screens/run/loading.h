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
    // Its company has gone while it was loading. The title is on its way, and no level may come in its place.
    bool Deserted() const;
    Routine LoadScene();
    bool in_company = false;
    bool seeds_drawn = false;
};
