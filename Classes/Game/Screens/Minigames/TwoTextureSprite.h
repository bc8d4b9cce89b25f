#pragma once

#include <string>

#include "cocos2d/nodes/CCSprite.h"
#include "vorlane.h"

namespace vorlane {

// A sprite whose program reads a second texture, too: a mask that it is seen through, or colours that lie over it.
class TwoTextureSprite : public CCSprite {
public:
    // The program of data/app/shader with that name, and its samplers; the first one reads the sprite's own texture.
    static TwoTextureSprite* create(CCTexture2D* texture, CCTexture2D* second, const std::string& program, const std::string& secondSampler);

    void setStrength(float strength) { _strength = strength; }  // of a mask
    void draw() override;

private:
    RefPtr<CCTexture2D> _second;
    float _strength = 1;
};

}  // namespace vorlane
