/*
 * Gives the caller the service that is already loaded, or makes an object named after its type and
 * adds the component there.
 */
#include "game/foundation/util/singleton.h"

Ref<Component> singletons::FindOrMake(const ClassInfo& type, const std::vector<Ref<Component>>& loaded, bool across_scenes) {
    // More than one is logged but not removed; the first in the list then serves.
    if (loaded.size() > 1)
        LogError(
            "[Singleton] Something went really wrong  - there should never be more than 1 singleton! Reopening the scene might fix it.");
    if (!loaded.empty()) return loaded.front();
    const Ref<Object> home = Object::Make("(singleton) " + type.name);
    // Its creation may already ask for services that outlive the scene, itself among them.
    if (across_scenes) KeepAcrossScenes(home);
    const Ref<Component> made = home->Add(type.name);
    Log("[Singleton] An instance of " + type.name + " is needed in the scene, so '" + home->name + "' was created.");
    return made;
}
