// Samples as files that players know.
#pragma once

#include <string>

#include "pack/sound/tune.h"

namespace synth {

std::string Wav(const Samples& s);
std::string Ogg(const Stereo& s, bool loops);

}  // namespace synth
