#pragma once

#include <GLES2/gl2.h>

#include <functional>

#include "cocos2d/base/CCGeometry.h"

// The GL state that all drawing shares: set through these functions, which remember it and skip what is set already. Code that
// calls GL directly puts things back or calls ccGLInvalidateStateCache(). Between two draws texture unit 0 is active, no
// buffer and no vertex array object is bound, depth test and culling are off.
namespace cocos2d {

enum : unsigned { kCCVertexAttribPosition = 0, kCCVertexAttribColor = 1, kCCVertexAttribTexCoords = 2, kCCVertexAttribGlyph = 3 };
enum : unsigned {  // for ccGLEnableVertexAttribs
    kCCVertexAttribFlagPosition = 1,
    kCCVertexAttribFlagColor = 2,
    kCCVertexAttribFlagTexCoords = 4,
    kCCVertexAttribFlagGlyph = 8,
    kCCVertexAttribFlagPosColorTex = 7,
};

void ccGLUseProgram(GLuint program);
// Colour blends as given; for (GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA) alpha adds up, so that texts keep full edges in a texture.
void ccGLBlendFunc(GLenum src, GLenum dst);
void ccGLEnableVertexAttribs(unsigned flags);
void ccGLBindTexture2D(GLuint texture);
void ccGLBindTexture2DN(int unit, GLuint texture);
void ccGLDeleteTexture(GLuint texture);
void ccGLDeleteProgram(GLuint program);
void ccGLInvalidateStateCache();

// --- vertex array objects, for nodes that keep their vertices in buffers of their own; bind 0 after drawing
GLuint ccGLCreateVertexArray();
void ccGLBindVertexArray(GLuint vertexArray);
void ccGLDeleteVertexArray(GLuint vertexArray);

// --- what clips: one bit of the stencil buffer for each clipping node around the node that is drawn
struct ccStencilState {
    GLuint testMask = 0, testBits = 0;    // draws only where the buffer has these bits
    GLuint writeMask = 0, writeBits = 0;  // with a mask, draws into the buffer instead of the picture
    bool operator==(const ccStencilState& s) const {
        return testMask == s.testMask && testBits == s.testBits && writeMask == s.writeMask && writeBits == s.writeBits;
    }
};
void ccGLSetStencil(const ccStencilState& state);
const ccStencilState& ccGLGetStencil();
// Called once, when something is about to draw into the stencil buffer of a picture that has none yet. Answers the former one.
std::function<void()> ccGLSetStencilMaker(std::function<void()> make);

// --- matrices: the node's transform on a stack, the projection beside it
void ccGLPushMatrix();
void ccGLPopMatrix();
void ccGLLoadIdentity();
void ccGLMultMatrix(const CCAffineTransform& transform);
// Points (0, 0) to (width, height) fill the viewport.
void ccGLSetProjection(float width, float height);
CCSize ccGLGetProjection();
// Projection x transform, column by column, as a program takes it.
void ccGLGetMVP(float matrix[16]);

void ccCountDraws(int calls);
int ccTakeDrawCount();  // since the last call

void ccCheckGLError(const char* file, const char* operation, int line);
#define CC_CHECK_GL_ERROR() ::cocos2d::ccCheckGLError(__FILE__, __func__, __LINE__)

}  // namespace cocos2d
