/*
 * Takes players out of the hero room, by walking into the portal or by opening the plain door. The
 * portal holds guests back until the host is ready, then Enter claims the exit through LobbyExit,
 * saves, and leads either to the friends' room or into a normal run. The plain door saves the room
 * and goes straight to the next scene.
 */
#include "game/lobby/room_door.h"

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/util/events.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/lobby_exit.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

// Only a guest waits. The host is never held up by itself, and with no host known the way is open.
// SetupServerController runs first because serverController is read right after it.
static bool WaitsForHost() {
    if (!GameUtil::IsMultiGame()) return false;
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    players->SetupServerController();
    const Ref<NetPlayerController> host = players->serverController;
    return host && host != players->localController && !host->IsReady();
}

void RoomDoorEnter::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero) return;
    if (!WaitsForHost()) return Enter(hero);
    UICanvas::Inst()->ShowTempMessage("I_wait_server_ready", 3, true);
    hero->SetItemtf({});
}

// Whoever came before the host is taken along as soon as the host has gone through.
void RoomDoorEnter::TriggerStay(Ref<Collider> other) {
    // Once the exit is taken, a hero who still stands in the portal is ignored.
    const Ref<RGController> hero = LobbyExit::Taken() ? nullptr : Focus::HeroOf(other);
    if (hero && !WaitsForHost()) Enter(hero);
}

void RoomDoorEnter::Enter(const Ref<RGController>& hero) {
    // TriggerEnter and TriggerStay can both get here, for several heroes too. Only the call that
    // obtains the exit goes on.
    if (!LobbyExit::Take()) return;
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    hero->SetItemtf({});

    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    const bool alone = GameUtil::IsSingleGame();
    if (alone)
        LobbyExit::SaveRoom(), LobbyExit::TakeAlong();
    else
        LobbyExit::GoToFriends();
    LobbyExit::SaveProgress(0);
    // What follows is for a player alone; friends go to their own room without a mode being set
    // here.
    if (!alone) return process->GoToMultiRoom();

    EnterModeEvent entered;
    entered.game_mode = emGameMode::Normal;
    // Raised before gameMode is written, so the event carries the mode itself.
    SimpleEventManager::Raise(entered);
    BattleData::data().gameMode = emGameMode::Normal;
    process->use_br_ticket_flag = false;
    process->NextScene();
}

void RoomDoor::WhenStarted() {
    if (GameUtil::InMultiGame()) object()->SetActive(false);
}

void RoomDoor::ItemTrigger(Ref<RGController> controller) {
    LobbyExit::SaveRoom();
    ItemData::Save();
    LobbyExit::TakeAlong();
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    // Set before NextScene, so that the change of scene starts from index 0.
    process->this_index = 0;
    process->NextScene();
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    controller->SetItemtf({});
    PlayerSaveData::Save();
}

CLASS(RoomDoorEnter, Behaviour) { FIELDS(audio_clip); }
CLASS(RoomDoor, LobbyObject) { FIELDS(audio_clip); }
