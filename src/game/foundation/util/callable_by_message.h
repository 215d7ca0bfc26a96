// A component that the other players' devices may call by name. It lists what they may call.
#pragma once

#include <string_view>

class CallableByMessage {
public:
    virtual ~CallableByMessage() = default;
    virtual bool OffersToPeers(std::string_view method) const = 0;
};
