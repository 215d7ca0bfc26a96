/*
 * Sends and receives single IPv4 datagrams without waiting, and lists the networks that the device
 * is on. UdpSocket::Open makes a Socket, which owns its descriptor and closes it when destroyed.
 * Each Receive takes one datagram, so a caller repeats it until it returns false.
 */
#include "engine/net/udp.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>

namespace engine {

namespace {

std::string Dotted(in_addr address) {
    char text[INET_ADDRSTRLEN] = {};
    inet_ntop(AF_INET, &address, text, sizeof text);
    return text;
}

class Socket : public UdpSocket {
public:
    explicit Socket(int socket) : socket(socket) {}
    ~Socket() override { close(socket); }

    bool Send(const Address& to, std::string_view bytes) override {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(std::uint16_t(to.port));
        // Only dotted numbers pass; a name is not looked up. Without the check of its range, port
        // 65537 would be cut to 1.
        if (to.port <= 0 || to.port > 65535 || inet_pton(AF_INET, to.host.c_str(), &address.sin_addr) != 1) return false;
        // True means that the system took the whole datagram, not that it arrived. A full send
        // buffer gives false.
        return sendto(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL | MSG_DONTWAIT, reinterpret_cast<sockaddr*>(&address),
                      sizeof address) == ssize_t(bytes.size());
    }

    bool Receive(Address& from, std::string& bytes) override {
        // Larger than any UDP datagram, so none is cut off. Each thread has its own, and the stack
        // is spared.
        static thread_local char buffer[65536];
        for (;;) {
            sockaddr_in address{};
            socklen_t size = sizeof address;
            const ssize_t got = recvfrom(socket, buffer, sizeof buffer, MSG_DONTWAIT, reinterpret_cast<sockaddr*>(&address), &size);
            // A peer that doesn't listen answers an earlier datagram with a refusal: nothing to tell about.
            if (got < 0 && (errno == EINTR || errno == ECONNREFUSED)) continue;
            if (got < 0) return false;
            from = {Dotted(address.sin_addr), ntohs(address.sin_port)};
            bytes.assign(buffer, std::size_t(got));
            // An empty datagram counts too: true, with no bytes.
            return true;
        }
    }

    int Port() const override {
        sockaddr_in address{};
        socklen_t size = sizeof address;
        getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
        return ntohs(address.sin_port);
    }

private:
    const int socket;
};

}  // namespace

std::unique_ptr<UdpSocket> UdpSocket::Open(int port, bool broadcast) {
    const int opened = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    if (opened < 0) return nullptr;
    // From here on `made` owns the descriptor, so a return without success closes it.
    auto made = std::make_unique<Socket>(opened);
    const int on = 1;
    // Without this option the system refuses to send to a broadcast address.
    if (broadcast) setsockopt(opened, SOL_SOCKET, SO_BROADCAST, &on, sizeof on);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_ANY);
    address.sin_port = htons(std::uint16_t(port));
    if (port < 0 || port > 65535 || bind(opened, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0) return nullptr;
    return made;
}

std::vector<LocalNetwork> LocalNetworks() {
    std::vector<LocalNetwork> networks;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return networks;
    const auto number = [](const sockaddr* address) { return reinterpret_cast<const sockaddr_in*>(address)->sin_addr.s_addr; };
    for (ifaddrs* at = all; at; at = at->ifa_next) {
        // An interface may have no address at all, so that is checked before its family is read.
        if (!at->ifa_addr || at->ifa_addr->sa_family != AF_INET || !(at->ifa_flags & IFF_UP) || at->ifa_flags & IFF_LOOPBACK) continue;
        const in_addr_t own = number(at->ifa_addr), mask = at->ifa_netmask ? number(at->ifa_netmask) : 0;
        // The host's bits are all set for the broadcast address: a last byte of 20 under a mask
        // byte of 0 gives 255. This works bit by bit, so the numbers can stay in network order. A
        // missing mask counts as 0, and gives all ones.
        networks.push_back({Dotted({own}), Dotted({mask}), Dotted({own | ~mask})});
    }
    freeifaddrs(all);
    return networks;
}

std::vector<std::string> LocalAddresses() {
    std::vector<std::string> addresses;
    for (const LocalNetwork& network : LocalNetworks()) addresses.push_back(network.address);
    return addresses;
}

}  // namespace engine
