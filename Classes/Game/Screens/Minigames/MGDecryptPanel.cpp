/*
 * Shows a code on cards, the digits typed for it, and lights that tell how each place was judged.
 * The places share one grid, and the slots, once built, stay for the life of the panel, while
 * cards and digits change with each code. Cards must be dealt before they are raised or judged,
 * and judging needs a digit in each slot. Movements run as timed actions; a call given to a method
 * runs on the panel itself when the movement is due to end. The durations told in the header match
 * the sums of the delays here, so a change to one needs a change to the other.
 */
#include "Screens/Minigames/MGDecryptPanel.h"

#include <algorithm>

#include "Font/Textfield.h"
#include "Screens/Minigames/machineParts.h"
#include "Sound/SoundManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kCardHeight = 212;
// The tag marks the typed digit among the children of a slot. Neither the empty place behind it
// nor the digits that spin at the end carry it.
constexpr int kDigitTag = 1001, kDigits = 9;
constexpr ccColor3B kWrongDigit{255, 0, 0}, kRightDigit{25, 228, 45};

struct Colors {
    ccColor3B display, card, wrongCard, rightCard;
};

const Colors& getColors() {
    static constexpr Colors kWarm{{255, 193, 86}, ccWHITE, {255, 0, 0}, {25, 228, 45}};
    static constexpr Colors kCold{ccWHITE, {3, 39, 65}, {153, 0, 43}, {2, 146, 2}};
    return utils::getCityId() <= 4 ? kWarm : kCold;
}

CCSprite* addLight(CCNode* parent, const std::string& kind, float x) {
    CCSprite* light = addPart(parent, "decrypt_light_" + kind, 2, {0.5f, 0.15f});
    light->setPositionX(x);
    return light;
}

CCSprite* addDigit(CCNode* slot, int digit) {
    CCSprite* sprite = addPart(slot, "decrypt_display_digit_number_" + std::to_string(digit), 2);
    sprite->setColor(getColors().display);
    return sprite;
}

// Ends transparent, so it can be repeated or followed by another flash. Each call makes new
// actions, as one action can't run in two places at once.
CCActionInterval* flash(float in, float hold, float out) {
    return CCSequence::create(CCFadeTo::create(in, 255), CCDelayTime::create(hold), CCFadeTo::create(out, 0));
}

}  // namespace

MGDecryptPanel* MGDecryptPanel::create(int length) {
    auto* panel = autoreleased(new MGDecryptPanel);
    // Length and size must be set before the parts are built: _getX() divides by the one and takes
    // its step from the other.
    panel->_length = length;
    CCSprite* container = addPart(panel, "decrypt_cards_container", 4.0f / 3);
    panel->setContentSize(container->boundingBox().size);
    panel->_buildCards();
    panel->_buildDisplay();
    panel->_buildLights();
    return panel;
}

// --- building

// Light, card and digit of one place stand below each other.
float MGDecryptPanel::_getX(int place) const {
    // The places are centred on 0. With 4 of them they lie at -1.5, -0.5, 0.5 and 1.5 steps, and
    // 0.08 of the width is left over for the margins.
    const float step = 0.92f * getContentSize().width / static_cast<float>(_length);
    return step * (static_cast<float>(place) - static_cast<float>(_length - 1) / 2);
}

void MGDecryptPanel::_buildLights() {
    _lights = CCNode::create();
    _lights->setPositionY(getContentSize().height / 2);
    addChild(_lights);
    for (int i = 0; i < _length; ++i) addLight(_lights, "off", _getX(i));
}

void MGDecryptPanel::_buildCards() {
    const CCSize size = getContentSize();
    CCSprite* background = addPart(this, "decrypt_cards_background", 1);
    utils::scaleToSize(background, 0.97f * size.width, 0.9f * size.height);
    _cardWindow = addWindow(this, {0.97f * size.width, kCardHeight + 20}, 0.21f * size.height);
}

void MGDecryptPanel::_buildDisplay() {
    CCNode* display = CCNode::create();
    display->setPositionY(-0.21f * getContentSize().height);
    addChild(display);
    const CCSize size(744, 221);
    addPanel(display, "decrypt_display_background", size, CCPointZero, {16, 16, 6, 6});
    for (int i = 0; i < _length; ++i) {
        CCNode* slot = CCNode::create();
        slot->setPosition(_getX(i), 0);
        slot->setScale(1.2f);
        addPart(slot, "decrypt_empty_digit", 2)->setColor(getColors().display);
        display->addChild(slot);
        _slots.push_back(slot);
    }
    _cursor = addPart(display, "decrypt_display_cursor", 1.2f);
    _cursor->setColor(getColors().display);
    _cursor->setVisible(false);
    // It blinks from now on, even while it is hidden; showCursor() changes just its visibility and
    // place.
    _cursor->runAction(CCRepeatForever::create(flash(0.1f, 0, 0.3f)));
    _messageWindow = addWindow(display, {0.9f * getContentSize().width, size.height}, 0);
}

