// What a run leaves behind for good. It is written when its statement opens, before any tap, and only once.
#include "game/data/saves/battle_data.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/owned_keys.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/saves/task_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/util/bugly_util.h"
#include "game/foundation/util/date_time.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/screens/run/statement.h"
#include "game/screens/run/statement_owed.h"
#include "game/sdk/analytics.h"
#include "game/weapons/weapon.h"
#include "game/windows/achievement_tips.h"
#include "game/workshop/certificate.h"

using Stored = PlayerSaveData;

static std::string Today() { return DateTime::Now().ToText("%y-%m-%d"); }
// Hours, minutes and seconds without padding: 754 gives 0:12:34.
static std::string CostTime(int seconds) {
    return std::to_string(seconds / 3600) + ":" + std::to_string(seconds % 3600 / 60) + ":" + std::to_string(seconds % 60);
}
// A slot beyond the weapons carried gives an empty name, so callers can ask for three slots
// whatever the hero held.
static std::string WeaponName(int slot) {
    const std::vector<WeaponInBattle>& weapons = BattleData::data().weapons;
    return slot < int(weapons.size()) ? weapons[slot].weaponName : "";
}
// These texts are stored, and RecordBossRush compares with "2" to see whether the harder level was
// won before.
static std::string Hard(bool yes) { return yes ? "2" : "1"; }
// WriteRecords saves the statistics once at its end, after the notes and counts of its steps.
static void Note(const std::string& key, const std::string& text) { StatisticData::data().UpdatePassInfoStr(key, text, false); }
static void CountEvent(const std::string& name) { StatisticData::data().AddEventCount(name, 1, false); }

// Whatever goes wrong in one step must not keep the others from being written.
static bool Step(const char* name, const std::function<void()>& step) {
    try {
        step();
        return true;
    } catch (const std::exception& error) {
        BuglyUtil::ReportException(name, error.what());
        LogError(std::string(name) + ": " + error.what());
        return false;
    }
}

void UIStatement::WriteRecords() {
    // Set back before CheckAchievementUnlock runs, further down, so that tips are counted afresh
    // for this statement.
    UIWindowAchievementTips::count = 0;
    for (const char* seed : {"statue_random_seed", "general_random_seed"}) Stored::SetInt(seed, GameUtil::GenerateRandomSeedNumber());

    // From here on the run is over, and what it earned is owed: all of it in the same frame, so that no moment lies between.
    const BattleData& run = BattleData::data();
    // A sandbox run earns nothing here and leaves a noted run and the saved one untouched.
    if (!run.IsSandbox()) {
        Stored::has_save_date = false;
        // With the note gone the title no longer leads to this run, and its gems can't be written
        // down a second time.
        EndedRun::Forget();
        Owed::Write(Gems(), need_unlock);
    }
    Step("StatementRecords", [&] {
        if (run.IsNormalMode()) {
            // Challenge factors double the level and badass adds 16: level 15 gives 15, with
            // factors 30, and with both 46.
            const int score = level_index * (run.factors.empty() ? 1 : 2) + (run.isBadass() ? 16 : 0);
            Stored::total_indexes += score;
            StatisticData::data().SetMaxLevelIndex(score);
        }
        // Only a won run gets a certificate and a place in the history; progress, below, also
        // counts for a lost one.
        if (is_pass) {
            if (run.IsBossRushMode())
                RecordBossRush();
            else
                RecordNormal();
            AddPassHistory();
        }
        if (HasLevels()) RecordProgress();
    });
    // Feats are judged by the counters that StatisticDatas raises, so they come after it and are
    // left out if it threw: a count could be one short.
    if (Step("StatisticDatas", [this] { StatisticDatas(); })) Step("StatementFeats", [this] { CheckAchievementUnlock(); });
    // Both saves stand outside the steps, so what did succeed is written even when another step
    // failed.
    StatisticData::Save();
    Stored::Save();
}

// Both pass records begin with this. Without a current task nothing is changed or saved; with one,
// it is marked as done but stays the current task.
void UIStatement::ProcessTask() {
    TaskDatas& tasks = TaskDatas::data();
    if (!tasks.currentTask) return;
    tasks.currentTask->isCompleted = true;
    tasks.completedTask = tasks.currentTask;
    TaskDatas::Save();
}

