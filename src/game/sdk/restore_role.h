// What each product gives, by its key: after a purchase, when one is restored, and when a cloud save replays them.
#pragma once

#include "game/game.h"

struct RestoreRole {
    static const OrderedMap<std::string, int>& key2Hero();
    static const OrderedMap<std::string, std::string>& key2Skin();  // "6-2": the hero and the skin

    static bool IsGemKey(const std::string& key);
    static bool IsFish(const std::string& productName) { return productName == "fish1" || productName == "fishchip"; }
    // counts: towards what a minor may spend in a month; an order does so only once.
    static bool RestoreProduct(const std::string& productId, bool counts = true);  // false if the catalogue has no such
    static bool RestoreComodityByKey(const std::string& key, bool counts = true);  // false if it failed
    static void RestoreRoleByKey(const std::string& key, bool record);             // record: it is new, and is kept for replays
    static void ResotrePackage(int packageIndex);
    static void GiveFishChip();
    static void ReplayPurchases(int fish_chips);  // all that the player's record names as bought

    // Of the hero, skin or skill that a key gives; none for other keys.
    static std::string NameOfGift(const std::string& key);
    static Sprite PictureOfGift(const std::string& key);
};
