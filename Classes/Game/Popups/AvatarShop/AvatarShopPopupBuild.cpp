// The parts of the avatar shop, from back to front.

#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popup/PopupTitle.h"
#include "Popups/Avatar/AvatarPreview.h"
#include "Popups/AvatarShop/AvatarItemList.h"
#include "Popups/AvatarShop/AvatarShopPopup.h"
#include "Popups/AvatarShop/avatarShopPlaces.h"
#include "Popups/Rewards/prizes.h"
#include "Text/TextManager.h"
#include "TopBar/UITopBarCoinCounter.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

using namespace avatarShopPlaces;

// The calls run in drawing order: cocos2d draws siblings of equal z-order in the order in which
// they were added, so swapping two calls can change what covers what. The list comes last, after
// the tabs that choose its content.
void AvatarShopPopup::_build() {
    _buildBackground();
    _buildHeader();
    _buildRank();
    _buildPreviewArea();
    _buildViewOwned();
    _buildModes();
    _buildCategories();
    addChild(_list = AvatarItemList::create(this));
    _list->setPosition(kListX, kListY);
}

// The room goes into the content node, while the other parts are added to the popup itself. Its
// width and height are set separately, so it fills the popup whatever the shape of the picture.
void AvatarShopPopup::_buildBackground() {
    utils::scaleToSize(addSprite(getContentNode(), "avatar_shop_room"), static_cast<float>(getWidth()), static_cast<float>(getHeight()));
}

void AvatarShopPopup::_buildHeader() {
    PopupTitle* title = PopupTitle::create(TextManager::getText("TitleShopPopup"));
    title->setPosition(kLeftX, 636);
    addChild(title);
    addSprite(this, "avatar_shop_line", {kLeftX, 566});
    constexpr float kCounterWidth = 430;
    _coinCounter = UITopBarCoinCounter::create(this, &AvatarShopPopup::_onCoins);
    _coinCounter->build(true, kCounterWidth);
    _coinCounter->setPosition(400, 706);
    addChild(_coinCounter);
}

// The badge, the name of the rank and the level, as a row.
void AvatarShopPopup::_buildRank() {
    // The two lines of text stand around kY: the name at 440 + 34 = 474 and the level at 440 - 40
    // = 400. Both are centred on x = -575 + 70 = -505, leaving the left of the row to the badge at
    // -800.
    constexpr float kY = 440, kTextX = kLeftX + 70;
    const Player* player = Player::getInstance();
    // There may be no badge for a rank. The texts don't depend on it and keep their places.
    if (CCSprite* badge = createRankBadge(player->getRank())) {
        utils::scaleToHeight(badge, 200, true);
        badge->setPosition(kLeftX - 225, kY);
        addChild(badge);
    }
    addLabel(this, TextManager::toUpperCase(player->getRankName()), TextStyle(67), TextStroke(4), {kTextX, kY + 34}, {400, 90});
    const std::string level = TextManager::toUpperCase(TextManager::getText("LevelUpBubble2")) + " " + std::to_string(player->getLevel());
    addLabel(this, level, TextStyle(51), TextStroke(3), {kTextX, kY - 40}, {400, 90})->setColor({255, 213, 133});
}

void AvatarShopPopup::_buildPreviewArea() {
    addChild(_preview = AvatarPreview::create("avatar_shop_chara_bg_full", 620));
    _preview->setPosition(kLeftX, -15);

    _genderButton = ControlButton::createColored(kButtonOrange, this, &AvatarShopPopup::_onChangeGender);
    _genderButton->setPreferredSize(CCSize(540, 140));
    CCSprite* icon = createSprite("avatar_shop_gender_ico");
    Textfield* text = Textfield::create(TextManager::toUpperCase(TextManager::getText("ChangeGender")), TextStyle(48), TextStroke());
    // Fit the text before placing the icon, which is set from the left edge that the text has
    // after scaling. A text 300 wide around x = 45 begins at -105, so the icon goes to -160.
    text->fitInto(CCSize(340, 100));
    text->setPositionX(45);
    if (icon) icon->setPositionX(text->boundingBox().getMinX() - 55);
    _genderButton->setContent(text, icon);
    _genderButton->setPosition(kLeftX, -425);
    addControl(_genderButton, 0);
}

