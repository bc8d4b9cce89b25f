// The parts of the avatar shop, from back to front.

#include "Effect/QBDrawNode.h"
#include "Font/Textfield.h"
#include "Managers/Avatar/AvatarManager.h"
#include "Player/Player.h"
#include "Popup/PopupTitle.h"
#include "Popups/Avatar/avatarLabels.h"
#include "Popups/AvatarShop/AvatarItemList.h"
#include "Popups/AvatarShop/AvatarShopPopup.h"
#include "Popups/AvatarShop/avatarShopPlaces.h"
#include "Popups/Rewards/prizes.h"
#include "Text/TextManager.h"
#include "TopBar/UITopBarCoinCounter.h"
#include "Util/utils.h"
#include "Widget/AssetManager.h"
#include "Widget/ControlButton.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

using namespace avatarShopPlaces;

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

void AvatarShopPopup::_buildBackground() {
    constexpr float kWidth = 1130;
    QBDrawNode* ground = QBDrawNode::create();
    ground->drawRect(CCRect(kListX - 10, kListY - 15, kWidth, AvatarItemList::kViewHeight + 20), ccColor4F{0.07f, 0.02f, 0.12f, 0.45f});
    getContentNode()->addChild(ground);
    CCScale9Sprite* shape = AssetManager::getInstance()->createScale9("avatar_shop_shape_top");
    if (!shape) return;
    shape->setPreferredSize(CCSize(kWidth, 98));
    shape->setPosition(kListX - 10 + kWidth / 2, 648);
    getContentNode()->addChild(shape);
}

void AvatarShopPopup::_buildHeader() {
    PopupTitle* title = PopupTitle::create(TextManager::getText("TitleShopPopup"));
    title->setPosition(kLeftX, 636);
    addChild(title);
    if (CCSprite* line = AssetManager::getInstance()->createSprite("avatar_shop_line")) {
        line->setPosition(kLeftX, 566);
        addChild(line);
    }
    constexpr float kCounterWidth = 430;
    _coinCounter = UITopBarCoinCounter::create(this, &AvatarShopPopup::_onCoins);
    _coinCounter->build(true, kCounterWidth);
    _coinCounter->setPosition(400, 706);
    addChild(_coinCounter);
}

// The badge, the name of the rank and the level, as a row.
void AvatarShopPopup::_buildRank() {
    constexpr float kY = 440, kTextX = kLeftX + 70;
    const Player* player = Player::getInstance();
    if (CCSprite* badge = createRankBadge(player->getRank())) {
        utils::scaleToHeight(badge, 200, true);
        badge->setPosition(kLeftX - 225, kY);
        addChild(badge);
    }
    Textfield* rank = createAvatarLabel(TextManager::toUpperCase(player->getRankName()), 2.1f, CCSize(400, 90));
    rank->setPosition(kTextX, kY + 34);
    addChild(rank);
    const std::string level = TextManager::toUpperCase(TextManager::getText("LevelUpBubble2")) + " " + std::to_string(player->getLevel());
    Textfield* label = createAvatarLabel(level, 1.6f, CCSize(400, 90));
    label->setColor({255, 213, 133});
    label->setPosition(kTextX, kY - 40);
    addChild(label);
}

void AvatarShopPopup::_buildPreviewArea() {
    if (CCSprite* background = AssetManager::getInstance()->createSprite("avatar_shop_chara_bg_full")) {
        utils::scaleToSize(background, kPreviewSize, kPreviewSize);
        background->setPosition(kPreviewPlace);
        addChild(background);
    }
    _showSpinner();

    _genderButton = ControlButton::createColored(kButtonOrange, this, &AvatarShopPopup::_onChangeGender);
    _genderButton->setPreferredSize(CCSize(540, 140));
    CCSprite* icon = AssetManager::getInstance()->createSprite("avatar_shop_gender_ico");
    Textfield* text = createAvatarLabel(TextManager::toUpperCase(TextManager::getText("ChangeGender")), 1.5f, CCSize(340, 100));
    text->setPositionX(45);
    if (icon) icon->setPositionX(text->boundingBox().getMinX() - 55);
    _genderButton->setContent(text, icon);
    _genderButton->setPosition(kLeftX, -425);
    addControl(_genderButton, 0);
}

