#include "Screens/Map/MapTeammateThumb.h"

#include "Managers/Social/Teammate.h"
#include "Util/utils.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kPictureSize = 65;

}  // namespace

MapTeammateThumb* MapTeammateThumb::create(Teammate* teammate) {
    auto* thumb = autoreleased(new MapTeammateThumb);
    thumb->_build(teammate);
    return thumb;
}

MapTeammateThumb::~MapTeammateThumb() {
    if (!_request) return;
    _request->setDelegate(nullptr);
    ImageCacheManager::getInstance()->cancel(_request);
}

void MapTeammateThumb::_build(Teammate* teammate) {
    setCascadeOpacityEnabled(true);
    CCSprite* frame = CCSprite::createWithSpriteFrameName("map_teammate_thumb");
    const CCPoint middle(frame->getContentSize().width / 2, -frame->getContentSize().height / 2);
    frame->setPosition(middle);
    addChild(frame);
    CCNodeRGBA* holder = CCNodeRGBA::create();
    holder->setCascadeOpacityEnabled(true);
    holder->setPosition(middle + CCPoint(0, 2));
    addChild(_holder = holder);
    _defaultPicture = CCSprite::createWithSpriteFrameName("map_default_teammate_pic");
    utils::scaleToSize(_defaultPicture, kPictureSize, kPictureSize);
    _holder->addChild(_defaultPicture);
    if (!teammate->isSilhouette() && !teammate->getPicture().empty()) _requestPicture(teammate->getPicture());
}

void MapTeammateThumb::_requestPicture(const std::string& url) {
    auto* request = new HttpImageRequest(url, _holder);
    request->setImageParams(kPictureSize, kPictureSize, HttpImageRequest::kStretch);
    request->setDelegate(this);
    _request = request;
    if (!ImageCacheManager::getInstance()->request(request)) return;
    _request = nullptr;
    delete request;
}

void MapTeammateThumb::onImageRequestFinished(bool error, int64_t code, HttpImageRequest* request) {
    if (!error && request->getImage()) _defaultPicture->removeFromParent();
    _request = nullptr;
}

}  // namespace vorlane
