/*
 * Runs two independent loops from update: bells after a fixed number of updates, and a scene with
 * a rabbit or eggs after a random pause. When the pause is over, _untilScene stays at or below
 * zero and blocks further scenes while the guests move. The last action of a scene calls
 * _endScene, which removes the guests and draws the next pause. Rabbit and eggs take turns, so
 * just one scene is on at a time, while bells may appear during it.
 */
#include "Screens/Map/MapEventEaster.h"

#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kEggStep = 224;

bool drawSide() { return utils::randomInt(0, 1) == 0; }
float drawPause() { return utils::randomFloat(1, 3); }

void swing(CCNode* node, float angle) {
    // The turns add up to zero, so the node is back where it began after 1.5 s and doesn't drift
    // as this repeats.
    const auto turn = [](float by) { return CCEaseSineInOut::create(CCRotateBy::create(0.5f, by)); };
    node->runAction(CCRepeatForever::create(CCSequence::create(turn(angle), turn(-2 * angle), turn(angle))));
}

// An egg that stays a while and rocks in the middle of it.
CCAction* createRocking() {
    std::vector<CCAction*> steps = {CCDelayTime::create(utils::randomFloat(0.5f, 1))};
    // Eight turns of 0.075 s take 0.6 s and add up to zero, so the egg leaves as upright as it
    // came.
    for (const float angle : {20, -20, 20, -20, 20, -20, 5, -5}) steps.push_back(CCEaseSineInOut::create(CCRotateBy::create(0.075f, angle)));
    steps.push_back(CCDelayTime::create(utils::randomFloat(0.5f, 1)));
    return CCSequence::create(steps);
}

}  // namespace

MapEventEaster::MapEventEaster() : _untilScene(drawPause()) {}

void MapEventEaster::update(float dt) {
    constexpr int kInterval = 120;
    // Counts calls and not seconds: 120 updates are two seconds at 60 frames per second.
    if (--_untilBells <= 0) {
        _addBells();
        _untilBells = kInterval;
    }
    // A scene is still running; _endScene sets the next pause.
    if (_untilScene <= 0) return;
    _untilScene -= dt;
    if (_untilScene > 0) return;
    _areEggsNext ? _showEggs() : _showRabbit();
    _areEggsNext = !_areEggsNext;
}

// On a ribbon; every second time with a greeting, near the middle.
void MapEventEaster::_addBells() {
    const CCSize window = getWindowSize();
    const CCPoint middle(window.width / 2, window.height / 2);
    const CCPoint place = _hasGreeting ? middle + CCPoint(utils::randomFloat(-600, 600), utils::randomFloat(-400, 400))
                                       : CCPoint(utils::randomFloat(0, window.width), utils::randomFloat(0, window.height) - 80);
    CCNodeRGBA* bells = addGroup(this, place);
    // Bells without a greeting are smaller and may appear anywhere, even partly outside the
    // window.
    if (!_hasGreeting) bells->setScale(utils::randomFloat(0.5f, 0.7f));
    for (const float side : {-1.0f, 1.0f}) {
        CCSprite* bell = addSprite(bells, "event_easter_bell", {side * 60, -20});
        // The anchor near the upper end makes the bell swing from there.
        bell->setAnchorPoint({0.47685185f, 0.875f});
        // The bells hang apart, and swing turns them from this angle: the left one from 20 to 40,
        // to 0 and back to 20.
        bell->setRotation(side * -20);
        swing(bell, 20);
    }
    swing(addSprite(bells, "event_easter_ribbon"), 5);
    if (_hasGreeting) addSprite(bells, "event_easter_txt", {0, -260});
    bells->setOpacity(0);
    // A group lives 3.8 to 4.8 s, longer than 120 updates at 60 frames per second, so several can
    // be seen at once.
    bells->runAction(CCSequence::create(CCFadeTo::create(0.4f, 220), CCDelayTime::create(utils::randomFloat(3, 4)), CCFadeTo::create(0.4f, 0),
                                        CCRemoveSelf::create()));
    _hasGreeting = !_hasGreeting;
}

// --- guests

// Upside down at the top, on its side at the right, just out of sight.
CCSprite* MapEventEaster::_addGuest(const std::string& frame, float scale, const Guest& guest) {
    const CCSize window = getWindowSize();
    CCSprite* sprite = addSprite(this, frame, CCPointZero, 10);
    sprite->setScale(scale);
    sprite->setRotation(guest.fromTop ? 180 : 270);
    sprite->setFlipX(drawSide());
    // Rotated by 270 degrees, the sprite has its height across the right edge, so the height
    // counts in both cases. With a height of 200 and a scale of 2 its middle is 220 outside.
    const float hidden = sprite->getContentSize().height * scale / 2 + 20;
    sprite->setPosition(guest.fromTop ? CCPoint(guest.place, window.height + hidden) : CCPoint(window.width + hidden, guest.place));
    _guests.push_back(sprite);
    return sprite;
}

