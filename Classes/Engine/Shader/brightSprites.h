#pragma once

#include <string>

#include "Shader/ShaderNodes.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"

// Pictures that can be made brighter and darker than they are. Empty when their frame is not loaded, never null.
namespace vorlane {

using BrightSprite = ShaderBrightSatCont<CCSprite>;
using BrightScale9Sprite = ShaderBrightSatCont<CCScale9Sprite>;

inline BrightSprite* createBrightSprite(const std::string& frame) {
    auto* sprite = autoreleased(new BrightSprite);
    if (!sprite->initWithSpriteFrameName(frame)) sprite->init();
    sprite->setShaderProgram(getShaderBrightSatCont());
    return sprite;
}

inline BrightScale9Sprite* createBrightScale9(const std::string& frame, const CCRect& capInsets) {
    auto* sprite = autoreleased(new BrightScale9Sprite);
    sprite->initWithSpriteFrameName(frame, capInsets);
    sprite->setShaderProgram(getShaderBrightSatCont());
    return sprite;
}

}  // namespace vorlane
