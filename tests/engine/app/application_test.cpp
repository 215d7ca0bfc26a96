/*
 * Starts, runs and stops the whole application inside the test program, mostly headless, and
 * checks its exit codes, its folders, its seeds and how far its clock gets. Tests either call
 * Application::Run with options, which does everything and returns the exit code, or call Start,
 * Run for some seconds and Stop by themselves. Where a process must die or hold a folder, it is a
 * child process. Messages are caught with OnLog, and its listener must be taken off before the
 * text it writes to is gone.
 */
#include "engine/app/application.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>

#include "engine/app/command_line.h"
#include "engine/core/behaviour.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "engine/net/network.h"
#include "engine/storage/storage.h"
#include "scratch.h"

namespace engine {

namespace {

// Nothing returned means that the game may start; a number is the exit code to end with. The words
// are a copy held until the call is over, as the arguments point into them.
std::optional<int> Read(std::vector<std::string> words, Options& options) {
    words.insert(words.begin(), "game");
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    return ReadCommandLine(int(arguments.size()), arguments.data(), "game", options);
}

TEST(Application, TakesOptionsAndRefusesWrongOnes) {
    Options options;
    EXPECT_EQ(Read({"--seed", "12", "--picture", "a.png", "--at", "1.5", "--headless", "--scene", "Title"}, options), std::nullopt);
    EXPECT_EQ(options.seed, 12);
    EXPECT_EQ(options.at, 1.5);
    EXPECT_EQ(options.picture + options.scene, "a.pngTitle");
    EXPECT_TRUE(options.headless && !options.silent);
    for (const std::vector<std::string>& wrong :
         {std::vector<std::string>{"--seed", "x"}, {"--seed"}, {"--at", "-1"}, {"--scene"}, {"--what"}})
        EXPECT_EQ(Read(wrong, options), 2) << wrong[0];

    // Whatever the help doesn't name is no option, so that none can be left out of it.
    for (const auto& [option, ends] : {std::pair{"--seed", false}, {"--hands", false}, {"--hand", true}, {"--hands-up", true}}) {
        char* words[] = {const_cast<char*>("game"), const_cast<char*>(option)};
        EXPECT_EQ(AnswerAtOnce(2, words, "game", "  --hands NAME   keys or pad\n").has_value(), ends) << option;
    }
}

TEST(Application, IsPlayedByHandAndLeavesNothingBehind) {
    Options options;
    options.headless = true;
    options.seed = 7;
    bool started = false;
    options.start = [&] { started = true; };
    Application::Start(options);
    const std::string folder = Files::Folder();
    const int first = Application::ClockSeed();
    EXPECT_NE(first, Application::ClockSeed());
    const auto clock = Time::Clock(), frame = Time::Frame();
    // Two seconds played by hand are 120 frames, 60 to the second, and 2000 milliseconds on the
    // clock.
    Application::Run(2.);
    EXPECT_TRUE(started);
    EXPECT_EQ(Time::Frame() - frame, 120);
    EXPECT_NEAR(double(Time::Clock() - clock), 2000, 2);
    // Leaves a file inside, so that Stop has to remove a folder that isn't empty.
    Files::Write(folder + "/save", "x");
    Application::Stop();
    EXPECT_FALSE(std::filesystem::exists(folder));

    options.start = nullptr;
    Application::Start(options);
    EXPECT_EQ(Application::ClockSeed(), first) << "the same seed, the same game";
    Application::Quit(3);
    EXPECT_TRUE(World::Quitting());
    Application::Stop();
}

TEST(Application, WithoutASeedNoTwoStartsBeginAlike) {
    Options options;
    options.headless = true;
    Application::Start(options);
    const Random::State first = Random::GetState();
    Application::Start(options);
    EXPECT_NE(Random::GetState(), first);
    Application::Stop();
}

TEST(Application, SaysWhatItLookedForAndFailsWithoutContent) {
    Options options;
    options.headless = true;
    options.scene = "Nope";
    // With done true from the start, a run that did begin would end at once instead of hanging the
    // test.
    options.start = [] {};
    options.done = [] { return true; };
    const std::string empty = NewFolder("packed");
    Files::Write(empty + "/manifest.json", R"({"bundles": []})");
    for (const std::string& shipped : {std::string("/no/such/folder"), empty}) {
        options.shipped = shipped;
        std::string said;
        const int listener = OnLog([&](LogKind, std::string_view text) { said += text; });
        EXPECT_EQ(Application::Run(options), 1);
        OffLog(listener);
        // Where the folder is missing, the message must name it; where it is there but holds no
        // bundles, the scene.
        EXPECT_NE(said.find(shipped == empty ? "Nope" : shipped), said.npos) << said;
    }
    std::filesystem::remove_all(empty);
}

TEST(Application, RefusesAFolderThatAnotherGamePlaysIn) {
    const std::string folder = NewFolder("played");
    Options options;
    options.headless = true;
    options.files = folder;
    // The pipe carries no data. Reading gives 0 once both writing ends are closed: the parent
    // closes its own, and the child closes the other only after Start, when it has the folder.
    int ready[2];
    ASSERT_EQ(pipe(ready), 0);
    const pid_t first = fork();
    if (first == 0) {
        Application::Start(options);
        close(ready[1]);
        for (;;) pause();
    }
    close(ready[1]);
    char nothing;
    ASSERT_EQ(read(ready[0], &nothing, 1), 0);
    std::string said;
    const int listener = OnLog([&](LogKind, std::string_view text) { said += text; });
    options.done = [] { return true; };
    EXPECT_EQ(Application::Run(options), 1);
    OffLog(listener);
    EXPECT_NE(said.find("--files"), said.npos) << said;
    // Killed like this, the child can't tidy up, yet the folder must be free again. Waiting for it
    // first makes sure that the process is gone.
    kill(first, SIGKILL);
    waitpid(first, nullptr, 0);
    EXPECT_EQ(Application::Run(options), 0);
    std::filesystem::remove_all(folder);
}

// In a process of its own, which has no alarm to fear afterwards.
TEST(Application, ASignalEndsItAfterOneMoreFrameAndASecondOneChangesNothing) {
    const auto play = [] {
        Options options;
        options.headless = true;
        int frames = 0;
        options.done = [&] {
            // Both signals come during the third frame. The exit code must be that of the first,
            // 128 + SIGTERM, and done must not be asked a fourth time, or the child ends with 1.
            if (++frames == 3) raise(SIGTERM), raise(SIGINT);
            return frames > 100;
        };
        const int code = Application::Run(options);
        _exit(frames == 3 ? code : 1);
    };
    EXPECT_EXIT(play(), testing::ExitedWithCode(128 + SIGTERM), "");
}

TEST(Application, AMinimisedGameRestsUnlessItIsInCompany) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Options options;
    options.files = NewFolder("minimised");
    options.silent = true;
    Application::Start(options);
    const Ref<NetworkManager> company = Object::Make("company")->Add<NetworkManager>();
    company->networkAddress = "127.0.0.1";
    // A tenth of a second is 6 frames for a game that runs and none for one that rests.
    const auto frames_after = [](Uint8 change) {
        SDL_Event event{};
        event.window.type = SDL_WINDOWEVENT;
        event.window.event = change;
        SDL_PushEvent(&event);
        const auto before = Time::Frame();
        Application::Run(.1);
        return Time::Frame() - before;
    };
    EXPECT_EQ(frames_after(SDL_WINDOWEVENT_MINIMIZED), 0);
    company->StartClient();
    EXPECT_EQ(frames_after(SDL_WINDOWEVENT_MINIMIZED), 6);
    company->StopClient();
    EXPECT_EQ(frames_after(SDL_WINDOWEVENT_MINIMIZED), 0);
    // A host whose friends have left is alone, but they may come back.
    const Ref<Object> player = Object::Make("player");
    player->Add<NetworkBehaviour>();
    company->playerPrefab = player;
    company->loopbackOnly = true;
    ASSERT_TRUE(company->StartHost());
    // Gives the host time to bring in its own player, the one that is counted next.
    Application::Run(.1);
    ASSERT_EQ(NetworkServer::PlayerCount(), 1);
    EXPECT_EQ(frames_after(SDL_WINDOWEVENT_MINIMIZED), 6);
    company->StopHost();
    // Without company again, but the window is back, so the game runs.
    EXPECT_EQ(frames_after(SDL_WINDOWEVENT_RESTORED), 6);
    Application::Stop();
    std::filesystem::remove_all(options.files);
    unsetenv("SDL_VIDEODRIVER");
}

TEST(Application, TakesAPictureWithoutADisplay) {
    const auto file = std::filesystem::temp_directory_path() / ("picture-" + std::to_string(getpid()) + ".png");
    Options options;
    options.picture = file;
    options.at = .1;
    options.width = 320;
    options.height = 200;
    EXPECT_EQ(Application::Run(options), 0);
    std::ifstream in(file, std::ios::binary);
    std::string bytes(24, 0);
    // A PNG begins with 8 bytes of signature, then the length and name of its first chunk, 4 bytes
    // each, so width and height follow at 16 and 20, highest byte first: 320 is 1 and 0x40, 200 is
    // 0xc8. The length 8 is spelled out because the text holds zero bytes.
    in.read(bytes.data(), 24);
    EXPECT_EQ(bytes.substr(1, 3), "PNG");
    EXPECT_EQ(bytes.substr(16), std::string("\0\0\1\x40\0\0\0\xc8", 8));
    std::filesystem::remove(file);

    options.picture = "/no/such/folder/picture.png";
    EXPECT_NE(Application::Run(options), 0);
}

}  // namespace

}  // namespace engine
