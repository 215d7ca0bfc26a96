// Methods of a player's object that run on other peers. A command goes from the object's owner to the host, which passes it on as a
// client call to every peer, itself and the owner among them:
//
//     const Command CmdWave{1, "Wave", &Player::RpcWave};  // void Player::RpcWave(int times)
//     CmdWave(*this, 3);
#pragma once

#include <functional>
#include <tuple>
#include <type_traits>

#include "engine/net/network_behaviour.h"
#include "engine/net/network_types.h"
#include "engine/net/wire.h"

namespace engine {

// What the layer knows of each, whatever its arguments.
class RemoteCall {
public:
    using Runner = std::function<void(NetworkBehaviour&, NetReader&)>;
    const int id;
    const std::string name;
    const std::size_t least;  // bytes of its arguments
    const NetChannel channel;
    Runner command, client_call;  // either may be missing

    RemoteCall(const RemoteCall&) = delete;
    static const RemoteCall* Find(int id);
    static std::string All();  // what distinguishes them: peers must agree on it

protected:
    RemoteCall(int id, const char* name, std::size_t least, NetChannel channel);
    std::string Address(const NetworkBehaviour& of) const;
    void SendCommand(NetworkBehaviour& of, const std::string& arguments) const;
    void SendClientCall(NetworkBehaviour& of, const std::string& arguments) const;

    template <class Player, class... Arguments> static Runner Reading(auto run) {
        return [run](NetworkBehaviour& of, NetReader& reader) {
            std::tuple<Arguments...> values;
            Player* player = dynamic_cast<Player*>(&of);
            const auto call = [&](auto&... each) {
                if (reader(each...) && player) run(*player, each...);
            };
            std::apply(call, values);
        };
    }
};

// From the host to every peer. No client can ask for it.
template <class Player, class... Arguments> class ClientCall : public RemoteCall {
public:
    ClientCall(int id, const char* name, void (Player::*run)(Arguments...), NetChannel channel = NetChannel::reliable)
        : RemoteCall(id, name, ToWire(Arguments()...).size(), channel) {
        if (run) client_call = Reading<Player, Arguments...>([run](Player& player, auto&... values) { (player.*run)(values...); });
    }
    void ToClients(Player& of, const Arguments&... values) const { SendClientCall(of, ToWire(values...)); }
};

template <class Player, class... Arguments> class Command : public ClientCall<Player, Arguments...> {
public:
    using OnHost = std::type_identity_t<std::function<bool(Player&, const Arguments&...)>>;  // answers whether the call is passed on

    Command(int id, const char* name, void (Player::*run)(Arguments...), OnHost on_host = {}, NetChannel channel = NetChannel::reliable)
        : ClientCall<Player, Arguments...>(id, name, run, channel) {
        this->command = RemoteCall::Reading<Player, Arguments...>([this, on_host](Player& player, auto&... values) {
            if (!on_host || on_host(player, values...)) this->ToClients(player, values...);
        });
    }
    void operator()(Player& of, const Arguments&... values) const { this->SendCommand(of, ToWire(values...)); }
};

}  // namespace engine