void UIStatement::RecordBossRush() {
    ProcessTask();
    const BattleData& run = BattleData::data();
    using Key = RGGameConst;
    // A text without a number reads as 0, which stands for no time yet.
    const int seconds = int(game_time), fastest = std::atoi(StatisticData::data().GetPassInfoStr(Key::PASS_BOSSRUSH_FAST_TIME).c_str());
    // With 900 noted, 850 replaces it and 950 doesn't. The cost time below is this run's, faster
    // or not.
    if (fastest == 0 || seconds < fastest) Note(Key::PASS_BOSSRUSH_FAST_TIME, std::to_string(seconds));
    Note(Key::PASS_BOSSRUSH_COST_TIME, CostTime(seconds));
    Note(Key::PASS_BOSSRUSH_PASS_TIME, Today());
    Note(Key::PASS_BOSSRUSH_CHAR, std::to_string(run.playerIndex));
    Note(Key::PASS_BOSSRUSH_SKIN, std::to_string(run.skinIndex));
    Note(Key::PASS_BOSSRUSH_W1, WeaponName(0));
    Note(Key::PASS_BOSSRUSH_W2, WeaponName(1));
    Note(Key::PASS_BOSSRUSH_W3, WeaponName(2));
    // The best level is never lowered: after a badass win a normal one leaves "2" here, while the
    // current level below goes back to "1".
    if (StatisticData::data().GetPassInfoStr(Key::PASS_BOSSRUSH_LEVEL) != "2") Note(Key::PASS_BOSSRUSH_LEVEL, Hard(run.isBadass()));
    Note(Key::PASS_BOSSRUSH_CUR_LEVEL, Hard(run.isBadass()));
    ShowCertificate(0);
}

void UIStatement::RecordNormal() {
    ProcessTask();
    const BattleData& run = BattleData::data();
    using Key = RGGameConst;
    // The stone's number is part of the keys, so each stone keeps a certificate of its own.
    const int index = Stored::magic_stone_index;
    const std::string stone = std::to_string(index), level = CertificateKey(index, "level");
    // A first win lifts 0 to 1, and a badass one goes on to 2 in the same call. A later normal win
    // leaves 2 alone.
    if (Stored::GetInt(level) == 0) Stored::SetInt(level, 1);
    if (run.isBadass() && Stored::GetInt(level) == 1) Stored::SetInt(level, 2);
    Stored::SetString(CertificateKey(index, "time"), Today());
    // The name is that of skin 0, whatever was worn; the skin of this run is noted separately
    // below.
    Stored::SetString(CertificateKey(index, "name"), NameUtil::SkinTerm(run.playerIndex, 0));
    Note(Key::PASS_NORMAL_CHAR + stone, std::to_string(run.playerIndex));
    Note(Key::PASS_NORMAL_SKIN + stone, std::to_string(run.skinIndex));
    Note(Key::PASS_NORMAL_CUR_LEVEL + stone, Hard(run.isBadass()));
    // The keys end in w1 to w3. Slots without a weapon are written too, as empty text, or an
    // earlier run's weapon would stay on the certificate.
    for (int slot = 0; slot < 3; ++slot) Stored::SetString(CertificateKey(index, "w" + std::to_string(slot + 1)), WeaponName(slot));
    Note(Key::PASS_NORMAL_COST_TIME + stone, CostTime(int(game_time)));
    ShowCertificate(index);
}

// Boss rush passes 0 and a normal run its stone's number. If the window can't be loaded, only the
// showing is skipped; the notes are made before.
void UIStatement::ShowCertificate(int index) {
    if (const Template window = ResourcesUtil::Load("window_certificate"))
        Clone(window, object())->Get<UIWindowCertificate>()->ShowWindowGet(index, BattleData::data().gameMode, false);
}

void UIStatement::AddPassHistory() {
    const BattleData& run = BattleData::data();
    // The values are matched by position, so a change in the order of PassInfo's fields must be
    // followed here. The weapons are added by the loop below.
    PassInfo won{run.gameMode,
                 run.playerIndex,
                 run.skinIndex,
                 {},
                 run.isBadass(),
                 Today(),
                 GameUtil::GetHourMinSecStr(int(game_time)),
                 Stored::magic_stone_index};
    for (const WeaponInBattle& weapon : run.weapons) won.weapon_list.push_back(weapon.weaponName);
    StatisticData::data().AddNewPassHistory(won);
    Log("add new pass info");
}

