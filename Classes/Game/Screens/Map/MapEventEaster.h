#pragma once

#include <vector>

#include "Screens/Map/MapSeasonalEvent.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Bells ring now and then, and a rabbit and eggs look in from the edges of the window, by turns.
class MapEventEaster : public MapSeasonalEvent {
public:
    MapEventEaster();
    void update(float dt) override;

private:
    // Somebody who looks in from the top, else from the right.
    struct Guest {
        bool fromTop;
        float place;  // along that edge
        float way;    // into the window
    };

    void _addBells();
    void _showRabbit();
    void _showEggs();
    std::vector<Guest> _placeEggs(int scene) const;
    CCSprite* _addGuest(const std::string& frame, float scale, const Guest& guest);
    void _endScene();

    const LoadedSheet _sheet{"data/app/ui/map/map_event_easter.plist"};
    int _untilBells = 0;  // seconds
    float _untilScene;    // seconds; it stands still during one
    bool _areEggsNext = false, _hasGreeting = false;
    std::vector<CCNode*> _guests;  // children
};

}  // namespace vorlane
