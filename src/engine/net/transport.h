// Connections between peers, over ENet. Packets go in and come out; what they hold is the business of network.h.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/net/network_types.h"

struct _ENetHost;
struct _ENetPeer;

namespace engine {

class Transport {
public:
    static constexpr std::size_t longest_message = 64 << 10;

    struct Event {
        enum Kind { connected, packet, disconnected } kind = packet;
        int connection = 0;  // from 1: the lowest that was free
        std::string bytes = {};
        NetworkError error = NetworkError::Ok;
    };

    // Peers whose `protocol` differs don't meet. None if the port is taken, or the address is no address.
    static std::unique_ptr<Transport> Listen(int port, bool loopback_only, std::uint32_t protocol, const TransportSettings& settings);
    static std::unique_ptr<Transport> Connect(const std::string& address, int port, std::uint32_t protocol,
                                              const TransportSettings& settings);
    ~Transport();  // says goodbye to all

    static void SetClock(double seconds);  // by which silence is measured; it runs on from there

    static std::string Frame(int id, std::string_view body);                  // a message: its length, its id, its body
    void Send(int connection, NetChannel channel, std::string_view message);  // waits for others to share its packet
    void Flush();
    std::optional<Event> Poll();                   // doesn't wait
    void Close(int connection, NetworkError why);  // the other side hears why; this one hears nothing more of it
    int Port() const;
    std::uint32_t BytesSent() const;  // with ENet's own

private:
    struct Batch {
        std::string bytes;
        int messages = 0;
    };
    struct Peer {
        _ENetPeer* enet = nullptr;
        std::uint32_t since = 0;  // ENet's milliseconds
        Batch batches[2];
    };
    Transport(_ENetHost* host, std::uint32_t protocol, const TransportSettings& settings);
    int Adopt(_ENetPeer* peer);
    int ConnectionOf(const _ENetPeer* peer) const;  // 0: none
    void Hand(Peer& peer, NetChannel channel);
    std::optional<Event> FindLost(bool all_is_read);  // before that nobody counts as silent

    _ENetHost* host;
    std::uint32_t protocol;
    TransportSettings settings;
    std::map<int, Peer> peers;
};

}  // namespace engine
