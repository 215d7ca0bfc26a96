#include "engine/app/application.h"

#include <SDL.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <filesystem>
#include <thread>

#include "engine/app/longest_frame.h"
#include "engine/app/window.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "engine/graphics/camera.h"
#include "engine/input/devices.h"
#include "engine/input/input.h"
#include "engine/interface/fingers.h"
#include "engine/net/network.h"
#include "engine/sound/mixer.h"
#include "engine/sound/sound.h"
#include "engine/storage/frame_journal.h"
#include "engine/storage/keeping.h"
#include "engine/storage/storage.h"

namespace engine {

namespace {

constexpr double headless_frame = 1. / 60;
constexpr std::int64_t fixed_day = 1735725600000;  // a Wednesday morning: the same events and gifts in every run with a seed
constexpr double warm_up = .5;                     // what moves by itself while drawn needs some frames before its picture
constexpr unsigned seconds_to_end = 10;

struct State {
    Options options;
    bool started = false;
    std::string own_folder;  // of a headless run that was given none
    double played = 0;       // seconds
    std::uint32_t seeds = 0;
    int code = 0;
} app;

volatile std::sig_atomic_t interrupted = 0;  // by which signal

// The game ends after the next frame, as if its window were closed. Where no frame comes any more, the alarm ends it.
void HearSignal(int number) {
    if (interrupted) return;  // or whoever insists would put the alarm off
    interrupted = number;
    alarm(seconds_to_end);
}

void Pause(bool paused) {
    if (World::Paused() == paused) return;
    HoldSound(paused);
    if (paused) Devices::LetGo();
    World::Pause(paused);
}

void HearWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_MINIMIZED: Pause(true); break;
        case SDL_WINDOWEVENT_RESTORED: Pause(false); break;
        case SDL_WINDOWEVENT_FOCUS_GAINED: World::Focus(true); break;
        case SDL_WINDOWEVENT_FOCUS_LOST: World::Focus(false); break;
    }
}

void HearEvents() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT:
            case SDL_APP_TERMINATING: World::Quit(); break;
            case SDL_APP_WILLENTERBACKGROUND: Pause(true); break;
            case SDL_APP_DIDENTERFOREGROUND: Pause(false); break;
            case SDL_WINDOWEVENT: HearWindow(event.window); break;
            case SDL_AUDIODEVICEADDED:
            case SDL_AUDIODEVICEREMOVED:
                if (!event.adevice.iscapture) RenewSoundDevice(event.type == SDL_AUDIODEVICEREMOVED ? event.adevice.which : 0);
                break;
            case SDL_KEYDOWN:
                if (event.key.keysym.scancode == SDL_SCANCODE_F11 && !event.key.repeat) Window::SwitchFullScreen();
                [[fallthrough]];
            default: Devices::Hear(event);
        }
    }
}

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

// In the background, unless friends would wait: they lose whoever is silent for ten seconds.
bool Rests() { return World::Paused() && !NetworkClient::active(); }

bool Unfinished() { return !World::Quitting() && !(app.options.done && app.options.done()); }

void PlayHeadless() {
    while (Unfinished()) Application::Step(headless_frame);
}

void PlayLive() {
    double last = Now() - headless_frame;
    while (Unfinished()) {
        const double now = Now();
        Application::Step(std::min(now - last, longest_frame));
        last = now;
        const double spare = now + 1. / std::max(1, Rests() ? 10 : Time::FrameRate()) - Now();
        // The display's own rhythm paces the game where it is the slower one.
        if (spare > .002) std::this_thread::sleep_for(std::chrono::duration<double>(spare - .001));
    }
}

// Whoever plays by script acts before every frame, also before those of pictures.
void StepPlayed() {
    Unfinished();
    Application::Step(headless_frame);
}

bool TakePicture(const std::string& file) {
    std::error_code error;
    std::filesystem::remove(file, error);
    Screen::Capture(file);
    StepPlayed();
    if (std::filesystem::exists(file, error)) return true;
    LogError("The picture " + file + " couldn't be saved");
    return false;
}

// Plays until the moment of the picture, and answers whether there is one. A '#' in its name makes it a row of eight.
bool TakePictures() {
    const std::string& file = app.options.picture;
    while (app.played + headless_frame < app.options.at && Unfinished()) Application::Step(headless_frame);
    const std::size_t number = file.find('#');
    if (number == std::string::npos) return TakePicture(file);
    for (int k = 1; k <= 8; ++k) {
        if (!TakePicture(std::string(file).replace(number, 1, std::to_string(k)))) return false;
        StepPlayed();
    }
    return true;
}

bool HasScene(const std::string& name) {
    const std::vector<std::string> scenes = Content::Documents("scene/");
    return std::find(scenes.begin(), scenes.end(), "scene/" + name) != scenes.end();
}

void Fail(const std::string& why) {
    LogError(why);
    Application::Quit(1);
}

// Each of two would write its own memory over what the other has earned.
void RefuseSecondGame() {
    const std::string why = "Another game is using the saved games in " + app.options.files +
                            ". Close it first, or give this one a folder of its own: --files FOLDER";
    if (!Application::Headless()) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, app.options.title.c_str(), why.c_str(), nullptr);
    Fail(why);
}

