#pragma once

#include <string>

#include "Widget/LoadedSheet.h"
#include "cocos2d/base/CCArray.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class HintPanel;
class HOItem;
class HOItemPanel;
class StageBubble;
class Teammate;
class Textfield;

// The strip along the bottom of a scene: how many items are found, which ones are still to find, and the hint button. The puzzle and
// the differences tell in their place how far the player is. The screen gives it the time of each frame.
class StageBottomBar : public CCNode {
public:
    static StageBottomBar* create();  // the bare strip, at its place; scenes end at its upper edge
    ~StageBottomBar() override;

    // --- building: first the kind, then its parts
    void initForItems(CCArray* items);  // what is to be found; the array stays the screen's
    void initForPuzzle();
    void initForDifferences();
    void buildItemList(float scale);  // width of the window in scene widths
    // Refill: the hints fill up one by one once play begins. A negative count is worked out from boosters and partner.
    void buildHintPanel(Teammate* partner, bool refill = true, int hints = -1);

    HOItemPanel* getItemList() const { return _itemList; }  // null before it is built
    HintPanel* getHintPanel() const { return _hintPanel; }  // the same
    int getFoundCount() const { return _foundCount; }
    int getSlotCount() const { return _slotCount; }

    float getHeight() const;  // its upper edge in the screen; phones see less of the strip

    // --- play
    void setEnabled(bool on);
    void playSlotsIntro(bool withSound = true);
    bool hasItem(HOItem* item) const;
    CCPoint getItemPosition(HOItem* item) const;  // of its slot, in the parent of the bar; (0, 0) without one
    void onItemFound(HOItem* item);
    void replaceItem(HOItem* foundItem);
    void showHintBubble(int comboLevel);  // the partner cheers
    void update(float dt) override;

    // --- puzzle and differences
    void setPiecesLeft(int pieces, bool animated);  // below 0: done
    void setDifferencesFound(int found, int total, bool animated);
    void showDifferencesIntro();  // what to do, beside the gauge

private:
    StageBottomBar();
    void _buildBackground();
    void _buildHintHighlight();
    void _buildCounterBox();
    void _showFoundCount(bool animated);
    void _buildHintTitle();
    int _countHints(Teammate* partner) const;
    float _getMiddle() const;  // of the part that is seen
    CCPoint _getProgressPlace() const;
    void _showProgress(const std::string& text, int counted, float scale);
    void _buildGauge(int found, int total);

    const LoadedSheet _sheet{"data/app/ui/ho/ho_bottom.plist"};
    const int _slotCount;
    RefPtr<CCArray> _items;
    int _foundCount = 0;
    float _barHeight = 0;
    float _barWidth = 0;  // up to the hint button

    CCSprite* _counterBox = nullptr;
    Textfield* _foundLabel = nullptr;
    CCPoint _foundPlace;
    HOItemPanel* _itemList = nullptr;
    CCSprite* _hintHighlight = nullptr;
    HintPanel* _hintPanel = nullptr;
    Textfield* _hintTitle = nullptr;
    RefPtr<StageBubble> _bubble;

    // of puzzle and differences
    Textfield* _progress = nullptr;
    CCNode* _gauge = nullptr;
    int _gaugeFound = 0;
};

}  // namespace vorlane
