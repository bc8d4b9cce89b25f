#pragma once

#include "Widget/LayerPanZoom.h"

namespace vorlane {

// The city map, which is moved by finger.
class MapScreen : public Layer {
public:
    // What has just happened: a case that became playable, the arrival in a new city, a pet shop that opened; -1 or 0 where nothing has.
    // A city to load replaces the present one.
    static MapScreen* create(int caseToReveal = -1, bool newCity = false, int petShopToReveal = -1, int cityToLoad = -1);
    ~MapScreen() override;
    bool init() override;
    void preloadSounds() override;
    std::vector<std::string> getSoundEffects() override { return {"map/mm_pinpop"}; }

private:
    MapScreen() : Layer("MapScreen") {}
    void _buildGround();
    void _buildMap();

    LayerPanZoom* _map = nullptr;
};

}  // namespace vorlane
