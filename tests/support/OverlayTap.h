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

inline void tap(const cocos2d::CCPoint& point) {
    using Phase = cocos2d::CCTouchDispatcher::Phase;
    cocos2d::CCDirector* director = cocos2d::CCDirector::sharedDirector();
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        director->getTouchDispatcher()->handleFingers(phase, {{1, director->convertToUI(point)}});
    }
}

inline void tap(const std::string& text) {
    const os::Label* label = findLabel(text);
    ASSERT_TRUE(label) << text;
    tap(label->getParent()->convertToWorldSpace(label->getPosition()));
}

}  // namespace overlay
