/*
 * Builds the GL programs of the game from their shader files and hands out the shared copies.
 * Every getter goes through getProgram, which asks the shader cache first and compiles only on a
 * miss. The cache keeps the programs, so callers don't release what they get. A getter returns
 * null when its program can't be built.
 */
#include "Shader/ShaderPrograms.h"

#include "cocos2d/base/CCArray.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/gl/CCShaderCache.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

namespace {

CCGLProgram* getProgram(const std::string& key, const std::string& vertexFile, const std::string& fragmentFile) {
    CCShaderCache* cache = CCShaderCache::sharedShaderCache();
    // The key alone decides, not the files, so each pair of files needs a key of its own.
    if (CCGLProgram* program = cache->programForKey(key)) return program;
    const std::string folder = "data/app/shader/";
    const RefPtr<CCGLProgram> program = RefPtr<CCGLProgram>::adopt(new CCGLProgram);
    // A failure isn't cached: the program is released on return, and the next call tries again.
    if (!program->initWithVertexShaderFilename(folder + vertexFile + ".vsh", folder + fragmentFile + ".fsh")) return nullptr;
    // Attribute locations take effect at linking, so they have to be bound before link().
    program->addAttribute("a_position", kCCVertexAttribPosition);
    program->addAttribute("a_texCoord", kCCVertexAttribTexCoords);
    program->addAttribute("a_ttfData", kCCVertexAttribGlyph);
    if (!program->link()) return nullptr;
    // Uniform locations exist only once the program is linked.
    program->updateUniforms();
    cache->addProgram(program, key);
    return program;
}

}  // namespace

CCGLProgram* getShaderGrey() { return getProgram("shaderGrey", "monochromatic", "monochromatic"); }
CCGLProgram* getShaderBrightSatCont() { return getProgram("shaderBrightSatCont", "bright_sat_cont", "bright_sat_cont"); }
CCGLProgram* getShaderColorize() { return getProgram("shaderColorize", "colorize", "colorize"); }
CCGLProgram* getShaderFlashTint() { return getProgram("shaderFlashTint", "flash_tint", "flash_tint"); }
CCGLProgram* getShaderBlur() { return getProgram("shaderBlur", "blur", "blur"); }
CCGLProgram* getShaderBlurAlong() { return getProgram("shaderBlurAlong", "blur", "blur_along"); }
CCGLProgram* getShaderGreyAndBlur() { return getProgram("shaderGreyAndBlur", "blur_gray", "blur_gray"); }

CCGLProgram* getShaderDistanceField() { return getProgram("shaderDistanceField", "text/dist_field", "text/dist_field"); }
CCGLProgram* getShaderDistanceFieldGray() { return getProgram("shaderDistanceFieldGray", "text/dist_field", "text/dist_field_gray"); }
CCGLProgram* getShaderDistanceFieldStroke() { return getProgram("shaderDistanceFieldStroke", "text/dist_field", "text/dist_field_stroke"); }
CCGLProgram* getShaderDistanceFieldStrokeGray() {
    return getProgram("shaderDistanceFieldStrokeGray", "text/dist_field", "text/dist_field_stroke_gray");
}

// Reaches the children present now; one added later keeps its own program.
void setShaderProgramRecursive(CCNode* node, CCGLProgram* program) {
    if (!node) return;
    node->setShaderProgram(program);
    for (CCNode* child : node->getChildren()->as<CCNode>()) setShaderProgramRecursive(child, program);
}

}  // namespace vorlane
