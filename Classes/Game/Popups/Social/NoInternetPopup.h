#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

// Tells that something needs the internet.
class NoInternetPopup : public ComposedPopup {
public:
    static NoInternetPopup* create();
    std::string getName() const override { return "NoInternetPopup"; }
    void buildContent() override;

private:
    NoInternetPopup() : ComposedPopup(kBlue, 1200, kCloseButton | kTapOutside) {}
};

}  // namespace vorlane
