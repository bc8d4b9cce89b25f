#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

// Tells that the next city is still being built.
class ComingSoonPopup : public ComposedPopup {
public:
    static ComingSoonPopup* create();
    ~ComingSoonPopup() override;
    std::string getName() const override { return "ComingSoonPopup"; }
    void buildContent() override;

private:
    ComingSoonPopup();
};

}  // namespace vorlane
