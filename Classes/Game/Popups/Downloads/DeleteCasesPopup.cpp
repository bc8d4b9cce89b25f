/*
 * Shows the downloaded cases that can be deleted as boxes on shelves, and deletes one after the
 * player has confirmed. refresh() asks CaseDownloadManager for the ids and then creates, refills
 * or removes the list; a tapped row calls confirmDelete(). From there the work runs through
 * callbacks: the answer to the question, the opening of the message, the deletion with its delay,
 * and the closing of the message. The list and the close button stay blocked until the question is
 * declined or the message has closed. On each frame update() goes down to the rows, which decide
 * whether their buttons show.
 */
#include "Popups/Downloads/DeleteCasesPopup.h"

#include <algorithm>

#include "App/SettingsPopup.h"
#include "Case/Case.h"
#include "Case/CurrentCity.h"
#include "Content/CaseDownloadManager.h"
#include "Content/CaseUpdateManager.h"
#include "Font/Textfield.h"
#include "Popup/ConfirmPopup.h"
#include "Popup/MessagePopup.h"
#include "Popups/Downloads/NotEnoughDiskSpacePopup.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCLayer.h"
#include "cocos2d/nodes/CCScale9Sprite.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

const CCSize kRowSize(1400, 180), kListSize(1400, 896);
constexpr float kShelf = 22;  // as high as its steel
constexpr float kListBottom = -614, kListTop = 283;
// Five rows of 180 make 900, just over the 896 of the list. Up to five cases therefore need no
// scroll bar, and free shelves are drawn only below this count.
constexpr std::size_t kRowsInView = 5;
constexpr ccColor3B kCityColor{39, 108, 203}, kCaseColor{45, 66, 109};
constexpr int64_t kShortestDeletion = 800;  // milliseconds that the player sees it

}  // namespace

// --- a row

DeleteCasesSlot::DeleteCasesSlot(DeleteCasesPopup* owner) : _owner(owner), _label(CCNode::create()) {
    // The box stands on the steel of the shelf: its lower edge is at 22 and its middle at 22 + 76
    // = 98, which leaves 6 of the row's 180 above it.
    constexpr float kBoxHeight = 152, kLabelY = 78, kLabelX = 150;
    addPanel(this, "storage_shelf", kRowSize, {kRowSize.width / 2, kRowSize.height / 2});
    addPanel(this, "storage_box", {1268, kBoxHeight}, {kRowSize.width / 2, kShelf + kBoxHeight / 2});
    addPanel(this, "storage_label", {1000, 84}, {kLabelX + 456, kLabelY});
    _label->setPosition(kLabelX, kLabelY);
    addChild(_label);
    _cityName = _addLabel(kCityColor);
    _separator = _addLabel(kCaseColor);
    _caseNumber = _addLabel(kCaseColor);
    _separator->setString("-");

    // Takes the place of the delete button at the right end of the row; update() keeps the two
    // from showing together.
    _updatingText = Textfield::create(TextManager::getText("VR_CaseDownloadUpdating"), TextStyle(64), TextStroke(4, {74, 36, 24}));
    _updatingText->fitInto({200, 9999});
    _updatingText->setPosition(1220, 86);
    addChild(_updatingText);
    _buildButton();
}

DeleteCasesSlot* DeleteCasesSlot::create(DeleteCasesPopup* owner) { return autoreleased(new DeleteCasesSlot(owner)); }

Textfield* DeleteCasesSlot::_addLabel(const ccColor3B& color) {
    Textfield* label = Textfield::createWithStyle("", TextStyle(64, color));
    label->setAnchorPoint({0, 0.5f});
    _label->addChild(label);
    return label;
}

void DeleteCasesSlot::_buildButton() {
    _deleteButton = ControlButton::createWithFrame("manage_storage_btn_del_off", nullptr, nullptr);
    // Without a button the row still shows its case, so the other methods that use _deleteButton
    // check it for null first.
    if (!_deleteButton) return;
    _deleteButton->setPressBrightness(1.2f);
    _deleteButton->setPosition(1220, 96);
    _deleteButton->setContent(nullptr, nullptr, createSprite("manage_storage_btn_del_icon"));
    addChild(_deleteButton);
}

