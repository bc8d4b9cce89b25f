/*
 * Shows a string as textured quads from the distance-field atlas of its font. Most setters only
 * store a value and mark the field dirty; the next measurement or visit() lays it out again.
 * Colour, opacity and smoothing are written straight into the finished quads, through the quad
 * range that each letter knows. Scaling means another font size, so a text with fixed dimensions
 * breaks its lines anew. A field that belongs to a batch node keeps its quads up to date but
 * leaves the drawing to the batch.
 */
#include "Font/Textfield.h"

#include <algorithm>
#include <cmath>

#include "Font/Batch/TTFQuadBatchNode.h"
#include "Font/Batch/TextfieldBatchNode.h"
#include "Font/FontAtlas.h"
#include "Font/FontManager.h"
#include "Font/FontTTF.h"
#include "Shader/ShaderPrograms.h"
#include "Util/utilsNodes.h"
#include "Util/utilsText.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/files/CCUnicode.h"
#include "cocos2d/gl/CCGLProgram.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/gl/CCShaderCache.h"

namespace vorlane {

Textfield* Textfield::create(const std::string& text, const TextStyle& style, const TextStroke& stroke, const CCSize& dimensions) {
    auto* field = autoreleased(new Textfield);
    return field->initWithString(text, style, stroke, dimensions) ? field : nullptr;
}

Textfield* Textfield::createWithStyle(const std::string& text, const TextStyle& style, const CCSize& dimensions) {
    return create(text, style, TextStroke::none, dimensions);
}

Textfield* Textfield::createWithGradient(const std::string& text, const TextStyle& style, const TextStroke& stroke, int gradient,
                                         const CCSize& dimensions) {
    TextStyle inGradient = style;
    inGradient.gradient = gradient;
    return create(text, inGradient, stroke, dimensions);
}

Textfield::~Textfield() = default;

bool Textfield::initWithString(const std::string& text, const TextStyle& style, const TextStroke& stroke, const CCSize& dimensions) {
    // Null both for a font that was not loaded and for one of another class; the check below
    // catches both.
    _font = dynamic_cast<FontTTF*>(FontManager::getInstance()->getFont(style.fontId));
    if (!CCAssert(_font, "<TextField::initWithString> Font not loaded in FontManager, make sure FontManager::loadFont is called first")) return false;
    _style = style;
    _stroke = stroke;
    _dimensions = dimensions;
    // visit() compares this with the atlas to notice that letters were dropped.
    _atlasGeneration = _font->getFontAtlas()->getGeneration();
    setAnchorPoint({0.5f, 0.5f});
    _updateShader(false);
    setFontSize(style.fontSize);
    _text = text;
    return true;
}

// --- settings

void Textfield::_markDirty() { _isDirty = true; }

void Textfield::setString(const std::string& text) {
    if (text == _text) return;
    _text = text;
    _keepsSentenceStarts = false;
    // These runs hold character positions of the old text and would hit the wrong letters in the
    // new one.
    _scaleRuns.clear();
    _colorRuns.clear();
    _markDirty();
}

// Letters are laid out at the size of the atlas and the node is scaled: 48 on an atlas of 32 gives
// 1.5.
float Textfield::getDisplayScale() const { return _fontSize / static_cast<float>(_font->getConfig().fontSize); }

void Textfield::setFontSize(float size) {
    _fontSize = size;
    // The setScale() of the base class, as the one of this class would lead back here.
    CCNodeRGBA::setScale(getDisplayScale());
    _smoothingIsDirty = true;
    // Without dimensions or a batch the scale of the node is enough. With dimensions the lines may
    // end elsewhere at another size.
    if (_dimensions.width > 0 || _dimensions.height > 0 || _batch) _markDirty();
}

void Textfield::setUpperCase(bool on) {
    _style.upperCase = on;
    _markDirty();
}

void Textfield::setGradient(int preset) {
    _style.gradient = preset;
    _markDirty();
}

void Textfield::setStroke(const TextStroke& stroke) {
    _stroke = stroke;
    // A stroke needs another program than plain text, and a text that is grey has to stay grey.
    _updateShader(_greyProgram != nullptr);
    _markDirty();
}

// Each round lays the text out again. The limit is tested before the step, so the last step can
// end up to 0.05 below minScale.
void Textfield::shrinkToLines(int maxLines, float minScale) {
    while (getLineCount() > maxLines && getScale() > minScale) setScale(getScale() - 0.05f);
}

void Textfield::fitInto(const CCSize& room, float maxScale) {
    constexpr float kSmallest = 0.05f, kWorthIt = 0.85f;
    _keepsSentenceStarts = false;
    setScale(maxScale);
    // Without a width no line is broken, so the size changes in proportion and one calculation
    // replaces the search. It measures at maxScale, which was set just before.
    if (_dimensions.width <= 0) return setScale(maxScale * std::min(1.0f, utils::getNodeFitScale(this, room)));
    _shrinkInto(room, kSmallest);
    const float largest = getScale();
    // The first search gave the largest size that fits. If a line then ends with the start of a
    // sentence, a second one forbids that, but it may cost at most 15 percent: from 1.0 it has to
    // fit at 0.85 or more, or the first result comes back.
    if (!_endsLineWithSentenceStart()) return;
    _keepsSentenceStarts = true;
    _markDirty();
    if (_shrinkInto(room, kWorthIt * largest)) return;
    _keepsSentenceStarts = false;
    setScale(largest);
}

bool Textfield::_shrinkInto(const CCSize& room, float minScale) {
    constexpr float kStep = 0.97f;
    const auto fits = [&] {
        const CCSize size = boundingBox().size;
        return size.width <= room.width && size.height <= room.height;
    };
    while (!fits()) {
        // Looks at the next size before taking it, so the scale does not fall below minScale: from
        // 0.86 the step would lead to 0.834, and with a limit of 0.85 the search gives up.
        if (getScale() * kStep < minScale) return false;
        setScale(getScale() * kStep);
    }
    return true;
}

// --- scale: another font size

void Textfield::setScale(float scale) { setFontSize(scale * _style.fontSize); }

void Textfield::setScale(float x, float y) {
    setFontSize(y * _style.fontSize);
    // The height decides the font size, the width only stretches the node. A later setFontSize()
    // makes both equal again. A height of 0 would divide by zero.
    if (y != 0) CCNodeRGBA::setScale(getDisplayScale() * x / y, getDisplayScale());
}

// A style of size 0 has no ratio and counts as 1.
float Textfield::getScale() const { return _style.fontSize == 0 ? 1 : _fontSize / _style.fontSize; }

float Textfield::getScaleX() const {
    const float y = CCNodeRGBA::getScaleY();
    // The stretch is stored nowhere but in the node, so it is taken back from the ratio of its two
    // scales.
    return getScale() * (y == 0 ? 1 : CCNodeRGBA::getScaleX() / y);
}

// --- runs

bool Textfield::_addRun(std::vector<Run>& runs, int from, int to, float factor, const char* fault) {
    // The source text that the indexes are checked against comes from the layout.
    _layOutIfDirty();
    const int count = static_cast<int>(_sourceText.size());
    from = std::max(from, 0);
    // Both ends belong to the run, and a negative end means the last character. On an empty text
    // each run is refused.
    if (to < 0) to = count - 1;
    if (!CCAssert(from < count && to < count, fault)) return false;
    runs.push_back({from, to, factor});
    _markDirty();
    return true;
}

void Textfield::setCharScale(int from, int to, float factor) { _addRun(_scaleRuns, from, to, factor, "<TextField::setColor> index overflow"); }

void Textfield::setLineHeight(int from, int to, float factor) {
    _addRun(_lineHeightRuns, from, to, factor, "<TextField::setLineHeight> index overflow");
}

void Textfield::setColor(const ccColor3B& color, int from, int to) {
    _layOutIfDirty();
    const ColorRun run{from, to, color};
    const bool isWhole = from <= 0 && to < 0;
    if (isWhole) _colorRuns.clear();  // they would not show any more
    _colorRuns.push_back(run);
    // Otherwise the quads are recoloured in place, without a layout. The run is kept either way,
    // so that it is there for later layouts.
    if (_lineCount > 1 && !isWhole) layOut();  // its lines may end elsewhere now
    else _applyColor(run);
}

void Textfield::setColor(const ccColor3B& color) {
    CCNodeRGBA::setColor(color);
    // -1 and -1 stand for the whole text, which also removes the colours of single parts.
    setColor(color, -1, -1);
}

void Textfield::setColorForSubstring(const std::string& substring, const ccColor3B& color) {
    const int start = utils::findUtf8(_text, substring, 0);
    // The end is included: a find at 4 with 3 characters colours 4 to 6. A negative start means
    // that it was not found.
    if (start >= 0) setColor(color, start, start + utils::utf8Length(substring) - 1);
}

void Textfield::setCharScaleForSubstring(const std::string& substring, float factor) {
    const int start = utils::findUtf8(_text, substring, 0);
    if (start >= 0) setCharScale(start, start + utils::utf8Length(substring) - 1, factor);
}

void Textfield::_applyColor(const ColorRun& run) {
    const int count = static_cast<int>(_sourceToLetter.size());
    // Ends beyond the text are cut off here, where _addRun() refuses them.
    const int last = run.to < 0 ? count - 1 : std::min(run.to, count - 1);
    for (int i = std::max(run.from, 0); i <= last; ++i) {
        // Runs count characters of the source text, so the map has to lead to the laid-out letter.
        const Letter& letter = _letters[static_cast<std::size_t>(_sourceToLetter[static_cast<std::size_t>(i)])];
        for (int quad = letter.firstQuad; quad < letter.firstQuad + letter.quadCount; ++quad) {
            TextQuad& corners = letter.atlas->editQuad(quad);
            for (TextVertex* corner : {&corners.tl, &corners.bl, &corners.tr, &corners.br}) {
                // Alpha stays as it is, since _applyOpacity() manages it; otherwise a colour
                // change would uncover letters the typewriter still hides.
                corner->color = {run.color.r, run.color.g, run.color.b, corner->color.a};
            }
        }
    }
}

// --- opacity

void Textfield::onDisplayedColorChanged() {
    // While the field is dirty its quads belong to an outdated layout.
    if (!_isDirty) _applyOpacity();
}

void Textfield::_applyOpacity() {
    for (const Letter& letter : _letters) {
        // The letter's own opacity times that of the node: 255 with 128 gives 128, and a hidden
        // letter stays at 0.
        const auto alpha = static_cast<GLubyte>(letter.opacity * getDisplayedOpacity() / 255);
        for (int quad = letter.firstQuad; quad < letter.firstQuad + letter.quadCount; ++quad) {
            TextQuad& corners = letter.atlas->editQuad(quad);
            corners.tl.color.a = corners.bl.color.a = corners.tr.color.a = corners.br.color.a = alpha;
        }
    }
}

void Textfield::startTypewriter() {
    // The letters have to exist before they can be hidden.
    _layOutIfDirty();
    _typedLetters = 0;
    for (Letter& letter : _letters) letter.opacity = 0;
    _applyOpacity();
}

// Returns true once the last letter is shown: three letters give false, false, true. Further calls
// keep returning true, and an empty text does so at once.
bool Textfield::showNextLetter() {
    const int count = static_cast<int>(_letters.size());
    if (_typedLetters >= count) return true;
    _letters[static_cast<std::size_t>(_typedLetters)].opacity = 255;
    _applyOpacity();
    if (_typedLetters == count - 1) return true;
    ++_typedLetters;
    return false;
}

void Textfield::showAllLetters() {
    for (Letter& letter : _letters) letter.opacity = 255;
    // Points at the last letter, so the next showNextLetter() reports the end.
    _typedLetters = std::max(0, static_cast<int>(_letters.size()) - 1);
    _applyOpacity();
}

// --- measures

void Textfield::_layOutIfDirty() const {
    // Measuring is const for the caller, though it may have to bring the layout up to date first.
    if (_isDirty) const_cast<Textfield*>(this)->layOut();
}

void Textfield::forceUpdate() { layOut(); }

int Textfield::getLineCount() const {
    _layOutIfDirty();
    return _lineCount;
}

std::string Textfield::getShownString() const {
    _layOutIfDirty();
    return ccUtf16ToUtf8(_shownText);
}

CCSize Textfield::getContentSize() const {
    // Does not lay out by itself, unlike boundingBox().
    CCAssert(!_isDirty, "calling getContentSize() while Textfield is still dirty, size is not updated yet. Use boundingBox().size instead!");
    return CCNodeRGBA::getContentSize();
}

CCRect Textfield::boundingBox() const {
    _layOutIfDirty();
    const CCSize size = CCNodeRGBA::getContentSize();
    // Stroke sizes are meant for a font of 64 pixels: 2 becomes 1 on an atlas of 32. The edge is
    // added before the transform, so it grows with the text.
    const float edge = _stroke.size > 0 ? _stroke.size * static_cast<float>(_font->getConfig().fontSize) / 64 : 0;
    return nodeToParentTransform().apply(CCRect(-edge, -edge, size.width + 2 * edge, size.height + 2 * edge));
}

// As high as the middle of a capital.
CCPoint Textfield::getMiddleOfSpaces(int first, int count) const {
    constexpr float kCapital = 0.7f;
    _layOutIfDirty();
    // A position outside of the text gives that of the field.
    if (first < 0 || first >= static_cast<int>(_sourceToLetter.size())) return getPosition();
    const Letter& space = _letters[static_cast<std::size_t>(_sourceToLetter[static_cast<std::size_t>(first)])];
    const auto width = static_cast<float>(space.glyph->width), height = static_cast<float>(space.glyph->height);
    // The box of a space is nothing but margin, 8 by 8 with a spread of 4, so half of it leads
    // from its corner to the pen.
    const CCPoint pen = space.position + CCPoint(width / 2, -height / 2);
    const auto room = static_cast<float>(count * space.glyph->advance), capital = kCapital * static_cast<float>(_font->getConfig().fontSize);
    // Three spaces that advance by 8 have their middle at 12, and on an atlas of 32 half a capital
    // is 11.2.
    return nodeToParentTransform().apply(pen + CCPoint(room / 2, capital / 2));
}

// --- drawing

void Textfield::setVisible(bool visible) {
    CCNodeRGBA::setVisible(visible);
    // The batch draws its fields itself and has to learn that one came or went.
    if (_batch) _batch->setDirty();
}

void Textfield::setBatchNode(TextfieldBatchNode* batch) {
    _batch = batch;
    _markDirty();
}

void Textfield::onParentChanged() {
    CCNodeRGBA::onParentChanged();
    // The scale of the parents is part of the smoothing.
    _smoothingIsDirty = true;
    if (!_batch || getParent()) return;  // whoever leaves the batch is no longer drawn by it
    // Before the next line, which forgets the batch.
    _batch->setDirty();
    setBatchNode(nullptr);
}

// Translates the programs meant for sprites: the grey one and the normal one switch between the
// distance-field programs, any other is taken as it is.
void Textfield::setShaderProgram(CCGLProgram* program) {
    if (program && program == getShaderGrey()) {
        // Kept because draw() reads the contrast from it.
        _greyProgram = program;
        _updateShader(true);
    } else if (program == CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionTextureColor)) {
        _greyProgram.reset();
        _updateShader(false);
    } else {
        CCNodeRGBA::setShaderProgram(program);
    }
}

