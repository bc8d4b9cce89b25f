/*
 * Shows a user as a square face, centred on its parent, under a frame. The choice falls on an
 * avatar over a plain background or on the network picture over a silhouette. Changing the user
 * empties the group of the face and fills it again, while the frame stays.
 */
#include "Popups/Social/UserPicture.h"

#include "Effect/QBDrawNode.h"
#include "Managers/Social/FriendManager.h"
#include "Player/Player.h"
#include "Util/utilsNodes.h"
#include "Widget/NetPicture.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

// Null for who doesn't play the game, and so has no avatar. Not everybody who does is on the player's team.
User* findDetective(const User* user) {
    Player* player = Player::getInstance();
    if (user == player) return player;
    // A teammate is returned even without an avatar, a friend just with one; addFace deals with
    // the difference.
    if (Teammate* teammate = FriendManager::getInstance()->getTeammate(user->getId())) return teammate;
    Friend* person = FriendManager::getInstance()->getFriend(user->getId());
    return person && person->hasAvatar() ? person : nullptr;
}

}  // namespace

UserPicture* UserPicture::create(const User* user, float size, const std::string& frame) {
    auto* picture = autoreleased(new UserPicture(size));
    // Added before the frame, so that later faces also lie beneath it.
    picture->_face = addGroup(picture);
    utils::scaleToSize(addSprite(picture, frame), size * 1.2f, size * 1.2f);
    picture->setUser(user);
    return picture;
}

void UserPicture::setUser(const User* user) {
    _face->removeAllChildren();
    addFace(_face, user, _size, "friends_silhouette");
}

void UserPicture::addFace(CCNode* parent, const User* user, float size, const std::string& silhouetteFrame) {
    constexpr ccColor4F kBackground{0.44f, 0.68f, 0.86f, 1};
    User* detective = findDetective(user);
    const std::string picture = user->isSilhouette() ? "" : user->getPicture();
    // A player or teammate without an avatar is shown by his picture if he has one; with neither,
    // he goes on to createAvatar below.
    if (!detective || (!detective->hasAvatar() && !picture.empty())) {
        utils::scaleToSize(addSprite(parent, silhouetteFrame), size, size);
        parent->addChild(NetPicture::create(picture, size));
        return;
    }
    QBDrawNode* background = QBDrawNode::create();
    background->drawRect(CCRect(-size / 2, -size / 2, size, size), kBackground);
    parent->addChild(background);
    CCNode* avatar = detective->createAvatar(true);
    // Without an avatar node the background alone remains.
    if (!avatar) return;
    avatar->setScale(size / avatar->getContentSize().height);
    parent->addChild(avatar);
}

}  // namespace vorlane
