/*
 * Sends the messages of a run and takes the host's own part in them. A client's call mostly just
 * asks the host; the host's call checks where needed, tells the clients and takes the step itself,
 * either directly or by hearing its own message. The receiving side is a GameHub, made when first
 * needed and replaced whenever SetClient begins a networked game, so what it remembers doesn't
 * pass from one game to the next.
 */
#include "game/multiplayer/game_info.h"

#include <algorithm>

#include "engine/net/network.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/random/unseeded.h"
#include "game/multiplayer/game_hub.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/item_interface.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"

// The comma expression sets the function while statics are initialised; the bool exists merely to
// give it a place to run. The seed is read at each call, so a later change of it counts.
[[maybe_unused]] static const bool told = (
    seed_of_the_unseeded = [] { return RGGameInfo::Inst()->sample_random_seed; }, true);

static bool Hosts() { return NetControllerManager::Inst()->isServer; }

void RGGameInfo::SetClient() {
    // A failure still pending from the last game would otherwise end the new one.
    CancelCalls("GameFail");
    listening = std::make_shared<GameHub>(*this);
    listening->RegisterHandlers();
}

GameHub& RGGameInfo::hub() {
    // A hub made here has no handlers registered; that happens in SetClient alone.
    if (!listening) listening = std::make_shared<GameHub>(*this);
    return *listening;
}

bool RGGameInfo::isSetUp() {
    const Ref<NetPlayerController> local = NetControllerManager::Inst()->localController;
    return local && local->set_controller;
}

void RGGameInfo::AfterFrames() {
    if (!NetworkClient::active()) return;
    RGGetPath::ProcessUnhandleEvents();
    hub().CheckScenes();
}

void RGGameInfo::SyncMessageToOthers(int id, const std::string& record, int connection) { GameHub::SendToOthers(id, record, connection); }
void RGGameInfo::SyncMessageToAll(int id, const std::string& record) { GameHub::SendToAll(id, record); }
void RGGameInfo::SyncMessageToOtherClients(int id, const std::string& record, int connection) {
    GameHub::SendToOtherClients(id, record, connection);
}

// --- The run ---

void RGGameInfo::SendTalentsMessage(const std::vector<int>& offered) {
    TalentsMessage message;
    // The copy doesn't check lengths: offered must not hold more than the message has places. With
    // fewer, the remaining places keep their initial value.
    std::ranges::copy(offered, message.offered.begin());
    GameHub::SendToClients(MsgTalents, ToWire(message));
}
void RGGameInfo::SendSelectBuffMessage(int buff) { GameHub::SendToClients(MsgSelectBuff, ToWire(IntegerMessage{buff})); }

void RGGameInfo::SendNextLevel() {
    if (GameUtil::IsMultiGame()) {
        // A client does nothing here: it moves on when MsgNextLevel reaches it.
        if (!Hosts() || IsCallPending("GameFail")) return;  // a lost run leads to its statement only
        GameHub::SendToClients(MsgNextLevel, {});
        // Written before SetUpPlayerInfo, so the mark is in place when that runs.
        BattleData::data().marks[NetPlayerController::stone_mark] = PlayerSaveData::magic_stone_index;
    }
    RGGameProcess::Inst()->SetUpPlayerInfo();
    RGGameProcess::Inst()->NextScene();
    RGMusicManager::Inst()->StopBgm();
}

void RGGameInfo::SendGameFailMessage() {
    // A client reports each time and leaves the ending to the host's answer. The host ends the run
    // through FailOnce and sends for the first failure only, so repeated reports aren't spread.
    if (!Hosts() || hub().FailOnce()) GameHub::SendOn(MsgGameFail, {});
}

void RGGameInfo::GameFail() {
    if (GameUtil::IsMultiGame()) RGGameProcess::Inst()->GameFail();
}

void RGGameInfo::SendSecondLife() {
    GameHub::SendToClients(MsgSecondLife, {});
    // SendToClients leaves out the host's own client, so the host must take the step itself. The
    // same holds for the other direct calls into GameHub that follow a send below.
    GameHub::BeginSecondLife();
}

void RGGameInfo::SendForceDisConnect() {
    if (!Hosts()) NetworkClient::Send(MsgForceDisConnect, {});
}

// --- Rooms and things ---

void RGGameInfo::SendRoomStartMessage(int id, float x, float y) {
    const RoomStartMessage message{id, {x, y}};
    GameHub::SendOn(MsgRoomStart, ToWire(message));
    if (Hosts()) GameHub::StartRoom(message);
}

// Clears nothing itself: for a client's report, GetRoomClearMessage has done so on the host before
// it calls this.
void RGGameInfo::SendRoomClearMessage(int id) { GameHub::SendOn(MsgRoomClear, ToWire(IntegerMessage{id})); }

