#include "Popups/LuckyCards/LuckyCardPopup.h"

#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popup/popupParts.h"
#include "Popups/LuckyCards/LuckyCardRow.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "cocos2d/nodes/CCSprite.h"

namespace vorlane {

namespace {

constexpr int kWidth = 1800, kHeight = 1300;
constexpr float kHeadY = 450, kRowHeight = 275;

// From the lowest row up.
const struct {
    int firstCard;
    RewardItemData prize;
} kTrades[] = {{1, {"booster_1", 1}}, {16, {"booster_2", 1}}, {11, {"booster_3", 1}}, {6, {"xp", 20}}};

const char* getPartnerFrame() {
    switch (utils::getCityId()) {
        case 2: return "lucky_card_nora";
        case 3: return "lucky_card_felix";
        case 4: return "lucky_card_tessa";
        case 5: return "lucky_card_harper5";
        case 6: return "lucky_card_felix6";
        case 7: return "lucky_card_ruth";
        case 8: return "lucky_card_joan";
        default: return "lucky_card_harper";
    }
}

}  // namespace

LuckyCardPopup* LuckyCardPopup::create() { return autoreleased(new LuckyCardPopup); }

LuckyCardPopup::LuckyCardPopup() : Popup(kBlue, kWidth, kHeight, kCloseButton) {
    _buildHead();
    _buildRows();
}

void LuckyCardPopup::_buildHead() {
    AssetManager* assets = AssetManager::getInstance();
    if (CCSprite* ground = assets->createSprite("lucky_card_bg")) {
        utils::scaleToSize(ground, kWidth, kRowHeight * 4);
        ground->setPositionY(-100);
        getContentNode()->addChild(ground);
    }
    if (CCSprite* partner = assets->createSprite(getPartnerFrame())) {
        partner->setAnchorPoint(CCPointZero);
        partner->setPosition(utils::getCityId() == 3 ? -800 : utils::hasOwnInterface() ? -680 : -700, kHeadY);
        addChild(partner);
    }
    if (CCSprite* edge = assets->createSprite("lucky_card_bevel_top")) {
        utils::scaleToWidth(edge, kWidth, false);
        edge->setAnchorPoint({0.5f, 0});
        edge->setPositionY(kHeadY);
        addChild(edge);
    }
    if (Textfield* title = createPopupTitle("TitleLuckyCards", {1100, 150}, 1.6f)) {
        title->setPosition(190, 550);
        getContentNode()->addChild(title);
    }
}

void LuckyCardPopup::_buildRows() {
    float y = kHeadY - 3.5f * kRowHeight;
    for (const auto& trade : kTrades) {
        LuckyCardRow* row = LuckyCardRow::create(trade.firstCard, trade.prize, [this] { _onTraded(); });
        row->setPositionY(y);
        getContentNode()->addChild(row);
        _rows.push_back(row);
        if (CCSprite* line = AssetManager::getInstance()->createSprite("lucky_card_line")) {
            utils::scaleToWidth(line, 1700, false);
            line->setPositionY(y - kRowHeight / 2);
            getContentNode()->addChild(line);
        }
        y += kRowHeight;
    }
}

void LuckyCardPopup::enableButtons() {
    Popup::enableButtons();
    for (LuckyCardRow* row : _rows) row->refresh();
}

// The experience may have brought a new level. After its popups the buttons work again.
void LuckyCardPopup::_onTraded() { Player::getInstance()->showLevelUpPopups(nullptr, true, true); }

}  // namespace vorlane
