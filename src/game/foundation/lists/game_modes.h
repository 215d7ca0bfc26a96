// What kind of run it is, and where it leads.
#pragma once

enum class emGameMode { Normal, BossRush, Defence, Endless, RacingCar, Soccer, Sandbox, ModeMax };

// Flags.
enum class emGameProperties { Badass = 2, MultiGame = 4 };

// A region of the dungeon: its area times ten and its branch.
enum class emLevelScene {
    None = 0,
    Forest = 10,
    Ice = 11,
    Ruins = 12,
    Castle = 20,
    Graveyard = 21,
    Halloween = 22,
    Alien = 30,
    Volcano = 31,
};

enum class emRoomDoorDir { none, n, s, w, e };

// How well a run was won.
enum class emPassGameLevel { Not, Normal, Badass, Bossrush, BossrushBadass };

// What the last boss of a run leaves.
enum class emMagicStone { Green, Blue, Purple, Red, Black, Orange, Count };
