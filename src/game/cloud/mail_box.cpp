/*
 * Builds mails, keeps them in the statistics' lists and turns their enciphered gifts into rewards.
 * A gift is a GiftPackage written as JSON and enciphered with the build's key; GetGiftPackage
 * undoes both and keeps a readable result in the mail. Adding, removing, reading and claiming
 * follow one order: change the list or the mail, tell the listeners, save the statistics. Mails
 * from the server wait in tempRemoteEmail until Update compares their release with the network's
 * time, skips those whose uid is known and hands the rest to AddEmail.
 */
#include "game/cloud/mail_box.h"

#include <algorithm>

#include "engine/core/unknown_name.h"
#include "game/account/net_time.h"
#include "game/cloud/mail_fetch.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/data/tables/rewards.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/util/log_util.h"
#include "game/workshop/gifts.h"

ENUM(EmailType) { VALUES(System, SystemAward, AchievementAward, MaintenaceAward); }
ENUM(GiftPackageType) {
    VALUES(UnKnown, NewPlayerGiftPackage, OldPlayerGiftPackage, DailyGiftPackage, MonthGiftPackage, YearGiftPackage, HolidayGiftPackage,
           CompensateGiftPackage, ChannelGiftPackage, TolvaneGiftPackage, EncourageGiftPackage, Count);
}
RECORD(BaseEmail) {
    FIELDS(emailType, title, sender, details, award, isAwarded, isRead, gengerateTime, originGenerateTime, remainTime, uid);
}
RECORD(GiftPackage) {
    FIELDS(packageType, GiftName, RewardGem, HasRebornCard, IsLockPlant1, IsLockPlant2, IsLockPlant3, IsLockPlant4, ExperienceTicket,
           HeroUnLock, HeroSkinUnLock, HeroLevelUnLock, HeroSkillUnLock, PetUnLock, Pickables, AwardWeaponList);
}

namespace {

// In steps of 100 ns, of which 10,000,000 make a second.
constexpr std::int64_t second = 10'000'000;
constexpr const char *achievementColorRichTextFormat = "<color=#FF3838>{0}</color>",
                     *guildColorRichTextFormat = "<color=#ff9f1a>{0}</color>";

std::string decryptCode() { return BuildSettings::Text("mail_award_key"); }
std::string TheGuild() { return Format(guildColorRichTextFormat, {ScriptLocalization::Get("mailbox/guild")}); }

// Goes by the device's clock and counts from the default DateTime, while Update goes by the
// network's time and counts from Unix zero. Don't compare the one with the other.
std::int64_t LocalTicks() { return (DateTime::Now().Seconds() - DateTime{}.Seconds()) * second; }

// The first test that fits decides, so their order matters: "material_seed" becomes a material,
// since that prefix is tried before the ending "seed". A name that fits nowhere is logged and left
// out, and the rest of the gift stays.
void Put(GiftPackage& gift, const std::string& name, int count) {
    const auto item = [&](emItemType type) { gift.Pickables.push_back({type, name, count}); };
    if (name.starts_with("blueprint_"))
        item(emItemType::BluePrint);
    else if (name.starts_with("material_"))
        item(emItemType::Material);
    else if (name.ends_with("seed"))
        item(emItemType::Seed);
    else if (name.starts_with("token_"))
        item(emItemType::TokenTicket);
    else if (name.starts_with("pet")) {
        // "pet_x" looks up "x". Without an underscore find gives npos, npos + 1 wraps round to 0,
        // and the whole name is looked up.
        if (const auto pet = ValueOf<emPet>(name.substr(name.find('_') + 1)))
            gift.PetUnLock.push_back(*pet);
        else
            LogError(name + " is no pet, and can't be given");
    } else if (name.starts_with("weapon_"))
        gift.AwardWeaponList.push_back(name);
    else
        LogError("未知的成就奖励物品：" + name);
}

// GetGiftPackage takes the same two steps backwards with the same key, so change both together.
std::string Seal(const GiftPackage& gift) { return CryptUtil::EncryptDES(JsonUtil::ToJson(gift), decryptCode()); }
std::optional<std::string> GiftOf(const AchievementInfo& row) {
    if (row.awards.empty()) return {};
    GiftPackage gift;
    for (const AwardInfo& award : row.awards) Put(gift, award.award_obj, award.num);
    return Seal(gift);
}

// Enumerators are missed when the gift is read; these go by text or number.
bool IsKnown(const IRewardable& reward) {
    if (const auto* weapon = dynamic_cast<const WeaponRewardInfo*>(&reward)) return bool(ResourcesUtil::Load(weapon->weaponName));
    const auto* gift = dynamic_cast<const HeroReward*>(&reward);
    if (!gift) return true;
    const std::vector<RGCharacterInfo>& heroes = RGSaveManager::Inst()->char_list;
    // The cast makes a negative number huge, so this one test guards both ends of the list.
    if (std::size_t(gift->hero) >= heroes.size()) return false;
    const RGCharacterInfo& hero = heroes[std::size_t(gift->hero)];
    const auto* skin = dynamic_cast<const SkinRewardInfo*>(gift);
    const auto* skill = dynamic_cast<const HeroSkillRewardInfo*>(gift);
    // Indices count from 0: with three skins, 2 is known and 3 isn't. A reward that is neither
    // skin nor skill needs no more than a hero in the list.
    return skin ? skin->skinIndex < int(hero.skin_list.size()) : !skill || skill->skillIndex < hero.skillCount;
}

void Detail(const std::string& text) {
    if (LogUtil::Detailed()) LogUtil::Log(text);
}

}  // namespace

