#pragma once

#include <string>
#include <vector>

#include "Screens/Minigames/MinigameScreen.h"

namespace vorlane {

class ControlButton;
class MGDecryptCodex;
class MGDecryptPanel;

// The player types codes that are written in symbols; a notepad tells the digit of each. A code is judged when it is complete, and a
// wrong one is typed again.
class MGDecrypt : public MinigameScreen {
public:
    static MGDecrypt* create(ClueNode* clue);

    std::vector<std::string> getSoundEffects() override;

protected:
    void buildGame() override;
    void onShown() override;
    void playStartSound() override;
    void onGameStarted() override { _announceCode(); }
    void onGameEnded() override { showEndPopup(false, true); }

private:
    explicit MGDecrypt(ClueNode* clue);
    std::vector<int> _getOrder() const;  // of the notepad's entries
    void _buildDoor();
    void _addShadow(const CCNode* part);
    CCNode* _createKeypad();
    void _addKey(CCNode* keypad, int digit, const CCPoint& place);

    void _raiseCards();
    void _openCodex();
    void _dealCards();

    void _announceCode();
    void _startTyping();
    void _setKeysEnabled(bool enabled);
    void _onKey(CCObject* sender, unsigned event);
    void _judge();
    void _onJudged();
    void _nextCode();
    void _celebrate();
    void _congratulate();

    const std::vector<std::vector<int>> _codes;  // digits from 0 on, as the tags of the keys
    std::size_t _current = 0;
    std::vector<int> _typed;
    // children
    CCNode* _table = nullptr;
    MGDecryptCodex* _codex = nullptr;
    MGDecryptPanel* _panel = nullptr;
    std::vector<ControlButton*> _keys;
};

}  // namespace vorlane
