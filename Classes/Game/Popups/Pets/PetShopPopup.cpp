#include "Popups/Pets/PetShopPopup.h"

#include "Case/CurrentCity.h"
#include "Case/District.h"
#include "Font/Textfield.h"
#include "Managers/Pets/PetManager.h"
#include "Player/Player.h"
#include "Popups/Pets/PetHousePopup.h"
#include "Popups/Pets/PetShopCard.h"
#include "Popups/Pets/petPopups.h"
#include "Popups/Shop/CoinShopPopup.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1620, kHeight = 1270;
constexpr CCSize kRoomSize{1608, 1158};
constexpr CCPoint kRoom{0, -50};
constexpr float kSignY = 447, kCardStep = 506, kCardY = -112;

}  // namespace

PetShopPopup* PetShopPopup::create(int shop) { return autoreleased(new PetShopPopup(shop)); }

PetShopPopup::PetShopPopup(int shop) : Popup(kBlue, kWidth, kHeight, kCloseButton | kTapOutside), _shop(shop) {
    _buildRoom();
    _buildCards();
}

PetShopPopup::~PetShopPopup() { PurchaseManager::getInstance()->setBusy(false); }

void PetShopPopup::_buildRoom() {
    utils::scaleToSize(addSprite(getContentNode(), "petshop_room", kRoom), kRoomSize.width, kRoomSize.height);
    addRibbon(TextManager::getText("PetShopPopupTitle"));
    const District* district = CurrentCity::getInstance()->getCity().getDistrictOfPetShop(_shop);
    if (!district) return;
    CCNode* sign = addGroup(getContentNode(), {0, kSignY}, 2);
    CCScale9Sprite* board = addPanel(sign, "petshop_sign", {420, 84}, CCPointZero, {50, 38, 8, 8});
    Textfield* name = addLabel(sign, district->getName(), TextStyle(48), TextStroke(4), {0, 2}, {900, 60});
    board->setPreferredSize({name->boundingBox().size.width + 90, 84});
}

// Anew when one has been adopted.
void PetShopPopup::_buildCards() {
    for (PetShopCard* card : _cards) card->removeFromParent();
    _cards.clear();
    const std::vector<Pet*> pets = PetManager::getInstance()->getPetsOfShop(_shop);
    float x = -kCardStep * static_cast<float>(pets.size() - 1) / 2;
    for (const Pet* pet : pets) {
        PetShopCard* card = PetShopCard::create(pet, [this](const Pet* chosen) { _onPressed(chosen); });
        card->setPosition(x, kCardY);
        getContentNode()->addChild(card);
        _cards.push_back(card);
        x += kCardStep;
    }
}

// --- adopting

void PetShopPopup::_openAbove(Popup* popup) {
    popup->setDelegate(this);
    popup->open();
}

void PetShopPopup::_onPressed(const Pet* pet) {
    _chosen = pet;
    const Player* player = Player::getInstance();
    if (player->hasPet(pet->getId())) {
        PetHousePopup::create(pet->getId())->enqueue(Popup::kNext);
        close();
    } else if (pet->isCash()) {
        disableButtons();
        PurchaseManager::getInstance()->purchase("pet_" + std::to_string(pet->getId()), this);
    } else if (player->getCoins() >= pet->getPrice()) {
        _openAbove(ConfirmPetAdoptionPopup::create(pet));
    } else {
        _openAbove(CoinShopPopup::create());
    }
}

void PetShopPopup::onPurchaseResult(bool success) {
    enableButtons();
    if (success) _welcome();
}

void PetShopPopup::_welcome() {
    _buildCards();
    _openAbove(PetAdoptedPopup::create(_chosen));
}

void PetShopPopup::popupDidClose(Popup* popup) {
    popup->setDelegate(nullptr);
    const Player* player = Player::getInstance();
    const std::string name = popup->getName();
    if (name == "ConfirmPetAdoptionPopup" && player->hasPet(_chosen->getId())) {
        _welcome();
    } else if (name == "PetAdoptedPopup" && player->isPetEquipped(_chosen->getId())) {
        _openAbove(PetEquippedPopup::create());
    } else if (name == "PetEquippedPopup") {
        PetHousePopup::create(_chosen->getId())->enqueue(Popup::kLast);
        close();
    }
}

}  // namespace vorlane
