/*
 * Carries out the messages of a networked run where they arrive. RegisterHandlers ties message ids
 * to methods, by the device's role and by whether its hero stands yet. On the host, a method
 * typically checks the request and either relays it to the others or hands it to the RGGameInfo
 * method that decides and tells the clients; on a client it takes the step it is told of. The role
 * is read while registering, so it must be settled before that.
 */
#include "game/multiplayer/game_hub.h"

#include <algorithm>

#include "engine/core/start_now.h"
#include "engine/net/network.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/callable_by_message.h"
#include "game/hud/buff_bar.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/teammate_hp.h"
#include "game/objects/trade/paid_talk.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"

namespace {

// A message that would go beyond one of these bounds is dropped whole, not clamped to it.
constexpr int most_damage = 99999999, most_attacks = 16, most_talents = 32;
constexpr float longest_delay = 60;  // seconds

bool Hosts() { return NetControllerManager::Inst()->isServer; }

// Whatever a message claims, it speaks for its connection's player.
int PlayerOf(int connection) { return NetworkServer::PlayerOf(connection)->netId; }

// Bits, so that one registration can name several. hosts_client is the client side on the host's
// own device, client that of the other devices.
enum Listener { server = 1, hosts_client = 2, client = 4 };
// Until this device's hero stands in the scene, what only holds for a moment is dropped, and what changes the level waits.
enum Gate { always, of_the_moment, of_the_level };

// Registers one method for one message, wrapped in the checks common to all. The wrapper looks up
// RGGameInfo and its hub on arrival, not now, so a hub replaced by SetClient is never called
// through an old pointer.
template <class Record> void Hear(GameMsgType id, void (GameHub::*handle)(const Record&, int), int listeners, Gate gate) {
    const auto handler = [=](bool on_server) {
        return HandlerOf<Record>([=](const Record& record, int from) {
            const Ref<RGGameInfo> info = RGGameInfo::Inst();
            // Captures by copy, because KeepForHeroes may hold it long after the handler has
            // returned and the record is gone.
            const auto hear = [=] {
                // The sender is looked up when the message is carried out, not when it comes: a
                // kept message whose sender has lost his player by then is dropped. Methods that
                // call PlayerOf rely on this, as it reads netId without a check.
                if (!on_server || NetworkServer::PlayerOf(from)) (info->hub().*handle)(record, from);
            };
            // A message of_the_moment takes neither branch while no hero stands, and so is
            // dropped.
            if (gate == always || info->isSetUp())
                hear();
            else if (gate == of_the_level)
                info->hub().KeepForHeroes(hear);
        });
    };
    // For server | client, which is 5, the host registers the server side (5 & 1) but not its own
    // client (5 & 2 is 0), and another device registers its client (5 & 4). So no device handles
    // such a message twice.
    if (Hosts() && listeners & server) NetworkServer::RegisterHandler(id, handler(true));
    if (listeners & (Hosts() ? hosts_client : client)) NetworkClient::RegisterHandler(id, handler(false));
}

}  // namespace

