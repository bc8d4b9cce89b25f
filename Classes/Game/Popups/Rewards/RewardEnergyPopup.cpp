#include "Popups/Rewards/RewardEnergyPopup.h"

#include "Case/characters.h"
#include "Font/Textfield.h"
#include "Text/TextManager.h"
#include "TopBar/RewardFlight.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1258, kHeight = 1100;
constexpr CCRect kPicture{-630, -140, 1260, 424};

}  // namespace

RewardEnergyPopup* RewardEnergyPopup::create(int energy) { return autoreleased(new RewardEnergyPopup(energy)); }

RewardEnergyPopup::RewardEnergyPopup(int energy) : Popup(kReward, kWidth, kHeight) {
    _buildPartner();
    _buildPicture(energy);
    const std::string title = TextManager::toUpperCase(TextManager::getText("BtnContinue"));
    _button = ControlButton::createColoredWithTitle(title, kButtonGreen, {480, 150}, this, &RewardEnergyPopup::_onContinue);
    _button->setPositionY(-430);
    addControl(_button, 0);
}

// Stands on the picture's upper edge.
void RewardEnergyPopup::_buildPartner() {
    CCNode* partner = utils::createGafNode("partner", CCSize(300, 300), "happy");
    if (!partner) return;
    partner->setPosition(-592, kPicture.getMaxY() + getContentMargin(kReward).height);
    addChild(partner);
}

void RewardEnergyPopup::_buildPicture(int energy) {
    CCNode* picture = addGroup(getContentNode(), {kPicture.getMidX(), kPicture.getMidY()});
    CCSprite* evening = createCelebration("appupdate_bg");
    utils::scaleToSize(evening, kPicture.size.width, kPicture.size.height);
    picture->addChild(evening);
    addShine(picture, "appupdate_shineyellow", CCPointZero, 8)->setScale(2);
    addShine(picture, "appupdate_shinewhite", CCPointZero, 12)->setScale(2);
    addSprite(picture, "appupdate_energy")->setScale(2);
    addLabel(picture, "+" + std::to_string(energy), TextStyle(80), TextStroke(5), {150, -70});
    addSparkles(picture, "data/app/ui/popup/appupdate/appupdate_popup", "appupdate_particle", CCPointZero, 200, 150);
    addPictureEdges(getContentNode(), kPicture);
    addRibbon(TextManager::getText("VR_ReengagementBonusTitle"), {150, 410}, 760);
    const std::string text = TextManager::getTextWithArgs("VR_ReengagementBonusDesc", {std::to_string(energy)});
    addText(this, text, TextStyle(60), TextStroke(), {0, -250}, {1150, 170});
}

// The energy flies to its gauge first.
void RewardEnergyPopup::_onContinue() {
    constexpr int kIcons = 20;
    _button->setInteractionBlocked(true);
    const CCPoint start(kPicture.getMidX(), kPicture.getMidY());
    if (!RewardFlight::start(RewardFlight::Kind::Energy, kIcons, this, start, [this] { close(); })) close();
}

}  // namespace vorlane
