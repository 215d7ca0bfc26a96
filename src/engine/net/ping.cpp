/*
 * Sends one ICMP echo to the first IPv4 address that a name resolves to, and measures the wait for
 * its answer by a clock that can't be set back. The name is looked up before the clock starts, so
 * neither `seconds` nor the result counts that time.
 */
#include "engine/net/ping.h"

#include <netdb.h>
#include <netinet/ip_icmp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>

namespace engine {

std::optional<int> Ping(const std::string& host, float seconds) {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_family = AF_INET;
    if (getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0) return std::nullopt;

    // On a datagram socket the system fills in the echo's number and checksum, and hands over only what answers it.
    const int line = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, IPPROTO_ICMP);
    const int dont_fragment = IP_PMTUDISC_DO;
    setsockopt(line, IPPROTO_IP, IP_MTU_DISCOVER, &dont_fragment, sizeof dont_fragment);
    unsigned char echo[sizeof(icmphdr) + 32] = {ICMP_ECHO};
    pollfd answer{line, POLLIN, 0};
    const auto began = std::chrono::steady_clock::now();
    // The chain stops at the first step that fails, so without a socket nothing is sent or
    // awaited.
    const bool answered = line >= 0 && sendto(line, echo, sizeof echo, 0, found->ai_addr, found->ai_addrlen) > 0 &&
                          poll(&answer, 1, int(seconds * 1000)) > 0 && recv(line, echo, sizeof echo, 0) > 0 && echo[0] == ICMP_ECHOREPLY;
    const auto took = std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - began);
    freeaddrinfo(found);
    if (line >= 0) close(line);
    return answered ? std::optional(int(took.count())) : std::nullopt;
}

}  // namespace engine
