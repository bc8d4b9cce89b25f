#pragma once

#include <vector>

#include "Managers/Shop/PurchaseManager.h"
#include "Popup/Popup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

class Pet;
class PetShopCard;

// A pet shop of the city. Whoever adopts a pet is led on to take it along, then to its house.
class PetShopPopup : public Popup, public PopupDelegate, public PurchaseRequestDelegate {
public:
    static PetShopPopup* create(int shop);
    ~PetShopPopup() override;

    std::string getName() const override { return "PetShopPopup"; }
    void popupDidClose(Popup* popup) override;
    void onPurchaseResult(bool success) override;

private:
    explicit PetShopPopup(int shop);
    void _buildRoom();
    void _buildCards();
    void _onPressed(const Pet* pet);
    void _welcome();
    void _openAbove(Popup* popup);

    const LoadedSheet _sheet{"data/app/ui/popup/petshop/petshop_popup.plist"};
    const int _shop;
    const Pet* _chosen = nullptr;
    std::vector<PetShopCard*> _cards;
};

}  // namespace vorlane
