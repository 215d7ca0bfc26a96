/*
 * Plays several devices as forked copies of the test process and moves them in turn over one
 * socket pair each. Company::Round() gives every running device a few frames; Device::Send()
 * carries such a turn, or a function pointer with its values, to Obey(), which the child calls
 * before each frame. Obey() answers at once and reports a second time when it wants the next
 * order, so the test goes on while the child waits. Time is counted in frames on both sides.
 * Whatever a device prints goes to a file in its folder, from which its failures are read at the
 * end.
 */
#include "company.h"

#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <iterator>
#include <sstream>

#include "engine/net/network.h"
#include "engine/net/threads.h"
#include "engine/net/transport.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/startup/start.h"

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

Ref<RGController> HeroOf(int player) { return NetControllerManager::Inst()->HeroOf(player); }
Ref<RGController> OwnHero() { return HeroOf(NetControllerManager::Inst()->localNetId); }
int PlayerCount() { return NetControllerManager::Inst()->playerCount; }

// ENet's clock runs on by this function from wherever it was set. Here it stands still: on a busy machine a frame may last for seconds,
// and peers would send again, wait, or give each other up.
extern "C" int gettimeofday(timeval* now, void*) noexcept {
    // Set by the first call and the same for all later ones, so the difference between two calls
    // is zero.
    static const time_t start = time(nullptr);
    *now = {start, 0};
    return 0;
}

namespace {

// A message is its length and then its bytes; an empty one is just a length of zero. MSG_NOSIGNAL
// turns a dead partner into a false result, where SIGPIPE would end the test.
bool Tell(int line, const std::string& bytes) {
    const std::size_t size = bytes.size();
    const std::string all = std::string(reinterpret_cast<const char*>(&size), sizeof size) + bytes;
    return send(line, all.data(), all.size(), MSG_NOSIGNAL) == ssize_t(all.size());
}

// Nothing means that the other end is gone, an empty string is a proper message. MSG_WAITALL is
// needed because a stream may deliver a message in pieces.
std::optional<std::string> Hear(int line) {
    std::size_t size = 0;
    if (recv(line, &size, sizeof size, MSG_WAITALL) != sizeof size) return std::nullopt;
    std::string bytes(size, 0);
    if (size > 0 && recv(line, bytes.data(), size, MSG_WAITALL) != ssize_t(size)) return std::nullopt;
    return bytes;
}

// In a device.
bool scripted = true;
int frames_left = 0, frames_played = 0;

// Frame 90 is second 1.5, however long it took to play.
void SetNetworksClock() { Transport::SetClock(frames_played / 60.); }

// The sanitizers look for leaks when a program returns from main, which no device does.
void ExpectNoLeaks() {
#ifdef __SANITIZE_ADDRESS__
    EXPECT_EQ(__lsan_do_recoverable_leak_check(), 0);
#endif
}

}  // namespace

// --- In a device ---

// Before every frame. The process is a copy of the test's, so a function's address means the same in both.
void Device::Obey(int line) {
    AwaitWorkAside();
    while (frames_left == 0) {
        // The test may read the output file as soon as it hears that this device is ready, so
        // everything printed must be in it before.
        std::fflush(stdout);
        const std::optional<std::string> order = Tell(line, "") ? Hear(line) : std::nullopt;
        if (!order) _exit(1);
        Errand errand;
        order->copy(reinterpret_cast<char*>(&errand), sizeof errand);
        NetReader values(std::string_view(*order).substr(sizeof errand));
        std::string answer;
        // No function means a turn: the value is the number of frames, and setting it ends the
        // loop. A question leaves it at 0, and the next order is awaited.
        if (errand)
            Guarded(nullptr, "a test's question", [&] { answer = errand(values); });
        else
            values(frames_left);
        Tell(line, answer);
    }
    // After a turn of 3 this call and the next two let a frame pass, and the fourth reports for
    // more.
    --frames_left, ++frames_played;
    SetNetworksClock();
}

