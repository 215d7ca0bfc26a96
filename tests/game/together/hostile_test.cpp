// A peer that means harm sends every message cut short, too long and with wild values, and then noise.
#include <malloc.h>

#include <climits>
#include <cmath>
#include <ctime>
#include <random>

#include "bare_peer.h"
#include "engine/net/udp.h"
#include "game/data/saves/player_save_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/io/json_util.h"
#include "game/multiplayer/network_manager.h"
#include "in_a_level.h"

namespace {

// --- Every message ---

enum Hearer { hosts = 1, guests = 2 };

// A letter for each field: object, player, new player, integer, float, bool, text, scene, a player's record, and the number of a call
// whose order counts.
struct Shape {
    int id;
    std::string fields;
    int hearers;
    int call = 0;  // of a command or a client call
};

std::vector<Shape> ShapesFor(Hearer hearer) {
    constexpr int both = hosts | guests;
    std::vector<Shape> all = {
        {MsgSampleSeed, "ii", guests},
        {MsgMapSeed, "i", guests},
        {MsgRandomSeed, "oip", guests},
        {MsgPosition, "offf", both},
        {MsgHurtEnemy, "oi", both},
        {MsgTalents, "iiiii", guests},
        {MsgSelectBuff, "i", guests},
        {MsgRandomReady, "op", hosts},
        {MsgReborn, "ob", both},
        {MsgReadyNextScene, "s", hosts},
        {MsgItemTrigger, "opt", hosts},
        {MsgItemTriggerResult, "opt", guests},
        {MsgDead, "oo", both},
        {MsgDestroy, "of", both},
        {MsgMercenaryPick, "oo", guests},
        {MsgEnemyPosition, "offfffff", guests},
        {MsgRoomClear, "o", both},
        {MsgRoomStart, "off", both},
        {MsgCustom, "ot", both},
        {MsgEnemyForce, "offf", both},
        {MsgEnemyAttack, "oi", both},
        {MsgItemFusion, "opt", both},
        {msg_despawn, "i", guests},
        {msg_spawn, "nbbiiit", guests},
        {msg_state, "pbiiit", guests},
        {msg_scene, "t", guests},
    };
    const char* const calls[] = {"ff", "bbf", "bbbif", "", "bi", "#ff", "o", "i", "i", "i", "i", "ti", "", "rb", ""};
    for (int call = 1; const std::string arguments : calls)
        all.push_back({hearer == hosts ? msg_command : msg_client_call, "p" + arguments, both, call++});
    all.push_back({hearer == hosts ? msg_command : msg_client_call, "pi", both, 17});  // the one between starts a run
    all.push_back({hearer == hosts ? msg_command : msg_client_call, "poiobi", both, 18});
    std::erase_if(all, [&](const Shape& shape) { return !(shape.hearers & hearer); });
    return all;
}

// What the attacker knows of its victim's game.
struct Known {
    int player = 0;            // in whose name it speaks
    std::vector<int> objects;  // the first is the usual one
    std::string record = "{}";
};

std::string With(std::string record, const std::string& key, const std::string& value) {
    return record.insert(record.rfind('}'), ",\"" + key + "\":" + value);  // of two alike the later one counts
}

// No device may believe any of these.
std::vector<std::string> BadRecords(const std::string& good) {
    std::string deep;  // brackets that close only inside texts
    for (int depth = 0; depth < 9000; ++depth) deep += "[\"]\",";
    deep += "0" + std::string(9000, ']');
    return {"",
            "null",
            "[]",
            "\xff\xfe",
            good.substr(0, good.size() / 2),
            std::string(30000, '['),
            With(good, "hp", deep),
            With(good, "playerIndex", "15"),
            With(good, "playerIndex", "-2"),
            With(good, "skinIndex", "99"),
            With(good, "skillIndex", "7"),
            With(good, "levelIndex", "2147483647"),
            With(good, "hp", "-2147483648"),
            With(good, "branchIndex", "\"../..\"")};
}

// The usual value first.
std::vector<std::string> ValuesOf(char kind, const Known& known) {
    std::vector<std::string> values;
    const auto add = [&]<class T>(const std::vector<T>& more) {
        for (const T& value : more) values.push_back(ToWire(value));
    };
    if (kind == 'o') add(known.objects), add(std::vector{0, -1, INT_MIN});
    if (kind == 'p') add(std::vector{known.player, 0, -1, 99, INT_MAX});
    if (kind == 'n') add(std::vector{50, 0, -1, 1, INT_MAX});
    if (kind == 'i') add(std::vector{0, -1, 17, 1000, 999999, INT_MAX, INT_MIN});
    if (kind == 'f') add(std::vector{1.f, NAN, INFINITY, -INFINITY, 3e38f, 1e6f, -1e6f, 1e-42f});
    if (kind == 'b') values = {ToWire(false), ToWire(true), "\xff"};
    if (kind == 't') add(std::vector<std::string>{"", "Dead", "Title", "c00", "../%s{0}<b>", "\xc3\x28\xff", std::string(20000, 'x')});
    if (kind == 'r') add(BadRecords(known.record));
    if (kind == 's') add(std::vector<std::string>{"Loading", "Scene_Game", "Statements", "HeroRoom", "Title", ""});
    if (kind == '#') add(std::vector{0});  // a greater one would shut out all that follow
    return values;
}

std::string Body(const Shape& shape, const Known& known, std::size_t field = 0, std::size_t value = 0) {
    std::string body = shape.call ? ToWire(shape.call) : "";
    for (std::size_t k = 0; k < shape.fields.size(); ++k) body += ValuesOf(shape.fields[k], known)[k == field ? value : 0];
    return body;
}

// Each field with each of its values, while the others are as usual.
std::vector<std::string> WildBodies(const Shape& shape, const Known& known) {
    std::vector<std::string> bodies;
    for (std::size_t field = 0; field < shape.fields.size(); ++field)
        for (std::size_t value = 0, count = ValuesOf(shape.fields[field], known).size(); value < count; ++value)
            bodies.push_back(Body(shape, known, field, value));
    return bodies;
}

// Packets after which a connection has to end. They are made when the attacker knows its player.
using Breaker = std::function<std::string(const Known&)>;
std::vector<std::pair<std::string, Breaker>> Breakers(Hearer hearer) {
    std::vector<std::pair<std::string, Breaker>> all;
    for (const Shape& shape : ShapesFor(hearer))
        all.emplace_back("cut short: " + std::to_string(shape.id) + " " + std::to_string(shape.call), [shape](const Known& known) {
            const std::string body = Body(shape, known);
            return Transport::Frame(shape.id, body.substr(0, body.size() - 1));
        });
    const std::string padding(Transport::longest_message + 1, 0);
    const std::pair<const char*, std::string> frames[] = {
        {"too long", Transport::Frame(MsgDead, padding)},
        {"too long, and unknown", Transport::Frame(4711, padding)},
        {"a length beyond the packet", ToWire(100) + "\xf4\x03" + ToWire(1, 1)},
        {"a length without an end", std::string(9, '\xff')},
        {"half an id", ToWire(0) + "\xf4"},
        {"a text beyond its message", Transport::Frame(MsgCustom, ToWire(1, INT_MAX))},
    };
    for (const auto& [name, bytes] : frames) all.emplace_back(name, [bytes](const Known&) { return bytes; });
    return all;
}

std::string Noise(std::mt19937& dice, std::size_t size) {
    std::string bytes(size, 0);
    for (char& byte : bytes) byte = char(dice());
    return bytes;
}

// --- In a device ---

int KilobytesInUse() { return int((mallinfo2().uordblks + mallinfo2().hblkhd) / 1024); }

std::vector<Ref<RGEController>> Foes() {
    std::vector<Ref<RGEController>> foes = FindAllOfType<RGEController>();
    std::erase_if(foes, [](const Ref<RGEController>& foe) { return !foe->awake || foe->dead || foe->temp_enemy; });
    return foes;
}

int IdOfA(const std::string& kind) {
    for (const Ref<RGRoomX>& room : MapManager::Instance()->all_room)
        if (kind == "room" && room->isBattleRoom() && room->process == RoomState::not_entered) return RGGetPath::GetNetId(room->object());
    if (kind == "foe") return RGGetPath::GetNetId(Foes().at(0)->object());
    return RGGetPath::GetNetId(kind == "bar" ? HeroOf(1)->Find("hp_bar") : MapManager::Instance()->object());
}

float longest_frame = 0;  // seconds of the processor's time

void TimeFrames() {
    static std::clock_t before = 0;
    longest_frame = 0, before = std::clock();
    [[maybe_unused]] static const bool hung =
        (World::At(World::frame_end,
                   [](float) {
                       const std::clock_t now = std::clock();
                       longest_frame = std::max(longest_frame, float(now - std::exchange(before, now)) / CLOCKS_PER_SEC);
                   }),
         true);
}

std::string RecordOf(int player) { return JsonUtil::ToJson(*NetControllerManager::Inst()->id2Controllers.at(player)->battleData); }

// --- In the test ---

class Hostile : public InALevel {
protected:
    std::optional<BarePeer> attacker;
    Known known;
    std::mt19937 dice{1};

