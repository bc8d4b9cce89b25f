#pragma once

#include <memory>
#include <string>

#include "cocos2d/textures/CCSpriteFrame.h"

namespace cocos2d {

// The frames of all loaded sheets by name. Sheets are counted: their frames vanish with the last of as many removals as there
// were additions. A name that stands in two sheets answers with the one loaded first.
class CCSpriteFrameCache : public CCObject {
public:
    static CCSpriteFrameCache* sharedSpriteFrameCache();

    void addSpriteFramesWithFile(const std::string& propertyList);
    void addSpriteFramesWithFile(const std::string& propertyList, CCTexture2D* texture);
    void removeSpriteFramesFromFile(const std::string& propertyList);
    CCSpriteFrame* spriteFrameByName(const std::string& name) const;  // null when missing, with a log line
    void removeAllSpriteFrames();                                     // when the window closes

private:
    CCSpriteFrameCache();
    ~CCSpriteFrameCache() override;

    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace cocos2d
