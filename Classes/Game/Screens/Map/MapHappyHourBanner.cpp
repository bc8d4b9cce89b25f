/*
 * Builds the whole banner in its constructor from the event it is given, and keeps no reference to
 * that event. Afterwards only the clock changes, each time the owner asks isOver. The shared art
 * is retained for as long as the banner lives.
 */
#include "Screens/Map/MapHappyHourBanner.h"

#include "Font/Textfield.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Popups/Rewards/HappyHourClock.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCSize kFlagSize(1400, 256);

}  // namespace

MapHappyHourBanner* MapHappyHourBanner::create(const HappyHourInfo& event) { return autoreleased(new MapHappyHourBanner(event)); }

MapHappyHourBanner::MapHappyHourBanner(const HappyHourInfo& event) {
    // Retained before any piece is built and released once in the destructor, so the two calls
    // stay in balance.
    HappyHourManager::getInstance()->retainArt();
    // Lets a fade of the banner reach its pieces as well.
    setCascadeOpacityEnabled(true);
    _buildFlag(event);
    _buildTexts(event);
    _clock = HappyHourClock::create();
    _clock->setPositionY(-55);
    addChild(_clock);
}

MapHappyHourBanner::~MapHappyHourBanner() { HappyHourManager::getInstance()->releaseArt(); }

void MapHappyHourBanner::_buildFlag(const HappyHourInfo& event) {
    // This is (420, 120), right of the middle. The shine and the icon share it, and the shine is
    // added first so that it lies behind.
    const CCPoint iconPlace(kFlagSize.width / 2 - 280, 120);
    CCSprite* flag = addSprite(this, "map_happyhour_flag");
    flag->setColor(event.getThemeColor());
    utils::scaleToSize(flag, kFlagSize.width, kFlagSize.height);
    addShine(this, "happyhour_shine", iconPlace, 7.5f)->setScale(1.35f);
    CCNode* icon = event.createIcon();
    icon->setScale(1.18f);
    icon->setPosition(iconPlace + CCPoint(0, event.isFreeEnergy() ? 20 : 0));
    addChild(icon);
}

void MapHappyHourBanner::_buildTexts(const HappyHourInfo& event) {
    TextStyle style(64, {251, 205, 39});
    // The title starts at 130 - 700 = -570. Held to a width of 820 from its left anchor, it ends
    // at 250 and so stays left of the icon's middle at 420. The height of 9999 is in effect no
    // limit.
    Textfield* title = addLabel(this, TextManager::toUpperCase(event.getTitle()), style, TextStroke(4.5f, ccBLACK, {0, -2}, 180),
                                {130 - kFlagSize.width / 2, isCJKLanguage() ? 85.0f : 75.0f});
    title->setAnchorPoint({0, 0.5f});
    title->fitInto({820, 9999}, 1.1f);
    Textfield* description = addLabel(this, event.getDescription(), TextStyle(32), TextStroke(2.5f, ccBLACK, {0, -1}), {0, 5});
    description->fitInto({1250, 9999}, isCJKLanguage() ? 1.4f : 1.3f);
}

bool MapHappyHourBanner::isOver() { return _clock->refresh(); }

}  // namespace vorlane
