/*
 * Shows one message, one arrow and one highlight at a time on a layer that the game scene lends,
 * and reports to the caller when the player goes on. Without a layer from setRootNode nothing is
 * drawn, and showContinueButton needs a message from showMessage first. The button and a tap on
 * the layer both end in _continue. The pointers to the nodes are plain, so each is cleared once
 * its node is sent off; the node then removes itself after its last action.
 */
#include "Popups/Tutorial/TutorialManager.h"

#include <algorithm>
#include <cmath>

#include "Effect/QBDrawNode.h"
#include "Effect/pulse.h"
#include "Player/Player.h"
#include "Popup/PopupManager.h"
#include "Popups/Tutorial/TutoMessageBox.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr const char* kSheet = "data/app/ui/tutorial/tutorial.plist";
constexpr float kLeaveTime = 0.2f;
constexpr float kReadingTime = 2;
enum { kHighlightZ, kMessageZ, kArrowZ };

}  // namespace

TutorialManager* TutorialManager::getInstance() {
    static auto* manager = new TutorialManager;
    return manager;
}

void TutorialManager::setRootNode(Layer* layer) {
    // The nodes belong to the layer before, which may be gone, so they are forgotten here and not
    // touched.
    _layer = layer;
    _messageBox = nullptr;
    _arrow = _highlight = nullptr;
    _waits = false;
    if (layer) layer->setDelegate(this);
}

void TutorialManager::update(float dt) {
    if (!_layer) return;
    // Hidden behind a popup, a message doesn't age: that time doesn't count as reading.
    _layer->setVisible(PopupManager::getInstance()->getStack().empty());
    if (_messageBox && _layer->isVisible()) _messageAge += dt;
}

void TutorialManager::_loadSheet() {
    // Loaded with the first message or arrow and kept; after unloadResources the next one loads it
    // again.
    if (!_sheet) _sheet.emplace(kSheet);
}

void TutorialManager::unloadResources() {
    _sheet.reset();
    Player::getInstance()->setTutorialMode(0);
}

// --- messages

void TutorialManager::showMessage(float x, float y, const std::string& textKey, int speaker, int mood, float width, float height,
                                  float speakerOffset) {
    if (!_layer) return;
    _loadSheet();
    // The old box goes at once, without sliding out, and its wait for the button ends with it.
    if (_messageBox) _messageBox->removeFromParent();
    _waits = false;
    _messageAge = 0;
    _messageBox = TutoMessageBox::create(textKey, speaker, mood, CCSize(width, height), speakerOffset);
    _layer->addChild(_messageBox, kMessageZ);
    _messageBox->appearAt({x, y});
}

void TutorialManager::hideMessage() {
    if (_messageBox) _messageBox->leave(kLeaveTime);
    // The box is still on its way out for 0.2 seconds, but a message shown meanwhile must not
    // touch it any more.
    _messageBox = nullptr;
    _waits = false;
    _target = nullptr;
}

void TutorialManager::showContinueButton(CCObject* target, CCSelector callback, bool tapAnywhere) {
    if (!_messageBox) return;
    _target = target;
    _callback = callback;
    _tapAnywhere = tapAnywhere;
    _waits = true;
    // The button reports to the manager, not to the target, so that the message is cleared away
    // before the target hears of it.
    _messageBox->addContinueButton(this, &TutorialManager::_onContinue);
}

void TutorialManager::_onContinue() { _continue(); }

void TutorialManager::_continue() {
    // Both are copied first because hideMessage clears _target. It has to run before the callback,
    // which may show the next message; that one would be hidden otherwise. The reference keeps the
    // target alive during the call, and a target that died while waiting is skipped.
    const RefPtr<CCObject> target = _target.get();
    const CCSelector callback = _callback;
    hideMessage();
    if (target && callback) callback(target);
}

bool TutorialManager::isMessageRead() const { return !_messageBox || _messageAge >= kReadingTime; }

bool TutorialManager::layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) {
    // With no wait the touch passes; waiting for the button alone swallows it. With tapAnywhere it
    // passes as well, and continues only once the message has been up for two seconds.
    if (!_waits || !_tapAnywhere) return _waits;
    if (isMessageRead()) _continue();
    return false;
}

// --- arrow and light

void TutorialManager::showArrow(float x, float y, float angle, float distance) {
    hideArrow();
    _loadSheet();
    CCSprite* arrow = _layer ? CCSprite::createWithSpriteFrameName("tuto_arrow_yellow") : nullptr;
    if (!arrow) return;
    const float radians = angle * static_cast<float>(M_PI) / 180;
    // Counted clockwise from straight up, as setRotation does, so sine gives x: 90 degrees and a
    // distance of 60 make (60, 0).
    const CCPoint way = CCPoint(std::sin(radians), std::cos(radians)) * distance;
    arrow->setAnchorPoint({0.5f, 0});
    arrow->setRotation(angle);
    arrow->setPosition(x, y);
    arrow->runAction(createSwing(CCMoveBy::create(0.4f, way), CCMoveBy::create(0.6f, -way)));
    _layer->addChild(arrow, kArrowZ);
    _arrow = arrow;
}

void TutorialManager::hideArrow() {
    if (_arrow) _arrow->runAction(CCSequence::create(CCFadeTo::create(kLeaveTime, 0), CCRemoveSelf::create()));
    _arrow = nullptr;
}

void TutorialManager::showHighlight(float x, float y, float width, float height) {
    if (!_layer) return;
    if (_highlight) _highlight->removeFromParent();
    constexpr int kCorners = 64;
    // The ring is drawn round and then squashed to the oval. At 400 by 200 the softness is 20,
    // which leaves 20 at the sides and 10 above and below; at 200 by 400 it is 10 and 20.
    const float softness = 10 * std::max(1.0f, width / height);  // above and below no less than at the sides
    const ccColor4F clear = {0, 0, 0, 0}, dark = {0, 0, 0, 0.75f};
    QBDrawNode* shade = QBDrawNode::create();
    shade->drawEllipseOutline(CCPointZero, kCorners, width / 2, height / 2, dark);
    shade->setPosition(x, y);
    QBDrawNode* edge = QBDrawNode::create();  // without it the light would be ragged
    edge->drawRing(CCPointZero, kCorners, width / 2 - softness, width / 2, clear, dark, 0, 360);
    edge->setScaleY(height / width);
    shade->addChild(edge);
    _layer->addChild(shade, kHighlightZ);
    _highlight = shade;
}

void TutorialManager::hideHighlight() {
    constexpr float kBeyondTheWindow = 16;
    // The light grows until its rim has left the window: an oval 400 wide ends at 6400.
    if (_highlight) _highlight->runAction(CCSequence::create(CCScaleTo::create(kLeaveTime, kBeyondTheWindow), CCRemoveSelf::create()));
    _highlight = nullptr;
}

void TutorialManager::hideAll() {
    hideMessage();
    hideArrow();
    hideHighlight();
}

void playAppearance(CCNode* parent, const CCPoint& place, float scale) {
    for (const char* film : {"tutorial_appear_dot.ccbi", "tutorial_appear_spine.ccbi"}) {
        CCNode* light = utils::loadCCBI("data/app/anim", film, "Default Timeline");
        // A film that can't be loaded is left out, and the other still plays.
        if (!light) continue;
        light->setPosition(place);
        light->setScale(scale);
        light->runAction(CCSequence::create(CCDelayTime::create(2), CCRemoveSelf::create()));
        parent->addChild(light);
    }
}

}  // namespace vorlane
