/*
 * Gives the corner buttons of the map their common behaviour and builds the four kinds. The base
 * class owns a ControlButton as the ground, slides it on touch and then calls onPressed() or
 * onReleased(), where a kind moves its own parts. Those parts hang on the outer node and not on
 * the ground, so they do not slide with it. They are placed from getCornerPoint(), which relies on
 * the node standing where placeInCorner() puts it.
 */
#include "Screens/Map/MapAnimatedButton.h"

#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Screens/Map/mapNotices.h"
#include "Text/TextManager.h"
#include "TopBar/UITopBar.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kBaseScale = 1.33f;
constexpr float kPressTime = 0.1f;
constexpr float kRest = 10;  // the ground stands off its corner by this until it is pressed

}  // namespace

MapAnimatedButton::MapAnimatedButton(const std::string& frame, const CCPoint& corner, CCObject* target, CCControlSelector action)
    : _corner(corner), _button(ControlButton::createWithFrame(frame, target, action)) {
    // A finger that slides back onto the button counts as a press, and one that slides off or is
    // cancelled as a release, so the ground does not stay pressed. The action of the caller is
    // separate from these two.
    _button->addTargetWithActionForControlEvents(this, &MapAnimatedButton::_onTouchDown, CCControlEventTouchDown | CCControlEventTouchDragEnter);
    _button->addTargetWithActionForControlEvents(
        this, &MapAnimatedButton::_onTouchUp,
        CCControlEventTouchDragExit | CCControlEventTouchUpInside | CCControlEventTouchUpOutside | CCControlEventTouchCancel);
    _button->setTouchAreaExtension({-100, -100}, {-100, -100});
    _button->setPosition(corner * kRest);
    if (corner.x < 0) _button->flipBackground(1);
    if (corner.y > 0) _button->flipBackground(2);
    addChild(_button);
    setContentSize(_button->getContentSize());
    setScale(kBaseScale);
}

// Needs the size set in the constructor and must be called again when the window changes. It uses
// the size without the scale, so part of the enlarged ground lies beyond the edge: with a width of
// 266 the centre is 133 from the edge, while the ground reaches 133 * 1.33, about 177.
void MapAnimatedButton::placeInCorner() {
    const CCSize window = getWindowSize(), size = getContentSize();
    setPosition(_corner.x > 0 ? window.width - size.width / 2 : size.width / 2,
                _corner.y > 0 ? window.height - UITopBar::kHeight - size.height / 2 : size.height / 2);
}

// Half the size leads from the centre to the edge of the window, and the division turns that into
// units of this scaled node. A width of 266 gives 266 / 2 / 1.33 = 100.
CCPoint MapAnimatedButton::getCornerPoint() const {
    return CCPoint(_corner.x * getContentSize().width, _corner.y * getContentSize().height) / 2 / kBaseScale;
}

void MapAnimatedButton::setInteractionBlocked(bool blocked) { _button->setInteractionBlocked(blocked); }

// A hidden button contains no touch. The touch is converted into the space of the ground, so the
// scale and the current slide are taken into account.
bool MapAnimatedButton::containsTouch(CCTouch* touch) const {
    return isVisible() && CCRect(CCPointZero, _button->getContentSize()).containsPoint(_button->convertTouchToNodeSpace(touch));
}

void MapAnimatedButton::_moveGround(const CCPoint& place) {
    // A quick tap can release the button while it is still moving; without this both moves would
    // pull at it at once.
    _button->stopAllActions();
    _button->runAction(CCEaseSineOut::create(CCMoveTo::create(kPressTime, place)));
}

void MapAnimatedButton::_onTouchDown() {
    _moveGround(CCPointZero);
    onPressed();
}

void MapAnimatedButton::_onTouchUp() {
    _moveGround(_corner * kRest);
    onReleased();
}

void MapAnimatedButton::scalePart(CCNode* part, float scale) {
    part->stopAllActions();
    part->runAction(CCEaseSineOut::create(CCScaleTo::create(kPressTime, scale)));
}

// Runs on the outer node, so it does not disturb the slide of the ground. After the delay the
// scale swings in 0.62 seconds through about 1.73, 1.30 and 1.56 and ends at 1.33, from whatever
// scale an interrupted bounce had left.
void MapAnimatedButton::bounce(float delay) {
    stopAllActions();
    const auto scaleTo = [](float duration, float factor) { return CCEaseSineIn::create(CCScaleTo::create(duration, kBaseScale * factor)); };
    runAction(CCSequence::create(CCDelayTime::create(delay), CCEaseSineOut::create(CCScaleTo::create(0.2f, kBaseScale * 1.3f)),
                                 scaleTo(0.12f, 0.975f), scaleTo(0.14f, 1.17f), scaleTo(0.16f, 1)));
}

// --- airport

MapBtnAirport::MapBtnAirport(CCObject* target, CCControlSelector action) : MapAnimatedButton("map_btn_airport_bg", {1, -1}, target, action) {
    CCSprite* cloud = addSprite(this, "map_btn_airport_cloud", getCornerPoint());
    cloud->setAnchorPoint({1, 0});
    cloud->setScale(1.4f);
    _plane = addSprite(this, "map_btn_airport_plane", getCornerPoint() + CCPoint(43, -8));
    _plane->setAnchorPoint({1, 0});
    _plane->setScale(0.7f);
    // Without a promoted city there is no word to show, so the check twice a second is not
    // started.
    if (FlashVars::getPromotedCityId() < 1) return;
    schedule(&MapBtnAirport::_refreshWord, 0.5f);
    _refreshWord(0);
}

