/*
 * Carries web requests over libcurl and brings the answers back. A Transfer holds one request with
 * all that libcurl needs for it, and the single Network object drives the transfers on its own
 * thread: callers put them into `fresh` under a lock, the thread moves them to `running`, and
 * `finished` reports each end. Send hands that report on to the main thread through WayBack, while
 * SendNow blocks its caller until it comes. Downloads that broke off are remembered by path, so
 * that a later request for the same address can ask for the rest.
 */
#include "engine/net/http.h"

#include <curl/curl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cctype>
#include <chrono>
#include <cmath>
#include <condition_variable>
#include <cstdio>
#include <filesystem>
#include <future>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "engine/net/threads.h"

namespace engine {

namespace {

// What an interrupted download left behind.
struct Unfinished {
    std::string url, version;  // the server's mark for the file as it was then
    std::uint64_t size = 0;
};

// One request on its way, in the hands of the network's thread.
struct Transfer {
    // libcurl reads the body straight from here while sending, so the request must stay unchanged
    // and alive as long as the handle does.
    WebRequest request;
    WebAnswer answer;
    std::function<void(Transfer&)> finished;  // on the network's thread
    // Set by the game's thread and read by the network's, hence atomic; `progress` goes the
    // opposite way.
    std::atomic<bool> cancelled = false;
    std::atomic<float> progress = 0;

    CURL* easy = nullptr;
    curl_slist* headers = nullptr;
    char reason[CURL_ERROR_SIZE] = {};
    // The first complaint stays, since later ones mostly follow from it. In End it wins over
    // libcurl's own message, which would merely say that a callback stopped the transfer.
    std::string wrong;  // what we ourselves didn't like
    std::FILE* file = nullptr;
    // A download that goes on at byte 400 has `begin` 400, and `taken` starts at 0 all the same,
    // so `most` limits this answer and not the whole file.
    std::uint64_t begin = 0, taken = 0;  // of the file: where it went on; of the answer
    curl_off_t moved = -1;               // bytes, both ways
    std::chrono::steady_clock::time_point last_moved;

    ~Transfer() {
        if (file) std::fclose(file);
        curl_slist_free_all(headers);
        if (easy) curl_easy_cleanup(easy);
    }

    // Returns false so that a check can fail and leave in one expression, as in `written ||
    // Fail(...)`.
    bool Fail(std::string why) {
        if (wrong.empty()) wrong = std::move(why);
        return false;
    }
    long Status() const {
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        return status;
    }
    std::string Header(const std::string& name) const {
        const auto found = answer.headers.find(name);
        return found == answer.headers.end() ? "" : found->second;
    }

    bool Add(const std::string& name, const std::string& value) {
        // A line break inside a value would let it add header lines of its own. The length 3 is
        // needed because the zero byte would otherwise end the set of characters.
        if ((name + value).find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos) return Fail("a header of more than one line");
        // An empty one is sent only if it is written this way.
        headers = curl_slist_append(headers, (value.empty() ? name + ";" : name + ": " + value).c_str());
        return true;
    }