void Textfield::_updateShader(bool grey) {
    const bool hasStroke = _stroke.size > 0;
    if (grey) CCNodeRGBA::setShaderProgram(hasStroke ? getShaderDistanceFieldStrokeGray() : getShaderDistanceFieldGray());
    else CCNodeRGBA::setShaderProgram(hasStroke ? getShaderDistanceFieldStroke() : getShaderDistanceField());
}

// Sharp at every size: the edge is as soft as a pixel of the screen.
void Textfield::refreshSmoothing() {
    const CCAffineTransform place = getParent() ? getParent()->nodeToWorldTransform() : CCAffineTransform();
    const float parentScale = std::hypot(place.a, place.b);  // also when it is turned
    const float scale = getDisplayScale() * (parentScale == 0 ? 1 : parentScale);
    // Changes of up to 2 percent are passed over, so that a slow zoom does not rewrite each quad
    // in each frame.
    if (!_smoothingIsDirty && std::abs(scale - _smoothedScale) <= 0.02f * scale) return;
    _smoothingIsDirty = false;
    _smoothedScale = scale;
    for (const Letter& letter : _letters) {
        const float shown = scale * letter.scale;
        // The smaller a letter is shown, the softer its edge: 0.115 at scale 1, 0.23 at 0.5, and
        // at most 0.5. The limit also covers a scale of 0, which cannot be divided by.
        const float smoothing = shown != 0 && 0.115f / shown < 0.5f ? 0.115f / shown : 0.5f;
        for (int quad = letter.firstQuad; quad < letter.firstQuad + letter.quadCount; ++quad) {
            TextQuad& corners = letter.atlas->editQuad(quad);
            corners.tl.smoothing = corners.bl.smoothing = corners.tr.smoothing = corners.br.smoothing = smoothing;
        }
    }
}

