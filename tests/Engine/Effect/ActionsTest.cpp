/*
 * Steps the floating, shaking and tinting effects by hand and checks their node after each step,
 * so no clock is involved.
 */
#include <gtest/gtest.h>

#include "Effect/CCFlashAdvancedTintTo.h"
#include "Effect/CCShake.h"
#include "Shader/ShaderNodes.h"
#include "cocos2d/cocos2d.h"
#include "support/Canvas.h"

using namespace vorlane;

TEST(EffectActions, FloatsForEver) {
    const RefPtr<CCNode> node = CCNode::create();
    node->setPosition(5, 5);
    const RefPtr<CCFloating> floating = CCFloating::create(2, 10, 0);
    floating->startWithTarget(node);
    // Each x is a step in seconds, each y the height after it. At a quarter, half and three
    // quarters of the 2 seconds the node is at 5 + 10, 5 and 5 - 10.
    for (const auto& expected : {CCPoint(0, 5), CCPoint(0.5f, 15), CCPoint(0.5f, 5), CCPoint(0.5f, -5)}) {
        floating->step(expected.x);
        EXPECT_EQ(node->getPositionY(), expected.y);
        EXPECT_FALSE(floating->isDone());
    }
}

TEST(EffectActions, ShakesLessAndLess) {
    const RefPtr<CCNode> node = CCNode::create();
    const RefPtr<CCShake> shake = CCShake::create(1, CCPoint(20, 0), CCPointZero, 1, 0);
    shake->startWithTarget(node);
    // Eleven steps make 1.1 seconds, past the duration of 1 however the floats are rounded.
    for (int i = 0; i <= 10; ++i) {
        shake->step(0.1f);
        EXPECT_LE(std::abs(node->getPositionX()), 20);
        EXPECT_EQ(node->getPositionY(), 0);
    }
    EXPECT_TRUE(shake->isDone());
    EXPECT_EQ(node->getPositionX(), 0);
}

class FlashTintTest : public Canvas {};

TEST_F(FlashTintTest, TintsAndRestores) {
    using Tinted = ShaderFlashTint<CCNodeRGBA>;
    const auto node = RefPtr<Tinted>::adopt(new Tinted);
    const RefPtr<CCAction> flash = CCFlashAdvancedTintTo::create(1, {255, 55, 255, 255}, {0, 0, 0, 0}, true);
    flash->startWithTarget(node);
    flash->step(0);
    flash->step(0.5f);
    // Halfway, green is midway between 55 and 255, at 155.
    EXPECT_EQ(node->getTintMultiplier(), (ccColor4B{255, 155, 255, 255}));
    EXPECT_EQ(node->getShaderProgram(), getShaderFlashTint());
    flash->step(0.5f);
    EXPECT_EQ(node->getTintMultiplier(), (ccColor4B{255, 255, 255, 255}));
    EXPECT_NE(node->getShaderProgram(), getShaderFlashTint());
}
