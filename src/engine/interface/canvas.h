// Windows, bars and buttons, on a canvas of at least 1280 x 720 that grows with the screen.
#pragma once

#include "engine/core/behaviour.h"
#include "engine/graphics/assets.h"

namespace engine {

// Pixels of a canvas for one of a picture: what is drawn on it is as large as the room behind it.
inline constexpr float canvas_pixel = 2.4f;

// Where a node lies inside its parent. An object below a canvas has one; its local position is what the anchors make of it, and
// whoever moves the object moves `at`.
class Place : public Component {
public:
    Vec2 anchor_low{.5f, .5f}, anchor_high{.5f, .5f};  // shares of the parent's area
    Vec2 pivot{.5f, .5f};
    Vec2 at;              // from the anchors to the pivot: from their middle, where the pivot is the middle
    Vec2 size{100, 100};  // where the anchors lie apart: what is added to the distance between them
    float turn = 0;       // degrees about the vertical axis: a card that shows its back

    Rect Area() const;        // in canvas pixels from the canvas's lower left corner, as it lies now
    Rect ScreenArea() const;  // in screen pixels; in the world, in units
    Vec2 Extent() const;      // its size, as it is now
    void SetAt(Vec2 at);
    void SetSize(Vec2 size);
    void SetAnchors(Vec2 low, Vec2 high);
    void Stretch(float margin = 0);  // fills the parent

    Vec2 laid_at;  // the layout's own: where it put the object last

protected:
    void Attached() override;
    void Detached() override;
    void Switched(bool on) override;
};

class Canvas : public Component {
public:
    Vec2 reference{1280, 720};
    float match = -1;  // 0: the width counts, 1: the height, below 0: whichever leaves the whole reference on the screen
    int order = 0;     // later ones lie above earlier ones
    // Lies in the world instead of on the screen, as large as its place. Its pixels are as small there as those on the screen: 38.4 a
    // unit, so that the same frames and letters fit both.
    bool world = false;
    float Scale() const;  // screen pixels of one canvas pixel; in the world, units
    Vec2 Size() const;    // in canvas pixels, as wide as the screen is

    bool in_pixels = false;  // the layout's own: the object's scale is made for pixels

protected:
    void Attached() override;
    void Detached() override;
};

// Keeps its object and all below it away from the notch and the round corners.
class SafeAreaFitter : public Component {
protected:
    void Switched(bool on) override;
};

// Fades and blocks a whole branch.
class CanvasGroup : public Component {
public:
    float alpha = 1;
    bool interactable = true, blocks = true;
};

// Cuts off what lies outside its place.
class Mask : public Component {
public:
    bool shown = true;  // together with its own picture
};

// Puts its children in a row, a column or a grid.
class LayoutGroup : public Component {
public:
    enum Kind { row, column, grid };
    Kind kind = column;
    Vec2 spacing, cell{100, 100};
    float left = 0, right = 0, top = 0, bottom = 0;
    Vec2 align{0, 1};      // 0 left and below, 1 right and above
    bool stretch = false;  // children fill the other direction
    bool fits = false;     // its own size follows its children
    int columns = 0;       // of a grid; 0: as many as fit

protected:
    void Switched(bool on) override;
};
class LayoutElement : public Component {
public:
    bool ignored = false;
    bool natural = false;  // as large as its text or picture
    Vec2 least, preferred;
    float flexible = 0;  // its share of the room that is left
};

}  // namespace engine
