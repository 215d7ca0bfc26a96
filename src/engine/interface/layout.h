// What the interface's own files share: everything on the canvases, laid out, in the order in which it is drawn.
#pragma once

#include <vector>

#include "engine/graphics/brush.h"
#include "engine/interface/widgets.h"

namespace engine {

struct CanvasNode {
    Object* object;
    Graphic* graphic = nullptr;
    const Sprite* look = nullptr;  // in place of its own picture
    Matrix place;                  // from its own pixels to the screen's, or to the world
    Rect area;                     // around its own pivot
    Colour tint;
    int clip = -1;
    bool interactable = true, blocks = true;
};
struct CanvasScene {
    Canvas* canvas = nullptr;
    std::vector<CanvasNode> nodes;
    std::vector<Rect> clips;  // on the screen, or in the world
};

// What a graphic draws with.
struct CanvasBrush {
    Brush& brush;
    Rect area;
    Colour tint;
    const Sprite* look;
    float scale;  // screen pixels of a canvas pixel
};

class Layout {
public:
    // The lowest canvas first. Good until anything changes.
    static const std::vector<CanvasScene>& Run();
    static const std::vector<CanvasScene>& Latest();
    static void Refresh();              // the same, if anything has changed: for frames that nobody sees
    static void Outdate();              // the frame is over
    static void Rearranged();           // something came, went, or was switched
    static Rect Bring(Object& object);  // lays out what its place depends on; answers its area around its own pivot
    static Ref<Canvas> CanvasOf(const Object& object);
    static void List(Canvas* canvas, bool on);
    // The uppermost thing there that stops a finger; none if there is none.
    static const CanvasNode* At(Vec2 screen);

private:
    struct Above;
    struct Watch;
    static std::vector<Watch>& Watches();
    static bool Quiet();
    struct Child;
    static Rect Settle(Canvas& canvas);
    static Rect Settle(Object& object, Place* place, const LayoutGroup* group, bool safe, Rect inside);
    static void Visit(Object& object, const Above& above, CanvasScene& scene);
    static std::vector<Child> Children(const Object& object, float width);
    static Vec2 Wanted(const Object& object, const Place& place, float width);
    static Vec2 Measure(const Object& object, const LayoutGroup& group, float width);
    static void Arrange(const Object& object, const LayoutGroup& group, Rect area);
};

// The component of that kind that is switched on; faster than asking for interfaces.
template <class T> T* Part(const Object& object) {
    static const ClassInfo& info = ClassOf<T>();
    for (Component* c : object.Components())
        if (c->Class().Is(info) && c->Enabled()) return static_cast<T*>(c);
    return nullptr;
}

}  // namespace engine
