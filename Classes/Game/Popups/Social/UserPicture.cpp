#include "Popups/Social/UserPicture.h"

#include "Player/User.h"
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
    utils::scaleToSize(addSprite(_face, "friends_silhouette"), _size, _size);
    _face->addChild(NetPicture::create(user->isSilhouette() ? "" : user->getPicture(), _size));
}

}  // namespace vorlane
