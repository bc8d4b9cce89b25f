#pragma once

#include <string>

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class SampleBox;
class SampleNode;
class Textfield;

// After an analysis has begun: the expert says when the result will be ready, and offers to hurry.
class AnalysisInProgressPopup : public ComposedPopup {
public:
    static AnalysisInProgressPopup* create(SampleBox* box);

    std::string getName() const override { return "AnalysisInProgressPopup"; }
    void buildContent() override;

private:
    explicit AnalysisInProgressPopup(SampleBox* box);
    void _addExpert();
    void _addBubble();
    void _refresh(float dt);
    void _showOffer();
    ControlButton* _createButton(const std::string& text, int color, CCControlSelector selector);
    void _onInstant();
    void _onConfirm();

    const LoadedSheet _sheet{"data/app/ui/popup/analysisinprogress/analysisinprogress_popup.plist"};
    const WeakPtr<SampleBox> _box;
    const RefPtr<SampleNode> _sample;
    std::string _offer;
    Textfield *_words = nullptr, *_time = nullptr;
};

}  // namespace vorlane
