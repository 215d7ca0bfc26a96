// How a room is found: its host calls out once a second, and answers whoever asks at its address. Some networks swallow the call.
#pragma once

#include <set>

#include "engine/net/discovery.h"
#include "game/foundation/util/singleton.h"

// This device in its network.
struct NetworkStuff {
    static std::string GetIPAddress();  // dotted; empty without a network
    static std::string GetSubnet();
    static bool IsWifiConnected() { return !GetIPAddress().empty(); }
    static std::array<int, 4> AddrStrToInts(const std::string& dotted);
};

// What a host says of its room: "Den-False-V 1.2.3-3141592653-True-7-0".
struct RoomText {
    static std::string OurProtocol();  // NetworkManager::Protocol. Older games say "0025"
    std::string name;
    bool badass = false;
    std::string version, protocol;
    bool newGame = false;
    int gameId = 0, gameMode = 0;

    std::string Text() const;
    static RoomText Parse(const std::string& text);  // one that makes no sense has no protocol
};

class IUDPSearchHandler {
public:
    virtual ~IUDPSearchHandler() = default;
    virtual void OnValidHost(const std::string& address, int port, const std::string& text) = 0;
    virtual void OnSearchDone() = 0;
};

// Asks at every address of the device's network, one in each frame; and answers such questions.
class UDPDiscovery : public Behaviour {
public:
    static constexpr int hostPort = 23333;

    void StartDiscovering(const std::string& key, IUDPSearchHandler* handler);
    void StopDiscovering();
    void StartHost(const std::string& key, const std::string& text);
    void StopHost() { answering.reset(); }
    void EveryFrame() override;
    static std::vector<std::string> GenerateSubnetAddrs(const std::string& address, const std::string& mask);

private:
    Routine KeepScanning(std::vector<std::string> addresses);
    Routine Scan(std::vector<std::string> addresses);
    void ScanRecv(const Address& from, const std::string& text);
    void HostRecv(const Address& from, const std::string& text);

    std::vector<std::unique_ptr<UdpSocket>> probes;
    std::unique_ptr<UdpSocket> answering;
    std::set<std::pair<std::string, int>> validAddrTable;  // who has answered in this search
    Ref<IUDPSearchHandler> clientHandler;
    std::string clientKey, hostKey, hostFullMsg;
};

// Either announces this device's room or looks for others', in both ways at once.
class MyDiscovery : public Singleton<MyDiscovery>, public IUDPSearchHandler {
public:
    using Listener = std::function<void(const std::string& address, const std::string& payload)>;

    void Init();
    void BroadcastRoomInfo(bool badass);
    void StartBroadcast(const std::string& text);
    void StopBroadcast();
    void StartDiscovering();
    void StopDiscovering();
    void SetBroadcastResultListener(Listener listener) { OnGetBroadcastResult = std::move(listener); }

    bool hasInit() const { return bool(udp_discovery); }
    bool isBroadcasting() const { return broadcasting; }
    bool isDiscovering() const { return discovering; }
    const std::string& broadcastData() const { return announced; }
    const OrderedMap<std::string, std::string>& broadcastReceived() const { return found; }  // payloads by address

    static std::string StringToBytes(const std::string& text);  // UTF-16, the low byte first
    static std::string BytesToString(const std::string& bytes);

    void EveryFrame() override;
    void OnValidHost(const std::string& address, int port, const std::string& text) override;
    void OnSearchDone() override {}

private:
    void Found(const std::string& address, const std::string& payload);

    bool broadcasting = false, discovering = false;
    std::string announced;
    OrderedMap<std::string, std::string> found;
    std::unique_ptr<BroadcastDiscovery> broadcast;
    Ref<UDPDiscovery> udp_discovery;
    Listener OnGetBroadcastResult;
};