void Textfield::visit() {
    if (!isVisible()) return;
    // The atlas has dropped pages since, so the quads may point to letters that are gone.
    if (_atlasGeneration != _font->getFontAtlas()->getGeneration()) _markDirty();
    _layOutIfDirty();
    // After the layout, because it writes into the new quads.
    refreshSmoothing();
    ccGLPushMatrix();
    transform();
    if (getChildrenCount() > 0) {
        sortAllChildren();
        for (CCNode* child : CCWalk<CCNode>(*getChildren())) child->visit();  // they lie below the text
    }
    draw();
    ccGLPopMatrix();
}

void Textfield::draw() {
    CCGLProgram* program = getShaderProgram();
    if (_batch || !program) return;
    // Uniforms go to the program in use, so this has to come first.
    program->use();
    program->setUniformsForBuiltins();
    if (_stroke.size > 0) {
        program->setUniformLocationWith4f(program->getUniformLocationForName("u_strokeColor"), _stroke.color.r / 255.0f, _stroke.color.g / 255.0f,
                                          _stroke.color.b / 255.0f, _stroke.opacity / 255.0f);
    }
    if (_greyProgram) {
        // The contrast is set on the program that was handed in, while the text is drawn with its
        // own, so the value is carried over for each drawing.
        const float contrast = _greyProgram->getUniformValue1f(_greyProgram->getUniformLocationForName("u_grayContrast"));
        program->setUniformLocationWith1f(program->getUniformLocationForName("u_grayContrast"), contrast);
    }
    // The colours of the vertices are not multiplied by their alpha, so the blending has to do it.
    ccGLBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    // A text can have letters on several pages of the atlas, and each page is a texture and a draw
    // call of its own.
    for (const auto& page : _pages) page->getAtlas()->drawQuads();
}

}  // namespace vorlane
