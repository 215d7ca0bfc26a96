// The real duskward-server, as a process of its own on a free loopback port, with a fresh folder. While it lives, the game is pointed
// at it as by --server; make it before anything asks for LoginApi. It may take its time: no call gives up on a busy machine.
//
//     RealServer server({"--limits"});
//     LoginApi::Inst()->RegAccount("ada@example.org", "secret-1", ...);
//     ASSERT_TRUE(Eventually([&] { return answered; }));
#pragma once

#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <thread>

#include "engine/net/threads.h"
#include "game/account/http_client.h"
#include "game/foundation/content/build_settings.h"
#include "game/game.h"
#include "protocol/rsa_util.h"
#include "scratch.h"

// Plays frames until something has happened; false after five minutes of real time. The game's clock keeps behind the real one, so that
// none of its time-outs overtakes a slow server.
inline bool Eventually(const std::function<bool()>& happened) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(5);
    while (!happened()) {
        if (std::chrono::steady_clock::now() > end) return false;
        World::Frame(.004);
        std::this_thread::sleep_for(std::chrono::milliseconds(4));
    }
    return true;
}

class RealServer {
public:
    explicit RealServer(std::vector<std::string> options = {}) {
        folder = NewFolder("duskward-server");
        SetPatience(100);
        Start(std::move(options));
    }
    RealServer(const RealServer&) = delete;
    ~RealServer() {
        Kill();
        SetPatience(1);
        BuildSettings::LayOver("");
        HttpClient::ForgetCookies();
        std::filesystem::remove_all(folder);
    }

    // Again after Kill: with all that it had kept, on another port.
    void Start(std::vector<std::string> options = {}) {
        Files::Remove(ClientFile());
        options.insert(options.begin(), {Application::PackedFolder() + "/../duskward-server", folder, "--listen", "127.0.0.1:0"});
        Launch(options);
        // It writes that file when it listens.
        for (const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(5); !BuildSettings::LayOver(ClientFile());) {
            const bool ended = waitpid(process, nullptr, WNOHANG) != 0;
            if (ended) process = 0;
            if (ended || std::chrono::steady_clock::now() > end) throw std::runtime_error("the server doesn't start: " + Log());
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        port = BuildSettings::Number("login_port");
    }
    int End(int signal) {  // answers its exit code; 128 and more: by the signal
        int status = 0;
        if (process > 0 && kill(process, signal) == 0) waitpid(process, &status, 0);
        process = 0;
        return WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
    }
    void Kill() { End(SIGKILL); }  // without warning

    const std::string& Folder() const { return folder; }
    std::string ClientFile() const { return folder + "/client.json"; }  // for a game in another process
    int Port() const { return port; }
    std::string Url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port) + path; }
    std::string Log() const { return Files::Read(folder + "/log.txt").value_or(""); }

    // Takes a letter to this address out of the outbox, and answers its link. Empty if there is none.
    std::string TakeLink(const std::string& address) const {
        for (const std::string& name : Files::List(folder + "/outbox")) {
            const std::string file = folder + "/outbox/" + name, letter = Files::Read(file).value_or("");
            if (!letter.starts_with("To: " + address + "\n")) continue;
            Files::Remove(file);
            const std::size_t link = letter.find("http://");
            return letter.substr(link, letter.find('\n', link) - link);
        }
        return "";
    }

    // Types a password on the link's page, and for a new address the one until now, and answers the status.
    int Fulfil(const std::string& link, const std::string& password = {}, const std::string& old_address = {}) const {
        const std::string cipher = RSAUtil::RSAEncrypt(password, SendNow({.url = Url("/public_key")}).body);
        return SendNow({.method = "POST",
                        .url = link,
                        .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                        .body = "address=" + UrlEncode(old_address) + "&password=" + UrlEncode(cipher)})
            .status;
    }

private:
    void Launch(std::vector<std::string>& command) {
        std::vector<char*> words;
        for (std::string& word : command) words.push_back(word.data());
        words.push_back(nullptr);
        const int log = open((folder + "/log.txt").c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
        if ((process = fork()) == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);  // a test that crashes leaves no server behind
            std::signal(SIGHUP, SIG_DFL);      // the server heeds nohup, under which the tests may run
            dup2(log, STDOUT_FILENO);
            dup2(log, STDERR_FILENO);
            execv(words[0], words.data());
            _exit(127);
        }
        close(log);
    }

    std::string folder;
    pid_t process = 0;
    int port = 0;
};
