#include "game/cloud/mail_box.h"

ENUM(EmailType) { VALUES(System, SystemAward, AchievementAward, MaintenaceAward); }
RECORD(BaseEmail) {
    FIELDS(emailType, title, sender, details, award, isAwarded, isRead, gengerateTime, originGenerateTime, remainTime, uid);
}
RECORD(GiftPackage) {
    FIELDS(RewardGem, HasRebornCard, IsLockPlant1, IsLockPlant2, IsLockPlant3, IsLockPlant4, ExperienceTicket, HeroUnLock, HeroSkinUnLock,
           HeroLevelUnLock, HeroSkillUnLock, PetUnLock, Pickables, AwardWeaponList);
}
