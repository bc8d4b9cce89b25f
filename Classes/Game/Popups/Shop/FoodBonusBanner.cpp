/*
 * Makes the wide cards for food bonuses. createAll picks those that fit the player's present
 * state, and the list then builds and places them like its other cards. Pizza and breakfast are
 * bought through the base class, while today's breakfast costs nothing more and goes to the shop's
 * takeBreakfast. The kind chosen at creation decides picture, texts, button and click.
 */
#include "Popups/Shop/FoodBonusBanner.h"

#include "Font/Textfield.h"
#include "Managers/Rewards/FoodBonusManager.h"
#include "Player/Player.h"
#include "Popups/Shop/FoodShopPopup.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"

namespace vorlane {

namespace {

// As wide as a whole row, from 70 to 1914, so two banners never share one.
const CCSize kSize(1844, 264);
// The text ends at 290 + 1060 = 1350. A button 400 wide, set 50 from the card's right edge at
// 1844, begins at 1394 and stays clear of it.
constexpr float kTextX = 290, kTextWidth = 1060;

}  // namespace

std::vector<FoodBonusBanner*> FoodBonusBanner::createAll(FoodShopPopup* shop) {
    FoodBonusManager* bonus = FoodBonusManager::getInstance();
    const Player* player = Player::getInstance();
    bonus->getPizzaState();
    bonus->getBreakfastState();
    std::vector<FoodBonusBanner*> banners;
    // Ready to take now, so it comes first. The breakfast for sale below needs the opposite answer
    // from isBreakfastClaimable, so the two are not shown together.
    if (bonus->isBreakfastClaimable() && bonus->canClaimBreakfastNow()) banners.push_back(new FoodBonusBanner(kTodaysBreakfast, shop));
    if (!bonus->isPizzaActive() && player->isPizzaEligible(false)) banners.push_back(new FoodBonusBanner(kPizza, shop));
    if (!bonus->isBreakfastClaimable() && player->isBreakfastEligible()) banners.push_back(new FoodBonusBanner(kBreakfast, shop));
    return banners;
}

FoodBonusBanner::FoodBonusBanner(Kind kind, FoodShopPopup* shop)
    : ShopPopupListItem(PurchaseManager::getInstance()->getProduct(kind == kPizza ? "pizza" : "breakfast"), shop, kSize, kLow),
      _kind(kind),
      _shop(shop) {}

bool FoodBonusBanner::build() {
    const bool isFree = _kind == kTodaysBreakfast;
    // False makes the list drop the card before it takes up room. Today's breakfast needs no
    // product, as nothing is charged.
    if (!isFree && getProduct().id.empty()) return false;  // not sold
    addNiche();
    addPicture(_kind == kPizza ? "foodbonus_pizza" : "foodbonus_breakfast", {230, 205});
    addPlate();
    _addTexts(TextManager::getText(_kind == kPizza ? "PizzaTitle" : "BreakfastTitle"), _describe());
    ControlButton* button = addButton(isFree ? kButtonGreen : kButtonGold, isFree ? TextManager::getText("FoodShopTake") : getPriceText());
    button->setPosition(getPlate().getMaxX() - button->getPreferredSize().width / 2 - 50, getPlate().getMidY());
    return true;
}

std::string FoodBonusBanner::_describe() const {
    const FoodBonusManager* bonus = FoodBonusManager::getInstance();
    const char* key = _kind == kPizza ? "PizzaDescription" : _kind == kBreakfast ? "BreakfastDescription" : "BreakfastReady";
    const int energy = _kind == kPizza ? bonus->getPizzaBonusEnergy() : bonus->getBreakfastEnergy();
    const int days = _kind == kPizza ? bonus->getPizzaDays() : bonus->getBreakfastDays();
    return TextManager::getTextWithArgs(key, {std::to_string(energy), std::to_string(days)});
}

void FoodBonusBanner::_addTexts(const std::string& title, const std::string& description) {
    const auto add = [this](Textfield* text, float y) {
        text->setAnchorPoint({0, 0.5f});
        text->setPosition(kTextX, y);
        addChild(text);
    };
    Textfield* head = Textfield::create(title, TextStyle(64, kGold), TextStroke(4));
    head->fitInto({kTextWidth, 100}, 1.2f);
    add(head, -60);
    TextStyle style(44);
    style.horizontalAlignment = kTextLeft;
    add(Textfield::create(description, style, TextStroke(3), {kTextWidth, 0}), -146);
}

void FoodBonusBanner::onBuyClicked() {
    if (_kind == kTodaysBreakfast) _shop->takeBreakfast(this);
    else ShopPopupListItem::onBuyClicked();
}

}  // namespace vorlane
