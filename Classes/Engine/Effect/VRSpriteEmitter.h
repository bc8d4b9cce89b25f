#pragma once

#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class VRSpriteEmitter;

// Makes the particles of an emitter that aren't just one picture.
class VRSpriteEmitterFactory {
public:
    virtual ~VRSpriteEmitterFactory() = default;
    virtual CCNode* createParticle(VRSpriteEmitter* emitter) = 0;
};

class VRSpriteEmitterDelegate {
public:
    virtual ~VRSpriteEmitterDelegate() = default;
    virtual void onParticleRemoved(VRSpriteEmitter* emitter) {}  // it has arrived
    virtual void onParticleLaunched(VRSpriteEmitter* emitter) {}
    virtual void onEmitterFinished(VRSpriteEmitter* emitter) {}  // the last one has arrived
};

// What each particle does before or after its flight. Fades reach all that lies on it.
class VRSpriteEmitterActionDefinition : public CCObject {
public:
    enum { WaitForEnd = 0, GoOnAtOnce = 1 };

    static VRSpriteEmitterActionDefinition* create(CCArray* actions, int mode);
    CCArray* getActions() const { return _actions; }
    bool goesOnAtOnce() const { return _mode == GoOnAtOnce; }

private:
    RefPtr<CCArray> _actions;
    int _mode = WaitForEnd;
};

// Throws sprites along a line or a curve, one after another: rewards that fly to their counters. They fly in a container of its caller;
// the emitter itself is in no tree and lives until the last one has arrived. Times are milliseconds, places those of the container.
class VRSpriteEmitter : public CCNode {
public:
    // The control point bends the way; (0, 0) means a straight line.
    static VRSpriteEmitter* createWithFactory(CCNode* container, VRSpriteEmitterFactory* factory, const CCPoint& start, const CCPoint& end,
                                              const CCPoint& controlPoint, int count, int interval, int flightDuration);
    static VRSpriteEmitter* createWithFrameName(CCNode* container, const std::string& texturePath, const std::string& frameName, const CCPoint& start,
                                                const CCPoint& end, const CCPoint& controlPoint, int count, int interval, int flightDuration);
    ~VRSpriteEmitter() override;

    void setDelegate(VRSpriteEmitterDelegate* delegate) { _delegate = delegate; }  // not held, like the factory
    void setSound(const std::string& id, int interval, bool loops = false);        // at most once a particle
    void setEasing(int kind, float rate = 3);                                      // 0 none, 1 in, 2 out, 3 both
    void setScales(const CCSize& start, const CCSize& end);
    void setOpacities(GLubyte start, GLubyte end);
    void setFlightRotation(float degrees) { _rotation = degrees; }  // from start to end
    void setDelay(int delay) { _delay = delay; }                    // before the flight
    void setTimeLimit(int duration) { _timeLimit = duration; }      // launches go on at least that long, whatever their number
    void setAppearActions(VRSpriteEmitterActionDefinition* actions) { _appearActions = actions; }
    void setDisappearActions(VRSpriteEmitterActionDefinition* actions) { _disappearActions = actions; }
    void setStartPosition(const CCPoint& start) { _start = start; }
    void setMoveOffset(const CCPoint& way) { _way = way; }  // from the start to the end
    void setControlPoint(const CCPoint& point) { _controlPoint = point; }
    void setStartOffset(const CCPoint& offset) { _startOffset = offset; }  // moves the whole flight
    void useFrameCounting(bool on) { _countsFrames = on; }                 // the interval is frames, not milliseconds
    void setSpriteFrameName(const std::string& name) { _frameName = name; }

    void start();
    void startWithParticleCount(int count);
    void stop();  // at once and for good; what flies disappears

    void update(float dt) override;

private:
    using Step = void (VRSpriteEmitter::*)(CCNode* particle);

    void _init(CCNode* container, const CCPoint& start, const CCPoint& end, const CCPoint& controlPoint, int count, int interval, int flightDuration);
    bool _isDue() const;
    bool _launchesMore() const;
    void _finishIfDone();
    void _playSound();
    void _emit();
    CCNode* _takeParticle(CCNode* parent);
    void _act(CCNode* particle, VRSpriteEmitterActionDefinition* definition, Step next);
    CCAction* _callWhenDone(Step next);
    void _launch(CCNode* particle);
    void _fly(CCNode* particle);
    void _disappear(CCNode* particle);
    void _remove(CCNode* particle);

    WeakPtr<CCNode> _container;
    RefPtr<CCSpriteBatchNode> _batch;  // when the particles are sprites of one frame
    VRSpriteEmitterFactory* _factory = nullptr;
    VRSpriteEmitterDelegate* _delegate = nullptr;
    std::string _frameName;
    std::vector<RefPtr<CCNode>> _pool;

    CCPoint _start, _way, _controlPoint, _startOffset;
    CCSize _startScale{1, 1}, _endScale{1, 1};
    GLubyte _startOpacity = 255, _endOpacity = 255;
    float _rotation = 0;
    int _flightDuration = 0, _delay = 0;
    int _easing = 0;
    float _easingRate = 3;
    RefPtr<VRSpriteEmitterActionDefinition> _appearActions, _disappearActions;

    int _count = 0, _interval = 0, _timeLimit = 0;
    bool _countsFrames = false;
    bool _hasFinished = true;
    int _emitted = 0, _live = 0, _frames = 0;
    float _elapsed = 0, _sinceEmission = 0;

    std::string _sound;
    int _soundInterval = 0;
    bool _soundLoops = false;
    int _soundsPlayed = 0;
    float _sinceSound = 0;
    unsigned _soundId = 0;
};

}  // namespace vorlane
