// The names of all lists that the whole game shares, as content and saved games write them.
#include "game/foundation/content/channels.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/game.h"

// As VALUES, but the compiler refuses a list that forgets one: saved games and content would hold its bare number.
#define EVERY_VALUE(...) \
    VALUES(__VA_ARGS__)  \
    switch (Self any{}; any) { ENGINE_EACH(CASE_OF_VALUE, __VA_ARGS__) break; }
// The same for one whose last entry only counts the others.
#define EVERY_VALUE_BUT(count, ...)                                      \
    VALUES(__VA_ARGS__)                                                  \
    switch (Self any{}; any) {                                           \
        case Self::count: ENGINE_EACH(CASE_OF_VALUE, __VA_ARGS__) break; \
    }
// Makes one label for each listed name. The switch does nothing when it runs; it is there for its
// labels. Having no default, it lets the compiler notice an enumerator without a label, while a
// name listed twice or missing from the enum doesn't compile at all.
#define CASE_OF_VALUE(name) case Self::name:

// Count is given apart: it gets a label, so the switch is complete, but isn't among the names
// passed to VALUES. NameUtil compares these names with the hero in a skin's key, in any letter
// case.
ENUM(emHero) {
    EVERY_VALUE_BUT(Count, Knight, Ranger, Mage, Assassin, Alchemist, Engineer, Vampire, Paladin, Elves, Werewolf, Priest, Druid, Robot,
                    Viking, Necromancer);
}
ENUM(emPet) { EVERY_VALUE(Cat, Dog, Pig, Slime, Robot, Panda, Rabbit, CanPig, Tap, Bean, Pigeon, Owl, Seal, Bug, Bat); }
// ModeMax plays the part that Count has in other lists.
ENUM(emGameMode) { EVERY_VALUE_BUT(ModeMax, Normal, BossRush, Defence, Endless, RacingCar, Soccer, Sandbox); }
ENUM(emGameProperties) {
    EVERY_VALUE(Badass, MultiGame);
    // Marks the values as flags that can be combined, so Badass and MultiGame may both be set. No
    // other list here does this.
    with.flags = true;
}
ENUM(emLevelScene) { EVERY_VALUE(None, Forest, Ice, Ruins, Castle, Graveyard, Halloween, Alien, Volcano); }
ENUM(emRoomDoorDir) { EVERY_VALUE(none, n, s, w, e); }
ENUM(emPassGameLevel) { EVERY_VALUE(Not, Normal, Badass, Bossrush, BossrushBadass); }
ENUM(emMagicStone) { EVERY_VALUE_BUT(Count, Green, Blue, Purple, Red, Black, Orange); }
// All is listed like the other channels, so it is a name that can be written, not a count.
ENUM(emChannel) {
    EVERY_VALUE(None, OPPO, VIVO, HuaWei, Lenovo, JinLi, MeiZu, CoolPad, IQiYi, Gourd, KuaiShou, Xiao7, KuaiKan, LianYun001, GamePop,
                LianYunCPS, Pellmar, LianYun233, Bazaar, HuaWeiOutseas, All);
}
// None is a value with a name, and only Count is left out. Names must be spelt exactly as the
// enumerators are, MasterThough too, since each becomes Self::name.
ENUM(emBuff) {
    EVERY_VALUE_BUT(Count, None, MasterSwordRebound, MasterLaser, MasterShotgun, MasterThough, MasterHold, ShieldBlue, ShieldSting,
                    ShieldGas, ShieldFire, ExpertShop, VampireHp, ExpertPot, VampireEnergy, ExpertForce, ExpertGem, MaxHp, ExpertPet,
                    ShieldBlast, ExpertBoxPot, MasterAccurate, SkillCd, ExpertStatus, ShieldIce, MasterReflection, MasterWeapon,
                    MasterElementCritic, MasterStaff, MaxArmor, MasterSwordRange, MaxEnergy, MasterContinuous, MasterSpeedAtk);
}
// The entries ending in Begin and End are enumerators as well, so they have to be listed with the
// factors between them or the switch would miss them.
ENUM(emBattleFactor) {
    EVERY_VALUE(ChallengeBegin, EnemyDoubleHp, Intensive, ExEnemy, FastEnemyBullet, AggressiveEnemy, EnemyDefence, FastEnemy, HardShield,
                LackHp, LongMap, MelleWeaken, DoubleBoss, ChallengeEnd, EasyChallengeBegin, LessBuff, LessChoice, BadLuck, DoubleCd,
                AllAlone, Inflation, EnemyBuffImmune, LackEnergy, OneWeapon, EasyChallengeEnd, MiddleBegin, MelleOnly, SlowShooter,
                FastShooter, DoubleCritic, Huge, Tiny, ReforgeWeapon, RandomCharactor, MiddleEnd, BenefitBegin, MultiStatue, GoodLuck,
                GainWeapon, MoreBuff, InfiniteEnergy, HalfCd, MoreChoice, RebornTwice, Tenacious, Cruel, FullHouse, BenefitEnd);
}
// BluePrint has a capital P here, unlike Blueprint in emTokenTicket; each must match its own enum.
ENUM(emItemType) { EVERY_VALUE(None, Seed, BluePrint, Material, TokenTicket); }
ENUM(emBluePrintStatus) { EVERY_VALUE(None, Got, Researched); }
// GetTokenTicketName searches these names, in any letter case, for the second part of a ticket:
// "weapon" finds Weapon. A new kind also needs a word in that method's array, which is indexed by
// the value.
ENUM(emTokenTicket) { EVERY_VALUE(None, Weapon, Material, Seed, Blueprint, Equipment, Skin); }
ENUM(emRoomObject) { EVERY_VALUE(Chest, Safe, Book, Planet, CatFood); }
ENUM(emRoomDecorate) { EVERY_VALUE(Common, Halloween, Christmas, ChineseNewYear, Easter); }
ENUM(emRoomDecorateItem) {
    EVERY_VALUE(ObjectSafe, ObjectBooks, PetFood, ObjectPlant, ItemTrashCan, ItemEggMachine, ObjectMagicWell, ObjectMysteriouStatue,
                ObjectDrinkSeller, ObjectFishBowl);
}

// Hold and Token are names in emWeaponTag too. They don't clash, because Self is the enum of the
// list at hand.
ENUM(emWeaponType) {
    EVERY_VALUE(Default, Gun, ShotGun, Sword, Axe, Spear, Bow, Staff, Laser, ShortLaser, Hold, Strange, Rocket, Throw, Pistol, Rifle,
                Token);
}
// Not marked as flags, unlike emGameProperties, so a value stands for one tag and not for a set of
// them.
ENUM(emWeaponTag) {
    EVERY_VALUE(Default, ThermalWeapon, ColdWeapon, Energy, Magic, Food, Daily, Melle, Multiple, Continuous, Hold, Lasting, CoolDown,
                ExplodeBullet, CreatePetBullet, ArrowBullet, LaserBullet, MissleBullet, ElementBullet, ThrowSelfBullet, MagicBullet,
                Upgradable, FusionOnly, NotOccupied, CellerInvisible, InitWeapon, Token);
}
// There is no entry for "none" here: Set, Add and Multiply are the only names written for this
// enum.
ENUM(emChangeValueType) { EVERY_VALUE(Set, Add, Multiply); }
