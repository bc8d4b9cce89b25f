/*
 * Builds the card of one pet in the shop: ground, picture, abilities and a button that offers a
 * view, a price in money or a price in coins. Whether the player has the pet is read while
 * building, so adopting it needs a new card. The ground is itself a button: while a finger is on
 * it the abilities are shown, and the animal hops once at the start.
 */
#include "Popups/Pets/PetShopCard.h"

#include "Font/Textfield.h"
#include "Managers/Pets/PetManager.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Player/Player.h"
#include "Popups/Pets/PetAbilityTooltip.h"
#include "Popups/Pets/PetFigure.h"
#include "Popups/Pets/PetSkillGauge.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/Tooltip.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// The lower number is asked first, so a press on the button reaches it before the ground behind
// it.
constexpr int kCardPriority = -127, kButtonPriority = -128;
constexpr CCSize kNiche{462, 510}, kButton{366, 124};
constexpr float kNicheY = 226, kCushionY = 40;
constexpr int kCushions = 3;
constexpr ccColor3B kGold{255, 214, 90}, kPale{133, 213, 255};

}  // namespace

PetShopCard* PetShopCard::create(const Pet* pet, std::function<void(const Pet*)> pressed) {
    auto* card = autoreleased(new PetShopCard(pet, std::move(pressed)));
    // The ground comes first, so that what is added after it is drawn on top.
    card->_buildGround();
    card->_buildPicture();
    card->_buildAbilities();
    card->_buildButton();
    return card;
}

void PetShopCard::_buildGround() {
    const char* frame = Player::getInstance()->hasPet(_pet->getId()) ? "petshop_adoptedbg" : "petshop_petbg";
    ControlButton* ground = ControlButton::create(frame, frame, nullptr, nullptr, {50, 50, 8, 8});
    ground->setPreferredSize({kWidth, kHeight});
    ground->setPressZoom(false);
    ground->setTouchPriority(kCardPriority);
    ground->addTargetWithActionForControlEvents(this, &PetShopCard::_onTouched, CCControlEventTouchDown);
    // A touch can slide off, end on the card or outside it, or be cancelled. Each of these has to
    // release the tooltip that the touch brought up.
    ground->addTargetWithActionForControlEvents(
        this, &PetShopCard::_onLeft,
        CCControlEventTouchDragExit | CCControlEventTouchUpInside | CCControlEventTouchUpOutside | CCControlEventTouchCancel);
    addChild(ground);
}

void PetShopCard::_buildPicture() {
    constexpr float kScale = 1.45f;
    utils::scaleToSize(addSprite(this, "petshop_niche", {0, kNicheY}), kNiche.width, kNiche.height);
    // Goes round the cushions 1 to 3: order 1 gives 3 % 3 + 1 = 1, order 3 gives 3, and order 4
    // gives 1 again. Adding kCushions before taking 1 away keeps order 0 from going negative; it
    // gives 3.
    const int cushion = (_pet->getOrder() + kCushions - 1) % kCushions + 1;
    addSprite(this, "petshop_cushion_" + std::to_string(cushion), {0, kCushionY})->setScale(1.3f);
    addChild(_animal = PetFigure::create(_pet->getId(), 1, kScale));
    _animal->setPosition(0, kCushionY + 6);
    addLabel(this, _pet->getName(), TextStyle(72, kGold), TextStroke(5), {0, -78}, {420, 84});
}

void PetShopCard::_buildAbilities() {
    addLabel(this, TextManager::getText("PetHouseAbility"), TextStyle(42, kPale), TextStroke(4), {0, -142}, {400, 54});
    // Two gauges lie at -204 and -272, above the button, whose upper edge is at -395 + 62 = -333.
    float y = -204;
    for (const PetReward& reward : _pet->getRewards()) {
        // The shop shows a pet at level 1 throughout, in figure, gauges and tooltip, even one the
        // player has already.
        PetSkillGauge* gauge = PetSkillGauge::create(reward, 1);
        gauge->setScale(1.1f);
        gauge->setPositionY(y);
        addChild(gauge);
        y -= 68;
    }
}

void PetShopCard::_buildButton() {
    const auto add = [this](const std::string& title, int color) {
        ControlButton* button = ControlButton::createColoredWithTitle(title, color, kButton, this, &PetShopCard::_onPressed);
        button->setTouchPriority(kButtonPriority);
        button->setPositionY(-395);
        addChild(button);
        return button;
    };
    // Asked before the kind of price, so that a pet the player has is offered for viewing, however
    // it is sold.
    if (Player::getInstance()->hasPet(_pet->getId())) {
        add(TextManager::toUpperCase(TextManager::getText("BtnView")), kButtonBlue);
    } else if (_pet->isCash()) {
        const std::string price = PurchaseManager::getInstance()->getProduct("pet_" + std::to_string(_pet->getId())).price;
        // When the product has no price text, the general word for buying stands in its place.
        add(price.empty() ? TextManager::getText("ItemBuyButton") : price, kButtonGold);
    } else {
        _addCoin(add(utils::formatNumber(std::to_string(_pet->getPrice())), kButtonGold));
    }
}

void PetShopCard::_addCoin(ControlButton* button) const {
    constexpr float kPlace = 110;  // beside the price
    // Leaves the price only 0.55 of the width, so that the coin has room beside it.
    button->setContentFitRatio(0.55f, 0.8f);
    button->fitContent();
    // Moved left by 55, half of the coin's room, so that price and coin look centred together.
    button->getContent()->setPositionX(button->getContent()->getPositionX() - kPlace / 2);
    // Counts from the button's lower left corner: 366 - 55 - 10 = 301 across and 62 + 5 = 67 up.
    addSprite(button, "IconCoins.png", {kButton.width - kPlace / 2 - 10, kButton.height / 2 + 5}, 5);
}

void PetShopCard::_onTouched() {
    _animal->hop();
    // The tooltip takes a place in the world, so the point on the card is converted. The card is
    // named as its owner, and _onLeft() releases it by the same owner.
    showPetAbilities(_pet, 1, this, convertToWorldSpace({0, 175}));
}

void PetShopCard::_onLeft() { TooltipManager::getInstance()->releaseTooltipFor(this); }

}  // namespace vorlane
