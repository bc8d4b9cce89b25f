/*
 * Draws the suction tube with its shadow and a hose of separate rings that sways behind it. The
 * origin of the node is the mouth, and each ring swings round it at a fixed distance.
 * setPosition() turns a sideways movement into a goal for every ring, and update() lets the rings
 * drift towards it, so both have to be called regularly for the hose to bend and straighten.
 * Crumbs that enter are shown briefly by a pool of their own.
 */
#include "Screens/Minigames/MGCleanerCable.h"

#include <algorithm>
#include <cmath>

#include "Screens/Minigames/MGCleanerDirt.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kDegree = static_cast<float>(M_PI) / 180;
constexpr float kShadowTilt = -10;
constexpr int kPartCount = 20;
constexpr float kPartLength = 50;

// Where the hose begins, from the mouth.
CCPoint getHoseStart() { return utils::hasOwnInterface() ? CCPoint(25, 710) : CCPoint(10, 730); }

}  // namespace

// --- MGCleanerCablePart

MGCleanerCablePart* MGCleanerCablePart::create(float length, float lag) {
    auto* part = autoreleased(new MGCleanerCablePart);
    part->_length = length;
    part->_lag = lag;
    part->_targetX = getHoseStart().x;
    part->setPosition({part->_targetX, length});
    return part->initWithSpriteFrameName("cl_cable_part") ? part : nullptr;
}

void MGCleanerCablePart::update(float dt) {
    // Goes 1/_lag of the way each frame. The clamp keeps x / _length within -1 and 1, outside
    // which asin has no result.
    const float x = std::clamp(getPositionX() + (_targetX - getPositionX()) / _lag, -_length, _length);
    const float angle = std::asin(x / _length);
    // Keeps the distance from the mouth the same. A ring at length 710 with x = 355 leans by 30
    // degrees and stands at y = 615.
    setPosition({x, _length * std::cos(angle)});
    setRotation(angle / kDegree);
}

// --- MGCleanerCable

MGCleanerCable* MGCleanerCable::create(CCTexture2D* dirtTexture, int dirtKinds, float dirtScale) {
    auto* cable = autoreleased(new MGCleanerCable);
    return cable->_build(dirtTexture, dirtKinds, dirtScale) ? cable : nullptr;
}

MGCleanerCable::~MGCleanerCable() = default;

bool MGCleanerCable::_build(CCTexture2D* dirtTexture, int dirtKinds, float dirtScale) {
    _shadow = AssetManager::getInstance()->createSprite("cl_tubeshadow");
    _tube = AssetManager::getInstance()->createSprite("cl_cable_nose");
    if (!_shadow || !_tube) return false;
    CCSpriteBatchNode* dirtBatch = CCSpriteBatchNode::createWithTexture(dirtTexture, 100);
    // Shadow, tube and rings share this batch, so their frames must be on one texture. The batch
    // of the dirt is added before it, so crumbs slide in beneath the tube.
    CCSpriteBatchNode* batch = CCSpriteBatchNode::createWithTexture(_tube->getTexture(), 29);
    batch->setScale(1.1f);
    addChild(dirtBatch);
    addChild(batch);
    _dirt = std::make_unique<MGCleanerDirtPool>(dirtBatch, dirtKinds, dirtScale);

    // Takes the anchor in units of the unscaled picture. That point comes to lie on the mouth, and
    // the sprite turns about it.
    const auto anchorAt = [](CCSprite* sprite, float x, float y) {
        sprite->setAnchorPoint({x / sprite->getContentSize().width, y / sprite->getContentSize().height});
    };
    anchorAt(_shadow, 25, 40);
    _shadow->setScale(3);
    _shadow->setRotation(kShadowTilt);
    batch->addChild(_shadow);
    anchorAt(_tube, utils::hasOwnInterface() ? 60 : 50, 60);
    _tube->setScale(2);
    batch->addChild(_tube, 1);
    for (int i = 0; i < kPartCount; ++i) {
        // Whole-number division: 50 for the ring at the tube, 47 for the next, 2 for the last. The
        // far end follows fastest, and the lag never gets to 0.
        const auto lag = static_cast<float>((kPartCount - i) * 5 / 2);
        MGCleanerCablePart* part = MGCleanerCablePart::create(getHoseStart().y + kPartLength * static_cast<float>(i), lag);
        if (!part) return false;
        if (utils::hasOwnInterface()) part->setScale(2);
        batch->addChild(part, 2);
        _parts.push_back(part);
    }
    return true;
}

bool MGCleanerCable::containsPoint(const CCPoint& point) const {
    // The point comes in the space of the cable's parent. It is taken through the cable's tilt and
    // then the batch's scale, into the space in which the tube's box is measured.
    const CCPoint inside = _tube->getParent()->parentToNodeTransform().apply(parentToNodeTransform().apply(point));
    return _tube->boundingBox().containsPoint(inside);
}

void MGCleanerCable::setPosition(const CCPoint& position) {
    // Has to be worked out before the position is replaced.
    const CCPoint way = position - getPosition();
    // The part of the movement that runs across the tilted tube; movement along it doesn't bend
    // the hose.
    const float angle = getRotation() * kDegree, aside = way.x * std::cos(angle) - way.y * std::sin(angle);
    CCNode::setPosition(position);
    // The farther ring trails more. Upright and moved 10 to the right, ring 4 aims 20 to the left
    // of the start and ring 0 stays. A call without movement sends all of them back to the start,
    // which straightens the hose.
    for (std::size_t i = 0; i < _parts.size(); ++i) _parts[i]->setTargetX(getHoseStart().x - static_cast<float>(i) / 2 * aside);
}

// The light stays where it is.
void MGCleanerCable::setRotation(float degrees) {
    CCNode::setRotation(degrees);
    // Takes the node's own turn out again.
    _shadow->setRotation(kShadowTilt - degrees);
}

void MGCleanerCable::update(float dt) {
    for (MGCleanerCablePart* part : _parts) part->update(dt);
}

void MGCleanerCable::addDirt(int kind) {
    constexpr float kSpread = 23, kTime = 0.1f;
    MGCleanerDirt* dirt = _dirt->acquire(kind);
    // With none free the crumb is just not shown; nothing is counted here.
    if (!dirt) return;
    dirt->setPosition({utils::randomFloat(-kSpread, kSpread), utils::randomFloat(-kSpread, kSpread)});
    // A hose start at 730 gives 146 units in a tenth of a second, up the tube as it is tilted.
    dirt->runAction(CCMoveBy::create(kTime, {0, getHoseStart().y * kTime * 2}));
    dirt->runAction(CCSequence::create(CCFadeOut::create(kTime), CCCallFuncN::create(this, &MGCleanerCable::_onSwallowed)));
}

void MGCleanerCable::_onSwallowed(CCNode* dirt) { _dirt->release(static_cast<MGCleanerDirt*>(dirt)); }

// It is pulled out of the picture from the nozzle on.
void MGCleanerCable::finish() {
    for (CCSprite* sprite : {_shadow, _tube}) sprite->runAction(CCFadeOut::create(0.25f));
    float delay = 0.05f;
    for (MGCleanerCablePart* part : _parts) {
        part->runAction(CCSequence::create(CCDelayTime::create(delay), CCFadeOut::create(0.4f)));
        // The 20 rings begin one after another, the last at 0.05 + 19 * 0.015 = 0.335 seconds.
        delay += 0.015f;
    }
}

}  // namespace vorlane
