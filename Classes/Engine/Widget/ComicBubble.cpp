/*
 * Lays out a stretched background with an arrow at one of its edges. setInnerSize() does the work,
 * first for the constructor and again when the owner gives another size: it adds the padding,
 * stretches the background, then has _placeArrow() move the arrow and say by how much the bubble
 * grows. Either picture may be null and is then left out.
 */
#include "Widget/ComicBubble.h"

#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

ComicBubble* ComicBubble::create(const std::string& backgroundFrame, const std::string& arrowFrame, int arrowSide, const CCSize& innerSize,
                                 int padding, float arrowOffset) {
    return autoreleased(new ComicBubble(backgroundFrame, arrowFrame, arrowSide, innerSize, padding, arrowOffset));
}

ComicBubble::ComicBubble(const std::string& backgroundFrame, const std::string& arrowFrame, int arrowSide, const CCSize& innerSize, int padding,
                         float arrowOffset)
    : _arrowSide(arrowSide), _padding(padding), _arrowOffset(arrowOffset) {
    _background = CCScale9Sprite::createWithSpriteFrameName(backgroundFrame);
    if (_background) addChild(_background);
    _arrow = CCSprite::createWithSpriteFrameName(arrowFrame);
    if (_arrow) {
        _arrow->setScale(0.7f);
        addChild(_arrow);
    }
    setInnerSize(innerSize);
}

ComicBubble::~ComicBubble() = default;

void ComicBubble::setInnerSize(const CCSize& size) {
    const auto margin = static_cast<float>(2 * _padding);
    // With a padding of 10, an inner size of 100 x 50 gives a background of 120 x 70.
    _size = CCSize(size.width + margin, size.height + margin);
    if (_background) _background->setPreferredSize(_size);
    // The arrow is placed by the size of the background alone, so its reach is added afterwards.
    const float reach = _placeArrow(_size);
    if (_arrowSide == ArrowLeft || _arrowSide == ArrowRight) _size.width += reach;
    else _size.height += reach;
}

// Answers how far it reaches out.
float ComicBubble::_placeArrow(const CCSize& background) {
    if (!_arrow) return 0;
    const float x = background.width / 2 - _arrowOffset, y = background.height / 2 - _arrowOffset;
    switch (_arrowSide) {
        case ArrowLeft:
            _arrow->setRotation(-90);
            _arrow->setPositionX(-x);
            break;
        case ArrowRight:
            _arrow->setRotation(90);
            _arrow->setPositionX(x);
            break;
        case ArrowTop:
            _arrow->setRotation(0);
            _arrow->setPositionY(y);
            break;
        default: _arrow->setRotation(180); _arrow->setPositionY(-y);
    }
    // The bounding box takes in scale and rotation, so a side arrow's width is what points
    // outward. Half of it counts, as the sprite is placed by its middle.
    const CCSize arrow = _arrow->boundingBox().size;
    return (_arrowSide == ArrowLeft || _arrowSide == ArrowRight ? arrow.width : arrow.height) / 2;
}

}  // namespace vorlane
