/*
 * Sets the blur program of a sprite and gives it a blur size, along with a contrast in a
 * flashback.
 */
#include "Effect/StillPicture.h"

#include <algorithm>
#include <cmath>

namespace vorlane {

StillPicture* StillPicture::create(CCTexture2D* texture, bool isFlashback) {
    auto* picture = autoreleased(new StillPicture(isFlashback));
    return picture->initWithTexture(texture) ? picture : nullptr;
}

void StillPicture::blur(float strength) {
    constexpr float kFlashbackContrast = 0.7f;
    const CCSize own = getContentSize();
    // At 400 by 100 shape is 2 and the size is strength by 4 * strength hundredths: both come to 4
    // * strength in pixels.
    const float shape = std::sqrt(std::max(own.width, 1.0f) / std::max(own.height, 1.0f));  // a light stays round
    const CCSize size(2 * strength / shape, 2 * strength * shape);                          // hundredths of the picture
    setShaderProgram(_isFlashback ? getShaderGreyAndBlur() : getShaderBlur());
    if (_isFlashback) setFlashbackBlur(size, kFlashbackContrast);
    else setBlurSize(size);
}

}  // namespace vorlane
