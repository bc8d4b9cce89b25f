#pragma once

#include "Screens/Stage/Bars/HintPanel.h"
#include "Screens/Stage/StageScreen.h"

namespace vorlane {

class PuzzleHint;
class PuzzlePiece;

// A puzzle: some pieces of a scene's picture lie in each other's places. The player swaps them, by dragging one onto the other or by
// tapping both.
class PuzzleScreen : public StageScreen, public HintPanelDelegate, public LayerDelegate {
public:
    static PuzzleScreen* create(StageNode* stage, Teammate* partner);

    const std::vector<RefPtr<PuzzlePiece>>& getPieces() const { return _pieces; }  // those that are still to be placed
    std::vector<std::string> getSoundEffects() override;
    bool onHintPanelPressed() override;
    bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchCancelled(Layer* layer, CCTouch* touch, CCEvent* event) override { layerTouchEnded(layer, touch, event); }

protected:
    void buildContent() override;
    void playIntro() override;
    void onPlayStarted() override;
    void onPlayStopped() override;
    int getGoalCount() const override { return _goalCount; }

private:
    PuzzleScreen(StageNode* stage, Teammate* partner);
    void _buildBoard();
    std::vector<CCRect> _cutInside(int columns, int rows) const;
    void _takeOut(const CCRect& cut);
    void _shuffleAfter(PuzzlePiece* piece, float delay);
    void _showBanner();
    void _shineSomewhere(float dt);
    void _shineOverAll();

    PuzzlePiece* _findPieceAt(const CCPoint& point, const PuzzlePiece* except = nullptr) const;
    void _select(PuzzlePiece* piece);
    void _drop();
    void _setTarget(PuzzlePiece* piece);
    void _swap();
    void _place(PuzzlePiece* piece);  // counts it, while it still moves home
    void _onArrived(PuzzlePiece* piece);
    void _clearHint();

    int _goalCount = 0;
    int _topZ = 1;
    unsigned _shuffleSound = 0;  // runs until all pieces lie
    std::vector<RefPtr<PuzzlePiece>> _pieces;
    RefPtr<PuzzlePiece> _selected, _target;
    CCPoint _touchStart, _dragOffset;
    bool _isDragging = false, _isNewlySelected = false;

    // children of the layers
    CCNode* _board = nullptr;  // as large as the picture
    CCSprite* _picture = nullptr;
    CCNode* _holes = nullptr;
    SimpleLayer* _touchLayer = nullptr;
    PuzzleHint* _hint = nullptr;  // while it shows
};

}  // namespace vorlane
