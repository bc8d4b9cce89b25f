#pragma once

#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// One filled shape in the colours of its corners: mostly the stencil of a clipping node, but also wheel slices, timers and the
// dark screen with a hole. Each draw function replaces the shape. Angles are degrees: 0 is straight up, 90 to the right.
// Alpha decides whether the shape blends; a shape that is clear all over hides the node, the next translucent one shows it.
class QBDrawNode : public CCNode {
public:
    static QBDrawNode* create();
    ~QBDrawNode() override;
    bool init() override;
    // Keeps its own: programs that are handed down a tree, to grey or to tint it, need a texture.
    void setShaderProgram(CCGLProgram* program) override {}

    void drawTriangle(const CCPoint& p1, const CCPoint& p2, const CCPoint& p3, const ccColor4F (&colors)[3]);
    // Colours: bottom left, bottom right, top left, top right.
    void drawRect(const CCRect& rect, const ccColor4F (&colors)[4]);
    void drawRect(const CCRect& rect, const ccColor4F& color);
    void drawSector(const CCPoint& center, int segments, float radius, const ccColor4F& centerColor, const ccColor4F& rimColor, float startAngle,
                    float endAngle);
    void drawSectorAt(const CCPoint& center, int segments, float radius, const ccColor4F& color, float startAngle, float endAngle);
    void drawRing(const CCPoint& center, int segments, float innerRadius, float outerRadius, const ccColor4F& innerColor, const ccColor4F& outerColor,
                  float startAngle, float endAngle);
    // Fills everything outside the ellipse, to beyond the edges of the window.
    void drawEllipseOutline(const CCPoint& center, int segments, float radiusX, float radiusY, const ccColor4F& color);
    void setOpacity(GLubyte opacity);  // of every corner

    void draw() override;

private:
    struct Vertex {
        float x, y;
        ccColor4B color;
    };

    void _start(GLenum mode);
    void _add(const CCPoint& point, const ccColor4F& color);
    void _finish();
    void _upload();

    GLenum _mode = GL_TRIANGLE_STRIP;
    std::vector<Vertex> _vertices;
    GLuint _vertexArray = 0, _vertexBuffer = 0;
    bool _isDirty = false;  // the buffer holds an older shape
    bool _blends = true;
};

}  // namespace vorlane
