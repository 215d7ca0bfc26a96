#include "game/multiplayer/get_path.h"

#include <algorithm>

#include <deque>

#include "engine/core/start_now.h"
#include "game/companions/mercenary_controller.h"
#include "game/companions/mount_controller.h"
#include "game/enemies/dummy.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/language/text_util.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/box.h"
#include "game/objects/item_interface.h"
#include "game/run/game_util.h"
#include "game/weapons/weapon.h"

namespace {

std::unordered_map<int, Ref<Object>> id2transform;
std::unordered_map<Ref<Object>, int, ByIdentity, ByIdentity> transform2id;
std::deque<RGGetPath::ItemTriggerInfo> itemTriggerInfos;
std::deque<RGGetPath::EnemyDeadInfo> enemyDeadInfos;
std::deque<RGGetPath::MercenaryPickInfo> mercenaryPicks;
std::deque<std::pair<int, int>> early_seeds;  // id and seed
bool newcomers = false;                       // since the waiting were looked at

// Also what has come and is gone again: nothing waits for that.
bool Known(int id) { return id2transform.contains(id); }

template <class T> void Keep(std::deque<T>& waiting, T more) {
    if (waiting.size() >= RGGetPath::most_waiting) waiting.pop_front();
    waiting.push_back(more);
}

}  // namespace

std::string RGGetPath::GetFullPath(const Ref<Object>& transform) { return transform->Path().substr(1); }

int RGGetPath::GetNetId(const std::string& path) {
    std::uint32_t hash = 1;
    for (const char16_t unit : ToUtf16(path)) hash = hash * 31 + unit;
    for (const std::uint32_t first = hash; hash == 0 || Known(int(hash));) {
        hash *= 31;
        if (hash == 0 || hash == first) ++hash;  // a few numbers lead back to themselves
    }
    return int(hash);
}

void RGGetPath::RegisterTransform(Ref<Object> transform) {
    // Whoever was asked for its number before it started would get another one here, which no other device knows.
    if (GameUtil::IsSingleGame() || transform2id.contains(transform)) return;
    const int id = GetNetId(GetFullPath(transform));
    id2transform[id] = transform;
    transform2id[transform] = id;
    newcomers = true;
}

int RGGetPath::GetNetId(Ref<Object> transform) {
    if (!transform) return 0;
    if (!transform2id.contains(transform)) RegisterTransform(transform);
    const auto found = transform2id.find(transform);
    return found == transform2id.end() ? 0 : found->second;
}

Ref<Object> RGGetPath::GetTransform(int id) {
    const auto found = id2transform.find(id);
    return found == id2transform.end() ? nullptr : found->second;
}

Ref<RGEController> RGGetPath::GetEnemy(int id) { return Get<RGEController>(id); }

void RGGetPath::ResetDic() {
    id2transform.clear();
    transform2id.clear();
    itemTriggerInfos.clear();
    enemyDeadInfos.clear();
    mercenaryPicks.clear();
    early_seeds.clear();
    EnemyDummy::dummyIndex = 0;  // they are known by their names, and not every player comes from the same levels
}

// --- What waits for its object ---

void RGGetPath::Trigger(ItemTriggerInfo use) {
    if (!Known(use.transformId)) return Keep(itemTriggerInfos, use);
    const Ref<ItemInterface> item = Get<ItemInterface>(use.transformId);
    const Ref<RGController> hero = NetControllerManager::Inst()->HeroOf(use.netId);
    if (!hero || !item) return;
    // What a use gives is hidden until a clip, or somebody, brings it. Where the host is, that is over. It starts at once: were it used in
    // the next frame, whatever he has pressed since would come first.
    for (Ref<Object> part = GetTransform(use.transformId); part && !part->Active(); part = part->Parent()) part->SetActive(true);
    StartNow();
    NetPlayerController::InTurn(hero, [&] { item->SyncItemTrigger(hero, ""); });
}

void RGGetPath::Kill(EnemyDeadInfo death) {
    if (!Known(death.transformId)) return Keep(enemyDeadInfos, death);
    const Ref<Object> killer = GetTransform(death.sourceId);
    const auto kill = [&](const auto& mortal) {
        if (!mortal) return;
        if (killer)
            mortal->SyncDead(killer);
        else
            mortal->SyncDeadNoSource();
    };
    kill(Get<RGEController>(death.transformId));
    kill(Get<NpcMercenaryController>(death.transformId));
    kill(Get<RGMountController>(death.transformId));
    kill(Get<RGBox>(death.transformId));
}

void RGGetPath::Arm(MercenaryPickInfo pick) {
    if (!Known(pick.mercenaryId) || !Known(pick.weaponId)) return Keep(mercenaryPicks, pick);
    const Ref<NpcMercenaryController> mercenary = Get<NpcMercenaryController>(pick.mercenaryId);
    if (const Ref<RGWeapon> weapon = Get<RGWeapon>(pick.weaponId); weapon && mercenary) mercenary->SyncPickWeapon(weapon);
}

void RGGetPath::ProcessUnhandleEvents() {
    if (!std::exchange(newcomers, false)) return;
    while (!itemTriggerInfos.empty() && Known(itemTriggerInfos.front().transformId)) {
        const ItemTriggerInfo use = itemTriggerInfos.front();
        itemTriggerInfos.pop_front();
        Guarded(nullptr, "a use that waited", [&] { Trigger(use); });
    }
    for (MercenaryPickInfo pick : std::exchange(mercenaryPicks, {})) Guarded(nullptr, "a weapon that waited", [&] { Arm(pick); });
    std::vector<EnemyDeadInfo> due;
    std::erase_if(enemyDeadInfos, [&](EnemyDeadInfo death) { return Known(death.transformId) && (due.push_back(death), true); });
    for (; !due.empty(); due.pop_back()) Guarded(nullptr, "a death that waited", [&] { Kill(due.back()); });
}

void RGGetPath::KeepEarlySeed(int id, int seed) { Keep(early_seeds, {id, seed}); }

std::optional<int> RGGetPath::TakeEarlySeed(int id) {
    const auto found = std::ranges::find(early_seeds, id, &std::pair<int, int>::first);
    if (found == early_seeds.end()) return std::nullopt;
    const int seed = found->second;
    early_seeds.erase(found);
    return seed;
}

std::size_t RGGetPath::Waiting() { return itemTriggerInfos.size() + enemyDeadInfos.size() + mercenaryPicks.size() + early_seeds.size(); }
