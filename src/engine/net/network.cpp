/*
 * Runs a multiplayer game in which one device hosts and the others join it. The host is server and
 * client at once: messages between its two halves go through a queue, `own_messages`, while guests
 * are reached through the Transport. Arriving packets are split into records, and each goes to the
 * handler for its id, either one of the built-in ones or one the game registered. The
 * NetworkManager starts and stops the Session, which holds all state, and its hooks decide what
 * happens when somebody connects, gets ready, asks for a player or leaves.
 */
#include "engine/net/network.h"

#include <algorithm>
#include <deque>
#include <map>

#include "engine/content/bundle.h"
#include "engine/core/frame_parts.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/net/remote_call.h"
#include "engine/net/transport.h"

namespace engine {

namespace {

constexpr int own_client = 0, to_host = 1;  // connections: on a host, and on a client
constexpr int most_packets_a_frame = 2000;  // a flood doesn't stop the game

// One for each client, the host's own included. `ready` decides whether SendToGuests reaches it,
// and `since` starts the time in which it has to get a player.
struct Connection {
    bool ready = false;  // knows the players, and hears their calls
    Ref<NetworkBehaviour> player;
    double since = Time::Real();
};

// A message from the host to itself. `to_server` picks the set of handlers, because both halves
// live in the same session.
struct OwnMessage {
    bool to_server;
    int id;
    std::string body;
};

// The game that runs. Whoever calls out of it holds on to it, and looks afterwards whether it has `ended`.
struct Session {
    NetworkManager* manager = nullptr;
    bool hosts = false, ended = false;
    std::unique_ptr<Transport> transport;
    std::map<int, Connection> connections;
    std::map<int, Ref<NetworkBehaviour>> players;  // by net id
    // The newest number that was sent, and that has come, of each call of each player whose order counts.
    std::map<std::pair<int, int>, int> sent, heard_commands, heard_client_calls;
    std::map<int, NetHandler> server_handlers, client_handlers;
    std::deque<OwnMessage> own_messages;
    int last_net_id = 0;
    std::string awaited_scene;
};
std::shared_ptr<Session> session;

// Made at first use, so that a RemoteCall built during static initialization finds it. Sorted by
// id, which gives All the same order on every device.
std::map<int, const RemoteCall*>& RemoteCalls() {
    static std::map<int, const RemoteCall*> all;
    return all;
}

bool Fits(int id, const std::string& body) {
    if (body.size() > Transport::longest_message) LogWarning("Message " + std::to_string(id) + " is too long to be sent");
    return body.size() <= Transport::longest_message;
}

// To the other devices that know the players.
void SendToGuests(int id, const std::string& body, NetChannel channel = NetChannel::reliable) {
    const std::string message = Transport::Frame(id, body);
    for (const auto& [number, connection] : session->connections)
        if (number != own_client && connection.ready) session->transport->Send(number, channel, message);
}

std::string StateOf(NetworkBehaviour& player) {
    NetWriter writer;
    player.OnSerialize(writer);
    return writer.bytes;
}

// Writes what Spawn reads, in the same order: the net id, whether the player is the receiver's
// own, and the state.
void ShowPlayer(NetworkBehaviour& player, int to) {
    NetworkServer::SendToClient(to, msg_spawn, ToWire(player.netId, player.connectionToClient == to) + StateOf(player));
}

// Clones and registers a player, on the host as on a client. WhenSpawned is left to the caller,
// who first has to fill in the state or the connection.
Ref<NetworkBehaviour> MakePlayer(int net_id, bool local) {
    const Ref<NetworkBehaviour> player = Clone(session->manager->playerPrefab)->Get<NetworkBehaviour>();
    KeepAcrossScenes(player->object());
    player->netId = net_id;
    player->isLocalPlayer = local;
    return session->players[net_id] = player;
}

// Taken out of the map before it is destroyed, so that code run by the destruction doesn't find it
// any more. The session is a parameter because Stop has already cleared the global one.
void RemovePlayer(Session& from, int net_id) {
    const auto gone = from.players.extract(net_id);
    if (gone && gone.mapped()) DestroyNow(gone.mapped()->object());
}

Ref<NetworkBehaviour> PlayerNamed(int net_id) {
    const auto found = session->players.find(net_id);
    return found == session->players.end() ? nullptr : found->second;
}

// --- The layer's own messages ---

void RunCall(NetReader& reader, int connection, bool is_command) {
    int id = 0, net_id = 0;
    if (!reader(id, net_id)) return;
    const RemoteCall* call = RemoteCall::Find(id);
    const Ref<NetworkBehaviour> player = PlayerNamed(net_id);
    if (!call || !player || (is_command && player->connectionToClient != connection)) return;
    if (call->channel == NetChannel::newest) {
        // Looked up after the checks above, because it creates an entry if there is none: unknown
        // calls and players leave nothing behind.
        int& newest = (is_command ? session->heard_commands : session->heard_client_calls)[{id, net_id}];
        int number = 0;
        // Drops what was overtaken on the way: after number 8, number 7 is ignored. Counting
        // starts at 1 in Address, so the first one passes the 0 of a new entry.
        if (!reader(number) || number < newest) return;
        newest = number;
    }
    if (const RemoteCall::Runner& run = is_command ? call->command : call->client_call) run(*player, reader);
}

void Spawn(NetReader& reader, int) {
    int net_id = 0;
    bool local = false;
    const auto& players = session->players;
    // A net id is at least 1 and not in use, and no more players are made than `maxPlayers`
    // allows, whatever the host sends.
    if (!reader(net_id, local) || net_id < 1 || players.contains(net_id) || int(players.size()) >= session->manager->maxPlayers) return;
    // One device has at most one player of its own.
    if (local && std::ranges::any_of(players, [](const auto& each) { return each.second && each.second->isLocalPlayer; })) return;
    const Ref<NetworkBehaviour> player = MakePlayer(net_id, local);
    // The state comes first, so that WhenSpawned finds it filled in.
    player->OnDeserialize(reader);
    player->WhenSpawned();
}

void Lose(Session& game, int connection, NetworkError error);

void Despawn(const IntegerMessage& net_id, int from) {
    const Ref<NetworkBehaviour> player = PlayerNamed(net_id.value);
    // A device's own player goes with the connection, and in no other way.
    if (player && player->isLocalPlayer)
        Lose(*session, from, NetworkError::BadMessage);
    else
        RemovePlayer(*session, net_id.value);
}

void GoToScene(const std::string& scene) {
    // Noted before loading, because SceneLoaded answers only to the scene that is awaited.
    session->awaited_scene = scene;
    session->manager->LoadScene(scene);
}

// The handlers use the global session and fetch the connection by its number. It exists, since
// Unpack stops as soon as a connection is gone.
void HearAsServer() {
    auto& handlers = session->server_handlers;
    handlers[msg_command] = [](NetReader& reader, int from) { RunCall(reader, from, true); };
    handlers[msg_ready] = [](NetReader&, int from) {
        // A repeated message does nothing; otherwise all players would be sent again.
        if (!session->connections[from].ready) session->manager->OnServerReady(from);
    };
    handlers[msg_add_player] = [](NetReader&, int from) {
        const Connection& connection = session->connections[from];
        // One player for each connection, and only after it is ready. Asking again is ignored.
        if (connection.ready && !connection.player) session->manager->OnServerAddPlayer(from);
    };
}

// The host sets these up too: its own client hears client calls and the game's own messages
// through them.
void HearAsClient() {
    auto& handlers = session->client_handlers;
    handlers[msg_client_call] = [](NetReader& reader, int from) { RunCall(reader, from, false); };
    handlers[msg_spawn] = Spawn;
    handlers[msg_despawn] = HandlerOf<IntegerMessage>(Despawn);
    handlers[msg_scene] = HandlerOf<StringMessage>([](const StringMessage& scene, int) { GoToScene(scene.value); });
    handlers[msg_state] = [](NetReader& reader, int) {
        if (int net_id = 0; reader(net_id) && PlayerNamed(net_id)) PlayerNamed(net_id)->OnDeserialize(reader);
    };
}

// --- Delivery ---

// False if the message ends before its record does.
bool Deliver(Session& game, bool to_server, int connection, int id, std::string_view body) {
    const auto& handlers = to_server ? game.server_handlers : game.client_handlers;
    const auto found = handlers.find(id);
    if (found == handlers.end()) return true;
    const NetHandler handler = found->second;  // it may replace itself
    NetReader reader(body);
    Guarded(game.manager, "a message from the network", [&] { handler(reader, connection); });
    return !reader.CutShort();
}

// A handler may add messages, and they are delivered in the same loop. Each is taken out before it
// runs, so the queue can grow or the game end meanwhile.
void DeliverOwn(Session& game) {
    while (!game.ended && !game.own_messages.empty()) {
        const OwnMessage message = std::move(game.own_messages.front());
        game.own_messages.pop_front();
        Deliver(game, message.to_server, own_client, message.id, message.body);
    }
}

// For the host one guest is gone and the game goes on. For a client the lost connection is the
// game, so the manager hears of it.
void Lose(Session& game, int connection, NetworkError error) {
    if (game.hosts)
        NetworkServer::Disconnect(connection, error);
    else {
        game.transport->Close(connection, error);
        game.manager->OnClientDisconnect(error);
    }
}

// A packet holds records in a row: the size of the body, two bytes of id, the body. After each one
// the loop looks whether the handler has ended the game or dropped this very connection.
void Unpack(Session& game, int connection, std::string_view packet) {
    for (NetReader reader(packet); !reader.AtEnd() && !game.ended && (!game.hosts || game.connections.contains(connection));) {
        std::uint32_t size = 0;
        reader(size);
        const std::string_view id = reader.Take(2), body = reader.Take(size);
        // The order matters: Good makes sure that the two id bytes are there before they are read.
        // The low byte comes first, so the bytes 2 and 1 make 1 * 256 + 2 = 258.
        const bool whole = reader.Good() && size <= Transport::longest_message &&
                           Deliver(game, game.hosts, connection, std::uint8_t(id[0]) | std::uint8_t(id[1]) << 8, body);
        if (!whole && !game.ended) return Lose(game, connection, NetworkError::BadMessage);
        // What this record set off on the host itself is heard before the next record, not after
        // the whole packet.
        DeliverOwn(game);
    }
}

void Receive(Session& game) {
    // A client whose Connect gave no transport. StartClient doesn't report it; the manager learns
    // of it here, as it does of any other lost connection.
    if (!game.transport) return game.manager->OnClientDisconnect(NetworkError::WrongAddress);
    DeliverOwn(game);
    // Counts every event, not just packets. What is left over waits for the next frame.
    for (int packets = 0; packets < most_packets_a_frame && !game.ended; ++packets) {
        const std::optional<Transport::Event> event = game.transport->Poll();
        if (!event) return;
        if (event->kind == Transport::Event::packet)
            Unpack(game, event->connection, event->bytes);
        else if (event->kind == Transport::Event::disconnected)
            Lose(game, event->connection, event->error);
        else if (game.hosts) {
            game.connections[event->connection] = {};
            game.manager->OnServerConnect(event->connection);
        } else
            game.manager->OnClientConnect();
    }
}

// Whoever connects and never asks for a player would keep others out.
void TakeSeatsBack(Session& game) {
    const auto idle = [&](const auto& each) {
        return !each.second.player && Time::Real() - each.second.since >= game.manager->transport.timeout;
    };
    for (auto found = game.connections.begin();
         !game.ended && (found = std::ranges::find_if(game.connections, idle)) != game.connections.end();)
        NetworkServer::Disconnect(found->first, NetworkError::Timeout);
}

void EndFrame(Session& game) {
    // First, since the handlers may send more, and it should still go out with this frame's Flush.
    // They may also end the game, after which there is no transport.
    DeliverOwn(game);
    if (game.hosts) TakeSeatsBack(game);
    if (game.transport) game.transport->Flush();
}

// Hears of every scene that is loaded and ignores all but the awaited one. That name is cleared
// before the hooks run, because they may already ask for the next scene.
void SceneLoaded(const std::string& scene) {
    const std::shared_ptr<Session> game = session;
    if (!game || scene != game->awaited_scene) return;
    game->awaited_scene.clear();
    if (game->hosts) game->manager->OnServerSceneChanged(scene);
    if (!game->ended) game->manager->OnClientSceneChanged();
}

// The copy keeps the session alive while `run` works on it, even if a handler calls Stop.
void InTheGame(void (*run)(Session&)) {
    if (const std::shared_ptr<Session> game = session) run(*game);
}

void Begin(NetworkManager& manager, bool hosts, std::unique_ptr<Transport> transport) {
    // Static, so the listener is added once in the life of the program and not again with each
    // game.
    [[maybe_unused]] static const bool hears = (Scene::OnLoaded().Add(SceneLoaded), true);
    session = std::make_shared<Session>();
    session->manager = &manager;
    session->hosts = hosts;
    session->transport = std::move(transport);
    if (hosts) HearAsServer();
    HearAsClient();
}

}  // namespace

void ReceiveMessages() { InTheGame(Receive); }
void DeliverOwnMessages() { InTheGame(DeliverOwn); }
void SendMessages() { InTheGame(EndFrame); }

// --- Server and client ---

bool NetworkServer::active() { return session && session->hosts; }

// Handlers belong to the session: without one this does nothing, and a new game starts with the
// built-in ones alone. An id already in use gets the new handler.
void NetworkServer::RegisterHandler(int id, NetHandler handler) {
    if (active()) session->server_handlers[id] = std::move(handler);
}

void NetworkServer::SendToClient(int connection, int id, const std::string& body) {
    if (!active() || !Fits(id, body)) return;
    // To itself the host doesn't call the handler at once but queues the message, so that it
    // doesn't run in the middle of the sender's work. If nobody listens for the id, nothing is
    // queued.
    if (connection != own_client)
        session->transport->Send(connection, NetChannel::reliable, Transport::Frame(id, body));
    else if (session->client_handlers.contains(id))
        session->own_messages.push_back({false, id, body});
}

// Reaches also the connections that aren't ready yet, and the host's own client, unlike
// SendToGuests.
void NetworkServer::SendToAll(int id, const std::string& body) {
    if (!active()) return;
    for (const auto& [number, connection] : session->connections) SendToClient(number, id, body);
}

void NetworkServer::Disconnect(int connection, NetworkError why) {
    // Keeps the session alive, since the hook may stop the game.
    const std::shared_ptr<Session> game = session;
    if (!active() || connection == own_client || !game->connections.contains(connection)) return;
    game->transport->Close(connection, why);
    // Not ready any more, so the message about the lost player isn't sent to the closed
    // connection. The entry itself stays until after the hook, which looks up the player through
    // it.
    game->connections[connection].ready = false;
    Guarded(game->manager, "OnServerDisconnect", [&] { game->manager->OnServerDisconnect(connection); });
    game->connections.erase(connection);
}

Ref<NetworkBehaviour> NetworkServer::PlayerOf(int connection) {
    // Asks `contains` first, because the brackets would add a connection that doesn't exist.
    return active() && session->connections.contains(connection) ? session->connections[connection].player : nullptr;
}

int NetworkServer::PlayerCount() { return active() ? int(session->players.size()) : 0; }
int NetworkServer::Port() { return active() ? session->transport->Port() : 0; }
std::uint32_t NetworkServer::BytesSent() { return active() ? session->transport->BytesSent() : 0; }

bool NetworkClient::active() { return bool(session); }

void NetworkClient::RegisterHandler(int id, NetHandler handler) {
    if (active()) session->client_handlers[id] = std::move(handler);
}

// On a host the message goes into the queue, where the channel plays no part. A client without a
// transport drops it.
static void SendToServer(int id, const std::string& body, NetChannel channel) {
    if (!session || !Fits(id, body)) return;
    if (session->hosts)
        session->own_messages.push_back({true, id, body});
    else if (session->transport)
        session->transport->Send(to_host, channel, Transport::Frame(id, body));
}

void NetworkClient::Send(int id, const std::string& body) { SendToServer(id, body, NetChannel::reliable); }

// --- Players' objects ---

void NetworkBehaviour::SetDirty() {
    if (NetworkServer::active()) SendToGuests(msg_state, ToWire(netId) + StateOf(*this));
}

RemoteCall::RemoteCall(int id, const char* name, std::size_t least, NetChannel channel)
    : id(id), name(name), least(least), channel(channel) {
    // The map keeps a pointer to this object, so it has to stay where it is for as long as calls
    // are looked up.
    RemoteCalls()[id] = this;
}

const RemoteCall* RemoteCall::Find(int id) { return RemoteCalls().contains(id) ? RemoteCalls()[id] : nullptr; }

// Describes every known call by id, name and `least`. Protocol turns it into a number, so a change
// to any of these changes the protocol.
std::string RemoteCall::All() {
    std::string all;
    for (const auto& [id, call] : RemoteCalls()) all += std::to_string(id) + call->name + std::to_string(call->least);
    return all;
}

// For whom it is, and, where a late one is worthless, the how-manieth.
std::string RemoteCall::Address(const NetworkBehaviour& of) const {
    // Raises the count each time, so it may be asked once for each message. The first gets 1.
    return ToWire(id, of.netId) + (channel == NetChannel::newest ? ToWire(++session->sent[{id, of.netId}]) : "");
}

// Only for the device's own player. A client sends it; on the host the server is right here, so
// the command runs at once, without the queue or a number.
void RemoteCall::SendCommand(NetworkBehaviour& of, const std::string& arguments) const {
    if (!NetworkClient::active()) return LogError("Command function Cmd" + name + " called on server.");
    if (!of.isLocalPlayer) return LogWarning("Cmd" + name + " is not sent for another player's object");
    if (!NetworkServer::active()) return SendToServer(msg_command, Address(of) + arguments, channel);
    NetReader reader(arguments);
    command(of, reader);
}

void RemoteCall::SendClientCall(NetworkBehaviour& of, const std::string& arguments) const {
    if (!NetworkServer::active()) return LogError("RPC Function Rpc" + name + " called on client.");
    // Built once, so that the guests and the host's own client get the same number.
    const std::string body = Address(of) + arguments;
    if (!Fits(msg_client_call, body)) return;
    SendToGuests(msg_client_call, body, channel);
    NetworkServer::SendToClient(own_client, msg_client_call, body);
}

// --- The manager ---

// The content may have been packed from other code than this program's: its calls count too.
std::uint32_t NetworkManager::Protocol() {
    std::uint32_t sum = 1;
    for (const char letter : PackedRules() + RemoteCall::All()) sum = sum * 31 + std::uint8_t(letter);
    return sum;
}

bool NetworkManager::StartHost() {
    Stop();
    // Before Begin, so that a failure leaves no half-started session.
    std::unique_ptr<Transport> listening = Transport::Listen(networkPort, loopbackOnly, Protocol(), transport);
    if (!listening) return false;
    Begin(*this, true, std::move(listening));
    // The hooks below may stop the game; this keeps the session alive for DeliverOwn, which then
    // does nothing.
    const std::shared_ptr<Session> game = session;
    // Comes once the session exists and before anyone connects, so handlers registered in it miss
    // no message.
    OnStartHost();
    game->connections[own_client] = {};
    OnServerConnect(own_client);
    OnClientConnect();
    // Delivers what OnClientConnect has just queued. With the usual hooks the host's player thus
    // exists before the scene is loaded.
    DeliverOwn(*game);
    if (!onlineScene.empty()) ServerChangeScene(onlineScene);
    return true;
}

void NetworkManager::StartClient() {
    Stop();
    Begin(*this, false, Transport::Connect(networkAddress, networkPort, Protocol(), transport));
}

// Does nothing if the running game belongs to another manager. The global session is cleared
// first, so code that runs while the players are destroyed finds no game, and `ended` tells those
// further up the call stack to stop.
void NetworkManager::Stop() {
    if (!session || session->manager != this) return;
    const std::shared_ptr<Session> game = std::exchange(session, nullptr);
    game->ended = true;
    game->transport.reset();
    networkSceneName.clear();
    while (!game->players.empty()) RemovePlayer(*game, game->players.rbegin()->first);
}

void NetworkManager::ServerChangeScene(const std::string& scene) {
    if (!NetworkServer::active()) return;
    // Kept for those who join later: OnServerAddPlayer sends them this scene.
    networkSceneName = scene;
    SendToGuests(msg_scene, ToWire(scene));
    GoToScene(scene);
}

void NetworkManager::LoadScene(const std::string& scene) { Scene::Load(scene); }

void NetworkManager::OnServerDisconnect(int connection) {
    // Relies on Disconnect keeping the connection's entry until this returns. The others are told
    // before the player is destroyed, while its net id can still be read.
    const Ref<NetworkBehaviour> player = NetworkServer::PlayerOf(connection);
    if (!player) return;
    SendToGuests(msg_despawn, ToWire(player->netId));
    RemovePlayer(*session, player->netId);
}

void NetworkManager::OnServerReady(int connection) {
    // Set before the players are shown. From now on SendToGuests includes this connection, so it
    // learns of later changes as well.
    session->connections[connection].ready = true;
    // The host's own client already has all the players: they are the server's objects.
    if (connection == own_client) return;
    for (const auto& [net_id, player] : session->players)
        if (player) ShowPlayer(*player, connection);
}

// The players come before the scene, so that whatever starts in it knows in which company it is.
void NetworkManager::OnServerAddPlayer(int connection) {
    // Numbers start at 1, as Spawn demands, and aren't used twice in a game, so a late message
    // can't hit a newer player.
    const Ref<NetworkBehaviour> player = MakePlayer(++session->last_net_id, connection == own_client);
    // Before ShowPlayer, which compares it with the receiver to tell the owner that this player is
    // its own.
    player->connectionToClient = connection;
    session->connections[connection].player = player;
    for (const auto& [number, other] : session->connections)
        if (number != own_client && other.ready) ShowPlayer(*player, number);
    if (connection != own_client && !networkSceneName.empty()) NetworkServer::SendToClient(connection, msg_scene, ToWire(networkSceneName));
    player->WhenSpawned();
}

// In this order, because the server ignores the wish for a player from a connection that isn't
// ready.
void NetworkManager::OnClientConnect() {
    NetworkClient::Send(msg_ready, {});
    NetworkClient::Send(msg_add_player, {});
}

// Stops first, so that the offline scene is loaded with no game running any more.
void NetworkManager::OnClientDisconnect(NetworkError) {
    Stop();
    GoOffline();
}

void NetworkManager::GoOffline() {
    if (!offlineScene.empty()) Scene::Load(offlineScene);
}

CLASS(NetworkBehaviour, Behaviour) {}
CLASS(NetworkManager, Behaviour) { FIELDS(networkPort, maxPlayers, playerPrefab, onlineScene, offlineScene, transport); }

}  // namespace engine
