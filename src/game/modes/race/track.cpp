/*
 * Builds the race track from its bends when it starts, and puts it into the map. LayCourse has to
 * run first: it fills course with evenly spaced points, and painting, fencing and furnishing all
 * find their places from those. Places on the road are given as a distance from the start and an
 * offset to the left, which At turns into a point in the world; distances wrap round, so callers
 * may go past the finish or below zero. MapManagerRace makes the track, centres the camera and
 * sets the clock.
 */
#include "game/modes/race/track.h"

#include <algorithm>

#include "game/data/saves/battle_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/run/game_process.h"

void RaceTrack::WhenStarted() {
    LayCourse();
    Paint();
    for (const float side : {-.5f, .5f}) Fence(side * width);
    Clone(middle_line, object())->Get<LineRenderer>()->points = course;
    Furnish();
}

// Cutting every corner of a loop again and again makes it round.
static std::vector<Vec2> Rounded(std::vector<Vec2> loop) {
    // Each pass puts two points on every side, a quarter and three quarters along, and drops the
    // old corners. The count doubles each time, so 4 bends become 128 points.
    for (int pass = 0; pass < 5; ++pass) {
        std::vector<Vec2> finer;
        for (std::size_t i = 0; i < loop.size(); ++i)
            for (const float share : {.25f, .75f}) finer.push_back(Lerp(loop[i], loop[(i + 1) % loop.size()], share));
        loop = std::move(finer);
    }
    return loop;
}

void RaceTrack::LayCourse() {
    std::vector<Vec2> loop = Rounded(bends);
    // Bends are relative to the track's own place, so the shortest vector is the nearest point,
    // and it becomes distance 0.
    std::ranges::rotate(loop, std::ranges::min_element(loop, {}, &Vec2::Length));
    loop.push_back(loop.front());
    float length = 0;
    for (std::size_t i = 1; i < loop.size(); ++i) length += Distance(loop[i - 1], loop[i]);
    // A whole number of points makes the last gap as long as the others: a length of 250.7 gives
    // 250 points 1.0028 apart.
    const auto points = std::size_t(length);
    step = length / float(points);
    float begins = 0;
    for (std::size_t i = 1; i < loop.size(); ++i) {
        const float piece = Distance(loop[i - 1], loop[i]);
        // Length() is where the next point belongs, and it grows with each point added. With a
        // step of 1, a piece of 2.5 that begins at 3 gets points at 3, 4 and 5, at shares 0, .4
        // and .8. The cap on the count keeps rounding from adding one more on top of the start.
        while (course.size() < points && Length() < begins + piece)
            course.push_back(Position() + Lerp(loop[i - 1], loop[i], (Length() - begins) / piece));
        begins += piece;
    }
}

Vec2 RaceTrack::At(float distance, float aside) const {
    // Brings any distance into one lap: on a road of 250, -3 becomes 247 and 253 becomes 3.
    const float along = (distance - std::floor(distance / Length()) * Length()) / step;
    const auto before = std::size_t(along);
    const Vec2 middle = Lerp(course[before % course.size()], course[(before + 1) % course.size()], along - float(before));
    // Way calls At without an offset, so this return also keeps the two from calling each other
    // endlessly.
    if (aside == 0) return middle;
    const Vec2 way = Way(distance);
    return middle + Vec2{-way.y, way.x} * aside;
}
Vec2 RaceTrack::Way(float distance) const { return (At(distance + 1) - At(distance - 1)).Normalized(); }

float RaceTrack::DistanceOf(Vec2 place) const {
    // Looks only at the points, not between them, so the result is a multiple of step.
    const auto nearest = std::ranges::min_element(course, {}, [&](Vec2 point) { return (point - place).LengthSquared(); });
    return float(nearest - course.begin()) * step;
}

