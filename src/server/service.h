// Login server, gateway, SDK server and file server in one, without the HTTP around it. It may be asked from any thread, and answers
// one request after the other, each in one transaction; only passwords are hashed side by side.
#pragma once

#include <limits>

#include "protocol/rpc.h"
#include "server/real_names.h"
#include "server/registry.h"
#include "server/saves.h"

namespace server {

class Service {
public:
    struct Answer {
        std::string packet;
        std::string cookie;  // of a session that has just begun
        RpcEnum call{};      // what was asked, inside any relay
    };

    explicit Service(Settings settings) : context(std::move(settings)) {}

    Answer Call(std::string packet, const std::string& cookie);
    Err AskConfirmation(const std::string& address);
    Err AskNewPassword(const std::string& address);
    std::string PageOfLink(const std::string& link);  // these two are Registry's
    Err FulfilLink(const std::string& link, const std::string& old_address, const std::string& password);
    bool ShowsLog(const std::string& device) const;  // it stands in DIR/debug_devices.txt

    const Settings& settings() const { return context.settings; }
    const Keys& keys() const { return context.keys; }
    const PublicFiles& files() const { return public_files; }

private:
    std::optional<Err> Attempt(const std::function<void()>& work);  // the code, if it was refused
    void HeedTheClock();
    Err CodeOf(const std::function<Err()>& work);
    NetPack Direct(NetPack& request, const std::string& cookie, Answer& answer);
    Err ToCentre(RpcEnum call, NetPack& request);
    NetPack ThroughGateway(NetPack& request, const std::string& cookie, Answer& answer);
    NetPack ListFiles(NetPack& request) const;
    NetPack Report(const char* kind, std::string text);

    std::int64_t last_call = std::numeric_limits<std::int64_t>::max();  // by the clock
    Context context;
    PublicFiles public_files{context.settings.folder / "files"};
    Accounts accounts{context};
    Registry registry{context, accounts};
    Saves saves{context};
    RealNames real_names{context};
};

}  // namespace server
