/*
 * Turns the floor and wall cells recorded for a room into a few tile maps and long box colliders.
 * LayFloor, BuildWall and Shade just note what is wanted; Finish then makes colliders for the
 * walls that have none yet and paints all cells afresh. Painting sorts the cells into a Grid,
 * chooses pictures, darkens the rock and draws rims, in this order, as each step reads what the
 * one before has written. Unpaint removes the maps but keeps cells and colliders, so that a later
 * Finish can paint again. FillRock works apart from this, on the whole level.
 */
#include "game/dungeon/stone.h"

#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"

namespace {

// In a Grid, rock also stands for cells where nothing was laid. ChoosePictures turns rock into
// face where a floor lies south of it.
enum Kind : std::uint8_t { rock, floor_cell, face };

// Mostly the first picture. It draws from no stream: players needn't agree on it, but on what follows.
Sprite SomeOf(const std::vector<Sprite>& pictures, int x, int y) {
    // A hash of the place, so a cell keeps its picture whenever it is painted again. The products
    // may wrap, which is well defined for unsigned numbers.
    unsigned h = unsigned(x) * 73856093u ^ unsigned(y) * 19349663u;
    h = (h ^ (h >> 13)) * 1274126177u;
    const unsigned chance = (h ^ (h >> 16)) % 100;
    // Seventy in a hundred take the first picture at once. Of four pictures, a chance of 6 takes
    // the one at index 2, and 45 takes the first. The list must hold at least one.
    return pictures[chance < 30 ? chance % pictures.size() : 0];
}

Ref<WallTile> WallTileOf(const Template& tile) { return PartOf<WallTile>(tile); }

// A wall is one stone thick. Behind it the rock lies in the dark, so that a room is seen to end.
Colour Dimmed(Colour colour, int steps) {
    // Steps run from 0 to 3, one for each map in deep. Blue fades less than the rest: at step 3 it
    // keeps .27 + .06 = .33, which gives far rock a cold tint.
    constexpr float left[] = {.95f, .42f, .34f, .27f};
    return {colour.r * left[steps], colour.g * left[steps], colour.b * (left[steps] + .02f * steps), colour.a};
}
// Shared by the deep maps and FillRock, so that the rock of a room and the rock between rooms
// match.
constexpr float rock_lit = .94f;

Ref<TileMap> MakeMap(const Ref<Object>& parent, const char* name, const char* layer, int order, const Template& like) {
    const Ref<Object> made = Object::Make(name, parent);
    made->SetLocalPosition({-.5f, -.5f});  // tiles lie around their places
    const Ref<TileMap> map = made->Add<TileMap>();
    map->SetSortingLayer(layer);
    map->order = order;
    map->lit = 1;
    if (const Ref<WallTile> look = WallTileOf(like)) map->colour = look->colour;
    // Comes second, so a sprite's colour wins over that of a WallTile. With neither, the map keeps
    // the colour it was made with.
    if (const Ref<SpriteRenderer> look = like ? like->Get<SpriteRenderer>() : nullptr) map->colour = look->colour;
    return map;
}

}  // namespace

void RoomStone::LayFloor(int x, int y, const Template& tile, const Ref<Object>& group) {
    if (tile) cells.push_back({x, y, tile, group, -1, false, false});
}
void RoomStone::BuildWall(int x, int y, const Template& tile, const Ref<Object>& group, int layer) {
    if (tile) cells.push_back({x, y, tile, group, layer, true, false});
}
void RoomStone::Shade(int x, int y) { blocks.push_back(Vec2(x, y)); }
void RoomStone::Clear(const Ref<Object>& group) {
    // The pictures stay as they are until the next Finish paints without these cells.
    std::erase_if(cells, [&](const Cell& cell) { return cell.group == group; });
    // From the last child down, so that the indexes still to come hold even if a child leaves the
    // list at once. The colliders made for this group are among them.
    for (int i = group->ChildCount(); i-- > 0;) Destroy(group->Child(i));
}

void RoomStone::Finish() {
    MakeColliders();
    Paint();
    finished = true;
}

void RoomStone::Unpaint() {
    // They must be gone at once: Paint makes new maps only when it finds no floor map.
    for (const Ref<TileMap>& map : Maps())
        if (map) DestroyNow(map->object());
    finished = false;
}

