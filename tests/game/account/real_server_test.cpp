// The game's own calls against the real server.
#include <netinet/in.h>
#include <sys/socket.h>

#include <random>

#include "game/account/bulletin.h"
#include "game/account/error_texts.h"
#include "game/account/real_name.h"
#include "game/account/remote_log.h"
#include "game/cloud/config_documents.h"
#include "game/data/asset_bundle_loader.h"
#include "game/foundation/io/zip_helper.h"
#include "game/foundation/util/log_util.h"
#include "protocol/digests.h"
#include "scripted_servers.h"

namespace {

const std::string ada = "ada@example.org";

// Runs the game's account layer against a real server process, started anew for each test. The
// login lives in LoginApi and CloudSaveUtil, not in the fixture, so the helpers work for whoever
// logged in last.
class WithRealServer : public testing::Test {
protected:
    void SetUp() override {
        OpenAccountLayer();
        listener = OnLog([this](LogKind, std::string_view line) { game_log += line; });
    }
    void TearDown() override {
        // The listener holds a pointer to this fixture and must be gone before the fixture is.
        OffLog(listener);
        LogUtil::isShowLog = false;
    }

    // Makes a call, and waits for the code that its callback hears.
    template <class Call> static Err Await(Call call) {
        // The result is shared with the callback, since an answer may still arrive after the wait
        // has given up and this function has returned. A call that stays unanswered fails the test
        // and counts as ConnectError.
        const auto heard = std::make_shared<std::optional<Err>>();
        call([heard](Err code, auto...) { *heard = code; });
        EXPECT_TRUE(Eventually([&] { return heard->has_value(); }));
        return heard->value_or(Err::ConnectError);
    }
    static Err LogIn(const std::string& password, const std::string& name = ada) {
        LoginApi::Inst()->ChangeNetState(LoginApi::NetState::OutNet);  // a server that has started anew has another port
        return Await([&](auto done) { LoginApi::Inst()->AccountLogin(name, password, done); });
    }
    // Leaves ada registered and logged in, with her enciphered password in
    // CloudSaveUtil::password, which Register uses later.
    static void Join(const std::string& password) {
        EXPECT_EQ(Await([&](auto done) { LoginApi::Inst()->RegAccount(ada, password, done); }), Err::Success);
        EXPECT_EQ(LogIn(password), Err::Success);
    }
    static std::string Packed(const std::string& save) { return ZipHelper::Compress(save, 0, int(save.size())); }
    // replaced is the MD5 of the packed save that this one takes the place of. It stays empty for
    // the first upload.
    static Err Upload(const std::string& save, const std::string& replaced = "") {
        return Await([&](auto done) { LoginApi::Inst()->UploadSave(Packed(save), "", replaced, done); });
    }
    static std::string Download() {  // or the name of the refusal
        std::string save;
        const Err code = Await([&](auto done) {
            // Success and refusal have separate callbacks. The first stores the text and then
            // reports Success, so that Await hears exactly one code either way.
            LoginApi::Inst()->DnloadSave([&save, done](std::string json, const std::string&) { save = json, done(Err::Success); }, done);
        });
        return code == Err::Success ? save : NameOf(code);
    }

