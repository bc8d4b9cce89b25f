// What the scene graph costs outside GL: time and memory requests of a frame, and of building nodes.
#include <functional>

#include "allocations.h"
#include "cocos2d/cocos2d.h"
#include "measure.h"

using namespace cocos2d;

namespace {

// Three levels, as screens have them: 20 groups of 14 nodes.
CCScene* buildScene() {
    CCScene* scene = CCScene::create();
    for (int i = 0; i < 20; ++i) {
        CCNode* group = CCNodeRGBA::create();
        scene->addChild(group, i % 3);
        for (int j = 0; j < 14; ++j) {
            CCNode* node = CCNodeRGBA::create();
            node->setPosition(static_cast<float>(10 * i), static_cast<float>(10 * j));
            node->setRotation(static_cast<float>(j));
            group->addChild(node);
        }
    }
    return scene;
}

void forEachLeaf(CCScene* scene, const std::function<void(CCNode*)>& call) {
    for (CCNode* group : scene->getChildren()->as<CCNode>()) {
        for (CCNode* node : group->getChildren()->as<CCNode>()) call(node);
    }
}

}  // namespace

int main() {
    CCDirector* director = CCDirector::sharedDirector();
    const RefPtr<CCScene> scene = buildScene();
    director->runWithScene(scene);
    const auto frame = [&] {
        director->mainLoop();
        scene->visit();
    };
    // Frames that change nothing but places and turns ask for no memory once they have warmed up.
    const auto measureFrame = [&](const char* name, double limitMicroseconds) {
        frame();
        frame();
        const long before = allocations;
        const bool fast = measure(name, limitMicroseconds, frame);
        if (allocations > before) std::printf("%s: %ld allocations\n", name, allocations - before);
        return fast && allocations == before;
    };

    bool good = measureFrame("frame of 300 idle nodes", 200);
    forEachLeaf(scene, [](CCNode* node) { node->scheduleUpdate(); });
    good &= measureFrame("the same, 280 with updates", 200);
    forEachLeaf(scene, [](CCNode* node) {
        node->unscheduleUpdate();
        node->runAction(CCRepeatForever::create(CCSequence::create(CCMoveBy::create(0.5f, {10, 0}), CCMoveBy::create(0.5f, {-10, 0}))));
        node->runAction(CCRepeatForever::create(CCRotateBy::create(1, 360)));
    });
    good &= measureFrame("the same, 280 that move and turn", 200);
    good &= measure("building and freeing 300 nodes", 200, [] {
        const CCAutoreleasePool pool;
        buildScene();
    });
    return good ? 0 : 1;
}
