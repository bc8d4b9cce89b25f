#pragma once

#include <string>

#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class EvidenceNode;
class Node;
class SuspectNode;

// Something that is known of a suspect or of the killer: a picture that explains itself while the finger is on it.
class FactBox : public CCNodeRGBA {
public:
    ~FactBox() override;
    Node* getNode() const { return _node; }  // null in an empty place
    void setButtonBlocked(bool blocked);
    void setOpacity(GLubyte opacity) override;

protected:
    FactBox(Node* node, const std::string& frame);
    virtual std::string getTooltipText() const = 0;
    ControlButton* getButton() const { return _button; }
    CCNode* createPicture(const CCSize& room) const;  // of the node; an empty one without its file

private:
    void _onTouch(CCObject* sender, unsigned event);

    Node* _node;
    ControlButton* _button;
};

// What a suspect has or does. "Multiple" is for how many people the suspect stands.
class AttributeBox : public FactBox {
public:
    static AttributeBox* create(Node* attribute, int multiple);

protected:
    std::string getTooltipText() const override;

private:
    AttributeBox(Node* attribute, int multiple);
    int _multiple;
};

// What is known of the killer: a picture, or a question mark until it is found. Without evidence it is an empty place.
class EvidenceBox : public FactBox {
public:
    static constexpr float kSize = 220;

    static EvidenceBox* create(EvidenceNode* evidence);
    EvidenceNode* getEvidenceNode() const { return _evidence; }
    CCNode* createCard() const;  // a copy that can be taken out; null without evidence

    void showComparison(bool match, bool withSound);
    void clearMark();

protected:
    std::string getTooltipText() const override;

private:
    explicit EvidenceBox(EvidenceNode* evidence);
    static std::string _getFrame(const EvidenceNode* evidence);
    static bool _isFound(const EvidenceNode* evidence);

    EvidenceNode* _evidence;
    CCSprite* _mark = nullptr;
};

}  // namespace vorlane