// Walls in a row share one collider: fewer things to keep, and no seams to catch on.
void RoomStone::MakeColliders() {
    // Walls that stand already are left out, so Finish may be called again after more is built; a
    // new wall doesn't join an older collider. These point into cells, which mustn't grow or
    // shrink meanwhile.
    std::vector<Cell*> due;
    for (Cell& cell : cells)
        if (cell.wall && !cell.standing) due.push_back(&cell);
    // The tile isn't compared: a row of mixed tiles gets a clone of the first one's.
    const auto alike = [](const Cell& a, const Cell& b) { return a.group == b.group && a.layer == b.layer; };
    const auto next = [&](const Cell& from, int dx, int dy) -> Cell* {
        for (Cell* cell : due)
            if (!cell->standing && cell->x == from.x + dx && cell->y == from.y + dy && alike(*cell, from)) return cell;
        return nullptr;
    };
    for (Cell* first : due) {
        if (first->standing) continue;
        // Marked before the search, like each cell the row takes in below, so that no cell ends up
        // in two colliders.
        first->standing = true;
        // A corner goes to the row that runs east and west, and the northward row begins beside
        // it. A cell with no neighbour counts as upright with length 1.
        const bool across = next(*first, 1, 0) || next(*first, -1, 0);
        const int dx = across, dy = !across;
        int before = 0, after = 0;
        while (Cell* cell = next(*first, dx * (after + 1), dy * (after + 1))) cell->standing = true, ++after;
        while (Cell* cell = next(*first, -dx * (before + 1), -dy * (before + 1))) cell->standing = true, ++before;

        const Ref<Object> made = Clone(first->tile, first->group);
        // If the first cell is at x = 5 and the row covers 3 to 6, before is 2 and after is 1: the
        // length is 4 and the middle lies at 5 - .5 = 4.5.
        const float length = float(before + after + 1), middle = (after - before) / 2.f;
        made->SetLocalPosition({first->x + dx * middle, first->y + dy * middle});
        if (first->layer >= 0) made->layer = first->layer;
        if (const Ref<BoxCollider> box = made->Get<BoxCollider>()) box->SetSize(across ? Vec2{length, 1} : Vec2{1, length});
    }
}

// The cells of a room and of the rock around it, as Paint fills them.
struct RoomStone::Grid {
    // The right and high ends are exclusive.
    int left = 0, low = 0, right = 0, high = 0;
    std::vector<Kind> kinds;
    std::vector<const Object*> tiles;  // none where nothing was laid

    int Columns() const { return right - left; }
    // Row by row from the low left corner. With left -2, low -1 and right 4 there are 6 columns,
    // and (0, 1) is at 2 * 6 + 2 = 14. The place must lie within the grid.
    std::size_t At(int x, int y) const { return std::size_t(y - low) * Columns() + (x - left); }
    Ref<WallTile> Wall(std::size_t cell, const Ref<WallTile>& plain) const {
        // A wall built of its own tile keeps that look. Floors are left out, as their tile says
        // nothing about walls.
        const Ref<WallTile> own = tiles[cell] && kinds[cell] != floor_cell ? tiles[cell]->Get<WallTile>() : Ref<WallTile>();
        return own ? own : plain;
    }
};

void RoomStone::MakeMaps(const Template& floor_tile, const Template& wall_tile) {
    floor = MakeMap(object(), "floor", "Floor", 0, floor_tile);
    under = MakeMap(object(), "under", "Floor", 1, floor_tile);
    under->shadow = .5f;
    wall = MakeMap(object(), "wall", "Wall", 0, wall_tile);
    wall->shadow = .375f;
    for (int k = 0; k < int(deep.size()); ++k) {
        deep[k] = MakeMap(object(), "deep", "Wall", 0, wall_tile);
        deep[k]->depth = -.1f;
        deep[k]->colour = Dimmed(deep[k]->colour, k);
        deep[k]->lit = rock_lit;
    }
    rim = MakeMap(object(), "rim", "Wall", 1, wall_tile);
    // MakeMap has put them around the object's own place; origin moves them to where the room's
    // cell (0, 0) lies.
    for (const Ref<TileMap>& map : Maps()) map->object()->Translate(origin);
}

