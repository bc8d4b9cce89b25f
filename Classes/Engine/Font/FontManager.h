#pragma once

#include <map>
#include <string>
#include <vector>

#include "Font/Font.h"

namespace vorlane {

// The game's fonts by id: 0 the rounded display face, 1 the plain one, 2 that of Chinese, Japanese and Korean, 3 the Cyrillic one.
// The game language decides which of them an id really means. Fonts are never unloaded.
class FontManager : public CCObject {
public:
    // What is drawn at the start, before anybody asks for it.
    static const char* const kLatinCharacters;
    static const char* const kLowerCaseCharacters;
    static const char* const kTraditionalChineseCharacters;

    static FontManager* getInstance();
    static std::string getFontFolder();

    int resolveFontId(int fontId) const;
    void loadFont(int fontId, const std::string& preloadCharacters, const FontAtlasConfig& config);
    Font* getFont(int fontId) const;                   // null before it was loaded
    bool canDrawAnyOf(const std::string& text) const;  // at least one letter
    bool areFontsLoaded() const;
    void reloadAtlases();     // drops the letters that came after the start
    void reloadAddedFonts();  // after new content has arrived
    std::vector<std::string> getFontFiles(int fontId, bool withoutExtension) const;

private:
    std::map<int, RefPtr<Font>> _fonts;
};

}  // namespace vorlane
