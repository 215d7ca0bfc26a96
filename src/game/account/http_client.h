// How packets travel to the account servers and back, and how files do.
#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "protocol/net_pack.h"
#include "protocol/rpc.h"

// The client of one server: a call is one POST, and its answer comes on the main thread. A server may set a session cookie, which then
// goes with every packet to its host and port, whichever client sends it. Cookies are kept in memory only.
class HttpClient {
public:
    static constexpr std::uint32_t Compress_Flag = 0x80000000, ReLogin_Flag = 0xFFFFFFFF;  // what an answer may begin with
    using ParseParam = std::function<void(NetPack&)>;                                      // writes a request, or reads a reply
    using Failed = std::function<void(const std::string& error)>;

    HttpClient(std::string ip, std::uint16_t port) : IP(std::move(ip)), Port(port) {}
    const std::string IP;
    const std::uint16_t Port;

    // `exp` hears that no answer came; at once if there is no address. Only `dropped` hears of an answer that is no packet.
    void CallRpc(RpcEnum rid, const ParseParam& func, ParseParam callback, Failed exp = {}, std::function<void()> dropped = {});
    std::string Url(const std::string& path) const;
    static void ForgetCookies();

protected:
    void _Post(const std::string& urlkey, RpcEnum rid, const ParseParam& func, ParseParam callback, Failed exp,
               std::function<void()> dropped);
    static std::optional<NetPack> _Decompress(std::string buf);

    NetPack m_sendBuf;
};

// A player's own line to a game server, which a heartbeat keeps alive. Its owner calls CheckHeartBeat at a steady pace.
class HttpPlayer : public HttpClient {
public:
    static constexpr int HeartBeat_Init_CD = 10;

    HttpPlayer(std::string ip, std::uint16_t port, std::uint32_t playerId);
    void CallRpc(RpcEnum rid, const ParseParam& func, ParseParam callback);
    void CheckHeartBeat();
    void FastProbe(bool b);

private:
    // Replies may outlive the client.
    struct Pulse {
        int m_HeartBeat = 0;                    // checks since the last call
        int m_HeartBeatCD = HeartBeat_Init_CD;  // checks between heartbeats
        int m_UnRecvTimes = 0;                  // bad replies in a row
        bool m_isFastProbe = false;
        void Count(bool good_reply);
    };
    std::uint32_t m_playerId;
    std::shared_ptr<Pulse> pulse = std::make_shared<Pulse>();
};

struct HttpToClient {
    static bool RecvHttpSvrData(NetPack& buf);  // whether a reply on a player's line is good
};

// These two wait, so they are for threads that may.
struct HttpDownload {
    static bool Download(const std::string& url, const std::string& localfile);  // goes on where it broke off
};
struct HttpUpload {
    static std::string Upload(const std::string& url, const std::string& path);  // the server's answer; raises an error if none comes
};
