/*
 * Furnishes a dungeon room with hangings, windows, rugs, rails and furniture, cloned from the
 * templates of the Scenery found with the level. Furnish is the way in: it does the long wall,
 * then the floor unless the room is a LastHall, then each passage whose door group is active. Each
 * of these steps seeds its own Taste from the room's seed, and within a step a draw shifts all
 * that come after it, so the order of draws is part of the layout. What is made hangs in the
 * room's wall or floor group, and solid furniture also shortens room.floor_list.
 */
#include "game/dungeon/scenery.h"

#include "game/dungeon/aisle.h"
#include "game/dungeon/last_hall.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"

namespace {

// Its draws must not disturb the streams that players share, so it keeps its own.
struct Taste {
    unsigned state;
    int Range(int most) {
        state = state * 1664525u + 1013904223u;
        // The low bits of such a generator repeat soonest, so the lowest eight are dropped. A
        // count of 0 or less is taken as 1 and gives 0, though the state still moves on.
        return int((state >> 8) % unsigned(std::max(most, 1)));
    }
    // An empty list costs no draw, while a list of one does.
    Template Pick(const std::vector<Template>& of) { return of.empty() ? Template() : of[Range(int(of.size()))]; }
};

// An empty template makes nothing and gives an empty reference, so that Pick's answer can be
// handed in unchecked. The place is local to the group.
Ref<Object> Put(const Template& thing, const Ref<Object>& group, Vec2 place) {
    if (!thing) return {};
    const Ref<Object> made = Clone(thing, group);
    made->SetLocalPosition(place);
    return made;
}

}  // namespace

void Scenery::Furnish(RGRoomX& room) {
    const Ref<MapManagerLevel> level = room.mapManagerLevel();
    const Ref<Scenery> look = PartOf<Scenery>(level);
    if (!look) return;
    look->FurnishWall(room);
    if (!room.Get<LastHall>()) look->FurnishFloor(room);
    for (const Ref<RGAisle>& aisle : {room.aisle_n, room.aisle_e, room.aisle_s, room.aisle_w})
        if (aisle && aisle->door_group->ActiveSelf()) look->FurnishPassage(room, *aisle);
}

static bool BlocksWay(const Template& thing) { return thing && thing->GetInChildren<Collider>(); }

// Its half of a passage: something every few steps, so that nobody walks through nothing.
void Scenery::FurnishPassage(RGRoomX& room, const RGAisle& aisle) const {
    // The direction is added so that the passages of one room differ from each other.
    Taste taste{unsigned(room.rg_random.seed) * 7u + unsigned(aisle.direction)};
    const bool sideways = aisle.direction == east || aisle.direction == west;
    const int length = (sideways ? room.room_x_offset : room.room_y_offset) - 1;
    // With an offset of 13 the length is 12, and the places are 3, 7 and 11 steps out. The first
    // side is drawn, then the sides alternate.
    for (int beyond = 3, side = taste.Range(2); beyond < length; beyond += 4, side = !side) {
        if (sideways) Put(taste.Pick(hangings), room.wall_group, aisle.Gap(0, beyond) + Vec2(0, 2.5f));
        const Template thing = taste.Pick(things);
        const Vec2 across = sideways ? Vec2(0, side ? 2 : -2) : Vec2(side ? 2 : -2, 0);
        // A solid piece would narrow the passage. It is dropped without another draw, which leaves
        // this step bare.
        if (!BlocksWay(thing))
            Put(thing, room.floor_group, aisle.Gap(0, beyond) + (sideways ? Vec2(2, 0) : Vec2()) + across - Vec2(0, .3f));
    }
}

