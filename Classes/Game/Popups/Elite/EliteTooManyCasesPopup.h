#pragma once

#include "Popup/ComposedPopup.h"
#include "Widget/LoadedSheet.h"

namespace vorlane {

// Only three cases can be open in elite mode or for the collection: tells how many have to be completed before the next one.
class EliteTooManyCasesPopup : public ComposedPopup {
public:
    static constexpr int kLimit = 3;

    static EliteTooManyCasesPopup* create(bool collectionMode);

    std::string getName() const override { return "EliteTooManyCasesPopup"; }
    void buildContent() override;

private:
    explicit EliteTooManyCasesPopup(bool collectionMode) : ComposedPopup(kBlue, 1200, kTapOutside | kCityThemed), _collectionMode(collectionMode) {}
    void _addCounter(int completed, int needed);

    const LoadedSheet _sheet{"data/app/ui/popup/elite/elitetoomanycases_popup.plist"};
    const bool _collectionMode;
};

}  // namespace vorlane
