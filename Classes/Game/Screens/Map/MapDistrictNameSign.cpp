/*
 * Rebuilds the whole sign whenever its state is set, fits the name into the room that the icon
 * leaves and centres both on the board, and hands fadeForZoom whether the zoom is below kNearZoom.
 */
#include "Screens/Map/MapDistrictNameSign.h"

#include "Case/CurrentCity.h"
#include "Case/District.h"
#include "Font/Textfield.h"
#include "Screens/Map/zoomFade.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

const CCSize kBoard(420, 92);
constexpr float kGap = 8;

}  // namespace

MapDistrictNameSign* MapDistrictNameSign::create(int districtId, bool reached) {
    auto* sign = autoreleased(new MapDistrictNameSign(districtId));
    // Lets a fade of the sign reach the board, the icon and the name.
    sign->setCascadeOpacityEnabled(true);
    sign->setReached(reached);
    return sign;
}

void MapDistrictNameSign::setReached(bool reached) {
    // Whatever an earlier call built goes first, so the method can be called again at any time.
    removeAllChildren();
    const CurrentCity* city = CurrentCity::getInstance();
    const CCPoint middle(kBoard.width / 2, -kBoard.height / 2);
    CCScale9Sprite* board = addPanel(this, reached ? "map_district_green_sign" : "map_district_grey_sign", kBoard, middle, {16, 16, 96, 96});

    CCSprite* icon = addSprite(this, "map_city_" + std::to_string(city->getCityId()) + "_district_" + std::to_string(_districtId));
    icon->setScale(0.65f);
    const float iconWidth = icon->boundingBox().size.width;
    TextStyle style(64);
    if (!reached) style.color = {245, 245, 245};
    const District* district = city->getDistrict(_districtId);
    Textfield* name = addLabel(this, district ? district->getName() : "", style, TextStroke::none, CCPointZero);
    // An icon 100 wide leaves 240 of the board's 420 for the name.
    name->fitInto({kBoard.width - iconWidth - 80, 9999}, 0.75f);
    const float nameWidth = name->boundingBox().size.width, width = nameWidth + iconWidth + kGap;
    // Short names get a narrower board: 120 for the name, 100 for the icon and the gap make 228,
    // so the board becomes 300 wide.
    if (width < 270) board->setPreferredSize({width + 72, kBoard.height});

    // Name and icon stand in the middle of the board as one.
    name->setPosition(middle - CCPoint((iconWidth + kGap) / 2, 4));
    // For that same name and icon, the name moves 54 to the left and the icon 64 to the right,
    // with the gap of 8 between them.
    icon->setPosition(middle + CCPoint((nameWidth + kGap) / 2, 4));
}

void MapDistrictNameSign::onZoomChanged(float zoom, float duration) { fadeForZoom(this, zoom < kNearZoom, duration); }

}  // namespace vorlane
