/*
 * Lays the passages and walls round a room, raises and lowers the door posts, and turns a hero's
 * steps through a door into events. RGAisle reckons all its cells through Gap, which hides the
 * four directions, and has the room's stone lay them into its groups. RGDoor follows the room's
 * door_open. RGDoorTrigger asks RGRoomX::NoticeHero first, which may start the room, and then
 * reports the entry. BehindShutDoors stands apart and answers for two places whether shut doors
 * lie between them.
 */
#include "game/dungeon/aisle.h"

#include <algorithm>

#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/dungeon/scenery.h"
#include "game/dungeon/stone.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/util/events.h"
#include "game/hud/hud_canvas.h"
#include "game/modes/defence/hall.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"

// A hero in stealth has a tag of his own and has to count here too, or doors and rooms would not
// notice him.
static bool IsHero(const Ref<Collider>& body) { return body->Tag() == "Body_P" || body->Tag() == "Body_P_stealth"; }

void RGAisle::WhenCreated() { wall_group = Find("wall"), floor_group = Find("floor"), door_group = Find("door"); }
void RGAisle::SetDirection(int side, Ref<RGRoomX> room) { direction = side, the_room = room; }
Ref<MapManagerLevel> RGAisle::mapManagerLevel() {
    // In the sandbox the level is asked of the room itself, elsewhere it is the one instance.
    return BattleData::data().IsSandbox() ? the_room->mapManagerLevel() : MapManagerLevel::GetInstance();
}

// `across` counts the five cells of the gap; 0 is its middle.
Vec2 RGAisle::Gap(int across, int beyond) const {
    const RGRoomX& room = *the_room;
    const int middle = room.GapMiddle();
    // `beyond` 0 is the line of the wall itself, and higher numbers lead away from the room on any
    // side. With room_x_offset 10 and room_width 16, the inside covers x 10 to 25, so 0 gives 26
    // in the east and 9 in the west.
    switch (direction) {
        case east: return Vec2(room.room_x_offset + room.room_width + beyond, middle + across);
        case south: return Vec2(middle + across, room.room_y_offset - 1 - beyond);
        case west: return Vec2(room.room_x_offset - 1 - beyond, middle + across);
        default: return Vec2(middle + across, room.room_y_offset + room.room_height + beyond);
    }
}

void RGAisle::CreateAisle() {
    // The door has to come first: it clears wall_group, the same group that CreateAisleWall fills
    // afterwards.
    CreateDoor();
    CreateFloor();
    CreateAisleWall();
}

void RGAisle::CreateDoor() {
    ClearWall();
    door_group->SetLocalPosition(Gap(0, 0));
}

void RGAisle::CreateFloor() {
    ClearFloor();
    const Ref<MapManagerLevel> map = mapManagerLevel();
    const bool sideways = direction == east || direction == west;
    // The margin below or left of the room gives the length for the opposite side as well. An
    // offset of 10 leaves 9 cells: in the west, `beyond` 1 to 9 are x 8 to 0.
    const int length = (sideways ? the_room->room_x_offset : the_room->room_y_offset) - 1;
    const int wide = sideways ? length : 5, tall = sideways ? 5 : length;
    // The tiles come column by column: in a strip 9 wide and 5 tall, the cell with a 2 and i 3 is
    // tile 2 * 5 + 3 = 13.
    const std::vector<int> tiles = FloorTiles(wide, tall, map->use_new_floor_pattern, {});
    for (int a = 0; a < wide; ++a)
        for (int i = 0; i < tall; ++i) {
            // The strip's five rows 0 to 4 become -2 to 2 round the middle. In the west with
            // length 9, `along` 0 is `beyond` 9, the far end, and `along` 8 is `beyond` 1, next to
            // the wall's line.
            const int along = sideways ? a : i, across = (sideways ? i : a) - 2;
            // The strip is counted from its lower or left end, on either side of the room.
            const int beyond = direction == east || direction == north ? along + 1 : length - along;
            const Vec2 at = Gap(across, beyond);
            the_room->stone->LayFloor(int(at.x), int(at.y), map->floor_list.at(tiles[a * tall + i]), floor_group);
        }
    CreateThreshold();
}

void RGAisle::CreateThreshold() {
    // The strip begins one cell beyond the wall's line. These five cells in the line itself join
    // it to the room's floor, all with the level's first tile.
    for (int across = -2; across <= 2; ++across) {
        const Vec2 at = Gap(across, 0);
        the_room->stone->LayFloor(int(at.x), int(at.y), mapManagerLevel()->floor_list.at(0), floor_group);
    }
}

