#include "Screens/Map/MapTeammateThumb.h"

#include "Managers/Social/Teammate.h"
#include "Util/utils.h"
#include "Widget/NetPicture.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

MapTeammateThumb* MapTeammateThumb::create(const Teammate* teammate) {
    constexpr float kPictureSize = 65;
    auto* thumb = autoreleased(new MapTeammateThumb);
    thumb->setCascadeOpacityEnabled(true);
    CCSprite* frame = addSprite(thumb, "map_teammate_thumb");
    frame->setPosition(frame->getContentSize().width / 2, -frame->getContentSize().height / 2);
    CCNode* face = addGroup(thumb, frame->getPosition() + CCPoint(0, 2));
    utils::scaleToSize(addSprite(face, "map_default_teammate_pic"), kPictureSize, kPictureSize);
    face->addChild(NetPicture::create(teammate->isSilhouette() ? "" : teammate->getPicture(), kPictureSize));
    return thumb;
}

}  // namespace vorlane
