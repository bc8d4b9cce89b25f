#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

// Only three cases can be open in elite mode or for the collection: tells how many have to be completed before the next one.
class EliteTooManyCasesPopup : public ComposedPopup {
public:
    static constexpr int kLimit = 3;

    static EliteTooManyCasesPopup* create(bool collectionMode);
    ~EliteTooManyCasesPopup() override;

    std::string getName() const override { return "EliteTooManyCasesPopup"; }
    void buildContent() override;

private:
    explicit EliteTooManyCasesPopup(bool collectionMode);
    void _addCounter(int completed, int needed);

    const bool _collectionMode;
};

}  // namespace vorlane
