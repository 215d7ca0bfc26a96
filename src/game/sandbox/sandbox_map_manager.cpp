/*
 * Builds the scene from the map being edited and writes the scene back into it. Setting the seed
 * starts the building: camera, floor, placed things and, while editing, the start point. Things
 * and start marker are made under one parent object, through which saving, emptying and counting
 * work. Records that can't be built are kept in unbuilt and written back with the rest, so that
 * UpdateMap doesn't lose them. The map itself is held weakly, so it is locked and tested before a
 * change is marked or a draft kept.
 */
#include "game/sandbox/sandbox_map_manager.h"

#include "game/data/saves/battle_data.h"
#include "game/dungeon/room.h"
#include "game/dungeon/transfer_gate.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/hud_canvas.h"
#include "game/run/game_scene_manager.h"
#include "game/sandbox/map_check.h"
#include "game/sandbox/placed_object.h"

static constexpr int grid_step = 10;         // cells between two lines
static constexpr int most_complaints = 10;   // about one map
static constexpr float between_drafts = 60;  // seconds

static bool Editing() { return BattleData::data().IsSandboxEditing(); }
static Ref<Object> Placed() { return RGGameSceneManager::GetInstance()->temp_objects_parent; }
static std::string Written(Vec2 place) { return "(" + std::to_string(place.x) + ", " + std::to_string(place.y) + ")"; }

Ref<MapManagerSandbox> MapManagerSandbox::Instance() { return dynamic_cast<MapManagerSandbox*>(MapManager::Instance().Get()); }
// Does nothing in a scene without this manager or once the map is gone.
void MapManagerSandbox::MarkChanged() {
    const Ref<MapManagerSandbox> manager = Instance();
    if (const auto map = manager ? manager->map.lock() : nullptr) map->hasChanged = true;
}

void MapManagerSandbox::WhenCreated() {
    floorRoot = Find("map/floors");
    map = SandboxMaps::data().ShareEditingMap();
    // Has to come before the start is read, as a map that didn't pass through Import may hold
    // values out of range.
    MapCheck::Correct(EditedMap());
    const Vec2 start = EditedMap().startPosition;
    // Cuts off the fraction: a start at (50.7, 12.3) gives (50, 12), where RefreshStartPoint then
    // puts the marker.
    centerPoint = {std::trunc(start.x), std::trunc(start.y)};
    if (const Ref<Camera> camera = Camera::Main()) camera->SetPosition(centerPoint);
    Log("Awake Center: " + Written(centerPoint));
    // A builder who flies passes over what he has built; only the map's edge stops him.
    if (Editing()) Physics::SetLayersTouch(layer_fly, layer_wall, false);
}
// The setting belongs to Physics, not to this object, and would outlast it if it weren't undone.
void MapManagerSandbox::WhenDestroyed() { Physics::SetLayersTouch(layer_fly, layer_wall, true); }

void MapManagerSandbox::SetRGRandomSeed(int seed) {
    MapManager::SetRGRandomSeed(seed);
    SetUpMapSetting();
    CreateMap();
}

void MapManagerSandbox::SetUpMapSetting() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    // Switched off first, so that no animation changes the camera size set below.
    if (const Ref<Animator> moving = camera->Get<Animator>()) moving->SetEnabled(false);
    camera->size = EditedMap().cameraSize;
}

void MapManagerSandbox::CreateMap() {
    floorRoot->SetPosition({102.5f, 102});
    RefreshFloor(EditedMap().tileFloor);
    CreateSanboxObject();
    RefreshStartPoint({});
    // Methods are named by text here, so the names must match those under METHODS at the end.
    if (Editing()) CallEvery("KeepDraft", between_drafts, between_drafts);
    CallLater(Editing() ? "NameHiddenMap" : "MissPortal", 1);  // rooms set themselves up when they start
}

void MapManagerSandbox::RefreshFloor(int tileId) {
    // Throws for an unknown id. Correct has already replaced such an id in the map by 0; other
    // callers must pass a valid one.
    const TileConfigInfo& chosen = SandboxObjectInfo::info().tileInfos.at(tileId);
    // UpdateMap later stores this id as the map's floor.
    floorTileId = tileId;
    floorTile = chosen.tile;
    const Colour background = chosen.background;
    camera_bg_r = background.r, camera_bg_g = background.g, camera_bg_b = background.b, camera_bg_a = background.a;
    if (const Ref<Camera> camera = Camera::Main()) camera->background = background;

    const int columns = int(mapSize.x), rows = int(mapSize.y);
    const std::vector<Sprite> frames = Sprite::Frames(floorTile.Name());
    const std::vector<int> pattern = FloorTiles(columns, rows, true, {});
    // Grid lines appear only while editing and only on floor 0.
    const bool ruled = Editing() && tileId == 0;
    const Ref<TileMap> floor = floorRoot->Get<TileMap>();
    floor->colour = chosen.colour;
    // Whole-number division drops the half: 205 columns would start at -102.
    floor->left = -columns / 2, floor->low = -rows / 2, floor->columns = columns;
    floor->cells.resize(pattern.size());
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < columns; ++x) {
            const bool upright = ruled && x % grid_step == 0, across = ruled && y % grid_step == 0;
            // The cells run row by row, the pattern column by column: with 3 columns and 2 rows, x
            // 1 and y 1 is cell 4 but pattern entry 3. The remainder keeps the index inside
            // frames, which must not be empty.
            floor->cells[y * columns + x] = upright && across ? floorTileCross
                                            : upright         ? floorTileVerticle
                                            : across          ? floorTileHorizontal
                                                              : frames[pattern[x * rows + y] % frames.size()];
        }
}

