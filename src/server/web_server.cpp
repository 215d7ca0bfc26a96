/*
 * Turns HTTP requests into calls on a Service, and what these return into responses. A request
 * first meets the pre-routing handler, which refuses one whose size isn't bounded and answers GET
 * and HEAD on the spot. A POST goes on to have its body read and then reaches one of two routes,
 * for packets or for a link's form. Nothing is kept here between requests: the Service holds the
 * state, and a cookie carries the session. Serve has to set the limit and the handlers before Run,
 * which doesn't return until it is told to end.
 */
#include "server/web_server.h"

#include "server/bounded_server.h"

namespace server {

namespace {

using httplib::Request, httplib::Response;

constexpr std::size_t longest_request = 2 * Saves::most_bytes;  // a save that is somewhat too large is still told so
const std::string cookie_name = "session=", binary = "application/octet-stream", html = "text/html; charset=utf-8";

// With "a=1; session=xyz" the name is found at 5 and the value begins at 13. When no ';' follows,
// find gives npos, the length becomes huge, and substr cuts it to the rest of the text. Without a
// cookie the result is empty.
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
    // The header and the two bytes after it are all that is read below, so a long answer isn't
    // copied whole.
    NetPack reply(answer.packet.substr(0, NetPack::HEADER_SIZE + 2));
    // The answers to these four calls are logged without a code, as their first two bytes aren't
    // taken for one.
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
    // The cookie is sent only when the call has brought a new one, and the browser drops it after
    // the same span as the accounts use for a session.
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

// Looking at a letter's page changes nothing, and so doesn't a mail program that tries the link.
void AnswerLink(const Service& service, const std::string& page, Response& response) {
    // An empty page name means a dead link. Its status is set after AnswerFile, so it is 410 even
    // where the page's file is absent and AnswerFile has said 404.
    AnswerFile(service, "pages/" + (page.empty() ? "link_dead" : page) + ".html", html, response);
    if (page.empty()) response.status = 410;
}

void FulfilLink(Service& service, const Request& request, Response& response) {
    const auto typed = [&](const char* name) { return request.get_param_value(name); };
    // The status comes last on purpose: AnswerLink may already have set 410 or 404, and the one
    // given here has to win.
    const auto answer = [&](const char* page, int status) {
        AnswerLink(service, page, response);
        response.status = status;
    };
    switch (service.FulfilLink(typed("key"), typed("address"), typed("password"))) {
        case Err::Success: return answer("link_opened", 200);
        case Err::Invalid: return answer("", 410);
        case Err::Login_queue_full: return answer("link_crowded", 503);
        default: answer("link_refused", 403);
    }
}

// The first match wins, and what matches nothing is looked up as a page: "/" gives
// "pages/index.html" and "/help" gives "pages/help/index.html". Files under "/patch/" lose that
// prefix before they are read.
void AnswerGet(Service& service, const Request& request, Response& response) {
    const auto asked = [&](const char* name) { return request.get_param_value(name); };
    const std::string& path = request.path;
    constexpr std::string_view files = "/patch/";
    if (path == "/timestamp")
        response.set_content(std::to_string(service.settings().clock()), "text/plain");
    else if (path == "/verify_email")
        AnswerCode(response, service.AskConfirmation(asked("email")));
    else if (path == "/ask_reset_password")
        AnswerCode(response, service.AskNewPassword(asked("name")));
    else if (path == "/client_debug_log")
        response.set_content(std::string(1, service.ShowsLog(asked("mac"))), binary);
    else if (path == "/confirm")
        AnswerLink(service, service.PageOfLink(asked("key")), response);
    else if (path == "/public_key")
        response.set_content(service.keys().public_key, "text/plain");
    else if (path.starts_with(files))
        AnswerFile(service, path.substr(files.size()), binary, response);
    else if (path == "/style.css" || path == "/letter.js")
        AnswerFile(service, "pages" + path, path.ends_with("s.css") ? "text/css" : "text/javascript", response);
    else
        AnswerFile(service, "pages" + path + (path.ends_with('/') ? "" : "/") + "index.html", html, response);
}

// The library's limit holds only for a body that says how long it is, and isn't packed.
bool HasBounds(const Request& request) {
    if (request.has_header("Transfer-Encoding") || request.has_header("Content-Encoding") || request.ranges.size() > 1) return false;
    return request.method == "POST" ? request.has_header("Content-Length") : request.method == "GET" || request.method == "HEAD";
}

}  // namespace

WebServer::WebServer(const Address& listen) : http(std::make_unique<BoundedServer>(listen)) {}
WebServer::~WebServer() = default;

int WebServer::Port() const { return http->Port(); }

void WebServer::Serve(Service& service, int told_to_end) {
    using Handling = httplib::Server::HandlerResponse;
    http->set_payload_max_length(longest_request);
    http->set_exception_handler([](const Request&, Response& response, std::exception_ptr) { response.status = 500; });
    // This runs before the library reads a body, so an unbounded request is turned away unread.
    // Handled ends the matter here, which is why there are no Get routes below.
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
    http->Post("/confirm", [&](const Request& request, Response& response) { FulfilLink(service, request, response); });
    http->Run(told_to_end);
}

}  // namespace server
