// What the page makes of each answer that a server may give.
#include <deque>
#include <nlohmann/json.hpp>

#include "../../engine/net/loopback_server.h"
#include "device.h"
#include "game/account/error_texts.h"
#include "game/account/login_api.h"
#include "game/account/server_addresses.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/io/zip_helper.h"
#include "game/sdk/sdk_manager.h"
#include "played.h"

namespace {

// A reply starts with a two-byte code, and each number follows in four bytes, so
// Coded(Err::Operate_too_often, {7199}) makes six bytes.
std::string Coded(Err code, std::initializer_list<std::int32_t> numbers = {}) {
    NetPack reply;
    reply.WriteUInt16(std::uint16_t(code));
    for (const std::int32_t number : numbers) reply.WriteInt32(number);
    return reply.Bytes();
}
// Seven bytes in all. The cases below expect '\xFF' to end as Err::Offline and '\xFE' as
// Err::Banned.
std::string Marked(char type) { return type + std::string(6, '\0'); }
// The compressed JSON follows the code with no length between them, so a tail that is cut or
// foreign spoils the save and leaves the code readable.
std::string Save(const std::string& json) { return Coded(Err::Success) + ZipHelper::Compress(json, 0, int(json.size())); }

// A gateway that answers from a list, and notes the calls that were relayed to it.
class Gateway {
public:
    // Drops answers that the last case left unasked and forgets its calls, so one gateway can
    // serve a whole table of cases. The server's handler uses the same two members, hence the
    // lock.
    void Script(const std::vector<std::string>& answers) {
        const std::lock_guard guard(lock);
        script.assign(answers.begin(), answers.end());
        calls.clear();
    }
    std::string Calls() {
        const std::lock_guard guard(lock);
        return calls;
    }
    // Sets the state of a login by hand, without asking an account server: the gateway's address,
    // the flag and a user id. What the page asks next goes to this server.
    void LogIn() {
        LoginApi::Inst()->CreateGatewayServer("127.0.0.1", std::uint16_t(server.Port()));
        LoginApi::Inst()->IsLogin = true;
        CloudSaveUtil::SetUid("7");
    }

private:
    // The server has to stay the last member. Its handler reaches the other three through this, so
    // they must exist before it starts and outlive it.
    std::mutex lock;
    std::deque<std::string> script;
    std::string calls;
    LoopbackServer server{[this](const LoopbackServer::Question& question) {
        const std::lock_guard guard(lock);
        // A question begins with its two-byte call number. Two calls in a row are noted as "148
        // 129", which lets a case check their order as well as their number.
        calls += (calls.empty() ? "" : " ") + std::to_string(NetPack(question.body).ReadUInt16());
        // The answer is copied out before the list drops it. Once the list is empty, a question
        // gets an empty body.
        const LoopbackServer::Answer answer{.body = script.empty() ? "" : script.front()};
        if (!script.empty()) script.pop_front();
        return answer;
    }};
};

// Settings that are still in memory are written first, or a change to them would escape the
// comparison. The result maps paths to contents, so a file that is added, lost or altered makes
// two results differ.
std::map<std::string, std::string> FilesOfTheDevice() {
    Preferences::Save();
    std::map<std::string, std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Files::Folder()))
        if (entry.is_regular_file()) files[entry.path()] = *Files::Read(entry.path());
    return files;
}

class Answers : public OnDevices {
protected:
    // A fresh login to a device that holds another account's progress.
    static void Fetch(Gateway& gateway, const std::vector<std::string>& answers) {
        // The logout clears away the login of the case before. The foreign cloudSaveId is set
        // after it, so that the logout can't touch it, and the script is in place before the fetch
        // asks its first question.
        Page()->OnLogout();
        Preferences::SetText("cloudSaveId", "somebody_else");
        gateway.Script(answers);
        gateway.LogIn();
        Page()->agent->FetchGameIfNotFetched();
    }
};