// Each record is tried on its own, so one that fails doesn't stop those after it.
void MapManagerSandbox::CreateSanboxObject() {
    const SandboxObjectInfo& catalogue = SandboxObjectInfo::info();
    const Ref<Object> parent = Placed();
    for (const SandboxObjectData& record : EditedMap().objectDatas) {
        Ref<SandboxObject> made;
        try {
            const Ref<SandboxObject> kind = catalogue.id2Sandbox(record.id);
            if (!kind) throw std::runtime_error("the catalogue has no such thing");
            made = Clone(kind, parent);
            made->SetSerializedData(record.datas);
            // Comes after the record is applied, so that a room that fails doesn't enter all_room.
            if (const Ref<RGRoomX> room = made->Get<RGRoomX>(); room && !Editing()) all_room.push_back(room);
        } catch (const std::exception& error) {
            // The clone may be half set up. It goes at once, so that UpdateMap can't store it
            // beside its own record in unbuilt.
            if (made) DestroyNow(made->object());
            // The size is read before the record is added, so the first ten failures are described
            // singly; with 25 of them, the line after the loop gives the total.
            if (unbuilt.size() < most_complaints)
                LogWarning("A thing of kind " + std::to_string(record.id) + " is left out: " + std::string(error.what()).substr(0, 200));
            unbuilt.push_back(record);
        }
    }
    if (unbuilt.size() > most_complaints) LogWarning(std::to_string(unbuilt.size()) + " things are left out in all");
}

// A new start point must be another object than the current one, which is destroyed first. Passing
// none makes a fresh marker at centerPoint. In play nothing is made.
void MapManagerSandbox::RefreshStartPoint(Ref<Object> newStartPoint) {
    if (!Editing()) return;
    Destroy(startPoint);
    startPoint = newStartPoint;
    if (startPoint) return;
    startPoint = Clone(startPointProto, centerPoint, {}, Placed());
    Log("Refresh Center: " + Written(centerPoint));
}

void MapManagerSandbox::SetMapIndex(int mapIndex) {
    SandboxConfigData::data().mapIndex = mapIndex;
    SandboxConfigData::Save();
}

void MapManagerSandbox::CreateTips() { Clone(ResourcesUtil::Load("sandbox_road_tips"), centerPoint + Vec2{0, 4}); }

void MapManagerSandbox::MissPortal() {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (canvas && !Placed()->GetInChildren<RGTransferGate>(true)) canvas->ShowTempMessage("sb/no_portal", 4, true);
}

void MapManagerSandbox::NameHiddenMap() {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (canvas && hasChanged() && SandboxMaps::data().WouldReplaceAnother()) canvas->ShowTempMessage("sb/hidden_map", 4, true);
}

void MapManagerSandbox::Empty() {
    EditedMap().Reset();
    // Otherwise UpdateMap would write these records into the emptied map again.
    unbuilt.clear();
    const Ref<Object> parent = Placed();
    // Backwards, so that removing a child can't shift those still to be visited.
    for (int i = parent->ChildCount(); i-- > 0;)
        if (parent->Child(i) != startPoint) Destroy(parent->Child(i));
    RefreshFloor(0);
    MarkChanged();
}

// Unbuilt records count because they are saved too. The start marker is a child as well, so the
// limit is reached slightly early rather than late.
bool MapManagerSandbox::IsFull() const { return Placed()->ChildCount() + int(unbuilt.size()) >= MapCheck::most_objects; }

void MapManagerSandbox::KeepDraft() {
    const std::shared_ptr<SandboxMapData> shown = map.lock();
    if (!shown || !shown->hasChanged) return;
    if (startPoint) shown->UpdateMap();  // a try has none, and leaves the map as it was
    SandboxMaps::data().KeepDraft();
}

void SandboxMapData::UpdateMap() {
    version = CurrentVersion;
    if (const Ref<Camera> camera = Camera::Main()) cameraSize = SevenDigits(camera->size);
    const Ref<MapManagerSandbox> manager = MapManagerSandbox::Instance();
    if (!manager) return;  // no other scene has anything to take over
    tileFloor = manager->floorTileId;
    if (manager->startPoint) {
        startPosition = manager->startPoint->Position();
        Log("Update Start Poisition: " + Written(startPosition));
    }
    objectDatas.clear();
    // A thing that is already destroyed may still be found among the children, and is skipped. So
    // is one whose place can't be stored.
    for (const Ref<SandboxObject>& thing : Placed()->GetAllInChildren<SandboxObject>())
        if (std::optional<SandboxObjectData> record = thing->GetSerializedData(); record && !thing->object()->Destroyed())
            objectDatas.push_back(std::move(*record));
    // Put back unchanged, so that a thing this catalogue lacks survives saving, though its place
    // in the order is lost.
    objectDatas.insert(objectDatas.end(), manager->unbuilt.begin(), manager->unbuilt.end());
}

CLASS(MapManagerSandbox, MapManager) {
    FIELDS(mapSize, floorTileHorizontal, floorTileVerticle, floorTileCross, startPointProto);
    METHODS(MissPortal, NameHiddenMap, KeepDraft);
    PATHS("map/floors");
}
