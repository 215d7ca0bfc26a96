// The first room of a real level, with the HUD and the Knight, who has left his pet at home.
#pragma once

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/pet_controller.h"
#include "game/dungeon/transfer_gate.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/buff_bar.h"
#include "game/lobby/whole_game.h"
#include "game/run/game_scene_manager.h"

// Changes a value of a template until the test ends: templates outlive it.
template <class T> class Meanwhile {
public:
    // std::exchange writes the new value and returns the old one, so one initialiser both changes
    // the field and keeps what has to go back.
    Meanwhile(T& field, T value) : field(field), usual(std::exchange(field, value)) {}
    ~Meanwhile() { field = usual; }

private:
    // A reference, so whatever holds the field has to outlive this object.
    T& field;
    T usual;
};

// Arrive fills scene, hero and middle, which the helpers rely on. After a change of scene they are
// stale until Arrive is called again.
class Camp : public WholeGame {
protected:
    void SetUp() override {
        // Counted before the level opens, so that errors logged while it loads fail the test in
        // TearDown too.
        errors = ErrorsLogged();
        Open("Scene_Game");
        Arrive();
        DestroyNow(FindObject("/pet"));
    }
    void TearDown() override {
        EXPECT_EQ(ErrorsLogged(), errors);
        WholeGame::TearDown();
    }

    void Arrive() {
        // A failed ASSERT leaves this function alone: a test that called it runs on.
        ASSERT_TRUE(Eventually([] { return Scene::Name() == "Scene_Game" && FindObject("/pet"); }, 30)) << Scene::Name();
        scene = RGGameSceneManager::GetInstance();
        hero = scene->controller;
        middle = hero->Position();
        Run(.2);
    }

    void EnterThePortal() {
        Put<RGTransferGate>("transfer_gate", {})->ItemTrigger(hero);
        ASSERT_TRUE(Eventually([] { return FindOfType<UIBuffBar>() && FindOfType<UIBuffBar>()->can_click; }, 20));
        Run(1.1);
        // The bar is looked up afresh for each press. What follows is another scene, so call
        // Arrive next.
        for (int press = 0; press < 2; ++press) FindOfType<UIBuffBar>()->buff_grid->Child(2)->Get<Button>()->Click(), Run(.5);
    }
    // Only the files last.
    void QuitAndGoOn() {
        // Taken before Stop, to start again with the same options except for the scene.
        Options options = Application::Given();
        Application::Stop();
        BattleData::ResetData();
        options.scene = "Title";
        PrepareGame(options);
        Application::Start(options);
        ASSERT_TRUE(Eventually([] { return Scene::Name() == "Title" && !Scene::Loading(); }, 20));
        Run(1);
        Press("e");
    }

    static BattleData& run() { return BattleData::data(); }
    static void Run(double seconds) {
        // Rounded to whole frames of .02: .5 makes 25 steps, .04 makes 2, and 0 makes none.
        for (int i = 0, frames = int(seconds * 50 + .5); i < frames; ++i) Application::Step(.02);
    }
    static bool Eventually(const std::function<bool()>& holds, double most) {
        // The condition is asked before each step and once more at the end, so it may hold without
        // any time passing, and must bear being asked again after it has held.
        for (int i = 0; i < most * 50 && !holds(); ++i) Application::Step(.02);
        return holds();
    }
    static void Press(const char* key, double seconds = .04) {
        Input::PressKey(key, true);
        Run(seconds);
        Input::PressKey(key, false);
        // Two frames with the key up, so that the next Press is seen as a new one.
        Run(.04);
    }
    static constexpr const char *attack = "j", *switch_weapon = "l", *skill = "k", *special = "i";

    template <class T = Object> Ref<T> Put(const std::string& what, Vec2 from_middle) {
        // The place counts from where the hero stood on arrival, not from where he is now.
        const Ref<Object> made = Clone(ResourcesUtil::Load(what), middle + from_middle);
        made->name = what;
        if constexpr (std::is_same_v<T, Object>)
            return made;
        else
            return made->GetInChildren<T>();
    }
    // It can be hurt, but neither thinks, nor gives way, nor dies.
    Ref<RGEController> PutFoe(Vec2 from_middle) {
        const Ref<RGEController> foe = Put<RGEController>("enemy_bogling", from_middle);
        // Its first frames come before the changes below, so that its own start can't undo them.
        Run(.04);
        // Both are set alike, so that Lost begins at 0.
        foe->role_attribute->hp = foe->role_attribute->max_hp = 1'000'000;
        foe->awake = true;
        foe->Get<Body>()->SetKind(Body::static_body);
        return foe;
    }
    static int Lost(const Ref<RGEController>& foe) { return foe->role_attribute->max_hp - foe->role_attribute->hp; }

    Ref<RGGameSceneManager> scene;
    Ref<RGController> hero;
    Vec2 middle;
    int errors = 0;
};
