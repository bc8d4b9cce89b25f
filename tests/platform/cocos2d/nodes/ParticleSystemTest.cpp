/*
 * Steps particle systems by hand with update() and counts the lit pixels after each stage, so time
 * runs exactly as far as a test says. One test follows a burst until it leaves its parent, the
 * other takes a steady emitter through stop and reset.
 */
#include "cocos2d/nodes/CCParticleSystem.h"

#include "support/Canvas.h"

using namespace cocos2d;

namespace {

using ParticleSystemTest = Canvas;

int countLit(const Picture& picture) {
    int lit = 0;
    for (int y = 0; y < Canvas::kHeight; ++y) {
        for (int x = 0; x < Canvas::kWidth; ++x) lit += picture.at(x, y) != Canvas::kBlack;
    }
    return lit;
}

TEST_F(ParticleSystemTest, AnExplosionLeavesAtOnceFliesApartAndTakesItselfAway) {
    CCNode* parent = CCNode::create();
    CCParticleExplosion* explosion = CCParticleExplosion::createWithTotalParticles(20);
    explosion->setTexture(makeTexture(1, 1, kRed));
    explosion->setStartSize(4);
    explosion->setEndSize(4);
    explosion->setSpeed(300);
    explosion->setSpeedVar(-100);
    explosion->setLife(0.4f);
    explosion->setAutoRemoveOnFinish(true);
    explosion->setPosition(500, 400);
    parent->addChild(explosion);

    explosion->update(0.05f);
    EXPECT_EQ(countLit(draw(parent)), 16);  // all in one place
    // Speeds run from 200 to 400, so after 0.2 s the slowest particle is 40 away and the 40 x 40
    // box around the source is empty.
    explosion->update(0.2f);
    const Picture apart = draw(parent);
    EXPECT_GT(countLit(apart), 16 * 15);
    EXPECT_TRUE(apart.shows(kBlack, {480, 380, 40, 40}));
    // 0.55 s in total outlasts the life of 0.4 s. The explosion may be gone after this, so don't
    // use its pointer again.
    explosion->update(0.3f);
    EXPECT_EQ(parent->getChildrenCount(), 0);
}

TEST_F(ParticleSystemTest, StopLetsTheLivingEndAndResetStartsAgain) {
    CCParticleSystemQuad* system = CCParticleSystemQuad::createWithTotalParticles(2);
    system->setTexture(makeTexture(1, 1, kRed));
    system->setStartSize(10);
    system->setEndSize(10);
    system->setLife(1);
    // 0.1 s at this rate would give 100 particles, but the total caps them at 2. Both lie on one
    // spot, so 10 x 10 pixels are lit.
    system->setEmissionRate(1000);
    system->setSourcePosition({100, 100});
    system->update(0.1f);
    EXPECT_EQ(countLit(draw(system)), 100);
    system->stopSystem();
    system->update(0.5f);
    EXPECT_EQ(countLit(draw(system)), 100);
    system->update(0.6f);
    EXPECT_EQ(countLit(draw(system)), 0);
    system->resetSystem();
    system->update(0.1f);
    EXPECT_EQ(countLit(draw(system)), 100);
}

}  // namespace
