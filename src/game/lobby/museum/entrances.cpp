// The two ways down to the museum, and the gates that lead back.
#include "game/characters/controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/startup/asset_bundle_loader.h"
#include "game/foundation/startup/resources_util.h"
#include "game/lobby/lobby_object.h"
#include "game/lobby/museum/aisles.h"
#include "game/objects/focus.h"

// However many wait for the bundle, only the first to go on makes a museum.
static Routine RaiseMuseum() {
    co_await AssetBundleLoader::Inst()->LoadBundle("celler");
    if (FindOfType<CellerMuseum>()) co_return;
    UNBUILT("the museum's tune, its second gate, the achievement board, the stands of the first weapons, booths laid out by hand");
    if (const Template museum = ResourcesUtil::Load("map_Scene_museum"))
        Clone(museum)->name = "map_Scene_museum";
    else
        LogError("The museum could not be loaded");
}

// The door: it takes the hero down at once, and quickens its step for the long aisles.
class ObjectCellar : public LobbyObject {
public:
    static constexpr float plus_speed = .75f;

    ObjectCellar() : LobbyObject("Object_cellar", 3) {}
    void ItemTrigger(Ref<RGController> hero) override {
        if (!std::exchange(entering, true)) StartRoutine(EnteringCeller(hero));
    }
    void TakeBonusBack(const Ref<RGController>& hero) {
        const auto given = std::find(quickened.begin(), quickened.end(), hero);
        if (given == quickened.end()) return;
        quickened.erase(given);
        hero->attribute()->speed_rate -= plus_speed;
    }

private:
    Routine EnteringCeller(Ref<RGController> hero) {
        co_await RaiseMuseum();
        entering = false;
        if (!hero || !FindOfType<CellerMuseum>()) co_return;
        hero->SetPosition({-6, -52});
        hero->attribute()->speed_rate += plus_speed;
        quickened.push_back(hero);
        CloseFocus(hero);
    }

    bool entering = false;
    std::vector<Ref<RGController>> quickened;  // once for each bonus
};

// The hatch: the museum is made while the hero walks down the stairs.
class ObjectNewCellar : public Behaviour {
public:
    Ref<Object> obstacle;  // closes the stairs until there is something at their foot

    void TriggerEnter(Ref<Collider> other) override {
        if (Focus::HeroOf(other) && PlayerSaveData::room_level > 0) StartRoutine(EnteringCeller());
    }
    void TriggerExit(Ref<Collider>) override { UNBUILT("the house darkens behind a hero who goes down"); }

private:
    Routine EnteringCeller() {
        co_await RaiseMuseum();
        if (obstacle && FindOfType<CellerMuseum>()) obstacle->SetActive(false);
    }
};

class ObjectMuseumGate : public LobbyObject {
public:
    Vec2 targetPosition{-10, -2};

    ObjectMuseumGate() : LobbyObject("I_back", 3) {}
    void ItemTrigger(Ref<RGController> hero) override {
        if (Name() == "gate") {
            if (const Ref<ObjectCellar> door = FindOfType<ObjectCellar>()) door->TakeBonusBack(hero);
            UNBUILT("the train, which stays behind here");
        }
        hero->SetPosition(targetPosition);
        CloseFocus(hero);
    }
};

CLASS(ObjectCellar, LobbyObject) {}
CLASS(ObjectNewCellar, Behaviour) { FIELDS(obstacle); }
CLASS(ObjectMuseumGate, LobbyObject) { FIELDS(targetPosition); }
