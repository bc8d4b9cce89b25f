#pragma once

#include "sound/Score.h"

namespace packer::sound {

// Lets the instruments play and brings the sum to its loudness.
Stereo mix(const Piece& piece);

}  // namespace packer::sound
