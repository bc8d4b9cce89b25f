/*
 * Builds the small sign with name and picture for one of the riders. The player's and the
 * partner's are mirror images: a side of 1 or -1 turns the offsets and anchors around, so that the
 * node's origin is the corner from which the picture extends.
 */
#include "Screens/Travel/CarAnimScreenUserProfil.h"

#include "Font/Textfield.h"
#include "Managers/Social/FriendManager.h"
#include "Player/Player.h"
#include "Widget/NetPicture.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr float kPictureSize = 136;
constexpr float kBorderWidth = 175;
constexpr float kBorderOffset = 20;

}  // namespace

CarAnimScreenUserProfil* CarAnimScreenUserProfil::create(User* user, bool isPlayer) {
    auto* profile = autoreleased(new CarAnimScreenUserProfil);
    profile->_build(user, isPlayer);
    return profile;
}

void CarAnimScreenUserProfil::_build(User* user, bool isPlayer) {
    setCascadeOpacityEnabled(true);
    const std::string text = isPlayer ? Player::getInstance()->getDisplayFirstName() : user->getFirstName();
    // The border spans from 20 before the origin to 155 beyond it, so a name at 160 just clears
    // it.
    Textfield* name = addLabel(this, text, TextStyle(64), TextStroke::none, isPlayer ? CCPoint(160, 140) : CCPoint(-160, 0));
    name->setAnchorPoint({isPlayer ? 0.0f : 1.0f, 1});
    _addPicture(user, isPlayer ? 1 : -1);
}

// The side is 1 for a picture above and to the right of this node, -1 for one below and to the left.
void CarAnimScreenUserProfil::_addPicture(User* user, float side) {
    CCNode* picture = addGroup(this, {side * kPictureSize / 2, side * kPictureSize / 2}, 10);
    if (CCNode* portrait = FriendManager::createFramedAvatar(user, CCSize(kPictureSize, kPictureSize), "car_anim_grey")) picture->addChild(portrait);
    else addSprite(picture, "car_anim_default_picture");
    // Added after the portrait and therefore drawn over it.
    picture->addChild(NetPicture::create(user->isSilhouette() ? "" : user->getPicture(), kPictureSize));

    CCSprite* border = addSprite(this, "car_anim_picture_border", CCPoint(-side, -side) * kBorderOffset, 10);
    border->setScale(kBorderWidth / border->getContentSize().width);
    // The anchor is the corner next to the origin, so the border grows in the same direction as
    // the picture.
    border->setAnchorPoint(side > 0 ? CCPoint(0, 0) : CCPoint(1, 1));
}

}  // namespace vorlane
