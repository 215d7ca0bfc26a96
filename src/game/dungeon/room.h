// One room of the dungeon: floor, walls, obstacles, four sides with an aisle or without, and a fight to win in it.
#pragma once

#include "game/run/random_behaviour.h"

class EnemyMaker;
class MapManagerLevel;
class RGAisle;
class RGDoor;
class RoomStone;
class UIMap;

// What a room is for: its `room_type`.
struct RoomKind {
    enum { start, battle, end, chest, special };
};

// How far the hero is with a room: its `process`. It never goes back.
struct RoomState {
    enum { not_entered, fight, passed };
};

// What stands in a cell of a room's `map`. Other numbers are places in the level's `obstacle_list`.
struct RoomCell {
    enum { doorway = -2, kept_free, floor, wall, box, column = 8, broad_column, lamp = 11 };
};

// Numbers that a room keeps for its cells, each -100 at first.
class RoomExtraData {
public:
    std::vector<std::vector<int>> room_map;
};

class RGRoomX : public RandomBehaviour {
public:
    int process = RoomState::not_entered;
    int room_width = 15, room_height = 15;
    int room_type = RoomKind::start;
    int wall_level = 0, obstacle_level = 0;
    bool random_room = true;  // false: laid out by hand in the template
    Ref<EnemyMaker> e_maker;
    int room_y = 0, room_x = 1;
    std::array<int, 4> entrance{};      // by direction: east, south, west, north
    std::vector<std::vector<int>> map;  // [x][y], a RoomCell each
    std::vector<Vec2> floor_list;       // free cells
    Ref<Object> wall_group, floor_group;
    Ref<RGAisle> aisle_n, aisle_e, aisle_w, aisle_s;
    Ref<RGDoor> door_n, door_e, door_w, door_s;
    bool door_open = true;
    int room_x_offset = 0, room_y_offset = 0;
    int special_box_rate = 8;  // percent
    bool create_with_close_state = false;
    bool need_cage = false;
    std::shared_ptr<RoomExtraData> room_extra_data;
    Ref<RoomStone> stone;

    static constexpr int EdgeLayer = 17;
    static constexpr Vec2 middle{20, 20};  // from its corner, however large it is
    static constexpr Vec2 special_obj_offset{1.5f, 1.5f};
    static LayerMask ObjCheckMask();

    void SetUpRGRandom() override;
    void SetRGRandomSeed(int seed) override;  // it may wait for the rooms before it
    void OnSetRGRandomSeed(int seed) override;
    virtual Ref<MapManagerLevel> mapManagerLevel();
    void WhenCreated() override;
    void WhenStarted() override;
    virtual void StartRoom();
    virtual bool isBattleRoom();
    virtual void CloseDoor();
    virtual void OpenDoor();
    virtual void ClearRoom();
    virtual void SetUpRoom();
    virtual void CreateAisle();
    virtual void CreateWall();
    virtual void CreateRoomSpecialObject();
    virtual void CreateObstacle();
    virtual std::vector<std::string> GetChestArr();
    virtual void GetRoomReward();

    void StartRoom(float position_x, float position_y);  // and puts the hero there, clear of the doors that shut
    bool NoticeHero(const Ref<Collider>& body);          // starts the room for a hero who comes in; false for anybody else, or shut doors
    Vec2 ClearOfDoors(Vec2 feet) const;                  // the nearest place inside from which rising posts push nobody out
    void LoadRoom();
    void CreateRoomObstacle();
    void CreateFloor();
    bool IsWallIntersect(int rx, int ry, int rw, int rh);  // true when nothing is in the way
    Vec2 GetRandomEmptyPos();                              // (-1, -1) if there is none
    void RemoveEmptyPointAfterSpecialObj(Vec2 pos);
    void SetUpLevelSpecial();
    void ChangeDoorsColor(bool isRed);
    void WarnOfDanger();  // an elite's or a boss's doors are red
    bool IsClear();
    bool FightIsOn() const { return process == RoomState::fight; }
    Vec2 Middle() const { return Position() + middle; }
    void ForceClearRoom();
    Sprite GetMinimapSprite(Ref<UIMap> map);
    RoomExtraData& GetRoomExtraData();
    int GapMiddle() const;                        // of each side, where a door may be
    Vec2 CellPosition(Vec2 cell) const;           // room-local
    Ref<Object> PlaceTile(int index, Vec2 cell);  // one of the level's obstacles; none if it has no such

    bool FillsItsCell();  // of a level's grid, with rock; else it ends at its walls

protected:
    using AreaTest = std::function<bool(int x, int y, int width, int height)>;

    static std::vector<int> Sizes();  // that a side may have, for so many players
    void DrawSize();
    void DrawLevels();  // how many blocks and boxes it gets
    void MakeGrid();
    void MarkBorder();
    void MarkDoorway(int side);  // the cells that are kept free before a door
    void Build();                // floor, walls and obstacles
    void MarkWallBlocks(const AreaTest& kept_free = {});
    std::vector<Vec2> DrawBoxes();  // their cells
    void MarkBoxes();
    void PlaceObstacles();

private:
    bool asks_for_seed = false;
    std::optional<int> waiting_seed;

    Ref<Object> PlaceReward(const Template& chest, Vec2 cell);
};

// Which of the level's six floor tiles lies where, column after column.
std::vector<int> FloorTiles(int columns, int rows, bool new_pattern, RandomSource random);

// Stands where a hand-made room wants one of the level's obstacles.
class RGObjectSkin : public Behaviour {
public:
    int obj_index = 0;
};
