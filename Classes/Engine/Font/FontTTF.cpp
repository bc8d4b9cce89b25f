/*
 * Reads TrueType files with FreeType and gives the atlas the pictures, measures and distance
 * fields of their glyphs. init() opens the faces, adjusts the line metrics and only then creates
 * the atlas, whose worker calls back into renderGlyph() and placeGlyph(). Characters are looked up
 * in the downloaded face first, while line metrics and kerning come from the first face of the
 * list. A face that could not be opened stays as an empty entry without characters.
 */
#include "Font/FontTTF.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <cmath>

#include "Font/DistanceField.h"
#include "Font/FontAtlas.h"
#include "Font/FontManager.h"
#include "Text/Language.h"
#include "Util/FileUtils.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/files/CCUnicode.h"

namespace vorlane {

namespace {

// FreeType counts in 64ths of a pixel: 96 is 1.5 pixels and becomes 2.
int rounded(FT_Pos value) { return static_cast<int>(std::lround(static_cast<double>(value) / 64)); }

// A face that reads from bytes in memory, which it keeps.
class Face {
public:
    Face() = default;
    // The other one gives its face away, so that only one of the two closes it.
    Face(Face&& other) noexcept : _bytes(std::move(other._bytes)), _face(std::exchange(other._face, nullptr)) {}
    ~Face() { close(); }

    bool open(FT_Library library, std::string bytes, int size) {
        // The old face reads from the old bytes, so it has to be closed before they are replaced.
        close();
        _bytes = std::make_unique<std::string>(std::move(bytes));
        const auto* data = reinterpret_cast<const FT_Byte*>(_bytes->data());
        if (FT_New_Memory_Face(library, data, static_cast<FT_Long>(_bytes->size()), 0, &_face) != 0) {
            _face = nullptr;
            return false;
        }
        // At 72 dpi a point is a pixel, and sizes are given in 64ths: 32 becomes 2048.
        if (_selectCharacters() && FT_Set_Char_Size(_face, size * 64, size * 64, 72, 72) == 0) return true;
        close();
        return false;
    }

    void close() {
        if (_face) FT_Done_Face(std::exchange(_face, nullptr));
    }

    FT_Face get() const { return _face; }
    bool has(char16_t character) const { return _face && FT_Get_Char_Index(_face, character) != 0; }

private:
    // Prefers Unicode. A face without it, such as a symbol font, gets its first character map of a
    // known encoding, and fails if there is none.
    bool _selectCharacters() {
        if (FT_Select_Charmap(_face, FT_ENCODING_UNICODE) == 0) return true;
        for (int i = 0; i < _face->num_charmaps; ++i) {
            const FT_Encoding encoding = _face->charmaps[i]->encoding;
            if (encoding != FT_ENCODING_NONE) return FT_Select_Charmap(_face, encoding) == 0;
        }
        return false;
    }

    // FreeType does not copy the bytes of a memory face. Behind a pointer they keep their address
    // when the Face moves, which a short string held directly would not.
    std::unique_ptr<std::string> _bytes;
    FT_Face _face = nullptr;
};

}  // namespace

struct FontTTF::Faces {
    Faces() {
        if (FT_Init_FreeType(&library) != 0) library = nullptr;
    }
    // FT_Done_FreeType() also destroys the faces that are still open, so they are closed first;
    // otherwise their own destructors would close them a second time.
    ~Faces() {
        all.clear();
        added.close();
        if (library) FT_Done_FreeType(library);
    }

    // Downloaded glyphs go first, then the last face.
    FT_Face find(char16_t character) const {
        if (added.has(character)) return added.get();
        const auto found = std::find_if(all.rbegin(), all.rend(), [&](const Face& face) { return face.has(character); });
        return found == all.rend() ? nullptr : found->get();
    }
    // Null when there is no file or the first one could not be opened; the callers check for it.
    FT_Face main() const { return all.empty() ? nullptr : all.front().get(); }

