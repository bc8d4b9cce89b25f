#pragma once

#include "App/TransitionScreen.h"

namespace vorlane {

class ChapterNode;
class ChapterScenery;
class ChapterTheatre;
class ControlButton;
class Textfield;

// The curtain between two chapters of a case: it opens a little to show the picture and the title of the new one, closes again when the
// player starts it, and then changes the screens like any other.
class ChapterScreen : public TransitionScreen {
public:
    static ChapterScreen* create(ChapterNode* chapter);  // of the open case

protected:
    void onCloseFinished() override;
    void onOpenFinished() override;

private:
    explicit ChapterScreen(ChapterNode* chapter);
    void _showScenery();
    void _showTitle();
    void _buildCaseNumber();
    Textfield* _addText(const std::string& text, const ccColor3B& color, float scale, float fromTop);
    void _buildButton();
    void _onStart();

    const RefPtr<ChapterNode> _chapter;
    const std::string _killer;  // see ChapterTheatre
    enum { kBeforeScenery, kShowingScenery, kStarted } _phase = kBeforeScenery;
    // children
    ChapterScenery* _scenery = nullptr;
    ChapterTheatre* _theatre = nullptr;
    CCNodeRGBA* _title = nullptr;
    ControlButton* _button = nullptr;
};

}  // namespace vorlane
