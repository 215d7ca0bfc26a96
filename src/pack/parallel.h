// Spreads work over all processors.
#pragma once

#include <cstddef>
#include <functional>

// Calls work(0) to work(count - 1), several at a time. What one of them throws is thrown again when all are done.
void Parallel(std::size_t count, const std::function<void(std::size_t)>& work);
