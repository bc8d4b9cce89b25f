#pragma once

#include <string>

#include "sound/Signal.h"

namespace packer::sound {

std::string encode(const Stereo& sound);  // as Ogg Vorbis

}  // namespace packer::sound
