#pragma once

#include "Maker.h"

namespace packer {

// NAME.fonts: the fonts of the game, taken from the system's packages. Each line names a file of the game, the font file that
// serves, and the letters that it must have. "digits=" and "lean=" are said in FontFile.h.
class FontMaker : public Maker {
public:
    std::string ending() const override { return ".fonts"; }
    std::vector<std::string> reads(const Source& source) const override;
    void make(const Source& source, Pack& pack) const override;
};

}  // namespace packer
