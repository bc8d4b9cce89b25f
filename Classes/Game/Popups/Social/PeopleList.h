#pragma once

#include <string>
#include <vector>

#include "Popups/Social/UserPicture.h"
#include "Widget/SimpleTableView.h"

namespace vorlane {

class PostPopup;

// Letters from or to people, with a tick on each, which a tap sets and takes away. They lie in the pigeonholes of the post office.
class PeopleList : public CCNode, public SimpleTableViewDataSource, public SimpleTableViewDelegate {
public:
    struct Entry {
        RefPtr<User> person;
        std::string text;
        std::string sign;  // the frame of what lies in the letter
        bool isPostmarked = false;
        bool isTicked = true;
    };

    static PeopleList* addTo(PostPopup* popup, int height, const std::vector<Entry>& entries);
    ~PeopleList() override;
    std::vector<int> getTicked() const;  // their places in the list

    CCSize getCellSize(SimpleTableView* table) override;
    SimpleTableViewCell* getCellAtIndex(SimpleTableView* table, int index) override;
    int getCellCount(SimpleTableView* table) override { return static_cast<int>(_entries.size()); }
    void onCellTapped(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) override;

private:
    class Row;
    PeopleList(float height, const std::vector<Entry>& entries);
    void _addHiddenShelf(float y);

    std::vector<Entry> _entries;
    SimpleTableView* _table = nullptr;  // child
};

}  // namespace vorlane