void Scenery::FurnishWall(RGRoomX& room) const {
    Taste taste{unsigned(room.rg_random.seed)};
    // Cells have their middles on whole numbers, so half a unit is taken off to reach an edge:
    // with offset 10 and height 11 the rows are 10 to 20, and the wall begins at 20.5.
    const float foot = room.room_y_offset + room.room_height - .5f, middle = room.GapMiddle();
    const int half = (room.room_width - 1) / 2;  // cells on either side of the middle one
    const float right = room.room_x_offset + room.room_width - .5f;
    const bool narrow = half < 9;
    for (const float side : {-1.f, 1.f}) {
        Put(taste.Pick(hangings), room.wall_group, {middle + side * (narrow ? 3 : 4), foot});
        // A window two units wide reaches one unit past its middle and must end within the half. A
        // room 17 wide has a half of 8: the window at 5.5 fits, the next at 10.5 does not.
        for (float at = narrow ? 5.5f : 7.5f; at + 1 <= half; at += 5)
            if (const Ref<Object> window = Put(taste.Pick(windows), room.wall_group, {middle + side * at, foot}))
                if (const Ref<SunWindow> sun = window->GetInChildren<SunWindow>()) sun->right = room.Position().x + right;
    }
}

// Rugs and ponds, with some steps between them, where nothing stands.
static void LayPuddles(const Scenery& look, RGRoomX& room, Vec2 centre, Taste& taste) {
    const int w = room.room_width, h = room.room_height;
    // The centre is taken from the start, so that no puddle covers the seal.
    std::vector<Vec2> lying = {centre};
    for (const Ref<TextRenderer>& words : room.object()->GetAllInChildren<TextRenderer>())
        lying.push_back(words->Position() - room.Position());  // they are to be read
    // The centre and the texts count as well. In a room of 30 by 20 the bound is 3, so up to three
    // puddles join the centre if there are no texts. The twelve tries end the search in a crowded
    // room.
    for (int k = 0; k < 12 && int(lying.size()) <= w * h / 200; ++k) {
        // Columns 4 to w - 5 and rows 2 to h - 4, which keeps them off the walls.
        const Vec2 place = room.CellPosition(Vec2(4 + taste.Range(w - 8), 2 + taste.Range(h - 5)));
        const auto crowds = [&](Vec2 other) { return Distance(other, place) < 7; };
        if (std::any_of(lying.begin(), lying.end(), crowds) || Physics::OverlapBox(room.Position() + place + Vec2(0, 1.9f), {5.4f, 3.2f}, 0,
                                                                                   MaskOf(layer_wall, layer_obstacle, layer_default)))
            continue;
        Put(taste.Pick(look.puddles), room.floor_group, place);
        lying.push_back(place);
    }
}

// Where the pictures of what stands in a room lie, in the world. A shelf's reaches far above its foot.
class Pictures {
public:
    explicit Pictures(const RGRoomX& room) {
        // Hidden ones, too: of some litter each device shows another arrangement, and furniture stands alike for all. Of a foe its body
        // counts, with room for wings: rich ore has grown already where the room's seed comes late.
        for (const Ref<SpriteRenderer>& picture : room.object()->GetAllInChildren<SpriteRenderer>(true)) {
            // Pictures on other sorting layers, such as those of floor and wall, may be covered.
            if (picture->sorting_layer != "Character") continue;
            const Ref<RGEController> foe = picture->GetInParents<RGEController>(true);
            // A foe must have a collider on its own object. Half a unit is added on each side of
            // it below.
            const Rect body = foe ? foe->Get<Collider>()->Bounds() : Rect();
            Add(foe ? Rect::Around(body.Centre(), body.Size() + Vec2{1, 1}) : picture->Bounds());
        }
    }
    void Add(Rect picture) { standing.push_back(picture); }
    // Whether one of them and this would hide more of each other than their edges.
    bool Hide(Rect picture) const {
        constexpr float edge = .2f;
        // The newcomer alone is shrunk, by .2 on each side: a picture of 1 by 2 is tested as .6 by
        // 1.6.
        const Rect inner = Rect::Around(picture.Centre(), picture.Size() - Vec2(edge, edge) * 2);
        return std::any_of(standing.begin(), standing.end(), [&](const Rect& other) { return other.Overlaps(inner); });
    }

private:
    std::vector<Rect> standing;
};

