/*
 * Holds each thread's stack of walked members, so walks on different threads need no lock.
 */
#include "cocos2d/base/CCWalk.h"

namespace cocos2d {

std::vector<CCObject*>& ccWalkStack() {
    thread_local std::vector<CCObject*> stack;
    return stack;
}

}  // namespace cocos2d
