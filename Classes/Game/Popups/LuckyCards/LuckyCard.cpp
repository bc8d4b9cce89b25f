#include "Popups/LuckyCards/LuckyCard.h"

#include "Font/Textfield.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr GLubyte kPale = 127;
constexpr float kSmall = 0.9f;

}  // namespace

LuckyCard* LuckyCard::create(int cardId, int count) {
    auto* card = autoreleased(new LuckyCard);
    card->_count = count;
    card->_picture = AssetManager::getInstance()->createSprite("icon_card_" + std::to_string(cardId));
    if (!card->_picture) return card;
    card->addChild(card->_picture);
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
    _badge = AssetManager::getInstance()->createSprite("lucky_card_macaron");
    if (!_badge) return;
    _badge->setPosition(size.width / 2 - 10, -size.height / 2 + 20);
    addChild(_badge);
    _number = Textfield::create(std::to_string(_count), TextStyle(0, 40), TextStroke(2));
    if (!_number) return;
    _number->setScale(utils::getNodeFitScaleCapped(_number, {46, 46}, 1));
    _number->setPosition(_badge->getPosition() + CCPoint(0, 2));
    addChild(_number);
}

bool LuckyCard::removeOne() {
    constexpr float kFadeTime = 0.5f;
    if (--_count > 0) {
        if (_number) _number->setString(std::to_string(_count));
        return true;
    }
    if (_badge) _badge->setVisible(false);
    if (_number) _number->setVisible(false);
    if (_picture) _picture->runAction(CCSpawn::create(CCScaleTo::create(kFadeTime, kSmall), CCFadeTo::create(kFadeTime, kPale)));
    return false;
}

}  // namespace vorlane
