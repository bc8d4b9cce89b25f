#pragma once

#include <vector>

#include "cocos2d/base/CCArray.h"
#include "cocos2d/nodes/CCNode.h"
#include "vorlane.h"

namespace vorlane {

class HOItem;
class HOItemPanelSlot;

// The names of the items to find: three or four in a row, six in two rows on large screens. A found item makes room for the next one of
// the screen's list.
class HOItemPanel : public CCNode {
public:
    static HOItemPanel* create(int slotCount);

    void fill(CCArray* items, float width);  // the list stays the screen's, which takes out what is found

    // --- play
    void onItemFound(HOItem* item);
    void replaceItem(HOItem* foundItem);
    bool hasItem(HOItem* item) const { return findSlot(item) != nullptr; }
    HOItemPanelSlot* findSlot(HOItem* item) const;  // null when no slot shows it
    CCPoint getItemPosition(HOItem* item) const;    // in the parent of the list; (0, 0) without a slot
    HOItem* getFirstItem() const;                   // null when all are found

    // --- looks
    void setEnabled(bool on);
    void dimItemsOutside(const CCRect& visible);  // what the player doesn't see now, in world points
    void playIntro(bool withSound = true);        // the slots turn and show their names
    void showTutorialHighlight(bool on);
    void update(float dt) override;

    // --- for the slots
    void setOthersDisabled(HOItemPanelSlot* pressed, bool disabled);
    void closeScanners();

private:
    void _layOut(float width);
    HOItem* _findNextItem() const;

    std::vector<HOItemPanelSlot*> _slots;
    RefPtr<CCArray> _items;
};

}  // namespace vorlane
