#pragma once

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class Textfield;

// A lucky card of the deck and how many of it the player has; pale when there is none.
class LuckyCard : public CCNode {
public:
    static LuckyCard* create(int cardId, int count);
    bool removeOne();  // false when that was the last one

private:
    void _showCount();

    int _count = 0;
    CCSprite* _picture = nullptr;
    CCSprite* _badge = nullptr;  // these two only while there are cards
    Textfield* _number = nullptr;
};

}  // namespace vorlane
