#include "Screens/StageOver/LeaderBoardItem.h"

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Player/User.h"
#include "Widget/parts.h"
#include "Screens/StageOver/LeaderBoard.h"
#include "Util/utils.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCClippingNode.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr float kPlaceX = -LeaderBoard::kWidth / 2 + 64, kPortraitX = -LeaderBoard::kWidth / 2 + 180;
constexpr float kNameX = kPortraitX + 78, kScoreX = LeaderBoard::kWidth / 2 - 36;
constexpr float kPortraitRadius = 54;
constexpr int kMoveTag = 1;

Textfield* createText(const std::string& text, float scale, int gradient) {
    Textfield* field = Textfield::createWithGradient(text, TextStyle(0, 64), TextStroke(4, ccBLACK, {0, -2}), gradient);
    field->setScale(scale);
    return field;
}

}  // namespace

LeaderBoardItem* LeaderBoardItem::create(User* user, const std::string& name, int score, bool isPlayer) {
    auto* item = autoreleased(new LeaderBoardItem);
    item->_build(user, name, score, isPlayer);
    return item;
}

void LeaderBoardItem::_build(User* user, const std::string& name, int score, bool isPlayer) {
    setCascadeOpacityEnabled(true);
    addPanel(this, isPlayer ? "lb_row_player" : "lb_row", CCSize(LeaderBoard::kWidth, kHeight - 10), {}, CCRect(40, 40, 8, 8));
    _buildPortrait(user);
    Textfield* points = createText(utils::formatNumber(std::to_string(score)), 0.8f, isPlayer ? 10 : 2);
    points->setAnchorPoint(CCPoint(1, 0.5f));
    points->setPositionX(kScoreX);
    addChild(points);
    Textfield* title = createText(name, 1, 2);
    title->setScale(utils::getNodeFitScaleCapped(title, CCSize(points->boundingBox().getMinX() - kNameX - 20, 80), 0.75f));
    title->setAnchorPoint(CCPoint(0, 0.5f));
    title->setPositionX(kNameX);
    addChild(title);
}

void LeaderBoardItem::_buildPortrait(User* user) {
    CCNode* portrait = CCNode::create();
    portrait->setPositionX(kPortraitX);
    addChild(portrait);
    addSprite(portrait, "lb_portrait");
    QBDrawNode* circle = QBDrawNode::create();
    circle->drawSectorAt(CCPointZero, 32, kPortraitRadius, {1, 1, 1, 1}, 0, 360);
    CCClippingNode* clip = CCClippingNode::create(circle);
    CCNode* picture = user ? user->createAvatar(true) : nullptr;
    if (picture && picture->getContentSize().height > 0) {
        picture->setScale(2.3f * kPortraitRadius / picture->getContentSize().height);
        picture->setPosition(0, -6);
        clip->addChild(picture);
    }
    portrait->addChild(clip);
    addSprite(portrait, "lb_portrait_ring");
}

void LeaderBoardItem::setPlace(int place) {
    if (place == _place) return;
    _place = place;
    if (_placeSign) _placeSign->removeFromParent();
    const CCPoint position(kPlaceX, 0);
    if (place < 3) {
        _placeSign = addSprite(this, "lb_crown_" + std::to_string(place + 1), position);
        return;
    }
    _placeSign = createText(std::to_string(place + 1), 0.8f, 16);
    _placeSign->setPosition(position);
    addChild(_placeSign);
}

void LeaderBoardItem::moveTo(float y, bool animated) {
    stopActionByTag(kMoveTag);
    if (!animated) return setPositionY(y);
    CCAction* move = CCEaseSineInOut::create(CCMoveTo::create(0.35f, CCPoint(getPositionX(), y)));
    move->setTag(kMoveTag);
    runAction(move);
}

void LeaderBoardItem::celebrate() {
    runAction(CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(0.2f, 1.06f)), CCEaseSineIn::create(CCScaleTo::create(0.2f, 1))));
}

}  // namespace vorlane
