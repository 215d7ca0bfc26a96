/*
 * Runs work on a small pool of threads, and hands work over to the main thread. RunAside fills the
 * pool's queue; RunOnMain fills a second list, which TakeBackWork empties on the thread that calls
 * it. Each has its own lock, and no work runs while one is held, so work may itself ask for more.
 */
#include "engine/net/threads.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/core/frame_parts.h"
#include "engine/core/log.h"
#include "engine/net/http.h"

namespace engine {

namespace {

std::atomic<std::thread::id> main_thread = std::this_thread::get_id();

// A std::exception ends this piece of work, and not the thread or the rest of the list.
void Try(const std::function<void()>& work) {
    try {
        work();
    } catch (const std::exception& e) { LogError(std::string("Work beside the game failed: ") + e.what()); }
}

// A few threads that take up whatever lies in the queue.
class ThreadPool {
public:
    ~ThreadPool() {
        {
            const std::lock_guard hold(lock);
            closing = true;
            // Work that hasn't begun is dropped; what is running is awaited by the joins.
            queue.clear();
        }
        more.notify_all();
        for (auto& thread : threads) thread.join();
    }

    void Take(std::function<void()> work) {
        const std::lock_guard hold(lock);
        queue.push_back(std::move(work));
        // A woken thread counts as idle until it has the lock, so the count is compared with the
        // queue: one idle thread and two pieces of work start another thread.
        if (idle < queue.size() && threads.size() < most) threads.emplace_back([this] { Run(); });
        more.notify_one();
    }

    void AwaitRest() {
        std::unique_lock hold(lock);
        rests.wait(hold, [&] { return queue.empty() && idle == threads.size(); });
    }

private:
    void Run() {
        std::unique_lock hold(lock);
        for (;;) {
            ++idle;
            rests.notify_all();
            more.wait(hold, [&] { return closing || !queue.empty(); });
            --idle;
            if (closing) return;
            std::function<void()> work = std::move(queue.front());
            queue.pop_front();
            hold.unlock();
            Try(work);
            // What the work holds is destroyed without the lock, and before AwaitRest can count
            // this thread as idle.
            work = {};
            hold.lock();
        }
    }

    // One less than the cores, within 2 to 4: eight cores give 5 - 1 = 4, an unknown number (0)
    // gives 3 - 1 = 2.
    const std::size_t most = std::clamp(std::thread::hardware_concurrency(), 3u, 5u) - 1;
    std::mutex lock;
    std::condition_variable more, rests;
    std::deque<std::function<void()>> queue;
    std::vector<std::thread> threads;
    std::size_t idle = 0;
    bool closing = false;
};

ThreadPool& Pool() {
    static ThreadPool pool;
    return pool;
}

struct Returned {
    std::mutex lock;
    std::vector<std::function<void()>> work;
};
// Never destroyed: threads may still bring something while the program ends.
Returned& ForMain() {
    static Returned& returned = *new Returned;
    return returned;
}

}  // namespace

void RunAside(std::function<void()> work) { Pool().Take(std::move(work)); }
void AwaitWorkAside() { Pool().AwaitRest(); }

void TakeBackWork() {
    main_thread = std::this_thread::get_id();  // on phones another one loads the program
    std::vector<std::function<void()>> due;
    {
        const std::lock_guard hold(ForMain().lock);
        // Work that is added while this list runs waits for the next call.
        due.swap(ForMain().work);
    }
    for (auto& work : due) Try(work);
}

void RunOnMain(std::function<void()> work) {
    const std::lock_guard hold(ForMain().lock);
    ForMain().work.push_back(std::move(work));
}

bool OnMainThread() { return std::this_thread::get_id() == main_thread.load(); }

}  // namespace engine
