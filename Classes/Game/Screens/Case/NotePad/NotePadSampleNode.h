#pragma once

#include "Managers/Shop/PurchaseManager.h"
#include "Screens/Case/NotePad/NotePadNodeListNode.h"

namespace vorlane {

class SampleNode;

// Analyse a sample. While that takes its time, the entry counts down, and its button sells the result.
class NotePadSampleNode : public NotePadNodeListNode, public PurchaseRequestDelegate {
public:
    explicit NotePadSampleNode(SampleNode* node);
    ~NotePadSampleNode() override;

    void build() override;
    void onPress() override;
    void onPurchaseResult(bool success) override;
    bool isStillWanted() const override;

protected:
    std::string getActionText() const override;
    std::string getButtonTextKey() const override;
    std::string getIconFrame() const override { return "notepad_icon_lab"; }
    ControlButton* createButton() override;

private:
    void _buildClock();
    void _showTime();
    void _showReady();
    void _tick(float dt);

    SampleNode* const _sample;
    std::string _price;  // on the button
    bool _isBuying = false;

    // children
    Textfield* _time = nullptr;
    Textfield* _ready = nullptr;
};

}  // namespace vorlane
