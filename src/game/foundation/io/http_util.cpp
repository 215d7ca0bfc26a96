/*
 * Builds web requests and hands their answers to callbacks. The asynchronous senders differ only
 * in how they fill a WebRequest; each then starts Ask as a routine on the executor, which waits
 * for the call and runs exactly one of the two callbacks, if it was given. The SendPost that takes
 * raw bytes stands apart: it blocks, returns the body and throws on failure.
 */
#include "game/foundation/io/http_util.h"

static constexpr const char* form_type = "application/x-www-form-urlencoded";

// Takes the request and the callbacks by value, because they must outlive the sender's return
// while the routine is suspended.
static Routine Ask(WebRequest request, HttpUtil::Answered onComplete, HttpUtil::Answered onError) {
    const std::shared_ptr<WebCall> call = Send(request);
    co_await std::shared_ptr<Wait>(call);
    const WebAnswer& answer = call->Answer();
    if (answer.Good()) {
        Log((request.method == "GET" ? "Http Get:" : "Http Post:") + std::to_string(answer.body.size()) + " bytes");
        if (onComplete) onComplete(answer.body);
        co_return;
    }
    // An error without a text of its own is told by its status, such as "HTTP 404".
    const std::string error = answer.error.empty() ? "HTTP " + std::to_string(answer.status) : answer.error;
    LogWarning("Http Post Error:" + error);
    if (onError) onError(error);
}

std::string HttpUtil::GetParams(const Parameters& parameters) {
    std::string text;
    // Names and values are both encoded, so a "&" or "=" inside them can't split a pair.
    for (const auto& [key, value] : parameters) text += (text.empty() ? "" : "&") + UrlEncode(key) + "=" + UrlEncode(value);
    return text;
}

void HttpUtil::SendGet(const std::string& url, const Parameters& parameters, Ref<Behaviour> executor, Answered onComplete,
                       Answered onError) {
    WebRequest get;
    // Without parameters the address stays as it is, with no "?" at its end.
    get.url = parameters.empty() ? url : url + "?" + GetParams(parameters);
    executor->StartRoutine(Ask(get, std::move(onComplete), std::move(onError)));
}
void HttpUtil::SendPost(const std::string& url, const Parameters& form, Ref<Behaviour> executor, Answered onComplete, Answered onError) {
    WebRequest post;
    post.method = "POST";
    post.url = url;
    post.headers = {{"Content-Type", form_type}};
    post.body = GetParams(form);
    executor->StartRoutine(Ask(post, std::move(onComplete), std::move(onError)));
}
void HttpUtil::SendForm(const std::string& url, const OrderedMap<std::string, FormValue>& form, Ref<Behaviour> executor,
                        Answered onComplete, Answered onError) {
    std::string boundary = "form";
    // The boundary must not occur in a value, or the receiver would end that part too early.
    const auto holds_boundary = [&](const auto& field) { return field.second.value.find(boundary) != std::string::npos; };
    // Tries "form", "form0", "form1" and so on until no value holds it. A value with "form0" in it
    // rules out the first two, so "form1" is taken.
    for (int i = 0; std::any_of(form.begin(), form.end(), holds_boundary); ++i) boundary = "form" + std::to_string(i);

    WebRequest post{.method = "POST", .url = url, .headers = {{"Content-Type", "multipart/form-data; boundary=" + boundary}}};
    for (const auto& [key, field] : form) {
        const std::string name = UrlEncode(key);
        // The name is encoded, so that a quote or a line break in it can't end the header.
        post.body += "--" + boundary + "\r\nContent-Disposition: form-data; name=\"" + name + '"';
        if (field.binary) post.body += "; filename=\"" + name + ".dat\"\r\nContent-Type: application/octet-stream";
        // The empty line ends the part's headers. The line break after the value belongs to the
        // next boundary and not to the value, so bytes arrive unchanged.
        post.body += "\r\n\r\n" + field.value + "\r\n";
    }
    // Two more dashes after the boundary close the whole form.
    post.body += "--" + boundary + "--\r\n";
    executor->StartRoutine(Ask(post, std::move(onComplete), std::move(onError)));
}
void HttpUtil::SendPut(const std::string& url, const std::string& bytes, Ref<Behaviour> executor, Answered onComplete, Answered onError) {
    WebRequest put;
    put.method = "PUT";
    put.url = url;
    // The bytes go as they are, and no content type is set here.
    put.body = bytes;
    executor->StartRoutine(Ask(put, std::move(onComplete), std::move(onError)));
}
std::string HttpUtil::SendPost(const std::string& url, const std::string& bytes) {
    WebRequest post;
    post.method = "POST";
    post.url = url;
    post.headers = {{"Content-Type", form_type}};
    post.body = bytes;
    // Waits for the answer on the calling thread; no executor or callback is involved.
    const WebAnswer answer = SendNow(post);
    if (!answer.Good()) throw std::runtime_error(answer.error.empty() ? "HTTP " + std::to_string(answer.status) : answer.error);
    return answer.body;
}
