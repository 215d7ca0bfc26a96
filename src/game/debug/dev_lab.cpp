/*
 * Sorts a product key by the words in it; the first match wins, so a key with both "skin" and
 * "fishchip" is a Skin, and a bare number means Gems.
 */
#include "game/debug/dev_lab.h"

#include "game/foundation/language/text_util.h"

namespace DevLab {

ChannelUtils::ProductType ChannelUtils::GetProductType(const std::string& productName) {
    const auto holds = [&](const char* word) { return productName.find(word) != productName.npos; };
    if (holds("skin")) return Skin;
    if (holds("plantpot")) return PlantPot;
    if (holds("reborn_card")) return RebornCard;
    if (WholeNumber(productName)) return Gems;
    return holds("fishchip") ? FishChips : Other;
}

}  // namespace DevLab
