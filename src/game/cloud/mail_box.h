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
    std::optional<std::string> GiftName;
    int RewardGem = 0;
    bool HasRebornCard = false, IsLockPlant1 = false, IsLockPlant2 = false, IsLockPlant3 = false, IsLockPlant4 = false;
    int ExperienceTicket = 0;
    std::vector<emHero> HeroUnLock;
    OrderedMap<std::string, emHero> HeroSkinUnLock;  // "skin_3"
    OrderedMap<emHero, int> HeroLevelUnLock, HeroSkillUnLock;
    std::vector<emPet> PetUnLock;
    std::vector<PickableInfo> Pickables;
    std::vector<std::string> AwardWeaponList;

    static GiftPackage CreateFullGiftPackage() { return {}; }
    static GiftPackage CreateGiftPackage() { return {}; }
    void ClearData();  // its lists; numbers, marks and the name stay
};

struct BaseEmail {
    EmailType emailType{};
    // A text that is missing is written as null, an empty one as "": the digest of the server's mails tells them apart.
    std::optional<std::string> title, sender, details;
    std::optional<std::string> award;  // the gift, enciphered
    bool isAwarded = false, isRead = false;
    std::int64_t gengerateTime = 0, originGenerateTime = 0, remainTime = 0;  // in steps of 100 ns; 0 remains for ever
    std::int32_t uid = 0;                                                    // an achievement's, or the mail's own

    // Not stored.
    std::shared_ptr<const GiftPackage> opened;
    bool of_later_version = false;  // its gift

    static std::shared_ptr<BaseEmail> CreatBaseEmail(const AchievementInfo& row);
    static std::shared_ptr<BaseEmail> CreatBaseEmail(const std::string& title, const std::string& detail,
                                                     const OrderedMap<std::string, int>& gift);  // items by name
    static void TryFixAchievementInfoTokenTicketEmail(const std::vector<int>& ids);              // their gifts, as the table has them now

    static std::string GetSerlizeArray(const std::vector<std::shared_ptr<BaseEmail>>& mails);  // as JSON; nothing for none
    static std::vector<std::shared_ptr<BaseEmail>> DeSerlize(const std::string& json);

    bool HasAward() const { return award && !award->empty(); }
    std::int64_t TimeLeft() const;  // 0: it has expired. Only for those that can.
    bool Expires() const { return !isAwarded && remainTime > 0; }
};
using Mail = std::shared_ptr<BaseEmail>;
using Mails = std::vector<Mail>;

class MailBoxManager {
public:
    Event<void(Mail)> AddEmailCallback, RemoveEmailCallback, GetAwardCallback, SetReadCallback;
    Event<void(Mails)> RefleshAllEmail, AddEmailsCallback, RemoveEmailsCallback, GetAwardsCallback, SetReadsCallback;
    bool needSolveConfigEmail = false;  // the file server's mail folder has just been fetched

    static MailBoxManager& Instance();
    static Mails& AlreadyGetEmails();        // in the box, the oldest first
    static Mails& AlreadyGetRemoteEmails();  // all that ever came from the server: none comes twice

    void AddEmail(Mail mail);
    void AddEmail(Mails mails);  // they keep the dates that they have
    void RemoveEmail(Mail mail);
    void RemoveEmail(Mails mails);
    void GetAward(Mail mail, std::function<void()> callback = {});
    void GetAward(Mails mails);
    void SetAwardByType_ID(EmailType type, int id);  // its gift was handed over elsewhere
    void SetRead(Mail mail);
    void SetRead(Mails mails);
    static std::shared_ptr<const GiftPackage> GetGiftPackage(const Mail& mail);  // none if it holds none, or one that can't be read
    static bool WaitsForUpdate(const Mail& mail);  // its gift holds something that only a later version knows, and stays till then

    void TryAddRemoteEmail(const std::vector<std::pair<Mail, std::int64_t>>& mails);  // each with the moment from which it may come
    void Update();

private:
    MailBoxManager();
    std::vector<std::pair<Mail, std::int64_t>> tempRemoteEmail;
};
