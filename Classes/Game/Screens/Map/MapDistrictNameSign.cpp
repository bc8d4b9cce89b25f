#include "Screens/Map/MapDistrictNameSign.h"

#include "Case/CurrentCity.h"
#include "Case/District.h"
#include "Font/Textfield.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

enum { kFadeIn = 171, kFadeOut = 186 };  // tags
constexpr float kFarZoom = 1.75f;        // the sign is seen below it
const CCSize kBoard(420, 92);
constexpr float kGap = 8;

}  // namespace

MapDistrictNameSign* MapDistrictNameSign::create(int districtId, bool reached) {
    auto* sign = autoreleased(new MapDistrictNameSign(districtId));
    sign->setCascadeOpacityEnabled(true);
    sign->setReached(reached);
    return sign;
}

void MapDistrictNameSign::setReached(bool reached) {
    removeAllChildren();
    const CurrentCity* city = CurrentCity::getInstance();
    const char* frame = reached ? "map_district_green_sign" : "map_district_grey_sign";
    CCScale9Sprite* board = CCScale9Sprite::createWithSpriteFrameName(frame, CCRect(16, 16, 96, 96));
    board->setPosition(kBoard.width / 2, -kBoard.height / 2);
    addChild(board);

    TextStyle style(0, 64);
    if (!reached) style.color = {245, 245, 245};
    const District* district = city->getDistrict(_districtId);
    Textfield* name = Textfield::createWithStyle(district ? district->getName() : "", style);
    CCSprite* icon = CCSprite::createWithSpriteFrameName("map_city_" + std::to_string(city->getCityId()) + "_district_" + std::to_string(_districtId));
    if (icon) icon->setScale(0.65f);
    const float iconWidth = icon ? icon->boundingBox().size.width : 0;
    name->setScale(utils::getNodeFitScaleCapped(name, {kBoard.width - iconWidth - 80, 9999}, 0.75f));
    const float nameWidth = name->boundingBox().size.width, width = nameWidth + iconWidth + kGap;
    board->setPreferredSize({width < 270 ? width + 72 : kBoard.width, kBoard.height});

    // Name and icon stand in the middle of the board as one.
    name->setPosition(kBoard.width / 2 - iconWidth / 2 - kGap / 2, -4 - kBoard.height / 2);
    addChild(name);
    if (!icon) return;
    icon->setPosition(kBoard.width / 2 + nameWidth / 2 + kGap / 2, 4 - kBoard.height / 2);
    addChild(icon);
}

void MapDistrictNameSign::onZoomChanged(float zoom, float duration) {
    const bool shown = zoom < kFarZoom;
    if (duration > 0) {
        _fade(shown, duration);
        return;
    }
    stopActionByTag(kFadeIn);
    stopActionByTag(kFadeOut);
    setOpacity(shown ? 255 : 0);
    setVisible(shown);
}

void MapDistrictNameSign::_fade(bool in, float duration) {
    if (getActionByTag(in ? kFadeIn : kFadeOut) || getOpacity() == (in ? 255 : 0)) return;
    stopActionByTag(in ? kFadeOut : kFadeIn);
    if (in) setVisible(true);
    CCAction* fade = in ? static_cast<CCAction*>(CCFadeTo::create(duration, 255)) : CCSequence::create(CCFadeTo::create(duration, 0), CCHide::create());
    fade->setTag(in ? kFadeIn : kFadeOut);
    runAction(fade);
}

}  // namespace vorlane
