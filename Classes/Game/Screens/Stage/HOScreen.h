#pragma once

#include "Popup/Popup.h"
#include "Screens/Stage/Bars/HintPanel.h"
#include "Screens/Stage/StageScreen.h"
#include "Widget/LayerPanZoom.h"

namespace vorlane {

class HintGuide;
class HOItem;
class HOScene;
class HOTutorial;
class IdleHelp;
class Node;
class WrongTaps;

// A hidden-object scene: the player looks around in a crowded picture and taps what the bottom bar asks for.
class HOScreen : public StageScreen, public HintPanelDelegate, public LayerPanZoomDelegate, public PopupDelegate {
public:
    static HOScreen* create(StageNode* stage, Teammate* partner);
    ~HOScreen() override;

    CCArray* getItems() const override { return _goals; }  // those not yet in the list's hands, in its order
    HOItem* findGoal(const std::string& name) const;       // null when it was found
    bool hasHint() const;                                  // until its item is found
    HOScene* getScene() const { return _scene; }
    IdleHelp* getIdleHelp() const { return _idleHelp; }
    std::vector<std::string> getSoundEffects() override;
    void update(float dt) override;

    bool onHintPanelPressed() override;
    void onPanZoomTouchesBegan(CCSet* touches) override;
    void onPanZoomTap(CCTouch* touch) override;
    void onPanZoomTouchesEnded(CCSet* touches) override;
    void popupDidClose(Popup* popup) override;

protected:
    HOScreen(StageNode* stage, Teammate* partner, const std::string& mode);

    void buildContent() override;
    void playIntro() override;
    void onPlayStarted() override;
    void onPauseChanged(bool paused) override;
    void onPlayStopped() override;
    int getGoalCount() const override { return _goalCount; }
    virtual std::vector<int> getQuotas() const { return getItemsRepartition(); }  // of each class of items

private:
    void _buildItems();
    void _chooseGoals();
    void _buildBottomBar();
    void _buildHelp();
    void _addIntro();

    HOItem* _findItemAt(const CCPoint& point) const;
    bool _isInPlay(const CCPoint& point) const;
    void _find(HOItem* item, const CCPoint& point);
    void _cheer(int comboLevel);
    void _noteForTrophies(HOItem* item);
    void _flyToList(HOItem* item);
    void _showKeyItem(HOItem* item);
    Node* _getKeyNode(const HOItem* item) const;  // null for an ordinary item
    HOItem* _chooseHintTarget() const;

    RefPtr<CCArray> _items, _goals;
    int _goalCount = 0, _foundCount = 0;
    RefPtr<HOItem> _touchedItem;  // by the finger that is down
    bool _isTap = false;
    RefPtr<HOItem> _lastFound;
    bool _isInOrder = true;        // of the alphabet
    Node* _keyNode = nullptr;      // while the player hears of it
    RefPtr<HOTutorial> _tutorial;  // or null

    // children of the layers
    HOScene* _scene = nullptr;
    WrongTaps* _wrongTaps = nullptr;
    HintGuide* _hint = nullptr;
    IdleHelp* _idleHelp = nullptr;
};

}  // namespace vorlane
