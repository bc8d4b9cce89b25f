#pragma once

#include <string>
#include <vector>

#include "Screens/Minigames/MinigameScreen.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class MGScratchBrush;
class MinigameCounter;
class MinigameCounterView;
class Textfield;

// The player brushes powder over a thing until the picture that hides on it has come to light.
class MGScratch : public MinigameScreen, public LayerDelegate {
public:
    static MGScratch* create(ClueNode* clue);
    ~MGScratch() override;

    std::vector<std::string> getSoundEffects() override;
    void update(float dt) override;
    bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchCancelled(Layer* layer, CCTouch* touch, CCEvent* event) override { layerTouchEnded(layer, touch, event); }

protected:
    void buildGame() override;
    void onShown() override;
    void onGameStarted() override;
    void onGameEnded() override;

private:
    explicit MGScratch(ClueNode* clue);
    const LoadedSheet _sheet{"data/app/ui/minigames/scratch/scratch.plist"};
    void _buildFloor();
    void _buildTable();
    void _buildDisplay();
    void _buildPictures();
    CCTexture2D* _createGrains(CCSprite* cover) const;

    // --- powder; places are points of the picture, from its middle
    CCPoint _getBrushPlace(CCTouch* touch) const;
    void _stroke(const CCPoint& from, const CCPoint& to);
    void _stamp(const std::string& frame, const CCPoint& place, float scale);
    void _sprinkle(const CCPoint& place);
    void _puff(const CCPoint& place);
    void _spreadStamps();
    void _countRevealed(const CCRect& area);
    void _showPercent(int percent);
    void _sparkle(const CCPoint& place);

    void _remind();
    void _stopStrokeSound();
    void _flashPicture();
    void _openEndPopup() { showEndPopup(false, false); }

    int _width = 0, _height = 0;  // of the picture
    // The alpha of each pixel that still hides, rows from the bottom; 0 where there is nothing or no longer.
    std::vector<unsigned char> _hidden;
    int _hiddenCount = 0, _revealedCount = 0, _percent = 0;
    RefPtr<CCRenderTexture> _powder, _picture;
    RefPtr<CCSpriteBatchNode> _stamps;  // that wait to be spread

    CCTouch* _finger = nullptr;  // that holds the brush
    CCPoint _grip;               // of the finger, from the brush
    CCPoint _lastStamp;
    bool _hasMoved = false, _isWon = false;
    unsigned _strokeSound, _sparkleSound;
    float _sinceMove = 0, _sincePuff = 0, _sinceSparkle = 0, _idle = 0;

    // The window's middle is the table's origin.
    SimpleLayer* _table = nullptr;
    CCSprite *_pad = nullptr, *_powderBox = nullptr;
    CCNode *_workpiece = nullptr, *_clouds = nullptr;
    CCSprite *_powderSprite = nullptr, *_pictureSprite = nullptr;
    MGScratchBrush* _brush = nullptr;
    CCNode* _display = nullptr;
    Textfield* _percentText = nullptr;
    RefPtr<MinigameCounter> _counter;  // these two in city 4 only
    MinigameCounterView* _counterView = nullptr;
};

}  // namespace vorlane
