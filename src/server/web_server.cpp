#include "server/web_server.h"

#include "server/bounded_server.h"

namespace server {

namespace {

using httplib::Request, httplib::Response;

constexpr std::size_t longest_request = 2 * Saves::most_bytes;  // a save that is somewhat too large is still told so
constexpr int threads = 64;
const std::string cookie_name = "session=", binary = "application/octet-stream", html = "text/html; charset=utf-8";

std::string CookieOf(const Request& request) {
    const std::string cookies = request.get_header_value("Cookie");
    const std::size_t name = cookies.find(cookie_name);
    if (name == cookies.npos) return "";
    const std::size_t value = name + cookie_name.size();
    return cookies.substr(value, cookies.find(';', value) - value);
}

// The log holds numbers only: nothing that a request brings is ever written to it.
void LogCall(const Service::Answer& answer) {
    using enum RpcEnum;
    NetPack reply(answer.packet.substr(0, NetPack::HEADER_SIZE + 2));
    const bool has_code = answer.call != Rpc_get_meta && answer.call != Rpc_timestamp && answer.call != Rpc_file_update_list &&
                          answer.call != Rpc_login_bulletin;
    const std::string outcome = reply.Type() == NetPack::TYPE_OFFLINE ? "no login"
                                : has_code                            ? "code " + std::to_string(reply.ReadUInt16())
                                                                      : "answered";
    std::printf("call %d: %s\n", int(answer.call), outcome.c_str());
}

void AnswerPacket(Service& service, const Request& request, Response& response) {
    const Service::Answer answer = service.Call(request.body, CookieOf(request));
    LogCall(answer);
    if (!answer.cookie.empty())
        response.set_header("Set-Cookie",
                            cookie_name + answer.cookie + "; Max-Age=" + std::to_string(Accounts::session_life) + "; HttpOnly");
    response.set_content(answer.packet, binary);
}

void AnswerCode(Response& response, Err code) { response.set_content(Reply(code).Body(), binary); }

void AnswerFile(const Service& service, const std::string& name, const std::string& type, Response& response) {
    if (const std::optional<std::string> bytes = service.files().Read(name))
        response.set_content(*bytes, type);
    else
        response.status = 404;
}

void AnswerGet(Service& service, const Request& request, Response& response) {
    const auto asked = [&](const char* name) { return request.get_param_value(name); };
    const std::string& path = request.path;
    constexpr std::string_view files = "/patch/";
    if (path == "/timestamp")
        response.set_content(std::to_string(service.settings().clock()), "text/plain");
    else if (path == "/verify_email")
        AnswerCode(response, service.AskConfirmation(asked("email")));
    else if (path == "/ask_reset_password")
        AnswerCode(response, service.AskNewPassword(asked("name"), asked("passwd")));
    else if (path == "/client_debug_log")
        response.set_content(std::string(1, service.ShowsLog(asked("mac"))), binary);
    else if (path == "/confirm") {
        // A mail program that only looks whether the link is there must not use it up.
        const bool done = request.method == "GET" && service.OpenLink(asked("key"));
        AnswerFile(service, done ? "pages/link_opened.html" : "pages/link_dead.html", html, response);
        response.status = done ? 200 : 410;
    } else if (path.starts_with(files))
        AnswerFile(service, path.substr(files.size()), binary, response);
    else if (path == "/style.css")
        AnswerFile(service, "pages/style.css", "text/css", response);
    else
        AnswerFile(service, "pages" + path + (path.ends_with('/') ? "" : "/") + "index.html", html, response);
}

// The library's limit holds only for a body that says how long it is, and isn't packed.
bool HasBounds(const Request& request) {
    if (request.has_header("Transfer-Encoding") || request.has_header("Content-Encoding") || request.ranges.size() > 1) return false;
    return request.method == "POST" ? request.has_header("Content-Length") : request.method == "GET" || request.method == "HEAD";
}

}  // namespace

WebServer::WebServer(const Address& listen) : http(std::make_unique<BoundedServer>()) {
    // The library's own options would let a second server share the port unnoticed.
    const auto listener = std::make_shared<socket_t>();
    http->set_socket_options([listener](socket_t socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        *listener = socket;
    });
    port = listen.port == 0 ? http->bind_to_any_port(listen.host) : http->bind_to_port(listen.host, listen.port) ? listen.port : -1;
    if (port < 0) throw std::runtime_error("nobody can listen on " + listen.Text() + ": is another server running?");
    ::listen(*listener, SOMAXCONN);  // it lets only five wait, and a game asks more than that at its start
}

WebServer::~WebServer() = default;

void WebServer::Serve(Service& service) {
    using Handling = httplib::Server::HandlerResponse;
    http->new_task_queue = [] { return new httplib::ThreadPool(threads); };
    http->set_tcp_nodelay(true);
    http->set_payload_max_length(longest_request);
    http->set_exception_handler([](const Request&, Response& response, std::exception_ptr) { response.status = 500; });
    http->set_pre_routing_handler([&](const Request& request, Response& response) {
        if (!HasBounds(request))
            response.status = 400;
        else if (request.method == "POST")
            return Handling::Unhandled;  // its body is still to be read
        else
            AnswerGet(service, request, response);
        return Handling::Handled;
    });
    http->Post("/(client|player)_rpc", [&](const Request& request, Response& response) { AnswerPacket(service, request, response); });
    if (!http->listen_after_bind()) throw std::runtime_error("the server has stopped listening");
}

}  // namespace server
