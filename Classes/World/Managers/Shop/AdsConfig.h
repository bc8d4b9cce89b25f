#pragma once

#include <string>

#include "Managers/Shop/VideoAdHelper.h"
#include "cocos2d/base/CCDictionary.h"
#include "vorlane.h"

namespace vorlane {

// Which advertisements may be shown, and to whom: "ads_config.json" names a segment of players for each set of limits. Without the file
// there are none.
class AdsConfig {
public:
    static AdsConfig* getInstance();

    void load() { _limits = nullptr; }  // the player's segment may have changed
    std::string getSegment() const;     // may be ""

    bool canShowRewardedVideo(int kind) const;
    int getVideoAdReward(int kind) const;  // energy or coins for one video
    bool isNotepadSaleEnabled() const;

    // --- between screens, for players who haven't paid to be spared
    bool canShowInterstitial(const std::string& trigger) const;  // "settings", "score_panel"
    bool shouldOfferNoAds() const;                               // after so many of them
    void resetNoAdsCount() { _shownSinceOffer = 0; }
    void onInterstitialShown() { ++_shownSinceOffer; }

private:
    AdsConfig() = default;
    CCDictionary* _getLimits() const;
    CCDictionary* _getVideoLimits(int kind) const;  // or null

    mutable RefPtr<CCDictionary> _limits;  // of the player's segment, once somebody asks
    int _shownSinceOffer = 0;
};

}  // namespace vorlane
