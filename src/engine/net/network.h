// Several devices in one game. A host is a server with a client of its own, connection 0, whose messages need no socket; the other
// clients get the lowest number that is free. Everything is delivered on the main thread: what comes from a socket in the frame's input
// stage, the host's messages to itself later in the frame in which they were sent, in order.
#pragma once

#include <functional>

#include "engine/net/network_behaviour.h"
#include "engine/net/network_types.h"
#include "engine/net/wire.h"

namespace engine {

// The layer's own messages. A game's ids begin at 100.
enum NetMessageId { msg_despawn = 1, msg_client_call, msg_spawn, msg_state, msg_command, msg_ready, msg_add_player, msg_scene };

using NetHandler = std::function<void(NetReader&, int connection)>;

// `handle` gets the record, and on the server the sender's connection. A record with wild numbers reaches nobody.
template <class Record> NetHandler HandlerOf(std::function<void(const Record&, int connection)> handle) {
    return [handle](NetReader& reader, int connection) {
        if (Record record; reader(record)) handle(record, connection);
    };
}

struct NetworkServer {
    static bool active();
    static void RegisterHandler(int id, NetHandler handler);  // in place of an earlier one, until the game ends
    static void SendToClient(int connection, int id, const std::string& body);
    static void SendToAll(int id, const std::string& body);  // with the host's own client
    static void Disconnect(int connection, NetworkError why);
    static Ref<NetworkBehaviour> PlayerOf(int connection);
    static int PlayerCount();
    static int Port();                 // that it listens on
    static std::uint32_t BytesSent();  // since it began
};

struct NetworkClient {
    static bool active();
    static void RegisterHandler(int id, NetHandler handler);
    static void Send(int id, const std::string& body);
};

// Begins and ends networked games, and hears what happens to their connections. One runs at a time.
class NetworkManager : public Behaviour {
public:
    std::string networkAddress;  // of the host, dotted
    int networkPort = 0;         // 0: a host takes any
    bool loopbackOnly = false;   // a host can't be reached from other devices
    int maxPlayers = 4;
    Template playerPrefab;                  // holds a NetworkBehaviour
    std::string onlineScene, offlineScene;  // where a host begins; where a client goes that has lost its host
    std::string networkSceneName;           // where newcomers are sent
    TransportSettings transport;

    static std::uint32_t Protocol();  // stands for the game's code, content and calls: peers meet if theirs are the same

    bool StartHost();  // false if the port is taken
    void StartClient();
    void StopHost() { Stop(); }
    void StopClient() { Stop(); }
    void ServerChangeScene(const std::string& scene);  // for every peer

    virtual void OnStartHost() {}
    virtual void OnServerConnect(int /*connection*/) {}
    virtual void OnServerDisconnect(int connection);  // its player goes
    virtual void OnServerReady(int connection);       // it is shown the players that there are
    virtual void OnServerAddPlayer(int connection);   // it gets its own, and the scene
    virtual void OnServerSceneChanged(const std::string& /*scene*/) {}
    virtual void OnClientConnect();                       // says that it is ready, and asks for a player
    virtual void OnClientDisconnect(NetworkError error);  // stops, and goes offline
    virtual void GoOffline();                             // to the scene where a client without a host belongs
    virtual void OnClientSceneChanged() {}
    virtual void LoadScene(const std::string& scene);  // the host has said so, on the host too

    void WhenQuit() override { Stop(); }
    void WhenDestroyed() override { Stop(); }

private:
    void Stop();
};

}  // namespace engine
