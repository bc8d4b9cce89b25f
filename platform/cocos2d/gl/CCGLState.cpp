/*
 * Stands between drawing code and GL, and remembers the last program, blending, attributes,
 * textures and stencil settings to leave out calls that change nothing. This works only while GL
 * and the remembered state agree; ccGLInvalidateStateCache makes them agree again after direct GL
 * calls. Beside that it keeps a stack of transforms and a projection, which ccGLGetMVP joins into
 * one matrix, and a count of draws. Everything is global to the process, and no function here
 * takes a lock.
 */
#include "cocos2d/gl/CCGLState.h"

#include <SDL.h>

#include <cstring>
#include <vector>

#include "cocos2d/base/CCLog.h"

namespace cocos2d {

namespace {

constexpr GLuint kUnknown = ~0u;  // no name, enum or set of flags has this value
constexpr int kTextureUnits = 4;
// Has to cover the kCCVertexAttrib indices: ccGLEnableVertexAttribs switches none beyond this
// count.
constexpr unsigned kAttributes = 4;

// What GL was last told.
struct State {
    GLuint program = kUnknown;
    GLenum blendSource = kUnknown, blendTarget = kUnknown;
    unsigned attributes = kUnknown;
    GLuint textures[kTextureUnits] = {kUnknown, kUnknown, kUnknown, kUnknown};
    // Unlike the fields above, this starts with a real value: no test and no writing, as in a new
    // GL context.
    ccStencilState stencil;
} state;

// The stack starts with one matrix and ccGLPopMatrix keeps the last, so back() is valid at any
// time.
std::vector<CCAffineTransform> matrices(1);
CCSize projection{2, 2};
int drawCount = 0;
std::function<void()> stencilMaker;

// GLES 2 has vertex array objects as an extension only, which the GL library does not export.
struct VertexArrayFunctions {
    void (*create)(GLsizei count, GLuint* names);
    void (*bind)(GLuint name);
    void (*remove)(GLsizei count, const GLuint* names);

    VertexArrayFunctions() {
        _find(create, "glGenVertexArraysOES");
        _find(bind, "glBindVertexArrayOES");
        _find(remove, "glDeleteVertexArraysOES");
    }

private:
    template <class Function>
    void _find(Function& function, const char* name) {
        function = reinterpret_cast<Function>(SDL_GL_GetProcAddress(name));
        CCAssert(function, std::string("This GL has no ") + name);
    }
};

// Created at the first call rather than at program start, because the functions are looked up in
// GL, which needs a context by then.
const VertexArrayFunctions& vertexArrays() {
    static const VertexArrayFunctions functions;
    return functions;
}

}  // namespace

void ccGLUseProgram(GLuint program) {
    if (state.program == program) return;
    state.program = program;
    glUseProgram(program);
}

void ccGLBlendFunc(GLenum src, GLenum dst) {
    if (state.blendSource == src && state.blendTarget == dst) return;
    state.blendSource = src;
    state.blendTarget = dst;
    // Source times one plus target times zero is just the source, so blending can be off.
    if (src == GL_ONE && dst == GL_ZERO) {
        glDisable(GL_BLEND);
        return;
    }
    glEnable(GL_BLEND);
    // With alpha 0.5 drawn on alpha 1, GL_SRC_ALPHA would give 0.25 + 0.5 = 0.75 and make an
    // opaque picture translucent; GL_ONE gives 0.5 + 0.5 = 1.
    const bool addsAlphaUp = src == GL_SRC_ALPHA && dst == GL_ONE_MINUS_SRC_ALPHA;
    glBlendFuncSeparate(src, dst, addsAlphaUp ? GL_ONE : src, dst);
}

void ccGLEnableVertexAttribs(unsigned flags) {
    // Going from flags 7 to 3 changes bit 4, so just index 2 is disabled. From the unknown state
    // every bit counts as changed, and the four attributes are each set explicitly.
    const unsigned changed = state.attributes == kUnknown ? kUnknown : state.attributes ^ flags;
    if (!changed) return;
    state.attributes = flags;
    for (unsigned index = 0; index < kAttributes; ++index) {
        const unsigned flag = 1u << index;
        if (!(changed & flag)) continue;
        if (flags & flag) {
            glEnableVertexAttribArray(index);
        } else {
            glDisableVertexAttribArray(index);
        }
    }
}

void ccGLBindTexture2D(GLuint texture) {
    if (state.textures[0] == texture) return;
    state.textures[0] = texture;
    glBindTexture(GL_TEXTURE_2D, texture);
}

void ccGLBindTexture2DN(int unit, GLuint texture) {
    if (unit == 0) return ccGLBindTexture2D(texture);
    // Units beyond the remembered ones are bound anew at each call.
    if (unit < kTextureUnits) {
        if (state.textures[unit] == texture) return;
        state.textures[unit] = texture;
    }
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, texture);
    // ccGLBindTexture2D doesn't choose a unit, so unit 0 has to be active again.
    glActiveTexture(GL_TEXTURE0);
}

