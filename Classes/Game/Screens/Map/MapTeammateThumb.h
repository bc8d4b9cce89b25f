#pragma once

#include "Network/ImageCacheManager.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class Teammate;

// The portrait of a teammate beside the case that they play. Its position is its upper left corner.
class MapTeammateThumb : public CCNodeRGBA, public ImageCacheManagerDelegate {
public:
    static MapTeammateThumb* create(Teammate* teammate);
    ~MapTeammateThumb() override;
    void onImageRequestFinished(bool error, int64_t code, HttpImageRequest* request) override;

private:
    MapTeammateThumb() = default;
    void _build(Teammate* teammate);
    void _requestPicture(const std::string& url);

    CCNode* _holder = nullptr;
    CCNode* _defaultPicture = nullptr;
    HttpImageRequest* _request = nullptr;  // the cache's
};

}  // namespace vorlane
