// Windows, bars and buttons, on a canvas of 1280 x 720 that stretches with the screen.
#pragma once

#include "engine/core/behaviour.h"
#include "engine/graphics/assets.h"

namespace engine {

// Where a node lies inside its parent. An object below a canvas has one; its local position is what the anchors make of it.
class Place : public Component {
public:
    Vec2 anchor_low{.5f, .5f}, anchor_high{.5f, .5f};  // shares of the parent's area
    Vec2 pivot{.5f, .5f};
    Vec2 at;              // from the anchors' middle to the pivot
    Vec2 size{100, 100};  // where the anchors lie apart: what is added to the distance between them

    Rect Area() const;        // on the canvas, as laid out now
    Rect ScreenArea() const;  // in screen pixels
    void SetAt(Vec2 at);
    void SetSize(Vec2 size);
    void Stretch();  // fills the parent

private:
    friend class Layout;
};

class Canvas : public Component {
public:
    Vec2 reference{1280, 720};
    float match = .5f;  // 0: the width counts, 1: the height
    int order = 0;
    bool world = false;   // lies in the world, 16 pixels a unit, instead of on the screen
    float Scale() const;  // screen pixels of one canvas pixel
    Vec2 Size() const;    // in canvas pixels, as wide as the screen is

protected:
    void Attached() override;
    void Detached() override;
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
    bool shown = true;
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
};
class LayoutElement : public Component {
public:
    bool ignored = false;
    Vec2 least, preferred;
    float flexible = 0;
};

}  // namespace engine
