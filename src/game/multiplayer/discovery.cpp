/*
 * Lets devices in one local network find each other's rooms in two ways that run side by side: a
 * repeated broadcast, and questions sent to the addresses of the subnet one after another.
 * MyDiscovery holds the state, either announcing or searching, and passes both kinds of finds
 * through Found, which reports an address once. UDPDiscovery does the asking and answering over
 * its own sockets, which EveryFrame empties. Init must come before starting, and one activity must
 * be stopped before the other begins.
 */
#include "game/multiplayer/discovery.h"

#include "game/data/remote/config.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/language/text_util.h"
#include "game/multiplayer/network_manager.h"

namespace {

constexpr std::size_t most_rooms = 64;  // in one search, whoever floods it
// The first number bounds the work that one socket can cause in a frame. With 253 addresses to
// ask, the second makes eight sockets.
constexpr int most_datagrams_a_frame = 100, addresses_a_socket = 32;
constexpr float rest_between_scans = 2;  // seconds, in which the last ones may answer

BroadcastDiscovery::Credentials OurCredentials() { return {.key = BuildSettings::Number("discovery_key")}; }
// The broadcast takes the key as a number and the questions take it as digits, so both ways depend
// on the same setting.
std::string KeyText() { return std::to_string(OurCredentials().key); }

int NumberOrZero(const std::string& text) { return WholeNumber(text).value_or(0); }

// Phones and laptops are in several networks at once. Homes have small ones.
LocalNetwork HomeNetwork() {
    const std::vector<LocalNetwork> all = LocalNetworks();
    // The first network with this mask wins, else the first of the list. Without a network the
    // address stays empty, which IsWifiConnected relies on.
    for (const LocalNetwork& network : all)
        if (network.mask == "255.255.255.0") return network;
    return all.empty() ? LocalNetwork() : all.front();
}

}  // namespace

std::string NetworkStuff::GetIPAddress() { return HomeNetwork().address; }
std::string NetworkStuff::GetSubnet() { return HomeNetwork().mask; }
std::array<int, 4> NetworkStuff::AddrStrToInts(const std::string& dotted) {
    std::vector<std::string> parts = Split(dotted, '.');
    // After this, indexes 0 to 3 exist even for a malformed address; further parts are dropped.
    parts.resize(4);
    return {NumberOrZero(parts[0]), NumberOrZero(parts[1]), NumberOrZero(parts[2]), NumberOrZero(parts[3])};
}

// --- The room's text ---

std::string RoomText::OurProtocol() { return std::to_string(NetworkManager::Protocol()); }

// The order of these seven parts is the one in which Parse reads them by index, so the two must
// change together.
std::string RoomText::Text() const {
    return name + "-" + BoolText(badass) + "-" + version + "-" + protocol + "-" + BoolText(newGame) + "-" + std::to_string(gameId) + "-" +
           std::to_string(gameMode);
}

RoomText RoomText::Parse(const std::string& text) {
    std::vector<std::string> parts = Split(text, '-');
    parts.resize(7);
    // A readable truth value gives the same answer whichever default is passed. Something
    // unreadable gives false and then true, and the text loses its protocol.
    const bool makes_sense = ReadBool(parts[1], false) == ReadBool(parts[1], true);
    return {parts[0],
            ReadBool(parts[1]),
            parts[2],
            makes_sense ? parts[3] : "",
            ReadBool(parts[4]),
            NumberOrZero(parts[5]),
            NumberOrZero(parts[6])};
}

// --- Asking and answering ---

std::vector<std::string> UDPDiscovery::GenerateSubnetAddrs(const std::string& address, const std::string& mask) {
    std::vector<std::string> addresses;
    // Just the last number is varied, so the mask has to fix the first three. A device whose own
    // last number is 7 gets 1 to 6 and 8 to 254, 253 addresses in all.
    if (!mask.starts_with("255.255.255")) return addresses;
    const auto [a, b, c, own] = NetworkStuff::AddrStrToInts(address);
    for (int last = 1; last < 255; ++last)
        if (last != own)
            addresses.push_back(Format("{0}.{1}.{2}.{3}", {std::to_string(a), std::to_string(b), std::to_string(c), std::to_string(last)}));
    return addresses;
}

void UDPDiscovery::StartDiscovering(const std::string& key, IUDPSearchHandler* handler) {
    clientKey = key;
    clientHandler = handler;
    // Hosts that answered an earlier search have to count as new in this one.
    validAddrTable.clear();
    const std::vector<std::string> addresses = GenerateSubnetAddrs(NetworkStuff::GetIPAddress(), NetworkStuff::GetSubnet());
    if (!addresses.empty()) StartRoutine(KeepScanning(addresses));
}