// --- the cards

void MGDecryptPanel::dealCards(const std::vector<std::string>& symbols) {
    _cardWindow->removeAllChildren();
    // The old cards have left the window with its other children, so their pointers must go, too.
    // The count of new cards then tells the place of the next one.
    _cards.clear();
    for (const std::string& symbol : symbols) {
        CCNode* card = CCNode::create();
        card->setPosition(_getX(static_cast<int>(_cards.size())), -kCardHeight - 20);
        // This must stay the first child of the card, since judge() tints the child at index 0.
        addPart(card, "decrypt_card", 1)->setColor(getColors().card);
        addPart(card, "decrypt_card_border", 1);
        addPart(card, symbol, 1);
        _cardWindow->addChild(card);
        _cards.push_back(card);
    }
}

void MGDecryptPanel::raiseCards(CCAction* atEnd) {
    SoundManager::getInstance()->playEffect("minigames/mg_findsame_popchoice");
    float delay = 0;
    for (CCNode* card : _cards) {
        CCActionInterval* rise = CCMoveTo::create(0.3f, {card->getPositionX(), 0});
        card->runAction(CCSequence::create(CCDelayTime::create(delay), CCEaseBackOut::create(rise, 1.70158f)));
        delay += 0.1f;
    }
    // The last card starts 0.1 s before the summed delay and rises for 0.3 s, hence the 0.2 s.
    // With 4 cards the call comes after 0.6 s, just as the last one lands.
    runAction(CCSequence::create(CCDelayTime::create(delay + 0.2f), atEnd));
}

void MGDecryptPanel::lowerCards(CCAction* atEnd) {
    SoundManager::getInstance()->playEffect("minigames/mg_findsame_popchoice");
    float delay = 0;
    for (CCNode* card : _cards) {
        // The way is relative and as long as that from the dealt place to the middle, so raised
        // cards end where they were dealt.
        card->runAction(CCSequence::create(CCDelayTime::create(delay), CCMoveBy::create(0.12f, {0, -kCardHeight - 20})));
        delay += 0.05f;
    }
    // The same sum as for rising: the last card starts 0.05 s before the delay ends and takes 0.12
    // s. With 4 cards that is 0.27 s.
    if (atEnd) runAction(CCSequence::create(CCDelayTime::create(delay + 0.07f), atEnd));
}

// --- the display

void MGDecryptPanel::showMessage(const std::string& text, CCAction* atEnd) {
    _messageWindow->removeAllChildren();
    const CCSize size(0.9f * getContentSize().width, kCardHeight);
    Textfield* message = addLabel(_messageWindow, text, TextStyle(100), TextStroke::none, {size.width, 0}, size * 0.9f);
    message->setColor(getColors().display);
    message->setAnchorPoint({0.5f, 0.6f});
    message->runAction(CCSequence::create(CCEaseSineOut::create(CCMoveTo::create(0.2f, CCPointZero)), CCDelayTime::create(0.75f),
                                          CCEaseSineIn::create(CCMoveTo::create(0.18f, {-size.width, 0})), CCRemoveSelf::create()));
    // 0.2 s in, 0.75 s at rest and 0.18 s out make 1.13 s. The panel runs the call, not the label,
    // which removes itself; a message that is replaced early therefore still makes its call.
    runAction(CCSequence::create(CCDelayTime::create(1.13f), atEnd));
}

void MGDecryptPanel::showCursor(int place) {
    _cursor->setVisible(place < _length);
    if (place < _length) _cursor->setPositionX(_getX(place));
}

void MGDecryptPanel::showDigit(int place, int digit) { addDigit(_slots[static_cast<std::size_t>(place)], digit)->setTag(kDigitTag); }

// Takes one tagged digit from each slot, so a slot must be cleared before another digit is shown
// in it. A digit that judge() has faded out is still there until this is called.
void MGDecryptPanel::clearDigits() {
    for (CCNode* slot : _slots) {
        if (CCNode* digit = slot->getChildByTag(kDigitTag)) digit->removeFromParent();
    }
}

// --- right and wrong