// Called for new and for reused rows alike, so it must set everything that depends on the case.
void DeleteCasesSlot::setCase(int caseId) {
    constexpr float kGap = 18;
    _caseId = caseId;
    _cityName->setString(DeleteCasesPopup::getCityName(caseId));
    _caseNumber->setString(DeleteCasesPopup::getCaseLabel(caseId));
    // The three texts are laid out from left to right, each from the measured end of the one
    // before, so the strings must be set first. A city name 400 wide puts the dash at 418; if the
    // dash is 20 wide, it ends at 438 and the number starts at 456.
    _separator->setPositionX(_cityName->boundingBox().size.width + kGap);
    _caseNumber->setPositionX(_separator->boundingBox().getMaxX() + kGap);
    // The texts shrink together when they are wider than 880, and are never enlarged: a width of
    // 1100 gives a scale of 0.8. The width is measured inside _label, so the scale left from an
    // earlier case doesn't distort it.
    _label->setScale(utils::getFitScaleCapped({880, 9999}, _caseNumber->boundingBox().getMaxX(), kRowSize.height, 1));
    // A reused row would otherwise keep the button or the updating text of its former case until
    // the next frame.
    update(0);
}

void DeleteCasesSlot::update(float dt) {
    const bool isUpdating = CaseUpdateManager::getInstance()->isUpdating(_caseId);
    const Case* current = CurrentCity::getInstance()->getCurrentCase();
    // Being the current case isn't enough to hide the button; the case must also be opened.
    const bool isPlayed = current && current->getId() == _caseId && current->isOpened();
    _updatingText->setVisible(isUpdating);
    if (_deleteButton) _deleteButton->setVisible(!isUpdating && !isPlayed);
}

void DeleteCasesSlot::setInteractionBlocked(bool blocked) {
    if (_deleteButton) _deleteButton->setInteractionBlocked(blocked);
}

bool DeleteCasesSlot::_isButtonAt(CCTouch* touch) {
    // The visibility counts too: a case that starts to update during a touch hides its button, and
    // the release then does nothing.
    return _deleteButton && _deleteButton->isVisible() && _deleteButton->boundingBox().containsPoint(convertTouchToNodeSpace(touch));
}

void DeleteCasesSlot::onTouchBegan(CCTouch* touch) {
    if (_isButtonAt(touch)) _deleteButton->setHighlighted(true);
}

void DeleteCasesSlot::onTouchEnded(CCTouch* touch, bool released) {
    // The highlight goes wherever the touch ends, and before confirmDelete(), which blocks the
    // list; from then on the list passes no touches to its rows.
    if (_deleteButton) _deleteButton->setHighlighted(false);
    if (released && _isButtonAt(touch)) _owner->confirmDelete(_caseId);
}

// --- the list

DeleteCasesList::DeleteCasesList(DeleteCasesPopup* owner, const std::vector<int>& caseIds) : _owner(owner), _caseIds(caseIds) {
    _table = SimpleTableView::create(this, kListSize);
    _table->setTableDelegate(this);
    _table->setTouchPriority(-11);
    addChild(_table);
    _slider = addPanel(this, "manage_storage_slider", CCSizeZero, {1365, 0}, {15, 18, 2, 4});
    _slider->setAnchorPoint({0.5f, 1});
    _placeSlider();
}

DeleteCasesList* DeleteCasesList::create(DeleteCasesPopup* owner, const std::vector<int>& caseIds) {
    return autoreleased(new DeleteCasesList(owner, caseIds));
}

DeleteCasesList::~DeleteCasesList() { _table->setTableDelegate(nullptr); }

