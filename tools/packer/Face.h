#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H

#include <string>

namespace packer {

// A font whose letters can be looked up, open as long as the object lives.
class Face {
public:
    explicit Face(const std::string& bytes);  // of a font file
    ~Face();
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;

    FT_Face operator->() const { return _face; }
    operator FT_Face() const { return _face; }

    // A letter in the units of the font. It stays until the next one is asked for.
    FT_GlyphSlot load(FT_UInt glyph) const;
    FT_GlyphSlot loadLetter(FT_ULong code) const { return load(FT_Get_Char_Index(_face, code)); }
    double capitalHeight() const { return static_cast<double>(loadLetter('H')->metrics.height); }

private:
    const std::string _bytes;
    FT_Library _library = nullptr;
    FT_Face _face = nullptr;
};

}  // namespace packer
