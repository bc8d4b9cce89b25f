#pragma once

#include <vector>

#include "Canvas.h"

// Lays frames out on one texture: each trimmed to what can be seen, some turned, none touching.
namespace packer {

// A frame as it lies on the texture, in the terms of the sheet files.
struct Placed {
    Box frame;                        // place on the texture; width and height as seen upright
    bool rotated = false;             // stored turned a quarter to the right
    double offsetX = 0, offsetY = 0;  // from the centre of the whole frame to that of the trimmed one, y up
    int sourceWidth = 0, sourceHeight = 0;
};

struct AtlasFrame {
    Canvas picture;
    bool whole = false;  // neither trimmed nor turned: frames that are stretched, or whose pixels the game reads
};

struct Atlas {
    Canvas texture;
    std::vector<Placed> frames;  // in the order given
};

Atlas layOut(const std::vector<AtlasFrame>& frames);

}  // namespace packer
