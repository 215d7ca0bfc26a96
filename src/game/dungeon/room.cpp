/*
 * Sets up one room from its seed: size, cell grid, aisles, floor, walls, obstacles and furnishing.
 * A started room asks for a seed, SetRGRandomSeed holds it until the rooms before it have theirs,
 * and OnSetRGRandomSeed then builds in a fixed order. The steps share map, which is indexed in
 * cells; CellPosition turns a cell into room-local units, with the room centred in its 41 x 41
 * place.
 */
#include "game/dungeon/room.h"

#include <algorithm>

#include "game/data/saves/battle_data.h"
#include "game/dungeon/aisle.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room_fog.h"
#include "game/dungeon/scenery.h"
#include "game/dungeon/stone.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/util/sight.h"
#include "game/multiplayer/players_in_level.h"
#include "game/run/game_process.h"

LayerMask RGRoomX::ObjCheckMask() { return PhysicsUtil::AllObstacleMask | MaskOf(layer_default, layer_notice); }
Ref<MapManagerLevel> RGRoomX::mapManagerLevel() { return MapManagerLevel::GetInstance(); }
int RGRoomX::GapMiddle() const { return BattleData::data().IsSandbox() ? 0 : MapManagerLevel::cell / 2; }
// A room 21 wide has an offset of (41 - 21) / 2 = 10, so its cells 0 to 20 lie at 10 to 30, around
// the middle at 20.
Vec2 RGRoomX::CellPosition(Vec2 cell) const { return cell + Vec2(room_x_offset, room_y_offset); }

void RGRoomX::WhenCreated() {
    wall_group = Find("wall_group"), floor_group = Find("floor_group");
    const auto side = [&](const char* name, Ref<RGAisle>& aisle, Ref<RGDoor>& door) {
        const Ref<Object> found = Find(name);
        // A side missing from the template leaves its references empty; the loops over the aisles
        // test for that.
        if (!found) return;
        aisle = found->Get<RGAisle>();
        if (const Ref<Object> gate = found->Find("door")) door = gate->Get<RGDoor>();
    };
    side("aisle_n", aisle_n, door_n);
    side("aisle_e", aisle_e, door_e);
    side("aisle_w", aisle_w, door_w);
    side("aisle_s", aisle_s, door_s);
    e_maker = Get<EnemyMaker>();
    stone = object()->GetOrAdd<RoomStone>();
}

void RGRoomX::WhenStarted() {
    SetUpRGRandom();
    WarnOfDanger();
    if (room_type == RoomKind::end) CallLater("WarnOfDanger", 0);  // its boss starts after the room
    SetUpLevelSpecial();
    if (create_with_close_state) CloseDoor();
}

void RGRoomX::WarnOfDanger() {
    if (process == RoomState::not_entered &&
        ((room_type == RoomKind::battle && e_maker && e_maker->always_badass) || (room_type == RoomKind::end && isBattleRoom())))
        ChangeDoorsColor(true);
}

// Fog lies over the second area of branch C.
void RGRoomX::SetUpLevelSpecial() {
    const int index = RGGameProcess::Inst()->this_index;
    if (index >= 6 && index <= 10 && BattleData::data().branchIndex == "C") object()->Add<RoomFogCreator>();
}

void RGRoomX::SetUpRGRandom() {
    // Set before the call, as a seed arriving during it would otherwise be used at once, out of
    // turn.
    asks_for_seed = true;
    RandomBehaviour::SetUpRGRandom();
}

// What a level has only once, its cage, goes to the first room that wants it. So rooms are built in one order on every device,
// however their seeds arrive.
void RGRoomX::SetRGRandomSeed(int seed) {
    const Ref<MapManagerLevel> level = mapManagerLevel();
    if (!asks_for_seed || !level || std::ranges::find(level->all_room, Ref<RGRoomX>(this)) == level->all_room.end())
        return RandomBehaviour::SetRGRandomSeed(seed);
    if (!waiting_seed) waiting_seed = seed;
    // Suppose A, B and C have asked and C's seed comes first: the walk stops at A. A's seed then
    // builds A and stops at B, and B's seed builds both B and C. The walk uses a copy, so it stays
    // valid even if building a room changes the list.
    for (const Ref<RGRoomX>& room : std::vector(level->all_room)) {
        if (!room || !room->asks_for_seed || room->rg_random.Seeded()) continue;
        if (!room->waiting_seed) return;
        // The qualified call goes past this override, which would only start the walk again.
        room->RandomBehaviour::SetRGRandomSeed(*room->waiting_seed);
    }
}

