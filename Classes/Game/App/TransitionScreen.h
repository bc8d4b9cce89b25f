#pragma once

#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class TransitionScreen;

class TransitionScreenDelegate {
public:
    virtual ~TransitionScreenDelegate() = default;
    virtual void onTransitionClosed(TransitionScreen* screen) {}
    virtual void onTransitionOpened(TransitionScreen* screen) {}
};

// The curtain that hides a change of screens: two halves slide together, the game scene changes the screens behind them, and they
// slide apart again.
class TransitionScreen : public Layer {
public:
    static constexpr const char* kSheet = "data/app/ui/ho/transition_texture.plist";
    static TransitionScreen* create(bool targetedAlways, bool withArt);
    ~TransitionScreen() override;

    void setDelegate(TransitionScreenDelegate* delegate) { _delegate = delegate; }  // not held
    void showWaitText();
    void fitWidth(float width);  // when the window changes its shape behind it
    std::vector<std::string> getSoundEffects() override;
    void update(float dt) override;  // from the game scene; begins what was asked for in the frame before

    virtual void close(int offset, bool abovePopups);
    virtual void open(int distance);  // below 1: all the way
    virtual void stopAnimations();

protected:
    TransitionScreen(bool targetedAlways, bool withArt);

    virtual void _playCloseAnimation();
    virtual void _playOpenAnimation();
    virtual void _layoutParts();
    virtual void onCloseFinished();
    virtual void onOpenFinished();

    void _playSound();

    // The halves, for what moves along with them. Their origins lie at the seam, at the left edge.
    CCNode* getTopPart() const { return _topPart; }
    CCNode* getBottomPart() const { return _bottomPart; }
    static float getRailHeight();  // of the golden rail at the seam of each half

private:
    void _moveTo(float topY, float bottomY, CCSelector end, float pause);

    const LoadedSheet _sheet;
    CCNode *_topPart, *_bottomPart;
    CCSprite *_topShadow, *_bottomShadow;
    CCSprite* _art = nullptr;
    int _artOffset = 350;  // of the art above the seam
    int _openCountdown = 0, _openDistance = 0;
    int _closeCountdown = 0, _closeOffset = 0;
    bool _closeAbovePopups = false;
    TransitionScreenDelegate* _delegate = nullptr;
};

}  // namespace vorlane
