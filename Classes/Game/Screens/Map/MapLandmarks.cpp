/*
 * Places a sprite for each landmark point of the wanted kinds and fades them all in or out as the
 * zoom crosses kNearZoom.
 */
#include "Screens/Map/MapLandmarks.h"

#include "Screens/Map/MapPoints.h"
#include "Screens/Map/zoomFade.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

MapLandmarks* MapLandmarks::create(const MapPoints& points, const std::vector<std::string>& kinds) {
    auto* landmarks = autoreleased(new MapLandmarks);
    for (const std::string& kind : kinds) {
        // Counts up until a point is missing, so the numbers of a kind must run from 0 without a
        // gap.
        for (int i = 0; const auto point = points.getLandmark(kind, i); ++i) {
            CCSprite* piece = addSprite(landmarks, kind + "_" + std::to_string(i), *point);
            piece->setAnchorPoint({0, 1});
            piece->setScale(MapPoints::kScale);
            landmarks->_pieces.push_back(piece);
        }
    }
    return landmarks;
}

void MapLandmarks::onZoomChanged(float zoom, float duration) {
    for (CCSprite* piece : _pieces) fadeForZoom(piece, zoom > kNearZoom, duration);
}

}  // namespace vorlane
