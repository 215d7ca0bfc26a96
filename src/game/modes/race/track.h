// The race track: a closed road through a meadow, built from a list of bends.
#pragma once

#include "game/dungeon/map_manager.h"

class RaceTrack : public Behaviour {
public:
    // Things of one kind across the road.
    struct Row {
        Template thing;
        std::vector<float> at;        // units from the start: one such row at each
        std::vector<float> aside{0};  // units to the left of the middle: one thing at each
        bool turned = false;          // the way the road goes
    };

    std::vector<Vec2> bends;  // the road passes inside each; the start is where it comes nearest to the track's own place
    float width = 9;
    std::vector<Sprite> road, meadow, flowers;
    Template kerb, middle_line;  // lines that get their points from it
    Template barrier;
    std::vector<Template> roadside;  // stand behind the barrier, in turn
    std::vector<Template> backdrop;  // and these further out
    std::vector<Row> rows;

    void WhenStarted() override;
    float Length() const { return float(course.size()) * step; }
    Vec2 At(float distance, float aside = 0) const;  // in the world
    Vec2 Way(float distance) const;
    float DistanceOf(Vec2 place) const;  // of the nearest piece of road from the start

private:
    void LayCourse();
    void Paint();
    void Fence(float aside);
    void Furnish();

    std::vector<Vec2> course;  // the road's middle, in the world
    float step = 1;            // units between two of its points
};

class MapManagerRace : public MapManager {
public:
    Ref<RaceTrack> grid;

    void WhenStarted() override;
};
