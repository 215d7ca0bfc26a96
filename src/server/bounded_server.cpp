/*
 * Serves HTTP with one thread for all sockets and a pool for the work. Run polls the sockets,
 * gathers each request until it is whole, and gives it to the pool, where the library handles it
 * in memory. The answer returns through the answers map, and the wake descriptor rouses Run to
 * send it. A connection thus goes from reading to answering to sending, carries one request and is
 * closed. Only the thread in Run touches connections; answers is shared and needs its lock.
 */
#include "server/bounded_server.h"

#include <netdb.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace server {

namespace {

constexpr int threads = 64;  // most of them wait: for their turn at the database, or for a processor to hash a password
constexpr std::size_t longest_head = 16 << 10;
constexpr std::chrono::seconds grace{10};    // after these, a connection must keep up the least rate
constexpr std::size_t least_rate = 8 << 10;  // bytes a second
// Beyond these, whoever has taken longest makes room. A process needs some descriptors for its files, too.
const std::size_t most_connections = std::size_t(std::min(900L, sysconf(_SC_OPEN_MAX) * 7 / 8));
constexpr std::size_t most_bytes = 256 << 20;

// A request that has come whole, and the answer to it. Each version of the library asks for some of these.
class MemoryStream : public httplib::Stream {
public:
    // The stream only looks at the request, which must outlive it.
    explicit MemoryStream(std::string_view request) : left(request) {}
    std::string answer;

