// The log on the screen.
#pragma once

#include <deque>
#include <mutex>

#include "game/game.h"

// The latest lines of the whole log, each in the colour of its kind. Once opened it stays, but can be folded away.
class LogConsole : public Behaviour {
public:
    static constexpr int most = 300;

    Ref<Object> panel;  // what is folded away
    Ref<ScrollView> lines;
    Template line;

    static Ref<LogConsole> Instance() { return instance; }
    static void RunCommand(const std::string& command);

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void WhenDestroyed() override;
    void Append(LogKind kind, std::string_view text);  // from any thread
    void Fold() { panel->SetActive(!panel->ActiveSelf()); }

private:
    inline static Ref<LogConsole> instance;
    std::mutex lock;
    std::deque<std::pair<LogKind, std::string>> unseen;
    int listener = 0;
    bool scroll_to_end = false;
};

// A few lines in a corner, for whoever watches a device at work. Players see none.
class DebugConsole : public Behaviour {
public:
    static constexpr std::size_t most = 10;

    static void Log(const std::string& text);

private:
    std::deque<std::string> lines;
};
