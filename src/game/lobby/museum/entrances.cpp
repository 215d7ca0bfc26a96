// The two ways down to the museum, the gates that lead back, and the ends of its aisles.
#include <cmath>

#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/lobby/lobby_object.h"
#include "game/lobby/museum/aisles.h"
#include "game/lobby/museum/train.h"
#include "game/lobby/room_dressing.h"
#include "game/objects/focus.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

// The hatch: the museum is made while the hero walks down the stairs, and the house darkens behind him.
class ObjectNewCellar : public Behaviour {
public:
    Colour light_color{1, 1, 1, 0}, dark_color{1, 1, 1, 1};
    float fade_dur_time = .6f;
    Ref<Object> obstacle;  // closes the stairs until there is something at their foot

    static bool has_create() { return bool(FindObject("/map_Scene_museum")); }
    static Routine EnteringCeller();  // for both entrances

    void WhenStarted() override {
        black_mask = FindObject("/room_tilemap_blackedge/room_black_mask");
        if (obstacle && has_create()) obstacle->SetActive(false);  // a holiday set brings a new hatch
    }
    void TriggerEnter(Ref<Collider> other) override {
        if (Focus::HeroOf(other) && PlayerSaveData::room_level > 0 && !has_create()) StartRoutine(EnteringCeller());
    }
    void TriggerExit(Ref<Collider> other) override {
        if (const Ref<RGController> hero = Focus::HeroOf(other)) {
            if (hero->Position().y < Position().y)
                AddFadeBlack();
            else
                AddFadeWhite();
        }
    }
    void AddFadeBlack() const { Fade(dark_color); }
    void AddFadeWhite() const { Fade(light_color); }

private:
    void Fade(const Colour& to) const {
        if (black_mask) RoomBlackArea::FadeAll(black_mask->GetAllInChildren<SpriteRenderer>(), to, fade_dur_time);
    }
    Ref<Object> black_mask;
};

// However many wait for the bundle, only the first to go on makes a museum.
Routine ObjectNewCellar::EnteringCeller() {
    co_await AssetBundleLoader::Inst()->LoadBundle("celler");
    const Template museum = ResourcesUtil::Load("map_Scene_museum");
    if (!museum) co_return LogError("The museum could not be loaded");
    co_await NextFrame{};  // reading it was this frame's work
    if (has_create()) co_return;
    Clone(museum)->name = "map_Scene_museum";
    if (const Ref<ObjectNewCellar> hatch = FindOfType<ObjectNewCellar>(); hatch && hatch->obstacle) hatch->obstacle->SetActive(false);
}

// The way is too far for the camera to glide.
static void Transport(const Ref<RGController>& hero, Vec2 to) {
    PutFeet(hero->object(), to);
    hero->SetCameraFocus();
    if (const Ref<CameraFollow> follow = GameUtil::CameraFollower()) follow->Jump();
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::ShowUp);
    LobbyObject::CloseFocus(hero);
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
        co_await ObjectNewCellar::EnteringCeller();
        entering = false;
        if (!hero || !ObjectNewCellar::has_create()) co_return;
        hero->attribute()->speed_rate += plus_speed;
        quickened.push_back(hero);
        Transport(hero, {-6, -52});
    }

    bool entering = false;
    std::vector<Ref<RGController>> quickened;  // once for each bonus
};

// The one that is named "gate" undoes the door, and keeps the train.
class ObjectMuseumGate : public LobbyObject {
public:
    Vec2 targetPosition{-10, -2};

    ObjectMuseumGate() : LobbyObject("I_back", 3) {}
    void ItemTrigger(Ref<RGController> hero) override {
        if (Name() == "gate") {
            if (const Ref<ObjectCellar> door = FindOfType<ObjectCellar>()) door->TakeBonusBack(hero);
            if (const Ref<CellerTrain> train = PartOf<CellerTrain>(hero->mount)) {
                train->Land();
                train->SetPosition({0, -52.7f});
            }
        }
        // He doesn't pass the hatch, which would have lit the house again.
        if (const Ref<ObjectNewCellar> hatch = FindOfType<ObjectNewCellar>()) hatch->AddFadeWhite();
        Transport(hero, targetPosition);
    }
};

// Ends an aisle. It warns; the second press brings the hero back to the foot of the stairs.
class ObjectBarricade : public LobbyObject {
public:
    int state = 0;  // 1: it has warned

    ObjectBarricade() : LobbyObject("Object_barricade", 2) {}
    void ItemTrigger(Ref<RGController> hero) override {
        if (std::exchange(state, 1) == 0) return ShowLabel(ScriptLocalization::Get("Object_barricade_talk"));
        Clone(PrefabManager::GetPrefab(PrefabName::effect_show_out), hero->Position());
        Transport(hero, {-10.5f, -39});
    }

protected:
    void HeroCame(const Ref<RGController>& hero) override {
        LobbyObject::HeroCame(hero);
        state = 0;
    }
};

// What goes along with a visitor: the museum's tune, and the stone around aisles whose length nobody knows beforehand.
class MuseumSurroundings : public Behaviour {
public:
    std::string tune;   // of the floor that he isn't on: as he goes, the two change places
    float ceiling = 0;  // whoever is below it is in the museum
    Ref<SpriteRenderer> stone;

    void EveryFrame() override {
        const Vec2 tile = stone->sprite.Size(), view = Camera::Main()->Position();
        stone->SetPosition({std::round(view.x / tile.x) * tile.x, std::round(view.y / tile.y) * tile.y});

        const Ref<RGController> hero = Focus::OwnHero();
        if (!hero || visited == (hero->Position().y < ceiling)) return;
        visited = !visited;
        tune = RGMusicManager::Inst()->PlayBGM(tune);
    }

private:
    bool visited = false;
};

CLASS(ObjectNewCellar, Behaviour) { FIELDS(light_color, dark_color, fade_dur_time, obstacle); }
CLASS(ObjectCellar, LobbyObject) {}
CLASS(ObjectMuseumGate, LobbyObject) { FIELDS(targetPosition); }
CLASS(ObjectBarricade, LobbyObject) {}
CLASS(MuseumSurroundings, Behaviour) { FIELDS(tune, ceiling, stone); }
