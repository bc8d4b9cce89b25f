/*
 * Declares the popup that deletes downloaded cases, its scrolling list and the rows in it. The
 * popup passes ids, blocking and frame updates down to the list, which acts as data source and
 * delegate of its table and hands them on to the rows. A tap on a delete button goes back up
 * through _owner to confirmDelete(). The popup is also the delegate of the message it shows while
 * deleting, and continues its work when that opens and closes.
 */
#pragma once

#include <vector>

#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"
#include "Widget/SimpleTableView.h"

namespace vorlane {

class ConfirmPopup;
class DeleteCasesPopup;
class Textfield;

// A row: the city and the number of a case, and the button that deletes it. A case that is being updated or played keeps its files.
class DeleteCasesSlot : public SimpleTableViewCell {
public:
    static DeleteCasesSlot* create(DeleteCasesPopup* owner);
    void setCase(int caseId);
    void update(float dt) override;
    void setInteractionBlocked(bool blocked);

    // The list takes all touches, and tells its rows.
    void onTouchBegan(CCTouch* touch);
    void onTouchEnded(CCTouch* touch, bool released);

private:
    explicit DeleteCasesSlot(DeleteCasesPopup* owner);
    Textfield* _addLabel(const ccColor3B& color);
    void _buildButton();
    bool _isButtonAt(CCTouch* touch);

    DeleteCasesPopup* const _owner;
    // Stays -1 until setCase(), which the list calls before it hands a row to the table.
    int _caseId = -1;
    CCNode* _label;
    Textfield *_cityName, *_separator, *_caseNumber, *_updatingText;
    // Null if the button couldn't be made.
    ControlButton* _deleteButton = nullptr;
};

// The scrolling list with its bar.
class DeleteCasesList : public CCNode, public SimpleTableViewDataSource, public SimpleTableViewDelegate {
public:
    static DeleteCasesList* create(DeleteCasesPopup* owner, const std::vector<int>& caseIds);
    ~DeleteCasesList() override;
    void setCases(const std::vector<int>& caseIds);
    void setBlocked(bool blocked);
    void update(float dt) override;

    CCSize getCellSize(SimpleTableView* table) override;
    SimpleTableViewCell* getCellAtIndex(SimpleTableView* table, int index) override;
    int getCellCount(SimpleTableView* table) override { return static_cast<int>(_caseIds.size()); }
    void onScrolled(SimpleTableView* table) override { _placeSlider(); }
    void onCellTouchBegan(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) override;
    void onCellTouchEnded(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch, bool released) override;

private:
    DeleteCasesList(DeleteCasesPopup* owner, const std::vector<int>& caseIds);
    void _placeSlider();
    // Defined in the source file, which is enough as it is private and called only there.
    template <class Call>
    void _forEachRow(const Call& call);

    DeleteCasesPopup* const _owner;
    std::vector<int> _caseIds;
    // Remembered for rows that are made or reused while the list is blocked.
    bool _blocked = false;
    RefPtr<SimpleTableView> _table;
    CCScale9Sprite* _slider = nullptr;
};

// Makes room on the disk: lists the cases that were downloaded, and deletes those that the player no longer wants.
class DeleteCasesPopup : public Popup, public PopupDelegate {
public:
    static DeleteCasesPopup* create(bool reopenSettingsOnClose);
    ~DeleteCasesPopup() override;
    std::string getName() const override { return "DeleteCasesPopup"; }

    void refresh();
    void confirmDelete(int caseId);
    static std::string getCityName(int caseId);
    static std::string getCaseLabel(int caseId);

    void close() override;
    void onEnter() override;
    void update(float dt) override;
    void popupDidOpen(Popup* popup) override;
    void popupDidClose(Popup* popup) override;

private:
    explicit DeleteCasesPopup(bool reopenSettingsOnClose);
    void _buildTexts();
    void _buildBasement();
    void _fillShelves(std::size_t firstFree);
    void _showEmptyText();
    void _setBlocked(bool blocked);
    void _onConfirmResult(ConfirmPopup* popup, bool confirmed);
    void _finishDeleting();

    // As a member it is constructed before the constructor's body, which adds the sprites.
    const LoadedSheet _sheet{"data/app/ui/message_center/message_center.plist"};
    const bool _reopensSettings;
    // The case that the open question or the running deletion is about.
    int _caseToDelete = -1;
    CCNode* _freeShelves = nullptr;
    // Null while no case can be deleted.
    DeleteCasesList* _list = nullptr;
    Textfield* _emptyText = nullptr;
    // Tells the message from other popups in popupDidOpen() and popupDidClose(); weak, so it
    // doesn't keep the message alive.
    WeakPtr<Popup> _deletingPopup;
};

}  // namespace vorlane
