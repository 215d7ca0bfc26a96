/*
 * Unlocks achievements as things happen in the game. Whoever counts or names a feat calls
 * CheckUnlock, which compares it through Met with the table's conditions of that type and notes
 * the met ones in the statistics. Once a row has all its conditions, the unlock is saved, shown,
 * mailed and reported; OnEmailGetAward later notes that the award was taken from the mail. The
 * table is read at the first info(), and both indexes point into its vector, so OnLoad must run
 * again whenever the rows are replaced.
 */
#include "game/data/tables/achieve_infos.h"

#include "engine/content/checks.h"
#include "game/cloud/mail_box.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/lobby/museum/achievements.h"
#include "game/sdk/analytics.h"
#include "game/windows/achievement_tips.h"

using Type = emAchievementType;

ENUM(emAchievementType) {
    VALUES(None, KillCount, PassCount, PassCount1, PassCount2, RewardTaskCount, ArrowCount, OneGameCoinCount, SpecialWeaponKillCount,
           TimePass, SkillUseCount, BoomKillCount, SpecialWeaponPass, GetSpecialWeapon, WatchTV5Min, BeHitCountLess,
           KillCountWithSpecialEnemy, UnlockMountPig, UnlockMountWorm, UnlockMountSpider, UnlockMountWakeen, TimePass1, TimePass2,
           TimePass3, UnlockC08MasterSkin, UnlockC14MasterSkin, UnlockC13MasterSkin, SpecialWeaponNamePass, SpecialWeaponNamePassDZT,
           PassCountBossrush, PassCountBossrushDZT, TimePassBossrush, TimePassBossrushDZT, CCleaner, UnlockC08Skin8, DefencePassLevel);
}
RECORD(AwardInfo) { FIELDS(award_obj, num); }
RECORD(UnlockCondition) { FIELDS(achievement_type, target_int, target_str, target_hero); }
RECORD(AchievementInfo) {
    FIELDS(id, name, icon, is_hide, unlock, awards, got_award, unlock_time, condition_str, unlock_condis, series, unlock_gamemode);
}

namespace {

// Apart from info(), so that SetInfo can fill the table without causing the file to be read.
AchieveInfos& Table() {
    static AchieveInfos table;
    return table;
}

// What has happened, as its place in the game tells it.
struct Feat {
    std::int64_t number;
    // Only a reference: a Feat is meant to live no longer than the call that it describes.
    const std::string& text;
    emHero hero;
};

// Says whether one condition is met by one feat. Which of number, text and hero count depends on
// the type; the rest of the feat is ignored.
bool Met(const UnlockCondition& asks, const Feat& feat) {
    const std::int64_t target = asks.target_int;
    const bool named = feat.text == asks.target_str, by_hero = feat.hero == asks.target_hero;
    switch (asks.achievement_type) {
        case Type::None:
        case Type::GetSpecialWeapon:
        case Type::SpecialWeaponNamePass:
        case Type::SpecialWeaponNamePassDZT: return named;
        case Type::TimePass:
        case Type::TimePass1:
        case Type::TimePass2:
        case Type::TimePass3:
        case Type::TimePassBossrush:
        // Strictly less: with a target of 600, 599 passes and 600 doesn't. BeHitCountLess below
        // does accept the target itself.
        case Type::TimePassBossrushDZT: return feat.number < target;
        // Heroes are compared by their order, not for equality: a target_hero of 3 accepts heroes
        // 3 and 5, but not 2.
        case Type::SkillUseCount: return asks.target_hero <= feat.hero && feat.number >= target;
        // The name isn't compared with target_str; the weapon itself must carry the flag. A name
        // that loads nothing is simply not met.
        case Type::SpecialWeaponPass: {
            const Template weapon = ResourcesUtil::Load(feat.text);
            return weapon && weapon->Get("WaterWeaponFlag");
        }
        case Type::BeHitCountLess: return feat.number <= target;
        case Type::KillCountWithSpecialEnemy:
        case Type::UnlockMountPig:
        case Type::UnlockMountWorm:
        case Type::UnlockMountSpider:
        case Type::UnlockMountWakeen: return named && feat.number >= target;
        case Type::UnlockC08MasterSkin: return by_hero && feat.number >= target;
        // A number of 0 fails here but passes for UnlockC13MasterSkin below: with a target of 5,
        // this takes 1 to 5 and that one 0 to 5.
        case Type::UnlockC14MasterSkin: return by_hero && feat.number > 0 && feat.number <= target;
        case Type::UnlockC13MasterSkin: return by_hero && feat.number <= target;
        case Type::UnlockC08Skin8: return by_hero;
        case Type::KillCount:
        case Type::PassCount:
        case Type::PassCount1:
        case Type::PassCount2:
        case Type::RewardTaskCount:
        case Type::ArrowCount:
        case Type::OneGameCoinCount:
        case Type::SpecialWeaponKillCount:
        case Type::BoomKillCount:
        case Type::WatchTV5Min:
        case Type::PassCountBossrush:
        case Type::PassCountBossrushDZT:
        case Type::CCleaner:
        case Type::DefencePassLevel: return feat.number >= target;
    }
    // The switch has no default, so a compiler can point out a new type without a case. A value
    // that fits none is never met.
    return false;
}

// Types that bring no skin return at once, so CheckUnlock can call this for whatever type it has.
// The pairs are hero and skin, both counted from 0, and a skin already owned isn't unlocked again.
void GiveSkin(Type type) {
    static const OrderedMap<Type, std::pair<int, int>> skins = {
        {Type::UnlockC08MasterSkin, {7, 6}},
        {Type::UnlockC14MasterSkin, {13, 2}},
        {Type::UnlockC13MasterSkin, {12, 3}},
        {Type::UnlockC08Skin8, {7, 8}},
    };
    if (!skins.contains(type)) return;
    const auto [hero, skin] = skins.at(type);
    const Ref<RGSaveManager> manager = RGSaveManager::Inst();
    if (hero >= int(manager->char_list.size()) || skin >= int(manager->char_list[hero].skin_list.size()))
        return LogError("Hero " + std::to_string(hero) + " has no skin " + std::to_string(skin));
    if (!manager->IsHeroSkinUnlock(hero, skin)) manager->HeroSkinUnlock(hero, skin);
}

}  // namespace

