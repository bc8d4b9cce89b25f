#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Screens/Minigames/MinigameScreen.h"

namespace vorlane {

class MGCleanerBag;
class MGCleanerCable;
class MGCleanerDirt;
class MinigameCounterView;
class QuadTree;
class Textfield;

// The player frees a clue from thousands of crumbs of dirt with a vacuum cleaner, which pulls in what lies near its mouth.
class MGCleaner : public MinigameScreen, public LayerDelegate {
public:
    static MGCleaner* create(ClueNode* clue);
    ~MGCleaner() override;

    void update(float dt) override;
    bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchCancelled(Layer* layer, CCTouch* touch, CCEvent* event) override { layerTouchEnded(layer, touch, event); }

protected:
    void buildGame() override;
    void onShown() override;
    void onTimerStarted() override;
    void onGameEnded() override;

private:
    explicit MGCleaner(ClueNode* clue);
    void _buildGround();
    void _buildCupboard(const CCRect& panel);
    void _buildPicture();
    void _buildHeaps(float pictureSize);
    void _addHeap(const CCPoint& middle, float radius, int count);
    void _buildGauge();
    void _buildGaugeSparks();
    void _buildCable();
    void _tiltCable();
    void _buildBag();

    void _moveMouth(const CCPoint& place);
    void _attract();
    void _pull();
    void _letDrift();
    void _lay(MGCleanerDirt* dirt);
    void _collect(MGCleanerDirt* dirt);
    void _showPercent();
    void _updateSounds();
    void _setAmbience(const std::string& sound);
    void _finish();
    void _openEndPopup() { showEndPopup(false, true); }

    const std::string _sheet;  // of the dirt
    int _kinds = 0;            // of crumbs
    float _dirtScale = 1;
    CCRect _area;  // of the dirt, in the space of the clue
    std::unique_ptr<QuadTree> _resting;
    std::vector<MGCleanerDirt*> _moving;
    int _total = 0, _collected = 0, _percent = 0;
    bool _isWon = false;

    CCTouch* _finger = nullptr;  // that holds the tube
    CCPoint _grip;               // of the finger, from the mouth
    CCPoint _mouth;
    std::string _ambience;
    unsigned _ambienceSound, _blowSound;
    float _blowGain = 0, _sinceProgress = 0;

    // The window's middle is the table's origin, and that of the clue's middle its own.
    SimpleLayer* _table = nullptr;
    CCNode* _clue = nullptr;
    CCSpriteBatchNode* _dirt = nullptr;
    MGCleanerCable* _cable = nullptr;
    MGCleanerBag* _bag = nullptr;
    CCNode* _gaugeFill = nullptr;
    Textfield* _percentText = nullptr;
    CCParticleSystemQuad* _gaugeSparks = nullptr;
    MinigameCounterView* _counterView = nullptr;  // in city 4 instead of the gauge
};

}  // namespace vorlane
