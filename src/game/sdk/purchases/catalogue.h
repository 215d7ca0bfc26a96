// Everything that is sold for money: tables/products.csv, as this build's channel has it.
#pragma once

#include "game/game.h"

enum class emProductType { Consumeable, UnConsumeable, Subscription };

struct ProductEntry {
    std::string display, desc;  // for the channel
    int count = 0;              // gems; 1 for all else
    std::string productId;
    std::string price;  // whole units; after the store has spoken, its words
    emProductType productType = emProductType::Consumeable;
    std::string Currency;

    std::string ToString() const;
    static std::string Joined(const std::vector<ProductEntry>& entries);
};

// A row of the table. The catalogue, its variants and the processor's records are all made from it.
struct ProductRow {
    std::string name, display, lenovo_display;
    int id = 0, lenovo_id = 0, price = 0;
    int gems = 0;  // the price where there is no store; 0: it can't be had there
    bool consumable = false;
    Sprite icon;        // none: the hero's or the skin's portrait
    std::string title;  // a term; none: the name of the hero, skin or skill
};

struct PurchaseConfig {
    static OrderedMap<std::string, ProductEntry>& Products();  // by key
    static std::string& Currency();
    static const std::vector<ProductRow>& Rows();
    static void Forget();  // for another build

    static void ResetProductId();                                                  // to the channel's names and numbers
    static void ResetProductInfo(const std::vector<ProductEntry>& productEntrys);  // to the store's prices
    static void SetFailProductInfo();                                              // no price is known

    static std::string KeyOf(const std::string& productId);  // empty if there is none
    static std::string Title(const std::string& key);        // in the player's language
    static std::string BuiltInPrice(const std::string& key);
    static int GemsWithoutStore(const std::string& key);
    static bool IsOwnedForGood(const std::string& key);  // no gems, fish chips or packages
};

struct PriceParserUtil {
    static int ToCorrectPrice(const std::string& text);  // "۵۰۰ rial"; 0 if it is no price
    static std::string ConvertDigitsToLatin(const std::string& text);
};
