// What stands on a canvas. Handlers are bound in the content by method name, with one constant argument; or from code.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/interface/canvas.h"

namespace engine {

struct CanvasBrush;

// Anything drawn on a canvas.
class Graphic : public Component {
public:
    Colour colour;
    Material material;
    bool touchable = true;  // fingers don't pass through it
    void SetAlpha(float alpha) { colour.a = alpha; }
    virtual Vec2 NaturalSize(float width) const { return (void)width, Vec2(); }  // 0: as wide as it likes

private:
    friend class CanvasPainter;
    virtual void Draw(CanvasBrush& brush) = 0;
};

class Image : public Graphic {
public:
    enum Kind { simple, sliced, tiled, filled };
    enum Fill { right, left, up, down, around };  // where it grows to
    Sprite sprite;
    Kind kind = simple;
    Fill fill = right;
    float amount = 1;  // of a filled one
    bool keep_ratio = false;
    float pixel = canvas_pixel;  // canvas pixels for one of the picture, where it isn't stretched
    void SetNativeSize();
    Vec2 NaturalSize(float width) const override;

private:
    void Draw(CanvasBrush& brush) override;
};

// A texture as it is: captures and render targets.
class RawImage : public Graphic {
public:
    std::shared_ptr<Texture> texture;
    Rect part{0, 0, 1, 1};

private:
    void Draw(CanvasBrush& brush) override;
};

// Rich text: <color=#ffcc00>, <size=32>, <b>, <sprite=icon_gem>. Right-to-left letters run the right way.
class Text : public Graphic {
public:
    enum Align { left, centre, right };
    std::string text;
    float size = 24;  // pixels from line to line at spacing 1
    Align align = centre;
    Align vertical = centre;  // left: above, right: below
    bool wraps = true;
    bool best_fit = false;  // smaller, down to `least`, until it fits
    float least = 12;
    float spacing = 1;
    float outline = 0;  // pixels of ink around the letters
    Colour outline_colour = Colour::Hex(0x0e0b1f);
    bool rich = true;
    void SetText(const std::string& text);
    Vec2 PreferredSize(float width = 0) const;  // 0: without wrapping
    Vec2 NaturalSize(float width) const override { return PreferredSize(wraps ? width : 0); }

private:
    void Draw(CanvasBrush& brush) override;
    struct Set;  // as it was set last
    mutable std::shared_ptr<Set> drawn, measured;
};

// A method of some object's component, with a constant: `on: UITitle.StartGame(3)`. The target's own component answers; without a
// target the nearest above that has the method, or else the first of that class in the scene.
struct Handler {
    Ref<Object> target;
    std::string class_name, method;
    std::string argument;  // as written; empty for none

    static Handler Of(const std::string& written);
    void Call(const Component& from, const std::string& otherwise = {}) const;  // otherwise: the argument where it has none
};

// Something that answers a finger, a key or a pad.
class Selectable : public Behaviour {
public:
    bool interactable = true;
    Sprite pressed_sprite, disabled_sprite;
    Colour pressed_colour{.8f, .8f, .8f}, disabled_colour{.6f, .6f, .6f, .6f};
    std::string sound = "click";            // "" for none
    std::string key;                        // a button of keyboard and pad that taps it, too: "Cancel" closes a window
    bool first = false;                     // where the pad begins when its window opens
    std::string navigation = "auto";        // or "none"
    Ref<Selectable> up, down, left, right;  // where the pad goes, if not to the nearest

    bool Usable() const;
    bool Pressed() const { return pressed; }
    void SetInteractable(bool on);
    void Select();
    bool Selected() const;
    static Ref<Selectable> Current();
    static void Deselect();
    static bool ByKeys();  // keys or a pad chose it, not a finger

