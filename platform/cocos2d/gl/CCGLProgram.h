#pragma once

#include <GLES2/gl2.h>

#include <string>

#include "cocos2d/base/CCObject.h"

namespace cocos2d {

// A GL program. In front of every shader text stand a default float precision and "uniform mat4 CC_MVPMatrix;"; "uniform
// sampler2D CC_Texture0;" only where the text does not declare it. Uniform values stay in the program from draw to draw.
// Built in four steps: init, addAttribute for names of its own, link, updateUniforms.
class CCGLProgram : public CCObject {
public:
    ~CCGLProgram() override;

    // False, with the compiler's words in the log, when a text does not compile.
    bool initWithVertexShaderFilename(const std::string& vertexFile, const std::string& fragmentFile);
    bool initWithVertexShaderByteArray(const std::string& vertexText, const std::string& fragmentText);
    void addAttribute(const std::string& name, GLuint index);
    bool link();            // binds "a_position", "a_color" and "a_texCoord" by itself
    void updateUniforms();  // finds the built-ins, sets CC_Texture0 to unit 0
    void use();
    void setUniformsForBuiltins();  // sends the matrix

    int getUniformLocationForName(const std::string& name) const;  // -1 when absent; setting -1 does nothing
    void setUniformLocationWith1i(int location, int x);
    void setUniformLocationWith1f(int location, float x);
    void setUniformLocationWith2f(int location, float x, float y);
    void setUniformLocationWith3f(int location, float x, float y, float z);
    void setUniformLocationWith4f(int location, float x, float y, float z, float w);
    float getUniformValue1f(int location) const;  // what the program holds now

    GLuint getProgram() const { return _program; }

private:
    bool _addShader(GLenum kind, const std::string& text);
    void _delete();

    GLuint _program = 0;  // 0 before init, and when it could not be built
    int _matrixLocation = -1;
};

}  // namespace cocos2d
