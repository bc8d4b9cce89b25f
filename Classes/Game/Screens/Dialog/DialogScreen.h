#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Case/DialogScreenDelegate.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class ControlButton;
class DialogBackdrop;
class DialogHighlight;
class DialogIntertitle;
class DialogLine;
class DialogNode;
class DialogSide;
class DialogTextPanel;

// Plays one dialog: people left and right speak line by line, with cards of what they speak of. A tap completes a line, the next one goes
// on. Tells its delegate once when the player has read or skipped everything, and stays until somebody changes the screen.
class DialogScreen : public Layer, public LayerDelegate {
public:
    static DialogScreen* create(DialogNode* node, bool onlyLastLine = false);
    ~DialogScreen() override;

    void setDelegate(DialogScreenDelegate* delegate) { _delegate = delegate; }  // not held
    void finish();                                                              // ignored while the screens change

    std::vector<std::string> getSoundEffects() override;
    void build() override;
    void update(float dt) override;
    void layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) override;

private:
    DialogScreen(DialogNode* node, bool onlyLastLine);
    void _buildPeople();
    void _buildReplayMark();
    void _buildSkipButton();
    void _buildTapCatcher();
    void _buildTutorialBubble();
    bool _isFirstOfTutorial() const;

    // --- lines
    const DialogLine& _getLine() const;
    void _begin();
    void _showLine(bool left);
    void _takeSide(bool left);  // whoever speaks the line
    void _showSpeakers(bool left);
    void _showName(bool left, bool animated);
    void _showText();
    void _showHighlights(CCArray* ranges);
    void _showAnimation();
    void _addLetterbox(int color);
    void _goOn();
    bool _isNextLeft() const;
    void _onSkip(CCObject* sender, unsigned event) { _isSkipped = true; }

    const RefPtr<DialogNode> _node;
    DialogScreenDelegate* _delegate = nullptr;
    std::size_t _index = 0;
    bool _speakerIsLeft, _isSkipped = false;
    std::string _animationName;  // of the film over the picture
    std::vector<RefPtr<DialogHighlight>> _highlights;

    // children
    DialogBackdrop* _backdrop = nullptr;
    DialogSide *_left = nullptr, *_right = nullptr;
    DialogTextPanel* _panel = nullptr;
    CCNode* _animation = nullptr;
    DialogIntertitle* _intertitle = nullptr;  // null once it is closed
    ControlButton* _skipButton = nullptr;
    SimpleLayer* _tapCatcher = nullptr;
    const LoadedSheet _sheet{"data/app/ui/dialog_screen/dialog_screen.plist"};
    std::optional<LoadedSheet> _tutorialSheet;
    CCNode* _bubble = nullptr;  // of the tutorial
};

}  // namespace vorlane
