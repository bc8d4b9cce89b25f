#pragma once

#include <gtest/gtest.h>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/director/CCDirector.h"
#include "cocos2d/touches/CCTouchDispatcher.h"
#include "support/Canvas.h"
#include "system/Label.h"

// Finds what the system shows above the game, and taps it as a finger would.
namespace overlay {

inline os::Label* findLabel(const std::string& text, cocos2d::CCNode* node = cocos2d::CCDirector::sharedDirector()->getOverlay()) {
    auto* label = dynamic_cast<os::Label*>(node);
    if (label && label->getString() == text) return label;
    for (cocos2d::CCNode* child : node->getChildren()->as<cocos2d::CCNode>()) {
        if (os::Label* found = findLabel(text, child)) return found;
    }
    return nullptr;
}

inline bool shows(const std::string& text) { return findLabel(text) != nullptr; }

inline void drag(const cocos2d::CCPoint& from, const cocos2d::CCPoint& to) {
    using Phase = cocos2d::CCTouchDispatcher::Phase;
    cocos2d::CCDirector* director = cocos2d::CCDirector::sharedDirector();
    const auto send = [director](Phase phase, const cocos2d::CCPoint& point) {
        director->getTouchDispatcher()->handleFingers(phase, {{1, director->convertToUI(point)}});
    };
    send(Phase::Began, from);
    if (to != from) send(Phase::Moved, to);
    send(Phase::Ended, to);
}

inline void tap(const cocos2d::CCPoint& point) { drag(point, point); }

// A button of the system, and waits until the next tap is no double tap.
inline void tap(const std::string& text) {
    const os::Label* label = findLabel(text);
    ASSERT_TRUE(label) << text;
    tap(label->getParent()->convertToWorldSpace(label->getPosition()));
    cocos2d::CCDirector::sharedDirector()->getTouchDispatcher()->update(0.5f);
}

}  // namespace overlay
