#pragma once

#include "Popup/Popup.h"
#include "Screens/Minigames/MinigameKind.h"

namespace vorlane {

class ClueNode;
class ControlButton;
class Node;
class Textfield;

// Tells what a minigame has brought to light, and shows the energy that the player has for it.
class MinigameEndPopup : public Popup {
public:
    // "rest" is what the score has above its thousands, which are the reward.
    static MinigameEndPopup* create(int energyReward, int rest, float seconds, MinigameKind kind, ClueNode* clue, bool fadeIn);

    std::string getName() const override { return "MinigameEndPopup"; }
    std::vector<std::string> getResourceNames() override { return {"case/cse_positivefb"}; }
    void close() override;
    void onForcedClose() override;

protected:
    void playOpenAnimation() override;

private:
    MinigameEndPopup(int energyReward, MinigameKind kind, ClueNode* clue, bool fadeIn);
    ~MinigameEndPopup() override;
    void _buildGround();
    void _buildTitles();
    void _buildLine(const char* labelKey, const std::string& value, float y);
    void _buildReward();
    void _buildPicture();
    void _buildButton();
    std::string _getResultText() const;
    std::string _findPicture() const;

    CCSprite* _createBolt(float textScale, const CCPoint& textPlace) const;  // with the number of the reward
    void _startFlight();
    void _land();
    void _addBurst(const CCPoint& place);
    void _onContinue(CCObject* sender, unsigned event) { close(); }

    const int _energyReward;
    const MinigameKind _kind;
    const RefPtr<ClueNode> _clue;
    const RefPtr<Node> _result;  // what the clue turned out to be; may be null
    const bool _fadesIn;
    RefPtr<CCSprite> _bolt;  // flies in from the top bar, above the popup
    bool _isFlying = false;
    // children
    Textfield* _rewardLabel = nullptr;
    ControlButton* _button = nullptr;
    CCNode* _burst = nullptr;
};

}  // namespace vorlane
