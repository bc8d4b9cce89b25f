#pragma once

#include "Widget/Layer.h"

namespace vorlane {

// The flight to another city, whose map is shown behind the next curtain. The fourth city is reached, and left, through time.
class ChangeCityAnimScreen : public Layer {
public:
    static ChangeCityAnimScreen* create(int targetCity);

    void build() override;
    std::vector<std::string> getSoundEffects() override;
    void update(float dt) override;

private:
    explicit ChangeCityAnimScreen(int targetCity);
    void _buildTimeTravel();
    void _buildFlight();
    void _addSky();
    void _addCloud(float scale, const CCPoint& place, float way);
    void _addPlane();
    std::string _getFile(const std::string& name) const;  // "" when it is missing
    void _arrive();

    const int _fromCity, _targetCity;
    bool _started = false;
};

}  // namespace vorlane
