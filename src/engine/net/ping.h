// An ICMP echo: whether a host is there, and how far away.
#pragma once

#include <optional>
#include <string>

namespace engine {

// Milliseconds there and back; none if no answer comes in time, or the system lets no ordinary program ping. It waits.
std::optional<int> Ping(const std::string& host, float seconds);

}  // namespace engine
