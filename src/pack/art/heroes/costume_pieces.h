// Bodies, and things that trail behind, for the costumes.
#pragma once

#include "pack/art/heroes/look.h"

namespace art::hero {

Draw coat, gown, apron, kimono, motley, barrel_chest, fur, pelt_and_belt;                        // bodies
Draw cape, long_scarf, fish_tail, bird_wings, bug_wings, thin_tail, comet_tail, backpack, disc;  // behind

}  // namespace art::hero
