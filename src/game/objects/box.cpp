/*
 * Wears a box down until it breaks, then shows splinters and sometimes leaves energy or a health
 * pot. Hits on this device and news from another one both end in BoxDestroy, where Break lets just
 * the first call through. A box in a room reports its end to the other devices unless it was they
 * who told it.
 */
#include "game/objects/box.h"

#include "game/bullets/prefab_pool.h"
#include "game/data/saves/battle_data.h"
#include "game/dungeon/room.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

// Weapons make boxes too, and those other devices don't know.
static bool StandsInRoom(const RGBox& box) { return bool(box.GetInParents<RGRoomX>()); }

void RGBox::WhenStarted() {
    if (StandsInRoom(*this)) RGGetPath::RegisterTransform(object());
}

bool RGBox::Hit(int damage, Ref<Object> source_object, int) {
    // With hp at 3, hits of 2 and 1 break it; whatever comes after that no longer counts.
    if (!source_object || hp <= 0) return false;
    hp -= damage;
    if (hp < 1) BoxDestroy(source_object);
    return true;
}

bool RGBox::Break(const Ref<Object>& breaker) {
    // The box lives on for a moment after it breaks, so a second call must find the flag set and
    // give up nothing more.
    if (std::exchange(broken, true)) return false;
    if (GameUtil::IsMultiGame() && !told && StandsInRoom(*this))
        RGGameInfo::Inst()->SendDeadMessage(RGGetPath::GetNetId(object()), RGGetPath::GetNetId(breaker));
    return true;
}

void RGBox::SyncDead(const Ref<Object>& breaker) {
    // Has to be set before BoxDestroy, or Break would send the news back.
    told = true;
    BoxDestroy(breaker ? breaker : object());
}

void RGBox::BoxDestroy(Ref<Object> breaker) {
    if (!Break(breaker)) return;
    if (explode) {
        const Ref<Object> splinters = explode->name == "box_destory" ? PrefabPool::Inst()->Take(explode, true) : Clone(explode);
        splinters->SetPosition(Position());
        splinters->SetLocalScale(object()->LocalScale());
    }
    const bool expert = BattleData::data().HasBuff(emBuff::ExpertBoxPot);
    const int drawn = Random::Range(0, 100);
    RGMusicManager::GetInstance()->PlayEffect(RGMusicManager::emEffect::BoxDestroy);
    // A draw of 12 gives something only with the talent, whose limit is 15 and not 10. A second
    // draw then decides between pot and energy.
    if (drawn < (expert ? 15 : 10)) {
        const bool pot = expert && Random::Range(0, 100) <= 9;
        if (const Template found = pot ? ResourcesUtil::Load("health_pot_box") : PrefabManager::GetPrefab(PrefabName::energy))
            Clone(found, Position());
    }
    Destroy(object(), .01f);
}

CLASS(RGBox, Behaviour) {
    FIELDS(hp, explode, the_source_object, camp);
    METHODS(BoxDestroy);
}
