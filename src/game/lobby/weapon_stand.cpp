/*
 * Chooses what a hero's stand shows as it is created: at the needed level the WeaponExhibition
 * gets the better weapon and the icon its sprite, and then the icon is centred, whichever sprite
 * it has.
 */
#include "game/lobby/weapon_stand.h"

#include "game/data/saves/save_manager.h"
#include "game/lobby/museum/exhibits.h"

bool InitWeaponInitialization::should_update() const {
    const std::vector<RGCharacterInfo>& heroes = RGSaveManager::Inst()->char_list;
    // The range is tested first, so an unknown hero counts as not good enough and the list isn't
    // read outside its bounds.
    return hero >= 0 && hero < int(heroes.size()) && heroes[std::size_t(hero)].level >= update_level;
}

void InitWeaponInitialization::WhenCreated() {
    const Ref<SpriteRenderer> icon = Find("icon")->Get<SpriteRenderer>();
    if (should_update()) {
        Get<WeaponExhibition>()->weapon = update_weapon;
        if (!updateSprites.empty()) icon->sprite = updateSprites[0];
    }
    // The picture's middle, wherever its pivot lies, stands at half the height of the background.
    const Vec2 scale = icon->object()->LocalScale();
    Vec2 place{0, Find("bg")->Get<SpriteRenderer>()->sprite.Size().y / 2};
    if (icon->sprite) {
        // The pivot counts in pixels, 16 to a unit. A sprite 2 units wide with its pivot at pixel
        // 0 gives 0 - 1 = -1 and moves left by one scaled unit.
        const Vec2 off = icon->sprite->pivot / 16 - icon->sprite.Size() / 2;
        place += Vec2{off.x * scale.x, off.y * scale.y};
    }
    icon->object()->SetLocalPosition(place);
}

CLASS(InitWeaponInitialization, Behaviour) {
    FIELDS(hero, update_level, update_weapon, updateSprites);
    PATHS("bg", "icon");
}
