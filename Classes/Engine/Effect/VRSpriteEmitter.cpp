/*
 * Launches particles one after another and takes each through a chain of steps: _emit, the appear
 * actions, an optional delay, the flight, the disappear actions and _remove. The scheduler calls
 * update, which counts time in milliseconds and launches until the count and the time limit are
 * both reached; the later steps are driven by the particles' own actions. _live counts the
 * particles on their way, and the end is reported when it is zero and no more launches are due.
 * Particles are kept in a pool and used again once it is full.
 */
#include "Effect/VRSpriteEmitter.h"

#include <algorithm>

#include "Sound/SoundManager.h"
#include "Util/utilsMath.h"
#include "Util/utilsNodes.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/base/CCLog.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/director/CCScheduler.h"
#include "cocos2d/nodes/CCSprite.h"
#include "cocos2d/nodes/CCSpriteBatchNode.h"

namespace vorlane {

namespace {

constexpr std::size_t kMostParticles = 50;
constexpr int kBatchCapacity = 29;

float toSeconds(int ms) { return static_cast<float>(ms) / 1000; }

CCActionInterval* ease(CCActionInterval* action, int kind, float rate) {
    switch (kind) {
        case 1: return CCEaseIn::create(action, rate);
        case 2: return CCEaseOut::create(action, rate);
        case 3: return CCEaseInOut::create(action, rate);
        default: return action;
    }
}

void fadeWithAll(CCNode* particle, CCFadeTo* fade) {
    particle->runAction(fade);
    utils::runActionRecursive(particle, fade);
}

}  // namespace

VRSpriteEmitterActionDefinition* VRSpriteEmitterActionDefinition::create(CCArray* actions, int mode) {
    auto* definition = autoreleased(new VRSpriteEmitterActionDefinition);
    definition->_actions = actions;
    definition->_mode = mode;
    return definition;
}

VRSpriteEmitter* VRSpriteEmitter::createWithFactory(CCNode* container, VRSpriteEmitterFactory* factory, const CCPoint& start, const CCPoint& end,
                                                    const CCPoint& controlPoint, int count, int interval, int flightDuration) {
    auto* emitter = autoreleased(new VRSpriteEmitter);
    emitter->_init(container, start, end, controlPoint, count, interval, flightDuration);
    emitter->_factory = factory;
    return emitter;
}

VRSpriteEmitter* VRSpriteEmitter::createWithFrameName(CCNode* container, const std::string& texturePath, const std::string& frameName,
                                                      const CCPoint& start, const CCPoint& end, const CCPoint& controlPoint, int count, int interval,
                                                      int flightDuration) {
    VRSpriteEmitter* emitter = createWithFactory(container, nullptr, start, end, controlPoint, count, interval, flightDuration);
    emitter->_frameName = frameName;
    emitter->_batch = CCSpriteBatchNode::create(texturePath, kBatchCapacity);
    if (container && emitter->_batch) container->addChild(emitter->_batch);
    return emitter;
}

void VRSpriteEmitter::_init(CCNode* container, const CCPoint& start, const CCPoint& end, const CCPoint& controlPoint, int count, int interval,
                            int flightDuration) {
    CCAssert(container, "<VRSpriteEmitter::init> Can't create an emitter with a NULL container");
    _container = container;
    _start = start;
    // Kept as an offset because the flight is relative: from (10, 10) to (110, 60) is (100, 50).
    _way = end - start;
    _controlPoint = controlPoint;
    _count = count;
    _interval = interval;
    _flightDuration = flightDuration;
}

VRSpriteEmitter::~VRSpriteEmitter() { stop(); }

// --- settings

void VRSpriteEmitter::setSound(const std::string& id, int interval, bool loops) {
    _sound = id;
    _soundInterval = interval;
    _soundLoops = loops;
}

void VRSpriteEmitter::setEasing(int kind, float rate) {
    _easing = kind;
    _easingRate = rate;
}

void VRSpriteEmitter::setScales(const CCSize& start, const CCSize& end) {
    _startScale = start;
    _endScale = end;
}

void VRSpriteEmitter::setOpacities(GLubyte start, GLubyte end) {
    _startOpacity = start;
    _endOpacity = end;
}

// --- launching

void VRSpriteEmitter::start() {
    _emitted = _soundsPlayed = _frames = 0;
    _hasFinished = false;
    _elapsed = _sinceEmission = _sinceSound = 0;
    CCDirector::sharedDirector()->getScheduler()->scheduleUpdateForTarget(this, 0, false);  // it is in no tree
    if (_sound.empty() || !_soundLoops) return;
    // A second start would otherwise leave the first loop playing with no id to stop it.
    SoundManager::getInstance()->stopEffect(_soundId);
    _soundId = SoundManager::getInstance()->playEffect(_sound, true);
}

void VRSpriteEmitter::startWithParticleCount(int count) {
    _count = count;
    _timeLimit = 0;
    start();
}

void VRSpriteEmitter::update(float dt) {
    ++_frames;
    // Comes before the launch, so a particle's own sound is played in the next update at the
    // earliest, and before the check below, so the last one still gets a chance.
    _playSound();
    if (!_launchesMore()) {
        CCDirector::sharedDirector()->getScheduler()->unscheduleUpdateForTarget(this);
        return _finishIfDone();
    }
    if (_isDue()) {
        _emit();
        _sinceEmission = 0;
    }
    for (float* timer : {&_elapsed, &_sinceEmission, &_sinceSound}) *timer += dt * 1000;
}

// Both limits have to be passed: with 1000 ms and a count of 5, it goes on after the second until
// five are out, and launches more than five when the time allows.
bool VRSpriteEmitter::_launchesMore() const { return _elapsed < static_cast<float>(_timeLimit) || _emitted < _count; }

void VRSpriteEmitter::_finishIfDone() {
    // Asked both when the launches are over and after each removal, since either may come last;
    // the flag keeps the delegate from hearing of it twice.
    if (_hasFinished || _live > 0 || _launchesMore()) return;
    _hasFinished = true;
    if (_soundLoops) SoundManager::getInstance()->stopEffect(_soundId);
    if (_delegate) _delegate->onEmitterFinished(this);
}

bool VRSpriteEmitter::_isDue() const {
    // An interval of 3 is due in updates 3, 6 and 9; max keeps a zero interval from dividing by
    // zero.
    if (_countsFrames) return _frames % std::max(1, _interval) == 0;
    // Zero stands for the first update after start, so the first particle goes at once. At 16 ms a
    // frame and an interval of 100, the next one follows seven updates later, at 112.
    return _sinceEmission == 0 || _sinceEmission >= static_cast<float>(_interval);
}

void VRSpriteEmitter::_playSound() {
    if (_sound.empty() || _soundLoops || _soundsPlayed >= _emitted || _sinceSound < static_cast<float>(_soundInterval)) return;
    _soundId = SoundManager::getInstance()->playEffectWithParams(_sound, false, utils::randomFloat(0.94f, 1.06f), 0, 1);
    ++_soundsPlayed;
    _sinceSound = 0;
}

void VRSpriteEmitter::_emit() {
    CCNode* parent = _batch ? _batch.get() : _container.get();
    CCNode* particle = parent ? _takeParticle(parent) : nullptr;
    // Nothing has been counted yet, so a launch that found no particle is tried again after the
    // next interval.
    if (!particle) return;
    parent->addChild(particle);
    particle->setPosition(_start + _startOffset);
    // A particle from the pool may still have the rotation and scale of its last flight.
    particle->setRotation(0);
    particle->setScale(_startScale.width, _startScale.height);
    if (auto* colored = dynamic_cast<CCRGBAProtocol*>(particle)) colored->setOpacity(_startOpacity);
    if (_startOpacity != 255 || _endOpacity != 255) utils::setOpacityRecursive(particle, _startOpacity);
    ++_emitted;
    ++_live;
    _act(particle, _appearActions, &VRSpriteEmitter::_launch);
}

CCNode* VRSpriteEmitter::_takeParticle(CCNode* parent) {
    // Makes new particles until the pool holds 50, even when older ones rest already. From then on
    // it takes one that is out of the parent, or none while all 50 are in use.
    if (_pool.size() < kMostParticles) {
        CCNode* particle = _factory ? _factory->createParticle(this) : _batch ? CCSprite::createWithSpriteFrameName(_frameName) : nullptr;
        if (particle) _pool.push_back(particle);
        return particle;
    }
    const auto rests = [parent](const RefPtr<CCNode>& particle) { return particle->getParent() != parent; };
    const auto found = std::find_if(_pool.begin(), _pool.end(), rests);
    return found == _pool.end() ? nullptr : found->get();
}

// --- the way of a particle

// The call holds the emitter, so that it lives as long as its particles.
CCAction* VRSpriteEmitter::_callWhenDone(Step next) {
    return CCCallFunc::create([self = RefPtr<VRSpriteEmitter>(this), next](CCNode* particle) { (self->*next)(particle); });
}

void VRSpriteEmitter::_act(CCNode* particle, VRSpriteEmitterActionDefinition* definition, Step next) {
    if (!definition) return (this->*next)(particle);
    std::vector<CCAction*> all;
    for (CCAction* action : definition->getActions()->as<CCAction>()) {
        // An action serves one target at a time, so each particle gets copies; a copy arrives with
        // a reference of its own, which autorelease gives back.
        all.push_back(static_cast<CCAction*>(static_cast<CCAction*>(action->copyWithZone())->autorelease()));
        if (auto* fade = dynamic_cast<CCFadeTo*>(action)) utils::runActionRecursive(particle, fade);
    }
    if (definition->goesOnAtOnce()) {
        particle->runAction(CCSpawn::create(all));
        (this->*next)(particle);
    } else {
        particle->runAction(CCSequence::create(CCSpawn::create(all), _callWhenDone(next)));
    }
}

void VRSpriteEmitter::_launch(CCNode* particle) {
    if (_delay < 1) return _fly(particle);
    particle->runAction(CCSequence::create(CCDelayTime::create(toSeconds(_delay)), _callWhenDone(&VRSpriteEmitter::_fly)));
}

void VRSpriteEmitter::_fly(CCNode* particle) {
    if (_delegate) _delegate->onParticleLaunched(this);
    const float duration = toSeconds(_flightDuration);
    // Relative to the start, like _way: a start of (10, 10) and a control point of (60, 110) give
    // (50, 100). Both handles of the curve use it; a control point of (0, 0) stands for a straight
    // flight.
    const CCPoint control = _controlPoint - _start;
    CCActionInterval* move = _controlPoint == CCPointZero ? static_cast<CCActionInterval*>(CCMoveBy::create(duration, _way))
                                                          : CCBezierBy::create(duration, control, control, _way);
    CCSpawn* flight = CCSpawn::create(ease(move, _easing, _easingRate), CCRotateBy::create(duration, _rotation),
                                      CCScaleTo::create(duration, _endScale.width, _endScale.height));
    // Runs beside the sequence, with the same duration, because it also has to reach the nodes
    // below the particle.
    if (_endOpacity != _startOpacity) fadeWithAll(particle, CCFadeTo::create(duration, _endOpacity));
    particle->runAction(CCSequence::create(flight, _callWhenDone(&VRSpriteEmitter::_disappear)));
}

void VRSpriteEmitter::_disappear(CCNode* particle) { _act(particle, _disappearActions, &VRSpriteEmitter::_remove); }

void VRSpriteEmitter::_remove(CCNode* particle) {
    // Removing the particle drops its actions, and with them maybe the last reference to the
    // emitter, which is still needed below.
    const RefPtr<VRSpriteEmitter> self(this);
    particle->removeFromParent();
    --_live;
    _finishIfDone();
    // Asked anew, since the delegate may have called stop in onEmitterFinished, which clears it.
    // For the last particle the end is thus reported before its removal.
    if (_delegate) _delegate->onParticleRemoved(this);
}

void VRSpriteEmitter::stop() {
    if (_soundLoops) SoundManager::getInstance()->stopEffect(_soundId);
    // Taken out of the member first, so that the loop has a list of its own that also keeps the
    // particles alive until it is through.
    const std::vector<RefPtr<CCNode>> particles = std::move(_pool);
    _pool.clear();
    for (CCNode* particle : particles) {
        particle->stopAllActions();
        utils::stopAllActionsRecursive(particle);
        particle->removeFromParent();
    }
    if (_batch) _batch->removeFromParent();
    _batch.reset();
    // From here on there is no parent for particles: a later start launches nothing, so a new
    // emitter is needed.
    _container = nullptr;
    _factory = nullptr;
    _delegate = nullptr;
    _live = 0;
    CCDirector::sharedDirector()->getScheduler()->unscheduleUpdateForTarget(this);  // last: may let go of the emitter
}

}  // namespace vorlane
