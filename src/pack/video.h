#pragma once

#include <string>

#include "pack/art/kit/kit.h"
#include "pack/sound/synth.h"

// An Ogg Theora file of drawn frames, each pixel doubled, with this sound. Twice the frames' sides must divide by 16.
std::string EncodeVideo(const std::vector<art::Art>& frames, int rate, const synth::Samples& sound);
