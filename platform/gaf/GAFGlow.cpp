/*
 * Puts a sprite on a soft glow of its own shape, drawn into textures once. The sprite is drawn
 * into a first texture with a margin, blurred sideways into a second and upright into a third, and
 * then drawn again on top of that. Two passes along one axis each need far fewer texture reads
 * than one over the whole area.
 */
#include <cmath>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/gl/CCGLState.h"
#include "cocos2d/gl/CCShaderCache.h"
#include "cocos2d/nodes/CCRenderTexture.h"
#include "cocos2d/nodes/CCSprite.h"
#include "gaf/GAFAnimatedObject.h"

namespace cocos2d {

namespace {

// How much a line of texels covers, in one colour. What is near counts most; some strength keeps the rim visible.
constexpr char kVertexText[] = R"(attribute vec4 a_position;
    attribute vec2 a_texCoord;
    varying vec2 v_texCoord;
    void main() {
        gl_Position = CC_MVPMatrix * a_position;
        v_texCoord = a_texCoord;
    })";
// Takes 25 samples from -u_reach to +u_reach; the weight falls from 1 in the middle to 0 at both
// ends. The factor 1.5 turns a cover of one half into 0.75, and from two thirds on it is full.
constexpr char kFragmentText[] = R"(uniform vec2 u_reach;
    uniform vec4 u_color;
    varying vec2 v_texCoord;
    void main() {
        float cover = 0.0, total = 0.0;
        for (int i = -12; i <= 12; ++i) {
            float place = float(i) / 12.0;
            float weight = 1.0 - place * place;
            cover += weight * texture2D(CC_Texture0, v_texCoord + place * u_reach).a;
            total += weight;
        }
        gl_FragColor = u_color * min(1.0, 1.5 * cover / total);
    })";

CCGLProgram* blurProgram() {
    constexpr char kKey[] = "ShaderGlow";
    CCShaderCache* cache = CCShaderCache::sharedShaderCache();
    if (CCGLProgram* program = cache->programForKey(kKey)) return program;
    const auto program = RefPtr<CCGLProgram>::adopt(new CCGLProgram);
    if (!program->initWithVertexShaderByteArray(kVertexText, kFragmentText) || !program->link()) return nullptr;
    program->updateUniforms();
    cache->addProgram(program, kKey);
    return program;
}

// A clear texture whose sprite covers another one of its size.
CCRenderTexture* makeTarget(const CCSize& size) {
    CCRenderTexture* target = CCRenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height), kCCPixelFormatRGBA8888, 0);
    // In the middle of the target, so that a visit fills a texture of the same size exactly.
    if (target) target->getSprite()->setPosition(size.width / 2, size.height / 2);
    return target;
}

// Draws the source into the target, blurred along one axis and in one colour, which is scaled by its alpha.
void blur(CCRenderTexture* source, CCRenderTexture* target, const CCPoint& reach, const ccColor4F& color) {
    CCSprite* picture = source->getSprite();
    const CCSize size = picture->getContentSize();
    CCGLProgram* program = blurProgram();
    // Points become shares of the texture: a reach of 10 in a width of 100 is 0.1. The program
    // can't be null here, as gafCreateGlow() has checked it.
    program->setUniformLocationWith2f(program->getUniformLocationForName("u_reach"), reach.x / size.width, reach.y / size.height);
    program->setUniformLocationWith4f(program->getUniformLocationForName("u_color"), color.r, color.g, color.b, color.a);
    // Held while the other program is in place and then put back, as the first picture is drawn
    // once more without blur.
    const RefPtr<CCGLProgram> plain = picture->getShaderProgram();
    picture->setShaderProgram(program);
    target->begin();
    picture->visit();
    target->end();
    picture->setShaderProgram(plain);
}

}  // namespace

CCSprite* gafCreateGlow(CCSprite* sprite, const ccColor4B& color, const CCSize& reach) {
    if (!CCAssert(sprite && blurProgram(), "A glow needs a sprite and its program")) return nullptr;
    const CCSize inner = sprite->getContentSize();
    // A sprite 50 wide with a reach of 8 gives 66. Rounding up keeps the margin whole when the
    // target's size is cut to whole numbers.
    const CCSize size(std::ceil(inner.width + 2 * reach.width), std::ceil(inner.height + 2 * reach.height));
    CCRenderTexture *picture = makeTarget(size), *half = makeTarget(size), *glow = makeTarget(size);
    if (!picture || !half || !glow) return nullptr;

    picture->begin();
    // Moves the sprite in from the corner by the margin. It is drawn with draw() and not visit(),
    // so its own place and scale don't count.
    ccGLMultMatrix({1, 0, 0, 1, reach.width, reach.height});
    sprite->draw();
    picture->end();
    const float alpha = static_cast<float>(color.a) / 255;
    // Colours are multiplied by alpha beforehand: a channel of 255 with an alpha of 128 gives
    // about 0.5.
    const auto scaled = [alpha](GLubyte channel) { return alpha * static_cast<float>(channel) / 255; };
    // White here, as the next pass reads nothing but alpha; the glow's colour in both passes would
    // count its alpha twice.
    blur(picture, half, {reach.width, 0}, {1, 1, 1, 1});
    blur(half, glow, {0, reach.height}, {scaled(color.r), scaled(color.g), scaled(color.b), alpha});
    glow->begin();
    picture->getSprite()->visit();
    glow->end();

    CCSprite* result = CCSprite::createWithTexture(glow->getSprite()->getTexture());
    // Rows of a render texture run from the bottom up, so the plain sprite would stand on its
    // head.
    result->setFlipY(true);
    return result;
}

}  // namespace cocos2d
