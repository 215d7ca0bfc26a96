/*
 * Holds the tables of RGGameConst that are built when the program starts, and the function that
 * puts a pet's string together. Static objects of other source files can't count on the tables
 * being filled while they are constructed themselves.
 */
#include "game/foundation/lists/game_constants.h"

const OrderedMap<emRoomDecorateItem, std::vector<std::string>> RGGameConst::ROOM_DECORATE_ITEM_DIC = {
    {emRoomDecorateItem::ObjectSafe, {"room_decorate_safe"}},
    {emRoomDecorateItem::ObjectBooks, {"room_decorate_books"}},
    {emRoomDecorateItem::PetFood, {"room_decorate_pet_food"}},
    {emRoomDecorateItem::ObjectPlant, {"room_decorate_plant"}},
    {emRoomDecorateItem::ItemTrashCan, {"room_decorate_trash_can"}},
    {emRoomDecorateItem::ItemEggMachine, {"room_decorate_egg_machine"}},
    {emRoomDecorateItem::ObjectMagicWell, {"room_decorate_magic_well"}},
    {emRoomDecorateItem::ObjectMysteriouStatue, {"room_decorate_mysteriou_statue"}},
    {emRoomDecorateItem::ObjectDrinkSeller, {"room_decorate_drink_seller"}},
    {emRoomDecorateItem::ObjectFishBowl, {"room_decorate_fishbowl"}},
};
const std::vector<std::string> RGGameConst::noraml_chest_arr = {"chest01", "chest02", "chest03"};
// "chest02" stands here twice on purpose of weight: an even draw gives it two times in three, and
// "chest03" not at all.
const std::vector<std::string> RGGameConst::sb_chest_arr = {"chest01", "chest02", "chest02"};

std::string RGGameConst::GetFeedPetStr(emPet pet) { return "FeedPet" + NameOf(pet); }
