#pragma once

#include "sound/Signal.h"

namespace packer::sound {

// How loud people find a sound, in decibels below the loudest one that a file holds (LUFS).
double loudnessOfMusic(const Stereo& sound);   // on the whole, pauses left out
double loudnessOfEffect(const Stereo& sound);  // at its loudest moment

}  // namespace packer::sound