void MapEventEaster::_showRabbit() {
    const CCSize window = getWindowSize();
    const Guest rabbit = drawSide() ? Guest{true, window.width / 2 + utils::randomFloat(-400, 400), 525}
                                    : Guest{false, window.height / 2 + utils::randomFloat(-200, 200), 330};
    // Guests move straight in from their edge, and the same way negated takes them back out of
    // sight.
    const CCPoint way = rabbit.fromTop ? CCPoint(0, -rabbit.way) : CCPoint(-rabbit.way, 0);
    _addGuest("event_easter_rabbit", 1.5f, rabbit)
        ->runAction(CCSequence::create(CCEaseSineOut::create(CCMoveBy::create(0.5f, way)), CCDelayTime::create(utils::randomFloat(2, 3)),
                                       CCEaseSineIn::create(CCMoveBy::create(0.25f, -way)), CCCallFunc::create(this, &MapEventEaster::_endScene)));
}

// One egg, one that rocks, a line of them along an edge, or around the corner.
void MapEventEaster::_showEggs() {
    enum { kOne, kRocking, kLine, kCorner };
    const int scene = utils::randomInt(kOne, kCorner);
    const float stay = scene == kOne ? utils::randomFloat(2, 3) : utils::randomFloat(0.3f, 0.38f);
    const std::vector<Guest> eggs = _placeEggs(scene);
    // Eggs start 0.3 s apart and are out for about 0.9 s each, so roughly three of a line are seen
    // at once, like a wave.
    float delay = 0;
    for (const Guest& egg : eggs) {
        const CCPoint way = egg.fromTop ? CCPoint(0, -egg.way) : CCPoint(-egg.way, 0);
        std::vector<CCAction*> steps = {CCDelayTime::create(delay), CCEaseSineOut::create(CCMoveBy::create(0.4f, way)),
                                        scene == kRocking ? createRocking() : CCDelayTime::create(stay),
                                        CCEaseSineIn::create(CCMoveBy::create(0.175f, -way))};
        // The last egg starts last and takes as long as the others, so they are all hidden again
        // when it ends the scene.
        if (&egg == &eggs.back()) steps.push_back(CCCallFunc::create(this, &MapEventEaster::_endScene));
        _addGuest("event_easter_egg" + std::to_string(utils::randomInt(1, 4)), 2, egg)->runAction(CCSequence::create(steps));
        delay += 0.3f;
    }
}

std::vector<MapEventEaster::Guest> MapEventEaster::_placeEggs(int scene) const {
    constexpr float kWayRight = 190, kWayTop = 300;
    const CCSize window = getWindowSize();
    const bool fromTop = drawSide(), backwards = drawSide();
    const int down = static_cast<int>(window.height / kEggStep), across = static_cast<int>(window.width / kEggStep);
    // The numbers are those of the enum in _showEggs: below 2 is a single egg, 2 is the line, 3
    // the corner. They have to change together.
    if (scene < 2) {
        return fromTop ? std::vector<Guest>{{true, window.width / 2 + utils::randomFloat(-400, 400), utils::randomFloat(260, 300)}}
                       : std::vector<Guest>{{false, window.height / 2 + utils::randomFloat(-200, 200), utils::randomFloat(160, 190)}};
    }
    std::vector<Guest> eggs;
    const float length = fromTop ? window.width : window.height;
    // Includes both ends: a width of 1920 gives 8 whole steps and so 9 eggs, from 0 to 1792, or
    // from 1920 down to 128 when backwards.
    for (int i = 0; i <= (fromTop ? across : down); ++i) {
        const float place = kEggStep * static_cast<float>(i);
        eggs.push_back({fromTop, scene == 2 && backwards ? length - place : place, fromTop ? kWayTop : kWayRight});
    }
    if (scene == 2) return eggs;
    // The line before ended near the upper right corner, as backwards is ignored for this scene.
    // From there the eggs go on down the right edge, or to the left along the top.
    for (int i = 1; i <= (fromTop ? down : across); ++i) {
        const float place = kEggStep * static_cast<float>(i);
        if (fromTop) eggs.push_back({false, window.height - 182 - place, kWayRight});
        else eggs.push_back({true, window.width - 70 - place, kWayTop});
    }
    return eggs;
}

void MapEventEaster::_endScene() {
    // This is called from an action of one of the guests, so they are removed by an action of
    // their own and not in the middle of that one.
    for (CCNode* guest : _guests) guest->runAction(CCRemoveSelf::create());
    _guests.clear();
    _untilScene = drawPause();
}

}  // namespace vorlane
