#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "cocos2d/gl/CCGLProgram.h"

namespace cocos2d {

constexpr const char* kCCShader_PositionTextureColor = "ShaderPositionTextureColor";
constexpr const char* kCCShader_PositionTexture = "ShaderPositionTexture";
constexpr const char* kCCShader_PositionColor = "ShaderPositionColor";
constexpr const char* kCCShader_AlphaTest = "ShaderAlphaTest";  // for stencils: draws texels with more alpha than "u_threshold"

// GL programs by name; those above are there from the start.
class CCShaderCache : public CCObject {
public:
    static CCShaderCache* sharedShaderCache();

    CCGLProgram* programForKey(std::string_view key) const;         // null when missing
    void addProgram(CCGLProgram* program, const std::string& key);  // replaces
    void purge();                                                   // when the window closes; the next window finds the first ones again

private:
    void _addFirstPrograms() const;

    mutable std::map<std::string, RefPtr<CCGLProgram>, std::less<>> _programs;
};

}  // namespace cocos2d
