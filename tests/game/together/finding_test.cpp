// How rooms are found. Every device has a network namespace of its own, and all hang on one bridge that leads nowhere else.
#include <fcntl.h>
#include <sched.h>
#include <unistd.h>

#include <random>

#include "game/foundation/content/build_settings.h"
#include "game/multiplayer/discovery.h"
#include "game/multiplayer/multiplayer_window.h"
#include "in_a_level.h"

namespace {

// --- In a device ---

Ref<UIWindowMultiplayer> Window() { return FindOfType<UIWindowMultiplayer>(); }
// Window() is null until the multiplayer window is open, so OpenList has to come before this and
// SearchAnew.
int RoomsListed() { return Window()->room_count; }
void SearchAnew() { Window()->OnChangeTab(UIWindowMultiplayer::join_tab); }

// --- In the test ---

bool Ip(const std::string& commands) { return std::system(("PATH=$PATH:/usr/sbin:/sbin; " + commands).c_str()) == 0; }

// The system lets a new cable carry when it finds the time.
bool ComesToSay(const std::string& command, const std::string& words) {
    // Looks up to 1200 times with .05 seconds between, so it gives up after a minute or a little
    // more. A bare `exit` passes on grep's success.
    return Ip("for try in $(seq 1200); do " + command + " | grep -q '" + words + "' && exit; sleep .05; done; exit 1");
}

// The test's process goes where the bridge is, and stays there. Whoever isn't root becomes root of a world of their own for that.
bool MoveToABridge() {
    // Read before unshare: in a new user namespace the process has no proper ids until the maps
    // are written.
    const std::string user = std::to_string(getuid()), group = std::to_string(getgid());
    if (!Ip("command -v ip bridge >/dev/null")) return false;
    // Root gets by with this call alone. So does a second test in the same process, which is root
    // of its own world by then; it gets a fresh network where the name lan is free again.
    if (unshare(CLONE_NEWNET) != 0) {
        if (unshare(CLONE_NEWUSER | CLONE_NEWNET) != 0) return false;
        // Linux lets a process without privileges write gid_map only after setgroups has been
        // denied. Each stream closes at the end of its line, so the writes happen in this order.
        std::ofstream("/proc/self/setgroups") << "deny";
        std::ofstream("/proc/self/uid_map") << "0 " + user + " 1";
        std::ofstream("/proc/self/gid_map") << "0 " + group + " 1";
    }
    // The pair one and other is only a trial: if the bridge can't hold back broadcasts at a port,
    // this gives false and the tests are skipped. Deleting one end removes both.
    return Ip("ip link set lo up && ip link add name lan up type bridge && ip address add 10.7.0.1/24 broadcast + dev lan") &&
           Ip("ip link add name one master lan type veth peer name other && bridge link set dev one bcast_flood off && ip link delete one");
}

class Finding : public InALevel {
protected:
    const std::string hosts_address = "10.7.0.250";  // a seeker has asked at many empty addresses before this one

    void SetUp() override {
        if (!MoveToABridge()) GTEST_SKIP() << "This machine gives no network namespaces with a bridge.";
        Plug("host", hosts_address + "/24", "--host 4");
        ASSERT_TRUE(company.AllReach("HeroRoom"));
        host().Script(false);
    }

    // `port` is its cable's end at the bridge.
    Device& Plug(const std::string& port, const std::string& address, const std::string& options) {
        // After unshare this descriptor is the way back. Its path under /proc also lets the ip
        // command, a process of its own, put the cable's other end there.
        const int at_the_bridge = open("/proc/self/ns/net", O_RDONLY);
        const std::string there = Format("/proc/{0}/fd/{1}", {std::to_string(getpid()), std::to_string(at_the_bridge)});
        if (unshare(CLONE_NEWNET) != 0) throw std::runtime_error("no namespace for a device");
        EXPECT_TRUE(Ip(Format("ip link add name eth0 type veth peer name {0} netns {1}", {port, there})));
        // The broadcast address is written out, so that a device with a /16 network still shares
        // it with the host, which has a /24.
        EXPECT_TRUE(Ip("ip link set lo up && ip link set eth0 up && ip address add " + address + " broadcast 10.7.0.255 dev eth0"));
        const int at_the_device = open("/proc/self/ns/net", O_RDONLY);
        EXPECT_EQ(setns(at_the_bridge, CLONE_NEWNET), 0);
        EXPECT_TRUE(Ip("ip link set " + port + " master lan up"));
        EXPECT_TRUE(ComesToSay("bridge link show dev " + port, "forwarding") && ComesToSay("ip link show lan", "state UP"));
        EXPECT_EQ(setns(at_the_device, CLONE_NEWNET), 0);
        EXPECT_TRUE(ComesToSay("ip link show eth0", "state UP"));
        // A new process inherits the network of the one that starts it, so the device must be
        // started here, between the two calls of setns.
        Device& device = company.Start("--lan " + options);
        EXPECT_EQ(setns(at_the_bridge, CLONE_NEWNET), 0);
        close(at_the_bridge), close(at_the_device);
        return device;
    }

    void OpenList(Device& seeker) {
        const auto searches = [] { return Window() && Window()->this_tab_index == UIWindowMultiplayer::join_tab; };
        ASSERT_TRUE(company.Until([&] { return seeker.Ask(searches); }));
        seeker.Script(false);
    }
    bool Lists(Device& seeker, double most_seconds = 60) {
        return company.Until([&] { return seeker.Ask([] { return RoomsListed(); }) > 0; }, most_seconds);
    }
    void JoinFromList(Device& seeker) {
        ASSERT_TRUE(Lists(seeker));
        seeker.Ask([] { FindOfType<UIBtnRoomList>()->OnBtnClick(); });
        ASSERT_TRUE(company.Until([&] { return seeker.Scene() == "HeroRoom"; }));
    }

