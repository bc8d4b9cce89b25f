#pragma once

#include <string>
#include <vector>

#include "Case/ClueNode.h"
#include "Screens/Minigames/MinigameScreen.h"
#include "Screens/Stage/MissCounter.h"
#include "Screens/Stage/Tilt.h"

namespace vorlane {

class LiquidContainer;
class MinigameCounterView;
class Molecule;
class MoleculeTile;
class Textfield;

// Molecules of several kinds drift below a microscope, and the player taps those of the kind that the display shows, one kind after
// another. Who taps wildly has to wait.
class MGMicroscope : public MinigameScreen, public LayerDelegate, public TiltDelegate {
public:
    static MGMicroscope* create(ClueNode* clue);
    ~MGMicroscope() override;

    std::vector<std::string> getSoundEffects() override;
    void update(float dt) override;
    bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) override { return !_isWon; }
    void layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void onTiltEnded() override;

protected:
    void buildGame() override;
    void onShown() override;
    void onTimerStarted() override;
    void onGameEnded() override;

private:
    explicit MGMicroscope(ClueNode* clue);
    void _buildSlide();
    void _buildPanel();
    CCSprite* _addPart(const char* frame, const CCPoint& anchor, const CCPoint& place, bool mirrored = false);
    void _buildDisplay();
    void _buildTiles();
    void _buildFocusing();

    // --- one kind after another
    const ClueNode::MicroscopeStep& _getStep() const;
    void _focus();
    void _onFocused();
    void _showNextKind();
    void _showTarget();
    void _placeTiles(bool animated);
    void _spawnMolecules(bool fadeIn);
    void _clearMolecules();
    void _showCounts();

    CCPoint _getPlaceOnTable(const Molecule* molecule) const;
    Molecule* _findMolecule(const CCPoint& place) const;
    void _mark(const char* frame, const CCPoint& place);
    void _onWrong(Molecule* molecule);
    void _onWrongForgiven(CCNode* molecule);
    void _onRight(Molecule* molecule);
    void _onCollected(CCNode* molecule);
    void _onKindDone();
    void _finishKind();
    void _openEndPopup() { showEndPopup(false, true); }

    const std::string _moleculeSheet;
    int _kinds = 0;
    int _step = 0, _goal = 0, _found = 0, _collected = 0;
    bool _isReady = false;  // the molecules of the step may be tapped
    bool _isWon = false;
    std::vector<RefPtr<Molecule>> _molecules;  // that drift
    std::vector<RefPtr<MoleculeTile>> _upcoming;
    MissCounter _taps;

    // The window's middle is the table's origin. In wide windows the slide is stretched, the molecules are not.
    float _stretch = 1;
    SimpleLayer* _table = nullptr;
    LiquidContainer* _liquid = nullptr;
    CCNode *_slide = nullptr, *_panel = nullptr, *_flying = nullptr;
    CCNode *_doneTiles = nullptr, *_upcomingTiles = nullptr;
    CCNode* _display = nullptr;  // shows the kind to find
    Molecule* _target = nullptr;
    CCNodeRGBA* _focusing = nullptr;
    Textfield* _counts = nullptr;
    MinigameCounterView* _counterView = nullptr;  // in city 4 instead
    Tilt* _tilt = nullptr;                        // while it runs
};

}  // namespace vorlane
