#pragma once

#include <vector>

#include "Widget/TouchGate.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class MapScreen;

// The buttons around the map: friends and luck at the left edge, shops and the player's own things along the lower one. They tell what
// waits behind them: how many new things on their corner, a word beside them.
class MapDock : public CCNode, public TouchGate {
public:
    static constexpr float kReach = 210;  // from both edges

    static MapDock* create(MapScreen* map);
    void refresh();  // what waits; once a second
    void setInteractionBlocked(bool blocked);
    bool letsIn(CCTouch* touch) const override;  // not through the preview of a case
    bool covers(const CCPoint& point) const;     // of the window

private:
    struct Kind;
    struct Button {
        const Kind* kind;
        ControlButton* control;
        int count = 0;
        CCNode *badge = nullptr, *bubble = nullptr;
    };

    explicit MapDock(MapScreen* map) : _map(map) {}
    void _buildShade();
    void _buildColumn();
    void _buildRow();
    void _addButton(const Kind& kind, const CCPoint& place);
    static void _refresh(Button& button);

    void _onMessages();
    void _onLogin();
    void _onGifts();
    void _onDailySpin();
    void _onLuckyCards();
    void _onFoodShop();
    void _onCoinShop();
    void _onAvatarShop();
    void _onPetHouse();
    void _onTrophies();
    void _onStickers();

    MapScreen* const _map;
    std::vector<Button> _buttons;
    bool _isBlocked = false;
};

}  // namespace vorlane
