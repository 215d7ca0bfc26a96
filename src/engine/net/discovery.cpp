/*
 * Lets devices find each other by UDP broadcast. Announce is a Listen on any free port that also
 * remembers where to call; Repeat then sends head and payload, and Receive answers the payloads of
 * those whose head is the same.
 */
#include "engine/net/discovery.h"

#include "engine/core/time.h"
#include "engine/net/wire.h"

namespace engine {

// It begins with a byte that no text begins with: a game may speak in texts on the same port.
static std::string Head(BroadcastDiscovery::Credentials with) { return '\xff' + ToWire(with.key, with.version, with.subversion); }

std::unique_ptr<BroadcastDiscovery> BroadcastDiscovery::Announce(int port, Credentials credentials, const std::string& payload,
                                                                 int milliseconds) {
    std::unique_ptr<BroadcastDiscovery> made = Listen(0, credentials);
    // Receive drops anything longer, so it isn't announced at all.
    if (!made || payload.size() > longest_payload) return nullptr;
    made->port = port;
    made->payload = payload;
    made->interval = milliseconds / 1000.;
    return made;
}

std::unique_ptr<BroadcastDiscovery> BroadcastDiscovery::Listen(int port, Credentials credentials) {
    std::unique_ptr<BroadcastDiscovery> made(new BroadcastDiscovery);
    made->socket = UdpSocket::Open(port, true);
    made->head = Head(credentials);
    return made->socket ? std::move(made) : nullptr;
}

void BroadcastDiscovery::Repeat() {
    if (Time::Real() < next) return;
    // Counted from now, so a long pause isn't followed by a burst of calls.
    next = Time::Real() + interval;
    for (const LocalNetwork& network : LocalNetworks()) socket->Send({network.broadcast, port}, head + payload);
}

std::optional<BroadcastDiscovery::Heard> BroadcastDiscovery::Receive() {
    Address from;
    std::string bytes;
    // At most 100 foreign packets are skipped in a call, so a busy port can't hold up the frame.
    for (int strangers = 0; strangers < 100 && socket->Receive(from, bytes); ++strangers)
        if (bytes.starts_with(head) && bytes.size() <= head.size() + longest_payload) return Heard{from.host, bytes.substr(head.size())};
    return std::nullopt;
}

}  // namespace engine
