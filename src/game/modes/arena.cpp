/*
 * Builds an arena of nine rooms and feeds it with waves, and adds a rift room to an ordinary
 * level. MapManagerEndless::CreateMap starts a CreateRoom routine for each cell, which enters the
 * room's EnemyMaker in enemyMakers; CreatingEnemy draws from that list, so it must not be empty by
 * then.
 */
#include "game/modes/arena.h"

#include "game/dungeon/room_variants.h"
#include "game/dungeon/stone.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/content/resources_util.h"

void MapManagerEndless::CreateMap() {
    using Field = RGRoomXZombie;
    this_room_x = this_room_y = 2;
    if (const Ref<Camera> camera = Camera::Main()) camera->SetPosition(centerPoint);
    RoomStone::FillRock(*this);
    // wallDirection adds up the sides that lie on the outer edge: cell 1,3 gets left + top, the
    // middle cell 2,2 gets 0.
    for (int vx = 1; vx <= 3; ++vx)
        for (int vy = 1; vy <= 3; ++vy)
            StartRoutine(CreateRoom(
                vx, vy, (vx == 1) * Field::left + (vx == 3) * Field::right + (vy == 1) * Field::bottom + (vy == 3) * Field::top));
    StartRoutine(CreatingEnemy());
}

Routine MapManagerEndless::CreateRoom(int vx, int vy, int wallDirection) {
    const Ref<Object> made = Clone(ResourcesUtil::Load("r1_random_zombie"), Vec2(vx, vy) * field, {}, object());
    made->name = "room" + std::to_string(vx) + "_" + std::to_string(vy);
    const Ref<RGRoomXZombie> room = made->Get<RGRoomXZombie>();
    room->room_x = vx, room->room_y = vy;
    room->process = RoomState::fight;
    room->wallDirection = wallDirection;
    the_room = room;
    enemyMakers.push_back(made->Get<EnemyMaker>());
    // Nothing is left to do after this wait, but a co_await is what makes the function a
    // coroutine.
    co_await NextFrame{};
}

Routine MapManagerEndless::CreatingEnemy() {
    // Leaves the rooms time to enter their makers. Waves then come at about 1, 11 and 21 seconds,
    // and so on.
    co_await Seconds{1};
    for (;;) {
        CreateEnemy();
        co_await Seconds{10};
    }
}
void MapManagerEndless::CreateEnemy() { enemyMakers[rg_random.Range(0, int(enemyMakers.size()))]->CreatePart(20); }

Ref<EndlessMapManager> EndlessMapManager::GetInstance() {
    static Ref<EndlessMapManager> instance;
    // Searches again as long as the kept reference is empty.
    if (!instance) instance = FindOfType<EndlessMapManager>();
    return instance;
}

void MapManagerSurvive::CreateMap() {
    MapManagerLevel::CreateMap();
    Clone(ResourcesUtil::Load("room_survive"));
}

CLASS(MapManagerEndless, MapManagerLevel) {}
CLASS(EndlessMapManager, MapManagerLevel) {}
CLASS(MapManagerSurvive, MapManagerLevel) {}