    void SetUp() override {
        Transport::SetClock(0);
        company.after_turns = [this] {
            Transport::SetClock(company.Now());
            if (attacker) attacker->Turn();
        };
    }

    int IdOfA(const std::string& kind) {
        return host().Ask([](std::string kind) { return ::IdOfA(kind); }, kind);
    }

    // Two honest players in a fight that lasts until their foes are made mortal again.
    void BeginALongFight() {
        company.Meet(2, "--sturdy --until 17");
        ASSERT_TRUE(company.AllReach("Scene_Game"));
        ASSERT_TRUE(company.UntilAll([] { return !Foes().empty(); }));
        company.AskAll([] {
            for (const Ref<RGEController>& foe : Foes()) foe->role_attribute->hp = foe->role_attribute->max_hp = 100'000'000;
        });
        known.record = host().Ask([] { return RecordOf(1); });
        known.objects = {4711};
    }

    void Join() {
        attacker = BarePeer::Guest(company.port);
        ASSERT_TRUE(company.Until([&] { return attacker->connected; }, 5));
        attacker->AskForPlayer();
        ASSERT_TRUE(company.Until([&] { return (known.player = attacker->net_id) != 0; }, 5));
    }

    // The host has worked through all that the attacker has sent, and still listens to it.
    void AwaitEcho() {
        static int mark = 0;
        constexpr int set_hero_energy = 10;
        attacker->Send(msg_command, ToWire(set_hero_energy, known.player, ++mark));
        const auto arrived = [](int player, int mark) {
            const auto& players = NetControllerManager::Inst()->id2Controllers;
            return players.contains(player) && players.at(player)->battleData->energy == mark;
        };
        ASSERT_TRUE(company.UntilAll(arrived, known.player, mark));
    }

