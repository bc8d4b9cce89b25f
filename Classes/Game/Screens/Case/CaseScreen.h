#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "Case/CaseView.h"
#include "Managers/Shop/InterstitialAdHelper.h"
#include "Managers/Shop/PurchaseManager.h"
#include "Popup/Popup.h"
#include "Screens/Case/NotePad/NotePad.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class Case;
class CaseScreenBar;
class CaseScreenLocations;
class CaseScreenSuspects;
class CaseScreenTab;

// The hub of a case: four tabs, a bar to change between them, and the notebook above. The game returns to it after each scene, clue and
// dialog; it then tells the player what has come of it.
class CaseScreen : public Layer,
                   public LayerDelegate,
                   public NotePadDelegate,
                   public PopupDelegate,
                   public PurchaseRequestDelegate,
                   public InterstitialAdDelegate {
public:
    // Saves the progress of the case unless told to skip that.
    static CaseScreen* create(int initialTab, bool skipSave);
    ~CaseScreen() override;

    // --- tabs
    void showTab(int index, bool instant);
    void showLocationsTab() { showTab(kLocationsTab, false); }
    void showExamineTab() { showTab(kExamineTab, false); }
    void showLabTab() { showTab(kLabTab, false); }
    void showSuspectsTab(int suspectId);  // and zooms in on the suspect; below 1: on none
    int getCurrentTabIndex() const { return _currentIndex; }
    CaseScreenTab* getCurrentTab() const;                      // null before the screen is shown
    void setHighlightedIds(const std::vector<int>* stageIds);  // now or once the locations are shown; null changes nothing
    void refreshLocations(bool updated);                       // the teammates' scores have come, or won't

    // --- notebook
    void openNotePad(float delay);
    void closeNotePad();
    NotePad* getNotePad() const { return _notePad; }  // or null
    bool isNotePadOpen() const { return _notePadOpen; }
    void setNotePadInteractionBlocked(bool blocked);

    // --- interaction: tab, buttons, top bar and notebook are blocked together
    void setInteractionBlocked(bool blocked);
    void closeAllPopups();
    void showBackToMapPopup();

    // --- leaving the case
    void goBackToMap(int caseToReveal = -1, bool newCity = false);
    void replayCase();
    void buyExclusiveCase();

    void update(float dt) override;
    void build() override;
    void unloadSounds() override;
    Layer* createAgain() override;
    bool goBack() override;
    bool mayBeInterrupted() const override { return !_interactionBlocked; }
    std::vector<std::string> getSoundEffects() override;
    bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchCancelled(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void notePadWillOpen() override { _blockUnlessGuided(true); }
    void notePadReady() override;
    void notePadWillClose() override { _blockUnlessGuided(true); }
    void notePadDidClose() override;
    void popupWillOpen(Popup* popup) override;
    void popupDidClose(Popup* popup) override;
    void onPurchaseResult(bool success) override;
    void onInterstitialClosed() override;

private:
    CaseScreen(int initialTab, bool skipSave);

    void _buildTabs();
    void _showTopBar();
    void _announceNews();
    void _offerAfterStage();
    bool _isEliteModeNews() const;
    void _announce(Popup* popup, int tag);
    void _activateTab(int index);
    void _slide(CCNode* node, float from, float to);
    void _slideAway(CaseScreenTab* tab, float way);
    CaseScreenLocations* _getLocations() const;
    CaseScreenSuspects* _getSuspects() const;

    // --- the tutorial keeps everything blocked but the next step
    void _blockUnlessGuided(bool blocked);
    void _guideInNotePad();
    void _introduceNotePad();
    void _sendToLab();
    void _announceNextCase();

    // Its tabs show them until the curtain has closed, also when the case was left or begun anew.
    const RefPtr<Case> _case;
    const RefPtr<CCDictionary> _nodes;
    int _initialIndex;
    int _chosenNode = -1;  // in that tab
    std::optional<LoadedSheet> _sheet;
    std::array<RefPtr<CaseScreenTab>, 4> _tabs;
    int _currentIndex = -1;
    int _tabCooldown = 0;                 // frames until the next tab can be chosen
    std::vector<int> _highlightedStages;  // for the locations, when they are shown
    bool _interactionBlocked = false;
    bool _built = false, _leaving = false;
    bool _happyHourBegins = false;  // and is announced before all else

    // children
    CaseScreenBar* _bar = nullptr;
    CCNode* _notePadHolder = nullptr;

    RefPtr<NotePad> _notePad;
    bool _notePadOpen = false;
    bool _pointsAtEliteEntry = false;  // once the notebook is open
};

}  // namespace vorlane
