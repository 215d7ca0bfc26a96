#include "game/lobby/room_door.h"

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/run/events.h"
#include "game/foundation/run/game_process.h"
#include "game/foundation/run/game_util.h"
#include "game/foundation/run/music_manager.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/lobby_exit.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/objects/focus.h"

void RoomDoorEnter::TriggerEnter(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!hero || !LobbyExit::Take()) return;
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    hero->SetItemtf({});

    LobbyExit::SaveRoom();
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    const bool alone = GameUtil::IsSingleGame();
    if (alone) process->SetUpPlayerInfo();
    LobbyExit::SaveProgress(0);
    if (!alone) return process->GoToMultiRoom();

    EnterModeEvent entered;
    entered.game_mode = emGameMode::Normal;
    SimpleEventManager::Raise(entered);
    BattleData::data().gameMode = emGameMode::Normal;
    process->use_br_ticket_flag = false;
    process->NextScene();
}

void RoomDoor::TriggerEnter(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Take(hero, object(), ScriptLocalization::Get("Object_room_door"), 3);
}
void RoomDoor::TriggerExit(Ref<Collider> other) {
    if (const Ref<RGController> hero = Focus::HeroOf(other)) Focus::Leave(hero, object());
}
void RoomDoor::ItemTrigger(Ref<RGController> controller) {
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    process->SetUpPlayerInfo();
    process->this_index = 0;
    process->NextScene();
    RGMusicManager::Inst()->PlayEffect(audio_clip);
    controller->SetItemtf({});
    PlayerSaveData::Save();
}

CLASS(RoomDoorEnter, Behaviour) { FIELDS(audio_clip); }
CLASS(RoomDoor, Behaviour) { FIELDS(audio_clip); }
