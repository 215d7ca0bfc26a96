// What a room is made of: floor, the ring of walls, blocks and boxes, and sometimes a cage.
#include "game/data/saves/battle_data.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/dungeon/stone.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/run/game_process.h"

// Throws a 0 or 1 for each cell, then picks its tile by how many of the cell and its four
// neighbours are 0. Cells outside don't count, so a corner reaches 3 at most and never gets the
// tiles for 4 and more. Results run from 0 to 5, which means the level's floor_list needs six
// entries, and they lie column by column, at x * rows + y.
std::vector<int> FloorTiles(int columns, int rows, bool new_pattern, RandomSource random) {
    std::vector<int> noise(std::size_t(columns) * rows), tiles(noise.size());
    for (int& cell : noise) cell = random.Range(0, 2);
    const auto dark = [&](int x, int y) { return x >= 0 && y >= 0 && x < columns && y < rows && noise[x * rows + y] == 0; };
    for (int x = 0; x < columns; ++x)
        for (int y = 0; y < rows; ++y) {
            const int count = dark(x, y) + dark(x - 1, y) + dark(x + 1, y) + dark(x, y - 1) + dark(x, y + 1);
            int& tile = tiles[x * rows + y];
            // Counts of 0 and 3 pass both of these tests and share the last two branches.
            if (count == 1 || count == 2)
                tile = random.Range(0, 4) == 3;
            else if (count >= 4)
                tile = new_pattern ? random.Range(0, 4) < 3 : random.Range(0, 4) < 3 ? 5 : 4;
            else if (!new_pattern)
                tile = random.Range(2, 4);
            else
                tile = random.Range(0, 10) < 6 ? random.Range(0, 2) : random.Range(2, 6);
        }
    return tiles;
}

void RGRoomX::CreateFloor() {
    const Ref<MapManagerLevel> level = mapManagerLevel();
    const std::vector<int> tiles = FloorTiles(room_width, room_height, level->use_new_floor_pattern, rg_random);
    for (int x = 0; x < room_width; ++x)
        for (int y = 0; y < room_height; ++y)
            stone->LayFloor(x + room_x_offset, y + room_y_offset, level->floor_list.at(tiles[x * room_height + y]), floor_group);
}

// Builds the ring one cell outside the floor and leaves five cells open on each side for a door:
// with GapMiddle() at 8, cells 6 to 10. The rows run over the corners and the columns don't, so no
// corner is built twice. The second wall tile comes in 30 of 100 cases.
void RGRoomX::CreateWall() {
    const Ref<MapManagerLevel> level = mapManagerLevel();
    const int layer = BattleData::data().IsSandboxEditing() ? -1 : EdgeLayer;
    const auto gap = [&](int at) { return std::abs(at - GapMiddle()) <= 2; };
    const auto build = [&](int x, int y, int chance) { stone->BuildWall(x, y, level->wall_list.at(chance < 30), wall_group, layer); };
    for (int x = room_x_offset - 1; x <= room_x_offset + room_width; ++x) {
        if (gap(x)) continue;
        const int first = rg_random.Range(0, 100), second = rg_random.Range(0, 100);
        build(x, room_y_offset - 1, first);
        build(x, room_y_offset + room_height, second);
    }
    for (int y = room_y_offset; y < room_y_offset + room_height; ++y) {
        if (gap(y)) continue;
        const int first = rg_random.Range(0, 100), second = rg_random.Range(0, 100);
        build(room_x_offset - 1, y, first);
        build(room_x_offset + room_width, y, second);
    }
}

// True means that the block fits. It looks one cell to the left and below but two to the right and
// above: for rx 5 and rw 2 the columns 4 to 8 must be empty, as far as they lie in the room.
bool RGRoomX::IsWallIntersect(int rx, int ry, int rw, int rh) {
    for (int x = std::max(rx - 1, 0); x <= std::min(rx + rw + 1, room_width - 1); ++x)
        for (int y = std::max(ry - 1, 0); y <= std::min(ry + rh + 1, room_height - 1); ++y)
            if (map[x][y]) return false;
    return true;
}

