/*
 * Draws a five by five map of the level and shows or hides it with the state of the game.
 * WhenCreated clones the cells and the ways between them from the template, all hidden. UpdateMap
 * then compares the level's grid of relations with the progress of its rooms: it lights entered
 * rooms and their ways, reveals their neighbours, and marks the hero's cell last. Pieces are found
 * again by name, so the names made in WhenCreated must match those that Cell and Redraw look up.
 */
#include "game/hud/map.h"

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"

CLASS(UIMap, Behaviour) {
    FIELDS(boss_logo, special_logo, chest_logo, home_logo, cage_logo, color_0, color_1, color_2);
    METHODS(HideMap);
    PATHS("Text", "target", "room/room22", "a/a12_13", "a/a12_17");
}

static constexpr int grid = 5;
static constexpr int start = 2;             // the first room's cell, both ways
static constexpr float hides_after = 2;     // seconds of a fight
static constexpr int units_of_a_cell = 40;  // heroes are never so far out that the missing unit matters
static constexpr Vec2 cell{35, 35}, corner{-170, -70};

// The template has the first room and a way in each direction; the others are like them.
void UIMap::WhenCreated() {
    // Ways are named by the numbers of the two cells they join, x + 5 * y: the middle is 2 + 5 * 2
    // = 12, its neighbour along x is 13 and along y is 17.
    const Ref<Object> room = Cell(start, start), along = Find("a/a12_13"), up = Find("a/a12_17");
    const auto copy = [](const Ref<Object>& piece, std::string name, Vec2 cells) {
        const Ref<Object> made = Clone(piece, piece->Parent());
        made->name = std::move(name);
        made->SetActive(false);
        const Ref<Place> place = made->Get<Place>();
        // Moved by whole cells from the template piece: cell (3, 1) is off by (1, -1), which is
        // (35, -35).
        place->SetAt(place->at + cells * cell);
    };
    for (int x = 0; x < grid; ++x)
        for (int y = 0; y < grid; ++y) {
            // The middle cell and its two ways are the template's own pieces.
            if (x == start && y == start) continue;
            const Vec2 off{float(x - start), float(y - start)};
            const int i = x + grid * y;
            copy(room, "room" + std::to_string(x) + std::to_string(y), off);
            // Each way is made once, by the end with the lower number, and the last column and row
            // have none leading out. Cell (3, 2) is 13 and makes "a13_14" and "a13_18".
            if (x + 1 < grid) copy(along, "a" + std::to_string(i) + "_" + std::to_string(i + 1), off);
            if (y + 1 < grid) copy(up, "a" + std::to_string(i) + "_" + std::to_string(i + grid), off);
        }
}

void UIMap::WhenStarted() {
    // After this return anim stays empty, so ShowMap and HideMap do nothing, and no change of
    // state is listened to.
    if (NetControllerManager::netContinue || DataUtil::IsMultiRoom()) return;
    anim = Get<Animator>();
    text_level = Find("Text")->Get<Text>();
    AddDelegate();
    map_manager = FindObject("/map_manager");
    const auto label = [text = text_level] {
        if (const Ref<MapManager> manager = MapManager::Instance(); manager && text) text->SetText(manager->level);
    };
    label();
    After(0, label);  // a boss rush writes its own when it starts, which is after this
    SetMiniIcon(start, start);
    if (BattleData::data().levelIndex != 0) ShowMap();
}
void UIMap::WhenDestroyed() { RemoveDelegate(); }

void UIMap::AddDelegate() { RGGameSceneManager::Listen(this, &UIMap::OnGameStateChange); }
void UIMap::RemoveDelegate() { RGGameSceneManager::StopListening(this, &UIMap::OnGameStateChange); }
void UIMap::OnGameStateChange(int state) {
    if (state == RGGameSceneManager::idle) {
        // A fight may be over before its map is hidden; the pending call would then hide the map
        // that is shown here.
        CancelCalls("HideMap");
        ShowMap();
    } else if (state == RGGameSceneManager::fight)
        CallLater("HideMap", hides_after);
}
void UIMap::ShowMap() {
    if (anim && GameUtil::NeedShowMiniMap()) anim->SetBool("show", true);
}
void UIMap::HideMap() {
    if (anim) anim->SetBool("show", false);
}

// Rooms of the level have an underscore between the numbers, "room2_3"; cells of the map have
// none, "room23".
Ref<RGRoomX> UIMap::Room(int x, int y) const {
    const Ref<Object> room = map_manager ? map_manager->Find("room" + std::to_string(x) + "_" + std::to_string(y)) : Ref<Object>();
    return PartOf<RGRoomX>(room);
}
Ref<Object> UIMap::Cell(int x, int y) const { return Find("room/room" + std::to_string(x) + std::to_string(y)); }