void AvatarShopPopup::_buildViewOwned() {
    constexpr float kY = -580, kGap = 20;
    ControlButton* box = ControlButton::createWithFrame("avatar_shop_viewowned_box", this, &AvatarShopPopup::_onViewOwned);
    Textfield* text = createAvatarLabel(TextManager::getText("ItemShopViewOwned"), 1.3f, CCSize(480, 100));
    const CCSize boxSize = box->getContentSize();
    const float textWidth = text->boundingBox().size.width, left = kLeftX - (boxSize.width + kGap + textWidth) / 2;
    box->setPosition(left + boxSize.width / 2, kY);
    box->setTouchAreas(CCRect(0, 0, kGap + textWidth, 0), CCRect(0, 0, kGap + textWidth, 0));
    addControl(box, 0);
    text->setAnchorPoint({0, 0.5f});
    text->setPosition(left + boxSize.width + kGap, kY);
    addChild(text);
    _viewOwnedMark = AssetManager::getInstance()->createSprite("avatar_shop_viewowned_check");
    if (!_viewOwnedMark) return;
    _viewOwnedMark->setPosition(box->getPosition());
    _viewOwnedMark->setVisible(false);
    addChild(_viewOwnedMark);
}

// --- tabs; they stand behind what they lead to

ControlButton* AvatarShopPopup::_addTab(const std::string& frame, const CCSize& size, const CCPoint& place, int tag,
                                        CCControlSelector selector) {
    ControlButton* tab = ControlButton::create(frame + "off", frame + "on", this, selector, CCRect(50, 50, 4, 4));
    tab->setPreferredSize(size);
    tab->setPressZoom(false);
    tab->setTag(tag);
    tab->setPosition(place);
    addControl(tab, 0);
    return tab;
}

void AvatarShopPopup::_buildModes() {
    const CCSize size(525, 130);
    const char* frames[] = {"avatar_shop_mode_normal_", "avatar_shop_mode_elite_"};
    for (int i = 0; i < kModeCount; ++i) {
        const CCPoint place(kRightX + (static_cast<float>(i) - 0.5f) * (size.width + 14), 522);
        ControlButton* tab = _addTab(frames[i], size, place, i, &AvatarShopPopup::_onMode);
        const bool isElite = i == kElite;
        Textfield* text = createAvatarLabel(TextManager::getText("VR_AvatarShop_Mode_" + std::to_string(i)), 0.9f,
                                                   CCSize(size.width - (isElite ? 160 : 60), 100), 64);
        text->setPosition(size.width / 2 + (isElite ? 45 : 0), size.height / 2);
        tab->addChild(text, 1);
        _modes.push_back(tab);
        for (int mode = 0; isElite && mode < kModeCount; ++mode) {
            CCSprite* icon = _eliteIcons[mode] = AssetManager::getInstance()->createSprite("avatar_shop_icon_elite_on");
            if (!icon) continue;
            icon->setPosition(text->boundingBox().getMinX() - 50, size.height / 2);
            icon->setVisible(false);
            if (mode == kNormal) icon->setOpacity(170);
            tab->addChild(icon, 1);
        }
    }
}

void AvatarShopPopup::_buildCategories() {
    const CCSize size(262, 106);
    for (int i = 0; i < kCategoryCount; ++i) {
        const CCPoint place(kRightX + (static_cast<float>(i) - 1.5f) * (size.width + 8), 397);
        ControlButton* tab = _addTab("avatar_shop_cat_tab_", size, place, i, &AvatarShopPopup::_onCategory);
        if (CCSprite* icon = AssetManager::getInstance()->createSprite("avatar_shop_tab_icon_" + std::to_string(i))) {
            icon->setScale(0.68f);
            icon->setPosition(size.width / 2, size.height / 2);
            tab->addChild(icon, 1);
        }
        _categories.push_back(tab);
    }
}

}  // namespace vorlane
