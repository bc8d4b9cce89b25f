#pragma once

#include <string>
#include <vector>

#include "Screens/Case/CaseScreenTab.h"
#include "TopBar/StarCounter.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class ClueBox;
class ClueNode;
class PagedStrip;

// The clues of the case on a table, two rows that scroll sideways. Examining one costs stars and begins its minigame.
class CaseScreenForensic : public CaseScreenTab, public StarCounterDelegate {
public:
    static CaseScreenForensic* create(CaseScreen* screen);
    ~CaseScreenForensic() override;
    static std::vector<std::string> getSoundEffects();

    void examine(ClueBox* box);  // from its button

    void onShow() override;
    void onHide() override;
    void setInteractionBlocked(bool blocked) override;
    void onStarsSpent() override;

private:
    explicit CaseScreenForensic(CaseScreen* screen);

    void _buildDesk();
    void _buildBoxes();
    void _guide();
    std::vector<ClueNode*> _collectClues() const;

    const LoadedSheet _sheet{"data/app/ui/case_screen/casescreen_forensic.plist"};
    CCPoint _table;              // its middle
    RefPtr<ClueNode> _examined;  // while the stars fly to it

    // children while the tab is shown
    PagedStrip* _strip = nullptr;
    std::vector<ClueBox*> _boxes;  // on the strip
};

}  // namespace vorlane
