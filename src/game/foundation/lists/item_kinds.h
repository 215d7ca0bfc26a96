// What players carry home, and what it becomes there.
#pragma once

enum class emItemType { None, Seed, BluePrint, Material, TokenTicket };
enum class emBluePrintStatus { None, Got, Researched };
enum class emTokenTicket { None, Weapon, Material, Seed, Blueprint, Equipment, Skin };

// The hero room's furniture and its looks.
enum class emRoomObject { Chest, Safe, Book, Planet, CatFood };
enum class emRoomDecorate { Common, Halloween, Christmas, ChineseNewYear, Easter };
enum class emRoomDecorateItem {
    ObjectSafe,
    ObjectBooks,
    PetFood,
    ObjectPlant,
    ItemTrashCan,
    ItemEggMachine,
    ObjectMagicWell,
    ObjectMysteriouStatue,
    ObjectDrinkSeller,
    ObjectFishBowl,
};
