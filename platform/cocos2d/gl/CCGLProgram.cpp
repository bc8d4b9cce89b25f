/*
 * Builds a GL program from two shader texts and sends uniform values to it. Init compiles and
 * attaches the shaders, link fixes the attribute indices and joins them, and updateUniforms looks
 * up locations, which exist only after linking. A failed step deletes the program and leaves
 * _program at 0, which the later steps check. Programs are made current and deleted through the
 * functions of CCGLState, so that its memory of the current program stays right.
 */
#include "cocos2d/gl/CCGLProgram.h"

#include <vector>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/files/CCFileUtils.h"
#include "cocos2d/gl/CCGLState.h"

namespace cocos2d {

namespace {

// One precision for both kinds of shader, since a uniform that stands in both must have the same; and the highest, since software
// renderers compute the lower ones more slowly.
constexpr const char* kDeclarations = "precision highp float;\nprecision highp sampler2D;\nuniform mat4 CC_MVPMatrix;\n";
constexpr const char* kTextureDeclaration = "uniform sampler2D CC_Texture0;\n";

// Looks at what follows each "sampler2D", as another sampler may be declared first. In "uniform
// sampler2D CC_Texture0;" the kind is found at 8 and the name at 18.
bool declaresTexture(const std::string& text) {
    const std::string kind = "sampler2D";
    for (std::size_t at = text.find(kind); at != std::string::npos; at = text.find(kind, at + 1)) {
        const std::size_t name = text.find_first_not_of(" \t\n", at + kind.size());
        // The check for npos must come first, since compare throws for a position behind the end.
        if (name != std::string::npos && text.compare(name, 11, "CC_Texture0") == 0) return true;
    }
    return false;
}

// What the compiler or linker says: both kinds of call take the same arguments.
template <class GetLength, class GetText>
std::string readLog(GLuint name, GetLength getLength, GetText getText) {
    // The length counts the closing zero, but is 0 when there is no log. The extra, zeroed
    // character makes that case an empty string.
    GLint length = 0;
    getLength(name, GL_INFO_LOG_LENGTH, &length);
    std::vector<char> text(static_cast<std::size_t>(length) + 1);
    getText(name, length, nullptr, text.data());
    return text.data();
}

}  // namespace

CCGLProgram::~CCGLProgram() { _delete(); }

// Setting 0 makes a second call harmless, as when the destructor follows a failed link.
void CCGLProgram::_delete() {
    if (_program) ccGLDeleteProgram(_program);
    _program = 0;
}

bool CCGLProgram::initWithVertexShaderFilename(const std::string& vertexFile, const std::string& fragmentFile) {
    CCFileUtils* files = CCFileUtils::sharedFileUtils();
    return initWithVertexShaderByteArray(files->getFileData(vertexFile), files->getFileData(fragmentFile));
}

bool CCGLProgram::initWithVertexShaderByteArray(const std::string& vertexText, const std::string& fragmentText) {
    // Lets the same object be initialized again without leaking its former program.
    _delete();
    _program = glCreateProgram();
    // The fragment shader is not compiled when the vertex shader has failed, so the log then
    // speaks of the first one alone.
    const bool compiled = _addShader(GL_VERTEX_SHADER, vertexText) && _addShader(GL_FRAGMENT_SHADER, fragmentText);
    if (!compiled) _delete();
    return compiled;
}

bool CCGLProgram::_addShader(GLenum kind, const std::string& text) {
    // GL reads the three parts as one source. An unneeded texture declaration becomes an empty
    // string, so the count stays 3.
    const char* parts[] = {kDeclarations, declaresTexture(text) ? "" : kTextureDeclaration, text.c_str()};
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 3, parts, nullptr);
    glCompileShader(shader);
    GLint compiled = GL_FALSE;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled) {
        glAttachShader(_program, shader);
    } else {
        CCLog("Cocos2d: a shader does not compile: %s", readLog(shader, glGetShaderiv, glGetShaderInfoLog).c_str());
    }
    glDeleteShader(shader);  // the program keeps it as long as it needs it
    return compiled;
}

// GL applies a binding at the next link, so this has to come between init and link; afterwards it
// would not move an attribute of the linked program.
void CCGLProgram::addAttribute(const std::string& name, GLuint index) {
    if (_program) glBindAttribLocation(_program, index, name.c_str());
}

bool CCGLProgram::link() {
    if (!_program) return false;
    // Fixed indices let the same vertex setup serve different programs. Binding a name that the
    // shaders don't have is no error.
    addAttribute("a_position", kCCVertexAttribPosition);
    addAttribute("a_color", kCCVertexAttribColor);
    addAttribute("a_texCoord", kCCVertexAttribTexCoords);
    glLinkProgram(_program);
    GLint linked = GL_FALSE;
    glGetProgramiv(_program, GL_LINK_STATUS, &linked);
    if (!linked) {
        CCLog("Cocos2d: a program does not link: %s", readLog(_program, glGetProgramiv, glGetProgramInfoLog).c_str());
        _delete();
    }
    return linked;
}

// Call it after link, which hands out the locations anew. If the shaders don't use a built-in, its
// location is -1 and the setter skips it.
void CCGLProgram::updateUniforms() {
    _matrixLocation = getUniformLocationForName("CC_MVPMatrix");
    setUniformLocationWith1i(getUniformLocationForName("CC_Texture0"), 0);
}

void CCGLProgram::use() { ccGLUseProgram(_program); }

void CCGLProgram::setUniformsForBuiltins() {
    // A program that doesn't use the matrix, or has not been through updateUniforms, is left alone
    // and not made current either.
    if (_matrixLocation < 0) return;
    float matrix[16];
    ccGLGetMVP(matrix);
    use();
    // GL_FALSE because ccGLGetMVP already writes column by column; GLES 2 accepts no other value
    // here.
    glUniformMatrix4fv(_matrixLocation, 1, GL_FALSE, matrix);
}

int CCGLProgram::getUniformLocationForName(const std::string& name) const { return _program ? glGetUniformLocation(_program, name.c_str()) : -1; }

void CCGLProgram::setUniformLocationWith1i(int location, int x) {
    if (location < 0) return;
    // glUniform calls write to the current program, hence use() first, here and in the setters
    // below. It costs little when the program is current already.
    use();
    glUniform1i(location, x);
}

void CCGLProgram::setUniformLocationWith1f(int location, float x) {
    if (location < 0) return;
    use();
    glUniform1f(location, x);
}

void CCGLProgram::setUniformLocationWith2f(int location, float x, float y) {
    if (location < 0) return;
    use();
    glUniform2f(location, x, y);
}

void CCGLProgram::setUniformLocationWith3f(int location, float x, float y, float z) {
    if (location < 0) return;
    use();
    glUniform3f(location, x, y, z);
}

void CCGLProgram::setUniformLocationWith4f(int location, float x, float y, float z, float w) {
    if (location < 0) return;
    use();
    glUniform4f(location, x, y, z, w);
}

// Names the program itself, so it need not be current. The location must belong to a single float,
// since GL writes as many numbers as the uniform has. For -1 the answer is 0.
float CCGLProgram::getUniformValue1f(int location) const {
    float value = 0;
    if (location >= 0) glGetUniformfv(_program, location, &value);
    return value;
}

}  // namespace cocos2d