// Seeds, changes of scene and the end of a run are heard always, since a device may be between
// scenes then. What touches things in the level needs them to be there: motion is soon out of date
// and may be lost, the rest must be kept.
void GameHub::RegisterHandlers() {
    Hear(MsgSampleSeed, &GameHub::GetSampleSeedMessage, client, always);
    Hear(MsgMapSeed, &GameHub::GetMapSeedMessage, hosts_client | client, always);
    Hear(MsgRandomSeed, &GameHub::GetRandomSeedMessage, hosts_client | client, always);
    Hear(MsgPosition, &GameHub::GetPositionMessage, server | client, of_the_moment);
    Hear(MsgHurtEnemy, &GameHub::GetHurtEnemyMessage, server | client, of_the_level);
    Hear(MsgTalents, &GameHub::GetTalentsMessage, client, always);
    Hear(MsgSelectBuff, &GameHub::GetSelectBuffMessage, client, always);
    Hear(MsgRandomReady, &GameHub::GetRandomReadyMessage, server, always);
    Hear(MsgReborn, &GameHub::GetRebornMessage, server | client, of_the_level);
    Hear(MsgReadyNextScene, &GameHub::GetCliendReadyToNextScence, server, always);
    Hear(MsgItemTrigger, &GameHub::GetItemTriggerMessage, server, of_the_level);
    // The host hears its own result here, because SendItemTriggerResult sends to all and does
    // nothing else on the host. For MsgItemFusion it isn't a listener on its own client:
    // SendItemFusionMessage calls Fuse there directly.
    Hear(MsgItemTriggerResult, &GameHub::GetItemTriggerResult, hosts_client | client, of_the_level);
    Hear(MsgGameFail, &GameHub::GetGameFailMessage, server | client, always);
    Hear(MsgDead, &GameHub::GetDeadMessage, server | client, of_the_level);
    Hear(MsgDestroy, &GameHub::GetDestroyMessage, server | client, of_the_level);
    Hear(MsgMercenaryPick, &GameHub::GetMercenaryPickWeapon, hosts_client | client, of_the_level);
    Hear(MsgEnemyPosition, &GameHub::GetEnemyPositionMessage, client, of_the_moment);
    Hear(MsgRoomClear, &GameHub::GetRoomClearMessage, server | client, of_the_level);
    Hear(MsgRoomStart, &GameHub::GetRoomStartMessage, server | client, of_the_level);
    Hear(MsgCustom, &GameHub::GetCustomMessage, server | client, of_the_level);
    Hear(MsgEnemyForce, &GameHub::GetEnemyForceMessage, server | client, of_the_moment);
    Hear(MsgEnemyAttack, &GameHub::GetEnemyAttack, server | client, of_the_moment);
    Hear(MsgNextLevel, &GameHub::GetNextLevel, server | client, always);
    Hear(MsgItemFusion, &GameHub::GetItemFusionMessage, server | client, of_the_level);
    Hear(MsgRunEnded, &GameHub::GetRunEnded, client, always);
    Hear(MsgSecondLife, &GameHub::GetSecondLife, client, always);
    Hear(MsgForceDisConnect, &GameHub::ForceDisConnect, server | client, always);
    Log(Hosts() ? "RegisterHandler NetworkServer" : "RegisterHandler my_client");
}

// --- Passing on ---

void GameHub::SendToOthers(int id, const std::string& record, int connection) {
    // An id may be left without a player, hence the check for null.
    for (const auto& [net_id, player] : NetControllerManager::Inst()->id2Controllers)
        if (player && player->connectionToClient != connection) NetworkServer::SendToClient(player->connectionToClient, id, record);
}
void GameHub::SendToClients(int id, const std::string& record) { SendToOthers(id, record, own_client); }
// -1 leaves nobody out, so the host's own client gets the message too.
void GameHub::SendToAll(int id, const std::string& record) { SendToOthers(id, record, -1); }
void GameHub::SendToOtherClients(int id, const std::string& record, int connection) {
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    for (const Ref<NetPlayerController>& player : players->controllers) Log("connection:" + std::to_string(player->connectionToClient));
    // Starts at 1 because 0 is the host's own connection: with three players it sends to 1 and 2,
    // less the one left out.
    for (int number = 1; number < players->playerCount; ++number)
        if (number != connection) NetworkServer::SendToClient(number, id, record);
}
void GameHub::SendOn(int id, const std::string& record) {
    if (Hosts())
        SendToClients(id, record);
    else
        NetworkClient::Send(id, record);
}

// --- The run ---

void GameHub::GetTalentsMessage(const TalentsMessage& message, int) {
    // Besides real talents -1 may stand in a place, but not 0. One unknown entry drops the whole
    // offer, so the bar never shows part of one.
    const auto known = [](int talent) { return talent == -1 || (talent > 0 && talent < int(emBuff::Count)); };
    if (!takes_seeds || !std::ranges::all_of(message.offered, known)) return;
    offered = message;
    if (const Ref<UIBuffBar> bar = FindOfType<UIBuffBar>()) bar->HostOffers(message.offered);
}

