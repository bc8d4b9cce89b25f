#pragma once

#include <string>

#include "Network/ImageCacheManager.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class User;

// Name and picture of somebody in the car. The player's name stands to the right of the picture, another's to the left.
class CarAnimScreenUserProfil : public CCNodeRGBA, public ImageCacheManagerDelegate {
public:
    static CarAnimScreenUserProfil* create(User* user, bool isPlayer);
    ~CarAnimScreenUserProfil() override;

    void onImageRequestFinished(bool error, int64_t code, HttpImageRequest* request) override { _request = nullptr; }

private:
    void _build(User* user, bool isPlayer);
    void _addPicture(User* user, float side);
    void _requestPicture(const std::string& url);

    CCNode* _picture = nullptr;            // a child
    HttpImageRequest* _request = nullptr;  // while it runs
};

}  // namespace vorlane