void UIStatement::RecordProgress() {
    // The level must be passed, not just met: "level_5" needs a level_index of 6. The stored mark
    // is set first, so the achievement is given only once.
    const auto reached = [&](int level, const StoredInt& once, const char* achievement) {
        if (level_index <= level || once != 0) return;
        once = 1;
        RGGameProcess::Inst()->GetAchievement(achievement);
    };
    reached(5, Stored::achievement_lv1, "level_5");
    reached(10, Stored::achievement_lv2, "level_10");
    reached(15, Stored::achievement_lv3, "level_15");

    if (level_index >= 3) {
        // Only -1 becomes 0; a postman in another state is left as he is.
        if (Stored::show_post_man == -1) Stored::show_post_man = 0;
        // The sign that was stored is kept and only the number changes: at level 7 a stored -4
        // becomes -7, and 4 becomes 7.
        Stored::last_day_index = Stored::last_day_index < 0 ? -level_index : level_index;
    }
    // Below level 1 there is nothing to report, and the index level_index - 1 further down would
    // fall before the list.
    if (level_index < 1) return;
    const BattleData& run = BattleData::data();
    const std::string hero = NameOf(emHero(run.playerIndex));
    FirebaseUtil::LogEvent("use_player", "role_name", hero);
    FirebaseUtil::LogEvent("use_player_skin", "skin_name", hero + "_" + std::to_string(run.skinIndex));
    FirebaseUtil::LogEvent("game_mode", "mode", NameOf(run.gameMode));
    // Levels beyond the end of the list are reported by their number instead of a name.
    FirebaseUtil::LogEvent(run.isBadass() ? "game_over_level_badass" : "game_over_level", "level",
                           level_index <= int(level_list.size()) ? level_list[level_index - 1] : std::to_string(level_index));
}

// --- Counters ---

static std::string ModeName() { return LowerCase(NameOf(BattleData::data().gameMode)); }

// Raises the counters first, because TrackRun and then CheckAchievementUnlock read them with this
// run included.
void UIStatement::StatisticDatas() {
    Log("StatisticPassObject");
    const BattleData& run = BattleData::data();
    CountEvent("game_total");
    CountEvent("game_" + ModeName() + "_total");
    if (is_pass) {
        if (!run.factors.empty()) CountEvent("complete_challenge");
        // A boss rush has two counters of its own, so its wins don't add to "pass" or
        // "pass_badass".
        if (run.IsBossRushMode())
            CountEvent(run.isBadass() ? RGGameConst::PASS_BOSSRUSH_DZT : RGGameConst::PASS_BOSSRUSH_NORMAL);
        else
            CountEvent(run.isBadass() ? "pass_badass" : "pass");
        SavePassLevel();
    }
    // A step inside a step: if the analytics fail, this method still succeeds and the feats are
    // checked all the same.
    Step("StatementAnalytics", [this] { TrackRun(); });
}

void UIStatement::TrackRun() {
    const BattleData& run = BattleData::data();
    const auto count = [](const std::string& name) { return StatisticData::data().GetEventCount(name); };
    const std::string of_mode = "game_" + ModeName() + "_total";
    // Here "pass" means normal wins only, so the total adds both: 3 normal and 2 badass wins are
    // sent as 5, 3 and 2.
    TAUtil::UserSet({{"game_pass_total", count("pass") + count("pass_badass")},
                     {"game_pass_normal_total", count("pass")},
                     {"game_pass_badass_total", count("pass_badass")},
                     {"game_pass_bossrush_total", count(RGGameConst::PASS_BOSSRUSH_NORMAL) + count(RGGameConst::PASS_BOSSRUSH_DZT)},
                     {"game_total", count("game_total")},
                     {of_mode, count(of_mode)}});
    // Sent twice: with these two properties for the common event, then with the rest added for the
    // event of the mode.
    TAUtil::Properties about = {{"game_mode", NameOf(run.gameMode)}, {"hero", NameOf(emHero(run.playerIndex))}};
    TAUtil::Track("game_over_common", about);
    // A defence is measured by its wave, other modes by the level in the battle data.
    about["level_index"] = run.IsDefenceMode() ? defence_mode_wave_idx : run.levelIndex;
    // The time and the kills come from the stored values and are kept from going below 0.
    about["game_time"] = std::max(0., double(float(Stored::game_time)));
    about["coin"] = int(Stored::coin_value);
    about["kill_count"] = std::max(0, int(Stored::kill_count));
    about["badass"] = run.isBadass();
    about["challenge"] = !run.factors.empty();
    TAUtil::Track("game_over_" + ModeName(), about);
}

