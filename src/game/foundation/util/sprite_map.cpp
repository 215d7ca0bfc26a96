#include "game/foundation/util/sprite_map.h"

#include <nlohmann/json.hpp>

Sprite SpriteMap::GetSprite(const std::string& name) const {
    if (!Content::Documents(document).empty())
        if (const Data* pictures = Content::Document(document); pictures && pictures->contains(name))
            return Sprite::Named(pictures->at(name).get<std::string>());
    if (!Content::HasTemplate(name)) return Sprite::Exists(name) ? Sprite::Named(name) : Sprite();
    Template shown = Content::FindTemplate(name);
    if (shown && child >= 0) shown = shown->Child(child);
    const Ref<SpriteRenderer> picture = shown ? shown->GetInChildren<SpriteRenderer>(true) : nullptr;
    return picture ? picture->sprite : Sprite();
}

const SpriteMap& SpriteMap::weaponSprite() {
    static const SpriteMap map("weapon_sprites");
    return map;
}
const SpriteMap& SpriteMap::pickableSprite() {
    static const SpriteMap map("pickable_sprites");
    return map;
}
const SpriteMap& SpriteMap::pickableFlagSprite() {
    static const SpriteMap map("pickable_flag_sprites", 1);
    return map;
}
const SpriteMap& SpriteMap::bossWiteEdgeSprite() {
    static const SpriteMap map("boss_white_edge_sprites");
    return map;
}
