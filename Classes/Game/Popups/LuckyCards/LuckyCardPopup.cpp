/*
 * Lays out a decorated head above a table of rows, one for each entry of kTrades. The rows check
 * and carry out the trades themselves; the popup hears of a trade through the callback it gives
 * them and passes control to NewsTeller. When the buttons are enabled again, each row works out
 * anew whether it can trade.
 */
#include "Popups/LuckyCards/LuckyCardPopup.h"

#include "App/cityLook.h"
#include "Popups/LuckyCards/LuckyCardRow.h"
#include "Popups/Rewards/NewsTeller.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/parts.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1800, kHeight = 1300;
// The table hangs from the head line: from 450 down to -650, which is half of kHeight below the
// middle.
constexpr float kHeadY = 450, kTableHeight = 1100, kTableY = kHeadY - kTableHeight / 2, kRowHeight = 250;

// From the lowest row up.
const struct {
    int firstCard;
    RewardItemData prize;
} kTrades[] = {{1, {"booster_1", 1}}, {16, {"booster_2", 1}}, {11, {"booster_3", 1}}, {6, {"xp", 20}}};

}  // namespace

LuckyCardPopup* LuckyCardPopup::create() { return autoreleased(new LuckyCardPopup); }

LuckyCardPopup::LuckyCardPopup() : Popup(kBlue, kWidth, kHeight, kCloseButton) {
    _buildHead();
    _buildRows();
}

void LuckyCardPopup::_buildHead() {
    addPanel(getContentNode(), "lucky_card_bg", {kWidth, kTableHeight}, {0, kTableY}, {100, 100, 160, 100});
    utils::scaleToSize(addSprite(getContentNode(), "lucky_card_light", {0, -60}), kWidth - 100, kTableHeight - 80);
    const std::string partner = getCityLook().partner;
    CCSprite* view = addSprite(getContentNode(), "lucky_card_view_" + partner, {0, kHeadY});
    view->setScale(2);
    // Anchored at the lower edge, so that at double size the view still stands on the head line
    // and grows upwards only.
    view->setAnchorPoint({0.5f, 0});
    const float x = utils::getCityId() == 3 ? -800 : utils::hasOwnInterface() ? -680 : -700;
    addSprite(this, "lucky_card_" + partner, {x, kHeadY})->setAnchorPoint(CCPointZero);
    CCSprite* edge = addSprite(this, "lucky_card_bevel_top", {0, kHeadY});
    utils::scaleToWidth(edge, kWidth, false);
    edge->setAnchorPoint({0.5f, 0});
    addRibbon(TextManager::getText("TitleLuckyCards"), {190, 550}, 1100);
}

void LuckyCardPopup::_buildRows() {
    // The lowest of four rows, one and a half rows below the table's middle: -100 - 375 = -475.
    // The others follow at -225, 25 and 275.
    float y = kTableY - 1.5f * kRowHeight;
    for (const auto& trade : kTrades) {
        // Lines lie halfway between two rows. The first row gets none, as there is no row below
        // it.
        if (!_rows.empty()) utils::scaleToWidth(addSprite(getContentNode(), "lucky_card_line", {0, y - kRowHeight / 2}), 1680, false);
        LuckyCardRow* row = LuckyCardRow::create(trade.firstCard, trade.prize, [this] { _onTraded(); });
        row->setPositionY(y);
        getContentNode()->addChild(row);
        _rows.push_back(row);
        y += kRowHeight;
    }
}

void LuckyCardPopup::enableButtons() {
    // The base class goes first, so that the rows have the last word on their own buttons.
    Popup::enableButtons();
    for (LuckyCardRow* row : _rows) row->refresh();
}

// The experience may have brought a new level. After its popups the buttons work again.
void LuckyCardPopup::_onTraded() { NewsTeller::getInstance()->tellNext(); }

}  // namespace vorlane
