/*
 * Draws a sprite with a shader that reads two textures. The program is built once for each name
 * and kept in the shared cache, with its samplers tied to fixed texture units. Each draw then sets
 * the strength and binds the second texture before the usual sprite drawing.
 */
#include "Screens/Minigames/TwoTextureSprite.h"

#include "cocos2d/gl/CCGLProgram.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/gl/CCShaderCache.h"

namespace vorlane {

namespace {

constexpr int kSecondUnit = 1;

CCGLProgram* getProgram(const std::string& name, const std::string& secondSampler) {
    CCShaderCache* cache = CCShaderCache::sharedShaderCache();
    // A cached program keeps the sampler it was first built with, so a name must always come with
    // the same secondSampler.
    if (CCGLProgram* program = cache->programForKey(name)) return program;
    const std::string path = "data/app/shader/" + name;
    const RefPtr<CCGLProgram> program = RefPtr<CCGLProgram>::adopt(new CCGLProgram);
    if (!program->initWithVertexShaderFilename(path + ".vsh", path + ".fsh")) return nullptr;
    // Attribute places take effect only when linking, so this must come first.
    program->addAttribute("a_texCoords", kCCVertexAttribTexCoords);
    if (!program->link()) return nullptr;
    program->updateUniforms();
    // Uniforms are written to the program in use.
    program->use();
    program->setUniformLocationWith1i(program->getUniformLocationForName("texture"), 0);
    program->setUniformLocationWith1i(program->getUniformLocationForName(secondSampler), kSecondUnit);
    cache->addProgram(program, name);
    return program;
}

}  // namespace

TwoTextureSprite* TwoTextureSprite::create(CCTexture2D* texture, CCTexture2D* second, const std::string& program, const std::string& secondSampler) {
    CCGLProgram* shader = getProgram(program, secondSampler);
    auto* sprite = autoreleased(new TwoTextureSprite);
    if (!shader || !sprite->initWithTexture(texture)) return nullptr;
    sprite->_second = second;
    sprite->setShaderProgram(shader);
    return sprite;
}

void TwoTextureSprite::draw() {
    CCGLProgram* program = getShaderProgram();
    program->use();
    // Sprites with the same program share this uniform, so each sets its own value before it
    // draws.
    program->setUniformLocationWith1f(program->getUniformLocationForName("strength"), _strength);
    ccGLBindTexture2DN(kSecondUnit, _second->getName());
    CCSprite::draw();
}

}  // namespace vorlane
