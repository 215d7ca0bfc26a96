// Pictures by the names of what they show: weapons, what can be picked up, the signs on it, bosses.
#pragma once

#include "game/game.h"

class SpriteMap {
public:
    static const SpriteMap &weaponSprite(), &pickableSprite(), &pickableFlagSprite(), &bossWiteEdgeSprite();

    // As the document lists them; whatever it doesn't name looks like the template of that name. None if there is neither.
    Sprite GetSprite(const std::string& name) const;

private:
    explicit SpriteMap(const char* document, int child = -1) : document(document), child(child) {}
    const char* document;  // {"weapon_gun": "icon_gun"}; there may be none
    int child;             // of the template, that holds the picture; below 0: the first that has one
};
