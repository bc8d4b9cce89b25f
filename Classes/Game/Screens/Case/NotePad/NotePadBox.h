#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class Node;

// A box on the left page of the notebook for the victim, the weapon or the killer: a picture as soon as it is known, and a tooltip while
// a finger rests on it. Its position is its lower left corner.
class NotePadBox : public CCNode {
public:
    static NotePadBox* createForVictim();
    static NotePadBox* createForWeapon();
    static NotePadBox* createForKiller();
    ~NotePadBox() override;

    void setInteractionBlocked(bool blocked);

private:
    struct Kind;
    static const Kind kVictim, kWeapon, kKiller;

    NotePadBox(const Kind& kind, Node* node, bool isRevealed);
    static NotePadBox* _create(const Kind& kind, Node* node, bool isRevealed);
    void _buildButton();
    void _buildPicture();
    void _buildFrame();
    CCNode* _createPicture() const;
    CCNode* _createKiller() const;
    CCNode* _createFacts() const;
    void _showTooltip();
    void _hideTooltip();

    const Kind& _kind;
    Node* const _node;  // null in a case without one
    const bool _isRevealed;
    ControlButton* _button = nullptr;  // a child
};

}  // namespace vorlane
