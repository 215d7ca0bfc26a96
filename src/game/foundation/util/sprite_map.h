// Pictures by the names of what they show: weapons, what can be picked up, the signs on it, bosses.
#pragma once

#include "game/game.h"

class SpriteMap {
public:
    using Dictionary = OrderedMap<std::string, Sprite>;

    static const SpriteMap &weaponSprite(), &pickableSprite(), &pickableFlagSprite(), &bossWiteEdgeSprite();

    // Whatever the map doesn't name looks like the template of that name. None if there is neither.
    Sprite GetSprite(const std::string& name) const;
    void SetDictionary(Dictionary dic) { name2Sprite = std::move(dic); }
    const Dictionary& GetName2Sprite() const { return name2Sprite; }

private:
    static SpriteMap Read(const std::string& document, int child = -1);  // {"weapon_gun": "icon_gun"}; there may be none
    Dictionary name2Sprite;
    int child = -1;  // of the template, that holds the picture; below 0: the first that has one
};
