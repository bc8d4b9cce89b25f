#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class HappyHourClock;
struct HappyHourInfo;

// Tells below the scenes of a case what the happy hour brings, and how long it still runs.
class LocationsHappyHourBanner : public CCNodeRGBA {
public:
    static LocationsHappyHourBanner* create(const HappyHourInfo& event);
    ~LocationsHappyHourBanner() override;
    bool isOver();  // moves its clock on

private:
    explicit LocationsHappyHourBanner(const HappyHourInfo& event);
    void _buildFlag(const ccColor3B& color);
    void _buildIcon(const HappyHourInfo& event);

    HappyHourClock* _clock = nullptr;  // a child
};

}  // namespace vorlane
