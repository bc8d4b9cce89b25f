/*
 * Fits a scene picture into the given area and puts it in a layer that pans and zooms. Items live
 * in a child of the picture with the picture's own size, so they follow both its fixed fit scale
 * and the changing zoom. Window points have to go back through that child before they are compared
 * with items.
 */
#include "Screens/Stage/HOScene.h"

#include <vector>

#include "Screens/Stage/HOItem.h"
#include "Screens/Stage/backdrop.h"
#include "Util/utils.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr CCSize kUsualSize{2048, 1294};
constexpr float kReach = 60;  // points of the picture around a finger
constexpr float kIntroTime = 2.45f;

}  // namespace

HOScene* HOScene::create(const std::string& picturePath, const CCRect& area) {
    auto* scene = autoreleased(new HOScene);
    scene->_area = area;
    scene->_addPicture(picturePath);
    return scene;
}

void HOScene::_addPicture(const std::string& picturePath) {
    _picture = CCSprite::create(picturePath);
    if (!_picture) {
        // A missing picture is replaced by an empty sprite of the usual size, so the scales, the
        // pan limits and the item layer still have a size to work with.
        _picture = CCSprite::create();
        _picture->setContentSize(kUsualSize);
    }
    _picture->setAnchorPoint(CCPointZero);
    const CCSize size = _picture->getContentSize();
    _picture->setScale(utils::getFitScale(_area.size, size.width, size.height));
    if ((_surroundings = createSurroundings(picturePath))) _picture->addChild(_surroundings, -1);
    addSideShades(_picture);
    _itemLayer = CCNode::create();
    _itemLayer->setContentSize(size);
    _picture->addChild(_itemLayer);

    _panZoom = LayerPanZoom::create();
    _panZoom->setPannableSize(size.width * _picture->getScale(), size.height * _picture->getScale());
    _panZoom->setPanBounds(_area);
    _panZoom->setTouchArea(_area);
    _panZoom->addChild(_picture);
    zoomOut(0);
    addChild(_panZoom);
}

void HOScene::visit() {
    // Checked at each drawing, since panning and zooming change how much the picture covers.
    if (_surroundings) _surroundings->setVisible(!utils::fillsArea(_picture, _area));
    CCNode::visit();
}

void HOScene::playIntro() {
    const CCRect picture = _picture->boundingBox();
    _panZoom->focusOn({picture.getMidX(), picture.getMidY()}, 2, false);
    zoomOut(kIntroTime);
}

void HOScene::zoomOut(float seconds) { _panZoom->zoomOutAnimated(seconds); }

void HOScene::zoomTo(const HOItem* item, float scale, float seconds) {
    const CCPoint middle(_area.getMidX(), _area.getMidY()), place = item->getNode()->getPosition() * _picture->getScale();
    _panZoom->cancelTouches();
    _panZoom->runAction(CCEaseSineInOut::create(CCScaleTo::create(seconds, scale)));
    // With the middle at (500, 400), a place of (300, 200) and scale 2, the layer goes to (-100,
    // 0).
    _panZoom->runAction(CCEaseSineInOut::create(CCMoveTo::create(seconds, middle - place * scale)));
}

HOItem* HOScene::findItemAt(const CCPoint& point, CCArray* candidates) const {
    std::vector<HOItem*> items;
    for (auto* item : candidates->as<HOItem>()) items.push_back(item);
    // The reach is in picture points: at a total scale of 2 it covers 120 points of the window.
    return HOItem::findAt(items, _itemLayer->convertToNodeSpace(point), kReach);
}

}  // namespace vorlane
