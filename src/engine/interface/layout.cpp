/*
 * Turns the object trees under the canvases into flat lists of nodes in drawing order, each with
 * its area, matrix, tint and clip, for painting and for finding what a finger hits. Run settles
 * the outermost canvases and walks down with Visit; a group arranges its children before they
 * settle. Bring does this for a single object on demand, going up through its parents first.
 * `latest` says that the scenes can be used as they are, `rearranged` that the tree has changed.
 * Otherwise Quiet compares the watches left by the last walk, and Refresh walks anew only if
 * something differs.
 */
#include "engine/interface/layout.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/core/scene.h"
#include "engine/graphics/camera.h"

namespace engine {

CLASS(Place, Component) {
    FIELDS(anchor_low, anchor_high, pivot, at, size, turn, laid_at);
    METHODS(SetAt, SetSize);
}
CLASS(Canvas, Component) { FIELDS(reference, match, order, world, in_pixels); }
CLASS(SafeAreaFitter, Component) {}
CLASS(CanvasGroup, Component) { FIELDS(alpha, interactable, blocks); }
CLASS(Mask, Component) { FIELDS(shown); }
CLASS(LayoutGroup, Component) { FIELDS(kind, spacing, cell, left, right, top, bottom, align, stretch, fits, columns); }
CLASS(LayoutElement, Component) { FIELDS(ignored, natural, least, preferred, flexible); }
using GroupKind = LayoutGroup::Kind;
ENUM(GroupKind) { VALUES(row, column, grid); }

// These pointers own nothing: Attached lists a canvas, and Detached has to take it out again.
static std::vector<Canvas*>& Canvases() {
    static std::vector<Canvas*> canvases;
    return canvases;
}
// Kept between walks and handed out by reference, so nodes and pointers into it hold only until
// the next Run.
static std::vector<CanvasScene> scenes;
static bool latest = false;
// True at first, so that the first Refresh walks the canvases.
static bool rearranged = true;

// --- Places ---

void Place::Attached() {
    Layout::Bring(*object());
    Layout::Rearranged();
}
void Place::Detached() { Layout::Rearranged(); }
void Place::Switched(bool) { Layout::Rearranged(); }
void LayoutGroup::Switched(bool) { Layout::Rearranged(); }
void SafeAreaFitter::Switched(bool) { Layout::Rearranged(); }
// Asking for an extent or an area settles the object and its parents on the spot, so callers
// needn't wait for the next full layout.
Vec2 Place::Extent() const { return Layout::Bring(*object()).Size(); }
Rect Place::ScreenArea() const {
    const Rect own = Layout::Bring(*object());
    return BoundsOf(object()->World(), own);
}
// Measured from the canvas's lower left corner, while the canvas itself counts from its centre,
// hence the half: in a canvas of 200 by 100 its centre comes out as 100, 50. Without a canvas
// these are the bounds in the world.
Rect Place::Area() const {
    const Rect own = Layout::Bring(*object());
    const Ref<Canvas> canvas = Layout::CanvasOf(*object());
    if (!canvas) return BoundsOf(object()->World(), own);
    const Vec2 half = canvas->Size() / 2;
    Rect area = BoundsOf(canvas->object()->World().Inverse() * object()->World(), own);
    return area.x += half.x, area.y += half.y, area;
}
// laid_at has to take the present position first. If the object had been moved since the last
// layout, Settle would otherwise take that move as the newer wish and overwrite `at`.
void Place::SetAt(Vec2 to) { at = to, laid_at = object()->LocalPosition(), Layout::Bring(*object()); }
void Place::SetSize(Vec2 to) { size = to, Layout::Bring(*object()); }
// Doesn't settle the object by itself, so that a caller such as Stretch can set `at` and size as
// well before anything is worked out from them.
void Place::SetAnchors(Vec2 low, Vec2 high) { anchor_low = low, anchor_high = high, laid_at = object()->LocalPosition(); }
void Place::Stretch(float margin) {
    SetAnchors({0, 0}, {1, 1});
    // Size is added to the span of the anchors: a margin of 10 in a parent 300 wide gives 300 - 20
    // = 280. With the pivot in the middle that leaves 10 on either side.
    at = {}, size = Vec2{-2, -2} * margin;
    Layout::Bring(*object());
}

void Canvas::Attached() {
    // in_pixels records that the scale has been divided, so that attaching the canvas again
    // doesn't shrink it a second time.
    if (world && !in_pixels) object()->SetLocalScale(object()->LocalScale() / (pixels_per_unit * canvas_pixel)), in_pixels = true;
    Layout::List(this, true);
}
void Canvas::Detached() { Layout::List(this, false); }
// A negative match takes the smaller ratio, so the whole reference fits on the screen. Otherwise
// match blends from width at 0 to height at 1: a reference of 800 by 600 on a screen of 1600 by
// 600 gives 2 at 0, about 1.41 at .5 and 1 at 1. The lower limit keeps Size from dividing by zero.
float Canvas::Scale() const {
    if (world) return std::abs(object()->WorldScale().x);
    const float x = float(Screen::Width()) / reference.x, y = float(Screen::Height()) / reference.y;
    return std::max(.01f, match < 0 ? std::min(x, y) : std::pow(x, 1 - match) * std::pow(y, match));
}
Vec2 Canvas::Size() const {
    if (!world) return Vec2{float(Screen::Width()), float(Screen::Height())} / Scale();
    const Place* place = Part<Place>(*object());
    return place ? place->size : Vec2{100, 100};
}

// For changes to the tree or to what takes part in the layout: the next Refresh has to walk,
// whatever the watches say.
void Layout::Rearranged() { rearranged = true, latest = false; }
// Leaves `rearranged` alone, so Refresh may still find all places quiet; the walk then waits until
// somebody asks for Latest.
void Layout::Outdate() { latest = false; }
void Layout::List(Canvas* canvas, bool on) {
    Rearranged();
    if (on)
        Canvases().push_back(canvas);
    else
        std::erase(Canvases(), canvas);
}

// Goes on up to the root and so finds the outermost canvas, not the nearest. Canvases within
// another are laid out as parts of it.
Ref<Canvas> Layout::CanvasOf(const Object& object) {
    Canvas* found = nullptr;
    for (const Object* o = &object; o; o = o->Parent().Get())
        if (Canvas* canvas = Part<Canvas>(*o)) found = canvas;
    return found;
}

// A canvas on the screen is centred and scaled so that everything below it can count in canvas
// units. One in the world stays where it is. Either way its area lies around its own origin.
Rect Layout::Settle(Canvas& canvas) {
    if (!canvas.world) {
        const float scale = canvas.Scale();
        canvas.object()->SetLocalScale(scale);
        canvas.object()->SetPosition(Vec2{float(Screen::Width()), float(Screen::Height())} / 2);
    }
    return Rect::Around({}, canvas.Size());
}

// The safe area is in screen pixels and has to be taken into the parent's units before the two are
// intersected. Where they don't overlap, the size becomes zero rather than negative.
static Rect Safe(const Object& object, Rect inside) {
    const Object* parent = object.Parent().Get();
    if (!parent) return inside;
    const Rect safe = BoundsOf(parent->World().Inverse(), Screen::SafeArea());
    const Vec2 low{std::max(inside.x, safe.x), std::max(inside.y, safe.y)};
    const Vec2 high{std::min(inside.Max().x, safe.Max().x), std::min(inside.Max().y, safe.Max().y)};
    return {low.x, low.y, std::max(0.f, high.x - low.x), std::max(0.f, high.y - low.y)};
}

// Works out an object's area from its parent's, moves the object there and returns the area in its
// own coordinates, with the pivot at the origin. Inside {-100, -50, 200, 100}, anchors from 0 to
// 1, a size of -20 each way and a central pivot give {-90, -40, 180, 80}.
Rect Layout::Settle(Object& object, Place* place, const LayoutGroup* group, bool safe, Rect inside) {
    if (safe) inside = Safe(object, inside);
    if (!place) {  // as if its children were its parent's
        const Vec2 at = object.LocalPosition();
        return {inside.x - at.x, inside.y - at.y, inside.w, inside.h};
    }
    const Vec2 low = inside.Min() + inside.Size() * place->anchor_low, high = inside.Min() + inside.Size() * place->anchor_high;
    const Vec2 anchor = low + (high - low) * place->pivot;
    Vec2 size = high - low + place->size;
    if (group && group->fits) {
        const Vec2 needed = Measure(object, *group, size.x);
        // A group that fits takes both measures from its content unless it stretches or is a grid.
        // A stretched column keeps its width and a stretched row its height, as their children
        // take that from them. A grid follows its content in height, and in width only if its
        // columns are fixed.
        const bool whole = !group->stretch && group->kind != LayoutGroup::grid;
        if (whole || group->kind == LayoutGroup::row || (group->kind == LayoutGroup::grid && group->columns)) size.x = needed.x;
        if (whole || group->kind != LayoutGroup::row) size.y = needed.y;
        // The span of the anchors is taken off again, because it is added whenever the place is
        // settled.
        place->size = size - (high - low);
    }
    size = {std::max(0.f, size.x), std::max(0.f, size.y)};
    // laid_at is where the layout last left the object. If it stands elsewhere now, that position
    // wins and `at` follows: 30 with the anchor at 10 gives 20. Otherwise `at` decides, though
    // templates aren't moved.
    const Vec2 now = object.LocalPosition();
    if (!(now == place->laid_at))
        place->at = now - anchor;  // somebody moved it
    else if (!object.IsTemplate())
        object.SetLocalPosition(anchor + place->at);
    place->laid_at = object.LocalPosition();
    return {-place->pivot.x * size.x, -place->pivot.y * size.y, size.x, size.y};
}

// Goes up to the root or the outermost canvas first, since each area depends on the one around it,
// and settles on the way back down.
Rect Layout::Bring(Object& object) {
    Object* parent = object.Parent().Get();
    Canvas* canvas = Part<Canvas>(object);
    if (canvas && !(parent && CanvasOf(*parent))) return Settle(*canvas);
    Place* place = Part<Place>(object);
    if (!parent)
        return place ? Rect{-place->pivot.x * place->size.x, -place->pivot.y * place->size.y, place->size.x, place->size.y} : Rect();
    const Rect inside = Bring(*parent);
    // The parent's group writes the child's anchors, `at` and size, so it has to go before Settle
    // reads them.
    if (const LayoutGroup* group = Part<LayoutGroup>(*parent)) Arrange(*parent, *group, inside);
    return Settle(object, place, Part<LayoutGroup>(object), Part<SafeAreaFitter>(object), inside);
}

// --- Groups ---

struct Layout::Child {
    Place* place;
    Object* object;
    Vec2 size;
    // Its share of the room left over along a row or column; 0 takes none.
    float flexible;
};

// Later rules override earlier ones: the place's size, a fitting group's content, the graphic's
// natural size, the preferred size where it is above 0, and at last the least size. Natural 80 by
// 20 with preferred {0, 30} and least {100, 0} gives 100 by 30.
Vec2 Layout::Wanted(const Object& object, const Place& place, float width) {
    Vec2 size = place.size;
    if (const LayoutGroup* group = Part<LayoutGroup>(object); group && group->fits)
        size = Measure(object, *group, width > 0 ? width : size.x);
    if (const LayoutElement* element = Part<LayoutElement>(object)) {
        if (element->natural)
            if (const Graphic* graphic = Part<Graphic>(object)) size = graphic->NaturalSize(width);
        if (element->preferred.x > 0) size.x = element->preferred.x;
        if (element->preferred.y > 0) size.y = element->preferred.y;
        size = {std::max(size.x, element->least.x), std::max(size.y, element->least.y)};
    }
    return size;
}

// width: what they may take, if it is known.
std::vector<Layout::Child> Layout::Children(const Object& object, float width) {
    std::vector<Child> children;
    for (int i = 0, count = object.ChildCount(); i < count; ++i) {
        Object* child = object.Child(i).Get();
        if (!child->ActiveSelf()) continue;
        Place* place = Part<Place>(*child);
        const LayoutElement* element = Part<LayoutElement>(*child);
        // What is skipped here takes up no room and isn't moved by the group.
        if (!place || (element && element->ignored)) continue;
        children.push_back({place, child, Wanted(*child, *place, width), element ? element->flexible : 0});
    }
    return children;
}

// n cells have only n - 1 gaps, so one spacing is added to the width: 320 with cells of 100 and
// gaps of 10 gives 330 / 110 = 3. The .01 makes up for rounding, and the minimum of 1 keeps later
// divisions from meeting zero.
static int Columns(const LayoutGroup& group, float width) {
    return group.columns ? group.columns : std::max(1, int((width + group.spacing.x + .01f) / (group.cell.x + group.spacing.x)));
}

// The columns of a grid that stretches share its width.
static Vec2 Cell(const LayoutGroup& group, int columns, float width) {
    // Two columns in 320 with a gap of 10 get 330 / 2 - 10 = 155 each, which fills the width
    // exactly.
    const float share = (width + group.spacing.x) / float(columns) - group.spacing.x;
    return {group.stretch ? share : group.cell.x, group.cell.y};
}

// Goes through Children and Wanted, which measure nested fitting groups by calling this again, so
// sizes come from the innermost outwards.
Vec2 Layout::Measure(const Object& object, const LayoutGroup& group, float width) {
    const Vec2 border{group.left + group.right, group.top + group.bottom};
    // Only in a column that stretches is the children's width known beforehand, and wrapping text
    // needs it to tell its height. 0 means unknown.
    const float inner = group.kind == LayoutGroup::column && group.stretch ? width - border.x : 0;
    const std::vector<Child> children = Children(object, inner);
    Vec2 size;
    if (group.kind == LayoutGroup::grid) {
        // Rows are rounded up: 7 children in 3 columns make (7 + 2) / 3 = 3.
        const int columns = Columns(group, width - border.x), rows = (int(children.size()) + columns - 1) / columns;
        const Vec2 count{float(columns), float(rows)};
        size = count * Cell(group, columns, width - border.x) + (count - Vec2{1, 1}) * group.spacing;
        // Without children there are no rows, and the height would come out as minus one spacing.
        return Vec2{std::max(0.f, size.x), std::max(0.f, size.y)} + border;
    }
    // Sizes and gaps add up along the group, while across it the largest child counts: a row of 40
    // and 60 with a spacing of 10 is 110 wide.
    for (const Child& child : children)
        size = group.kind == LayoutGroup::row
                   ? Vec2{size.x + child.size.x + (size.x > 0 ? group.spacing.x : 0), std::max(size.y, child.size.y)}
                   : Vec2{std::max(size.x, child.size.x), size.y + child.size.y + (size.y > 0 ? group.spacing.y : 0)};
    return size + border;
}

void Layout::Arrange(const Object& object, const LayoutGroup& group, Rect area) {
    const Rect inner{area.x + group.left, area.y + group.bottom, area.w - group.left - group.right, area.h - group.top - group.bottom};
    const bool row = group.kind == LayoutGroup::row;
    std::vector<Child> children = Children(object, group.kind == LayoutGroup::column && group.stretch ? inner.w : 0);
    // Places a child by its lower left corner. With both anchors at the area's lower corner, `at`
    // is the distance from there to the pivot: low -90, size 40 and pivot .5 in an area starting
    // at -100 give 30. Anchors set by hand are lost.
    const auto put = [&](const Child& child, Vec2 low, Vec2 size) {
        Place& p = *child.place;
        p.anchor_low = p.anchor_high = {0, 0};
        p.at = low + size * p.pivot - area.Min();
        p.size = size;
    };
    if (group.kind == LayoutGroup::grid) {
        const int columns = Columns(group, inner.w), rows = (int(children.size()) + columns - 1) / columns;
        const Vec2 cell = Cell(group, columns, inner.w), step = cell + group.spacing,
                   whole = Vec2{float(columns), float(rows)} * step - group.spacing;
        // The upper left corner of the whole block: with align.y 1 it is at the top of the inner
        // area, with 0 the block rests on the bottom.
        const Vec2 corner{inner.x + (inner.w - whole.x) * group.align.x, inner.y + whole.y + (inner.h - whole.y) * group.align.y};
        // Fills rows from the left and from the top down: with 3 columns, child 4 lands in column
        // 1 of row 1, counted from 0.
        for (int i = 0; i < int(children.size()); ++i)
            put(children[i], {corner.x + float(i % columns) * step.x, corner.y - float(i / columns) * step.y - cell.y}, cell);
        return;
    }
    const float spacing = row ? group.spacing.x : group.spacing.y, room = row ? inner.w : inner.h;
    // Starting at minus one spacing leaves one gap fewer than there are children.
    float total = -spacing, shares = 0;
    for (const Child& child : children) total += (row ? child.size.x : child.size.y) + spacing, shares += child.flexible;
    float left = room - total;
    // Flexible children use up all the room, so nothing is left for align to share out: 60 left
    // with shares of 1 and 2 adds 20 and 40.
    if (shares > 0 && left > 0) {
        for (Child& child : children) (row ? child.size.x : child.size.y) += left * child.flexible / shares;
        left = 0;
    }
    // A row is set from its left edge on, a column from its top edge down, which is why align.y
    // counts the other way round.
    float pen = row ? inner.x + left * group.align.x : inner.Max().y - left * (1 - group.align.y);
    for (Child& child : children) {
        Vec2& size = child.size;
        if (group.stretch) (row ? size.y : size.x) = row ? inner.h : inner.w;
        if (row) {
            put(child, {pen, inner.y + (inner.h - size.y) * group.align.y}, size);
            pen += size.x + spacing;
        } else {
            // put wants the lower corner, so in a column the pen goes down by the child's height
            // before it is placed.
            pen -= size.y;
            put(child, {inner.x + (inner.w - size.x) * group.align.x, pen}, size);
            pen -= spacing;
        }
    }
}

// --- The whole ---

// What a node's position came from. Colours and pictures don't matter before somebody looks.
struct Layout::Watch {
    Ref<Object> object;
    const Object* parent;
    // A plain pointer: Place::Detached reports the tree as rearranged, and Quiet then returns
    // before it would read this.
    Place* place;
    Rect area;
    bool group;
    Vec2 anchor_low, anchor_high, pivot, at, size;

