/*
 * Starts one thread for each processor, but no more than there are jobs. The threads draw job
 * numbers from one shared counter, so a quick thread simply does more of them.
 */
#include "pack/parallel.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

void Parallel(std::size_t count, const std::function<void(std::size_t)>& work) {
    std::atomic<std::size_t> next = 0;
    std::exception_ptr wrong;
    std::mutex lock;
    std::vector<std::jthread> hands;
    for (std::size_t i = 0; i < std::min<std::size_t>(count, std::max(1u, std::thread::hardware_concurrency())); ++i)
        hands.emplace_back([&] {
            for (std::size_t job; (job = next++) < count;) try {
                    work(job);
                } catch (...) {
                    std::lock_guard hold(lock);
                    // A failure ends only its own job; if several fail, the one stored last is
                    // thrown.
                    wrong = std::current_exception();
                }
        });
    hands.clear();  // waits for all
    if (wrong) std::rethrow_exception(wrong);
}
