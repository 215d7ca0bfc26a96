// A level over a network that loses, delays, reorders and doubles.
#include <random>

#include "engine/net/udp.h"
#include "in_a_level.h"

namespace {

// Stands between one guest and the host. The guest takes it for the host.
class Relay {
public:
    int lost = 0, doubled = 0, overtaken = 0;

    Relay(int host_port, unsigned seed) : host{"127.0.0.1", host_port}, dice(seed) {}
    int Port() const { return socket->Port(); }

    void Turn(double now) {
        Address from;
        for (std::string bytes; socket->Receive(from, bytes);) {
            if (from != host) guest = from;
            const int copies = Chance(.1) ? 0 : Chance(.05) ? 2 : 1;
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
    double Delay() { return std::uniform_real_distribution(.05, .15)(dice); }

    std::unique_ptr<UdpSocket> socket = UdpSocket::Open(0);
    Address host, guest;
    std::mt19937 dice;
    std::multimap<double, Datagram> under_way;  // by when they arrive
    int counted = 0, newest = 0;
};

float longest_silence = 0;  // in a device: seconds between two of the host's heartbeats

void PlayOverABadLine(int players, int levels, int seed) {
    Company company;
    const std::string options = "--sturdy --until " + std::to_string(levels + 1);
    company.Host(players, options + " --seed " + std::to_string(seed));
    std::deque<Relay> relays;
    for (const int port = company.port; int(relays.size()) < players - 1;) {
        company.port = relays.emplace_back(port, 10 * seed + relays.size()).Port();
        company.Join(options);
    }
    company.after_turns = [&] {
        for (Relay& relay : relays) relay.Turn(company.Now());
    };

    // The last one is slow: its loading screen stands longer than the others wait for its record, and so does the level's first frame.
    Device& slow = company[players - 1];
    for (const auto& [scene, seconds] : {std::pair{"Loading", 7}, {"Scene_Game", 3}}) {
        ASSERT_TRUE(company.Until([&] { return slow.Scene() == scene; }, 120));
        slow.stalled = true;
        company.Run(seconds);
        slow.stalled = false;
    }
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    company[1].Ask([] {
        World::At(World::frame_end, [](float) {
            if (OwnPlayer()) longest_silence = std::max(longest_silence, OwnPlayer()->heartBeatTimer);
        });
    });
    ASSERT_TRUE(company.AllReach("Loading", 900));
    const float silence = company[1].Ask([] { return longest_silence; });
    std::printf("The host was silent for %.1f s at most, in %.0f s.\n", silence, company.Now());
    EXPECT_LT(silence, 6) << "the hero was stopped";

    ASSERT_TRUE(company.AllEnd(900 * levels));
    const std::vector<std::string> digests = company[0].Lines("digest");
    EXPECT_GE(int(digests.size()), levels);
    for (int k = 0; k < players; ++k) {
        EXPECT_EQ(company[k].ExitCode(), 0) << "device " << k;
        EXPECT_EQ(company[k].Lines("digest"), digests) << "device " << k;
    }
    for (const Relay& relay : relays) EXPECT_GT(std::min({relay.lost, relay.doubled, relay.overtaken}), 20);
}

TEST(BadLine, ThreeSeeOneLevelThoughOneLoadsSlowly) { PlayOverABadLine(3, 1, 1); }

TEST(BadLine, DISABLED_FourSeeOneWorldThroughTheFirstBoss) {
    PlayOverABadLine(4, 5, std::getenv("SEED") ? std::atoi(std::getenv("SEED")) : 2);
}

}  // namespace
