/*
 * Tells of energy that the player has received, for coming back or for a new teammate. Both popups
 * share the picture, the text and the button, and differ in their words and in the person above
 * the picture. The button starts a flight of energy icons, and the popup closes when that is over.
 */
#include "Popups/Rewards/RewardEnergyPopup.h"

#include "Case/characters.h"
#include "Font/Textfield.h"
#include "Managers/Social/FriendManager.h"
#include "Text/TextManager.h"
#include "TopBar/RewardFlight.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1258, kHeight = 1100;
// Spans x from -630 to 630 and y from -140 to 284, so its middle is at (0, 72). It is 2 wider than
// the popup.
constexpr CCRect kPicture{-630, -140, 1260, 424};

}  // namespace

RewardEnergyPopup* RewardEnergyPopup::create(int energy) {
    const std::string text = TextManager::getTextWithArgs("VR_ReengagementBonusDesc", {std::to_string(energy)});
    auto* popup = autoreleased(new RewardEnergyPopup(energy, TextManager::getText("VR_ReengagementBonusTitle"), text));
    // The partner is added here and not in the constructor, which the recruit popup shares and
    // where it brings its own person.
    popup->_addPerson(utils::createGafNode("partner", CCSize(300, 300), "happy"));
    return popup;
}

RewardEnergyPopup::RewardEnergyPopup(int energy, const std::string& title, const std::string& text) : Popup(kReward, kWidth, kHeight) {
    _buildPicture(energy, title, text);
    const std::string goOn = TextManager::toUpperCase(TextManager::getText("BtnContinue"));
    _button = ControlButton::createColoredWithTitle(goOn, kButtonGreen, {480, 150}, this, &RewardEnergyPopup::_onContinue);
    _button->setPositionY(-430);
    addControl(_button, 0);
}

// Accepts null, and then the popup simply shows nobody. The node is placed at y 284, which is -140
// + 424.
void RewardEnergyPopup::_addPerson(CCNode* person) {
    if (!person) return;
    person->setPosition(-592, kPicture.getMaxY());
    addChild(person);
}

void RewardEnergyPopup::_buildPicture(int energy, const std::string& title, const std::string& text) {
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
    addRibbon(title, {150, 410}, 760);
    addText(this, text, TextStyle(60), TextStroke(), {0, -250}, {1150, 170});
}

// The energy flies to its gauge first.
void RewardEnergyPopup::_onContinue() {
    constexpr int kIcons = 20;
    // Blocked before the flight starts, so that a second tap can't start another one while the
    // popup is still open.
    _button->setInteractionBlocked(true);
    const CCPoint start(kPicture.getMidX(), kPicture.getMidY());
    // When no flight starts, its callback can't be counted on to close the popup, so that happens
    // here at once.
    if (!RewardFlight::start(RewardFlight::Kind::Energy, kIcons, this, start, [this] { close(); })) close();
}

// --- a new teammate

RecruitRewardPopup::RecruitRewardPopup(User* recruit, int energy)
    : RewardEnergyPopup(energy, TextManager::getText("RecruitRewardTitle"),
                        TextManager::getTextWithArgs("RecruitRewardText", {recruit->getFirstName(), std::to_string(energy)})) {
    constexpr float kSize = 300;
    CCNode* person = recruit->createAvatar(true);
    if (!person) return;
    // Brings any avatar to a height of 300: one of 150 is doubled, one of 600 halved. The division
    // needs a height above zero.
    person->setScale(kSize / person->getContentSize().height);
    person->setAnchorPoint(CCPointZero);
    _addPerson(person);
}

// Answers null when the recruit is not found among the teammates, so the caller has to check
// before opening it.
RecruitRewardPopup* RecruitRewardPopup::create(const std::string& recruit, int energy) {
    User* teammate = FriendManager::getInstance()->getTeammate(recruit);
    return teammate ? autoreleased(new RecruitRewardPopup(teammate, energy)) : nullptr;
}

}  // namespace vorlane
