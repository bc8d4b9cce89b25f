/*
 * Hands out shared GL programs by key and builds four basic ones from the texts below when they
 * are first needed. An empty map is the sign that these are still to be built, both at the start
 * and after purge. Building needs a GL context; without one the map stays empty and a later call
 * tries again.
 */
#include "cocos2d/gl/CCShaderCache.h"

#include "cocos2d/base/CCLog.h"

namespace cocos2d {

namespace {

struct ProgramText {
    const char* key;
    const char* vertex;
    const char* fragment;
};

// The texts here use CC_MVPMatrix and CC_Texture0 undeclared, because CCGLProgram puts the
// declarations in front.
constexpr const char* kTexturedVertex = R"(
    attribute vec4 a_position;
    attribute vec2 a_texCoord;
    varying vec2 v_texCoord;
    void main() {
        gl_Position = CC_MVPMatrix * a_position;
        v_texCoord = a_texCoord;
    })";

// The attributes must keep the names that CCGLProgram::link binds, and a varying needs the same
// name and type in both shaders. u_threshold is 0 after linking, so until it is set the alpha test
// drops just the texels without alpha.
constexpr ProgramText kFirstPrograms[] = {
    {kCCShader_PositionTextureColor,
     R"(attribute vec4 a_position;
        attribute vec4 a_color;
        attribute vec2 a_texCoord;
        varying vec4 v_color;
        varying vec2 v_texCoord;
        void main() {
            gl_Position = CC_MVPMatrix * a_position;
            v_color = a_color;
            v_texCoord = a_texCoord;
        })",
     R"(varying vec4 v_color;
        varying vec2 v_texCoord;
        void main() { gl_FragColor = v_color * texture2D(CC_Texture0, v_texCoord); })"},
    {kCCShader_PositionTexture, kTexturedVertex,
     R"(varying vec2 v_texCoord;
        void main() { gl_FragColor = texture2D(CC_Texture0, v_texCoord); })"},
    {kCCShader_PositionColor,
     R"(attribute vec4 a_position;
        attribute vec4 a_color;
        varying vec4 v_color;
        void main() {
            gl_Position = CC_MVPMatrix * a_position;
            v_color = a_color;
        })",
     R"(varying vec4 v_color;
        void main() { gl_FragColor = v_color; })"},
    {kCCShader_AlphaTest, kTexturedVertex,
     R"(uniform float u_threshold;
        varying vec2 v_texCoord;
        void main() {
            gl_FragColor = texture2D(CC_Texture0, v_texCoord);
            if (gl_FragColor.a <= u_threshold) discard;
        })"},
};

}  // namespace

CCShaderCache* CCShaderCache::sharedShaderCache() {
    static CCShaderCache* const cache = new CCShaderCache;
    return cache;
}

CCGLProgram* CCShaderCache::programForKey(std::string_view key) const {
    // Without a context this adds nothing, and the search below answers null.
    if (_programs.empty()) _addFirstPrograms();
    const auto found = _programs.find(key);
    return found == _programs.end() ? nullptr : found->second.get();
}

void CCShaderCache::addProgram(CCGLProgram* program, const std::string& key) {
    if (!CCAssert(program, "No program to add for " + key)) return;
    // The basic programs go in first. Otherwise the new entry would make the map non-empty and
    // they would not be built, and a replacement for one of them has to come after it.
    if (_programs.empty()) _addFirstPrograms();
    _programs[key] = program;
}

// Drops the references of the cache; a program that is still held elsewhere lives on.
void CCShaderCache::purge() { _programs.clear(); }

void CCShaderCache::_addFirstPrograms() const {
    // glGetString answers null when no context is current.
    if (!glGetString(GL_VERSION)) return;  // no window yet
    for (const ProgramText& text : kFirstPrograms) {
        auto program = RefPtr<CCGLProgram>::adopt(new CCGLProgram);
        if (program->initWithVertexShaderByteArray(text.vertex, text.fragment) && program->link()) program->updateUniforms();
        // A program that failed to build is stored too, with 0 as its GL name. So its key finds an
        // object rather than null, and the failing texts are not compiled again at each lookup.
        _programs[text.key] = program;
    }
}

}  // namespace cocos2d
