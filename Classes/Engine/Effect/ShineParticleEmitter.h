#pragma once

#include <string>

#include "cocos2d/nodes/CCSpriteBatchNode.h"
#include "vorlane.h"

namespace vorlane {

// Sparkles that come and go at random places around its position.
class ShineParticleEmitter : public CCSpriteBatchNode {
public:
    // Null when the texture is missing. The ranges reach to both sides; the interval is seconds.
    static ShineParticleEmitter* create(const std::string& texturePath, const std::string& frameName, int xRange, int yRange, float interval,
                                        float scale);

    void start();                                             // anew when it runs already
    void stop();                                              // no more; those there are fade
    void setInterval(float seconds) { _interval = seconds; }  // from the next start
    void setRange(int xRange, int yRange);

private:
    void _addSparkle(float dt);

    std::string _frameName;
    int _xRange = 0, _yRange = 0;
    float _interval = 0, _scale = 1;
};

}  // namespace vorlane
