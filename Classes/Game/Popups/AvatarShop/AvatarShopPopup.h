#pragma once

#include <set>
#include <vector>

#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"
#include "cocos2d/base/CCDictionary.h"

namespace vorlane {

class AvatarEliteDownload;
class AvatarItemList;
class AvatarPreview;
class ControlButton;
class UITopBarCoinCounter;

// The avatar shop: the player's avatar, and beside it everything that it can wear, to be tried on, bought and put on. Elite items are
// a list of their own; they take medals of elite cases.
class AvatarShopPopup : public Popup, public PopupDelegate {
public:
    static AvatarShopPopup* create();

    // --- for the cards of the list
    bool isItemLocked(int id) const;
    bool isItemOwned(int id) const;  // in the wardrobe
    bool isItemEquipped(int id) const;
    bool isTriedOn(int id) const { return _triedOn.count(id) > 0; }
    void tryOn(int id);
    void takeOff(int id);
    void buy(int id);
    void equip(int id);
    void unequip(int id);
    void markSeen(int id);

    std::string getName() const override { return "AvatarShopPopup"; }
    void enableButtons() override;
    void close() override;
    void popupDidClose(Popup* popup) override;  // that of another gender

protected:
    void playOpenAnimation() override;
    void onOpenAnimationDone() override;
    void onCloseAnimationDone() override;

private:
    enum Mode { kNormal, kElite, kModeCount };
    enum { kCategoryCount = 4 };

    AvatarShopPopup();

    // --- building (AvatarShopPopupBuild.cpp)
    void _build();
    void _buildBackground();
    void _buildHeader();
    void _buildRank();
    void _buildPreviewArea();
    void _buildViewOwned();
    void _buildModes();
    void _buildCategories();
    ControlButton* _addTab(const std::string& frame, const CCSize& size, const CCPoint& place, int tag, CCControlSelector selector);

    // --- what is shown
    void _sortItems();
    void _refreshList();
    void _showPanel(bool isEmpty);  // about elite items, or that there are none
    void _showMessage(const std::string& text);
    void _select(std::vector<ControlButton*>& group, int chosen);
    void _selectMode(int mode);
    void _selectCategory(int category);
    void _onMode(CCObject* sender, unsigned event);
    void _onCategory(CCObject* sender, unsigned event);
    void _onViewOwned();
    void _onEliteItemsInstalled();

    void _dropConflicts(int id);
    void _buildPreview();
    void _onCoins();
    void _onBuyConfirmed(int id);
    void _onChangeGender();
    void _changeGender();

    LoadedSheet _sheet;
    int _mode = -1, _category = -1;
    bool _viewOwned = false;
    std::vector<int> _itemIds[kModeCount][kCategoryCount];  // in their order
    std::set<int> _triedOn;                                 // not bought, but seen on the avatar
    RefPtr<CCDictionary> _seenItems = CCDictionary::create();

    // children
    AvatarItemList* _list = nullptr;
    AvatarPreview* _preview = nullptr;
    CCSprite *_viewOwnedMark = nullptr, *_eliteIcons[kModeCount] = {};
    UITopBarCoinCounter* _coinCounter = nullptr;
    ControlButton* _genderButton = nullptr;
    std::vector<ControlButton*> _modes, _categories;
    CCNode* _message = nullptr;
    AvatarEliteDownload* _download = nullptr;
};

}  // namespace vorlane
