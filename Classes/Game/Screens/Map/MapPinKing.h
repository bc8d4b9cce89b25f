#pragma once

#include "Screens/Map/MapPin.h"

namespace vorlane {

class Case;

// Somebody of the police who waits with the next case while the last one has just ended.
class MapPinKing : public MapPin {
public:
    static MapPinKing* create(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int caseId);
    int getCaseId() const { return _caseId; }

protected:
    void onTapped() override;

private:
    MapPinKing(MapScreen* screen, const MapPinLayers& layers, const CCPoint& point, int caseId);

    const int _caseId;
    Case* const _case;
};

}  // namespace vorlane
