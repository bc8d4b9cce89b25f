#pragma once

#include <string>
#include <vector>

#include "Screens/Minigames/MGRevealDevice.h"
#include "Screens/Minigames/MinigameScreen.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// A scanner shows a part of a scene. The player looks for traces cell by cell; each miss tells the direction, and darkens the cells
// that it rules out.
class MGReveal : public MinigameScreen, public LayerDelegate {
public:
    static MGReveal* create(ClueNode* clue);

    std::vector<std::string> getSoundEffects() override;
    bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchCancelled(Layer* layer, CCTouch* touch, CCEvent* event) override { _highlight({}); }

protected:
    void buildGame() override;
    void onShown() override;
    void playStartSound() override;
    void onGameStarted() override;
    void onGameEnded() override { showEndPopup(false, true); }

private:
    using Cell = MGRevealDevice::Cell;

    explicit MGReveal(ClueNode* clue);
    void _buildScene();
    CCRect _readRegion(const CCSize& picture) const;
    void _pickTarget();
    void _slideIn();
    void _drawLines();

    bool _isFree(Cell cell) const;
    void _highlight(Cell cell);  // none: it fades

    // --- looking into a cell
    void _probe(Cell cell);
    void _miss(Cell cell);
    void _showDirection(Cell cell);
    void _ruleOut(Cell cell, Cell way);
    void _showFind(Cell cell);
    void _showItem(Cell cell);
    void _showFindText(Cell cell);
    void _flyToSlot(Cell cell);
    void _onArrived();

    const LoadedSheet _sheet{"data/app/ui/minigames/reveal/reveal.plist"};
    const int _items;  // to find
    const std::string _itemPicture;
    CCRect _region;  // of the scene, in its pixels, y up
    Cell _target, _highlighted;
    std::vector<Cell> _foundCells, _closedCells;  // the closed ones are free again when something is found
    int _probes = 0, _found = 0, _arrived = 0;    // arrived: in the slot
    bool _isBusy = true;                          // touches don't count
    // children
    CCSprite *_scene = nullptr, *_reticle = nullptr;
    MGRevealDevice* _device = nullptr;
    CCNodeRGBA* _light = nullptr;  // on the highlighted cell
};

}  // namespace vorlane
