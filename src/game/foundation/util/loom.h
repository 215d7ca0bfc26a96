// The way back to the main thread for work that is done beside the game.
#pragma once

#include <atomic>
#include <map>
#include <mutex>

#include "game/game.h"

class Loom : public Behaviour {
public:
    static constexpr int maxThreads = 8;
    inline static std::atomic<int> numThreads = 0;

    static void Initialize();  // on the main thread, before anybody needs it
    static Ref<Loom> Current();

    // In the next frame, or in the first one after so many seconds of game time (main thread only).
    static void QueueOnMainThread(std::function<void()> action, float time = 0);
    static void RunAsync(std::function<void()> work);  // waits while maxThreads pieces run
    static void RunAction(const std::function<void()>& action);

    // Routines under a number.
    static void AddTask(std::function<Routine()> routine, int id);
    static void AddTaskAndStart(std::function<Routine()> routine, int id);
    static void StartTask(int id);
    static void CancelTask(int id);
    static void ClearAllTask();

    void WhenCreated() override;
    void WhenDisabled() override;
    void EveryFrame() override;

private:
    struct DelayedQueueItem {
        double time;  // game seconds
        std::function<void()> action;
    };
    inline static Ref<Loom> _current;
    inline static std::atomic<bool> alive = false;
    inline static std::mutex lock;
    inline static std::vector<std::function<void()>> _actions;
    inline static std::vector<DelayedQueueItem> _delayed;
    inline static std::map<int, std::function<Routine()>> TaskIEDic;
    inline static std::map<int, RoutineHandle> TaskCorDic;
};
