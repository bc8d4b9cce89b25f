#include <algorithm>
#include <string_view>

#include "Font/FontAtlas.h"
#include "Font/FontTTF.h"
#include "Font/Textfield.h"
#include "Text/Language.h"
#include "cocos2d/files/CCUnicode.h"

// Breaks the lines of a text that is wider than its box. Letters and characters share their indices here.
namespace vorlane {

namespace {

bool isSpace(char16_t unit) { return ccIsSpace(unit) && unit != u'\u00A0'; }

bool isCJKCharacter(char16_t unit) {
    constexpr struct {
        char16_t first, last;
    } kRanges[] = {
        {0x4E00, 0x9FBF}, {0x2E80, 0x2FDF}, {0x2FF0, 0x31BF}, {0x31C0, 0x4DFF}, {0xAC00, 0xD7AF}, {0xF900, 0xFAFF}, {0xFE30, 0xFE4F},
    };
    return std::any_of(std::begin(kRanges), std::end(kRanges), [unit](const auto& range) { return unit >= range.first && unit <= range.last; });
}

std::u16string trimmed(const std::u16string& line) {
    std::size_t first = 0, last = line.size();
    while (first < last && isSpace(line[first])) ++first;
    while (last > first && isSpace(line[last - 1])) --last;
    return line.substr(first, last - first);
}

// How good a place between two characters is for a break: 0 none, 4 the best.
int breakClass(char16_t a, char16_t b) {
    if (isBreakingSpace(a) || isBreakingSpace(b)) return 4;
    if (!isLanguage("ja_JP")) return !isKoreanLanguage() && isCJKCharacter(a) ? 4 : 0;
    if (isNoBreakMark(a) || isNoBreakMark(b) || isOpeningBracket(a) || isClosingPunctuation(b)) return 0;
    if (isOpeningBracket(b) || isClosingPunctuation(a)) return 3;
    if (isKatakana(a) != isKatakana(b)) return 2;
    return (isHiragana(a) || isHiragana(b)) && !isSmallKana(b) ? 1 : 0;
}

// Whether the word that ends here is the first one of another sentence, or of what a colon announces.
bool endsFirstWord(const std::u16string& text, std::size_t end) {
    if (end == 0) return false;
    const std::size_t before = text.find_last_of(u' ', end - 1);
    return before != std::u16string::npos && before > 0 && std::u16string_view(u".!?:").find(text[before - 1]) != std::u16string_view::npos;
}

}  // namespace

void Textfield::_wrap() {
    const float width = _getBox().width;
    if (_style.japaneseBreaking && isLanguage("ja_JP")) _shownText = _breakJapaneseLines(width);
    else _shownText = _breakLinesEvenly(width);
    _font->getKernings(_shownText, _kernings);
}

// Where the pen stood for this letter.
float Textfield::_getLineStart(int letter) const {
    const Letter& first = _letters[static_cast<std::size_t>(letter)];
    return first.position.x - static_cast<float>(first.glyph->offsetX);
}

// Whether it goes on with words of another colour that fit on one line, or with a sentence that has just begun.
bool Textfield::_isJoined(int letter, Joins joins) const {
    if (joins == Joins::nothing || _shownText[static_cast<std::size_t>(letter)] == u'\n') return false;
    const auto end = static_cast<std::size_t>(letter);
    if (joins == Joins::sentenceStarts && _shownText[end] == u' ' && endsFirstWord(_shownText, end)) return true;
    return std::any_of(_colorRuns.begin(), _colorRuns.end(), [this, letter](const ColorRun& run) {
        if (letter <= run.from || letter > run.to || run.to >= static_cast<int>(_letters.size())) return false;
        return _letters[static_cast<std::size_t>(run.to)].getRight() - _getLineStart(std::max(run.from, 0)) <= _getBox().width;
    });
}

bool Textfield::_endsLineWithSentenceStart() const {
    _layOutIfDirty();
    for (std::size_t end = _shownText.find(u'\n'); end != std::u16string::npos; end = _shownText.find(u'\n', end + 1)) {
        if (endsFirstWord(_shownText, end)) return true;
    }
    return false;
}

// A word ends at a space, a line feed or, except in Korean, at a character that stands for itself.
int Textfield::_findWordEnd(int start, Joins joins) const {
    const auto standsAlone = [](char16_t unit) { return unit == u'\n' || isSpace(unit) || (!isKoreanLanguage() && isCJKCharacter(unit)); };
    const int count = static_cast<int>(_shownText.size());
    int end = start + 1;
    if (standsAlone(_shownText[static_cast<std::size_t>(start)])) return end;
    while (end < count && (!standsAlone(_shownText[static_cast<std::size_t>(end)]) || _isJoined(end, joins))) ++end;
    return end;
}

// A word that is wider than the box stands alone on its line.
std::u16string Textfield::_breakLines(float width, Joins joins) const {
    std::u16string text, line;
    float lineStart = 0;
    const int count = static_cast<int>(_shownText.size());
    for (int i = 0, end; i < count; i = end) {
        end = _findWordEnd(i, joins);
        const std::u16string word = _shownText.substr(static_cast<std::size_t>(i), static_cast<std::size_t>(end - i));
        const bool isFeed = word == u"\n";
        if (!isFeed && isSpace(word[0])) {
            if (!line.empty()) line += word;
            continue;
        }
        const bool fits = isFeed || line.empty() || _letters[static_cast<std::size_t>(end - 1)].getRight() - lineStart <= width;
        if (isFeed || !fits) {
            text += trimmed(line) + u"\n";
            line.clear();
        }
        if (isFeed) continue;
        if (line.empty()) lineStart = _getLineStart(i);
        line += word;
    }
    return text + trimmed(line);
}

// As narrow as it gets without another line, so that no word stands alone on the last one. Words are joined where that takes none either.
std::u16string Textfield::_breakLinesEvenly(float width) const {
    const auto countBreaks = [](const std::u16string& text) { return std::count(text.begin(), text.end(), u'\n'); };
    std::u16string best = _breakLines(width);
    if (countBreaks(best) == 0) return best;
    Joins joins = Joins::nothing;
    for (const Joins more : {Joins::colored, Joins::sentenceStarts}) {
        std::u16string joined = _breakLines(width, more);
        if (countBreaks(joined) != countBreaks(best) && !_keepsSentenceStarts) break;
        best = std::move(joined);
        joins = more;
    }
    for (float tooNarrow = 0; width - tooNarrow > 1;) {
        const float middle = (tooNarrow + width) / 2;
        std::u16string text = _breakLines(middle, joins);
        if (countBreaks(text) > countBreaks(best)) {
            tooNarrow = middle;
        } else {
            width = middle;
            best = std::move(text);
        }
    }
    return best;
}

// The last place to break before a letter that is too much, or the best one; -1 when there is none.
int Textfield::_findBreak(int index, int floor) const {
    int found = -1, best = 0;
    for (int i = index; i > floor && best < 4; --i) {
        const int place = breakClass(_shownText[static_cast<std::size_t>(i - 1)], _shownText[static_cast<std::size_t>(i)]);
        if (place <= best) continue;
        found = i - 1;
        best = place;
        if (!_style.bestBreak) break;
    }
    return found;
}

std::u16string Textfield::_breakJapaneseLines(float width) const {
    std::u16string text;
    int first = 0;
    const int count = static_cast<int>(_shownText.size());
    const auto endLine = [&](int last) {
        text += trimmed(_shownText.substr(static_cast<std::size_t>(first), static_cast<std::size_t>(last - first + 1))) + u"\n";
        first = last + 1;
    };
    for (int i = 0; i < count; ++i) {
        const char16_t character = _shownText[static_cast<std::size_t>(i)];
        if (character == u'\n') {
            endLine(i - 1);
            first = i + 1;
            continue;
        }
        const char16_t next = i + 1 < count ? _shownText[static_cast<std::size_t>(i + 1)] : u'\n';
        const float taken = _letters[static_cast<std::size_t>(i)].getRight() - _getLineStart(first);
        const bool endsSentence = isJapaneseSentenceEnd(character) && next != u'\n' && breakClass(character, next) > 0;
        if (taken > width && i > first) {
            int last = _findBreak(i, first);
            if (last < 0 && _style.keepOverflowingWords) continue;
            if (last < 0) last = i - 1;
            endLine(last);
            i = last;
        } else if (endsSentence && taken > width / 2) {
            endLine(i);  // the next sentence begins a line of its own
        }
    }
    if (first < count) endLine(count - 1);
    if (!text.empty()) text.pop_back();
    return text;
}

}  // namespace vorlane
