/*
 * Shows the trophies in a scrolling list, with a bar for all goals together above it and a slider
 * at its side. The constructor loads the sheets, then builds head and list; from then on the table
 * asks this popup for cells and reports scrolling, which moves the slider. New trophies are
 * gathered in _seen as their cells are requested, and handed to the player on closing.
 */
#include "Popups/Trophies/TrophiesPopup.h"

#include <algorithm>

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Managers/Rewards/TrophyManager.h"
#include "Player/Player.h"
#include "Popups/Trophies/TrophiesPopupCell.h"
#include "Text/TextManager.h"
#include "Util/FileUtils.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1984, kHeight = 1400;
constexpr float kListTop = 330, kListBottom = -670;
constexpr float kCabinetHeight = 1290, kCabinetY = -50;  // below the ribbon
constexpr float kBarY = 400, kBarWidth = 1638;

}  // namespace

TrophiesPopup* TrophiesPopup::create() { return autoreleased(new TrophiesPopup); }

TrophiesPopup::TrophiesPopup()
    : Popup(kBlue, kWidth, kHeight, kCloseButton | kTapOutside), _trophies(TrophyManager::getInstance()->getSortedTrophies()) {
    // The icon sheets must be loaded before the list is built: cells look up their badge by frame
    // name and leave it out if it isn't there.
    _loadIcons();
    utils::scaleToSize(addSprite(getContentNode(), "trophies_cabinet", {0, kCabinetY}), kWidth, kCabinetHeight);
    _buildHead();
    _buildList();
}

TrophiesPopup::~TrophiesPopup() {
    // The popup is the table's delegate, so this link is cut while the table is still held.
    if (_table) _table->setTableDelegate(nullptr);
}

void TrophiesPopup::_loadIcons() {
    for (int i = 0;; ++i) {
        const std::string sheet = "data/app/ui/popup/trophies/icons/trophies_" + std::to_string(i) + ".plist";
        // The first missing number ends the search, so the sheets have to be numbered without a
        // gap: with 0, 1 and 3 present, only 0 and 1 are loaded.
        if (!FileUtils::fileExists(sheet)) return;
        // The deque builds each sheet in place and doesn't move the earlier ones as it grows.
        _iconSheets.emplace_back(sheet);
    }
}

// --- above the list

void TrophiesPopup::_buildHead() {
    addRibbon(TextManager::getText("TitleAchievements"));
    addLabel(this, TextManager::getText("SubtitleAchievements"), TextStyle(48), TextStroke(), {0, 492}, {1400, 80});
    int reached = 0, total = 0;
    for (const Trophy* trophy : _trophies) {
        // Goals are counted, not trophies: one at 2 of 5 and one at 3 of 3 make 5/8.
        reached += trophy->getStage();
        total += trophy->getGoalCount();
    }
    _buildBar(reached, total);
}

void TrophiesPopup::_buildBar(int reached, int total) {
    CCScale9Sprite* trough = addPanel(this, "trophies_progress_bg", CCSizeZero, {0, kBarY}, {36, 39, 4, 2});
    trough->setPreferredSize({kBarWidth + 22, 80});

    // One goal of a thousand is still to be seen, and one that is missing, too.
    float share = total ? static_cast<float>(reached) / static_cast<float>(total) : 0;
    // 1 of 1000 is raised from 0.001 to 0.015, about 25 of 1638 units, and 999 of 1000 is lowered
    // to 0.985. None and all are left exact.
    if (reached > 0 && reached < total) share = std::clamp(share, 0.015f, 0.985f);
    QBDrawNode* window = QBDrawNode::create();
    // The bar is always laid out at full width and cut by this window, which grows from the left
    // edge. At a share of 0.5 it is 819 wide and ends in the middle.
    window->drawRect(CCRect(-kBarWidth / 2, -50, kBarWidth * share, 100), ccColor4F{0, 0, 0, 1});
    CCClippingNode* clip = CCClippingNode::create(window);
    clip->setPositionY(kBarY + 2);
    addChild(clip);
    addPanel(clip, "trophies_progress_fg", {kBarWidth, 56}, CCPointZero, {24, 26, 16, 2});

    const std::string text = std::to_string(reached) + "/" + std::to_string(total);
    const Textfield* count = addLabel(this, text, TextStyle(56), {5, {11, 28, 46}}, {0, kBarY + 2});
    // Placed from the real left edge of the text, so the icon keeps its distance however long the
    // numbers get.
    addSprite(this, "trophies_icon", {count->boundingBox().getMinX() - 50, kBarY + 2})->setScale(1.2f);
}