    void SendWildValues() {
        // Only objects that the message isn't about: a well-formed report on the right one is believed, whoever makes it.
        const int room = IdOfA("room"), foe = IdOfA("foe"), bar = IdOfA("bar");
        for (const Shape& shape : ShapesFor(hosts)) {
            const bool of_any = shape.id == MsgPosition || shape.id == MsgDestroy;
            const bool of_rooms = shape.id == MsgRoomClear || shape.id == MsgRoomStart;
            known.objects = of_any ? std::vector{4711} : std::vector{4711, of_rooms ? foe : room, bar};
            for (const std::string& body : WildBodies(shape, known)) attacker->Send(shape.id, body);
            ASSERT_NO_FATAL_FAILURE(AwaitEcho()) << shape.id << " " << shape.call;
        }
        for (const int wild : {-1, INT_MIN, INT_MAX})
            for (const int id : {MsgHurtEnemy, MsgEnemyAttack}) attacker->Send(id, ToWire(foe, wild));
        attacker->Send(MsgDestroy, ToWire(room, NAN));
        attacker->Send(MsgPosition, ToWire(room, NAN, 0.f, 0.f));

        // What only a host may say, and what nobody may say for another.
        known.objects = {foe, room};
        for (const int player : {1, 2}) {
            Known other = known;
            other.player = player;
            for (const Shape& shape : ShapesFor(guests))
                if (!(shape.hearers & hosts) || shape.call)
                    for (const std::string& body : WildBodies(shape, other)) {
                        if (body.size() < 100) attacker->Send(shape.id, body);
                        if (body.size() < 100 && shape.call) attacker->Send(msg_command, body);
                    }
        }
        attacker->AskForPlayer();
        ASSERT_NO_FATAL_FAILURE(AwaitEcho());
        EXPECT_EQ(Agreed([] { return PlayerCount(); }), 3);
        EXPECT_EQ(Agreed([](int player) { return NetControllerManager::Inst()->id2Controllers.at(player)->battleData->playerIndex; },
                         known.player),
                  -1)
            << "a bad record was believed";
    }

