#pragma once

#include <string>
#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class QBDrawNode;
class Textfield;

// How far a download is: a bar that glides to where it should be, and the percentage; at its end, that it is being installed.
class DownloadBar : public CCNode {
public:
    static DownloadBar* create(const std::string& backgroundFrame, const std::string& barFrame,
                               const std::string& endTextKey = "VR_CaseDownloadInstalling");

    void setPercentage(float percentage, bool immediately);
    void onEnter() override;
    void update(float dt) override;

private:
    void _build(const std::string& backgroundFrame, const std::string& barFrame);
    void _buildTexts(const std::string& endTextKey);
    void _showPercentage();
    void _startDots();

    float _target = 0;
    QBDrawNode* _window = nullptr;  // through which the bar is seen
    Textfield *_percentage = nullptr, *_installing = nullptr;
    std::vector<Textfield*> _dots;
};

}  // namespace vorlane
