/*
 * Builds a centred picture as wide as the window, lays an optional film in its middle and puts a
 * black layer behind both. The constructor starts from a height limit chosen by the window's shape
 * and lowers it to the height of the picture. The result is what getOpening hands out, fixed from
 * then on.
 */
#include "Screens/Dialog/ChapterScenery.h"

#include <algorithm>

#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"
#include "gaf/GAFAnimatedObject.h"

namespace vorlane {

namespace {

constexpr float kOpening = 560;

}  // namespace

ChapterScenery* ChapterScenery::create(const std::string& name) { return autoreleased(new ChapterScenery(name)); }

ChapterScenery::ChapterScenery(const std::string& name) : _opening(isWide() ? kWideOpening : kOpening) {
    const CCSize window = getWindowSize();
    const std::string path = FileUtils::resolveContentPath(name + ".webp"), film = FileUtils::resolveContentPath(name + ".gaf");
    if (CCSprite* picture = path.empty() ? nullptr : CCSprite::create(path)) {
        utils::scaleToWidth(picture, window.width, true);
        picture->setPosition(window.width / 2, window.height / 2);
        addChild(picture);
        // boundingBox takes in the scale set above, so this has to follow scaleToWidth. A picture
        // 480 high turns a limit of 560 into 480.
        _opening = std::min(_opening, picture->boundingBox().size.height);
        GAFAsset* asset = film.empty() ? nullptr : GAFAsset::create(film);
        if (asset) picture->addChild(_film = asset->createObject());
        if (_film) _film->setPosition(picture->getContentSize().width / 2, picture->getContentSize().height / 2);
    }
    // Black where the picture is missing; what the halves of the curtain hide needs none.
    CCLayerColor* ground = CCLayerColor::create({0, 0, 0, 255}, window.width, _opening);
    // The layer stands on its lower left corner: an opening of 560 in a window 1536 high begins at
    // 488.
    ground->setPosition(0, (window.height - _opening) / 2);
    addChild(ground, -1);
}

bool ChapterScenery::isWide() { return getWindowSize().width / getWindowSize().height > 1.5f; }

void ChapterScenery::setProgress(float share) {
    if (_film) _film->showShare(share);
}

}  // namespace vorlane
