/*
 * Makes blurred, darkened copies of a scene's picture to fill the space behind or around it, and
 * shades for its sides. The blur comes from drawing the picture into ever smaller textures and
 * enlarging it again; a missing picture passes through these steps as null.
 */
#include "Screens/Stage/backdrop.h"

#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

// Twice as wide as high, whatever its shape. Null without a picture.
CCSprite* redraw(CCSprite* picture, int width) {
    if (!picture) return nullptr;
    const auto side = static_cast<float>(width);
    utils::scaleToSize(picture, side, side / 2);
    CCSprite* drawn = utils::renderNodeToSprite(picture, false, {0.5f, 0.5f});
    // A rendered texture comes out upside down in OpenGL, so each pass has to turn it back before
    // the next one draws it.
    if (drawn) drawn->setFlipY(true);
    return drawn;
}

// A small copy, enlarged again, is out of focus. By halves and doubles, or one would see its pixels.
CCSprite* createSoftCopy(const std::string& picturePath, int smallest, int width) {
    constexpr int kLargest = 1024;
    CCSprite* copy = CCSprite::create(picturePath);
    // For 64 and 512 the widths are 1024, 512, 256, 128, 64 and then 128, 256, 512. A lower
    // smallest width loses more detail.
    for (int each = kLargest; each >= smallest; each /= 2) copy = redraw(copy, each);
    for (int each = 2 * smallest; each <= width; each *= 2) copy = redraw(copy, each);
    return copy;
}

}  // namespace

CCSprite* createBackdrop(const std::string& picturePath, const CCRect& area) {
    CCSprite* backdrop = createSoftCopy(picturePath, 512, 1024);
    if (!backdrop) return nullptr;
    backdrop->setColor({110, 110, 120});
    utils::scaleToSize(backdrop, area.size.width, area.size.height);
    backdrop->setPosition(area.getMidX(), area.getMidY());
    return backdrop;
}

CCSprite* createSurroundings(const std::string& picturePath) {
    CCSprite* copy = createSoftCopy(picturePath, 64, 512);
    if (!copy) return nullptr;
    const CCSize size = copy->getContentSize(), picture = CCSprite::create(picturePath)->getContentSize();
    copy->getTexture()->setTexParameters(GL_LINEAR, GL_LINEAR, GL_MIRRORED_REPEAT, GL_MIRRORED_REPEAT);
    // Three by three tiles, of which the middle one is the upright picture; mirroring makes the
    // neighbours meet without a seam. OpenGL ES 2.0 repeats only textures with power-of-two sides,
    // so mind that when changing the 512.
    copy->setTextureRect(CCRect(-size.width, -size.height, 3 * size.width, 3 * size.height));
    // The copy is always 2 to 1, so each axis needs its own factor to regain the picture's shape.
    copy->setScale(picture.width / size.width, picture.height / size.height);
    // A third of the way in lies the lower left corner of the middle tile, which thus lands on the
    // node's position.
    copy->setAnchorPoint({1 / 3.0f, 1 / 3.0f});
    copy->setColor({155, 155, 168});
    return copy;
}

void addSideShades(CCNode* picture) {
    constexpr float kWidth = 70;
    const CCSize size = picture->getContentSize();
    for (const bool isRight : {false, true}) {
        // The shades lie outside the picture: their middles are 35 points beyond its edges.
        CCSprite* shade = addSprite(picture, "ho_picture_shade", {isRight ? size.width + kWidth / 2 : -kWidth / 2, size.height / 2});
        shade->setFlipX(isRight);
        shade->setOpacity(190);
        utils::scaleToSize(shade, kWidth, size.height);
    }
}

}  // namespace vorlane
