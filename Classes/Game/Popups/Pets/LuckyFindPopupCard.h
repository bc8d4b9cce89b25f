#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// A lucky card that lies face down until it is turned over.
class LuckyFindPopupCard : public CCNode {
public:
    static LuckyFindPopupCard* create(int cardId, int tag = 0);
    void flip();

private:
    CCSprite *_face = nullptr, *_back = nullptr;
};

}  // namespace vorlane
