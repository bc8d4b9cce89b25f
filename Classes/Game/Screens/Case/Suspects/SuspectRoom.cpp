#include "Screens/Case/Suspects/SuspectRoom.h"

#include <algorithm>

#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kUnit = 2, kUnitsPerFoot = 125;
constexpr float kWallFeet = 1.6f;
constexpr float kWindowPlace = 120, kWindowWidth = 460;  // points, as long as everybody is seen: right of the marks
constexpr float kSmallestWindow = 0.75f;
constexpr float kRoomBesideProfile = 2300;  // width of the game's window
constexpr float kDoorPlace = 344, kSignRoom = 256;

}  // namespace

SuspectRoom* SuspectRoom::create(bool isNight, float firstHead, float lastHead) {
    auto* room = autoreleased(new SuspectRoom);
    room->_build(isNight, firstHead, lastHead);
    return room;
}

// A long row leaves room for a smaller window, or for none, and the door moves outwards: the marks are free, and the wall beside each head.
void SuspectRoom::_build(bool isNight, float firstHead, float lastHead) {
    CCSprite* wall = addSprite(this, std::string("casescreen_panel_suspect_bg") + (isNight ? "_charge" : ""), CCPointZero, kWallZ);
    wall->setAnchorPoint(CCPointZero);
    _parts.push_back({wall, Side::Both, 0, kWallFeet});

    const std::string time = isNight ? "_night" : "";
    const float roomAtDoor = getWindowSize().width - lastHead, door = std::min(kDoorPlace, roomAtDoor);
    const float window = std::min(1.0f, (firstHead - kWindowPlace) / kWindowWidth);
    if (window >= kSmallestWindow) {
        CCSprite* fitting = _addFitting("lineup_window" + time, Side::Left, kWindowPlace, 3.92f, window);
        if (getWindowSize().width < kRoomBesideProfile) _farOnes.push_back(fitting);  // else its sill would look out behind the profile
    }
    _addFitting("lineup_door" + time, Side::Right, door, kWallFeet);
    if (roomAtDoor >= door + kSignRoom) _farOnes.push_back(_addFitting("lineup_sign", Side::Right, door + kSignRoom, 5.08f));
}

CCSprite* SuspectRoom::_addFitting(const std::string& picture, Side side, float distance, float feet, float size) {
    CCSprite* sprite = createCityPicture(picture);
    sprite->setAnchorPoint(CCPointZero);
    addChild(sprite, kFittingZ);
    _parts.push_back({sprite, side, distance, feet, size});
    return sprite;
}

void SuspectRoom::show(float twoFeetY, float pointsPerFoot, float duration) {
    const float scale = pointsPerFoot / kUnitsPerFoot, closeness = scale / kUnit, width = getWindowSize().width;
    for (const Part& part : _parts) {
        const float x = part.side == Side::Right ? width - part.distance * closeness : part.distance * closeness;
        const CCPoint place(x, twoFeetY + (part.feet - 2) * pointsPerFoot);
        const float scaleY = part.size * scale, scaleX = part.side == Side::Both ? width / part.sprite->getContentSize().width : scaleY;
        part.sprite->stopAllActions();
        if (duration > 0) {
            part.sprite->runAction(CCEaseSineOut::create(CCMoveTo::create(duration, place)));
            part.sprite->runAction(CCEaseSineOut::create(CCScaleTo::create(duration, scaleX, scaleY)));
        } else {
            part.sprite->setPosition(place);
            part.sprite->setScale(scaleX, scaleY);
        }
    }
    if (_farthest == 0) _farthest = pointsPerFoot;
    for (CCSprite* fitting : _farOnes) fitting->runAction(CCFadeTo::create(duration / 2, pointsPerFoot > _farthest ? 0 : 255));
}

}  // namespace vorlane
