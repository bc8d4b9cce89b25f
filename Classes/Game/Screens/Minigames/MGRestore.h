#pragma once

#include <string>
#include <vector>

#include "Screens/Minigames/MinigameScreen.h"

namespace vorlane {

class DragHand;
class MGRestorePiece;

// The player puts a torn picture together again. Pieces that belong together snap when they come close, and strips of tape then hold them.
// Several fingers may hold a piece each.
class MGRestore : public MinigameScreen, public LayerDelegate {
public:
    static MGRestore* create(ClueNode* clue);
    ~MGRestore() override;

    std::vector<std::string> getSoundEffects() override;
    bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchCancelled(Layer* layer, CCTouch* touch, CCEvent* event) override { layerTouchEnded(layer, touch, event); }

protected:
    void buildGame() override;
    void onShown() override;
    void playStartSound() override;
    void onGameStarted() override;
    void onGameEnded() override;

private:
    // Belongs over two pieces, and is shown when they have been joined.
    struct Tape {
        RefPtr<MGRestorePiece> strip;
        MGRestorePiece *first, *second;
    };
    // A group in the player's hand.
    struct Held {
        CCTouch* touch;
        MGRestorePiece* piece;
        CCPoint grip;             // of the finger, from its position
        MGRestorePiece* partner;  // that it would snap to; or null
    };

    explicit MGRestore(ClueNode* clue);
    void _buildPieces();
    void _buildTapes(CCJSONObject* places);
    CCPoint _getScatterPlace(const CCSize& size) const;  // for a piece of that size
    CCPoint _getTutorialPlace(int index, const CCSize& size) const;

    void _showHand();
    bool _pickUp(CCTouch* touch);
    CCPoint _keepInWindow(const MGRestorePiece* piece, const CCPoint& wanted) const;
    void _drag(Held& held);
    MGRestorePiece* _findPartner(MGRestorePiece* piece) const;
    void _drop(const Held& held);
    void _join(MGRestorePiece* group, MGRestorePiece* piece);
    void _showTapes();
    void _sparkle(const CCPoint& place);

    void _centrePicture();
    void _openEndPopup() { showEndPopup(false, true); }

    std::vector<MGRestorePiece*> _pieces;
    std::vector<Tape> _tapes;  // that wait for their pieces
    std::vector<Held> _held;
    int _groups = 0;
    bool _isWon = false;
    // The ground of resting pieces, and what lies above it. All have the window's points.
    SimpleLayer* _table = nullptr;
    CCNode *_resting = nullptr, *_lifted = nullptr;  // the larger a resting group, the lower it lies, so that it hides no loose piece
    DragHand* _hand = nullptr;
};

}  // namespace vorlane