void Device::Live(int line, const std::string& folder, const std::string& options) {
    // A device mustn't live on if the test is killed.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    const int output = open((folder + "/output").c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600);
    dup2(output, STDOUT_FILENO), dup2(output, STDERR_FILENO);
    autoplayer = [line, folder, script = autoplayer](Options& given) {
        script(given);
        given.files = folder;
        // Orders are taken before each frame whether or not the script plays. With the script off
        // its function isn't called, and the answer is that the game isn't done.
        given.done = [line, play = given.done] { return Obey(line), scripted && play(); };
    };
    SetNetworksClock();

    std::istringstream text("duskward --headless --autoplay --pace 0 " + options);
    std::vector<std::string> words{std::istream_iterator<std::string>(text), {}};
    std::vector<char*> pointers;
    // Taken when the vector is complete, since growing would move the words and leave the pointers
    // dangling.
    for (std::string& word : words) pointers.push_back(word.data());
    const int code = RunGame(int(pointers.size()), pointers.data());
    ExpectNoLeaks();
    std::fflush(stdout);
    // Leaves without the exit handlers and destructors copied from the test. That is why the
    // output is flushed by hand before.
    _exit(code);
}

// --- One device, as the test sees it ---

Device::Device(const std::string& folder, const std::string& options) : folder(folder) {
    std::filesystem::create_directories(folder);
    int ends[2];
    // Text still buffered at the fork would exist in both processes and be printed twice.
    std::fflush(nullptr);
    if (socketpair(AF_UNIX, SOCK_STREAM, 0, ends) != 0 || (process = fork()) < 0) throw std::runtime_error("no process for a device");
    if (process == 0) Live(ends[1], folder, options);
    // With the test's copy closed, and not inherited by later devices, the end of this child is
    // noticed as the end of the stream.
    close(ends[1]);
    line = ends[0];
    if (!Hear(line)) Bury();
}

Device::~Device() { Kill(); }

// A device answers at once, and says a second time when it is ready for more.
std::string Device::Send(Errand errand, const std::string& values) {
    if (!Runs()) return {};
    const bool told = Tell(line, std::string(reinterpret_cast<const char*>(&errand), sizeof errand) + values);
    const std::optional<std::string> answer = told ? Hear(line) : std::nullopt;
    // The last turn of a game is answered, but no second message follows: then the exit code is
    // collected here, and the answer still counts.
    if (!answer || !Hear(line)) Bury();
    return answer.value_or("");
}

void Device::Bury() {
    int status = 0;
    // Setting process to 0 makes Runs() false, so that no later Kill() reaches a foreign process
    // with the same number.
    waitpid(std::exchange(process, 0), &status, 0);
    close(line);
    // A killed device gets 128 + 9 = 137, which the end of Company accepts.
    exit_code = WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
}

void Device::Turn(int frames) { Send(nullptr, ToWire(frames)); }

void Device::Script(bool plays) {
    const auto hand_over = [](bool to_script) {
        scripted = to_script;
        // Fingers still down from the previous player would go on pressing. The loop walks a copy
        // because PutFinger may change the list.
        for (const Touch& touch : std::vector(Input::Touches())) Input::PutFinger(touch.finger, touch.position, false);
    };
    Ask(hand_over, plays);
}

void Device::Quit() {
    // This asks for the end; the device needs further frames to get there. The others get no turns
    // meanwhile, and Now() stands still.
    Ask([] { Application::Quit(); });
    while (Runs()) Turn(1);
}

void Device::Kill() {
    if (!Runs()) return;
    kill(process, SIGKILL);
    Bury();
}

std::string Device::Scene() {
    return Ask([] { return engine::Scene::Loading() ? std::string() : engine::Scene::Name(); });
}

std::string Device::Output() const {
    std::ifstream file(folder + "/output");
    return {std::istreambuf_iterator<char>(file), {}};
}

std::vector<std::string> Device::Lines(const std::string& beginning) const {
    std::vector<std::string> found;
    std::istringstream text(Output());
    for (std::string each; std::getline(text, each);)
        if (each.starts_with(beginning)) found.push_back(each);
    return found;
}

// --- All of them ---

Company::Company() : folder(std::filesystem::temp_directory_path() / ("company-" + std::to_string(getpid()))) {
    std::filesystem::remove_all(folder);
}

