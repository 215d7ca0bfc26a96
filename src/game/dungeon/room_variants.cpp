/*
 * Changes how certain rooms are built, sized and won, and lays out levels from a drawn plan. The
 * room classes replace single steps of RGRoomX and still lean on its map, floor_list and
 * rg_random, so the order of their steps counts. RGStartRoomEvent draws its guests from its seeded
 * random source. MapManagerPattern takes its rooms from the children of its object instead of
 * creating a map.
 */
#include "game/dungeon/room_variants.h"

#include "game/data/saves/battle_data.h"
#include "game/data/saves/save_manager.h"
#include "game/dungeon/stone.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/content/resources_util.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

// Touching counts as occupied, and there is a cell of distance besides. An area at x 5 with width
// 2 blocks single cells from 3 to 8; 2 and 9 are free.
bool RGRoomXEndless::IsOccupied(int x, int y, int width, int height) const {
    return std::any_of(occupied_rect.begin(), occupied_rect.end(), [&](const Area& area) {
        return float(x - 1) <= area.x + area.width && area.x <= float(x + width + 1) && float(y - 1) <= area.y + area.height &&
               area.y <= float(y + height + 1);
    });
}

void RGRoomXEndless::CreateObstacle() {
    MarkWallBlocks([this](int x, int y, int width, int height) { return IsOccupied(x, y, width, height); });
    // Called for its draws alone: they move rg_random on, but no box is marked.
    DrawBoxes();
    PlaceObstacles();
    // Has to follow PlaceObstacles, which fills floor_list. Afterwards no reward can be drawn
    // inside an occupied area.
    std::erase_if(floor_list, [this](Vec2 cell) { return IsOccupied(int(cell.x), int(cell.y)); });
}

// Leaves out OpenDoor and the ClearRoomEvent of the usual rooms, so whoever listens for that event
// hears nothing from here.
void RGRoomXEndless::ClearRoom() {
    process = RoomState::passed;
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Door);
    if (room_type != RoomKind::battle) return;
    GetRoomReward();
    CreateTransferGate();
}
void RGRoomXEndless::CreateTransferGate() { Clone(ResourcesUtil::Load("transfer_gate"), object())->SetLocalPosition(RGRoomX::middle); }

void RGRoomXZombie::OnSetRGRandomSeed(int seed) {
    if (random_room) DrawLevels();
    Build();
    stone->Finish();
    if (e_maker) e_maker->SetRGRandomSeed(seed);
}

// Nothing stands where heroes and pets arrive, or before what the map has set down for them.
void RGRoomXZombie::CreateObstacle() {
    // The marks must be in the map before the usual building starts: MarkBoxes leaves such cells
    // alone, and PlaceObstacles doesn't count them as free floor.
    for (int x = 0; x < room_width; ++x)
        for (int y = 0; y < room_height; ++y) {
            const Vec2 cell = Position() + CellPosition(Vec2(x, y));
            if (Distance(cell, mapManagerLevel()->centerPoint) < 4 || Physics::OverlapBox(cell, {2, 2}, 0, MaskOf(layer_drop)))
                map[x][y] = RoomCell::doorway;
        }
    RGRoomX::CreateObstacle();
}

void RGRoomXZombie::CreateWall(int x, int y) {
    stone->BuildWall(x, y, mapManagerLevel()->wall_list.at(rg_random.Range(0, 100) < 30), wall_group);
}
void RGRoomXZombie::CreateWall() {
    // Where a neighbour goes on, the corner is its wall.
    for (int x = room_x_offset - bool(wallDirection & left); x < room_x_offset + room_width + bool(wallDirection & right); ++x) {
        if (wallDirection & bottom) CreateWall(x, room_y_offset);
        if (wallDirection & top) CreateWall(x, room_y_offset + room_height);
    }
    for (int y = room_y_offset; y < room_y_offset + room_height; ++y) {
        if (wallDirection & left) CreateWall(room_x_offset - 1, y);
        if (wallDirection & right) CreateWall(room_x_offset + room_width, y);
    }
}

