#pragma once

#include <vector>

#include "Screens/Map/MapPinCase.h"
#include "cocos2d/nodes/CCNodeRGBA.h"

namespace vorlane {

class ControlButton;
class DownloadBar;
class MapScreen;
class ScrollingTextfieldH;

// The panel beside a pin that was tapped: what the case is about, and the button that opens or downloads it. The map keeps one and fills
// it for each pin. Its position is the middle of the panel.
class MapCasePreview : public CCNodeRGBA {
public:
    static MapCasePreview* create(MapScreen* screen);

    void setCase(MapPinCase* pin);
    int getCaseId() const { return _caseId; }
    float getDepth() const;           // from its middle to its lower edge, which a hint moves down
    void setProgress(float percent);  // of the download, in which the bar glides to it
    void setButtonsBlocked(bool blocked);
    bool containsTouch(CCTouch* touch) const;  // also one that just misses it
    bool covers(CCTouch* touch) const;         // while it is seen

    void setOpacity(GLubyte opacity) override;

private:
    explicit MapCasePreview(MapScreen* screen) : _screen(screen) {}
    void _build();
    void _buildTexts();
    void _buildButtons();
    Textfield* _addText(float size, const ccColor3B& color, const CCPoint& anchor, const CCPoint& position, float width = 0);
    ControlButton* _addButton(const std::string& textKey, int color, CCControlSelector selector);

    bool _isDownloading() const;
    bool _hasFailed() const;
    void _layOut();
    void _showPicture();
    void _showIcon();
    void _showTexts();
    void _showButton();
    void _showBar();

    void _onPlay();
    void _onDownload();

    MapScreen* const _screen;
    int _caseId = -1;
    Case* _case = nullptr;
    MapPinCase::State _state = MapPinCase::Ready;

    // children
    CCScale9Sprite* _background = nullptr;
    CCSprite *_picture = nullptr, *_icon = nullptr;
    Textfield *_number = nullptr, *_title = nullptr, *_failure = nullptr;
    ScrollingTextfieldH* _hint = nullptr;
    ControlButton *_playButton = nullptr, *_downloadButton = nullptr, *_retryButton = nullptr;
    DownloadBar* _bar = nullptr;  // while the case is downloaded or updated
};

}  // namespace vorlane
