// Several devices in one game: each is a process that runs the real program, and they talk over the loopback.
//
//     Company company;
//     company.Meet(2);                                   // a host and a guest, played by the scripted player
//     ASSERT_TRUE(company.AllReach("Scene_Game"));
//     company.TakeOver();                                // from here on the test plays
//     company[1].Ask([] { OwnHero()->Dead({}); });
//     EXPECT_TRUE(company.UntilAll([] { return HeroOf(2)->dead; }));
//
// The devices take turns, a few frames each, and all their clocks count frames, the network's too. So a test goes the same way on every
// machine, however busy, and ten silent seconds pass as fast as any others.
#pragma once

#include <sys/types.h>

#include <deque>
#include <tuple>

#include "engine/net/wire.h"
#include "game/game.h"

class Device {
public:
    bool stalled = false;  // it misses its turns, and is silent

    // `options` as on the command line, after "--headless --autoplay --pace 0". Its saved games lie in `folder`.
    Device(const std::string& folder, const std::string& options);
    Device(const Device&) = delete;
    ~Device();

    // Runs a lambda in the device, between two frames, and brings its answer. Values go in as arguments, since it can capture nothing.
    // Answer and arguments are what can travel (wire.h). A device that has ended answers zero. EXPECT works in it too.
    template <class Question, class... Values> auto Ask(Question, const Values&... values) {
        static_assert(std::is_empty_v<Question>);
        using Answer = std::invoke_result_t<Question, Values...>;
        const Errand errand = [](NetReader& reader) -> std::string {
            std::tuple<Values...> given;
            std::apply([&](auto&... each) { reader(each...); }, given);
            if constexpr (std::is_void_v<Answer>)
                return std::apply(Question(), given), "";
            else
                return ToWire(std::apply(Question(), given));
        };
        const std::string bytes = Send(errand, ToWire(values...));
        if constexpr (!std::is_void_v<Answer>) {
            Answer answer{};
            NetReader{bytes}(answer);
            return answer;
        }
    }

    void Turn(int frames);
    void Script(bool plays);  // the scripted player takes the controls, or lets go of them
    void Quit();              // as by closing its window
    void Kill();              // without a word to anybody
    bool Runs() const { return process != 0; }
    int ExitCode() const { return exit_code; }  // of one that has ended; 128 and more: by a signal
    std::string Scene();                        // empty while it changes
    std::string Output() const;                 // all that it has printed
    std::vector<std::string> Lines(const std::string& beginning) const;

private:
    using Errand = std::string (*)(NetReader&);
    std::string Send(Errand errand, const std::string& values);  // without one: a turn
    void Bury();
    [[noreturn]] static void Live(int line, const std::string& folder, const std::string& options);
    static void Obey(int line);

    std::string folder;
    pid_t process = 0;
    int line = -1;  // a socket to it
    int exit_code = 0;
};

// At its end the test fails if a device has logged an error, missed an expectation or crashed.
class Company {
public:
    static constexpr int frames_a_turn = 3;
    int port = 0;                       // of the last host
    std::function<void()> after_turns;  // once in every round, for whatever else takes part

    Company();
    ~Company();

    // Each device has a hero, a seed and saved games of its own. `saves_of`: it is that earlier device, started again.
    Device& Start(const std::string& options, int saves_of = -1);
    Device& Host(int players, const std::string& options = "", int saves_of = -1);  // answers when its room is open
    Device& Join(const std::string& options = "", int saves_of = -1);               // to `port`; answers at once
    void Meet(int players, const std::string& options = "--sturdy --until 17");     // in order: device k is player k + 1
    Device& operator[](int index) { return devices.at(index); }
    std::vector<Device*> Running();
    int Started() const { return int(devices.size()); }

    double Now() const { return rounds * frames_a_turn / 60.; }
    void Run(double seconds);
    bool Until(const std::function<bool()>& there, double most_seconds = 60);
    template <class Question, class... Values> bool UntilAll(Question there, const Values&... values) {
        return Until([&] { return std::ranges::all_of(Running(), [&](Device* each) { return each->Ask(there, values...); }); });
    }
    template <class Errand, class... Values> void AskAll(Errand errand, const Values&... values) {
        for (Device* each : Running()) each->Ask(errand, values...);
    }
    bool AllReach(const std::string& scene, double most_seconds = 120);  // in a level also: all heroes stand, and are awake
    bool AllEnd(double most_seconds);
    void TakeOver();  // no scripted player plays any more

private:
    void Round();

    std::string folder;
    std::deque<Device> devices;
    int rounds = 0;
};

// For questions: they are asked in a device.
class RGController;
Ref<RGController> OwnHero();
Ref<RGController> HeroOf(int player);
int PlayerCount();
