#include "game/dungeon/stone.h"

// Builds a ground without rooms from a plan in letters. The lower left letter lies on its own place; a blank is nothing.
class GroundPlan : public Behaviour {
public:
    struct Meaning {
        std::vector<Template> floor;  // mostly the first of them
        Template wall;
        Template thing;  // stands on the floor
    };
    std::vector<std::string> rows;  // from the top
    OrderedMap<std::string, Meaning> legend;

    void WhenCreated() override;
};

void GroundPlan::WhenCreated() {
    const Ref<RoomStone> stone = object()->GetOrAdd<RoomStone>();
    for (int y = 0; y < int(rows.size()); ++y) {
        const std::string& row = rows[rows.size() - 1 - y];
        for (int x = 0; x < int(row.size()); ++x) {
            const std::string letter(1, row[x]);
            if (!legend.contains(letter)) continue;
            const Meaning& cell = legend[letter];
            // It draws from no stream: the same plan is the same ground for every player.
            const unsigned luck = (unsigned(x) * 73856093u ^ unsigned(y) * 19349663u) * 2654435761u >> 16;
            if (!cell.floor.empty()) stone->LayFloor(x, y, cell.floor[luck % 3 ? 0 : luck / 3 % cell.floor.size()], object());
            stone->BuildWall(x, y, cell.wall, object());
            if (cell.thing) Clone(cell.thing, object())->SetLocalPosition(Vec2(x, y));
        }
    }
    stone->Finish();
}

using GroundMeaning = GroundPlan::Meaning;
RECORD(GroundMeaning) { FIELDS(floor, wall, thing); }
CLASS(GroundPlan, Behaviour) { FIELDS(rows, legend); }
