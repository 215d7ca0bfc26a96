#pragma once

namespace engine {

// Seconds. After a stall the game goes on instead of catching up. Some rays are there for a tenth of a second, and must meet a physics
// step.
constexpr double longest_frame = .08;

}  // namespace engine
