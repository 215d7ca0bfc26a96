/*
 * Draws the template for one place: a weapon whose level rises with the map, or an entry of the
 * place's own list.
 */
#include "game/objects/random_object.h"

#include "game/data/tables/weapon_info.h"
#include "game/dungeon/map_manager.h"
#include "game/foundation/content/resources_util.h"

RandomObjectResult RandomObjectFactory::GetObject(const RandomObjectData& data, RGRandom& stream) {
    RandomObjectResult result;
    // Only a weapon place rolls here; other types leave the stream untouched until the list is
    // drawn from. With a distributeProbability of 0.25, a roll of 0.2 goes to the list and one of
    // 0.3 to a weapon.
    if (data.objectType == emRandomObject::Weapon && !(stream.Range(0.f, 1.f) < data.distributeProbability)) {
        result.gameObject = ResourcesUtil::Load(WeaponDropInfo::GetWeaponWithDropLevel(GetWeaponLevel(data), stream));
        return result;
    }
    if (const ObjectDistribution* entry = ObjectDistributionUtil::GetRandomObject(data.objectDistribution, &stream))
        result.gameObject = entry->gameObject;
    return result;
}

int RandomObjectFactory::GetWeaponLevel(const RandomObjectData& data) {
    if (data.level == 6) return 6;
    const Ref<MapManager> map = MapManager::Instance();
    // Level 6 has already returned, past both map and cap. Otherwise level 3 with a chestLevel of
    // 4 makes 7, cut to 5 if maxLevel is 0.
    return std::min(data.level + (map ? map->chestLevel() : 0), data.maxLevel < 1 ? 5 : data.maxLevel);
}

ENUM(emRandomObject) { VALUES(Weapon, Consume, Equipment, BuffBall, Drink, Pickable, Boss, Enemy); }
RECORD(RandomObjectData) { FIELDS(objectType, level, maxLevel, distributeProbability, objectDistribution); }