void GameHub::GetSelectBuffMessage(const IntegerMessage& buff, int) {
    // With 32 talents already held, a further one is refused before the bar hears of it.
    if (RGGameProcess::Inst()->GetBuffCount() >= most_talents) return;
    if (buff.value <= 0 || buff.value >= int(emBuff::Count)) return;
    RGGameProcess::Inst()->SyncGetLoadingBuff(buff.value);
    if (const Ref<UIBuffBar> offer = FindOfType<UIBuffBar>()) offer->HostHasChosen(buff.value);
}

// Whoever waits for the next level has saved an earlier one. He would go elsewhere than the others after the last, and be paid for less.
void GameHub::CatchUp() {
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    players->GenControllerList();
    players->SetupServerController();
    // Only a device that waits takes over the host's level and stone index; one that plays keeps
    // its own. Without a host's player to read from, the saved values stay.
    if (!players->netContinue || !players->serverController) return;
    RGGameProcess::Inst()->this_index = players->serverController->run_level;
    PlayerSaveData::magic_stone_index = players->serverController->run_stone;
}

void GameHub::GetNextLevel(const EmptyMessage&, int) {
    // The host has already taken this step itself in SendNextLevel.
    if (Hosts()) return;
    // Either this device's hero is saved, or, if none stands here, the host's progress is taken
    // over. Both must happen before NextScene leaves the level.
    if (info.isSetUp())
        RGGameProcess::Inst()->SetUpPlayerInfo();
    else
        CatchUp();
    RGGameProcess::Inst()->NextScene();
    RGMusicManager::Inst()->StopBgm();
}

bool GameHub::FailOnce() {
    // Sets the flag and reads its old value in one step, so the run ends once however many reports
    // come in. The flag is not reset here: a new run gets a new hub from SetClient.
    if (std::exchange(failed, true)) return false;
    if (!info.isSetUp()) CatchUp();
    RGGameProcess::Inst()->EndRun();
    // While this call is pending, SendNextLevel refuses to go on. SetClient cancels it when
    // another game begins.
    info.CallLater("GameFail", 2);
    return true;
}

// A client takes the host's word. The host takes a client's message merely as a reason to look for
// itself whether all are dead.
void GameHub::GetGameFailMessage(const EmptyMessage&, int) {
    if (!Hosts())
        FailOnce();
    else if (!failed)
        NetControllerManager::Inst()->CheckAllDead();
}

void GameHub::BeginSecondLife() {
    // Players without a hero in the scene are passed over; the run's record of the players is set
    // up after the loop, when the others have been revived.
    for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers)
        if (player && player->controller) player->controller->DoReborn(false);
    RGGameProcess::Inst()->SetUpPlayerInfoReBorn();
}
void GameHub::GetSecondLife(const EmptyMessage&, int) {
    if (Scene::Name() == "Scene_Game") BeginSecondLife();
}

void GameHub::TellRunEnded() {
    if (Hosts()) SendToClients(MsgRunEnded, {});
}
void GameHub::GetRunEnded(const EmptyMessage&, int) { EndRunOfWaiting(); }
void GameHub::EndRunOfWaiting() {
    if (!NetControllerManager::netContinue) return;
    // Comes before EndRun, so that the run is closed with the host's level and not with the older
    // saved one.
    CatchUp();
    RGGameProcess::Inst()->EndRun();
}

// The message names nobody: the connection it came by is the one closed, so a player can end no
// connection but his own.
void GameHub::ForceDisConnect(const EmptyMessage&, int from) { NetworkServer::Disconnect(from, NetworkError::Ok); }

// --- Rooms ---

void GameHub::StartRoom(const RoomStartMessage& message) {
    const Ref<RGRoomX> room = RGGetPath::Get<RGRoomX>(message.transformId);
    // A room that has begun is left alone, so hearing the same start twice does no harm.
    if (room && room->process == RoomState::not_entered) room->StartRoom(message.position.x, message.position.y);
}

