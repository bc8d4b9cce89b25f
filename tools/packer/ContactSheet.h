#pragma once

#include <string>
#include <vector>

#include "Canvas.h"
#include "Drawing.h"
#include "Scene.h"

// What helps while drawing.
namespace packer {

// All frames of a sheet, pictures or film source on one page, with their names, shrunk where they are large.
Canvas showFrames(const Drawing& drawing, Pack& pack);

// Every thing that a scene asks for by itself, as large as in a window of 1366 x 768, and a table of them.
Canvas showThings(const Scene& scene);
std::string listThings(const Scene& scene);

// The numbered parts of an icon, each drawn dark on a pale copy of the whole.
Canvas showParts(const std::string& svg);

}  // namespace packer
