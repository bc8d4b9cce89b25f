/*
 * Draws one card with its count and takes cards off it one at a time. create() chooses the look
 * from the count, and removeOne() fades to the same pale, smaller look when the last card goes.
 */
#include "Popups/LuckyCards/LuckyCard.h"

#include "Font/Textfield.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr GLubyte kPale = 127;
constexpr float kSmall = 0.9f;

}  // namespace

LuckyCard* LuckyCard::create(int cardId, int count) {
    auto* card = autoreleased(new LuckyCard);
    card->_count = count;
    card->_picture = addSprite(card, "icon_card_" + std::to_string(cardId));
    // Badge and number are made only here. With a count of 0 both stay null, which is why
    // removeOne() tests them.
    if (count > 0) {
        card->_showCount();
    } else {
        card->_picture->setOpacity(kPale);
        card->_picture->setScale(kSmall);
    }
    return card;
}

void LuckyCard::_showCount() {
    const CCSize size = _picture->getContentSize();
    const CCPoint place(size.width / 2 - 10, 20 - size.height / 2);
    _badge = addSprite(this, "lucky_card_macaron", place);
    _number = addLabel(this, std::to_string(_count), TextStyle(40), TextStroke(2), place + CCPoint(0, 2), {46, 46});
}

bool LuckyCard::removeOne() {
    constexpr float kFadeTime = 0.5f;
    // From 2 the number changes to 1 and the card stays bright; from 1 the card fades and the
    // result is false.
    if (--_count > 0) {
        if (_number) _number->setString(std::to_string(_count));
        return true;
    }
    if (_badge) _badge->setVisible(false);
    if (_number) _number->setVisible(false);
    _picture->runAction(CCSpawn::create(CCScaleTo::create(kFadeTime, kSmall), CCFadeTo::create(kFadeTime, kPale)));
    return false;
}

}  // namespace vorlane
