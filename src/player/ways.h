// Finds its way around walls, obstacles and shut doors, cell by cell.
#pragma once

#include "game/game.h"
#include "player/hazards.h"

class Ways {
public:
    static bool Free(Vec2 feet, bool crates_give_way = false);   // a hero can stand there
    static float Room(Vec2 from, Vec2 direction, float wanted);  // how far a hero can walk straight on
    // Where to walk straight to on the way. None: there is no way. `near`: how close is close enough.
    std::optional<Vec2> Next(Vec2 from, Vec2 to, float near);
    float Length() const { return length; }  // of the way found last
    void Look();                             // things have moved: sees them anew

    bool through_crates = false;  // for whoever is ready to break them
    Hazards hazards;              // ways lead around traps where they can

private:
    static constexpr Vec2 feet_to_body{0, .38f};
    static constexpr int wide = 320, low = -60;  // cells each way, and where they begin
    struct Cell {
        int seen = 0, reached = 0, from = -1;  // in which look, in which search
        bool free = false, trap = false, closed = false;
        float cost = 0;
    };
    std::vector<Cell> cells = std::vector<Cell>(wide * wide);
    int look = 1, search = 0;
    float length = 0;
    std::vector<Vec2> way;
    Vec2 way_to{-1000, -1000};
    double found_at = -100, shortened_at = -100;

    bool Find(Vec2 from, Vec2 to, float near);
    bool FreeCell(int index);
    static bool Straight(Vec2 from, Vec2 to);  // nothing solid lies between them
    bool CrossesTrap(Vec2 from, Vec2 to) const;
    // Where he stands when his body is in the middle of that cell: a gap may be no wider than that.
    static Vec2 Place(int index) { return Vec2(index % wide + low, index / wide + low) - feet_to_body; }
};
