#pragma once

#include <string>

#include "Drawing.h"

namespace packer {

// Writes STEM.plist and its texture STEM.pvr.ccz.
void writeSheet(const Drawing& drawing, const std::string& stem, Pack& pack);

}  // namespace packer
