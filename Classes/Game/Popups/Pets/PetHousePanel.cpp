/*
 * Fills one pet's panel with its name, level, loyalty gauge, a skill gauge for each reward, and
 * its buttons. Level and companion state are read once while building, so a change of either needs
 * a new panel; only the loyalty gauge can move on later, through getLoyaltyGauge(). The shop and
 * companion buttons just call the Actions given by the owner, while the info button is answered
 * here with a tooltip.
 */
#include "Popups/Pets/PetHousePanel.h"

#include "Font/Textfield.h"
#include "Managers/Pets/Pet.h"
#include "Managers/Pets/PetData.h"
#include "Player/Player.h"
#include "Popups/Pets/PetAbilityTooltip.h"
#include "Popups/Pets/PetLoyaltyGauge.h"
#include "Popups/Pets/PetSkillGauge.h"
#include "Text/TextManager.h"
#include "Widget/ControlButton.h"
#include "Widget/Tooltip.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr CCSize kSize{590, 730};
constexpr ccColor3B kGold{255, 214, 90};
constexpr CCPoint kInfo{215, 42}, kShop{220, 288};

}  // namespace

// Pet and item are kept as bare pointers and used without a check, so neither may be null and both
// must outlive the panel.
PetHousePanel* PetHousePanel::create(const Pet* pet, const PetDataItem* item, Actions actions) {
    auto* panel = autoreleased(new PetHousePanel(pet, item, std::move(actions)));
    panel->_build();
    return panel;
}

void PetHousePanel::_build() {
    addPanel(this, "pethouse_petbg", kSize, CCPointZero, {50, 50, 8, 8});
    addLabel(this, _pet->getName(), TextStyle(76), TextStroke(5), {0, 300}, {320, 90});
    TextStyle gold(48, kGold);
    addLabel(this, TextManager::getTextWithArgs("PetHouseLevel", {std::to_string(_item->getLevel())}), gold, TextStroke(4), {0, 236}, {320, 60});
    addLabel(this, TextManager::getText("PetHouseLoyalty"), TextStyle(48), TextStroke(4), {0, 176}, {320, 60});
    addChild(_loyalty = PetLoyaltyGauge::create(_pet, _item));
    _loyalty->setPosition(14, 112);
    _addIconButton("pethouse_shopIcon", kShop, &PetHousePanel::_onShop);
    _buildAbilities();
    _buildCompanionButton();
}

void PetHousePanel::_buildAbilities() {
    addLabel(this, TextManager::getText("PetHouseAbility"), TextStyle(48), TextStroke(4), {0, kInfo.y}, {320, 60});
    _addIconButton("pethouse_infoIcon", kInfo, &PetHousePanel::_onInfo);
    // With two rewards the gauges lie at -38 and -108, above the companion text at -176.
    float y = -38;
    for (const PetReward& reward : _pet->getRewards()) {
        PetSkillGauge* gauge = PetSkillGauge::create(reward, _item->getLevel());
        gauge->setScale(1.2f);
        gauge->setPosition(0, y);
        addChild(gauge);
        y -= 70;
    }
}

void PetHousePanel::_buildCompanionButton() {
    // Text, title and colour all follow from this one reading, so they agree with each other.
    const bool isEquipped = Player::getInstance()->isPetEquipped(_pet->getId());
    const std::string place = TextManager::getText(isEquipped ? "PetHouseDogActive" : "PetHouseDogInactive");
    addLabel(this, place, TextStyle(40, kGold), TextStroke(4), {0, -176}, {480, 50});
    const std::string title = TextManager::toUpperCase(TextManager::getText(isEquipped ? "PetHouseUnequipBtn" : "PetHouseEquipBtn"));
    ControlButton* button =
        ControlButton::createColoredWithTitle(title, isEquipped ? kButtonBlue : kButtonGreen, {460, 124}, this, &PetHousePanel::_onCompanion);
    // In cocos2d-x the lower number is asked first, so the button gets a touch before the popup's
    // touch layer at -11.
    button->setTouchPriority(-128);
    button->setPosition(0, -276);
    addChild(button);
}

void PetHousePanel::_addIconButton(const char* frame, const CCPoint& place, CCControlSelector action) {
    ControlButton* button = ControlButton::createWithFrame(frame, this, action);
    button->setPressZoom(true);
    button->setTouchPriority(-128);
    button->setPosition(place);
    addChild(button);
}

void PetHousePanel::_onInfo() {
    showPetAbilities(_pet, _item->getLevel(), this, convertToWorldSpace(kInfo + CCPoint(0, 40)));
    // Nothing here reports a later letting go, so the release follows the showing at once.
    TooltipManager::getInstance()->releaseTooltipFor(this);
}

}  // namespace vorlane
