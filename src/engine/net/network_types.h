// What the layers of a networked game share.
#pragma once

namespace engine {

enum class NetChannel {
    reliable,  // everything arrives, in order
    newest,    // may be lost or late; a player's call that comes after a newer one of its kind is dropped
};

// Why a connection has ended.
enum class NetworkError {
    Ok,
    Timeout,
    BadMessage,
    Refused,
    Full,  // no place is free
    Busy,  // nobody is let in at the moment
    VersionMismatch,
    NoResources,
    WrongAddress,
};

struct TransportSettings {
    int fragment_size = 1000;      // bytes of a datagram
    int combined_messages = 40;    // that share one packet, at most ...
    int combined_bytes = 800;      // ... and their bytes
    int sent_queue = 2048;         // packets that may wait for one peer before it is given up
    float timeout = 10;            // silent seconds
    int acknowledged_window = 64;  // packets. This and the next two are ENet's to decide: it cuts packets, and has no thread.
    int packet_size = 500;
    int wake_milliseconds = 1;
};

}  // namespace engine
