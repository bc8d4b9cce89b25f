/*
 * Puts together a coloured flag with a title and a clock on the left and a pulsing icon on the
 * right. The event is read only while building, and afterwards the banner keeps just its clock.
 * Children are added from back to front, so the order of the building steps is also the order of
 * depth.
 */
#include "Screens/Case/LocationsHappyHourBanner.h"

#include "Effect/pulse.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Popups/Rewards/HappyHourClock.h"
#include "Text/TextManager.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

LocationsHappyHourBanner* LocationsHappyHourBanner::create(const HappyHourInfo& event) { return autoreleased(new LocationsHappyHourBanner(event)); }

LocationsHappyHourBanner::LocationsHappyHourBanner(const HappyHourInfo& event) {
    // Comes before any sprite is made. The destructor balances it with exactly one release.
    HappyHourManager::getInstance()->retainArt();
    setCascadeOpacityEnabled(true);
    _buildFlag(event.getThemeColor());
    _buildIcon(event);
    TextStyle style(32, {251, 205, 39});
    Textfield* title = Textfield::create(TextManager::toUpperCase(event.getTitle()), style, TextStroke(2.5f, ccBLACK, {0, -1}, 180));
    // Only the width of 600 really limits the title, as 9999 is out of reach for its height.
    title->fitInto({600, 9999}, 1.6f);
    title->setPosition(-140, 28);
    addChild(title);
    _clock = HappyHourClock::create();
    _clock->setScale(0.775f);
    _clock->setPosition(-140, -26);
    addChild(_clock);
}

LocationsHappyHourBanner::~LocationsHappyHourBanner() { HappyHourManager::getInstance()->releaseArt(); }

// Its ends are folded back.
void LocationsHappyHourBanner::_buildFlag(const ccColor3B& color) {
    CCSprite* flag = createSprite("happyhour_location_flag");
    flag->setColor(color);
    flag->setScale(2);
    // Measured after scaling, so it is the size on the banner: a picture 400 wide gives 800, and
    // the corners go to -400 and 400.
    const CCSize size = flag->boundingBox().size;
    for (const bool isRight : {false, true}) {
        CCSprite* corner = addSprite(this, "happyhour_location_flag_corner", {isRight ? size.width / 2 : -size.width / 2, -size.height / 2 - 10});
        corner->setAnchorPoint({0.5f, 0});
        corner->setFlipX(isRight);
        corner->setColor(color);
    }
    // Added after the corners so that it covers their inner parts.
    addChild(flag);
}

void LocationsHappyHourBanner::_buildIcon(const HappyHourInfo& event) {
    const CCPoint place(250, 14);
    addShine(this, "happyhour_shine", place, 7.5f)->setScale(1.35f);
    CCNode* icon = event.createIcon();
    icon->setPosition(place);
    icon->setScale(1.12f);
    addChild(icon);
    pulseForeverWithDelay(icon, 1, 1.15f, 0.25f, 0.25f, 0.8f);
}

// The banner has no timer of its own, so its owner has to keep asking.
bool LocationsHappyHourBanner::isOver() { return _clock->refresh(); }

}  // namespace vorlane
