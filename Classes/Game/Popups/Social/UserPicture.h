#pragma once

#include "Network/ImageCacheManager.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class User;

// The picture that somebody has in the social network, in a frame. Until it has come, and for people without one, a silhouette.
class UserPicture : public CCNode, public ImageCacheManagerDelegate {
public:
    static UserPicture* create(const User* user, float size, const std::string& frame);
    ~UserPicture() override;

    void setUser(const User* user);  // instead of the one before
    void onImageRequestFinished(bool error, int64_t code, HttpImageRequest* request) override;

private:
    explicit UserPicture(float size) : _size(size) {}
    void _cancel();

    const LoadedSheet _sheet{"data/app/ui/popup/friends/friends_popup.plist"};
    const float _size;
    CCNode* _face = nullptr;  // child
    HttpImageRequest* _request = nullptr;  // the cache's, while it is under way
};

}  // namespace vorlane
