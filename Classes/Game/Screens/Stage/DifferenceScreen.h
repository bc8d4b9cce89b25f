#pragma once

#include "Screens/Stage/Bars/HintPanel.h"
#include "Screens/Stage/StageScreen.h"

namespace vorlane {

class HintGuide;
class HOItem;
class IdleHelp;
class WrongTaps;

// Spot the differences: the same part of a scene twice, side by side. Some things are missing on one side, and the player taps them, on
// either side.
class DifferenceScreen : public StageScreen, public HintPanelDelegate, public LayerDelegate {
public:
    // One thing on both sides.
    struct Pair {
        RefPtr<HOItem> left, right;
        bool isMissingLeft = false;

        HOItem* getVisible() const { return isMissingLeft ? right : left; }
        HOItem* getMissing() const { return isMissingLeft ? left : right; }
    };

    static DifferenceScreen* create(StageNode* stage, Teammate* partner);

    const std::vector<Pair>& getDifferences() const { return _differences; }  // not yet found
    std::vector<std::string> getSoundEffects() override;
    void update(float dt) override;
    bool onHintPanelPressed() override;
    void layerTouchesBegan(Layer* layer, CCSet* touches, CCEvent* event) override;
    void layerTouchesEnded(Layer* layer, CCSet* touches, CCEvent* event) override;

protected:
    void buildContent() override;
    void playIntro() override;
    void onPlayStarted() override;
    void onPlayStopped() override;
    int getGoalCount() const override { return _goalCount; }

private:
    DifferenceScreen(StageNode* stage, Teammate* partner);
    void _buildSides();
    CCNode* _createWindow() const;
    CCNode* _createPicture() const;
    std::vector<Pair> _buildItems();
    bool _isWhollySeen(const HOItem* item) const;
    void _chooseDifferences(std::vector<Pair>& candidates);
    bool _isIntroduction() const;
    static std::size_t _bringForward(std::vector<Pair>& candidates, const std::vector<std::string>& names);  // how many there are
    void _buildHelp();
    void _showBanner();

    bool _isInPlay(const CCPoint& point) const;
    bool _isLeft(const CCPoint& point) const;
    void _find(std::size_t index, HOItem* tapped, const CCPoint& point);
    HOItem* _chooseHintTarget() const;

    CCSize _sideSize;   // in points of the picture
    float _zoom = 1;    // from those to points of the window
    float _offset = 0;  // of the picture in each side
    int _goalCount = 0;
    std::vector<Pair> _differences;  // not yet found

    // children of the layers
    SimpleLayer* _touchLayer = nullptr;
    CCNode *_left = nullptr, *_right = nullptr;              // as large as the picture
    CCNode *_leftWindow = nullptr, *_rightWindow = nullptr;  // what is seen of them
    CCSprite* _line = nullptr;
    WrongTaps* _wrongTaps = nullptr;
    HintGuide* _hint = nullptr;
    IdleHelp* _idleHelp = nullptr;
};

}  // namespace vorlane
