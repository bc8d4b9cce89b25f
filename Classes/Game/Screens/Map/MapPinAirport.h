#pragma once

#include "Screens/Map/MapPin.h"

namespace vorlane {

class QBDrawNode;

// The pin where the ways of the city begin or end. It leads to the city before or after this one, and shows its download.
class MapPinAirport : public MapPin {
public:
    enum Kind { Start, End };
    static MapPinAirport* create(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, Kind kind);

    int getTargetCity() const { return _targetCity; }
    void refresh();  // the download has begun or ended
    void setDownloadProgress(float percent) { _targetProgress = percent; }
    void update(float dt) override;
    void setVisible(bool isShown) override;

protected:
    void setPressed(bool pressed) override;
    void onTapped() override;

private:
    MapPinAirport(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, Kind kind);
    void _drawProgress(bool failed);

    const int _targetCity;
    float _shownProgress = -1, _targetProgress = -1;  // percent; -1 without a download
    QBDrawNode* _bar = nullptr;
    CCSprite* _icon = nullptr;
};

}  // namespace vorlane