MapBtnAirport* MapBtnAirport::create(CCObject* target, CCControlSelector action) { return autoreleased(new MapBtnAirport(target, action)); }

// Offset and scale are final values, not steps, so repeated presses do not add up. Those for the
// release must equal the ones in the constructor, or the plane would not return to where it began.
void MapBtnAirport::_movePlane(const CCPoint& offset, float scale) {
    _plane->stopAllActions();
    _plane->runAction(CCSequence::create(
        CCDelayTime::create(0.03f), CCSpawn::create(CCMoveTo::create(kPressTime, getCornerPoint() + offset), CCScaleTo::create(kPressTime, scale))));
}

void MapBtnAirport::_refreshWord(float dt) {
    const bool isNew = !Player::getInstance()->isCityClicked();
    // Acts only when the word and the state of the player disagree, so the bubble is not built
    // anew at each check.
    if (isNew == !!_word) return;
    if (_word) _word->removeFromParent();
    _word = isNew ? addMapBubble(this, "TooltipNewitem", getCornerPoint() + CCPoint(-5, 41), false) : nullptr;
}

// --- friends

MapBtnInviteFriends::MapBtnInviteFriends(CCObject* target, CCControlSelector action)
    : MapAnimatedButton("map_btn_airport_bg", {-1, -1}, target, action) {
    CCSprite* cloud = addSprite(this, "map_btn_airport_cloud", getCornerPoint());
    cloud->setFlipX(true);
    cloud->setAnchorPoint({0, 0});
    cloud->setScale(1.4f);
    _icon = addSprite(this, "map_btn_invite_friends", getCornerPoint() + CCPoint(84, 104));
    _icon->setScale(0.8f);
    _addReward();
}

// The energy for each who joins.
void MapBtnInviteFriends::_addReward() {
    constexpr float kWidth = 130, kOverlap = 8, kGradient = 8;
    TextStyle style(64);
    style.gradient = kGradient;
    CCNode* reward = addGroup(this, getCornerPoint() + CCPoint(88, 36));
    Textfield* count = addLabel(reward, "+" + std::to_string(FlashVars::getRuleInt("recruit_player_reward")), style, TextStroke(5), CCPointZero);
    count->setScale(0.75f);
    CCSprite* bolt = addSprite(reward, "IconEnergy.png");
    bolt->setScale(0.75f);
    const float countWidth = count->boundingBox().size.width, boltWidth = bolt->boundingBox().size.width;
    // Centres number and bolt as one row. With widths of 90 and 48 the number lies at -20 and
    // covers -65 to 25, the bolt at 41 and covers 17 to 65. They overlap by 8 and the row is 130
    // wide, so the scale below is 1; a longer number shrinks the whole row.
    count->setPositionX((kOverlap - boltWidth) / 2);
    bolt->setPositionX((countWidth - kOverlap) / 2);
    reward->setScale(kWidth / (countWidth + boltWidth - kOverlap));
}

MapBtnInviteFriends* MapBtnInviteFriends::create(CCObject* target, CCControlSelector action) {
    return autoreleased(new MapBtnInviteFriends(target, action));
}

void MapBtnInviteFriends::_moveIcon(const CCPoint& offset, float scale) {
    _icon->stopAllActions();
    _icon->runAction(CCSpawn::create(CCMoveTo::create(kPressTime, getCornerPoint() + offset), CCScaleTo::create(kPressTime, scale)));
}

// --- the special cases

MapBtnExclusiveCases::MapBtnExclusiveCases(CCObject* target, CCControlSelector action)
    : MapAnimatedButton("map_btn_airport_bg", {1, 1}, target, action) {
    addSprite(this, "map_btn_premiumcity_shine", getCornerPoint() - CCPoint(75, 75));
    // Built at scale 1, the value that onReleased() returns it to. The shine and the text stay
    // still.
    _owl = addSprite(this, "map_btn_premiumcity_magnifier", getCornerPoint() - CCPoint(72, 64));
    addSprite(this, "map_btn_premiumcity_text", getCornerPoint() - CCPoint(78, 128));
}

MapBtnExclusiveCases* MapBtnExclusiveCases::create(CCObject* target, CCControlSelector action) {
    return autoreleased(new MapBtnExclusiveCases(target, action));
}

PremiumBtnMap::PremiumBtnMap(CCObject* target, CCControlSelector action) : MapAnimatedButton("premium_city_map_btn_bg", {-1, 1}, target, action) {
    _icon = addSprite(this, "premium_city_map_icon", getCornerPoint() + CCPoint(70, -56));
    addLabel(this, TextManager::getText("VR_MapTitle"), TextStyle(34), TextStroke(3), getCornerPoint() + CCPoint(66, -108), {110, 50});
}

PremiumBtnMap* PremiumBtnMap::create(CCObject* target, CCControlSelector action) { return autoreleased(new PremiumBtnMap(target, action)); }

}  // namespace vorlane
