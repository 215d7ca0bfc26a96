// Mails to the player, some with gifts. They lie in the box of the hero room, and in the statistics' file, until they are deleted.
#pragma once

#include "game/data/tables/pickable_info.h"
#include "game/foundation/lists/heroes_and_pets.h"

struct AchievementInfo;

enum class EmailType { System, SystemAward, AchievementAward, MaintenaceAward };

enum class GiftPackageType {  // a label
    UnKnown,
    NewPlayerGiftPackage,
    OldPlayerGiftPackage,
    DailyGiftPackage,
    MonthGiftPackage,
    YearGiftPackage,
    HolidayGiftPackage,
    CompensateGiftPackage,
    ChannelGiftPackage,
    TolvaneGiftPackage,
    EncourageGiftPackage,
    Count,
};

struct GiftPackage {
    GiftPackageType packageType{};
    std::string GiftName;
    int RewardGem = 0;
    bool HasRebornCard = false, IsLockPlant1 = false, IsLockPlant2 = false, IsLockPlant3 = false, IsLockPlant4 = false;
    int ExperienceTicket = 0;
    std::vector<emHero> HeroUnLock;
    OrderedMap<std::string, emHero> HeroSkinUnLock;  // "skin_3"
    OrderedMap<emHero, int> HeroLevelUnLock, HeroSkillUnLock;
    std::vector<emPet> PetUnLock;
    std::vector<PickableInfo> Pickables;
    std::vector<std::string> AwardWeaponList;
};

struct BaseEmail {
    EmailType emailType{};
    std::string title, sender, details;
    std::string award;  // the gift, enciphered; empty: none
    bool isAwarded = false, isRead = false;
    std::int64_t gengerateTime = 0, originGenerateTime = 0, remainTime = 0;  // in steps of 100 ns; 0 remains for ever
    std::int32_t uid = 0;                                                    // an achievement's, or the mail's own

    std::shared_ptr<const GiftPackage> opened;  // not stored

    static std::shared_ptr<BaseEmail> CreatBaseEmail(const AchievementInfo& row);
    static std::shared_ptr<BaseEmail> CreatBaseEmail(const std::string& title, const std::string& detail,
                                                     const OrderedMap<std::string, int>& gift);  // items by name
    static void TryFixAchievementInfoTokenTicketEmail(const std::vector<int>& ids);              // their gifts, as the table has them now

    std::int64_t TimeLeft() const;  // 0: it has expired. Only for those that can.
    bool Expires() const { return !isAwarded && remainTime > 0; }
};
using Mail = std::shared_ptr<BaseEmail>;
using Mails = std::vector<Mail>;

class MailBoxManager {
public:
    Event<void(Mail)> AddEmailCallback, RemoveEmailCallback, GetAwardCallback, SetReadCallback;
    Event<void(Mails)> RefleshAllEmail, RemoveEmailsCallback, GetAwardsCallback, SetReadsCallback;

    static MailBoxManager& Instance();
    static Mails& AlreadyGetEmails();        // in the box, the oldest first
    static Mails& AlreadyGetRemoteEmails();  // all that ever came from the server: none comes twice

    void AddEmail(Mail mail);
    void RemoveEmail(Mail mail);
    void RemoveEmail(Mails mails);
    void GetAward(Mail mail, std::function<void()> callback = {});
    void GetAward(Mails mails);
    void SetAwardByType_ID(EmailType type, int id);  // its gift was handed over elsewhere
    void SetRead(Mail mail);
    void SetRead(Mails mails);
    static std::shared_ptr<const GiftPackage> GetGiftPackage(const Mail& mail);  // none if it holds none, or a broken one

    void TryAddRemoteEmail(const std::vector<std::pair<Mail, std::int64_t>>& mails);  // each with the moment from which it may come
    void Update();

private:
    std::vector<std::pair<Mail, std::int64_t>> tempRemoteEmail;
};