    // In every scene of a run two honest players stand still, while the third says all that there is to say, again and again.
    void Pester(double seconds_a_scene) {
        company.Host(3, "--until 17").Script(false);
        company.Join("--until 17");
        ASSERT_TRUE(company.AllReach("HeroRoom"));
        known.record = "{}", known.objects = {4711};
        ASSERT_NO_FATAL_FAILURE(Join());
        std::vector<std::pair<int, std::string>> all;
        for (const Shape& shape : ShapesFor(hosts))
            for (const std::string& body : WildBodies(shape, known)) all.emplace_back(shape.id, body);
        const auto listen = company.after_turns;
        company.after_turns = [&, listen, next = std::size_t(0)]() mutable {
            for (int k = 0; k < 40; ++k, ++next) attacker->Send(all[next % all.size()].first, all[next % all.size()].second);
            listen();
        };
        const auto stay = [&](const std::string& scene) {
            company.TakeOver();
            company.AskAll([] { TimeFrames(); });
            company.Run(seconds_a_scene);
            EXPECT_EQ(Agreed([] { return Scene::Name(); }), scene);
            EXPECT_EQ(Agreed([] { return PlayerCount(); }), 3) << scene;
            for (Device* each : company.Running()) EXPECT_LT(each->Ask([] { return longest_frame; }), 1) << scene;
        };
        const auto go_on = [&](const std::string& scene) {
            for (Device* each : company.Running()) each->Script(true);
            ASSERT_TRUE(company.AllReach(scene)) << scene;
        };
        stay("HeroRoom");
        ASSERT_NO_FATAL_FAILURE(go_on("Multi_Room"));
        stay("Multi_Room");
        host().Ask([] { NetControllerManager::Inst()->RpcStartGame(); });
        ASSERT_TRUE(company.Until([&] { return host().Scene() == "Scene_Game" && guest().Scene() == "Scene_Game"; }));
        company.Run(3);
        stay("Scene_Game");
        LeaveLevel();
        ASSERT_TRUE(company.AllReach("Loading"));
        stay("Loading");
        host().Script(true);
        ASSERT_TRUE(company.Until([&] { return host().Scene() == "Scene_Game" && guest().Scene() == "Scene_Game"; }));
        company.TakeOver();
        company.Run(3);
        company.AskAll([] { Fall(); });
        ASSERT_TRUE(company.AllReach("Statements"));
        stay("Statements");
        ASSERT_NO_FATAL_FAILURE(go_on("HeroRoom"));
    }

