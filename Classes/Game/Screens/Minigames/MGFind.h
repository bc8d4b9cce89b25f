#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Screens/Minigames/MinigameScreen.h"

namespace vorlane {

class AlphaMask;
class MGFindTrash;

// The clue lies below a heap of loose things. The player pushes and flings them aside, with several fingers if he likes, until he can
// tap it.
class MGFind : public MinigameScreen, public LayerDelegate {
public:
    static MGFind* create(ClueNode* clue);
    ~MGFind() override;

    std::vector<std::string> getSoundEffects() override;
    void update(float dt) override;
    bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchCancelled(Layer* layer, CCTouch* touch, CCEvent* event) override;

protected:
    void buildGame() override;
    void onShown() override;
    void playStartSound() override;
    void onGameStarted() override;
    void onGameEnded() override;

private:
    struct Kind {
        std::string frame;
        std::shared_ptr<const AlphaMask> mask;
    };

    MGFind(ClueNode* clue, const std::vector<std::string>& mode);
    void _buildClue();
    void _buildHeap();
    std::vector<Kind> _readKinds() const;  // of the sheet
    CCPoint _getPlace(int piece, const CCPoint& middle) const;

    MGFindTrash* _findTrashAt(const CCPoint& point) const;  // the uppermost; null without one
    MGFindTrash* _findTrashOf(CCTouch* touch) const;        // null when the finger holds none
    bool _pickUp(CCTouch* touch);
    bool _isClueNear(const CCPoint& point, float reach) const;

    void _pushHeapAway();
    void _liftClue();
    void _openEndPopup();

    const int _level;                 // 0 to 3
    const std::string _sheet;         // of the heap; "" when there is none
    std::vector<MGFindTrash*> _heap;  // from the bottom
    std::unique_ptr<AlphaMask> _clueMask;
    CCTouch* _clueTouch = nullptr;  // began on the clue
    bool _isWon = false;
    // children
    SimpleLayer* _table = nullptr;  // has the window's points
    CCSprite* _clueSprite = nullptr;
};

}  // namespace vorlane