void RGAisle::CreateAisleWall() {
    const Ref<MapManagerLevel> map = mapManagerLevel();
    const int length = (direction == east || direction == west ? the_room->room_x_offset : the_room->room_y_offset) - 1;
    // The walls stand at -3 and 3, just outside the five cells of floor. As with the floor, k
    // counts from the lower or left end.
    for (int k = 1; k <= length; ++k)
        for (int across : {-3, 3}) {
            const Vec2 at = Gap(across, direction == east || direction == north ? k : length + 1 - k);
            // The comparison serves as the index: about 6 cells in 100 take the second wall, the
            // others the first. The list therefore needs two entries. CreateWall does the same
            // with 30.
            the_room->stone->BuildWall(int(at.x), int(at.y), map->wall_list.at(Random::Range(0, 100) < 6), wall_group, RGRoomX::EdgeLayer);
        }
}

void RGAisle::CreateWall() {
    const Ref<MapManagerLevel> map = mapManagerLevel();
    // A door switched off here also ignores OpenDoor and CloseDoor, so a later fight in the room
    // doesn't touch it.
    door_group->SetActive(false);
    ClearWall();
    for (int across = -2; across <= 2; ++across) {
        const Vec2 at = Gap(across, 0);
        the_room->stone->BuildWall(int(at.x), int(at.y), map->wall_list.at(Random::Range(0, 100) < 30), wall_group);
    }
    // When the stone was finished before this wall was built, Finish runs again after the change.
    // While the level is still being laid, nothing is finished here.
    if (the_room->stone->Finished()) the_room->stone->Finish();
}

void RGAisle::ClearWall() { the_room->stone->Clear(wall_group); }
void RGAisle::ClearFloor() { the_room->stone->Clear(floor_group); }

void RGDoor::WhenCreated() {
    anim = Get<Animator>();
    // The door hangs under its aisle, and the aisle under the room. A door placed elsewhere keeps
    // an empty the_room, stands open and reports nobody.
    const Ref<Object> aisle = object()->Parent(), room = aisle ? aisle->Parent() : aisle;
    if (room) the_room = room->Get<RGRoomX>();
}
void RGDoor::TakeLook() {
    const Ref<MapManagerLevel> level = the_room ? the_room->mapManagerLevel() : Ref<MapManagerLevel>();
    if (const Ref<Scenery> scenery = PartOf<Scenery>(level)) {
        anim->look = scenery->place;
        anim->SetController(anim->controller);  // so that the posts look like it from the first frame
    }
    // The room's present state decides, so a door that starts while its room is shut is shut from
    // the beginning.
    SetOpen(!the_room || the_room->door_open);
}

// Nobody passes from this moment on. The posts begin to rise in the next frame, which may be a long one.
void RGDoor::SetOpen(bool open) {
    for (int i = 1; i <= 5; ++i)
        if (const Ref<Object> post = Find("d" + std::to_string(i))) post->Get<SpriteRenderer>()->SetSortingLayer(open ? "Floor" : "Wall");
    if (const Ref<Object> bar = Find("bar")) bar->SetActive(!open);
    anim->SetBool("open", open);
}
void RGDoor::OpenDoor() {
    if (object()->Active()) SetOpen(true);
}
void RGDoor::CloseDoor() {
    if (object()->Active()) SetOpen(false);
}
void RGDoor::ChangeDoorColor(bool isRed) {
    // Red is a tint over the sprites and white takes it off again. The shadow keeps its own
    // colour.
    for (const Ref<SpriteRenderer>& part : object()->GetAllInChildren<SpriteRenderer>())
        if (part->Name() != "shadow") part->colour = isRed ? Colour{1, 0, 0, 1} : Colour{1, 1, 1, 1};
    if (const Ref<Object> warning = Find("warning")) warning->SetActive(isRed);
}

void RGDoor::TriggerExit(Ref<Collider> other) {
    if (!IsHero(other) || !the_room || !the_room->door_open) return;
    const Ref<RGAisle> aisle = GetInParents<RGAisle>();
    if (!aisle) return;
    // The middle of the collider is compared, not the object's position, since OnExitDoorEvent
    // takes the door's middle in the same way.
    const Vec2 body = other->Position() + other->offset;
    OnExitDoorEvent(aisle->Name(), body.x, body.y);
}
void RGDoor::OnExitDoorEvent(std::string aisleName, float player_pos_x, float player_pos_y) {
    // A body leaves the trigger towards the passage or back into the room, and its side of the
    // door tells which. With the door of "aisle_n" at y 20, a body at 20.6 has left northwards,
    // while one at 19.4 has turned back and raises nothing.
    const Vec2 door = Position() + Get<BoxCollider>()->offset;
    ExitDungeonRoomEvent left;
    if (aisleName == "aisle_s" && player_pos_y < door.y) left.exit_dir = emRoomDoorDir::s;
    if (aisleName == "aisle_w" && player_pos_x < door.x) left.exit_dir = emRoomDoorDir::w;
    if (aisleName == "aisle_e" && player_pos_x > door.x) left.exit_dir = emRoomDoorDir::e;
    if (aisleName == "aisle_n" && player_pos_y > door.y) left.exit_dir = emRoomDoorDir::n;
    if (left.exit_dir == emRoomDoorDir::none) return;  // back into the room
    left.roomName = the_room->Name();
    SimpleEventManager::Raise(left);
}