    void SendNoise() {
        const std::vector<Shape> shapes = ShapesFor(hosts);
        for (int k = 0; k < 3000; ++k) {
            const Shape& shape = shapes[dice() % shapes.size()];
            if (shape.fields.find_first_of("trs") != std::string::npos) continue;
            std::string body = shape.call ? ToWire(shape.call, known.player) : "";
            for (const char kind : shape.fields.substr(shape.call ? 1 : 0)) body += kind == 'f' ? Noise(dice, 4) : ToWire(int(dice()));
            attacker->Send(shape.id, body);
        }
        ASSERT_NO_FATAL_FAILURE(AwaitEcho());
        const std::unique_ptr<UdpSocket> stranger = UdpSocket::Open(0);
        for (int k = 0; k < 10; ++k) {
            for (int more = 0; more < 40; ++more) stranger->Send({"127.0.0.1", company.port}, Noise(dice, dice() % 1400));
            attacker->SendRaw(Noise(dice, 500), k % 2 ? NetChannel::newest : NetChannel::reliable);
            company.Run(.2);
            if (attacker->ended) Join();
        }
    }
};

TEST_F(Hostile, AGuestSpoilsNothingForTheOthers) {
    ASSERT_NO_FATAL_FAILURE(BeginALongFight());
    const int before = host().Ask([] { return KilobytesInUse(); });
    for (const auto& [name, breaker] : Breakers(hosts)) {
        ASSERT_NO_FATAL_FAILURE(Join()) << name;
        attacker->SendRaw(breaker(known));
        company.Until([&] { return attacker->ended.has_value(); }, 5);
        ASSERT_EQ(attacker->ended, NetworkError::BadMessage) << name;
    }
    ASSERT_NO_FATAL_FAILURE(Join());
    ASSERT_NO_FATAL_FAILURE(SendWildValues());
    ASSERT_NO_FATAL_FAILURE(SendNoise());
    for (int object = 1; object <= 20000; ++object) attacker->Send(MsgDead, ToWire(object, 0));
    ASSERT_NO_FATAL_FAILURE(AwaitEcho());
    EXPECT_LE(guest().Ask([] { return int(RGGetPath::Waiting()); }), int(3 * RGGetPath::most_waiting));
    EXPECT_LT(host().Ask([] { return KilobytesInUse(); }) - before, 20000);
    attacker.reset();

    ASSERT_TRUE(company.UntilAll([] { return PlayerCount() == 2; }));
    company.AskAll([] {
        for (const Ref<RGEController>& foe : Foes()) foe->role_attribute->hp = 1;
    });
    ASSERT_TRUE(company.AllReach("Loading", 900));
    company.Run(.2);
    EXPECT_EQ(host().Lines("digest").size(), 1u);
    EXPECT_EQ(guest().Lines("digest"), host().Lines("digest"));
}

TEST_F(Hostile, AGuestLeadsNobodyToAnotherScene) { Pester(3); }
TEST_F(Hostile, DISABLED_AGuestLeadsNobodyToAnotherSceneInTenMinutes) { Pester(120); }

TEST_F(Hostile, AGuestThrowsNobodyOutOfTheDungeonOrOutOfTheGame) {
    company.Host(3).Script(false);
    company.Join("--until 17");
    ASSERT_TRUE(company.AllReach("HeroRoom"));
    ASSERT_TRUE(company.UntilAll([] { return PlayerCount() == 2; }));
    ASSERT_NO_FATAL_FAILURE(Join());
    // Each of these few bytes is answered with every player's record, to everybody.
    constexpr int request_data = 15;
    for (int k = 0; k < 5000; ++k) attacker->Send(msg_command, ToWire(request_data, known.player));
    ASSERT_NO_FATAL_FAILURE(AwaitEcho());
    attacker.reset();

    host().Script(true);
    ASSERT_TRUE(company.AllReach("Multi_Room"));
    ASSERT_TRUE(company.Until([&] { return host().Ask([] { return NetControllerManager::Inst()->IsAllPlayerReady(); }); }));
    host().Ask([] { NetControllerManager::Inst()->RpcStartGame(); });
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    company.TakeOver();
    ASSERT_NO_FATAL_FAILURE(Join());
    attacker->Send(MsgRoomStart, ToWire(IdOfA("room"), Vec2(9000, 9000)));
    ASSERT_NO_FATAL_FAILURE(AwaitEcho());
    EXPECT_TRUE(Agreed([] { return OwnHero()->Position().x < 1000; }));
}

TEST_F(Hostile, AHostWhoseMessagesAreBrokenIsLeft) {
    Device& victim = company.Start("");
    victim.Script(false);
    ASSERT_TRUE(company.AllReach("Title"));
    company.Run(1);
    attacker = BarePeer::Host();
    known = {.player = 1, .objects = {4711}};
    const auto connect = [](int port) {
        RGNetWorkManager::Inst()->networkAddress = "127.0.0.1";
        RGNetWorkManager::Inst()->networkPort = port;
        RGNetWorkManager::Inst()->StartClient();
    };
    for (const auto& [name, breaker] : Breakers(guests)) {
        if (name.ends_with(" 15")) continue;  // only a host hears of that one
        victim.Ask(connect, attacker->Port());
        ASSERT_TRUE(company.Until([&] { return attacker->connected; }, 5)) << name;
        attacker->Send(msg_spawn, ToWire(1, false, true, 0));
        attacker->Send(msg_spawn, ToWire(2, true, false, 0));
        attacker->SendRaw(breaker(known));
        company.Until([&] { return attacker->ended.has_value(); }, 5);
        ASSERT_EQ(attacker->ended, NetworkError::BadMessage) << name;
        ASSERT_TRUE(company.AllReach("Title"));
        company.Run(.1);
        EXPECT_EQ(victim.Ask([] { return PlayerCount(); }), 0) << name;
    }
}

// It names scenes in any order, and says what a host may say at moments at which none would.
void LeadAbout(BarePeer& host, std::mt19937& dice, const std::string& record) {
    constexpr int set_battle_data = 14, start_game = 16;
    static const char* const scenes[] = {"HeroRoom", "Multi_Room", "Loading", "Scene_Game", "Statements"};
    const int flood = dice() % 5 == 0 ? 300 : 1;
    switch (dice() % 10) {
        case 0:
        case 1: return host.Send(msg_scene, ToWire(std::string(scenes[dice() % 5])));
        case 2:
            for (int k = 0; k < flood; ++k) host.Send(MsgNextLevel, {});
            return;
        case 3:
            for (int k = 0; k < flood; ++k) host.Send(msg_client_call, ToWire(start_game, int(1 + dice() % 2)));
            return;
        case 4: return host.Send(msg_client_call, ToWire(set_battle_data, 1, record, dice() % 2 == 0));
        case 5: return host.Send(MsgSampleSeed, ToWire(int(dice()), int(dice())));
        case 6: return host.Send(MsgSelectBuff, ToWire(int(dice() % 30)));
        case 7: return host.Send(MsgGameFail, {});
        case 8: return host.Send(MsgRunEnded, {});
        case 9: return host.Send(MsgSecondLife, {});
    }
}

class HostWithoutOrder : public Hostile, public testing::WithParamInterface<int> {};

TEST_P(HostWithoutOrder, LeavesItsGuestAtTheTitleWithAllThatItOwned) {
    Device& victim = company.Start("");
    victim.Script(false);
    ASSERT_TRUE(company.AllReach("Title"));
    company.Run(1);
    attacker = BarePeer::Host();
    for (int visit = 0; visit < GetParam(); ++visit) {
        SCOPED_TRACE("visit " + std::to_string(visit));
        dice.seed(visit);
        const auto enter = [](int port) {
            RGGameProcess::Inst()->ReSetInfo(true);
            RGNetWorkManager::Inst()->networkAddress = "127.0.0.1";
            RGNetWorkManager::Inst()->networkPort = port;
            RGNetWorkManager::Inst()->StartClient();
            return JsonUtil::ToJson(BattleData::data());
        };
        const std::string record = With(victim.Ask(enter, attacker->Port()), "gameId", "77");
        const int gems = victim.Ask([] { return int(PlayerSaveData::gems); });
        ASSERT_TRUE(company.Until([&] { return attacker->connected; }, 5));
        attacker->Send(msg_spawn, ToWire(1, false, true, 77));
        attacker->Send(msg_spawn, ToWire(2, true, false, 0));
        attacker->Send(msg_scene, ToWire(std::string("HeroRoom")));
        for (int step = 0; step < 40 && attacker->connected; ++step) {
            LeadAbout(*attacker, dice, record);
            company.Run(std::uniform_real_distribution(0., .8)(dice));
        }
        if (attacker->connected) attacker->Send(msg_despawn, ToWire(2));
        ASSERT_TRUE(company.AllReach("Title", 13));
        company.Run(3);
        ASSERT_EQ(victim.Scene(), "Title") << "something of the game was still to come";
        EXPECT_GE(victim.Ask([] { return int(PlayerSaveData::gems); }), gems);
    }
    victim.Quit();
    Device& again = company.Start("", 0);
    again.Script(false);
    EXPECT_TRUE(company.AllReach("Title"));
}

INSTANTIATE_TEST_SUITE_P(Short, HostWithoutOrder, testing::Values(4));
INSTANTIATE_TEST_SUITE_P(DISABLED_Long, HostWithoutOrder, testing::Values(200));

TEST_F(Hostile, AHostWithWildValuesBreaksNothingOnAGuest) {
    ASSERT_NO_FATAL_FAILURE(BeginALongFight());
    company.TakeOver();
    const int before = guest().Ask([] { return KilobytesInUse(); });
    const std::vector<int> objects = {IdOfA("foe"), IdOfA("room"), IdOfA("bar"), IdOfA("map"), 4711};
    const auto send = [&](int id, const std::string& body, int times = 1) {
        const auto repeat = [](int id, std::string body, int times) {
            while (times-- > 0) NetworkServer::SendToClient(1, id, body);
        };
        host().Ask(repeat, id, body, times);
    };
    for (const int player : {1, 2})
        for (const Shape& shape : ShapesFor(guests)) {
            known.player = player;
            known.objects = shape.id == MsgDestroy || shape.id == MsgDead ? std::vector{4711} : objects;
            for (const std::string& body : WildBodies(shape, known)) send(shape.id, body);
            company.Run(.15);
        }
    for (int k = 0; k < 10; ++k) send(MsgSelectBuff, ToWire(1), 100), send(MsgDestroy, ToWire(objects[0], 1e6f), 2000), company.Run(.1);
    company.Run(1);
    EXPECT_EQ(guest().Scene(), "Scene_Game");
    EXPECT_LT(guest().Ask([] { return int(BattleData::data().buffs.size()); }), 100);
    EXPECT_LT(guest().Ask([] { return KilobytesInUse(); }) - before, 20000);

    send(msg_despawn, ToWire(2));  // its own player
    company.Run(1);
    EXPECT_EQ(guest().Scene(), "Title");
}

}  // namespace
