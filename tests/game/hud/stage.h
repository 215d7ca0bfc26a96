// A HUD with a hero who writes down what it is told.
#pragma once

#include <filesystem>

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/joy_control.h"
#include "game/hud/joystick.h"
#include "game/run/game_scene_manager.h"

// Records input instead of acting on it. Button handlers add words to told, while movement keeps
// its latest value and a count. The lifecycle hooks are empty apart from WhenCreated, which looks
// up the attributes.
class ToldHero : public RGController {
public:
    std::vector<std::string> told;
    MovementInput moved;
    int moves = 0;

    void WhenCreated() override { role_attribute = Get<RoleAttributePlayer>(); }
    void WhenStarted() override {}
    void EveryFrame() override {}
    void EveryStep() override {}
    void WhenDestroyed() override {}
    void RoleMove(MovementInput input) override { moved = input, ++moves; }
    void BtnAtkClick(bool down) override {
        attack_key = down ? AttackKey::Attacks : AttackKey::Up;
        told.push_back(down ? "attack" : "attack ends");
    }
    void BtnSkillDown() override { told.push_back("skill"); }
    void BtnSkillUp() override { told.push_back("skill ends"); }
    void BtnSpecialClick(bool down, emSpecialBtnType) override { told.push_back(down ? "special" : "special ends"); }
    void BtnSwitchWeaponClick() override { told.push_back("switch"); }

    // Joins the words since the last call and empties the list, so a second call right after gives
    // an empty string. A press and release of attack give "attack, attack ends".
    std::string Told() {
        std::string all;
        for (const std::string& each : told) all += (all.empty() ? "" : ", ") + each;
        told.clear();
        return all;
    }
};

class QuietAttributes : public RoleAttributePlayer {
public:
    // Stores the number as it comes, with no limit applied.
    void SetEnergy(int value) override { _energy = value; }
};

// Begins with an empty scene of that size.
struct Stage {
    Ref<ToldHero> hero;
    Ref<UICanvas> canvas;
    Ref<RGGameSceneManager> scene;

    // The size goes into the application's options, so it has to be chosen before anything is
    // built.
    explicit Stage(int width = 1280, int height = 720);
    ~Stage();
};
