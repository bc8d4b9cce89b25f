#include "Popups/Rewards/HappyHourStartedPopup.h"

#include "Effect/ShineParticleEmitter.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Popups/Rewards/HappyHourClock.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

const std::string kArt = "data/app/ui/popup/happyhourstarted/happyhourstarted_popup";
constexpr int kPictureWidth = 880, kPictureHeight = 560;

}  // namespace

HappyHourStartedPopup* HappyHourStartedPopup::create() { return autoreleased(new HappyHourStartedPopup); }

HappyHourStartedPopup::HappyHourStartedPopup() : ComposedPopup(kBlue, 1080, kCloseButton | kTapOutside | kCityThemed) {
    HappyHourManager::getInstance()->retainArt();
}

HappyHourStartedPopup::~HappyHourStartedPopup() { HappyHourManager::getInstance()->releaseArt(); }

void HappyHourStartedPopup::buildContent() {
    const HappyHourInfo* event = HappyHourManager::getInstance()->getRunning();
    addTitle(TextManager::getText("SpecialEventTitle"));
    getTitle()->fitToWidth({kPictureWidth, 9999});
    addIllustration(kPictureWidth, kPictureHeight, 20);
    _buildPicture();
    addDescription(event ? event->getDescription() : "", 1000, 30);
    const std::string okay = TextManager::toUpperCase(TextManager::getText("BtnOkay"));
    addButtons(ControlButton::createColoredWithTitle(okay, kButtonGreen, {480, 150}, this, &HappyHourStartedPopup::onButtonClicked), 0);
    schedule(&HappyHourStartedPopup::_onSecond, 0.25f);
}

// The flag with the name of the happy hour, its sign above in turning light, the clock below.
void HappyHourStartedPopup::_buildPicture() {
    const CCPoint iconPlace(0, 90), flagPlace(0, -95);
    const HappyHourInfo* event = HappyHourManager::getInstance()->getRunning();
    ComposedPopupIllustration* picture = getIllustration();
    if (CCSprite* shine = AssetManager::getInstance()->createSprite("happyhour_shine")) {
        shine->setScale(2.4f);
        shine->runAction(CCRepeatForever::create(CCRotateBy::create(7.5f, 360)));
        picture->addNode(shine, iconPlace, 0, false);
    }
    if (GAFAsset* film = GAFAsset::create(kArt + ".gaf")) picture->addNode(film->createObjectAndRun(true), CCPointZero, 0, false);
    if (CCSprite* flag = AssetManager::getInstance()->createSprite("happyhourstarted_popup_flag")) {
        if (event) flag->setColor(event->getThemeColor());
        picture->addNode(flag, flagPlace, 0, false);
    }
    if (event) {
        CCNode* icon = event->createIcon();
        icon->setScale(2.2f);
        picture->addNode(icon, iconPlace, 0, false);
        const std::string name = TextManager::toUpperCase(event->getTitle());
        Textfield* title = Textfield::create(name, TextStyle(0, 64), TextStroke(4.5f, ccBLACK, {0, -2}, 180));
        title->setScale(utils::getNodeFitScaleCapped(title, {640, 90}, 1.2f));
        picture->addNode(title, flagPlace + CCPoint(0, 8), 0, false);
    }
    if (auto* stars = ShineParticleEmitter::create(utils::getPvrPath(kArt), "happyhourstarted_popup_particle_star", 150, 150, 0.3f, 1)) {
        stars->start();
        picture->addNode(stars, iconPlace, 0, false);
    }
    _clock = HappyHourClock::create();
    picture->addNode(_clock, {0, -219}, 0, false);
}

void HappyHourStartedPopup::_onSecond(float dt) { _clock->refresh(); }

}  // namespace vorlane
