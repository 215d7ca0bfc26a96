/*
 * Builds a placed room from its SBRoomInfo and sets up its fight. While the map is edited,
 * SetRoomInfo rebuilds a seeded room at once; in play it only takes the settings over, and
 * OnSetRGRandomSeed builds the room. Both ways end in ResetRoom, which lays aisles, floor, walls
 * and furniture, lists the free cells in floor_list and brings the room's object. SBEnemyMaker
 * reads the same settings for the size of the waves and for each foe's health and attack.
 * Editing() switches the fight and the room's object off, and the sign and the collider on.
 */
#include "game/sandbox/sandbox_room.h"

#include "game/characters/controller.h"
#include "game/characters/role_attribute.h"
#include "game/data/saves/battle_data.h"
#include "game/dungeon/aisle.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/scenery.h"
#include "game/dungeon/stone.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/util/sight.h"
#include "game/sandbox/editor/room_settings.h"

static bool Editing() { return BattleData::data().IsSandboxEditing(); }

// Brings what a room is for: its chest, its goods or its portal. They are laid out as for a level's room, around (20, 20).
class SBRoomObjectCreator : public Behaviour {
public:
    OrderedMap<emSBRoom, Template> room2Object;
    // Set by the first call, even one that brings nothing, so later rebuilds add no second object.
    bool created = false;

    void CreateRoomObject() {
        if (std::exchange(created, true) || Editing()) return;
        const auto found = room2Object.find(GetInParents<SBRoomX>()->roomInfo.roomType);
        if (found == room2Object.end()) return;
        const Ref<Object> made = Clone(found->second, object());
        made->SetLocalPosition({-20, -20});
        made->name = found->second->name;
    }
};

// --- Building ---

void SBRoomX::WhenCreated() {
    RGRoomX::WhenCreated();
    Get<BoxCollider>()->SetEnabled(Editing());
    Get<SpriteRenderer>()->SetEnabled(Editing());
    // The order of the list sets the directions: 0 for aisle_e, 1 for aisle_s, 2 for aisle_w and 3
    // for aisle_n.
    for (int side = 0; const Ref<RGAisle>& aisle : {aisle_e, aisle_s, aisle_w, aisle_n}) aisle->SetDirection(side++, this);
}

void SBRoomX::SetRoomInfo(const SBRoomInfo& info) {
    roomInfo = info;
    roomInfo.KeepWithinLimits();
    OnRoomInfoChanged(Editing());
}

void SBRoomX::OnRoomInfoChanged(bool resetRoom) {
    e_maker->SetEnemyPoint(roomInfo.enemyRoomInfo.enemyPoint);
    TakeSize();
    ResetMapManager();
    if (resetRoom && rg_random.Seeded()) ResetRoom();  // else its seed is about to come, and builds it
}

void SBRoomX::TakeSize() {
    room_width = int(roomInfo.size.x), room_height = int(roomInfo.size.y);
    // Whole division cuts towards zero: a width of 9 gives -4, so cells -4 to 4, and a width of 10
    // also gives -4, so cells -4 to 5.
    room_x_offset = (1 - room_width) / 2, room_y_offset = (1 - room_height) / 2;
    map.assign(room_width, std::vector<int>(room_height));
}

void SBRoomX::ResetMapManager() { level = ResourcesUtil::Load<MapManagerLevel>(roomInfo.LevelTemplate()); }

void SBRoomX::OnSetRGRandomSeed(int seed) {
    if (BattleData::data().isBadass()) special_box_rate = 20;
    TakeSize();
    SetupSBRoom();
    if (room_type == RoomKind::start) process = RoomState::passed;
    e_maker->SetRGRandomSeed(seed);
}

void SBRoomX::SetupSBRoom() {
    MarkBorder();
    ResetMapManager();
    ResetRoom();
}

// The order counts: furniture must stand before RegenerateBPoint probes the cells, and the room's
// object comes after it, so on the first build it takes no cell from floor_list.
void SBRoomX::ResetRoom() {
    stone->Unpaint();
    CreateAisle();
    stone->Clear(floor_group);
    CreateFloor();
    stone->Clear(wall_group);
    CreateWall();
    stone->Finish();
    if (const Ref<Scenery> look = level->Get<Scenery>(); look && room_width >= 9) look->FurnishWall(*this);
    RegenerateBPoint();
    GetInChildren<SBRoomObjectCreator>()->CreateRoomObject();
    HandleCollider();
    Get<SpriteRenderer>()->sprite = signs.at(int(roomInfo.roomType));
}

void SBRoomX::CreateAisle() {
    const std::pair<Ref<RGAisle>, emDirection> sides[] = {
        {aisle_e, emDirection::Right}, {aisle_s, emDirection::Down}, {aisle_w, emDirection::Left}, {aisle_n, emDirection::Up}};
    for (const auto& [aisle, flag] : sides) {
        aisle->ClearFloor();
        if (!Share(roomInfo.doorDir, flag)) {
            aisle->CreateWall();
            continue;
        }
        aisle->door_group->SetActive(true);
        aisle->CreateDoor();
        aisle->CreateThreshold();
        aisle->door_group->Get<RGDoor>()->TakeLook();
        const bool sideways = aisle->direction == east || aisle->direction == west;
        // The doorway is marked only if the wall it lies in is longer than 6: a room 20 wide and 6
        // high marks its north and south doors, but not those to the east and west.
        if ((sideways ? room_height : room_width) > 6) MarkDoorway(aisle->direction);
    }
}

