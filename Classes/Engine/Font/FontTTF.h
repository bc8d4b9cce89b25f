#pragma once

#include <memory>

#include "Font/Font.h"

namespace vorlane {

// A character as FreeType draws it. The bitmap is good until the next one is drawn; a space has none.
struct RenderedGlyph {
    char16_t character = 0;
    int width = 0, height = 0;
    int left = 0, top = 0;  // of the bitmap from the pen; negative above the baseline
    int advance = 0, descent = 0;
    const unsigned char* bitmap = nullptr;
    int rowLength = 0;
};

// A TrueType font. It has a FreeType library of its own, so that fonts can draw on different threads at once.
class FontTTF : public Font {
public:
    static FontTTF* create(int fontId, const std::string& preloadCharacters, const FontAtlasConfig& config);
    ~FontTTF() override;

    bool hasGlyph(char16_t character) const override;
    void getKernings(const std::u16string& text, std::vector<int>& out) const override;
    FontAtlas* getFontAtlas() const override { return _atlas; }
    void loadAddedFonts() override;

    virtual bool init(int fontId, const std::string& preloadCharacters, const FontAtlasConfig& config);
    virtual int getKerning(char16_t first, char16_t second) const;
    virtual bool renderGlyph(char16_t character, RenderedGlyph& glyph);
    // Draws the glyph's distance field into a page of the atlas.
    virtual void placeGlyph(const RenderedGlyph& glyph, std::vector<unsigned char>& page, int x, int y);

    const FontAtlasConfig& getConfig() const { return _config; }
    int getLineHeight() const;
    int getAscender() const;  // from the top of a line down to its baseline

private:
    struct Faces;

    FontTTF();
    void _adjustMetrics();

    std::unique_ptr<Faces> _faces;
    FontAtlasConfig _config;
    int _lineHeight = -1;  // -1: that of the face
    int _baselineShift = 0;
    bool _isHinted = false;
};

}  // namespace vorlane