    // Silent ones, and some that have begun to ask.
    std::vector<int> OpenIdleLines(int of_each) const {
        const sockaddr_in address{
            .sin_family = AF_INET, .sin_port = htons(std::uint16_t(server.Port())), .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        std::vector<int> idle;
        // Three kinds of line, of_each of every kind: one says nothing, one stops after the
        // request line, and one promises a body of 9000 bytes that never comes.
        for (const std::string begun : {"", "POST /client_rpc HTTP/1.1\r\n", "POST /client_rpc HTTP/1.1\r\nContent-Length: 9000\r\n\r\n"})
            for (int i = 0; i < of_each; ++i) {
                idle.push_back(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0));
                EXPECT_EQ(connect(idle.back(), reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
                // MSG_NOSIGNAL turns a line that the server has already closed into an error
                // result; without it the signal would end the test program.
                send(idle.back(), begun.data(), begun.size(), MSG_NOSIGNAL);
            }
        // The caller has to close these.
        return idle;
    }

    struct Registered {
        std::vector<std::string> good;  // names
        int open = 0;                   // no answer yet
    };
    using Registrations = std::shared_ptr<Registered>;
    // All at once, with ada's password.
    Registrations Register(const std::string& beginning, int count) const {
        // The callbacks share this object, so it lives on even if the test ends before the last
        // answer.
        const auto all = std::make_shared<Registered>();
        // open is set to the full count before the first request leaves; the loop then counts the
        // parameter down, which also numbers the names.
        for (all->open = count; count > 0; --count) {
            const std::string name = beginning + std::to_string(count) + "@example.org";
            HttpClient("127.0.0.1", std::uint16_t(server.Port()))
                .CallRpc(
                    RpcEnum::Rpc_login_relay_to_center,
                    [&](NetPack& request) {
                        // A relayed call starts with its own number, followed by its texts. The
                        // password is sent as the cipher that an earlier login left, so Join has
                        // to come first.
                        request.WriteUInt16(std::uint16_t(RpcEnum::Rpc_center_account_reg));
                        LoginApi::Texts({name, CloudSaveUtil::password})(request);
                    },
                    [all, name](NetPack& reply) {
                        // open falls on an answer as well as on a failure, so zero means that
                        // nothing is outstanding. good grows only with a confirmed registration.
                        --all->open;
                        if (LoginApi::GetErrCode(reply) == Err::Success) all->good.push_back(name);
                    },
                    [all](const std::string&) { --all->open; });
        }
        return all;
    }

    RealServer server;
    std::string game_log;
    int listener = 0;
};

// Goes through registration, upload, real name, played time, a new password and a login by hand.
// Every secret used on the way is remembered, and at the end each is searched for in the game's
// log, the server's log and the database.
TEST_F(WithRealServer, AnAccountLivesItsLifeAndLeavesNoSecretInALogOrTheDatabase) {
    const std::string password = "first-Pa55word", second = "second/Pa55+word", name = "Adalind Lampe", number = "110101199003151234";
    // The game's log has to be switched on, or the search at the end would have nothing to look
    // through.
    LogUtil::isShowLog = true;
    const Ref<LoginApi> api = LoginApi::Inst();
    api->CreateSdkServer("127.0.0.1", std::uint16_t(server.Port()));

    Join(password);
    // The enciphered password counts as a secret too, because it is what a login sends.
    const std::string cipher = CloudSaveUtil::password;
    EXPECT_EQ(Await([&](auto done) { api->CheckSaveMac(done); }), Err::Record_cannot_find);
    EXPECT_EQ(Upload("{\"gems\":12}"), Err::Success);
    EXPECT_EQ(Await([&](auto done) { api->SetRealNameInfo(number, name, CloudSaveUtil::uid(), done); }), Err::Success);
    EXPECT_EQ(Await([&](auto done) { api->GetRealNameInfo(CloudSaveUtil::uid(), done); }), Err::Success);
    api->SetPlayedTime(CloudSaveUtil::mac(), 9000, 75);
    // SetPlayedTime has no callback, so the server's log shows when the values have arrived.
    // Reading them back earlier could miss them.
    ASSERT_TRUE(Eventually([&] { return server.Log().find("call 165: code 1\n") != std::string::npos; }));
    Await([&](auto done) {
        api->GetPlayedTime(CloudSaveUtil::mac(), [done](int day, int seconds) {
            EXPECT_EQ(day + seconds, 9075);
            done(Err::Success);
        });
    });

    // The same address, ids and sign, but not the cookie.
    HttpClient::ForgetCookies();
    EXPECT_EQ(Download(), "Offline");
    EXPECT_EQ(Await([&](auto done) { api->GetRealNameInfo(CloudSaveUtil::uid(), done); }), Err::Not_found);

    // Success here only means that the letter is on its way. The password changes when the link in
    // it is used.
    EXPECT_EQ(Await([&](auto done) { api->ChangePasswordForce(ada, second, done); }), Err::Success);
    const std::string link = server.TakeLink(ada);
    // Looking at the link does not use it up, and neither does a password that is too short. The
    // first accepted password does, and from then on every request for it gets 410.
    for (const char* look : {"HEAD", "GET"}) EXPECT_EQ(SendNow({.method = look, .url = link}).status, 200);
    EXPECT_EQ(server.Fulfil(link, "short"), 403);
    EXPECT_EQ(server.Fulfil(link, second), 200);
    EXPECT_EQ(server.Fulfil(link, second), 410);
    EXPECT_EQ(SendNow({.url = link}).status, 410);
    EXPECT_EQ(LogIn(password), Err::Account_mismatch_passwd);
    EXPECT_EQ(LogIn(second), Err::Success);
    EXPECT_TRUE(CloudSaveUtil::isValidEmail);
    // The save belongs to the account and outlasts the change of password.
    EXPECT_EQ(Download(), "{\"gems\":12}");

    // One more login by hand, to learn a token and a cookie.
    std::string token, cookie;
    HttpClient("127.0.0.1", std::uint16_t(server.Port()))
        .CallRpc(RpcEnum::Rpc_check_identity, LoginApi::Texts({"", "", ada, CloudSaveUtil::password}), [&](NetPack& reply) {
            // The token stands in the four bytes before the last one, hence five back from the
            // end.
            reply.SetPosRead(reply.Size() - 5);
            token = std::to_string(reply.ReadUInt32());
        });
    ASSERT_TRUE(Eventually([&] { return !token.empty(); }));
    NetPack check;
    // The gateway's check, put together by hand: account id, then token. Its answer sets the
    // cookie.
    check.SetOpCode(32);
    check.WriteUInt32(api->m_accountId);
    check.WriteUInt32(std::stoul(token));
    // The value starts behind the eight characters of "session=" and is 64 characters long.
    cookie = SendNow({.method = "POST", .url = server.Url("/client_rpc"), .body = check.Bytes()}).headers["set-cookie"].substr(8, 64);

    server.Kill();
    std::string database;
    // SQLite keeps the latest changes in the -wal file until they are moved into the database, so
    // both are searched.
    for (const char* file : {"/server.db", "/server.db-wal"}) database += Files::Read(server.Folder() + file).value_or("");
    // Makes sure that the search has something to find: a stored password hash in the database,
    // and a login in the game's log. Without this, empty texts would pass.
    ASSERT_NE(database.find("$argon2"), database.npos);
    ASSERT_NE(game_log.find("AccountLogin:Success"), game_log.npos);
    // Three texts times eight secrets make 24 searches. Of the link only the last 64 characters
    // count, the part that is different in every letter.
    for (const std::string& kept : {game_log, server.Log(), database})
        for (const std::string& secret : {password, second, cipher, name, number, token, cookie, link.substr(link.size() - 64)})
            EXPECT_EQ(kept.find(secret), kept.npos) << secret;
}

// Each round uploads a new save over the old one and kills the server at a chosen moment. After
// the restart the save must be complete, either the old or the new one, and it must be the new one
// if the upload was confirmed.
TEST_F(WithRealServer, KilledDuringAnUploadItKeepsTheOldSaveOrTheNew) {
    Join("secret-1");
    std::mt19937 dice(7);
    std::string old = "the first save";
    ASSERT_EQ(Upload(old), Err::Success);
    const std::string journal = server.Folder() + "/server.db-wal";
    // At once; when it has begun to write; and when it has answered.
    for (const int moment : {0, 1, 1, 2}) {
        // Three mebibytes of random bytes hardly shrink when packed, so the upload is long enough
        // to be interrupted. The fixed seed gives the same bytes in every run.
        std::string fresh(3 << 20, 0);
        for (char& c : fresh) c = char(dice());
        // Taken before the upload starts, so that any later write to the journal shows as a
        // change.
        const auto written = std::filesystem::last_write_time(journal);
        const auto answered = std::make_shared<bool>(false);
        LoginApi::Inst()->UploadSave(Packed(fresh), "", protocol::Md5(Packed(old)),
                                     [answered](Err code) { *answered = code == Err::Success; });
        // Moment 0 doesn't wait at all, 1 waits for the first write or the answer, and 2 for a
        // successful answer only.
        ASSERT_TRUE(
            Eventually([&] { return moment == 0 || *answered || (moment == 1 && std::filesystem::last_write_time(journal) != written); }));
        server.Kill();
        // Read once the server is dead, and before the new one starts, so it holds what was
        // promised by the killed process.
        const bool promised = *answered;
        server.Start();
        ASSERT_EQ(LogIn("secret-1"), Err::Success);
        const std::string kept = Download();
        EXPECT_TRUE(kept == fresh || (kept == old && !promised)) << moment << ": " << kept.substr(0, 30);
        // The next upload has to name the save that the server really holds, whichever of the two
        // it is.
        old = kept;
    }
}

// While saves and registrations come in, and others say nothing or only half.
TEST_F(WithRealServer, ToldToEndItKeepsAllThatItHasPromisedInOneFile) {
    Join("secret-1");
    std::string kept = "the first save";
    ASSERT_EQ(Upload(kept), Err::Success);
    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) {
        const std::vector<int> idle = OpenIdleLines(20);
        Registrations coming = Register(std::to_string(signal) + "-" + kept.substr(0, 3), 5);
        const std::string fresh = std::to_string(signal) + std::string(1 << 20, 'x');
        const auto answer = std::make_shared<std::optional<Err>>();
        LoginApi::Inst()->UploadSave(Packed(fresh), "", protocol::Md5(Packed(kept)), [answer](Err code) { *answer = code; });
        // At least one registration is confirmed before the signal, so there is a promise to
        // check. The others and the upload may still be under way.
        ASSERT_TRUE(Eventually([&] { return !coming->good.empty(); }));

        EXPECT_EQ(server.End(signal), 0);
        EXPECT_FALSE(Files::Exists(server.Folder() + "/server.db-wal")) << "a copy of the database alone would lack what came last";
        // Every request has to end, with an answer or a failure, before the lists are compared. A
        // late confirmation would otherwise be overlooked.
        ASSERT_TRUE(Eventually([&] { return coming->open == 0 && answer->has_value(); }));
        for (const int line : idle) close(line);

        server.Start();
        for (const std::string& name : coming->good) EXPECT_EQ(LogIn("secret-1", name), Err::Success) << name;
        // The loop above has logged in other accounts, so ada has to log in again before her save
        // can be fetched.
        ASSERT_EQ(LogIn("secret-1"), Err::Success);
        const std::string found = Download();
        // The old save is accepted only if the upload was not confirmed.
        EXPECT_TRUE(found == fresh || (found == kept && *answer != Err::Success)) << found.substr(0, 30);
        kept = found;
    }
}

// Nothing here looks at a clock: on a busy machine everything takes its time.
TEST_F(WithRealServer, SilentAndSlowConnectionsAndManyRegistrationsHoldNobodyUp) {
    Join("secret-1");
    // Three kinds of 100 each make 300 open connections.
    const std::vector<int> idle = OpenIdleLines(100);
    const auto ask = [&] {
        const auto answered = std::make_shared<bool>(false);
        NetPack request;
        request.SetOpCode(std::uint16_t(RpcEnum::Rpc_timestamp));
        // The long timeout lets a busy machine finish; the test is about the order of events and
        // not about speed.
        Send({.method = "POST", .url = server.Url("/client_rpc"), .body = request.Bytes(), .timeout = 60},
             [answered](const WebAnswer& answer) { *answered = answer.Good(); });
        EXPECT_TRUE(Eventually([&] { return *answered; }));
    };
    ask();
    int hung_up = 0;
    for (const int connection : idle) {
        char byte;
        // A result of 0 means that the server has closed the line, and -1 that it is open with
        // nothing to read. MSG_DONTWAIT keeps an open line from blocking the loop.
        hung_up += recv(connection, &byte, 1, MSG_DONTWAIT) == 0;
        close(connection);
    }
    EXPECT_EQ(hung_up, 0) << "the answer has waited for their end";

    // A password takes a processor for a tenth of a second, and whoever has none to show needn't wait for it.
    const Registrations coming = Register("guest", 40);
    ask();
    // Forty registrations need about four seconds of processor time. If the short question had to
    // queue behind them, all 40 would be done by now.
    EXPECT_LT(coming->good.size(), 40u);
}

// Each request either leaves the folder meant for visitors or is far larger than it should be. The
// ordinary pages at the end show that the server still answers after all of them.
TEST_F(WithRealServer, ItRefusesWhatLeadsOutOrHasNoBoundsAndLives) {
    // %2e is a dot and %2f a slash, so several of these climb out of the folder only after
    // decoding. Folders themselves get 404 as well.
    for (const char* path :
         {"/patch/%2e%2e/keys.json", "/patch/..%2fkeys.json", "/patch/%2Fetc/passwd", "/patch/pages/%2e%2e%2f%2e%2e%2fserver.db",
          "/%2e%2e%2f%2e%2e%2fkeys.json%00", "/keys.json", "/patch/pages", "/patch/"})
        EXPECT_EQ(SendNow({.url = server.Url(path)}).status, 404) << path;
    const std::string rpc = server.Url("/client_rpc");
    // One mebibyte of zeros packs into very little, so the size that arrives says nothing about
    // the size it unpacks to.
    EXPECT_FALSE(
        SendNow({.method = "POST", .url = rpc, .headers = {{"Content-Encoding", "gzip"}}, .body = Packed(std::string(1 << 20, 0))}).Good());
    EXPECT_FALSE(
        SendNow(
            {.method = "POST", .url = rpc, .headers = {{"Content-Type", "application/octet-stream"}}, .body = std::string(9 << 20, 'x')})
            .Good());
    // Forty lines of 1000 characters make a head of about 40,000 bytes.
    WebRequest long_head{.url = server.Url("/timestamp")};
    for (int line = 0; line < 40; ++line) long_head.headers["X-" + std::to_string(line)] = std::string(1000, 'x');
    EXPECT_FALSE(SendNow(long_head).Good());
    // Ranges that start past the end, run backwards, repeat or overflow must not blow up the
    // answer, whatever its status is.
    for (const char* range : {"bytes=999999999-", "bytes=5-1", "bytes=0-1,0-1", "bytes=-999999999999999999999", "bytes=0-999999999"})
        EXPECT_LT(SendNow({.url = server.Url("/style.css"), .headers = {{"Range", range}}}).body.size(), 1000u) << range;

    for (const char* page : {"/", "/privacy-notice/", "/privacynotice/useragreement/", "/privacynotice/child-privacynotice/",
                             "/play-limits/", "/cloudsavedetail/", "/cloudsavedetail-ios/", "/about/", "/niudan/", "/s?wd=example"})
        EXPECT_TRUE(SendNow({.url = server.Url(page)}).body.starts_with("<!doctype html>")) << page;
    Files::Write(server.Folder() + "/debug_devices.txt", "phone-1\nphone-2\n");
    EXPECT_EQ(SendNow({.url = server.Url("/client_debug_log?mac=phone-2")}).body, "\1");
    // A whole line has to match: "phone" is only the beginning of two listed names and gets a zero
    // byte.
    EXPECT_EQ(SendNow({.url = server.Url("/client_debug_log?mac=phone")}).body, std::string(1, 0));
}

TEST_F(WithRealServer, TheStartUpBringsItsSettingsNewsAndLettersOnce) {
    // A multiset, so that a letter delivered twice would be seen twice and fail the comparison.
    const auto letters = [] {
        MailBoxManager::Instance().Update();
        std::multiset<int> uids;
        for (const Mail& mail : MailBoxManager::AlreadyGetEmails())
            if (mail->uid != 1003) uids.insert(mail->uid);  // that one has its day
        return uids;
    };
    // The limits go on and off again, which shows that a setting from the previous start is
    // replaced in both directions. The letters must still be the same two after the third start.
    for (const bool limits : {false, true, false}) {
        server.Kill();
        server.Start(limits ? std::vector<std::string>{"--limits"} : std::vector<std::string>());
        World::Clear();
        SdkManager::CreateAgent();
        // Has to be cleared by hand; still true from the round before, it would end the wait
        // before the new settings have come.
        ConfigManager::FetcheConfigSuccess = false;
        AssetBundleLoader::Inst();
        ASSERT_TRUE(Eventually([] { return ConfigManager::FetcheConfigSuccess; }));
        EXPECT_EQ(ChannelConfig::NeedCheckRealName(), limits);
        EXPECT_EQ(ChannelConfig::NeedAntiAddition() && ChannelConfig::NeedLimitPurchase(), limits);
        EXPECT_FALSE(RealNameUtil::config()->checkRealnamAfterlogin);
        EXPECT_EQ(letters(), (std::multiset{1001, 1002}));
    }
    EXPECT_EQ(MailBoxManager::GetGiftPackage(MailBoxManager::AlreadyGetEmails()[0])->RewardGem, 200);
    // The second letter brings no gift, and asking for one gives an empty result.
    EXPECT_FALSE(MailBoxManager::GetGiftPackage(MailBoxManager::AlreadyGetEmails()[1]));
    EXPECT_TRUE(DynamicConfig::config().hasBroadcast);
    EXPECT_NE(ErrorCodeLocalizationArray::GetNetLocalization("Is_forbidden"), "");
    const PromotionInfo& promoted = PromotionInfo::infos().at(0);
    EXPECT_TRUE(Files::Exists(promoted.fullImgPath()));
    EXPECT_TRUE(SendNow({.url = promoted.adUrl}).Good());
}

TEST_F(WithRealServer, TheBulletinAndTheDelayReportGoTheirWays) {
    Files::Write(server.Folder() + "/files/bulletin.txt", "Closed on Sunday");
    std::string bulletin;
    BulletinUtil::RequestBulletin([&](std::string text) { bulletin = text; });
    EXPECT_TRUE(Eventually([&] { return bulletin == "Closed on Sunday"; }));

    LoginApi::Inst()->CreateGatewayServer("127.0.0.1", std::uint16_t(server.Port()));
    RemoteLogManager::SendRemoteFileServerDelay({});
    // The delay is measured with call 119 first and reported with call 9 after it. Comparing the
    // end of the log fixes this order and shows that nothing follows.
    EXPECT_TRUE(Eventually([&] { return server.Log().ends_with("call 119: answered\ncall 9: code 1\n"); })) << server.Log();
}

TEST(HttpUpload, AFileTravelsBetweenTwoBoundariesAndAFailureIsRaised) {
    OpenAccountLayer();
    // Sends back the content type and the body joined into one text, so that the boundary in the
    // header can be compared with those in the body.
    LoopbackServer echo([](const LoopbackServer::Question& asked) {
        return LoopbackServer::Answer{asked.path == "/up" ? 200 : 404, asked.headers.at("content-type") + asked.body};
    });
    // The length 3 is given because the bytes contain a zero, at which a plain literal would end.
    const std::string file = Files::Folder() + "/log.txt", bytes("a\0b", 3), type = "multipart/form-data;charset=utf-8;boundary=";
    Files::Write(file, bytes);
    const std::string sent = HttpUpload::Upload(echo.Url("/up"), file);
    ASSERT_TRUE(sent.starts_with(type)) << sent;
    // The body opens with a line break, so the first '\r' in the joined text marks the end of the
    // boundary in the header.
    const std::string boundary = sent.substr(type.size(), sent.find('\r') - type.size());
    EXPECT_TRUE(sent.starts_with(type + boundary + "\r\n--" + boundary + "\r\nContent-Disposition:form-data;name=\"file\";")) << sent;
    EXPECT_TRUE(sent.ends_with("\r\n\r\n" + bytes + "\r\n--" + boundary + "--\r\n")) << sent;
    // Any path but /up gets 404, which must reach the caller as an exception and not as a returned
    // text.
    EXPECT_THROW(HttpUpload::Upload(echo.Url("/elsewhere"), file), std::runtime_error);
}

}  // namespace
