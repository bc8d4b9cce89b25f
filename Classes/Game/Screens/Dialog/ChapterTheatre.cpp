#include "Screens/Dialog/ChapterTheatre.h"

#include <algorithm>

#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kAppearTime = 0.5f, kLeaveTime = 0.2f;
constexpr float kRod = 46, kFringe = 124;  // the rod lies above the picture's edge, the fringe hangs into it
constexpr float kEdge = 72, kEdgeAbove = 24;
constexpr float kHats = 220;     // how far the tallest one rises into the picture
constexpr float kAisle = 0.38f;  // of the window's width, free of people

}  // namespace

ChapterTheatre* ChapterTheatre::create(float opening) { return autoreleased(new ChapterTheatre(opening)); }

ChapterTheatre::ChapterTheatre(float opening) {
    const float height = getWindowSize().height;
    setCascadeOpacityEnabled(true);
    _buildVelvet((height + opening) / 2);
    _buildHall((height - opening) / 2);
    setOpacity(0);
    runAction(CCFadeIn::create(kAppearTime));
}

CCNode* ChapterTheatre::createGround(float opening) {
    const CCSize window = getWindowSize();
    CCLayerColor* ground = CCLayerColor::create({0, 0, 0, 255}, window.width, opening);
    ground->setPosition(0, (window.height - opening) / 2);
    return ground;
}

void ChapterTheatre::leave() {
    stopAllActions();
    runAction(CCSequence::create(CCFadeTo::create(kLeaveTime, 0), CCRemoveSelf::create()));
}

CCSprite* ChapterTheatre::_stretch(const char* frame, float bottom, float height) {
    CCSprite* sprite = addSprite(this, frame, {getWindowSize().width / 2, bottom});
    sprite->setAnchorPoint({0.5f, 0});
    utils::scaleToSize(sprite, getWindowSize().width, height);
    return sprite;
}

void ChapterTheatre::_buildVelvet(float bottom) {
    const CCSize window = getWindowSize();
    _stretch("theatre_velvet", bottom, window.height - bottom);
    _stretch("theatre_valance", bottom + kRod - kFringe, kFringe);
    for (const int side : {1, -1}) {
        CCSprite* curtain = addSprite(this, "theatre_gathered", {side > 0 ? 0 : window.width, window.height});
        curtain->setAnchorPoint({0, 1});
        curtain->setScale(2 * static_cast<float>(side), 2);
    }
}

void ChapterTheatre::_buildHall(float top) {
    _stretch("theatre_stalls", 0, top);
    _stretch("theatre_edge", top + kEdgeAbove - kEdge, kEdge);
    _addAudience("theatre_audience_left", -1, top);
    _addAudience("theatre_audience_right", 1, top);
}

// As large as the hall is high, from the window's edge on. Whoever would sit in the aisle sits beyond that edge.
void ChapterTheatre::_addAudience(const char* frame, int side, float top) {
    CCSprite* people = addSprite(this, frame);
    const float scale = (top + kHats) / people->getContentSize().height, length = people->getContentSize().width * scale;
    const float width = getWindowSize().width, room = width * (1 - kAisle) / 2, outside = std::max(0.0f, length - room);
    people->setAnchorPoint({side < 0 ? 0.0f : 1.0f, 0});
    people->setPositionX(side < 0 ? -outside : width + outside);
    people->setScale(scale);
}

}  // namespace vorlane