void UIStatement::SavePassLevel() {
    const BattleData& run = BattleData::data();
    const std::string hero = NameOf(emHero(run.playerIndex)) + std::to_string(run.skinIndex),
                      pet = "pet" + std::to_string(Stored::pet_index);
    Log("HeroName: " + hero + "  PetName: " + pet);
    std::vector<std::string> names;
    // No weapons, or a single slot without a name, counts as a win with none and is recorded under
    // a name of its own.
    if (run.weapons.empty() || (run.weapons.size() == 1 && run.weapons[0].weaponName.empty()))
        names = {RGGameConst::WEAPON_NULL};
    else
        for (const WeaponInBattle& weapon : run.weapons) names.push_back(RGWeapon::WeaponNameNormalized(weapon.weaponName));
    // Hero and skin make one name, so skin 1 and skin 2 of the same hero are counted apart.
    names.push_back(hero);
    names.push_back(pet);
    StatisticData::data().SavePassObjects(run.isBadass() ? emPassGameLevel::Badass : emPassGameLevel::Normal, names);
}

// --- Feats ---

void UIStatement::CheckAchievementUnlock() {
    using Feat = emAchievementType;
    const BattleData& run = BattleData::data();
    // True when CheckUnlock hands something back. The hero is left at -1 where the feat isn't tied
    // to the one who played.
    const auto check = [](Feat feat, std::int64_t number, const std::string& text = {}, int hero = -1) {
        return AchieveInfos::info().CheckUnlock(feat, number, text, emHero(hero)) != nullptr;
    };
    const auto count = [](const std::string& name) { return StatisticData::data().GetEventCount(name); };

    check(Feat::KillCount, DataUtil::GetAllKillCount());
    static constexpr struct {
        Feat feat;
        const char *foe, *mount;
    } mounts[] = {{Feat::UnlockMountPig, "e_boar02", "mboar2"},
                  {Feat::UnlockMountWorm, "e_spider03", "mcristal"},
                  {Feat::UnlockMountSpider, "e_spider01", "mspider"},
                  {Feat::UnlockMountWakeen, "e_worm01", "mvaken"}};
    // Each mount hangs on the kills of one foe, over all runs. When its feat answers, the
    // blueprint is researched at once.
    for (const auto& [feat, foe, mount] : mounts)
        if (check(feat, DataUtil::GetEnemyKillCountById(foe), foe)) ItemData::data().ResearchBlueprint(mount);
    check(Feat::OneGameCoinCount, coins);

    const bool hard = run.isBadass();
    // Whole minutes, cut off: 1199 seconds count as 19.
    const int minutes = int(game_time) / 60;
    if (is_pass && run.IsNormalMode()) {
        check(Feat::PassCount, count("pass") + count("pass_badass"));
        // Weapon feats also ask for boss12_dead; slots without a name are passed over.
        if (run.boss12_dead)
            for (const WeaponInBattle& weapon : run.weapons)
                if (!weapon.weaponName.empty()) check(Feat::SpecialWeaponPass, 0, weapon.weaponName);
        // The harder level has time and count feats of its own, and the count is that level's
        // alone, unlike the sum for PassCount above.
        check(hard ? Feat::TimePass2 : Feat::TimePass1, minutes);
        check(hard ? Feat::PassCount2 : Feat::PassCount1, count(hard ? "pass_badass" : "pass"));
        check(Feat::UnlockC13MasterSkin, run.c13_hurt_hp_count, {}, run.playerIndex);
        // Only the longest boss fight matters, cut to whole seconds: 12.5 and 40.9 give 40.
        // Without any fight it is 0.
        float longest = 0;
        for (const float seconds : run.boss_pass_time_list) longest = std::max(longest, seconds);
        check(Feat::UnlockC14MasterSkin, int(longest), {}, run.playerIndex);
    }
    if (is_pass && run.IsBossRushMode()) {
        if (hard) {
            check(Feat::TimePassBossrushDZT, minutes);
            check(Feat::PassCountBossrushDZT, count(RGGameConst::PASS_BOSSRUSH_DZT));
        } else {
            check(Feat::PassCountBossrush, count(RGGameConst::PASS_BOSSRUSH_NORMAL));
            check(Feat::TimePassBossrush, minutes);
        }
    }
    // Asked for a win in whichever mode, with or without a weapon; the text tells the two cases
    // apart.
    if (is_pass)
        check(hard ? Feat::SpecialWeaponNamePassDZT : Feat::SpecialWeaponNamePass, 0, run.has_weapon ? "weapon_notnull" : "weapon_null");
    // Stands outside the conditions on is_pass, so a lost run has it checked too.
    AchieveInfos::CheckUnlockEagleLover();
    // Needs a won boss rush as the Paladin, with at least one factor and without player_dead set.
    if (is_pass && run.IsBossRushMode() && emHero(run.playerIndex) == emHero::Paladin && !run.factors.empty() && !run.player_dead)
        check(Feat::UnlockC08Skin8, 0, "ku", int(emHero::Paladin));
}