void UIMap::SetMiniIcon(int x, int y) {
    const Ref<Object> place = Cell(x, y);
    // A child means that the cell has its icon already. A room without a logo adds no child, so it
    // is asked again next time.
    if (!place || place->ChildCount() > 0) return;
    Sprite logo = home_logo;
    if (x != start || y != start) {
        const Ref<RGRoomX> room = Room(x, y);
        logo = room ? room->GetMinimapSprite(this) : Sprite();
    }
    if (!logo) return;
    const Ref<Object> icon = Object::Make("roomIcon", place);
    icon->Add<Place>();
    const Ref<Image> image = icon->Add<Image>();
    image->sprite = logo;
    image->touchable = false;
    image->SetNativeSize();
}

// An error in one room is logged and leaves the map half drawn, instead of reaching whoever asked
// for the update.
void UIMap::UpdateMap() {
    if (BattleData::data().IsSandbox()) return;
    try {
        Redraw();
    } catch (const std::exception& error) { LogError(std::string("The map can't be drawn whole: ") + error.what()); }
}

// Only adds to what is seen and hides nothing. Every entered room is painted anew, which takes the
// hero's colour off the cell he has left.
void UIMap::Redraw() {
    const Ref<MapManagerLevel> level = MapManagerLevel::GetInstance();
    if (!level) return;
    if (!map_manager) map_manager = level->object();
    room_relation = level->GetRelation();
    for (int x = 0; x < grid; ++x)
        for (int y = 0; y < grid; ++y) {
            const int relation = room_relation[x][y];
            const Ref<RGRoomX> room = relation ? Room(x, y) : Ref<RGRoomX>();
            if (!room || room->process == RoomState::not_entered) continue;
            Cell(x, y)->SetActive(true);  // a friend's fight may have called the hero here before he knew of it
            Cell(x, y)->Get<Image>()->colour = color_1;
            for (const auto& [dx, dy] : {std::pair{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
                const int nx = x + dx, ny = y + dy;
                if (nx < 0 || nx >= grid || ny < 0 || ny >= grid) continue;
                const int other = room_relation[nx][ny];
                // Neighbours on the grid are joined only if they are next to each other in the
                // chain, or share a place: 3 and 4 are, 3 and 5 aren't, even side by side.
                if (other <= 0 || std::abs(other - relation) > 1) continue;
                if (dy > 0) SetMiniIcon(nx, ny);  // also for a room that was entered meanwhile
                // Entered rooms are left out, since Reveal would paint them as merely known.
                if (const Ref<RGRoomX> next = Room(nx, ny); next && next->process == RoomState::not_entered) Reveal(nx, ny);
                const int here = x + grid * y, there = nx + grid * ny;
                // The lower number comes first, as in WhenCreated: from (2, 2) down to (2, 1) the
                // cells are 12 and 7, so the way is "a7_12".
                if (const Ref<Object> way =
                        Find("a/a" + std::to_string(std::min(here, there)) + "_" + std::to_string(std::max(here, there)))) {
                    way->Get<Image>()->colour = color_1;
                    way->SetActive(true);
                }
            }
        }
    const Ref<RGController> hero = Focus::OwnHero();
    if (!hero) return;
    const Vec2 at = hero->Position();
    // Whole division gives the cell: a hero at (90, 110) is in (2, 2). It comes after the loop,
    // which would paint over it.
    if (const Ref<Object> here = Cell(int(at.x) / units_of_a_cell, int(at.y) / units_of_a_cell)) here->Get<Image>()->colour = color_0;
}

// The caller has made sure that the room exists. The room at the end also gets the target mark.
void UIMap::Reveal(int x, int y) {
    SetMiniIcon(x, y);
    const Ref<Object> place = Cell(x, y);
    place->Get<Image>()->colour = color_2;
    place->SetActive(true);
    if (Room(x, y)->room_type != RoomKind::end) return;
    const Ref<Image> target = Find("target")->Get<Image>();
    if (RGGameProcess::Inst()->EndsArea() || BattleData::data().IsBossRushMode()) target->sprite = boss_logo;
    // Corner is where the mark lies for cell (0, 0); for (3, 2) it goes to (-170 + 105, -70 + 70)
    // = (-65, 0).
    target->Get<Place>()->SetAt(corner + Vec2{float(x), float(y)} * cell);
    target->colour = color_0;
}
