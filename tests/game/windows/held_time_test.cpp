/*
 * Checks that game time stands still as long as at least one window or card asks for it, and goes
 * on when the last one has ended. A table of waits, each with a way to begin and to end it, is
 * played through in pairs. Further tests cover a change of scene, a lost focus, which window hears
 * a key, and what is drawn above what. They share the HUD canvas of the loaded scene.
 */
#include "../pretend_players.h"
#include "../screens/screen.h"
#include "game/account/limits/limit_windows.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/bars.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/museum/exhibition_windows.h"
#include "game/multiplayer/game_info.h"
#include "game/screens/run/pause_window.h"
#include "game/screens/story/pointers.h"
#include "game/sdk/bridge/bridge_window.h"
#include "game/windows/canvas_root.h"
#include "game/windows/question.h"
#include "game/workshop/gain_windows.h"
#include "game/workshop/offer_windows.h"
#include "game/workshop/open_window.h"

// Whoever asks before a television, and closes the question's layer himself.
class Asks : public Behaviour, public UIBtnInterface {
public:
    // Either answer has to take the layer away again that was shown along with the question, or it
    // would stay open.
    void BtnClick1() override { UICanvas::Inst()->HideTempUI(); }
    void BtnClick2() override { UICanvas::Inst()->HideTempUI(); }
};
CLASS(Asks, Behaviour) {}

