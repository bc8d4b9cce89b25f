#include "Popups/Social/UserPicture.h"

#include "Effect/QBDrawNode.h"
#include "Managers/Social/FriendManager.h"
#include "Util/utilsNodes.h"
#include "Widget/NetPicture.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

UserPicture* UserPicture::create(const User* user, float size, const std::string& frame) {
    auto* picture = autoreleased(new UserPicture(size));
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
    Teammate* teammate = FriendManager::getInstance()->getTeammate(user->getId());
    if (!teammate || !teammate->hasAvatar()) {
        utils::scaleToSize(addSprite(parent, silhouetteFrame), size, size);
        parent->addChild(NetPicture::create(user->isSilhouette() ? "" : user->getPicture(), size));
        return;
    }
    QBDrawNode* background = QBDrawNode::create();
    background->drawRect(CCRect(-size / 2, -size / 2, size, size), kBackground);
    parent->addChild(background);
    CCNode* avatar = teammate->createAvatar(true);
    if (!avatar) return;
    avatar->setScale(size / avatar->getContentSize().height);
    parent->addChild(avatar);
}

}  // namespace vorlane
