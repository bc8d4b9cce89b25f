#pragma once

#include "Widget/Layer.h"

namespace vorlane {

// The city map.
class MapScreen : public Layer {
public:
    static MapScreen* create();
    bool init() override;
    std::vector<std::string> getSoundEffects() override { return {"map/mm_pinpop"}; }

private:
    MapScreen() : Layer("MapScreen") {}
};

}  // namespace vorlane
