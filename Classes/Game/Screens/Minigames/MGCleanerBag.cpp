/*
 * Shows crumbs falling into a clear bag and a heap rising in it. addDirt() lets a crumb from a
 * pool fall, _onLanded() gives it back and counts it, and update() lets the heap follow that count
 * smoothly. The heap is a picture that is pushed up behind a mask, not the crumbs themselves, so
 * the pool can stay small however many are collected.
 */
#include "Screens/Minigames/MGCleanerBag.h"

#include <algorithm>

#include "Screens/Minigames/MGCleanerDirt.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

CCSprite* createPart(const std::string& frame) {
    CCSprite* part = AssetManager::getInstance()->createSprite(frame);
    if (!part) return nullptr;
    if (utils::hasOwnInterface()) part->setScale(2);
    else part->setScale(1.9f, 1.8f);
    return part;
}

}  // namespace

MGCleanerBag* MGCleanerBag::create(CCTexture2D* dirtTexture, int capacity, int dirtKinds, float dirtScale) {
    auto* bag = autoreleased(new MGCleanerBag);
    // At least 1, as update() divides by it.
    bag->_capacity = std::max(capacity, 1);
    return bag->_build(dirtTexture, dirtKinds, dirtScale) ? bag : nullptr;
}

// Defined here, where the pool is a complete type; the header only declares it, and the unique_ptr
// needs the whole type to delete it.
MGCleanerBag::~MGCleanerBag() = default;

// The dirt lies between the back of the bag and its clear front. It falls out of the tube.
bool MGCleanerBag::_build(CCTexture2D* dirtTexture, int dirtKinds, float dirtScale) {
    CCSprite *front = createPart("cl_bag"), *mask = createPart("cl_bag_mask");
    if (!front || !mask) return false;
    _height = front->boundingBox().size.height;
    CCClippingNode* inside = CCClippingNode::create(mask);
    inside->setAlphaThreshold(0.5f);
    addChild(inside);
    addChild(front);
    if (!utils::hasOwnInterface()) {
        if (CCSprite* border = createPart("cl_bag_border")) addChild(border);
    }

    CCSpriteBatchNode* batch = CCSpriteBatchNode::createWithTexture(dirtTexture, 100);
    _dirt = std::make_unique<MGCleanerDirtPool>(batch, dirtKinds, dirtScale);
    _batch = batch;
    _heap = CCNode::create();
    _heap->setVisible(false);
    inside->addChild(_batch);
    const bool isDoubled = utils::hasOwnInterface();
    addSprite(inside, "cl_inner_tube", {0, _height / 2 + (isDoubled ? 100 : -100)})->setScale(isDoubled ? 2 : 1);
    // Added last, so the falling crumbs vanish behind the heap.
    inside->addChild(_heap);
    for (int i = 0; i < 3; ++i) {
        CCSprite* layer = addSprite(_heap, "clp_bag_dirt");
        _heapHeight = layer->getContentSize().height;
        // Each layer lies half a height below the one before: 0, -100 and -200 at a height of 200.
        // They still overlap when _showLevel() squeezes them to 0.7.
        layer->setPositionY(-_heapHeight / 2 * static_cast<float>(i));
    }
    return true;
}

void MGCleanerBag::addDirt(int kind) {
    constexpr float kHalfMouth = 30, kTime = 0.5f;
    MGCleanerDirt* dirt = _dirt->acquire(kind);
    if (!dirt) {  // too many fall already
        // Counted at once, so the bag still gets full when the pool runs dry.
        ++_landed;
        return;
    }
    dirt->setPosition({utils::randomFloat(-kHalfMouth, kHalfMouth), _height / 2 + utils::randomFloat(0, 100)});
    dirt->runAction(CCFadeOut::create(kTime));
    // Falls by the whole height, so it ends as far above the bottom edge as it began above the top
    // one, at most 100.
    dirt->runAction(CCSequence::create(CCMoveBy::create(kTime, {0, -_height}), CCCallFuncN::create(this, &MGCleanerBag::_onLanded)));
}

void MGCleanerBag::_onLanded(CCNode* dirt) {
    _dirt->release(static_cast<MGCleanerDirt*>(dirt));
    ++_landed;
}

void MGCleanerBag::update(float dt) {
    constexpr float kSlowness = 10, kLargestStep = 0.2f;
    if (_landed == 0) return;
    const float share = std::min(1.0f, static_cast<float>(_landed) / static_cast<float>(_capacity));
    // A tenth of the gap each frame: with half the crumbs landed, the level goes from 0 to 0.05,
    // then to 0.095.
    _level += std::min(kLargestStep, (share - _level) / kSlowness);
    _showLevel();
}

void MGCleanerBag::_showLevel() {
    constexpr float kHidden = 0.22f, kRise = 1.4f;  // of the heap's height
    _heap->setVisible(true);
    // With a heap picture of 200 and a bag of 600, the heap stands at -344 when empty, just under
    // the bottom edge at -300, and at -64 when full.
    _heap->setPositionY(_heapHeight * (kRise * _level - kHidden) - _height / 2);
    for (CCNode* layer : _heap->getChildren()->as<CCNode>()) layer->setScaleY(utils::lerp(0.7f, 1, _level));
}

}  // namespace vorlane