void RGGameInfo::SendItemTriggerMessage(int id, int p_index, std::string ext_info) {
    // ext_info is not sent along, and the host goes by the connection rather than by p_index.
    if (!Hosts())
        NetworkClient::Send(MsgItemTrigger, ToWire(ItemTriggerMessage{id, p_index}));
    else if (ext_info.empty())
        SendItemTriggerResult(id, p_index, {});
}

void RGGameInfo::SendItemTriggerResult(int id, int p_index, std::string) {
    const Ref<ItemInterface> item = RGGetPath::Get<ItemInterface>(id);
    // The host alone judges whether the thing can be used. It then sends to its own client too,
    // and so triggers the thing in GetItemTriggerResult like everybody else.
    if (Hosts() && item && item->CanUse()) GameHub::SendToAll(MsgItemTriggerResult, ToWire(ItemTriggerMessage{id, p_index}));
}

void RGGameInfo::SendItemFusionMessage(int id, int p_index) {
    const ItemTriggerMessage message{id, p_index};
    if (!Hosts()) return NetworkClient::Send(MsgItemFusion, ToWire(message));
    // Of two who reach for one weapon, one gets it.
    if (const Ref<RGWeapon> weapon = RGGetPath::Get<RGWeapon>(id); !weapon || !weapon->CanUse()) return;
    GameHub::SendToClients(MsgItemFusion, ToWire(message));
    GameHub::Fuse(message);
}

void RGGameInfo::SendMercenaryPickWeapon(int mercenaryId, int weaponId) {
    // A hero may have pressed at it a moment ago.
    if (const Ref<RGWeapon> weapon = RGGetPath::Get<RGWeapon>(weaponId); !weapon || !weapon->CanUse()) return;
    GameHub::SendToAll(MsgMercenaryPick, ToWire(MercenaryPickMessage{mercenaryId, weaponId}));
}

void RGGameInfo::SendRebornMessage(int id, bool success) { GameHub::SendOn(MsgReborn, ToWire(RebornMessage{id, success})); }

void RGGameInfo::SendPositionMessage(int id, float x, float y, float z) {
    if (!Hosts()) NetworkClient::Send(MsgPosition, ToWire(PositionMessage{id, {x, y}, z}));
}

void RGGameInfo::SendDestroyMessage(int id, float delay) {
    // Done here at once, since the message doesn't come back: the host's relay leaves out the
    // sender.
    Destroy(RGGetPath::GetTransform(id), delay);
    GameHub::SendOn(MsgDestroy, ToWire(DestroyMessage{id, delay}));
}

void RGGameInfo::SendCustomMessage(int id, std::string methodName) {
    const CustomMessage message{id, std::move(methodName)};
    // A client only asks; its own call is made when the host's message returns.
    GameHub::SendOn(MsgCustom, ToWire(message));
    if (Hosts()) GameHub::CallByName(message);
}

// --- Foes ---

void RGGameInfo::SendEnemyPositionMessage(int id, Vec2 position, Vec2 direction, Vec2 force_direction, float inertia) {
    // The host registers no handler for this on its own client, so its foes aren't moved by their
    // own echo. Inertia stands before the force's direction in the record, unlike in the
    // parameters.
    NetworkServer::SendToAll(MsgEnemyPosition, ToWire(EnemyMotionMessage{id, position, direction, inertia, force_direction}));
}

void RGGameInfo::SendEnemyForceMessage(int id, float inertia, Vec2 force_direction) {
    GameHub::SendToClients(MsgEnemyForce, ToWire(EnemyForceMessage{id, inertia, force_direction}));
}

void RGGameInfo::SendEnemyAttack(int id, int index) {
    const Ref<RGEController> enemy = RGGetPath::Get<RGEController>(id);
    // A client may ask about a foe it doesn't find. The host needs the foe, as it calls SyncAttack
    // on it below.
    if (!isSetUp() || (Hosts() && !enemy)) return;
    GameHub::SendOn(MsgEnemyAttack, ToWire(GetHurtMessage{id, index}));
    if (Hosts()) enemy->SyncAttack(index);
}

void RGGameInfo::SendHurtEnemyMessage(int id, int damage) { GameHub::SendOn(MsgHurtEnemy, ToWire(GetHurtMessage{id, damage})); }

void RGGameInfo::SendDeadMessage(int id, int killerId) {
    GameHub::SendOn(MsgDead, ToWire(DeadMessage{id, killerId}));
    if (Hosts()) GameHub::HandleDead(id, killerId);
}

// GameFail is listed because FailOnce has it called later by its name.
CLASS(RGGameInfo, Behaviour) { METHODS(GameFail); }
