/*
 * Gates that take the players on to the next level. Standing in a gate puts it into the hero's
 * focus; triggering it asks once if goods or a shut chest would be left behind, and then Leave
 * notes the progress and moves on. When a trigger is synced, each device gathers the goods for its
 * own hero, and the server alone sends the next level. The unstable gate instead draws a map
 * pattern before it sends the players on.
 */
#include "game/dungeon/transfer_gate.h"

#include <algorithm>

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/dungeon/chests.h"
#include "game/dungeon/item_chests.h"
#include "game/dungeon/room.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/mode_traits.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/objects/focus.h"
#include "game/objects/item_pickable.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"

static constexpr float label_height = 2.7f;

void RGTransferGate::WhenStarted() { RGGetPath::RegisterTransform(object()); }

void RGTransferGate::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero) return;
    Focus::Take(hero, object(), ScriptLocalization::Get("Object_transfer_gate"), label_height);
    // Coming or going makes the gate ask anew. Other players' steps don't touch the answer of the
    // one at this device.
    if (hero->IsLocalPlayer()) secondConfirm = false;
}
void RGTransferGate::TriggerExit(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero) return;
    Focus::Leave(hero, object());
    if (hero->IsLocalPlayer()) secondConfirm = false;
}

static std::vector<Ref<ItemPickable>> PickablesIn(const Ref<Object>& room) {
    std::vector<Ref<ItemPickable>> things;
    if (room) things = room->GetAllInChildren<ItemPickable>();
    // Something already destroyed may still be listed among the children, and would make the gate
    // ask about goods that are gone.
    std::erase_if(things, [](const auto& thing) { return thing->object()->Destroyed(); });
    return things;
}

// A friend takes him along, and nobody has asked him what to leave. A ware on display can't be touched, and stays.
static void TakeAll(const Ref<RGController>& hero, const Ref<Object>& room) {
    // The loop runs over a list of its own, so things may leave the room while they are taken.
    for (const Ref<ItemPickable>& thing : PickablesIn(room))
        if (const Ref<Collider> reach = thing->Get<Collider>(); reach && reach->Enabled()) thing->ItemTrigger(hero);
}

// A boss leaves one elsewhere in his hall.
static bool HoldsShutChest(const Ref<RGRoomX>& hall) {
    // A chest counts as shut as long as its collider is on, so it must have one.
    const auto shut = [](const auto& chest) { return chest->object()->template Get<Collider>()->Enabled(); };
    return hall && (std::ranges::any_of(hall->object()->GetAllInChildren<RGChestBoss>(), shut) ||
                    std::ranges::any_of(hall->object()->GetAllInChildren<ItemChestBig>(), shut));
}

void RGTransferGate::ItemTrigger(Ref<RGController> controller) {
    if (!controller->IsLocalPlayer()) return;
    const Ref<Collider> collider = Get<Collider>();
    // The sandbox leaves without a question, and records neither a boss nor a passed level.
    if (BattleData::data().IsSandbox()) {
        RGMusicManager::Inst()->PlayEffect(audio_clip);
        RGGameProcess::Inst()->NextScene();
        RGMusicManager::Inst()->StopBgm();
        controller->SetItemtf({});
        collider->SetEnabled(false);
        BattleData::data().victoryFlag = true;
        return;
    }
    // The first trigger shows the question and ends here; the second goes through. With nothing
    // left behind, the first is enough. Goods are sought beside the gate, chests in the whole
    // hall.
    if (!secondConfirm && (!PickablesIn(object()->Parent()).empty() || HoldsShutChest(GetInParents<RGRoomX>()))) {
        secondConfirm = true;
        return Focus::ShowName(Position() + Vec2{0, label_height}, ScriptLocalization::Get("object/gate_asks"));
    }
    // Off before leaving, so that the gate can't be entered and triggered again meanwhile.
    collider->SetEnabled(false);
    Leave(controller);
}

void RGTransferGate::Leave(const Ref<RGController>& controller) {
    BattleData& run = BattleData::data();
    // Without a creator's name there is no boss to note.
    if (!creator_name.empty()) run.AddKilledBoss(creator_name);
    Focus::Press(object(), controller, [&] {
        RGGameProcess::Inst()->SetUpPlayerInfo();
        std::vector<int>& passed = run.passLevelIndexList;
        // Level 0 and modes without levels aren't noted as passed.
        const bool counts = ModeTraits::Of(run.gameMode).HasLevels() && run.levelIndex > 0;
        // Each index is listed once, even if the level is passed again.
        if (counts && std::find(passed.begin(), passed.end(), run.levelIndex) == passed.end()) passed.push_back(run.levelIndex);
        RGGameProcess::Inst()->NextScene();
        RGMusicManager::Inst()->StopBgm();
    });
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    controller->SetItemtf({});
}

void RGTransferGate::SyncItemTrigger(Ref<RGController> controller, std::string) {
    // The one who triggered the gate is left out, as he has been asked already.
    if (const Ref<RGController> own = Focus::OwnHero(); own && own != controller) TakeAll(own, object()->Parent());
    // Several players may trigger the gate, but the level must advance once. The flag is set
    // before sending.
    if (!NetControllerManager::Inst()->isServer || triggerd) return;
    triggerd = true;
    RGGameInfo::Inst()->SendNextLevel();
}

void ItemUnstableGate::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    Get<Collider>()->SetEnabled(false);  // the level goes on for a moment
    // Chosen before the next level is sent for, with the item's own random stream.
    BattleData::data().patternMap = RandomUtil::GetRandomObject(mapDistribution, rg_random);
    RGGameInfo::Inst()->SendNextLevel();
    RGMusicManager::Inst()->PlayEffect(audio_clip);
}

void ParticleEnemyGate::WhenStarted() {
    const float from = object()->LocalAngle();
    const auto turn = [ring = object()](float angle) { ring->SetLocalAngle(angle); };
    // The ends are a full turn apart, so each round begins at the angle where the last one ended,
    // and linear easing keeps the speed even across the joint. The target ties the endless turning
    // to this object.
    TweenValue(from, from + 360, 12, turn).SetEase(Ease::linear).SetLoops(-1).SetTarget(object());
}

CLASS(RGTransferGate, Behaviour) { FIELDS(audio_clip); }
CLASS(ItemUnstableGate, RGItem) { FIELDS(audio_clip, mapDistribution); }
CLASS(ItemTwistedGate, RGItem) {}
CLASS(RGTransferGateEndless, Behaviour) {}
CLASS(ParticleEnemyGate, Behaviour) {}
