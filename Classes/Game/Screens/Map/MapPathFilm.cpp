/*
 * Shows the way by stopping one film at the label of a case, and the drive by playing a sequence
 * of a second film. Either film may be missing: showUpTo then does nothing, and drive returns
 * false. The target of a drive is kept until the film reports its end.
 */
#include "Screens/Map/MapPathFilm.h"

#include <algorithm>
#include <cstdlib>

#include "Screens/Map/MapPoints.h"
#include "Util/FileUtils.h"

namespace vorlane {

namespace {

constexpr float kLaterCityScale = 1.498f;
const std::string kLabel = "path";

}  // namespace

MapPathFilm* MapPathFilm::create(int cityId, const MapPoints& points) {
    auto* node = autoreleased(new MapPathFilm);
    const std::string city = "city_" + std::to_string(cityId) + "/";
    node->setScale(cityId > 1 ? kLaterCityScale : 1);
    if (const auto start = points.getStartAirport()) node->setPosition(*start);
    node->_path = node->_add(city + "common/path_to_case.gaf");
    node->_car = node->_add(city + (cityId > 1 ? "common/ui/path_car.gaf" : "animations/path_car.gaf"));
    if (node->_car) node->_car->setVisible(false);
    if (!node->_path) return node;
    // Finds the highest number among the labels, in whatever order they come: "path12" counts as
    // 12, and a bare "path" as 0.
    for (const std::string& label : node->_path->getFrameLabels()) {
        if (label.compare(0, kLabel.size(), kLabel) == 0) node->_lastLabel = std::max(node->_lastLabel, std::atoi(label.c_str() + kLabel.size()));
    }
    return node;
}

GAFAnimatedObject* MapPathFilm::_add(const std::string& path) {
    const std::string file = FileUtils::resolveContentPath(path);
    GAFAsset* asset = file.empty() ? nullptr : GAFAsset::create(file);
    GAFAnimatedObject* film = asset ? asset->createObject() : nullptr;
    if (film) addChild(film);
    return film;
}

void MapPathFilm::showUpTo(int caseNumber) {
    // A case beyond the last label stays at the last one, instead of asking for a frame that the
    // film lacks.
    if (_path) _path->gotoAndStop(kLabel + std::to_string(std::clamp(caseNumber, 0, _lastLabel)));
}

bool MapPathFilm::drive(int caseNumber, CCObject* target, CCSelector arrived) {
    // Nothing is stored or shown until the sequence has been found, so a false leaves the car
    // hidden.
    if (!_car || !_car->playSequence(kLabel + std::to_string(caseNumber), false)) return false;
    _target = target;
    _arrived = arrived;
    _car->setPlaybackDelegate(this);
    _car->setVisible(true);
    return true;
}

void MapPathFilm::onAnimationFinished(GAFAnimatedObject* object) {
    // The car is put away before the target is called, so a new drive started from that call is
    // not undone here.
    object->setPlaybackDelegate(nullptr);
    object->setVisible(false);
    _arrived(_target);
}

}  // namespace vorlane