void UDPDiscovery::StopDiscovering() {
    // The routine stops before its sockets go, since Scan sends through probes.back() and needs
    // one to be there.
    StopRoutines();
    probes.clear();
}

// Rooms are opened while somebody looks for them, and questions get lost.
Routine UDPDiscovery::KeepScanning(std::vector<std::string> addresses) {
    while (true) {
        co_await StartRoutine(Scan(addresses));
        // The sockets stay open during this rest, as EveryFrame still collects late answers from
        // them. validAddrTable is kept between rounds, so a host is reported once in a search.
        co_await RealSeconds{rest_between_scans};
        probes.clear();
    }
}

// The list is taken by value because the routine lives on across frames, when a reference might no
// longer hold.
Routine UDPDiscovery::Scan(std::vector<std::string> addresses) {
    Log("brute force scan started");
    for (int asked = 0; const std::string& address : addresses) {
        // A question to an address where nobody is lies in its socket for seconds, and one socket hasn't room for them all.
        if (asked++ % addresses_a_socket == 0) {
            std::unique_ptr<UdpSocket> opened = UdpSocket::Open(0);
            // This gives up the current round alone; KeepScanning tries again after its rest.
            if (!opened) co_return;
            probes.push_back(std::move(opened));
        }
        // UDP may lose a datagram, so the question goes out three times. Extra answers from the
        // same host are dropped in ScanRecv.
        for (int again = 0; again < 3; ++again)
            if (!probes.back()->Send({address, hostPort}, clientKey)) Log(Format("SendTo exception {0}, IP: {1}", {"not sent", address}));
        co_await NextFrame{};
    }
    Log("scan done");
    // This comes after each full round, before the last answers need have arrived, and not when
    // the search is stopped.
    if (clientHandler) clientHandler->OnSearchDone();
}

void UDPDiscovery::ScanRecv(const Address& from, const std::string& text) {
    if (!text.starts_with(clientKey + "_ack:") || text.size() > BroadcastDiscovery::longest_payload || !clientHandler) return;
    // The table stops at 16 * 64 = 1024 senders. emplace refuses a host and port already in it,
    // which filters the repeated answers.
    if (validAddrTable.size() >= 16 * most_rooms || !validAddrTable.emplace(from.host, from.port).second) return;
    Log(Format("received response {0}, {1}: {2}", {from.host, std::to_string(from.port), text}));
    // With key 12, "12_ack:Den-False" yields "Den-False"; whatever follows a second colon is cut
    // off.
    const std::string rest = text.substr(text.find(':') + 1);
    clientHandler->OnValidHost(from.host, from.port, rest.substr(0, rest.find(':')));
}

void UDPDiscovery::StartHost(const std::string& key, const std::string& text) {
    // The old socket has to release the port first, because the assignment below opens the new one
    // before it destroys the old.
    StopHost();
    hostKey = key;
    hostFullMsg = key + "_ack:" + text;
    Log("host started");
    answering = UdpSocket::Open(hostPort);
    if (!answering) LogWarning("Port " + std::to_string(hostPort) + " is taken: this room answers nobody who asks for it");
}

void UDPDiscovery::HostRecv(const Address& from, const std::string& text) {
    // An answer begins with the key too: two hosts that were set upon each other would never end.
    if (!text.starts_with(hostKey) || text.starts_with(hostKey + "_ack")) return;
    Log(Format("host receives from {0}, {1}: {2}", {from.host, std::to_string(from.port), hostKey}));
    // The answer goes back to the port the question came from, which is where the asker's probe is
    // listening.
    answering->Send(from, hostFullMsg);
}

void UDPDiscovery::EveryFrame() {
    Address from;
    std::string text;
    for (std::size_t k = 0; k < probes.size(); ++k)
        for (int i = 0; i < most_datagrams_a_frame && k < probes.size() && probes[k]->Receive(from, text); ++i) ScanRecv(from, text);
    for (int i = 0; i < most_datagrams_a_frame && answering && answering->Receive(from, text); ++i) HostRecv(from, text);
}

// --- Both ways ---

void MyDiscovery::Init() { udp_discovery = object()->GetOrAdd<UDPDiscovery>(); }

