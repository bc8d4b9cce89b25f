#pragma once

#include <string>

#include "cocos2d/controls/CCControl.h"
#include "vorlane.h"

// What a special case or a season of them costs, as its button says it.
namespace vorlane {

class ControlButton;

struct PremiumOffer {
    std::string price;  // "": the store hasn't told it yet
    std::string fullPrice;
    int discount = 0;  // percent

    static PremiumOffer ofCase(int caseId);
    static PremiumOffer ofSeason(int seasonId);
};

// 640 x 122. The price is larger than the words; a discount shows the old price, crossed out, and the share that is saved, when the
// loaded sheet of the city has a seal for it.
ControlButton* createPremiumBuyButton(const PremiumOffer& offer, CCObject* target, CCControlSelector action);

}  // namespace vorlane
