#pragma once

#include "Widget/LoadedSheet.h"
#include "cocos2d/nodes/CCNodeRGBA.h"

namespace vorlane {

class HappyHourClock;
struct HappyHourInfo;

// Tells on the map what the happy hour brings, and how long it still runs.
class MapHappyHourBanner : public CCNodeRGBA {
public:
    static MapHappyHourBanner* create(const HappyHourInfo& event);
    ~MapHappyHourBanner() override;
    bool isOver();  // moves its clock on

private:
    explicit MapHappyHourBanner(const HappyHourInfo& event);
    void _buildFlag(const HappyHourInfo& event);
    void _buildTexts(const HappyHourInfo& event);

    const LoadedSheet _sheet{"data/app/ui/map/map_happyhour.plist"};
    HappyHourClock* _clock = nullptr;  // a child
};

}  // namespace vorlane
