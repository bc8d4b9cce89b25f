#pragma once

#include <string>
#include <vector>

#include "Atlas.h"
#include "Drawing.h"

namespace packer {

// Writes STEM.plist and its texture STEM.pvr.ccz.
void writeSheet(const std::vector<std::string>& names, const std::vector<AtlasFrame>& frames, const std::string& stem, Pack& pack);
void writeSheet(const Drawing& drawing, const std::string& stem, Pack& pack);

}  // namespace packer