    // Sets up the handle before it joins the others; false means it must not be started. `left` is
    // read during this call and not kept.
    bool Prepare(const Unfinished* left) {
        easy = curl_easy_init();
        if (!easy) return Fail("no memory");
        auto set = [&](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
        set(CURLOPT_PRIVATE, this);
        set(CURLOPT_ERRORBUFFER, reason);
        set(CURLOPT_URL, request.url.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 6L);
        set(CURLOPT_POSTREDIR, long(CURL_REDIR_POST_301 | CURL_REDIR_POST_302));
        // With compression, the byte offsets of a range would count packed bytes and not those on
        // the disk.
        if (request.save_to.empty()) set(CURLOPT_ACCEPT_ENCODING, "gzip");  // a file's ranges count its own bytes
        set(CURLOPT_NOSIGNAL, 1L);

        // At least 1, because libcurl takes 0 as "no limit": a timeout of 0.0004 seconds rounds to
        // 0 and becomes 1 millisecond.
        const long milliseconds = std::max(1L, std::lround(request.timeout * 1000));
        set(CURLOPT_CONNECTTIMEOUT_MS, request.connect_timeout > 0 ? std::lround(request.connect_timeout * 1000) : milliseconds);
        // An answer kept in memory has a limit for its whole duration. A file may take as long as
        // it likes, provided that it doesn't stay below one byte a second for `timeout` seconds.
        if (request.save_to.empty())
            set(CURLOPT_TIMEOUT_MS, milliseconds);
        else {
            set(CURLOPT_LOW_SPEED_LIMIT, 1L);
            set(CURLOPT_LOW_SPEED_TIME, std::max(1L, std::lround(request.timeout)));
        }

        // A body makes libcurl post, whatever the method is called. The name is put right below: a
        // PUT with a body is sent as a post whose method reads PUT.
        const bool posts = request.method == "POST" || !request.body.empty();
        if (request.method == "HEAD") set(CURLOPT_NOBODY, 1L);
        if (posts) {
            set(CURLOPT_POST, 1L);
            set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
            set(CURLOPT_POSTFIELDS, request.body.data());
            headers = curl_slist_append(headers, "Expect:");  // else large ones wait a second for leave to go
        }
        if (request.method != "HEAD" && request.method != (posts ? "POST" : "GET")) set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
        for (auto& [name, value] : request.headers)
            if (!Add(name, value)) return false;
        // Asks for the rest, from the first byte that isn't on the disk yet. If-Range makes the
        // server send the whole file, with status 200, when it has changed since; OpenFile then
        // starts over.
        if (left) {
            begin = left->size;
            Add("Range", "bytes=" + std::to_string(begin) + "-");
            if (!left->version.empty()) Add("If-Range", left->version);
        }
        set(CURLOPT_HTTPHEADER, headers);

        set(CURLOPT_HEADERDATA, this);
        set(
            CURLOPT_HEADERFUNCTION, +[](char* bytes, std::size_t, std::size_t count, void* self) {
                static_cast<Transfer*>(self)->TakeHeader({bytes, count});
                return count;
            });
        set(CURLOPT_WRITEDATA, this);
        set(
            CURLOPT_WRITEFUNCTION, +[](char* bytes, std::size_t, std::size_t count, void* self) {
                // Any count other than the one given makes libcurl break off, so 0 stands for a
                // refusal by Take.
                return static_cast<Transfer*>(self)->Take({bytes, count}) ? count : 0;
            });
        set(CURLOPT_NOPROGRESS, 0L);
        set(CURLOPT_XFERINFODATA, this);
        set(
            CURLOPT_XFERINFOFUNCTION, +[](void* self, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t sent) {
                auto* t = static_cast<Transfer*>(self);
                // libcurl counts this answer alone. If 300 bytes were there and 200 of the
                // remaining 700 have come, this gives 500 / 1000 = 0.5 and not 200 / 700.
                if (total > 0) t->progress = float(double(t->begin + now) / double(t->begin + total));
                // A result other than 0 makes libcurl end the transfer.
                return t->Alive(now + sent) ? 0 : 1;
            });
        return true;
    }

    // Compares the total of bytes in both directions with the one at the last call. `moved` starts
    // at -1, which no total equals, so the first call sets `last_moved` and the silence is counted
    // from there.
    bool Alive(curl_off_t bytes_moved) {
        const auto now = std::chrono::steady_clock::now();
        if (std::exchange(moved, bytes_moved) != bytes_moved) last_moved = now;
        return request.silence <= 0 || now - last_moved < std::chrono::duration<float>(request.silence) || Fail("the server is silent");
    }

    // Called by libcurl for each header line, status lines included. "ETag: x" is kept as "etag"
    // with "x", and a name that comes twice has its values joined by ", ".
    void TakeHeader(std::string_view line) {
        if (line.starts_with("HTTP/")) answer.headers.clear();  // the one before was a redirection
        const std::size_t colon = line.find(':');
        if (colon == std::string_view::npos) return;
        std::string name(line.substr(0, colon)), value(line.substr(colon + 1));
        for (char& c : name) c = char(std::tolower(std::uint8_t(c)));
        value.erase(0, value.find_first_not_of(" \t"));
        value.erase(value.find_last_not_of(" \t\r\n") + 1);
        std::string& kept = answer.headers[name];
        kept = kept.empty() ? value : kept + ", " + value;
    }

    // Takes the next piece of the answer; false ends the transfer. The size is checked before
    // anything is kept, so what is stored never exceeds `most`.
    bool Take(std::string_view bytes) {
        if (cancelled) return false;
        taken += bytes.size();
        if (taken > request.most) return Fail("the answer is longer than " + std::to_string(request.most) + " bytes");
        // The text of an error, such as a 404 page, goes into the body and leaves the file on the
        // disk untouched.
        if (request.save_to.empty() || Status() / 100 != 2) {
            answer.body += bytes;
            return true;
        }
        if (!file && !OpenFile()) return false;
        return std::fwrite(bytes.data(), 1, bytes.size(), file) == bytes.size() || Fail("cannot write " + request.save_to);
    }

    // Opened at the first byte of a good answer, so a failed connection doesn't empty an older
    // file. It appends only if the server agreed to continue (206); any other good status means
    // the whole file comes, and the old content is cut off.
    bool OpenFile() {
        const bool goes_on = begin > 0 && Status() == 206;
        // Appending a part that starts elsewhere would spoil the file. With `begin` 400 the header
        // has to start with "bytes 400-".
        if (goes_on && !Header("content-range").starts_with("bytes " + std::to_string(begin) + "-"))
            return Fail("the server sent another part");
        if (!goes_on) begin = 0;
        // Hides the member of the same name in this function; Fail still writes to the member. A
        // folder that can't be made shows when the file is opened.
        std::error_code wrong;
        const auto folder = std::filesystem::path(request.save_to).parent_path();
        if (!folder.empty()) std::filesystem::create_directories(folder, wrong);
        file = std::fopen(request.save_to.c_str(), goes_on ? "ab" : "wb");
        return file || Fail("cannot write " + request.save_to);
    }

    // Closes the file and settles the answer. Whatever went wrong leaves status 0 and no body or
    // headers, and Remember relies on that 0 to tell a broken download from an answered one.
    void End(CURLcode result) {
        if (result == CURLE_OK && wrong.empty() && !request.save_to.empty() && Status() / 100 == 2) {
            // Without a body Take was never called, so the file doesn't exist yet or still has its
            // old content.
            if (!file) OpenFile();  // an empty one
            // Writes are buffered, so a full disk may show only now. The answer mustn't report
            // success before the data has reached the disk.
            if (file && (std::fflush(file) != 0 || fsync(fileno(file)) != 0)) Fail("cannot write " + request.save_to);
        }
        if (file && std::fclose(file) != 0) Fail("cannot write " + request.save_to);
        // Otherwise the destructor would close it a second time.
        file = nullptr;
        if (cancelled)
            answer = {0, "cancelled", {}, {}};
        else if (!wrong.empty() || result != CURLE_OK)
            answer = {0, !wrong.empty() ? wrong : reason[0] ? reason : curl_easy_strerror(result), {}, {}};
        else {
            answer.status = int(Status());
            progress = 1;
        }
    }
};

// All requests run side by side on one thread of its own.
class Network {
public:
    static Network& Get() {
        static Network network;
        return network;
    }

