/*
 * Sends packets to the game's servers by HTTP POST and unpacks what comes back. Remote calls go
 * through _Post, which fills the buffer, adds the server's cookie and later calls at most one of
 * callback, exp and dropped. HttpPlayer puts a heartbeat on top: its Pulse counts the quiet steps
 * and judges replies by the trailer behind their data. The transfers of whole files use none of
 * this and return only when they are done.
 */
#include "game/account/http_client.h"

#include "game/foundation/io/zip_helper.h"
#include "game/foundation/util/date_time.h"
#include "game/foundation/util/log_util.h"

namespace {

constexpr float connect_seconds = 5, silence_seconds = 6;
constexpr float whole_seconds = 300;  // an answer that trickles must end, too

// Shared by all clients, so a new HttpClient for the same server sends the cookie an earlier one
// got.
std::map<std::string, std::string> cookies;  // by the server's address

}  // namespace

std::string HttpClient::Url(const std::string& path) const { return Format("http://{0}:{1}/{2}", {IP, std::to_string(Port), path}); }
void HttpClient::ForgetCookies() { cookies.clear(); }

void HttpClient::CallRpc(RpcEnum rid, const ParseParam& func, ParseParam callback, Failed exp, std::function<void()> dropped) {
    _Post("client_rpc", rid, func, std::move(callback), std::move(exp), std::move(dropped));
}

void HttpClient::_Post(const std::string& urlkey, RpcEnum rid, const ParseParam& func, ParseParam callback, Failed exp,
                       std::function<void()> dropped) {
    if (IP.empty()) {
        if (exp) exp("no server is set");
        return;
    }
    // The buffer is used again for each call: it must be emptied and given its code before func
    // writes the parameters.
    m_sendBuf.Clear();
    m_sendBuf.SetOpCode(std::uint16_t(rid));
    if (func) func(m_sendBuf);

    const std::string server = Url("");
    WebRequest post{.method = "POST",
                    .url = Url(urlkey),
                    .headers = {{"Content-Type", "application/octet-stream"}},
                    .body = m_sendBuf.Bytes(),
                    .timeout = whole_seconds,
                    .connect_timeout = connect_seconds,
                    .silence = silence_seconds};
    if (const auto cookie = cookies.find(server); cookie != cookies.end()) post.headers["Cookie"] = cookie->second;

    Send(std::move(post), [=](const WebAnswer& answer) {
        // Of "id=7; Path=/" only "id=7" is sent back; a later cookie from the same server replaces
        // it.
        if (const auto cookie = answer.headers.find("set-cookie"); cookie != answer.headers.end())
            cookies[server] = cookie->second.substr(0, cookie->second.find(';'));
        // Only an empty body counts as failure here; an answer with a body is unpacked whatever
        // its status.
        if (answer.body.empty()) {
            LogUtil::LogErrorFormat("{0} response is null: {1}", {urlkey, answer.error});
            if (exp) exp(answer.error);
        } else if (std::optional<NetPack> reply = _Decompress(answer.body)) {
            if (callback) callback(*reply);
        } else if (dropped)
            dropped();
    });
}

std::optional<NetPack> HttpClient::_Decompress(std::string buf) {
    // The first four bytes tell the kinds apart. Compressed data starts behind them, so a body of
    // 100 bytes has 96 to unpack; in a plain answer they belong to the packet itself and stay.
    const std::uint32_t marker = ByteBuffer(buf, 0, 4).ReadUInt32();
    if (marker == ReLogin_Flag) {
        LogUtil::LogError("...ReLogin...");
        return std::nullopt;
    }
    try {
        return NetPack(marker == Compress_Flag ? ZipHelper::Decompress(buf, 4, int(buf.size()) - 4) : std::move(buf));
    } catch (const std::exception& error) {
        LogUtil::LogError(std::string("An answer is dropped: ") + error.what());
        return std::nullopt;
    }
}

