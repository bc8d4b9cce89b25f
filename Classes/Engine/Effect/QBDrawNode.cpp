/*
 * Collects the corners of a shape in memory and draws them with one OpenGL call. The shape
 * functions go through _start, which sets the primitive type and empties the list, _add for the
 * corners in the order that type needs, and _finish, which derives blending and visibility from
 * the alphas. The buffer is filled only in draw, and only after a change, so several changes
 * between two frames cost one upload.
 */
#include "Effect/QBDrawNode.h"

#include <algorithm>
#include <cmath>
#include <cstddef>

#include "Widget/parts.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/gl/CCShaderCache.h"

namespace vorlane {

namespace {

constexpr float kRadians = 0.017453292f;

// Channels are expected from 0 to 1 and are cut, not rounded: 0.5 gives 127. Larger ones wrap
// around in the byte: 1.1 gives 280 and so 24.
GLubyte toByte(float channel) { return static_cast<GLubyte>(static_cast<int>(channel * 255)); }

CCPoint pointAt(const CCPoint& center, float angle, float radiusX, float radiusY) {
    // Turns the angle so that 0 points up and it grows clockwise: 90 becomes 0 and gives the point
    // right of the center, 0 becomes -90, whose sine of -1 lifts y by the radius.
    const float turned = (angle - 90) * kRadians;
    return {center.x + radiusX * std::cos(turned), center.y - radiusY * std::sin(turned)};
}

// The angle at the end of a segment; that of the last one is exact, so that full circles close.
float angleAt(int segment, int segments, float start, float end) {
    // Four segments from 0 to 360 end at 90, 180, 270 and 360.
    return segment == segments ? end : start + (end - start) / static_cast<float>(segments) * static_cast<float>(segment);
}

}  // namespace

QBDrawNode* QBDrawNode::create() {
    auto* node = autoreleased(new QBDrawNode);
    return node->init() ? node : nullptr;
}

QBDrawNode::~QBDrawNode() {
    // Both GL objects are made together at the first upload, so a node that was never drawn has
    // none to delete.
    if (!_vertexArray) return;
    ccGLDeleteVertexArray(_vertexArray);
    glDeleteBuffers(1, &_vertexBuffer);
}

bool QBDrawNode::init() {
    if (!CCNode::init()) return false;
    // The base version is named because the override in this class ignores programs.
    CCNode::setShaderProgram(CCShaderCache::sharedShaderCache()->programForKey(kCCShader_PositionColor));
    return true;
}

// --- shapes

void QBDrawNode::drawTriangle(const CCPoint& p1, const CCPoint& p2, const CCPoint& p3, const ccColor4F (&colors)[3]) {
    _start(GL_TRIANGLES);
    _add(p1, colors[0]);
    _add(p2, colors[1]);
    _add(p3, colors[2]);
    _finish();
}

void QBDrawNode::drawRect(const CCRect& rect, const ccColor4F (&colors)[4]) {
    // A strip makes triangles of corners 0, 1, 2 and 1, 2, 3, so the corners go in a zigzag, not
    // around the rectangle.
    _start(GL_TRIANGLE_STRIP);
    _add({rect.getMinX(), rect.getMinY()}, colors[0]);
    _add({rect.getMaxX(), rect.getMinY()}, colors[1]);
    _add({rect.getMinX(), rect.getMaxY()}, colors[2]);
    _add({rect.getMaxX(), rect.getMaxY()}, colors[3]);
    _finish();
}

void QBDrawNode::drawRect(const CCRect& rect, const ccColor4F& color) { drawRect(rect, {color, color, color, color}); }

void QBDrawNode::drawSector(const CCPoint& center, int segments, float radius, const ccColor4F& centerColor, const ccColor4F& rimColor,
                            float startAngle, float endAngle) {
    _start(GL_TRIANGLE_FAN);
    _add(center, centerColor);
    // The rim needs one point more than there are segments; the fan joins each pair of neighbours
    // with the center.
    for (int i = 0; i <= segments; ++i) _add(pointAt(center, angleAt(i, segments, startAngle, endAngle), radius, radius), rimColor);
    _finish();
}

void QBDrawNode::drawSectorAt(const CCPoint& center, int segments, float radius, const ccColor4F& color, float startAngle, float endAngle) {
    drawSector(center, segments, radius, color, color, startAngle, endAngle);
}

void QBDrawNode::drawRing(const CCPoint& center, int segments, float innerRadius, float outerRadius, const ccColor4F& innerColor,
                          const ccColor4F& outerColor, float startAngle, float endAngle) {
    _start(GL_TRIANGLE_STRIP);
    for (int i = 0; i <= segments; ++i) {
        const float angle = angleAt(i, segments, startAngle, endAngle);
        _add(pointAt(center, angle, innerRadius, innerRadius), innerColor);
        _add(pointAt(center, angle, outerRadius, outerRadius), outerColor);
    }
    _finish();
}

void QBDrawNode::drawEllipseOutline(const CCPoint& center, int segments, float radiusX, float radiusY, const ccColor4F& color) {
    // The outer rim is a circle with a radius of two window widths; the strip fills what lies
    // between it and the ellipse.
    const float far = 2 * getWindowSize().width;
    _start(GL_TRIANGLE_STRIP);
    for (int i = 0; i <= segments; ++i) {
        const float angle = angleAt(i, segments, 0, 360);
        _add(pointAt(center, angle, radiusX, radiusY), color);
        _add(pointAt(center, angle, far, far), color);
    }
    _finish();
}

// An opaque node stays hidden or shown as it is.
void QBDrawNode::setOpacity(GLubyte opacity) {
    for (Vertex& vertex : _vertices) vertex.color.a = opacity;
    _blends = opacity != 255;
    if (_blends) setVisible(opacity != 0);
    _isDirty = true;
}

void QBDrawNode::_start(GLenum mode) {
    _mode = mode;
    _vertices.clear();
}

void QBDrawNode::_add(const CCPoint& point, const ccColor4F& color) {
    _vertices.push_back({point.x, point.y, {toByte(color.r), toByte(color.g), toByte(color.b), toByte(color.a)}});
}

void QBDrawNode::_finish() {
    const auto hasAlpha = [this](GLubyte alpha) {
        return std::all_of(_vertices.begin(), _vertices.end(), [alpha](const Vertex& vertex) { return vertex.color.a == alpha; });
    };
    // One corner below 255 is enough to blend; the node is hidden only when all are 0.
    _blends = !hasAlpha(255);
    if (_blends) setVisible(!hasAlpha(0));
    _isDirty = true;
}

// --- drawing

void QBDrawNode::draw() {
    CCGLProgram* program = getShaderProgram();
    if (_vertices.empty() || !program) return;
    program->use();
    program->setUniformsForBuiltins();
    if (_blends) {
        ccGLBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    } else {
        ccGLBlendFunc(GL_ONE, GL_ZERO);
    }
    if (_isDirty) _upload();
    ccGLBindVertexArray(_vertexArray);
    glDrawArrays(_mode, 0, static_cast<GLsizei>(_vertices.size()));
    ccGLBindVertexArray(0);
    ccCountDraws(1);
    CC_CHECK_GL_ERROR();
}

void QBDrawNode::_upload() {
    const bool isNew = _vertexArray == 0;
    if (isNew) {
        _vertexArray = ccGLCreateVertexArray();
        glGenBuffers(1, &_vertexBuffer);
    }
    glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(_vertices.size() * sizeof(Vertex)), _vertices.data(), GL_DYNAMIC_DRAW);
    if (isNew) {
        // The layout is recorded once in the vertex array, together with the buffer bound above.
        // Later uploads refill that same buffer, so the record stays valid.
        ccGLBindVertexArray(_vertexArray);
        glEnableVertexAttribArray(kCCVertexAttribPosition);
        glEnableVertexAttribArray(kCCVertexAttribColor);
        const auto* color = reinterpret_cast<const void*>(offsetof(Vertex, color));
        glVertexAttribPointer(kCCVertexAttribPosition, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), nullptr);
        // GL_TRUE turns the bytes 0 to 255 into 0 to 1 for the shader.
        glVertexAttribPointer(kCCVertexAttribColor, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), color);
        ccGLBindVertexArray(0);
    }
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    _isDirty = false;
}

}  // namespace vorlane
