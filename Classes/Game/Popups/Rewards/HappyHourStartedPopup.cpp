/*
 * Builds the popup for the running happy hour and keeps its clock going. buildContent() stacks
 * title, picture, description and button, and _buildPicture() creates the clock that the scheduled
 * _onSecond() refreshes. Both ask the manager for the running event and cope with there being
 * none.
 */
#include "Popups/Rewards/HappyHourStartedPopup.h"

#include "Managers/Rewards/HappyHourManager.h"
#include "Popups/Rewards/HappyHourClock.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

const std::string kArt = "data/app/ui/popup/happyhourstarted/happyhourstarted_popup";
constexpr int kPictureWidth = 880, kPictureHeight = 560;
constexpr CCPoint kClockPlace{0, -219};

}  // namespace

HappyHourStartedPopup* HappyHourStartedPopup::create() { return autoreleased(new HappyHourStartedPopup); }

HappyHourStartedPopup::HappyHourStartedPopup() : ComposedPopup(kBlue, 1080, kCloseButton | kTapOutside | kCityThemed) {
    // Keeps the art for the popup's whole life, paired with the release in the destructor. The
    // clock on the picture holds and releases it separately.
    HappyHourManager::getInstance()->retainArt();
}

HappyHourStartedPopup::~HappyHourStartedPopup() { HappyHourManager::getInstance()->releaseArt(); }

void HappyHourStartedPopup::buildContent() {
    const HappyHourInfo* event = HappyHourManager::getInstance()->getRunning();
    addTitle(TextManager::getText("SpecialEventTitle"));
    getTitle()->fitToWidth({kPictureWidth, 9999});
    addIllustration(kPictureWidth, kPictureHeight, 20);
    _buildPicture();
    // The happy hour may be over by the time the content is built, and then the description stays
    // empty.
    addDescription(event ? event->getDescription() : "", 1000, 30);
    const std::string okay = TextManager::toUpperCase(TextManager::getText("BtnOkay"));
    addButtons(ControlButton::createColoredWithTitle(okay, kButtonGreen, {480, 150}, this, &HappyHourStartedPopup::onButtonClicked), 0);
    // Scheduled after _buildPicture(), because _onSecond() uses _clock without a check. Four calls
    // a second keep the display close to the real time, and the clock makes a new label only when
    // the second has changed.
    schedule(&HappyHourStartedPopup::_onSecond, 0.25f);
}

// The flag with the name of the happy hour is the counter of who has ordered already. Its sign lies on a dial above, the time left below.
void HappyHourStartedPopup::_buildPicture() {
    const CCPoint iconPlace(0, 90), flagPlace(0, -95);
    const HappyHourInfo* event = HappyHourManager::getInstance()->getRunning();
    getIllustration()->setPicture(createCelebration("popup_grey_background"), true);
    CCNode* picture = getIllustration()->getFront();
    addShine(picture, "happyhour_shine", iconPlace, 7.5f)->setScale(2.4f);
    if (GAFAsset* film = GAFAsset::create(kArt + ".gaf")) picture->addChild(film->createObjectAndRun(true));
    addSprite(picture, "happyhourstarted_popup_dial", iconPlace);
    addSprite(picture, "happyhourstarted_popup_owl", {-236, 62});
    addSprite(picture, "happyhourstarted_popup_cat", {236, 62});
    CCSprite* flag = addSprite(picture, "happyhourstarted_popup_flag", flagPlace);
    // Without a running event the flag keeps its own colour, and the icon and the name are left
    // out.
    if (event) {
        flag->setColor(event->getThemeColor());
        CCNode* icon = event->createIcon();
        icon->setScale(2.2f);
        icon->setPosition(iconPlace);
        picture->addChild(icon);
        addLabel(picture, TextManager::toUpperCase(event->getTitle()), TextStyle(76), TextStroke(4.5f, ccBLACK, {0, -2}, 180),
                 flagPlace + CCPoint(0, 8), {640, 90});
    }
    addSparkles(picture, kArt, "happyhourstarted_popup_particle_star", iconPlace, 150, 150);
    addPanel(picture, "happyhourstarted_popup_plate", {480, 68}, kClockPlace);
    picture->addChild(_clock = HappyHourClock::create());
    _clock->setPosition(kClockPlace);
}

// The result of refresh() isn't used, so the end of the happy hour doesn't close the popup from
// here.
void HappyHourStartedPopup::_onSecond(float dt) { _clock->refresh(); }

}  // namespace vorlane
