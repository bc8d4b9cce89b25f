#pragma once

#include "Screens/Map/MapSeasonalEvent.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Hearts and little angels drift over the map. Now and then a large heart rises, with somebody of the city in it or a greeting.
class MapEventValentine : public MapSeasonalEvent {
public:
    MapEventValentine();
    void update(float dt) override;

private:
    void _addSmallOne();
    void _launchHeart();
    void _addPortrait(CCNode* heart) const;

    const LoadedSheet _sheet{"data/app/ui/map/map_event_valentine.plist"};
    int _untilSmallOne = 0;  // seconds
    float _untilHeart;       // seconds; it stands still while one flies
    bool _isAngelNext = false, _isGreetingNext = false;
};

}  // namespace vorlane
