#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Network/HTTPWorker.h"
#include "cocos2d/base/CCDictionary.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

class HttpImageRequest;

class ImageCacheManagerDelegate {
public:
    virtual ~ImageCacheManagerDelegate() = default;
    // Once, on the main thread; without an error the picture stands in its node, unless there was none to be had.
    virtual void onImageRequestFinished(bool error, int64_t code, HttpImageRequest* request) = 0;
};

// A picture from the net, for a node of the screen. Without a node it only goes to the cache.
class HttpImageRequest : public HTTPWorker {
public:
    enum Fit { kStretch, kInside, kCover };

    HttpImageRequest(const std::string& url, CCNode* target) : HTTPWorker(url), _target(target) {}

    void setImageParams(int width, int height, int fit);                         // unscaled without them
    void setDelegate(ImageCacheManagerDelegate* delegate) { _user = delegate; }  // null when the user leaves before the end
    void setUserData(CCDictionary* data) { _userData = data; }                   // for the user
    CCDictionary* getUserData() const { return _userData; }
    CCSprite* getImage() const { return _image; }  // null until there is one

private:
    friend class ImageCacheManager;
    bool _loadFromCache();
    void _finish(bool error, int64_t code);
    void _takePicture();
    void _placeImage();

    const RefPtr<CCNode> _target;
    int _width = 0, _height = 0, _fit = kStretch;
    RefPtr<CCSprite> _image;
    RefPtr<CCDictionary> _userData;
    std::string _cachePath;
    ImageCacheManagerDelegate* _user = nullptr;
    std::vector<std::unique_ptr<HttpImageRequest>> _waiting;  // for the same picture
};

// Fetches pictures once and keeps them as files, named after their addresses. Main thread only.
class ImageCacheManager : public HTTPWorkerDelegate {
public:
    static constexpr int64_t kNoNetwork = -100;  // a code of errors

    static ImageCacheManager* getInstance();

    // True when the request has ended already, from the cache or for want of a network: then it is still the caller's to delete.
    // Otherwise it is the cache's. The second form keeps the picture in a file of the caller's.
    bool request(HttpImageRequest* request);
    bool request(HttpImageRequest* request, const std::string& cachePath);
    void fetch(const std::string& url);  // for later
    void cancel(HttpImageRequest* request);
    void cancelAll();

    void clearCache() { clearCacheExcept({}); }
    void clearCacheExcept(const std::vector<std::string>& urls);

    void onRequestFinished(bool error, int64_t code, HTTPWorker* worker) override;

private:
    ImageCacheManager();

    const RefPtr<HTTPManager> _manager;
    std::map<std::string, HttpImageRequest*> _pending;  // by address: the one that fetches it
};

}  // namespace vorlane
