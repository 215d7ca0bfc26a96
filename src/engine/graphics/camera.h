// What the screen shows.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/core/behaviour.h"
#include "engine/graphics/assets.h"
#include "engine/graphics/texture.h"

namespace engine {

class Camera : public Component {
public:
    float size = 9.5f;  // half the height it sees, in units
    Colour background = Colour::Hex(0x0e0b1f);
    int order = 0;                    // later ones draw over earlier ones
    Rect area{0, 0, 1, 1};            // share of the screen
    std::shared_ptr<Texture> target;  // none: the screen
    std::uint32_t layers = ~0u;
    bool dusk = true;  // the room's light and shadows

    static Ref<Camera> Main();              // tagged "MainCamera", else the first
    Vec2 ScreenToWorld(Vec2 screen) const;  // screen pixels, from the lower left corner
    Vec2 WorldToScreen(Vec2 world) const;
    Rect View() const;   // in the world
    Rect Frame() const;  // on the screen, in pixels

protected:
    void Switched(bool on) override;
};

// Follows weighted targets, and shakes.
class CameraFollow : public Behaviour {
public:
    struct Target {
        Ref<Object> object;
        float weight = 1;
    };
    std::vector<Target> targets;
    float smooth = .15f;  // seconds to get half of the way
    Rect bounds;          // it never looks beyond; empty: anywhere
    void AddTarget(Ref<Object> object, float weight = 1);
    void RemoveTarget(const Ref<Object>& object);
    void Jump();  // straight to where it wants to be
    void Shake(float strength, float seconds, int vibrato = 10);
    void AfterFrames() override;

private:
    Vec2 Wanted() const;
    Vec2 at, shaken;
    float shake_strength = 0, shake_left = 0, shake_length = 1, shake_beats = 10;
};

struct Screen {
    static int Width();  // pixels
    static int Height();
    static Rect SafeArea();  // without the notch
    static void SetSafeArea(Rect area);
    static void Capture(const std::string& file);      // as PNG, when this frame is drawn; also without a display
    static std::shared_ptr<Texture> CaptureTexture();  // what was drawn last
};

}  // namespace engine
