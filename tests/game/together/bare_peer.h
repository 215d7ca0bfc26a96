// A peer without a game: it says what it is told to, byte for byte, and remembers what it has heard.
#pragma once

#include <map>

#include "engine/net/network.h"
#include "engine/net/remote_call.h"
#include "engine/net/transport.h"
#include "game/game.h"

class BarePeer {
public:
    bool connected = false;
    std::optional<NetworkError> ended;  // why the other side has hung up
    int net_id = 0;                     // of the player that a host has given it
    std::map<int, int> heard;           // how many messages of each id

    static BarePeer Guest(int port) { return BarePeer(Transport::Connect("127.0.0.1", port, Protocol(), {})); }
    static BarePeer Host() { return BarePeer(Transport::Listen(0, true, Protocol(), {})); }  // of one guest at a time
    int Port() const { return transport->Port(); }

    void Send(int id, const std::string& body, NetChannel channel = NetChannel::reliable) { SendRaw(Transport::Frame(id, body), channel); }
    void SendRaw(const std::string& bytes, NetChannel channel = NetChannel::reliable) { transport->Send(other_side, channel, bytes); }
    void AskForPlayer() { Send(msg_ready, {}), Send(msg_add_player, {}); }

    // Hears what has come, and sends what waits.
    void Turn() {
        while (const std::optional<Transport::Event> event = transport->Poll()) {
            if (event->kind == Transport::Event::packet) Hear(event->bytes);
            if (event->kind == Transport::Event::connected) connected = true, ended.reset();
            if (event->kind == Transport::Event::disconnected) connected = false, ended = event->error;
        }
        transport->Flush();
    }

private:
    static constexpr int other_side = 1;
    explicit BarePeer(std::unique_ptr<Transport> transport) : transport(std::move(transport)) {}

    static std::uint32_t Protocol() {
        Files::SetShippedFolder(Application::PackedFolder());
        Content::Open();
        return NetworkManager::Protocol();
    }

    void Hear(const std::string& packet) {
        for (NetReader reader(packet); !reader.AtEnd();) {
            std::uint32_t size = 0;
            reader(size);
            const std::string_view two = reader.Take(2);
            const int id = std::uint8_t(two.at(0)) | std::uint8_t(two.at(1)) << 8;
            NetReader body(reader.Take(size));
            ++heard[id];
            int player = 0;
            if (bool own = false; id == msg_spawn && body(player, own) && own) net_id = player;
        }
    }

    std::unique_ptr<Transport> transport;
};
