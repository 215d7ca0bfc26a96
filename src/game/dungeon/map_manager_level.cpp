/*
 * Builds a dungeon level from one random stream. Seeding leads to CreateMap, which first lays out
 * cells only, a chain walked from the centre and then its branches, and after that starts a
 * CreateRoom routine for each cell. A cell's place in map_list decides its kind, and the numbers
 * in room_relation decide which neighbours it opens to, so both must be complete before rooms are
 * made. Rooms that load a bundle queue in waiting to keep the draws in order.
 */
#include "game/dungeon/map_manager_level.h"

#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/dungeon/room.h"
#include "game/dungeon/stone.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/bugly_util.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/players_in_level.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"

static bool OnGrid(int x, int y) { return x >= 0 && y >= 0 && x < MapManagerLevel::grid && y < MapManagerLevel::grid; }

void MapManagerLevel::WhenCreated() {
    // The more players, the likelier r1_random is instead of a numbered room: 50 percent up to two
    // players, 60 for three, 70 above.
    ran_room_probability = PlayersInLevel() < 3 ? 50 : PlayersInLevel() == 3 ? 60 : 70;
    all_room.clear();
}

Ref<MapManagerLevel> MapManagerLevel::GetInstance() {
    static Ref<MapManagerLevel> instance;
    if (!instance) instance = FindOfType<MapManagerLevel>();
    return instance;
}
Ref<MapManagerLevel> MapManagerLevel::Instance() {
    const Ref<MapManager> map = MapManager::Instance();
    return dynamic_cast<MapManagerLevel*>(map.Get());
}

void MapManagerLevel::SetRGRandomSeed(int seed) {
    MapManager::SetRGRandomSeed(seed);
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    if (process->game_type != emGameMode::Normal || process->this_index < 1) return;
    const BattleData& run = BattleData::data();
    // Range stands last, so the number is drawn only when the other tests hold. The longer walk
    // has to be settled before CreateMap reads map_long.
    if (run.IsNormalMode() && run.CompareFactor(emBattleFactor::LongMap) && process->this_index <= 15 && rg_random.Range(0, 100) < 50)
        ++map_long;
    CreateMap();
    if (run.IsBossRushMode() && run.levelIndex > 11) level = ScriptLocalization::Get("item/br_talk") + " 3-5";
    if (!DataUtil::IsMultiRoom())
        if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowMessage(level, 1.5f);
}

void MapManagerLevel::ShowFirstRoom() const {
    // The start cell (2, 2) has its corner at 2 * 41 = 82 and its middle 20 units further in, at
    // the default centerPoint of 102.
    if (const Ref<Camera> camera = Camera::Main()) camera->SetPosition(centerPoint);
}

void MapManagerLevel::CreateMap() {
    this_room_x = this_room_y = 2;
    ShowFirstRoom();
    room_relation[2][2] = 1;
    map_list = {{2, 2}};
    if (map_long >= 1) WalkChain();
    AddBranches();
    RoomStone::FillRock(*this);

    const std::vector<Vec2> cells = map_list;
    for (int index = 0; index < int(cells.size()); ++index) {
        // With a map_long of 3, cell 0 is the start, 1 and 2 are battles, 3 is the end, 4 the
        // chest and the rest special. With 0 the single centre cell is an end room, because that
        // test comes before the start's.
        const int type = index > map_long + 1    ? RoomKind::special
                         : index == map_long + 1 ? RoomKind::chest
                         : index == map_long     ? RoomKind::end
                         : index > 0             ? RoomKind::battle
                                                 : RoomKind::start;
        StartRoutine(CreateRoom(int(cells[index].x), int(cells[index].y), type));
    }
}

// From the start room to the end room, each beside the one before.
void MapManagerLevel::WalkChain() {
    // One list for each room in map_list; both grow and shrink together. The lists only decide
    // when to step back: the draw itself is among all free neighbours.
    std::vector<std::vector<Vec2>> given_up(1);  // dead ends met from each room of the chain
    while (int(map_list.size()) <= map_long) {
        const int tx = int(map_list.back().x), ty = int(map_list.back().y);
        std::vector<Vec2> candidates;
        for (const Vec2 to : {Vec2(tx - 1, ty), Vec2(tx + 1, ty), Vec2(tx, ty - 1), Vec2(tx, ty + 1)})
            if (OnGrid(int(to.x), int(to.y)) && IsInMapList(int(to.x), int(to.y))) candidates.push_back(to);
        // Also true without any candidate, since all_of holds for an empty list.
        const bool hopeless = std::all_of(candidates.begin(), candidates.end(), [&](Vec2 to) {
            return std::find(given_up.back().begin(), given_up.back().end(), to) != given_up.back().end();
        });
        if (!hopeless) {
            const Vec2 next = candidates[rg_random.Range(0, int(candidates.size()))];
            map_list.push_back(next);
            given_up.emplace_back();
            // Numbers count from 1, as 0 means an empty cell: the start has 1, the first step 2.
            room_relation[int(next.x)][int(next.y)] = int(map_list.size());
            continue;
        }
        if (map_list.size() == 1) break;
        // Frees the cell again, for a later part of the chain or for a branch.
        room_relation[tx][ty] = 0;
        given_up.pop_back();
        given_up.back().push_back(map_list.back());
        map_list.pop_back();
    }
}

