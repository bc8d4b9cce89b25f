/*
 * Makes a picture from a texture, or null if that fails, and softens it with a shader that is also
 * grey for flashbacks.
 */
#include "Screens/Dialog/StillPicture.h"

#include "cocos2d/director/CCDirector.h"

namespace vorlane {

StillPicture* StillPicture::create(CCTexture2D* texture, bool isFlashback) {
    auto* picture = new StillPicture(isFlashback);
    picture->autorelease();
    return picture->initWithTexture(texture) ? picture : nullptr;
}

void StillPicture::blur(float strength) {
    constexpr float kFlashbackContrast = 0.7f;
    const CCSize window = CCDirector::sharedDirector()->getWinSize();
    // Relative to the window: a strength of 0.8 at a width of 1600 gives 3.2 / 1600 = 0.002.
    const CCSize size(4 * strength / window.width, 4 * strength / window.height);
    setShaderProgram(_isFlashback ? getShaderGreyAndBlur() : getShaderBlur());
    if (_isFlashback) setFlashbackBlur(size, kFlashbackContrast);
    else setBlurSize(size);
}

}  // namespace vorlane
