/*
 * Shows a card's back and turns it over once by squeezing it to a line and widening the face from
 * there.
 */
#include "Popups/Pets/LuckyFindPopupCard.h"

#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

LuckyFindPopupCard* LuckyFindPopupCard::create(int cardId, int tag) {
    auto* card = autoreleased(new LuckyFindPopupCard);
    card->setTag(tag);
    card->_face = addSprite(card, "icon_card_" + std::to_string(cardId));
    card->_face->setVisible(false);
    card->_back = addSprite(card, "icon_card_back");
    return card;
}

void LuckyFindPopupCard::flip() {
    constexpr float kHalf = 0.25f;
    _back->runAction(CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(kHalf, 0, 1)), CCHide::create()));
    // The face starts edge-on and waits until the back has closed, so the two halves of 0.25
    // seconds follow each other and look like one turn.
    _face->setScaleX(0);
    _face->runAction(CCSequence::create(CCDelayTime::create(kHalf), CCShow::create(), CCEaseSineOut::create(CCScaleTo::create(kHalf, 1, 1))));
}

}  // namespace vorlane