    virtual void Press() {}
    virtual void Release(bool inside) { (void)inside; }
    virtual void Drag(Vec2 to) { (void)to; }      // canvas pixels, as Area answers them; once with the press, too
    virtual bool Drags() const { return false; }  // otherwise a scroll view below it takes over when the finger moves away
    virtual bool Move(Vec2 direction);            // answers whether the selection went on
    virtual void Submit() {}
    virtual const Sprite* Look() const;  // in place of its own picture; none for that
    virtual Colour Tint() const;         // of all that stands on it

protected:
    void PlaySound() const;

private:
    friend class Fingers;
    bool pressed = false;
};

class Button : public Selectable {
public:
    Event<void()> on_click;
    std::vector<Handler> on;
    void Click();  // as if it had been tapped, if it can be
    void Release(bool inside) override;
    void Submit() override { Click(); }
};

class Toggle : public Selectable {
public:
    bool is_on = false;
    Ref<Object> mark;  // shown while it is on
    Sprite on_sprite;
    Colour off_colour;  // times what stands on it
    Ref<class ToggleGroup> group;
    Event<void(bool)> on_change;
    std::vector<Handler> on;  // without a constant they get the new state, as those of a slider, a list and a field do
    void Set(bool on, bool tell = true);
    void Release(bool inside) override;
    void Submit() override;
    const Sprite* Look() const override;
    Colour Tint() const override { return is_on ? Selectable::Tint() : Selectable::Tint() * off_colour; }
    void WhenEnabled() override;
};
class ToggleGroup : public Component {
public:
    bool may_be_off = false;
    Ref<Toggle> Active() const;
};

class Slider : public Selectable {
public:
    float value = 0, low = 0, high = 1;
    bool whole = false;
    Ref<Image> fill;
    Ref<Place> knob;
    Event<void(float)> on_change;
    std::vector<Handler> on;
    void Set(float value, bool tell = true);
    void Drag(Vec2 to) override;
    bool Drags() const override { return true; }
    bool Move(Vec2 direction) override;
    void WhenEnabled() override;

private:
    void Show();
};

class Dropdown : public Selectable {
public:
    std::vector<std::string> options;
    int value = 0;
    Ref<Text> label;
    Event<void(int)> on_change;
    std::vector<Handler> on;
    static inline Ref<Object> opened;  // the list that lies over everything else
    void Set(int value, bool tell = true);
    void Release(bool inside) override;
    void Submit() override;
    void Hide();
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void Show();
    Ref<Object> list;
};

class InputField : public Selectable {
public:
    enum Kind { any, number, password, name };
    std::string text;
    int most = 0;  // letters; 0: no limit
    Kind kind = any;
    Ref<Text> label, hint;
    Event<void(std::string)> on_change, on_end;
    std::vector<Handler> on;  // when typing ends
    void Set(const std::string& text, bool tell = true);
    void Release(bool inside) override;
    void Submit() override;
    void EveryFrame() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    const Sprite* Look() const override;
    Sprite typing_sprite;
    bool Typing() const { return typing; }

private:
    void Show();
    void End();
    bool typing = false;
    double since = 0;
};

class ScrollView : public Selectable {
public:
    Ref<Place> content;
    bool horizontal = false, vertical = true;
    Vec2 Position() const;  // 0 to 1; y is 1 at the top
    void SetPosition(Vec2 position);
    void ShowChild(const Ref<Object>& child);
    Ref<Place> knob;  // of a scroll bar: as long as the part that is seen
    ScrollView() { navigation = "none"; }
    void Press() override;
    void Drag(Vec2 to) override;
    bool Drags() const override { return true; }
    void Release(bool inside) override;
    void EveryFrame() override;

private:
    void Scroll(Vec2 by);
    Vec2 speed, last;
    bool held = false, moving = false;
};

// Raw fingers on a graphic: the joystick and other things of our own.
class PointerArea : public Component {
public:
    Event<void(int finger, Vec2 at)> on_press, on_drag, on_release;  // screen pixels
    std::vector<Handler> press, release;
};

struct Interface {
    static bool Covers(Vec2 screen);     // something touchable lies there
    static Ref<Object> At(Vec2 screen);  // the uppermost
    static bool Holds(int finger);       // that finger began on the interface
    static bool Typing();                // into a field
};

}  // namespace engine