// The level sets the number of tries, not of blocks: level 2 tries 6 to 9 times, and a try that
// finds no room is lost. Levels outside 1 to 3 build nothing. An empty kept_free forbids nothing.
void RGRoomX::MarkWallBlocks(const AreaTest& kept_free) {
    constexpr int least[] = {0, 3, 6, 10, 0}, most[] = {0, 5, 9, 14, 0};
    const int count = wall_level >= 1 && wall_level <= 3 ? rg_random.Range(least[wall_level], most[wall_level] + 1) : 0;
    for (int k = 0; k < count; ++k) {
        const int c = rg_random.Range(0, 100), d = rg_random.Range(1, 5), e = rg_random.Range(1, 5);
        // In 30 of 100 cases a single cell, in another 30 two by two, otherwise one to four cells
        // each way. That last case can also give 1 by 1 or 2 by 2, which then become columns like
        // the others.
        const int w = c < 30 ? 1 : c < 60 ? 2 : d, h = c < 30 ? 1 : c < 60 ? 2 : e;
        const int rx = rg_random.Range(0, room_width - w), ry = rg_random.Range(0, room_height - h);
        if (!IsWallIntersect(rx, ry, w, h) || (kept_free && kept_free(rx, ry, w, h))) continue;
        for (int x = std::max(rx - 1, 0); x <= std::min(rx + w + 1, room_width - 1); ++x)
            for (int y = std::max(ry - 1, 0); y <= std::min(ry + h + 1, room_height - 1); ++y) {
                const bool inside = x >= rx && y >= ry && x < rx + w && y < ry + h;
                if (!inside)
                    map[x][y] = RoomCell::kept_free;
                else if (w == 1 && h == 1)
                    map[x][y] = RoomCell::column;
                else if (w == 2 && h == 2)
                    map[x][y] = x == rx + 1 && y == ry ? RoomCell::broad_column : RoomCell::floor;
                else
                    map[x][y] = RoomCell::wall;
            }
    }
}

// Rectangles may overlap, so a cell can be in the list more than once. MarkBoxes doesn't mind: the
// second time it finds a box and leaves it.
std::vector<Vec2> RGRoomX::DrawBoxes() {
    std::vector<Vec2> cells;
    constexpr int least[] = {0, 1, 4, 7}, most[] = {0, 3, 6, 9};
    const int count = obstacle_level >= 1 && obstacle_level <= 3 ? rg_random.Range(least[obstacle_level], most[obstacle_level] + 1) : 0;
    for (int k = 0; k < count; ++k) {
        const int w = rg_random.Range(1, 4), h = rg_random.Range(1, 4);
        const int left = rg_random.Range(0, room_width - w), low = rg_random.Range(0, room_height - h);
        for (int x = left; x < left + w; ++x)
            for (int y = low; y < low + h; ++y) cells.push_back(Vec2(x, y));
    }
    return cells;
}

void RGRoomX::MarkBoxes() {
    for (const Vec2 cell : DrawBoxes())
        if (int& code = map[int(cell.x)][int(cell.y)]; code == RoomCell::floor || code == RoomCell::kept_free) code = RoomCell::box;
}

// A broad column is marked in its lower right cell only; nothing else fits into the other three.
static bool InsideBroadColumn(const std::vector<std::vector<int>>& map, int x, int y) {
    const auto column = [&](int at, int row) { return at < int(map.size()) && row >= 0 && map[at][row] == RoomCell::broad_column; };
    return column(x + 1, y) || column(x + 1, y - 1) || column(x, y - 1);
}

// Blocks go first because boxes give way to them, and the tiles come last because they are read
// from the finished map.
void RGRoomX::CreateObstacle() {
    MarkWallBlocks();
    MarkBoxes();
    PlaceObstacles();
}

