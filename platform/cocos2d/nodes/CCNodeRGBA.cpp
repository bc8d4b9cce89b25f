/*
 * Makes an autoreleased node with colour, or null if init fails.
 */
#include "cocos2d/nodes/CCNodeRGBA.h"

namespace cocos2d {

CCNodeRGBA* CCNodeRGBA::create() {
    auto* node = autoreleased(new CCNodeRGBA);
    return node->init() ? node : nullptr;
}

}  // namespace cocos2d
