#pragma once

#include <string>
#include <vector>

#include "Popups/Social/UserPicture.h"
#include "Widget/SimpleTableView.h"

namespace vorlane {

class ComposedPopup;

// People with a tick beside each, which a tap sets and takes away. Fills the picture of a popup.
class PeopleList : public CCNode, public SimpleTableViewDataSource, public SimpleTableViewDelegate {
public:
    struct Entry {
        RefPtr<User> person;
        std::string text;
        bool isTicked = true;
    };

    static PeopleList* addTo(ComposedPopup* popup, int height, const std::vector<Entry>& entries);
    ~PeopleList() override;
    std::vector<int> getTicked() const;  // their places in the list

    CCSize getCellSize(SimpleTableView* table) override;
    SimpleTableViewCell* getCellAtIndex(SimpleTableView* table, int index) override;
    int getCellCount(SimpleTableView* table) override { return static_cast<int>(_entries.size()); }
    void onCellTapped(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) override;

private:
    class Row;
    PeopleList(const CCSize& size, const std::vector<Entry>& entries);

    const float _width;
    std::vector<Entry> _entries;
    SimpleTableView* _table = nullptr;  // child
};

}  // namespace vorlane