// --- Mails ---

void GiftPackage::ClearData() {
    HeroUnLock.clear(), PetUnLock.clear(), Pickables.clear(), AwardWeaponList.clear();
    HeroSkinUnLock.clear(), HeroLevelUnLock.clear(), HeroSkillUnLock.clear();
}

std::string BaseEmail::GetSerlizeArray(const Mails& mails) { return mails.empty() ? "" : JsonUtil::ToJson(mails); }
// Empty text, which GetSerlizeArray writes for no mails, gives an empty list, and so does JSON
// that yields no object.
Mails BaseEmail::DeSerlize(const std::string& json) {
    const std::shared_ptr<Mails> mails = json.empty() ? nullptr : JsonUtil::ParseJson<Mails>(json);
    return mails ? *mails : Mails();
}

// The uid is the achievement's id, by which SetAwardByType_ID and
// TryFixAchievementInfoTokenTicketEmail find the mail again. It isn't in the box yet and has no
// date; AddEmail sees to both.
Mail BaseEmail::CreatBaseEmail(const AchievementInfo& row) {
    const auto mail = std::make_shared<BaseEmail>();
    const std::string name = Format(achievementColorRichTextFormat, {row.GetLocalizedName()});
    const std::string title = ScriptLocalization::Get("mailbox/achiv_content_no_reward");
    // Fills {2} of the details, so it brings its own line break and vanishes whole when there is
    // nothing to claim.
    const std::string claim =
        row.awards.empty() ? "" : "\n" + ScriptLocalization::Get("mailbox/GetAchievementAward", "快去领取你的成就奖励吧!");
    mail->emailType = EmailType::AchievementAward;
    mail->uid = row.id;
    mail->title = title.empty() ? row.GetLocalizedName() : Format(title, {name});
    mail->sender = TheGuild();
    mail->details = Format(ScriptLocalization::Get("mailbox/AchievementHeader", "亲爱的冒险者,恭喜你达成了成就{0}:{1}{2}\n达成时间:{3}"),
                           {name, row.GetLocalizedDesc(), claim, DateTime::Now().ToText("%Y/%m/%d %H:%M:%S")});
    mail->award = GiftOf(row);
    return mail;
}

Mail BaseEmail::CreatBaseEmail(const std::string& title, const std::string& detail, const OrderedMap<std::string, int>& items) {
    const auto mail = std::make_shared<BaseEmail>();
    mail->title = title;
    mail->details = detail;
    mail->sender = TheGuild();
    mail->uid = Random::Range(90000, 900000);
    // Without items the award stays unset, so HasAward is false and nothing is deciphered later.
    if (items.empty()) return mail;
    GiftPackage gift;
    for (const auto& [name, count] : items) Put(gift, name, count);
    mail->award = Seal(gift);
    return mail;
}

void BaseEmail::TryFixAchievementInfoTokenTicketEmail(const std::vector<int>& ids) {
    for (const Mail& mail : MailBoxManager::AlreadyGetEmails()) {
        if (mail->emailType != EmailType::AchievementAward || mail->isAwarded) continue;
        const AchievementInfo* row =
            std::find(ids.begin(), ids.end(), mail->uid) == ids.end() ? nullptr : AchieveInfos::info().GetAchievementInfoById(mail->uid);
        if (!row) continue;
        // Sealed anew from the table's row; if that row has no awards now, the mail holds no gift
        // any more.
        mail->award = GiftOf(*row);
        // GetGiftPackage returns an opened gift without looking at award, so the old one would
        // still be handed out if it stayed here.
        mail->opened = nullptr;
    }
    StatisticData::Save();
}