struct SavedTogether {
    SavedTogether() { FrameJournal::Begin(); }
    ~SavedTogether() { FrameJournal::End(true); }
};

}  // namespace

void Application::Start(const Options& options) {
    Stop();
    Window::Close();  // a picture may have been wanted while nothing ran
    app = State();
    app.options = options;
    app.started = true;
    PrintWholeLog(options.verbose);
    if (!options.picture.empty()) app.options.headless = true;
    if (Headless()) app.options.silent = true;

    if (app.options.files.empty() && Headless()) {
        // Nobody who only tries something out should touch a player's files.
        app.own_folder = (std::filesystem::temp_directory_path() / ("headless-" + std::to_string(getpid()))).string();
        app.options.files = app.own_folder;
        // Numbers of processes come round again, and one that was killed has left its saved games.
        std::error_code error;
        std::filesystem::remove_all(app.own_folder, error);
    }
    if (!app.options.files.empty()) {
        if (!FolderClaim::Take(app.options.files)) return RefuseSecondGame();
        Files::SetFolder(app.options.files);
        FrameJournal::Recover();
    }
    const SavedTogether start;
    if (app.options.shipped.empty()) app.options.shipped = PackedFolder();
    Files::SetShippedFolder(app.options.shipped);

    ResetInput();
    Fingers::Choose(nullptr, Fingers::by_code);  // keys may have led the game before this one
    if (!Headless()) {
        Window::Open();
        Devices::Open();
    }
    if (!app.options.silent) Audio::Open();
    Random::Seed(options.seed >= 0 ? std::int32_t(options.seed) : ClockSeed());
    Time::FixClock(Headless() && options.seed >= 0 ? fixed_day : -1);
    if (!options.keys.empty()) {
        std::string wrong;
        if (!Input::PlayScript(options.keys, wrong)) {
            LogError(wrong);
            Quit(2);
        }
    }
    const bool packed = Content::Open();
    if (!options.scene.empty() && !packed) return Fail("There is no packed content in " + app.options.shipped);
    if (options.start) options.start();
    if (options.start && !options.scene.empty() && !HasScene(options.scene)) return Fail("There is no scene \"" + options.scene + '"');
    if (!options.scene.empty()) Scene::Load(options.scene);
}

void Application::Step(double seconds) {
    if (!Headless()) HearEvents();
    if (interrupted) World::Quit();
    // The last frame tells everybody of the end, also in the background.
    if (!Rests() || World::Quitting()) {
        const SavedTogether frame;
        World::Frame(seconds);
        app.played += seconds;
    }
    if (Drawing()) Window::Present();  // a hidden window may have to wait for a second
}

void Application::Run(double seconds) {
    const int frames = int(seconds / headless_frame + .5);
    for (int i = 0; i < frames && !World::Quitting(); ++i) Step(headless_frame);
}

void Application::Stop() {
    if (!app.started) return;
    FrameJournal::Begin();
    World::Clear();
    Preferences::Save();
    if (!FrameJournal::End()) LogError("What was done last couldn't be saved in " + Files::Folder());
    FolderClaim::Release();
    Audio::Close();
    Devices::Close();
    Window::Close();
    if (!app.own_folder.empty()) {
        std::error_code error;
        std::filesystem::remove_all(app.own_folder, error);
    }
    app.started = false;
    app.options = {};
}

int Application::Run(const Options& options) {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    std::signal(SIGINT, HearSignal);
    std::signal(SIGTERM, HearSignal);
    if (std::signal(SIGHUP, HearSignal) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);  // started by nohup
    Start(options);
    if (World::Quitting() || (!Headless() && !Window::IsOpen()))
        app.code = std::max(app.code, 1);
    else if (!app.options.picture.empty())
        app.code = TakePictures() ? app.code : 1;
    else if (Headless())
        PlayHeadless();
    else
        PlayLive();
    Stop();
    return interrupted ? 128 + interrupted : app.code;
}

bool Application::Headless() { return !app.started || app.options.headless; }

bool Application::Drawing() {
    if (!Headless()) return Window::IsOpen() && !World::Paused();
    return !app.options.picture.empty() && app.played + warm_up >= app.options.at;
}

const Options& Application::Given() { return app.options; }

std::string Application::PackedFolder() {
    char* const here = SDL_GetBasePath();
    const std::string folder = std::string(here ? here : "") + "packed";
    SDL_free(here);
    return folder;
}

int Application::ClockSeed() {
    std::uint64_t x = app.options.seed >= 0 ? std::uint64_t(app.options.seed)
                                            : std::uint64_t(std::chrono::system_clock::now().time_since_epoch().count());
    x += ++app.seeds * 0x9e3779b97f4a7c15u;
    x = (x ^ x >> 30) * 0xbf58476d1ce4e5b9u;
    x = (x ^ x >> 27) * 0x94d049bb133111ebu;
    return int((x ^ x >> 31) & 0x7fffffff);
}

void Application::Quit(int code) {
    app.code = code;
    World::Quit();
}

}  // namespace engine
