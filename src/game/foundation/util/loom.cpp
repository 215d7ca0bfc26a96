/*
 * Hands actions over to the main thread, limits how much work runs beside it, and keeps routines
 * under numbers. QueueOnMainThread fills two lists under one lock, and EveryFrame empties them.
 * Initialize has to come first, as actions queued while no Loom is current are dropped. RunAsync
 * takes a place in numThreads, and RunAction gives it back when the work ends.
 */
#include "game/foundation/util/loom.h"

#include <chrono>
#include <thread>

// Exceptions end here, so that one failing action doesn't keep those queued after it from running.
static void Call(const std::function<void()>& action) {
    try {
        action();
    } catch (const std::exception& error) { LogError(std::string("An action for the main thread failed: ") + error.what()); } catch (...) {
        LogError("An action for the main thread failed");
    }
}

void Loom::Initialize() {
    if (_current) return;
    const Ref<Object> home = Object::Make("Loom");
    KeepAcrossScenes(home);
    home->Add<Loom>();
}

Ref<Loom> Loom::Current() {
    Initialize();
    return _current;
}

void Loom::WhenCreated() {
    _current = this;
    alive = true;
}

void Loom::WhenDisabled() {
    // A Loom that isn't the current one must not switch off the one that is.
    if (!(_current == this)) return;
    _current = nullptr;
    alive = false;
}

void Loom::QueueOnMainThread(std::function<void()> action, float time) {
    if (!alive) return;
    const std::lock_guard guard(lock);
    // Exactly 0 means the next frame. With a time of 2 at game second 10, the action runs in the
    // first frame that reads 12 or more.
    if (time == 0)
        _actions.push_back(std::move(action));
    else
        _delayed.push_back({Time::Now() + time, std::move(action)});
}

void Loom::EveryFrame() {
    std::vector<std::function<void()>> now;
    {
        const std::lock_guard guard(lock);
        // Taken out under the lock but run without it: an action may then queue another, which
        // would otherwise wait for a lock its own thread holds.
        now.swap(_actions);
    }
    for (const auto& action : now) Call(action);

    // The vector is used again for the delayed ones; what has just run must not run twice.
    now.clear();
    {
        const std::lock_guard guard(lock);
        std::vector<DelayedQueueItem> later;
        for (DelayedQueueItem& item : _delayed) {
            if (item.time <= Time::Now())
                now.push_back(std::move(item.action));
            else
                later.push_back(std::move(item));
        }
        _delayed.swap(later);
    }
    for (const auto& action : now) Call(action);
}

void Loom::RunAsync(std::function<void()> work) {
    for (int running = numThreads;;) {
        if (running >= maxThreads) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            // Counting up and checking the limit are one step. If two callers both read 7, one
            // makes it 8; the other's exchange fails, loads 8 into running, and it sleeps.
            running = numThreads;
        } else if (numThreads.compare_exchange_weak(running, running + 1))
            break;
    }
    RunAside([work = std::move(work)] { RunAction(work); });
}

void Loom::RunAction(const std::function<void()>& action) {
    try {
        action();
    } catch (...) {}  // whoever gives work away hears of its failure from the work itself
    // Reached after a failure too. A place not given back would be lost for good, and after eight
    // of them RunAsync would wait forever.
    --numThreads;
}

// A number that is already taken keeps its first routine, because emplace doesn't overwrite.
void Loom::AddTask(std::function<Routine()> routine, int id) { TaskIEDic.emplace(id, std::move(routine)); }

void Loom::AddTaskAndStart(std::function<Routine()> routine, int id) {
    AddTask(std::move(routine), id);
    StartTask(id);
}

void Loom::StartTask(int id) {
    if (const auto task = TaskIEDic.find(id); task != TaskIEDic.end()) TaskCorDic[id] = Current()->StartRoutine(task->second());
}

void Loom::CancelTask(int id) {
    const auto running = TaskCorDic.find(id);
    if (running == TaskCorDic.end()) return;
    running->second.Stop();
    TaskCorDic.erase(running);
    TaskIEDic.erase(id);
}

void Loom::ClearAllTask() {
    for (auto& [id, running] : TaskCorDic) running.Stop();
    TaskCorDic.clear();
    TaskIEDic.clear();
}

CLASS(Loom, Behaviour) {}
