// Regions, spare login servers and the location services.
#include "game/account/remote_log.h"
#include "scripted_servers.h"

namespace {

using Addresses = ScriptedServers;
using Region = NetRegion::emServerRegion;

// The build is looked at before the stored region, and the service's answer comes last. "bazaar"
// gives MiddleEast although ChinaNorth is stored. "North" is accepted as a name for ChinaNorth.
// "Atlantis" names no region, so the answer's region_id 440000 decides for ChinaSouth.
TEST_F(Addresses, TheRegionIsTheStoredOneOrWhatTheServiceSays) {
    const struct {
        std::string build, stored, answer;
        Region region;
    } cases[] = {{"common", "North", "", Region::ChinaNorth},
                 {"bazaar", "ChinaNorth", "", Region::MiddleEast},
                 {"common", "", R"({"code":0,"data":{"ip":"","region_id":"110000"}})", Region::ChinaNorth},
                 {"common", "Atlantis", R"({"code":0,"data":{"region_id":"440000"}})", Region::ChinaSouth}};
    for (const auto& one : cases) {
        Launch(one.build, {{"region_service", server.Url("")}});
        Preferences::RemoveAll();
        if (!one.stored.empty()) Preferences::SetText("server_region", one.stored);
        Script({{200, one.answer}});
        bool fetched = false;
        NetRegion::Init(api, [&] { fetched = true; });
        // The first two cases have no answer scripted and settle without one, so only the others
        // wait for the callback.
        ASSERT_TRUE(Eventually([&] { return fetched || one.answer.empty(); }));
        EXPECT_EQ(NetRegion::GetRegion(), one.region) << one.stored << one.answer;
    }
    // Asking for the login address settles the region by itself when none is set, and writes it
    // back under its full name: "North" becomes "ChinaNorth".
    Preferences::SetText("server_region", "North");
    NetRegion::region = Region::None;
    EXPECT_EQ(LoginApi::LoginAddress(), "localhost") << "also before Init";
    EXPECT_EQ(Preferences::GetText("server_region"), "ChinaNorth");
}

TEST_F(Addresses, SpareServersAreTriedFastestFirstAndListedOnceALaunch) {
    Launch("common", {{"spare_list_service", server.Url("")}});
    IPManager& spares = IPManager::instance();
    IPManager::HasRequestSpareLoginIP = false;
    // Gives "ip_port" for the server found, the same form in which a failed one is named, or
    // "none". An empty result means that the callback was not heard in time.
    const auto after = [&](const std::string& failed) {
        std::string found;
        spares.CallBestLoginIP(
            api, [&](bool success, const std::string& ip, int port) { found = success ? ip + "_" + std::to_string(port) : "none"; },
            failed);
        Eventually([&] { return !found.empty(); });
        return found;
    };
    // Ping times count in units of 100 nanoseconds: 86,400 seconds times 10,000,000 make a day.
    // The clock's milliseconds therefore need the factor 10,000.
    const std::int64_t day = 864'000'000'000, now = Time::Clock() * 10'000;
    // b and c tie at 12 and keep their order, and a with 40 comes last. Its ping of 15 days ago
    // still counts.
    spares.iPStates() = {{"a", 1, now - 15 * day, 40}, {"b", 2, now, 12}, {"c", 3, now, 12}};
    EXPECT_EQ(after(""), "b_2");
    EXPECT_EQ(after("b_2"), "c_3");
    spares.Load();
    EXPECT_EQ(after("c_3"), "a_1");

    // One day more and the stored entry is passed over, so the service is asked. Of its answer
    // only the list for ChinaSouth is used; d_4 is named as failed, which leaves e_5.
    spares.iPStates()[0].lastPingTime -= day;
    Script({{200, R"({"ChinaNorth": ["n:1"], "ChinaSouth": ["d:4", "e:5"]})"}});
    EXPECT_EQ(after("d_4"), "e_5");
    // With e_5 gone too, the search ends without asking again: the request count stays at one
    // because HasRequestSpareLoginIP is set.
    EXPECT_EQ(after("e_5"), "none");
    EXPECT_EQ(Asked().size(), 1u);

    // The flag is cleared in each round, or no request would go out and the bad list would never
    // be read.
    for (const char* list : {"", "nonsense", R"({"ChinaSouth":["no-port"]})"}) {
        IPManager::HasRequestSpareLoginIP = false;
        Script({{200, list}});
        EXPECT_EQ(after(""), "none") << list;
        EXPECT_EQ(Asked().size(), 1u) << "the search before it has ended";
    }
}

// The second service is asked only when the first gives nothing usable, and its address may come
// wrapped in a script under "cip". Without any address the report is still sent, with an empty ip.
TEST_F(Addresses, ARegistrationIsReportedWithWhatTheServicesKnow) {
    const Data services = {{"location_service_1", server.Url("")}, {"location_service_2", server.Url("")}};
    const std::tuple<Data, std::vector<Answer>, std::string> cases[] = {
        {services, {{200, R"({"ip":"10.0.0.1","location":"Dusk"})"}}, "10.0.0.1"},
        {services, {{200, ""}, {200, R"(var place = {"cip":"10.0.0.2","cid":"1","cname":"Dawn"};)"}}, "10.0.0.2"},
        {services, {{200, ""}, {200, ""}}, ""},
        {Data::object(), {}, ""}};
    for (const auto& [settings, answers, ip] : cases) {
        Launch("common", settings);
        RemoteLogManager::lastRemoteLog.reset();
        Script(answers);
        RemoteLogManager::SendRemoteLogLoginServerData(api, "");
        // The report is call 9 and goes out last, after the services have been asked. Two answers
        // therefore mean three requests in all.
        ASSERT_TRUE(Eventually([&] { return Calls().ends_with("9"); }));
        EXPECT_EQ(Asked().size(), answers.size() + 1);
        EXPECT_EQ(Data::parse(NetPack(Asked().back().body).ReadString()),
                  (Data{{"mac", CloudSaveUtil::mac()}, {"ip", ip}, {"uid", ""}, {"channelUid", ""}}));
    }
}

TEST_F(Addresses, ThoseOfAnEarlierLaunchCountOnlyWhileAServerIsSet) {
    const std::string port = std::to_string(server.Port());
    LoginApi::SetLastGatewaySvrIP_Port("127.0.0.1_" + port);
    GatewayServerGetter::SetGatewayAddress("127.0.0.1:" + port);
    SdkServerGetter::SetSdkAddress(server.Url(""));
    IPManager::instance().iPStates() = {{"127.0.0.1", server.Port(), Time::Clock() * 10'000}};
    // Clearing the world drops the objects but not the stored addresses, so the next LoginApi
    // starts with the earlier gateway's port.
    World::Clear();
    EXPECT_EQ(LoginApi::Inst()->GateWayPort(), server.Port());

    BuildSettings::LayOver("");
    World::Clear();
    api = LoginApi::Inst();
    EXPECT_TRUE(api->IsSaveServerNull());
    std::string heard;
    GatewayServerGetter::FetchGatewayAddress([&](std::string address) { heard += address; }, false);
    SdkServerGetter::FetchSdkAddress([&](std::string address) { heard += address; }, false);
    api->CallNewIp([&](bool found) { heard += found ? "a spare" : "no spare"; });
    api->AccountLogin("ada@example.org", "secret-1", {}, [&](const std::string&) { heard += ", no login"; });
    // Nothing waits here: both refusals must be heard before the calls return. An address from
    // either fetch would show up in the same text.
    EXPECT_EQ(heard, "no spare, no login");
}

}  // namespace