    ssize_t read(char* bytes, std::size_t size) {
        const std::size_t count = left.copy(bytes, size);
        left.remove_prefix(count);
        return ssize_t(count);
    }
    ssize_t write(const char* bytes, std::size_t size) {
        answer.append(bytes, size);
        return ssize_t(size);
    }
    bool is_readable() const { return !left.empty(); }
    bool wait_readable() const { return !left.empty(); }
    bool is_writable() const { return true; }
    bool wait_writable() const { return true; }
    void get_remote_ip_and_port(std::string&, int&) const {}
    void get_local_ip_and_port(std::string&, int&) const {}
    socket_t socket() const { return 0; }
    time_t duration() const { return 0; }

private:
    std::string_view left;
};

// Of the whole request; 0 while its head hasn't ended, or if that is too long.
std::size_t LengthOf(const std::string& request) {
    const std::string_view start = std::string_view(request).substr(0, longest_head);
    const std::string_view head = start.substr(0, start.find("\r\n\r\n"));
    // No blank line was found, so start was taken whole. Either more has to come or the head is
    // longer than the limit.
    if (head.size() == start.size()) return 0;
    // The line break in front makes the match begin at the start of a line, so a field whose name
    // merely ends in these words isn't taken. The name is in small letters because only the
    // request's side is lowered.
    constexpr std::string_view name = "\r\ncontent-length:";
    const auto same = [](unsigned char one, char other) { return std::tolower(one) == other; };
    const auto field = std::search(head.begin(), head.end(), name.begin(), name.end(), same);
    const std::size_t body = field == head.end() ? 0 : std::strtoul(field + name.size(), nullptr, 10);
    // The 4 is the blank line's "\r\n\r\n": a head of 100 bytes with a content length of 20 makes
    // 124.
    return head.size() + 4 + body;
}

int Listen(const Address& address) {
    std::string host = address.host;
    // An IPv6 host is written in brackets, but getaddrinfo wants it bare: "[::1]" becomes "::1".
    if (host.starts_with('[')) host = host.substr(1, host.size() - 2);
    addrinfo wanted{};
    wanted.ai_flags = AI_PASSIVE | AI_NUMERICSERV, wanted.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    bool listens = false;
    int listener = -1;
    if (getaddrinfo(host.c_str(), std::to_string(address.port).c_str(), &wanted, &found) == 0) {
        const int yes = 1;
        // The listener must not block, because Accept goes on until accept4 has nobody left to
        // give.
        listener = socket(found->ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
        // Without this, a restart could fail for a while because of old connections that the
        // system still remembers.
        setsockopt(listener, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        listens = bind(listener, found->ai_addr, found->ai_addrlen) == 0 && listen(listener, SOMAXCONN) == 0;
        freeaddrinfo(found);
    }
    if (listens) return listener;
    close(listener);
    throw std::runtime_error("nobody can listen on " + address.Text() + ": is another server running?");
}

}  // namespace

BoundedServer::BoundedServer(const Address& address)
    : listener(Listen(address)), wake(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)), pool(threads) {}

BoundedServer::~BoundedServer() {
    // The pool ends first, since its threads still write to answers and to wake.
    pool.shutdown();
    close(listener);
    close(wake);
}

int BoundedServer::Port() const {
    sockaddr_storage bound{};
    socklen_t size = sizeof bound;
    // This asks the system for the port, so it is also right when the address said 0 and the
    // system chose one.
    getsockname(listener, reinterpret_cast<sockaddr*>(&bound), &size);
    // The port stands at the same place in both families' addresses.
    return ntohs(reinterpret_cast<const sockaddr_in&>(bound).sin_port);
}

void BoundedServer::Run(int told_to_end) {
    // Once told to end, the listener is -1, and the loop goes on only for the answers still owed.
    while (listener >= 0 || OwesAnswers()) {
        // A number below 0 is passed over.
        std::vector<pollfd> watched{{listener, POLLIN, 0}, {wake, POLLIN, 0}, {listener < 0 ? -1 : told_to_end, POLLIN, 0}};
        // Connections being answered are left out: there is nothing to do for them yet, and poll
        // reports a hang-up even where no event is asked for, which would keep the loop spinning.
        for (const auto& [socket, connection] : connections)
            if (connection.step != Connection::Step::answering)
                watched.push_back({socket, short(connection.step == Connection::Step::reading ? POLLIN : POLLOUT), 0});
        // It waits a second at most, so that slow connections are noticed even when no socket
        // stirs.
        poll(watched.data(), watched.size(), 1000);

        // The sockets come before Accept, because a descriptor closed here can be given to a new
        // connection at once, and an old event would then be taken for the new one's.
        for (std::size_t i = 3; i < watched.size(); ++i) {
            if (!watched[i].revents) continue;
            const Place place = connections.find(watched[i].fd);
            const bool reading = place->second.step == Connection::Step::reading;
            if (!(reading ? Read(place->first, place->second) : Send(place->first, place->second))) HangUp(place);
        }
        if (watched[1].revents) TakeAnswers();
        if (watched[0].revents) Accept();
        if (watched[2].revents) TakeNoMore();
        HangUpOnTheSlow();
    }
}

void BoundedServer::Accept() {
    for (int socket; (socket = accept4(listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC)) >= 0;) connections[socket] = {};
}

void BoundedServer::TakeNoMore() {
    close(std::exchange(listener, -1));
    for (Place place = connections.begin(); place != connections.end();) {
        // HangUp erases the entry, so the next one must be found first. Those still reading have
        // sent no whole request and are owed nothing.
        const Place next = std::next(place);
        if (place->second.step == Connection::Step::reading) HangUp(place);
        place = next;
    }
}

// Whoever is slow to take one may lose it.
bool BoundedServer::OwesAnswers() const {
    return std::ranges::any_of(connections, [](const auto& each) {
        const Connection& connection = each.second;
        return connection.step == Connection::Step::answering || Clock::now() < connection.since + grace;
    });
}

bool BoundedServer::Read(int socket, Connection& connection) {
    char bytes[64 << 10];
    const ssize_t count = recv(socket, bytes, sizeof bytes, 0);
    // Zero means that the other end has closed. Of the errors, only EAGAIN keeps the connection,
    // as it just means that nothing is there now.
    if (count <= 0) return count < 0 && errno == EAGAIN;
    connection.bytes.append(bytes, std::size_t(count));
    if (connection.length == 0) connection.length = LengthOf(connection.bytes);
    if (connection.length == 0) return connection.bytes.size() < longest_head;
    // Such a request goes to the pool with what has come so far, instead of being gathered to its
    // end.
    const bool too_long = connection.length > payload_max_length_ + longest_head;  // which the library says by the head alone
    if (connection.bytes.size() < connection.length && !too_long) return true;

    connection.step = Connection::Step::answering;
    // The socket's number can stand for the client while the pool works, because a connection in
    // this step is never hung up and its number can't be given to another.
    pool.enqueue([this, socket, request = std::exchange(connection.bytes, {})] {
        std::string answer = Answer(request);
        const std::lock_guard mine(answers_lock);
        answers[socket] = std::move(answer);
        eventfd_write(wake, 1);
    });
    return true;
}

std::string BoundedServer::Answer(const std::string& request) {
    MemoryStream stream(request);
    bool closed = false;
    // Later versions of the library want to know the addresses at both ends, too.
    const auto process = [&](auto& server) {
        // The server is a template parameter so that a call which this version lacks makes the
        // condition false instead of an error. The true asks the library to close after this one
        // request.
        if constexpr (requires { server.process_request(stream, true, closed, nullptr); })
            server.process_request(stream, true, closed, nullptr);
        else
            server.process_request(stream, "", 0, "", 0, true, closed, nullptr);
    };
    process(*this);
    return std::move(stream.answer);
}

void BoundedServer::TakeAnswers() {
    eventfd_t count;
    // This sets the count to 0 and must come before the answers are taken. One that arrives in
    // between is taken now and costs an idle turn; the other way round, its wake-up could be lost.
    eventfd_read(wake, &count);
    const std::lock_guard mine(answers_lock);
    for (auto& [socket, answer] : answers) connections[socket] = {.step = Connection::Step::sending, .bytes = std::move(answer)};
    answers.clear();
}

bool BoundedServer::Send(int socket, Connection& connection) {
    // MSG_NOSIGNAL makes a closed connection an error here, where a signal would end the process.
    const ssize_t count = send(socket, connection.bytes.data() + connection.sent, connection.bytes.size() - connection.sent, MSG_NOSIGNAL);
    if (count < 0) return errno == EAGAIN;
    connection.sent += std::size_t(count);
    // False also means that all is sent, and Run then hangs up: this is the usual end of a
    // connection.
    return connection.sent < connection.bytes.size();
}

void BoundedServer::HangUp(Place connection) {
    shutdown(connection->first, SHUT_RDWR);
    close(connection->first);
    connections.erase(connection);
}

void BoundedServer::HangUpOnTheSlow() {
    const Clock::time_point now = Clock::now();
    std::size_t bytes = 0;
    for (Place place = connections.begin(); place != connections.end();) {
        // The names are bound by place, so they must follow the order of Connection's fields.
        const auto& [step, since, held, length, sent] = place->second;
        const std::size_t moved = step == Connection::Step::reading ? held.size() : sent;
        // Bytes moved buy time: 80 KiB at 8 KiB a second add ten seconds to the ten of grace, so
        // such a connection is slow after twenty.
        const bool slow = step != Connection::Step::answering && now > since + grace + std::chrono::seconds(moved / least_rate);
        bytes += held.size();
        const Place next = std::next(place);
        if (slow) HangUp(place);
        place = next;
    }
    while (connections.size() > most_connections || bytes > most_bytes) {
        const Place oldest = std::ranges::min_element(connections, {}, [](const auto& one) {
            // Those being answered rank as the youngest, so one comes up only when no other is
            // left, and then the loop gives up.
            return one.second.step == Connection::Step::answering ? Clock::time_point::max() : one.second.since;
        });
        if (oldest->second.step == Connection::Step::answering) break;
        bytes -= oldest->second.bytes.size();
        HangUp(oldest);
    }
}

}  // namespace server
