#pragma once

#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class MapDistrictCoverDelegate {
public:
    virtual ~MapDistrictCoverDelegate() = default;
    virtual void onCoverUnlocked() = 0;
};

// Hides the districts that the player has not reached. In the first city they lie under stripes in their own shapes, in the others under a
// picture each.
class MapDistrictCover : public CCNode {
public:
    static MapDistrictCover* create(int cityId, int currentDistrict, const CCSize& mapSize);

    void playUnlock(MapDistrictCoverDelegate* delegate);  // uncovers the next district, then tells

private:
    MapDistrictCover(int cityId, int currentDistrict, const CCSize& mapSize);
    void _buildStripes(int districts);
    void _buildPictures(int districts);
    std::string _getPicture(int district) const;
    void _flashSilhouette(CCSprite* cover);
    void _endUnlock();

    const int _cityId;
    int _currentDistrict;
    const CCSize _mapSize;
    std::vector<CCSprite*> _covers;  // the next district first
    MapDistrictCoverDelegate* _delegate = nullptr;
};

}  // namespace vorlane
