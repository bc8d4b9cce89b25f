/*
 * Picks the kind of path for a city and implements the dotted one. The ways are turned into groups
 * of dots at creation, hidden until showUpTo uncovers them. _ways and _dots share their indexes,
 * and case n is at index n - 1. drive sends a car along the corners of the same way, apart from
 * what is shown.
 */
#include "Screens/Map/MapPath.h"

#include <algorithm>
#include <cmath>

#include "Case/CurrentCity.h"
#include "Screens/Map/MapPathFilm.h"
#include "Screens/Map/MapPoints.h"
#include "Util/FileUtils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

constexpr int kFirstCityWithDots = 8;
constexpr float kSpacing = 25, kDotTime = 0.1f;
constexpr float kCarSpeed = 100, kCarFadeTime = 0.2f;

// Walks the legs and takes off the length of each one passed. On a way (0,0), (100,0), (100,50) a
// distance of 120 leaves 20 for the second leg, which gives (100,20). The test length > 0 keeps
// doubled points from a division by zero. A distance past the end gives the last point, so the way
// must not be empty.
CCPoint getPointAt(const MapPathDots::Way& way, float distance) {
    for (size_t i = 1; i < way.size(); ++i) {
        const float length = way[i - 1].getDistance(way[i]);
        if (distance <= length && length > 0) return way[i - 1] + (way[i] - way[i - 1]) * (distance / length);
        distance -= length;
    }
    return way.back();
}

// The team in a bubble, whose tip points at the way: a film of the city, or its car.
CCNode* createCar() {
    constexpr CCPoint kMiddle{0, 85};
    CCNodeRGBA* car = CCNodeRGBA::create();
    car->setCascadeOpacityEnabled(true);
    addSprite(car, "map_path_car_bg", kMiddle);
    const std::string city = CurrentCity::getInstance()->getCityFolder();
    const std::string path = FileUtils::resolveContentPath(city + "/common/ui/" + city + "_car_to_pin.gaf");
    if (GAFAsset* film = path.empty() ? nullptr : GAFAsset::create(path)) {
        // The mask cuts the film to the shape of the bubble. The border is added last, after
        // either picture, to cover its edge.
        CCSprite* mask = createSprite("map_path_car_mask");
        mask->setPosition(kMiddle);
        CCClippingNode* inside = CCClippingNode::create(mask);
        inside->setAlphaThreshold(0.05f);
        GAFAnimatedObject* drive = film->createObjectAndRun(true);
        drive->setPosition(kMiddle.x - 65, kMiddle.y + 85);
        inside->addChild(drive);
        car->addChild(inside);
    } else {
        addSprite(car, "map_path_car", kMiddle + CCPoint(0, 16));
    }
    addSprite(car, "map_path_car_border", kMiddle);
    return car;
}

}  // namespace

MapPath* MapPath::create(int cityId, const MapPoints& points) {
    if (cityId < kFirstCityWithDots) return MapPathFilm::create(cityId, points);
    return MapPathDots::create(points.getWays());
}

MapPathDots::Way MapPathDots::placeDots(const Way& way, float spacing) {
    float length = 0;
    for (size_t i = 1; i < way.size(); ++i) length += way[i - 1].getDistance(way[i]);
    // For a spacing of 25, a length of 110 gives ceil(3.9) = 4 steps of 27.5 and three dots, and
    // 120 gives ceil(4.3) = 5 steps of 24 and four dots. Up to 37.5 there is one step and no dot.
    // An empty way also ends here with no dots, before getPointAt could read its end.
    const int steps = std::max(1, static_cast<int>(std::ceil(length / spacing - 0.5f)));  // half a step too much is spread over the others
    Way dots;
    for (int i = 1; i < steps; ++i) dots.push_back(getPointAt(way, length * i / steps));
    return dots;
}

MapPathDots* MapPathDots::create(const std::vector<Way>& ways) {
    auto* path = autoreleased(new MapPathDots);
    path->_ways = ways;
    for (const Way& way : ways) {
        CCNode* dots = addGroup(path);
        for (const CCPoint& place : placeDots(way, kSpacing)) addSprite(dots, "map_path_dot", place);
        dots->setVisible(false);
        path->_dots.push_back(dots);
    }
    return path;
}

// The first call that shows something does so at once, as the player had come this far before.
// Later ones animate the newest way alone: after 3, a call with 5 uncovers ways 4 and 5, and 5
// comes dot by dot. A smaller number hides nothing, and one too large is cut to the ways there
// are.
void MapPathDots::showUpTo(int caseNumber) {
    const int count = std::min(caseNumber, static_cast<int>(_dots.size()));
    for (int i = _shown; i < count; ++i) _dots[static_cast<size_t>(i)]->setVisible(true);
    if (_shown > 0 && count > _shown) _showOneByOne(_dots[static_cast<size_t>(count - 1)]);
    _shown = std::max(_shown, count);
}

void MapPathDots::_showOneByOne(CCNode* dots) {
    float delay = 0;
    for (auto* dot : dots->getChildren()->as<CCSprite>()) {
        // Made clear at once, since the group is visible already. Each dot starts when the one
        // before has finished, so ten dots take one second.
        dot->setOpacity(0);
        dot->runAction(CCSequence::create(CCDelayTime::create(delay), CCFadeIn::create(kDotTime)));
        delay += kDotTime;
    }
}

bool MapPathDots::drive(int caseNumber, CCObject* target, CCSelector arrived) {
    // On false nothing has been started and the target will not be called, so the caller has to go
    // on by itself.
    if (caseNumber < 1 || caseNumber > static_cast<int>(_ways.size())) return false;
    const Way& way = _ways[static_cast<size_t>(caseNumber - 1)];
    CCNode* car = createCar();
    car->setPosition(way.front());
    car->setScale(0);
    addChild(car);
    std::vector<CCAction*> steps = {CCEaseBackOut::create(CCScaleTo::create(kCarFadeTime, 1))};
    // The time follows the length of each leg, which keeps the speed even: 250 takes 2.5 seconds.
    for (size_t i = 1; i < way.size(); ++i) steps.push_back(CCMoveTo::create(way[i - 1].getDistance(way[i]) / kCarSpeed, way[i]));
    steps.push_back(CCEaseBackIn::create(CCScaleTo::create(kCarFadeTime, 0)));
    // The target is called before the car removes itself, as removal stops the car's actions and
    // with them the rest of this sequence.
    steps.push_back(CCCallFunc::create(target, arrived));
    steps.push_back(CCRemoveSelf::create());
    car->runAction(CCSequence::create(steps));
    return true;
}

}  // namespace vorlane