AchieveInfos& AchieveInfos::info() {
    static bool read = false;
    // The flag is set before reading, so the file is read at most once, even if it has no rows.
    // Rows put in earlier by SetInfo are kept.
    if (!std::exchange(read, true) && Table().achievement_Infos.empty()) SetInfo(ReadTable<AchievementInfo>("achievements"));
    return Table();
}
// Replacing the rows leaves pointers handed out earlier dangling; OnLoad renews the table's own.
void AchieveInfos::SetInfo(std::vector<AchievementInfo> rows) {
    Table().achievement_Infos = std::move(rows);
    Table().OnLoad();
}

void AchieveInfos::OnLoad() {
    achieve_dic.clear();
    achieve_type_dic.clear();
    for (AchievementInfo& row : achievement_Infos) {
        achieve_dic[row.id] = &row;
        // A row stands in the list once for each of its conditions, so two of the same type list
        // it twice. A row without conditions gets into no list and can't be reached by
        // CheckUnlock.
        for (const UnlockCondition& asks : row.unlock_condis) achieve_type_dic[asks.achievement_type].push_back(&row);
    }
}

AchievementInfo* AchieveInfos::GetAchievementInfoById(int id) {
    const auto at = achieve_dic.find(id);
    return at == achieve_dic.end() ? nullptr : at->second;
}
const std::vector<AchievementInfo*>* AchieveInfos::GetAchievementsByType(emAchievementType type) {
    const auto at = achieve_type_dic.find(type);
    return at == achieve_type_dic.end() ? nullptr : &at->second;
}

