// What the packer refuses in the heroes' templates: whatever would fail only when somebody casts a skill in a rare skin.
#include "engine/content/checks.h"
#include "game/characters/hero_template.h"
#include "game/characters/heroes/werewolf.h"
#include "game/characters/skin_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/lists/heroes_and_pets.h"

namespace {

// Checks one hero's template and writes what it finds into the report under that hero's name. A
// problem doesn't stop the run, so one pass can list many. It holds only references: report and
// hero must outlive it.
class HeroCheck {
public:
    HeroCheck(ContentReport& report, RGController& hero) : report(report), hero(hero) {}
    void Skins(const std::vector<int>& prices);
    void Skills();

private:
    void Wrong(const std::string& sentence) { report.Wrong(hero.Name(), sentence); }
    void AtLeast(int wanted, int there, const std::string& list) {
        if (there < wanted) Wrong(list + " has " + std::to_string(there) + " entries, and needs " + std::to_string(wanted) + ".");
    }
    // An empty name passes, since a skin may go without an object of its own. Only a name that is
    // filled in must lead to a template.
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
        // Hidden skins need neither look, name nor weapon, but they keep their number: the index
        // goes on counting past them.
        if (prices[std::size_t(skin)] == hidden_skin) continue;
        const std::string look = LookOf(index, skin), name = NameUtil::SkinTerm(index, skin);
        if (!Sprite::Exists(look + "_idle")) Wrong("Its skin " + std::to_string(skin) + " has no look \"" + look + "\".");
        if (!Content::HasText(name)) Wrong("Its skin " + std::to_string(skin) + " has no name \"" + name + "\".");
        // The base weapon is asked for in any case, and with it one variant: "xx" if this skin's
        // weapon index isn't 0, otherwise "x".
        const bool other_variant = RGController::UiHeroSkinWeaponIndex().GetSkinWeaponIndex(hero.GetHeroType(), skin) != 0;
        const std::string weapon = RGController::GetInitWeaponName(hero.GetHeroType(), 0);
        Exists(weapon);
        Exists(weapon + (other_variant ? "xx" : "x"));
    }
    // Goes up from each component's class through its bases, so lists demanded by a base class are
    // counted too. The lists are indexed by skin number, so hidden skins count here: with 10
    // prices, a list marked one_for_each_skin needs 10 entries.
    for (Component* component : hero.object()->Components())
        for (const ClassInfo* info = &component->Class(); info; info = info->base)
            for (const ClassInfo::Least& least : info->least)
                if (least.count == one_for_each_skin) AtLeast(int(prices.size()), *CountEntries(*component, least.list), least.list);
}

// A skill without a skin document is fine; one that names a document must have it. The entry's
// dynamic type tells which names it carries, and entries of other types ask for nothing here.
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
    // Leaves at once, because the loop and the count of charges below index skills 0 and 1.
    if (hero.skills.size() != 2) return Wrong("A hero has two skills.");
    for (std::size_t i = 0; i < 2; ++i) {
        const SkillInfo& skill = hero.skills[i];
        const std::string whose = " of skill " + std::to_string(i);
        if (skill.cd <= 2) Wrong("Training takes two seconds off the cd" + whose + ", so it has to be longer than that.");
        if (!skill.icon) Wrong("There is no icon" + whose + ".");
        for (const char* what : {"name", "info", "x"})
            if (const std::string term = NameUtil::SkillTerm(int(hero.GetHeroType()), int(i), what); !Content::HasText(term))
                Wrong("There is no text \"" + term + "\"" + whose + ".");
        SkinObjects(skill);
    }
    constexpr int of_a_talent = 1;
    // The most charges the second skill can reach: its own count, those from training and one from
    // a talent. A sum equal to longest_combo still passes.
    const int charges = hero.skills[1].maxCount + C10Controller::trained_charges + of_a_talent;
    if (hero.GetHeroType() == emHero::Werewolf && charges > C10Controller::longest_combo)
        Wrong("With training and a talent the combo would have " + std::to_string(charges) + " charges; it knows no more than 7.");
}

// The variable exists for its initializer, which registers the check while the program starts. The
// place in the list of shipped heroes is also the hero's number, and a hero without a template is
// passed over.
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
