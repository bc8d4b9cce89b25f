/*
 * Shows how many stars can be spent in the current case, slides in and out at the right edge of
 * the window, and runs the payment of stars. A payment passes through spendStars, _onStarArrived
 * and _onStarsSpent, the later two called by actions once the one before has run. The player's
 * stars are taken in the first of them; the delegate hears of it in the last. The flying star and
 * the minus group are children of the counter's parent, so they don't move with the counter and
 * _removeFlight has to clear them.
 */
#include "TopBar/StarCounter.h"

#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Sound/SoundManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

constexpr const char* kSheet = "data/app/ui/common/starcounter.plist";
constexpr const char* kFilm = "data/app/ui/common/Starcounter.gaf";
constexpr float kTopBarRoom = 92, kMargin = 20;
constexpr float kFilmPause = 5;
constexpr int kMoveTag = 1;

// The endless turning and the growing to double size and back run side by side on one sprite.
// After 0.8 seconds the sprite removes itself, which also ends the turning.
void addFlash(CCNode* parent, float startAngle, float turn) {
    CCSprite* shine = addSprite(parent, "starcounter_shine");
    shine->setOpacity(126);
    shine->setRotation(startAngle);
    shine->setScale(0);
    shine->runAction(CCRepeatForever::create(CCRotateBy::create(5, turn)));
    shine->runAction(CCSequence::create(CCScaleTo::create(0.4f, 2), CCScaleTo::create(0.4f, 0), CCRemoveSelf::create()));
}

}  // namespace

StarCounter* StarCounter::create() {
    auto* counter = autoreleased(new StarCounter);
    counter->build();
    return counter;
}

// The label went with the children, so its pointer is cleared before setCount would try to remove
// it again. The count itself survives a rebuild and is shown anew at the end.
void StarCounter::build() {
    removeAllChildren();
    _label = nullptr;
    _sheet.emplace(kSheet);
    setContentSize(addSprite(this, "starcounter_bg")->getContentSize());
    GAFAsset* asset = GAFAsset::create(kFilm);
    _film = asset ? asset->createObject() : nullptr;
    if (_film) {
        _film->setScale(0.9f);
        _film->setPosition(-5, 12);
        addChild(_film);
    }
    setCount(_count);
}

// --- the number

void StarCounter::setFromPlayer() { setCount(Player::getInstance()->getAvailableStars(CurrentCity::getInstance()->getCurrentCaseId())); }

void StarCounter::setCount(int count) {
    _count = count;
    if (_label) _label->removeFromParent();
    _label = addLabel(this, "x" + std::to_string(count), TextStyle(), TextStroke(2, ccBLACK, {0, -2}), CCPointZero);
    _label->setScale(1.5f);
    // Measured after scaling, because the bounding box includes the scale and the position depends
    // on the size as it is seen.
    const CCSize label = _label->boundingBox().size, size = getContentSize();
    _label->setPosition(size.width / 2 - label.width / 2 - 21, label.height / 2 - size.height / 2 + 8);
}

// --- sliding in and out

CCPoint StarCounter::_getPlace(bool shown) const {
    // Both places share their height, so the slide is level. With a window 1000 wide and a counter
    // 200 wide, x is 880 when shown and 1105 when hidden.
    const CCSize window = getWindowSize(), size = getContentSize();
    const float x = shown ? window.width - size.width / 2 - kMargin : window.width + size.width / 2 + 5;
    return {x, window.height - kTopBarRoom - size.height / 2 - kMargin};
}

// The tag lets a new slide replace the one under way. Otherwise a show during a hide would still
// end with CCHide, and the counter would vanish after coming back.
void StarCounter::_moveTo(const CCPoint& place, float duration, bool hidesAfter) {
    stopActionByTag(kMoveTag);
    CCActionInterval* move = CCEaseSineOut::create(CCMoveTo::create(duration, place));
    CCAction* action = hidesAfter ? CCSequence::create(move, CCHide::create()) : static_cast<CCAction*>(move);
    action->setTag(kMoveTag);
    runAction(action);
}

void StarCounter::show(bool instant) {
    _isShown = true;
    setVisible(true);
    if (instant) {
        // A slide still running would overwrite the position set next.
        stopActionByTag(kMoveTag);
        setPosition(_getPlace(true));
    } else {
        _moveTo(_getPlace(true), 0.5f, false);
    }
    schedule(&StarCounter::_replayFilm, kFilmPause);
}

