/*
 * Builds descriptions of interface nodes as JSON-like Data from a kind, a short text for the place
 * and a word for the content. Node looks the kind up in a table, writes its Place and lets the
 * kind's function add components and children; Add and MakeCanvas hand the result to MakeObject. A
 * component is a pair of class name and fields, which Fields finds or creates, so a later step can
 * change what an earlier one wrote. Bad places, unknown kinds and missing children throw.
 */
#include "engine/interface/build.h"

#include <nlohmann/json.hpp>

#include <charconv>
#include <functional>
#include <map>
#include <sstream>
#include <stdexcept>

#include "engine/core/scene.h"

namespace engine {

static Data Pair(Vec2 v) { return Data::array({v.x, v.y}); }

// Numbers with a sign between them: "-24,24", "214x52".
static bool ReadNumbers(const std::string& word, char between, Vec2& to) {
    const char *at = word.data(), *end = at + word.size();
    const auto first = std::from_chars(at, end, to.x);
    if (first.ec != std::errc() || (between ? first.ptr == end || *first.ptr != between : first.ptr != end)) return false;
    if (!between) return true;
    const auto second = std::from_chars(first.ptr + 1, end, to.y);
    return second.ec == std::errc() && second.ptr == end;
}

// Reads words such as "right -24,0 100x40" into anchors, pivot, offset and size. Sides move the
// anchor from the middle, later numbers replace earlier ones, and what isn't said keeps its
// default or the usual size.
Data PlaceOf(const std::string& written, Vec2 usual) {
    Vec2 anchor{.5f, .5f}, at, size = usual;
    bool fills = false, beside_x = false, beside_y = false, sized = false;
    float margin = 0;
    std::istringstream words(written);
    for (std::string word; words >> word;) {
        Vec2 numbers;
        if (word == "top")
            anchor.y = 1, beside_y = true;
        else if (word == "bottom")
            anchor.y = 0, beside_y = true;
        else if (word == "left")
            anchor.x = 0, beside_x = true;
        else if (word == "right")
            anchor.x = 1, beside_x = true;
        else if (word == "fill")
            fills = true;
        else if (ReadNumbers(word, ',', numbers))
            at = numbers;
        else if (ReadNumbers(word, 'x', numbers))
            size = numbers, sized = true;
        else if (fills && ReadNumbers(word, 0, numbers))
            margin = numbers.x;
        else if (word != "centre")
            throw std::runtime_error("\"" + written + "\" is no place: \"" + word + "\" means nothing there");
    }
    Vec2 low = anchor, high = anchor;
    // "fill" alone stretches both ways; beside one side it stretches along that side. "fill 6"
    // gives anchors 0 to 1 and a size of -12 on both axes, 6 off each edge. "right fill 19.2x0"
    // stays at the right, 19.2 wide, and stretches from bottom to top.
    if (fills) {
        const bool whole = !beside_x && !beside_y;
        if (whole || beside_y) low.x = 0, high.x = 1, size.x = sized ? size.x : -2 * margin;
        if (whole || beside_x) low.y = 0, high.y = 1, size.y = sized ? size.y : -2 * margin;
    }
    // A stretched axis turns on its middle. On the others the pivot is on the anchor's side, so
    // the offset is measured from edge to edge.
    const Vec2 pivot{low.x == high.x ? anchor.x : .5f, low.y == high.y ? anchor.y : .5f};
    return {{"anchor_low", Pair(low)}, {"anchor_high", Pair(high)}, {"pivot", Pair(pivot)}, {"at", Pair(at)}, {"size", Pair(size)}};
}

// Answers the fields of a component, which is added empty if missing. Assigning to the result
// replaces all fields; indexing it changes one and keeps the rest.
Data& Fields(Data& node, const std::string& class_name) {
    Data& components = node["components"];
    for (Data& component : components)
        if (component[0] == class_name) return component[1];
    // The array is spelled out because a braced pair that begins with a string could be taken for
    // a member of an object.
    components.push_back(Data::array({class_name, Data::object()}));
    return components.back()[1];
}

// Looks among direct children only, and the first of that name wins.
Data& Child(Data& node, const std::string& name) {
    for (Data& child : node["children"])
        if (child["name"] == name) return child;
    throw std::runtime_error(node.value("name", "") + " has no \"" + name + "\"");
}

// --- The ready-made kinds ---

namespace {

const char *const white = "fffbea", *const haze = "d9d1f9", *const lilac = "a79fe2", *const gold = "ffe56e";

// Adds what makes a bare node one of a kind; answers nothing, and reads the place's usual size from `usual`.
struct Kind {
    Vec2 usual;
    std::function<void(Data& node, const std::string& what)> make;
};

void Picture(Data& node, const std::string& sprite, const char* kind = "sliced") {
    Fields(node, "Image") = {{"sprite", sprite}, {"kind", kind}};
}
void Letters(Data& node, const std::string& text, const char* colour, const char* align = "centre", float outline = 0) {
    Fields(node, "Text") = {{"text", text}, {"colour", colour}, {"align", align}, {"outline", outline}, {"touchable", false}};
}
// Adds a child with nothing but a Place. The answer refers into the list of children, so it
// mustn't be used after another Put on the same node, which may move that list.
Data& Put(Data& node, const std::string& name, const std::string& place, Vec2 usual = {}) {
    // A child made here has no list of its own yet; the first Put on it creates one.
    Data& children = node["children"];
    children.push_back({{"name", name}, {"components", Data::array({Data::array({"Place", PlaceOf(place, usual)})})}});
    return children.back();
}
void Label(Data& node, const std::string& text, const std::string& place = "fill 6 0,3", const char* colour = white) {
    Letters(Put(node, "label", place), text, colour, "centre", canvas_pixel);
}

// Makes the kinds that are pressed. `what` is the label, or the sprite's name if `icon` is set.
// The function is kept in the table long after this call has ended, so it holds copies of `frame`
// and `icon`.
Kind Press(const std::string& frame, bool icon = false, Vec2 usual = {200, 54}) {
    return {
        usual, [=](Data& node, const std::string& what) {
            Picture(node, frame);
            Fields(node, "Button") = {{"pressed_sprite", frame + ".1"}, {"disabled_sprite", frame + ".2"}, {"disabled_colour", "6a61b0"}};
            if (!icon) return Label(node, what);
            Data& picture = Put(node, "icon", "0,3", {38.4f, 38.4f});
            Fields(picture, "Image") = {{"sprite", what}, {"keep_ratio", true}, {"touchable", false}};
        }};
}
// For frames, `what` is another sprite to use in place of the usual one.
Kind Frame(const std::string& sprite, Vec2 usual) {
    return {usual, [=](Data& node, const std::string& what) { Picture(node, what.empty() ? sprite : what); }};
}
// The function keeps just the pointer `kind`, so the text has to outlive it, as a literal does.
Kind Group(const char* kind) {
    return {{}, [=](Data& node, const std::string&) { Fields(node, "LayoutGroup") = {{"kind", kind}, {"spacing", {10, 10}}}; }};
}

void MakeTab(Data& node, const std::string& what) {
    Picture(node, "ui_tab");
    Fields(node, "Toggle") = {{"on_sprite", "ui_tab.1"}, {"off_colour", lilac}, {"group", ".."}};
    Label(node, what, "fill 6 0,-3");
}
void MakeToggle(Data& node, const std::string& what) {
    Fields(node, "Image") = {{"sprite", "ui_toggle"}};
    Fields(node, "Toggle") = {{"on_sprite", "ui_toggle.1"}};
    if (what.empty()) return;
    // At the usual width of 72, the words begin 10 beyond the toggle's right edge.
    Data& label = Put(node, "label", "left 82,0 300x30");
    Letters(label, what, haze, "left");
    // Letters has turned touches off; here the words take them as well as the picture.
    Fields(label, "Text")["touchable"] = true;
}
// A bar's filling is as wide as its anchors are apart, so that its rounded ends stay whole.
Data& MakeTrack(Data& node, const std::string& filling) {
    Picture(node, "ui_track");
    Data& fill = Put(node, "fill", "fill 2.4");
    Picture(fill, filling);
    Fields(fill, "Image")["touchable"] = false;
    return fill;
}
void MakeBar(Data& node, const std::string& what) {
    Data& fill = MakeTrack(node, what.empty() ? "ui_fill" : what);
    // Has to come after MakeTrack, whose Picture set the kind to "sliced".
    Fields(fill, "Image")["kind"] = "filled";
    Fields(node, "Image")["touchable"] = false;
}
void MakeSlider(Data& node, const std::string& what) {
    MakeTrack(node, what.empty() ? "ui_fill.3" : what);
    Data& knob = Put(node, "knob", "left", {33.6f, 36});
    // "left" put the pivot on the knob's left edge; now its middle sits on the anchor. Node
    // centres just the node it makes, so children added with Put need this by hand.
    Fields(knob, "Place")["pivot"] = Pair({.5f, .5f});
    Fields(knob, "Image") = {{"sprite", "ui_knob.1"}};
    // The component finds its parts by these names, so they must match those given to Put.
    Fields(node, "Slider") = {{"fill", "fill"}, {"knob", "knob"}};
}
void MakeField(Data& node, const std::string& what) {
    Picture(node, "ui_field");
    // Hint and text share one place, since one stands where the other will be.
    Letters(Put(node, "hint", "fill 18"), what, "5b52a0", "left");
    Letters(Put(node, "label", "fill 18"), "", white, "left");
    // `update` adds to what Letters wrote, where an assignment would lose the text and colour.
    Fields(Child(node, "label"), "Text").update({{"wraps", false}, {"rich", false}});
    Fields(node, "InputField") = {{"label", "label"}, {"hint", "hint"}, {"typing_sprite", "ui_field.1"}};
    // Asking for the fields is enough to add the component, here without settings.
    Fields(node, "Mask");
}
void MakeDropdown(Data& node, const std::string& what) {
    Picture(node, "ui_button");
    Letters(Put(node, "label", "fill 20 0,3"), what, white, "left", canvas_pixel);
    Data& arrow = Put(node, "arrow", "right -34,3", {28, 28});
    Fields(arrow, "Image") = {{"sprite", "icon_right"}, {"touchable", false}};
    // The pivot moves but the offset stays, so it is the arrow's middle that sits 34 from the
    // right edge.
    Fields(arrow, "Place")["pivot"] = Pair({.5f, .5f});
    arrow["angle"] = 270;
    Fields(node, "Dropdown") = {{"label", "label"}, {"pressed_sprite", "ui_button.1"}, {"disabled_sprite", "ui_button.2"}};
}
void MakeScroll(Data& node, const std::string&) {
    Fields(node, "Image") = {{"colour", "00000000"}};
    Data& view = Put(node, "view", "fill 0");
    // The view is 28 narrower and shifted left by 14, so its left edge stays and all 28 come off
    // at the right. The bar takes 19.2 of them and 8.8 remain as a gap.
    Fields(view, "Place")["size"] = Pair({-28, 0});
    Fields(view, "Place")["at"] = Pair({-14, 0});
    Fields(view, "Mask");
    Data& content = Put(view, "content", "top fill 0x0");
    Fields(content, "LayoutGroup") = {{"spacing", {10, 10}}, {"stretch", true}, {"fits", true}};
    // From here on `view` and `content` mustn't be used, as this Put may move the children of
    // `node`.
    Data& bar = Put(node, "bar", "right fill 19.2x0");
    Picture(bar, "ui_track");
    Data& knob = Put(bar, "knob", "fill 2.4");
    Picture(knob, "ui_fill.5");
    // A slash leads to a child's child.
    Fields(node, "ScrollView") = {{"content", "view/content"}, {"knob", "bar/knob"}};
}

void MakeHeading(Data& node, const std::string& what) {
    Picture(node, "ui_heading");
    Label(node, what, "fill 20 0,2");
}
void MakeImage(Data& node, const std::string& what) { Picture(node, what, "simple"); }
void MakeIcon(Data& node, const std::string& what) {
    Fields(node, "Image") = {{"sprite", what}, {"keep_ratio", true}, {"touchable", false}};
}
void MakeText(Data& node, const std::string& what) { Letters(node, what, haze, "left"); }
void MakeTitle(Data& node, const std::string& what) { Letters(node, what, gold, "left", canvas_pixel); }
void MakeLine(Data& node, const std::string&) { Fields(node, "Image") = {{"colour", "3b326f"}, {"touchable", false}}; }
void MakeShade(Data& node, const std::string&) { Fields(node, "Image") = {{"colour", "0e0b1fa0"}}; }
void MakeClose(Data& node, const std::string& what) {
    // Borrows just the function of an icon button; the usual size comes from this kind's own entry
    // in the table.
    Press("ui_button_red", true).make(node, what.empty() ? "icon_close" : what);
    Fields(node, "Button")["key"] = "Cancel";
}

// The table is built at the first call and then shared. Kinds with an empty usual size, such as
// "shade" and "row", are 0x0 unless the place gives a size or fills.
const std::map<std::string, Kind>& Kinds() {
    static const std::map<std::string, Kind> kinds = {
        {"node", {{100, 100}, [](Data&, const std::string&) {}}},
        {"window", Frame("ui_window", {640, 420})},
        {"panel", Frame("ui_panel", {300, 200})},
        {"slot", Frame("ui_slot", {76, 76})},
        {"card", Frame("ui_card", {88, 94})},
        {"heading", {{330, 50.4f}, MakeHeading}},
        {"image", {{100, 100}, MakeImage}},
        {"icon", {{38.4f, 38.4f}, MakeIcon}},
        {"text", {{300, 30}, MakeText}},
        {"title", {{300, 30}, MakeTitle}},
        {"line", {{300, canvas_pixel}, MakeLine}},
        {"shade", {{}, MakeShade}},
        {"button", Press("ui_button")},
        {"gold_button", Press("ui_button_gold")},
        {"red_button", Press("ui_button_red")},
        {"icon_button", Press("ui_button", true, {52, 54})},
        {"close", {{52, 54}, MakeClose}},
        {"tab", {{166, 48}, MakeTab}},
        {"toggle", {{72, 38.4f}, MakeToggle}},
        {"bar", {{190, 19.2f}, MakeBar}},
        {"slider", {{396, 19.2f}, MakeSlider}},
        {"field", {{356, 48}, MakeField}},
        {"dropdown", {{240, 54}, MakeDropdown}},
        {"scroll", {{400, 300}, MakeScroll}},
        {"row", Group("row")},
        {"column", Group("column")},
        {"grid", Group("grid")},
    };
    return kinds;
}

// What is pressed or picked up shrinks and swells around its middle; what grows with its content stays at its edge.
bool Grows(const std::string& kind) {
    for (const char* each : {"node", "window", "panel", "text", "title", "row", "column", "grid", "scroll"})
        if (kind == each) return true;
    return false;
}
// Moves the pivot to the middle and shifts the offset to match, so the node stays where it was.
// With "left 10,0 100x40", the pivot goes from 0 to .5 and the offset from 10 to 10 + .5 * 100 =
// 60. At the right it goes the other way, from -10 to -60. A stretched axis has its pivot in the
// middle already and doesn't change.
void Centre(Data& place) {
    for (int i = 0; i < 2; ++i) {
        const double off = .5 - double(place["pivot"][i]);
        place["at"][i] = double(place["at"][i]) + off * double(place["size"][i]);
        place["pivot"][i] = .5;
    }
}

}  // namespace

// The place is written and centred before the kind's function runs, so that function finds it
// finished and may still change it. `what` means a label, a sprite or nothing, depending on the
// kind.
Data Node(const std::string& kind, const std::string& name, const std::string& place, const std::string& what) {
    const auto known = Kinds().find(kind);
    if (known == Kinds().end()) throw std::runtime_error("\"" + kind + "\" is no kind of node");
    Data node = {{"name", name}, {"components", Data::array()}, {"children", Data::array()}};
    Fields(node, "Place") = PlaceOf(place, known->second.usual);
    if (!Grows(kind)) Centre(Fields(node, "Place"));
    known->second.make(node, what);
    return node;
}

// Describes and creates in one step. A bad kind or place throws before an object is made.
Ref<Object> Add(const Ref<Object>& parent, const std::string& kind, const std::string& name, const std::string& place,
                const std::string& what) {
    return MakeObject(Node(kind, name, place, what), parent);
}

// Has no parent and no Place: it is the root that nodes are added to.
Ref<Object> MakeCanvas(const std::string& name, int order) {
    return MakeObject({{"name", name}, {"components", Data::array({Data::array({"Canvas", {{"order", order}}})})}});
}

}  // namespace engine
