/*
 * Carries messages between peers in ENet packets, and turns what ENet reports into events with a
 * connection number. Send gathers messages in a batch for each peer and channel; Hand makes a
 * packet of a batch once it is full or Flush is called. Poll gives one event at a time, and looks
 * for silent peers only when ENet has nothing more to read. The ENet host owns the peers that the
 * map points to, so it is destroyed after the last of them is closed.
 */
#include "engine/net/transport.h"

#include <enet/enet.h>
#include <enet/time.h>

#include <algorithm>

#include "engine/core/class.h"
#include "engine/net/wire.h"

namespace engine {

namespace {

// The channels are the values of NetChannel, which also index Peer::batches: a third kind needs
// room in both.
constexpr std::size_t most_peers = 8, channels = 2;
// ENet says 0 of a peer that went silent, so every reason that a peer gives is one more.
enet_uint32 Reason(NetworkError error) { return enet_uint32(error) + 1; }
// Full is 4, travels as 5 and is 4 again here. The greatest known reason is 9, for WrongAddress;
// anything above becomes BadMessage.
NetworkError ErrorOf(enet_uint32 reason) {
    if (reason == 0) return NetworkError::Timeout;
    return reason <= Reason(NetworkError::WrongAddress) ? NetworkError(reason - 1) : NetworkError::BadMessage;
}

ENetHost* MakeHost(const ENetAddress* address, std::size_t peers) {
    static const bool ready = enet_initialize() == 0;
    return ready ? enet_host_create(address, peers, channels, 0, 0) : nullptr;
}

// ENet takes loss for a crowded line, and waits twice as long before each new try. On a radio link a few losses in a row would hold up
// all later messages for seconds, and a wait that outgrows the time-out would end a connection that is well.
void ResendSoon(ENetPeer& peer) {
    constexpr enet_uint32 longest_wait = 400;  // milliseconds
    ENetList* const sent = &peer.sentReliableCommands;
    for (ENetListIterator at = enet_list_begin(sent); at != enet_list_end(sent); at = enet_list_next(at)) {
        ENetOutgoingCommand& command = *reinterpret_cast<ENetOutgoingCommand*>(at);
        // ENet has doubled the wait after each loss: 300 would become 600, and is cut to 400.
        command.roundTripTimeout = std::min(command.roundTripTimeout, longest_wait);
        const enet_uint32 due = command.sentTime + command.roundTripTimeout;
        // ENet looks through the sent commands only once nextTimeout has passed, so a shorter wait
        // must bring that forward too.
        if (ENET_TIME_LESS(due, peer.nextTimeout)) peer.nextTimeout = due;
    }
}

}  // namespace

Transport::Transport(ENetHost* host, std::uint32_t protocol, const TransportSettings& settings)
    : host(host), protocol(protocol), settings(settings) {
    host->mtu = enet_uint32(std::clamp<int>(settings.fragment_size, ENET_PROTOCOL_MINIMUM_MTU, ENET_PROTOCOL_MAXIMUM_MTU));
    // The peers took over ENet's default when the host was made, and don't follow the host's value
    // by themselves.
    for (std::size_t i = 0; i < host->peerCount; ++i) host->peers[i].mtu = host->mtu;
    // A message that is somewhat too long arrives, so that its sender learns what is wrong. Beyond that nothing is stored.
    host->maximumPacketSize = 4 * longest_message;
    // 2 MiB for each peer, of data that has arrived and that Poll hasn't fetched.
    host->maximumWaitingData = 32 * longest_message;
}

std::unique_ptr<Transport> Transport::Listen(int port, bool loopback_only, std::uint32_t protocol, const TransportSettings& settings) {
    ENetAddress address{ENET_HOST_ANY, enet_uint16(port)};
    if (loopback_only) enet_address_set_host_ip(&address, "127.0.0.1");
    ENetHost* host = MakeHost(&address, most_peers);
    return std::unique_ptr<Transport>(host ? new Transport(host, protocol, settings) : nullptr);
}

std::unique_ptr<Transport> Transport::Connect(const std::string& to, int port, std::uint32_t protocol, const TransportSettings& settings) {
    ENetAddress address{0, enet_uint16(port)};
    ENetHost* host = enet_address_set_host_ip(&address, to.c_str()) == 0 ? MakeHost(nullptr, 1) : nullptr;
    if (!host) return nullptr;
    std::unique_ptr<Transport> made(new Transport(host, protocol, settings));
    // The host is connection 1 before it has answered, so that FindLost can give up one that never
    // does. The protocol travels with the request, and the other side compares it in Poll.
    made->Adopt(enet_host_connect(host, &address, channels, protocol));
    return made;
}

Transport::~Transport() {
    while (!peers.empty()) Close(peers.begin()->first, NetworkError::Ok);
    enet_host_destroy(host);
}

// With 1 and 3 taken, a newcomer becomes 2. A number is used again once its peer is gone.
int Transport::Adopt(ENetPeer* peer) {
    int connection = 1;
    while (peers.contains(connection)) ++connection;
    peers[connection].enet = peer;
    peers[connection].since = enet_time_get();
    const auto patience = enet_uint32(settings.timeout * 1000);
    // The shortest and the longest patience are the same, so that time alone decides, and not
    // ENet's number of tries.
    enet_peer_timeout(peer, 0, patience, patience);
    return connection;
}

int Transport::ConnectionOf(const ENetPeer* enet) const {
    for (const auto& [connection, peer] : peers)
        if (peer.enet == enet) return connection;
    return 0;
}

// The length counts the body without the two bytes of the id. The id goes low byte first: 300
// becomes 44, 1.
std::string Transport::Frame(int id, std::string_view body) {
    std::string message = ToWire(std::uint32_t(body.size()));
    message += {char(id), char(id >> 8)};
    return message += body;
}

void Transport::Send(int connection, NetChannel channel, std::string_view message) {
    const auto found = peers.find(connection);
    if (found == peers.end()) return;
    Batch& batch = found->second.batches[int(channel)];
    // The full batch leaves before the message is added, which keeps their order. With a limit of
    // 800 bytes, 700 waiting and 200 new make two packets. A message that is longer than the limit
    // isn't cut, but gets a packet to itself.
    if (batch.messages >= settings.combined_messages || batch.bytes.size() + message.size() > std::size_t(settings.combined_bytes))
        Hand(found->second, channel);
    batch.bytes += message;
    ++batch.messages;
}

void Transport::Hand(Peer& peer, NetChannel channel) {
    Batch& batch = peer.batches[int(channel)];
    if (batch.bytes.empty()) return;
    const enet_uint32 flags = channel == NetChannel::reliable ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNSEQUENCED;
    ENetPacket* packet = enet_packet_create(batch.bytes.data(), batch.bytes.size(), flags);
    // ENet takes over the packet only if this succeeds. It refuses while the peer isn't connected,
    // and the batch is emptied all the same: messages have to wait for the `connected` event.
    if (packet && enet_peer_send(peer.enet, enet_uint8(channel), packet) != 0) enet_packet_destroy(packet);
    batch.bytes.clear();
    batch.messages = 0;
}

void Transport::Flush() {
    for (auto& [connection, peer] : peers)
        for (const NetChannel channel : {NetChannel::reliable, NetChannel::newest}) Hand(peer, channel);
    enet_host_flush(host);
    // Only after the flush do the new reliable commands stand in the list of sent ones, with their
    // waits set.
    for (auto& [connection, peer] : peers) ResendSoon(*peer.enet);
}

void Transport::Close(int connection, NetworkError why) {
    if (!peers.contains(connection)) return;
    // Disconnecting at once discards what ENet still has queued, so the last messages go out
    // first.
    Flush();
    enet_peer_disconnect_now(peers[connection].enet, Reason(why));
    peers.erase(connection);
}

// ENet notices silence only while it waits for an answer.
std::optional<Transport::Event> Transport::FindLost(bool all_is_read) {
    for (const auto& [id, peer] : peers) {
        const auto ago = [](enet_uint32 moment) { return std::int32_t(enet_time_get() - moment); };  // a clock may be set back
        // Until something has arrived from the peer, its silence is counted from when it was
        // adopted.
        const std::int32_t silent = peer.enet->lastReceiveTime ? ago(peer.enet->lastReceiveTime) : ago(peer.since);
        const bool clogged = enet_list_size(&peer.enet->outgoingCommands) > std::size_t(settings.sent_queue);
        // After a long frame an answer may still lie unread in the socket, so silence counts only
        // when all is read. A clogged peer is given up either way.
        if (!clogged && (!all_is_read || float(silent) < settings.timeout * 1000)) continue;
        const Event lost{
            .kind = Event::disconnected, .connection = id, .error = clogged ? NetworkError::NoResources : NetworkError::Timeout};
        // Close erases the entry that `id` refers to: hence the copy in `lost`, and the end of the
        // loop. Another lost peer is found by a later Poll.
        Close(lost.connection, lost.error);
        return lost;
    }
    return std::nullopt;
}

std::optional<Transport::Event> Transport::Poll() {
    if (std::optional<Event> lost = FindLost(false)) return lost;  // in a flood the loop below never runs dry
    for (ENetEvent event; enet_host_service(host, &event, 0) > 0;) {
        const int known = ConnectionOf(event.peer);
        if (event.type == ENET_EVENT_TYPE_CONNECT) {
            // An uneven frame rate looks like a crowded line to ENet, which would throw positions away. Set before the handshake has
            // ended, it would make that fail.
            event.peer->packetThrottleDeceleration = 0;
            // The side that called Connect knows the peer already and compares nothing; the
            // listening side gives a newcomer its number here.
            if (known || event.data == protocol) return Event{.kind = Event::connected, .connection = known ? known : Adopt(event.peer)};
            enet_peer_disconnect_now(event.peer, Reason(NetworkError::VersionMismatch));
        } else if (event.type == ENET_EVENT_TYPE_RECEIVE) {
            Event received{.connection = known, .bytes = {reinterpret_cast<const char*>(event.packet->data), event.packet->dataLength}};
            enet_packet_destroy(event.packet);
            if (known) return received;
        } else if (known) {
            // The number is free before the caller hears of the loss, and a later Close of it does
            // nothing.
            peers.erase(known);
            return Event{.kind = Event::disconnected, .connection = known, .error = ErrorOf(event.data)};
        }
    }
    return FindLost(true);
}

// The 1 keeps the clock from starting at 0, which FindLost would read as nothing received yet.
void Transport::SetClock(double seconds) { enet_time_set(enet_uint32(seconds * 1000) + 1); }

// Asks the socket, since with port 0 the system has chosen one.
int Transport::Port() const {
    ENetAddress address{};
    enet_socket_get_address(host->socket, &address);
    return address.port;
}

std::uint32_t Transport::BytesSent() const { return host->totalSentData; }

ENUM(NetworkError) { VALUES(Ok, Timeout, BadMessage, Refused, Full, Busy, VersionMismatch, NoResources, WrongAddress); }
RECORD(TransportSettings) {
    FIELDS(fragment_size, combined_messages, combined_bytes, sent_queue, timeout, acknowledged_window, packet_size, wake_milliseconds);
}

}  // namespace engine