// Sliding out leaves a star in flight alone, so its payment still ends with the call to the
// delegate. An instant hide removes the star together with its actions, and that call doesn't
// come.
void StarCounter::hide(bool instant) {
    _isShown = false;
    if (instant) {
        stopActionByTag(kMoveTag);
        setPosition(_getPlace(false));
        setVisible(false);
        _removeFlight();
    } else {
        _moveTo(_getPlace(false), 0.35f, true);
    }
    unschedule(&StarCounter::_replayFilm);
}

void StarCounter::_replayFilm(float) {
    if (_film) _film->start();
}

// --- spending

void StarCounter::spendStars(int count, const CCPoint& target, StarCounterDelegate* delegate, float duration) {
    const int caseId = CurrentCity::getInstance()->getCurrentCaseId();
    const int available = Player::getInstance()->getAvailableStars(caseId);
    // Nothing has changed yet at this point: with 2 stars available, a count of 3 leaves player,
    // delegate and an earlier flight as they were. The parent is needed because it holds the
    // flying star.
    if (count > available || !getParent()) return;
    _removeFlight();
    _delegate = delegate;
    _spent = count;
    _target = target;
    // The film's position is relative to the counter, but the star flies in the parent, so the two
    // are added.
    const CCPoint start = getPosition() + (_film ? _film->getPosition() : CCPointZero);
    _flyingStar = addSprite(getParent(), "starcounter_star", start);
    CCActionInterval* flight = CCBezierTo::create(duration, start, utils::getArcControlPoint(start, target, 1, 0.25f), target);
    _flyingStar->runAction(CCSequence::create(CCEaseSineIn::create(flight), CCCallFunc::create(this, &StarCounter::_onStarArrived)));
    // Paid at departure, not on arrival: with 5 stars and a count of 2, the label reads x3 while
    // the star is still flying. setFromPlayer reads the player, so it has to come after this.
    Player::getInstance()->setAvailableStars(caseId, available - count);
    setFromPlayer();
    SoundManager::getInstance()->playEffect("common/ui_starusein");
}

void StarCounter::_onStarArrived() {
    // Comes before the star is removed, since the parent is taken from it.
    _minusGroup = _addMinusGroup(_flyingStar->getParent());
    _flyingStar->removeFromParent();
    _flyingStar.reset();
    // Rise and fade run together and both last one second, as 0.8 of waiting and 0.2 of fading
    // make up the other.
    _minusGroup->runAction(CCEaseSineOut::create(CCMoveBy::create(1, CCPoint(0, 80))));
    _minusGroup->runAction(
        CCSequence::create(CCDelayTime::create(0.8f), CCFadeTo::create(0.2f, 0), CCCallFunc::create(this, &StarCounter::_onStarsSpent)));
    SoundManager::getInstance()->playEffect("common/ui_staruseout");
}

CCNode* StarCounter::_addMinusGroup(CCNode* parent) const {
    CCNode* group = addGroup(parent, _target);
    addFlash(group, 0, 360);
    addFlash(group, 45, -360);
    // The left edge of the star, which is centred on the group. With a star 60 wide this is -30,
    // and the label, anchored at its right end, stops at -34.
    const float left = -addSprite(group, "starcounter_star", {0, 6})->getContentSize().width / 2;
    addLabel(group, "-" + std::to_string(_spent), TextStyle(64), TextStroke(4), {left - 4, 0})->setAnchorPoint({1, 0.5f});
    return group;
}

void StarCounter::_onStarsSpent() {
    _removeFlight();
    // The delegate is taken out before it is called, and the old flight is already gone, so it can
    // start another payment from within the call without losing it.
    if (const auto delegate = std::exchange(_delegate, nullptr)) delegate->onStarsSpent();
}

void StarCounter::_removeFlight() {
    // Either part may be missing, depending on how far the payment got. Removing one stops its
    // actions, and with them the callback to the next step.
    for (RefPtr<CCNode>* part : {&_flyingStar, &_minusGroup}) {
        if (*part) (*part)->removeFromParent();
        part->reset();
    }
}

}  // namespace vorlane
