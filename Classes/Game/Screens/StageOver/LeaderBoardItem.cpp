/*
 * Builds one row of the board and moves it on request. The panel, portrait, name and score are
 * made once in _build(), while the sign for the place is replaced whenever setPlace() brings a
 * different one. moveTo() and celebrate() animate different things, position and scale, so they
 * may run at the same time.
 */
#include "Screens/StageOver/LeaderBoardItem.h"

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Player/User.h"
#include "Screens/StageOver/LeaderBoard.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/actions/CCComposedActions.h"
#include "cocos2d/actions/CCEaseActions.h"
#include "cocos2d/actions/CCMotionActions.h"
#include "cocos2d/nodes/CCClippingNode.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

// Measured from the middle of a row 728 wide: place at -308, portrait at -214, name from -150,
// score up to 334.
constexpr float kPlaceX = -LeaderBoard::kWidth / 2 + 56, kPortraitX = -LeaderBoard::kWidth / 2 + 150;
constexpr float kNameX = kPortraitX + 64, kScoreX = LeaderBoard::kWidth / 2 - 30;
constexpr float kPortraitRadius = 39;
// Lets moveTo() stop its own earlier move without ending a celebration.
constexpr int kMoveTag = 1;

// So much smaller, it needs mipmaps to have smooth edges. Avatars have them; films of characters are drawn into a picture that gets some.
CCSprite* createSmallAvatar(User* user) {
    constexpr float kPicture = 256;
    CCNode* avatar = user ? user->createAvatar(true) : nullptr;
    // Also keeps the division by the height below from meeting zero.
    if (!avatar || avatar->getContentSize().height <= 0) return nullptr;
    if (auto* sprite = dynamic_cast<CCSprite*>(avatar)) return sprite;
    avatar->setScale(kPicture / avatar->getContentSize().height);
    CCSprite* picture = utils::renderNodeToSprite(avatar, true, {0.5f, 0.5f});
    if (!picture) return nullptr;
    utils::useMipmaps(picture->getTexture());
    // A picture drawn into a texture is upside down in OpenGL.
    picture->setFlipY(true);
    return picture;
}

}  // namespace

LeaderBoardItem* LeaderBoardItem::create(User* user, const std::string& name, int score, bool isPlayer) {
    auto* item = autoreleased(new LeaderBoardItem);
    item->_build(user, name, score, isPlayer);
    return item;
}

void LeaderBoardItem::_build(User* user, const std::string& name, int score, bool isPlayer) {
    setCascadeOpacityEnabled(true);
    if (isPlayer) addPanel(this, "lb_row_player", CCSize(LeaderBoard::kWidth + 52, kHeight + 16));  // with its glow
    else addPanel(this, "lb_row", CCSize(LeaderBoard::kWidth, kHeight - 10));
    _buildPortrait(user);
    const TextStroke stroke = isPlayer ? TextStroke(5, {74, 36, 4}) : TextStroke(4);
    Textfield* points = addLabel(this, utils::formatNumber(std::to_string(score)), TextStyle(48), stroke, {kScoreX, 0});
    // The anchor must be set before the name is built, since the name's width is taken from the
    // left edge of the points. Points 120 wide begin at 214, which leaves 214 + 150 - 20 = 344 for
    // the name.
    points->setAnchorPoint(CCPoint(1, 0.5f));
    Textfield* title = addLabel(this, name, TextStyle(44), stroke, {kNameX, 0}, CCSize(points->boundingBox().getMinX() - kNameX - 20, 70));
    title->setAnchorPoint(CCPoint(0, 0.5f));
}

void LeaderBoardItem::_buildPortrait(User* user) {
    CCNode* portrait = addGroup(this, {kPortraitX, 0});
    const float scale = kPortraitRadius / 54;  // of the frames, whose ring covers the rim of the picture
    addSprite(portrait, "lb_portrait")->setScale(scale);
    // Without a picture the frame and the ring still make up the portrait. The ring is added last
    // to lie over the clipped rim.
    if (CCSprite* picture = createSmallAvatar(user)) {
        QBDrawNode* circle = QBDrawNode::create();
        circle->drawSectorAt(CCPointZero, 48, kPortraitRadius, {1, 1, 1, 1}, 0, 360);
        CCClippingNode* clip = CCClippingNode::create(circle);
        // About 86 high against a circle of 78, so the picture is cut to the round shape.
        picture->setScale(2.2f * kPortraitRadius / picture->getContentSize().height);
        picture->setPosition(0, -6);
        clip->addChild(picture);
        portrait->addChild(clip);
    }
    addSprite(portrait, "lb_portrait_ring")->setScale(scale);
}

void LeaderBoardItem::setPlace(int place) {
    // _place begins at -1, so the first call builds a sign; later ones with the same place cost
    // nothing.
    if (place == _place) return;
    _place = place;
    if (_placeSign) _placeSign->removeFromParent();
    const CCPoint position(kPlaceX, 0);
    // Places count from 0: place 0 takes "lb_crown_1", place 3 is written as 4.
    if (place < 3) {
        _placeSign = addSprite(this, "lb_crown_" + std::to_string(place + 1), position);
        _placeSign->setScale(0.8f);
    } else {
        _placeSign = addLabel(this, std::to_string(place + 1), TextStyle(48), TextStroke(4), position);
    }
}

void LeaderBoardItem::moveTo(float y, bool animated) {
    // Also needed without animation, or a running move would carry the row away from the new
    // position.
    stopActionByTag(kMoveTag);
    if (!animated) return setPositionY(y);
    CCAction* move = CCEaseSineInOut::create(CCMoveTo::create(0.35f, CCPoint(getPositionX(), y)));
    move->setTag(kMoveTag);
    runAction(move);
}

void LeaderBoardItem::celebrate() {
    // Ends at a scale of exactly 1, whatever it was at the start.
    runAction(CCSequence::create(CCEaseSineOut::create(CCScaleTo::create(0.2f, 1.06f)), CCEaseSineIn::create(CCScaleTo::create(0.2f, 1))));
}

}  // namespace vorlane
