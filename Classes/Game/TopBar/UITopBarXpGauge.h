#pragma once

#include "Player/Player.h"
#include "TopBar/UITopBarCounter.h"

namespace vorlane {

// The player's level and how far the next one is. When a level is gained, the bar first runs full, then from the start again.
class UITopBarXpGauge : public UITopBarCounter, public PlayerXpGauge {
public:
    static UITopBarXpGauge* create();  // empty until build()
    void build(float width);

    void refresh(bool animated, int levelsGained) override;

private:
    void _buildCaption();
    void _showLevel(int level);
    void _moveBar(float missing, bool animated, bool gainsLevel);
    void _startNextLevel();

    float _width = 0, _barLength = 0;
    CCScale9Sprite* _bar = nullptr;
    Textfield *_caption = nullptr, *_level = nullptr;
};

}  // namespace vorlane
