/*
 * Runs two house objects that answer to a press: a chest that is paid for once, and a fridge that
 * leads to the gem shop. An unpaid chest opens a UIWindowFurniture with itself as the mission; the
 * window takes the gems and calls BtnClick1, which records the purchase and goes on to OpenChest.
 * A paid one goes there straight away. OpenChest then either gives a weapon or, in a multiplayer
 * game, spreads the rings.
 */
#include "game/bullets/prefab_pool.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/weapon_info.h"
#include "game/dungeon/map_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/furniture/furniture_window.h"
#include "game/lobby/lobby_object.h"
#include "game/objects/focus.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/windows/question.h"

// Bought once, like all of its kind in the house, it gives a weapon at every visit; in company it shows the four rings.
class ObjectRoomChest : public LobbyObject, public UIBtnInterface {
public:
    Sprite sprite_img;
    Template ui_window;
    Ref<UIWindowFurniture> the_window;
    int gem = 1000;
    bool is_unlock = false;
    Sound audio_clip;
    Ref<Object> item;  // holds the weapon
    Ref<Animator> anim;
    int level = 0, final_level = 0;  // above the map's chests, and of the weapon
    std::vector<Ref<Object>> ring_pos;

    ObjectRoomChest() : LobbyObject("Object_chest") {}
    void WhenStarted() override;
    void ItemTrigger(Ref<RGController> controller) override;
    void BtnClick1() override;
    void BtnClick2() override { the_window = {}; }
    void OpenChest();

private:
    void GiveWeapon();
    Routine ShowRings();
};

void ObjectRoomChest::WhenStarted() {
    is_unlock = PlayerSaveData::furniture_chest == 1;
    anim = Get<Animator>();
    item = Find("box05/item");
    const Ref<MapManager> map = MapManager::Instance();
    // Level 2 gives a fixed 6. Otherwise the map's chest level is raised by level and stops at 5:
    // 3 and 1 make 4, while 5 and 1 stay at 5. Without a map the first part counts as 0.
    final_level = level == 2 ? 6 : std::min(5, (map ? map->chestLevel() : 0) + level);
}

void ObjectRoomChest::ItemTrigger(Ref<RGController>) {
    is_unlock = PlayerSaveData::furniture_chest == 1;  // the other one may have been bought since
    if (is_unlock) return OpenChest();
    the_window = Clone(ui_window, UICanvas::Inst()->object())->Get<UIWindowFurniture>();
    the_window->SetInfo(sprite_img, LabelText(), ScriptLocalization::Get("Object_chest_L1"), ScriptLocalization::Get("hero/unlock"), gem,
                        this);
    the_window->ShowWindow();
}

void ObjectRoomChest::BtnClick1() {
    PlayerSaveData::furniture_chest = 1;
    is_unlock = true;
    OpenChest();
    // Needs the window that ItemTrigger opened. The member is emptied first, so nothing here still
    // points at a window that is closing.
    std::exchange(the_window, {})->HideWindow();
}

void ObjectRoomChest::OpenChest() {
    // Closes the chest to further presses before anything is handed out, so that it gives just
    // once.
    Get<BoxCollider>()->SetEnabled(false);
    Focus::Release(object());
    if (GameUtil::IsMultiGame()) {
        for (const char* ring : {"ring_0", "ring_1", "ring_2", "ring_3"})
            if (StatisticData::data().GetObtainTime(ring) < 1) StatisticData::data().AddObtainTimes(ring, 1, true);
        Find("ring_root")->SetActive(true);
        StartRoutine(ShowRings());
    } else
        GiveWeapon();
    anim->SetBool("OPEN", true);
    Clone(PrefabManager::GetPrefab(PrefabName::effect_open_chest), Position() - Vec2{0, .2f});
    RGMusicManager::Inst()->PlayEffect(audio_clip);
}

void ObjectRoomChest::GiveWeapon() {
    Find("box03")->Get<SpriteRenderer>()->SetSortingLayer("Wall");
    const std::string name = WeaponDropInfo::GetWeaponWithDropLevel(final_level, {});
    const Template weapon = ResourcesUtil::Load(name);
    // Only the weapon is given up here: OpenChest still goes on to the animation, the effect and
    // the sound.
    if (!weapon) return LogError("The room's chest should give \"" + name + "\", which can't be loaded");
    const Ref<Object> given = Clone(weapon, item->Position(), {}, item);
    given->name = name;
    given->SetLocalScale(1);
    Ware::LendReach(given, Get<BoxCollider>());
}

Routine ObjectRoomChest::ShowRings() {
    std::vector<Vec2> places;
    // places.size() doubles as the ring's index, since a place is stored for each ring, hidden
    // ones too. That also lets the second loop pair ring_pos[i] with places[i].
    for (const Ref<Object>& ring : ring_pos) {
        if (StatisticData::data().GetObtainTime("ring_" + std::to_string(places.size())) == 0) ring->SetActive(false);
        places.push_back(ring->Position());
        ring->SetPosition(item->Position());
    }
    co_await Seconds{.2f};
    for (std::size_t i = 0; i < places.size(); ++i) MoveTo(ring_pos[i], places[i], .5f);
}

// Opens the gem shop, and its own door; the next press shuts that.
class ObjectFridge : public LobbyObject {
public:
    Sprite sprite_close, sprite_open;
    bool open = false;

    ObjectFridge() : LobbyObject("Object_fridge", 3) {}
    void ItemTrigger(Ref<RGController> controller) override {
        open = !open;
        Get<SpriteRenderer>()->sprite = open ? sprite_open : sprite_close;
        UICanvas::Inst()->ShowUIWindowShop(false);
        CloseFocus(controller);
    }
    void AddLevel() {
        int& level = RGGameProcess::Inst()->this_index;
        // Steps the run's index round: 13 becomes 14, and 14 becomes 0.
        if (++level > 14) level = 0;
    }
};

CLASS(ObjectRoomChest, LobbyObject) {
    FIELDS(sprite_img, ui_window, gem, audio_clip, level, ring_pos);
    PATHS("box03", "box05/item", "ring_root");
}
CLASS(ObjectFridge, LobbyObject) {
    FIELDS(sprite_close, sprite_open);
    METHODS(AddLevel);
}
