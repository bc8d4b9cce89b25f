#pragma once

#include <string>

#include "Network/ImageCacheManager.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

// A square picture from the net, such as that of a person. Empty until it has come: what stands in for it lies below.
class NetPicture : public CCNodeRGBA, public ImageCacheManagerDelegate {
public:
    static NetPicture* create(const std::string& url, float size);  // "": stays empty
    ~NetPicture() override;
    void onImageRequestFinished(bool error, int64_t code, HttpImageRequest* request) override { _running = nullptr; }

private:
    NetPicture() = default;

    HttpImageRequest* _running = nullptr;  // the cache's
};

}  // namespace vorlane
