#pragma once

#include "Managers/Avatar/AvatarData.h"
#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class AvatarCreatorItemSlot;
class AvatarPreview;

// Lets a new player choose how he looks: a man or a woman, and for each a face, hair and clothes out of three.
class AvatarCreatorPopup : public Popup {
public:
    static AvatarCreatorPopup* create();

    std::string getName() const override { return "AvatarCreatorPopup"; }
    void onEnter() override;
    void update(float dt) override;
    void onSlotClicked(AvatarCreatorItemSlot* slot);

protected:
    void playOpenAnimation() override;
    void onOpenAnimationDone() override;

private:
    enum Tab { kMale, kFemale, kTabCount };
    static constexpr int kRows = 3, kColumns = 3;

    AvatarCreatorPopup();
    void _buildBackground();
    void _buildSlots();
    void _buildTabs();
    CCNode* _createTabContent(int tab) const;
    void _buildSaveButton();

    AvatarData& _getAvatar() { return _avatars[_tab]; }
    void _selectTab(int tab);
    void _showOffers();
    void _chooseAtRandom();
    void _refreshMarks();
    void _buildPreview();
    void _onTab(CCObject* sender, unsigned event);
    void _onSave();

    LoadedSheet _sheet;
    AvatarData _avatars[kTabCount];
    bool _needsRandomChoice[kTabCount] = {true, true};  // before it is first seen
    int _tab = -1;
    bool _isSaved = false;
    bool _hasOpened = false;

    // The pictures of the offers are drawn one after another, not to halt the game.
    bool _loadsArt = false;
    int _framesToWait = 0;
    float _sinceArt = 0, _artInterval = 0;

    ControlButton* _tabs[kTabCount] = {};
    ControlButton* _saveButton = nullptr;
    AvatarPreview* _preview = nullptr;
    AvatarCreatorItemSlot* _slots[kRows][kColumns] = {};
};

}  // namespace vorlane
