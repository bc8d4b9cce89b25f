/*
 * Runs the actions of all nodes frame by frame. add() enters a node's list in a shared register,
 * which stepAll() walks, starting actions that have no target yet, stepping them and removing
 * those that are done. steppedList marks the list being stepped, so that isInterrupted() can tell
 * composed actions to break off. An emptied list stays registered until stepAll() next clears up.
 */
#include "cocos2d/actions/CCActionList.h"

#include <algorithm>

#include "cocos2d/base/CCLog.h"
#include "cocos2d/base/CCWalk.h"
#include "cocos2d/nodes/CCNode.h"

namespace cocos2d {

namespace {

// Those that have actions, in the order of their first one.
std::vector<RefPtr<CCActionList>>& busyLists() {
    static auto& lists = *new std::vector<RefPtr<CCActionList>>;
    return lists;
}

const CCActionList* steppedList = nullptr;

}  // namespace

void CCActionList::add(CCAction* action) {
    if (!CCAssert(!action->_isRun, "The action runs already; run a copy of it")) return;
    action->_isRun = true;
    _actions.push_back(action);
    if (!_isListed) busyLists().push_back(this);
    _isListed = true;
}

void CCActionList::remove(CCAction* action) {
    const auto place = std::find(_actions.begin(), _actions.end(), action);
    if (place == _actions.end()) return;
    // Holds the action through stop(), since the erase may drop its last other reference.
    const RefPtr<CCAction> removed = std::move(*place);
    _actions.erase(place);
    removed->_isRun = false;
    // Without a target the action has not begun, or its node is gone, so there is nothing to stop.
    if (removed->getTarget()) removed->stop();
}

void CCActionList::removeAll() {
    for (CCAction* action : CCWalk<CCAction>(_actions)) remove(action);
}

CCAction* CCActionList::find(int tag) const {
    for (CCAction* action : _actions) {
        if (action->getTag() == tag) return action;
    }
    return nullptr;
}

void CCActionList::end() {
    _node = nullptr;
    while (!_actions.empty()) remove(_actions.back());
}

bool CCActionList::_has(const CCAction* action) const { return std::find(_actions.begin(), _actions.end(), action) != _actions.end(); }

bool CCActionList::isInterrupted(const CCNode* node) {
    return steppedList && steppedList->_node == node && (steppedList->_paused || !node->isOwned());
}

void CCActionList::_step(float dt, bool onlyNew) {
    if (_paused || !_node) return;
    const CCHold<CCNode> node(_node);
    steppedList = this;
    for (CCAction* action : CCWalk<CCAction>(_actions)) {
        if (isInterrupted(node)) break;
        if (!_has(action) || (onlyNew && action->getTarget())) continue;
        if (!action->getTarget()) action->startWithTarget(node);
        // Starting may have run a callback that removed the action, so membership is asked again.
        if (_has(action)) action->step(dt);
        if (action->getTarget() && action->isDone()) remove(action);
    }
    steppedList = nullptr;
}

void CCActionList::stepAll(float dt) {
    std::vector<RefPtr<CCActionList>>& lists = busyLists();
    for (CCActionList* list : CCWalk<CCActionList>(lists)) list->_step(dt, false);
    const auto isIdle = [](CCActionList* list) {
        // The flag must change together with the register, so that a later add() can list a
        // dropped one again.
        list->_isListed = !list->_actions.empty();
        return !list->_isListed;
    };
    lists.erase(std::remove_if(lists.begin(), lists.end(), isIdle), lists.end());
}

void CCActionList::beginNew() {
    for (CCActionList* list : CCWalk<CCActionList>(busyLists())) list->_step(0, true);
}

}  // namespace cocos2d
