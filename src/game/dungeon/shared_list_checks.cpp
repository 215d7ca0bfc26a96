// Peers draw rooms, foes and goods from the same lists with the same seeds. An entry that depends on one device's saved games or account
// would give each of them another world.
#include <algorithm>

#include "engine/content/checks.h"
#include "game/dungeon/conditions.h"

namespace {

template <class... Kinds> bool IsOneOf(const ConditionBase* condition) { return (... || dynamic_cast<const Kinds*>(condition)); }

bool DiffersBetweenPeers(const ObjectDistribution& entry) {
    bool own = false, alone_only = false;
    for (const auto& condition : entry.conditions.value_or(std::vector<std::shared_ptr<ConditionBase>>())) {
        own |= IsOneOf<OnePassGameCondition, RoomLevelCondition, UnlockHeroCondition, MaterialCountCondition, AntiNoCoinCondition>(
            condition.get());
        alone_only |= IsOneOf<SingleCondition>(condition.get()) && !condition->inverse;
    }
    return own && !alone_only;
}

bool HasSuchAnEntry(const Field& field, void* value) {
    if (field.type == &TypeOf<ObjectDistribution>()) return DiffersBetweenPeers(*static_cast<ObjectDistribution*>(value));
    return field.type == &TypeOf<std::vector<ObjectDistribution>>() &&
           std::ranges::any_of(*static_cast<std::vector<ObjectDistribution>*>(value), DiffersBetweenPeers);
}

// What stands in a hero room is its owner's alone.
bool StaysAtHome(const Object& object) { return object.Get("ItemRoomSeller") || object.Get("ObjectFishBowl"); }

void CheckLists(const std::string& name, const Ref<Object>& object, ContentReport& report) {
    if (StaysAtHome(*object)) return;
    for (Component* part : object->Components())
        part->Class().EachField(part->Class().from_component(part), [&](const Field& field, void* value) {
            if (HasSuchAnEntry(field, value))
                report.Wrong(name, Format("\"{0}\" asks for this device's own progress in \"{1}\", from which all players draw: that entry "
                                          "needs a SingleCondition too.",
                                          {name, field.name}));
        });
    for (int i = 0; i < object->ChildCount(); ++i) CheckLists(name, object->Child(i), report);
}

const bool checked = AddContentCheck("shared lists", [](ContentReport& report) {
    for (const std::string& name : Content::Templates()) CheckLists(name, Content::FindTemplate(name), report);
});

}  // namespace
