#pragma once

#include <vector>

#include "cocos2d/actions/CCAction.h"

namespace cocos2d {

// The actions of one node. The node makes it with its first action, owns it and ends it.
class CCActionList : public CCObject {
public:
    CCActionList(CCNode* node, bool paused) : _node(node), _paused(paused) {}

    void add(CCAction* action);
    void remove(CCAction* action);
    void removeAll();
    CCAction* find(int tag) const;
    void setPaused(bool paused) { _paused = paused; }
    void end();  // the node is going

    // One frame of all nodes that run, called by the director.
    static void stepAll(float dt);
    // Begins what was added since, called before the picture is drawn: what fades in is never seen at full strength first.
    static void beginNew();
    // Whether a call has paused the node that is being stepped, or taken its last owner away.
    static bool isInterrupted(const CCNode* node);

private:
    bool _has(const CCAction* action) const;
    void _step(float dt, bool onlyNew);

    CCNode* _node;  // null once it is gone
    std::vector<RefPtr<CCAction>> _actions;
    bool _paused;
    bool _isListed = false;
};

}  // namespace cocos2d
