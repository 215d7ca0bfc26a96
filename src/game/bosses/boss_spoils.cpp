#include "game/bosses/boss_spoils.h"

#include <nlohmann/json.hpp>

#include "game/data/saves/battle_data.h"
#include "game/dungeon/item_chests.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/run/game_process.h"
#include "game/foundation/run/music_manager.h"
#include "game/foundation/run/prefab_pool.h"
#include "game/foundation/startup/resources_util.h"
#include "game/hud/bars.h"

Ref<BossInfo> MakeBossCard(const std::string& name) {
    const Template card = ResourcesUtil::Load(name);
    const Ref<Object> canvas = FindObject("/Canvas");
    if (!card || !canvas) return {};
    const Ref<Object> made = Clone(card, canvas);
    made->name = "boss_info";
    made->SetLocalPosition({});
    made->SetLocalScale(1);
    return made->Get<BossInfo>();
}

Ref<BossInfo> FindBossCard() {
    const Ref<Object> canvas = FindObject("/Canvas"), card = canvas ? canvas->Find("boss_info") : Ref<Object>();
    return card ? card->Get<BossInfo>() : Ref<BossInfo>();
}

static Ref<Object> PlaceHidden(const std::string& what, const Ref<Object>& parent, Vec2 place) {
    const Template kind = ResourcesUtil::Load(what);
    if (!kind) return LogError("The boss room lacks " + what), Ref<Object>();
    const Ref<Object> made = Clone(kind, parent);
    made->SetLocalPosition(place);
    made->SetActive(false);
    return made;
}

Ref<Object> MakeHiddenGate(const std::string& name, const Ref<Object>& parent) { return PlaceHidden(name, parent, {20, 20}); }

Ref<Object> MakeHiddenChest(const Ref<EnemyMaker>& maker, int boss_index, const Template& weapon, RGRandom& random) {
    if (!maker || !maker->the_room) return {};
    const auto place = [&](const char* what, float aside) {
        return PlaceHidden(what, maker->the_room->floor_group, {20 + (boss_index == 1 ? -aside : boss_index == 2 ? aside : 0), 16});
    };
    const BattleData& run = BattleData::data();
    Ref<Object> chest;
    if (run.IsNormalMode() && RGGameProcess::Inst()->this_index <= 10) {
        chest = place("chest_boss", 2);
        if (chest && weapon) chest->Send("SetBossWeapon", Data(weapon->name));
    } else if (run.IsBossRushMode()) {
        chest = place("chest_gold_single_big", 3);
        const int luck = random.Range(0, 100);
        const std::string pot = luck <= 29 ? "health_pot" : luck <= 49 ? "restore_pot" : "energy_pot";
        if (chest) chest->Get<ItemChestBig>()->boss_objs = {weapon, ResourcesUtil::Load(pot)};
    }
    return chest;
}

void EndBossFight(const Ref<Object>& minions_parent) {
    RGMusicManager::GetInstance()->StopBgm();
    for (const Ref<RGEController>& minion : minions_parent->GetAllInChildren<RGEController>())
        if (minion && !minion->dead && !minion->isBoss()) minion->Dead({}, false);
}

void ShowSpoils(const Ref<BossInfo>& card, const Ref<Object>& gate, const Ref<Object>& chest) {
    if (card) card->HideHpBar();
    if (gate) {
        gate->SetActive(true);
        RGMusicManager::GetInstance()->PlayEffect(Sound::Named("night_gives_way"));
    }
    if (!chest) return;
    chest->SetActive(true);
    if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_show_up)) PrefabPool::Inst()->Take(effect, chest->Position());
}