void RGRoomX::OnSetRGRandomSeed(int seed) {
    // Size and levels come first, since the grid and the obstacles depend on them. Finish has to
    // wait until CreateRoomObstacle has shaded its cells of the stone.
    if (random_room) {
        DrawSize();
        DrawLevels();
    }
    // In the order of Direction4, so that an index here fits entrance as well.
    const Ref<RGAisle> aisles[] = {aisle_e, aisle_s, aisle_w, aisle_n};
    for (int side = 0; side < 4; ++side)
        if (aisles[side]) aisles[side]->SetDirection(side, this);
    Build();
    CreateRoomObstacle();
    stone->Finish();
    CreateRoomSpecialObject();
    Scenery::Furnish(*this);
    if (e_maker) e_maker->SetRGRandomSeed(seed);
}

void RGRoomX::MakeGrid() {
    room_x_offset = (MapManagerLevel::cell - room_width) / 2, room_y_offset = (MapManagerLevel::cell - room_height) / 2;
    // New cells are 0, which is RoomCell::floor, so whatever is not marked later counts as floor.
    map.assign(room_width, std::vector<int>(room_height));
    floor_list.clear();
}

void RGRoomX::Build() {
    if (BattleData::data().isBadass()) special_box_rate = 20;
    MakeGrid();
    if (random_room)
        SetUpRoom();
    else
        LoadRoom();
    if (room_type == RoomKind::start) process = RoomState::passed;
}

bool RGRoomX::FillsItsCell() {
    const Ref<MapManagerLevel> level = mapManagerLevel();
    const auto on_grid = [](int at) { return at >= 0 && at < MapManagerLevel::grid; };
    // The position must match exactly: a room that stands off its grid place does not count.
    return level && on_grid(room_x) && on_grid(room_y) && level->room_relation[room_x][room_y] &&
           Position() == Vec2(room_x, room_y) * float(MapManagerLevel::cell);
}

std::vector<int> RGRoomX::Sizes() {
    return PlayersInLevel() < 3 ? std::vector{15, 21, 25} : PlayersInLevel() == 3 ? std::vector{21, 25} : std::vector{21, 25, 29};
}

void RGRoomX::DrawSize() {
    // A width of 15 or more is kept as given. The default is already 15, so only a template with a
    // smaller width gets a drawn size.
    if (room_width >= 15) return;
    const std::vector<int> sizes = Sizes();
    // Where an area begins, only the first two sizes are open: 15 and 21 with up to two players.
    // Each side is drawn for itself, so a room need not be square.
    const int choice = RGGameProcess::Inst()->BeginsArea() ? 2 : int(sizes.size());
    room_width = sizes[rg_random.Range(0, choice)];
    room_height = sizes[rg_random.Range(0, choice)];
}

void RGRoomX::DrawLevels() {
    const int wall_bonus = rg_random.Range(0, 2), box_bonus = rg_random.Range(0, 2);
    // A room of 21 by 25 gives 1.5 + 1 = 2.5, cut to 2, so each level becomes 2 or 3. For 15 by 15
    // it is 1 or 2, for 25 by 25 it is 3 or 4.
    const float base = (room_width < 16 ? 1 : room_width < 22 ? 1.5f : 2) + (room_height < 16 ? 0 : room_height < 22 ? .5f : 1);
    wall_level = wall_bonus + int(base);
    obstacle_level = int(base) + box_bonus;
}

void RGRoomX::MarkBorder() {
    for (int x = 0; x < room_width; ++x)
        for (int y = 0; y < room_height; ++y)
            if (x == 0 || y == 0 || x == room_width - 1 || y == room_height - 1) map[x][y] = RoomCell::kept_free;
}

void RGRoomX::SetUpRoom() {
    // The border goes first, as the doorways and lamps marked by CreateAisle overwrite parts of
    // it.
    MarkBorder();
    CreateAisle();
    CreateFloor();
    CreateWall();
    CreateObstacle();
}

