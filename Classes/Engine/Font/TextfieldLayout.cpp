/*
 * Turns the text into letters, each with a position and a scale, from which the quads are then
 * built. Where the text may wrap, the letters are placed twice: the first pass measures the width
 * against the box, the second follows any new line breaks and leaves out the lines that do not
 * fit. Each pass refills _sourceToLetter as it goes, and its size tells the scaling and the runs
 * which source character comes next. Alignment works on the final places, so it follows the last
 * pass.
 */
#include <algorithm>
#include <cmath>

#include "Font/FontAtlas.h"
#include "Font/FontTTF.h"
#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "cocos2d/files/CCUnicode.h"

// Places the letters of a text. All measures are pixels of the atlas, which the node's scale turns into points.
namespace vorlane {

namespace {

// Also stretches the line height of upper-case texts with more than one line: 40 becomes 60.
constexpr float kCapitalScale = 1.5f;

// "12:45" is one; "1245", "12:45 h" and an empty text are not.
bool isClock(const std::u16string& text) {
    return text.find(u':') != std::u16string::npos && text.find_first_not_of(u"0123456789:") == std::u16string::npos;
}

}  // namespace

float Textfield::Letter::getRight() const { return position.x + scale * static_cast<float>(glyph->width); }

void Textfield::layOut() {
    _prepareText();
    const CCSize box = _getBox();
    const bool mayWrap = !_style.noWrap && box.width > 0;
    _placeLetters(mayWrap);
    if (mayWrap && CCNodeRGBA::getContentSize().width > box.width) _wrap();
    // Needed even when nothing was wrapped, because the first pass also kept the lines below the
    // box.
    if (mayWrap) _placeLetters(false);
    if (box.width > 0 || _lineCount >= 2) _alignLines();
    _isDirty = false;
    _buildQuads();
    // New quads carry only the plain colour or the gradient of the style, so the runs have to be
    // applied again after them.
    for (const ColorRun& run : _colorRuns) _applyColor(run);
    _smoothingIsDirty = true;
    refreshSmoothing();
}

// At a node scale of 0.5, a width of 200 points is 400 pixels here. A dimension of 0 stays 0 and
// so still means no limit.
CCSize Textfield::_getBox() const { return {_dimensions.width / CCNodeRGBA::getScaleX(), _dimensions.height / CCNodeRGBA::getScaleY()}; }

void Textfield::_prepareText() {
    ccUtf8ToUtf16(_text, _sourceText);
    _shownText = _sourceText;
    if (_style.upperCase) ccUtf8ToUtf16(TextManager::toUpperCase(_text), _shownText);
    FontAtlas* atlas = _font->getFontAtlas();
    const bool clock = isClock(_shownText);
    // The width of all digits is taken from the 0, which a clock such as "12:45" does not contain
    // itself.
    atlas->addCharacters(clock ? _shownText + u'0' : _shownText, true);
    _atlasGeneration = atlas->getGeneration();
    _digitWidth = clock ? static_cast<float>(atlas->getLetterDefinition(u'0')->advance) : 0;
    _font->getKernings(_shownText, _kernings);
}

// "all": also the lines below the box, for breaking them.
void Textfield::_placeLetters(bool all) {
    _letters.clear();
    _sourceToLetter.clear();
    _lineCount = _shownText.empty() ? 0 : 1 + static_cast<int>(std::count(_shownText.begin(), _shownText.end(), u'\n'));
    int lineHeight = _font->getLineHeight();
    if (_lineCount > 1 && _style.upperCase) lineHeight = static_cast<int>(static_cast<float>(lineHeight) * kCapitalScale);

    int height = lineHeight * _lineCount;
    auto penY = static_cast<float>(height);
    const float boxHeight = _getBox().height;
    if (boxHeight > 0) {
        // Only whole lines count: three lines of 40 in a box of 100 give 80, not 120.
        if (boxHeight < static_cast<float>(height)) height = lineHeight * static_cast<int>(boxHeight / static_cast<float>(lineHeight));
        const auto shown = static_cast<float>(height);
        // The pen starts at the top of the first line, and y grows upwards. With 80 shown in a box
        // of 100 it starts at 100 for top, 80 for bottom and 90 for the middle.
        penY = _style.verticalAlignment == kTextTop ? boxHeight : _style.verticalAlignment == kTextBottom ? shown : (boxHeight + shown) / 2;
    }

    float penX = 0, width = 0, extraHeight = 0;
    for (const char16_t character : _shownText) {
        const LetterDefinition* glyph = _font->getFontAtlas()->getLetterDefinition(character);
        if (character != u'\n') {
            _placeLetter(glyph, penX, penY, extraHeight);
            width = std::max(width, penX);
            continue;
        }
        const auto cursor = static_cast<int>(_sourceToLetter.size());
        // The cursor is the next source character without a letter. The first run that contains it
        // and has a factor other than 1 decides how far the pen goes down.
        const auto run = std::find_if(_lineHeightRuns.begin(), _lineHeightRuns.end(),
                                      [cursor](const Run& r) { return r.factor != 1 && cursor >= r.from && cursor <= r.to; });
        penX = 0;
        penY -= std::floor(static_cast<float>(lineHeight) * (run == _lineHeightRuns.end() ? 1 : run->factor));
        _mapToSource(glyph);
        // A break gets a letter too, so that letters and characters of _shownText share their
        // indices; _getLines relies on it.
        _letters.emplace_back();
        _letters.back().glyph = glyph;
        // Stops once the next line would reach below 0. From 100 with lines of 40 the pen goes to
        // 60, then 20, so two lines remain. The first line is placed even in a box lower than
        // itself.
        if (!all && penY < static_cast<float>(lineHeight)) break;
    }
    CCNodeRGBA::setContentSize(CCSize(std::floor(width), boxHeight > 0 ? boxHeight : std::floor(extraHeight + static_cast<float>(height))));
}

void Textfield::_placeLetter(const LetterDefinition* glyph, float& penX, float penY, float& extraHeight) {
    Letter letter;
    letter.glyph = glyph;
    letter.position = {penX + static_cast<float>(glyph->offsetX), penY - static_cast<float>(glyph->offsetY)};
    auto advance = static_cast<float>(glyph->advance);
    if (_digitWidth > 0 && glyph->character != u':') {
        // Centres the digit in its slot: one with an advance of 12 in a slot of 20 moves right by
        // 4.
        letter.position.x += (_digitWidth - advance) / 2;
        advance = _digitWidth;
    }
    // Must come before _mapToSource, which moves the cursor that the scaling reads.
    extraHeight = std::max(extraHeight, _scaleLetter(letter, advance));
    _mapToSource(glyph);
    const std::size_t index = _letters.size();
    _letters.push_back(letter);
    penX += advance + (index < _kernings.size() ? static_cast<float>(_kernings[index]) : 0);
}

// Makes a letter larger where a run or a capital asks for it, and answers how far it then rises above its line.
float Textfield::_scaleLetter(Letter& letter, float& advance) const {
    const auto cursor = static_cast<int>(_sourceToLetter.size());
    // A character that looks the same in both texts was a capital already: of "Ab", shown as "AB",
    // only the A grows. Digits and spaces are the same in both as well and count as capitals.
    const bool isCapital =
        _style.upperCase && cursor < static_cast<int>(_sourceText.size()) && _sourceText[static_cast<std::size_t>(cursor)] == letter.glyph->character;
    float scale = isCapital ? kCapitalScale : 1;
    // The first run that covers the character wins, and multiplies with the capital's scale: a
    // factor of 2 makes it 3.
    for (const Run& run : _scaleRuns) {
        if (run.factor == 1 || cursor < run.from || cursor > run.to) continue;
        scale *= run.factor;
        break;
    }
    if (scale == 1) return 0;

    const LetterDefinition& glyph = *letter.glyph;
    const auto padding = static_cast<float>(_font->getConfig().spread);
    const float growth = scale - 1;
    // A letter grows downwards from its top left corner; this lifts it so that its baseline stays
    // in place. With a height of 50, padding 5, descent 5 and scale 1.5, the baseline lies 60
    // instead of 40 below the top, so the letter rises by 20.
    const float rise = growth * (static_cast<float>(glyph.height) - padding - static_cast<float>(std::max(glyph.descent, 0)));
    letter.scale = scale;
    letter.position.y += rise;
    if (glyph.character == u' ') {
        advance *= 1.75f;
    } else {
        letter.position.x -= 0.9f * growth * padding;
        // Only the part between the paddings widens the step: a width of 40 with padding 5 at
        // scale 1.5 adds 15.
        advance += (static_cast<float>(glyph.width) - 2 * padding) * growth;
        const bool floats = glyph.character == u'\u4E00' || glyph.character == u'\u3002' || glyph.character == u'\u2022';
        if (floats) letter.position.y += 0.7f * rise;
    }
    // The upper padding grows as well, so the visible top rises less than the box: 17.5 in the
    // example above. Smaller letters give a negative value, which the caller's maximum ignores.
    return rise - padding * growth;
}

// Links the next characters of the source text with the letter that is about to be added. Breaks of lines have none, and spaces
// that fell to a break go to the letter before them.
void Textfield::_mapToSource(const LetterDefinition* glyph) {
    const int letter = static_cast<int>(_letters.size());
    const char16_t shown = glyph ? glyph->character : u'\n';
    const auto matches = [&](char16_t source) { return (_style.upperCase ? TextManager::toUpperChar(source) : source) == shown; };
    std::size_t cursor = _sourceToLetter.size();
    if (cursor >= _sourceText.size() || (shown == u'\n' && !matches(_sourceText[cursor]))) return;
    // For the source "a b" shown as "a\nb", the break adds no entry; the b then gives the skipped
    // space letter 1 and itself letter 2. The shown text must keep the order of the source, since
    // the search only goes forward.
    for (; cursor < _sourceText.size(); ++cursor) {
        if (matches(_sourceText[cursor])) {
            _sourceToLetter.push_back(letter);
            return;
        }
        _sourceToLetter.push_back(std::max(0, letter - 1));
    }
}

std::vector<Textfield::Line> Textfield::_getLines() const {
    std::vector<Line> lines;
    int first = 0;
    const int count = static_cast<int>(_letters.size());
    // Goes one past the end to close the last line. "ab\nc" gives 0 to 1 and 3 to 3, and no
    // letters give one empty line.
    for (int i = 0; i <= count; ++i) {
        if (i < count && _shownText[static_cast<std::size_t>(i)] != u'\n') continue;
        lines.push_back({first, i - 1});
        first = i + 1;
    }
    return lines;
}

// Against the widest line.
void Textfield::_alignLines() {
    if (_style.horizontalAlignment != kTextCenter && _style.horizontalAlignment != kTextRight) return;
    const float contentWidth = CCNodeRGBA::getContentSize().width;
    for (const Line& line : _getLines()) {
        if (line.last < line.first) continue;
        // Lines still start at 0 here, so the right edge of the last letter, less its padding, is
        // the width. In a content width of 300, a line of 200 moves by 50 when centred and by 100
        // to the right.
        const float width = _letters[static_cast<std::size_t>(line.last)].getRight() - static_cast<float>(_font->getConfig().spread);
        const float room = contentWidth - width;
        const float shift = _style.horizontalAlignment == kTextCenter ? room / 2 : room;
        for (int i = line.first; i <= line.last; ++i) _letters[static_cast<std::size_t>(i)].position.x += shift;
    }
}

}  // namespace vorlane
