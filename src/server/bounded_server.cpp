#include "server/bounded_server.h"

namespace server {

namespace {

using Clock = std::chrono::steady_clock;

constexpr std::size_t longest_head = 16 << 10;
constexpr std::chrono::seconds grace{10};    // after these, a request must keep up the least rate
constexpr std::size_t least_rate = 8 << 10;  // bytes a second

class BoundedStream : public httplib::Stream {
public:
    explicit BoundedStream(Stream& line) : line(line) {}
    bool in_head = true;

    ssize_t read(char* bytes, std::size_t size) override {
        if (in_head && taken >= longest_head) return -1;
        if (Clock::now() > began + grace + std::chrono::seconds(taken / least_rate)) return -1;
        const ssize_t count = line.read(bytes, size);
        if (count > 0) taken += count;
        return count;
    }

    ssize_t write(const char* bytes, std::size_t size) override { return line.write(bytes, size); }
    bool is_readable() const override { return line.is_readable(); }
    bool is_writable() const override { return line.is_writable(); }
    void get_remote_ip_and_port(std::string& ip, int& port) const override { line.get_remote_ip_and_port(ip, port); }
    void get_local_ip_and_port(std::string& ip, int& port) const override { line.get_local_ip_and_port(ip, port); }
    socket_t socket() const override { return line.socket(); }

private:
    Stream& line;
    const Clock::time_point began = Clock::now();
    std::size_t taken = 0;
};

}  // namespace

bool BoundedServer::process_and_close_socket(socket_t socket) {
    const auto answer = [this](httplib::Stream& line) {
        BoundedStream bounded(line);
        bool closed = false;
        return process_request(bounded, true, closed, [&](httplib::Request&) { bounded.in_head = false; });
    };
    const bool answered = httplib::detail::process_client_socket(socket, read_timeout_sec_, read_timeout_usec_, write_timeout_sec_,
                                                                 write_timeout_usec_, answer);
    shutdown(socket, SHUT_RDWR);
    close(socket);
    return answered;
}

}  // namespace server
