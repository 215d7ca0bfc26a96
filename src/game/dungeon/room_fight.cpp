// A room's fight: doors close behind whoever comes in, and open when the last enemy has fallen.
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/dungeon/aisle.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/util/events.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/map.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/players_in_level.h"
#include "game/objects/focus.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

// Without a maker the room has no fight. With one, either a level other than zero or a this_count
// other than zero is enough, so a level 0 room stops being a battle room once its count is back at
// zero.
bool RGRoomX::isBattleRoom() { return e_maker && (e_maker->level != 0 || e_maker->this_count != 0); }
bool RGRoomX::IsClear() { return !e_maker || (e_maker->this_count == 0 && e_maker->enemy_point() == 0); }

// Enters itself as the level's current room before it looks for a fight, so a peaceful room is
// recorded too. That room is passed at once and its doors stay as they are. Past that check
// e_maker can't be null, which the last line relies on.
void RGRoomX::StartRoom() {
    if (const Ref<MapManagerLevel> level = mapManagerLevel()) {
        level->the_room = this;
        level->this_room_x = room_x, level->this_room_y = room_y;
    }
    if (!isBattleRoom()) {
        process = RoomState::passed;
        return;
    }
    process = RoomState::fight;
    CloseDoor();
    if (room_type == RoomKind::end) {
        // The boss's card begins the fight when it has been read.
        const Ref<Object> canvas = FindObject("/Canvas"), card = canvas ? canvas->Find("boss_info") : nullptr;
        if (card) {
            card->SetActive(true);
            card->Send("ShowBossInfo");
        }
        BattleData::data().boss_begin_time = float(Time::Now());
    } else if (const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance())
        scene->OnGameStateChange(RGGameSceneManager::fight);
    RGMusicManager::Inst()->PlayEffect(Sound::Named("doors_close"));
    GameUtil::CameraShake(1);
    if (e_maker->always_badass || room_type == RoomKind::end) ChangeDoorsColor(false);
}

// Shuts the doors first and only then moves this device's hero to a spot clear of them, so that
// nobody is left standing in a doorway. The map is refreshed for peaceful rooms as well.
void RGRoomX::StartRoom(float position_x, float position_y) {
    StartRoom();
    const Ref<RGController> hero = Focus::OwnHero();
    if (isBattleRoom() && hero) PutFeet(hero->object(), ClearOfDoors({position_x, position_y}));
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->UpdateMap();
}

void RGRoomX::CloseDoor() {
    for (const Ref<RGDoor>& door : {door_n, door_e, door_w, door_s})
        if (door) door->CloseDoor();
    door_open = false;
}
void RGRoomX::OpenDoor() {
    for (const Ref<RGDoor>& door : {door_n, door_e, door_w, door_s})
        if (door) door->OpenDoor();
    door_open = true;
}
void RGRoomX::ChangeDoorsColor(bool isRed) {
    for (const Ref<RGDoor>& door : {door_n, door_e, door_w, door_s})
        if (door) door->ChangeDoorColor(isRed);
}

// The state and the doors change before the event goes out, so its listeners find the room already
// passed and open. Only a room of kind battle pays a reward here.
void RGRoomX::ClearRoom() {
    process = RoomState::passed;
    OpenDoor();
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Door);
    RGMusicManager::Inst()->PlayEffect(Sound::Named("room_cleared"));
    if (room_type == RoomKind::battle) GetRoomReward();
    if (GameUtil::IsMultiGame()) RGGameInfo::Inst()->SendRoomClearMessage(RGGetPath::GetNetId(object()));
    ClearRoomEvent cleared;
    cleared.roomName = Name();
    SimpleEventManager::Raise(cleared);
}

