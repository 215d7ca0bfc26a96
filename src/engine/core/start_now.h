// Things start before the next part of a frame. Whoever has to use one earlier starts all that have come until now.
#pragma once

namespace engine {

void StartNow();

}  // namespace engine
