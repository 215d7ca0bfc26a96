// Brings the data of older versions up to date, step by step.
#include "game/cloud/cloud_save_util.h"
#include "game/cloud/mail_box.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/saves/task_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/util/bugly_util.h"

namespace {

using Stored = PlayerSaveData;

// The bound itself isn't raised. RaiseRoom(1, 2, 8) leaves level 1 alone, makes 3 into 5, and
// stops 7 at 8.
void RaiseRoom(int above, int by, int most) {
    if (Stored::room_level > above) Stored::room_level = std::min(Stored::room_level + by, most);
}

void AddMail(const std::string& title, const std::string& text, const OrderedMap<std::string, int>& gift) {
    MailBoxManager::Instance().AddEmail(BaseEmail::CreatBaseEmail(title, text, gift));
}

void GiveBackResearch() {
    const std::string blueprint = "blueprint_weapon_245";
    ItemData& items = ItemData::data();
    // Whether the blueprint is there is asked first, and the status only for one that exists. One
    // that isn't researched cost nothing yet, so it stays and no mail is sent.
    if (!items.blueprints.contains(blueprint) || items.GetBluePrintStatus(blueprint) != emBluePrintStatus::Researched) return;
    AddMail(ScriptLocalization::Get("mailbox/research_back"),
            Format(ScriptLocalization::Get("mailbox/research_back_desc"), {NameUtil::GetWeaponName("weapon_245")}),
            {{ItemData::GemName, 2000}});
    // The gems in the mail replace the research, so the blueprint goes; left in place, it could be
    // paid back again.
    items.blueprints.erase(blueprint);
    ItemData::Save();
}

// Achievements used to give other things than tickets.
void MakeUpForOldAchievements() {
    StatisticData& done = StatisticData::data();
    AchieveInfos& table = AchieveInfos::info();
    const auto is_ticket = [](const AwardInfo& award) { return award.award_obj.starts_with("token_"); };
    // Each half has its own mark, so one that is done isn't repeated when the other still has to
    // run.
    if (!done.IsEventRecord("ac_email")) {
        OrderedMap<std::string, int> tickets;
        for (const auto& [id, record] : done.achieve_record) {
            // Only achievements whose award was taken count, and a record whose id is no longer in
            // the table is passed over.
            const AchievementInfo* row = record.got_award ? table.GetAchievementInfoById(id) : nullptr;
            if (!row) continue;
            // Tickets of one kind are added up over all achievements: awards of 1 and 2 make a
            // single entry of 3, and everything goes into one mail.
            for (const AwardInfo& award : row->awards)
                if (is_ticket(award)) tickets[award.award_obj] += award.num;
        }
        if (!tickets.empty())
            AddMail(ScriptLocalization::Get("special_email/old_achievement_reward_title"),
                    ScriptLocalization::Get("special_email/old_achievement_reward_detail"), tickets);
        // Marked even if there were no tickets, so an empty result isn't worked out again.
        done.RecordEvent("ac_email", true);
    }
    if (!done.IsEventRecord("ac_email_update")) {
        std::vector<int> ids;
        // Unlike above, this collects every achievement of the table that gives a ticket, whether
        // the player has it or not.
        for (const AchievementInfo& row : table.achievement_Infos)
            if (std::any_of(row.awards.begin(), row.awards.end(), is_ticket)) ids.push_back(row.id);
        BaseEmail::TryFixAchievementInfoTokenTicketEmail(ids);
        done.RecordEvent("ac_email_update", true);
    }
}

// They lay on this device alone, which no cloud save knows.
void TakeInWaitingMechs() {
    const std::string mechs = Stored::GetString("waiting_mechs");
    if (mechs.empty()) return;
    // The names stand in one text with spaces between them; two spaces in a row give an empty
    // piece, which is skipped.
    for (const std::string& mech : Split(mechs, ' '))
        if (!mech.empty()) ItemData::data().forgeWeapons.emplace_back(mech);
    // The items are saved before the text is cleared, so a stop in between leaves the mechs still
    // waiting rather than nowhere.
    ItemData::Save();
    Stored::SetString("waiting_mechs", "");
}

// The version is the one that the data has after the step; run is called for data below it.
struct Step {
    int version;
    void (*run)();
};
// Must stay in rising order, since each step raises last_play_version and one with a lower number
// behind it would be skipped. Data of version 1950 starts with step 2015 and runs through to the
// last.
const Step steps[] = {
    {1820, [] { RaiseRoom(1, 2, 8); }},
    {1840,
     [] {
         Stored::has_save_date = false;
         Stored::last_play_time = 0;
         Stored::last_day_index = -3;
     }},
    {1850, [] {}},
    {1900,
     [] {
         StatisticData::data().CopyFromGame();
         RaiseRoom(5, 1, 9);
     }},
    {1920,
     [] {
         StatisticData::data().CopyAddtionFromGame();
         if (ChannelConfig::Fn4399() || ChannelConfig::Brightline()) StatisticData::data().ResetPassTimes();
     }},
    {1950,
     [] {
         StatisticData::data().CopyAddtionFromGame2();
         StatisticData::data().RestoreWeaponTimes();
         StatisticData::Save();
     }},
    {2015,
     [] {
         // All three go to 0 together, because the balance is worked out from last_gems and
         // var_gems; with gems alone changed, the old sum would come back.
         if (Stored::gems < 0) Stored::gems = 0, Stored::last_gems = 0, Stored::var_gems = 0;
     }},
    {2020,
     [] {
         const std::string ticket = RGGameConst::MAT_TICKET_BOSSRUSH;
         ItemData& items = ItemData::data();
         // What was counted under the name with "(Clone)" is added to the count under the proper
         // name.
         if (items.materials.contains(ticket + "(Clone)")) items.AddMaterial(ticket, items.GetMaterialCount(ticket + "(Clone)"));
     }},
    {2025, [] {}},
    {2030, [] { Stored::last_play_time = 0; }},
    {2050,
     [] {
         if (Stored::room_level == 8) Stored::room_level = 9;
     }},
    {2051,
     [] {
         if (TaskDatas::BoardHangs()) TaskDatas::data().AddDailyTask();
     }},
    {2060,
     [] {
         GiveBackResearch();
         MakeUpForOldAchievements();
     }},
};

}  // namespace

// An exception ends the run: later steps, the waiting mechs and the final Save are left out, but
// the caller goes on. If step 2015 fails, the next call begins with 2020, because 2015 has already
// been noted.
void RGSaveManager::UpdateVersion() {
    try {
        for (const Step& step : steps) {
            if (Stored::last_play_version >= step.version) continue;
            Stored::last_play_version = step.version;  // a step that fails isn't tried again
            step.run();
        }
        // Not one of the steps, so it runs on every call that gets this far, whatever the version.
        TakeInWaitingMechs();
        Log("=== UpdateVersion ===");
        Stored::Save();
    } catch (const std::exception& error) {
        BuglyUtil::ReportException("UpdateVersion", error.what());
        LogError("Older data can't be brought up to version " + std::to_string(Stored::last_play_version) + ": " + error.what());
    }
}
