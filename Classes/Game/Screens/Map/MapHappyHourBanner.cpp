#include "Screens/Map/MapHappyHourBanner.h"

#include "Font/Textfield.h"
#include "Managers/Rewards/HappyHourManager.h"
#include "Popups/Rewards/HappyHourClock.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCSize kFlagSize(1400, 256);

}  // namespace

MapHappyHourBanner* MapHappyHourBanner::create(const HappyHourInfo& event) { return autoreleased(new MapHappyHourBanner(event)); }

MapHappyHourBanner::MapHappyHourBanner(const HappyHourInfo& event) {
    HappyHourManager::getInstance()->retainArt();
    setCascadeOpacityEnabled(true);
    _buildFlag(event);
    _buildTexts(event);
    _clock = HappyHourClock::create();
    _clock->setPositionY(-55);
    addChild(_clock, 1);
}

MapHappyHourBanner::~MapHappyHourBanner() { HappyHourManager::getInstance()->releaseArt(); }

void MapHappyHourBanner::_buildFlag(const HappyHourInfo& event) {
    const CCPoint iconPlace(kFlagSize.width / 2 - 280, 120);
    if (CCSprite* flag = AssetManager::getInstance()->createSprite("map_happyhour_flag")) {
        flag->setColor(event.getThemeColor());
        utils::scaleToSize(flag, kFlagSize.width, kFlagSize.height);
        addChild(flag, 1);
    }
    if (CCSprite* shine = AssetManager::getInstance()->createSprite("happyhour_shine")) {
        shine->setScale(1.35f);
        shine->setPosition(iconPlace);
        shine->runAction(CCRepeatForever::create(CCRotateBy::create(7.5f, 360)));
        addChild(shine, 1);
    }
    CCNode* icon = event.createIcon();
    icon->setScale(1.18f);
    icon->setPosition(iconPlace + CCPoint(0, event.isFreeEnergy() ? 20 : 0));
    addChild(icon, 1);
}

void MapHappyHourBanner::_buildTexts(const HappyHourInfo& event) {
    TextStyle style(0, 64);
    style.color = {251, 205, 39};
    Textfield* title = Textfield::create(TextManager::toUpperCase(event.getTitle()), style, TextStroke(4.5f, ccBLACK, {0, -2}, 180));
    title->setAnchorPoint({0, 0.5f});
    title->setScale(utils::getNodeFitScaleCapped(title, {820, 9999}, 1.1f));
    title->setPosition(130 - kFlagSize.width / 2, isCJKLanguage() ? 85 : 75);
    addChild(title, 1);
    Textfield* description = Textfield::create(event.getDescription(), TextStyle(0, 32), TextStroke(2.5f, ccBLACK, {0, -1}));
    description->setScale(utils::getNodeFitScaleCapped(description, {1250, 9999}, isCJKLanguage() ? 1.4f : 1.3f));
    description->setPositionY(5);
    addChild(description, 1);
}

bool MapHappyHourBanner::isOver() { return _clock->refresh(); }

}  // namespace vorlane
