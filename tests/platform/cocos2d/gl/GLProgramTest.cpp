/*
 * Builds shader programs from text, gives them to sprites and checks the drawn pixels. One test
 * sets uniforms once and expects them to hold for several sprites, even with another program used
 * in between. The other shows that a program which does not compile can still be assigned and
 * drawn with, but leaves the canvas black.
 */
#include "cocos2d/gl/CCGLProgram.h"

#include "cocos2d/nodes/CCSprite.h"
#include "support/Canvas.h"

using namespace cocos2d;

namespace {

using GLProgramTest = Canvas;

// CC_MVPMatrix is used but not declared here, so CCGLProgram has to supply the declaration when it
// compiles the text.
constexpr const char* kVertex = R"(
    attribute vec4 a_position;
    attribute vec2 a_texCoord;
    varying vec2 v_texCoord;
    void main() {
        gl_Position = CC_MVPMatrix * a_position;
        v_texCoord = a_texCoord;
    })";
// Declares the texture itself, as some programs do.
constexpr const char* kTint = R"(
    uniform sampler2D CC_Texture0;
    uniform vec3 u_tint;
    uniform float u_strength;
    varying vec2 v_texCoord;
    void main() { gl_FragColor = texture2D(CC_Texture0, v_texCoord) * vec4(u_tint * u_strength, 1.0); })";

TEST_F(GLProgramTest, KeepsItsUniformsFromSpriteToSprite) {
    auto program = RefPtr<CCGLProgram>::adopt(new CCGLProgram);
    // Uniform locations exist only after linking, so this order is needed: compile, link, update
    // the uniforms, then ask for locations by name.
    ASSERT_TRUE(program->initWithVertexShaderByteArray(kVertex, kTint) && program->link());
    program->updateUniforms();
    const int strength = program->getUniformLocationForName("u_strength");
    program->setUniformLocationWith3f(program->getUniformLocationForName("u_tint"), 0, 1, 0);
    program->setUniformLocationWith1f(strength, 0.5f);
    // Neither shader has this uniform. Setting it must be ignored and must not disturb the others,
    // as the value read next shows.
    program->setUniformLocationWith1f(program->getUniformLocationForName("u_unknown"), 7);
    EXPECT_EQ(program->getUniformValue1f(strength), 0.5f);

    CCNode* root = CCNode::create();
    for (const int x : {0, 50, 100}) {
        CCSprite* sprite = CCSprite::createWithTexture(makeTexture(20, 20, kWhite));
        sprite->setAnchorPoint({0, 0});
        sprite->setPositionX(static_cast<float>(x));
        // The middle sprite keeps its own program, which forces a switch away and back. The third
        // sprite then shows whether tint and strength survived it.
        if (x != 50) sprite->setShaderProgram(program);
        root->addChild(sprite);
    }
    const Picture picture = draw(root);
    // White times a tint of (0, 1, 0) times 0.5 gives 127.5 of 255 in green, shown as 128.
    EXPECT_TRUE(picture.shows({0, 128, 0, 255}, {0, 0, 20, 20}));
    EXPECT_TRUE(picture.shows(kWhite, {50, 0, 20, 20}));
    EXPECT_TRUE(picture.shows({0, 128, 0, 255}, {100, 0, 20, 20}));
}

TEST_F(GLProgramTest, ABrokenTextIsReportedAndDrawsNothing) {
    auto program = RefPtr<CCGLProgram>::adopt(new CCGLProgram);
    EXPECT_FALSE(program->initWithVertexShaderByteArray(kVertex, "void main() { nonsense }"));
    // Linking after a failed compilation has to fail too, and updating the uniforms has to be
    // harmless.
    EXPECT_FALSE(program->link());
    program->updateUniforms();
    CCSprite* sprite = CCSprite::createWithTexture(makeTexture(20, 20, kWhite));
    sprite->setShaderProgram(program);
    // The white sprite would be seen within this area if it were drawn with any working program.
    EXPECT_TRUE(draw(sprite).shows(kBlack, {0, 0, 40, 40}));
}

}  // namespace
