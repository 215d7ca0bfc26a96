#include "game/debug/mocks.h"

#include "game/characters/controller.h"
#include "game/data/asset_bundle_loader.h"
#include "game/foundation/content/resources_util.h"
#include "game/lobby/room_object_manager.h"
#include "game/startup/splash.h"
#include "game/weapons/hand.h"

void MockGameScene::WhenStarted() {
    Log("Mock");
    temp_objects_parent = FindObject("temp_parent");
}

Ref<MockMapManager> MockMapManager::OfScene() {
    const Ref<MockMapManager> mock = FindOfType<MockMapManager>();
    // Also raised when the scene has no map manager at all.
    if (!mock) throw std::logic_error("The scene's map manager isn't the mock");
    return mock;
}

void MockUICanvas::Put() { Clone(ResourcesUtil::Load("MockUICanvas"))->name = "MockUICanvas"; }

// Knows the garden's pots, and nothing else of the hero room.
class MockRoomObjectManager : public RoomObjectManager {
public:
    void WhenStarted() override { plantPots = FindObject("room/garden/land_root")->GetAllInChildren<ItemPlantPot>(); }
};

Ref<RGController> MakeMockPlayer(const Ref<Object>& parent) {
    const Ref<RGController> hero = Clone(ResourcesUtil::Load("c00"), parent)->Get<RGController>();
    hero->object()->name = "MockPlayer";
    hero->awake = false;
    // Done here because callers may use the hand at once, as the smith's test does to pick up a
    // weapon.
    hero->hand->SetController(hero);
    // A kinematic body isn't moved by forces or collisions, so the hero stays where the test puts
    // him.
    hero->rigibody->SetKinematic(true);
    return hero;
}

// The list is taken by value, since it must last through every wait. An empty one goes straight on
// to the singletons.
Routine PrepareTestScene(std::vector<std::string> bundles) {
    for (const std::string& bundle : bundles) co_await AssetBundleLoader::Inst()->LoadBundle(bundle);
    BringSingletons();
}

CLASS(MockGameScene, RGGameSceneManager) {}
CLASS(MockMapManager, MapManagerLevel) { FIELDS(mapChestLevel); }
CLASS(MockUICanvas, UICanvas) {}
CLASS(MockRoomObjectManager, RoomObjectManager) {}
