// What the packer refuses in the heroes' templates: whatever would fail only when somebody casts a skill in a rare skin.
#include "engine/content/checks.h"
#include "game/characters/hero_template.h"
#include "game/characters/heroes/elves.h"
#include "game/characters/heroes/mage.h"
#include "game/characters/heroes/paladin.h"
#include "game/characters/heroes/werewolf.h"
#include "game/characters/skin_data.h"
#include "game/data/saves/save_manager.h"

namespace {

constexpr int hidden_skin = -3;

// What a hero's class asks for by name, and how many objects and sounds it counts on for each skill.
struct Needs {
    std::vector<const char*> templates{};
    std::array<std::size_t, 2> objects{}, sounds{};
};
Needs NeedsOf(emHero hero) {
    switch (hero) {
        case emHero::Ranger: return {{"effect_c2_skill1_s7", "effect_c2_skill2_skin7"}, {0, 1}, {2, 3}};
        case emHero::Mage: return {{"effect_c3_skill", "effect_c3_skill_skin4", "effect_c3_skill_skin6"}, {0, 1}};
        case emHero::Assassin: return {{"effect_c4_skill_skin6", "effect_c4_skill_skin8"}, {0, 1}};
        case emHero::Alchemist: return {{}, {1, 9}};
        case emHero::Engineer: return {{"cd_clock", "effect_c6_skin9", "m_mech_0", "m_mech_0_s6", "m_mech_0_s8"}, {0, 1}};
        case emHero::Paladin: return {{}, {0, 1}};
        case emHero::Elves: return {{}, {1, 6}};
        case emHero::Werewolf: return {{"effect_c10_skill", "effect_c10_skill_skin8"}, {0, 6}, {3, 3}};
        case emHero::Priest: return {{"effect_priest_1_cast_s7"}, {1, 6}};
        case emHero::Druid: return {{"show_effect03", "show_effect04"}, {2, 1}};
        case emHero::Robot: return {{"effect_c13_skin7"}, {1, 10}};
        case emHero::Viking:
            return {{"effect_c14_skill_skin3", "effect_c14_skill_skin5", "effect_c14_skill_skin6", "effect_c14_dead_skin4"}, {0, 1}};
        case emHero::Necromancer: return {{}, {2, 0}};
        default: return {};
    }
}

class HeroCheck {
public:
    HeroCheck(ContentReport& report, RGController& hero) : report(report), hero(hero) {}
    void Skins(const std::vector<int>& prices);
    void Skills();

private:
    void Wrong(const std::string& sentence) { report.Wrong(hero.Name(), sentence); }
    void AtLeast(std::size_t wanted, std::size_t there, const std::string& list) {
        if (there < wanted) Wrong(list + " has " + std::to_string(there) + " entries, and needs " + std::to_string(wanted) + ".");
    }
    void Exists(const std::string& name) {
        if (!name.empty() && !Content::HasTemplate(name)) Wrong("Its class asks for the template \"" + name + "\", which isn't there.");
    }
    void SkinObjects(const SkillInfo& skill);

    ContentReport& report;
    RGController& hero;
};

void HeroCheck::Skins(const std::vector<int>& prices) {
    const int index = int(hero.GetHeroType());
    for (int skin = 0; skin < int(prices.size()); ++skin) {
        if (prices[std::size_t(skin)] == hidden_skin) continue;
        const std::string look = LookOf(index, skin), name = "Character" + std::to_string(index) + "_name_skin" + std::to_string(skin);
        if (!Sprite::Exists(look + "_idle")) Wrong("Its skin " + std::to_string(skin) + " has no look \"" + look + "\".");
        if (!Content::HasText(name)) Wrong("Its skin " + std::to_string(skin) + " has no name \"" + name + "\".");
        const bool other_variant = RGController::UiHeroSkinWeaponIndex().GetSkinWeaponIndex(hero.GetHeroType(), skin) != 0;
        const std::string weapon = RGController::GetInitWeaponName(hero.GetHeroType(), 0);
        Exists(weapon);
        Exists(weapon + (other_variant ? "xx" : "x"));
    }
    // These lists have no first entry to fall back on.
    if (const auto mage = hero.Get<C03Controller>()) AtLeast(prices.size(), mage->magicArrays.size(), "magicArrays");
    if (const auto elf = hero.Get<C09Controller>()) AtLeast(prices.size(), elf->bows.size(), "bows");
    if (const auto paladin = hero.Get<C08Controller>()) {
        AtLeast(prices.size(), paladin->light_color.size(), "light_color");
        AtLeast(paladin->shiled_texs.size(), paladin->shield_color.size(), "shield_color");
    }
}

void HeroCheck::SkinObjects(const SkillInfo& skill) {
    if (skill.skinSkillCfg.empty()) return;
    const std::shared_ptr<SkinSkillCfg> skins = SkinSkillCfg::Of(skill);
    if (!skins) return Wrong("There is no document \"" + skill.skinSkillCfg + "\".");
    for (const std::shared_ptr<SkinData>& data : skins->data.skinDataArr) {
        if (const auto simple = std::dynamic_pointer_cast<SimpleSkinData>(data)) Exists(simple->prefab);
        if (const auto swarm = std::dynamic_pointer_cast<VampireSkill_1_SkinData>(data))
            Exists(swarm->batPrefab), Exists(swarm->batParticle);
    }
}

void HeroCheck::Skills() {
    if (hero.skills.size() != 2) return Wrong("A hero has two skills.");
    const Needs needs = NeedsOf(hero.GetHeroType());
    for (const char* name : needs.templates) Exists(name);
    for (std::size_t i = 0; i < 2; ++i) {
        const SkillInfo& skill = hero.skills[i];
        const std::string whose = " of skill " + std::to_string(i);
        AtLeast(needs.objects[i], skill.skillObjects.size(), "skillObjects" + whose);
        AtLeast(needs.sounds[i], skill.audioClips.size(), "audioClips" + whose);
        if (skill.cd <= 2) Wrong("Training takes two seconds off the cd" + whose + ", so it has to be longer than that.");
        SkinObjects(skill);
    }
    constexpr int of_a_talent = 1;
    const int charges = hero.skills[1].maxCount + C10Controller::trained_charges + of_a_talent;
    if (hero.GetHeroType() == emHero::Werewolf && charges > C10Controller::longest_combo)
        Wrong("With training and a talent the combo would have " + std::to_string(charges) + " charges; it knows no more than 7.");
}

const bool checked = AddContentCheck("heroes", [](ContentReport& report) {
    const std::vector<RGCharacterInfo> heroes = RGSaveManager::ShippedHeroes();
    for (std::size_t i = 0; i < heroes.size(); ++i) {
        const std::string name = HeroTemplateName(i);
        if (!Content::HasTemplate(name)) continue;
        HeroCheck check(report, *Content::FindTemplate(name)->Get<RGController>());
        check.Skins(heroes[i].skin_list);
        check.Skills();
    }
});

}  // namespace
