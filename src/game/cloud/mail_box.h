// Mails to the player, some with gifts.
#pragma once

#include "game/data/pickable_info.h"
#include "game/foundation/heroes_and_pets.h"

struct AchievementInfo;

enum class EmailType { System, SystemAward, AchievementAward, MaintenaceAward };

struct BaseEmail {
    EmailType emailType{};
    std::string title, sender, details;
    std::string award;  // the gift, enciphered
    bool isAwarded = false, isRead = false;
    std::int64_t gengerateTime = 0, originGenerateTime = 0, remainTime = 0;
    std::int32_t uid = 0;

    static BaseEmail CreatBaseEmail(const AchievementInfo&) { return UNBUILT("mails"), BaseEmail(); }
    static BaseEmail CreatBaseEmail(const std::string& title, const std::string& detail, const OrderedMap<std::string, int>&) {
        UNBUILT("gifts in mails");
        BaseEmail mail;
        mail.title = title;
        mail.details = detail;
        return mail;
    }
    static void TryFixAchievementInfoTokenTicketEmail(const std::vector<int>&) { UNBUILT("gifts in mails"); }
};

struct GiftPackage {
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

class MailBoxManager {
public:
    Event<void(BaseEmail)> GetAwardCallback;  // its gift has been taken

    static MailBoxManager& Instance() {
        static MailBoxManager instance;
        return instance;
    }
    void Update() {}
    void AddEmail(BaseEmail) { UNBUILT("the mail box"); }
    void TryAddRemoteEmail(const std::vector<std::pair<BaseEmail, std::int64_t>>&) { UNBUILT("the mail box"); }
};
