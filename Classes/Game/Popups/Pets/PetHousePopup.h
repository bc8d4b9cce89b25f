#pragma once

#include <vector>

#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class Pet;
class PetDataItem;
class PetFoodButton;
class Textfield;

// Where the player looks after the adopted pets, one at a time: feeds them, which makes them loyal and lets them gain levels, and chooses
// the one that comes along.
class PetHousePopup : public Popup {
public:
    // Without a pet of that id it shows the first one that can still grow.
    static PetHousePopup* create(int petId);

    std::string getName() const override { return "PetHousePopup"; }

private:
    explicit PetHousePopup(int petId);
    int _findPet(int petId) const;
    void _buildFrame();
    void _buildArrow(float x, CCControlSelector action);

    // --- the page of a pet, made anew with each change
    void _buildPage();
    void _buildPicture();
    void _buildPanel();
    void _buildLoyalty();
    void _buildCompanionButton();
    void _buildFoods();
    void _addText(const std::string& text, float fontSize, const CCSize& room, const CCPoint& place);

    void _onPrevious(CCObject* sender, unsigned event) { _turnPage(-1); }
    void _onNext(CCObject* sender, unsigned event) { _turnPage(1); }
    void _turnPage(int direction);
    void _onCompanion(CCObject* sender, unsigned event);
    void _feed(const PetFoodButton* food);
    void _showHearts();
    void _onSecond(float dt);

    PetDataItem* _getItem() const { return _pets[static_cast<std::size_t>(_index)]; }
    const Pet* _getPet() const;

    const LoadedSheet _sheet{"data/app/ui/popup/pethouse/pethouse_popup.plist"};
    const LoadedSheet _shopSheet{"data/app/ui/popup/petshop/petshop_popup.plist"};  // of the gauges
    std::vector<RefPtr<PetDataItem>> _pets;  // the player's
    int _index = 0;

    CCNode* _page = nullptr;
    CCNode* _petNode = nullptr;
    Textfield* _clock = nullptr;  // while the pet eats
    std::vector<PetFoodButton*> _foods;
};

}  // namespace vorlane