    void Begin(std::shared_ptr<Transfer> transfer) {
        // The thread may have stopped taking new ones. `finished` runs right here, on the caller's
        // thread, so that nobody waits for an answer that won't come.
        if (closing) return Refuse(*transfer);
        {
            const std::lock_guard hold(lock);
            fresh.push_back(std::move(transfer));
        }
        Wake();
    }
    // Ends the wait in curl_multi_poll. It is the one call on `multi` that libcurl allows from
    // other threads while that wait goes on.
    void Wake() { curl_multi_wakeup(multi); }

private:
    Network() {
        // Makes those threads first, so that they end last: one of them may wait here for an answer.
        RunAside([] {});
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        // Last, since Run uses `multi` from its first turn on.
        thread = std::thread([this] { Run(); });
    }
    ~Network() {
        closing = true;
        Wake();
        thread.join();
        curl_multi_cleanup(multi);
    }

    // Each turn starts the new transfers, lets libcurl work, ends what is done or cancelled, and
    // then sleeps. `running` and `unfinished` are used on this thread alone and need no lock.
    void Run() {
        while (!closing) {
            std::vector<std::shared_ptr<Transfer>> begun;
            {
                const std::lock_guard hold(lock);
                // Swapped out, so that the lock is free while the transfers are started and Begin
                // doesn't have to wait.
                begun.swap(fresh);
            }
            for (auto& transfer : begun) Start(std::move(transfer));
            int going = 0;
            curl_multi_perform(multi, &going);
            for (int left; CURLMsg* message = curl_multi_info_read(multi, &left);) {
                if (message->msg != CURLMSG_DONE) continue;
                Transfer* transfer = nullptr;
                curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
                // The result is copied into the call, because the message is void once End has
                // removed its handle.
                End(transfer, message->data.result);
            }
            // Backwards, since End erases the entry: those still to be looked at keep their
            // places.
            for (std::size_t i = running.size(); i-- > 0;)
                if (running[i]->cancelled) End(running[i].get(), CURLE_ABORTED_BY_CALLBACK);
            // Wakes on traffic, on Wake, or after a second at the latest.
            curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
        }
        // The handles must leave `multi` before they are cleaned up. Then everyone still waiting
        // gets an answer, also a thread blocked in SendNow.
        for (auto& transfer : running) curl_multi_remove_handle(multi, transfer->easy);
        const std::lock_guard hold(lock);
        for (auto* list : {&running, &fresh})
            for (auto& transfer : *list) Refuse(*transfer);
    }