void RGRoomX::PlaceObstacles() {
    for (int x = 0; x < room_width; ++x)
        for (int y = 0; y < room_height; ++y) {
            const Vec2 cell(x, y);
            const int code = map[x][y];
            // For a broad column at (4, 6) the mark is at (5, 6), and this passes over (4, 6), (4,
            // 7) and (5, 7). Boxes are tested too, since MarkBoxes sees those three as plain
            // floor. Without this they would get a box, or count as free for a chest.
            if ((code == RoomCell::floor || code == RoomCell::box) && InsideBroadColumn(map, x, y)) continue;
            switch (code) {
                case RoomCell::floor: floor_list.push_back(cell); break;
                case RoomCell::wall: PlaceTile(0, cell); break;
                // Tiles 2 to 4 are the special boxes, special_box_rate times in 100; tile 1 is the
                // usual one.
                case RoomCell::box: PlaceTile(rg_random.Range(0, 100) < special_box_rate ? rg_random.Range(2, 5) : 1, cell); break;
                default:
                    if (code > RoomCell::box) PlaceTile(code, cell);
            }
        }
}

// At most one cage stands in a level. has_cage_obj is set only at the very end, so a room that
// loses the draw or has no space leaves the chance to the next one.
void RGRoomX::CreateRoomSpecialObject() {
    const Ref<MapManagerLevel> level = mapManagerLevel();
    if (!level || RGGameProcess::Inst()->this_index < 1 || BattleData::data().IsSandbox() || room_type != RoomKind::battle ||
        level->has_cage_obj)
        return;
    const bool branch = level->IsBranchRoom(float(room_x), float(room_y));
    if (rg_random.Range(0, 100) >= (branch ? RGGameConst::BRANCH_CREATE_CAGE_OBJ_RATE : RGGameConst::CREATE_CAGE_OBJ_RATE)) return;
    Log(branch ? "=== branch room cage ===" : "=== main room cage ===");
    const Vec2 place = GetRandomEmptyPos();
    // Negative coordinates are how GetRandomEmptyPos says that it found nothing.
    if (place.x < 0 || place.y < 0) return;
    const Template cage = ResourcesUtil::Load(RGGameConst::CAGE_OBJ);
    if (!cage) return;
    // Takes the cage's surroundings out of floor_list, or GetRoomReward could put a chest there.
    RemoveEmptyPointAfterSpecialObj(place);
    need_cage = true;
    Clone(cage, floor_group)->SetLocalPosition(CellPosition(place));
    level->has_cage_obj = true;
}

// The middle of the lower part of a free area of three by five.
Vec2 RGRoomX::GetRandomEmptyPos() {
    std::vector<Vec2> found;
    // The overlap test needs places in the world, while the places found are kept in cells.
    const Vec2 corner = Position() + CellPosition({});
    // The bounds keep the whole area inside: in a room of 17 by 17, x runs from 0 to 13 and y from
    // 3 to 11, so the highest area ends at 16.
    for (int x = 0; x < room_width - 3; ++x)
        for (int y = 3; y < room_height - 5; ++y)
            if (!Physics::OverlapBox(corner + Vec2(x + 1.5f, y + 2.5f), {3, 5}, 0, ObjCheckMask()))
                found.push_back(Vec2(float(x), float(y)) + special_obj_offset);
    return found.empty() ? Vec2(-1, -1) : RandomUtil::GetRandomObject(found, rg_random);
}

// Takes the offset off again to get back to the area's corner, then clears the area and a margin.
// From corner (4, 6) the columns 3 to 8 and the rows 5 to 12 go.
void RGRoomX::RemoveEmptyPointAfterSpecialObj(Vec2 pos) {
    const Vec2 corner = pos - special_obj_offset;
    std::erase_if(floor_list, [&](Vec2 cell) {
        return cell.x >= corner.x - 1 && cell.x <= corner.x + 4 && cell.y >= corner.y - 1 && cell.y <= corner.y + 6;
    });
}
