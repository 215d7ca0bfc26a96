// What LoginApi sends, and what it makes of every kind of answer.
#include "game/foundation/io/zip_helper.h"
#include "game/foundation/util/log_util.h"
#include "scripted_servers.h"

namespace {

using namespace std::string_literals;
using Answers = ScriptedServers;

std::string Gzip(const std::string& bytes) { return ZipHelper::Compress(bytes, 0, int(bytes.size())); }

// Finds the words anywhere within a saved log line, for the cases in which no callback is called.
bool Logged(const std::string& words) {
    return std::ranges::any_of(LogUtil::Saved(), [&](const auto& line) { return line.logString.find(words) != std::string::npos; });
}

// The answer to the question where to log in: after the success code come the host as a string and
// the port in 16 bits.
LoopbackServer::Answer Elsewhere(const std::string& host, int port) {
    return Coded(Err::Success, [=](NetPack& reply) {
        reply.WriteString(host);
        reply.WriteUInt16(std::uint16_t(port));
    });
}

// A full login makes two calls numbered 32: the login itself, then the gateway's check of account
// id and token. When the login server says LoginSvr_not_match, 109/160 asks for another address
// and the login is repeated there. The number after the slash is the call relayed by 109.
TEST_F(Answers, ALoginEndsAsItsAnswersSay) {
    const Answer good = Coded(Err::Success), moved = Coded(Err::LoginSvr_not_match), here = Elsewhere("127.0.0.1", server.Port());
    // These four bytes in front of a body announce that the rest is gzip. It is the protocol's own
    // marking, apart from HTTP's Content-Encoding, and both are tried below.
    const std::string packed = "\0\0\0\x80"s;
    // The packet's first byte can settle the result alone: 254 gives Banned, 255 gives Offline,
    // even when only three bytes arrive. "abc" has neither a known type nor a code, so it becomes
    // ConnectError. An HTTP status of 500 does not matter as long as the body carries a code.
    // "moved for ever" shows the limit of three moves: four logins, three questions for an
    // address, and then silence.
    const struct {
        const char* name;
        std::vector<Answer> answers;
        std::string heard;  // by the callback, or by `exp`
        std::string calls;
        // logged_in is already true once the login server has accepted, even if the gateway then
        // refuses or doesn't answer. busy is what LoginApi::IsLogining is left at.
        bool logged_in = false, busy = false;
        std::string last_log = {};  // where nobody hears anything
    } cases[] = {
        {"accepted", {LoggedIn(), good}, "Success", "32 32", true},
        {"the gateway refuses", {LoggedIn(), Coded(Err::Token_verify_err)}, "Token_verify_err", "32 32", true},
        {"the gateway is gone", {LoggedIn()}, "exp", "32 32", true},
        {"refused", {Coded(Err::Not_found)}, "Not_found", "32"},
        {"status 500", {{500, Coded(Err::Passwd_err).body}}, "Passwd_err", "32"},
        {"gzip", {{200, packed + Gzip(LoggedIn().body)}, good}, "Success", "32 32", true},
        {"HTTP's gzip", {{200, Gzip(LoggedIn().body), {{"Content-Encoding", "gzip"}}}, good}, "Success", "32 32", true},
        {"HTTP's redirection", {{302, "", {{"Location", "/client_rpc"}}}, Coded(Err::Passwd_err)}, "Passwd_err", "32 32"},
        {"type 254", {{200, "\xFE" + good.body.substr(1)}}, "Banned", "32"},
        {"type 255", {{200, "\xFF" + good.body.substr(1)}}, "Offline", "32"},
        {"short", {{200, "\xFF\xFF\xFF"}}, "Offline", "32"},
        {"no code", {{200, "abc"}}, "ConnectError", "32", false, true},
        {"empty", {{200, ""}}, "exp", "32", false, true},
        {"silence", {{.body = good.body, .delay = 600}}, "exp", "32", false, true},
        {"broken gzip", {{200, packed + "no gzip"}}, "", "32", false, true, "An answer is dropped"},
        {"log in again", {{200, "\xFF\xFF\xFF\xFF" + good.body}}, "", "32", false, true, "...ReLogin..."},
        {"moved", {moved, here, LoggedIn(), good}, "Success", "32 109/160 32 32", true},
        {"moved nowhere", {moved, Coded(Err::Not_found)}, "LoginSvr_not_match", "32 109/160"},
        {"moved for ever", {moved, here, moved, here, moved, here, moved}, "", "32 109/160 32 109/160 32 109/160 32"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        LogUtil::Init();
        Script(one.answers);
        // An accepted case leaves this true, which would spoil the check in a later case that is
        // refused.
        api->IsLogin = false;
        api->SetChangeServerMaxCount(3);
        std::string heard;
        api->AccountLogin(
            "ada@example.org", "secret-1", [&](Err code) { heard += NameOf(code); }, [&](const std::string&) { heard += "exp"; });
        // What ends a case depends on what it can show: a callback if one is expected, otherwise a
        // log line, otherwise the full list of calls with no login running. The last is needed for
        // "moved for ever", which reports to nobody.
        ASSERT_TRUE(Eventually([&] {
            if (!one.heard.empty()) return !heard.empty();
            return one.last_log.empty() ? Calls() == one.calls && !LoginApi::IsLogining : Logged(one.last_log);
        }));
        EXPECT_EQ(heard, one.heard);
        EXPECT_EQ(Calls(), one.calls);
        EXPECT_EQ(api->IsLogin, one.logged_in);
        EXPECT_EQ(LoginApi::IsLogining, one.busy);
    }
}

// The first login is sent away, the address is asked for, and the second login is the request at
// index 2. Its account must decipher to the plain name in one step; enciphering the first cipher
// again would not give "channel-user".
TEST_F(Answers, ARedirectedChannelAccountIsEncipheredOnceAndSettlesTheRegion) {
    Launch("overseas");
    Script({Coded(Err::LoginSvr_not_match), Elsewhere("localhost", server.Port()), Coded(Err::Not_found)});
    bool answered = false;
    api->AccountLogin("channel-user", "", [&](Err) { answered = true; });
    ASSERT_TRUE(Eventually([&] { return answered; }));
    NetPack second(Asked().at(2).body);
    EXPECT_EQ(second.ReadString(), CloudSaveUtil::version());
    EXPECT_EQ(second.ReadString(), "Duskward");
    EXPECT_EQ(RSAUtil::RSADecrypt(second.ReadString(), keys.private_key), "channel-user");
    // "localhost" is the login address of ChinaNorth, so being sent there also stores that region.
    EXPECT_EQ(Preferences::GetText("server_region"), "ChinaNorth");
}

TEST_F(Answers, TheCookieGoesWithEveryPacketToItsHostAndPortOnly) {
    // The gateway's answer to the check sets the cookie, so the first request that can carry it is
    // the third. Only the pair before the semicolon is sent back, not HttpOnly.
    Answer checked = Coded(Err::Success);
    checked.headers["Set-Cookie"] = "session=abc; HttpOnly";
    Script({LoggedIn(), checked, Coded(Err::Success)});
    std::optional<std::pair<Err, int>> freed;
    // The next call is made inside the callback, because only then are the account id, the token
    // and the cookie known.
    api->AccountLogin("ada@example.org", "secret-1", [&](Err) {
        api->CreateGatewayServer("127.0.0.1", std::uint16_t(server.Port()));
        api->UnbindMac2([&](Err code, int wait) { freed = {code, wait}; });
    });
    ASSERT_TRUE(Eventually([&] { return freed.has_value(); }));
    EXPECT_EQ(freed, std::pair(Err::Success, 0));
    // Numbers travel with their lowest byte first: account id 7 in four bytes, then the token
    // 0x00C0FFEE as EE FF C0 00.
    EXPECT_EQ(NetPack(Asked()[1].body).Body(), "\7\0\0\0\xEE\xFF\xC0\0"s);
    // The body starts with 208 in two bytes (D0 00), followed by the account id in four.
    EXPECT_TRUE(NetPack(Asked()[2].body).Body().starts_with("\xD0\0\7\0\0\0"s));
    EXPECT_EQ(Asked()[2].headers["cookie"], "session=abc");
    EXPECT_EQ(CloudSaveUtil::GetSaveId(), "None_7");
    EXPECT_EQ(CloudSaveUtil::sign(), "b3680a0f5e54dd7bf7198086541c3f2a");

    // Same host, another port: a cookie kept by host alone would be sent along here.
    const LoopbackServer other([](const Question&) { return Answer(); });
    HttpClient("127.0.0.1", std::uint16_t(other.Port())).CallRpc(RpcEnum::Rpc_timestamp, {}, {});
    ASSERT_TRUE(Eventually([&] { return !other.Asked().empty(); }));
    EXPECT_FALSE(other.Asked()[0].headers.contains("cookie"));
}

TEST_F(Answers, ARegistrationBlocksTheNextUntilItIsAnswered) {
    Script({Coded(Err::ConnectError), Coded(Err::Email_try_send_please_check)});
    std::string heard;
    api->onAlreadySendNeedVarifyEmail.Add([&] { heard += "letter "; });
    const auto enrol = [&] { api->RegAccount("ada@example.org", "secret-1", [&](Err code) { heard += NameOf(code) + " "; }); };
    // The second call is dropped while the first waits for its answer. That is why two requests,
    // not three, are counted at the end.
    enrol(), enrol();
    ASSERT_TRUE(Eventually([&] { return !heard.empty(); }));
    // ConnectError leaves the flag set, and so it is cleared by hand here; otherwise the next
    // registration would be dropped as well.
    EXPECT_TRUE(std::exchange(LoginApi::isRegistering, false));
    enrol();
    ASSERT_TRUE(Eventually([&] { return !LoginApi::isRegistering; }));
    // The event about the letter is raised before the callback hears the code, so "letter" stands
    // in front of the code's name.
    EXPECT_EQ(heard, "ConnectError letter Email_try_send_please_check ");
    EXPECT_EQ(Calls(), "109/102 109/102");
}

// Calls with values still pass something when they are refused: the lowest number of each type for
// the save's times, zeros and an empty text for the real name. A save that is empty or doesn't
// unpack is reported as remoteCloudSaveDataBroke instead of being handed over.
TEST_F(Answers, RefusalsCarryNoValuesAndADamagedSaveIsNone) {
    api->CreateGatewayServer("127.0.0.1", std::uint16_t(server.Port()));
    api->CreateSdkServer("127.0.0.1", std::uint16_t(server.Port()));
    std::string heard;
    // Takes any number of values after the code and appends each as JSON, so numbers 1, 2 and 3
    // after a success read "Success 1 2 3" and an empty text shows as a pair of quotes.
    const auto hear = [&](Err code, auto... values) { heard = NameOf(code) + (""s + ... + (" " + Data(values).dump())); };
    const auto download = [&] {
        api->DnloadSave([&](std::string json, const std::string&) { heard = json; }, [&](Err code, const std::string&) { hear(code); });
    };
    // Puts the bytes behind the success code as they are, without a length, so each case lays out
    // its own numbers in little-endian order.
    const auto with = [](std::string bytes) { return Coded(Err::Success, [=](NetPack& reply) { reply.WriteBuf(bytes); }); };
    const std::tuple<std::function<void()>, Answer, std::string> cases[] = {
        {download, with(Gzip("{}")), "{}"},
        {download, with("no gzip"), "remoteCloudSaveDataBroke"},
        {download, with(""), "remoteCloudSaveDataBroke"},
        {download, Coded(Err::Record_cannot_find), "Record_cannot_find"},
        {[&] { api->GetSaveTimeInfo(hear); }, Coded(Err::Record_cannot_find),
         "Record_cannot_find -9223372036854775808 -2147483648 -2147483648"},
        {[&] { api->GetSaveTimeInfo(hear); }, with("\1\0\0\0\0\0\0\0\2\0\0\0\3\0\0\0"s), "Success 1 2 3"},
        {[&] { api->GetRealNameInfo("phone", hear); }, Coded(Err::Not_found), "Not_found -9223372036854775808 0 0 \"\""},
        {[&] { api->GetGameDataJson("ada", LoginApi::BindType::name, hear); }, {200, Coded(Err::Invalid).body + "\1\0x"s}, "Invalid \"x\""},
        {[&] { api->CallVerfyEmail("a+b@example.org", hear); }, {200, "\6\0"s}, "Operate_too_often"}};
    for (const auto& [call, answer, expected] : cases) {
        Script({answer});
        heard.clear();
        call();
        ASSERT_TRUE(Eventually([&] { return !heard.empty(); })) << expected;
        EXPECT_EQ(heard, expected);
    }
    // Script starts the list of requests anew, so this looks at the last case only. It has to stay
    // the last one in the table. The plus sign goes into the query unescaped.
    EXPECT_TRUE(Asked().at(0).path.starts_with("/verify_email?email=a+b@example.org&language="));
}

// The first check falls into the probing phase and beats at once. Of the 19 that follow, only one
// completes a count of ten, since the next would come at 20. That makes two beats (135) after the
// login (130).
TEST_F(Answers, APlayersLineBeatsEveryTenthCheckAndAtEveryOneWhileItProbes) {
    HttpPlayer line("127.0.0.1", std::uint16_t(server.Port()), 9);
    Script({{200, NetPack().Bytes() + "\xFF\1\0\0\0"s}});
    bool answered = false;
    line.FastProbe(true);
    line.CallRpc(RpcEnum::Rpc_game_login, {}, [&](NetPack&) { answered = true; });
    ASSERT_TRUE(Eventually([&] { return answered; }));
    line.CheckHeartBeat();
    line.FastProbe(false);
    for (int check = 0; check < 19; ++check) line.CheckHeartBeat();
    ASSERT_TRUE(Eventually([&] { return Asked().size() >= 3; }));
    EXPECT_EQ(Calls(), "130 135 135");
    EXPECT_EQ(Asked()[2].path, "/player_rpc");
    // The number 9 given to the constructor travels as the request index of the packets.
    EXPECT_EQ(NetPack(Asked()[2].body).ReqIdx(), 9u);
}

TEST_F(Answers, AChannelsUserIsNamedAsTheServerKnowsIt) {
    Launch("overseas");
    CloudSaveUtil::SetIsAddChannelUidData("no JSON");
    SdkManager::Instance()->setUid("u1");
    // In this build the channel's own user id wins, and an id set from elsewhere leaves it
    // unchanged.
    CloudSaveUtil::SetUid("ignored");
    const std::string channel = CloudSaveUtil::pf_id();
    EXPECT_EQ(CloudSaveUtil::uid(), "u1");
    // Text that isn't JSON reads back as an empty object, so that adding to it afterwards works.
    EXPECT_EQ(CloudSaveUtil::IsAddChannelUidData(), "{}");
    CloudSaveUtil::AddChannelUidData("u1", false);
    CloudSaveUtil::Forget();
    // Once u1 is entered in the data, its save id carries the channel's name twice. The entry
    // outlives Forget.
    EXPECT_EQ(CloudSaveUtil::GetSaveId(), channel + "_" + channel + "_u1");
    EXPECT_TRUE(CloudSaveUtil::mac().ends_with(channel));

    std::string name, form;
    // The channel is recognised by what stands before the underscore: "HuaWei_12" is found, while
    // OPPO behind an underscore isn't.
    EXPECT_FALSE(CloudSaveUtil::TryGetDefineCloudSaveChannelId("x_OPPO", name, form));
    EXPECT_TRUE(CloudSaveUtil::TryGetDefineCloudSaveChannelId("HuaWei_12", name, form));
    EXPECT_EQ(name + " " + form, "HuaWei S3_id");
}

}  // namespace
