#include "cocos2d/nodes/CCNodeRGBA.h"

namespace cocos2d {

CCNodeRGBA* CCNodeRGBA::create() {
    auto* node = new CCNodeRGBA;
    node->autorelease();
    return node->init() ? node : nullptr;
}

}  // namespace cocos2d