void MyDiscovery::BroadcastRoomInfo(bool badass) {
    if (broadcasting) return;
    const BattleData& run = BattleData::data();
    const std::string version = "V " + CurrentBundleVersion::currentBundleVersion().version;
    StartBroadcast(
        RoomText{PlayerSaveData::host_room_name(), badass, version, RoomText::OurProtocol(), run.isNewGame, run.gameId, int(run.gameMode)}
            .Text());
}

void MyDiscovery::StartBroadcast(const std::string& text) {
    if (!hasInit()) return LogError("Discovery has not init");
    if (discovering) return LogError("Discovery is diacovering");
    if (broadcasting) return LogError("Discovery is already droadcasting");
    // A game that stays at home opens no sockets but still counts as broadcasting, so
    // StopBroadcast works the same for it.
    if (!RGNetWorkManager::StaysAtHome()) {
        broadcast = BroadcastDiscovery::Announce(UDPDiscovery::hostPort, OurCredentials(), StringToBytes(text), 1000);
        // Leaving here keeps broadcasting false and the answering host unstarted, so a later
        // attempt can begin afresh.
        if (!broadcast) return LogError("StartBroadcast AddHost failed");
        udp_discovery->StartHost(KeyText(), text);
    }
    broadcasting = true;
    announced = text;
    Log("start broadcasting : " + text);
}

void MyDiscovery::StopBroadcast() {
    if (!hasInit()) return LogError("has not init");
    // exchange reads the flag and clears it in one step, so a second stop ends in the log.
    if (!std::exchange(broadcasting, false)) return LogError("has not broadcasting");
    broadcast.reset();
    udp_discovery->StopHost();
    Log("Stopped broadcasting");
}

void MyDiscovery::StartDiscovering() {
    if (!hasInit()) return LogError("Discovery has not init");
    if (discovering) return LogError("Discovery is already diacovering");
    if (broadcasting) return LogError("Discovery is broadcasting");
    discovering = true;
    if (RGNetWorkManager::StaysAtHome()) return;
    broadcast = BroadcastDiscovery::Listen(UDPDiscovery::hostPort, OurCredentials());
    if (!broadcast) LogWarning("StartDiscovering AddHost failed");  // asking needs no port of its own
    udp_discovery->StartDiscovering(KeyText(), this);
}

void MyDiscovery::StopDiscovering() {
    if (!hasInit()) return LogError("has not init");
    if (!std::exchange(discovering, false)) return LogError("has not discovering");
    // The broadcast is shared by announcing and listening, which is why the two exclude each
    // other.
    broadcast.reset();
    found.clear();
    udp_discovery->StopDiscovering();
    Log("Stopped Discovering");
}

void MyDiscovery::EveryFrame() {
    if (broadcasting && broadcast) broadcast->Repeat();
    // Both conditions are tested in each turn, since the listener called from Found may stop the
    // discovery and destroy the broadcast.
    for (int i = 0; i < most_datagrams_a_frame && discovering && broadcast; ++i) {
        const std::optional<BroadcastDiscovery::Heard> heard = broadcast->Receive();
        if (!heard) break;
        Found(heard->address, heard->payload);
    }
}

// Broadcast payloads come as UTF-16 bytes but answers as plain text; converting here gives the
// listener one form.
void MyDiscovery::OnValidHost(const std::string& address, int, const std::string& text) { Found(address, StringToBytes(text)); }

void MyDiscovery::Found(const std::string& address, const std::string& payload) {
    // The first payload from an address stays until the search is stopped; later ones, by either
    // way, are ignored. After 64 addresses new ones are ignored too.
    if (found.contains(address) || found.size() >= most_rooms) return;
    found[address] = payload;
    if (OnGetBroadcastResult) OnGetBroadcastResult(address, payload);
}

std::string MyDiscovery::StringToBytes(const std::string& text) {
    std::string bytes;
    // The unit 0x4E2D becomes the bytes 2D and 4E, and a plain "A" becomes 41 and 00.
    for (const char16_t unit : ToUtf16(text)) bytes += {char(unit), char(unit >> 8)};
    return bytes;
}

std::string MyDiscovery::BytesToString(const std::string& bytes) {
    std::u16string units;
    // char may be signed, so without the casts a byte from 0x80 up would spread ones over the
    // upper half. An odd last byte is left out.
    for (std::size_t i = 0; i + 1 < bytes.size(); i += 2) units += char16_t(std::uint8_t(bytes[i]) | std::uint8_t(bytes[i + 1]) << 8);
    return FromUtf16(units);
}

CLASS(UDPDiscovery, Behaviour) {}
CLASS(MyDiscovery, Behaviour) {}
