#pragma once

#include "sound/Signal.h"

namespace packer::sound {

// The echoes of a small hall, for what is played into it.
Stereo echo(const Stereo& played);

}  // namespace packer::sound
