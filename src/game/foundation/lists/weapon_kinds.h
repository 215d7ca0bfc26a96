// Kinds and tags of weapons.
#pragma once

#include <climits>

enum class emWeaponType {
    Default,
    Gun,
    ShotGun,
    Sword,
    Axe,
    Spear,
    Bow,
    Staff,
    Laser,
    ShortLaser,
    Hold,
    Strange,
    Rocket,
    Throw,
    Pistol,
    Rifle,
    Token,  // fills the hand without being seen; is never dropped and takes no place on the back
};

enum class emWeaponTag {
    Default = 0,
    ThermalWeapon = 1,
    ColdWeapon = 2,
    Energy = 3,
    Magic = 4,
    Food = 5,
    Daily = 6,
    Melle = 101,
    Multiple = 102,
    Continuous = 103,
    Hold = 104,
    Lasting = 105,
    CoolDown = 106,
    ExplodeBullet = 201,
    CreatePetBullet = 202,
    ArrowBullet = 203,
    LaserBullet = 204,
    MissleBullet = 205,
    ElementBullet = 206,
    ThrowSelfBullet = 207,
    MagicBullet = 208,
    Upgradable = 301,
    FusionOnly = 302,
    NotOccupied = 303,  // on the back it takes no place
    CellerInvisible = 304,
    InitWeapon = 305,
    Token = INT_MIN,
};

enum class emChangeValueType { Set, Add, Multiply };