void RoomStone::Paint() {
    if (cells.empty()) return;
    Template floor_tile, wall_tile;
    // The last cell laid of each kind gives the look, but the level's first wall tile goes before
    // it if there is one.
    for (const Cell& cell : cells) (cell.wall ? wall_tile : floor_tile) = cell.tile;
    const Ref<RGRoomX> room = Get<RGRoomX>();
    if (const Ref<MapManagerLevel> level = room ? room->mapManagerLevel() : nullptr; level && !level->wall_list.empty())
        wall_tile = level->wall_list.front();
    // Maps are kept from one painting to the next, and so are their colours, until Unpaint removes
    // them.
    if (!floor) MakeMaps(floor_tile, wall_tile);

    Grid grid = Sorted();
    for (const Ref<TileMap>& map : Maps()) {
        // All maps get the same frame, so one index means the same cell in each of them and in the
        // grid.
        map->left = grid.left, map->low = grid.low, map->columns = grid.Columns();
        map->cells.assign(grid.kinds.size(), {});
    }
    const Ref<WallTile> plain = WallTileOf(wall_tile);
    // Fills the floor and wall maps, from which the shade of blocks, the darker rock and the rims
    // are taken below.
    ChoosePictures(grid, plain);
    // Blocks hide the floor below them, which is what throws their shade.
    for (const Vec2 block : blocks) under->Set(int(block.x), int(block.y), floor->At(int(block.x), int(block.y)));
    if (plain) DrawRims(grid, *plain, DarkenRock(grid));
}

RoomStone::Grid RoomStone::Sorted() const {
    Grid grid;
    if (!stands_free) grid.right = grid.high = MapManagerLevel::cell;
    // A cell beyond an edge pushes it outward with room for rock: a cell at x = -1 moves left from
    // 0 to -3, and one at y = 20 moves high from 20 to 24, which adds three rows above it.
    for (const Cell& cell : cells) {
        if (cell.x < grid.left) grid.left = cell.x - 2;
        if (cell.y < grid.low) grid.low = cell.y - 2;
        if (cell.x >= grid.right) grid.right = cell.x + 3;
        if (cell.y >= grid.high) grid.high = cell.y + 4;
    }
    if (stands_free) ++grid.high;  // for the upper half of the northern wall's face
    grid.kinds.assign(std::size_t(grid.Columns()) * (grid.high - grid.low), rock);
    grid.tiles.resize(grid.kinds.size());
    for (const bool walls : {false, true})  // a wall may stand on a floor
        for (const Cell& cell : cells)
            if (cell.wall == walls) {
                grid.tiles[grid.At(cell.x, cell.y)] = cell.tile.Get();
                grid.kinds[grid.At(cell.x, cell.y)] = walls ? rock : floor_cell;
            }
    if (const Ref<RGRoomX> room = Get<RGRoomX>(); room && stands_free)  // its northern corners are as tall as the face between them
        for (const int x : {room->room_x_offset - 1, room->room_x_offset + room->room_width}) {
            const int y = room->room_y_offset + room->room_height;
            // A copied tile makes the upper cell count as laid. Otherwise DrawRims would take it
            // for open ground.
            grid.tiles[grid.At(x, y + 1)] = grid.tiles[grid.At(x, y)];
        }
    return grid;
}

void RoomStone::ChoosePictures(Grid& grid, const Ref<WallTile>& plain) {
    // A room fills its cell of the level's grid; one that stands alone shows only what it has laid and built.
    const Ref<RGRoomX> room = Get<RGRoomX>();
    const bool alone = !room || !room->FillsItsCell();
    const std::vector<Sprite> tops = plain ? Sprite::Frames(plain->top.Name()) : std::vector<Sprite>();
    const std::size_t columns = grid.Columns();
    std::vector<Kind>& kinds = grid.kinds;
    // From south to north: a cell looks at the one below it and may mark the one above it before
    // that one's turn comes.
    for (int y = grid.low; y < grid.high; ++y)
        for (int x = grid.left; x < grid.right; ++x) {
            const std::size_t i = grid.At(x, y);
            const Object* tile = grid.tiles[i];
            if (alone && !tile) continue;
            if (kinds[i] == floor_cell) {
                if (const Ref<SpriteRenderer> picture = tile->Get<SpriteRenderer>()) floor->cells[i] = picture->sprite;
            } else if (plain && y > grid.low && kinds[i] == rock && kinds[i - columns] == floor_cell) {
                kinds[i] = face;
                // A face is two units tall, so the rock above belongs to it and must not be
                // darkened. With floor in row 5 and rock from row 6 on, rows 6 and 7 become face
                // and row 8 stays rock.
                if (y + 1 < grid.high && kinds[i + columns] == rock) kinds[i + columns] = face;
                wall->cells[i] = grid.Wall(i, plain)->face;
            } else if (plain)
                wall->cells[i] = tile ? grid.Wall(i, plain)->top : SomeOf(tops, x, y);
        }
}

