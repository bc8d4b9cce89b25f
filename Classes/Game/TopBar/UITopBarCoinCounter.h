#pragma once

#include "Player/Player.h"
#include "TopBar/UITopBarCounter.h"

namespace vorlane {

// The player's coins and the way to the coin shop: in the top bar, and by itself in other screens and popups.
class UITopBarCoinCounter : public UITopBarCounter, public PlayerCoinCounter {
public:
    // Without a target, a tap opens the coin shop. It is empty until build().
    static UITopBarCoinCounter* create(CCObject* target = nullptr, CCControlSelector selector = nullptr);
    void build(bool inPopup, float width);  // in a popup without a frame, and with a larger icon

    void refresh() override;

private:
    void _onTap();

    WeakPtr<CCObject> _target;
    CCControlSelector _selector;
};

}  // namespace vorlane
