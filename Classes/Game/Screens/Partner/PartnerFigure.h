#pragma once

#include <string>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class NpcGAF;
class Teammate;
class Textfield;

// Somebody who offers to come along: stands behind the table, with a card before him that tells his name, his hints and his rest. His
// position is on the far edge of the table.
class PartnerFigure : public CCNodeRGBA {
public:
    static constexpr float kWidth = 354, kAbove = 390, kBelow = 190;  // what he needs, from the edge of the table

    static PartnerFigure* create(Teammate* teammate, int column);  // friends side by side bring different things

    void setRest(const std::string& text, bool asleep);
    bool isAsleep() const { return _isAsleep; }
    void setChosen(bool chosen);
    void offerHimself();  // unless he is chosen or sleeps

private:
    PartnerFigure();
    void _buildPerson(Teammate* teammate, int column);
    void _buildCard(Teammate* teammate);

    bool _isAsleep = false, _isChosen = false;
    // children
    CCNodeRGBA* _person = nullptr;  // seen above the table
    NpcGAF* _film = nullptr;        // of a character; another player has a picture
    CCSprite *_light = nullptr, *_snore = nullptr, *_card = nullptr, *_mark = nullptr;
    Textfield* _rest = nullptr;
};

}  // namespace vorlane
