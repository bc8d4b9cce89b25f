#pragma once

#include "Widget/LayerPanZoom.h"

namespace vorlane {

// The city map, which is moved by finger.
class MapScreen : public Layer {
public:
    static MapScreen* create();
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
