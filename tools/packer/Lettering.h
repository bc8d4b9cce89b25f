#pragma once

#include <string>

#include "FontFile.h"

// Turns words into the outlines of their letters, so that a drawing can bend, stroke and fill them.
namespace packer {

struct Lettering {
    FontChoice font;
    double size = 0;     // of the em
    double spacing = 0;  // between letters
    double arch = 0;     // how far the middle is lifted
    double grow = 0;     // how much taller the ends are than the middle, as a share
    double slant = 0;    // how far the tops lean to the right, as a share of the height
};

struct LetterShapes {
    std::string path;  // in the form of SVG; the middle of the line and of its capitals lies at (0, 0)
    double width = 0;
};

LetterShapes shapeLetters(const std::string& text, const Lettering& look);

}  // namespace packer