TEST_F(Answers, EachOfTheDeviceCheckHasItsMessageButtonAndNextCall) {
    Launch("phone", [] {
        PlayAWhile();
        std::string of_a_later_version = CloudSaveGameData::CreateNew()->ToJson();
        // Both names have 11 letters, so the JSON stays well formed and merely holds a name that
        // this build doesn't know. If the save lacked the old name, replace would throw and the
        // launch would fail.
        of_a_later_version.replace(of_a_later_version.find("Necromancer"), 11, "Lamplighter");
        const std::string ok = Coded(Err::Success), welcome = Say("account/login_success");
        // The reason may be an Err or a finished text, hence the auto parameter.
        const auto refused = [](auto why) { return FailureText("account/login_error", why); };
        const auto unfetched = [](auto why) { return FailureText("cloudsave_fetch_fail", why); };
        // The waits in the answers are seconds. 7199 is shown as 1 h, since whole hours are
        // counted, while 59 still gives 1 min. Of {0, 0, 59, 90000}, a bind limit shows the third
        // number and a bind maximum the fourth, 90000 being a little over a day. The odd -90061 is
        // a day, an hour, a minute and a second below zero: -1.01:01:01. A row that ends early
        // leaves uploads false.
        const struct {
            std::vector<std::string> answers;
            std::string calls, message;
            bool loads, stays_in, uploads = false;
        } cases[] = {
            {{ok, Save(CloudSaveGameData::CreateNew()->ToJson())}, "148 129", welcome, true, true, true},
            {{Coded(Err::Record_cannot_find)}, "148", welcome, true, true, true},
            {{ok, Save("")}, "148 129", welcome, false, true, true},
            {{ok, ok + "no gzip"}, "148 129", unfetched(Err::remoteCloudSaveDataBroke), false, true, true},
            {{ok, Save(of_a_later_version)}, "148 129", unfetched(Say("cloudsave/newer_version")), false, true},
            {{ok, Coded(Err::Version_not_match)}, "148 129", unfetched(Say("cloudsave/newer_version")), false, true},
            {{ok, Marked('\xFF')}, "148 129", unfetched(Err::Offline), false, false},
            {{Coded(Err::Record_mac_already_bind), Coded(Err::Operate_too_often, {7199})},
             "148 208",
             refused("This device belongs to another account. It can be freed in 1 h."),
             false,
             false},
            {{Coded(Err::Record_mac_already_bind), Coded(Err::Is_forbidden)},
             "148 208",
             refused(Err::Record_mac_already_bind),
             false,
             false},
            {{Coded(Err::Record_bind_limit), Coded(Err::Success, {0, 0, 59, 90000})},
             "148 207",
             refused("Too many new devices of late. Try again in 1 min."),
             false,
             false},
            {{Coded(Err::Record_bind_max), Coded(Err::Success, {0, 0, 59, 90000})},
             "148 207",
             refused("The account takes no more devices. Try again in 1 d."),
             false,
             false},
            {{Coded(Err::Record_bind_max), Coded(Err::Success, {0, 0, 0, -90061})},
             "148 207",
             refused(Say("cloudsave/odd_wait") + "-1.01:01:01"),
             false,
             false},
            {{Coded(Err::Record_bind_limit), Coded(Err::Unknow_error)}, "148 207", refused(Say("cloudsave/server_trouble")), false, false},
            {{Marked('\xFE')}, "148", refused(Err::Banned), false, false},
            {{"abc"}, "148", refused(Err::ConnectError), false, false},
        };
        Gateway gateway;
        for (const auto& each : cases) {
            SCOPED_TRACE(each.message);
            Fetch(gateway, each.answers);
            Settle();
            // This catches a question too many as well as one too few: after a plain "148" the
            // page must not ask for the save.
            EXPECT_EQ(gateway.Calls(), each.calls);
            EXPECT_EQ(Message(), each.message);
            EXPECT_EQ(Part("btn_load_root")->ActiveSelf(), each.loads);
            EXPECT_EQ(Part("btn_save_root")->ActiveSelf(), each.uploads);
            EXPECT_EQ(CloudSaveUtil::HasLogin() && !CloudSaveUtil::uid().empty(), each.stays_in);
            // The account window has to show exactly when the login is gone, hence NE.
            EXPECT_NE(Part("window_account")->ActiveSelf(), each.stays_in);
        }

        Fetch(gateway, {"\xFF\xFF\xFF\xFF"});  // which nobody hears
        // Settle would tell that the wait ends, but not when. The page must still be covered after
        // 14 seconds and free after 15.5.
        Application::Run(14);
        EXPECT_TRUE(Covered());
        Application::Run(1.5);
        EXPECT_FALSE(Covered());
        EXPECT_EQ(Message(), refused(Say("account/no_connection")));
    });
}

