// The seed of every stream that nobody seeded. All players of a run have the same; whoever keeps the run sets the answer.
#pragma once

inline int (*seed_of_the_unseeded)() = [] { return 0; };
