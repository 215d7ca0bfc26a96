// The way to the device's side of a channel's SDK: payments, logins, adverts, statistics. docs/channels.md lists the calls.
#pragma once

#include "game/game.h"

class Bridge {
public:
    using Arguments = std::vector<std::string>;

    // Answers what the method returns at once: a text, or "true". What takes longer comes back as a message.
    static std::string Call(const std::string& method, const Arguments& arguments = {});
    static Event<void(std::string method, Arguments arguments)>& OnCall();
    // Hands a message to the agent, now; the device's side calls it on the main thread, in a later frame than the call that it answers.
    static void Deliver(const std::string& message, const std::string& text);

protected:
    virtual ~Bridge() = default;
    virtual std::string Perform(const std::string& method, const Arguments& arguments) = 0;

private:
    static Bridge& OfThisDevice();
};
