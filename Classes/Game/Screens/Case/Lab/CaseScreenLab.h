#pragma once

#include <string>
#include <vector>

#include "Screens/Case/CaseScreenTab.h"
#include "Widget/LoadedSheet.h"
#include "cocos2d/base/CCGeometry.h"

namespace vorlane {

class LabMonitor;
class Npc;
class PagedStrip;
class SampleBox;
class SampleNode;
class Textfield;

// The laboratory: the samples of the case on a strip, one of them on the monitor, and the expert who analyses it and says what to do.
class CaseScreenLab : public CaseScreenTab {
public:
    static CaseScreenLab* create(CaseScreen* screen);
    static std::vector<std::string> getSoundEffects();

    // --- for its boxes
    void selectBox(SampleBox* box);
    void refresh(SampleBox* box);  // its sample has changed
    void pointAt(SampleBox* box);  // with the arrow of the tutorial
    CCPoint getMonitorPoint() const;

    void onShow() override;
    void onHide() override;
    void setInteractionBlocked(bool blocked) override;
    int getChosenNode() const override;
    void choose(int sampleId) override;

private:
    explicit CaseScreenLab(CaseScreen* screen);

    void _buildRoom();
    void _buildBubble();
    void _buildBar();
    void _buildDrawer(CCNode* bar, float width);
    void _buildBoxes(CCNode* bar);
    void _guide();
    std::vector<SampleNode*> _collectSamples() const;
    SampleBox* _findBox(SampleNode* sample) const;  // or null
    void _showExpert();
    void _showBubbleText();

    const LoadedSheet _sheet{"data/app/ui/case_screen/casescreen_lab.plist"};
    const RefPtr<CCSprite> _room;           // loaded with the screen: opening the tab shouldn't wait for it
    SampleNode* _selectedSample = nullptr;  // also while the tab is hidden

    // While the tab is shown; children.
    struct Shown {
        LabMonitor* monitor = nullptr;
        CCNode* expertHolder = nullptr;
        Npc* expert = nullptr;  // on it
        CCNodeRGBA* bubble = nullptr;
        Textfield* bubbleText = nullptr;
        PagedStrip* strip = nullptr;
        std::vector<SampleBox*> boxes;  // on the strip
        SampleBox* selectedBox = nullptr;
    };
    Shown _shown;
};

}  // namespace vorlane
