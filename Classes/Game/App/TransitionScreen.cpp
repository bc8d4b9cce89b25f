/*
 * Slides two halves with their shadows, and a picture if wanted, over the window and apart again.
 * close() and open() merely note a request; a later update() starts the movement, and opening also
 * waits until no textures are loading. When a movement ends, the action on the top half calls
 * onCloseFinished or onOpenFinished, which tell the delegate. Each part's position is that of its
 * edge at the seam, so one pair of heights moves them all.
 */
#include "App/TransitionScreen.h"

#include "Case/CurrentCity.h"
#include "Font/Textfield.h"
#include "Popup/PopupManager.h"
#include "Sound/SoundManager.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kMoveTime = 0.35f;
constexpr float kHidden = 32;  // how far beyond the window an open half waits
constexpr float kOverlap = 3;
constexpr float kRail = 22.0f / 1024;  // of a half's width

// A case that is played again has its own mark.
const char* getArtFrame() {
    // Replayed is tested before elite: an elite case played again shows the collection mark.
    const CurrentCity* city = CurrentCity::getInstance();
    return city->isCurrentCaseReplayed() ? "transition_collection" : city->isCurrentCaseElite() ? "transition_elite" : "transition_star";
}

CCSprite* createPart(const std::string& frame, bool keepRatio) {
    CCSprite* sprite = CCSprite::createWithSpriteFrameName(frame);
    // An empty sprite replaces a missing frame, because the constructor uses the result without a
    // test.
    if (!sprite) sprite = CCSprite::create();
    utils::scaleToWidth(sprite, getWindowSize().width, keepRatio);
    return sprite;
}

}  // namespace

TransitionScreen* TransitionScreen::create(bool targetedAlways, bool withArt) { return autoreleased(new TransitionScreen(targetedAlways, withArt)); }

TransitionScreen::TransitionScreen(bool targetedAlways, bool withArt)
    : Layer("TransitionScreen", targetedAlways), _sheet(kSheet), _topPart(CCNode::create()), _bottomPart(CCNode::create()) {
    CCSprite *top = createPart("transition_top", true), *bottom = createPart("transition_bottom", true);
    top->setAnchorPoint({0, 0});
    bottom->setAnchorPoint({0, 1});
    _topPart->addChild(top);
    _bottomPart->addChild(bottom);
    _topShadow = createPart("transition_shadow", false);
    _topShadow->setAnchorPoint({0, 0});
    // Flipped about its lower edge, this shadow hangs from the upper half into the gap. Both
    // shadows are added before the halves, which therefore cover them.
    _topShadow->setScaleY(-1);
    _bottomShadow = createPart("transition_shadow", false);
    _bottomShadow->setAnchorPoint({0, 0});
    for (CCNode* part : std::initializer_list<CCNode*>{_topShadow, _bottomShadow, _topPart, _bottomPart}) addChild(part);
    if (withArt) _art = CCSprite::createWithSpriteFrameName(getArtFrame());
    if (_art) {
        _art->setScale(2);
        addChild(_art);
    }
    TransitionScreen::_layoutParts();
}

TransitionScreen::~TransitionScreen() = default;

// The halves grow in both directions, so that nothing on them is distorted. A picture between them is stretched with the whole.
void TransitionScreen::fitWidth(float width) {
    // Without a picture the content size stays, so setScaleX() replaces the earlier factor; with
    // one the size is updated and the factors multiply. Going from 1000 to 1500 to 2000 sets 1.5
    // and then 2, or multiplies by 1.5 and then by 1.33.
    const float change = width / getContentSize().width;
    if (!_art) {
        setAnchorPoint(CCPointZero);
        return setScaleX(change);
    }
    setContentSize(CCSize(width, getContentSize().height));
    for (CCNode* half : {_topPart, _bottomPart}) half->setScale(half->getScale() * change);
    for (CCSprite* shadow : {_topShadow, _bottomShadow}) shadow->setScaleX(shadow->getScaleX() * change);
    _art->setPositionX(width / 2);
}

void TransitionScreen::_layoutParts() {
    const CCSize window = getWindowSize();
    _topPart->setPosition(0, window.height + kHidden);
    _topShadow->setPosition(0, window.height + kHidden);
    _bottomPart->setPosition(0, -kHidden);
    _bottomShadow->setPosition(0, -kHidden);
    if (_art) _art->setPosition(window.width / 2, window.height + static_cast<float>(_artOffset) + kHidden);
}

std::vector<std::string> TransitionScreen::getSoundEffects() {
    return {"case/cse_transitionfx1", "case/cse_transitionfx2", "case/cse_transitionfx3"};
}

void TransitionScreen::_playSound() {
    const std::vector<std::string> sounds = getSoundEffects();
    if (sounds.empty()) return;
    const int choice = utils::randomInt(0, static_cast<int>(sounds.size()) - 1);
    SoundManager::getInstance()->playEffectWithParams(sounds[static_cast<std::size_t>(choice)], false, 1, 0, 0.2f);
}

