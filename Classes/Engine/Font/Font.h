#pragma once

#include <atomic>
#include <string>
#include <vector>

#include "cocos2d/base/CCObject.h"
#include "vorlane.h"

namespace vorlane {

class FontAtlas;

// How the pages of a font's atlas are made.
struct FontAtlasConfig {
    int width = 512, height = 512;  // of a page, in pixels
    int spread = 4;                 // margin of the distance field around each glyph
    int fontSize = 32;              // pixels
    std::string name;               // of an atlas that was made in advance
};

// A font of the game: which characters it has, how they stand to each other, and the atlas that shows them.
class Font : public CCObject {
public:
    ~Font() override;

    virtual bool hasGlyph(char16_t character) const = 0;
    virtual void getKernings(const std::u16string& text, std::vector<int>& out) const = 0;  // one less than there are characters
    virtual FontAtlas* getFontAtlas() const = 0;
    virtual void loadAddedFonts() {}  // takes in glyphs that were downloaded since

    bool isLoaded() const { return _loaded; }
    void setLoaded() { _loaded = true; }

protected:
    std::vector<std::string> _fontFiles;
    RefPtr<FontAtlas> _atlas;
    int _fontId = 0;

private:
    std::atomic<bool> _loaded{false};
};

}  // namespace vorlane
