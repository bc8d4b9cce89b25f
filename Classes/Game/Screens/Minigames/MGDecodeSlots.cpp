/*
 * Builds the rows of runes and animates how an answer is laid over its problem. Both rows are made
 * by the same function at the same scale around the same middle, which is what lets the halves
 * meet. A problem slot expects showAnswer first and then either confirmAnswer, which keeps the
 * answer, or refuseAnswer, which drops it so that another can be shown.
 */
#include "Screens/Minigames/MGDecodeSlots.h"

#include "Font/Textfield.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr ccColor3B kRight{0, 255, 0}, kWrong{255, 0, 0};

// Side by side around the middle. The pictures are white, so that any colour can be given to all of them.
CCNodeRGBA* createRunes(const Runes& runes, float scale) {
    constexpr float kGap = 35;
    const CCSize rune = CCSize(40, 50) * scale;
    const auto count = static_cast<float>(runes.size());
    CCNodeRGBA* row = CCNodeRGBA::create();
    row->setCascadeColorEnabled(true);
    row->setCascadeOpacityEnabled(true);
    // Three runes at scale 2 are 80 wide each, so the row takes 3 * 80 + 2 * 35 = 310. They stand
    // at -115, 0 and 115. The gap doesn't grow with the scale.
    row->setContentSize({count * rune.width + (count - 1) * kGap, rune.height});
    float x = (rune.width - row->getContentSize().width) / 2;
    for (const std::string& name : runes) {
        CCSprite* sprite = addSprite(row, "decode_" + name, {x, 0});
        utils::scaleToSize(sprite, rune.width, rune.height);
        x += rune.width + kGap;
    }
    return row;
}

}  // namespace

// --- a problem

MGDecodeProblemSlot* MGDecodeProblemSlot::create(const Runes& runes, float scale) {
    auto* slot = autoreleased(new MGDecodeProblemSlot);
    slot->_scale = scale;
    slot->_problem = createRunes(runes, scale);
    slot->setContentSize(slot->_problem->getContentSize());
    slot->addChild(slot->_problem);
    return slot;
}

void MGDecodeProblemSlot::setLit(bool lit) {
    const ccColor3B dark = utils::hasOwnInterface() ? ccColor3B{119, 55, 11} : ccColor3B{15, 46, 111};
    _problem->setColor(lit ? ccWHITE : dark);
}

void MGDecodeProblemSlot::showAnswer(const Runes& runes, CCAction* atEnd) {
    _answer = createRunes(runes, _scale);
    _answer->setPositionY(-1.5f * getContentSize().height);
    // Stays half transparent, so the problem shows through until the verdict. The given action
    // runs last, after 0.6 seconds.
    _answer->runAction(CCSequence::create(CCMoveTo::create(0.3f, CCPointZero), CCFadeTo::create(0.3f, 150), atEnd));
    addChild(_answer);
}

void MGDecodeProblemSlot::confirmAnswer() {
    // Both halves turn green as one and end white, after 1.2 seconds.
    for (CCNodeRGBA* half : {_problem, _answer}) {
        half->setOpacity(255);
        half->runAction(CCSequence::create(CCTintTo::create(0.3f, kRight.r, kRight.g, kRight.b), CCDelayTime::create(0.6f),
                                           CCTintTo::create(0.3f, 255, 255, 255)));
    }
}

void MGDecodeProblemSlot::refuseAnswer() {
    _answer->setColor(kWrong);
    _answer->setOpacity(255);
    CCActionInterval* blink = CCSequence::create(CCFadeTo::create(0.2f, 150), CCFadeTo::create(0.2f, 255));
    _answer->runAction(CCSequence::create(CCRepeat::create(blink, 2), CCDelayTime::create(0.2f), CCFadeOut::create(0.3f), CCRemoveSelf::create()));
    // The slot forgets the answer at once, though it blinks on as a child until it removes itself.
    // The next showAnswer can thus set a new one.
    _answer = nullptr;
}

// --- an answer

MGDecodeAnswerSlot* MGDecodeAnswerSlot::create(const Runes& runes, char letter, CCObject* target, CCControlSelector onClick) {
    constexpr CCSize kButton(514, 228);
    constexpr std::size_t kManyRunes = 5;
    const CCRect insets = utils::hasOwnInterface() ? CCRect(72, 72, 8, 8) : CCRect(39, 39, 2, 2);
    auto* slot = autoreleased(new MGDecodeAnswerSlot);
    // Lets a fade of the slot reach the button, the runes and the letter together.
    slot->setCascadeOpacityEnabled(true);
    slot->_runes = runes;
    slot->_button = ControlButton::create("decode_answer_off", "decode_answer_on", target, onClick, insets);
    slot->_button->setPreferredSize(kButton);
    slot->addChild(slot->_button);
    // Five runes at 2.2 would need 5 * 88 + 4 * 35 = 580, more than the button's 514. At 1.8 they
    // take 500.
    slot->addChild(createRunes(runes, runes.size() < kManyRunes ? 2.2f : 1.8f));

    Textfield* label = Textfield::create(std::string{letter, '.'}, TextStyle(64), TextStroke(2, ccBLACK, {0, -1}, 220));
    // Without its letter the piece can still be chosen.
    if (!label) return slot;
    label->setPositionY((kButton.height + label->boundingBox().size.height) / 2);
    slot->addChild(label);
    return slot;
}

}  // namespace vorlane
