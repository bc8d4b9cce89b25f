#pragma once

#include <map>
#include <string>
#include <thread>
#include <vector>

#include "Font/Font.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/textures/CCTexture2D.h"

namespace vorlane {

class FontTTF;

// Where a character lies in the atlas, and how it stands in a line. All in pixels.
struct LetterDefinition {
    char16_t character = 0;
    int textureIndex = 0;
    float u = 0, v = 0;
    int offsetX = 0, offsetY = 0;  // from the pen and the top of the line to the top left corner of the box
    int width = 0, height = 0;
    int advance = 0, descent = 0;
    bool empty = true;     // nothing to draw
    bool missing = false;  // no face has it; asked again whenever a text holds it
};

// The letters of one font as distance fields, on pages that grow in number. Those of the start are drawn on a thread of its own
// and handed to the main thread in one step; all later ones are drawn when a text first holds them.
class FontAtlas : public CCObject {
public:
    static FontAtlas* create(FontTTF* font, const std::string& preloadCharacters, const FontAtlasConfig& config);
    ~FontAtlas() override;

    const LetterDefinition* getLetterDefinition(char16_t character) const;  // null when it was never added
    void addCharacters(const std::u16string& text, bool synchronous);
    void reset();  // back to the pages of the start

    int getTextureCount() const { return static_cast<int>(_textures.size()); }
    CCTexture2D* getTexture(int index) const { return _textures[static_cast<std::size_t>(index)]; }
    int getGeneration() const { return _generation; }  // another one: letters that were asked for before are gone

private:
    using Page = std::vector<unsigned char>;

    FontAtlas(FontTTF* font, const FontAtlasConfig& config);
    void _loadPregenerated();
    void _generate(const std::u16string& text);
    void _finishGeneration();
    bool _prepareLetters(const std::u16string& text);
    bool _addLetter(char16_t character);
    bool _takePregenerated(LetterDefinition& letter) const;
    void _makeRoom(int width, int height);
    void _startPage();
    void _upload(std::size_t index);

    FontTTF* const _font;  // owns this atlas
    const FontAtlasConfig _config;
    std::map<char16_t, LetterDefinition> _letters;
    std::vector<RefPtr<CCTexture2D>> _textures;
    std::vector<Page> _pages;  // what has not been uploaded for good: during the start all, later the last
    RefPtr<CCDictionary> _pregenerated;
    int _x = 0, _y = 0, _tallest = 0;  // where the next letter goes
    std::thread _worker;
    bool _generating = false;
    std::size_t _startTextures = 0;
    int _generation = 0;
};

}  // namespace vorlane
