#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

// The player has come to another part of the city. Shown above the map, whose sign it borrows.
class NewDistrictPopup : public ComposedPopup {
public:
    static NewDistrictPopup* create(int districtId);
    std::string getName() const override { return "NewDistrictPopup"; }
    void buildContent() override;

private:
    explicit NewDistrictPopup(int districtId);
    void _addSign(const std::string& name);

    const int _districtId;
};

}  // namespace vorlane