    FT_Library library = nullptr;
    std::vector<Face> all;
    Face added;
    DistanceField distanceField;
};

Font::~Font() = default;

FontTTF::FontTTF() : _faces(new Faces) {}
FontTTF::~FontTTF() = default;

FontTTF* FontTTF::create(int fontId, const std::string& preloadCharacters, const FontAtlasConfig& config) {
    auto* font = autoreleased(new FontTTF);
    return font->init(fontId, preloadCharacters, config) ? font : nullptr;
}

bool FontTTF::init(int fontId, const std::string& preloadCharacters, const FontAtlasConfig& config) {
    _fontId = fontId;
    _config = config;
    _isHinted = isCJKLanguage();
    _fontFiles = FontManager::getInstance()->getFontFiles(fontId, false);
    for (const std::string& file : _fontFiles) {
        Face face;
        if (_faces->library) face.open(_faces->library, FileUtils::readFile(FontManager::getFontFolder() + file), config.fontSize);
        _faces->all.push_back(std::move(face));
    }
    // Comes before the atlas, as its worker needs the baseline shift for getAscender().
    _adjustMetrics();
    _atlas = FontAtlas::create(this, preloadCharacters, config);
    return true;
}

// The faces sit differently in their lines; these values bring them to the same height.
void FontTTF::_adjustMetrics() {
    // Shares are 64ths of the font size, rounded down: at 32 pixels 66 gives 33 and 81 gives 40.
    const auto scaled = [this](int share) { return _config.fontSize * share / 64; };
    if (_fontId == 0) _lineHeight = scaled(66);
    if (_fontId == 2) _baselineShift = scaled(isLanguage("ja_JP") ? 18 : 10);
    if (_fontId == 2 && isLanguage("ja_JP")) _lineHeight = scaled(81);
    if (_fontId == 3) {
        _lineHeight = scaled(66);
        _baselineShift = scaled(20);
    }
}

int FontTTF::getLineHeight() const {
    if (_lineHeight >= 0) return _lineHeight;
    const FT_Face face = _faces->main();
    return face ? rounded(face->size->metrics.height) : _config.fontSize;
}

int FontTTF::getAscender() const {
    const FT_Face face = _faces->main();
    // The shift makes the ascender smaller and so lifts the letters: 34.4 pixels with a shift of 5
    // give 29.
    return face ? static_cast<int>(static_cast<float>(face->size->metrics.ascender) / 64 - static_cast<float>(_baselineShift)) : 0;
}

void FontTTF::loadAddedFonts() {
    const std::vector<std::string> names = FontManager::getInstance()->getFontFiles(_fontId, true);
    if (names.empty() || !_faces->library) return;
    const std::string path = FileUtils::resolveContentPath("font/" + names.front() + "_added.ttf");
    // Replaces the glyphs that were added before. Characters the atlas holds as missing are tried
    // again with the next text that has them.
    if (!path.empty()) _faces->added.open(_faces->library, FileUtils::readFile(path), _config.fontSize);
}

bool FontTTF::hasGlyph(char16_t character) const { return _faces->find(character) != nullptr; }

int FontTTF::getKerning(char16_t first, char16_t second) const {
    const FT_Face face = _faces->main();
    if (!face) return 0;
    const FT_UInt a = FT_Get_Char_Index(face, first), b = FT_Get_Char_Index(face, second);
    FT_Vector kerning;
    // Index 0 stands for a character that the face lacks, so a pair that is partly drawn from
    // another face gets no kerning.
    if (a == 0 || b == 0 || FT_Get_Kerning(face, a, b, FT_KERNING_DEFAULT, &kerning) != 0) return 0;
    return rounded(kerning.x);
}

void FontTTF::getKernings(const std::u16string& text, std::vector<int>& out) const {
    // One value for each pair: "AVA" has two. They stay 0 when the face has no kerning.
    out.assign(text.empty() ? 0 : text.size() - 1, 0);
    const FT_Face face = _faces->main();
    if (!face || !FT_HAS_KERNING(face)) return;
    for (std::size_t i = 0; i < out.size(); ++i) out[i] = getKerning(text[i], text[i + 1]);
}

bool FontTTF::renderGlyph(char16_t character, RenderedGlyph& glyph) {
    constexpr char16_t kNoBreakSpace = 0xA0;  // which not every font has
    const char16_t drawn = character == kNoBreakSpace ? u' ' : character;
    const FT_Face face = _faces->find(drawn);
    if (!face) return false;
    // Without hinting the outlines keep their true shape; the hinted way is used for the fonts of
    // Chinese, Japanese and Korean.
    const FT_Int32 flags = _isHinted ? FT_LOAD_RENDER : FT_LOAD_RENDER | FT_LOAD_NO_HINTING | FT_LOAD_NO_AUTOHINT;
    if (FT_Load_Glyph(face, FT_Get_Char_Index(face, drawn), flags) != 0) return false;
    const FT_GlyphSlot slot = face->glyph;
    glyph.character = character;
    glyph.width = static_cast<int>(slot->bitmap.width);
    glyph.height = static_cast<int>(slot->bitmap.rows);
    glyph.left = slot->bitmap_left;
    // FreeType counts upwards from the baseline, the atlas downwards, hence the sign.
    glyph.top = -slot->bitmap_top;
    glyph.advance = rounded(slot->metrics.horiAdvance);
    // What hangs below the baseline: a height of 20 with 15 above it leaves 5.
    glyph.descent = rounded(slot->metrics.height - slot->metrics.horiBearingY);
    glyph.bitmap = ccIsSpace(drawn) ? nullptr : slot->bitmap.buffer;
    glyph.rowLength = slot->bitmap.pitch;
    return true;
}

void FontTTF::placeGlyph(const RenderedGlyph& glyph, std::vector<unsigned char>& page, int x, int y) {
    if (!glyph.bitmap) return;
    const int width = glyph.width + 2 * _config.spread, height = glyph.height + 2 * _config.spread;
    CCAssert(x + width <= _config.width, "Not enough space horizontally to add the character in the texture");
    CCAssert(y + height <= _config.height, "Not enough space vertically to add the character in the texture");
    // The same strict limit as in FontAtlas::_makeRoom(). It keeps the copy below inside the page.
    if (x + width >= _config.width || y + height >= _config.height) return;
    // The field is a buffer that the next glyph overwrites, so it is copied out at once.
    const std::vector<unsigned char>& field = _faces->distanceField.render(glyph.bitmap, glyph.width, glyph.height, glyph.rowLength, _config.spread);
    for (int row = 0; row < height; ++row) {
        // Pages are stored row by row: on a page 512 wide, x 10 and y 5 begin at byte 2570.
        std::copy_n(field.begin() + row * width, width, page.begin() + (y + row) * _config.width + x);
    }
}

}  // namespace vorlane
