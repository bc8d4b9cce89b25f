/*
 * Adds a sparkle to a sprite batch on a repeating timer; the sparkle fades in, fades out and
 * removes itself. Stopping ends just the timer, so sparkles already there finish their own
 * actions.
 */
#include "Effect/ShineParticleEmitter.h"

#include "Util/utilsMath.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

ShineParticleEmitter* ShineParticleEmitter::create(const std::string& texturePath, const std::string& frameName, int xRange, int yRange,
                                                   float interval, float scale) {
    constexpr int kCapacity = 100;
    auto* emitter = autoreleased(new ShineParticleEmitter);
    if (!emitter->initWithFile(texturePath, kCapacity)) return nullptr;
    emitter->_frameName = frameName;
    emitter->setRange(xRange, yRange);
    emitter->_interval = interval;
    emitter->_scale = scale;
    return emitter;
}

void ShineParticleEmitter::setRange(int xRange, int yRange) {
    _xRange = xRange;
    _yRange = yRange;
}

void ShineParticleEmitter::start() {
    // A running timer is dropped first, so that a changed interval takes effect.
    stop();
    schedule(&ShineParticleEmitter::_addSparkle, _interval);
}

void ShineParticleEmitter::stop() { unschedule(&ShineParticleEmitter::_addSparkle); }

void ShineParticleEmitter::_addSparkle(float) {
    // The frame must lie in the texture of the batch, which draws its children from that one
    // texture.
    CCSprite* sparkle = CCSprite::createWithSpriteFrameName(_frameName);
    if (!sparkle) return;
    sparkle->setPosition(static_cast<float>(utils::randomInt(-_xRange, _xRange)), static_cast<float>(utils::randomInt(-_yRange, _yRange)));
    sparkle->setScale(_scale * utils::randomFloat(0.5f, 1));
    sparkle->setOpacity(0);
    addChild(sparkle);
    // A sparkle lives 0.6 to 2 seconds, so an interval of 0.1 keeps about 20 at most.
    sparkle->runAction(
        CCSequence::create(CCFadeIn::create(utils::randomFloat(0.3f, 1)), CCFadeOut::create(utils::randomFloat(0.3f, 1)), CCRemoveSelf::create()));
}

}  // namespace vorlane
