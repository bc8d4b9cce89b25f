#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class AvatarData;

// The avatar in its frame, as both wardrobes show it. Something turns there until it is drawn.
class AvatarPreview : public CCNode {
public:
    static AvatarPreview* create(const std::string& background, float size);

    void showAvatar(const AvatarData& avatar);
    void showSpinner();

private:
    float _size = 0;
    CCNode* _content = nullptr;
};

}  // namespace vorlane
