/*
 * Starts a headless application with a fixed seed, then builds the camera, scene manager, hero and
 * canvases that the HUD tests look at. The destructor stops the application and deletes its
 * folder.
 */
#include "stage.h"

#include "game/data/saves/battle_data.h"
#include "scratch.h"

CLASS(ToldHero, RGController) {}
CLASS(QuietAttributes, RoleAttributePlayer) {}

// Sets nothing up.
class QuietManager : public RGGameSceneManager {
public:
    void WhenStarted() override {}
};
CLASS(QuietManager, RGGameSceneManager) {}

Stage::Stage(int width, int height) {
    Options options;
    options.headless = true;
    options.seed = 7;
    options.width = width, options.height = height;
    options.files = OwnPath("hud");
    Application::Start(options);
    Content::LoadNow("common");
    BattleData::data().Init();
    Object::Make("camera")->Add<Camera>()->object()->tag = "MainCamera";
    scene = Object::Make("game_scene_manager")->Add<QuietManager>();
    const Ref<Object> body = Object::Make("p1");
    // ToldHero::WhenCreated fetches the attributes from its own object, so they are added first.
    body->Add<QuietAttributes>();
    hero = body->Add<ToldHero>();
    scene->controller = hero;
    Clone(ResourcesUtil::Load("Canvas_world"))->name = "Canvas_world";
    const Ref<Object> screen = Clone(ResourcesUtil::Load("Canvas"));
    screen->name = "Canvas";
    canvas = screen->Get<UICanvas>();
    canvas->SetUpJoyController();
    Application::Run(.3);
}
Stage::~Stage() {
    // The path is copied before the stop, and the folder goes once the application no longer runs.
    const std::string files = Application::Given().files;
    Application::Stop();
    std::filesystem::remove_all(files);
}
