#pragma once

#include <vector>

#include "cocos2d/base/CCGeometry.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class MapPoints;

// The dotted way from case to case, as far as the player has come.
class MapPath : public CCNode {
public:
    static MapPath* create(int cityId, const MapPoints& points);

    virtual void showUpTo(int caseNumber) = 0;
    // Lets the team drive to the case, then calls the target. False when the city has no such drive.
    virtual bool drive(int caseNumber, CCObject* target, CCSelector arrived) = 0;
};

// Of later cities: dots that are placed by the city's map file, and come one after another when the way grows.
class MapPathDots : public MapPath {
public:
    using Way = std::vector<CCPoint>;
    static MapPathDots* create(const std::vector<Way>& ways);  // to case 1, 2 ..., and last to the airport
    static Way placeDots(const Way& way, float spacing);       // evenly, between its ends

    void showUpTo(int caseNumber) override;
    bool drive(int caseNumber, CCObject* target, CCSelector arrived) override;

private:
    MapPathDots() = default;
    void _showOneByOne(CCNode* dots);

    std::vector<Way> _ways;
    std::vector<CCNode*> _dots;  // of each way; children
    int _shown = 0;
};

}  // namespace vorlane
