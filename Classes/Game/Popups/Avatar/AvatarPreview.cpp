/*
 * Keeps one thing at a time in a square frame, the picture of an avatar or a spinner, and each
 * call clears away what was there.
 */
#include "Popups/Avatar/AvatarPreview.h"

#include "Managers/Avatar/AvatarManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

AvatarPreview* AvatarPreview::create(const std::string& background, float size) {
    constexpr float kRim = 8;
    auto* preview = autoreleased(new AvatarPreview);
    utils::scaleToSize(addSprite(preview, background), size, size);
    // The rim is left free on both sides: a frame of 640 holds a picture of 624.
    preview->_size = size - 2 * kRim;
    preview->_content = addGroup(preview);
    preview->showSpinner();
    return preview;
}

void AvatarPreview::showAvatar(const AvatarData& avatar) {
    _content->removeAllChildren();
    CCSprite* picture = AvatarManager::getInstance()->createAvatarPicture(avatar);
    // Without a picture the frame stays empty, as the old content is already gone.
    if (!picture) return;
    utils::scaleToSize(picture, _size, _size);
    _content->addChild(picture);
}

void AvatarPreview::showSpinner() {
    _content->removeAllChildren();
    _content->addChild(utils::createWaitSpinner());
}

}  // namespace vorlane