    static void Refuse(Transfer& transfer) {
        transfer.answer = {0, "the game ends", {}, {}};
        transfer.finished(transfer);
    }

    // Two transfers into one file would mix their bytes, so the second fails at once. Such early
    // failures don't pass through Remember, and what is known about the path stays.
    void Start(std::shared_ptr<Transfer> transfer) {
        const std::string& path = transfer->request.save_to;
        const Unfinished* left = nullptr;
        if (!path.empty()) {
            const bool taken = std::any_of(running.begin(), running.end(), [&](auto& t) { return t->request.save_to == path; });
            if (taken) transfer->Fail(path + " is already being filled");
            const auto found = unfinished.find(path);
            std::error_code none;
            // Goes on only if the address is the same and the file is as long as it was left. For
            // a missing file file_size returns the largest possible number, which matches no
            // entry.
            if (found != unfinished.end() && found->second.url == transfer->request.url &&
                std::filesystem::file_size(path, none) == found->second.size)
                left = &found->second;
        }
        if (!transfer->wrong.empty() || !transfer->Prepare(left)) {
            // With a result other than CURLE_OK, End doesn't ask the handle for its status; there
            // may be no handle here.
            transfer->End(CURLE_FAILED_INIT);
            transfer->finished(*transfer);
            return;
        }
        running.push_back(transfer);
        curl_multi_add_handle(multi, transfer->easy);
    }

    void End(Transfer* ended, CURLcode result) {
        const auto at = std::find_if(running.begin(), running.end(), [&](auto& t) { return t.get() == ended; });
        // A copy, because erasing the entry could otherwise destroy the transfer while it is still
        // needed.
        const std::shared_ptr<Transfer> transfer = *at;
        running.erase(at);
        curl_multi_remove_handle(multi, transfer->easy);
        // These have to be read before Transfer::End, which closes the file and drops the headers
        // of a failed answer.
        const bool filled = transfer->file;
        std::string version = transfer->Header("etag");
        // If-Range needs a strong mark. An etag that starts with "W/" is a weak one, so the date
        // stands in for it.
        if (version.empty() || version.starts_with("W/")) version = transfer->Header("last-modified");
        transfer->End(result);
        Remember(*transfer, filled, version);
        transfer->finished(*transfer);
    }

    void Remember(const Transfer& transfer, bool filled, const std::string& version) {
        const std::string& path = transfer.request.save_to;
        if (path.empty()) return;
        // Also after a refusal of the rest: the next try begins anew.
        if (transfer.answer.status) unfinished.erase(path);
        // If no byte was written this time, an earlier entry is still right and stays.
        if (transfer.answer.status || !filled) return;
        std::error_code none;
        // The size on the disk counts, not the bytes received: a download broken off with 400
        // bytes in the file is continued with "bytes=400-".
        const auto size = std::filesystem::file_size(path, none);
        if (!none && size > 0) unfinished[path] = {transfer.request.url, version, size};
    }

    CURLM* multi;
    std::mutex lock;
    std::vector<std::shared_ptr<Transfer>> fresh, running;
    std::map<std::string, Unfinished> unfinished;
    std::atomic<bool> closing = false;
    std::thread thread;
};

// What the game holds of a request. `answer` and `over` belong to the main thread; the network's
// thread works on the transfer, and the two share its atomics.
class Call : public WebCall {
public:
    std::shared_ptr<Transfer> transfer = std::make_shared<Transfer>();
    WebAnswer answer;
    bool over = false;

