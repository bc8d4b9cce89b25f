#include "Popups/Rewards/RewardEnergyPopup.h"

#include "Case/characters.h"
#include "Content/FlashVars.h"
#include "Effect/ShineParticleEmitter.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popup/popupParts.h"
#include "Text/TextManager.h"
#include "TopBar/RewardFlight.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1258, kHeight = 1100;
constexpr CCRect kPicture{-630, -140, 1260, 424};
constexpr int kFirstCityWithFilms = 7;  // earlier ones show the partner as a still

}  // namespace

RewardEnergyPopup* RewardEnergyPopup::create() { return autoreleased(new RewardEnergyPopup(FlashVars::getInt("reengagement_bonus_energy"))); }

RewardEnergyPopup::RewardEnergyPopup(int energy) : Popup(kBlue, kWidth, kHeight) {
    Player* player = Player::getInstance();
    player->setEnergy(player->getEnergy() + energy, false, true, false);
    _buildPartner();
    _buildPicture(energy);
    _buildTexts(energy);
    const std::string title = TextManager::toUpperCase(TextManager::getText("BtnContinue"));
    _button = ControlButton::createColoredWithTitle(title, kButtonGreen, {480, 150}, this, &RewardEnergyPopup::_onContinue);
    _button->setPositionY(-430);
    addControl(_button, 0);
}

// Stands on the picture's upper edge.
void RewardEnergyPopup::_buildPartner() {
    CCNode* partner = nullptr;
    if (utils::getCityId() >= kFirstCityWithFilms) partner = utils::createGafNode("partner", CCSize(300, 300), "happy");
    else if ((partner = AssetManager::getInstance()->createSprite("appupdate_harper"))) partner->setScale(1.5f);
    if (!partner) return;
    partner->setAnchorPoint(CCPointZero);
    partner->setPosition(-592, kPicture.getMaxY() + getContentMargin(kBlue).height);
    addChild(partner);
}

void RewardEnergyPopup::_buildPicture(int energy) {
    AssetManager* assets = AssetManager::getInstance();
    CCNode* picture = CCNode::create();
    picture->setPosition(kPicture.getMidX(), kPicture.getMidY());
    getContentNode()->addChild(picture);
    if (CCSprite* ground = assets->createSprite("appupdate_bg")) {
        utils::scaleToSize(ground, kPicture.size.width, kPicture.size.height);
        picture->addChild(ground);
    }
    for (const auto& [frame, seconds] : {std::pair("appupdate_shineyellow", 8.0f), std::pair("appupdate_shinewhite", -12.0f)}) {
        CCSprite* shine = assets->createSprite(frame);
        if (!shine) continue;
        shine->setScale(2);
        shine->runAction(CCRepeatForever::create(CCRotateBy::create(std::abs(seconds), seconds > 0 ? 360 : -360)));
        picture->addChild(shine);
    }
    if (CCSprite* bolt = assets->createSprite("appupdate_energy")) {
        bolt->setScale(2);
        picture->addChild(bolt);
    }
    const std::string art = utils::getPvrPath("data/app/ui/popup/appupdate/appupdate_popup");
    if (auto* sparkles = ShineParticleEmitter::create(art, "appupdate_particle", 200, 150, 0.3f, 1)) {
        sparkles->start();
        picture->addChild(sparkles);
    }
    if (Textfield* count = Textfield::create("x" + std::to_string(energy), TextStyle(0, 100), TextStroke::defaultShadow)) {
        count->setAnchorPoint({0, 0.5f});
        count->setPosition(70, -70);
        picture->addChild(count);
    }
    addPictureEdges(this, getContentNode(), kPicture);
}

void RewardEnergyPopup::_buildTexts(int energy) {
    if (Textfield* title = createPopupTitle("VR_ReengagementBonusTitle", {760, 160}, 1.6f)) {
        title->setPosition(150, 410);
        addChild(title);
    }
    TextStyle style(0, 60);
    const std::string text = TextManager::getTextWithArgs("VR_ReengagementBonusDesc", {std::to_string(energy)});
    if (Textfield* message = Textfield::create(text, style, TextStroke(), {1150, 0})) {
        message->setScale(utils::getNodeFitScaleCapped(message, {1150, 170}, 1));
        message->setPositionY(-250);
        addChild(message);
    }
}

// The energy flies to its gauge first.
void RewardEnergyPopup::_onContinue(CCObject*, unsigned) {
    constexpr int kIcons = 20;
    _button->setInteractionBlocked(true);
    const CCPoint start(kPicture.getMidX(), kPicture.getMidY());
    if (!RewardFlight::start(RewardFlight::Kind::Energy, kIcons, this, start, [this] { close(); })) close();
}

}  // namespace vorlane
