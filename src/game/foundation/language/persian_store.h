// Whether this build is for the store whose players may read from right to left. Whoever knows the channel sets the answer.
#pragma once

inline bool (*for_the_persian_store)() = [] { return false; };
