/*
 * Reads the wanted hero from the command line and opens him in the saved progress. Take checks the
 * options and fills a wish, and Grant later writes it to the saves, as unlocked hero, skin and
 * skill and the level of training.
 */
#include "player/hero_wish.h"

#include <cstdio>

#include "game/characters/skin_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/startup/options.h"

static bool ReadHero(const std::string& name, emHero& hero) {
    std::string known;
    for (int i = 0; i < hero_count; ++i) {
        const std::string each = LowerCase(NameOf(emHero(i)));
        // Case doesn't matter. The names passed on the way are gathered for the message, which is
        // complete when none has matched.
        if (each == LowerCase(name)) return hero = emHero(i), true;
        known += " " + each;
    }
    std::fprintf(stderr, "There is no hero \"%s\". These there are:%s\n", name.c_str(), known.c_str());
    return false;
}

std::optional<HeroWish> HeroWish::Take(std::vector<char*>& words) {
    HeroWish wish;
    const std::size_t all = words.size();
    if (const auto name = TakeValue(words, "--hero"); name && !ReadHero(*name, wish.hero)) return std::nullopt;
    if (!TakeNumber(words, "--skill", 1, wish.skill) || !TakeNumber(words, "--skin", 14, wish.skin) ||
        !TakeNumber(words, "--trained", 7, wish.trained))
        return std::nullopt;
    // Options are taken out as they are read, so a shorter list means that one was given, even if
    // its value equals the default.
    wish.asked = words.size() < all;
    return wish;
}

bool HeroWish::Grant() const {
    const int index = int(hero);
    // This comes before the first write, so a missing skin leaves the progress as it was.
    if (!Sprite::Exists(LookOf(index, skin) + "_idle")) return false;
    DataUtil::SetHeroUnlock(index, true);
    DataUtil::SetHeroLevel(index, trained);
    DataUtil::SetSkinUnlock(index, skin, true);
    RGSaveManager::Inst()->SetSkillUnlock(index, skill, true);
    return true;
}