// The heroes are put there.
static bool IsAt(const RGRoomX& room, Vec2 place) {
    // A rough reach, not the room's outline: a room of 20 by 12 accepts places up to 32 plus one
    // cell away from its position.
    return Distance(room.Position(), place) <= float(MapManagerLevel::cell + room.room_width + room.room_height);
}

void GameHub::GetRoomStartMessage(const RoomStartMessage& message, int) {
    const Ref<RGRoomX> room = RGGetPath::Get<RGRoomX>(message.transformId);
    if (!room || !IsAt(*room, message.position)) return;
    // The host opens an unentered room only while no other is being fought in. For a room already
    // entered it repeats the start: StartRoom ignores that where the room runs, and begins it on a
    // device that has not done so.
    if (!Hosts())
        StartRoom(message);
    else if (room->process != RoomState::not_entered || !MapManager::RoomInFight())
        info.SendRoomStartMessage(message.transformId, message.position.x, message.position.y);
}

void GameHub::GetRoomClearMessage(const IntegerMessage& id, int) {
    const Ref<RGRoomX> room = RGGetPath::Get<RGRoomX>(id.value);
    if (!room) return;
    // The host skips the clearing if its room is clear already, but still tells the clients below.
    if (!Hosts() || !room->IsClear()) room->ForceClearRoom();
    if (Hosts()) info.SendRoomClearMessage(id.value);
}

// --- Things ---

void GameHub::GetItemTriggerMessage(const ItemTriggerMessage& message, int from) {
    // The player is taken from the connection, not from p_index in the message, and must have a
    // hero. Whether the thing can still be used is decided in SendItemTriggerResult.
    if (message.ext_info.empty() && NetControllerManager::Inst()->HeroOf(PlayerOf(from)))
        info.SendItemTriggerResult(message.transformId, PlayerOf(from), {});
}

static void CountGrantTo(int player) {
    const auto& players = NetControllerManager::Inst()->id2Controllers;
    // Uses find, because operator[] would add an empty player for an unknown index.
    if (const auto found = players.find(player); found != players.end() && found->second) ++found->second->grants;
}

void GameHub::GetItemTriggerResult(const ItemTriggerMessage& message, int) {
    if (!message.ext_info.empty()) return;
    // Counted before the thing is looked up, so the count depends on the message alone and not on
    // what this device finds.
    CountGrantTo(message.p_index);
    Coins::Release(RGGetPath::GetTransform(message.transformId));
    RGGetPath::Trigger({message.transformId, message.p_index});
}

void GameHub::Fuse(const ItemTriggerMessage& message) {
    CountGrantTo(message.p_index);
    const Ref<RGWeapon> weapon = RGGetPath::Get<RGWeapon>(message.transformId);
    // If hero or weapon is missing here, nothing is fused, though the grant above has been
    // counted.
    if (const Ref<RGController> hero = NetControllerManager::Inst()->HeroOf(message.p_index); hero && weapon)
        NetPlayerController::InTurn(hero, [&] { weapon->SyncFusionTrigger(hero); });
}

void GameHub::GetItemFusionMessage(const ItemTriggerMessage& message, int from) {
    if (!message.ext_info.empty()) return;
    // A client fuses as told. The host puts the sender's own player in place of p_index, and
    // SendItemFusionMessage checks that the weapon is still free.
    if (!Hosts())
        Fuse(message);
    else if (NetControllerManager::Inst()->HeroOf(PlayerOf(from)))
        info.SendItemFusionMessage(message.transformId, PlayerOf(from));
}

void GameHub::GetMercenaryPickWeapon(const MercenaryPickMessage& message, int) { RGGetPath::Arm({message.mercenaryId, message.weaponId}); }

void GameHub::GetRebornMessage(const RebornMessage& message, int from) {
    if (Hosts()) SendToOthers(MsgReborn, ToWire(message), from);
    if (const Ref<NetTeammateHp> bar = RGGetPath::Get<NetTeammateHp>(message.transformNetId)) bar->GetReloadResult(message.value);
}

