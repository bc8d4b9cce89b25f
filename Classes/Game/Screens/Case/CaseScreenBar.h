#pragma once

#include <array>
#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class CaseScreen;
class ControlButton;

// The bar at the lower edge of the case screen: a button for each tab, between those of the notebook and the map.
class CaseScreenBar : public CCNode {
public:
    static CaseScreenBar* create(CaseScreen* screen);

    void selectTab(int index, bool instant);
    void setTabsBlocked(bool blocked);
    void setInteractionBlocked(bool blocked);  // of every button

private:
    explicit CaseScreenBar(CaseScreen* screen) : _screen(screen) {}
    void _build();
    void _buildGround(const CCSize& circle);
    ControlButton* _addRoundButton(const CCPoint& position, const std::string& icon, const std::string& textKey, CCControlSelector selector);
    void _buildTabButtons(int left, int right);
    void _fillTabButton(ControlButton* button, const std::string& textKey, const std::string& icon);

    void _onTab(CCObject* sender, unsigned event);
    void _onNotePad();
    void _onMap();

    CaseScreen* _screen;
    std::array<ControlButton*, 4> _tabs{};
    ControlButton *_notePadButton = nullptr, *_mapButton = nullptr;
    CCNode* _light = nullptr;  // behind the chosen tab
    float _artScale = 1;
};

}  // namespace vorlane
