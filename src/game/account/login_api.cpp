#include "game/account/login_api.h"

#include <charconv>

#include "game/foundation/io/zip_helper.h"
#include "game/foundation/startup/build_settings.h"

namespace {

std::string LoginServer() { return BuildSettings::Text("login_server"); }  // HOST:PORT; none in this build if empty

// What an answer says after its marks; none if it is none.
std::optional<std::string> Unpack(std::string body) {
    ByteBuffer mark{body};
    const std::uint32_t first = mark.ReadUInt32();
    if (first == 0xFFFFFFFF && body.size() >= 4) {
        LogError("...ReLogin...");
        return std::nullopt;
    }
    return first == 0x80000000 ? ZipHelper::Decompress(body, 4, int(body.size()) - 4) : body;
}

}  // namespace

void HttpClient::CallRpc(RpcEnum call, const Fill& fill, Fill reply, Failed failed) {
    if (IP.empty()) {
        if (failed) failed();
        return;
    }
    ByteBuffer sent;
    sent.WriteNumber(135, 1);
    sent.WriteUInt16(std::uint16_t(call));
    sent.WriteUInt32(0);
    if (fill) fill(sent);
    WebRequest post;
    post.method = "POST";
    post.url = "http://" + IP + ":" + std::to_string(Port) + "/client_rpc";
    post.headers = {{"Content-Type", "application/octet-stream"}};
    post.body = std::move(sent.bytes);
    Send(std::move(post), [reply = std::move(reply), failed = std::move(failed)](const WebAnswer& answer) {
        std::optional<std::string> body;
        try {
            if (answer.body.empty())
                LogWarning("client_rpc response is null: " + answer.error);
            else if (!answer.Good())
                LogWarning("client_rpc fails with the status " + std::to_string(answer.status));
            else
                body = Unpack(answer.body);
        } catch (const std::exception& error) { LogError(std::string("client_rpc: ") + error.what()); }
        if (!body) {
            if (failed) failed();
            return;
        }
        ByteBuffer read{std::move(*body), head};
        if (reply) reply(read);
    });
}

bool HttpDownload::Download(const std::string& url, const std::string& localfile) {
    WebRequest get;
    get.url = url;
    get.save_to = localfile;
    return SendNow(get).Good();
}

void LoginApi::CallRpc(RpcEnum call, const HttpClient::Fill& fill, HttpClient::Fill reply, HttpClient::Failed failed) {
    if (!gateway) {
        if (failed) failed();
        return;
    }
    Log("CallGateWayToSvr start " + std::to_string(int(call)));
    const auto relay = [&](ByteBuffer& packet) {
        packet.WriteUInt16(std::uint16_t(call));
        packet.WriteUInt32(m_accountId);
        if (fill) fill(packet);
    };
    gateway->CallRpc(RpcEnum::Rpc_gateway_relay, relay, std::move(reply), std::move(failed));
}

void LoginApi::FetchServerAddress(const std::string& kind, std::function<void(std::string, int)> found) {
    const std::string login = LoginServer();
    const auto colon = login.rfind(':');
    if (colon == login.npos) return;
    HttpClient(login.substr(0, colon), std::atoi(login.c_str() + colon + 1))
        .CallRpc(
            RpcEnum::Rpc_get_meta, [&](ByteBuffer& packet) { packet.WriteString(kind); },
            [found = std::move(found)](ByteBuffer& packet) {
                packet.ReadUInt32();
                const std::string host = packet.ReadString();
                const int port = packet.ReadUInt16();
                if (!host.empty() && port) found(host, port);
            });
}

void LoginApi::GetNetTimeByGameServer(std::function<void(bool, std::int64_t)> callback) {
    if (!gateway) return callback(false, 0);
    gateway->CallRpc(
        RpcEnum::Rpc_timestamp, {},
        [callback](ByteBuffer& packet) {
            const std::int64_t seconds = packet.ReadInt64();
            callback(seconds != 0, seconds);
        },
        [callback] { callback(false, 0); });
}

Routine LoginApi::GetNetTimeByLoginSvr(std::function<void(bool, std::int64_t)> callback) {
    std::int64_t seconds = 0;
    if (!LoginServer().empty()) {
        WebRequest ask;
        ask.url = "http://" + LoginServer() + "/timestamp";
        const std::shared_ptr<WebCall> call = Send(ask);
        co_await std::shared_ptr<Wait>(call);
        const std::string& text = call->Answer().body;
        const auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), seconds);
        if (!call->Answer().Good() || error != std::errc() || stop != text.data() + text.size()) seconds = 0;
    }
    callback(seconds != 0, seconds);
}

CLASS(LoginApi, Behaviour) {}
