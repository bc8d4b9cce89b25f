#pragma once

#include <array>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class Case;
class EvidenceBox;
class SuspectNode;

// The bar below the suspects: all evidence against the killer, in five places. What isn't found yet comes last.
class EvidenceBar : public CCNode {
public:
    static EvidenceBar* create(Case* current);

    std::vector<EvidenceBox*> getFilledBoxes() const;
    float getMiddle() const { return _middle; }  // of the places; there is a button at their right
    void showComparison(SuspectNode* suspect);   // at once, with one who was arrested; null: with nobody
    void setInteractionBlocked(bool blocked);

private:
    void _buildGround();
    void _buildBoxes(Case* current);

    float _middle = 0;
    std::array<EvidenceBox*, 5> _boxes{};  // children
};

}  // namespace vorlane
