// Plain datagrams on the local network.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

struct Address {
    std::string host;  // "192.168.0.7"
    int port = 0;
    bool operator==(const Address&) const = default;
};

class UdpSocket {
public:
    static std::unique_ptr<UdpSocket> Open(int port, bool broadcast = false);  // 0: any port; none if it is taken
    virtual ~UdpSocket() = default;
    virtual bool Send(const Address& to, std::string_view bytes) = 0;
    virtual bool Receive(Address& from, std::string& bytes) = 0;  // doesn't wait
    virtual int Port() const = 0;
};

struct LocalNetwork {
    std::string address, mask, broadcast;  // dotted; the address is this device's
};
std::vector<LocalNetwork> LocalNetworks();  // without the loopback
std::vector<std::string> LocalAddresses();  // in those

}  // namespace engine
