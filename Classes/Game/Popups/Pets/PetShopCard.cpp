#include "Popups/Pets/PetShopCard.h"

#include "Font/Textfield.h"
#include "Managers/Pets/PetManager.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Player/Player.h"
#include "Popups/Pets/PetSkillGauge.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kTouchPriority = -128;

}  // namespace

PetShopCard* PetShopCard::create(const Pet* pet, std::function<void(const Pet*)> pressed) {
    auto* card = autoreleased(new PetShopCard(pet, std::move(pressed)));
    card->_buildPicture();
    card->_buildAbilities();
    card->_buildButton();
    return card;
}

void PetShopCard::_buildPicture() {
    const bool isAdopted = Player::getInstance()->hasPet(_pet->getId());
    const char* frame = isAdopted ? "petshop_adoptedbg" : "petshop_petbg";
    if (CCScale9Sprite* ground = AssetManager::getInstance()->createScale9WithInsets(frame, {50, 50, 8, 8})) {
        ground->setPreferredSize({kWidth, kHeight});
        addChild(ground);
    }
    CCNode* picture = PetManager::getInstance()->createPetNode(_pet->getId(), 1);
    picture->setScale(utils::getNodeFitScaleCapped(picture, {420, 420}, 1.15f));
    picture->setPositionY(260);
    addChild(picture);
    Textfield* name = Textfield::create(_pet->getName(), TextStyle(0, 64), TextStroke(4));
    if (!name) return;
    name->setScale(utils::getNodeFitScaleCapped(name, {420, 80}, 1));
    name->setPositionY(10);
    addChild(name);
}

void PetShopCard::_buildAbilities() {
    if (Textfield* heading = Textfield::create(TextManager::getText("PetHouseAbility"), TextStyle(0, 42), TextStroke(3))) {
        heading->setScale(utils::getNodeFitScaleCapped(heading, {400, 60}, 1));
        heading->setColor({133, 213, 255});
        heading->setPositionY(-75);
        addChild(heading);
    }
    float y = -150;
    for (const PetReward& reward : _pet->getRewards()) {
        PetSkillGauge* gauge = PetSkillGauge::create(reward, 1);
        gauge->setPositionY(y);
        addChild(gauge);
        y -= 70;
    }
}

void PetShopCard::_buildButton() {
    const CCSize size(366, 124);
    const auto make = [&](const std::string& title, int color) {
        return ControlButton::createColoredWithTitle(title, color, size, this, &PetShopCard::_onPressed);
    };
    if (Player::getInstance()->hasPet(_pet->getId())) {
        _button = make(TextManager::toUpperCase(TextManager::getText("BtnView")), kButtonBlue);
    } else if (_pet->isCash()) {
        const std::string price = PurchaseManager::getInstance()->getProduct("pet_" + std::to_string(_pet->getId())).price;
        _button = make(price.empty() ? TextManager::getText("ItemBuyButton") : price, kButtonGold);
    } else {
        _button = make(utils::formatNumber(std::to_string(_pet->getPrice())), kButtonGreen);
        _button->setContentFitRatio(0.48f, 0.8f);  // beside the coin
        _button->fitContent();
        if (CCSprite* coin = AssetManager::getInstance()->createSprite("IconCoins.png")) {
            coin->setPosition(size.width - 60, size.height / 2 + 5);
            _button->addChild(coin, 5);
        }
    }
    _button->setTouchPriority(kTouchPriority);
    _button->setPositionY(-390);
    addChild(_button);
}


}  // namespace vorlane
