#include "player/hero_wish.h"

#include <cstdio>

#include "game/characters/skin_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/heroes_and_pets.h"

static bool ReadHero(const std::string& name, emHero& hero) {
    std::string known;
    for (int i = 0; i < hero_count; ++i) {
        const std::string each = LowerCase(NameOf(emHero(i)));
        if (each == LowerCase(name)) return hero = emHero(i), true;
        known += " " + each;
    }
    std::fprintf(stderr, "There is no hero \"%s\". These there are:%s\n", name.c_str(), known.c_str());
    return false;
}

static bool ReadUpTo(const std::string& option, const std::string& text, int most, int& number) {
    number = WholeNumber(text).value_or(-1);
    if (number >= 0 && number <= most) return true;
    std::fprintf(stderr, "%s needs a number from 0 to %d.\n", option.c_str(), most);
    return false;
}

std::optional<HeroWish> HeroWish::Take(std::vector<char*>& words) {
    HeroWish wish;
    for (std::size_t i = 1; i < words.size();) {
        const std::string option = words[i], value = i + 1 < words.size() ? words[i + 1] : "";
        bool good = true;
        if (option == "--hero")
            good = ReadHero(value, wish.hero);
        else if (option == "--skill")
            good = ReadUpTo(option, value, 1, wish.skill);
        else if (option == "--skin")
            good = ReadUpTo(option, value, 14, wish.skin);
        else if (option == "--trained")
            good = ReadUpTo(option, value, 7, wish.trained);
        else {
            ++i;
            continue;
        }
        if (!good) return std::nullopt;
        wish.asked = true;
        words.erase(words.begin() + std::ptrdiff_t(i), words.begin() + std::ptrdiff_t(i + 2));
    }
    return wish;
}

bool HeroWish::Grant() const {
    const int index = int(hero);
    if (!Sprite::Exists(LookOf(index, skin) + "_idle")) return false;
    DataUtil::SetHeroUnlock(index, true);
    DataUtil::SetHeroLevel(index, trained);
    DataUtil::SetSkinUnlock(index, skin, true);
    RGSaveManager::Inst()->SetSkillUnlock(index, skill, true);
    return true;
}
