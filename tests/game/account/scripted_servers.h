// A game whose servers say what the test tells them to.
#pragma once

#include <deque>
#include <nlohmann/json.hpp>

#include "../../engine/net/loopback_server.h"
#include "../open_game.h"
#include "../real_server.h"
#include "game/account/login_api.h"
#include "game/account/server_addresses.h"
#include "game/cloud/cloud_save_util.h"
#include "game/sdk/sdk_config.h"
#include "game/sdk/sdk_manager.h"
#include "protocol/rsa_util.h"

// A fresh launch on a fresh device, with nothing in its world but the channel's agent.
inline void OpenAccountLayer(const std::string& build = "common") {
    OpenGame(true);
    Preferences::RemoveAll();
    SdkConfigManager_RunTime::UseBuild(build);
    SdkManager::CreateAgent();
    // These marks, the spare address flag, the region and the cookies outlive a single test, so
    // each is put back by hand; otherwise one test's choice of server would leak into the next.
    LoginApi::ClearBusyMarks();
    LoginApi::IsUseSpareLoginIP = false;
    NetRegion::region = NetRegion::emServerRegion::None;
    HttpClient::ForgetCookies();
}

// The body is the 16-bit code followed by whatever the callback appends. Without a callback the
// reply is the code alone.
inline LoopbackServer::Answer Coded(Err code, const HttpClient::ParseParam& fields = {}) {
    NetPack reply;
    reply.WriteUInt16(std::uint16_t(code));
    if (fields) fields(reply);
    return {.body = reply.Bytes()};
}

class ScriptedServers : public testing::Test {
protected:
    using Answer = LoopbackServer::Answer;
    using Question = LoopbackServer::Question;

    void SetUp() override { Launch(); }
    void TearDown() override { BuildSettings::LayOver(""); }

    // May be called again in mid-test to relaunch with another build or other settings. The update
    // comes last, so the fixture's hosts, port and key win over the same names in the caller's
    // settings. Both hosts lead to this one server but differ as text.
    void Launch(const std::string& build = "common", Data settings = Data::object()) {
        OpenAccountLayer(build);
        settings.update({{"login_host_south", "127.0.0.1"},
                         {"login_host_north", "localhost"},
                         {"login_port", server.Port()},
                         {"login_public_key", keys.public_key},
                         {"sign_salt", "thirteen-long"}});
        Files::Write(Files::Folder() + "/client.json", settings.dump());
        BuildSettings::LayOver(Files::Folder() + "/client.json");
        api = LoginApi::Inst();
        Script({});
    }
    // One for each request from now on, in their order. When they run out, the server hangs up.
    void Script(std::vector<Answer> answers) {
        const std::lock_guard guard(lock);
        script.assign(answers.begin(), answers.end());
        asked.clear();
    }
    // Hands out a copy made under the lock, so a test can walk through it while the server goes on
    // recording.
    std::vector<Question> Asked() {
        const std::lock_guard guard(lock);
        return asked;
    }
    std::string Calls() {  // "32 109/160": a relay, and what it carries
        std::string calls;
        for (const Question& question : Asked()) {
            NetPack request(question.body);
            calls += (calls.empty() ? "" : " ") + std::to_string(request.OpCode());
            if (request.OpCode() == 109 || request.OpCode() == 116) calls += "/" + std::to_string(request.ReadUInt16());
        }
        return calls;
    }
    // The address and port name this same server, so a client that follows them draws its next
    // answers from the same script.
    Answer LoggedIn() {
        return Coded(Err::Success, [this](NetPack& reply) {
            reply.WriteUInt32(7);
            reply.WriteString("127.0.0.1");
            reply.WriteUInt16(std::uint16_t(server.Port()));
            reply.WriteUInt32(0xC0FFEE);
            reply.WriteBool(true);
        });
    }

    const RSAUtil::KeyPair keys = RSAUtil::MakeKeys();
    Ref<LoginApi> api;

private:
    std::mutex lock;
    std::deque<Answer> script;
    std::vector<Question> asked;

protected:
    // Declared last because its handler uses the lock, the script and the record: members are
    // built in order and destroyed in reverse, so these exist for as long as the server does.
    LoopbackServer server{[this](const Question& question) {
        const std::lock_guard guard(lock);
        // Recorded before the script is looked at, so a request that gets no answer still shows up
        // in Asked.
        asked.push_back(question);
        if (script.empty()) return Answer{.body = "cut", .cut = 0};
        const Answer next = script.front();
        script.pop_front();
        return next;
    }};
};
