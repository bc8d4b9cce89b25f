/*
 * Joins a frame and a face in one node, which passes its opacity on to both.
 */
#include "Screens/Map/MapTeammateThumb.h"

#include "Managers/Social/Teammate.h"
#include "Popups/Social/UserPicture.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

MapTeammateThumb* MapTeammateThumb::create(const Teammate* teammate) {
    constexpr float kPictureSize = 65;
    auto* thumb = autoreleased(new MapTeammateThumb);
    thumb->setCascadeOpacityEnabled(true);
    CCSprite* frame = addSprite(thumb, "map_teammate_thumb");
    // A frame of 80 by 90 gets its centre at (40, -45), so the node's origin is its upper left
    // corner.
    frame->setPosition(frame->getContentSize().width / 2, -frame->getContentSize().height / 2);
    UserPicture::addFace(addGroup(thumb, frame->getPosition() + CCPoint(0, 2)), teammate, kPictureSize, "map_default_teammate_pic");
    return thumb;
}

}  // namespace vorlane