void RaceTrack::Paint() {
    constexpr float seen = 34;  // units from the road
    Vec2 low = course.front(), high = low;
    for (const Vec2 point : course) {
        low = {std::min(low.x, point.x - seen), std::min(low.y, point.y - seen)};
        high = {std::max(high.x, point.x + seen), std::max(high.y, point.y + seen)};
    }
    const Ref<TileMap> ground = Find("ground")->Get<TileMap>(), objects = Find("objects")->Get<TileMap>();
    for (const Ref<TileMap>& map : {ground, objects}) {
        // Cells count from the track's own place, while course is in the world. Both maps get the
        // same shape, so one index means the same cell in both.
        map->left = int(low.x - Position().x), map->low = int(low.y - Position().y), map->columns = int(high.x - low.x);
        map->cells.assign(std::size_t(map->columns) * std::size_t(high.y - low.y), {});
    }
    for (std::size_t cell = 0; cell < ground->cells.size(); ++cell) {
        ground->cells[cell] = RandomUtil::GetRandomObject(meadow);
        if (Random::Range(0, 14) == 0) objects->cells[cell] = RandomUtil::GetRandomObject(flowers);
    }
    const int reach = int(width / 2) + 2;
    for (const Vec2 point : course) {
        const Vec2 middle = point - Position();
        for (int x = int(middle.x) - reach; x <= int(middle.x) + reach; ++x)
            for (int y = int(middle.y) - reach; y <= int(middle.y) + reach; ++y) {
                // Measured from the cell's centre to the road's edge, and negative on the road.
                // With a width of 9, road tiles reach 4.8 from the middle and flowers are cleared
                // up to 6.
                const float off = Distance(Vec2(x + .5f, y + .5f), middle) - width / 2;
                if (off < 1.5f) objects->Set(x, y, {});
                if (off < .3f) ground->Set(x, y, RandomUtil::GetRandomObject(road));
            }
    }
}

// The kerb hides the steps in which the tiles follow a bend, and the barrier has none to catch on.
void RaceTrack::Fence(float aside) {
    constexpr float piece = 2;
    const Ref<LineRenderer> line = Clone(kerb, object())->Get<LineRenderer>();
    // Moves outwards on either side: 4.5 becomes 4.8 and -4.5 becomes -4.8, which is how far Paint
    // lays the road.
    const float behind = aside + std::copysign(.3f, aside);
    // Runs one piece further so that kerb and barrier close at the start, where At wraps round.
    for (float at = 0; at < Length() + piece; at += piece) {
        line->points.push_back(At(at, behind));
        const Vec2 from = line->points.back(), to = At(at + piece, behind);
        const Ref<Object> made = Clone(barrier, Lerp(from, to, .5f), {(to - from).Angle()}, object());
        // Pieces are shorter on the inside of a bend and longer on the outside, so each is sized
        // to its own gap.
        made->Get<BoxCollider>()->SetSize({Distance(from, to), 1});
    }
}

void RaceTrack::Furnish() {
    constexpr float apart = 5.5f;
    // Odd things stand on the left and even ones on the right, so each side gets one every 11
    // units. An empty list ends the loop before the remainder is taken.
    for (std::size_t k = 0; float(k) * apart < Length() && !roadside.empty(); ++k)
        Clone(roadside[k % roadside.size()], At(float(k) * apart, (k % 2 ? 1.f : -1.f) * (width / 2 + 2.2f)), {}, object());
    // Further out, wherever no other stretch of the road is near.
    for (std::size_t k = 0; float(k) * 2.5f < Length() && !backdrop.empty(); ++k) {
        // Pairs share a depth: with a width of 9 these are 10.5, 14 and 17.5, then 10.5 again.
        const float out = width / 2 + 6 + float(k / 2 % 3) * 3.5f;
        const Vec2 place = At(float(k) * 2.5f, k % 2 ? out : -out);
        // Measures to the nearest road anywhere, as a spot beside one stretch may lie on another.
        if (Distance(place, At(DistanceOf(place))) > width / 2 + 5.5f) Clone(backdrop[k % backdrop.size()], place, {}, object());
    }
    for (const Row& row : rows)
        for (const float at : row.at)
            for (const float aside : row.aside) Clone(row.thing, At(at, aside), {row.turned ? Way(at).Angle() : 0}, object());
}

void MapManagerRace::WhenStarted() {
    MapManager::WhenStarted();
    const Ref<Object> track = Clone(ResourcesUtil::Load("RaceMap_0"), centerPoint);
    if (const Ref<Camera> camera = Camera::Main()) camera->SetPosition(centerPoint);
    grid = track->Get<RaceTrack>();
    track->Find("objects")->Get<TileMap>()->SetSortingLayer("Default");
    // No rule leads a race here: a run that is saved or tried again has to be told anew.
    BattleData::data().patternMap = "map_race";
    RGGameProcess::Inst()->start_time = float(Time::Now());  // the clock at the finish counts no loading
}

using TrackRow = RaceTrack::Row;
RECORD(TrackRow) { FIELDS(thing, at, aside, turned); }
CLASS(RaceTrack, Behaviour) {
    FIELDS(bends, width, road, meadow, flowers, kerb, middle_line, barrier, roadside, backdrop, rows);
    PATHS("ground", "objects");
}
CLASS(MapManagerRace, MapManager) {}
