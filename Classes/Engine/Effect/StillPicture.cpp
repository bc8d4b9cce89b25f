#include "Effect/StillPicture.h"

namespace vorlane {

StillPicture* StillPicture::create(CCTexture2D* texture, bool isFlashback) {
    auto* picture = autoreleased(new StillPicture(isFlashback));
    return picture->initWithTexture(texture) ? picture : nullptr;
}

void StillPicture::blur(float strength) {
    constexpr float kFlashbackContrast = 0.7f;
    const CCSize size(2 * strength, 2 * strength);  // hundredths of the picture
    setShaderProgram(_isFlashback ? getShaderGreyAndBlur() : getShaderBlur());
    if (_isFlashback) setFlashbackBlur(size, kFlashbackContrast);
    else setBlurSize(size);
}

}  // namespace vorlane