HttpPlayer::HttpPlayer(std::string ip, std::uint16_t port, std::uint32_t playerId) : HttpClient(std::move(ip), port), m_playerId(playerId) {
    if (playerId == 0) LogUtil::LogError("...invalid player...");
}

void HttpPlayer::CallRpc(RpcEnum rid, const ParseParam& func, ParseParam callback) {
    // Any call by this player puts off the next heartbeat, so one goes out only in quiet times.
    pulse->m_HeartBeat = 0;
    m_sendBuf.SetReqIdx(m_playerId);
    const auto judge = [pulse = pulse, callback](NetPack& reply) {
        // The order matters: the trailer is read from where the callback stopped, so a callback
        // has to read all of its own data and no more.
        if (callback) callback(reply);
        pulse->Count(HttpToClient::RecvHttpSvrData(reply));
    };
    _Post("player_rpc", rid, func, judge, {}, {});
}

// A good reply ends the run of bad ones. Outside fast probing, the wait doubles from the fifth bad
// reply in a row, up to HeartBeat_Init_CD.
void HttpPlayer::Pulse::Count(bool good_reply) {
    if (good_reply) {
        m_UnRecvTimes = 0;
        if (m_isFastProbe) m_HeartBeatCD = std::min(1, m_HeartBeatCD / 2);
    } else if (++m_UnRecvTimes >= 5 && !m_isFastProbe)
        m_HeartBeatCD = std::min(HeartBeat_Init_CD, 2 * m_HeartBeatCD);
}

void HttpPlayer::CheckHeartBeat() {
    // Counts calls, not seconds: with m_HeartBeatCD at 3, two calls pass quietly and the third
    // sends.
    if (++pulse->m_HeartBeat >= pulse->m_HeartBeatCD) CallRpc(RpcEnum::Rpc_game_heart_beat, {}, {});
}

void HttpPlayer::FastProbe(bool b) {
    pulse->m_isFastProbe = b;
    if (!b) pulse->m_HeartBeatCD = HeartBeat_Init_CD;
}

bool HttpToClient::RecvHttpSvrData(NetPack& buf) {
    const bool in_order = buf.ReadByte() == 255;
    // Read even after a wrong mark; a reply is good only with the mark and a value other than 0.
    const std::int32_t value = buf.ReadInt32();
    if (!in_order) LogUtil::LogError("http_to_client byte order: error");
    return in_order && value != 0;
}

bool HttpDownload::Download(const std::string& url, const std::string& localfile) {
    return SendNow({.url = url, .save_to = localfile}).Good();
}

std::string HttpUpload::Upload(const std::string& url, const std::string& path) {
    const std::optional<std::string> file = Files::Read(path);
    if (!file) throw std::runtime_error(path + " can't be read");
    constexpr std::int64_t seconds_before_1970 = 62135596800;  // ticks count tenths of microseconds from the year 1
    const DateTime now = DateTime::Now();
    // Room for 16 hex digits, the most a 64-bit number can have, and the closing zero.
    char boundary[20];
    std::snprintf(boundary, sizeof boundary, "%llX", ((now.Seconds() + seconds_before_1970) * 1000ull + now.millisecond) * 10'000);
    const std::string head =
        Format("\r\n--{0}\r\nContent-Disposition:form-data;name=\"file\";filename=\"{1}\"\r\nContent-Type:application/octet-stream\r\n\r\n",
               {boundary, path.substr(path.rfind('\\') + 1)});
    const WebAnswer answer = SendNow({.method = "POST",
                                      .url = url,
                                      .headers = {{"Content-Type", Format("multipart/form-data;charset=utf-8;boundary={0}", {boundary})}},
                                      .body = head + *file + "\r\n--" + boundary + "--\r\n"});
    // Without a status there is only the error text to say what happened.
    if (!answer.Good()) throw std::runtime_error("the upload failed: " + (answer.status ? std::to_string(answer.status) : answer.error));
    return answer.body;
}
