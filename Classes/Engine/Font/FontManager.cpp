/*
 * Keeps one font for each resolved id and turns the id that a caller asks for into the one the
 * game language needs. Loading and looking up both go through resolveFontId(), so callers can use
 * the same ids in every language. A font has to be loaded before getFont() finds it; the calls for
 * all fonts at once go over the same map.
 */
#include "Font/FontManager.h"

#include <algorithm>

#include "Font/FontAtlas.h"
#include "Font/FontTTF.h"
#include "Text/Language.h"
#include "Util/FileUtils.h"
#include "cocos2d/files/CCUnicode.h"

namespace vorlane {

const char* const FontManager::kLatinCharacters = "!#%&'()*+,-./0123456789:=?@ABCDEFGHIJKLMNOPQRSTUVWXYZ`abcdefghijklmnopqrstuvwxyz\u00A1 ";
const char* const FontManager::kLowerCaseCharacters = "abcdefghijklmnopqrstuvwxyz\u00A1";
const char* const FontManager::kTraditionalChineseCharacters =
    "0123456789:=?@ABCDEFGHIJKLMNOPQRSTUVWXYZ`"
    "abcdefghijklmnopqrstuvwxyz！的您一在，案。件了得能現中物手？新下犯場請已有：這獲到分來罪量第是發取以人前我";

FontManager* FontManager::getInstance() {
    static auto* manager = new FontManager;
    return manager;
}

std::string FontManager::getFontFolder() { return FileUtils::getBundlePath() + "data/app/font/"; }

// In Chinese, Japanese and Korean each id becomes 2. In Russian 0 becomes 3, while 1 stays 1.
int FontManager::resolveFontId(int fontId) const {
    if (isCJKLanguage()) return 2;
    return isRussianLanguage() && fontId != 1 ? 3 : fontId;
}

void FontManager::loadFont(int fontId, const std::string& preloadCharacters, const FontAtlasConfig& config) {
    const int resolved = resolveFontId(fontId);
    // Several ids can mean one font; the first call decides its characters and configuration,
    // later ones change nothing.
    if (_fonts.count(resolved)) return;
    if (Font* font = FontTTF::create(resolved, preloadCharacters, config)) _fonts[resolved] = font;
}

Font* FontManager::getFont(int fontId) const {
    const auto found = _fonts.find(resolveFontId(fontId));
    return found == _fonts.end() ? nullptr : found->second.get();
}

bool FontManager::canDrawAnyOf(const std::string& text) const {
    std::u16string units;
    const Font* font = getFont(0);
    // Without a font the answer is true, for a text that cannot be converted false.
    if (!font || !ccUtf8ToUtf16(text, units)) return !font;
    return std::any_of(units.begin(), units.end(), [font](char16_t unit) { return unit > u' ' && font->hasGlyph(unit); });
}

// Also true while the map is empty.
bool FontManager::areFontsLoaded() const {
    return std::all_of(_fonts.begin(), _fonts.end(), [](const auto& entry) { return entry.second->isLoaded(); });
}

void FontManager::reloadAtlases() {
    for (const auto& entry : _fonts) entry.second->getFontAtlas()->reset();
}

void FontManager::reloadAddedFonts() {
    for (const auto& entry : _fonts) entry.second->loadAddedFonts();
}

// Expects a resolved id. An unknown one gives an empty list.
std::vector<std::string> FontManager::getFontFiles(int fontId, bool withoutExtension) const {
    std::string name;
    if (fontId == 0) name = "AkkoRoundedPro-MediumItalic";
    if (fontId == 1) name = "Trebuchet_MS";
    if (fontId == 2)
        name = isLanguage("ja_JP")   ? "NotoSansJP-Medium"
               : isLanguage("ko_KR") ? "NotoSansKR-Medium"
               : isLanguage("zh_CN") ? "NotoSansSC-Medium"
                                     : "NotoSansTC-Medium";
    if (fontId == 3) name = "NotoSans-BoldItalic";
    if (name.empty()) return {};
    return {withoutExtension ? name : name + ".ttf"};
}

}  // namespace vorlane
