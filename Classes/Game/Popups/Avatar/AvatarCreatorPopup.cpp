/*
 * Runs the choice of a first look. Each tab has an avatar of its own, and switching tabs only
 * changes which of the two the grid, the marks and the preview work on. The content is built when
 * the popup starts to open, but the preview waits until the opening has ended. From then on every
 * new preview also starts the paced loading in update(), which draws the pictures of the slots one
 * at a time. Saving hands the avatar of the current tab to the player and closes the popup.
 */
#include "Popups/Avatar/AvatarCreatorPopup.h"

#include <algorithm>

#include "App/CheckpointTracker.h"
#include "Content/FlashVars.h"
#include "Font/Textfield.h"
#include "Player/Player.h"
#include "Popups/Avatar/AvatarCreatorItemSlot.h"
#include "Popups/Avatar/AvatarPreview.h"
#include "Text/TextManager.h"
#include "Util/utils.h"
#include "Widget/ControlButton.h"
#include "Widget/parts.h"
#include "cocos2d/cocos2d.h"

namespace vorlane {

namespace {

struct Row {
    const char *kind, *title;
    float y;
};

constexpr Row kRowTable[] = {{"face", "TabToolTipFace", 300}, {"hair", "TabToolTipHair", 20}, {"clothes", "TabToolTipClothes", -260}};
constexpr float kFirstColumnX = 130, kColumnWidth = 250;

}  // namespace

AvatarCreatorPopup* AvatarCreatorPopup::create() { return autoreleased(new AvatarCreatorPopup); }

AvatarCreatorPopup::AvatarCreatorPopup() : Popup(kBlue, 1636, 1400), _sheet("data/app/ui/popup/avatarcreator/avatarcreator_popup.plist") {
    // The number is the tab plus one, the same that _showOffers() puts in its keys.
    _avatars[kMale].reset(1);
    _avatars[kFemale].reset(2);
}

void AvatarCreatorPopup::onEnter() {
    Popup::onEnter();
    // cocos2d calls update() only for nodes that have asked for it.
    scheduleUpdate();
}

void AvatarCreatorPopup::playOpenAnimation() {
    // No tab is chosen yet, so the content is built just once, however often this runs. Preview,
    // slots and tabs must exist before _selectTab(), which fills the slots and goes through all
    // the tab buttons. Until a tab is chosen, _getAvatar() has no valid index.
    if (_tab < 0) {
        _buildBackground();
        _buildSlots();
        addRibbon(TextManager::getText("AvatarCreatorTitle"));
        _buildTabs();
        _selectTab(kFemale);
        _buildSaveButton();
    }
    Popup::playOpenAnimation();
}

void AvatarCreatorPopup::onOpenAnimationDone() {
    Popup::onOpenAnimationDone();
    if (Player::getInstance()->isInTutorial()) CheckpointTracker::getInstance()->passCheckpoint("OFFICER_SUIT_POPUP");
    // From here on _selectTab() renews the preview itself. A tab chosen during the opening changed
    // only the grid, and the call below catches up with it.
    _hasOpened = true;
    _buildPreview();
}

// --- content

void AvatarCreatorPopup::_buildBackground() {
    constexpr float kWidth = 1624, kHeight = 1288, kY = -50;  // all that the frame leaves free below the ribbon
    utils::scaleToSize(addSprite(getContentNode(), "avatarcreator_bg", {0, kY}), kWidth, kHeight);
    addChild(_preview = AvatarPreview::create("avatarcreator_chara_bg", 640));
    _preview->setPosition(-434, -75);
}

void AvatarCreatorPopup::_buildSlots() {
    constexpr float kTitleY = 127;
    for (int row = 0; row < kRows; ++row) {
        for (int column = 0; column < kColumns; ++column) {
            AvatarCreatorItemSlot* slot = _slots[row][column] = AvatarCreatorItemSlot::create(this);
            slot->setPosition(kFirstColumnX + kColumnWidth * static_cast<float>(column), kRowTable[row].y);
            addChild(slot);
        }
        // The title stands above the middle column, at x = 130 + 250 = 380; for the first row that
        // is y = 300 + 127 = 427.
        addLabel(this, TextManager::toUpperCase(TextManager::getText(kRowTable[row].title)), TextStyle(38), TextStroke(),
                 {kFirstColumnX + kColumnWidth, kRowTable[row].y + kTitleY});
    }
}

void AvatarCreatorPopup::_buildTabs() {
    for (int tab = 0; tab < kTabCount; ++tab) {
        ControlButton* button = _tabs[tab] =
            ControlButton::create("avatarcreator_tab_off", "avatarcreator_tab_on", this, &AvatarCreatorPopup::_onTab);
        button->setPressZoom(false);
        button->setScale(2);
        // _onTab() and _selectTab() tell the buttons apart by this tag, so it must be the index of
        // the tab.
        button->setTag(tab);
        button->setPosition(-624 + 384 * static_cast<float>(tab), 398);
        CCNode* content = _createTabContent(tab);
        const CCSize size = button->getContentSize();
        // Children of the button count from its lower left corner, so half its size is the middle.
        content->setPosition(size.width / 2, size.height / 2);
        button->addChild(content, 1);
        addControl(button, 0);
    }
}

// The sign and its word, around their middle; the button shows them at double size.
CCNode* AvatarCreatorPopup::_createTabContent(int tab) const {
    constexpr float kGap = 6;
    CCNode* content = CCNode::create();
    Textfield* label = addLabel(content, TextManager::getText(tab == kMale ? "BtnMale" : "BtnFemale"), TextStyle(23),
                                TextStroke(1, ccBLACK, {0, -0.5f}, 220), CCPointZero, CCSize(127, 60));
    CCSprite* icon = addSprite(content, tab == kMale ? "avatarcreator_ico_male" : "avatarcreator_ico_female");
    const float iconWidth = icon->getContentSize().width, labelWidth = label->boundingBox().size.width;
    // Each part moves by half of the other's width and half the gap. With an icon 40 wide and a
    // label 80 wide, the icon goes to -43 and the label to 23, and the pair reaches from -63 to
    // 63.
    icon->setPositionX(-(labelWidth + kGap) / 2);
    label->setPositionX((iconWidth + kGap) / 2);
    return content;
}

void AvatarCreatorPopup::_buildSaveButton() {
    const std::string title = TextManager::toUpperCase(TextManager::getText("Save"));
    _saveButton = ControlButton::createColoredWithTitle(title, kButtonGreen, CCSize(485, 170), this, &AvatarCreatorPopup::_onSave);
    _saveButton->setAnchorPoint({0.5f, 0});
    _saveButton->setPositionY(-658);
    addControl(_saveButton, 0);
}

// --- the offers

void AvatarCreatorPopup::_onTab(CCObject* sender, unsigned event) { _selectTab(static_cast<ControlButton*>(sender)->getTag()); }

// Shows the offers of a tab and the avatar that belongs to it. The order counts: the random choice
// picks from the ids that _showOffers() has put in the slots, and the marks must follow the
// choice.
void AvatarCreatorPopup::_selectTab(int tab) {
    if (tab == _tab) return;
    _tab = tab;
    for (ControlButton* button : _tabs) {
        button->setHighlighted(button->getTag() == tab);
        button->setInteractionBlocked(button->getTag() == tab);
    }
    _showOffers();
    // Only on the first visit, so a player who comes back to a tab finds the look that he left
    // there.
    if (_needsRandomChoice[tab]) _chooseAtRandom();
    _needsRandomChoice[tab] = false;
    _refreshMarks();
    if (!_hasOpened) return;
    // Loading of pictures rests until _buildPreview() starts it again. The delayed call draws the
    // avatar of the tab that is current by then, so quick changes of tab end with the right one.
    _loadsArt = false;
    _preview->showSpinner();
    utils::callAfterDelay(this, &AvatarCreatorPopup::_buildPreview, 0.4f);
}

void AvatarCreatorPopup::_showOffers() {
    for (int row = 0; row < kRows; ++row) {
        // For the male tab, 0, the second row reads "av_creator.1.hair".
        CCArray* offers = FlashVars::getArray("av_creator." + std::to_string(_tab + 1) + "." + kRowTable[row].kind);
        for (int column = 0; offers && column < kColumns; ++column) _slots[row][column]->setItem(utils::getIntAtIndex(offers, column));
    }
}

// Never what a new avatar wears, unless nothing else is on offer.
void AvatarCreatorPopup::_chooseAtRandom() {
    constexpr int kMaxTries = 50;
    // A copy, since equip() below changes the avatar that is compared with it.
    const std::vector<int> first = _getAvatar().getEquipped();
    // The first round always runs, as nothing has changed yet. More follow only while the look is
    // still the same, and the limit ends the loop when the offers hold nothing different.
    for (int i = 0; i < kMaxTries && _getAvatar().hasSameEquipped(first); ++i) {
        for (auto& row : _slots) {
            const int item = row[utils::randomInt(0, kColumns - 1)]->getItemId();
            // An id of 0 or less is an empty place and is passed over.
            if (item > 0) _getAvatar().equip(item);
        }
    }
}

// Marks the offers that the avatar wears. Each worn id is used up by the first slot that has it:
// with 5 and 9 worn and slots holding 5, 5 and 9, the second 5 stays unmarked.
void AvatarCreatorPopup::_refreshMarks() {
    std::vector<int> worn = _getAvatar().getEquipped();
    for (auto& row : _slots) {
        for (AvatarCreatorItemSlot* slot : row) {
            const auto found = std::find(worn.begin(), worn.end(), slot->getItemId());
            slot->setSelected(found != worn.end());
            if (found != worn.end()) worn.erase(found);
        }
    }
}

void AvatarCreatorPopup::onSlotClicked(AvatarCreatorItemSlot* slot) {
    // After saving the look is fixed, though the popup may still be closing. Empty slots do
    // nothing.
    if (_isSaved || slot->getItemId() <= 0) return;
    _getAvatar().equip(slot->getItemId());
    _refreshMarks();
    _buildPreview();
}

// --- the preview

void AvatarCreatorPopup::_buildPreview() {
    _preview->showAvatar(_getAvatar());
    _loadsArt = true;
    // update() passes over two frames and leaves their time out of the count, so a slow frame
    // caused by the new preview doesn't bring the next picture forward.
    _framesToWait = 2;
    _sinceArt = 0;
    _artInterval = 0.4f;
}

void AvatarCreatorPopup::update(float dt) {
    if (!_loadsArt || --_framesToWait >= 0) return;
    _framesToWait = 0;
    _sinceArt += dt;
    // The first picture waits for more than 0.4 seconds, each later one for more than 0.15. Nine
    // new pictures thus take a little over 0.4 + 8 * 0.15 = 1.6 seconds.
    if (_sinceArt <= _artInterval) return;
    _sinceArt = 0;
    _artInterval = 0.15f;
    for (auto& row : _slots) {
        for (AvatarCreatorItemSlot* slot : row) {
            // A slot that has just drawn its picture ends this turn; those already done return
            // false and are skipped. When all of them are done, the loop runs through and loading
            // stops.
            if (slot->loadArt()) return;
        }
    }
    _loadsArt = false;
}

void AvatarCreatorPopup::_onSave() {
    Player* player = Player::getInstance();
    if (player->isInTutorial()) CheckpointTracker::getInstance()->passCheckpoint("OFFICER_SUIT_POPUP_CLICK_ON_SAVE");
    // This shuts out clicks on the slots, and the blocked tabs keep the other avatar from being
    // chosen while the popup closes.
    _isSaved = true;
    for (ControlButton* button : {_saveButton, _tabs[kMale], _tabs[kFemale]}) button->setInteractionBlocked(true);
    player->chooseFirstLook(_getAvatar());
    close();
}

}  // namespace vorlane
