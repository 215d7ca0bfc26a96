/*
 * Finds a picture by name: first in the map's own entries, then in the template of that name, and
 * as a sprite of that name if there is no template. Each shared map is read once, at its first
 * use.
 */
#include "game/foundation/util/sprite_map.h"

#include <nlohmann/json.hpp>

SpriteMap SpriteMap::Read(const std::string& document, int child) {
    SpriteMap map;
    map.child = child;
    if (!Content::Documents(document).empty()) map.SetDictionary(FromData<Dictionary>(*Content::Document(document)));
    return map;
}

Sprite SpriteMap::GetSprite(const std::string& name) const {
    if (const auto listed = name2Sprite.find(name); listed != name2Sprite.end()) return listed->second;
    if (!Content::HasTemplate(name)) return Sprite::Exists(name) ? Sprite::Named(name) : Sprite();
    Template shown = Content::FindTemplate(name);
    // pickableFlagSprite passes 1, so only the template's second child is searched for a picture;
    // if none is found there, the result is an empty Sprite.
    if (shown && child >= 0) shown = shown->Child(child);
    const Ref<SpriteRenderer> picture = shown ? shown->GetInChildren<SpriteRenderer>(true) : nullptr;
    return picture ? picture->sprite : Sprite();
}

const SpriteMap& SpriteMap::weaponSprite() {
    static const SpriteMap map = Read("weapon_sprites");
    return map;
}
const SpriteMap& SpriteMap::pickableSprite() {
    static const SpriteMap map = Read("pickable_sprites");
    return map;
}
const SpriteMap& SpriteMap::pickableFlagSprite() {
    static const SpriteMap map = Read("pickable_flag_sprites", 1);
    return map;
}
const SpriteMap& SpriteMap::bossWiteEdgeSprite() {
    static const SpriteMap map = Read("boss_white_edge_sprites");
    return map;
}
