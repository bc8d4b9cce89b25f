#include "Popups/Pets/LuckyFindPopupCard.h"

#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

LuckyFindPopupCard* LuckyFindPopupCard::create(int cardId, int tag) {
    auto* card = autoreleased(new LuckyFindPopupCard);
    card->setTag(tag);
    card->_face = AssetManager::getInstance()->createSprite("icon_card_" + std::to_string(cardId));
    card->_back = AssetManager::getInstance()->createSprite("icon_card_back");
    if (card->_face) card->addChild(card->_face);
    if (card->_face) card->_face->setVisible(false);
    if (card->_back) card->addChild(card->_back);
    return card;
}

void LuckyFindPopupCard::flip() {
    constexpr float kHalf = 0.25f;
    if (!_face || !_back) return;
    _back->runAction(CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(kHalf, 0, 1)), CCHide::create()));
    _face->setScaleX(0);
    _face->runAction(CCSequence::create(CCDelayTime::create(kHalf), CCShow::create(), CCEaseSineOut::create(CCScaleTo::create(kHalf, 1, 1))));
}

}  // namespace vorlane