    Watch(Object& object, Place* place, Rect area, bool group)
        : object(&object), parent(object.Parent().Get()), place(place), area(area), group(group) {
        if (place)
            anchor_low = place->anchor_low, anchor_high = place->anchor_high, pivot = place->pivot, at = place->at, size = place->size;
    }
    // Comparing laid_at with the local position also catches an object that was moved directly,
    // with its Place untouched.
    bool Same() const {
        const Object* alive = object.Get();
        return alive && alive->Parent().Get() == parent &&
               (!place || (place->at == at && place->size == size && place->anchor_low == anchor_low && place->anchor_high == anchor_high &&
                           place->pivot == pivot && place->laid_at == alive->LocalPosition()));
    }
};
std::vector<Layout::Watch>& Layout::Watches() {
    static std::vector<Watch> watches;
    return watches;
}

// The screen as it was laid out for.
static std::vector<float> Frame() {
    const Rect safe = Screen::SafeArea();
    std::vector<float> frame{float(Screen::Width()), float(Screen::Height()), safe.x, safe.y, safe.w, safe.h};
    // Each canvas adds three numbers, so one more or one fewer shows up in the comparison as well.
    for (const Canvas* canvas : Canvases()) frame.insert(frame.end(), {canvas->reference.x, canvas->reference.y, canvas->match});
    return frame;
}
static std::vector<float> frame;

// Checks whether the last walk still holds, and costs far less than a new one. Watches stand in
// the order of the walk, parents before children, and the loop relies on that.
bool Layout::Quiet() {
    if (rearranged || frame != Frame()) return false;
    for (const Watch& watch : Watches()) {
        if (!watch.Same()) return false;
        if (!watch.group) continue;
        const LayoutGroup* group = Part<LayoutGroup>(*watch.object);
        // A fitting group may have grown with its content, so it is settled again and compared
        // with its old area.
        if (!group || (group->fits && !(Bring(*watch.object) == watch.area))) return false;
        // If a child wants another size now, this writes it into the child's Place, and that
        // child's own watch then fails.
        Arrange(*watch.object, *group, watch.area);  // its children are looked at next
    }
    return true;
}
void Layout::Refresh() {
    if (!Quiet()) Run();
}

struct Layout::Above {
    Rect inside;
    Matrix over;  // what turned cards and pressed buttons add to the world matrix
    // Spares the matrix product for nodes where `over` changes nothing.
    bool bent = false;
    Colour tint;
    // An index into the scene's clips, or -1 for none.
    int clip = -1;
    bool interactable = true, blocks = true;
};

namespace {
enum PartKind : std::uint8_t { other_part, place_part, graphic_part, selectable_part, fade_part, mask_part, group_part, safe_part };
}  // namespace
// Is has to accept derived classes too, since an Image is listed here only as a Graphic.
static PartKind LookUp(const ClassInfo& info) {
    const std::pair<const ClassInfo*, PartKind> kinds[] = {
        {&ClassOf<Place>(), place_part},        {&ClassOf<Graphic>(), graphic_part}, {&ClassOf<Selectable>(), selectable_part},
        {&ClassOf<CanvasGroup>(), fade_part},   {&ClassOf<Mask>(), mask_part},       {&ClassOf<LayoutGroup>(), group_part},
        {&ClassOf<SafeAreaFitter>(), safe_part}};
    for (auto [kind, part] : kinds)
        if (info.Is(*kind)) return part;
    return other_part;
}
// Asked for every component on every canvas, each frame.
static PartKind KindOf(const ClassInfo& info) {
    static std::array<std::pair<const ClassInfo*, PartKind>, 256> known{};
    // Two classes may fall on the same slot; the later one then replaces the other, which is
    // looked up again next time. The table has no lock, so this has to stay on one thread.
    auto& entry = known[reinterpret_cast<std::uintptr_t>(&info) / 16 % known.size()];
    if (entry.first != &info) entry = {&info, LookUp(info)};
    return entry.second;
}

// Settles one object, adds its node and goes on to its children. `here` is a copy of what came
// from above and collects what the children inherit, while the node itself takes its values
// partway through, so the order of the steps matters.
void Layout::Visit(Object& object, const Above& above, CanvasScene& scene) {
    Place* place = nullptr;
    const Selectable* selectable = nullptr;
    const LayoutGroup* group = nullptr;
    const Mask* mask = nullptr;
    bool safe = false;
    Above here = above;
    CanvasNode node{&object, nullptr, nullptr, {}, {}, {}, above.clip, true, true};
    for (Component* c : object.Components()) {
        if (!c->Enabled()) continue;
        switch (KindOf(c->Class())) {
            case place_part: place = static_cast<Place*>(c); break;
            case graphic_part:
                // With several graphics on an object the first enabled one is drawn.
                if (!node.graphic) node.graphic = static_cast<Graphic*>(c);
                break;
            case selectable_part: selectable = static_cast<Selectable*>(c); break;
            case mask_part: mask = static_cast<Mask*>(c); break;
            case group_part: group = static_cast<LayoutGroup*>(c); break;
            case safe_part: safe = true; break;
            case fade_part: {
                const auto* fade = static_cast<CanvasGroup*>(c);
                // Groups within groups multiply, so .5 in .5 gives .25. Once a group has switched
                // off interactable or blocks, nothing below can switch it on again.
                here.tint.a *= fade->alpha;
                here.interactable = here.interactable && fade->interactable;
                here.blocks = here.blocks && fade->blocks;
                break;
            }
            default: break;
        }
    }
    // Has to come before World is read, as it may move the object; the watch below has to record
    // the place as it is afterwards.
    here.inside = Settle(object, place, group, safe, above.inside);
    Watches().emplace_back(object, place, here.inside, group != nullptr);
    const Matrix& world = object.World();
    if (place && place->turn != 0) {
        // Narrows the card along its own x axis around its pivot, and its children with it: a
        // cosine of .5 leaves half the width. At 0 the matrix can't be inverted, and At passes
        // over such nodes.
        here.over = here.over * world * Matrix{Cos(place->turn), 0, 0, 1, 0, 0} * world.Inverse();
        here.bent = true;
    }
    node.area = here.inside;
    node.place = here.bent ? here.over * world : world;
    node.tint = here.tint;
    if (selectable) {
        node.look = selectable->Look();
        // Children take on the button's tint in any case. The button itself does so only without a
        // look, and then only while pressed or disabled; a look shows the state by its picture.
        here.tint = here.tint * (here.interactable ? selectable->Tint() : selectable->disabled_colour);
        if (!node.look) node.tint = selectable->interactable && here.interactable && !selectable->Pressed() ? node.tint : here.tint;
        // What stands on a button sinks with it.
        if (selectable->Pressed() && selectable->pressed_sprite) {
            // node.place is already set, so the button's own picture stays where it is and only
            // its children move.
            const Vec2 by = world.Turn({0, -2 * canvas_pixel});
            here.over = Matrix{1, 0, 0, 1, by.x, by.y} * here.over, here.bent = true;
        }
    }
    node.interactable = here.interactable, node.blocks = here.blocks;
    if (mask) {
        // The clip is an upright rectangle around the mask, cut by the one outside it. Only the
        // children get it; the mask's own node keeps the outer clip.
        Rect cut = BoundsOf(node.place, node.area);
        if (above.clip >= 0) {
            const Rect outer = scene.clips[above.clip];
            const Vec2 low{std::max(cut.x, outer.x), std::max(cut.y, outer.y)};
            const Vec2 high{std::min(cut.Max().x, outer.Max().x), std::min(cut.Max().y, outer.Max().y)};
            cut = {low.x, low.y, std::max(0.f, high.x - low.x), std::max(0.f, high.y - low.y)};
        }
        here.clip = int(scene.clips.size());
        scene.clips.push_back(cut);
        // Without its graphic the mask gets no node, so it is neither painted nor touched, but it
        // still clips.
        if (!mask->shown) node.graphic = nullptr;
    }
    if (node.graphic) scene.nodes.push_back(node);
    // The children's places must be written before Visit settles them.
    if (group) Arrange(object, *group, here.inside);
    for (int i = 0; i < object.ChildCount(); ++i)
        if (Object* child = object.Child(i).Get(); child->ActiveSelf()) Visit(*child, here, scene);
}

const std::vector<CanvasScene>& Layout::Run() {
    std::vector<Canvas*> order;
    for (Canvas* canvas : Canvases()) {
        if (!canvas->ActiveAndEnabled()) continue;
        const Ref<Object> parent = canvas->object()->Parent();
        if (!parent || !CanvasOf(*parent)) order.push_back(canvas);
    }
    // Canvases in the world come first and so lie beneath those on the screen. Those with equal
    // order keep the order in which they were listed.
    std::stable_sort(order.begin(), order.end(), [](const Canvas* a, const Canvas* b) {
        return a->world != b->world ? a->world : a->order != b->order ? a->order < b->order : false;
    });
    scenes.resize(order.size());
    Watches().clear();
    // Cleared before the walk, so that a change reported during it still counts at the next
    // Refresh.
    rearranged = false, frame = Frame();
    for (std::size_t i = 0; i < order.size(); ++i) {
        CanvasScene& scene = scenes[i];
        scene.canvas = order[i], scene.nodes.clear(), scene.clips.clear();
        Above above;
        // Visit isn't called for the canvas itself, so its fade, graphic and group are handled
        // here.
        above.inside = Settle(*order[i]);
        Object& root = *order[i]->object();
        if (const CanvasGroup* fade = Part<CanvasGroup>(root))
            above.tint.a = fade->alpha, above.interactable = fade->interactable, above.blocks = fade->blocks;
        if (Graphic* graphic = Part<Graphic>(root))
            scene.nodes.push_back({&root, graphic, nullptr, root.World(), above.inside, above.tint, -1, above.interactable, above.blocks});
        if (const LayoutGroup* group = Part<LayoutGroup>(root)) {
            Watches().emplace_back(root, nullptr, above.inside, true);
            Arrange(root, *group, above.inside);
        }
        for (int k = 0; k < root.ChildCount(); ++k)
            if (Object* child = root.Child(k).Get(); child->ActiveSelf()) Visit(*child, above, scene);
    }
    latest = true;
    return scenes;
}

const std::vector<CanvasScene>& Layout::Latest() { return latest ? scenes : Run(); }

// Walks anew first, so that a finger meets the places as they are now. It then searches from the
// last node drawn to the first, so the topmost one wins. The result points into the scenes and
// holds until the next Run.
const CanvasNode* Layout::At(Vec2 screen) {
    Run();
    const Ref<Camera> camera = Camera::Main();
    for (std::size_t s = scenes.size(); s-- > 0;) {
        const CanvasScene& scene = scenes[s];
        if (scene.canvas->world && !camera) continue;
        const Vec2 point = scene.canvas->world ? camera->ScreenToWorld(screen) : screen;
        for (std::size_t i = scene.nodes.size(); i-- > 0;) {
            const CanvasNode& node = scene.nodes[i];
            // Graphics that aren't touchable or don't block let the finger through to what lies
            // beneath. A point outside the clip misses even if it lies within the area.
            if (!node.graphic->touchable || !node.blocks || (node.clip >= 0 && !scene.clips[node.clip].Contains(point))) continue;
            // The point is taken back into the node's own coordinates, so turned and scaled nodes
            // are met exactly. The determinant is checked first because a flat node has no
            // inverse.
            if (node.place.Determinant() != 0 && node.area.Contains(node.place.Inverse() * point)) return &node;
        }
    }
    return nullptr;
}

}  // namespace engine
