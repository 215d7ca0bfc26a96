/*
 * Keeps the pictures by name and gives out sprites that point to them, and does the same for a
 * fixed set of materials. A material's parameters live in a Look that copies of it may share; each
 * change settles them into an Ink, which drawing code gets by combining a tint with the material.
 * Changing a material first gives it a Look of its own, unless it was marked as shared.
 */
#include "engine/graphics/assets.h"

#include <map>
#include <unordered_map>

#include "engine/core/log.h"
#include "engine/graphics/brush.h"

namespace engine {

// They stay where they are for good: a sprite is a pointer to one.
static std::unordered_map<std::string, std::unique_ptr<SpriteInfo>>& Pictures() {
    static std::unordered_map<std::string, std::unique_ptr<SpriteInfo>> pictures;
    return pictures;
}

void RegisterSprite(SpriteInfo info) {
    // A name registered again is overwritten in place, so sprites given out earlier show the new
    // picture.
    std::unique_ptr<SpriteInfo>& place = Pictures()[info.name];
    if (!place) place = std::make_unique<SpriteInfo>();
    *place = std::move(info);
}

static const SpriteInfo* Find(const std::string& name) {
    auto found = Pictures().find(name);
    // A plain name stands for its first frame: "walk" finds "walk.0".
    if (found == Pictures().end()) found = Pictures().find(name + ".0");
    return found == Pictures().end() ? nullptr : found->second.get();
}

Sprite Sprite::Named(const std::string& name) {
    const SpriteInfo* info = Find(name);
    // An empty name quietly gives an empty sprite.
    if (!info && !name.empty()) LogOnce(LogKind::warning, "There is no picture named \"" + name + "\"");
    return Sprite(info);
}

bool Sprite::Exists(const std::string& name) { return Find(name) != nullptr; }

std::vector<Sprite> Sprite::Frames(const std::string& name) {
    std::vector<Sprite> frames;
    // Stops at the first gap: with walk.0, walk.1 and walk.3 there are two frames.
    while (const SpriteInfo* frame = frames.empty() ? Find(name) : Find(name + "." + std::to_string(frames.size())))
        frames.push_back(Sprite(frame));
    // Called only for its warning.
    if (frames.empty()) Named(name);
    return frames;
}

Sprite Sprite::Make(std::string name, SpriteInfo info) {
    info.name = std::move(name);
    // Without an area the sprite covers its whole texture.
    if (info.area == Rect() && info.texture) info.area = {0, 0, float(info.texture->width), float(info.texture->height)};
    // Keeps every made picture until the program ends, as sprites only point to it. They are not
    // in Pictures(), so Named does not find them, and each call adds another even under the same
    // name.
    static std::vector<std::unique_ptr<SpriteInfo>> made;
    made.push_back(std::make_unique<SpriteInfo>(std::move(info)));
    return Sprite(made.back().get());
}

Vec2 Sprite::Size() const { return info ? info->area.Size() / pixels_per_unit : Vec2(); }

Vec2 Sprite::Mark(const std::string& name) const {
    if (info)
        for (const auto& [mark, at] : info->marks)
            if (mark == name) return at;
    return {};
}

struct Material::Look {
    std::string name = "normal";
    std::map<std::string, float> numbers;
    std::map<std::string, Colour> colours;
    std::map<std::string, bool> switches;
    bool shared = false;
    Ink ink;  // what all that amounts to

