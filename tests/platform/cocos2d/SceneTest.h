#pragma once

#include <gtest/gtest.h>

#include "cocos2d/cocos2d.h"

// A running scene without a window, and a clock that the test turns.
class SceneTest : public testing::Test {
protected:
    SceneTest() {
        director->setClock([this] { return _now; });
        director->runWithScene(scene);
        frame();  // the first frame has no step of its own yet
    }
    ~SceneTest() override {
        director->runWithScene(cocos2d::CCScene::create());
        director->setClock(nullptr);
    }

    void frame(double seconds = 1.0 / 64) {
        _now += seconds;
        director->mainLoop();
    }
    void run(double seconds) {
        for (const double end = _now + seconds; _now < end;) frame();
    }

    // A node that the scene holds.
    template <class Node = cocos2d::CCNode>
    Node* add(Node* node = Node::create()) {
        scene->addChild(node);
        return node;
    }

    cocos2d::CCDirector* const director = cocos2d::CCDirector::sharedDirector();
    const cocos2d::RefPtr<cocos2d::CCScene> scene = cocos2d::CCScene::create();

private:
    double _now = 1000;
};
