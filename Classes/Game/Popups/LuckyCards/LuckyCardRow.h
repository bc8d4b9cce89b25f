#pragma once

#include <functional>
#include <vector>

#include "Managers/Rewards/RewardItemData.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class ControlButton;
class LuckyCard;
class Textfield;

// Five lucky cards and what the player gets for a complete set of them. Stands on the middle of its row.
class LuckyCardRow : public CCNode {
public:
    static constexpr int kCards = 5;

    // Called after each trade.
    static LuckyCardRow* create(int firstCard, const RewardItemData& prize, std::function<void()> traded);

    void refresh();  // whether the player can trade now

private:
    LuckyCardRow(int firstCard, const RewardItemData& prize, std::function<void()> traded)
        : _firstCard(firstCard), _prize(prize), _traded(std::move(traded)) {}
    bool _isComplete() const;
    bool _isBooster() const;
    void _buildCards();
    void _buildPrize();
    void _buildButton();
    void _showArrow(bool complete);
    void _startShine();
    void _dim();
    void _onTrade();
    void _announce();

    const int _firstCard;
    const RewardItemData _prize;
    const std::function<void()> _traded;
    std::vector<LuckyCard*> _cards;
    CCSprite *_arrow = nullptr, *_icon = nullptr;
    CCNode* _light = nullptr;  // behind the prize of a complete set
    ControlButton* _button = nullptr;
    Textfield* _uselessText = nullptr;  // in place of the button, before there are boosters and after the last level
};

}  // namespace vorlane
