/*
 * Opens a font with FreeType on the object's own copy of its bytes, since FreeType goes on reading
 * from there.
 */
#include "Face.h"

#include <stdexcept>

namespace packer {

Face::Face(const std::string& bytes) : _bytes(bytes) {
    const auto* data = reinterpret_cast<const FT_Byte*>(_bytes.data());
    if (FT_Init_FreeType(&_library) == 0 && FT_New_Memory_Face(_library, data, static_cast<FT_Long>(_bytes.size()), 0, &_face) == 0) return;
    // No destructor runs when a constructor throws, so the library is released here.
    FT_Done_FreeType(_library);
    throw std::runtime_error("no font that can be read");
}

Face::~Face() {
    FT_Done_Face(_face);
    FT_Done_FreeType(_library);
}

FT_GlyphSlot Face::load(FT_UInt glyph) const {
    if (FT_Load_Glyph(_face, glyph, FT_LOAD_NO_SCALE) != 0) throw std::runtime_error("a letter can't be read");
    return _face->glyph;
}

}  // namespace packer
