// The one client of the account servers.
#pragma once

#include "game/account/err.h"
#include "game/foundation/singleton.h"

// Fields of a remote call: little-endian numbers, texts with their length before them.
struct ByteBuffer {
    std::string bytes;
    std::size_t at = 0;
    void WriteString(const std::string& text) {
        bytes += {char(text.size() & 255), char(text.size() >> 8 & 255)};
        bytes += text;
    }
    std::string ReadString() {
        const std::size_t length = ReadNumber(2);
        const std::string text = at <= bytes.size() ? bytes.substr(at, length) : "";
        at += length;
        return text;
    }
    std::uint32_t ReadUInt32() { return std::uint32_t(ReadNumber(4)); }
    std::int64_t ReadInt64() { return std::int64_t(ReadNumber(8)); }

private:
    std::uint64_t ReadNumber(int size) {
        std::uint64_t value = 0;
        for (int i = 0; i < size; ++i, ++at)
            if (at < bytes.size()) value |= std::uint64_t(static_cast<unsigned char>(bytes[at])) << 8 * i;
        return value;
    }
};

class HttpClient {
public:
    using Fill = std::function<void(ByteBuffer&)>;
    using Failed = std::function<void()>;
    HttpClient(std::string ip, int port) : IP(std::move(ip)), Port(port) {}
    const std::string IP;
    const int Port;
    void CallRpc(int, Fill, Fill, Failed failed = {}) {
        UNBUILT("remote calls");
        if (failed) failed();
    }
};

struct HttpDownload {
    static bool Download(const std::string&, const std::string&) { return UNBUILT("downloads"), false; }
};

class LoginApi : public Singleton<LoginApi> {
public:
    void CreateGatewayServer(const std::string&, int) { UNBUILT("the gateway"); }
    void CreateSdkServer(const std::string&, int) { UNBUILT("the account server"); }
    void GetRealNameInfo(const std::string&, std::function<void(Err, std::int64_t, int, std::uint32_t, std::string)>) {
        UNBUILT("real names");
    }
    void GetPlayedTime(const std::string&, std::function<void(int, int)>) { UNBUILT("play time on the server"); }
    bool CanUseGameServer() { return false; }
    void GetNetTimeByGameServer(std::function<void(bool, std::int64_t)> callback) { callback(false, 0); }
    Routine GetNetTimeByLoginSvr(std::function<void(bool, std::int64_t)> callback) {
        UNBUILT("the login server's clock");
        callback(false, 0);
        co_return;
    }
    void CallRpc(int, HttpClient::Fill, HttpClient::Fill, HttpClient::Failed failed = {}) {
        UNBUILT("remote calls");
        if (failed) failed();
    }
};