    // The test itself asks the host for its room, as a seeker would.
    std::string Answer(double most_seconds) {
        const std::unique_ptr<UdpSocket> asking = UdpSocket::Open(0);
        const std::string key = host().Ask([] { return std::to_string(BuildSettings::Number("discovery_key")); });
        Address from;
        std::string answer;
        // Asks anew at each turn, since a datagram may get lost, and stops at the first reply. If
        // none comes in time, the text stays empty.
        company.Until(
            [&] {
                return asking->Send({hosts_address, UDPDiscovery::hostPort}, key) && asking->Receive(from, answer);
            },
            most_seconds);
        return answer;
    }
};

TEST_F(Finding, ARoomIsFoundEitherWayListedOnceAndGoneAtFour) {
    Device& asks = Plug("asks", "10.7.0.2/24", "--join");
    // The host's calls no longer get through to this seeker, so what it finds it has found by
    // asking. The flood is let in again below, and the room heard as well as asked for must still
    // be one entry.
    ASSERT_TRUE(Ip("bridge link set dev asks bcast_flood off"));
    OpenList(asks);
    EXPECT_FALSE(Lists(asks, 2)) << "it can't have heard the call, nor have asked that far";
    EXPECT_TRUE(Lists(asks));
    asks.Ask([] { SearchAnew(); });
    EXPECT_TRUE(Lists(asks)) << "a second search asks again";
    ASSERT_TRUE(Ip("bridge link set dev asks bcast_flood on"));
    company.Run(3);
    EXPECT_EQ(asks.Ask([] { return RoomsListed(); }), 1);
    JoinFromList(asks);

    // In a network this wide nobody asks around.
    Device& hears = Plug("hears", "10.7.0.3/16", "--join");
    OpenList(hears);
    Device& watches = Plug("watches", "10.7.0.4/16", "--join");
    OpenList(watches);
    Device& fourth = Plug("fourth", "10.7.0.5/16", "--join");
    OpenList(fourth);
    // With the host and the first seeker this makes four. An entry listed before stays where it
    // is; only a new search shows that the room is full, and the host is silent too.
    JoinFromList(hears), JoinFromList(fourth);
    EXPECT_EQ(watches.Ask([] { return RoomsListed(); }), 1);
    watches.Ask([] { SearchAnew(); });
    EXPECT_FALSE(Lists(watches, 3));
    EXPECT_EQ(Answer(1), "");

    hears.Quit();
    EXPECT_TRUE(Lists(watches));
    EXPECT_NE(Answer(60), "");
}

TEST_F(Finding, NoiseAtThePortHarmsNeitherHostNorSeeker) {
    Device& seeker = Plug("seeker", "10.7.0.2/16", "--join");
    OpenList(seeker);
    ASSERT_TRUE(Lists(seeker));
    const int key = host().Ask([] { return BuildSettings::Number("discovery_key"); });
    const std::string beginnings[] = {"", std::to_string(key), std::to_string(key) + "_ack:", '\xff' + ToWire(key, 1, 1)};

    // From more addresses than a list has room for.
    std::mt19937 dice(1);
    ASSERT_TRUE(Ip("for k in $(seq 100 199); do echo address add 10.7.0.$k/24 dev lan; done | ip -batch -"));
    const std::unique_ptr<UdpSocket> noisy = UdpSocket::Open(0);
    for (int from = 100; from < 200; ++from) {
        // One socket sends everything; the changed route gives it another sender's address in each
        // round.
        ASSERT_TRUE(Ip("ip route replace 10.7.0.2 dev lan src 10.7.0." + std::to_string(from)));
        for (const std::string& beginning : beginnings)
            for (const std::size_t size : {from % 10 ? dice() % 1025 : 0, 1025 + dice() % 9000}) {
                // Every tenth sender begins with the bare beginning, the others add up to 1024
                // bytes; the second size is 1025 to 10024. Four beginnings, two sizes and two
                // receivers make 16 datagrams for each sender, 1600 in all.
                std::string bytes = beginning;
                while (bytes.size() < beginning.size() + size) bytes += char(dice());
                for (const std::string& to : {hosts_address, std::string("10.7.0.2")}) noisy->Send({to, UDPDiscovery::hostPort}, bytes);
            }
        // Gives the devices time to read before the next sender begins.
        company.Run(.05);
    }
    EXPECT_GT(seeker.Ask([] { return RoomsListed(); }), 10);
    // A hundred senders were at work, but the list must stop at 64. More than ten shows that some
    // noise does get listed, so the limit is really tried.
    EXPECT_LE(seeker.Ask([] { return RoomsListed(); }), 64);
    const auto open_rooms = [] {
        const auto is_open = [](const Ref<UIBtnRoomList>& entry) { return entry->Find("Text")->Get<Text>()->colour.r > .9f; };
        return int(std::ranges::count_if(FindAllOfType<UIBtnRoomList>(), is_open));
    };
    // Among all these entries only the host's room may look open, which is told by the red in the
    // colour of its text.
    EXPECT_EQ(seeker.Ask(open_rooms), 1);
    EXPECT_TRUE(Answer(60).starts_with(beginnings[2]));
    JoinFromList(seeker);
}

}  // namespace
