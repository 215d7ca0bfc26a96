// What the dungeon is built of. Floors and walls are thousands of tiles; here they become a few pictures and a few long colliders.
#pragma once

#include <array>

#include "game/game.h"

class MapManagerLevel;

// On a wall tile's template: how such a wall looks.
class WallTile : public Component {
public:
    Sprite top;   // of the rock, from above
    Sprite face;  // two units tall, where a floor lies before it
    Colour colour;
    Sprite rim;  // fifteen frames: the rock's edge to the north, east, south and west, added as 1, 2, 4 and 8
};

// The floor and walls of one room with its halves of the passages. Cells are room-local places.
class RoomStone : public Behaviour {
public:
    Vec2 origin;               // where the cell (0, 0) has its middle
    bool stands_free = false;  // on an open floor, so that its walls are seen from outside too

    void LayFloor(int x, int y, const Template& tile, const Ref<Object>& group);
    // The layer of the wall's collider; below 0 it is the tile's own.
    void BuildWall(int x, int y, const Template& tile, const Ref<Object>& group, int layer = -1);
    void Shade(int x, int y);              // a block stands there
    void Clear(const Ref<Object>& group);  // takes its cells away again, and its children
    void Finish();                         // makes what was laid and built since the last time
    void Unpaint();                        // before it is built anew, perhaps of other stone
    bool Finished() const { return finished; }

    static void FillRock(MapManagerLevel& level);  // between the rooms, and around them

private:
    struct Cell {
        int x, y;
        Template tile;
        Ref<Object> group;
        int layer;
        bool wall, standing;
    };
    struct Grid;
    void MakeColliders();
    void MakeMaps(const Template& floor_tile, const Template& wall_tile);
    void Paint();
    Grid Sorted() const;
    void ChoosePictures(Grid& grid, const Ref<WallTile>& plain);
    std::vector<int> DarkenRock(const Grid& grid);
    void DrawRims(const Grid& grid, const WallTile& plain, const std::vector<int>& away);
    std::array<Ref<TileMap>, 8> Maps() const { return {floor, under, wall, rim, deep[0], deep[1], deep[2], deep[3]}; }
    std::vector<Cell> cells;
    std::vector<Vec2> blocks;
    Ref<TileMap> floor, under, wall, rim;
    std::array<Ref<TileMap>, 4> deep;  // the rock again, darker and darker away from the room
    bool finished = false;
};
