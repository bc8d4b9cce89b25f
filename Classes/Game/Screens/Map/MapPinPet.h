#pragma once

#include <algorithm>

#include "Screens/Map/MapPin.h"
#include "Screens/Map/MapPinCount.h"

namespace vorlane {

// A pet shop, which opens for gold medals of this city.
class MapPinPet : public MapPin {
public:
    // Locked: shown so although there are enough medals, because its opening is still to be played.
    static MapPinPet* create(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int shop, bool locked);

    int getShop() const { return _shop; }
    int getMedalsMissing() const { return std::max(0, _needed - _won); }
    int getDistrictId() const override;
    void playUnlock();

protected:
    void onTapped() override;
    void setFaceVisible(bool visible) override;
    std::vector<CCNodeRGBA*> getDetails() const override { return _medals.getPieces(); }

private:
    MapPinPet(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int shop);

    const int _shop;
    const int _needed, _won;  // medals
    CCSprite* _lock = nullptr;
    MapPinCount _medals;
};

}  // namespace vorlane
