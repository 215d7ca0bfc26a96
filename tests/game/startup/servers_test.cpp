/*
 * Runs the game's network code against a server on this machine, then checks the packing, hashing,
 * time and log helpers by themselves. The fixture's Answer plays gateway, download host and clock
 * from plain members, so a test sets up files, damage or a whole false reply and then starts a
 * refresh or fetch. The client works in routines, which move only while frames pass; Soon supplies
 * these until a condition holds. Server addresses, settings and the save folder belong to the
 * whole process, and are set before a test and put back or emptied after it.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "../../engine/net/loopback_server.h"
#include "game/account/login_api.h"
#include "game/account/net_time.h"
#include "game/account/server_addresses.h"
#include "game/cloud/config_documents.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/remote/server_files.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/io/zip_helper.h"
#include "game/foundation/util/log_util.h"
#include "game/sdk/promotion.h"
#include "protocol/digests.h"
#include "scratch.h"

namespace fs = std::filesystem;

namespace {

// The checksum as the list carries it: the hash of the content's MD5 text, not of the content. The
// client must arrive at the same 32 bits, or it takes a download for damaged.
std::uint32_t Listed(const std::string& content) { return StringHash::Hash(CryptUtil::GetMD5(content)); }

// One server that is everything: the gateway with its list of files, the downloads, the clock.
class Servers : public testing::Test {
protected:
    void SetUp() override {
        folder = NewFolder("servers");
        before = Files::Folder();
        Files::SetFolder(folder);
        World::Clear();
        // The answers read this fixture's members, so the server must be gone before they are;
        // TearDown ends it first. Its port is known only now, which is why the addresses are set
        // after it.
        server = std::make_unique<LoopbackServer>([this](const auto& asked) { return Answer(asked); });
        BuildSettings::Set("file_url", server->Url("/game/"));
        BuildSettings::Set("login_host_south", "127.0.0.1");
        BuildSettings::Set("login_port", server->Port());
        BuildSettings::Set("channel_list_password", "lantern-19");
        LoginApi::Inst()->CreateGatewayServer("127.0.0.1", server->Port());
        ConfigManager::currectUseConfig.clear();
        ConfigManager::FetcheConfigSuccess = false;
    }
    void TearDown() override {
        server.reset();
        World::Clear();
        Files::SetFolder(before);
        fs::remove_all(folder);
        for (const char* name : {"file_url", "login_host_south"}) BuildSettings::Set(name, "");
    }

    LoopbackServer::Answer Answer(const LoopbackServer::Question& asked) {
        // Keeps an answer from reading the members while a test changes them under the same lock.
        const std::lock_guard guard(lock);
        if (asked.path == "/timestamp") return {200, clock};
        if (asked.path.starts_with("/client_debug_log?mac=")) return {200, log_switch};
        if (asked.path.starts_with("/game/")) {
            // The 6 letters of "/game/" are cut off before decoding, so
            // "/game/A/sub/changed%20one.json" finds "A/sub/changed one.json".
            const auto file = files.find(UrlDecode(asked.path.substr(6)));
            if (file == files.end()) return {404, ""};
            // The list still gives the checksum of the right content, so the client can notice the
            // damage.
            return {200, damaged.contains(file->first) ? "damaged" : file->second};
        }
        // What matched no path above is taken for a packet.
        NetPack packet(asked.body), reply;
        if (packet.OpCode() == std::uint16_t(RpcEnum::Rpc_timestamp))
            return reply.WriteUInt64(std::stoull(clock)), LoopbackServer::Answer{200, reply.Bytes()};
        if (asked.body[1] == char(RpcEnum::Rpc_get_meta)) return {200, reply.Bytes()};  // it knows no other servers
        // A relayed request has the inner code and a 32-bit number in front of its two strings;
        // one sent directly begins with the strings. After this step both are read alike.
        if (packet.OpCode() != std::uint16_t(RpcEnum::Rpc_file_update_list)) {          // then the gateway relays it
            EXPECT_EQ(packet.ReadUInt16(), std::uint16_t(RpcEnum::Rpc_file_update_list));
            packet.ReadUInt32();
        }
        EXPECT_EQ(packet.ReadString(), "");
        const std::string wanted = packet.ReadString();
        // Comes before silent, so a test that sets both gets its own reply.
        if (list_answer) return *list_answer;
        if (silent) return {200, ""};
        std::vector<std::pair<std::string, std::string>> found;
        // Names with ".." are listed whatever was asked for, so the client meets paths that lead
        // out of its folder.
        for (const auto& [name, content] : files)
            if (name.starts_with(wanted) || name.find("..") != name.npos) found.emplace_back(name, content);
        // The count first, then a name and a checksum for each file.
        reply.WriteUInt32(std::uint32_t(found.size()));
        for (const auto& [name, content] : found) reply.WriteString(name), reply.WriteUInt32(Listed(content));
        return {200, reply.Bytes()};
    }

    template <class F> static bool Soon(F&& there) {
        // Frames move the routines, and the sleep gives the sockets real time: at least 30 seconds
        // before it gives up, in which the game sees 30000 x .02 = 600.
        for (int i = 0; i < 30000; ++i) {
            if (there()) return true;
            World::Frame(.02);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }
    // A missing file reads as "-", which tells it from an empty one.
    std::string Local(const std::string& name) { return Files::Read(folder + "/" + name).value_or("-"); }
    void Put(const std::string& name, const std::string& content) { Files::Write(folder + "/" + name, content); }

    // The clock stands one second before 2021, in UTC.
    std::string folder, before, clock = "1609459199", log_switch;
    std::mutex lock;
    std::map<std::string, std::string> files;
    std::set<std::string> damaged;
    bool silent = false;
    std::optional<LoopbackServer::Answer> list_answer;  // in place of the list of files
    std::unique_ptr<LoopbackServer> server;
};

TEST_F(Servers, FoldersBecomeWhatTheServerLists) {
    SvrFileASync sync;
    sync.IsDeleteLocalFiles = true;
    // One file of each kind: new, changed in a subfolder with a space in its name, unchanged,
    // damaged on the way, and two whose paths climb out of the folder.
    files = {{"A/new.json", "new"},   {"A/sub/changed one.json", "second"},
             {"A/same.json", "same"}, {"A/bad.json", "good"},
             {"../out.json", "out"},  {"A/../../out", "out"}};
    damaged = {"A/bad.json"};
    Put("A/sub/changed one.json", "first");
    Put("A/same.json", "same");
    Put("A/bad.json", "old");
    // Not listed, so it must go, and its emptied folder with it; the file below B lies outside
    // what is refreshed and must stay.
    Put("A/gone/old.json", "old");
    Put("B/other.json", "other");
    Put("outside", "untouched");
    // A link in the place of a listed file. Writing through it would change a file outside A, so
    // the download has to replace the link itself or leave it alone.
    fs::create_symlink(folder + "/outside", folder + "/A/linked.json");
    files["A/linked.json"] = "through the link";
    int done = 0;
    sync.Refresh("A/", folder + "/", [&] { ++done; });
    ASSERT_TRUE(Soon([&] { return done > 0; }));
    EXPECT_TRUE(sync.IsDone);
    EXPECT_EQ(Local("A/new.json"), "new");
    EXPECT_EQ(Local("A/sub/changed one.json"), "second");
    EXPECT_EQ(Local("A/bad.json"), "old") << "what came damaged replaces nothing";
    EXPECT_FALSE(fs::exists(folder + "/A/bad.json_2"));
    EXPECT_FALSE(fs::exists(folder + "/A/gone"));
    EXPECT_EQ(Local("B/other.json"), "other");
    EXPECT_EQ(Local("outside"), "untouched");
    EXPECT_FALSE(fs::exists(folder + "/../out.json"));
    // The names are checked before anything is fetched: a path that climbs out is not even asked
    // for.
    for (const auto& asked : server->Asked()) EXPECT_EQ(asked.path.find("out"), std::string::npos) << asked.path;

    // Nothing listed: the folder goes, and only that one.
    files.clear();
    sync.IsDeleteLocalFiles = false;
    // Passes no callback, yet done rises to 2: the one from the first call is kept. The switch for
    // deleting is off, and the emptied folder goes all the same.
    sync.Refresh("A/", folder + "/");
    ASSERT_TRUE(Soon([&] { return done > 1; }));
    EXPECT_FALSE(fs::exists(folder + "/A"));
    EXPECT_EQ(Local("B/other.json"), "other");

    // A reply that never comes ends it, too.
    silent = true;
    bool failed = false;
    sync.Refresh("A/", folder + "/", {}, [&] { failed = true; });
    ASSERT_TRUE(Soon([&] { return failed; }));
    // Was true after the passes before, so a new Refresh has to take it back.
    EXPECT_FALSE(sync.IsDone);
    EXPECT_EQ(done, 2);
}

TEST_F(Servers, TheOneShotRefreshChecksAsMuchAndDeletesNothing) {
    BuildSettings::Set("file_server", "127.0.0.1");
    BuildSettings::Set("file_server_port", server->Port());
    files = {{"A/bad.json", "good"}, {"A/new.json", "new"}, {"A/../../out", "out"}};
    damaged = {"A/bad.json"};
    Put("A/bad.json", "old");
    Put("A/unlisted.json", "kept");
    // Reports no end, so the new file's arrival is what the test waits for.
    SvrFileSync::Refresh("A/");
    EXPECT_TRUE(Soon([&] { return Local("A/new.json") == "new"; }));
    BuildSettings::Set("file_server", "");
    // Three checks in one string: "old" for the damaged file, "kept" for the unlisted one, and "-"
    // because nothing was written outside.
    EXPECT_EQ(Local("A/bad.json") + Local("A/unlisted.json") + Local("../out"), "oldkept-");
    EXPECT_EQ(FileUtil::ReadByte(server->Url("/timestamp")), clock);
}

TEST_F(Servers, ABadListFailsTheRefreshAndDeletesNothing) {
    // The count is packed properly and the rest put behind it as raw bytes, so a list can break
    // off at any place.
    const auto list = [](int count, const std::string& rest) {
        NetPack reply;
        reply.WriteUInt32(count);
        return reply.Bytes() + rest;
    };
    // An entry's beginning: the length 3 in two bytes, low one first, then the name. The explicit
    // size is needed because the text holds a zero byte.
    const std::string name = std::string("\3\0", 2) + "A/x";
    // Besides replies that are no list at all, these break off before the first entry, inside its
    // name (the length says 3, but 2 letters follow) and inside its checksum (2 of 4 bytes). The
    // last claims two billion entries and brings one, so the count can't be trusted for reserving
    // memory.
    const LoopbackServer::Answer answers[] = {{503, "busy"},
                                              {200, "\xFF\xFF\xFF\xFF"},
                                              {200, std::string("\0\0\0\x80", 4) + "no gzip"},
                                              {200, "busy"},
                                              {200, list(0, "").substr(0, 9)},
                                              {200, list(1, "")},
                                              {200, list(1, name.substr(0, 4))},
                                              {200, list(1, name + "12")},
                                              {200, list(2000000000, name + "1234")}};
    Put("A/kept.json", "kept");
    for (const LoopbackServer::Answer& answer : answers) {
        // The distance from the array's start is the index, which names the reply that failed.
        SCOPED_TRACE(&answer - answers);
        list_answer = answer;
        SvrFileASync sync;
        // Deletion is on because that is the danger: a bad reply taken for an empty list would
        // remove the kept file.
        sync.IsDeleteLocalFiles = true;
        std::string ended;
        sync.Refresh(
            "A/", folder + "/", [&] { ended = "done"; }, [&] { ended = "failed"; });
        ASSERT_TRUE(Soon([&] { return !ended.empty(); }));
        EXPECT_EQ(ended, "failed");
        EXPECT_EQ(Local("A/kept.json"), "kept");
    }
}

TEST_F(Servers, ADownloadThatCantBeMovedIntoPlaceFailsThePass) {
    files = {{"A/x", "new"}};
    // Makes A/x a folder with something in it, and no file can be renamed onto that.
    Put("A/x/in_the_way", "");
    SvrFileASync sync;
    std::string ended;
    sync.Refresh(
        "A/", folder + "/", [&] { ended = "done"; }, [&] { ended = "failed"; });
    ASSERT_TRUE(Soon([&] { return !ended.empty(); }));
    EXPECT_EQ(ended, "failed");
}

TEST(ServerFiles, NamesStayBelowTheirFolder) {
    // The second argument is the folder that was asked for; the name must begin with it and have
    // plain parts below it. Spaces and further folders are fine.
    for (const char* good : {"A/x.json", "A/b/c d.json"}) EXPECT_TRUE(SvrFileASync::PlainPath(good, "A/")) << good;
    // Refused are an empty rest, another or an absolute folder, "." and "..", empty parts, a slash
    // at the end, and backslash, colon and control characters.
    for (const char* bad : {"A/", "B/x", "/A/x", "A/../x", "A//x", "A/./x", "A/b\\x", "A/x/", "A/c:x", "A/\nx", "A/.."})
        EXPECT_FALSE(SvrFileASync::PlainPath(bad, "A/")) << bad;
}

TEST_F(Servers, SettingsAreFetchedForThisChannelAndApplied) {
    // Maps branches to the channels they serve, enciphered with the password from SetUp. This
    // build's channel is found in the second entry, so the files are looked for under "Home".
    const std::string channels = CryptUtil::EncryptDES(R"({"Other":["OPPO"],"Home":["VIVO","None"]})", "lantern-19");
    const auto document = [](const std::string& title, std::uint32_t value) {
        return R"({"configClassName":"NewDynamicConfig.BoardCastConfig","CompareValue":)" + std::to_string(value) +
               R"(,"dynamicConfig":{"hasBroadcast":true,"broadcastTitle":")" + title + R"("}})";
    };
    for (const std::string root : {"VersionConfigs/BaseConfig/", "VersionConfigs/2.2.1/"}) files[root + "Master/Channels.json"] = channels;
    files["VersionConfigs/BaseConfig/Home/None/a.json"] = document("base", 1);
    // Neither broken JSON nor the name of a class that is no configuration may stop the good
    // documents beside it.
    files["VersionConfigs/BaseConfig/Home/None/broken.json"] = "{";
    files["VersionConfigs/BaseConfig/Home/None/evil.json"] = R"({"configClassName":"BattleData"})";
    // 4000000000 doesn't fit a signed 32-bit number, where it would turn negative and lose to the
    // 1 of the base document.
    files["VersionConfigs/2.2.1/Home/Home_Branch/b.json"] = document("version", 4000000000);
    ConfigManager::FetchConfig(true);
    ConfigManager::FetchConfig(true);  // waits for the first one
    ASSERT_TRUE(Soon([] { return ConfigManager::FetcheConfigSuccess; }));
    EXPECT_EQ(DynamicConfig::config().broadcastTitle, "version");
    // Taken back by hand, so that its second rise can come only from the fetch that was waiting.
    ConfigManager::FetcheConfigSuccess = false;
    ASSERT_TRUE(Soon([] { return ConfigManager::FetcheConfigSuccess; }));

    // The next start needs no server.
    DynamicConfig::SetConfig({});
    server.reset();
    IConfig::ClearConfigState();
    ConfigManager::UseLocalConfig();
    EXPECT_EQ(DynamicConfig::config().broadcastTitle, "version");
    EXPECT_TRUE(ConfigManager::isUseBase);
}

TEST_F(Servers, ABranchIsNoPathAndAMissingOneEndsTheFetch) {
    // The branch's name would become part of a path, and this one leads out of the settings.
    const std::string channels = CryptUtil::EncryptDES(R"({"../..":["None"]})", "lantern-19");
    files["VersionConfigs/BaseConfig/Master/Channels.json"] = channels;
    ConfigManager::FetchConfig(true);
    const auto asked = [&] { return server->Asked().size(); };
    ASSERT_TRUE(Soon([&] { return asked() >= 2; }));
    // The next one begins: the first has ended.
    ConfigManager::FetchConfig(true);
    // A fetch waits while another runs, so a third question proves that the first ended in spite
    // of the useless branch.
    ASSERT_TRUE(Soon([&] { return asked() >= 3; }));
    // Never meant to succeed early: it lets 50 frames pass, in which a request for the odd path
    // would show up.
    Soon([i = 0]() mutable { return ++i > 50; });
    EXPECT_FALSE(ConfigManager::FetcheConfigSuccess);
    for (const auto& question : server->Asked()) EXPECT_EQ(question.body.find("../"), std::string::npos);
}

TEST_F(Servers, TheClockComesFromTheGatewayOrTheLoginServer) {
    std::vector<bool> heard;
    const int listener = NetTime::GetNetTimeCallback().Add([&](bool good) { heard.push_back(good); });
    const auto ask = [&] {
        // Counts the answers so far and waits for one more, since the list already holds earlier
        // ones.
        const std::size_t before = heard.size();
        NetTime::UpdateNetTime(AssetBundleLoader::Inst());
        Soon([&] { return heard.size() > before; });
        return heard.back();
    };
    AssetBundleLoader::Inst();  // asks by itself, too
    // The loader's own question is waited for and struck out first, or its answer would be taken
    // for the first one asked here.
    Soon([&] { return !heard.empty(); });
    heard.clear();
    EXPECT_TRUE(ask());
    EXPECT_EQ(NetTime::Time(), DateTime::FromUnix(1609459199));
    EXPECT_TRUE(NetTime::networkTime);
    // A time of 0 is refused: the listeners hear false and the last good time stays.
    clock = "0";
    EXPECT_FALSE(ask());
    EXPECT_EQ(NetTime::Time(), DateTime::FromUnix(1609459199));
    EXPECT_EQ(heard.size(), 2u);
    // The listener refers to a local list and must not outlive it.
    NetTime::GetNetTimeCallback().Remove(listener);
}

TEST_F(Servers, OneByteOpensTheLog) {
    BuildSettings::Set("file_server", "127.0.0.1");
    BuildSettings::Set("file_server_port", server->Port());
    LogUtil::isShowLog = false;
    const Ref<AssetBundleLoader> loader = AssetBundleLoader::Inst();
    const auto ask = [&](const std::string& answer) {
        {
            // Let go before the waiting starts: the server needs the same lock to answer, and
            // would stand still until Soon gave up.
            const std::lock_guard guard(lock);
            log_switch = answer;
        }
        const RoutineHandle asking = loader->StartRoutine(LogUtil::GetIsShowLog(PromotionConst::FileServer(), "a device"));
        EXPECT_TRUE(Soon([&] { return !asking.Running(); }));
        return LogUtil::IsShowLog();
    };
    // Only a reply of exactly one byte with the value 1 opens the log; a zero byte, two ones and
    // an empty reply don't. Once open, an empty reply doesn't close it, so these lines can't
    // change places.
    EXPECT_FALSE(ask(std::string(1, 0)));
    EXPECT_FALSE(ask("\1\1"));
    EXPECT_FALSE(ask(""));
    EXPECT_TRUE(ask("\1"));
    EXPECT_TRUE(ask(""));
    LogUtil::isShowLog = false;
    BuildSettings::Set("file_server", "");
}

TEST_F(Servers, NothingWaitsForServersThatNobodyNamed) {
    BuildSettings::Set("login_host_south", "");
    int failed = 0;
    // With no host the failure is told inside the call, before any frame, so nobody hangs on a
    // connection that can't be made.
    HttpClient("", 7071).CallRpc(RpcEnum::Rpc_timestamp, {}, {}, [&](const std::string&) { ++failed; });
    EXPECT_EQ(failed, 1);
    World::Clear();  // the gateway is forgotten with it
    SvrFileASync sync;
    sync.Refresh("A/", folder + "/", {}, [&] { ++failed; });
    EXPECT_EQ(failed, 2);
    ConfigManager::FetchConfig(true);
    EXPECT_FALSE(ConfigManager::FetcheConfigSuccess);
    EXPECT_TRUE(server->Asked().empty());
}

TEST(Configuration, TheHighestDocumentComesFirstAndOneErrorStopsNobody) {
    const std::string folder = NewFolder("settings");
    int number = 0;
    // Each text gets a file of its own and is registered; nothing takes effect before
    // ApplyAllConfig.
    const auto load = [&](const std::string& text) {
        const std::string file = folder + "/" + std::to_string(number++) + ".json";
        Files::Write(file, text);
        IConfig::AddConfig(file, "here");
    };
    const auto promotion = [](const std::string& fields, const std::string& game, int version) {
        return R"({"configClassName":"NewDynamicConfig.PromotionConfig",)" + fields + R"("promotionInfos":[{"gameId":")" + game +
               R"(","adVersion":)" + std::to_string(version) + "}]}";
    };
    const auto games = [] {
        std::string all;
        for (const PromotionInfo& info : PromotionInfo::infos()) all += info.gameId + std::to_string(info.adVersion) + " ";
        return all;
    };
    PromotionInfo::SetPromotionInfos({});
    IConfig::ClearConfigState();
    // The largest unsigned 32-bit value, so this one goes first although it is followed by others.
    // Then x is refused because it may not merge, the next raises a from version 1 to 2, and b,
    // which forces nothing, is added: "a2 b1 ".
    load(promotion(R"("CompareValue":4294967295,"IsForceOrAdd":true,)", "a", 1));
    load(promotion(R"("CompareValue":1,"IsForceOrAdd":true,)", "a", 2));                   // joins
    load(promotion(R"("CompareValue":2,"IsForceOrAdd":true,"CanMerge":false,)", "x", 9));  // may not
    load(promotion("", "b", 1));                                                           // adds
    // Its fields have the wrong types, and the promotions must come through all the same.
    load(R"({"configClassName":"NewDynamicConfig.EmailConfig","configEmails":{"baseEmails":[{"Key":{},"Value":1}],"TargetValue":"no"}})");
    IConfig::ApplyAllConfig();
    EXPECT_EQ(games(), "a2 b1 ");
    // One that stays out next time is put back.
    const auto used = ConfigManager::GetCurrectUseConfig<PromotionConfig>();
    // Nothing is registered any more, so the second pass has to fall back on the documents in use.
    IConfig::ClearConfigState();
    IConfig::ApplyAllConfig();
    EXPECT_EQ(ConfigManager::GetCurrectUseConfig<PromotionConfig>(), used);
    fs::remove_all(folder);
}

TEST(Packing, GivesBackWhatItGotAndNothingCut) {
    // One letter, a text with a zero byte in the middle, and a long one. The 13 counts bytes and
    // keeps what follows the zero, where a plain literal would end.
    for (const std::string& text : {std::string("a"), std::string("暮途 é \0 x", 13), std::string(300000, 'x')}) {
        const std::string packed = ZipHelper::GZipCompressString(text);
        // A gzip stream begins with the bytes 1F 8B 08, which are "H4sI" in Base64.
        EXPECT_TRUE(packed.starts_with("H4sI"));
        EXPECT_EQ(ZipHelper::GZipDecompressString(packed), text);
    }
    EXPECT_EQ(ZipHelper::GZipCompressString(""), "");
    EXPECT_EQ(ZipHelper::GZipDecompressString(""), "");
    // Packs 5 bytes from offset 2 of the digits, "23456". Unpacking then has to skip the two
    // letters in front and stop before the two behind.
    const std::string bytes = ZipHelper::Compress("0123456789", 2, 5), inside = "xx" + bytes + "yy";
    EXPECT_EQ(ZipHelper::Decompress(inside, 2, int(bytes.size())), "23456");
    const std::string large = ZipHelper::Compress(std::string(100000, 'x'), 0, 100000);
    // One byte less than the text needs. The limit keeps a small input from unpacking to any size.
    EXPECT_ANY_THROW(ZipHelper::Decompress(large, 0, int(large.size()), 99999));
    // Every shorter piece must throw, down to the empty one, so a download that breaks off is
    // never taken for whole.
    for (int cut = 0; cut < int(bytes.size()); ++cut) EXPECT_ANY_THROW(ZipHelper::Decompress(bytes, 0, cut)) << cut;
    EXPECT_ANY_THROW(ZipHelper::GZipDecompressString("no gzip!"));
}

TEST(Checksums, AreTheServers) {
    // Fixed values, because both ends of the file list must agree; a change to the hash would make
    // all files look changed.
    EXPECT_EQ(StringHash::Hash(""), 0u);
    EXPECT_EQ(StringHash::Hash("a"), 0xA864DB20u);
    EXPECT_EQ(StringHash::Hash("abc"), 0xF5D3E796u);
}

TEST(Days, AreCountedAsServersDo) {
    EXPECT_EQ(TimeUtil::ToDuskwardDay({2000, 1, 1}), 1);
    // Each year counts 365 days, to which the day of the year is added: 20 x 365 + 366 = 7666. The
    // next day is 21 x 365 + 1, the same number, so the end of a leap year and New Year share one.
    EXPECT_EQ(TimeUtil::ToDuskwardDay({2020, 12, 31}), 7666);
    EXPECT_EQ(TimeUtil::ToDuskwardDay({2021, 1, 1}), 7666);
    // The way back counts real days from 2000, leap days included, and so lands five days before
    // the 31st. The two are not each other's inverse.
    EXPECT_EQ(TimeUtil::FromDuskwardDay(7666), (DateTime{2020, 12, 26}));
    // Night begins with 22:00 and ends just before 8:00, so it reaches over midnight.
    EXPECT_FALSE(TimeUtil::AtNight({2020, 1, 1, 21, 59}));
    EXPECT_TRUE(TimeUtil::AtNight({2020, 1, 1, 22, 0}));
    EXPECT_TRUE(TimeUtil::AtNight({2020, 1, 1, 7, 59}));
    EXPECT_FALSE(TimeUtil::AtNight({2020, 1, 1, 8, 0}));
    using namespace std::chrono_literals;
    using Unit = TimeUtil::TimeUnit;
    // The largest unit that fits, with the rest dropped: 53 hours are 2 days, 220 minutes are 3
    // hours. Below a minute it still says 1 minute, while zero and negative spans have no unit.
    const std::tuple<std::chrono::milliseconds, Unit, int> spans[] = {
        {53h, Unit::Day, 2}, {220min, Unit::Hour, 3}, {30s, Unit::Minute, 1}, {0s, Unit::Invalid, 0}, {-1h, Unit::Invalid, 0}};
    for (const auto& [span, unit, count] : spans) {
        // Starts at -1, so the 0 expected for an invalid span must really have been written.
        int units = -1;
        EXPECT_EQ(TimeUtil::GetTimeMaxUnitFromDay2Minute(span, units), unit);
        EXPECT_EQ(units, count);
    }
    EXPECT_EQ(NetTime::ReadBeijingTime("<ntsc><time><year>2020</year><month>1</month><day>2</day><hour>3</hour><minite>4</minite>"
                                       "<second>5</second></time></ntsc>"),
              (DateTime{2020, 1, 2, 3, 4, 5}));
}

TEST(Messages, TheLatestAreKept) {
    LogUtil::Init();
    for (int i = 0; i < 301; ++i) LogUtil::LogError(std::to_string(i));
    const auto saved = LogUtil::Saved();
    // Of the 301 messages 0 to 300 the first fifty have gone, which leaves 50 to 300, oldest
    // first.
    ASSERT_EQ(saved.size(), 251u);
    EXPECT_EQ(saved.front().logString, "50");
    EXPECT_EQ(saved.back().logString, "300");
    EXPECT_EQ(saved.back().logType, LogUtil::error);
    EXPECT_FALSE(saved.back().stackTrace.empty());
}

}  // namespace
