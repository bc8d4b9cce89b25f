/*
 * Draws the letters of one font as distance fields into pages of one byte per pixel and remembers
 * where each lies. The preload characters are drawn on a worker thread; the main thread then joins
 * it, uploads its pages as textures and marks the font as loaded. Later texts add their letters on
 * the calling thread to the last page, which is uploaded again. While _generating is set, letters,
 * pages and pen belong to the worker, so the main thread has to pass through _finishGeneration()
 * before it changes them.
 */
#include "Font/FontAtlas.h"

#include <algorithm>
#include <memory>

#include "Font/FontManager.h"
#include "Font/FontTTF.h"
#include "Json/CCJSONConverter.h"
#include "Util/FileUtils.h"
#include "Util/SchedulerHelper.h"
#include "Util/utilsData.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/files/CCUnicode.h"
#include "system/Threads.h"

namespace vorlane {

FontAtlas::FontAtlas(FontTTF* font, const FontAtlasConfig& config) : _font(font), _config(config) {}

FontAtlas::~FontAtlas() {
    // A std::thread that is destroyed while still joinable ends the program, and the worker uses
    // this atlas up to its end.
    if (_worker.joinable()) _worker.join();
}

FontAtlas* FontAtlas::create(FontTTF* font, const std::string& preloadCharacters, const FontAtlasConfig& config) {
    if (!font) return nullptr;
    auto* atlas = autoreleased(new FontAtlas(font, config));
    // Has to come before the worker starts, which reads _pregenerated without a lock.
    atlas->_loadPregenerated();
    std::u16string characters;
    if (ccUtf8ToUtf16(preloadCharacters, characters) && !characters.empty()) atlas->addCharacters(characters, false);
    return atlas;
}

void FontAtlas::_loadPregenerated() {
    const std::string path = FontManager::getFontFolder() + "generated/" + _config.name + "_atlas.json";
    if (_config.name.empty() || !FileUtils::fileExists(path)) return;
    _pregenerated = CCJSONConverter::sharedConverter()->dictionaryFromString(FileUtils::readFile(path));
}

const LetterDefinition* FontAtlas::getLetterDefinition(char16_t character) const {
    const auto found = _letters.find(character);
    return found == _letters.end() ? nullptr : &found->second;
}

// --- adding

void FontAtlas::addCharacters(const std::u16string& text, bool synchronous) {
    if (!synchronous) {
        // Assigning to a std::thread that is still joinable ends the program too.
        if (_worker.joinable()) _worker.join();
        SchedulerHelper::getInstance();  // made here, on the main thread
        // Set before the thread starts: _makeRoom() and _startPage() read it on the worker and
        // then neither upload nor drop a page.
        _generating = true;
        _worker = std::thread([this, text, work = std::make_shared<os::BackgroundWork>()] { _generate(text); });
        return;
    }
    _finishGeneration();  // a text that is wanted now waits for the start's letters
    // The last page is enough, as _makeRoom() uploads a page that is full before it begins
    // another.
    if (_prepareLetters(text)) _upload(_textures.size() - 1);
}

// On the worker, which owns everything until the main thread takes it over.
void FontAtlas::_generate(const std::u16string& text) {
    ccSetThreadName("FontAtlas -- generate characters");
    const CCAutoreleasePool pool;
    _prepareLetters(text);
    // The RefPtr keeps the atlas alive until the posted step has run.
    SchedulerHelper::getInstance()->post([atlas = RefPtr<FontAtlas>(this)] { atlas->_finishGeneration(); });
}

void FontAtlas::_finishGeneration() {
    // Both the posted step and a synchronous addCharacters() come here; whichever is first does
    // the work, the other finds the flag cleared.
    if (!_generating) return;
    _worker.join();
    _generating = false;
    for (std::size_t i = 0; i < _textures.size(); ++i) _upload(i);
    // Only the last page still takes letters, so the pixels of the others can go. Their empty
    // entries stay, to keep page and texture indexes equal.
    if (!_pages.empty()) std::fill(_pages.begin(), _pages.end() - 1, Page());
    _pregenerated.reset();
    _startTextures = _textures.size();
    _font->setLoaded();
}

bool FontAtlas::_prepareLetters(const std::u16string& text) {
    bool added = false;
    for (const char16_t character : text) {
        const LetterDefinition* known = getLetterDefinition(character);
        // A character that is repeated in the text is drawn once, since the first one puts it into
        // _letters.
        if (!known || known->missing) added |= _addLetter(character);
    }
    return added;
}

bool FontAtlas::_addLetter(char16_t character) {
    if (_textures.empty()) _startPage();
    LetterDefinition letter;
    letter.character = character;
    RenderedGlyph glyph;
    if (!_font->renderGlyph(character, glyph)) {
        // A line break has no glyph either, but is not marked as missing, so it is not asked for
        // again.
        letter.missing = character != u'\n';
        _letters[character] = letter;
        return false;
    }
    // The box holds the margin on both sides: a glyph 20 wide with a spread of 4 takes 28, and its
    // offset moves 4 to the left.
    letter.width = glyph.width + 2 * _config.spread;
    letter.height = glyph.height + 2 * _config.spread;
    letter.offsetX = glyph.left - _config.spread;
    letter.offsetY = _font->getAscender() + glyph.top - _config.spread;
    letter.advance = glyph.advance;
    letter.descent = glyph.descent;
    letter.empty = !glyph.bitmap;
    // May move the pen to another row or page, so _x, _y and the texture index are read only
    // afterwards.
    _makeRoom(letter.width, letter.height);
    if (!_takePregenerated(letter)) {
        letter.u = static_cast<float>(_x);
        letter.v = static_cast<float>(_y);
        letter.textureIndex = getTextureCount() - 1;
        _font->placeGlyph(glyph, _pages.back(), _x, _y);
    }
    // Moves on for a pregenerated letter too, so that _makeRoom() reaches the next page and loads
    // its file. The 1 keeps neighbours apart.
    _x += letter.width + 1;
    _letters[character] = letter;
    return true;
}

bool FontAtlas::_takePregenerated(LetterDefinition& letter) const {
    if (!_pregenerated) return false;
    // The keys are character codes in decimal: "A" is found under "65".
    CCDictionary* place = utils::getDictionaryForKey(_pregenerated, std::to_string(letter.character));
    CCAssert(place,
             "<FontAtlas> Using a pregenerated atlas, but a glyph loaded at startup is missing from it. Was the pregenerated atlas "
             "updated properly?");
    if (!place) return false;
    letter.u = static_cast<float>(utils::parseIntForKey(place, "u"));
    letter.v = static_cast<float>(utils::parseIntForKey(place, "v"));
    letter.textureIndex = utils::parseIntForKey(place, "t");
    return true;
}

// --- pages

// Goes on in the row, else in a new row, else on a new page.
void FontAtlas::_makeRoom(int width, int height) {
    _tallest = std::max(_tallest, height);
    // The box has to end before the border, not on it: on a page of 512, a box of 32 at 480 goes
    // to the next row. FontTTF::placeGlyph() draws nothing where this does not hold.
    if (_x + width < _config.width && _y + height < _config.height) return;
    _x = 0;
    _y += _tallest;
    if (_y + _tallest < _config.height) return;
    if (!_generating) _upload(_textures.size() - 1);
    _startPage();
    _tallest = height;
}

void FontAtlas::_startPage() {
    const auto size = static_cast<std::size_t>(_config.width) * static_cast<std::size_t>(_config.height);
    if (!_generating && !_pages.empty()) _pages.back() = Page();
    _pages.emplace_back(size);
    _x = _y = _tallest = 0;
    _textures.push_back(RefPtr<CCTexture2D>::adopt(new CCTexture2D));
    if (!_pregenerated) return;
    const std::string path = FontManager::getFontFolder() + "generated/" + _config.name + "_" + std::to_string(_textures.size() - 1) + ".distfield";
    if (!CCAssert(FileUtils::fileExists(path), "<FontAtlas> Loading a pregenerated FontAtlas, but a texture file is missing")) return;
    const std::string bytes = FileUtils::readFile(path);
    // A shorter file leaves the rest of the page at 0, far outside of any glyph; a longer one is
    // cut off.
    std::copy_n(bytes.begin(), std::min(bytes.size(), size), _pages.back().begin());
}

void FontAtlas::_upload(std::size_t index) {
    const CCSize size(static_cast<float>(_config.width), static_cast<float>(_config.height));
    _textures[index]->initWithData(_pages[index].data(), kCCPixelFormatA8, _config.width, _config.height, size);
}

void FontAtlas::reset() {
    if (_generating || _textures.size() <= _startTextures) return;
    ++_generation;
    _textures.resize(_startTextures);
    _pages.resize(_startTextures);
    for (auto letter = _letters.begin(); letter != _letters.end();) {
        letter = letter->second.textureIndex >= static_cast<int>(_startTextures) ? _letters.erase(letter) : std::next(letter);
    }
    // A new page, because the pen stood on one that has just been dropped.
    _startPage();
}

}  // namespace vorlane