void GameHub::GetPositionMessage(const PositionMessage& message, int from) {
    if (Hosts())
        SendToOthers(MsgPosition, ToWire(message), from);
    else if (const Ref<Object> object = RGGetPath::GetTransform(message.transformId))
        object->SetPosition(message.position);
}

void GameHub::GetDestroyMessage(const DestroyMessage& message, int from) {
    // Checked before the relay, so an overlong delay reaches no other device either.
    if (message.delay > longest_delay) return;
    if (Hosts()) SendToOthers(MsgDestroy, ToWire(message), from);
    Destroy(RGGetPath::GetTransform(message.transformId), message.delay);
}

static bool IsOffered(const CustomMessage& message) {
    const Ref<Object> object = RGGetPath::GetTransform(message.transformId);
    // One component that offers the name is enough. A missing object counts as not offering, which
    // is what lets CallByName use the object without checking it again.
    return object && std::ranges::any_of(object->GetAll<CallableByMessage>(),
                                         [&](const auto& callable) { return callable->OffersToPeers(message.methodName); });
}

void GameHub::CallByName(const CustomMessage& message) {
    // Asked again here because the host's own calls come through SendCustomMessage and never pass
    // GetCustomMessage.
    if (IsOffered(message)) RGGetPath::GetTransform(message.transformId)->Send(message.methodName);
}

void GameHub::GetCustomMessage(const CustomMessage& message, int) {
    if (!IsOffered(message)) return;
    StartNow();  // a mech may have hidden it until this frame
    if (Hosts())
        info.SendCustomMessage(message.transformId, message.methodName);
    else
        CallByName(message);
}

// --- Foes ---

void GameHub::GetEnemyPositionMessage(const EnemyMotionMessage& message, int) {
    const Ref<RGEController> enemy = RGGetPath::GetEnemy(message.transformId);
    if (!enemy) return;
    enemy->SyncEnemy(message.position, message.direction);
    enemy->SyncForce(message.forceDirection, message.inertial);
}

void GameHub::GetEnemyForceMessage(const EnemyForceMessage& message, int) {
    // The host hears this message but leaves its foe alone; it has an effect on clients only.
    if (const Ref<RGEController> enemy = RGGetPath::GetEnemy(message.transformId); enemy && !Hosts())
        enemy->SyncForce(message.direction, message.inertial);
}

void GameHub::GetEnemyAttack(const GetHurtMessage& message, int) {
    const Ref<RGEController> enemy = RGGetPath::GetEnemy(message.transformId);
    // The record is shared with blows: for an attack its damage field carries the attack's index,
    // and 0 to 16 are accepted.
    const int index = message.damage;
    if (!enemy || enemy->dead || index < 0 || index > most_attacks) return;
    if (Hosts())
        info.SendEnemyAttack(message.transformId, index);
    else
        enemy->SyncAttack(index);
}

void GameHub::GetHurtEnemyMessage(const GetHurtMessage& message, int from) {
    if (message.damage < 0 || message.damage > most_damage) return;
    // Relayed before the foe is looked up, so a blow still counts on the other devices when the
    // host no longer finds the foe.
    if (Hosts()) SendToOthers(MsgHurtEnemy, ToWire(message), from);
    // The last blow comes after the death that it caused, and still counts: a boss felled from above half its health pays its orbs.
    if (const Ref<RGEController> enemy = RGGetPath::GetEnemy(message.transformId)) enemy->SyncGetHurt(message.damage);
}

void GameHub::HandleDead(int id, int killerId) { RGGetPath::Kill({id, killerId}); }

void GameHub::GetDeadMessage(const DeadMessage& message, int) {
    // Unlike a blow, a death also goes back to the client that reported it: SendDeadMessage tells
    // all clients and then handles it on the host.
    if (Hosts())
        info.SendDeadMessage(message.transfromId, message.killerId);
    else
        HandleDead(message.transfromId, message.killerId);
}
