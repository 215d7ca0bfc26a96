// The game without a display, at any of its screens, played by fingers, keys and a pad.
#pragma once

#include <gtest/gtest.h>

#include <filesystem>

#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/language/language_util.h"
#include "game/game.h"
#include "game/start_game.h"
#include "game/startup/start.h"
#include "game/windows/ui_util.h"
#include "scratch.h"

// The tests or their fixtures call Start with the scene they need. TearDown stops the game and
// deletes its files, so nothing saved passes from one test to the next.
class AtTheScreen : public testing::Test {
protected:
    Vec2 size{1280, 720};
    bool debug = false;  // the next start is that of a development build

    void Start(const std::string& scene = {}, Vec2 wanted = {1280, 720}) {
        size = wanted;
        Options options;
        options.headless = true;
        options.seed = 7;
        options.debug = debug;
        options.width = int(size.x), options.height = int(size.y);
        options.scene = scene;
        options.files = OwnPath("screens");
        // With a scene, PrepareGame has to come before the application starts; without one, just
        // the common content is loaded, and only afterwards.
        if (!scene.empty()) PrepareGame(options);
        Application::Start(options);
        if (scene.empty()) Content::LoadNow("common");
        Application::Run(.6);
    }
    void TearDown() override {
        // Asked while the application still runs. The folder goes only after Stop, when the game
        // can't write into it any more.
        const std::string files = Application::Given().files;
        Application::Stop();
        std::filesystem::remove_all(files);
    }

    static void Press(const std::string& key) { PressAndWait(key); }
    void Pad(const std::string& button) {
        Input::PressPad(button, true);
        Application::Run(.05);
        Input::PressPad(button, false);
        Application::Run(.3);
    }
    void Tap(const Ref<Object>& button) {
        // Taken once, so the finger lifts where it came down even if the button moves meanwhile.
        const Vec2 at = button->Get<Place>()->ScreenArea().Centre();
        Input::PutFinger(1, at, true);
        Application::Run(.05);
        Input::PutFinger(1, at, false);
        Application::Run(.3);
    }
    // Nothing is cut off, in either language.
    static void ExpectTextsToFit(const Ref<Object>& screen) {
        for (const char* language : {"Chinese", "English"}) {
            UiUtil::SwitchLanguage(language);
            Application::Step();
            for (const Ref<Text>& text : screen->GetAllInChildren<Text>()) {
                // Wrapped text is given the width of its place and so is judged by its height;
                // other text is measured without that limit. Texts that shrink to fit are passed
                // over below.
                const Vec2 room = text->Get<Place>()->Extent(), wanted = text->PreferredSize(text->wraps ? room.x : 0);
                if (!Seen(text->object()) || text->best_fit || text->text.empty()) continue;
                EXPECT_TRUE(wanted.x <= room.x + 1 && wanted.y <= room.y + 14)
                    << text->object()->Path() << " has no room for \"" << text->text << "\": " << wanted.x << " x " << wanted.y;
            }
        }
    }
    static bool Seen(const Ref<Object>& object) {
        if (!object || !object->Active()) return false;
        // A group that is less than half opaque hides what is under it, though the objects
        // themselves are active.
        for (const Ref<CanvasGroup>& group : object->GetAllInParents<CanvasGroup>())
            if (group->alpha < .5f) return false;
        return true;
    }
};
