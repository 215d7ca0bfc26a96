#include "game/foundation/lists/enums.h"

#include "game/game.h"

ENUM(emHero) {
    VALUES(Knight, Ranger, Mage, Assassin, Alchemist, Engineer, Vampire, Paladin, Elves, Werewolf, Priest, Druid, Robot, Viking,
           Necromancer);
}
ENUM(emPet) { VALUES(Cat, Dog, Pig, Slime, Robot, Panda, Rabbit, CanPig, Tap, Bean, Pigeon, Owl, Seal, Bug, Bat); }
ENUM(emGameMode) { VALUES(Normal, BossRush, Defence, Endless, RacingCar, Soccer, Sandbox); }
ENUM(emGameProperties) { FLAG_VALUES(Badass, MultiGame); }
ENUM(emLevelScene) { VALUES(None, Forest, Ice, Ruins, Castle, Graveyard, Halloween, Alien, Volcano); }
ENUM(emRoomDoorDir) { VALUES(none, n, s, w, e); }
ENUM(emPassGameLevel) { VALUES(Not, Normal, Badass, Bossrush, BossrushBadass); }
ENUM(emMagicStone) { VALUES(Green, Blue, Purple, Red, Black, Orange); }
ENUM(emChannel) {
    VALUES(None, OPPO, VIVO, HuaWei, Lenovo, JinLi, MeiZu, CoolPad, IQiYi, Gourd, KuaiShou, Xiao7, KuaiKan, LianYun001, GamePop, LianYunCPS,
           Pellmar, LianYun233, Bazaar, HuaWeiOutseas, All);
}
ENUM(emBuff) {
    VALUES(None, MasterSwordRebound, MasterLaser, MasterShotgun, MasterThough, MasterHold, ShieldBlue, ShieldSting, ShieldGas, ShieldFire,
           ExpertShop, VampireHp, ExpertPot, VampireEnergy, ExpertForce, ExpertGem, MaxHp, ExpertPet, ShieldBlast, ExpertBoxPot,
           MasterAccurate, SkillCd, ExpertStatus, ShieldIce, MasterReflection, MasterWeapon, MasterElementCritic, MasterStaff, MaxArmor,
           MasterSwordRange, MaxEnergy, MasterContinuous, MasterSpeedAtk);
}
ENUM(emBattleFactor) {
    VALUES(ChallengeBegin, EnemyDoubleHp, Intensive, ExEnemy, FastEnemyBullet, AggressiveEnemy, EnemyDefence, FastEnemy, HardShield, LackHp,
           LongMap, MelleWeaken, DoubleBoss, ChallengeEnd, EasyChallengeBegin, LessBuff, LessChoice, BadLuck, DoubleCd, AllAlone, Inflation,
           EnemyBuffImmune, LackEnergy, OneWeapon, EasyChallengeEnd, MiddleBegin, MelleOnly, SlowShooter, FastShooter, DoubleCritic, Huge,
           Tiny, ReforgeWeapon, RandomCharactor, MiddleEnd, BenefitBegin, MultiStatue, GoodLuck, GainWeapon, MoreBuff, InfiniteEnergy,
           HalfCd, MoreChoice, RebornTwice, Tenacious, Cruel, FullHouse, BenefitEnd);
}
ENUM(emItemType) { VALUES(None, Seed, BluePrint, Material, TokenTicket); }
ENUM(emBluePrintStatus) { VALUES(None, Got, Researched); }
ENUM(emTokenTicket) { VALUES(None, Weapon, Material, Seed, Blueprint, Equipment, Skin); }
ENUM(emRoomObject) { VALUES(Chest, Safe, Book, Planet, CatFood); }
ENUM(emRoomDecorate) { VALUES(Common, Halloween, Christmas, ChineseNewYear, Easter); }
ENUM(emRoomDecorateItem) {
    VALUES(ObjectSafe, ObjectBooks, PetFood, ObjectPlant, ItemTrashCan, ItemEggMachine, ObjectMagicWell, ObjectMysteriouStatue,
           ObjectDrinkSeller, ObjectFishBowl);
}

ENUM(emWeaponType) {
    VALUES(Default, Gun, ShotGun, Sword, Axe, Spear, Bow, Staff, Laser, ShortLaser, Hold, Strange, Rocket, Throw, Pistol, Rifle, Token);
}
