// How devices of one network find each other without knowing an address: one calls out to all, the others listen.
#pragma once

#include <optional>

#include "engine/net/udp.h"

namespace engine {

class BroadcastDiscovery {
public:
    static constexpr std::size_t longest_payload = 1024;

    // Only those hear each other who agree in all three.
    struct Credentials {
        int key = 0, version = 1, subversion = 1;
    };
    struct Heard {
        std::string address, payload;
    };

    // None if no socket is to be had.
    static std::unique_ptr<BroadcastDiscovery> Announce(int port, Credentials credentials, const std::string& payload, int milliseconds);
    static std::unique_ptr<BroadcastDiscovery> Listen(int port, Credentials credentials);

    void Repeat();                   // call it every frame: announces when it is time, on every network of the device
    std::optional<Heard> Receive();  // doesn't wait

private:
    BroadcastDiscovery() = default;
    std::unique_ptr<UdpSocket> socket;
    int port = 0;
    std::string head, payload;
    double interval = 0, next = 0;  // seconds
};

}  // namespace engine
