#pragma once

#include <string>

#include "cocos2d/forward.h"

// A scene that plays can show with `scene NAME`. Each registers itself by a static object of this class.
class TestScene {
public:
    using Create = cocos2d::CCScene* (*)();
    TestScene(const std::string& name, Create create);
    static cocos2d::CCScene* create(const std::string& name);  // fails for an unknown name
};
