/*
 * Shows an advertisement between screens when one is ready and AdsConfig lets the trigger through,
 * and counts it there. A delegate that goes before the closing must first call clearCallbackOwner.
 */
#include "Managers/Shop/InterstitialAdHelper.h"

#include <utility>

#include "Managers/Shop/AdsConfig.h"
#include "services/Ads.h"

namespace vorlane {

InterstitialAdHelper* InterstitialAdHelper::getInstance() {
    static auto* helper = new InterstitialAdHelper;
    return helper;
}

void InterstitialAdHelper::showIfAllowed(const std::string& trigger, InterstitialAdDelegate* delegate) {
    if (!sdk::Ads::isInterstitialReady() || !AdsConfig::getInstance()->canShowInterstitial(trigger)) return;
    _delegate = delegate;
    AdsConfig::getInstance()->onInterstitialShown();
    sdk::Ads::showInterstitial([this] {
        // Emptied before the call, so that the delegate may ask for another one from inside it.
        if (InterstitialAdDelegate* waiting = std::exchange(_delegate, nullptr)) waiting->onInterstitialClosed();
    });
}

void InterstitialAdHelper::clearCallbackOwner(InterstitialAdDelegate* delegate) {
    if (_delegate == delegate) _delegate = nullptr;
}

}  // namespace vorlane