// --- the list

void TrophiesPopup::_buildList() {
    const CCSize size(TrophiesPopupCell::kWidth, kListTop - kListBottom);
    _table = SimpleTableView::create(this, size);
    _table->setTableDelegate(this);
    _table->setTouchPriority(-11);
    _table->setPosition(-size.width / 2, kListBottom);
    addChild(_table);
    utils::scaleToSize(addSprite(getContentNode(), "trophies_board", {0, kListTop + 14}), kWidth, 28);
    for (const float y : {kListTop, kListBottom}) {
        // Both shadows lie just inside the list: 12 high and centred 6 from the edge, they cover
        // 318 to 330 at the top and -670 to -658 at the bottom.
        CCSprite* edge = addSprite(this, "trophies_shadown_line", {0, y + (y == kListTop ? -6.0f : 6.0f)});
        utils::scaleToSize(edge, size.width, 12);
        edge->setFlipY(y == kListBottom);
    }
    _slider = addPanel(this, "trophies_slider", CCSizeZero, {935.5f, 0}, {15, 15, 2, 8});
    // Anchored at its upper end, which the positions worked out in _placeSlider() count on.
    _slider->setAnchorPoint({0.5f, 1});
    // The jump comes first, because _placeSlider() reads the table's offset.
    _goToFirstNew();
    _placeSlider();
}

// The map's button has promised something new: it isn't to be searched for.
void TrophiesPopup::_goToFirstNew() {
    const auto isNew = [](const Trophy* trophy) { return Player::getInstance()->isTrophyNew(std::to_string(trophy->getId())); };
    const auto found = std::find_if(_trophies.begin(), _trophies.end(), isNew);
    if (found == _trophies.end()) return;
    const CCPoint limits = _table->getVerticalLimits();
    const float above = static_cast<float>(found - _trophies.begin()) * TrophiesPopupCell::kHeight;
    // limits.x is the offset at the top of the list and limits.y the one at its end. The fourth
    // trophy lies three cell heights down; near the end the minimum keeps the list from going too
    // far.
    _table->setOffset({0, std::min(limits.x + above, limits.y)});
}

CCSize TrophiesPopup::getCellSize(SimpleTableView*) { return {TrophiesPopupCell::kWidth, TrophiesPopupCell::kHeight}; }

SimpleTableViewCell* TrophiesPopup::getCellAtIndex(SimpleTableView* table, int index) {
    SimpleTableViewCell* used = table->dequeueCell();
    // The cast holds because this method gives the table no other kind of cell.
    auto* cell = used ? static_cast<TrophiesPopupCell*>(used) : TrophiesPopupCell::create();
    const Trophy& trophy = *_trophies[static_cast<std::size_t>(index)];
    const std::string id = std::to_string(trophy.getId());
    const bool isNew = Player::getInstance()->isTrophyNew(id);
    // Noted as soon as the cell is requested. The id is the key, so a repeated request adds no
    // second entry, and the mark stays until the popup closes.
    if (isNew) _seen->setObject(CCInteger::create(trophy.getId()), id);
    cell->setTrophy(trophy, isNew);
    return cell;
}

// As long as the part of the list that can be seen.
void TrophiesPopup::_placeSlider() {
    const float room = kListTop - kListBottom - 20;
    // The room is 980. Contents 4000 high give 980 * 1000 / 4000 = 245; contents that fit into the
    // list give the full 980, and very long ones no less than 60.
    const float length = std::clamp(room * (kListTop - kListBottom) / _table->getVerticalExtent(), 60.0f, room);
    const CCPoint limits = _table->getVerticalLimits();
    _slider->setPreferredSize({32, length});
    // The position is that of the upper end. With a length of 245 it runs from 320 to -415, where
    // the lower end reaches -660.
    _slider->setPositionY(utils::mapRange(_table->getOffset().y, limits.x, limits.y, kListTop - 10, kListBottom + 10 + length, true));
}

void TrophiesPopup::close() {
    // Handed over before the base class starts to close the popup.
    Player::getInstance()->markTrophiesSeen(_seen);
    Popup::close();
}

}  // namespace vorlane