// Rooms beside the chain: one with a chest, and up to three more.
void MapManagerLevel::AddBranches() {
    std::array<std::array<int, grid>, grid> parents{};
    std::vector<Vec2> candidates;
    // Start and end are left out, so nothing branches off them, and a chain of two rooms gets no
    // branches at all.
    for (int k = 1; k < int(map_list.size()) - 1; ++k) {
        const int x = int(map_list[k].x), y = int(map_list[k].y);
        for (const Vec2 to : {Vec2(x - 1, y), Vec2(x, y - 1), Vec2(x + 1, y), Vec2(x, y + 1)}) {
            if (!OnGrid(int(to.x), int(to.y)) || room_relation[int(to.x)][int(to.y)]) continue;
            candidates.push_back(to);
            // A cell beside two inner rooms is listed twice and belongs to the later one. It
            // carries that room's number, by which PlaceRoom opens the two to each other.
            parents[int(to.x)][int(to.y)] = room_relation[x][y];
        }
    }
    if (candidates.empty()) return;
    const auto take = [&](Vec2 to) {
        room_relation[int(to.x)][int(to.y)] = parents[int(to.x)][int(to.y)];
        map_list.push_back(to);
        AddBranchRoom(to.x, to.y);
    };
    // Taken without a roll, and before the others, since CreateMap makes the cell right after the
    // end room the chest room.
    const int first = rg_random.Range(0, int(candidates.size()));
    take(candidates[first]);
    candidates.erase(candidates.begin() + first);

    const int chance = GameUtil::HasFactor(emBattleFactor::FullHouse) ? 90 : 70;
    int more = 0;
    for (const Vec2 to : candidates) {
        // The chance falls by 30 with each room taken: 70, 40, 10, or 90, 60, 30 with FullHouse.
        // After three it is zero or less, which ends the extra rooms. The draw precedes the check
        // for a taken cell, so each candidate costs one number.
        if (rg_random.Range(0, 100) >= chance - 30 * more || room_relation[int(to.x)][int(to.y)]) continue;
        take(to);
        ++more;
    }
}

int MapManagerLevel::GetRandomRoomIndex() {
    // Range leaves out its upper end, so a room_count of 108 gives rooms 1 to 107, or 1 to 106
    // when PlayersInLevel is not zero.
    const int end = room_count - (PlayersInLevel() != 0);
    const auto used = [&](int room) { return std::find(usedRoom.begin(), usedRoom.end(), room) != usedRoom.end(); };
    bool left = false;
    // Makes sure that an unused number exists, or the redraw below would not end. The result 0
    // sends CreateRoom to r1_random.
    for (int room = 1; room < end; ++room) left |= !used(room);
    if (!left) return 0;
    int room;
    do room = rg_random.Range(1, end);
    while (used(room));
    usedRoom.push_back(room);
    return room;
}

Routine MapManagerLevel::LoadingRoomBundle(std::string roomName) { co_await AssetBundleLoader::Inst()->LoadBundle("room/" + roomName); }

// None if the list has nothing more that this level lacks.
Template MapManagerLevel::PickSpecialRoom() {
    const auto known = [&](const Template& room) {
        return room && std::find(special_rooms.begin(), special_rooms.end(), room->name) != special_rooms.end();
    };
    // The loop below redraws until it meets a new room, so it may start only if a usable entry is
    // left.
    if (std::none_of(room_special_distributions.begin(), room_special_distributions.end(), [&](const ObjectDistribution& entry) {
            return entry.weight > 0 && entry.gameObject && entry.IsValid() && !known(entry.gameObject);
        }))
        return {};
    for (;;) {
        const ObjectDistribution* entry = ObjectDistributionUtil::GetRandomObject(room_special_distributions, &rg_random);
        if (entry && entry->gameObject && !known(entry->gameObject)) return entry->gameObject;
    }
}

