/*
 * Builds textured quads and draws them from client memory in batches as large as 16-bit indices
 * allow. Callers set texture coordinates, place and colour of a quad in separate steps and then
 * pass an array to ccDrawQuads(). The corner order top left, bottom left, top right, bottom right
 * holds throughout: the index table, the strip for a single quad and ccGetPartOfQuad() depend on
 * it.
 */
#include "cocos2d/nodes/CCQuads.h"

#include <algorithm>
#include <cstddef>
#include <vector>

#include "cocos2d/gl/CCGLProgram.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/textures/CCTexture2D.h"

namespace cocos2d {

namespace {

constexpr int kQuadsPerCall = (1 << 16) / 4;  // as many as 16-bit indices reach

// Two triangles a quad: top left, bottom left, top right and bottom right, top right, bottom left.
const GLushort* quadIndices() {
    // Built once at first use and shared by all calls, as the pattern is the same for each batch.
    // Quad 1 gets 4, 5, 6, 7, 6, 5; the last index is 65535.
    static const std::vector<GLushort> indices = [] {
        std::vector<GLushort> all;
        all.reserve(kQuadsPerCall * 6);
        for (int first = 0; first < kQuadsPerCall * 4; first += 4) {
            for (int corner : {0, 1, 2, 3, 2, 1}) all.push_back(static_cast<GLushort>(first + corner));
        }
        return all;
    }();
    return indices.data();
}

void setVertexPointers(const ccSpriteQuad* quads) {
    constexpr GLsizei kStride = sizeof(ccSpriteVertex);
    // GL reads straight from this memory at the draw call, so the quads must stay alive until then
    // and no array buffer may be bound.
    const auto* first = reinterpret_cast<const char*>(quads);
    glVertexAttribPointer(kCCVertexAttribPosition, 3, GL_FLOAT, GL_FALSE, kStride, first + offsetof(ccSpriteVertex, x));
    glVertexAttribPointer(kCCVertexAttribColor, 4, GL_UNSIGNED_BYTE, GL_TRUE, kStride, first + offsetof(ccSpriteVertex, color));
    glVertexAttribPointer(kCCVertexAttribTexCoords, 2, GL_FLOAT, GL_FALSE, kStride, first + offsetof(ccSpriteVertex, u));
}

ccSpriteVertex between(const ccSpriteVertex& a, const ccSpriteVertex& b, float share) {
    ccSpriteVertex result = a;
    result.x += (b.x - a.x) * share;
    result.y += (b.y - a.y) * share;
    result.u += (b.u - a.u) * share;
    result.v += (b.v - a.v) * share;
    return result;
}

}  // namespace

void ccSetQuadPicture(ccSpriteQuad& quad, const CCTexture2D& texture, const CCRect& rect, bool rotated) {
    const float width = static_cast<float>(texture.getPixelsWide()), height = static_cast<float>(texture.getPixelsHigh());
    const auto set = [&](ccSpriteVertex& corner, float x, float y) {
        corner.u = x / width;
        corner.v = y / height;
    };
    const float left = rect.getMinX(), top = rect.getMinY();
    // A rotated picture lies turned clockwise in the texture while rect keeps its upright size: 30
    // x 50 at (10, 20) covers x 10 to 60 and y 20 to 50, and its top left corner sits at (60, 20).
    if (rotated) {
        const float right = left + rect.size.height, bottom = top + rect.size.width;
        set(quad.tl, right, top);
        set(quad.tr, right, bottom);
        set(quad.bl, left, top);
        set(quad.br, left, bottom);
    } else {
        const float right = rect.getMaxX(), bottom = rect.getMaxY();
        set(quad.tl, left, top);
        set(quad.tr, right, top);
        set(quad.bl, left, bottom);
        set(quad.br, right, bottom);
    }
}

void ccSetQuadPlace(ccSpriteQuad& quad, const CCRect& place) {
    quad.bl.x = quad.tl.x = place.getMinX();
    quad.br.x = quad.tr.x = place.getMaxX();
    quad.bl.y = quad.br.y = place.getMinY();
    quad.tl.y = quad.tr.y = place.getMaxY();
}

void ccSetQuadColor(ccSpriteQuad& quad, const ccColor4B& color) { quad.tl.color = quad.bl.color = quad.tr.color = quad.br.color = color; }

ccColor4B ccGetVertexColor(const ccColor3B& color, GLubyte opacity, const CCTexture2D* texture) {
    if (!texture || !texture->hasPremultipliedAlpha()) return {color.r, color.g, color.b, opacity};
    // Red 200 at opacity 128 becomes 100.
    const auto scaled = [opacity](GLubyte channel) { return static_cast<GLubyte>(channel * opacity / 255); };
    return {scaled(color.r), scaled(color.g), scaled(color.b), opacity};
}

ccSpriteQuad ccGetPartOfQuad(const ccSpriteQuad& quad, const CCRect& shares) {
    // Blends along the bottom and top edges first, then between them; working from the corners
    // makes it fit rotated pictures too. Colour comes from the bottom left corner unblended.
    const auto at = [&](float x, float y) { return between(between(quad.bl, quad.br, x), between(quad.tl, quad.tr, x), y); };
    const float left = shares.getMinX(), right = shares.getMaxX(), bottom = shares.getMinY(), top = shares.getMaxY();
    return {at(left, top), at(left, bottom), at(right, top), at(right, bottom)};
}

ccBlendFunc ccGetBlendFuncOf(const CCTexture2D* texture) {
    // A second multiplication by alpha would darken the half-transparent edges of premultiplied
    // textures.
    const bool premultiplied = texture && texture->hasPremultipliedAlpha();
    return {static_cast<GLenum>(premultiplied ? GL_ONE : GL_SRC_ALPHA), GL_ONE_MINUS_SRC_ALPHA};
}

void ccDrawQuads(const ccSpriteQuad* quads, int count, CCGLProgram* program, CCTexture2D* texture, const ccBlendFunc& blend) {
    if (!program || !program->getProgram() || !texture || count == 0) return;
    program->use();
    program->setUniformsForBuiltins();
    ccGLBlendFunc(blend.src, blend.dst);
    ccGLBindTexture2D(texture->getName());
    ccGLEnableVertexAttribs(kCCVertexAttribFlagPosColorTex);
    // 20000 quads take two calls, 16384 and 3616. Indices restart at 0 in each, so the pointers
    // move on instead.
    for (int drawn = 0; drawn < count; drawn += kQuadsPerCall) {
        setVertexPointers(quads + drawn);
        // One quad is a strip of its four corners and needs no indices.
        if (count == 1) {
            glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
        } else {
            glDrawElements(GL_TRIANGLES, std::min(count - drawn, kQuadsPerCall) * 6, GL_UNSIGNED_SHORT, quadIndices());
        }
        ccCountDraws(1);
    }
    CC_CHECK_GL_ERROR();
}

}  // namespace cocos2d
