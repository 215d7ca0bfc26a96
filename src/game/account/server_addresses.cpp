#include "game/account/server_addresses.h"

#include "game/account/login_api.h"
#include "game/sdk/channel_manager.h"

void GatewayServerGetter::FetchGatewayAddress(std::function<void(std::string)> found, bool forceRequest) {
    if (!ChannelConfig::Fn4399() && !ChannelConfig::TapTap() && !ChannelConfig::Brightline()) return;
    if (!forceRequest && !GatewayAddress().empty()) return found(GatewayAddress());
    LoginApi::Inst()->FetchServerAddress(
        "gateway", [found = std::move(found)](std::string host, int port) { found("http://" + host + ":" + std::to_string(port)); });
}
