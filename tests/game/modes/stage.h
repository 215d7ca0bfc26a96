// The whole game with a hero in it, and what that hero is told.
#pragma once

#include "game/companions/camp.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_modes.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/item_interface.h"
#include "game/run/game_process.h"

// Runs the whole game for tests: Enter moves the run to another mode and level, Use brings the
// hero to a thing and presses attack, and Label, Reads and Says look up what the screen tells him.
class Stage : public Camp {
protected:
    // The run goes on in another mode, at a level of it.
    void Enter(emGameMode mode, int level) {
        run().gameMode = mode;
        // Set one below the level wanted, before NextScene moves the run on: for level 5 this is
        // 4.
        RGGameProcess::Inst()->this_index = level - 1;
        RGGameProcess::Inst()->SetUpPlayerInfo();
        RGGameProcess::Inst()->NextScene();
        ASSERT_TRUE(Eventually([] { return Scene::Name() == "Loading"; }, 10));
        Arrive();
    }

    void WalkUpTo(const Ref<Object>& thing) {
        hero->SetPosition(middle);
        Run(.1);
        hero->SetPosition(thing->Position() - Vec2{0, .8f});
        Run(.1);
    }
    void Use(const Ref<Object>& thing, int presses) {
        WalkUpTo(thing);
        for (int i = 0; i < presses; ++i) Press(attack), Run(.3);
    }
    static std::string Label() { return UICanvas::GetInstance()->object_tap->Find("Text")->Get<Text>()->text; }
    static bool Reads(const std::string& words) {
        return std::ranges::any_of(FindAllOfType<Text>(), [&](const Ref<Text>& text) { return text->text.starts_with(words); });
    }
    // The fallback matters: an empty string would be a prefix of any text on screen.
    static bool Says(const std::string& term) { return Reads(ScriptLocalization::Get(term, "no such term")); }
    static int& coins() { return RGGameProcess::Inst()->coin_value; }
};
