#pragma once

#include <string>
#include <vector>

#include "Screens/Minigames/MGDecodeSlots.h"
#include "Screens/Minigames/MinigameScreen.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// The player reads a message whose letters are cut apart. For each part of it there are a few pieces to choose from, and one completes
// the letters. A line of light checks the choice; a wrong piece is gone, and the player chooses again.
class MGDecode : public MinigameScreen {
public:
    static MGDecode* create(ClueNode* clue);

    std::vector<std::string> getSoundEffects() override;

protected:
    void buildGame() override;
    void onShown() override;
    void playStartSound() override;
    void onGameStarted() override;
    void onGameEnded() override;

private:
    explicit MGDecode(ClueNode* clue);
    void _buildMachine();
    void _buildAnswerWindow();
    void _buildMessage();

    void _scanMessage();
    void _goOn();  // to the next part of the message, or to the end
    std::vector<Runes> _getCandidates() const;
    void _showCandidates();
    void _onCandidatesShown();
    void _blockCandidates(bool blocked);
    void _moveHighlight();

    void _onAnswer(CCObject* sender, unsigned event);
    bool _isRight() const;  // the chosen answer
    void _placeAnswer();
    void _scanAnswer();
    void _judgeAnswer();
    void _showVerdict(const std::string& frame, const std::string& mark, float markX);
    void _chooseAgain();
    void _openEndPopup() { showEndPopup(false, true); }

    const LoadedSheet _sheet{"data/app/ui/minigames/decode/decode.plist"}, _runes{"data/app/ui/minigames/decode/runes.plist"};
    int _current = -1;
    Runes _chosen;
    float _margin = 0;  // on both sides of each part of the message
    // children; all places count from the middle of the machine
    CCNode* _machine = nullptr;
    CCClippingNode *_answerWindow = nullptr, *_messageWindow = nullptr;
    CCNodeRGBA* _picture = nullptr;  // behind the answers
    CCScale9Sprite* _highlight = nullptr;
    std::vector<MGDecodeProblemSlot*> _problems;
    std::vector<MGDecodeAnswerSlot*> _answers;
};

}  // namespace vorlane