// Centres box, gap and words together on kLeftX. With a box 80 wide and words of 300 the row is
// 400 wide: it begins at -775, the box stands at -735, and the words run from -675 to -375.
void AvatarShopPopup::_buildViewOwned() {
    constexpr float kY = -580, kGap = 20;
    ControlButton* box = ControlButton::createWithFrame("avatar_shop_viewowned_box", this, &AvatarShopPopup::_onViewOwned);
    // Placed at zero for now, because its fitted width is needed to work out where the row begins.
    Textfield* text = addLabel(this, TextManager::getText("ItemShopViewOwned"), TextStyle(42), TextStroke(), CCPointZero, {480, 100});
    const CCSize boxSize = box->getContentSize();
    const float textWidth = text->boundingBox().size.width, left = kLeftX - (boxSize.width + kGap + textWidth) / 2;
    box->setPosition(left + boxSize.width / 2, kY);
    // The gap plus the width of the words is how far the row reaches beyond the box, so that a tap
    // on the words counts too.
    box->setTouchAreas(CCRect(0, 0, kGap + textWidth, 0), CCRect(0, 0, kGap + textWidth, 0));
    addControl(box, 0);
    // From here on the position means the left edge of the words, no longer their middle.
    text->setAnchorPoint({0, 0.5f});
    text->setPosition(left + boxSize.width + kGap, kY);
    // Lies exactly on the box, and is added after it so as to be drawn above it. Hidden at first,
    // to agree with _viewOwned.
    _viewOwnedMark = addSprite(this, "avatar_shop_viewowned_check", box->getPosition());
    _viewOwnedMark->setVisible(false);
}

// --- tabs; they stand behind what they lead to

ControlButton* AvatarShopPopup::_addTab(const std::string& frame, const CCSize& size, const CCPoint& place, int tag, CCControlSelector selector) {
    // The frame is only a prefix, to which "off" and "on" are added, so it has to end with its
    // underscore.
    ControlButton* tab = ControlButton::create(frame + "off", frame + "on", this, selector, CCRect(50, 50, 4, 4));
    tab->setPreferredSize(size);
    tab->setPressZoom(false);
    // The tag is the index of the tab in its group, the same number as its mode or category.
    tab->setTag(tag);
    tab->setPosition(place);
    addControl(tab, 0);
    return tab;
}

void AvatarShopPopup::_buildModes() {
    const CCSize size(525, 130);
    // Indexed by Mode, so the order must be that of the enum.
    const char* frames[] = {"avatar_shop_mode_normal_", "avatar_shop_mode_elite_"};
    for (int i = 0; i < kModeCount; ++i) {
        // Two tabs of 525 with a gap of 14 stand evenly about kRightX = 362, at 92.5 and 631.5.
        const CCPoint place(kRightX + (static_cast<float>(i) - 0.5f) * (size.width + 14), 522);
        ControlButton* tab = _addTab(frames[i], size, place, i, &AvatarShopPopup::_onMode);
        const bool isElite = i == kElite;
        // The elite text moves 45 to the right and gets 365 instead of 465 to fit into, which
        // leaves room for the icon on its left.
        Textfield* text = addLabel(tab, TextManager::getText("VR_AvatarShop_Mode_" + std::to_string(i)), TextStyle(58), TextStroke(3),
                                   {size.width / 2 + (isElite ? 45 : 0), size.height / 2}, {size.width - (isElite ? 160 : 60), 100});
        text->setZOrder(1);
        _modes.push_back(tab);
        // Runs for the elite tab alone and puts two icons on the same spot, one for each mode, the
        // one for kNormal being fainter. Both stay hidden here, since no mode is chosen yet.
        for (int mode = 0; isElite && mode < kModeCount; ++mode) {
            _eliteIcons[mode] = addSprite(tab, "avatar_shop_icon_elite_on", {text->boundingBox().getMinX() - 50, size.height / 2}, 1);
            _eliteIcons[mode]->setVisible(false);
            if (mode == kNormal) _eliteIcons[mode]->setOpacity(170);
        }
    }
}

void AvatarShopPopup::_buildCategories() {
    const CCSize size(262, 106);
    for (int i = 0; i < kCategoryCount; ++i) {
        // Four tabs 270 apart, evenly about kRightX: -43, 227, 497 and 767.
        const CCPoint place(kRightX + (static_cast<float>(i) - 1.5f) * (size.width + 8), 397);
        ControlButton* tab = _addTab("avatar_shop_cat_tab_", size, place, i, &AvatarShopPopup::_onCategory);
        addSprite(tab, "avatar_shop_tab_icon_" + std::to_string(i), {size.width / 2, size.height / 2}, 1)->setScale(0.68f);
        _categories.push_back(tab);
    }
}

}  // namespace vorlane
