/*
 * Builds the house out of rectangles when it is created. For each chamber with a floor,
 * WhenCreated lays one floor piece and then lets Enclose look at the row of cells just outside
 * each of its four sides. EachStretch joins neighbouring cells that no chamber holds into one
 * stretch, and each stretch gets a solid block and edges, on the upper side also a wall picture.
 * All chambers must be in the list before that, because IsFloor asks every one of them.
 */
#include "game/game.h"

// A rectangle of floor, in whole units. Chambers that touch are open to each other.
struct Chamber {
    int x = 0, y = 0, w = 0, h = 0;  // from its lower left corner
    Sprite floor;                    // none: somebody else builds it; the house only leaves the way there open
    Sprite wall;                     // stands along its upper side, wherever no other chamber goes on
    Colour colour;                   // of its floor

    // The far sides are excluded: x = 2 and w = 3 hold the cells 2, 3 and 4, and 5 belongs to the
    // neighbour.
    bool Holds(int cell_x, int cell_y) const { return cell_x >= x && cell_x < x + w && cell_y >= y && cell_y < y + h; }
};

// Lays the floors of the house, and puts walls around them.
class HousePlan : public Behaviour {
public:
    std::vector<Chamber> chambers;
    Template floor_piece, wall_piece, edge_piece, solid_piece;

    void WhenCreated() override;

private:
    bool IsFloor(int x, int y) const;
    void Enclose(const Chamber& chamber);
    Ref<SpriteRenderer> Lay(const Template& piece, Vec2 place, Vec2 size) const;
    void Edge(Vec2 from, Vec2 to) const;
    void Solid(Vec2 corner, Vec2 size) const;
};

// Calls back with both ends of every stretch of cells that are closed.
template <class Closed, class Stretch> static void EachStretch(int from, int to, Closed closed, Stretch stretch) {
    // From 0 to 6 with 0, 1 and 4 closed, this reports (0, 2) and (4, 5): the second number is the
    // first cell no longer in the stretch.
    for (int first = from; first < to; ++first) {
        int end = first;
        while (end < to && closed(end)) ++end;
        if (end > first) stretch(float(first), float(end));
        // The cell at end is open or past the range, so the loop's own step may skip it.
        first = end;
    }
}

void HousePlan::WhenCreated() {
    for (const Chamber& chamber : chambers) {
        // Such a chamber still counts in IsFloor, which is how the way to it stays open.
        if (!chamber.floor) continue;
        const Vec2 size{float(chamber.w), float(chamber.h)};
        // Lay takes the middle: a chamber at (2, 0) of 4 by 3 is placed at (4, 1.5).
        const Ref<SpriteRenderer> floor = Lay(floor_piece, Vec2{float(chamber.x), float(chamber.y)} + size / 2, size);
        floor->sprite = chamber.floor;
        floor->colour = chamber.colour;
        Enclose(chamber);
    }
}

bool HousePlan::IsFloor(int x, int y) const {
    return std::any_of(chambers.begin(), chambers.end(), [&](const Chamber& chamber) { return chamber.Holds(x, y); });
}

void HousePlan::Enclose(const Chamber& chamber) {
    // right and high are the first cells beyond the chamber, left and low the first ones inside.
    const int left = chamber.x, right = chamber.x + chamber.w, low = chamber.y, high = chamber.y + chamber.h;
    const float top = float(high), bottom = float(low), wall_height = chamber.wall.Size().y;
    const auto back_wall = [&](float from, float to) {
        // The block is one unit deep, however high the picture of the wall is.
        Solid({from, top}, {to - from, 1});
        Lay(wall_piece, {(from + to) / 2, top}, {to - from, wall_height})->sprite = chamber.wall;
        Edge({from, top + wall_height}, {to, top + wall_height});
        for (const float end : {from, to}) Edge({end, top}, {end, top + wall_height});
    };
    // The lower side gets no picture, just an edge and a block below the floor.
    const auto front_wall = [&](float from, float to) {
        Solid({from, bottom - 1}, {to - from, 1});
        Edge({from, bottom}, {to, bottom});
    };
    EachStretch(
        left, right, [&](int x) { return !IsFloor(x, high); }, back_wall);
    EachStretch(
        left, right, [&](int x) { return !IsFloor(x, low - 1); }, front_wall);
    for (const int outside : {left - 1, right}) {
        // The line between inside and outside: with left = 2 and right = 5, the outer column 1
        // gives 2, and the outer column 5 gives 5.
        const float side = float(std::max(outside, left));
        const auto side_wall = [&](float from, float to) {
            Solid({float(outside), from}, {1, to - from});
            Edge({side, from}, {side, to});
        };
        EachStretch(
            low, high, [&](int y) { return !IsFloor(outside, y); }, side_wall);
    }
}

Ref<SpriteRenderer> HousePlan::Lay(const Template& piece, Vec2 place, Vec2 size) const {
    const Ref<SpriteRenderer> picture = Clone(piece, place, {}, object())->Get<SpriteRenderer>();
    picture->size = size;
    return picture;
}
// The extra .125 is the thickness of the line and also lengthens it by half of that at both ends,
// so corners close. From (0, 3) to (4, 3) it measures 4.125 by .125. The lower or left end has to
// come first, or the size turns negative.
void HousePlan::Edge(Vec2 from, Vec2 to) const { Lay(edge_piece, (from + to) / 2, to - from + Vec2{.125f, .125f}); }
// Takes the lower left corner, unlike Lay: corner (2, 3) with size (4, 1) has its middle at (4,
// 3.5).
void HousePlan::Solid(Vec2 corner, Vec2 size) const {
    Clone(solid_piece, corner + size / 2, {}, object())->Get<BoxCollider>()->SetSize(size);
}

RECORD(Chamber) { FIELDS(floor, wall, x, y, w, h, colour); }
CLASS(HousePlan, Behaviour) { FIELDS(chambers, floor_piece, wall_piece, edge_piece, solid_piece); }
