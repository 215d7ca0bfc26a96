// Requests to servers. They run beside the game; answers come back on the main thread.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/core/routine.h"

namespace engine {

// Send({.url = ...}): what isn't said stays as it stands here.
struct WebRequest {
    std::string method = "GET";
    std::string url = {};
    std::map<std::string, std::string> headers = {};
    std::string body = {};
    float timeout = 10;           // seconds; for a file, those without a single byte
    std::size_t most = 64 << 20;  // bytes taken of an answer; a longer one fails
    std::string save_to = {};     // a file that grows while the answer comes; it goes on where this process left it unfinished
    float connect_timeout = 0;    // seconds, if connecting may take less than `timeout`
    float silence = 0;            // seconds in which no byte goes or comes, after which it fails; 0: only `timeout` counts
};

struct WebAnswer {
    int status = 0;     // 0: no answer
    std::string error;  // empty if an answer came
    std::string body;
    std::map<std::string, std::string> headers;  // names in lower case
    bool Good() const { return status >= 200 && status < 300; }
};

// Something to wait for in a routine.
class WebCall : public Wait {
public:
    virtual const WebAnswer& Answer() const = 0;
    virtual float Progress() const = 0;
    virtual void Cancel() = 0;  // over at once; `done` isn't called any more
};
std::shared_ptr<WebCall> Send(WebRequest request, std::function<void(const WebAnswer&)> done = {});
WebAnswer SendNow(const WebRequest& request);  // from a thread that may wait

std::string UrlEncode(std::string_view text);  // whatever isn't a letter, a digit or one of -._~ becomes %XX
std::string UrlDecode(std::string_view text);  // "+" is a space

// Work for the thread pool, and its way back.
void RunAside(std::function<void()> work);
void RunOnMain(std::function<void()> work);  // from any thread; in the next frame
bool OnMainThread();

}  // namespace engine