static Rect PictureAt(const Template& thing, Vec2 place) {
    const Ref<SpriteRenderer> picture = thing ? thing->GetInChildren<SpriteRenderer>() : Ref<SpriteRenderer>();
    if (!picture) return Rect::Around(place, {});
    // These bounds lie where the template itself is, so they are moved along with it: a left edge
    // of 4.5 with the template at 5 becomes 19.5 for a place at 20.
    const Rect own = picture->Bounds();
    return {own.x - thing->Position().x + place.x, own.y - thing->Position().y + place.y, own.w, own.h};
}

// Furniture stands along the walls. Nobody appears in a cell beside what is solid.
static void PlaceThings(const Scenery& look, RGRoomX& room, Taste& taste) {
    const int w = room.room_width, h = room.room_height;
    std::vector<Vec2> taken;
    Pictures pictures(room);
    // A room 20 wide wants 3 + 5 = 8 pieces and gives up after 40 tries.
    for (int k = 0; k < 40 && int(taken.size()) < 3 + w / 4 && !look.things.empty(); ++k) {
        const bool aside = taste.Range(2);
        // Either the first or last column with any row, or the lowest or highest row with any
        // column.
        const int x = aside ? taste.Range(2) * (w - 1) : taste.Range(w), y = aside ? taste.Range(h) : taste.Range(2) * (h - 1);
        const Template thing = taste.Pick(look.things);
        const bool solid = BlocksWay(thing);
        const Vec2 place = room.CellPosition(Vec2(x, y)), foot = place - Vec2(0, .3f);
        const Rect picture = PictureAt(thing, room.Position() + foot);
        const float free = solid ? 2.9f : 2.2f;
        const auto crowds = [&](Vec2 other) { return Distance(other, place) < 2.5f; };
        if (room.map[x][y] == RoomCell::doorway || std::any_of(taken.begin(), taken.end(), crowds) || pictures.Hide(picture) ||
            Physics::OverlapBox(room.Position() + place, {free, free}, 0, RGRoomX::ObjCheckMask() & ~MaskOf(layer_edge)))
            continue;
        Put(thing, room.floor_group, foot);
        pictures.Add(picture);
        // Its own cell goes too. For a piece at (0, 4) that takes columns 0 and 1 of rows 3 to 5
        // from the list.
        if (solid) std::erase_if(room.floor_list, [&](Vec2 cell) { return std::abs(cell.x - x) <= 1 && std::abs(cell.y - y) <= 1; });
        taken.push_back(place);
    }
}

void Scenery::FurnishFloor(RGRoomX& room) const {
    Taste taste{unsigned(room.rg_random.seed) * 31u};
    if (room.room_type != RoomKind::chest) {  // side rooms are furnished by hand
        // The halves are kept: 20 columns give 9.5, between the two middle cells.
        const Vec2 centre = room.CellPosition(Vec2(room.room_width - 1, room.room_height - 1) / 2);
        Put(seal, room.floor_group, centre);
        if (room.room_width > 16) {
            LayPuddles(*this, room, centre, taste);
            // Two times in three. With 20 rows the track lies in one of the rows 2 to 6, with 13
            // or fewer in row 2. Without a rails sprite nothing is drawn here, and the furniture
            // below, which goes on with the same taste, falls differently.
            if (rails && taste.Range(3)) LayRails(room, 2 + taste.Range(room.room_height / 2 - 5));
        }
    }
    PlaceThings(*this, room, taste);
}

void Scenery::LayRails(RGRoomX& room, int row) const {
    const Ref<Object> made = Object::Make("rails", room.floor_group);
    made->SetLocalPosition(room.CellPosition(Vec2(0, row)) - Vec2(.5f, .5f));
    const Ref<TileMap> track = made->Add<TileMap>();
    track->SetSortingLayer("Floor");
    // One above the floor that RoomStone paints on this layer with order 0.
    track->order = 1;
    track->lit = 1;
    for (int x = 0; x < room.room_width; ++x) track->Set(x, 0, rails);
}

CLASS(Scenery, Component) { FIELDS(place, windows, hangings, things, puddles, rails, seal); }