void RGRoomX::LoadRoom() {
    CreateAisle();
    CreateFloor();
    CreateWall();
    // A hand-made room lists its free places as children of b_point. Taking off the offset turns
    // them into cells, the reverse of CellPosition.
    if (const Ref<Object> points = Find("b_point"))
        for (int i = 0; i < points->ChildCount(); ++i)
            floor_list.push_back(points->Child(i)->LocalPosition() - Vec2(room_x_offset, room_y_offset));
}

// Passages where a neighbour is, and cells kept free before them.
void RGRoomX::CreateAisle() {
    const Ref<RGAisle> aisles[] = {aisle_e, aisle_s, aisle_w, aisle_n};
    for (int side = 0; side < 4; ++side) {
        if (!aisles[side]) continue;
        if (entrance[side] != 1) {
            aisles[side]->CreateWall();
            continue;
        }
        aisles[side]->CreateAisle();
        MarkDoorway(side);
    }
}

void RGRoomX::MarkDoorway(int side) {
    const auto mark = [&](int x, int y, int code) {
        if (x >= 0 && y >= 0 && x < room_width && y < room_height) map[x][y] = code;
    };
    const bool sideways = side == east || side == west;
    // For the east side of a room 21 by 21, first is 8: rows 8 to 12 of columns 20 and 19 become
    // doorway, and rows 7 and 13 of column 20 get lamps.
    const int first = ((sideways ? room_height : room_width) - 5) / 2;
    const int outer = side == east ? room_width - 1 : side == north ? room_height - 1 : 0, inner = outer ? outer - 1 : 1;
    const auto along = [&](int line, int at, int code) {
        if (sideways)
            mark(line, at, code);
        else
            mark(at, line, code);
    };
    for (int at = first; at < first + 5; ++at) along(outer, at, RoomCell::doorway), along(inner, at, RoomCell::doorway);
    along(outer, first - 1, RoomCell::lamp), along(outer, first + 5, RoomCell::lamp);
}

Ref<Object> RGRoomX::PlaceTile(int index, Vec2 cell) {
    const Ref<MapManagerLevel> level = mapManagerLevel();
    if (!level || index < 0 || index >= int(level->obstacle_list.size()) || !level->obstacle_list[index]) return {};
    const Ref<Object> made = Clone(level->obstacle_list[index], wall_group);
    made->SetLocalPosition(CellPosition(cell));
    if (index == 0) stone->Shade(int(made->LocalPosition().x), int(made->LocalPosition().y));
    return made;
}

void RGRoomX::CreateRoomObstacle() {
    const Ref<MapManagerLevel> level = mapManagerLevel();
    if (!level) return;
    for (const Ref<RGObjectSkin>& marker : object()->GetAllInChildren<RGObjectSkin>()) {
        if (marker->obj_index == 0) {
            const Vec2 place = object()->ToLocal(marker->Position());
            stone->Shade(int(place.x), int(place.y));
        }
        if (marker->obj_index >= 0 && marker->obj_index < int(level->obstacle_list.size()) && level->obstacle_list[marker->obj_index])
            Clone(level->obstacle_list[marker->obj_index], marker->Position(), {}, marker->object()->Parent());
        // The marker goes even if the level has no such obstacle; the place then stays empty.
        Destroy(marker->object());
    }
}

RoomExtraData& RGRoomX::GetRoomExtraData() {
    // Made on first use with the size of that moment and not resized later, so it must not be
    // asked for before DrawSize has run.
    if (!room_extra_data) {
        room_extra_data = std::make_shared<RoomExtraData>();
        room_extra_data->room_map.assign(room_width, std::vector<int>(room_height, -100));
    }
    return *room_extra_data;
}

CLASS(RGRoomX, RandomBehaviour) {
    FIELDS(room_width, room_height, room_type, random_room, special_box_rate, create_with_close_state);
    FIELDS(room_x, room_y, entrance);
    // WhenStarted hands WarnOfDanger to CallLater as a string, so a new name has to be changed
    // there too.
    METHODS(ClearRoom, OpenDoor, CloseDoor, WarnOfDanger);
    PATHS("wall_group", "floor_group");
}
CLASS(RGObjectSkin, Behaviour) { FIELDS(obj_index); }
