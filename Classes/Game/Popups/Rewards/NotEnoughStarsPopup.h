#pragma once

#include "Popup/ComposedPopup.h"

namespace vorlane {

// Answers an action that costs more stars than the player has in this case. Its button leads to the scenes where some can be won.
class NotEnoughStarsPopup : public ComposedPopup {
public:
    static NotEnoughStarsPopup* create();
    ~NotEnoughStarsPopup() override;

    std::string getName() const override { return "NotEnoughStarsPopup"; }
    void buildContent() override;
    void onButtonClicked(CCObject* sender, unsigned event) override;

private:
    NotEnoughStarsPopup();

    const std::string _sheet;
};

}  // namespace vorlane
