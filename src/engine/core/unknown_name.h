#pragma once

#include <stdexcept>

namespace engine {

// An enumerator, or a class, that this version doesn't have: a later one may have written it.
struct UnknownName : std::runtime_error {
    using std::runtime_error::runtime_error;
};

}  // namespace engine
