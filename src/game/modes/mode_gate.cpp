/*
 * Takes the player from the hero room into another mode, through a gate with a price or through
 * the boss rush door. For the gate, Triggerable decides whether a press may succeed, and the
 * OnItemTrigger methods show the price, explain a refusal or start the entry. Both ways claim
 * LobbyExit first, so that one exit alone is used, then announce the mode, save the run and change
 * the scene.
 */
#include "game/modes/mode_gate.h"

#include "game/characters/controller.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/util/events.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/hall_growth.h"
#include "game/lobby/lobby_exit.h"
#include "game/modes/defence_mode_data.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

static constexpr int gem_colour = 7;

static void Announce(emGameMode mode) {
    EnterModeEvent entered;
    entered.game_mode = mode;
    SimpleEventManager::Raise(entered);
}

// The other modes are open at any level; the defence is closed at room level 7 and open at 8.
bool ModeGate::isUnlock() const { return mode != emGameMode::Defence || PlayerSaveData::room_level >= room_level_for_defence; }
bool ModeGate::needPlot() const { return mode == emGameMode::Defence && GameUtil::IsSingleGame(); }

void ModeGate::TriggerEnter(Ref<Collider> other) {
    if (!LobbyExit::Taken()) RGStateItem::TriggerEnter(other);
}

bool ModeGate::Triggerable(Ref<RGController>) {
    // Having exactly the price is enough.
    return isUnlock() && !LobbyExit::Taken() && RGSaveManager::Inst()->GetGem() >= GetItemValue();
}

void ModeGate::OnItemTriggerState(int) {
    const bool alone = GameUtil::IsSingleGame();
    if (alone && isUnlock())
        return ShowTap(ScriptLocalization::Get("defence/gate_talk") + GetStringWithColor(std::to_string(GetItemValue()), gem_colour),
                       false);
    // Outside a single game that notice comes first, even if the gate is locked as well.
    const std::string why = alone ? HallGrowth::Until(room_level_for_defence) : ScriptLocalization::Get("I_single_game");
    Focus::Say(object(), why, label_height, alone ? 4 : 1);
    // Back to the start, so the next press doesn't count as a confirmation.
    triggerState = 0;
    HideTap(Focus::OwnHero());
}

void ModeGate::OnItemTriggerFail(Ref<RGController> controller) {
    RGStateItem::OnItemTriggerFail(controller);
    if (!isUnlock())
        HideTap(controller);
    else if (!LobbyExit::Taken() && RGSaveManager::Inst()->GetGem() < GetItemValue())
        UICanvas::GetInstance()->ShowUIWindowShop();
}

void ModeGate::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGStateItem::OnItemTriggerSuccess(controller);
    // The order matters: Take claims the exit, so a press by another player must be turned away
    // before it.
    if (!RGController::IsLocalPlayer(controller) || !LobbyExit::Take()) return;
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Buy);
    if (bundleName.empty()) return EnterMode();
    // The callback uses this gate, which must still exist when the bundle has loaded.
    StartRoutine(AssetBundleLoader::Inst()->LoadBundle(bundleName, [this] { EnterMode(); }));
}

// The price is paid in the frame that saves the run: whoever closes the game while the bundle loads has neither.
void ModeGate::EnterMode() {
    RGSaveManager::Inst()->ConsumeGem(GetItemValue());
    // Announced before the save, since listeners may still change the run: entering the sandbox
    // drops the current factor from it.
    Announce(mode);
    BattleData& run = BattleData::data();
    run.gameMode = mode;
    if (!patternMap.empty()) run.patternMap = patternMap;
    CreateModeData();
    RGMusicManager::Inst()->PlayEffect(audio_clip);

    // Comes after the mode, the map and the mode's data are set, so that the saved run contains
    // them.
    LobbyExit::SaveForMode();
    // The plot scene takes the place of the usual change of scene.
    if (needPlot()) return EnterPlot();
    RGGameProcess::Inst()->NextScene();
}

void ModeGate::EnterPlot() {
    RGMusicManager::Inst()->StopBgm();
    AssetBundleLoader::Inst()->LoadScene("Scene_Plot_Defence");
}

void ModeGate::CreateModeData() {
    if (mode != emGameMode::Defence) return;
    BattleData& run = BattleData::data();
    run.defenceMode = std::make_shared<DefenceModeData>();
    // Adds to the count, so this must run once per entry: a second call would give 10 more talents
    // instead of 5, and start the defence data afresh.
    run.buffCount += defence_talents;
}

void BossrushDoorEnter::TriggerEnter(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other))
        Focus::Take(hero, object(), ScriptLocalization::Get("Object_transfer_gate"), 2.7f);
}
void BossrushDoorEnter::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Leave(hero, object());
}

void BossrushDoorEnter::ItemTrigger(Ref<RGController> controller) {
    if (!controller->IsLocalPlayer()) return;
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    if (LobbyExit::Take()) {
        Announce(emGameMode::BossRush);
        const Ref<RGGameProcess> process = RGGameProcess::Inst();
        // Reads the flag and clears it in one step, so that it counts for a single entry.
        if (std::exchange(process->use_br_ticket_flag, false)) BattleData::data().gameMode = emGameMode::BossRush;
        LobbyExit::SaveForMode();
        process->NextScene();
    }
    // Also reached when the exit was already taken, so the hero lets go of the door either way.
    controller->SetItemtf({});
}

CLASS(ModeGate, RGStateItem) { FIELDS(mode, audio_clip, bundleName, patternMap); }
CLASS(BossrushDoorEnter, Behaviour) { FIELDS(audio_clip); }
