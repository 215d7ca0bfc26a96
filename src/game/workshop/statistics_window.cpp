/*
 * Fills one of two pages of records each time the window opens. ShowWindow switches the page roots
 * and calls the matching filler, which reads the saved statistics anew and writes them into
 * children found by path, so no figures are kept in the window. The weapon page sets the museum's
 * weapon names against the saved obtain times; the battle page puts counters into named rows.
 */
#include "game/workshop/statistics_window.h"

#include "game/cloud/save_counts.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/lobby/museum/aisles.h"
#include "game/weapons/weapon.h"
#include "game/windows/ui_util.h"
#include "game/workshop/pieces.h"

CLASS(UIWindowStatistics, RGUIWindow) {
    PATHS("bg/weaponRoot/plane/text", "bg/weaponRoot/plane/bar/fill", "bg/battleRoot/plane/verticle_layout");
}

void UIWindowStatistics::ShowWindow(int uiType) {
    if (!Open()) return;
    // A page such as Skin, number 3, matches neither comparison below: both roots are hidden and
    // no filler runs.
    const auto page = emStatisticsUI(uiType);
    Find("bg/weaponRoot")->SetActive(page == emStatisticsUI::Weapon);
    Find("bg/battleRoot")->SetActive(page == emStatisticsUI::Battle);
    if (page == emStatisticsUI::Weapon) FlushWeapon();
    if (page == emStatisticsUI::Battle) FlushBattle();
}
void UIWindowStatistics::CloseBtnClick() {
    if (Close()) PlayClick();
}

void UIWindowStatistics::FlushWeapon() {
    std::set<std::string> weapons;  // a better variant counts as the weapon that it was made of
    for (const std::string& name : CellerAisleCreator::GetExhibiteWeaponNames())
        if (WeaponInfo::info().Find(name)) weapons.insert(RGWeapon::WeaponNameNormalized(name));
    const int total = int(weapons.size());
    int found = 0;
    // Adds 1 for a weapon whose obtain time is not 0. The time is asked for under the normalized
    // name, the same one that total counts.
    for (const std::string& name : weapons) found += StatisticData::data().GetObtainTime(name) != 0;
    SetLabel(Find("bg/weaponRoot/plane/text"), std::to_string(found) + "/" + std::to_string(total));
    // With no weapons listed this divides 0 by 1 instead of by 0; 12 found of 48 fill 0.25 of the
    // bar.
    Find("bg/weaponRoot/plane/bar/fill")->Get<Image>()->amount = float(found) / float(std::max(total, 1));
}

// Turns seconds kept as text into a clock: "3725" gives 3725 / 3600 = 1, 62 % 60 = 2 and 3725 % 60
// = 5, so "01:02:05". Text without a number, zero and negative values become "-". Hours are not
// wrapped at 24.
static std::string Clock(const std::string& written) {
    const int seconds = WholeNumber(written).value_or(0);
    if (seconds < 1) return "-";
    char text[32];
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
    return text;
}

void UIWindowStatistics::FlushBattle() {
    const StatisticData& records = StatisticData::data();
    const std::pair<const char*, std::int64_t> counts[] = {
        {"pair_pass", records.GetEventCount("pass")},
        {"pair_pass_badass", records.GetEventCount("pass_badass")},
        {"pair_bossrush_pass",
         records.GetEventCount(RGGameConst::PASS_BOSSRUSH_NORMAL) + records.GetEventCount(RGGameConst::PASS_BOSSRUSH_DZT)},
        {"pair_defence_wave", records.maxDefenceWave},
        {"pair_challenge", records.GetEventCount("complete_challenge")},
        {"pair_wanted", records.GetEventCount("complete_wanted")},
        {"pair_enemy_total", EnemiesKilled(records)},
        {"pair_boss_total", BossesKilled(records)},
    };
    const Ref<Object> rows = Find("bg/battleRoot/plane/verticle_layout");
    // The names in the table must match children of the layout, and each of those needs a child
    // called value.
    for (const auto& [row, count] : counts) SetLabel(rows->Find(row)->Find("value"), std::to_string(count));
    SetLabel(rows->Find("pair_bossrush_fast/value"), Clock(records.GetPassInfoStr(RGGameConst::PASS_BOSSRUSH_FAST_TIME)));
}