    bool Over() override { return over; }
    const WebAnswer& Answer() const override { return answer; }
    float Progress() const override { return transfer->progress; }
    void Cancel() override {
        if (over) return;
        // Set at once, so that a delivery already on its way finds the call over and doesn't run
        // `done`.
        over = true;
        answer.error = "cancelled";
        transfer->cancelled = true;
        Network::Get().Wake();
    }
};

using Delivery = std::function<void()>;
std::atomic<float> patience = 1;
// Stretches the time limits: with patience 3 a timeout of 10 becomes 30, while a 0, meaning "not
// set", stays 0.
WebRequest WithPatience(WebRequest request) {
    for (float WebRequest::*seconds : {&WebRequest::timeout, &WebRequest::connect_timeout, &WebRequest::silence})
        request.*seconds *= patience;
    return request;
}

bool holding = false;
// One entry for each request, in the order of sending and not of the answers.
std::vector<std::future<Delivery>> held;

// How an answer gets from the network's thread to the game.
std::function<void(Delivery)> WayBack() {
    if (!holding) return RunOnMain;
    // Shared, because a std::function must be copyable and a promise isn't.
    const auto promise = std::make_shared<std::promise<Delivery>>();
    held.push_back(promise->get_future());
    return [promise](Delivery delivery) { promise->set_value(std::move(delivery)); };
}

}  // namespace

void SetPatience(float times) { patience = times; }

void HeldAnswers::Begin() { holding = true; }
void HeldAnswers::Deliver() {
    // Waits for each answer in turn, so they reach the game in the order of sending, however the
    // network shuffled them. The list is emptied first; requests sent meanwhile fill a new one.
    for (std::future<Delivery>& each : std::exchange(held, {})) RunOnMain(each.get());
}

std::shared_ptr<WebCall> Send(WebRequest request, std::function<void(const WebAnswer&)> done) {
    auto call = std::make_shared<Call>();
    call->transfer->request = WithPatience(std::move(request));
    // The call keeps itself until it is answered, also if nobody holds it any more.
    call->transfer->finished = [call, done = std::move(done), bring = WayBack()](Transfer& transfer) mutable {
        bring([call = std::move(call), done = std::move(done), answer = std::move(transfer.answer)]() mutable {
            if (call->over) return;
            call->answer = std::move(answer);
            call->over = true;
            if (done) done(call->answer);
        });
    };
    Network::Get().Begin(call->transfer);
    return call;
}

// Blocks, so it must not be called on the network's thread, which would then wait for itself. The
// answer doesn't go through the main thread or `held`.
WebAnswer SendNow(const WebRequest& request) {
    auto transfer = std::make_shared<Transfer>();
    transfer->request = WithPatience(request);
    std::mutex lock;
    std::condition_variable ended;
    bool over = false;
    transfer->finished = [&](Transfer&) {
        // Notifies under the lock: else the waiting function could return and destroy `ended`
        // while it is still in use.
        const std::lock_guard hold(lock);
        over = true;
        ended.notify_one();
    };
    Network::Get().Begin(transfer);
    std::unique_lock hold(lock);
    ended.wait(hold, [&] { return over; });
    return std::move(transfer->answer);
}

std::string UrlEncode(std::string_view text) {
    std::string encoded;
    // Works on bytes, not letters. A space, 0x20, gives the digits 2 and 0 and becomes "%20"; a
    // letter of two bytes in UTF-8 becomes two such groups.
    for (std::uint8_t c : text) {
        const bool plain =
            (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' || c == '.' || c == '_' || c == '~';
        if (plain)
            encoded += char(c);
        else
            for (char d : {'%', "0123456789ABCDEF"[c >> 4], "0123456789ABCDEF"[c & 15]}) encoded += d;
    }
    return encoded;
}

std::string UrlDecode(std::string_view text) {
    std::string decoded;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // A "%" without two hex digits after it stays as it is, so "100%" comes out unchanged. The
        // check also keeps stoi from throwing.
        if (text[i] == '%' && i + 2 < text.size() && std::isxdigit(std::uint8_t(text[i + 1])) && std::isxdigit(std::uint8_t(text[i + 2]))) {
            decoded += char(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16));
            i += 2;
        } else
            decoded += text[i] == '+' ? ' ' : text[i];
    }
    return decoded;
}

}  // namespace engine
