/*
 * Reads kind, template name, hero and index out of a blueprint's name; a name that fits no pattern
 * keeps the kind unknown, and one without the prefix has no target either.
 */
#include "game/workshop/blueprint_name.h"

#include <charconv>

#include "game/characters/hero_template.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/game.h"

BlueprintName::BlueprintName(const std::string& name) {
    constexpr std::string_view prefix = "blueprint_";
    if (!name.starts_with(prefix)) return;
    target = name.substr(prefix.size());
    if (target.starts_with("weapon")) kind = weapon;
    if (target.starts_with("m_mech")) kind = mech;
    if (target.starts_with("room_decorate_")) kind = furniture;

    const std::vector<std::string> parts = Split(target, '_');
    if (parts.size() != 3 || (parts[0] != "skill" && parts[0] != "skin")) return;
    if (std::from_chars(parts[2].data(), parts[2].data() + parts[2].size(), index).ec != std::errc()) return;
    const bool is_skin = parts[0] == "skin";
    for (int i = 0; i < int(emHero::Count); ++i) {
        const std::string spelled = NameOf(emHero(i));
        // "ranger" finds a hero spelled "Ranger" for a skin, while a skill must spell its hero
        // exactly. No match leaves kind and target as they were.
        if (is_skin ? !SameIgnoringCase(spelled, parts[1]) : spelled != parts[1]) continue;
        kind = is_skin ? skin : skill;
        hero = emHero(i);
        target = HeroTemplateName(i);
    }
}