// GL may give the deleted name to a new texture. If the old name stayed remembered, binding the
// new one would be skipped.
void ccGLDeleteTexture(GLuint texture) {
    for (GLuint& bound : state.textures) {
        if (bound == texture) bound = 0;  // GL lets go of it by itself
    }
    glDeleteTextures(1, &texture);
}

void ccGLDeleteProgram(GLuint program) {
    // GL keeps a deleted program alive while it is current, so it is let go first. This also
    // clears the remembered name, which GL may use again.
    if (state.program == program) ccGLUseProgram(0);
    glDeleteProgram(program);
}

void ccGLInvalidateStateCache() {
    const ccStencilState stencil = state.stencil;
    state = State();
    // An impossible mask makes the comparison in ccGLSetStencil fail, so the saved settings are
    // sent in full. The other settings are sent when next asked for.
    state.stencil = {kUnknown};
    ccGLSetStencil(stencil);
    glActiveTexture(GL_TEXTURE0);
}

GLuint ccGLCreateVertexArray() {
    GLuint name = 0;
    if (vertexArrays().create) vertexArrays().create(1, &name);
    return name;
}

void ccGLBindVertexArray(GLuint vertexArray) {
    if (vertexArrays().bind) vertexArrays().bind(vertexArray);
}

void ccGLDeleteVertexArray(GLuint vertexArray) {
    if (vertexArrays().remove) vertexArrays().remove(1, &vertexArray);
}

void ccGLSetStencil(const ccStencilState& stencil) {
    if (state.stencil == stencil) return;
    state.stencil = stencil;
    const bool writes = stencil.writeMask != 0;
    // The exchange empties stencilMaker before the call, so it runs once even if it comes back
    // here. It runs ahead of the GL calls below, which then set the test and masks.
    if (writes && stencilMaker) std::exchange(stencilMaker, nullptr)();
    if (writes || stencil.testMask) {
        glEnable(GL_STENCIL_TEST);
    } else {
        glDisable(GL_STENCIL_TEST);
    }
    // One reference value serves both: the test looks at its bits, the writing at others.
    glStencilFunc(GL_EQUAL, static_cast<GLint>(stencil.testBits | stencil.writeBits), stencil.testMask);
    // With testMask 1, testBits 1, writeMask 2 and writeBits 2 the reference is 3: the test passes
    // where bit 1 is set, and the mask lets only bit 2 be written.
    glStencilOp(GL_KEEP, GL_KEEP, writes ? GL_REPLACE : GL_KEEP);
    // Clearing the stencil buffer obeys this mask too, so it is opened to eight bits while nothing
    // is written.
    glStencilMask(writes ? stencil.writeMask : 0xff);
    const GLboolean drawsPicture = !writes;
    glColorMask(drawsPicture, drawsPicture, drawsPicture, drawsPicture);
}

// The reference follows later changes. Copy it to restore the settings afterwards.
const ccStencilState& ccGLGetStencil() { return state.stencil; }

std::function<void()> ccGLSetStencilMaker(std::function<void()> make) { return std::exchange(stencilMaker, std::move(make)); }

void ccGLPushMatrix() { matrices.push_back(CCAffineTransform(matrices.back())); }

void ccGLPopMatrix() {
    if (matrices.size() > 1) {
        matrices.pop_back();
    } else {
        CCAssert(false, "ccGLPopMatrix without ccGLPushMatrix");
    }
}

void ccGLLoadIdentity() { matrices.back() = CCAffineTransform(); }

void ccGLMultMatrix(const CCAffineTransform& transform) { matrices.back() = transform.concat(matrices.back()); }

void ccGLSetProjection(float width, float height) { projection = {width, height}; }

CCSize ccGLGetProjection() { return projection; }

// For a projection of 480 x 320 and no transform, x is 2/480 and y is 2/320: point (0, 0) lands at
// (-1, -1) and (480, 320) at (1, 1). Width and height must not be 0.
void ccGLGetMVP(float matrix[16]) {
    const CCAffineTransform& m = matrices.back();
    const float x = 2 / projection.width, y = 2 / projection.height;
    const float columns[16] = {x * m.a,
                               y * m.b,
                               0,
                               0,  //
                               x * m.c,
                               y * m.d,
                               0,
                               0,  //
                               0,
                               0,
                               1,
                               0,  //
                               x * m.tx - 1,
                               y * m.ty - 1,
                               0,
                               1};
    std::memcpy(matrix, columns, sizeof columns);
}

void ccCountDraws(int calls) { drawCount += calls; }

int ccTakeDrawCount() {
    const int count = drawCount;
    drawCount = 0;
    return count;
}

void ccCheckGLError(const char* file, const char* operation, int line) {
    // glGetError clears the flag it reports, and that flag may stem from an earlier call than the
    // named operation.
    if (const GLenum error = glGetError()) CCLog("OpenGL error 0x%04X in %s %s %d", error, file, operation, line);
}

}  // namespace cocos2d
