#pragma once

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNode.h"

namespace vorlane {

class User;

// Somebody's face in a frame: the avatar that he has made, else his picture in the social network, else the avatar that every player
// begins with. People who don't play are a silhouette until their picture has come.
class UserPicture : public CCNode {
public:
    static UserPicture* create(const User* user, float size, const std::string& frame);
    void setUser(const User* user);  // instead of the one before

    static void addFace(CCNode* parent, const User* user, float size, const std::string& silhouetteFrame);  // alone, in the middle

private:
    explicit UserPicture(float size) : _size(size) {}

    const LoadedSheet _sheet{"data/app/ui/popup/friends/friends_popup.plist"};
    const float _size;
    CCNode* _face = nullptr;  // child
};

}  // namespace vorlane
