// The gate into the sandbox, its signposts, and its crates.
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/util/events.h"
#include "game/lobby/lobby_exit.h"
#include "game/objects/exploding_box.h"
#include "game/objects/focus.h"
#include "game/objects/state_item.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/sandbox/sandbox_map_manager.h"
#include "game/sdk/analytics.h"

// The way from the hero room into the sandbox: free of charge, and for one player only.
class SBEnterGate : public RGStateItem {
public:
    Sound audio_clip;

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};

void SBEnterGate::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGStateItem::OnItemTriggerSuccess(controller);
    if (GameUtil::IsMultiGame()) return Focus::Say(object(), ScriptLocalization::Get("I_single_game"), label_height);
    if (controller->Tag() != "Body_P" || !controller->IsLocalPlayer() || !LobbyExit::Take()) return;

    BattleData::data().gameMode = emGameMode::Sandbox;
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    EnterModeEvent entered;
    entered.game_mode = emGameMode::Sandbox;
    SimpleEventManager::Raise(entered);
    LobbyExit::SaveForMode();
    RGGameProcess::Inst()->NextScene();
    TAUtil::Track("start_sandbox");
}

// A signpost of the first visit. It tells its tip to whoever stands before it.
class SBItemTip : public Behaviour, public ItemInterface {
public:
    std::string tip_string;  // a term, or the text itself

    std::string GetTips() const { return ScriptLocalization::Get(tip_string, tip_string); }
    void WhenCreated() override {
        if (!BattleData::data().IsSandboxEditing()) Destroy(object());
    }
    void WhenDestroyed() override { Focus::Release(object()); }
    void TriggerEnter(Ref<Collider> other) override {
        if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Take(hero, object(), GetTips(), 1.6f);
    }
    void TriggerExit(Ref<Collider> other) override {
        if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Leave(hero, object());
    }
    void ItemTrigger(Ref<RGController> controller) override {
        if (controller->IsLocalPlayer()) Focus::Leave(controller, object());
    }
    void SyncItemTrigger(Ref<RGController>, std::string) override {}
    bool CanUse() override { return true; }
};

// A crate that the builder breaks, be it with a weapon that he tests, is gone from the map.
template <class Box> class PlacedBox : public Box {
public:
    void BoxDestroy(Ref<Object> source_object) override {
        if (BattleData::data().IsSandboxEditing()) MapManagerSandbox::MarkChanged();
        Box::BoxDestroy(source_object);
    }
};

class BoxSandBox : public PlacedBox<RGBox> {};

// Goes off as a dungeon's keg does, which keeps quiet while a map is edited.
class ExplodeBoxSandBox : public PlacedBox<RGTBox> {};

CLASS(SBEnterGate, RGStateItem) { FIELDS(audio_clip); }
CLASS(SBItemTip, Behaviour) { FIELDS(tip_string); }
CLASS(BoxSandBox, RGBox) {}
CLASS(ExplodeBoxSandBox, RGTBox) {}