// Answers how far each piece of rock lies from whatever is open.
std::vector<int> RoomStone::DarkenRock(const Grid& grid) {
    const int darkest = int(deep.size());
    // Rock that no step reaches keeps the darkest value.
    std::vector<int> away(grid.kinds.size(), darkest);
    for (std::size_t i = 0; i < away.size(); ++i)
        if (grid.kinds[i] != rock) away[i] = 0;
    // Each step goes out from the cells of the step before to all eight neighbours. With floor at
    // x = 10 and rock east of it, 11 gets 1, 12 gets 2, 13 gets 3, and all from 14 on have 4.
    for (int step = 1; step <= darkest; ++step)
        for (int y = grid.low; y < grid.high; ++y)
            for (int x = grid.left; x < grid.right; ++x)
                if (away[grid.At(x, y)] == step - 1)
                    for (int near_y = std::max(y - 1, grid.low); near_y <= std::min(y + 1, grid.high - 1); ++near_y)
                        for (int near_x = std::max(x - 1, grid.left); near_x <= std::min(x + 1, grid.right - 1); ++near_x)
                            away[grid.At(near_x, near_y)] = std::min(away[grid.At(near_x, near_y)], step);
    for (std::size_t i = 0; i < away.size(); ++i)
        if (away[i] > 0) deep[away[i] - 1]->cells[i] = wall->cells[i];
    return away;
}

void RoomStone::DrawRims(const Grid& grid, const WallTile& plain, const std::vector<int>& away) {
    const std::vector<Sprite> rims = plain.rim ? Sprite::Frames(plain.rim.Name()) : std::vector<Sprite>();
    const auto open = [&](int x, int y) {
        // Past the grid's end a room on an open floor has open ground, any other has more rock.
        if (x < grid.left || y < grid.low || x >= grid.right || y >= grid.high) return stands_free;
        return grid.kinds[grid.At(x, y)] != rock || (stands_free && !grid.tiles[grid.At(x, y)]);
    };
    for (int y = grid.low; y < grid.high; ++y)
        for (int x = grid.left; x < grid.right; ++x) {
            const std::size_t i = grid.At(x, y);
            if (away[i] != 1 || !wall->cells[i]) continue;
            // Open to the north and west gives 1 + 8 = 9, the frame at index 8. Rock that touches
            // an open cell just at a corner gives 0 and gets no rim.
            const int sides = open(x, y + 1) + 2 * open(x + 1, y) + 4 * open(x, y - 1) + 8 * open(x - 1, y);
            if (sides && sides <= int(rims.size())) rim->cells[i] = rims[sides - 1];
        }
}

void RoomStone::FillRock(MapManagerLevel& level) {
    const Ref<WallTile> look = level.wall_list.empty() ? Ref<WallTile>() : WallTileOf(level.wall_list.front());
    if (!look) return;
    const Ref<TileMap> map = MakeMap(level.object(), "rock", "Floor", -1, level.wall_list.front());
    // The same step as the last deep map, so that the rock of a room goes over into this without a
    // seam.
    map->colour = Dimmed(map->colour, 3);
    map->lit = rock_lit;
    constexpr int around = 20, cell = MapManagerLevel::cell, all = MapManagerLevel::grid * cell + 2 * around;
    map->left = map->low = -around, map->columns = all;
    map->cells.assign(std::size_t(all) * all, {});
    const std::vector<Sprite> tops = Sprite::Frames(look->top.Name());
    for (int y = 0; y < all; ++y)
        for (int x = 0; x < all; ++x) {
            const int room_x = x - around, room_y = y - around;
            // Tested before the division below, since places in the margin have no entry in
            // room_relation.
            const bool on_grid = room_x >= 0 && room_y >= 0 && room_x < all - 2 * around && room_y < all - 2 * around;
            // Where a room stands this map stays empty.
            if (on_grid && level.room_relation[room_x / cell][room_y / cell]) continue;
            map->cells[std::size_t(y) * all + x] = SomeOf(tops, x, y);
        }
}

CLASS(WallTile, Component) { FIELDS(top, face, rim, colour); }
CLASS(RoomStone, Behaviour) { FIELDS(origin, stands_free); }