// Ends a fight without ClearRoom: no reward and no event come from here. The points go to zero
// before the enemies die, so nothing that their deaths set off finds points left. Enemies already
// dead are skipped and don't die twice.
void RGRoomX::ForceClearRoom() {
    OpenDoor();
    if (!e_maker) return;
    e_maker->SetEnemyPoint(0);
    for (const Ref<RGEController>& enemy : e_maker->object()->GetAllInChildren<RGEController>())
        if (!enemy->dead) enemy->Dead({}, true);
}

std::vector<std::string> RGRoomX::GetChestArr() { return RGGameConst::noraml_chest_arr; }

// Gives back an empty reference when there is no template, and callers have to check for it. The
// chest is placed in cells under floor_group, its effect at the chest's place in the world.
Ref<Object> RGRoomX::PlaceReward(const Template& chest, Vec2 cell) {
    if (!chest) return {};
    const Ref<Object> made = Clone(chest, floor_group);
    made->SetLocalPosition(CellPosition(cell));
    if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_show_up)) Clone(effect, made->Position());
    return made;
}

void RGRoomX::GetRoomReward() {
    // A copy, so that taking cells for chests leaves the room's own floor_list whole.
    std::vector<Vec2> cells = floor_list;
    // A room so full that nothing is free puts its reward in the middle.
    const auto draw = [&](bool take) {
        if (cells.empty()) return Vec2((room_width - 1) / 2, (room_height - 1) / 2);
        const int at = rg_random.Range(0, int(cells.size()));
        const Vec2 cell = cells[at];
        if (take) cells.erase(cells.begin() + at);
        return cell;
    };
    if (!e_maker || !e_maker->always_badass) {
        PlaceReward(ResourcesUtil::Load("chest_room_reward"), draw(false));
        return;
    }
    const std::vector<std::string> names = GetChestArr();
    // One chest for each player, as far as free cells go, and one more outside the sandbox. Two
    // players and one free cell make 1 + 1 = 2 chests, the second in the middle; with no free cell
    // a single chest still comes.
    int count = std::min(std::max(1, PlayersInLevel()), int(cells.size()));
    if (!BattleData::data().IsSandbox()) ++count;
    for (int i = 0; i < count; ++i) {
        // The last chest is always the third name; each one before it is the second name in 25 of
        // 100 cases, otherwise the first. GetChestArr must therefore give at least three names.
        const std::string& name = names[i == count - 1 ? 2 : rg_random.Range(0, 100) < 25];
        const Ref<Object> chest = PlaceReward(ResourcesUtil::Load(name), draw(true));
        if (!chest) continue;
        chest->name = name + std::to_string(i);
        if (const Ref<Object> collider = chest->Find("collider"))
            if (const Ref<BoxCollider> box = collider->Get<BoxCollider>()) box->SetEnabled(false);
    }
}

// Whether something worth coming for waits below.
static bool HoldsTreasure(const Ref<Object>& in) {
    if (!in) return false;
    static constexpr const char* chests[] = {"RGChest",          "RGChestBig",  "RGChestMaterial", "ItemChestBig",
                                             "ItemChestBattery", "RGContainer", "EnemyAI08",       "ItemSellPlaceAttrbute"};
    for (const char* kind : chests)
        if (ClassInfo::Find(kind) && in->Get(kind)) return true;
    for (int i = 0; i < in->ChildCount(); ++i)
        if (HoldsTreasure(in->Child(i))) return true;
    return false;
}

// An empty sprite means no logo. The first check also guards e_maker, which is read further down
// without a test.
Sprite RGRoomX::GetMinimapSprite(Ref<UIMap> map) {
    if (!isBattleRoom())
        return room_type != RoomKind::chest ? Sprite() : HoldsTreasure(Find("enemy_group")) ? map->chest_logo : map->special_logo;
    if (room_type == RoomKind::start && BattleData::data().levelIndex <= 15) return map->home_logo;
    if (room_type == RoomKind::battle) return e_maker->always_badass ? map->special_logo : need_cage ? map->cage_logo : Sprite();
    return {};
}
