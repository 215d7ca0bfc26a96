// The one client of the account servers.
#pragma once

#include "game/account/err.h"
#include "game/foundation/util/singleton.h"

// The calls that this game sends.
enum class RpcEnum : std::uint16_t { Rpc_get_meta = 13, Rpc_timestamp = 14, Rpc_gateway_relay = 116, Rpc_file_update_list = 119 };

// Fields of a remote call: little-endian numbers, texts with their length before them. Reading past the end gives zeros.
struct ByteBuffer {
    std::string bytes;
    std::size_t at = 0;
    bool cut_short = false;  // something was read past the end
    void WriteNumber(std::uint64_t value, int size) {
        for (int i = 0; i < size; ++i) bytes += char(value >> 8 * i & 255);
    }
    void WriteUInt16(std::uint16_t value) { WriteNumber(value, 2); }
    void WriteUInt32(std::uint32_t value) { WriteNumber(value, 4); }
    void WriteString(std::string_view text) {
        if (text.size() > 65535) throw std::length_error("a text of more than 65,535 bytes can't be sent");
        WriteNumber(text.size(), 2);
        bytes += text;
    }
    std::string ReadString() {
        const std::size_t length = ReadNumber(2);
        std::string text = bytes.substr(std::min(at, bytes.size()), length);
        cut_short |= text.size() < length;
        at += text.size();
        text.resize(length);
        return text;
    }
    std::uint16_t ReadUInt16() { return std::uint16_t(ReadNumber(2)); }
    std::uint32_t ReadUInt32() { return std::uint32_t(ReadNumber(4)); }
    std::int64_t ReadInt64() { return std::int64_t(ReadNumber(8)); }
    bool Over() const { return at >= bytes.size(); }

private:
    std::uint64_t ReadNumber(std::size_t size) {
        if (at + size > bytes.size()) return cut_short = true, 0;
        std::uint64_t value = 0;
        for (std::size_t i = 0; i < size; ++i) value |= std::uint64_t(static_cast<unsigned char>(bytes[at + i])) << 8 * i;
        at += size;
        return value;
    }
};

class HttpClient {
public:
    static constexpr int head = 7;  // bytes before the fields: kind, call, number
    using Fill = std::function<void(ByteBuffer&)>;
    using Failed = std::function<void()>;

    HttpClient(std::string ip, int port) : IP(std::move(ip)), Port(port) {}
    const std::string IP;
    const int Port;
    // Answers on the main thread: `reply`, or `failed`. Without an address it fails at once.
    void CallRpc(RpcEnum call, const Fill& fill, Fill reply, Failed failed = {});
};

struct HttpDownload {
    static bool Download(const std::string& url, const std::string& localfile);  // from a thread that may wait; goes on where it broke off
};

class LoginApi : public Singleton<LoginApi> {
public:
    void CreateGatewayServer(const std::string& host, int port) { gateway = std::make_unique<HttpClient>(host, port); }
    void CreateSdkServer(const std::string& host, int port) { sdk = std::make_unique<HttpClient>(host, port); }
    void FetchServerAddress(const std::string& kind, std::function<void(std::string host, int port)> found);  // "gateway", "sdk"
    void GetRealNameInfo(const std::string&, std::function<void(Err, std::int64_t, int, std::uint32_t, std::string)>) {
        UNBUILT("real names");
    }
    void GetPlayedTime(const std::string&, std::function<void(int, int)>) { UNBUILT("play time on the server"); }
    bool CanUseGameServer() { return gateway != nullptr; }
    void GetNetTimeByGameServer(std::function<void(bool, std::int64_t)> callback);
    Routine GetNetTimeByLoginSvr(std::function<void(bool, std::int64_t)> callback);
    void CallRpc(RpcEnum call, const HttpClient::Fill& fill, HttpClient::Fill reply,
                 HttpClient::Failed failed = {});  // through the gateway

    std::uint32_t m_accountId = 0;  // of the last login

private:
    std::unique_ptr<HttpClient> gateway, sdk;
};
