// Names scene objects for other devices: the hash of an object's path, equal wherever the same dungeon was built. Objects of one path
// are told apart by the order in which they came. A number holds for one level; 0 is none.
#pragma once

#include "game/game.h"

class RGEController;

struct RGGetPath {
    struct ItemTriggerInfo {
        int transformId, netId;
    };
    struct EnemyDeadInfo {
        int transformId, sourceId;
    };
    struct MercenaryPickInfo {
        int mercenaryId, weaponId;
    };
    static constexpr std::size_t most_waiting = 1024;  // of each kind; then the oldest is forgotten

    static void RegisterTransform(Ref<Object> transform);  // nothing to do for a player alone
    static int GetNetId(Ref<Object> transform);
    static int GetNetId(const std::string& path);  // that the next object of this path gets
    static std::string GetFullPath(const Ref<Object>& transform);
    static Ref<Object> GetTransform(int id);
    static Ref<RGEController> GetEnemy(int id);
    template <class T> static Ref<T> Get(int id) {  // none also for an object of another kind
        const Ref<Object> object = GetTransform(id);
        return PartOf<T>(object);
    }
    static void ResetDic();

    // What the host has decided about an object happens at once, or when this device has built it too.
    static void Trigger(ItemTriggerInfo use);
    static void Kill(EnemyDeadInfo death);
    static void Arm(MercenaryPickInfo pick);
    static void ProcessUnhandleEvents();  // in every frame, when the objects that came in it have started
    static void KeepEarlySeed(int id, int seed);
    static std::optional<int> TakeEarlySeed(int id);
    static std::size_t Waiting();
};
