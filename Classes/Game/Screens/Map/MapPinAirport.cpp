/*
 * Shows the way to a neighbouring city, with that city's download as a bar in the progress layer.
 * refresh() reads the state of the download and chooses sprite, icon and bar from it;
 * setDownloadProgress() then only moves a target, which update() approaches step by step. create()
 * runs refresh() before it hands out the pin, because setVisible() and setPressed() use the bar
 * without a check.
 */
#include "Screens/Map/MapPinAirport.h"

#include <cmath>

#include "App/cityLook.h"
#include "Case/CurrentCity.h"
#include "Content/CityDownloadManager.h"
#include "Effect/QBDrawNode.h"
#include "Screens/Map/MapScreen.h"
#include "Util/utils.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr float kBarWidth = 100, kBarHeight = 58;

}  // namespace

// In city 3 the End pin leads to city 4 and the Start pin to city 2.
MapPinAirport::MapPinAirport(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, Kind kind)
    : MapPin(screen, layers, point), _targetCity(CurrentCity::getInstance()->getCityId() + (kind == End ? 1 : -1)) {}

MapPinAirport* MapPinAirport::create(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, Kind kind) {
    auto* pin = autoreleased(new MapPinAirport(screen, layers, point, kind));
    pin->refresh();
    pin->setTouchEnabled(true);
    return pin;
}

void MapPinAirport::refresh() {
    const CityDownloadManager* downloads = CityDownloadManager::getInstance();
    // A target below 1, as for the Start pin of city 1, has nothing to install and gets the normal
    // frame.
    const bool installed = _targetCity < 1 || downloads->isCityInstalled(_targetCity);
    const std::string frame = getCityLook().airport;
    setPinSprite(installed ? frame : frame + "_dl", {8, -8});

    const FileDownload* download = downloads->getDownload(_targetCity);
    const bool failed = !download && downloads->hasDownloadFailed(_targetCity);
    const CCPoint place = getPinSprite()->getPosition() + CCPoint(64, 138) * kPinScale;
    replacePiece(_icon, download ? "map_case_icon_download" : failed ? "map_case_icon_failed" : "", 0.5f, place);
    if (download) _shownProgress = _targetProgress = download->getProgress();
    if (!download && !failed) _shownProgress = _targetProgress = -1;
    _drawProgress(failed);
}

void MapPinAirport::update(float dt) {
    if (_shownProgress < 0 || _shownProgress == _targetProgress) return;
    utils::smoothTowardF(_shownProgress, _targetProgress, 8, 0.05f);
    _drawProgress(false);
}

void MapPinAirport::_drawProgress(bool failed) {
    if (!_bar) {
        _bar = QBDrawNode::create();
        _bar->setPosition(getPoint() + CCPoint(6, 41));
        getLayers().progress->addChild(_bar);
    }
    // Cut to whole units: 25 percent of 58 is 14.5 and gives 14.
    const float height = std::floor(utils::mapRange(_shownProgress, 0, 100, 0, kBarHeight, true));
    _bar->drawRect(CCRect(-kBarWidth / 2, 0, kBarWidth, height), failed ? ccColor4F{1, 0, 0, 1} : ccColor4F{0, 0, 1, 1});
}

void MapPinAirport::setVisible(bool isShown) {
    MapPin::setVisible(isShown);
    // The bar is a child of the progress layer, so hiding this node wouldn't hide it. The base
    // goes first, as a shown pin may still be covered.
    _bar->setVisible(isVisible());
    if (_icon) _icon->setVisible(isVisible());
}

void MapPinAirport::setPressed(bool pressed) {
    MapPin::setPressed(pressed);
    _bar->setScale(pressed ? 0.92f : 1);
}

void MapPinAirport::onTapped() { getScreen()->openTravel(_targetCity); }

}  // namespace vorlane
