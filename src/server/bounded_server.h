#pragma once

#include <httplib.h>

#include <chrono>
#include <map>
#include <mutex>

#include "server/folder.h"

namespace server {

// An HTTP server that takes one request a connection. One thread reads all requests and sends all answers; another one is lent only to a
// request that has come whole. So whoever is silent, slow or without end costs the others nothing, and is hung up on.
class BoundedServer : public httplib::Server {
public:
    explicit BoundedServer(const Address& listen);  // port 0: any that is free. Raises an error if it can't listen there.
    ~BoundedServer() override;
    int Port() const;
    void Run(int told_to_end);  // once there is something to read, it gives the answers that it owes, and returns

private:
    using Clock = std::chrono::steady_clock;
    struct Connection {
        enum class Step { reading, answering, sending } step = Step::reading;
        Clock::time_point since = Clock::now();  // it reads, or sends
        std::string bytes;                       // of the request, or of the answer
        std::size_t length = 0;                  // of the whole request, once its head is there
        std::size_t sent = 0;
    };
    using Place = std::map<int, Connection>::iterator;  // by socket

    void Accept();
    void TakeNoMore();
    bool OwesAnswers() const;
    bool Read(int socket, Connection& connection);  // these two: false once there is nothing more to do
    bool Send(int socket, Connection& connection);
    void TakeAnswers();
    void HangUp(Place connection);
    void HangUpOnTheSlow();
    std::string Answer(const std::string& request);

    int listener = -1, wake = -1;
    std::map<int, Connection> connections;
    std::mutex answers_lock;
    std::map<int, std::string> answers;  // that are to be sent
    httplib::ThreadPool pool;
};

}  // namespace server
