// The file form of a bundle: an index by name, and behind it each asset by itself, so that nothing is decoded before it is asked for.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/data.h"
#include "engine/core/math.h"

namespace engine {

enum class AssetKind : std::uint8_t { clip, controller, template_tree, document, texts };

struct Asset {
    AssetKind kind;
    std::string name;
    std::string bytes;
};

// Where a picture lies on one of the bundle's atlases, in pixels from the upper left corner.
struct SpritePlace {
    std::string name;
    std::uint16_t atlas = 0;
    std::uint16_t x = 0, y = 0, w = 0, h = 0;
    Vec2 pivot;  // pixels from the picture's lower left corner
    Vec2 border_low, border_high;
    std::vector<std::pair<std::string, Vec2>> marks;  // units from the pivot
};

struct BundleFile {
    struct Entry {
        AssetKind kind;
        std::string name;
        std::string_view bytes;  // of the bundle's
    };
    struct Atlas {
        std::string file;
        int w = 0, h = 0;
    };
    std::vector<Entry> entries;
    std::vector<Atlas> atlases;
    std::vector<SpritePlace> sprites;
    std::string bytes;

    static bool Read(std::string bytes, BundleFile& to);  // false for anything that is no whole bundle
    static std::string Write(const std::vector<Asset>& assets, const std::vector<Atlas>& atlases, const std::vector<SpritePlace>& sprites);
};

// A digest of all that devices which play together must have alike: the game's code, and the content but for texts, pictures and sounds.
std::string PackedRules();  // as the manifest has it

std::string Encode(const Data& data);
Data Decode(std::string_view bytes);

// Texts of one language under their terms, which are in lower case.
std::string EncodeTexts(const std::vector<std::pair<std::string, std::string>>& texts);
std::vector<std::pair<std::string_view, std::string_view>> DecodeTexts(std::string_view bytes);  // they point into the bytes

}  // namespace engine
