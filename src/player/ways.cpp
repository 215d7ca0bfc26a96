/*
 * Searches a grid of unit cells for the cheapest way to a place and turns it into one point at a
 * time to walk to. Next is the entry: it keeps the last way while it is fresh, has Find search
 * anew otherwise, and then cuts corners with casts. The counters look and search mark cells as
 * current, which saves clearing the whole grid. The way is stored from goal to start, so steps
 * already taken fall off its end.
 */
#include "player/ways.h"

#include <queue>

#include "game/foundation/util/sight.h"

static constexpr Vec2 body{.78f, .84f};

// Whatever stops feet counts, except feet and bodies themselves: other characters move off and are
// no walls.
static LayerMask SolidLayers() {
    LayerMask layers = 0;
    for (int layer = 0; layer < 32; ++layer)
        if (Physics::LayersTouch(layer_feet_p, layer)) layers |= MaskOf(layer);
    return layers & ~(all_feet | MaskOf(layer_body_p, layer_body_e, layer_body_pet));
}
// A collider without a body is fixed and blocks; one with a dynamic body can be pushed and
// doesn't.
static bool Blocks(const Ref<Collider>& thing) {
    if (thing->trigger) return false;
    const Ref<Body> moves = thing->GetBody();
    return !moves || moves->kind != Body::dynamic_body;
}

bool Ways::Straight(Vec2 from, Vec2 to) {
    if (Distance(from, to) < .01f) return true;
    const std::vector<Hit> met = Physics::RayList(from + feet_to_body, (to - from).Normalized(), Distance(from, to), SolidLayers());
    return std::none_of(met.begin(), met.end(), [](const Hit& hit) { return Blocks(hit.collider); });
}

bool Ways::Free(Vec2 feet, bool crates_give_way) {
    static std::array<Ref<Collider>, 16> found;
    const int count = Physics::OverlapBoxAll(feet + feet_to_body, body, 0, found, SolidLayers());
    return std::none_of(found.begin(), found.begin() + count,
                        [&](const Ref<Collider>& thing) { return Blocks(thing) && !(crates_give_way && thing->Tag() == "Box"); });
}

float Ways::Room(Vec2 from, Vec2 direction, float wanted) {
    static std::array<Hit, 16> hits;
    const int count = Physics::CircleCastAll(from + feet_to_body, .3f, direction, wanted, hits, SolidLayers());
    for (int i = 0; i < count; ++i)
        if (Blocks(hits[std::size_t(i)].collider)) return hits[std::size_t(i)].distance;
    return wanted;
}

void Ways::Look() {
    // Raising the number makes each cell stale at once, and the empty way forces Next to search
    // again.
    ++look;
    way.clear();
}

bool Ways::FreeCell(int index) {
    Cell& cell = cells[std::size_t(index)];
    if (cell.seen != look) {
        cell.seen = look;
        cell.free = Free(Place(index), through_crates);
        // A cell that is free only because crates give way is priced like a trap, so breaking
        // through is chosen only when going around costs more.
        cell.trap = hazards.OnTrap(Place(index)) || (through_crates && !Free(Place(index)));
    }
    return cell.free;
}

