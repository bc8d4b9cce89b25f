/*
 * Puts hearts and angels on the map from two separate countdowns in update. Small ones come at a
 * fixed interval and remove themselves once they have faded out. A large heart is launched when
 * its own countdown runs out, and the end of its flight starts the next countdown, so two large
 * ones never fly at once. Both kinds alternate by a flag that is flipped after each launch.
 */
#include "Screens/Map/MapEventValentine.h"

#include "Case/CurrentCity.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// Of people who look out of the hearts, by city.
const std::vector<int> kPortraits[] = {{}, {882, 883, 884, 885, 888, 890}, {2881, 2882, 2883, 2884, 2885, 2886, 2887, 2888}};

// To one side and back, for ever.
CCAction* createSway(float least, float most, float shortest, float longest) {
    // The three legs add up to nothing (way - 2 * way + way), so the repeated sway does not drift.
    // The lengths and times are drawn once here and are the same in each repeat. It moves along x
    // alone and is meant to add to a rise along y on the same node.
    const float way = utils::randomFloat(least, most);
    const auto move = [=](float x) { return CCEaseSineInOut::create(CCMoveBy::create(utils::randomFloat(shortest, longest), {x, 0})); };
    return CCRepeatForever::create(CCSequence::create(move(way), move(-2 * way), move(way)));
}

float drawPause() { return utils::randomFloat(2, 5); }

}  // namespace

MapEventValentine::MapEventValentine() : _untilHeart(drawPause()) {}

// The first countdown falls by one per call, whatever dt is, the second by dt. As _untilSmallOne
// starts at 0, the first call adds a small one at once, and then every fifth call does.
void MapEventValentine::update(float dt) {
    constexpr int kInterval = 5;
    if (--_untilSmallOne <= 0) {
        _addSmallOne();
        _untilSmallOne = kInterval;
    }
    // At or below zero means that a large heart is in flight. Without this return each call would
    // launch another.
    if (_untilHeart <= 0) return;
    _untilHeart -= dt;
    if (_untilHeart <= 0) _launchHeart();
}

void MapEventValentine::_addSmallOne() {
    const CCSize window = getWindowSize();
    const CCPoint place(utils::randomFloat(0, window.width), utils::randomFloat(0, window.height) - 80);
    CCSprite* small = addSprite(this, _isAngelNext ? "event_valentine_small_angel" : "event_valentine_small_heart", place);
    const float time = utils::randomFloat(5, 8);
    if (_isAngelNext) {
        small->setScale(utils::randomFloat(0.3f, 0.65f));
        small->runAction(CCRotateBy::create(time, utils::randomFloat(20, 45)));
        small->runAction(CCMoveBy::create(time, {0, utils::randomFloat(300, 600)}));
    } else {
        small->setScale(utils::randomFloat(0.45f, 0.8f));
        small->runAction(createSway(20, 40, 1, 2));
        small->runAction(CCMoveBy::create(time, {0, utils::randomFloat(800, 1300)}));
    }
    // An angel is gone after at most 0.6 + 1.5 + 2 = 4.1 seconds, before its shortest move of 5
    // ends. The sway of a heart has no end of its own and stops when CCRemoveSelf takes the node
    // away.
    small->setOpacity(0);
    small->runAction(CCSequence::create(CCEaseSineIn::create(CCFadeIn::create(utils::randomFloat(0.2f, 0.6f))),
                                        CCDelayTime::create(_isAngelNext ? utils::randomFloat(0.5f, 1.5f) : utils::randomFloat(1, 3)),
                                        CCEaseSineOut::create(CCFadeOut::create(utils::randomFloat(0.8f, 2))), CCRemoveSelf::create()));
    _isAngelNext = !_isAngelNext;
}

void MapEventValentine::_launchHeart() {
    const CCSize window = getWindowSize();
    CCNode* heart = addGroup(this, {window.width / 2 + utils::randomFloat(-300, 300), -200});
    heart->setScale(utils::randomFloat(1.2f, 1.4f));
    // The order of adding is the order of drawing: the greeting or portrait lies between the back
    // and the front of the heart.
    addSprite(heart, "event_valentine_heart_bg");
    if (_isGreetingNext) addSprite(heart, "event_valentine_text", {0, 2})->setOpacity(200);
    else _addPortrait(heart);
    addSprite(heart, "event_valentine_heart_fg");
    heart->runAction(createSway(40, 120, 1.5f, 2.5f));
    // From 200 below the window to 200 above it. The new pause is set before CCRemoveSelf, because
    // removal stops the node's actions. If that step were lost, _untilHeart would stay at or below
    // zero and no large heart would come again.
    heart->runAction(CCSequence::create(CCMoveBy::create(utils::randomFloat(7, 10), {0, window.height + 400}),
                                        CCCallFunc::create([this](CCNode*) { _untilHeart = drawPause(); }), CCRemoveSelf::create()));
    _isGreetingNext = !_isGreetingNext;
}

void MapEventValentine::_addPortrait(CCNode* heart) const {
    const int city = CurrentCity::getInstance()->getCityId();
    // Entry 0 is empty and has nobody to draw, so cities start at 1. On this return, or when a
    // picture is missing, the heart flies with its back and front alone.
    if (city < 1 || city >= static_cast<int>(std::size(kPortraits))) return;
    const int person = kPortraits[city][static_cast<size_t>(utils::randomInt(0, static_cast<int>(kPortraits[city].size()) - 1))];
    const std::string file = FileUtils::resolveContentPath(utils::resolveResourcePath("common:avatar_" + std::to_string(person), ".webp"));
    CCSprite *portrait = file.empty() ? nullptr : CCSprite::create(file), *mask = createSprite("event_valentine_heart_mask");
    if (!portrait || !mask) return;
    mask->setScale(0.98f);
    CCClippingNode* inside = CCClippingNode::create(mask);
    inside->setAlphaThreshold(0.05f);
    heart->addChild(inside);
    portrait->setScale(0.85f);
    portrait->setOpacity(200);
    portrait->setPositionY(26);
    inside->addChild(portrait);
}

}  // namespace vorlane