template <class Call>
void DeleteCasesList::_forEachRow(const Call& call) {
    // Not every index needs to have a cell at the moment, hence the null check. The cast relies on
    // getCellAtIndex() making no other kind of cell than DeleteCasesSlot.
    for (int i = 0; i < getCellCount(_table); ++i) {
        if (SimpleTableViewCell* cell = _table->cellAtIndex(i)) call(static_cast<DeleteCasesSlot*>(cell));
    }
}

void DeleteCasesList::setCases(const std::vector<int>& caseIds) {
    // The ids must be replaced before the reload, because the table asks this object for the count
    // and the rows. The bar comes last, since its length and visibility follow from the new
    // content.
    _caseIds = caseIds;
    _table->reloadData(false);
    _placeSlider();
}

void DeleteCasesList::setBlocked(bool blocked) {
    // Stored as well as passed on: rows that the table asks for later get the value from
    // getCellAtIndex().
    _blocked = blocked;
    _table->setCellTouchEnabled(!blocked);
    _forEachRow([=](DeleteCasesSlot* row) { row->setInteractionBlocked(blocked); });
}

void DeleteCasesList::update(float dt) {
    _forEachRow([=](DeleteCasesSlot* row) { row->update(dt); });
    _placeSlider();
}

CCSize DeleteCasesList::getCellSize(SimpleTableView* table) { return kRowSize; }

SimpleTableViewCell* DeleteCasesList::getCellAtIndex(SimpleTableView* table, int index) {
    // A cell that has scrolled out of view is used again if there is one. It may still carry the
    // case and the blocking of its former use, so both are set below in either case.
    SimpleTableViewCell* used = table->dequeueCell();
    auto* row = used ? static_cast<DeleteCasesSlot*>(used) : DeleteCasesSlot::create(_owner);
    row->setCase(_caseIds[static_cast<std::size_t>(index)]);
    row->setInteractionBlocked(_blocked);
    return row;
}

void DeleteCasesList::onCellTouchBegan(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch) {
    if (!_blocked) static_cast<DeleteCasesSlot*>(cell)->onTouchBegan(touch);
}

void DeleteCasesList::onCellTouchEnded(SimpleTableView* table, SimpleTableViewCell* cell, CCTouch* touch, bool released) {
    if (!_blocked) static_cast<DeleteCasesSlot*>(cell)->onTouchEnded(touch, released);
}

// As long as the part of the list that can be seen.
void DeleteCasesList::_placeSlider() {
    constexpr float kMargin = 10, kLongest = 866, kShortest = 60;
    _slider->setVisible(_caseIds.size() > kRowsInView);
    // With an extent of 1800 the bar is 896 / 1800 * 866, about 431 long. The lower limit keeps it
    // visible in very long lists, the upper one applies when everything fits.
    const float length = std::clamp(kListSize.height / _table->getVerticalExtent() * kLongest, kShortest, kLongest);
    const CCPoint limits = _table->getVerticalLimits();
    // The anchor is at the top of the bar, so these are heights of its upper edge. At the lowest
    // position its lower edge is still 10 above the bottom of the list.
    const float lowest = length + kMargin, highest = kListSize.height - kMargin;
    _slider->setPreferredSize({32, length});
    _slider->setPositionY(utils::mapRange(_table->getOffset().y, limits.x, limits.y, highest, lowest, true));
}

// --- the popup

DeleteCasesPopup::DeleteCasesPopup(bool reopenSettingsOnClose) : Popup(kBlue, 1400, 1332, kCloseButton), _reopensSettings(reopenSettingsOnClose) {
    // Must come before refresh(), which fills the _freeShelves group that is made here.
    _buildBasement();
    _buildTexts();
    refresh();
}

DeleteCasesPopup* DeleteCasesPopup::create(bool reopenSettingsOnClose) { return autoreleased(new DeleteCasesPopup(reopenSettingsOnClose)); }

DeleteCasesPopup::~DeleteCasesPopup() = default;

void DeleteCasesPopup::_buildTexts() {
    addRibbon(TextManager::getText("VR_ManageStorage_Title"));
    addText(this, TextManager::getText("VR_ManageStorage_Desc"), TextStyle(), TextStroke(), {-12, 395}, {880, 130}, 1.6f);
}

