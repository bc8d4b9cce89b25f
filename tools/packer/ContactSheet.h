#pragma once

#include <string>
#include <vector>

#include "Canvas.h"
#include "Drawing.h"

// Pictures to look at while drawing.
namespace packer {

// All frames of a sheet, pictures or film source on one page, with their names, shrunk where they are large.
Canvas showFrames(const Drawing& drawing, Pack& pack);

// The numbered parts of an icon, each drawn dark on a pale copy of the whole.
Canvas showParts(const std::string& svg);

}  // namespace packer
