/*
 * Gets pictures for nodes from files or the net, with one transfer at a time for each address.
 * ImageCacheManager::request tries the file first, then joins a pending request for the same
 * address, and only then starts a worker. All ways end in HttpImageRequest::_finish, which decodes
 * and saves what was fetched, passes the data on to the waiting requests, places the sprite and
 * tells the user. _pending holds plain pointers, so an entry must go before its request is
 * deleted.
 */
#include "Network/ImageCacheManager.h"

#include <algorithm>
#include <set>

#include "Network/HTTPManager.h"
#include "Util/FileUtils.h"
#include "Util/crypto.h"
#include "Util/platform.h"
#include "Util/utilsNodes.h"
#include "cocos2d/textures/CCImage.h"
#include "cocos2d/textures/CCTexture2D.h"

namespace vorlane {

namespace {

std::string getFolder() { return FileUtils::joinPath(FileUtils::getTemporaryPath(), "images"); }
std::string getFileName(const std::string& url) { return crypto::sha1HexOfString(url); }

}  // namespace

// --- a request

void HttpImageRequest::setImageParams(int width, int height, int fit) {
    _width = width;
    _height = height;
    _fit = fit;
}

// A file that holds no picture is dropped, so that it is fetched anew.
bool HttpImageRequest::_loadFromCache() {
    if (!FileUtils::fileExists(_cachePath)) return false;
    // Without a node the file alone is enough, and decoding it is spared.
    if (!_target) return true;
    _image = CCSprite::create(_cachePath);
    if (!_image) FileUtils::removeFile(_cachePath);
    return _image != nullptr;
}

void HttpImageRequest::_finish(bool error, int64_t code) {
    // A picture from the cache leaves response empty, so it is neither decoded nor saved a second
    // time.
    const bool isFetched = isSuccess(error, code) && !_image && !response.empty();
    if (isFetched) _takePicture();
    for (const auto& other : _waiting) {
        // Each waiting request gets the data itself, as it needs a sprite of its own and may have
        // another _cachePath.
        if (isFetched) other->response = response;
        other->_finish(error, code);
    }
    if (!_user) return;
    // Comes before the callback, so that the user finds the picture in its node.
    _placeImage();
    _user->onImageRequestFinished(error, code, this);
}

void HttpImageRequest::_takePicture() {
    CCImage picture;
    // Decoding comes before saving, which keeps an error page sent with status 200 out of the
    // cache.
    if (!picture.initWithImageData(response.data(), static_cast<int>(response.size()))) return;
    saveResponseToFile(_cachePath);
    // No texture is made when nobody is left to see it.
    if (!_user || !_target) return;
    const auto texture = RefPtr<CCTexture2D>::adopt(new CCTexture2D);
    if (texture->initWithImage(&picture)) _image = CCSprite::createWithTexture(texture);
}

void HttpImageRequest::_placeImage() {
    // A node without a parent has left the screen; the user is told all the same.
    if (!_image || !_target || !_target->getParent()) return;
    _target->addChild(_image);
    if (_width < 1 || _height < 1) return;
    const CCSize size(static_cast<float>(_width), static_cast<float>(_height));
    if (_fit == kStretch) utils::scaleToSize(_image, size.width, size.height);
    if (_fit == kInside) _image->setScale(utils::getNodeFitScale(_image, size));
    if (_fit == kCover) _image->setScale(utils::getNodeFillScale(_image, size));
}

// --- the cache

ImageCacheManager* ImageCacheManager::getInstance() {
    static auto* manager = new ImageCacheManager;
    return manager;
}

ImageCacheManager::ImageCacheManager() : _manager(RefPtr<HTTPManager>::adopt(new HTTPManager("ImageCacheManager"))) {}

bool ImageCacheManager::request(HttpImageRequest* request) {
    return this->request(request, FileUtils::joinPath(getFolder(), getFileName(request->url)));
}

bool ImageCacheManager::request(HttpImageRequest* request, const std::string& cachePath) {
    request->_cachePath = cachePath;
    request->delegate = this;
    if (request->_loadFromCache()) {
        // The callback runs before request returns. The expected status makes the hit look like a
        // finished download.
        request->_finish(false, request->getExpectedStatus());
        return true;
    }
    const auto pending = _pending.find(request->url);
    if (pending != _pending.end()) {
        // Owned by the pending request from here on, and deleted along with it.
        pending->second->_waiting.emplace_back(request);
        return false;
    }
    // Asked only after the cache, so that stored pictures also appear offline.
    if (request->url.empty() || !platform::isNetworkReachable()) {
        request->_finish(true, request->url.empty() ? HTTPWorker::kFailed : kNoNetwork);
        return true;
    }
    _pending[request->url] = request;
    _manager->addWorker(request);
    return false;
}

void ImageCacheManager::fetch(const std::string& url) {
    auto request = std::make_unique<HttpImageRequest>(url, nullptr);
    // False means that the manager or a waiting list owns the request now; without the release it
    // would be deleted twice.
    if (!this->request(request.get())) request.release();
}

void ImageCacheManager::onRequestFinished(bool error, int64_t code, HTTPWorker* worker) {
    auto* request = static_cast<HttpImageRequest*>(worker);
    const auto pending = _pending.find(request->url);
    // Erased before _finish, so that a user who asks for the same address in the callback starts a
    // new transfer and doesn't join one that is about to be deleted.
    if (pending != _pending.end() && pending->second == request) _pending.erase(pending);
    request->_finish(error, code);
}

// Where others wait for the same picture, only this one's user leaves.
void ImageCacheManager::cancel(HttpImageRequest* request) {
    if (request->_waiting.empty()) _manager->cancel(request);
    else request->setDelegate(nullptr);
}

void ImageCacheManager::cancelAll() { _manager->cancelAll(); }

void ImageCacheManager::clearCacheExcept(const std::vector<std::string>& urls) {
    std::set<std::string> kept;
    // Compared by hashed name, since an address can't be won back from its file. An empty list
    // removes all files.
    for (const std::string& url : urls) kept.insert(getFileName(url));
    for (const std::string& name : FileUtils::listFiles(getFolder(), false)) {
        if (kept.count(name) == 0) FileUtils::removeFile(FileUtils::joinPath(getFolder(), name));
    }
}

}  // namespace vorlane
