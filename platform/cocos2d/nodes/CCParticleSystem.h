#pragma once

#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "cocos2d/textures/CCTexture2D.h"

namespace cocos2d {

class CCSpriteFrame;

// Small pictures that are born at a source, fly, turn, change size and colour, and die. Every value is drawn as
// base + variation x (-1 to 1) at birth. All may change while it runs. Angles of flight turn from the right towards the top.
class CCParticleSystemQuad : public CCNode {
public:
    static CCParticleSystemQuad* create(const std::string& propertyList);  // a soft sparkle: no such files are shipped
    static CCParticleSystemQuad* createWithTotalParticles(int count);
    CCParticleSystemQuad();
    ~CCParticleSystemQuad() override;

    void setTexture(CCTexture2D* texture);
    void setDisplayFrame(CCSpriteFrame* frame);
    void resetSystem();  // clears and starts again
    void stopSystem();   // lets live particles end

    void setLife(float seconds) { _life.base = seconds; }
    void setLifeVar(float seconds) { _life.variation = seconds; }
    void setAngle(float degrees) { _angle.base = degrees; }
    void setAngleVar(float degrees) { _angle.variation = degrees; }
    void setSpeed(float speed) { _speed.base = speed; }
    void setSpeedVar(float speed) { _speed.variation = speed; }
    void setStartSize(float size) { _startSize.base = size; }
    void setStartSizeVar(float size) { _startSize.variation = size; }
    void setEndSize(float size) { _endSize.base = size; }
    void setEndSizeVar(float size) { _endSize.variation = size; }
    void setStartSpin(float degrees) { _startSpin.base = degrees; }
    void setStartSpinVar(float degrees) { _startSpin.variation = degrees; }
    void setEndSpin(float degrees) { _endSpin.base = degrees; }
    void setEndSpinVar(float degrees) { _endSpin.variation = degrees; }
    void setStartColor(const ccColor4F& color) { _startColor.base = color; }
    void setStartColorVar(const ccColor4F& color) { _startColor.variation = color; }
    void setEndColor(const ccColor4F& color) { _endColor.base = color; }
    void setEndColorVar(const ccColor4F& color) { _endColor.variation = color; }
    void setEmissionRate(float perSecond) { _emissionRate = perSecond; }
    void setTotalParticles(int count) { _totalParticles = count; }
    void setDuration(float seconds) { _duration = seconds; }  // -1: for ever
    void setGravity(const CCPoint& gravity) { _gravity = gravity; }
    void setSourcePosition(const CCPoint& position) { _sourcePosition = position; }
    void setPosVar(const CCPoint& variation) { _positionVariation = variation; }
    void setBlendAdditive(bool on) { _additive = on; }
    void setAutoRemoveOnFinish(bool on) { _removesItself = on; }

    void onEnter() override;
    void update(float dt) override;
    void draw() override;

private:
    template <class Value>
    struct Varied {
        Value base{}, variation{};
    };
    struct Particle {
        CCPoint position, speed;
        float age, life;
        float startSize, endSize, startSpin, endSpin;
        ccColor4F startColor, endColor;
    };

    void _emit(float dt);
    void _addParticle();
    ccSpriteQuad _getQuad(const Particle& particle) const;

    RefPtr<CCTexture2D> _texture;
    ccSpriteQuad _picture;             // the place of the particles' picture in the texture
    std::vector<Particle> _particles;  // the oldest first
    std::vector<ccSpriteQuad> _quads;
    bool _emits = true;
    float _elapsed = 0;  // since the system started
    float _due = 0;      // particles that should have been born

    Varied<float> _life, _angle, _speed, _startSize, _endSize, _startSpin, _endSpin;
    Varied<ccColor4F> _startColor, _endColor;
    int _totalParticles = 0;
    float _emissionRate = 0, _duration = -1;
    CCPoint _gravity, _sourcePosition, _positionVariation;
    bool _additive = false, _removesItself = false;
};

// All particles leave at once in every direction, without gravity.
class CCParticleExplosion : public CCParticleSystemQuad {
public:
    static CCParticleExplosion* createWithTotalParticles(int count);
};

// Holds particle systems that share a texture.
class CCParticleBatchNode : public CCNode {
public:
    static CCParticleBatchNode* createWithTexture(CCTexture2D* texture, int capacity);
    ~CCParticleBatchNode() override;
    CCTexture2D* getTexture() const { return _texture; }

private:
    RefPtr<CCTexture2D> _texture;
};

}  // namespace cocos2d
