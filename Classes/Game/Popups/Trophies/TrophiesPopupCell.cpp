/*
 * Draws one row of the trophy list: the badge on the left, name and info beside it, count and
 * progress on the right. setTrophy() clears the cell and builds it anew from the given trophy,
 * which isn't stored, so a reused cell keeps nothing of the one before. The helpers add children
 * in the order in which they are to be drawn.
 */
#include "Popups/Trophies/TrophiesPopupCell.h"

#include <algorithm>

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/Trophy.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Popups/Trophies/trophyCount.h"
#include "Shader/ShaderNodes.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kBadgeX = 150, kBoard = 36;  // the upper edge of the board on which it stands
constexpr float kTextX = 290, kTextWidth = 1180;
constexpr float kStateX = 1710;  // the middle of what tells how far the player is
constexpr ccColor3B kPale{217, 239, 255}, kGold{255, 195, 0};

}  // namespace

TrophiesPopupCell* TrophiesPopupCell::create() { return autoreleased(new TrophiesPopupCell); }

void TrophiesPopupCell::setTrophy(const Trophy& trophy, bool isNew) {
    removeAllChildren();
    utils::scaleToSize(addSprite(this, "trophies_cell_bg", {kWidth / 2, kHeight / 2}), kWidth, kHeight);
    _addBadge(trophy);
    _addTexts(trophy);
    _addCount(trophy);
    if (trophy.isComplete()) addSprite(this, "trophies_check", {kStateX, 105});
    else _addGauge(trophy);
    // Added last, so that it lies over the badge and its cloth.
    if (isNew) _addNewMark();
}

// What is won stands in a light of its own. The rest is grey, and covered.
void TrophiesPopupCell::_addBadge(const Trophy& trophy) {
    constexpr float kBadgeSize = 185, kBadgeY = 166;
    CCSpriteFrame* frame = CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName("trophy_" + std::to_string(trophy.getId()));
    // Without a frame, light, badge and cloth are all left out, but the rest of the row is still
    // built.
    if (!frame) return;
    const bool isWon = trophy.getStage() > 0;
    if (isWon) {
        addSprite(this, "trophies_light", {kBadgeX, kBoard + 126})->setScale(2);
        addSprite(this, "trophies_base", {kBadgeX, kBoard + 28});
    }
    auto* badge = autoreleased(new ShaderGrey<CCSprite>);
    badge->initWithSpriteFrame(frame);
    // Scaled by width alone: a frame 370 wide gets 0.5, and its height follows.
    badge->setScale(kBadgeSize / badge->getContentSize().width);
    badge->setPosition(kBadgeX, kBadgeY);
    badge->setGreyContrast(0.7f);
    addChild(badge);
    if (isWon) return;
    // Only a badge that isn't won gets the grey shader; a won one has returned above and keeps its
    // colours.
    badge->setShaderProgram(getShaderGrey());
    _addCloth(trophy);
}

// It slips with the way to the first goal. Behind one somebody takes a deep breath.
void TrophiesPopupCell::_addCloth(const Trophy& trophy) {
    constexpr float kMiddle = 70;
    CCSprite* cloth = addSprite(this, trophy.getId() == TrophyManager::kCalmDowns ? "trophies_cloth_guest" : "trophies_cloth", {kBadgeX, kBoard});
    // The point 70 from the cloth's left edge goes to the middle of the badge, whatever the
    // picture's width: at 200 wide the anchor is 0.35. The 0 keeps the lower edge on the board.
    cloth->setAnchorPoint({kMiddle / cloth->getContentSize().width, 0});
    // The height falls from 0.82 without progress to 0.62 halfway and nears 0.42 at the goal. As
    // the cloth is anchored at the bottom, its upper edge sinks and bares the badge.
    cloth->setScale(1.5f, 0.82f - 0.4f * trophy.getNextGoalProgress());
}

void TrophiesPopupCell::_addTexts(const Trophy& trophy) {
    _addText(trophy.getName(), 72, {kTextWidth, 90}, {kTextX, 190});
    _addText(trophy.getInfo(), 52, {kTextWidth, 110}, {kTextX, 95})->setColor(kPale);
}

void TrophiesPopupCell::_addCount(const Trophy& trophy) {
    constexpr float kY = 205, kGap = 10;
    Textfield* count = createTrophyCount(trophy.getStage(), trophy.getGoalCount(), 60);
    CCSprite* icon = addSprite(this, "trophies_icon", {0, kY});
    // Icon, gap and count are centred as one group. With an icon of 50 and a count of 120 the
    // width is 180: the icon's middle comes to 1645, the count's to 1740, and the group spans 1620
    // to 1800.
    const float iconWidth = icon->getContentSize().width, width = iconWidth + kGap + count->boundingBox().size.width;
    icon->setPositionX(kStateX - width / 2 + iconWidth / 2);
    count->setPosition(kStateX + width / 2 - count->boundingBox().size.width / 2, kY);
    addChild(count);
}

// The way from the last goal to the next.
void TrophiesPopupCell::_addGauge(const Trophy& trophy) {
    constexpr float kY = 125, kBarWidth = 243, kBarHeight = 60;
    addSprite(this, "trophies_gauge_hole", {kStateX, kY});
    // No progress leaves the gauge empty. Otherwise the length stays between 0.09 and 0.91 of 243,
    // about 22 to 221, so a small step can be seen and an open goal never looks reached.
    const float progress = trophy.getNextGoalProgress(), length = progress > 0 ? kBarWidth * std::clamp(progress, 0.09f, 0.91f) : 0;
    QBDrawNode* window = QBDrawNode::create();
    // The window starts at the left edge of the bar and cuts off what lies beyond the length; the
    // bar itself isn't stretched.
    window->drawRect(CCRect(-kBarWidth / 2, -kBarHeight / 2, length, kBarHeight), ccColor4F{0, 0, 0, 1});
    CCClippingNode* clip = CCClippingNode::create(window);
    clip->setPosition(kStateX, kY);
    addSprite(clip, "trophies_gauge_bar");
    addChild(clip);
    addLabel(this, trophy.getNextGoalText(), TextStyle(40), TextStroke::defaultShadow, {kStateX, 70}, {330, 50});
}

void TrophiesPopupCell::_addNewMark() {
    Textfield* mark = addLabel(this, TextManager::getText("NewTrophy"), TextStyle(56, kGold), TextStroke(), {84, 236}, {140, 70});
    mark->setRotation(-14);
}

Textfield* TrophiesPopupCell::_addText(const std::string& text, float fontSize, const CCSize& room, const CCPoint& place) {
    Textfield* field = addLabel(this, text, TextStyle(fontSize), TextStroke::defaultShadow, place, room);
    // The place given is the left end of the text at half its height, so names and infos line up
    // at the same x whatever their length.
    field->setAnchorPoint({0, 0.5f});
    return field;
}

}  // namespace vorlane