// A mail with one day to live that was dated 6 hours ago has 18 hours left; after 30 hours the
// difference is negative and becomes 0. A mail that stays for ever gives 0 as well, so ask Expires
// first.
std::int64_t BaseEmail::TimeLeft() const { return std::max<std::int64_t>(remainTime - (LocalTicks() - gengerateTime), 0); }

// --- The box ---

MailBoxManager::MailBoxManager() {
    // Both callbacks lead to OnEmailGetAward, so the achievements hear of a claim whether mails
    // are taken singly or together.
    GetAwardCallback.Add([](Mail mail) { AchieveInfos::info().OnEmailGetAward(*mail); });
    GetAwardsCallback.Add([](Mails mails) {
        for (const Mail& mail : mails) AchieveInfos::info().OnEmailGetAward(*mail);
    });
}
MailBoxManager& MailBoxManager::Instance() {
    static MailBoxManager box;
    return box;
}
Mails& MailBoxManager::AlreadyGetEmails() { return StatisticData::data().alreadyGetEmails; }
Mails& MailBoxManager::AlreadyGetRemoteEmails() { return StatisticData::data().alreadyGetRemoteEmails; }

void MailBoxManager::AddEmail(Mail mail) {
    Detail("添加邮件" + mail->title.value_or(""));
    // TimeLeft counts from this moment, so a mail's time starts when it enters the box.
    mail->gengerateTime = LocalTicks();
    AlreadyGetEmails().push_back(mail);
    AddEmailCallback(mail);
    StatisticData::Save();
}
void MailBoxManager::AddEmail(Mails mails) {
    AlreadyGetEmails().insert(AlreadyGetEmails().end(), mails.begin(), mails.end());
    AddEmailsCallback(mails);
    StatisticData::Save();
}

void MailBoxManager::RemoveEmail(Mail mail) {
    // Compares pointers, not uids: pass the very object that lies in the box, as an equal copy
    // would remove nothing.
    std::erase(AlreadyGetEmails(), mail);
    RemoveEmailCallback(mail);
    StatisticData::Save();
}
void MailBoxManager::RemoveEmail(Mails mails) {
    for (const Mail& mail : mails) std::erase(AlreadyGetEmails(), mail);
    RemoveEmailsCallback(mails);
    StatisticData::Save();
}

using Rewards = std::vector<std::shared_ptr<IRewardable>>;

// What the letter holds, which counts as taken from now on.
static Rewards Unpack(const Mail& mail) {
    // The mark is set before the gift is opened, so a second call for the same mail gives nothing.
    // A mail without a gift is marked, too.
    if (std::exchange(mail->isAwarded, true)) return {};
    const std::shared_ptr<const GiftPackage> gift = MailBoxManager::GetGiftPackage(mail);
    return gift ? AwardManager::GetRewardables(*gift) : Rewards();
}
// The gems of several letters are one gift, and so is whatever else they share.
static void AddTo(Rewards& all, const std::shared_ptr<IRewardable>& gift) {
    // Items of one name add up: 2 and 3 of the same material become one gift of 5. Blueprints and
    // rewards that are no PickableInfo stay separate entries.
    if (const auto* item = dynamic_cast<PickableInfo*>(gift.get()); item && item->itemType != emItemType::BluePrint)
        for (const std::shared_ptr<IRewardable>& other : all)
            if (auto* same = dynamic_cast<PickableInfo*>(other.get()); same && same->name == item->name) {
                same->count += item->count;
                return;
            }
    all.push_back(gift);
}

