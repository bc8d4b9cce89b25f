#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

// Presents the boosters, which can be used from now on. The next choice of boosters points them out.
class BoostersUnlockedPopup : public ComposedPopup {
public:
    static BoostersUnlockedPopup* create();
    ~BoostersUnlockedPopup() override;

    std::string getName() const override { return "BoostersUnlockedPopup"; }
    void close() override;
    void buildContent() override;

private:
    BoostersUnlockedPopup();
    void _addNames();
    void _addDescription();
};

}  // namespace vorlane
