#pragma once

#include <string>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class SampleNode;
class Textfield;

// The large screen of the laboratory: the selected sample, and while it is analysed, how that is done and how long it takes. Its position
// is its middle.
class LabMonitor : public CCNode {
public:
    static LabMonitor* create();
    void setSample(SampleNode* sample);  // or null

private:
    LabMonitor();
    void _buildFrame();
    void _showTitle(const std::string& text);
    void _showSample();
    void _showAnalysis();
    void _showProgress();
    void _openShutters();
    void _refreshProgress(float dt);
    CCSprite* _createPicture() const;
    std::string _getFilm() const;

    SampleNode* _sample = nullptr;
    int64_t _shownTime = -1;

    // children
    CCNode* _content = nullptr;
    CCNode* _progress = nullptr;  // the window through which the bar is seen
    Textfield* _time = nullptr;
};

}  // namespace vorlane
