#pragma once

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

// The board with the name of a district, green once the player has come there. It fades away when the player looks closer. Its position is
// its upper left corner.
class MapDistrictNameSign : public CCNodeRGBA {
public:
    static MapDistrictNameSign* create(int districtId, bool reached);

    int getDistrictId() const { return _districtId; }
    void setReached(bool reached);
    void onZoomChanged(float zoom, float duration);

private:
    explicit MapDistrictNameSign(int districtId) : _districtId(districtId) {}

    const int _districtId;
};

}  // namespace vorlane
