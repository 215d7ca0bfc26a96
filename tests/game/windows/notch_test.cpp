/*
 * Checks that the interface stays in reach on screens of unusual shape. The first test opens
 * several scenes with a cut-out on either side, walks through all places on screen and compares
 * those with a control or a text to the safe area. The second changes the size of the running
 * window and asks the canvas how much it shows.
 */
#include "../screens/screen.h"
#include "game/foundation/content/build_settings.h"
#include "game/hud/hud_canvas.h"
#include "game/screens/title/title.h"
#include "game/windows/fitting.h"

class BesideANotch : public AtTheScreen {};

// Whichever way the phone is held, no button and no text lies below its notch.
TEST_F(BesideANotch, EverythingCanBeReachedAndRead) {
    bool first = true;
    for (const char* scene : {"Title", "HeroRoom", "Scene_Game", "Statements", "Loading"})
        for (const float left : {0.f, 90.f}) {
            // The fixture cleans up once, after the test; between two rounds it has to be done
            // here. The exchange gives true the first time only, when nothing has been started
            // yet.
            if (!std::exchange(first, false)) TearDown();
            Start(scene, {1600, 720});
            // The sign chooses the side. Of 1600 across 1510 remain, from 90 to 1600 with the
            // notch on the left, from 0 to 1510 with it on the right.
            BuildSettings::Set("test_cut_out", left > 0 ? 90 : -90);
            LimitCanvas::EnableSimIPX();
            const Rect safe{left, 0, 1510, 720};
            Application::Run(1.2);
            const auto look = [&](const char* at) {
                for (const Ref<Place>& place : FindAllOfType<Place>()) {
                    const Ref<Selectable> control = place->Get<Selectable>();
                    const Ref<Text> text = place->Get<Text>();
                    if ((!control && (!text || text->text.empty())) || !Seen(place->object())) continue;
                    const Ref<Canvas> canvas = place->GetInParents<Canvas>(true);
                    const Rect area = place->ScreenArea();
                    if (!canvas || canvas->world || area.w > 1500) continue;  // a tap anywhere
                    // One pixel of play on either side allows for rounding.
                    EXPECT_TRUE(area.x >= safe.x - 1 && area.Max().x <= safe.Max().x + 1)
                        << at << ", notch " << (left > 0 ? "left" : "right") << ": " << place->object()->Path();
                }
            };
            look(scene);
            if (const Ref<UICanvas> screen = UICanvas::GetInstance(); screen && Scene::Name() == "Scene_Game") {
                Press("escape"), Press("e");
                look("paused");
            }
            if (Scene::Name() == "Title") {
                FindOfType<UITitle>()->BtnWindowClick(UITitle::language);
                Application::Run(.3);
                look("language");
                Press("escape"), Press("escape"), Press("escape");
                look("quitting");
            }
            // The setting would otherwise reach into the next round, or the next test.
            BuildSettings::Set("test_cut_out", 0);
            Application::Run(.2);
        }
}

// A phone keeps its shape; a computer's window is pulled into another one while the game runs.
TEST_F(BesideANotch, AWindowThatChangesItsShapeStillShowsEverything) {
    Start("HeroRoom", {960, 720});
    for (const Vec2 shape : {Vec2{1680, 720}, {960, 720}, {1280, 720}}) {
        // Changes the options of the running program in place, since starting anew would not show
        // whether the canvas follows.
        auto& given = const_cast<Options&>(Application::Given());
        given.width = int(shape.x), given.height = int(shape.y);
        Application::Run(.1);
        const Vec2 shown = UICanvas::GetInstance()->Get<Canvas>()->Size();
        // At 960 x 720 a canvas 1280 across has to be 960 high to keep the shape, so it may show
        // more than 1280 x 720 but not less.
        EXPECT_TRUE(shown.x > 1279 && shown.y > 719) << shape.x << ": " << shown.x << " x " << shown.y;
    }
}
