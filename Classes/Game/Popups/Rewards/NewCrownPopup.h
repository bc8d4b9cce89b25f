#pragma once

#include "Popups/Rewards/UnlockPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Celebrates that the player has come among the first three of a scene's ranking.
class NewCrownPopup : public UnlockPopup {
public:
    enum Crown { Gold = 0, Silver = 1, Bronze = 2 };

    static NewCrownPopup* create(Node* stage, int crown, int score, bool isHighScore);

    std::string getName() const override { return "NewCrownPopup"; }
    void buildContent() override;

private:
    NewCrownPopup(Node* stage, int crown, int score, bool isHighScore);
    void _buildIllustration();
    void _addDescription();

    const LoadedSheet _sheet{"data/app/ui/popup/newcrown/newcrown_popup.plist"};
    const int _crown;
    const int _score;
    const bool _isHighScore;
};

}  // namespace vorlane
