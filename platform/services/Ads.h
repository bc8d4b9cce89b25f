#pragma once

#include <functional>
#include <string>

namespace sdk {

// Video ads. A rewarded one is a panel that counts five seconds before a film; left early it gives nothing. Others are never ready.
class Ads {
public:
    static void initialize(const std::string& key, const std::string& privacyLink, std::function<void()> done);
    static bool isRewardedReady();
    static void showRewarded(std::function<void(bool rewarded)> closed, const std::string& film = "");  // dark without a film
    static bool isInterstitialReady();
    static void showInterstitial(std::function<void()> closed);
};

}  // namespace sdk
