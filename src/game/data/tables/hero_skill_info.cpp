/*
 * Keeps the prices of skills by hero and skill number in one shared table, which info() fills from
 * skill_prices at its first call unless SetInfo() came before. The list of skills sold for money
 * and the saved JSON are both made from that table.
 */
#include "game/data/tables/hero_skill_info.h"

#include "engine/content/checks.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/lists/heroes_and_pets.h"

namespace {

struct SkillPriceRow {  // of content/tables/skill_prices.csv
    emHero hero{};
    int skill = 0, price = 0;
};
std::optional<HeroSkillInfo>& Table() {
    static std::optional<HeroSkillInfo> table;
    return table;
}

}  // namespace

RECORD(SkillPriceRow) { FIELDS(hero, skill, price); }
RECORD(SkillInfoAdapter) { FIELDS(price); }
RECORD(HeroSkillInfo) { FIELDS(skillInfo); }

const HeroSkillInfo& HeroSkillInfo::info() {
    if (!Table()) {
        Table().emplace();
        // Two lines for the same hero and skill leave the price of the later one.
        for (const SkillPriceRow& row : ReadTable<SkillPriceRow>("skill_prices")) Table()->skillInfo[row.hero][row.skill].price = row.price;
    }
    return *Table();
}
void HeroSkillInfo::SetInfo(const HeroSkillInfo& table) { Table() = table; }

std::vector<std::string> HeroSkillInfo::RMB_Skill() {
    std::vector<std::string> sold;
    // Goes through the table's entries, so a skill without a line is not listed, although its
    // default price would be 0 too.
    for (const auto& [hero, skills] : info().skillInfo)
        for (const auto& [skill, one] : skills)
            if (one.price == 0) sold.push_back(std::to_string(int(hero)) + "-" + std::to_string(skill));
    return sold;
}
void HeroSkillInfo::Save() { JsonUtil::SaveJson(info(), Files::Folder() + "/Resources/HeroSkillInfo.json"); }

static const bool checked = AddTableCheck<SkillPriceRow>("skill_prices");