void RGBigRoom::WhenCreated() {
    RGRoomX::WhenCreated();
    // A template at least 15 wide keeps its size. MakeGrid comes after the draw, when the size is
    // settled.
    if (random_room && room_width < 15) {
        room_width = RandomUtil::GetRandomObject(Sizes());
        room_height = RandomUtil::GetRandomObject(Sizes());
    }
    MakeGrid();
}

void RGRoomArea::WhenCreated() {
    areaCollider = Get<BoxCollider>();
    room = GetInParents<RGRoomX>();
    areaCollider->SetSize(Vec2(room->room_width + 1, room->room_height + 1));
}

// Alone, a guest must be unlocked and not the hero being played. With others, only heroes whom
// nobody plays may come, unlocked or not.
static bool MayVisit(int hero) {
    const BattleData& run = BattleData::data();
    // The engineer's gift is a gate, which must not lead past the last boss.
    if (GameUtil::IsMultiGame()) return !NetControllerManager::Inst()->HasHero(hero) && !(hero == 6 && run.levelIndex == 15);
    return hero != run.playerIndex && RGSaveManager::Inst()->char_list.at(hero).unlock;
}

void RGStartRoomEvent::Invite(const Template& guest, Vec2 place) {
    const Ref<Object> made = Clone(guest, object());
    made->name = guest->name;
    made->SetLocalPosition(place);
}
void RGStartRoomEvent::OnSetRGRandomSeed(int) {
    if (RGGameProcess::Inst()->this_index < 2) return;
    // A failure, such as a list without the entry asked for, costs this guest and those after it;
    // guests already placed stay.
    try {
        if (!object1_list.empty() && rg_random.Range(0, 100) < 25 * int(object1_list.size()))
            Invite(RandomUtil::GetRandomObject(object1_list, rg_random), {14, 27});
        // The division gives 0 to 33, so each hero in the list has three chances in 100, and a
        // number past its end invites nobody.
        if (const int hero = rg_random.Range(0, 100) / 3; hero < int(object2_list.size()) && MayVisit(hero))
            Invite(object2_list[hero], {16, 26});
        if (rg_random.Range(0, 100) <= 9) Invite(object3_list.at(0), {26, 26});
    } catch (const std::exception& error) { LogError(std::string("A guest of the first room: ") + error.what()); }
}

// The plan's last row becomes y 0: of three rows, roomRelation[2] is the lowest. What goes beyond
// the grid is cut off, and cells that a short row lacks stay as they were.
void MapManagerPattern::AdjustRoomRelation() {
    const int rows = int(roomRelation.size());
    for (int y = 0; y < std::min(rows, grid); ++y) {
        const std::vector<int>& row = roomRelation[rows - 1 - y];
        for (int x = 0; x < std::min(int(row.size()), grid); ++x) room_relation[x][y] = row[x];
    }
}
// The plan is in room_relation before the base class starts. The rooms are gathered into all_room
// last.
void MapManagerPattern::WhenStarted() {
    AdjustRoomRelation();
    ShowFirstRoom();
    MapManagerLevel::WhenStarted();
    RoomStone::FillRock(*this);
    all_room = object()->GetAllInChildren<RGRoomX>();
}

using OccupiedArea = RGRoomXEndless::Area;
RECORD(OccupiedArea) { FIELDS(x, y, width, height); }
CLASS(RGRoomXEndless, RGRoomX) { FIELDS(occupied_rect); }
CLASS(RGRoomXZombie, RGRoomX) { FIELDS(wallDirection); }
CLASS(RGBigRoom, RGRoomX) {}
CLASS(RoomSeed, Behaviour) { FIELDS(seed); }
CLASS(RGRoomArea, Behaviour) { FIELDS(wallDirection); }
CLASS(RGStartRoomEvent, RandomBehaviour) { FIELDS(object1_list, object2_list, object3_list, object4_list); }
CLASS(MapManagerPattern, MapManagerLevel) { FIELDS(roomRelation); }
