/*
 * Answers rays, casts and overlap questions, and sets which colliders and layers take notice of
 * each other. A question becomes an Outline with a place and perhaps a way; PhysicsWorld::Visit
 * offers shapes near it, and Meet with Cross or Inside decides about each. What passes is kept as
 * rows of distance and id, which First, Fill or List then turn into one answer, a filled buffer or
 * a vector. The public methods mostly differ in the outline they ask with and in which of these
 * three they end with.
 */
#include "engine/physics/world.h"

namespace engine {

namespace {

// Everything found, nearest first, then the one made earlier.
template <class Found> struct Row {
    float distance;
    // Decides between equal distances, so the answer doesn't depend on the order in which Visit
    // offers shapes.
    std::uint64_t id;
    Found found;
};
template <class Found> void Sort(std::vector<Row<Found>>& rows) {
    std::sort(rows.begin(), rows.end(),
              [](const auto& a, const auto& b) { return a.distance != b.distance ? a.distance < b.distance : a.id < b.id; });
}
// Takes the rows by value, so that it can sort what Cast or Overlapping has just returned; Fill
// sorts its caller's rows in place and needs a named vector.
template <class Found> std::vector<Found> List(std::vector<Row<Found>> rows) {
    Sort(rows);
    std::vector<Found> list;
    for (const auto& row : rows) list.push_back(row.found);
    return list;
}
template <class Found> int Fill(std::span<Found> buffer, std::vector<Row<Found>>& rows) {
    Sort(rows);
    // Sorting comes before cutting: with five rows and room for three, the three nearest are
    // written. Places beyond the count keep what they held.
    const std::size_t count = std::min(buffer.size(), rows.size());
    for (std::size_t i = 0; i < count; ++i) buffer[i] = rows[i].found;
    return int(count);
}
// One pass in the order of Sort, without sorting. No rows give a default Found: an empty Ref, or a
// Hit that tests false.
template <class Found> Found First(const std::vector<Row<Found>>& rows) {
    const Row<Found>* first = nullptr;
    for (const auto& row : rows)
        if (!first || row.distance < first->distance || (row.distance == first->distance && row.id < first->id)) first = &row;
    return first ? first->found : Found();
}

using Hits = std::vector<Row<Hit>>;
using Colliders = std::vector<Row<Ref<Collider>>>;

// Meet folds the size of the moving outline into the shape, so Cross only has to follow a single
// point, given relative to the shape's place.
Hits Cast(const Outline& outline, Vec2 from, Vec2 way, LayerMask layers) {
    Hits hits;
    Vec2 low, high;
    Extent(outline, low, high);
    const float length = way.Length();
    PhysicsWorld::Get().Visit(from + low, from + high, way, layers, [&](const Shape* shape) {
        Hit hit;
        if (!Cross(Meet(shape->outline, outline), from - shape->place, way, hit.fraction, hit.normal)) return;
        hit.collider = shape->collider;
        // The fraction is a share of the way: .25 of a way 10 long is a distance of 2.5.
        hit.distance = hit.fraction * length;
        hit.point = from + way * hit.fraction;
        // For a ray, the place reached is the point of contact. Anything with a size has only its
        // centre there, so the nearest point of the collider is taken instead.
        if (outline.count > 1 || outline.radius > 0) hit.point = shape->collider->ClosestPoint(hit.point);
        hits.push_back({hit.distance, shape->id, hit});
    });
    return hits;
}

// Rays without an end stop where nothing is any more.
Vec2 Way(Vec2 direction, float distance) { return direction.Normalized() * Clamp(distance, 0, 2000); }

Colliders Overlapping(const Outline& outline, Vec2 centre, LayerMask layers) {
    Colliders found;
    Vec2 low, high;
    Extent(outline, low, high);
    static const Outline point = CircleOutline(0);
    PhysicsWorld::Get().Visit(centre + low, centre + high, {}, layers, [&](const Shape* shape) {
        // Touching at the edge counts, as Inside accepts a distance of zero.
        if (!Inside(Meet(shape->outline, outline), centre - shape->place)) return;
        // Nearness is measured from the centre to the shape itself, leaving out the size of the
        // outline asked with. A circle of radius 1 whose centre is 3 away, asked for with radius
        // 2.5, is in reach and gets distance 2. Shapes around the centre are all cut to 0, so the
        // id decides between them.
        const float distance = GapTo(Meet(shape->outline, point), centre - shape->place).distance;
        found.push_back({std::max(0.f, distance), shape->id, shape->collider});
    });
    return found;
}

}  // namespace

Hit Physics::Ray(Vec2 from, Vec2 direction, float distance, LayerMask layers) {
    // Only the direction's heading counts. Fractions refer to the way after Way has limited it:
    // asked for 5000, a hit at 1000 has fraction .5.
    return First(Cast(CircleOutline(0), from, Way(direction, distance), layers));
}
int Physics::RayAll(Vec2 from, Vec2 direction, float distance, std::span<Hit> hits, LayerMask layers) {
    Hits all = Cast(CircleOutline(0), from, Way(direction, distance), layers);
    return Fill(hits, all);
}
// Uses the way as given, without the limit of Way, so the fraction runs from one end to the other.
Hit Physics::Line(Vec2 from, Vec2 to, LayerMask layers) { return First(Cast(CircleOutline(0), from, to - from, layers)); }
Hit Physics::CircleCast(Vec2 from, float radius, Vec2 direction, float distance, LayerMask layers) {
    return First(Cast(CircleOutline(radius), from, Way(direction, distance), layers));
}
int Physics::CircleCastAll(Vec2 from, float radius, Vec2 direction, float distance, std::span<Hit> hits, LayerMask layers) {
    Hits all = Cast(CircleOutline(radius), from, Way(direction, distance), layers);
    return Fill(hits, all);
}
Hit Physics::BoxCast(Vec2 from, Vec2 size, float angle, Vec2 direction, float distance, LayerMask layers) {
    return First(Cast(BoxOutline(size, angle), from, Way(direction, distance), layers));
}

Ref<Collider> Physics::OverlapCircle(Vec2 centre, float radius, LayerMask layers) {
    return First(Overlapping(CircleOutline(radius), centre, layers));
}
int Physics::OverlapCircleAll(Vec2 centre, float radius, std::span<Ref<Collider>> found, LayerMask layers) {
    Colliders all = Overlapping(CircleOutline(radius), centre, layers);
    return Fill(found, all);
}
Ref<Collider> Physics::OverlapBox(Vec2 centre, Vec2 size, float angle, LayerMask layers) {
    return First(Overlapping(BoxOutline(size, angle), centre, layers));
}
int Physics::OverlapBoxAll(Vec2 centre, Vec2 size, float angle, std::span<Ref<Collider>> found, LayerMask layers) {
    Colliders all = Overlapping(BoxOutline(size, angle), centre, layers);
    return Fill(found, all);
}
Ref<Collider> Physics::OverlapPoint(Vec2 point, LayerMask layers) { return OverlapCircle(point, 0, layers); }
int Physics::OverlapPointAll(Vec2 point, std::span<Ref<Collider>> found, LayerMask layers) {
    return OverlapCircleAll(point, 0, found, layers);
}

std::vector<Hit> Physics::RayList(Vec2 from, Vec2 direction, float distance, LayerMask layers) {
    return List(Cast(CircleOutline(0), from, Way(direction, distance), layers));
}
std::vector<Hit> Physics::CircleCastList(Vec2 from, float radius, Vec2 direction, float distance, LayerMask layers) {
    return List(Cast(CircleOutline(radius), from, Way(direction, distance), layers));
}
std::vector<Ref<Collider>> Physics::OverlapCircleList(Vec2 centre, float radius, LayerMask layers) {
    return List(Overlapping(CircleOutline(radius), centre, layers));
}
std::vector<Ref<Collider>> Physics::OverlapBoxList(Vec2 centre, Vec2 size, float angle, LayerMask layers) {
    return List(Overlapping(BoxOutline(size, angle), centre, layers));
}

int Collider::Overlapping(std::span<Ref<Collider>> found, LayerMask layers) const {
    // The form is made anew from the object's present matrix, and lies around its position. The
    // namespace is spelled out because this method's own name hides the function.
    Colliders all = engine::Overlapping(Form(object()->World()), Position(), layers);
    const Ref<Body> body = GetBody();
    // Taken out before Fill, so that it and its body's other colliders use up no room in the
    // buffer. Without a body only the collider itself goes.
    std::erase_if(all, [&](const auto& row) { return row.found == this || (body && row.found->GetBody() == body); });
    return Fill(found, all);
}

void Physics::Ignore(const Ref<Collider>& a, const Ref<Collider>& b, bool ignore) {
    Shape *first = PhysicsWorld::Of(a), *second = PhysicsWorld::Of(b);
    if (first && second && first != second) PhysicsWorld::Get().Ignore(first, second, ignore);
}
bool Physics::LayersTouch(int a, int b) { return PhysicsWorld::Get().touches[a & 31] >> (b & 31) & 1; }
void Physics::SetLayersTouch(int a, int b, bool touch) {
    LayerMask* touches = PhysicsWorld::Get().touches;
    // Both rows are written, so the answer is the same whichever layer is named first: parting 3
    // and 5 clears bit 5 of row 3 and bit 3 of row 5.
    for (const auto& [one, other] : {std::pair(a & 31, b & 31), std::pair(b & 31, a & 31)})
        touches[one] = touch ? touches[one] | MaskOf(other) : touches[one] & ~MaskOf(other);
}
// Fit compares a shape's layer with this number, so a shape changes its file when it is next
// fitted.
void Physics::SetSwarm(int layer) { PhysicsWorld::Get().swarm = layer; }

}  // namespace engine