void MGDecryptPanel::judge(const std::vector<bool>& areRight, bool keepDigits) {
    // Together these make kJudgeTime, 1.84 s, after which cards have their usual colour again.
    // There must be as many results and cards as places, and a typed digit in each slot, since
    // none of them is checked.
    constexpr float kHold = 1.54f, kFade = 0.3f;
    const Colors& colors = getColors();
    for (int i = 0; i < _length; ++i) {
        const auto place = static_cast<std::size_t>(i);
        const bool isRight = areRight[place];
        _blinkLight(i, isRight);
        auto* digit = dynamic_cast<CCSprite*>(_slots[place]->getChildByTag(kDigitTag));
        digit->setColor(isRight ? kRightDigit : kWrongDigit);
        if (!keepDigits) digit->runAction(CCSequence::create(CCDelayTime::create(kHold), CCFadeOut::create(kFade)));
        auto* card = dynamic_cast<CCSprite*>(_cards[place]->getChildren()->objectAtIndex(0));
        card->setColor(isRight ? colors.rightCard : colors.wrongCard);
        card->runAction(CCSequence::create(CCDelayTime::create(kHold), CCTintTo::create(kFade, colors.card.r, colors.card.g, colors.card.b)));
    }
}

void MGDecryptPanel::_blinkLight(int place, bool isRight) {
    CCSprite* light = addLight(_lights, isRight ? "ok" : "wrong", _getX(place));
    light->setOpacity(0);
    // A fade of no length drops the light to 115 at once, which makes the flicker. The whole
    // sequence lasts 1.84 s as well, and its light then goes and bares the unlit one beneath.
    const auto dim = [] { return CCFadeTo::create(0, 115); };
    light->runAction(CCSequence::create(CCFadeTo::create(0.3f, 255), dim(), CCFadeTo::create(0.12f, 255), dim(), CCFadeTo::create(0.12f, 255),
                                        CCDelayTime::create(1), CCFadeOut::create(0.3f), CCRemoveSelf::create()));
}

// --- the end

void MGDecryptPanel::celebrate() {
    lowerCards(nullptr);
    _chaseLights();
    for (int i = 0; i < _length; ++i) _spinDigits(i);
}

// A light runs there and back, then all blink.
void MGDecryptPanel::_chaseLights() {
    constexpr float kStep = 0.1f;
    // With 4 places there are 6 steps, for the places 0, 1, 2, 3, 2, 1. A single place would give
    // 0, so one step is the least.
    const int steps = std::max(1, 2 * _length - 2);
    for (int i = 0; i < _length; ++i) {
        CCSprite* light = addLight(_lights, "ok", _getX(i));
        light->setOpacity(0);
        // The place is passed on the way there and on the way back: place 1 of 4 flashes at the
        // steps 1 and 5. For place 0 the second step is 6, which is past the end and left out.
        for (const int step : {i, steps - i}) {
            CCActionInterval* wait = CCDelayTime::create(kStep * static_cast<float>(step));
            if (step < steps) light->runAction(CCSequence::create(wait, flash(0.05f, 0.1f, 0.2f)));
        }
        // This doesn't depend on the place, so the lights blink together: with 4 places after 0.1
        // * 5 + 0.3 = 0.8 s.
        const float end = kStep * static_cast<float>(steps - 1) + 0.3f;
        light->runAction(CCSequence::create(CCDelayTime::create(end), CCRepeat::create(flash(0.05f, 0.05f, 0.1f), 2), flash(0.05f, 1, 0.2f),
                                            CCRemoveSelf::create()));
    }
}

// Each digit runs through many others, and stops at the last one.
void MGDecryptPanel::_spinDigits(int place) {
    // The last digit starts after 20 * 0.05 = 1 s. With the longest hold of 1 s and 0.2 s to fade
    // it is gone after 2.2 s, which is kCelebrationTime; unequal holds let the places go dark one
    // after another.
    constexpr float kHolds[] = {0.8f, 0.2f, 0.6f, 1.0f, 0.4f};
    constexpr int kTurns = 20;
    CCNode* slot = _slots[static_cast<std::size_t>(place)];
    if (CCNode* digit = slot->getChildByTag(kDigitTag)) digit->runAction(CCFadeOut::create(0.1f));
    for (int i = 0; i <= kTurns; ++i) {
        const bool isLast = i == kTurns;
        CCSprite* digit = addDigit(slot, isLast ? kDigits - 1 : utils::randomInt(0, kDigits - 1));
        digit->setOpacity(0);
        // Earlier digits last 0.15 s but follow each other every 0.05 s, so they blend into one
        // another.
        const float hold = isLast ? kHolds[static_cast<std::size_t>(place) % std::size(kHolds)] : 0.05f;
        digit->runAction(
            CCSequence::create(CCDelayTime::create(0.05f * static_cast<float>(i)), flash(0, hold, isLast ? 0.2f : 0.1f), CCRemoveSelf::create()));
    }
}

}  // namespace vorlane
