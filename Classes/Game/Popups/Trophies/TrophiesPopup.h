#pragma once

#include <deque>
#include <vector>

#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"
#include "Widget/SimpleTableView.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane {

class Trophy;

// All trophies with what the player has reached so far. Those that are shown as new have been seen when it closes.
class TrophiesPopup : public Popup, public SimpleTableViewDataSource, public SimpleTableViewDelegate {
public:
    static TrophiesPopup* create();
    ~TrophiesPopup() override;

    std::string getName() const override { return "TrophiesPopup"; }
    void close() override;

    CCSize getCellSize(SimpleTableView* table) override;
    SimpleTableViewCell* getCellAtIndex(SimpleTableView* table, int index) override;
    int getCellCount(SimpleTableView* table) override { return static_cast<int>(_trophies.size()); }
    void onScrolled(SimpleTableView* table) override { _placeSlider(); }

private:
    TrophiesPopup();
    void _loadIcons();
    void _buildHead();
    void _buildBar(int reached, int total);
    void _buildList();
    void _goToFirstNew();
    void _placeSlider();

    const LoadedSheet _sheet{"data/app/ui/popup/trophies/trophies_popup.plist"};
    std::deque<LoadedSheet> _iconSheets;
    const std::vector<const Trophy*> _trophies;
    const RefPtr<CCDictionary> _seen = CCDictionary::create();  // new ones, by id
    RefPtr<SimpleTableView> _table;
    CCScale9Sprite* _slider = nullptr;
};

}  // namespace vorlane
