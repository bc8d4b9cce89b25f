#include "Screens/Dialog/ChapterTheatre.h"

#include <algorithm>

#include "Case/Case.h"
#include "Case/ChargeNode.h"
#include "Case/SuspectNode.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

constexpr float kAppearTime = 0.45f, kLeaveTime = 0.25f;
constexpr float kRod = 46, kFringe = 124;  // the rod lies above the picture's edge, the fringe hangs into it
constexpr float kEdge = 72, kEdgeAbove = 24;
constexpr float kHats = 220;     // how far the tallest one rises into the picture
constexpr float kAisle = 0.38f;  // of the window's width, free of people

// A side of the audience, in its own units: as the films are drawn.
constexpr CCSize kRow(420, 300);
constexpr float kKillerSize = 208;
constexpr CCPoint kKillerPlace(-31, 5);        // the lower left corner of his film, which breathes
constexpr ccColor3B kInStalls{208, 190, 198};  // the light is on the stage
constexpr CCPoint kSign(73, 61);

CCSprite* addStretched(CCNode* parent, const char* frame, float bottom, float height) {
    CCSprite* sprite = addSprite(parent, frame, {getWindowSize().width / 2, bottom});
    sprite->setAnchorPoint({0.5f, 0});
    utils::scaleToSize(sprite, getWindowSize().width, height);
    return sprite;
}

}  // namespace

ChapterTheatre* ChapterTheatre::create(float opening, const std::string& killer) { return autoreleased(new ChapterTheatre(opening, killer)); }

// The velvet comes down and the audience rises while the curtain opens between them.
ChapterTheatre::ChapterTheatre(float opening, const std::string& killer) : _velvet(CCNode::create()), _hall(CCNode::create()) {
    const float height = getWindowSize().height;
    addChild(_velvet);
    addChild(_hall);
    _buildVelvet((height + opening) / 2);
    _buildHall((height - opening) / 2, killer);
    _velvet->setPositionY(height / 2);
    _hall->setPositionY(-height / 2);
    for (CCNode* part : {_velvet, _hall}) part->runAction(CCEaseSineOut::create(CCMoveTo::create(kAppearTime, CCPointZero)));
}

std::string ChapterTheatre::findKiller(const Case* current) {
    const ChargeNode* charge = current->getChargeNode();
    const SuspectNode* killer = charge && charge->getState() == NodeState::Done ? current->getKiller() : nullptr;
    return killer ? utils::resolveResourcePath(killer->getViewResource(), ".gaf") : "";
}

void ChapterTheatre::setProgress(float share) {
    for (GAFAnimatedObject* people : _audience) people->showShare(share);
}

void ChapterTheatre::leave() {
    const float away = getWindowSize().height / 2;
    for (CCNode* part : {_velvet, _hall}) {
        part->stopAllActions();
        part->runAction(CCEaseSineIn::create(CCMoveTo::create(kLeaveTime, {0, part == _velvet ? away : -away})));
    }
    runAction(CCSequence::create(CCDelayTime::create(kLeaveTime), CCRemoveSelf::create()));
}

void ChapterTheatre::_buildVelvet(float bottom) {
    const CCSize window = getWindowSize();
    addStretched(_velvet, "theatre_velvet", bottom, window.height - bottom);
    addStretched(_velvet, "theatre_valance", bottom + kRod - kFringe, kFringe);
    for (const int side : {1, -1}) {
        CCSprite* curtain = addSprite(_velvet, "theatre_gathered", {side > 0 ? 0 : window.width, window.height});
        curtain->setAnchorPoint({0, 1});
        curtain->setScale(2 * static_cast<float>(side), 2);
    }
}

void ChapterTheatre::_buildHall(float top, const std::string& killer) {
    addStretched(_hall, "theatre_stalls", 0, top);
    addStretched(_hall, "theatre_edge", top + kEdgeAbove - kEdge, kEdge);
    CCNode *left = _addRow(-1, top), *right = _addRow(1, top);
    _addAudience(left, "audience_left");
    _addAudience(right, "audience_right");
    _seatKiller(right, killer);
    for (CCNode* row : {left, right}) addSprite(row, "theatre_seats")->setAnchorPoint(CCPointZero);
    addSprite(right, "theatre_reserved", kSign);
}

// As large as the hall is high, from the window's edge on. Whoever would sit in the aisle sits beyond that edge.
CCNode* ChapterTheatre::_addRow(int side, float top) {
    const float scale = (top + kHats) / kRow.height, length = kRow.width * scale;
    const float width = getWindowSize().width, outside = std::max(0.0f, length - width * (1 - kAisle) / 2);
    CCNode* row = addGroup(_hall, {side < 0 ? -outside : width + outside - length, 0});
    row->setScale(scale);
    return row;
}

// He alone looks at us. He says something first, but nobody listens.
void ChapterTheatre::_seatKiller(CCNode* row, const std::string& killer) {
    const std::string path = killer.empty() ? "" : FileUtils::resolveContentPath(killer);
    GAFAsset* asset = path.empty() ? nullptr : GAFAsset::create(path);
    if (!asset) return;
    GAFAnimatedObject* film = asset->createObject();
    film->playSequence("sad", false);
    film->setAnchorPoint(CCPointZero);
    film->setPosition(kKillerPlace);
    utils::scaleToWidth(film, kKillerSize, true);
    film->setCascadeColorEnabled(true);
    film->setColor(kInStalls);
    row->addChild(film);
}

void ChapterTheatre::_addAudience(CCNode* row, const char* film) {
    GAFAsset* asset = GAFAsset::create(std::string("data/app/ui/dialog_screen/") + film + ".gaf");
    if (!asset) return;
    _audience.push_back(asset->createObject());
    row->addChild(_audience.back());
}

}  // namespace vorlane