void DeleteCasesPopup::_buildBasement() {
    constexpr float kWallHeight = 284, kLampX = -535, kArchivistX = 535;
    CCNode* room = addGroup(getContentNode());
    CCLayerColor* ground = CCLayerColor::create({36, 54, 95, 255}, kListSize.width - 12, 930);  // behind the list while it swings
    ground->setPosition(6 - kListSize.width / 2, kListTop - 930);
    room->addChild(ground);
    const float width = kListSize.width - 12;
    addStretched(room, "storage_wall", CCRect(-width / 2, kListTop, width, kWallHeight));
    addSprite(room, "storage_light", {kLampX, kListTop + 120})->setScale(3.2f);
    addStretched(room, "storage_board", CCRect(-width / 2, kListTop, width, kShelf));
    for (const auto& [frame, x] : {std::pair("storage_lamp", kLampX), std::pair("storage_archivist", kArchivistX)}) {
        // Lamp and archivist are anchored at their feet and sink 3 into the board, so that no gap
        // shows below them.
        addSprite(room, frame, {x, kListTop + kShelf - 3})->setAnchorPoint({0.5f, 0});
    }
    // A group of its own, so that _fillShelves() can clear shelves and ducks at once and leave the
    // wall and the ground alone.
    _freeShelves = addGroup(room);
}

// Ducks move in where no case is left. None of them stands on the third shelf, which has the text when all are free.
void DeleteCasesPopup::_fillShelves(std::size_t firstFree) {
    constexpr struct {
        std::size_t shelf;
        const char* frame;
        float x;
    } kDucks[] = {
        {0, "storage_nest", -420}, {0, "storage_duck", 330}, {1, "storage_bath", 300}, {3, "storage_family", -240}, {4, "storage_duck", 290}};
    _freeShelves->removeAllChildren();
    // Shelves count from the top, starting at 0: the first has its bottom at 283 - 180 = 103, the
    // fourth at 283 - 720 = -437.
    const auto getBottom = [](std::size_t shelf) { return kListTop - static_cast<float>(shelf + 1) * kRowSize.height; };
    // With three cases, shelves 3 and 4 are drawn, and the ducks of these two appear. With five or
    // more cases neither loop adds anything.
    for (std::size_t i = firstFree; i < kRowsInView; ++i) addPanel(_freeShelves, "storage_shelf", kRowSize, {0, getBottom(i) + kRowSize.height / 2});
    for (const auto& duck : kDucks) {
        if (duck.shelf < firstFree) continue;
        addSprite(_freeShelves, duck.frame, {duck.x, getBottom(duck.shelf) + kShelf - 3})->setAnchorPoint({0.5f, 0});
    }
}

void DeleteCasesPopup::refresh() {
    // Runs at the start and again after each deletion, so whatever an earlier call left must go or
    // be reused. Pointers to removed children are set to null at once, because the parent may have
    // held the last reference.
    if (_emptyText) _emptyText->removeFromParent();
    _emptyText = nullptr;
    std::vector<int> ids = CaseDownloadManager::getInstance()->getDeletableCases();
    // Gives the rows a fixed ascending order, whatever order the manager returns.
    std::sort(ids.begin(), ids.end());
    _fillShelves(ids.size());
    if (ids.empty()) {
        if (_list) _list->removeFromParent();
        _list = nullptr;
        _showEmptyText();
    } else if (_list) {
        _list->setCases(ids);
    } else {
        _list = DeleteCasesList::create(this, ids);
        _list->setPosition(-kListSize.width / 2, kListBottom);
        getContentNode()->addChild(_list);
    }
}

void DeleteCasesPopup::_showEmptyText() {
    // With no case left there is nothing to delete here, so the text depends on whether the usual
    // need for a download is free.
    const bool hasSpace = utils::hasFreeDiskSpace(NotEnoughDiskSpacePopup::kUsualNeed);
    const char* key = hasSpace ? "VR_ManageStorage_NoCaseButFreeSpace" : "VR_ManageStorage_NoCase";
    _emptyText = Textfield::create(TextManager::getText(key), TextStyle(64), TextStroke(), {1300, 0});
    _emptyText->setPositionY(-156);
    addChild(_emptyText);
}

