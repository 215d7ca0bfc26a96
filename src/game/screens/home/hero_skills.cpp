// What the hero selection tells of a hero's skills, first weapon and talent.
#include "game/characters/controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/screens/home/hero_buttons.h"
#include "game/screens/home/hero_choice.h"

static std::string OfSkill(int hero, int skill, const std::string& what) {
    return ScriptLocalization::Get(NameUtil::SkillTerm(hero, skill, what));
}

// Child 0 of the list is the pattern and is never removed, so the row of skill i is child i + 1. A
// hero with one skill or none has nothing to choose: the list is hidden and not rebuilt.
void UIChoseHero::RefreshSkillList() {
    const Ref<RGController> hero = Figure();
    // The smaller of the two counts keeps the loop inside hero->skills: a skillCount of 3 with 2
    // skills gives 2 rows.
    const int count = std::min(Info().skillCount, int(hero->skills.size()));
    skillList->SetActive(count > 1);
    if (count <= 1) return;
    const int saved = Progress().GetSkillIndex(char_index);
    // Counted down, because removing a child moves up those behind it.
    for (int i = skillList->ChildCount() - 1; i > 0; --i) DestroyNow(skillList->Child(i));
    Ref<Toggle> chosen;
    for (int i = 0; i < count; ++i) {
        const Ref<Object> item = Clone(skillList->Child(0), skillList);
        item->SetActive(true);
        item->Find("bg/skillIcon")->Get<Image>()->sprite = hero->skills[std::size_t(i)].icon;
        const Ref<Toggle> toggle = item->Get<Toggle>();
        // Cleared before the handler is added, so that building the rows doesn't change the hero's
        // skill.
        toggle->Set(false, false);
        toggle->on_change.Add(this, [this, hero, i](bool on) {
            // The row that is switched off reports too, and only the one switched on counts. The
            // figure may also be gone by then.
            if (!on || !hero) return;
            Answered();
            hero->skillIndex = i;
            hero->OnSkillChanged();
            RefreshSkillPanel();
        });
        // One that a ticket has let him try would cost another, or leave him no way on.
        if (!chosen || (i == saved && Progress().GetSkillUnlock(char_index, i))) chosen = toggle;
    }
    // The first row is the fallback, so there is always one to switch on. It happens last, with
    // the handler in place, which then sets skillIndex and fills the panel.
    chosen->Set(true);
    RefreshSkillListUnlock();
}
// Starts at 1 to pass over the pattern, hence k - 1 for the skill.
void UIChoseHero::RefreshSkillListUnlock() {
    for (int k = 1; k < skillList->ChildCount(); ++k)
        skillList->Child(k)->Find("bg/lock")->SetActive(!Progress().GetSkillUnlock(char_index, k - 1));
}

// An owned skill shows its text, and its extra line from level 5 on. One not owned shows in that
// second place whether a ticket would let him try it or it is locked.
void UIChoseHero::RefreshSkillPanel() {
    const Ref<RGController> hero = Figure();
    const int skill = hero->skillIndex, level = Info().level;
    const bool owned = Progress().GetSkillUnlock(char_index, skill);
    const std::string info = OfSkill(char_index, skill, "info");
    skill_name->SetText(OfSkill(char_index, skill, "name"));
    const auto warning = [](const std::string& term) { return "<color=#FF6A6A>" + ScriptLocalization::Get(term) + "</color>"; };
    if (owned) {
        skill_info->SetText(info);
        skill_info_x->SetText(level < 5 ? "" : OfSkill(char_index, skill, "x"));
    } else {
        // A price of -1 stands for a skill that comes by blueprint, which the warning above the
        // text tells.
        const bool by_blueprint = UIBtnMaskDown::SkillPrice(char_index, skill) == -1;
        skill_info->SetText(by_blueprint ? warning("I_FragmentSkin") + "\n" + info : info);
        const bool ticket = ItemData::data().GetMaterialCount(ItemData::TryTicketName) > 0;
        skill_info_x->SetText(ticket ? ScriptLocalization::Get("I_Tryticket") : warning("mech/lock"));
    }
    // An owned skill below level 5 has no second text, so its panel goes; a skill not owned needs
    // it at any level.
    panel_right_down->SetActive(level > 4 || !owned);
    skill_icon->sprite = hero->skillInfo().icon;
    ui_mask_down->ShowBtnChar(char_index);
}

void UIChoseHero::RefreshWeaponIcon(int heroIndex, int level) {
    const WeaponIcon& weapon = weapon_icon_infos.at(std::size_t(heroIndex));
    // From level 7 on the first updated icon is shown, if the weapon has one.
    weapon_icon->sprite = level >= 7 && !weapon.iconUpdateds.empty() ? weapon.iconUpdateds[0] : weapon.icon;
    weapon_icon->object()->SetLocalAngle(float(weapon.angle));
}

void UIChoseHero::RefreshTalent(int hero, int level) {
    const bool earned = level > 5;
    // Sprite 0 stands for a talent not yet earned, so each hero's own is one further on: hero 3 at
    // level 6 takes sprite 4, at level 5 sprite 0.
    buff_icon->sprite = buff_sprite.at(earned ? std::size_t(hero) + 1 : 0);
    Find("ui_left/talent_name")->Get<Text>()->SetText(ScriptLocalization::Get(earned ? "hero/talent" : "hero/talent_later"));
}
