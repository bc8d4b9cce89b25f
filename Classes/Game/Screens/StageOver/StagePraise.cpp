/*
 * Shows the partner of the current city with a speech bubble at the left of the window. create
 * builds the picture first and then the bubble, which takes its place from it. Then enter, lower
 * and leave move the whole node, while the picture and the bubble fade on their own; after leave
 * the node removes itself.
 */
#include "Screens/StageOver/StagePraise.h"

#include "Font/Textfield.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCColorActions.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCInstantActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr float kMoveTime = 0.3f;
constexpr CCSize kBubble{500, 150};

// Where a city's picture ends to the right of the window's middle, and where its bubble stands from the picture's middle and top.
struct CityPicture {
    int city;
    const char* file;  // in the city's folder; null: the one of the sheet
    float scale, right;
    CCPoint bubble;
    bool isMirrored;
};
// The last entry must stay last: getCityPicture falls back on it for a city that isn't listed.
constexpr CityPicture kPictures[] = {
    {2, "noraotis", 1.92f, -90, {-180, 50}, false}, {3, "felixpaula", 1.92f, 10, {-10, 160}, false}, {4, "eliastessa", 1.92f, 10, {-10, 100}, false},
    {5, "characters", 1.92f, 50, {190, 120}, true}, {6, "lenafelix", 1.92f, 10, {-280, 50}, false},  {7, "ruthsimon", 1.75f, 10, {-280, 200}, false},
    {8, "joanvictor", 1.75f, 10, {0, 150}, true},   {90, "veramilo", 1.85f, 30, {-40, 140}, false},  {0, nullptr, 1.85f, -30, {-190, 70}, false},
};

const CityPicture& getCityPicture() {
    for (const CityPicture& each : kPictures) {
        if (each.city == utils::getCityId()) return each;
    }
    return kPictures[std::size(kPictures) - 1];
}

}  // namespace

StagePraise* StagePraise::create(const std::string& text, float bottom) {
    auto* praise = autoreleased(new StagePraise);
    praise->_bottom = bottom;
    praise->_buildPicture();
    praise->_buildBubble(text);
    return praise;
}

void StagePraise::_buildPicture() {
    const CityPicture& city = getCityPicture();
    const std::string path =
        city.file ? FileUtils::resolveContentPath("city_" + std::to_string(city.city) + "/common/ui/scorepanel_" + city.file + ".webp") : "";
    _picture = path.empty() ? nullptr : CCSprite::create(path);
    // The sheet's picture stands in when the entry has no file or the file gives no sprite; scale
    // and place still come from the city's entry.
    if (_picture) addChild(_picture);
    else _picture = addSprite(this, "score_harper");
    _picture->setScale(city.scale);
    // The size is read after the scaling, because the place depends on the scaled picture.
    const CCSize size = _picture->boundingBox().size;
    // right is where the picture's right edge lies from the middle. In a window 2000 wide, a
    // picture of 600 with -90 has its centre at 1000 - 300 - 90 = 610 and ends at 910.
    _picture->setPosition(getWindowSize().width / 2 - size.width / 2 + city.right, _bottom + size.height / 2);
}

void StagePraise::_buildBubble(const std::string& text) {
    const CityPicture& city = getCityPicture();
    _bubble = CCNodeRGBA::create();
    _bubble->setCascadeOpacityEnabled(true);
    // The arrow's centre lies at -75 + 8 = -67, so it overlaps the lower edge of the bubble.
    CCSprite* arrow = addSprite(_bubble, "score_bubble_arrow", {city.isMirrored ? -30.0f : 30.0f, -kBubble.height / 2 + 8}, 1);
    arrow->setFlipX(city.isMirrored);
    addPanel(_bubble, "score_bubble", kBubble, {}, CCRect(64, 64, 8, 8));
    _text = addGroup(_bubble, CCPointZero, 2);
    addText(_text, text, TextStyle(46, {11, 28, 46}), TextStroke::none, CCPointZero, {450, 120});
    // The height counts from the picture's upper edge: for city 2, 50 - 70 puts the bubble's
    // centre 20 below it.
    _bubble->setPosition(_picture->getPosition() + CCPoint(city.bubble.x, _picture->boundingBox().size.height / 2 + city.bubble.y - 70));
    addChild(_bubble, 1);
}

// --- coming and going

void StagePraise::_fadeParts(float time, GLubyte opacity) {
    _picture->runAction(CCFadeTo::create(time, opacity));
    _bubble->runAction(CCFadeTo::create(time, opacity));
}

void StagePraise::enter() {
    const float way = _picture->boundingBox().size.width;
    _picture->setOpacity(0);
    _bubble->setOpacity(0);
    _text->setScale(0);
    setPosition(-way, 0);
    runAction(CCMoveTo::create(kMoveTime, CCPointZero));
    _fadeParts(kMoveTime, 255);
    // The words pop up 0.2 s after the picture has arrived.
    _text->runAction(CCSequence::create(CCDelayTime::create(0.5f), CCEaseBackOut::create(CCScaleTo::create(0.2f, 1))));
}

void StagePraise::lower() {
    stopAllActions();  // he may still be coming
    // The picture stood on the bottom bar, which leaves now; moving down by _bottom puts it on the
    // window's lower edge. The target's x of 0 also completes an entry that was cut short.
    runAction(CCEaseSineOut::create(CCMoveTo::create(0.5f, CCPoint(0, -_bottom))));
}

void StagePraise::leave() {
    stopAllActions();
    _fadeParts(kMoveTime, 0);
    // The height is kept, as he may have been lowered or be on his way down.
    const CCPoint away(-_picture->boundingBox().size.width, getPositionY());
    runAction(CCSequence::create(CCEaseIn::create(CCMoveTo::create(kMoveTime, away), 2), CCRemoveSelf::create()));
}

}  // namespace vorlane
