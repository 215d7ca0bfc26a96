/*
 * Checks web calls, work on other threads and datagrams over the machine's own loopback. Web tests
 * that need a peer give LoopbackServer a function from question to answer, then look at what came
 * back and at what the server was asked. SendNow hands back its answer directly, while the
 * callbacks of Send and RunOnMain run inside World::Frame. A test that waits for a callback must
 * therefore let frames go by, which FramesUntil does with a limit.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "engine/net/http.h"
#include "engine/net/udp.h"
#include "engine/storage/storage.h"
#include "loopback_server.h"

using namespace engine;
using Answer = LoopbackServer::Answer;
using Question = LoopbackServer::Question;

namespace {

// Frames go by until it holds.
bool FramesUntil(const std::function<bool()>& holds) {
    // 20000 rounds of 2 ms give up after 40 seconds at the earliest, so a lost callback fails the
    // test instead of hanging it. The frame gets the same .002 seconds that were slept.
    for (int i = 0; i < 20000 && !holds(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        World::Frame(.002);
    }
    // Asked once more, because the last frame may have made it true; the condition must bear being
    // asked repeatedly.
    return holds();
}

TEST(WebTest, AsksAndIsAnswered) {
    LoopbackServer server([](const Question& q) {
        // The moved answer lacks X-Odd-Name, so the header check below also shows that the
        // redirect was followed to /new.
        if (q.path == "/old") return Answer{302, "moved", {{"Location", "/new"}}};
        return Answer{q.path == "/none" ? 404 : 200, q.method + " " + q.path + " " + q.body, {{"X-Odd-Name", "yes"}}};
    });
    struct Case {
        WebRequest request;
        int status;
        std::string body;
    };
    // The length is spelled out because the first byte is a zero, at which a plain literal would
    // end.
    const std::string bytes("\0\xff=&", 4);
    // The server echoes method, path and body with spaces between, so an empty body leaves a
    // trailing space. HEAD gets no body, whatever the server's function returns.
    const std::vector<Case> cases = {
        {{.url = server.Url("/a?b=c")}, 200, "GET /a?b=c "},
        {{.method = "POST", .url = server.Url("/p"), .body = bytes}, 200, "POST /p " + bytes},
        {{.method = "POST", .url = server.Url("/p")}, 200, "POST /p "},
        {{.method = "PUT", .url = server.Url("/p"), .body = std::string(3 << 20, 'x')}, 200, "PUT /p " + std::string(3 << 20, 'x')},
        {{.method = "HEAD", .url = server.Url("/p")}, 200, ""},
        {{.url = server.Url("/none")}, 404, "GET /none "},
        {{.url = server.Url("/old")}, 200, "GET /new "},
    };
    for (auto& c : cases) {
        const WebAnswer answer = SendNow(c.request);
        EXPECT_EQ(answer.status, c.status) << c.request.method << c.request.url << answer.error;
        // Compared inside EXPECT_TRUE so that a failure prints 100 characters and not 3 MiB.
        EXPECT_TRUE(answer.body == c.body) << answer.body.substr(0, 100);
        // The name is looked up in lower case though it was sent in mixed case; at() throws if it
        // is absent.
        EXPECT_EQ(answer.headers.at("x-odd-name"), "yes");
    }
    SendNow({.url = server.Url("/h"), .headers = {{"Token", "abc"}, {"Empty", ""}}});
    const Question last = server.Asked().back();
    EXPECT_EQ(last.headers.at("token"), "abc");
    // A header with an empty value must still be sent, not dropped.
    EXPECT_EQ(last.headers.at("empty"), "");
}

TEST(WebTest, SaysWhatWentWrong) {
    LoopbackServer server([](const Question& q) {
        if (q.path == "/slow") return Answer{200, "late", {}, 20};
        // Breaks off after 4 of the 9 bytes.
        if (q.path == "/cut") return Answer{200, "only half", {}, 0, 4};
        return Answer{200, std::string(5000, 'x')};
    });
    // In turn: a port where nobody should listen, a scheme that is not web, no address, an answer
    // that is too slow, one cut short, one a single byte too long, a header value that would
    // smuggle in a second line, and a file that can't be created.
    const std::vector<WebRequest> failing = {
        {.url = "http://127.0.0.1:1/"},
        {.url = "file:///etc/hostname"},
        {.url = ""},
        {.url = server.Url("/slow"), .timeout = .2f},
        {.url = server.Url("/cut")},
        {.url = server.Url("/long"), .most = 4999},
        {.url = server.Url("/"), .headers = {{"Name", "a\r\nOther: b"}}},
        {.url = server.Url("/"), .save_to = "/proc/nowhere/file"},
    };
    for (auto& request : failing) {
        const auto begin = std::chrono::steady_clock::now();
        const WebAnswer answer = SendNow(request);
        // Status 0 together with an error text means that no whole answer came; a 404 above keeps
        // its status.
        EXPECT_EQ(answer.status, 0) << request.url;
        EXPECT_NE(answer.error, "") << request.url;
        // The 4 bytes that did arrive from /cut are not handed out as a body.
        EXPECT_EQ(answer.body, "");
        EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(5));
    }
    // The limit is inclusive: 5000 bytes pass with most at 5000 and fail at 4999.
    EXPECT_EQ(SendNow({.url = server.Url("/long"), .most = 5000}).status, 200);
}

TEST(WebTest, AnswersComeOnTheMainThreadInAFrame) {
    LoopbackServer server([](const Question& q) { return Answer{200, q.path}; });
    // A plain int is enough, since the callbacks run on the thread that reads it.
    int answered = 0;
    std::vector<std::shared_ptr<WebCall>> calls;
    for (int i = 0; i < 20; ++i)
        calls.push_back(Send({.url = server.Url("/" + std::to_string(i))}, [&, i](const WebAnswer& answer) {
            EXPECT_TRUE(OnMainThread());
            EXPECT_EQ(answer.body, "/" + std::to_string(i));
            ++answered;
        }));
    // Gives the answers time to arrive while no frame runs, so the zero below shows that callbacks
    // wait for a frame and not just for the net.
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    EXPECT_EQ(answered, 0);  // no frame has come yet
    EXPECT_FALSE(calls[3]->Over());
    EXPECT_TRUE(FramesUntil([&] { return answered == 20; }));
    EXPECT_TRUE(calls[3]->Over());
    EXPECT_EQ(calls[3]->Answer().body, "/3");
    EXPECT_EQ(calls[3]->Progress(), 1);
}

TEST(WebTest, ACancelledCallIsOverAtOnceAndSilent) {
    LoopbackServer server([](const Question& q) { return Answer{200, "x", {}, q.path == "/slow" ? 30. : 0.}; });
    bool called = false, other = false;
    // Neither the server nor the timeout ends this call within the test; only Cancel does.
    const auto call = Send({.url = server.Url("/slow"), .timeout = 30}, [&](auto&) { called = true; });
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    call->Cancel();
    EXPECT_TRUE(call->Over());
    EXPECT_EQ(call->Answer().error, "cancelled");
    // Serves as a clock: once this later call is answered, frames have gone by in which the
    // cancelled one could have spoken.
    Send({.url = server.Url("/")}, [&](auto&) { other = true; });
    EXPECT_TRUE(FramesUntil([&] { return other; }));
    EXPECT_FALSE(called);
}

// What a broken-off download left is kept, unless the server's file has changed or somebody else has written there.
TEST(WebTest, DownloadsGoOnWhereTheyStopped) {
    std::string content, version;
    // The digits of 0 to 19999 make 88890 bytes, so two pieces of 30000 leave 28890 for the third
    // call.
    for (int i = 0; i < 20000; ++i) content += std::to_string(i);
    std::atomic<bool> cut = true, ranges = true;
    std::mutex lock;
    LoopbackServer server([&](const Question& q) {
        const std::lock_guard hold(lock);
        Answer answer{200, content, {{"ETag", version}}};
        // A part is served only if the caller's version is still the current one; otherwise the
        // whole content goes out with status 200.
        if (q.headers.contains("range") && ranges && q.headers.at("if-range") == version) {
            // Skips the six characters of "bytes=", and stoull stops at the dash: "bytes=30000-"
            // gives 30000.
            const std::size_t from = std::stoull(q.headers.at("range").substr(6));
            answer = {206, content.substr(from), {{"ETag", version}}};
            answer.headers["Content-Range"] =
                "bytes " + std::to_string(from) + "-" + std::to_string(content.size() - 1) + "/" + std::to_string(content.size());
        }
        // Counts the bytes of this answer, not of the file, which is why the second try ends at
        // 60000.
        if (cut) answer.cut = 30000;
        return answer;
    });
    // The process id keeps test runs side by side out of each other's folder.
    const std::string path = std::filesystem::temp_directory_path() / ("download-" + std::to_string(getpid())) / "map.zip";
    const WebRequest request{.url = server.Url("/map.zip"), .save_to = path};

    enum Change { none, newer, no_ranges, shortened };
    for (Change change : {none, newer, no_ranges, shortened}) {
        Files::Remove(path);
        version = "\"1\"", cut = true, ranges = true;
        // The call counts as failed, yet the bytes it got stay in the file for the next one.
        EXPECT_EQ(SendNow(request).status, 0);
        EXPECT_EQ(Files::Read(path), content.substr(0, 30000));
        EXPECT_EQ(SendNow(request).status, 0);
        EXPECT_EQ(Files::Read(path), content.substr(0, 60000));

        cut = false;
        // Reversed content has the same length, so appending to the old part would give the right
        // size and wrong bytes.
        if (change == newer) std::reverse(content.begin(), content.end()), version = "\"2\"";
        // The server now answers a range with the whole content, which must replace the file and
        // not be added to it.
        if (change == no_ranges) ranges = false;
        if (change == shortened) Files::Write(path, "mine");
        EXPECT_TRUE(SendNow(request).Good());
        EXPECT_TRUE(Files::Read(path) == content) << change;
        // A newer version is still asked for with a range, as only the answer reveals the change.
        // The file of four bytes no longer fits what was downloaded, so it is fetched from the
        // start.
        EXPECT_EQ(server.Asked().back().headers.contains("range"), change != shortened);
    }
    EXPECT_TRUE(SendNow(request).Good());  // a whole one is fetched anew
    EXPECT_TRUE(Files::Read(path) == content);
    Files::Remove(std::filesystem::path(path).parent_path());
}

TEST(WebTest, TextsTravelInAddresses) {
    const std::string text = "a b&c=d/é+~%";
    // The é is two bytes in UTF-8 and each gets its own escape.
    EXPECT_EQ(UrlEncode(text), "a%20b%26c%3Dd%2F%C3%A9%2B~%25");
    EXPECT_EQ(UrlDecode(UrlEncode(text)), text);
    // A plus is read as a space, and an escape that is incomplete or not hexadecimal stays as it
    // stands.
    EXPECT_EQ(UrlDecode("a+b%2"), "a b%2");
    EXPECT_EQ(UrlDecode("%zz%41"), "%zzA");
}

TEST(ThreadsTest, WorkGoesAsideAndComesBackInTheNextFrame) {
    EXPECT_TRUE(OnMainThread());
    std::atomic<int> aside = 0, begun = 0;
    int back = 0;
    const int errors = ErrorsLogged();
    for (int i = 0; i < 100; ++i)
        RunAside([&] {
            if (!OnMainThread()) ++aside;
            // Each run draws its own number from 1 to 100, so exactly ten throw, in whatever order
            // the threads come.
            const bool throws = ++begun % 10 == 0;
            // Handed over before the throw, so all 100 come back, the failing ones too.
            RunOnMain([&] { back += OnMainThread(); });
            if (throws) throw std::runtime_error("a test's own");  // the others go on
        });
    // A failure is logged after its work came back: it mustn't be taken for one of the next test.
    EXPECT_TRUE(FramesUntil([&] { return back == 100 && ErrorsLogged() == errors + 10; }));
    EXPECT_EQ(aside, 100);

    bool second = false;
    // Work added during a frame waits for the next one; otherwise work that keeps adding itself
    // could hold a frame forever.
    RunOnMain([&] { RunOnMain([&] { second = true; }); });
    World::Frame(.01);
    EXPECT_FALSE(second);
    World::Frame(.01);
    EXPECT_TRUE(second);
}

TEST(UdpTest, DatagramsArriveWithTheirSender) {
    // Port 0 lets the system pick a free one, which Port() then tells.
    const auto a = UdpSocket::Open(0), b = UdpSocket::Open(0, true);
    ASSERT_TRUE(a && b);
    EXPECT_EQ(UdpSocket::Open(a->Port()), nullptr);  // taken
    Address from;
    std::string bytes;
    EXPECT_FALSE(a->Receive(from, bytes));
    EXPECT_FALSE(b->Send({"not an address", 5}, "x"));
    const std::string sent("\0room", 5);
    ASSERT_TRUE(b->Send({"127.0.0.1", a->Port()}, sent));
    // The condition itself receives, for about a second at most, and stops at the first datagram.
    for (int i = 0; i < 500 && !a->Receive(from, bytes); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(2));
    EXPECT_EQ(bytes, sent);
    EXPECT_EQ(from, (Address{"127.0.0.1", b->Port()}));
    for (auto& address : LocalAddresses()) EXPECT_FALSE(address.starts_with("127."));
}

}  // namespace
