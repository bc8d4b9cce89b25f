#pragma once

#include <functional>
#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class DownloadBar;

// A city in the list: its picture, what the player has won there, and the way to it. Its position is its centre.
class ChangeCityPopupSlot : public CCNode {
public:
    enum State { Current = 0, Travel = 1, Downloading = 2 };

    static ChangeCityPopupSlot* create(int cityId, std::function<void()> travel);
    int getCityId() const { return _cityId; }
    void setState(State state);
    void setProgress(float percent, bool immediately);
    void showArrow();  // to the button, when there is one

private:
    ChangeCityPopupSlot(int cityId, std::function<void()> travel);
    void _buildName();
    void _buildCounters();
    float _addCounter(const std::string& text, const std::string& icon, float right);  // gives its left edge
    void _buildStates();
    void _onTravel(CCObject* sender, unsigned event) { _travel(); }

    const int _cityId;
    const std::function<void()> _travel;

    // children, one for each state
    CCNode* _hereSign = nullptr;
    ControlButton* _button = nullptr;
    DownloadBar* _bar = nullptr;
};

}  // namespace vorlane
