#pragma once

#include <string>
#include <vector>

#include "Font/TextStyle.h"
#include "cocos2d/nodes/CCNodeRGBA.h"

namespace vorlane {

class FontAtlas;
class FontTTF;
class TextfieldBatchNode;
class TTFTextureAtlas;
class TTFQuadBatchNode;
struct LetterDefinition;

// Draws every text of the game: several lines, with outline, gradient, runs of other colours and sizes, and letter by letter when
// somebody speaks. Its scale changes the font size, so texts stay sharp. It lays itself out when it is first drawn or measured.
class Textfield : public CCNodeRGBA {
public:
    // Dimensions: a width of 0 never wraps, a height of 0 is that of the text. Null when the font is not loaded.
    static Textfield* create(const std::string& text, const TextStyle& style, const TextStroke& stroke, const CCSize& dimensions = CCSizeZero);
    static Textfield* createWithStyle(const std::string& text, const TextStyle& style, const CCSize& dimensions = CCSizeZero);
    static Textfield* createWithGradient(const std::string& text, const TextStyle& style, const TextStroke& stroke, int gradient,
                                         const CCSize& dimensions = CCSizeZero);
    ~Textfield() override;
    bool initWithString(const std::string& text, const TextStyle& style, const TextStroke& stroke, const CCSize& dimensions);

    // --- settings
    void setString(const std::string& text);  // drops the runs of colour and size when it differs
    const std::string& getString() const { return _text; }
    void setFontSize(float size);
    float getFontSize() const { return _fontSize; }
    void setUpperCase(bool on);
    void setGradient(int preset);
    void setStroke(const TextStroke& stroke);
    void disableStroke() { setStroke(TextStroke::none); }
    const TextStyle& getStyle() const { return _style; }
    void shrinkToLines(int maxLines, float minScale);
    // As large as the room allows, up to that scale. A text with a width breaks its lines anew at each size, and gets a little smaller
    // where no line then ends with the first word of a sentence.
    void fitInto(const CCSize& room, float maxScale = 1);

    // --- runs: from and to are characters of the text, both included; -1 means its start or end
    void setColor(const ccColor3B& color, int from, int to);
    void setCharScale(int from, int to, float factor);
    void setLineHeight(int from, int to, float factor);  // of the lines that end in the range
    void setColorForSubstring(const std::string& substring, const ccColor3B& color);
    void setCharScaleForSubstring(const std::string& substring, float factor);
    void resetColorRuns() { _colorRuns.clear(); }

    // --- letter by letter; the caller keeps the time
    void startTypewriter();
    bool showNextLetter();  // true once all are shown
    void showAllLetters();

    // --- measures
    void forceUpdate();
    int getLineCount() const;
    std::string getShownString() const;                     // with its capitals and the breaks of its lines
    float getDisplayScale() const;                          // from the pixels of the atlas to points
    CCPoint getMiddleOfSpaces(int first, int count) const;  // for a sign among the words; in the parent's points

    void setScale(float scale) override;
    void setScale(float x, float y) override;
    void setScaleX(float x) override { setScale(x); }
    void setScaleY(float y) override { setScale(y); }
    float getScale() const override;
    float getScaleX() const override;
    float getScaleY() const override { return getScale(); }
    CCSize getContentSize() const override;
    CCRect boundingBox() const override;
    void setVisible(bool visible) override;
    void setShaderProgram(CCGLProgram* program) override;  // the grey one chooses the grey form of its own
    using CCNodeRGBA::setColor;
    void setColor(const ccColor3B& color) override;
    void visit() override;
    void draw() override;

    // --- for the batch that draws it
    void setBatchNode(TextfieldBatchNode* batch);
    bool isDirty() const { return _isDirty; }
    void layOut();
    void refreshSmoothing();

protected:
    void onDisplayedColorChanged() override;
    void onParentChanged() override;

private:
    // One character of the laid-out text. Its quads follow each other in one atlas.
    struct Letter {
        const LetterDefinition* glyph = nullptr;
        CCPoint position;  // top left corner
        float scale = 1;
        int opacity = 255;
        TTFTextureAtlas* atlas = nullptr;
        int firstQuad = 0, quadCount = 0;

        float getRight() const;
    };
    struct Run {
        int from, to;
        float factor;
    };
    struct ColorRun {
        int from, to;
        ccColor3B color;
    };
    struct Line {
        int first, last;  // letters; none when last < first
    };

    void _markDirty();
    void _layOutIfDirty() const;
    bool _shrinkInto(const CCSize& room, float minScale);
    void _updateShader(bool grey);
    void _preparePages();
    bool _addRun(std::vector<Run>& runs, int from, int to, float factor, const char* fault);
    void _applyColor(const ColorRun& run);
    void _applyOpacity();

    // --- layout, in TextfieldLayout.cpp
    CCSize _getBox() const;  // the dimensions in pixels of the atlas
    void _prepareText();
    void _placeLetters(bool all);
    void _placeLetter(const LetterDefinition* glyph, float& penX, float penY, float& extraHeight);
    float _scaleLetter(Letter& letter, float& advance) const;
    void _mapToSource(const LetterDefinition* glyph);
    std::vector<Line> _getLines() const;
    void _alignLines();

    // --- line breaking, in TextfieldWrap.cpp
    enum class Joins { nothing, colored, sentenceStarts };  // words that stay on one line; each also joins those before it
    void _wrap();
    std::u16string _breakLines(float width, Joins joins = Joins::nothing) const;
    std::u16string _breakLinesEvenly(float width) const;
    std::u16string _breakJapaneseLines(float width) const;
    bool _isJoined(int letter, Joins joins) const;
    bool _endsLineWithSentenceStart() const;
    int _findWordEnd(int start, Joins joins) const;
    int _findBreak(int index, int floor) const;
    float _getLineStart(int letter) const;

    // --- quads, in TextfieldQuads.cpp
    void _buildQuads();
    void _buildLetter(Letter& letter, float lineTop, float lineBottom);
    void _addQuad(Letter& letter, float fromTop, float toTop, const ccColor4B& top, const ccColor4B& bottom);
    TTFTextureAtlas* _getPage(int index) const;

    std::string _text;
    TextStyle _style;
    TextStroke _stroke;
    CCSize _dimensions;
    float _fontSize = 32;
    RefPtr<FontTTF> _font;
    int _atlasGeneration = 0;
    std::vector<RefPtr<TTFQuadBatchNode>> _pages;
    RefPtr<CCGLProgram> _greyProgram;  // whose contrast the text takes over
    TextfieldBatchNode* _batch = nullptr;

    std::u16string _sourceText, _shownText;  // the shown one has capitals and the breaks of its lines
    std::vector<int> _kernings;
    float _digitWidth = 0;  // the same for all digits of a clock, so that it stands still while it runs; 0: each has its own
    std::vector<Letter> _letters;
    std::vector<int> _sourceToLetter;
    std::vector<Run> _scaleRuns, _lineHeightRuns;
    std::vector<ColorRun> _colorRuns;
    bool _keepsSentenceStarts = false;  // with the next word, though it may take another line
    int _lineCount = -1;
    int _typedLetters = 0;
    bool _isDirty = true;
    bool _smoothingIsDirty = true;
    float _smoothedScale = 0;  // what the edges are soft for
};

}  // namespace vorlane
