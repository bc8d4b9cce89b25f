/*
 * Keeps quads in memory and draws them as indexed triangles. Adding, editing or clearing only
 * marks the data as changed; the next draw that has quads copies them to the GPU. The first such
 * copy also creates the vertex array and buffers, so filling an atlas makes no GL calls.
 */
#include "Font/Batch/TTFTextureAtlas.h"

#include <algorithm>
#include <cstddef>

#include "cocos2d/gl/CCGLState.h"

namespace vorlane {

namespace {

constexpr std::size_t kMostQuads = 65536 / 4;  // as many as 16-bit indices reach

}  // namespace

TTFTextureAtlas* TTFTextureAtlas::create(CCTexture2D* texture) {
    auto* atlas = autoreleased(new TTFTextureAtlas);
    atlas->_texture = texture;
    return atlas;
}

TTFTextureAtlas::~TTFTextureAtlas() {
    // The vertex array and both buffers are made together in _setUp, so an atlas that was never
    // drawn has nothing to delete.
    if (!_vertexArray) return;
    ccGLDeleteVertexArray(_vertexArray);
    glDeleteBuffers(1, &_vertexBuffer);
    glDeleteBuffers(1, &_indexBuffer);
}

int TTFTextureAtlas::addQuad(const TextQuad& quad) {
    _quads.push_back(quad);
    _isDirty = true;
    return getTotalQuads() - 1;
}

TextQuad& TTFTextureAtlas::editQuad(int index) {
    // The flag is set before the caller writes, so write through the reference before the next
    // draw. A later addQuad may move the quads and leave it dangling.
    _isDirty = true;
    return _quads[static_cast<std::size_t>(index)];
}

void TTFTextureAtlas::removeAllQuads() {
    _quads.clear();
    _isDirty = true;
}

void TTFTextureAtlas::drawQuads() {
    if (_quads.empty()) return;
    ccGLBindTexture2D(_texture->getName());
    // This must come before the vertex array is bound, because _upload can leave array 0 bound.
    if (_isDirty) _upload();
    ccGLBindVertexArray(_vertexArray);
    const std::size_t count = std::min(_quads.size(), kMostQuads);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count * 6), GL_UNSIGNED_SHORT, nullptr);
    ccGLBindVertexArray(0);
    ccCountDraws(1);
    CC_CHECK_GL_ERROR();
}

void TTFTextureAtlas::_setUp() {
    _vertexArray = ccGLCreateVertexArray();
    glGenBuffers(1, &_vertexBuffer);
    glGenBuffers(1, &_indexBuffer);
    ccGLBindVertexArray(_vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    const struct {
        GLuint index;
        GLint size;
        GLenum type;
        std::size_t offset;
    } attributes[] = {
        {kCCVertexAttribPosition, 3, GL_FLOAT, offsetof(TextVertex, x)},
        {kCCVertexAttribColor, 4, GL_UNSIGNED_BYTE, offsetof(TextVertex, color)},
        {kCCVertexAttribTexCoords, 2, GL_FLOAT, offsetof(TextVertex, u)},
        {kCCVertexAttribGlyph, 4, GL_FLOAT, offsetof(TextVertex, smoothing)},
    };
    for (const auto& a : attributes) {
        glEnableVertexAttribArray(a.index);
        // Colour bytes are normalised, so 255 reaches the shader as 1. Each pointer remembers the
        // vertex buffer bound now, so later uploads into it need no new setup.
        glVertexAttribPointer(a.index, a.size, a.type, a.type == GL_UNSIGNED_BYTE, sizeof(TextVertex), reinterpret_cast<const void*>(a.offset));
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
    // The vertex array records the index buffer's binding, so it is released first.
    ccGLBindVertexArray(0);
    glBindBuffer(GL_ARRAY_BUFFER, 0);
}

void TTFTextureAtlas::_upload() {
    if (!_vertexArray) _setUp();
    glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(_quads.size() * sizeof(TextQuad)), _quads.data(), GL_DYNAMIC_DRAW);
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    if (_indexedQuads < std::min(_quads.size(), kMostQuads)) {
        // Room for twice the quads saves rebuilding: 10 quads get indices for 20, and the next
        // rebuild waits for the 21st.
        _indexedQuads = std::min(_quads.size() * 2, kMostQuads);
        std::vector<GLushort> indices;
        indices.reserve(_indexedQuads * 6);
        for (std::size_t i = 0; i < _indexedQuads; ++i) {
            // Corners are stored tl, bl, tr, br. Quad 1 gets 4, 5, 6 and 7, 6, 5, two triangles
            // with the same winding.
            for (const std::size_t corner : {0, 1, 2, 3, 2, 1}) indices.push_back(static_cast<GLushort>(4 * i + corner));
        }
        ccGLBindVertexArray(_vertexArray);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(GLushort)), indices.data(), GL_STATIC_DRAW);
        ccGLBindVertexArray(0);
    }
    _isDirty = false;
}

}  // namespace vorlane
