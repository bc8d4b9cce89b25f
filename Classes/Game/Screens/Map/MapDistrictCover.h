#pragma once

#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/nodes/CCNode.h"
#include "gaf/GAFAnimatedObject.h"
#include "vorlane.h"

namespace vorlane {

class MapDistrictCoverDelegate {
public:
    virtual ~MapDistrictCoverDelegate() = default;
    virtual void onCoverUnlocked() = 0;
};

// Hides the districts that the player has not reached. In the first city they lie under stripes in their own shapes, in the second one under
// films of their uncovering, in the others under a picture each.
class MapDistrictCover : public CCNode, public GAFAnimationPlaybackDelegate {
public:
    static MapDistrictCover* create(int cityId, int currentDistrict, const CCSize& mapSize);

    void playUnlock(MapDistrictCoverDelegate* delegate);  // uncovers the next district, then tells; at once where it has no cover
    void onAnimationFinished(GAFAnimatedObject* film) override;

private:
    MapDistrictCover(int cityId, int currentDistrict, const CCSize& mapSize);
    void _buildStripes(int districts);
    void _buildFilms(int districts);
    void _buildPictures(int districts);
    CCNode* _createSuperLocked(int district) const;  // or null
    std::string _getFile(const std::string& name) const;
    CCPoint _getCorner(CCDictionary* corners, int district) const;

    void _fadeShape(CCNode* shape);
    void _liftPicture(CCSprite* picture);
    void _flashSilhouette(CCSprite* picture);
    void _endUnlock();

    const int _cityId;
    int _currentDistrict;
    const CCSize _mapSize;
    std::vector<CCNode*> _covers;  // by district, from the next one on; null where there is none
    MapDistrictCoverDelegate* _delegate = nullptr;
};

}  // namespace vorlane
