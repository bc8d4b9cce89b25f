#pragma once

#include "Screens/Map/MapPin.h"

namespace vorlane {

// A pet shop, which opens for gold medals of this city.
class MapPinPet : public MapPin {
public:
    static MapPinPet* create(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int shop, int medalsNeeded);

protected:
    void onTapped() override;

private:
    MapPinPet(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int shop, int medalsNeeded);

    const int _shop;
    const int _medalsMissing;
    CCSprite* _lock = nullptr;
};

}  // namespace vorlane
