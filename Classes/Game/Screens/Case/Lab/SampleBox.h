#pragma once

#include "Managers/Shop/PurchaseManager.h"
#include "cocos2d/nodes/CCNodeRGBA.h"
#include "vorlane.h"

namespace vorlane {

class CaseScreenLab;
class ControlButton;
class SampleNode;
class Textfield;

// A sample on the strip of the laboratory. Its button begins the analysis, buys the result while that runs, and collects it at the end. Its
// position is its middle.
class SampleBox : public CCNodeRGBA, public PurchaseRequestDelegate {
public:
    static SampleBox* create(SampleNode* sample, CaseScreenLab* lab);  // without a sample: an empty place
    ~SampleBox() override;

    static bool isOffered(const SampleNode* sample);  // its result can be bought now
    SampleNode* getSample() const { return _sample; }
    ControlButton* getButton() const { return _button; }  // null when there is nothing to press
    void setSelected(bool selected);
    void setInteractionBlocked(bool blocked);
    void buyResult();

    void setOpacity(GLubyte opacity) override;  // of all that it shows
    void onPurchaseResult(bool success) override;
    bool isStillWanted() const override;

private:
    SampleBox(SampleNode* sample, CaseScreenLab* lab);
    void _buildSlot();
    void _buildPicture();

    // --- what changes with the state of the sample
    void _refresh();
    void _addButton(const char* textKey);
    void _addInstantButton();
    void _addTime();
    void _addCaption(const char* textKey);
    void _flashCaption();
    void _updateTime();
    void _tick(float dt);

    // --- the button
    void _onButton();
    void _startAnalysis();
    void _collect();
    void _view();
    void _flyToMonitor() const;

    SampleNode* const _sample;
    CaseScreenLab* const _lab;
    bool _isSelected = false, _isBlocked = false, _isBuying = false;
    std::string _offer;  // on the button

    // children
    CCNode *_slot = nullptr, *_selectedSlot = nullptr;
    CCNode* _content = nullptr;  // of the state
    ControlButton* _button = nullptr;
    Textfield *_time = nullptr, *_caption = nullptr;
};

}  // namespace vorlane