bool Ways::Find(Vec2 from, Vec2 to, float near) {
    ++search;
    way.clear();
    using Open = std::pair<float, int>;
    std::priority_queue<Open, std::vector<Open>, std::greater<>> open;
    const auto index = [](Vec2 feet) {
        const Vec2 at = feet + feet_to_body;
        const int x = int(std::floor(at.x + .5f)) - low, y = int(std::floor(at.y + .5f)) - low;
        // Cells on the rim count as outside, so the neighbours of a start always lie within the
        // array. A body at x = .3 falls into column 60, whose middle is 0.
        return x < 1 || y < 1 || x >= wide - 1 || y >= wide - 1 ? -1 : y * wide + x;
    };
    const auto reach = [&](int at, int came_from, float cost) {
        Cell& cell = cells[std::size_t(at)];
        // A cheaper route queues a cell a second time; the older entry stays in the queue and is
        // skipped once the cell is closed.
        if (cell.reached == search && (cell.closed || cell.cost <= cost)) return;
        cell.reached = search, cell.closed = false, cell.cost = cost, cell.from = came_from;
        open.push({cost + Distance(Place(at), to), at});
    };
    const int start = index(from);
    if (start < 0) return false;
    // Whoever leans on something stands in a cell that isn't free; the cells behind that thing are no beginning.
    for (int dy = -1; dy <= 1; ++dy)
        for (int dx = -1; dx <= 1; ++dx)
            if (const int at = start + dy * wide + dx; FreeCell(at) && Straight(from, Place(at))) reach(at, -1, Distance(Place(at), from));
    // With no reachable free cell around, the search begins in the hero's own cell, free or not.
    if (open.empty()) reach(start, -1, 0);
    while (!open.empty()) {
        const int at = open.top().second;
        open.pop();
        Cell& cell = cells[std::size_t(at)];
        if (std::exchange(cell.closed, true)) continue;
        // A place can lie .71 from the nearest middle, half a cell's diagonal, so a smaller `near`
        // could never be met by cells alone. The exact place is then added as the last step.
        if (Distance(Place(at), to) <= std::max(near, .75f)) {
            // The cost includes 12 for each trap entered, so Length can exceed the distance
            // walked.
            length = cell.cost;
            for (int step = at; step >= 0; step = cells[std::size_t(step)].from) way.push_back(Place(step));
            if (near < .75f) way.insert(way.begin(), to);
            return true;
        }
        const Vec2 here = Place(at);
        if (here.x <= low + 1 || here.y <= low + 1 || here.x >= low + wide - 2 || here.y >= low + wide - 2) continue;
        for (int dy = -1; dy <= 1; ++dy)
            for (int dx = -1; dx <= 1; ++dx) {
                const int next = at + dy * wide + dx;
                if (next == at || !FreeCell(next)) continue;
                // A diagonal step needs both cells beside it free, or the body would catch on the
                // corner.
                if (dx && dy && (!FreeCell(at + dx) || !FreeCell(at + dy * wide))) continue;
                reach(next, at, cell.cost + (dx && dy ? 1.414f : 1.f) + (cells[std::size_t(next)].trap ? 12 : 0));
            }
    }
    return false;
}

bool Ways::CrossesTrap(Vec2 from, Vec2 to) const {
    // Samples every half unit between the ends: for a length of 2, at .5, 1 and 1.5.
    for (float walked = .5f, whole = Distance(from, to); walked < whole; walked += .5f)
        if (hazards.OnTrap(Lerp(from, to, walked / whole))) return true;
    return false;
}

std::optional<Vec2> Ways::Next(Vec2 from, Vec2 to, float near) {
    if (way.empty() || Distance(way_to, to) > 1 || Time::Now() - found_at > 2) {
        ++look;
        found_at = Time::Now();
        way_to = to;
        if (!Find(from, to, near)) return std::nullopt;
    }
    // `way` runs backwards. The farthest place that can be seen from here is next.
    while (way.size() > 1 && Distance(way.back(), from) < .25f) way.pop_back();
    // The casts below run at most once in .08 seconds, except in the frame of a new search; in
    // between, the last choice stands.
    if (found_at < Time::Now() && Time::Now() - shortened_at < .08) return way.back();
    shortened_at = Time::Now();
    // Tries the farthest place first. With 20 places left, 12 ahead is index 8, and cutting the
    // way to 9 makes it the last.
    for (std::size_t ahead = std::min<std::size_t>(way.size(), 12); ahead > 1; --ahead) {
        const Vec2 place = way[way.size() - ahead], towards = place - from;
        if (Room(from, towards.Normalized(), towards.Length()) < towards.Length() - .01f || (ahead > 2 && CrossesTrap(from, place)))
            continue;
        way.resize(way.size() - ahead + 1);
        break;
    }
    return way.back();
}