void DeleteCasesPopup::close() {
    // Queued before this popup closes.
    if (_reopensSettings) SettingsPopup::create()->enqueue(Popup::kNext);
    Popup::close();
}

void DeleteCasesPopup::onEnter() {
    Popup::onEnter();
    scheduleUpdate();
}

void DeleteCasesPopup::update(float dt) {
    // Lets rows react while the popup is open, for example when a case starts or finishes
    // updating.
    if (_list) _list->update(dt);
}

// Rows and the confirmation question both take their wording from here and from getCaseLabel(), so
// the player reads the same name in both.
std::string DeleteCasesPopup::getCityName(int caseId) { return TextManager::getText(City::getNameKey(CurrentCity::getCityIdOfCase(caseId))); }

std::string DeleteCasesPopup::getCaseLabel(int caseId) {
    return TextManager::getTextWithArgs("CaseNumberLowerCase", {std::to_string(CurrentCity::getCaseNumberOfCase(caseId))});
}

// --- deleting

void DeleteCasesPopup::_setBlocked(bool blocked) {
    // There is no list when no case is left, which can be so by the time the message of the last
    // deletion closes.
    if (_list) _list->setBlocked(blocked);
    getCloseButton()->setInteractionBlocked(blocked);
}

void DeleteCasesPopup::confirmDelete(int caseId) {
    // Kept in a field because neither the answer nor popupDidOpen() carries the id. Blocking right
    // after it keeps a second row from replacing the id while the question is open.
    _caseToDelete = caseId;
    _setBlocked(true);
    ConfirmPopup* question =
        ConfirmPopup::create(TextManager::getText("VR_ManageStorageConfirm_Title"), TextManager::getText("VR_ManageStorageConfirm_Desc"),
                             getCityName(caseId) + " - " + getCaseLabel(caseId), TextManager::getText("VR_ManageStorageConfirm_Delete"));
    question->setConfirmColor(kButtonRed);
    question->setCallback(this, &DeleteCasesPopup::_onConfirmResult);
    question->open();
}

void DeleteCasesPopup::_onConfirmResult(ConfirmPopup* popup, bool confirmed) {
    popup->close();
    // Only a refusal unblocks here. After a yes the block stays until popupDidClose().
    if (!confirmed) return _setBlocked(false);
    _deletingPopup = MessagePopup::create("", TextManager::getText("VR_ManageStorage_Deleting"), kBlue, -1);
    // The delegate must be set before open(), as the deletion itself is started by popupDidOpen().
    _deletingPopup->setDelegate(this);
    _deletingPopup->open();
}

void DeleteCasesPopup::popupDidOpen(Popup* popup) {
    if (popup != _deletingPopup.get()) return;
    // The deletion waits until the message is open. Its own duration counts towards the 800 ms: if
    // it takes 300, the message stays for another 0.5 seconds; if it takes 1000, the delay is 0.
    const int64_t start = utils::currentTimeMillis();
    CaseDownloadManager::getInstance()->deleteCase(_caseToDelete);
    const int64_t left = std::max<int64_t>(0, kShortestDeletion - (utils::currentTimeMillis() - start));
    utils::callAfterDelay(this, &DeleteCasesPopup::_finishDeleting, static_cast<float>(left) / 1000);
}

void DeleteCasesPopup::_finishDeleting() {
    // The weak pointer is null if the message has already gone; the list must be refreshed even
    // then.
    if (_deletingPopup) _deletingPopup->close();
    refresh();
}

void DeleteCasesPopup::popupDidClose(Popup* popup) {
    if (popup != _deletingPopup.get()) return;
    _deletingPopup = nullptr;
    // Unblocked only now, so that no row can be tapped while the message is still closing.
    _setBlocked(false);
}

}  // namespace vorlane
