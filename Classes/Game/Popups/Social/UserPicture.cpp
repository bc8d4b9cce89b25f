#include "Popups/Social/UserPicture.h"

#include "Player/User.h"
#include "Util/utilsNodes.h"
#include "Widget/AssetManager.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

UserPicture* UserPicture::create(const User* user, float size, const std::string& frame) {
    auto* picture = autoreleased(new UserPicture(size));
    picture->addChild(picture->_face = CCNode::create());
    if (CCSprite* border = AssetManager::getInstance()->createSprite(frame)) {
        utils::scaleToSize(border, size * 1.2f, size * 1.2f);
        picture->addChild(border);
    }
    picture->setUser(user);
    return picture;
}

UserPicture::~UserPicture() { _cancel(); }

void UserPicture::_cancel() {
    if (!_request) return;
    _request->setDelegate(nullptr);
    ImageCacheManager::getInstance()->cancel(_request);
    _request = nullptr;
}

void UserPicture::setUser(const User* user) {
    _cancel();
    _face->removeAllChildren();
    if (CCSprite* silhouette = AssetManager::getInstance()->createSprite("friends_silhouette")) {
        utils::scaleToSize(silhouette, _size, _size);
        _face->addChild(silhouette);
    }
    if (user->isSilhouette() || user->getPicture().empty()) return;
    _request = new HttpImageRequest(user->getPicture(), _face);
    _request->setImageParams(static_cast<int>(_size), static_cast<int>(_size), HttpImageRequest::kCover);
    _request->setDelegate(this);
    HttpImageRequest* request = _request;
    if (!ImageCacheManager::getInstance()->request(request)) return;
    _request = nullptr;
    delete request;
}

void UserPicture::onImageRequestFinished(bool error, int64_t code, HttpImageRequest* request) { _request = nullptr; }

}  // namespace vorlane
