/*
 * Builds the quads of each letter in the texture page that holds its glyph, either in pages of the
 * text's own or in those of a batch shared with other texts. Each line is measured first, because
 * a gradient spans its full height; then each visible letter is cut into one or more quads, with
 * colours, texture coordinates and stroke values in the vertices. A letter notes its atlas, first
 * quad and quad count, so its quads can be found again later. The letters must already be placed
 * and aligned.
 */
#include <algorithm>

#include "Font/Batch/TTFQuadBatchNode.h"
#include "Font/Batch/TextfieldBatchNode.h"
#include "Font/FontAtlas.h"
#include "Font/FontTTF.h"
#include "Font/Textfield.h"
#include "Util/utilsMath.h"

// Turns placed letters into what the GPU draws.
namespace vorlane {

namespace {

constexpr float kStrokeUnit = 0.055f;   // of the distance field for a stroke of 1 at a font size of 64
constexpr float kWidestStroke = 0.24f;  // beyond, the edge of a letter's box would show

// Red is in the lowest byte, the order in which _buildLetter takes the colour apart again.
uint32_t pack(const ccColor3B& c) { return 0xFF000000u | static_cast<uint32_t>(c.b) << 16 | static_cast<uint32_t>(c.g) << 8 | c.r; }

// Positions must ascend. With stops at 0, 0.5 and 1, a position of 0.75 lies halfway between the
// second and third colour. Before the first stop the first colour holds, after the last one the
// last.
uint32_t colorAt(const GradientPreset& preset, float position) {
    for (int i = 1; i < preset.count; ++i) {
        if (position > preset.positions[i]) continue;
        const float start = preset.positions[i - 1], span = preset.positions[i] - start;
        // Two stops at the same position would divide by 0; the later colour is taken instead.
        return utils::lerpColor(preset.colors[i - 1], preset.colors[i], span > 0 ? std::max(0.0f, position - start) / span : 1);
    }
    return preset.colors[preset.count - 1];
}

}  // namespace

void Textfield::_preparePages() {
    const FontAtlas* atlas = _font->getFontAtlas();
    _pages.clear();
    // One page for each texture, in the same order, as the glyph's textureIndex picks the page.
    for (int i = 0; i < atlas->getTextureCount(); ++i) _pages.push_back(TTFQuadBatchNode::create(atlas->getTexture(i)));
}

TTFTextureAtlas* Textfield::_getPage(int index) const {
    return _batch ? _batch->getGlyphBatch(index)->getAtlas() : _pages[static_cast<std::size_t>(index)]->getAtlas();
}

void Textfield::_buildQuads() {
    if (_batch) _batch->setDirty();  // its other texts stand in the same pages
    else _preparePages();
    // A hidden text adds nothing to the shared pages, and its letters keep a quadCount of 0.
    if (_batch && !isVisible()) return;
    for (const Line& line : _getLines()) {
        float top = 0, bottom = 0;
        bool isFirst = true;
        for (int i = line.first; i <= line.last; ++i) {
            const Letter& letter = _letters[static_cast<std::size_t>(i)];
            if (letter.glyph->empty) continue;
            const float low = letter.position.y - letter.scale * static_cast<float>(letter.glyph->height);
            // The first visible letter sets both limits, as starting from 0 would pull the bottom
            // of higher lines down to 0.
            top = isFirst ? letter.position.y : std::max(top, letter.position.y);
            bottom = isFirst ? low : std::min(bottom, low);
            isFirst = false;
        }
        for (int i = line.first; i <= line.last; ++i) {
            Letter& letter = _letters[static_cast<std::size_t>(i)];
            if (!letter.glyph->empty) _buildLetter(letter, top, bottom);
        }
    }
}

// A gradient runs over the whole line; a letter gets a quad for each part between two of its colours.
void Textfield::_buildLetter(Letter& letter, float lineTop, float lineBottom) {
    letter.atlas = _getPage(letter.glyph->textureIndex);
    // Read before anything is added. The quads of one letter must be added without others between
    // them, since only the first and the count are kept.
    letter.firstQuad = letter.atlas->getTotalQuads();
    const auto toColor = [this](uint32_t c) {
        return ccColor4B{static_cast<GLubyte>(c), static_cast<GLubyte>(c >> 8), static_cast<GLubyte>(c >> 16), getDisplayedOpacity()};
    };
    if (_style.gradient < 0) {
        const ccColor4B color = toColor(pack(_style.color));
        _addQuad(letter, 0, 1, color, color);
        return;
    }
    const GradientPreset& preset = getGradientPreset(_style.gradient);
    const float lineHeight = std::max(lineTop - lineBottom, 1.0f);
    // Both are shares of the line's height. In a line from 100 down to 60, a letter with its top
    // at 90 and a height of 20 starts at 0.25 and spans 0.5. The lower limits avoid a division by
    // 0.
    const float start = (lineTop - letter.position.y) / lineHeight;
    const float span = std::max(letter.scale * static_cast<float>(letter.glyph->height) / lineHeight, 0.001f);
    float from = start;
    for (int i = 1; i < preset.count; ++i) {
        const bool isLast = i == preset.count - 1;
        // With stops at 0, 0.5 and 1, that letter gets one quad from 0.25 to 0.5 and one from 0.5
        // to 0.75. The last part runs to the letter's end even if the stops end earlier.
        const float to = isLast ? start + span : std::min(preset.positions[i], start + span);
        // The letter begins below this stop, or has already ended above it.
        if (to <= from) continue;
        _addQuad(letter, (from - start) / span, (to - start) / span, toColor(colorAt(preset, from)), toColor(colorAt(preset, to)));
        from = to;
    }
}

// A part of the letter, in shares of its height from the top.
void Textfield::_addQuad(Letter& letter, float fromTop, float toTop, const ccColor4B& top, const ccColor4B& bottom) {
    const LetterDefinition& glyph = *letter.glyph;
    const FontAtlasConfig& config = _font->getConfig();
    const auto width = static_cast<float>(glyph.width), height = static_cast<float>(glyph.height);
    const auto pageWidth = static_cast<float>(config.width), pageHeight = static_cast<float>(config.height);
    // In a batch the corners take in the node's transform as it is now; otherwise they stay in the
    // node's own space.
    const CCAffineTransform place = _batch ? nodeToParentTransform() : CCAffineTransform();

    TextVertex vertex;
    if (_stroke.size > 0) {
        const float fontScale = static_cast<float>(config.fontSize) / 64;
        // The width follows the ratio of atlas size to font size: a stroke of 2 at size 32 from an
        // atlas of 64 gives 0.22, and a stroke of 3 would give 0.33 and is held at 0.24. Dividing
        // by the letter's scale keeps the outline of a larger letter as thick as that of its
        // neighbours.
        const float stroke = fontScale * _stroke.size / (_style.fontSize / 64) * kStrokeUnit / letter.scale;
        vertex.strokeWidth = std::min(stroke, kWidestStroke);
        vertex.strokeX = _stroke.offset.x / pageWidth * fontScale / letter.scale;
        vertex.strokeY = _stroke.offset.y / pageHeight * fontScale / letter.scale;
    }
    // Each call returns a copy of the shared vertex, which already holds the stroke. Going down
    // lowers y but raises v, so a quad that starts at half of a glyph 40 high begins 20 further
    // down in the texture.
    const auto corner = [&](float x, float shareFromTop, const ccColor4B& color) {
        const CCPoint point = place.apply(letter.position + CCPoint(x * letter.scale, -shareFromTop * height * letter.scale));
        vertex.x = point.x;
        vertex.y = point.y;
        vertex.u = (glyph.u + x) / pageWidth;
        vertex.v = (glyph.v + shareFromTop * height) / pageHeight;
        vertex.color = color;
        return vertex;
    };
    // Top left, bottom left, top right, bottom right; both triangles depend on this order.
    letter.atlas->addQuad({corner(0, fromTop, top), corner(0, toTop, bottom), corner(width, fromTop, top), corner(width, toTop, bottom)});
    ++letter.quadCount;
}

}  // namespace vorlane