Routine MapManagerLevel::CreateRoom(int vx, int vy, int room_type) {
    const auto make = [&](const Template& room) {
        if (room) PlaceRoom(Clone(room, object()), vx, vy);
    };
    switch (room_type) {
        case RoomKind::start: make(RandomUtil::GetRandomObject(room_start_list, rg_random)); co_return;
        case RoomKind::end: {
            const Template room = RandomUtil::GetRandomObject(room_end_list, rg_random);
            make(room ? room : ResourcesUtil::Load("r_transgete"));
            co_return;
        }
        case RoomKind::chest: {
            const ObjectDistribution* entry = ObjectDistributionUtil::GetRandomObject(room_chest_distributions, &rg_random);
            make(entry ? entry->gameObject : Template());
            co_return;
        }
        default: break;
    }

    const int r = rg_random.Range(0, 100);
    // Once the limit is reached or no new special room is left, a special cell falls through and
    // gets a room in the way a battle cell does.
    if (room_type == RoomKind::special && int(special_rooms.size()) < (GameUtil::HasFactor(emBattleFactor::FullHouse) ? 2 : 1)) {
        if (const Template room = PickSpecialRoom()) {
            special_rooms.push_back(room->name);
            make(room);
            co_return;
        }
    }

    const int number = r < ran_room_probability ? 0 : GetRandomRoomIndex();
    const std::string name = number ? "r1_" + std::to_string(number) : "r1_random";
    const Vec2 here(vx, vy);
    if (number) {
        waiting.push_back(here);
        co_await LoadingRoomBundle(name);
        // Bundles may finish loading in any order. Each routine waits until its own cell is in
        // front, so cloning and the draw below follow the queue. No cell occurs twice in map_list,
        // so the position is enough to tell them apart.
        co_await While{[this, here] { return waiting.front() != here; }};
    }
    const Template room = ResourcesUtil::Load(name);
    if (room) {
        const Ref<Object> made = Clone(room, object());
        // At most one room of a level becomes elite here, with 8 chances in 100 (0 to 7), and only
        // in a special cell that got no special room.
        if (room_type == RoomKind::special && !has_badass)
            if (const Ref<EnemyMaker> maker = made->Get<EnemyMaker>(); maker && rg_random.Range(0, 100) <= 7)
                maker->always_badass = has_badass = true;
        PlaceRoom(made, vx, vy);
    } else if (room_type == RoomKind::battle)
        BuglyUtil::ReportException("CreateRoom", "lvIdx: " + std::to_string(BattleData::data().levelIndex) + " " + name + " not load");
    // Reached even if the room did not load; otherwise the routines queued behind it would wait
    // for ever.
    if (number) waiting.erase(waiting.begin());
}

void MapManagerLevel::PlaceRoom(const Ref<Object>& made, int vx, int vy) {
    made->name = "room" + std::to_string(vx) + "_" + std::to_string(vy);
    made->SetPosition({float(vx * cell), float(vy * cell)});
    the_room = made->Get<RGRoomX>();
    if (!the_room) return LogError(made->name + " is no room");
    all_room.push_back(the_room);
    the_room->room_x = vx, the_room->room_y = vy;
    for (int side = 0; side < 4; ++side) {
        const int x = vx + int(steps4[side].x), y = vy + int(steps4[side].y);
        // Chain neighbours differ by 1 and a branch has its parent's number, so those sides open,
        // while rooms 2 and 5 that merely touch stay walled off. Touching branches numbered 2 and
        // 3 open to each other as well.
        if (OnGrid(x, y) && room_relation[x][y] > 0 && std::abs(room_relation[x][y] - room_relation[vx][vy]) <= 1)
            the_room->entrance[side] = 1;
    }
}

int MapManagerLevel::GetRoomType() { return the_room ? the_room->room_type : RoomKind::start; }
bool MapManagerLevel::IsInMapList(int tx, int ty) {
    return std::find(map_list.begin(), map_list.end(), Vec2(float(tx), float(ty))) == map_list.end();
}
bool MapManagerLevel::IsBranchRoom(float x, float y) {
    return std::find(branch_room_list.begin(), branch_room_list.end(), Vec2(x, y)) != branch_room_list.end();
}
void MapManagerLevel::IntoAisle(int value) {
    if (value < 0 || value > 3) return;
    // Value 1 is south and lowers y: from (2, 2) it leads to (2, 1).
    this_room_x += int(steps4[value].x), this_room_y += int(steps4[value].y);
}

using MapEnemyInfo = MapManagerLevel::EnemyInfo;
RECORD(MapEnemyInfo) { FIELDS(enemy, exEnemy, weight); }
CLASS(MapManagerLevel, MapManager) {
    FIELDS(room_count, chest_level, map_long, room_start_list, room_end_list, room_chest_distributions, room_special_distributions);
    FIELDS(floor_list, wall_list, obstacle_list, enemy_infos, use_new_floor_pattern);
}
