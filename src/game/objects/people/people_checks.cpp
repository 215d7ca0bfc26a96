// Whoever draws from an empty list would take a player's coins and hand over nothing.
#include <algorithm>

#include "engine/content/checks.h"
#include "game/objects/object_distribution.h"

namespace {

// Classes and fields are matched by their names as text, so renaming one in the code means
// renaming it here too, or its lists are no longer looked at.
const std::pair<const char*, std::vector<std::string>> lists_by_class[] = {
    {"ItemDrinkSeller", {"drinkDistribute"}},
    {"ItemWaiter", {"drinksDistribute", "npcDistribute"}},
    {"ObjectSlotInGame", {"first_object_list", "object_list"}},
    {"ObjectGiveWeaponAndBuff", {"object_distribution"}},
    {"ItemWishingWell", {"pots", "specialWeapons"}},
    {"ItemEgg", {"objects"}},
    {"ItemRoomEgg", {"pot_objs"}},
    {"CageItem", {"mercenary_distributions", "trainer_distributions", "mount_distributions", "other_npc_distributions"}},
};

// The cast is valid only because the field's type has been compared first. A null tells the caller
// to try the next kind of list.
template <class List> const List* As(const Field& field, void* value) {
    return field.type == &TypeOf<List>() ? static_cast<const List*>(value) : nullptr;
}

// One entry with a template and a weight above 0 is enough for a distribution, whereas each name
// in a weight map must be a template. A listed field of some other type ends with null weights and
// is reported as having nothing.
bool HasSomethingToDraw(const Field& field, void* value) {
    if (const auto* list = As<std::vector<ObjectDistribution>>(field, value))
        return std::ranges::any_of(*list, [](const ObjectDistribution& entry) { return entry.gameObject && entry.weight > 0; });
    if (const auto* list = As<std::vector<Template>>(field, value)) return !list->empty();
    // Weights by name: nobody else looks whether those names are templates.
    const auto* weights = As<OrderedMap<std::string, int>>(field, value);
    return weights && !weights->empty() &&
           std::all_of(weights->begin(), weights->end(), [](const auto& entry) { return Content::HasTemplate(entry.first); });
}

void CheckLists(const std::string& name, Component& part, const std::vector<std::string>& lists, ContentReport& report) {
    part.Class().EachField(part.Class().from_component(&part), [&](const Field& field, void* value) {
        if (std::ranges::count(lists, field.name) > 0 && !HasSomethingToDraw(field, value))
            report.Wrong(name, "\"" + name + "\" has nothing to draw in \"" + field.name + "\", or names what isn't there.");
    });
}

// The constant exists for its initializer, which registers the check as the program starts.
// Templates without the named component are passed over.
const bool checked = AddContentCheck("people", [](ContentReport& report) {
    for (const std::string& name : Content::Templates())
        for (const auto& [kind, lists] : lists_by_class)
            if (const Ref<Component> part = Content::FindTemplate(name)->Get(kind)) CheckLists(name, *part, lists, report);
});

}  // namespace
