#pragma once

#include <vector>

#include "Util/QuadTree.h"
#include "cocos2d/nodes/CCSprite.h"
#include "vorlane.h"

namespace vorlane {

// A crumb of the dirt on a clue. The sheet of the clue holds its kinds: clp_dirt1, clp_dirt2 ...
class MGCleanerDirt : public CCSprite, public QuadTreeItem {
public:
    static MGCleanerDirt* create(int kind);  // null when there is no such kind

    int getKind() const { return _kind; }
    bool isMoving() const { return _isMoving; }
    void setMoving() { _isMoving = true; }
    void pullTo(const CCPoint& place);  // its swing would carry it on for three more such steps
    bool drift();                       // one frame of that; false once it has come to rest
    void rest();                        // where it is, it can be found again

private:
    int _kind = 1;
    bool _isMoving = false;
    CCPoint _driftEnd;
};

// Crumbs for short flights, made before the game begins, as many of each kind. They lie hidden in a batch.
class MGCleanerDirtPool {
public:
    MGCleanerDirtPool(CCSpriteBatchNode* batch, int kinds, float scale);

    MGCleanerDirt* acquire(int kind);  // shown; null while all of that kind fly
    void release(MGCleanerDirt* dirt);

private:
    std::vector<std::vector<RefPtr<MGCleanerDirt>>> _free;  // by kind, from 1 on
};

}  // namespace vorlane
