// What a level or a room can get wrong silently: the packer asks.
#include <map>
#include <set>

#include "engine/content/checks.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"

namespace {

// One row of the maps table. `long` is a C++ keyword, so the member has an underscore and is tied
// to the column's real name below.
struct MapRow {
    std::string id, place, level;
    int long_ = 0, chest = 0;
    std::vector<std::string> young, foes;   // whom its fights bring, and who of them hasn't grown up
    std::vector<std::string> begins, ends;  // its first and last rooms
};
// One row of the places table; its id is what MapRow::place refers to.
struct PlaceRow {
    std::string id;
    std::vector<std::string> foes;  // all who live there
};
RECORD(MapRow) {
    FIELDS(id, place, level, young, foes, chest, begins, ends);
    FIELD(long_, "long");
}
RECORD(PlaceRow) { FIELDS(id, foes); }

// The length is tested first, since begin() + least would otherwise run past the end. Entries
// after the first `least` may be empty: with six wanted, a seventh without a template passes.
bool Full(const std::vector<Template>& list, std::size_t least) {
    return list.size() >= least &&
           std::all_of(list.begin(), list.begin() + std::ptrdiff_t(least), [](const Template& t) { return bool(t); });
}

// Goes on after a fault, so one run reports all that is wrong with a map.
void CheckMap(const MapManagerLevel& map, const std::string& name, ContentReport& report) {
    const auto wrong = [&](const std::string& sentence) { report.Wrong(name, "\"" + name + "\" " + sentence); };
    if (map.map_long < 1 || map.map_long > 7) wrong("wants between 1 and 7 steps from its first room to its last.");
    if (!Full(map.floor_list, 6)) wrong("wants six floor tiles.");
    if (!Full(map.wall_list, 2)) wrong("wants two walls.");
    // Only the length counts here: unlike the lists above, this one may have empty places.
    if (map.obstacle_list.size() < 12) wrong("wants twelve places in its list of obstacles.");
    if (!Full(map.room_start_list, 1)) wrong("has no first room.");
    if (map.room_end_list.empty()) wrong("has no last room.");
    if (map.enemy_infos.empty()) wrong("has no foes.");
    int chests = 0;
    // An entry without an object adds nothing, whatever its weight. One of weight 3 without an
    // object and one of weight 0 with it sum to 0, which is reported.
    for (const ObjectDistribution& entry : map.room_chest_distributions) chests += entry.gameObject ? entry.weight : 0;
    if (chests < 1) wrong("has no room with a chest.");
}

// Each level asks for another way to fight, and whoever lives in a place is met in one of its levels.
void CheckFoes(const std::vector<MapRow>& levels, ContentReport& report) {
    constexpr std::size_t kinds = 4;
    std::map<std::string, std::set<std::string>> met;  // by their place
    int at = 0;
    for (const MapRow& row : levels) {
        std::set<std::string> here(row.young.begin(), row.young.end());
        here.insert(row.foes.begin(), row.foes.end());
        // The set finds too few different kinds, the sum finds repeats. Young {a} with foes {a, b,
        // c, d} makes a set of four but a sum of five, so it is reported.
        if (here.size() != kinds || row.young.size() + row.foes.size() != kinds)
            report.Wrong("table/maps", at, row.id + " wants four kinds of foes, each of them young or grown up.");
        // merge moves the names out of `here`, so this has to come after the test.
        met[row.place].merge(here);
        ++at;
    }
    at = 0;
    for (const PlaceRow& place : ReadTable<PlaceRow>("places")) {
        // Each foe found is struck from the set, and erase returns 0 for one that wasn't there.
        // What remains for the next loop is whoever the levels bring but the place doesn't list.
        for (const std::string& foe : place.foes)
            if (!met[place.id].erase(foe))
                report.Wrong("table/places", at, foe + " lives in " + place.id + ", but none of its levels has it.");
        for (const std::string& foe : met[place.id])
            report.Wrong("table/places", at, foe + " is met in " + place.id + ", but isn't among those who live there.");
        ++at;
    }
}

// The first two faults end the check, because what follows needs the room and its size; later ones
// are gathered.
void CheckRoom(const Template& made, ContentReport& report) {
    const auto wrong = [&](const std::string& sentence) { report.Wrong(made->name, "\"" + made->name + "\" " + sentence); };
    const Ref<RGRoomX> room = made->Get<RGRoomX>();
    if (!room) return wrong("is no room.");
    const int w = room->room_width, h = room->room_height;
    if (w % 2 == 0 || h % 2 == 0 || w < 15 || h < 15 || w > 29 || h > 29) return wrong("wants an odd number of cells each way, 15 to 29.");
    const Ref<Object> points = made->Find("b_point");
    if (!points || points->ChildCount() < 20) wrong("leaves its foes no room.");
    for (int i = 0; i < made->ChildCount(); ++i) {
        const Ref<Object> thing = made->Child(i);
        // Only children with an RGObjectSkin count as standing in the way.
        if (!thing->Get<RGObjectSkin>()) continue;
        const Vec2 off = thing->LocalPosition() - RGRoomX::middle;
        // Doors are taken to lie in the middle of each side, with five cells kept free before
        // them. In a room 15 wide, w / 2 - 1 is 6, so a thing 6 or more cells to the side and at
        // most 2 off the middle line is reported.
        const bool before_side = std::abs(off.y) <= 2 && std::abs(off.x) >= float(w / 2 - 1);
        const bool before_end = std::abs(off.x) <= 2 && std::abs(off.y) >= float(h / 2 - 1);
        if (before_side || before_end) wrong("has something standing before a door.");
    }
}

// Initialising this constant is what registers the checks. The second is added only if the first
// call returns true.
const bool checked =
    AddTableCheck<MapRow>("maps") && AddContentCheck("levels", [](ContentReport& report) {
        // One more than the highest room number, taken from the largest room_count of all maps:
        // with 5, rooms r1_1 to r1_4 must exist.
        int rooms = 1;
        const std::vector<MapRow> levels = ReadTable<MapRow>("maps");
        CheckFoes(levels, report);
        for (const MapRow& row : levels) {
            const std::string name = "map_" + row.id;
            // A row whose map isn't in the content is passed over, not reported.
            const Template made = Content::HasTemplate(name) ? Content::FindTemplate(name) : Template();
            const Ref<MapManagerLevel> map = PartOf<MapManagerLevel>(made);
            if (!map) continue;
            CheckMap(*map, name, report);
            rooms = std::max(rooms, map->room_count);
        }
        for (int n = 1; n < rooms; ++n) {
            const std::string name = "r1_" + std::to_string(n);
            // The order matters: the bundle is looked for, then loaded, and only then can its
            // template be found and checked.
            if (!Content::HasBundle("room/" + name) || !Content::LoadNow("room/" + name))
                report.Wrong("table/maps", 0,
                             "There are " + std::to_string(rooms - 1) + " numbered rooms to draw from, but no \"" + name + "\".");
            else
                CheckRoom(Content::FindTemplate(name), report);
        }
        if (rooms == 1) return;  // content without levels
        // The number is read after the three characters of the prefix. With `rooms` at 5, r1_5 is
        // reported and r1_4 isn't; a name without digits there reads as 0 and is let through.
        for (const std::string& name : Content::Templates())
            if (name.starts_with("r1_") && std::atoi(name.c_str() + 3) >= rooms)
                report.Wrong(name, "Nobody ever enters \"" + name + "\": \"room_count\" in maps.yaml ends before it.");
    });

}  // namespace
