#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class AttributeBox;
class EvidenceNode;
class SuspectNode;
class Textfield;

// The profile card of a suspect: who it is, what the police know, and what is special. Fades as a whole.
class SuspectInfoPanel : public CCNodeRGBA {
public:
    static SuspectInfoPanel* create();

    void setSuspect(SuspectNode* suspect);  // null changes nothing
    void setAttributesBlocked(bool blocked);
    const std::vector<AttributeBox*>& getAttributes() const { return _attributes; }
    std::optional<CCPoint> findFact(const EvidenceNode* evidence) const;  // in the window, if the profile tells what the evidence does
    void setOpacity(GLubyte opacity) override;

private:
    void _buildCard();
    CCSprite* _addPart(const std::string& part, const CCPoint& place);
    void _addTexts();
    void _showHead();
    void _showFeatures();
    void _showAttributes();

    SuspectNode* _suspect = nullptr;
    bool _attributesBlocked = false;
    CCNode* _head = nullptr;              // name and description
    std::array<Textfield*, 4> _values{};  // of the features
    std::vector<AttributeBox*> _attributes;
};

}  // namespace vorlane
