/*
 * Requests a picture through the image cache, with a group node for it to go into, and withdraws
 * the request if this node goes first.
 */
#include "Widget/NetPicture.h"

#include "Widget/parts.h"

namespace vorlane {

NetPicture* NetPicture::create(const std::string& url, float size) {
    auto* picture = autoreleased(new NetPicture);
    picture->setCascadeOpacityEnabled(true);
    if (url.empty()) return picture;
    auto* request = new HttpImageRequest(url, addGroup(picture));  // which it holds as long as it runs
    request->setImageParams(static_cast<int>(size), static_cast<int>(size), HttpImageRequest::kCover);
    request->setDelegate(picture);
    picture->_running = request;
    if (ImageCacheManager::getInstance()->request(request)) delete request;
    return picture;
}

NetPicture::~NetPicture() {
    if (!_running) return;
    // Detached before cancelling, so that nothing calls back into an object that is being
    // destroyed.
    _running->setDelegate(nullptr);
    ImageCacheManager::getInstance()->cancel(_running);
}

}  // namespace vorlane