float TransitionScreen::getRailHeight() { return kRail * getWindowSize().width; }

// --- requests

void TransitionScreen::close(int offset, bool abovePopups) {
    _closeOffset = offset;
    _closeAbovePopups = abovePopups;
    _closeCountdown = 1;
}

void TransitionScreen::open(int distance) {
    _openDistance = distance;
    _openCountdown = 1;
}

void TransitionScreen::update(float dt) {
    const RefPtr<TransitionScreen> held = this;
    if (_closeCountdown > 0 && --_closeCountdown == 0) _playCloseAnimation();
    const bool mayOpen = !CCTextureCache::sharedTextureCache()->isLoading();  // or the screen behind it would have holes
    // mayOpen is tested before the decrement, so the countdown stays at 1 while textures load.
    if (_openCountdown > 0 && mayOpen && --_openCountdown == 0) _playOpenAnimation();
}

// --- movement

void TransitionScreen::_moveTo(float topY, float bottomY, CCSelector end, float pause) {
    const auto move = [](const CCPoint& to) { return CCEaseSineOut::create(CCMoveTo::create(kMoveTime, to)); };
    // One callback is enough, as all parts move for the same 0.35 seconds. With its pause of 0.1,
    // closing reports after 0.45.
    _topPart->runAction(CCSequence::create(move({0, topY}), CCDelayTime::create(pause), CCCallFunc::create(this, end)));
    _topShadow->runAction(move({0, topY}));
    _bottomPart->runAction(move({0, bottomY}));
    _bottomShadow->runAction(move({0, bottomY}));
    if (_art) _art->runAction(move({getWindowSize().width / 2, topY + static_cast<float>(_artOffset)}));
}

void TransitionScreen::_playCloseAnimation() {
    // In a window 1000 high an offset of 0 becomes -3: the upper half's edge goes to 498.5 and the
    // lower one's to 501.5, so they overlap by 3. An offset above 3 leaves a gap.
    const float height = getWindowSize().height, offset = static_cast<float>(_closeOffset) - kOverlap;
    _moveTo((height + offset) / 2, (height - offset) / 2, &TransitionScreen::onCloseFinished, 0.1f);
    _playSound();
}

void TransitionScreen::_playOpenAnimation() {
    const float height = getWindowSize().height;
    // The distance is the height of the gap: 200 in a window 1000 high puts the edges at 600 and
    // 400. A value below 1 becomes 1032, which gives 1016 and -16, both out of sight.
    const float distance = _openDistance >= 1 ? static_cast<float>(_openDistance) : height + kHidden;
    _moveTo((height + distance) / 2, (height - distance) / 2, &TransitionScreen::onOpenFinished, 0);
    _playSound();
    // Popups below the curtain are closed as it starts to open; resetting the flag spares them at
    // the next opening.
    if (_closeAbovePopups) PopupManager::getInstance()->closeAll();
    _closeAbovePopups = false;
}

void TransitionScreen::stopAnimations() {
    // This also stops the sequence with the callback, so the delegate hears nothing of a movement
    // cut short.
    for (CCNode* part : std::initializer_list<CCNode*>{_topPart, _bottomPart, _topShadow, _bottomShadow, _art}) {
        if (part) part->stopAllActions();
    }
}

void TransitionScreen::onCloseFinished() {
    const RefPtr<TransitionScreen> held = this;  // the delegate may let go of it
    // Cleared before the call, because the delegate may ask for the next movement from inside it.
    _closeCountdown = 0;
    if (_delegate) _delegate->onTransitionClosed(this);
}

void TransitionScreen::onOpenFinished() {
    const RefPtr<TransitionScreen> held = this;
    _openCountdown = 0;
    if (_delegate) _delegate->onTransitionOpened(this);
}

// --- text

void TransitionScreen::showWaitText() {
    const std::string text = TextManager::toUpperCase(TextManager::getText("VR_PleaseWait"));
    const ccColor3B main = utils::hasOwnInterface() ? ccWHITE : ccColor3B{60, 64, 70};
    const struct {
        float y;
        ccColor3B color;
    } copies[] = {{4, {20, 24, 30}}, {-4, {230, 235, 240}}, {0, main}};
    CCNode* group = CCNode::create();
    CCScale9Sprite* plate = addPanel(group, "transition_wait_plate", CCSizeZero);
    for (const auto& copy : copies) {
        Textfield* field = Textfield::createWithStyle(text, TextStyle(64, copy.color));
        if (!field) return;
        field->setPositionY(copy.y);
        group->addChild(field);
        const CCSize size = field->boundingBox().size;
        // Each copy sets the size anew, so the last one decides, with 45 to spare at each side and
        // 25 above and below.
        plate->setPreferredSize({size.width + 90, size.height + 50});
    }
    group->setScale(1.1f);
    group->setPosition(getWindowSize().width / 2, -230);
    // As a child of the lower half the text rides along, 230 below the seam.
    _bottomPart->addChild(group);
}

}  // namespace vorlane
