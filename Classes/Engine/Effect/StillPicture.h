#pragma once

#include "Shader/ShaderNodes.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

// A picture that a dialog puts out of focus: a background, or somebody who listens. In a flashback it is grey as well.
class StillPicture : public ShaderGreyBlur<CCSprite> {
public:
    explicit StillPicture(bool isFlashback) : _isFlashback(isFlashback) {}
    static StillPicture* create(CCTexture2D* texture, bool isFlashback);
    void blur(float strength);  // 0: sharp

private:
    const bool _isFlashback;
};

}  // namespace vorlane
