// What a shop, a chest or a trap can get wrong silently: the packer asks.
#include "engine/content/checks.h"
#include "game/dungeon/battery_chest.h"
#include "game/dungeon/transfer_gate.h"
#include "game/dungeon/traps/floors.h"
#include "game/objects/drinks.h"
#include "game/objects/shops/closable_chests.h"
#include "game/objects/shops/containers.h"
#include "game/objects/shops/health_stand.h"
#include "game/objects/shops/stands.h"

namespace {

// Looks through one template and its children for each kind of thing that draws or needs content.
// Complaints are filed under the template's name, so one about a child appears under the whole.
struct Inspection {
    ContentReport& report;
    Template thing;

    void Wrong(const std::string& sentence) const { report.Wrong(thing->name, "\"" + thing->name + "\" " + sentence); }
    template <class T> std::vector<Ref<T>> All() const { return thing->GetAllInChildren<T>(true); }

    // Weights play no part here: a missing name is reported even if its weight is 0.
    void CheckNames(const OrderedMap<std::string, int>& weights) const {
        for (const auto& [name, weight] : weights)
            if (!Content::HasTemplate(name)) Wrong("may draw \"" + name + "\", which there isn't.");
    }
    void CheckDraws(const OrderedMap<std::string, int>& weights) const {
        CheckNames(weights);
        // An empty list counts as nothing to draw too, as none_of is true for it.
        if (std::none_of(weights.begin(), weights.end(), [](const auto& entry) { return entry.second > 0; })) Wrong("has nothing to draw.");
    }
    void CheckDraws(const RandomObjectData& data) const {
        // Such a weapon draw may do without a list. In the other cases one entry with both an
        // object and a positive weight is enough.
        if (data.objectType == emRandomObject::Weapon && data.distributeProbability <= 0) return;
        const auto comes = [](const ObjectDistribution& entry) { return entry.gameObject && entry.weight > 0; };
        if (std::none_of(data.objectDistribution.begin(), data.objectDistribution.end(), comes)) Wrong("has nothing to draw.");
    }

    void Run() const {
        for (const auto& stand : All<ItemSellPlace>()) CheckDraws(stand->ranData);
        for (const auto& chest : All<ItemChestClosable>()) CheckDraws(chest->ranData);
        // Only the names are checked for these chests, so an empty list passes.
        for (const auto& chest : All<ItemChestBattery>()) CheckNames(chest->item_distribution);
        for (const auto& gate : All<ItemUnstableGate>()) CheckDraws(gate->mapDistribution);
        for (const auto& altar : All<ItemSellPlaceAttrbute>())
            if (!altar->isWeapon) CheckDraws(altar->object_distribution);
        for (const auto& showcase : All<RGContainer>())
            if (!showcase->read_xml) CheckDraws(showcase->object_distribution);
        for (const auto& drink : All<ItemDrink>())
            if (!Content::HasText(drink->item_name + "_desc")) Wrong("lacks the text \"" + drink->item_name + "_desc\".");
        for (const auto& lava : All<LavaManager>())
            if (lava->riseSprites.size() < 5 || lava->lavaSprites.size() < 4 || lava->fallSprites.size() < 5)
                Wrong("wants five pictures to rise, four to burn and five to fall.");
    }
};

// The variable is there for its initialiser, which registers the check as the program starts. The
// work itself is done when the check is called, over all templates.
const bool checked = AddContentCheck("shops", [](ContentReport& report) {
    for (const std::string& name : Content::Templates()) Inspection{report, Content::FindTemplate(name)}.Run();
});

}  // namespace
