#pragma once

#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

// The machine of the find-the-same game: the clue on a plate, a lens that shows a detail of it, and a lamp for each row of photos.
// It has the window's points, and waits above the window.
class MGFindTheSameScanner : public CCNode {
public:
    enum Lamp { kOff, kBlue, kGreen, kRed };  // waits, in play, solved, a wrong photo

    static MGFindTheSameScanner* create(const std::string& cluePicture, int lamps, bool ownInterface);

    void comeIn();  // takes 1.4 s
    void scan();
    void showDetail(const std::string& frame);
    void setLamp(int index, Lamp state);
    CCPoint getLampPlace(int index) const;

private:
    void _buildPlate(const std::string& cluePicture, bool ownInterface);
    void _buildHead(bool ownInterface);
    void _buildLamps(int count, bool ownInterface);
    void _lowerHead();
    CCPoint _getDetailPlace() const;  // on the plate
    CCPoint _getHeadPlace() const;    // with its lens over the detail

    // children
    CCNode *_plate = nullptr, *_head = nullptr;
    CCSprite* _detail = nullptr;             // on the plate
    std::vector<CCSprite*> _lamps, _lights;  // the lights glow while the lens is over the clue
};

}  // namespace vorlane
