#pragma once

#include <vector>

#include "Popup/Popup.h"
#include "Popups/Pets/PetFoodButton.h"
#include "Widget/Layer.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class Pet;
class PetDataItem;
class PetHousePanel;
class PetHouseRoom;
class Textfield;

// Where the player looks after the adopted pets, one at a time: feeds them, which makes them loyal and lets them gain levels, and chooses
// the one that comes along. Arrows and swipes lead to the next one.
class PetHousePopup : public Popup, public PetFoodButton::Delegate, public LayerDelegate {
public:
    // Without a pet of that id it shows the first one that can still grow.
    static PetHousePopup* create(int petId);

    std::string getName() const override { return "PetHousePopup"; }
    std::vector<std::string> getResourceNames() override;

    void onFoodChosen(const PetFoodButton* food) override;
    void onFoodPending() override { disableButtons(); }
    void onFoodRefused() override { enableButtons(); }

    bool layerTouchBegan(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchMoved(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchEnded(Layer* layer, CCTouch* touch, CCEvent* event) override;
    void layerTouchCancelled(Layer* layer, CCTouch* touch, CCEvent* event) override;

private:
    explicit PetHousePopup(int petId);
    int _findPet(int petId) const;
    void _buildFrame();
    void _buildArrow(float x, CCControlSelector action);

    // --- the page of a pet, made anew when another one comes or it has changed
    void _buildPage();
    void _buildFoods();
    void _turnPage(int direction);
    void _onPrevious(CCObject* sender, unsigned event) { _turnPage(-1); }
    void _onNext(CCObject* sender, unsigned event) { _turnPage(1); }

    void _greet();
    void _onCompanion();
    void _onShop();
    void _onServed();
    void _onSecond(float dt);

    PetDataItem* _getItem() const { return _pets[static_cast<std::size_t>(_index)]; }
    const Pet* _getPet() const;

    const LoadedSheet _sheet{"data/app/ui/popup/pethouse/pethouse_popup.plist"};
    const LoadedSheet _shopSheet{"data/app/ui/popup/petshop/petshop_popup.plist"};  // of the gauges
    std::vector<RefPtr<PetDataItem>> _pets;                                         // the player's
    int _index = 0;
    int _shownLevel = 1;

    CCNode* _page = nullptr;
    PetHouseRoom* _room = nullptr;
    PetHousePanel* _panel = nullptr;
    Textfield* _pageNumber = nullptr;
    std::vector<PetFoodButton*> _foods;
    float _touchX = 0;
};

}  // namespace vorlane
