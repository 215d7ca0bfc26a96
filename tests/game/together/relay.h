#pragma once

#include <map>
#include <random>

#include "engine/net/udp.h"
#include "game/game.h"

struct Line {
    double lost = .1, doubled = .05;       // shares
    double quickest = .05, slowest = .15;  // seconds
};

// Stands between one guest and the host, and loses, delays, doubles and reorders what they tell each other. The guest takes it for the
// host.
class Relay {
public:
    bool cut = false;
    int lost = 0, doubled = 0, overtaken = 0;

    Relay(int host_port, unsigned seed, const Line& line = {}) : line(line), host{"127.0.0.1", host_port}, dice(seed) {}
    int Port() const { return socket->Port(); }

    void Turn(double now) {
        Address from;
        for (std::string bytes; socket->Receive(from, bytes);) {
            if (from != host) guest = from;
            if (cut) continue;
            const int copies = Chance(line.lost) ? 0 : Chance(line.doubled) ? 2 : 1;
            lost += copies == 0, doubled += copies == 2;
            for (int k = 0; k < copies; ++k) under_way.emplace(now + Delay(), Datagram{from == host ? guest : host, bytes, ++counted});
        }
        for (; !under_way.empty() && under_way.begin()->first <= now; under_way.erase(under_way.begin())) {
            const Datagram& due = under_way.begin()->second;
            socket->Send(due.to, due.bytes);
            overtaken += due.number < newest;
            newest = std::max(newest, due.number);
        }
    }

private:
    struct Datagram {
        Address to;
        std::string bytes;
        int number;
    };
    bool Chance(double share) { return std::bernoulli_distribution(share)(dice); }
    double Delay() { return std::uniform_real_distribution(line.quickest, line.slowest)(dice); }

    const Line line;
    std::unique_ptr<UdpSocket> socket = UdpSocket::Open(0);
    Address host, guest;
    std::mt19937 dice;
    std::multimap<double, Datagram> under_way;  // by when they arrive
    int counted = 0, newest = 0;
};