// Every second cell on which nothing stands.
void SBRoomX::RegenerateBPoint() {
    floor_list.clear();
    std::array<Hit, 8> hits;
    // A width of 9 tries x = -3, -1 and 1; less the offset of -4 these are stored as 1, 3 and 5,
    // counted from the lower left corner.
    for (int x = 1 - room_width / 2; x < room_width / 2 - 1; x += 2)
        for (int y = 1 - room_height / 2; y < room_height / 2 - 1; y += 2) {
            const int count =
                Physics::RayAll(floor_group->Position() + Vec2(x, y), {1, 0}, .05f, hits, ObjCheckMask() & ~MaskOf(layer_default));
            const auto is_room = [](const Hit& hit) { return bool(hit.object()->Get<SBRoomX>()); };
            if (std::all_of(hits.begin(), hits.begin() + count, is_room)) floor_list.push_back(Vec2(x - room_x_offset, y - room_y_offset));
        }
}

bool SBRoomX::StartsWithoutDoor() const {
    return !Editing() && roomInfo.roomType == emSBRoom::Enemy && roomInfo.doorDir == emDirection::None;
}

void SBRoomX::HandleCollider() {
    const Ref<BoxCollider> box = Get<BoxCollider>();
    const Vec2 size(room_width, room_height);
    box->SetOffset(floor_group->LocalPosition() + CellPosition((size - Vec2{1, 1}) / 2));
    // The usual box reaches one cell beyond the floor on each side. Without a door it covers the
    // floor alone, and TriggerEnter uses it to notice the hero.
    box->SetSize(StartsWithoutDoor() ? size : size + Vec2{2, 2});
    if (!StartsWithoutDoor()) return;
    object()->layer = layer_door;
    box->SetEnabled(true);
}

// --- Its fight ---

void SBRoomX::TriggerEnter(Ref<Collider> other) {
    if (StartsWithoutDoor()) NoticeHero(other);
}

void SBRoomX::StartRoom() {
    RGRoomX::StartRoom();
    Get<BoxCollider>()->SetEnabled(false);
}

bool SBRoomX::isBattleRoom() {
    if (!BattleData::data().IsSandbox()) return RGRoomX::isBattleRoom();
    return !Editing() && roomInfo.roomType == emSBRoom::Enemy;
}

std::vector<std::string> SBRoomX::GetChestArr() { return RGGameConst::sb_chest_arr; }

// --- Its settings ---

void SBRoomX::ShowSettingWindow() { UIWindowSettingSBRoom::ShowWindow(this); }
void SBRoomX::ItemTrigger(Ref<RGController> controller) {
    if (controller->CompareItem(object())) ShowSettingWindow();
}
void SBRoomX::SyncItemTrigger(Ref<RGController> controller, std::string) {
    if (controller->IsLocalPlayer()) ItemTrigger(controller);
}
std::string SBRoomX::GetItemName() { return NameUtil::GetRoomName(roomInfo.roomType); }

// --- Its foes ---

static int FoesOfTheMap() {
    int foes = 0;
    for (const Ref<RGRoomX>& room : MapManager::Instance()->all_room) foes += room->e_maker->this_count;
    return foes;
}

void SBEnemyMaker::StartEnemyMaker() {
    if (Editing() || roomInfo().roomType != emSBRoom::Enemy) return;
    const SBEnemeyRoomInfo& wishes = roomInfo().enemyRoomInfo;
    AddDelegate();
    // An area of 20 x 20 gives 400 / 225 + 1 = 2, and a room without points of its own then draws
    // between 16 and 24.
    level = the_room->room_width * the_room->room_height / 225 + 1;
    if (enemy_point() == 0) SetEnemyPoint(rg_random.Range(8 * level, 8 * level + 8));

    const float more = FitToPlayers() * float(wishes.enemyDensity) / 100;
    constexpr Limits some{1};
    // At least 1, even at a density of 0, which also keeps the bounds of the clamp below in order.
    // With 1490 foes counted the first wave has at most 10, with 1600 just 1.
    max_room_size = some.Keep(more * float(max_room_size));
    // Points from the settings are taken as they are; others are scaled by density and players.
    SetEnemyPoint(wishes.enemyPoint > 0 ? wishes.enemyPoint : some.Keep(more * float(enemy_point())));
    if (wishes.exEnemy) always_badass = true;
    // In a crowded map the first wave is a small one, and leaves its points to the later ones.
    CreatePart(std::clamp(most_waiting - FoesOfTheMap(), 1, max_room_size));
}

void SBEnemyMaker::CreateEnemy() {
    if (the_room->floor_list.empty()) the_room->floor_list.emplace_back();  // its lower left corner
    EnemyMaker::CreateEnemy();
}

void SBEnemyMaker::OnCreateEnemy(Ref<Object> enemy) {
    const Ref<RGEController> foe = enemy->Get<RGEController>();
    if (!foe) return;
    const SBEnemeyRoomInfo& wishes = roomInfo().enemyRoomInfo;
    // A factor of 150 turns 200 into 300. The product is a double until it is divided and limited,
    // where an int could overflow.
    if (const Ref<RoleAttribute> made_of = foe->role_attribute)
        made_of->hp = made_of->max_hp = Limits{1, most_health}.Keep(double(made_of->max_hp) * wishes.hpFactor / 100);
    foe->SetAtkAddition(std::clamp(wishes.atkOffset, -most_attack, most_attack));
}

CLASS(SBRoomX, RGRoomX) {
    FIELDS(signs);
    PATHS("aisle_e", "aisle_s", "aisle_w", "aisle_n");
}
CLASS(SBEnemyMaker, EnemyMaker) {}
CLASS(SBRoomObjectCreator, Behaviour) { FIELDS(room2Object); }
