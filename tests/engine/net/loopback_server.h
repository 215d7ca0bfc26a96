// A web server on 127.0.0.1 that answers whatever a test wants:
//
//     LoopbackServer server([](const auto& asked) { return LoopbackServer::Answer{200, "hello " + asked.path}; });
//     SendNow({.url = server.Url("/you")});
#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// Listens on a port the system picks and answers each connection on a thread of its own. The door
// thread accepts guests; a guest's thread reads one request, notes it in asked, calls the handler,
// waits out the delay, sends the answer and hangs up. Tests get a copy of asked made under the
// lock, as questions may still be coming in. Destruction sets closing, which the polling and
// waiting loops look at, and joins the threads, so a handler has to return before the server can
// go away.
class LoopbackServer {
public:
    struct Question {
        std::string method, path;                    // with what follows "?"
        std::map<std::string, std::string> headers;  // names in lower case
        std::string body;
    };
    struct Answer {
        int status = 200;
        std::string body = {};
        std::map<std::string, std::string> headers = {};
        double delay = 0;         // seconds until it comes
        std::size_t cut = ~0ull;  // hangs up after so many bytes of the body
    };
    using Handler = std::function<Answer(const Question&)>;  // called on threads of the server's

    explicit LoopbackServer(Handler handler) : handler(std::move(handler)), listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (bind(listener, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(listener, 64) != 0)
            throw std::runtime_error("no port");
        // The address went in with port 0, which lets the system choose a free one; only now can
        // it be read back. The door thread starts after that, when the members it uses are ready.
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        door = std::thread([this] { Listen(); });
    }
    ~LoopbackServer() {
        closing = true;
        // The door goes first, because Listen adds to guests; once it has ended, the loop below
        // can walk the vector without a lock.
        door.join();
        for (auto& guest : guests) guest.join();
        close(listener);
    }

    int Port() const { return port; }
    std::string Url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port) + path; }
    std::vector<Question> Asked() const {  // so far
        const std::lock_guard hold(lock);
        return asked;
    }

private:
    // Waits in turns of 20 ms, so that a thread without data notices closing instead of blocking
    // in recv or accept4.
    bool Readable(int socket) const {  // false when the server closes
        for (pollfd one{socket, POLLIN, 0}; !closing;)
            if (poll(&one, 1, 20) > 0) return true;
        return false;
    }

    void Listen() {
        while (Readable(listener)) {
            const int guest = accept4(listener, nullptr, nullptr, SOCK_CLOEXEC);
            if (guest >= 0) guests.emplace_back([this, guest] { Serve(guest), close(guest); });
        }
    }

    void Serve(int guest) {
        std::string text;
        auto more = [&] {
            char bytes[65536];
            const ssize_t got = Readable(guest) ? recv(guest, bytes, sizeof bytes, 0) : 0;
            if (got > 0) text.append(bytes, got);
            return got > 0;
        };
        std::size_t head;
        while ((head = text.find("\r\n\r\n")) == std::string::npos)
            if (!more()) return;

        Question q;
        q.method = text.substr(0, text.find(' '));
        q.path = text.substr(q.method.size() + 1, text.find(' ', q.method.size() + 1) - q.method.size() - 1);
        // Starts behind the request line and stops at head + 2, just behind the line break of the
        // last header, so the blank line isn't taken for one.
        for (std::size_t at = text.find("\r\n") + 2; at < head + 2;) {
            const std::size_t end = text.find("\r\n", at), colon = text.find(':', at);
            std::string name = text.substr(at, colon - at);
            std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
            q.headers[name] = text.substr(colon + 1, end - colon - 1).erase(0, text[colon + 1] == ' ');
            at = end + 2;
        }
        const std::size_t size = q.headers.count("content-length") ? std::stoull(q.headers["content-length"]) : 0;
        while (text.size() < head + 4 + size)
            if (!more()) return;
        q.body = text.substr(head + 4, size);
        {
            const std::lock_guard hold(lock);
            asked.push_back(q);
        }

        // Called without the lock and possibly for several guests at a time, so a handler has to
        // guard what it shares.
        const Answer answer = handler(q);
        const auto due = std::chrono::steady_clock::now() + std::chrono::duration<double>(answer.delay);
        while (std::chrono::steady_clock::now() < due && !closing) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        std::string out = "HTTP/1.1 " + std::to_string(answer.status) + " So\r\nConnection: close\r\n";
        for (auto& [name, value] : answer.headers) out += name + ": " + value + "\r\n";
        out += "Content-Length: " + std::to_string(answer.body.size()) + "\r\n\r\n";
        // The length sent above is that of the whole body even when cut shortens it, so a client
        // can tell that bytes are missing.
        if (q.method != "HEAD") out += answer.body.substr(0, answer.cut);
        for (std::size_t sent = 0; sent < out.size();) {
            const ssize_t done = send(guest, out.data() + sent, out.size() - sent, MSG_NOSIGNAL);
            if (done <= 0) return;
            sent += done;
        }
        shutdown(guest, SHUT_WR);
    }

    const Handler handler;
    const int listener;
    int port = 0;
    std::atomic<bool> closing = false;
    mutable std::mutex lock;
    std::vector<Question> asked;
    std::vector<std::thread> guests;
    std::thread door;
};