Company::~Company() {
    AskAll([] { ExpectNoLeaks(); });
    for (int number = 0; Device & each : devices) {
        EXPECT_EQ(each.Lines("error: "), std::vector<std::string>()) << "device " << number;
        const std::string output = each.Output();
        // An expectation that fails in a device is unknown to the test's process, so it is looked
        // for in the printed text.
        const std::size_t missed = output.find(": Failure");
        EXPECT_TRUE(missed == output.npos) << "device " << number << ", at " << output.substr(output.rfind('\n', missed) + 1, 1500);
        EXPECT_TRUE(each.ExitCode() < 128 || each.ExitCode() == 128 + SIGKILL) << "device " << number << " has crashed";
        ++number;
    }
    // A loop of its own, because a failure found on the last device should show the output of all.
    for (int number = 0; Device & each : devices) {
        const std::string output = each.Output(), end = output.substr(output.size() - std::min<std::size_t>(output.size(), 1500));
        if (testing::Test::HasFailure()) std::printf("--- Device %d, in %s:\n%s", number++, each.Scene().c_str(), end.c_str());
    }
    // Ends the processes that still run before their folders are removed.
    devices.clear();
    if (!std::getenv("KEEP_COMPANY")) std::filesystem::remove_all(folder);
}

Device& Company::Start(const std::string& options, int saves_of) {
    static const char* const heroes[] = {"knight", "ranger", "assassin", "alchemist", "paladin"};
    const int number = int(devices.size()), who = saves_of < 0 ? number : saves_of;
    const std::string own = folder + "/" + std::to_string(number);
    if (saves_of >= 0) {
        // A copy, so the earlier device's folder keeps its output for the checks at the end.
        std::filesystem::copy(folder + "/" + std::to_string(saves_of), own, std::filesystem::copy_options::recursive);
        // Output is appended, so the old lines would otherwise count as this device's own.
        std::filesystem::remove(own + "/output");
    }
    const std::string hero = options.find("--hero") == options.npos ? "--hero " + std::string(heroes[who % 5]) : "";
    return devices.emplace_back(own, Format("{0} --seed {1} ", {hero, std::to_string(number + 1)}) + options);
}

Device& Company::Host(int players, const std::string& options, int saves_of) {
    Device& host = Start("--port 0 --host " + std::to_string(players) + " " + options, saves_of);
    // With port 0 the system picks a free one, which is known once the server listens. Until then
    // the answer is 0.
    EXPECT_TRUE(Until([&] { return (port = host.Ask([] { return NetworkServer::Port(); })) != 0; })) << "no room was opened";
    return host;
}

Device& Company::Join(const std::string& options, int saves_of) {
    return Start("--join --port " + std::to_string(port) + " " + options, saves_of);
}

void Company::Meet(int players, const std::string& options) {
    Device& host = Host(players, options);
    for (int count = 2; count <= players; ++count) {
        Join(options);
        // Each guest is awaited before the next starts, which keeps the order of players equal to
        // that of devices.
        EXPECT_TRUE(Until([&] { return host.Ask([] { return PlayerCount(); }) == count; })) << "player " << count << " didn't come";
    }
}

std::vector<Device*> Company::Running() {
    std::vector<Device*> running;
    for (Device& each : devices)
        if (each.Runs() && !each.stalled) running.push_back(&each);
    return running;
}

void Company::Round() {
    for (Device* each : Running()) each->Turn(frames_a_turn);
    // Counted before after_turns, which thus sees the time at the end of the round. A round is 3 /
    // 60 = .05 seconds.
    ++rounds;
    if (after_turns) after_turns();
}

void Company::Run(double seconds) {
    for (const double end = Now() + seconds; Now() < end;) Round();
}

bool Company::Until(const std::function<bool()>& there, double most_seconds) {
    // The condition is asked before the time, so what the last round brought about still counts.
    for (const double end = Now() + most_seconds; !there(); Round())
        if (Now() >= end) return false;
    return true;
}

bool Company::AllReach(const std::string& scene, double most_seconds) {
    const auto is_there = [](std::string scene) {
        const auto stands = [](const Ref<NetPlayerController>& player) { return player->controller && player->controller->awake; };
        if (Scene::Name() != scene || Scene::Loading()) return false;
        return scene != "Scene_Game" || std::ranges::all_of(NetControllerManager::Inst()->controllers, stands);
    };
    const auto all = [&] { return std::ranges::all_of(Running(), [&](Device* each) { return each->Ask(is_there, scene); }); };
    // all_of is true for no devices at all, so without the second test a company that has ended
    // would have arrived.
    return Until(all, most_seconds) && !Running().empty();
}

bool Company::AllEnd(double most_seconds) {
    // Stalled devices aren't in Running() and don't hold this up.
    return Until([&] { return Running().empty(); }, most_seconds);
}

void Company::TakeOver() {
    for (Device* each : Running()) each->Script(false);
}
