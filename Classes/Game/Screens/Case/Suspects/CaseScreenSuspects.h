#pragma once

#include <array>
#include <string>
#include <vector>

#include "Screens/Case/CaseScreenTab.h"
#include "TopBar/StarCounter.h"
#include "Widget/LoadedSheet.h"
#include "Widget/SimpleScrollView.h"

namespace vorlane {

class ArrestScene;
class ControlButton;
class EvidenceBar;
class SuspectBox;
class SuspectInfoPanel;
class SuspectNode;
class SuspectPortrait;
class SuspectRuler;

// The suspects of the case side by side on a wall, above the evidence against the killer. The player scrolls along, takes a closer look at
// one, talks to him, and in the end arrests somebody.
class CaseScreenSuspects : public CaseScreenTab, public SimpleScrollViewDelegate, public StarCounterDelegate {
public:
    static CaseScreenSuspects* create(CaseScreen* screen);
    ~CaseScreenSuspects() override;
    static std::vector<std::string> getSoundEffects();

    bool isChargeMode() const { return _chargeMode; }  // it is time for the arrest
    void endMoodMusic();                               // that of the arrest
    void onSuspectAction(SuspectBox* box, ControlButton* button);

    void onShow() override;
    void onHide() override;
    void setInteractionBlocked(bool blocked) override;
    bool touchBegan(CCTouch* touch, CCEvent* event) override;
    void touchMoved(CCTouch* touch, CCEvent* event) override;
    void touchEnded(CCTouch* touch, CCEvent* event) override;
    void touchCancelled() override;
    bool goBack() override;
    int getChosenNode() const override;
    void choose(int suspectId) override;  // takes a closer look
    void update(float dt) override;
    void scrollViewClicked(SimpleScrollView* view, const CCPoint& point) override;
    void onStarsSpent() override;

private:
    explicit CaseScreenSuspects(CaseScreen* screen);

    // --- the wall
    void _playMoodMusic();
    std::vector<SuspectNode*> _collectSuspects() const;
    void _buildWall(const std::vector<SuspectNode*>& suspects);
    void _buildScrollView(CCNode* container, float width);
    void _buildFront();
    ControlButton* _createArrow(int side);
    CCPoint _getArrowPlace(int side) const;
    void _buildZoomButtons();
    void _buildEmptyWall();
    void _buildHelpText();
    void _showHelpText(bool show);
    SuspectBox* _findBoxAt(const CCPoint& point) const;

    // --- one of them, large (CaseScreenSuspectsZoom.cpp)
    void _zoomIn(SuspectBox* box, bool instant);
    bool _scrollToBox(SuspectBox* box);
    void _growSuspect();
    void _showDetails();
    void _onZoomedIn();
    void _zoomOut();
    void _shrinkSuspect();
    void _onZoomedOut();
    void _showSpot();
    SuspectPortrait* _addLargePortrait(const CCPoint& position, float scale);
    void _addLargeButton();
    void _removeLargeButton();
    bool _isVerdictKnown(const SuspectNode* suspect) const;
    void _showStoredVerdict();
    void _showArrows(bool show);
    void _swapTo(SuspectBox* box, int direction);
    void _onSwapMoved();
    void _onSwapped();
    void _setZoomControlsBlocked(bool blocked);
    void _onZoomButton();
    void _onArrow(CCObject* sender, unsigned event);
    void _showNeighbour(int step);

    // --- the arrest (CaseScreenSuspectsArrest.cpp)
    void _announceArrest();
    void _addBanner();
    void _onAnnounced();
    void _fadeActionButtons(bool show);
    void _arrest();
    void _recordArrest(int suspectId);
    void _playArrest();
    void _onKillerArrested();
    void _onInnocentArrested();
    void _talk(SuspectBox* box, bool repeat);

    // --- the first arrest is explained step by step (CaseScreenSuspectsTutorial.cpp)
    enum class Lesson { None, Evidence, FirstSuspect, FirstDetails, NextSuspect, SecondDetails, WayBack, Ready };
    void _startLessons();
    void _teach(Lesson lesson);
    void _pointAtLesson();
    void _markWhatFits();
    void _mark(const std::string& frame, const CCPoint& place, const CCSize& size);
    void _onContinue();
    void _explainWrongArrest();
    void _onWrongArrestExplained();

    const LoadedSheet _sheet{"data/app/ui/case_screen/casescreen_suspect.plist"};
    bool _chargeMode = false;
    bool _blocked = false;
    bool _announcementPending = false;

    // While the tab is shown.
    struct Shown {
        Lesson lesson = Lesson::None;

        // the wall; children
        SuspectRuler* ruler = nullptr;
        SimpleScrollView* scrollView = nullptr;
        std::vector<SuspectBox*> boxes;
        std::vector<ControlButton*> actionButtons;  // by box; null where there is nothing to do
        float margin = 0;
        float scrollRange = 0;
        EvidenceBar* evidence = nullptr;
        ControlButton *zoomButton = nullptr, *dezoomButton = nullptr;
        CCNodeRGBA* helpText = nullptr;

        // the large suspect; children of the front
        CCNode* front = nullptr;
        SuspectInfoPanel* panel = nullptr;
        std::array<ControlButton*, 2> arrows{};  // to the left and to the right
        SuspectPortrait* portrait = nullptr;
        ControlButton* largeButton = nullptr;
        CCNode* spot = nullptr;
        CCNodeRGBA* verdict = nullptr;

        SuspectBox* zoomedBox = nullptr;
        SuspectBox* swapTarget = nullptr;
        int swapDirection = 0;
        int lastIndex = 0;
        bool moving = false;  // between two views
        bool instant = false;
        bool dragging = false;
        float dragStart = 0;

        SuspectBox* actionTarget = nullptr;  // while it is paid or runs
        bool arrestPending = false;          // as soon as the suspect is shown large
        ArrestScene* arrestScene = nullptr;
        CCNode* marks = nullptr;  // of the lessons
    };
    Shown _shown;
};

}  // namespace vorlane
