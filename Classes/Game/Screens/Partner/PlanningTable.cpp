#include "Screens/Partner/PlanningTable.h"

#include <algorithm>

#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kScale = 2;                    // of the pictures, as they are drawn
constexpr float kMapY = -466, kThiefY = -802;  // of the map's middle, and of the thief's feet

}  // namespace

PlanningTable* PlanningTable::create(float width) { return autoreleased(new PlanningTable(width)); }

PlanningTable::PlanningTable(float width) {
    constexpr float kFace = 130;  // of the thief: a narrow window shows at least that
    CCSprite* wood = _addPicture("way_table", CCPointZero);
    wood->setAnchorPoint({0.5f, 1});
    utils::scaleToWidth(wood, width, false);
    const float mapEnd = _addPicture("way_map", {0, kMapY})->boundingBox().size.width / 2, room = width / 2 - mapEnd;
    _addLight(-mapEnd - room / 2, room);
    _addThief(std::min(mapEnd + room / 2, width / 2 - kFace));
}

CCSprite* PlanningTable::_addPicture(const std::string& name, const CCPoint& place) {
    CCSprite* picture = createCityPicture(name);
    picture->setScale(kScale);
    picture->setPosition(place);
    addChild(picture);
    return picture;
}

// Where there is no room, only its shine reaches the table.
void PlanningTable::_addLight(float x, float room) {
    CCSprite* shine = addSprite(this, "partner_light", {x, kMapY});
    shine->setScale(9);
    shine->setColor({255, 206, 120});
    shine->setOpacity(90);
    CCSprite* light = _addPicture("way_light", {x, kMapY});
    light->setVisible(light->boundingBox().size.width < room);
}

// Who chews, and hopes that nobody looks.
void PlanningTable::_addThief(float x) {
    constexpr float kBite = 0.14f, kPause = 1.8f;
    CCSprite* thief = _addPicture("way_thief", {x, kThiefY});
    thief->setAnchorPoint({0.5f, 0});
    const auto bite = [] { return CCSequence::create(CCScaleTo::create(kBite, kScale, kScale * 0.98f), CCScaleTo::create(kBite, kScale)); };
    thief->runAction(CCRepeatForever::create(CCSequence::create(bite(), bite(), bite(), CCDelayTime::create(kPause))));
}

}  // namespace vorlane
