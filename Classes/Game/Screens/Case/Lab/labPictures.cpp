#include "Screens/Case/Lab/labPictures.h"

#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane::labPictures {

// Later cities bring their own.
CCSprite* createRoom(const std::string& firstFrame) {
    const std::string path = utils::getCityId() == 1 ? "" : FileUtils::resolveContentPath(utils::resolveResourcePath("common:bg_forensics", ".webp"));
    return path.empty() ? createSprite(firstFrame) : CCSprite::create(path);
}

}  // namespace vorlane::labPictures
