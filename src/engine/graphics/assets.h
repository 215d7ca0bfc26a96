// Pictures, looks and what draws them, by name. A missing one is logged once and draws nothing.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/math.h"

namespace engine {

struct Texture;

// One picture on an atlas.
struct SpriteInfo {
    std::string name;  // "owl_idle" or, for a frame, "owl_idle.2"
    std::shared_ptr<Texture> texture;
    Rect area;                                        // in pixels of the texture, from its upper left corner
    Vec2 pivot;                                       // pixels from the picture's lower left corner
    Vec2 border_low, border_high;                     // for sliced images: left and bottom, right and top
    std::vector<std::pair<std::string, Vec2>> marks;  // places such as "muzzle", in units from the pivot
};

class Sprite {
public:
    static constexpr const char* kind = "picture";
    Sprite() = default;
    explicit Sprite(const SpriteInfo* info) : info(info) {}
    static Sprite Named(const std::string& name);  // "owl_idle", its first frame; "owl_idle.2", the third
    static bool Exists(const std::string& name);
    static std::vector<Sprite> Frames(const std::string& name);
    static Sprite Make(std::string name, SpriteInfo info);  // from code: a captured picture; it isn't found by name

    std::string Name() const { return info ? info->name : std::string(); }
    Vec2 Size() const;                         // in units
    Vec2 Mark(const std::string& name) const;  // zero if it has none of that name
    explicit operator bool() const { return info != nullptr; }
    bool operator==(const Sprite&) const = default;
    const SpriteInfo* operator->() const { return info; }

private:
    const SpriteInfo* info = nullptr;
};

// Content makes its pictures known. One of the same name takes the old one's place, also where that is shown.
void RegisterSprite(SpriteInfo info);

// How a sprite is drawn: switches and numbers of its shader. It is a value: changing one changes nobody else's, unless it was shared.
class Material {
public:
    static constexpr const char* kind = "material";
    Material() = default;
    static Material Named(const std::string& name);  // "normal", "hit", "gray", "outline", "additive", "light"
    Material Clone() const;
    Material Share();  // whoever gets a copy from now on sees the changes of all others

    std::string Name() const;
    // Numbers: "_HueShift" (degrees), "_Sat", "_Val", "_FillAmount" (the share of a ring), "_OffsetX", "_OffsetY" (shares of the picture
    // by which it is scrolled). Colours: "_Filter" (times the picture), "_Outline", "_Hit".
    void Set(const std::string& parameter, float value);
    void Set(const std::string& parameter, Colour value);
    void Switch(const std::string& keyword, bool on);  // "HIT_ON", "GRAY_ON", "OUTLINE_ON"
    bool IsOn(const std::string& keyword) const;
    float Number(const std::string& parameter) const;
    Colour Tint(const std::string& parameter) const;
    explicit operator bool() const { return look != nullptr; }
    bool operator==(const Material&) const = default;

    struct Look;
    std::shared_ptr<Look> look;

private:
    Look& Own();
};

}  // namespace engine
