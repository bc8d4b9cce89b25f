#pragma once

#include <vector>

#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class MapScreen;

// The buttons around the map: friends and luck at the left edge, shops and the player's own things along the lower one. They tell what
// waits behind them: how many new things on their corner, a word beside them.
class MapDock : public CCNode {
public:
    static constexpr float kReach = 210;  // from both edges

    static MapDock* create(MapScreen* map);
    void refresh();  // what waits; once a second
    void setInteractionBlocked(bool blocked);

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

    void _onMessages(CCObject* sender, unsigned event);
    void _onLogin(CCObject* sender, unsigned event);
    void _onGifts(CCObject* sender, unsigned event);
    void _onDailySpin(CCObject* sender, unsigned event);
    void _onLuckyCards(CCObject* sender, unsigned event);
    void _onFoodShop(CCObject* sender, unsigned event);
    void _onCoinShop(CCObject* sender, unsigned event);
    void _onAvatarShop(CCObject* sender, unsigned event);
    void _onPetHouse(CCObject* sender, unsigned event);
    void _onTrophies(CCObject* sender, unsigned event);
    void _onStickers(CCObject* sender, unsigned event);

    MapScreen* const _map;
    std::vector<Button> _buttons;
};

}  // namespace vorlane
