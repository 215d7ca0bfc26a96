#include "game/dungeon/stone.h"

#include "game/dungeon/map_manager_level.h"

namespace {

enum Kind : std::uint8_t { rock, floor_cell, face };

// A picture for a place that is the same whoever looks, and draws from no stream.
unsigned Chance(int x, int y) {
    unsigned h = unsigned(x) * 73856093u ^ unsigned(y) * 19349663u;
    h = (h ^ (h >> 13)) * 1274126177u;
    return (h ^ (h >> 16)) % 100;
}

Ref<WallTile> LookOf(const Template& tile) { return tile ? tile->Get<WallTile>() : Ref<WallTile>(); }

Ref<TileMap> MakeMap(const Ref<Object>& parent, const char* name, const char* layer, int order, const Template& like) {
    const Ref<Object> made = Object::Make(name, parent);
    made->SetLocalPosition({-.5f, -.5f});  // tiles lie around their places
    const Ref<TileMap> map = made->Add<TileMap>();
    map->SetSortingLayer(layer);
    map->order = order;
    map->lit = 1;
    if (const Ref<WallTile> look = LookOf(like)) map->colour = look->colour;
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
void RoomStone::Clear(const Ref<Object>& group) {
    std::erase_if(cells, [&](const Cell& cell) { return cell.group == group; });
    for (int i = group->ChildCount(); i-- > 0;) Destroy(group->Child(i));
}

void RoomStone::Finish() {
    MakeColliders();
    Paint();
    finished = true;
}

// Walls in a row share one collider: fewer things to keep, and no seams to catch on.
void RoomStone::MakeColliders() {
    std::vector<Cell*> due;
    for (Cell& cell : cells)
        if (cell.wall && !cell.standing) due.push_back(&cell);
    const auto alike = [](const Cell& a, const Cell& b) { return a.group == b.group && a.layer == b.layer; };
    const auto next = [&](const Cell& from, int dx, int dy) -> Cell* {
        for (Cell* cell : due)
            if (!cell->standing && cell->x == from.x + dx && cell->y == from.y + dy && alike(*cell, from)) return cell;
        return nullptr;
    };
    for (Cell* first : due) {
        if (first->standing) continue;
        first->standing = true;
        const bool across = next(*first, 1, 0) || next(*first, -1, 0);
        const int dx = across, dy = !across;
        int before = 0, after = 0;
        while (Cell* cell = next(*first, dx * (after + 1), dy * (after + 1))) cell->standing = true, ++after;
        while (Cell* cell = next(*first, -dx * (before + 1), -dy * (before + 1))) cell->standing = true, ++before;

        const Ref<Object> made = Clone(first->tile, first->group);
        const float length = float(before + after + 1), middle = (after - before) / 2.f;
        made->SetLocalPosition({first->x + dx * middle, first->y + dy * middle});
        if (first->layer >= 0) made->layer = first->layer;
        if (const Ref<BoxCollider> box = made->Get<BoxCollider>()) box->SetSize(across ? Vec2{length, 1} : Vec2{1, length});
    }
}

void RoomStone::Paint() {
    if (cells.empty()) return;
    Template floor_tile, wall_tile;
    for (const Cell& cell : cells) (cell.wall ? wall_tile : floor_tile) = cell.tile;
    if (!floor) {
        floor = MakeMap(object(), "floor", "Floor", 0, floor_tile);
        wall = MakeMap(object(), "wall", "Wall", 0, wall_tile);
        rim = MakeMap(object(), "rim", "Wall", 1, wall_tile);
        wall->shadow = .375f;
    }
    for (const Ref<TileMap>& map : {floor, wall, rim}) map->Clear();

    // A room fills its cell of the level's grid; one without a level ends behind its walls.
    int left = 0, low = 0, right = MapManagerLevel::cell, high = MapManagerLevel::cell;
    for (const Cell& cell : cells) {
        left = std::min(left, cell.x - 2), low = std::min(low, cell.y - 2);
        right = std::max(right, cell.x + 3), high = std::max(high, cell.y + 4);
    }
    const int columns = right - left, rows = high - low;
    std::vector<Kind> kinds(std::size_t(columns) * rows, rock);
    std::vector<Template> tiles(kinds.size());
    const auto at = [&](int x, int y) -> std::size_t { return std::size_t(y - low) * columns + (x - left); };
    for (const Cell& cell : cells) {
        tiles[at(cell.x, cell.y)] = cell.tile;
        if (!cell.wall) kinds[at(cell.x, cell.y)] = floor_cell;
    }
    const Ref<WallTile> plain = LookOf(wall_tile);

    for (const Ref<TileMap>& map : {floor, wall, rim}) {
        map->left = left, map->low = low, map->columns = columns;
        map->cells.assign(kinds.size(), {});
    }
    const auto look = [&](std::size_t i) {
        const Ref<WallTile> own = kinds[i] == floor_cell ? Ref<WallTile>() : LookOf(tiles[i]);
        return own ? own : plain;
    };
    for (int y = low; y < high; ++y)
        for (int x = left; x < right; ++x) {
            const std::size_t i = at(x, y);
            if (kinds[i] == floor_cell) {
                if (const Ref<SpriteRenderer> picture = tiles[i]->Get<SpriteRenderer>()) floor->cells[i] = picture->sprite;
                continue;
            }
            if (!plain) continue;
            if (y > low && kinds[i] == rock && kinds[i - columns] == floor_cell) {
                kinds[i] = face;
                if (y + 1 < high && kinds[i + columns] == rock) kinds[i + columns] = face;
                wall->cells[i] = look(i)->face;
            } else if (kinds[i] == rock)
                wall->cells[i] = look(i)->top;
            else  // the upper half of a face
                wall->cells[i] = look(i)->top;
        }
    if (!plain || !plain->rim) return;
    const std::vector<Sprite> rims = Sprite::Frames(plain->rim.Name());
    const auto open = [&](int x, int y) { return x >= left && y >= low && x < right && y < high && kinds[at(x, y)] != rock; };
    for (int y = low; y < high; ++y)
        for (int x = left; x < right; ++x) {
            if (open(x, y)) continue;
            const int sides = open(x, y + 1) + 2 * open(x + 1, y) + 4 * open(x, y - 1) + 8 * open(x - 1, y);
            if (sides && sides <= int(rims.size())) rim->cells[at(x, y)] = rims[sides - 1];
        }
}

void RoomStone::FillRock(MapManagerLevel& level) {
    const Ref<WallTile> look = level.wall_list.empty() ? Ref<WallTile>() : LookOf(level.wall_list.front());
    if (!look) return;
    const Ref<TileMap> map = MakeMap(level.object(), "rock", "Floor", -1, level.wall_list.front());
    constexpr int around = 20, cell = MapManagerLevel::cell, all = MapManagerLevel::grid * cell + 2 * around;
    map->left = map->low = -around, map->columns = all;
    map->cells.assign(std::size_t(all) * all, {});
    const std::vector<Sprite> tops = Sprite::Frames(look->top.Name());
    for (int y = 0; y < all; ++y)
        for (int x = 0; x < all; ++x) {
            const int room_x = x - around, room_y = y - around;
            const bool on_grid = room_x >= 0 && room_y >= 0 && room_x < all - 2 * around && room_y < all - 2 * around;
            if (on_grid && level.room_relation[room_x / cell][room_y / cell]) continue;
            const unsigned chance = Chance(x, y);
            map->cells[std::size_t(y) * all + x] = tops[chance < 30 ? chance % tops.size() : 0];
        }
}

CLASS(WallTile, Component) { FIELDS(top, face, rim, colour); }
CLASS(RoomStone, Behaviour) {}