void MailBoxManager::GetAward(Mail mail, std::function<void()> callback) {
    // Leaves the mail unmarked and the listeners untold, so it can be claimed after an update. The
    // callback travels with the gifts, so it isn't called here, nor for a mail that holds none.
    if (WaitsForUpdate(mail)) return;
    const Rewards gifts = Unpack(mail);
    if (!gifts.empty()) Gifts::Give(gifts, std::move(callback));
    GetAwardCallback(mail);
    StatisticData::Save();
}
void MailBoxManager::GetAward(Mails mails) {
    // The list is this method's own copy, so the waiting mails drop out of the claim but stay in
    // the box, and the listeners hear of the claimed ones alone.
    std::erase_if(mails, WaitsForUpdate);
    Rewards gifts;
    for (const Mail& mail : mails)
        for (const std::shared_ptr<IRewardable>& gift : Unpack(mail)) AddTo(gifts, gift);
    if (!gifts.empty()) Gifts::Give(gifts, {});
    GetAwardsCallback(mails);
    StatisticData::Save();
}
void MailBoxManager::SetAwardByType_ID(EmailType type, int id) {
    // Walks over a copy, because a listener that adds or removes mails would invalidate iterators
    // into the box itself.
    for (const Mail& mail : Mails(AlreadyGetEmails())) {
        if (mail->emailType != type || mail->uid != id) continue;
        mail->isAwarded = true;
        GetAwardCallback(mail);
    }
}

void MailBoxManager::SetRead(Mail mail) {
    mail->isRead = true;
    SetReadCallback(mail);
    StatisticData::Save();
}
void MailBoxManager::SetRead(Mails mails) {
    for (const Mail& mail : mails) mail->isRead = true;
    SetReadsCallback(mails);
    StatisticData::Save();
}

std::shared_ptr<const GiftPackage> MailBoxManager::GetGiftPackage(const Mail& mail) {
    // Already opened, or nothing to open: in the second case this returns null.
    if (mail->opened || !mail->HasAward()) return mail->opened;
    try {
        const std::shared_ptr<GiftPackage> gift = JsonUtil::ParseJson<GiftPackage>(CryptUtil::DecryptDES(*mail->award, decryptCode()));
        // Parsing can succeed and the gift still name a weapon, hero, skin or skill that this
        // version lacks. One such reward holds back the whole gift, so that it isn't handed out in
        // part.
        mail->of_later_version =
            gift && !std::ranges::all_of(AwardManager::GetRewardables(*gift), [](const auto& reward) { return IsKnown(*reward); });
        if (!mail->of_later_version) mail->opened = gift;
    } catch (const UnknownName& name) {
        // The mark isn't stored with the mail, so after a restart the gift is tried afresh by
        // whichever version runs then.
        mail->of_later_version = true;
        Detail(std::string("A letter's gift waits for a later version: ") + name.what());
    } catch (const std::exception&) {
        if (LogUtil::Detailed()) LogUtil::LogError("cannot parse email award to giftPackage");
    }
    return mail->opened;
}

// The order of the tests counts: GetGiftPackage is what sets of_later_version, so it must run
// before that is read.
bool MailBoxManager::WaitsForUpdate(const Mail& mail) { return !mail->isAwarded && !GetGiftPackage(mail) && mail->of_later_version; }

// --- From the server ---

void MailBoxManager::TryAddRemoteEmail(const std::vector<std::pair<Mail, std::int64_t>>& mails) {
    tempRemoteEmail.insert(tempRemoteEmail.end(), mails.begin(), mails.end());
}

// One that isn't due yet is offered again with the next settings.
void MailBoxManager::Update() {
    // Comes before the check for an empty queue, so that whatever it queues is handled in this
    // same call. The flag is cleared first, so a file that fails isn't read again at each Update.
    if (std::exchange(needSolveConfigEmail, false)) MailBoxUtil::ReadFetchedMails();
    if (tempRemoteEmail.empty()) return;
    const std::int64_t now = (NetTime::Time().Seconds() - DateTime::FromUnix(0).Seconds()) * second;
    // The queue is emptied before the loop, so mails that a listener queues meanwhile wait for the
    // next call instead of disturbing this one.
    for (const auto& [mail, release] : std::exchange(tempRemoteEmail, {})) {
        const std::string id = std::to_string(mail->uid);
        Mails& known = AlreadyGetRemoteEmails();
        // A release of 0 or less is due at once. The days in the log are whole ones, rounded down:
        // 36 hours ahead reads as 1.
        if (release > 0 && now < release)
            Detail(Format("还差{0}天解锁邮件", {std::to_string((release - now) / (86400 * second))}));
        else if (std::any_of(known.begin(), known.end(), [&](const Mail& one) { return one->uid == mail->uid; }))
            Detail(Format("曾经领取过uid为{0}的邮件", {id}));
        else {
            // Noted before AddEmail, whose save then writes both lists together. The note outlives
            // the mail's deletion, which keeps the same uid from coming back.
            known.push_back(mail);
            Detail(Format("添加远端uid为{0}的邮件", {id}));
            AddEmail(mail);
        }
    }
}