void RGDoorTrigger::WhenStarted() {
    const Ref<RGDoor> door = GetInParents<RGDoor>();
    // The door finds its room in WhenCreated, so it is read here, in WhenStarted. A trigger
    // without a door looks for a room among its own parents.
    the_room = door ? door->the_room : GetInParents<RGRoomX>();
}

bool RGRoomX::NoticeHero(const Ref<Collider>& body) {
    // Returns whether a hero came through an open door, not whether the room was started: a
    // friend, or a room entered before, gives true as well.
    if (BattleData::data().IsSandboxEditing() || !IsHero(body) || !door_open) return false;
    const Ref<RGController> hero = body->GetInParents<RGController>();
    // Each player's own machine answers for its own hero. In a multiplayer game it sends the start
    // as a message instead of starting the room directly; alone the room starts at once.
    if (process == RoomState::not_entered && RGController::IsLocalPlayer(hero)) {
        const Vec2 feet = FeetOf(hero->object());
        if (GameUtil::IsMultiGame())
            RGGameInfo::Inst()->SendRoomStartMessage(RGGetPath::GetNetId(object()), feet.x, feet.y);
        else
            StartRoom(feet.x, feet.y);
    }
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->UpdateMap();
    return true;
}

void RGDoorTrigger::TriggerEnter(Ref<Collider> other) {
    // NoticeHero may start the room before any event is raised. A trigger outside an aisle ends
    // after that, without events.
    if (!the_room || !the_room->NoticeHero(other)) return;
    const Ref<RGAisle> aisle = GetInParents<RGAisle>();
    if (!aisle) return;
    OnEnterDoorEvent(aisle->Name());
    RoomStartEvent started;
    started.start_pos = other->Position();
    SimpleEventManager::Raise(started);
}
void RGDoorTrigger::OnEnterDoorEvent(std::string aisleName) {
    EnterDungeonRoomEvent entered;
    entered.roomName = the_room->Name();
    entered.enter_dir = aisleName == "aisle_n"   ? emRoomDoorDir::n
                        : aisleName == "aisle_s" ? emRoomDoorDir::s
                        : aisleName == "aisle_w" ? emRoomDoorDir::w
                        : aisleName == "aisle_e" ? emRoomDoorDir::e
                                                 : emRoomDoorDir::none;
    SimpleEventManager::Raise(entered);
}

// The floor of a room that is fought in, and as much more on each side.
static Rect FloorOf(const RGRoomX& room, float more) {
    // Cell 0 reaches from -.5 to .5 round its position, so -.5 is the floor's outer edge. With
    // `more` .5, a room 16 wide gives a rectangle 17 wide; with -.5 it gives 15.
    const Vec2 corner = room.Position() + room.CellPosition({-.5f - more, -.5f - more});
    return {corner.x, corner.y, float(room.room_width) + 2 * more, float(room.room_height) + 2 * more};
}

Vec2 RGRoomX::ClearOfDoors(Vec2 feet) const {
    // Half a cell is kept free along each edge, so that nobody is set down among the posts.
    const Rect clear = FloorOf(*this, -.5f);
    return {Clamp(feet.x, clear.x, clear.x + clear.w), Clamp(feet.y, clear.y, clear.y + clear.h)};
}

std::optional<Vec2> BehindShutDoors(Vec2 from, Vec2 friend_stands) {
    const Ref<MapManager> map = MapManager::Instance();
    if (!map) return {};
    // The first room in a fight that parts the two places decides. Rooms without a fight have no
    // say.
    for (const Ref<RGRoomX>& room : map->all_room) {
        if (!room || !room->FightIsOn()) continue;
        // Up to the middle of its walls: whoever has just come in still touches the posts.
        const Rect inside = FloorOf(*room, .5f);
        // Both inside or both outside means that this room's doors don't lie between them.
        if (inside.Contains(from) == inside.Contains(friend_stands)) continue;
        // From inside, the friend is outside and his place is taken as it is. From outside, the
        // friend is within and may stand at a door, so his place is moved in from the edge.
        return inside.Contains(from) ? friend_stands : room->ClearOfDoors(friend_stands);
    }
    const Ref<HallUsher> hall = SceneService<HallUsher>([] { return FindOfType<HallUsher>(); });
    // The hall is asked when no room has parted them, and by the same test. An empty answer means
    // that nobody needs to be moved.
    if (!hall || !RGGameSceneManager::FightIsOn() || hall->floor.Contains(from) == hall->floor.Contains(friend_stands)) return {};
    return friend_stands;
}

CLASS(RGAisle, Behaviour) { PATHS("wall", "floor", "door"); }
CLASS(RGDoor, Behaviour) {
    PATHS("d1", "d2", "d3", "d4", "d5", "bar");
    METHODS(OpenDoor, CloseDoor);
}
CLASS(RGDoorTrigger, Behaviour) {}
