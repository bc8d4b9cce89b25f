#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

// The gold medal of the case has opened its elite mode.
class EliteUnlockedPopup : public ComposedPopup {
public:
    static EliteUnlockedPopup* create();
    ~EliteUnlockedPopup() override;

    std::string getName() const override { return "EliteUnlockedPopup"; }
    void buildContent() override;

private:
    EliteUnlockedPopup();
    void _addShine(const CCPoint& position, float scale, float secondsPerTurn);
    void _addPreview();
    void _addSparkles();
};

}  // namespace vorlane
