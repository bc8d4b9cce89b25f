/*
 * Shows a lens that scans one item and turns its dark shadow into the real picture. Building lays
 * out the lens, a sector clipped to a mask and two copies of the picture, all around _middle. From
 * then on update() drives everything: it raises _percent until _reveal() runs, and after letGo()
 * it counts the lingering time until close(). Closing hides the sector, plays a short shrinking
 * action and takes the node out of its parent, so from close() on update() does nothing.
 */
#include "Screens/Stage/Bars/HOItemScanner.h"

#include <algorithm>

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/BoosterManager.h"
#include "Screens/Stage/HOItem.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCClippingNode.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr CCSize kOpening{250, 150};
constexpr float kScanSpeed = 50;  // percent a second
// Equals the three scale steps in open(): 0.13 + 0.13 + 0.12. Change them together, since update()
// lets no scanner close before this time has passed.
constexpr float kOpeningTime = 0.38f;
constexpr float kLingering = 0.115f, kLingeringWithMagnifier = 1.115f;
constexpr float kLargestPicture = 2.8f;
constexpr float kSmall = 0.7f;  // of the picture before it is known
constexpr ccColor3B kShadow{8, 30, 50};

bool hasMagnifier() { return BoosterManager::getInstance()->isSelected(kMagnifierBooster); }

}  // namespace

HOItemScanner* HOItemScanner::create(HOItem* item) {
    auto* scanner = autoreleased(new HOItemScanner);
    scanner->_build(item);
    return scanner;
}

// The order matters: the sector needs the content size, the picture needs _middle, and _reveal()
// needs both to exist. With the magnifier no percent label is ever made, because _reveal() sets
// _isRevealed before the first update().
void HOItemScanner::_build(HOItem* item) {
    setCascadeOpacityEnabled(true);
    CCSprite* lens = addSprite(this, "ho_bottombar_scanner");
    if (utils::hasOwnInterface()) lens->setScale(2);
    setContentSize(lens->boundingBox().size);
    setAnchorPoint(CCPoint(0.5f, 0.5f));
    lens->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    _middle = lens->getPosition() + CCPoint(0, utils::hasOwnInterface() ? 21 : 26);
    _buildSector();
    _buildPicture(item);
    if (hasMagnifier()) _reveal();
    else _showPercent();
}

void HOItemScanner::_buildSector() {
    CCSprite* mask = CCSprite::createWithSpriteFrameName("ho_bottombar_scanner_mask");
    // Without the mask _sector stays null, which is why its other uses check for it.
    if (!mask) return;
    mask->setScale(2);
    mask->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    CCClippingNode* clip = CCClippingNode::create(mask);
    clip->setAlphaThreshold(0.05f);
    _sector = QBDrawNode::create();
    clip->addChild(_sector);
    addChild(clip);
}

void HOItemScanner::_buildPicture(HOItem* item) {
    _shadow = item->createPicture();
    _picture = item->createPicture();
    if (!_picture) return;
    _picture->setScale(1);
    _pictureScale = utils::getNodeFitScaleCapped(_picture, kOpening, kLargestPicture);
    _shadow->setColor(kShadow);
    _picture->setOpacity(0);
    // The shadow is added first, so the picture with the same z order is drawn over it.
    for (CCSprite* sprite : {_shadow, _picture}) {
        sprite->setPosition(_middle);
        sprite->setScale(kSmall * _pictureScale);
        addChild(sprite);
    }
}

// --- opening and closing

void HOItemScanner::open(float scale) {
    _scale = scale;
    setScale(0.25f * scale);
    setOpacity(0);
    runAction(CCSpawn::create(
        CCSequence::create(CCScaleTo::create(0.13f, 1.1f * scale), CCScaleTo::create(0.13f, 0.95f * scale), CCScaleTo::create(0.12f, scale)),
        CCFadeTo::create(0.13f, 255)));
}

// With atOnce the clock starts at the longer of the two lingering times, so it already meets
// either limit in update(). The scanner then closes on the next update() after the opening has
// played.
void HOItemScanner::letGo(bool atOnce) {
    _isReleased = true;
    _sinceReleased = atOnce ? kLingeringWithMagnifier : 0;
}

void HOItemScanner::close() {
    if (_isClosing) return;
    _isClosing = true;
    if (_sector) _sector->setVisible(false);
    // Stops an opening that is still running; its scaling and fading would otherwise compete with
    // the closing actions.
    stopAllActions();
    runAction(CCSequence::create(CCSpawn::create(CCEaseSineIn::create(CCScaleTo::create(0.15f, 0.15f * _scale)), CCFadeTo::create(0.15f, 0)),
                                 CCRemoveSelf::create()));
}

void HOItemScanner::update(float dt) {
    if (_isClosing) return;
    _sinceOpened += dt;
    // Scanning goes on after the release too, so an item at 98 percent can still be revealed while
    // the lens lingers.
    if (!_isRevealed) {
        _percent = std::min(100.0f, _percent + kScanSpeed * dt);
        _showPercent();
        if (_percent >= 100) _reveal();
    }
    // Time before the end of the opening doesn't count as lingering. A short tap therefore shows
    // the lens for about 0.38 + 0.115 seconds.
    if (!_isReleased || _sinceOpened < kOpeningTime) return;
    _sinceReleased += dt;
    if (_sinceReleased >= (hasMagnifier() ? kLingeringWithMagnifier : kLingering)) close();
}

// --- scanning

void HOItemScanner::_showPercent() {
    // The cast cuts off the fraction, so 99.9 still reads 99% and 100% appears only when the scan
    // is done.
    const std::string text = std::to_string(static_cast<int>(_percent)) + "%";
    if (!_label) {
        _label = Textfield::create(text, TextStyle(), TextStroke(3));
        _label->setAnchorPoint(CCPoint(0, 0.5f));
        _label->setPosition(_middle + CCPoint(-118, 52));
        _label->setOpacity(190);
        addChild(_label, 1);
    }
    _label->setString(text);
    if (!_sector) return;
    // The sector fades in over 0.3 seconds: at 0.1 seconds the opacity is 30 / 255, and it stops
    // at 90 / 255.
    const float opacity = std::min(90.0f, _sinceOpened * 300) / 255;
    // 3.6 degrees a percent: at 25 percent the sector spans 90 degrees.
    _sector->drawSectorAt(_middle, 32, 200, ccColor4F{0.45f, 0.85f, 1, opacity}, 0, _percent * 3.6f);
}

// The shadow becomes the picture.
void HOItemScanner::_reveal() {
    _isRevealed = true;
    if (_sector) _sector->setVisible(false);
    if (_label) _label->runAction(CCFadeTo::create(0.25f, 0));
    if (!_picture) return;
    // Below 100 only when _build() calls this for the magnifier; the picture then stands there at
    // once, without the half-second crossfade.
    if (_percent < 100) {
        _picture->setScale(_pictureScale);
        _picture->setOpacity(255);
        _shadow->setVisible(false);
        return;
    }
    _picture->runAction(CCSpawn::create(CCEaseSineIn::create(CCScaleTo::create(0.5f, _pictureScale)), CCFadeTo::create(0.5f, 255)));
    _shadow->runAction(CCSpawn::create(CCEaseSineOut::create(CCScaleTo::create(0.5f, _pictureScale)), CCFadeTo::create(0.5f, 0)));
}

}  // namespace vorlane
