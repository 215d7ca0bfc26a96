// A dungeon level: a chain of rooms on a grid of five by five, with a few branches, each of 41 x 41 units.
#pragma once

#include <array>

#include "game/dungeon/map_manager.h"
#include "game/objects/object_distribution.h"

class MapManagerLevel : public MapManager {
public:
    struct EnemyInfo {
        Template enemy, exEnemy;
        int weight = 0;
    };
    static constexpr int grid = 5, cell = 41;  // rooms each way, units of a room

    int room_count = 108;  // numbered battle rooms, plus one
    int chest_level = 0;
    int this_room_x = 2, this_room_y = 2;
    Ref<RGRoomX> the_room;                                    // entered last; while the level is built, made last
    std::array<std::array<int, grid>, grid> room_relation{};  // [x][y]: 0 nothing, else the place in the chain
    std::vector<Vec2> map_list;                               // cells in the order of their making
    int map_long = 0;                                         // steps of the walk; at most 7
    std::vector<std::string> special_rooms;
    bool has_badass = false;
    std::vector<Template> room_start_list, room_end_list;
    std::vector<ObjectDistribution> room_chest_distributions, room_special_distributions;
    std::vector<Template> floor_list, wall_list, obstacle_list;
    std::vector<EnemyInfo> enemy_infos;
    bool use_new_floor_pattern = false;
    int ran_room_probability = 50;  // percent
    bool has_cage_obj = false;
    std::vector<Vec2> branch_room_list;
    std::vector<int> usedRoom;

    void WhenCreated() override;
    int chestLevel() override { return chest_level; }
    void SetRGRandomSeed(int seed) override;
    void CreateMap() override;
    virtual Routine CreateRoom(int vx, int vy, int room_type);

    static Ref<MapManagerLevel> GetInstance();
    static Ref<MapManagerLevel> Instance();  // none if the scene's map manager is of another kind
    const std::array<std::array<int, grid>, grid>& GetRelation() const { return room_relation; }
    int GetRoomType();
    bool IsInMapList(int tx, int ty);  // true when the cell is free: the name has always read the other way
    void AddBranchRoom(float x, float y) { branch_room_list.push_back({x, y}); }
    bool IsBranchRoom(float x, float y);
    void IntoAisle(int value);
    int GetRandomRoomIndex();
    Routine LoadingRoomBundle(std::string roomName);

protected:
    void ShowFirstRoom() const;                               // before anybody is there whom the camera could follow
    void PlaceRoom(const Ref<Object>& made, int vx, int vy);  // names it, and opens it towards its neighbours

private:
    void WalkChain();
    void AddBranches();
    Template PickSpecialRoom();
    std::vector<Vec2> waiting;  // cells whose rooms are being read; they go on in this order, so that all players draw alike
};

// Directions of entrances, aisles and doors.
enum Direction4 { east, south, west, north };
inline constexpr Vec2 steps4[] = {{1, 0}, {0, -1}, {-1, 0}, {0, 1}};
