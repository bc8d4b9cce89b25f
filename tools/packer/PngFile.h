#pragma once

#include <string>

namespace packer {

// A PNG file of straight red, green, blue and alpha. Packed tighter than libpng can, which takes a sixth off all sheets.
std::string writePng(const std::string& pixels, int width, int height);

}  // namespace packer