// With fort, neither the game mode nor Met is asked: conditions of the given type count as met,
// while those of other types must still have been met. The result is the row at which the search
// stopped; null doesn't prove that nothing was unlocked, as a series lets the loop run to its end.
AchievementInfo* AchieveInfos::CheckUnlock(emAchievementType ach_type, std::int64_t param_int, const std::string& param_str,
                                           emHero heroType, bool fort) {
    const std::vector<AchievementInfo*>* rows = GetAchievementsByType(ach_type);
    if (!rows || Scene::Name() == "Scene_Practice") return nullptr;  // what is done there is forgotten
    const emGameMode mode = BattleData::data().gameMode;
    StatisticData& statistics = StatisticData::data();
    for (AchievementInfo* row : *rows) {
        AchieveInfo& record = statistics.GetAchievementRecordById(row->id);
        if (record.unlock) {
            // Given again for an unlocked row, so a player who has the achievement but not its
            // skin still gets it.
            for (const UnlockCondition& asks : row->unlock_condis) GiveSkin(asks.achievement_type);
            continue;
        }
        const std::vector<emGameMode>& modes = row->unlock_gamemode;
        // A row that names no mode counts in all of them.
        if (!fort && !modes.empty() && std::find(modes.begin(), modes.end(), mode) == modes.end()) continue;
        for (std::size_t i = 0; i < row->unlock_condis.size(); ++i) {
            const UnlockCondition& asks = row->unlock_condis[i];
            if (asks.achievement_type != ach_type || !(fort || Met(asks, {param_int, param_str, heroType}))) continue;
            // Conditions of different types are met by different calls, so their places in the row
            // are remembered; meeting one twice adds nothing. Changing the order of a row's
            // conditions would change what a remembered place means.
            record.met.insert(i);
            // The skin comes with its own condition, even if the row still waits for others.
            GiveSkin(ach_type);
        }
        if (record.met.size() < row->unlock_condis.size()) continue;
        // Set before anything is shown, because GetLocalizedDesc keeps a hidden achievement's
        // description secret until this flag is true.
        record.unlock = true;
        StatisticData::Save();
        UIWindowAchievementTips::ShowWindow(row->id);
        AchievementExhibition::UpdateAchieveExhById(row->id);
        MailBoxManager::Instance().AddEmail(BaseEmail::CreatBaseEmail(*row));
        StatisticAchievement(*row);
        // In a series one feat may reach several steps: with kill targets of 100 and 500, a count
        // of 600 unlocks both in one call.
        if (!row->series || fort) return row;
    }
    return nullptr;
}

// Each of the ten weapons must have been obtained at least once. The row is found by its name,
// since type None compares only the text.
void AchieveInfos::CheckUnlockEagleLover() {
    for (const char* weapon : {"weapon_010", "weapon_257", "weapon_011", "weapon_012", "weapon_013", "weapon_014", "weapon_182",
                               "weapon_170", "weapon_248", "weapon_175"})
        if (StatisticData::data().GetObtainTime(weapon) < 1) return;
    info().CheckUnlock(Type::None, 0, "eagle_lover");
}

void AchieveInfos::StatisticAchievement(const AchievementInfo& row) {
    TAUtil::Properties properties = TAUtil::GetDicGameProcess();
    properties["id"] = row.id;
    properties["name"] = NameUtil::GetAchievementName(row.id, true);
    TAUtil::Track("unlock_achievement", properties);
}

// For this type of mail the uid is the achievement's id; other mails are turned away first, as
// their uid means something else here.
void AchieveInfos::OnEmailGetAward(const BaseEmail& mail) {
    if (mail.emailType != EmailType::AchievementAward) return;
    StatisticData::data().AchievementGotAward(mail.uid, false);
    AchievementExhibition::UpdateAchieveExhById(mail.uid);
    StatisticData::Save();
}

std::string AchievementInfo::GetLocalizedName() const { return ScriptLocalization::Get("ac/name_" + std::to_string(id)); }
std::string AchievementInfo::GetLocalizedDesc() const {
    // Only the description is withheld, not the name. Achievement 12 shows "ac/desc_hide" while
    // hidden, and "ac/desc_12" once unlocked.
    const bool secret = is_hide && !StatisticData::data().GetAchievementRecordById(id).unlock;
    return ScriptLocalization::Get(secret ? "ac/desc_hide" : "ac/desc_" + std::to_string(id));
}

// Initialising this constant registers the checks as the program starts; the second is added only
// if the first call returns true.
static const bool checked =
    AddTableCheck<AchievementInfo>("achievements") && AddContentCheck("achievements", [](ContentReport& report) {
        std::set<int> ids;
        int at = 0;
        for (const AchievementInfo& row : ReadTable<AchievementInfo>("achievements")) {
            const std::string id = std::to_string(row.id);
            // insert() tells whether the id was new, so the second row with an id is reported, not
            // the first. In achieve_dic the later row would replace the earlier.
            if (!ids.insert(row.id).second) report.Wrong("table/achievements", at, "There are two achievements " + id);
            if (row.unlock_condis.empty())
                report.Wrong("table/achievements", at, "Achievement " + id + " asks for nothing, and is never reached");
            if (!Content::HasText("ac/name_" + id) || !Content::HasText("ac/desc_" + id))
                report.Wrong("table/achievements", at, "Achievement " + id + " needs a name and a description");
            for (const AwardInfo& award : row.awards)
                if (!ResourcesUtil::Load(award.award_obj)) report.Wrong("table/achievements", at, award.award_obj + " is no item");
            ++at;
        }
    });