TEST_F(Answers, ADamagedSaveChangesNoByteOnTheDevice) {
    Launch("phone", [] {
        PlayAWhile();
        const std::string whole = CloudSaveGameData::CreateNew()->ToJson();
        std::vector<std::string> damaged = {
            Save("{}"), Save("null"), Save("[1]"), Save("no save"), Save(whole.substr(0, whole.size() / 2)), Save(whole).substr(0, 200)};
        // Six members, each once null and once a number, join the six saves above: 18 in all. The
        // last one lies a level deeper, which the JSON pointer reaches by its slash.
        for (const char* member : {"gameData", "itemData", "statisticData", "settingData", "taskData", "gameData/heroUnlock"})
            for (const Data& instead : {Data(), Data(5)}) {
                // Parsed afresh each time, so that a record has one damaged member and no more.
                Data record = JsonUtil::ParseData(whole);
                record[Data::json_pointer(std::string("/") + member)] = instead;
                damaged.push_back(Save(record.dump()));
            }
        Gateway gateway;
        // This first fetch leaves behind whatever a logout, a login and a fetch write by
        // themselves. Without it, the comparison below would blame those changes on the damaged
        // save.
        Fetch(gateway, {Coded(Err::Record_cannot_find)});
        Settle();
        const auto before = FilesOfTheDevice();
        for (const std::string& save : damaged) {
            SCOPED_TRACE(&save - damaged.data());
            Fetch(gateway, {Coded(Err::Success), save});
            Settle();
            EXPECT_EQ(Message(), FailureText("cloudsave_fetch_fail", Err::remoteCloudSaveDataBroke));
            EXPECT_FALSE(Part("btn_load_root")->ActiveSelf());
            // The button is hidden, so the test calls its action directly: even then no question
            // may come up and no file may change.
            Page()->LoadGame();
            EXPECT_EQ(Question(), "") << "no new game is offered";
            // Compared inside EXPECT_TRUE, because EXPECT_EQ would print the contents of the files
            // on a failure.
            EXPECT_TRUE(FilesOfTheDevice() == before);
        }
    });
}

// A server that carries an upload out, and is silent about it.
TEST_F(Answers, AnUploadThatNobodyAnsweredCountsOnceTheServerShowsIt) {
    Launch("phone", [] {
        std::string kept;
        std::mutex lock;
        LoopbackServer server([&](const LoopbackServer::Question& question) {
            const std::lock_guard guard(lock);
            NetPack request(question.body);
            const RpcEnum call = RpcEnum(request.ReadUInt16());
            // The reads must follow the order of the request: the call, four more bytes, then for
            // an upload five texts and the save with its length in front.
            request.ReadUInt32();
            if (call == RpcEnum::Rpc_save_upload_binary) {
                for (int text = 0; text < 5; ++text) request.ReadString();
                kept = request.ReadBuf(request.ReadUInt32());
                return LoopbackServer::Answer{.body = ""};
            }
            if (call != RpcEnum::Rpc_save_check_mac && call != RpcEnum::Rpc_save_download_binary) return LoopbackServer::Answer{.body = ""};
            // Until an upload has arrived, both the check and the download say that there is no
            // record. Afterwards both succeed, and the download adds the kept bytes.
            const Err code = kept.empty() ? Err::Record_cannot_find : Err::Success;
            return LoopbackServer::Answer{.body = Coded(code) + (call == RpcEnum::Rpc_save_download_binary ? kept : "")};
        });
        PlayAWhile();
        LoginApi::Inst()->CreateGatewayServer("127.0.0.1", std::uint16_t(server.Port()));
        LoginApi::Inst()->IsLogin = true;
        CloudSaveUtil::SetUid("7");
        Page()->agent->FetchAnew();
        Settle();
        Page()->agent->SaveGame();
        TopDialog()->OnClickConfirm();
        // Longer than the page waits for an answer. The upload then counts as unanswered and
        // cloudSaveId stays empty, although the server has kept the save.
        Application::Run(15.5);
        EXPECT_EQ(Message(), Say("cloudsave/no_answer"));
        EXPECT_EQ(Preferences::GetText("cloudSaveId"), "");
        // The second fetch finds the very save that was sent, and now the page reports success and
        // notes its id.
        Page()->agent->FetchAnew();
        Settle();
        EXPECT_EQ(Message(), Say("cloudsave_save_success"));
        EXPECT_EQ(Preferences::GetText("cloudSaveId"), CloudSaveUtil::GetSaveId());
    });
}

TEST_F(Answers, AStoresUserTriesThreeServersAtMost) {
    const auto play = [] {
        std::atomic<int> logins = 0;
        LoopbackServer server([&](const LoopbackServer::Question& question) {
            // Other calls may reach the same server, so just those with code 32 are counted.
            logins += NetPack(question.body).OpCode() == 32;
            return LoopbackServer::Answer{.body = Coded(Err::ConnectError)};
        });
        BuildSettings::Set("login_host_south", "127.0.0.1");
        BuildSettings::Set("login_port", server.Port());
        LoginApi::Inst()->ChangeNetState(LoginApi::NetState::OutNet);
        for (int spare = 0; spare < 9; ++spare)  // all the same one, by other names
            IPManager::instance().iPStates().push_back(
                {"127.0.0." + std::string(spare + 1, '0') + "1", server.Port(), Time::Clock() * 10'000, 1});
        SdkManager::Instance()->setUid("tester");
        CloudSaveUtil::AddChannelUidData("tester", true);
        Title()->OnClick_CloudSave();
        Settle();
        EXPECT_EQ(logins, 3);
        EXPECT_FALSE(LoginApi::IsLogining);
        EXPECT_EQ(Message(), FailureText("account/login_error", Say("account/no_connection")));
    };
    Launch("phone", play, "overseas");
}

}  // namespace