    // To be called after every change to the maps, since drawing reads only the ink. A parameter
    // that was not set takes its plain value.
    void Settle() {
        auto number = [&](const char* of, float plain) {
            const auto found = numbers.find(of);
            return found == numbers.end() ? plain : found->second;
        };
        auto colour = [&](const char* of, Colour plain) {
            const auto found = colours.find(of);
            return found == colours.end() ? plain : found->second;
        };
        const float value = number("_Val", 1);
        // Built afresh, which also drops the hit or outline colour once its switch is off. A _Val
        // of .5 halves the filter's colour.
        ink = Ink(colour("_Filter", Colour::white) * Colour(value, value, value));
        ink.add = number("_Add", 0);
        ink.hue = number("_HueShift", 0);
        // The switch wins over whatever _Sat says.
        ink.saturation = switches["GRAY_ON"] ? 0 : number("_Sat", 1);
        ink.ring = number("_FillAmount", 1);
        ink.offset = {number("_OffsetX", 0), number("_OffsetY", 0)};
        if (switches["HIT_ON"]) ink.over = colour("_Hit", Colour::white);
        if (switches["OUTLINE_ON"]) ink.outline = colour("_Outline", Colour::white);
    }
};

Material Material::Named(const std::string& name) {
    static std::map<std::string, Material> known = [] {
        std::map<std::string, Material> all;
        for (const char* each : {"normal", "character_sample", "hit", "gray", "outline", "additive", "light"}) {
            Material& m = all[each];
            m.look = std::make_shared<Look>();
            m.look->name = each;
        }
        all["hit"].look->switches["HIT_ON"] = true;
        all["hit"].look->colours["_Hit"] = {1, 1, 1, .6f};  // whoever is hit all the time must still be seen moving
        all["gray"].look->switches["GRAY_ON"] = true;
        all["outline"].look->switches["OUTLINE_ON"] = true;
        all["additive"].look->numbers["_Add"] = 1;
        all["light"].look->numbers["_Add"] = .6f;
        // Only after the presets above, or the inks would miss them.
        for (auto& [_, m] : all) m.look->Settle();
        return all;
    }();
    const auto found = known.find(name);
    if (found != known.end()) return found->second;
    LogOnce(LogKind::warning, "There is no material named \"" + name + "\"");
    // Has no look, and so draws with the bare tint.
    return {};
}

Material::Look& Material::Own() {
    if (!look)
        look = std::make_shared<Look>();
    else if (!look->shared && look.use_count() > 1)
        look = std::make_shared<Look>(*look);
    return *look;
}

Material Material::Clone() const {
    Material clone;
    // Not shared, even when copied from one that is, so later changes stay with the clone's own
    // holders.
    if (look) clone.look = std::make_shared<Look>(*look), clone.look->shared = false;
    return clone;
}
Material Material::Share() {
    // Own comes first: it parts the material from the table, whose Look would otherwise be marked
    // as shared for everyone.
    Own().shared = true;
    return *this;
}

std::string Material::Name() const { return look ? look->name : std::string(); }
// Own may replace the look, so Settle has to come after it.
void Material::Set(const std::string& parameter, float value) { Own().numbers[parameter] = value, look->Settle(); }
void Material::Set(const std::string& parameter, Colour value) { Own().colours[parameter] = value, look->Settle(); }
void Material::Switch(const std::string& keyword, bool on) {
    // Compared first, so that setting a switch to what it already is makes no copy.
    if (IsOn(keyword) != on) Own().switches[keyword] = on, look->Settle();
}
bool Material::IsOn(const std::string& keyword) const {
    if (!look) return false;
    const auto found = look->switches.find(keyword);
    return found != look->switches.end() && found->second;
}
float Material::Number(const std::string& parameter) const {
    if (!look) return 0;
    const auto found = look->numbers.find(parameter);
    // Reads 0 when not set, even where Settle uses another plain value, such as 1 for _Sat.
    return found == look->numbers.end() ? 0 : found->second;
}
Colour Material::Tint(const std::string& parameter) const {
    if (!look) return {};
    const auto found = look->colours.find(parameter);
    return found == look->colours.end() ? Colour() : found->second;
}

Ink::Ink(Colour tint, const Material& material) : colour(tint) {
    if (!material.look) return;
    *this = material.look->ink;
    // The assignment above has overwritten the colour, so the tint is multiplied in again here.
    colour = colour * tint;
}

}  // namespace engine