namespace {

// Something that makes the game wait, and how a player ends it.
struct Wait {
    const char* name;
    // Both are called again and again within one scene, so an ending must leave nothing behind
    // that hinders the next beginning.
    std::function<void()> begins, ends;
};

// Asked for anew at each use, since a canvas kept from before would be the wrong one after a scene
// has been loaded.
Ref<UICanvas> Hud() { return UICanvas::GetInstance(); }
template <class T> Ref<T> The() { return FindOfType<T>(); }

const Wait waits[] = {
    {"the pause", [] { Hud()->ShowWindowPause(); }, [] { Hud()->HideWindowPause(); }},
    {"a gain", [] { UIWinodwShowObject::ShowUIWinowObject({}, "a thing"); }, [] { The<UIWinodwShowObject>()->BtnClick(); }},
    {"the wall of weapons", [] { Clone(ResourcesUtil::Load("window_exhibition"), Hud()->object())->Get<ExhibitionWindow>()->Open(); },
     [] { The<ExhibitionWindow>()->CloseBtnClick(); }},
    {"an advert", [] { BridgeWindow::Show("bridge_advert"); }, [] { The<BridgeWindow>()->CloseBtnClick(); }},
    {"a lesson",
     [] {
         const Ref<Object> pointer = Clone(ResourcesUtil::Load("ui_teaching_common"), Hud()->object());
         pointer->Get<UITeachingCommon>()->Open();
     },
     [] { The<UITeachingCommon>()->OnBtnClick(); }},
    {"a boss's card",
     [] {
         const Ref<Object> card = Clone(ResourcesUtil::Load("boss_info"), Hud()->object());
         card->Get<BossInfo>()->ShowBossInfo();
     },
     [] {
         The<BossInfo>()->EndAnim();
         // The card is removed by hand once its animation has ended, so that the next round finds
         // its own card and not this one.
         Destroy(The<BossInfo>()->object());
     }},
    {"a question",
     [] {
         const Ref<Asks> asks = Hud()->object()->Add<Asks>();
         Clone(ResourcesUtil::Load("ui_switch"), Hud()->temp_ui)->Get<UISwitch>()->SetQuestionText(asks, "Really?");
         Hud()->ShowTempUI();
     },
     [] { The<UISwitch>()->CloseBtnClick(); }},
};

class HeldTime : public AtTheScreen {};

TEST_F(HeldTime, StandsStillAsLongAsAnythingHoldsIt) {
    Start("Scene_Game");
    Application::Run(1);
    // Seven waits make 42 ordered pairs, so each one is both the first to come and the first to
    // go. A wait isn't paired with itself, as The couldn't tell two of a kind apart.
    for (const Wait& first : waits)
        for (const Wait& second : waits) {
            if (&first == &second) continue;
            SCOPED_TRACE(std::string(first.name) + " is open, " + second.name + " comes and ends");
            first.begins();
            Application::Run(.1);
            second.begins();
            Application::Run(.1);
            EXPECT_EQ(Time::Scale(), 0);
            second.ends();
            Application::Run(.1);
            // The second has ended, but the first is still open: an ending may give back its own
            // hold only, and not set time going outright.
            EXPECT_EQ(Time::Scale(), 0);
            first.ends();
            Application::Run(.7);  // windows take their time to go
            EXPECT_EQ(Time::Scale(), 1);
        }
}

TEST_F(HeldTime, ANoticeThatOutlivesItsSceneHoldsTheNextOne) {
    Start("Scene_Game");
    Hud()->ShowWindowPause();
    // This one hangs on the root canvas, which outlives the scene, while the pause belongs to the
    // HUD and goes with it.
    UIWindowAntiAddiction::ShowWindow(UICanvasRoot::Inst()->object(), "It is late.");
    Scene::Load("Scene_Game");
    Application::Run(1);
    EXPECT_EQ(Time::Scale(), 0);
    // A second has run, yet the new scene's clock hasn't moved, so time was held from its very
    // beginning.
    EXPECT_EQ(Time::SceneNow(), 0);
    UIWindowAntiAddiction::window->OnClick_Close();
    Application::Run(.1);
    EXPECT_EQ(Time::Scale(), 1) << "the pause went with its scene";
}

TEST_F(HeldTime, WhoeverTurnsToAnotherWindowFindsThePauseOpen) {
    // Leaves the focus lost; whoever needs it back has to return it himself.
    const auto turn_away = [] {
        World::Focus(false);
        Application::Run(.1);
        return Hud()->IsWindowPauseAwake();
    };
    Start("Scene_Game");
    Application::Run(1);
    // Lost and regained before the next frame, which must not count as turning away.
    World::Focus(false), World::Focus(true);  // as the screen fills the desktop
    Application::Run(.1);
    EXPECT_FALSE(Hud()->IsWindowPauseAwake());

    EXPECT_TRUE(turn_away());
    EXPECT_EQ(Time::Scale(), 0);
    PressAndWait("escape");
    EXPECT_TRUE(Hud()->IsWindowPauseAwake()) << "his pad still fought";
    Hud()->HideWindowPause();
    Application::Run(.7);
    EXPECT_EQ(Time::Scale(), 1) << "he plays on by a pad";

    // Time stands still already, and goes on by itself.
    for (const Wait& card : waits)
        if (card.name == std::string("a boss's card")) {
            card.begins();
            // The card holds time already, so no pause comes over it; the pause follows as soon as
            // the card has ended, without the focus being lost once more.
            EXPECT_FALSE(turn_away());
            card.ends();
            Application::Run(.1);
            EXPECT_TRUE(Hud()->IsWindowPauseAwake());
            Hud()->HideWindowPause();
            Application::Run(.7);
        }

    PretendPlayers(2);
    EXPECT_FALSE(turn_away()) << "friends can't wait for him";
    // The friends have to go again, or the pause would be kept away in the next part as well.
    PretendPlayers(0);

    // He has turned away while the level was loaded.
    World::Focus(false);
    // No focus is lost after this point, so the new scene has to notice by itself that nobody is
    // looking.
    Scene::Load("Scene_Game");
    Application::Run(2);
    EXPECT_TRUE(Hud()->IsWindowPauseAwake());

    // The focus comes back first, so that turning away in the hero room is a real loss.
    World::Focus(true);
    Start("HeroRoom");
    Application::Run(1);
    EXPECT_FALSE(turn_away()) << "nothing can hurt him there";
    World::Focus(true);
}

// --- One press does one thing ---

TEST_F(HeldTime, GainsAreReadOneByOne) {
    Start("Scene_Game");
    Application::Run(1);
    const auto gains = [] {
        // A closed window may still be around while it fades, so only those awake are counted.
        return std::ranges::count_if(FindAllOfType<GainWindow>(), [](const Ref<GainWindow>& window) { return window->awake; });
    };
    // The same three gains are read once by the keyboard and once by the pad, and each press may
    // take away a single one: 3, 2, 1, then none.
    for (const bool pad : {false, true}) {
        for (const char* name : {"one", "two", "three"}) UIWinodwShowObject::ShowUIWinowObject({}, name);
        Application::Run(.1);
        for (int left = 3; left > 0; --left) {
            EXPECT_EQ(gains(), left);
            pad ? Pad("Submit") : Press("escape");
        }
        EXPECT_EQ(gains(), 0);
        // The press that closes the last gain must not open the pause as well.
        EXPECT_FALSE(Hud()->IsWindowPauseAwake());
    }
}

TEST_F(HeldTime, TheUppermostHearsTheKeyThoughItOpenedFirst) {
    Start("Scene_Game");
    Application::Run(1);
    UIWinodwShowObject::ShowUIWinowObject({}, "a thing");
    Hud()->ShowWindowPause();  // it lies below whatever has come over the HUD
    Application::Run(.1);
    Press("escape");
    // The window may be gone already or just on its way out; both count as closed.
    EXPECT_FALSE(The<UIWinodwShowObject>() && The<UIWinodwShowObject>()->awake);
    EXPECT_TRUE(Hud()->IsWindowPauseAwake());
    Press("escape");
    EXPECT_FALSE(Hud()->IsWindowPauseAwake());
}

TEST_F(HeldTime, AWindowBelowAnotherDoesntHearItsOwnKeyEither) {
    Start("Scene_Game");
    Application::Run(1);
    const Ref<UIWindowPlutus> dish = OpenWindow<UIWindowPlutus>("window_plutus");
    dish->ShowWindow();
    UIWinodwShowObject::ShowUIWinowObject({}, "a thing");
    Application::Run(.1);
    // This button closes the dish, but the gain lies above it and has to be dismissed first; after
    // that the same button works.
    Pad("BtnB");
    EXPECT_TRUE(dish->awake);
    Pad("Submit");
    Pad("BtnB");
    EXPECT_FALSE(dish && dish->awake);
}

// --- What lies above what ---

TEST_F(HeldTime, HintsLieBelowWindowsAndMessagesBelowThoseThatComeLater) {
    Start("Scene_Game");
    Application::Run(1);
    // Looked up at each call, since the order among siblings changes as things are shown. A higher
    // index is drawn later and so lies above.
    const auto message = [] { return Hud()->Find("temp_message")->SiblingIndex(); };
    // A message without an end stays below the curtain, while one that passes is put above even
    // the pause window, until that window is opened anew.
    Hud()->ShowTempMessage("stands", -1, false);
    EXPECT_LT(message(), Hud()->Find("curtain")->SiblingIndex());
    Hud()->ShowTempMessage("passes", 5, false);
    EXPECT_GT(message(), Hud()->ui_window_pause->object()->SiblingIndex());
    UICanvasRoot::Inst()->ShowMessage("over any scene", 5, false);
    Hud()->ShowWindowPause();
    EXPECT_LT(message(), Hud()->ui_window_pause->object()->SiblingIndex());
    EXPECT_FALSE(UICanvasRoot::Inst()->Find("temp_message")) << "it has come down to this canvas";
}

}  // namespace
